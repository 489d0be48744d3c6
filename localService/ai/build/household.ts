/** Who will live in a house, and whether they work there. */
import { mark } from '../language/details'
import { Lexicon, type Match } from '../language/lexicon'
import { isPlainNumber } from '../language/nouns'
import type { Token } from '../language/tokens'
import type { Wish } from '../language/wishes'
import { AT_HOME, PEOPLE } from '../words/houses'

const PEOPLE_WORDS = new Lexicon(PEOPLE)
export const AT_HOME_WORDS = new Lexicon(AT_HOME)

/** "For 4 people", "pour 2", "a family of 5", "un couple avec un bébé"; "3 enfants" have two parents. */
export function peopleIn({ tokens }: Pick<Wish, 'tokens'>): number | undefined {
  const groups = tokens.flatMap((token, i) => {
    const pair = PEOPLE_WORDS.matchAt(tokens, i)
    if (isPair(pair) && tokens[pair!.to]?.text !== 'of') {
      mark(tokens.slice(i, pair!.to))
      return [{ count: 2, isGrown: pair!.id === 'couple' }]
    }
    const named = PEOPLE_WORDS.matchAt(tokens, YOUNG.test(tokens[i + 1]?.text ?? '') ? i + 2 : i + 1)
    if (isPair(named)) return []
    const isFor =
      /^(?:pour|for|nous|us|sommes|are|re)$/.test(tokens[i - 1]?.text ?? '') ||
      /^famil/.test(tokens[i - 2]?.text ?? '')
    if (!isPlainNumber(token) || !(named || (isFor && !tokens[i + 1]))) return []
    mark(tokens.slice(i, named?.to ?? i + 1))
    return [{ count: token.value!, isGrown: named?.id !== 'children' }]
  })
  if (groups.length === 0) return undefined
  return groups.reduce((sum, { count }) => sum + count, groups.some(({ isGrown }) => isGrown) ? 0 : 2)
}

/** "4 personnes". */
export const countsPeople = (tokens: readonly Token[], at: number) =>
  isPlainNumber(tokens[at]!) && PEOPLE_WORDS.matchAt(tokens, at + 1) !== null

const isPair = (named: Match<keyof typeof PEOPLE> | null) => named?.id === 'couple' || named?.id === 'twins'
const YOUNG = /^(?:jeune|petite?|grande?|young|small|little|teenage)s?$/
