/** Tables of what people say and the plain words for it, for those that the page and the service both read. */
import { wordsFirst } from './wordsFirst'

export type Rows = readonly (readonly [said: RegExp, plain: string])[]

/** What one row writes, the next ones read. */
export function inPlainRows(rows: Rows, text: string): string {
  const plain = rows.reduce((said, [found, meant]) => said.replace(found, meant), text)
  return plain === text ? text : plain.replace(/ {2,}/g, ' ').replace(/ (?=[.,;!?])|^[., ]+/g, '')
}

export const anywhere = (pattern: string) => new RegExp(pattern, 'giu')

export const rowsOf = (plain: Readonly<Record<string, string>>): Rows =>
  Object.entries(plain).map(([said, meant]) => [wordsFirst(anywhere(said)), meant])
