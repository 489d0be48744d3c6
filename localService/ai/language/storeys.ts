/**
 * "Upstairs", "au rez-de-chaussée" said of a house that stands: where something is changed, and no floor to be built.
 * The words are taken out, and those beside them remember the storey.
 */
import { STOREY_PLACES } from '../words/houses'
import { mark } from './details'
import { Lexicon } from './lexicon'
import { cutIntoSegments } from './segments'
import type { StoreySaid, Token } from './tokens'
import { saysNothing } from './vocabulary'
import type { Wish } from './wishes'

const STOREY_WORDS = new Lexicon(STOREY_PLACES)
const LINKS = /^(?:de|d|des|du|of|for|pour|sur|a|l|la|le|les|the|in|on|in|tout|toute|whole|all|entire)$/

export function withoutStoreys(tokens: readonly Token[]): Token[] {
  const taken = new Set<Token>()
  const segments = cutIntoSegments(tokens).map(({ tokens: words }) => {
    const place = STOREY_WORDS.find(words)
    if (!place) return { words, storey: undefined }
    const said = words.slice(place.from, place.to)
    for (const token of said) taken.add(token)
    return { words: words.filter((token) => !said.includes(token)), storey: { id: place.id, said } }
  })
  for (const [i, { words, storey }] of segments.entries()) {
    if (!storey) continue
    const isAlone = saysNothing(words.filter(({ text }) => !LINKS.test(text)))
    const next = segments[i + 1]
    const owner = !isAlone ? segments[i] : next && !next.storey ? next : segments[i - 1] // "upstairs, white walls"
    for (const token of owner?.words ?? []) token.storey = storey
  }
  return tokens.filter((token) => !taken.has(token))
}

const saidIn = ({ tokens, word }: Pick<Wish, 'tokens' | 'word'>): StoreySaid | undefined =>
  [...tokens, ...word].find(({ storey }) => storey)?.storey

export const hasStorey = (wish: Pick<Wish, 'tokens' | 'word'>) => saidIn(wish) !== undefined

/** For whoever keeps to it: the field of the action. */
export function storeyOf(wish: Pick<Wish, 'tokens' | 'word'>): { storey?: StoreySaid['id'] } {
  const storey = saidIn(wish)
  if (storey) mark(storey.said)
  return storey ? { storey: storey.id } : {}
}
