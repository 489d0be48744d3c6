import type { Model } from '../../model/document/model'

/** Runs a part of the open transaction. When it answers that it failed, nothing of it stays. */
export const allOrNothing = (model: Model, change: () => boolean): boolean => model.attempt(change, Boolean)

/** As often as it goes, but at most `count` times. Throws the reason where it doesn't go once. */
export function asOftenAsPossible<T>(count: number, make: (i: number) => T): [T, ...T[]] {
  const made: [T, ...T[]] = [make(0)]
  try {
    while (made.length < count) made.push(make(made.length))
  } catch {} // there is no more room
  return made
}

/** Does work to learn what comes of it, and takes it back. */
export const rehearse = <T>(model: Model, work: () => T): T =>
  model.transact('', () => model.attempt(work, () => false))
