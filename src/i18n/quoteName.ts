import { currentLanguage } from './language'

/** A name inside a sentence, in the quotation marks of the language. */
export function quoteName(name: string): string {
  return currentLanguage() === 'fr' ? `« ${name} »` : `“${name}”`
}
