/**
 * Slips of the finger: a letter missing, doubled or swapped in a longer word. A word that is right in
 * either language is never changed, nor is one that could be two others.
 */
import { phrasesOf, stemOf, type WordTable } from './lexicon'
import type { Token } from './tokens'

const SHORTEST = 6 // letters of the word that was meant
const SHORTEST_SWAPPED = 5 // "hosue"

/** Everyday words that differ by one letter from a word of the tables. */
const ALSO_RIGHT = [
  'entre',
  'contre',
  'passe',
  'point',
  'planet',
  'terrain',
  'palace',
  'parole',
  'feuille',
  'annee',
  ...'ranger sentir orage planche palier store barrier carry glasses eating accord caisse buff'.split(' '),
  ...'travaille creux partie chasse douce virage propre jardinier menage naitre tomber copine certain'.split(
    ' ',
  ),
  ...'state stale forgot fresh farmer timer wheel chase thanking supple ample battle stars loser'.split(' '),
]

export class Speller {
  private readonly wordOfStem = new Map<string, string>()
  /** Stems by what is left of them without one letter, and with each doubled letter written once. */
  private readonly stemsByTrace = new Map<string, Set<string>>()

  /** Words of `alsoRight` are never changed, and nothing is changed into them. */
  constructor(tables: readonly WordTable<string>[], alsoRight: readonly WordTable<string>[]) {
    const wordsOf = (known: readonly WordTable<string>[]) =>
      known.flatMap((table) => Object.values(table).flatMap(phrasesOf).flat())
    const words = wordsOf(tables)
    const meant = new Set(words.map(stemOf))
    for (const word of [...ALSO_RIGHT, ...wordsOf(alsoRight), ...words])
      this.wordOfStem.set(stemOf(word), word)
    for (const [stem, word] of this.wordOfStem) {
      if (word.length < SHORTEST_SWAPPED || !meant.has(stem) || ALSO_RIGHT.includes(word)) continue
      for (const trace of tracesOf(stem)) {
        this.stemsByTrace.set(trace, (this.stemsByTrace.get(trace) ?? new Set()).add(stem))
      }
    }
  }

  private hasWord = (text: string) => this.wordOfStem.has(stemOf(text))

  correct = (token: Token): Token => {
    const once = token.text.replace(/(.)\1{2,}/g, '$1$1') // no word has a letter three times running
    if (once !== token.text)
      return this.correct({ ...token, text: this.hasWord(once) ? once : withoutDoubles(once) })
    const typed = stemOf(token.text)
    const isWord = token.value === undefined && token.text.length >= SHORTEST - 1
    if (!isWord || this.hasWord(token.text)) return token
    if (JOINED_ARTICLE.test(token.text) && this.hasWord(token.text.slice(1)))
      return { ...token, text: token.text.slice(1) } // "labri", "lolivier"
    const near = [typed, ...tracesOf(typed)].flatMap((trace) => [...(this.stemsByTrace.get(trace) ?? [])])
    const meant = new Set(
      near.filter(
        (stem) =>
          isSwapped(typed, stem) || (this.wordOfStem.get(stem)!.length >= SHORTEST && isSlip(typed, stem)),
      ),
    )
    const [stem] = meant
    return stem && meant.size === 1 ? { ...token, text: this.wordOfStem.get(stem)! } : token
  }
}

const JOINED_ARTICLE = /^[ld][aeiouh]/

const tracesOf = (stem: string) => [
  withoutDoubles(stem),
  ...Array.from(stem, (_, i) => stem.slice(0, i) + stem.slice(i + 1)),
]

const withoutDoubles = (word: string) => word.replace(/(.)\1+/g, '$1')

function isSlip(typed: string, meant: string): boolean {
  if (withoutDoubles(typed) === withoutDoubles(meant)) return true
  let i = 0
  while (i < typed.length && typed[i] === meant[i]) i++
  const isMissing = typed.slice(i) === meant.slice(i + 1)
  const isMisheard =
    typed.slice(i + 1) === meant.slice(i + 1) &&
    SOUNDS.some((sound) => sound.includes(typed[i]!) && sound.includes(meant[i]!))
  return isMissing || isMisheard || isSwapped(typed, meant)
}

function isSwapped(typed: string, meant: string): boolean {
  let i = 0
  while (i < typed.length && typed[i] === meant[i]) i++
  return typed[i] === meant[i + 1] && typed[i + 1] === meant[i] && typed.slice(i + 2) === meant.slice(i + 2)
}

/** "Chanbre", "garaje", "bedroam": letters that are taken for one another. */
const SOUNDS = ['mn', 'gj', 'sz', 'sc', 'ckq', 'aeiouy']
