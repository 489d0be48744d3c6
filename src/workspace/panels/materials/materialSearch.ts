import type { MaterialRecord } from '../../../model/document/records'
import { foldAccents } from '../../../model/materials/text'

/** Every word of the query occurs in the material's name, id, keywords or collection, accents aside. */
export function materialMatchesQuery(
  { name, id, keywords, collection }: Pick<MaterialRecord, 'name' | 'id' | 'keywords' | 'collection'>,
  query: string,
): boolean {
  const text = foldAccents([name, id, ...(keywords ?? []), collection ?? ''].join(' '))
  return foldAccents(query)
    .split(/\s+/)
    .every((word) => text.includes(word))
}
