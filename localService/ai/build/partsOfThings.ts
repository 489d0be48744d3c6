/** "Shed: 50 cm higher, flat roof", "shed roof red, walls cream": the roof and the walls are the shed's, not the house's. */
import { markAll } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import type { Wish } from '../language/wishes'
import { nameOf } from '../names'
import type { Scene } from '../scene/scene'
import { PAINTS } from '../words/materials'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import type { Draft } from './draft'
import { isCalled } from './find'

const PAINT_WORDS = new Lexicon(PAINTS)

const stands = (noun: Noun | null, { objects }: Scene) =>
  isIn(OBJECTS, noun) && objects.some((one) => !one.isHouse && isCalled(one, noun))

/** A thing named only to say more of it: "cabanon : plus haut". */
export const isTopic = ({ noun, verb, tokens, word, where }: Wish, next: Wish | undefined, scene: Scene) =>
  verb === null &&
  stands(noun, scene) &&
  tokens.length === word.length &&
  where.length === 0 &&
  next?.noun === null &&
  next.joint === 'mark' &&
  next.verb !== null

/** The same wish said of the thing itself, where that can be done; null where it was named as a limit; else as it was. */
export function ofItsThing(draft: Draft, wish: Wish, all: readonly Wish[], scene: Scene): Wish | null {
  const isPart =
    (wish.noun === 'roof' || wish.noun === 'facade') && wish.article === null && wish.joint !== 'with'
  if (!isPart || scene.target) return wish
  const said = all
    .slice(0, all.indexOf(wish) + 1)
    .flatMap(({ tokens }) => findNouns(tokens).map(({ id }) => id))
  const thing = said.find((noun) => noun !== 'roof' && noun !== 'facade') ?? null
  if (!thing || !stands(thing, scene)) return wish
  if (wish.noun === 'facade' && PAINT_WORDS.find(wish.tokens))
    return { ...wish, noun: thing, article: 'definite', verb: 'paint' }
  draft.lack(`${nameOf(NOUNS[wish.noun!], draft.language)} (${nameOf(NOUNS[thing], draft.language)})`)
  markAll(wish)
  return null
}
