/** Names as people write them, from the capitals, zeros and titles of the registers. */

const SMALL_WORDS = ['De', 'Del', 'La', 'Las', 'Los', 'Van', 'Der', 'Den', 'Het', 'Di', 'Da'].join('|')

// Letter classes, since \b and \w know ASCII only: "Dené" would lose its capital.
const FIRST_LETTERS = /(?<=^|[\s\-'’(/])\p{L}/gu
const SMALL_WHOLE_WORDS = new RegExp(`(?<![\\p{L}\\p{N}])(?:${SMALL_WORDS})(?![\\p{L}\\p{N}])`, 'gu')

/** "LAS PALMAS DE GRAN CANARIA" gives "las Palmas de Gran Canaria". */
export const titleCase = (name: string) =>
  name
    .toLowerCase()
    .replace(FIRST_LETTERS, (letter) => letter.toUpperCase())
    .replace(SMALL_WHOLE_WORDS, (word) => word.toLowerCase())

/** "007" gives "7", and "000" gives "0". */
export const stripZeros = (text: string) => text.replace(/^0+(?=\d)/, '')

const GERMAN_TITLE =
  /^(?:Freie und Hansestadt|Hansestadt|Landeshauptstadt|Universitätsstadt|Stadt|Gemeinde|Markt)\s+/i

/** Usual name of a German municipality: "Hannover, Landeshauptstadt" and "Stadt Dresden" lose their titles. */
export const cleanGemeinde = (name: string) => name.split(',')[0]!.replace(GERMAN_TITLE, '').trim()
