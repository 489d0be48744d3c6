/**
 * The spaces that messages are written without: French punctuation keeps to its word, a number to
 * its unit and the two numbers of a size to each other; names in older projects have straight apostrophes.
 * Dictionaries use ordinary spaces; texts pass through here when they are shown.
 */
import { currentLanguage } from './language'

const NO_BREAK = '\u00a0'
const NARROW_NO_BREAK = '\u202f'

const UNITS = 'mm cm km m² m³ m % € °C ° kWh kW W A V Mo Go Ko px min h j an ans'.split(' ')

// A word boundary would fail after m², % and €, hence the look-ahead for any letter or digit.
const NUMBER_AND_UNIT = new RegExp(`(?<=\\d) (?=(?:${UNITS.join('|')})(?![\\p{L}\\p{N}]))`, 'gu')

export function applyTypography(text: string): string {
  const typeset =
    currentLanguage() === 'fr'
      ? text
          .replace(/ (?=:)/g, NO_BREAK)
          .replace(/ (?=[;!?»])/g, NARROW_NO_BREAK)
          .replace(/« /g, `«${NARROW_NO_BREAK}`)
      : text.replace(/(?<=\d) %/g, '%')
  return curlApostrophes(typeset)
    .replace(NUMBER_AND_UNIT, NO_BREAK)
    .replace(/(?<=\d) × (?=\d)/g, `${NO_BREAK}×${NO_BREAK}`)
}

/** Between letters: elsewhere the sign may stand for feet or a quotation. */
export const curlApostrophes = (text: string) => text.replace(/(?<=\p{L})'(?=\p{L})/gu, '’')

/** For properties that hold either a text or an element. */
export const applyTypographyIfText = <T>(value: T): T | string =>
  typeof value === 'string' ? applyTypography(value) : value
