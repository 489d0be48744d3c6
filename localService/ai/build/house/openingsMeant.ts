/** Which opening is meant where it is called otherwise: by what it replaces, by its lack, or by its glass. */
import { mark, markAll } from '../../language/details'
import { isPlural } from '../../language/nouns'
import type { Wish } from '../../language/wishes'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import { isGlazed } from './rooms'
import { roomIn } from './whichRoom'

/** "Take out the French window and put a wall back": that is how it is filled, and no garden wall. */
export const withoutFillings = (wishes: readonly Wish[]): readonly Wish[] =>
  wishes.filter((wish, i) => {
    const isWall = wish.noun === 'fence' && wish.word.some(({ text }) => /^(?:murs?|walls?)$/.test(text))
    const isFilling =
      isWall && wishes.slice(0, i).some(({ verb, noun }) => verb === 'remove' && isIn(OPENINGS, noun))
    if (isFilling) mark([...wish.doing, ...wish.tokens])
    return !isFilling
  })

/** "Une grande baie vitrée" is one, and no house full of glass. */
export const withBays = (wishes: readonly Wish[]): Wish[] =>
  wishes.map((wish) =>
    wish.noun === 'glazing' && wish.word.some(({ text }) => /^baies?$/.test(text))
      ? { ...wish, noun: 'bay' }
      : wish,
  )

/** "A bay in place of the kitchen window" is said the other way round. */
export const withOpeningsInstead = (wishes: readonly Wish[]): Wish[] =>
  wishes.flatMap((wish, i) => {
    const [before, next] = [wishes[i - 1], wishes[i + 1]]
    const isPair = (made?: Wish, old?: Wish) =>
      old?.joint === 'insteadOf' &&
      made?.joint !== 'insteadOf' &&
      isGlazed(old.noun) &&
      isGlazed(made?.noun ?? null) &&
      !made?.refused
    if (isPair(wish, next)) return []
    const isOldFirst = (old?: Wish, made?: Wish) =>
      old?.joint === 'insteadOf' && made?.doing === old.doing && isGlazed(old.noun) && isGlazed(made.noun)
    if (isOldFirst(wish, next)) return [{ ...wish, verb: 'replace', joint: 'start', refused: false }] // "in place of the window, a bay"
    if (isOldFirst(before, wish)) return [{ ...wish, verb: 'make', joint: 'by' }]
    return isPair(before, wish)
      ? [
          { ...wish, verb: 'replace', joint: 'start', refused: false },
          { ...before!, joint: 'by' },
        ]
      : [wish]
  })

/** "The bathroom has no window", "il n'y a pas de fenêtre dans la cuisine" ask for one. */
export const withLacking = (wishes: readonly Wish[]): Wish[] =>
  wishes.map((wish, i) => {
    const [first] = wish.tokens
    const said = first && wish.refused ? first.source.slice(0, first.start) : ''
    if (!isGlazed(wish.noun) || !LACKING.test(said)) return wish
    const owner = wishes.slice(0, i).findLast((before) => roomIn(before))
    const room = wish.place.room ?? (owner && roomIn(owner))
    const storey = owner?.tokens.find((token) => token.storey)?.storey
    if (!room) return wish
    markAll(wish)
    if (owner) markAll(owner)
    const word = storey ? wish.word.map((token) => ({ ...token, storey })) : wish.word
    return {
      ...wish,
      isLacking: true,
      refused: false,
      verb: 'make',
      article: 'indefinite',
      place: { room },
      word,
      tokens: word,
    }
  })

const LACKING = /(?:\b(?:has|have|is|there['’]s|got)\s+no|\ba\s+pas\s+(?:de|d['’])|\ba\s+aucune)\s*$/i

/** "Big glass doors onto the terrace" slide; a glazed door is a French window. */
export function glazedDoor({
  noun,
  tokens,
  word,
}: Pick<Wish, 'noun' | 'tokens' | 'word'>): 'bay' | 'frenchWindow' | null {
  const says = (words: RegExp) => tokens.some(({ text }) => words.test(text))
  if (noun !== 'door' || !says(GLASS) || says(/^(?:half|moitie|demi|semi)$/)) return null
  return isPlural(word) || says(/^(?:big|large|wide|huge|sliding|grande?s?|larges?|coulissante?s?)$/)
    ? 'bay'
    : 'frenchWindow'
}

const GLASS = /^(?:glass|glazed|vitree?s?)$/
