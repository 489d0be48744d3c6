/** What “it” stands for after the last request: the application keeps selected what it made, which may not be meant. */
import type { Language } from '../../../../shared/language'
import { isQuestion } from '../../advice/isQuestion'
import { findNouns } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { readWishes, type Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { say } from '../../texts'
import { PLANTS } from '../../words/garden'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { OBJECTS, OPENINGS } from '../../words/objects'
import { EVERYTHING, extremeOf, isCalled, objectsCalled, THEM, takesOff } from '../find'
import { lastSaid } from './lastSaid'

/** After "a bigger kitchen", and of 18 m², "it" is no table that is still selected. */
export function ofHouse(
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
  language: Language,
): Scene {
  const isThing = scene.selection.length > 0 && scene.selection.every(({ isHouse }) => !isHouse)
  if (!isThing) return scene
  const last = readWishes(readRequest(history.at(-1) ?? '', language)).filter(({ noun }) => noun !== null)
  const isOfHouse =
    last.length > 0 &&
    last.every(
      ({ noun }) =>
        isIn(HOUSES, noun) || (isIn(HOUSE_PARTS, noun) && noun !== 'patio') || isIn(OPENINGS, noun),
    ) &&
    !(last[0]!.article === 'indefinite' && scene.selection[0]!.noun === 'fence') // "a brick wall on the right" is none of the house
  const hasNoArea =
    tokens.some(({ unit }) => unit === 'm2') &&
    scene.selection.every(({ noun }) => isIn(OBJECTS, noun) || isIn(PLANTS, noun))
  return isOfHouse || hasNoArea ? { ...scene, selection: [] } : scene
}

/** "Un banc sous un arbre", then "mets-le devant": the tree that came with it is selected too, but not meant. */
export function withoutAnchors(
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
  language: Language,
): Scene {
  if (scene.selection.length < 2 || tokens.some(({ text }) => THEM.has(text))) return scene
  const anchors = lastSaid(history, language).flatMap(({ place }) => (place.isAny && place.thing) || [])
  const selection = scene.selection.filter((object) => !anchors.some((noun) => isCalled(object, noun)))
  return selection.length > 0 ? { ...scene, selection } : scene
}

/** "2 loungers", "one more", then "paint them all white": all three. */
export function withAllOfThem(scene: Scene, tokens: readonly Token[]): Scene {
  const isSaid = (words: RegExp) => tokens.some(({ text }) => words.test(text))
  const [one] = scene.selection
  const areAlike = one && !one.isHouse && one.noun && scene.selection.every(({ noun }) => noun === one.noun)
  if (!areAlike || scene.target || !isSaid(/^(?:them|les)$/) || !isSaid(/^(?:all|tous|toutes)$/)) return scene
  return { ...scene, selection: scene.objects.filter(({ noun }) => noun === one.noun) }
}

/** "It" is none of all that came with a whole garden, but what was named of it first: the pool, and not its parasol. */
export function withoutCompany(
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
  language: Language,
) {
  const isSized = tokens.some(({ by, unit }) => by !== undefined || unit === 'm2')
  const sized = isSized ? thoseSized(scene, lastSaid(history, language)) : []
  if (sized.length > 0) return { ...scene, selection: sized }
  const kinds = new Set(scene.selection.map(({ noun }) => noun))
  if (kinds.size < MANY || tokens.some(({ text }) => THEM.has(text) || EVERYTHING.has(text))) return scene
  const named = history
    .toReversed()
    .map((request) => findNouns(readRequest(request, language)).toReversed())
    .filter((nouns) => nouns.length > 0)
  if (named[0]?.[0]?.id === 'garden') return scene // "a garden", then "remove it"
  const { said } = takeVerb(tokens)
  const isMoved = said === 'move' || tokens.some(({ text }) => MOVING.test(text))
  const isGoing = said === 'remove' || said === 'cut' || said === 'replace' // as little as may be meant
  if (!isGoing) for (const nouns of named) nouns.reverse()
  const of = named
    .flat()
    .find(
      ({ id }) => !(isMoved && id === 'terrace') && scene.selection.some((object) => isCalled(object, id)),
    )
  return { ...scene, selection: scene.selection.filter((object) => of && isCalled(object, of.id)) }
}
const MANY = 3
const MOVING = /^(?:pres|loin|closer|nearer|further|farther|away)$/ // "a terrace with a table", then "nearer the wall"

/** A size belongs to what was given one, or that such a size fits: "make it 7 by 5" is not said of the parasol. */
function thoseSized({ selection }: Scene, last: readonly Wish[]) {
  const sized = last.filter((wish) => wish.tokens.some(({ unit }) => unit))
  const given = selection.filter((one) => sized.some(({ noun }) => noun && isCalled(one, noun)))
  return given.length > 0 ? given : selection.filter(({ noun }) => noun === 'terrace' || noun === 'pool')
}

/** "How many trees do I have?", then "take one out": what the question was about is meant. */
export function withAsked(
  scene: Scene,
  { history, lastAnswer = '' }: { history: readonly string[]; lastAnswer?: string | undefined },
  language: Language,
): Scene {
  const before = readRequest(history.at(-1) ?? '', language)
  if (scene.target || before.length === 0) return scene
  if (!isQuestion(before)) {
    const isNothingMade = lastAnswer.startsWith(say('limits', language).split('{')[0]!)
    const isUnknown =
      lastAnswer === say('unknown', language) &&
      !before.some(({ text }) => /^(?:it|this|that|ca|ce|cette)$/.test(text)) // "park my truck out front"
    return isUnknown || (isNothingMade && readWishes(before).every(isNewThing))
      ? { ...scene, selection: [] } // "it" is the greenhouse that can't be had
      : withNamedBefore(scene, before)
  }
  const named = readWishes(before).find(({ noun }) => noun !== null)
  const [asked] = findNouns(before) // "the area of the vegetable patch" is no wish
  const called = named
    ? objectsCalled(named, scene)
    : scene.objects.filter((one) => asked && !one.isHouse && isCalled(one, asked.id))
  const one = extremeOf(called, before, scene) // "which tree is nearest to the house?"
  return called.length > 0 ? { ...scene, selection: one ? [one] : called } : scene
}

const isNewThing = ({ verb, article, noun }: Wish) =>
  (verb === null || verb === 'make') && article !== 'definite' && !isIn(HOUSE_PARTS, noun)

/** "Move the shed", which had no room to go: "it" is still the shed, and not what is selected from before. */
function withNamedBefore(scene: Scene, before: readonly Token[]): Scene {
  const wishes = readWishes(before)
  const isThere = (wish: Wish) =>
    wish.article === 'definite' && objectsCalled(wish, scene).some(({ isHouse }) => !isHouse) // "turn it to the house"
  const named = wishes.findLast(isThere) ?? wishes.findLast(({ noun }) => noun !== null)
  const isMade = wishes.some(
    ({ article, noun }) =>
      noun !== null && article === 'indefinite' && scene.selection.some((one) => isCalled(one, noun)),
  )
  if (isMade) return scene // "a path from the terrace to the shed"
  const isMeant =
    named?.article === 'definite' && (!named.refused || scene.selection.length === 0) && !takesOff(named)
  const called = isMeant ? objectsCalled(named, scene).filter(({ isHouse }) => !isHouse) : []
  const isSelected = called.some(({ ref }) => scene.selection.some((one) => one.ref === ref))
  return called.length === 0 || isSelected || named?.noun === 'garden'
    ? scene
    : { ...scene, selection: called }
}
