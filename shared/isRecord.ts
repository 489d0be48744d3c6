/** What came from outside, a file, the page or the network, once it is known to be a record; its fields are not. */
export type Fields = Readonly<Record<string, unknown>>

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
