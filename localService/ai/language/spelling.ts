/**
 * Slips of the finger, and words written as they sound: "hosue", "pissine", "enought". Words of the request's
 * own language are meant. One that is right in either is never changed, nor one that could be two others.
 */
import type { Language } from '../../../shared/language'
import { EVERYDAY } from '../words/everyday'
import { phrasesOf, stemOf, type Words, type WordTable } from './lexicon'
import type { Token } from './tokens'

/** Letters of the word that was meant, by what happened to it: a short one is too easily another. */
const SHORTEST = { swapped: 4, doubled: 4, heard: 5, other: 6 }

interface Known {
  word: string // the shortest of its forms
  row: Words // its neighbours there mean the same
}

export class Speller {
  private readonly right = new Set(EVERYDAY.map(stemOf))
  private readonly known: Record<Language, Map<string, Known>> = { fr: new Map(), en: new Map() }
  /** Stems as they are, as they sound, and without each one of their letters. */
  private readonly stemsByTrace: Record<Language, Map<string, string[]>> = { fr: new Map(), en: new Map() }

  constructor(tables: readonly WordTable<string>[]) {
    for (const language of ['fr', 'en'] as const) {
      const known = this.known[language]
      for (const row of tables.flatMap((table) => Object.values(table)))
        for (const word of phrasesOf({ fr: '', en: '', [language]: row[language] }).flat())
          if ((known.get(stemOf(word))?.word.length ?? Infinity) > word.length)
            known.set(stemOf(word), { word, row })
      for (const [stem, { word }] of known) {
        this.right.add(stem)
        for (const trace of tracesOf(word))
          this.stemsByTrace[language].set(trace, [...(this.stemsByTrace[language].get(trace) ?? []), stem])
      }
    }
  }

  private isRight = (text: string) => this.right.has(stemOf(text))

  correct(token: Token, language: Language): Token {
    const once = token.text.replace(/(.)\1{2,}/g, '$1$1') // no word has a letter three times running
    if (once !== token.text) {
      const text = this.isRight(once) ? once : withoutDoubles(once)
      return this.correct({ ...token, text }, language)
    }
    if (token.value !== undefined || token.text.length < SHORTEST.doubled - 1 || this.isRight(token.text))
      return token
    const known = this.known[language]
    if (JOINED_ARTICLE.test(token.text) && language === 'fr' && known.has(stemOf(token.text.slice(1))))
      return { ...token, text: token.text.slice(1) } // "labri", "lolivier"
    const near = tracesOf(token.text).flatMap((trace) => this.stemsByTrace[language].get(trace) ?? [])
    const meant = near.flatMap((stem) => {
      const one = known.get(stem)!
      return isSlip(token.text, one.word) ? [one] : []
    })
    const [one] = meant
    if (!one || meant.some(({ row }) => row !== one.row)) return token
    const isPlural = token.text.endsWith('s') && !/[sxz]$/.test(one.word)
    return { ...token, text: isPlural ? `${one.word}s` : one.word }
  }
}

const JOINED_ARTICLE = /^[ld][aeiouh]/

function tracesOf(word: string) {
  const stem = stemOf(word)
  const shorter = Array.from(stem, (_, i) => stem.slice(0, i) + stem.slice(i + 1))
  return [...new Set([stem, heard(word), ...shorter])]
}

const withoutDoubles = (word: string) => word.replace(/(.)\1+/g, '$1')

/** How a word sounds, roughly and in both languages: "parquet" and "parket", "photo" and "foto". */
const heard = (word: string) =>
  withoutDoubles(SOUNDS.reduce((said, [letters, sound]) => said.replace(letters, sound), word))

const SOUNDS: readonly [RegExp, string][] = [
  [/(?<=...)[sx]$/, ''],
  [/ee$/, 'é'], // "arrivée" is no "arrive"
  [/ph/g, 'f'],
  [/tch/g, 'ch'],
  [/e?au/g, 'o'],
  [/d?g(?=[eiy])|dj/g, 'j'],
  [/s?c(?=[eiy])|z/g, 's'],
  [/qu|ck|[cq](?!h)/g, 'k'],
  [/[ae]i(?=.)/g, 'e'],
  [/y/g, 'i'],
]

function isSlip(typed: string, meant: string): boolean {
  const { length } = meant
  if (length >= SHORTEST.heard && heard(typed) === heard(meant)) return true
  const [given, stem] = [stemOf(typed), stemOf(meant)]
  if (length >= SHORTEST.doubled && withoutDoubles(given) === withoutDoubles(stem)) return true
  let i = 0
  while (i < given.length && given[i] === stem[i]) i++
  const [rest, own] = [given.slice(i), stem.slice(i)]
  if (rest[0] === own[1] && rest[1] === own[0] && rest.slice(2) === own.slice(2))
    return length >= SHORTEST.swapped
  const isSimilar = SIMILAR.some((sound) => sound.includes(rest[0]!) && sound.includes(own[0]!))
  return (
    length >= SHORTEST.other &&
    i > 0 && // the first letter is seldom wrong
    (rest === own.slice(1) ||
      (rest.slice(1) === own && rest !== 'e') ||
      (isSimilar && rest.slice(1) === own.slice(1)))
  )
}

/** Letters that are taken for one another: "chanbre", "garaje", "bedroam". */
const SIMILAR = ['mn', 'gj', 'sz', 'sc', 'ckq', 'aeiouy']
