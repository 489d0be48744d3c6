/**
 * A text as words, numbers and marks, the same however it was typed: "120m²", "120 m2" and "120 mètres carrés" are one
 * word, and so are "1m20" and "1,2 m", "8 x 4" and "eight by four". Each remembers where it stood.
 */

import { type Amount, roughSizeAt } from './amounts'
import type { Language } from './language'

export interface Word {
  text: string // lower case, without accents; digits for a number
  amount?: Amount
  start: number // in the text
  end: number
}

export const fold = (text: string) =>
  text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('œ', 'oe').replaceAll('²', '2')

/**
 * Apostrophes and hyphens part words, but after a digit a mark is for feet or inches. Signs that stand alone join what
 * is beside them: "a bench + a table", "120 m² / 4 bedrooms".
 */
const PIECES =
  /w\/(?!\S)|(?<!\S)[+/–—-](?!\S)|&|#[\da-f]{6}(?![\da-z])|m[²2](?![\d.,]*\d)|(?<!\+)\d{1,3}(?:[ \u00a0\u202f]\d{3})+(?!\d)|\d+(?:[.,]\d+)*|(?<=\d)['’′"”″](?!\p{L})|\p{L}+|\.{2,}|[,;:.!?…°%×*\n]/giu

export function wordsIn(text: string, language: Language): Word[] {
  const pieces = Array.from(text.matchAll(PIECES), ({ 0: piece, index }) => ({
    text: fold(piece)
      .replace(/\s/g, '')
      .replace(/^\.{2,}$/, '…'),
    start: index,
    end: index + piece.length,
  }))
  const words: Word[] = []
  for (let at = 0; at < pieces.length; ) {
    const found = roughSizeAt(pieces, at, language)
    const { start, end, text } = pieces[at]!
    if (found) {
      const { amount, to } = found
      const text = amount.unit ? `${amount.value}${amount.unit}` : `${amount.value}` // "1 m" is no "one"
      words.push({ text, amount, start, end: pieces[to - 1]!.end })
    } else words.push({ text, start, end })
    at = found?.to ?? at + 1
  }
  return words
}
