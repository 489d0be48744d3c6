/**
 * What was typed in a hurry, as one writes it: "cloture a gauche jai demande ca" gets its accents and apostrophes, and
 * a comma where the next clause begins. The page and the service both read requests so: none of their patterns has to
 * know how else something may be typed.
 */

import type { Language } from './language'
import { withFreshLook } from './phrases/freshLook'
import { withGardenAnew } from './phrases/gardenAnew'
import { withGivingWay } from './phrases/givingWay'
import { withMainClause } from './phrases/mainClause'
import { withOneSide } from './phrases/oneSide'
import type { Rows } from './phrases/rows'
import { withSpokenOf } from './phrases/spokenOf'
import { withViewAsked } from './phrases/viewAsked'
import { ACCENTED, ASKING, BEGINNINGS, BY_EAR, LEFT_OUT, REMOVING_WORDS, VERBS_BY_EAR } from './typedWords'

const fold = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '')

const WHOLE = new Map<string, string>()
const STEMS = new Map<string, string>()
for (const word of ACCENTED.trim().split(/,\s+/)) {
  const stem = word.replace('…', '')
  const table = stem === word ? WHOLE : STEMS
  table.set(fold(stem), stem)
}
const HEARD = new Map(
  BY_EAR.trim()
    .split(/,\s+/)
    .map((pair) => pair.split(': ') as [string, string]),
)
const SHORTEST_STEM = 4
const ENDINGS = ['', 's', 'e', 'es']

function accented(word: string): string {
  const heard = HEARD.get(word)
  if (heard) return heard
  for (const ending of word.length > SHORTEST_STEM ? ENDINGS : ['']) {
    const one = word.endsWith(ending) && WHOLE.get(word.slice(0, word.length - ending.length))
    if (one) return one + ending
  }
  let end = word.length
  while (end >= SHORTEST_STEM && !STEMS.has(word.slice(0, end))) end--
  const stem = word.slice(0, end)
  return ((STEMS.get(stem) ?? stem) + word.slice(end)).replace(/ee(?=s?$)/, 'ée')
}

function withAccents(typed: string): string {
  const word = accented(fold(typed).toLowerCase())
  return Array.from(word, (letter, i) => (/\p{Lu}/u.test(typed[i]!) ? letter.toUpperCase() : letter)).join('')
}

/** "Remlpace", "suprimer": the same letters between the same ends; "replce": one of them left out. */
const lettersOf = (word: string) => [word[0], ...[...new Set(word.slice(1, -1))].sort(), word.at(-1)].join('')
const REMOVING = new Map(
  REMOVING_WORDS.split(' ').flatMap((word) => {
    const typed = fold(word)
    const shorter = Array.from(typed, (_, i) => typed.slice(0, i) + typed.slice(i + 1)).slice(2, -1) // "élever" is no "enlever"
    return [lettersOf(typed), ...shorter].map((slip): [string, string] => [slip, word])
  }),
)

const MARKED = /[;:!?…\n]|[.,](?!\d)/

/** `before` is what was asked for last. On a bare plot nothing can give way or be done anew: what is ugly there is the street. */
export const asWritten = (typed: string, language: Language, isBare = false, before = '') =>
  (isBare
    ? []
    : [withSpokenOf, withGardenAnew, withGivingWay, withFreshLook, withOneSide, withViewAsked]
  ).reduce(
    (text, plainly) => plainly(text, language, before),
    withMainClause(withMarks(typed, language), language),
  )

const inRows = (rows: Rows, text: string) =>
  rows.reduce((said, [found, meant]) => said.replace(found, meant), text)

function withMarks(typed: string, language: Language): string {
  const mended = typed.replace(
    /(?<!\p{L})\p{Ll}{5,10}(?!\p{L})/gu,
    (word) => REMOVING.get(lettersOf(word)) ?? REMOVING.get(word) ?? word,
  )
  const isFrench = language === 'fr'
  const spelt = isFrench
    ? inRows(VERBS_BY_EAR, mended).replace(/(?<!\p{L})(?:[a-z]{2,}|cotés?)(?!\p{L})/giu, withAccents)
    : mended
  const written = inRows(LEFT_OUT[language], spelt)
  if (MARKED.test(written.replace(/[.!?…\s]+$/, '')) || ASKING.test(written)) return written
  return BEGINNINGS[language].reduce((text, begins) => text.replace(begins, ', '), written)
}
