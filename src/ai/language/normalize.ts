import { foldAccents } from '../../model/materials/text'

/** A request as word lists read it: lower case, without accents, "1,20×2" as "1.20 x 2". The hyphen stays. */
export function normalizeRequestText(text: string): string {
  return foldAccents(text)
    .replace(/[’'`]/g, ' ')
    .replace(/[×*]/g, ' x ')
    .replace(/(\d)\s*,\s*(?=\d)/g, '$1.')
    .replace(/(\d)\s*x\s*(?=\d)/g, '$1 x ')
    .replace(/[^a-z0-9.#\s-]/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
}
