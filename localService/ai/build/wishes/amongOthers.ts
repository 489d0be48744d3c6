/** What a wish means beside the others: whose it is, and whether it is one at all. */
import { markAll } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { readTokens } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { HOUSES } from '../../words/houses'
import { isIn, type Noun } from '../../words/nouns'
import { isResizing, STATING } from '../../words/verbs'
import { isTopic, ofItsThing } from '../changes/partsOfThings'
import { wordsOf } from '../changes/steps'
import type { Draft } from '../draft'
import { EVERYTHING, namesNothing, objectsCalled, takesOff } from '../find'
import { complaintIn } from '../newHouse/secondThought'
import { isOutdoors } from '../outside/outdoors'

/** Null where nothing is left to be done. */
export function readAmong(draft: Draft, scene: Scene, asked: Wish, all: readonly Wish[]): Wish | null {
  const at = all.indexOf(asked)
  const [before, next] = [all[at - 1], all[at + 1]]
  const wish = withoutNewStart(draft.spokenOf ? asked : withItsName(asked, all, scene))
  if (!wish) return null
  const isNone =
    isBareRemoval(wish, next) ||
    isAside(wish) ||
    isReason(wish, all) ||
    isAllOfThat(wish, before) ||
    isTopic(wish, next, scene)
  if (isNone) markAll(wish)
  return isNone || leaveManner(wish, all) ? null : ofItsThing(draft, wish, all, scene)
}

/** "The oak is too close, move it": it is the oak, though the bench is selected. */
function withItsName(wish: Wish, all: readonly Wish[], scene: Scene): Wish {
  const earlier = all.slice(0, all.indexOf(wish))
  const before =
    earlier.findLast(({ noun }) => noun !== null) ?? earlier.flatMap(thingOfPlace).at(-1) ?? thingTold(wish)
  const isOfThing = before && !isIn(HOUSES, before.noun) && before.joint !== 'by' && before.verb !== 'keep'
  if (!isOfThing || !namesNothing(wish) || wish.verb === null || scene.target) return wish
  const isPut = isPlaced(wish.place) && wish.tokens.some(({ text }) => PRONOUNS.has(text))
  if ((wish.verb === 'make' && !isPut) || objectsCalled(before, scene).length === 0) return wish
  if (before.verb === null && before.article === 'definite') markAll(before) // it tells why
  const { noun, word, article, place } = before
  const told = before.tokens.findIndex(({ text }) => STATING.has(text)) // "the table is in the wrong place"
  const tokens = told < 0 ? before.tokens : before.tokens.slice(0, told)
  return {
    ...wish,
    noun,
    word,
    article,
    tokens: [...tokens, ...wish.tokens],
    place: { ...place, ...wish.place },
  }
}

/** The bench of "we never sit on the bench, you can take it away". */
const thingOfPlace = (wish: Wish): Wish[] =>
  wish.place.thing && !wish.place.isAny ? [thingIn(wish, wish.place.thing)] : []

/** The fence of "j’en ai assez de cette clôture, virez-la": of what only tells why, no wish is made. */
function thingTold(wish: Wish): Wish | undefined {
  const [first] = wordsOf(wish)
  const told = first ? readTokens(first.source.slice(0, first.start)) : []
  const thing = findNouns(told).findLast(({ from }) => articleBefore(told, from) === 'definite')
  return thing && { ...thingIn(wish, thing.id), tokens: [], where: [] }
}

const thingIn = (wish: Wish, noun: Noun): Wish => ({
  ...wish,
  ...{ noun, article: 'definite', verb: null, refused: false, place: {} },
})

/** "Delete everything and start again". */
function withoutNewStart(wish: Wish): Wish | null {
  if (!takesOff(wish) || wish.noun !== null || complaintIn(wish.tokens, []) !== 'again') return wish
  markAll(wish)
  const removed = wish.tokens.filter(({ text }) => EVERYTHING.has(text))
  return removed.length > 0 ? { ...wish, tokens: removed } : null
}

/** "Remove | the other trees". */
const isBareRemoval = ({ noun, verb, tokens, where }: Wish, next: Wish | undefined) =>
  noun === null && verb === 'remove' && next?.verb === 'remove' && tokens.length + where.length === 0

/** "Remove the hedge, the neighbours look nice": a sentence of its own, and nothing more to be taken away. */
const isAside = (wish: Wish) =>
  wish.noun === null &&
  takesOff(wish) &&
  wish.doing.length === 0 &&
  wish.tokens.length > 3 &&
  !wish.tokens.some(
    ({ text, value }) =>
      value !== undefined ||
      EVERYTHING.has(text) ||
      (PRONOUNS.has(text) && text.length > 1 && !/^l/.test(text)) ||
      /^(?:autres?|others?|rest|reste)$/.test(text),
  )

const TELLING = /^(?:we|i|they|on|nous|je|j|ils)$/

/** "Wider windows, we paid for a garden and can hardly see it": why, in a sentence of its own. */
const isReason = (wish: Wish, all: readonly Wish[]) =>
  all.length > 1 &&
  wish.doing.length === 0 &&
  unknownWords(wish.tokens).length > 0 &&
  ((wish.noun === 'garden' && TELLING.test(wish.tokens[0]?.text ?? '')) ||
    (wish.noun === null && isResizing(wish.verb) && wish.joint === 'and'))

/** "Clear out the furniture, all of it": no more than was named before. */
const isAllOfThat = ({ noun, verb, doing, joint, tokens }: Wish, before: Wish | undefined) =>
  noun === null &&
  before?.verb === verb &&
  takesOff(before) &&
  doing.length === 0 &&
  joint === 'mark' &&
  (before.noun !== null || unknownWords(before.tokens).length > 0) &&
  tokens.some(({ text }) => EVERYTHING.has(text) || /^tou(?:te)?s$/.test(text))

/** "A path to the door, and let it bend a little": said of what is yet to be made, which is made as usual. */
function leaveManner({ noun, verb, tokens, doing }: Wish, all: readonly Wish[]): boolean {
  const isOfNew =
    noun === null &&
    (verb === 'turn' || verb === 'change' || isResizing(verb)) &&
    !tokens.some(({ text }) => PRONOUNS.has(text)) &&
    all.some((wish) => isOutdoors(wish.noun) && wish.verb === null && wish.article !== 'definite')
  if (isOfNew) for (const token of doing) Object.assign(token, { isUsed: false, isLeft: true })
  return isOfNew
}
