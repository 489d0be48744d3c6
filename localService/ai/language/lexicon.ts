/**
 * Finds the words of a table in a request.
 *
 * A table gives for each thing its French and its English phrases, parted by commas and written as people
 * write them. The first phrase of each language is also the name that answers use. Plurals, accents and the
 * articles inside a phrase need no rows of their own.
 */
import { readTokens, type Token } from './tokens'

export interface Words {
  fr: string
  en: string
}

export type WordTable<Id extends string> = Readonly<Record<Id, Words>>

export interface Match<Id extends string = string> {
  id: Id
  from: number // index of its first token
  to: number // after its last one
}

export const isWithin = (inner: Match, outer: Match) => outer.from <= inner.from && inner.to <= outer.to

const ARTICLES = new Set('de du des d le la les l au aux a the of'.split(' '))

export class Lexicon<Id extends string> {
  /** The phrases that begin with a word, as the stems that follow it. */
  private readonly byFirstWord = new Map<string, { id: Id; following: string[] }[]>()

  constructor(...tables: readonly WordTable<Id>[]) {
    for (const [id, words] of tables.flatMap((table) => Object.entries<Words>(table))) {
      for (const [first = '', ...following] of phrasesOf(words).map((phrase) => phrase.map(stemOf))) {
        const known = this.byFirstWord.get(first) ?? []
        this.byFirstWord.set(first, [...known, { id: id as Id, following }]) // a key of a table of these ids
      }
    }
  }

  /** The earliest match; of several at one place the longest. */
  find(tokens: readonly Token[], from = 0): Match<Id> | null {
    for (let i = from; i < tokens.length; i++) {
      const match = this.matchAt(tokens, i)
      if (match) return match
    }
    return null
  }

  findAll(tokens: readonly Token[]): Match<Id>[] {
    const matches: Match<Id>[] = []
    for (let match = this.find(tokens); match; match = this.find(tokens, match.to)) matches.push(match)
    return matches
  }

  matchAt(tokens: readonly Token[], from: number): Match<Id> | null {
    const phrases = this.byFirstWord.get(stemOf(tokens[from]?.text ?? ''))
    if (!phrases) return null
    let best: Match<Id> | null = null
    for (const { id, following } of phrases) {
      const to = endOfPhrase(following, tokens, from + 1)
      if (to !== null && to > (best?.to ?? from)) best = { id, from, to }
    }
    return best
  }
}

/** Each phrase as its words, without the articles inside it. */
export const phrasesOf = ({ fr, en }: Words): string[][] =>
  `${fr}, ${en}`.split(', ').map((phrase) =>
    readTokens(phrase)
      .map(({ text }) => text)
      .filter((word, i, { length }) => i === 0 || i === length - 1 || !ARTICLES.has(word)),
  )

/** "À côté de la" holds two; a text of nothing else must not take long. */
const MOST_ARTICLES = 3
const isArticleBefore = ({ text }: Token, stem: string) => ARTICLES.has(text) && stemOf(text) !== stem

const stems = new Map<string, string>()
const MOST_STEMS = 10_000

/** One form for singular and plural, and for most masculine and feminine words. Each word is looked up many times. */
export function stemOf(word: string): string {
  const known = stems.get(word)
  if (known !== undefined) return known
  if (stems.size >= MOST_STEMS) stems.clear()
  const stem = cutToStem(word)
  stems.set(word, stem)
  return stem
}

function cutToStem(word: string): string {
  const singular = word.length > 3 ? word.replace(/(?<=ch|sh|ss)es$|[sx]$/, '') : word
  return singular.length > 4 ? singular.replace(/(?<!er)e$/, '') : singular // "longère" is no "longer"
}

function endOfPhrase(stems: readonly string[], tokens: readonly Token[], from: number): number | null {
  let at = from
  for (const stem of stems) {
    const most = at + MOST_ARTICLES
    while (at < tokens.length && at < most && isArticleBefore(tokens[at]!, stem)) at++
    if (at >= tokens.length || stemOf(tokens[at]!.text) !== stem) return null
    at++
  }
  return at
}
