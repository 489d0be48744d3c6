/** "I hate the chimney, take it off": what "it" is was named just before, and is never the house in its place. */
import { mark } from '../../language/details'
import { isPlaced } from '../../language/places'
import { textOf } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { objectsCalled, takesOff } from '../find'

const isTakingIt = ({ noun, refused, doing, tokens }: Wish) =>
  noun === null && !refused && [...doing, ...tokens].some(({ text }) => PRONOUNS.has(text))

/** "It disturbs the garage, take it away": what disturbs goes, and not the garage. */
export const isDisturbed = ({ tokens, word }: Wish) =>
  SUBJECT.test(tokens[0]?.text ?? '') && !word.includes(tokens[0]!)

const SUBJECT = /^(?:it|they|he|she|il|ils|elle|elles|ca|cela)$/

/** One wish of the two, where nothing that was named stands by itself. */
export function withNamedTakenAway(wishes: readonly Wish[], scene: Scene): Wish[] {
  const isTakenBy = (thing: Wish | undefined, taking: Wish | undefined) =>
    thing !== undefined &&
    taking !== undefined &&
    takesOff(taking) &&
    isTakingIt(taking) &&
    thing.noun !== null &&
    !isIn(HOUSES, thing.noun) &&
    thing.article === 'definite' &&
    !isDisturbed(thing) &&
    (thing.verb === null || thing.refused)
  if (scene.target || !wishes.some((wish) => takesOff(wish) && isTakingIt(wish))) return [...wishes]
  const isThere = wishes.some((wish) => wish.noun !== null && objectsCalled(wish, scene).length > 0) // "the trees block the light"
  if (isThere) return [...wishes]
  return wishes.flatMap((wish, i) => {
    const before = wishes[i - 1]
    if (isTakenBy(wish, wishes[i + 1])) return []
    if (!before || !isTakenBy(before, wish)) return [wish]
    const { noun, word, article, place, where } = before
    return [{ ...wish, noun, word, article, place, where, tokens: [...word, ...wish.tokens] }]
  })
}

/** "Keep the pool, the rest can go": all of the garden, unless it was said of what. */
export function withRestTakenAway(said: readonly Wish[]): Wish[] {
  const wishes = said.filter((wish) => !isOfHealth(wish))
  const isKept = ({ verb, refused }: Wish) => verb === 'keep' && !refused
  const isOfSome = wishes.some((wish) => isIn(PLANTS, wish.noun) && !isKept(wish))
  if (isOfSome || !wishes.some(isKept)) return [...wishes]
  const spoken = wishes.find(({ noun, verb, place }) => noun === null && verb === null && isPlaced(place)) // "too much clutter at the back"
  return wishes.map((wish) => {
    const rest = wish.noun === null && takesOff(wish) ? wish.tokens.filter(({ text }) => REST.test(text)) : []
    mark(rest)
    return rest.length > 0
      ? {
          ...wish,
          ...(spoken && !isPlaced(wish.place) && { place: spoken.place, where: spoken.where }),
          ...{ noun: 'garden', word: rest, article: 'definite' },
        }
      : wish
  })
}

/** "Mum’s knees are gone". */
const isOfHealth = ({ noun, doing, tokens }: Wish) =>
  noun === null && doing[0]?.text === 'gone' && /^(?!it|th)\w+ .*\b(?:is|are)$/.test(textOf(tokens))

const REST = /^(?:reste?|else)$/

/** "The weathercock is ugly, remove it": a word nobody knows stands for something, and not for the house. */
export function isOfUnknown(wish: Wish, all: readonly Wish[], scene: Scene): boolean {
  const before = all.slice(0, all.indexOf(wish)).filter(({ noun }) => !isIn(HOUSES, noun))
  return (
    !scene.target &&
    takesOff(wish) &&
    isTakingIt(wish) &&
    scene.selection.every(({ isHouse }) => isHouse) &&
    before.some(({ noun, tokens }) => noun !== null || unknownWords(tokens).length > 0) &&
    before.every((other) => other.noun === null || objectsCalled(other, scene).length === 0)
  )
}
