/** The part of a house that is meant, seen from outside: the ground floor, or all that stands on it. */
export type Storey = 'ground' | 'upper'

/** Without a storey all levels are meant. */
export const isOnStorey = (level: unknown, storey: Storey | undefined) =>
  storey === undefined || (level === 0) === (storey === 'ground')
