/** Requests that go on from the one before: "encore 2", "non, plutôt un olivier", "en pierre plutôt". */
import type { Language } from '../../../../shared/language'
import { markAll } from '../../language/details'
import { isPlainNumber } from '../../language/nouns'
import { isPlaced, SIDE_OF_LINE } from '../../language/places'
import { isComplaint } from '../../language/takeVerb'
import { type Token, textOf as tokensText } from '../../language/tokens'
import { readRequest, unknownWords } from '../../language/vocabulary'
import { comesInstead, readWishes, type Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { isResizing } from '../../words/verbs'
import { isStep, textOf } from '../changes/steps'
import { isCalled, namesNothing } from '../find'
import { countsPeople } from '../newHouse/household'
import { WE_ARE } from '../rearrange/seats'
import { lastSaid } from './lastSaid'
import { changeIt, makeAnew } from './madeAnew'
import type { Continued, Next } from './next'
import { changeThoseMade } from './ofThoseMade'
import {
  doAlso,
  doToChosen,
  paintAlike,
  removeAlso,
  removeOneMore,
  takeTheOthers,
  turnBackAgain,
} from './onceMore'
import { bringThemTo, isMade } from './otherNumber'

type Way = (next: Next) => Continued | null

/** The first that knows how to go on does. */
const WAYS: readonly Way[] = [
  doToChosen,
  turnBackAgain,
  paintAlike,
  takeTheOthers,
  removeOneMore,
  removeAlso,
  doAlso,
  bringThemTo,
  changeThoseMade,
]

/** Not for what is said of the house while another thing is selected. */
const WAYS_WITH_IT: readonly Way[] = [changeIt, makeAnew]

/** Null for a request that stands on its own. */
export function continueLast(
  tokens: readonly Token[],
  said: readonly Wish[],
  {
    history,
    scene,
    language,
    isChosen,
  }: { history: readonly string[]; scene: Scene; language: Language; isChosen: boolean },
): Continued | null {
  const [them, ...others] = said
  const added = others.map(asNewThing)
  const isOfThem =
    them && namesNothing(them) && (them.tokens.some(isPlainNumber) || isStep(them) || isResizing(them.verb))
  if (isOfThem && added.length > 0 && added.every((wish) => isAdded(wish) || isOfAnother(wish, scene))) {
    const end = tokens.findIndex((token) => added[0]!.tokens.includes(token))
    const continued = continueLast(tokens.slice(0, end), [them], { history, scene, language, isChosen })
    return continued && { ...continued, wishes: [...continued.wishes, ...added] }
  }
  const last = lastSaid(history, language)
  const next = {
    tokens,
    wishes: withoutOutcry(withoutFaults(said, last)).map(withBareSide),
    last,
    before: readWishes(readRequest(history.at(-1) ?? '', language)),
    scene,
    isChosen,
  }
  const isOfSeats = scene.selection.some(({ noun }) => noun === 'lounger' || noun === 'chair')
  const areForPeople = tokens.some(
    (token, i) =>
      countsPeople(tokens, i) || (isPlainNumber(token) && WE_ARE.test(tokensText(tokens.slice(0, i)))),
  )
  if (areForPeople && !isOfSeats && said.every(({ noun }) => noun === null)) return null // "for 4 people", "on est 8" ask for no 4 pools
  const isOther = scene.selection.some(({ isHouse }) => !isHouse) && next.wishes.some(isForHouse)
  for (const goOn of isOther ? WAYS : [...WAYS, ...WAYS_WITH_IT]) {
    const continued = goOn(next)
    if (continued) return continued
  }
  return null
}

/** "Make it four instead, and a parasol": it takes the place of none. */
const isAdded = (wish: Wish) =>
  isMade(wish) && (wish.article === 'indefinite' || (wish.article === null && wish.count !== null))

/** "Keep two, and the garage door should be white". */
const isOfAnother = ({ noun, article }: Wish, { selection }: Scene) =>
  noun !== null && article === 'definite' && !selection.some((one) => isCalled(one, noun))

/** "Bigger, and a bench next to it": the bench is as usual. */
const asNewThing = (wish: Wish): Wish =>
  isResizing(wish.verb) && wish.doing.length === 0 && wish.article === 'indefinite'
    ? { ...wish, verb: 'make' }
    : wish

/** "Go back to tiles for the house" is not said of the lawn that was just laid. */
const isForHouse = ({ noun, where }: Wish) =>
  noun === null &&
  where.some(({ tokens }) =>
    /^(?:for|pour) (?:\w+ )?(?:house|maison)$/.test(tokens.map(({ text }) => text).join(' ')),
  )

/** "Better left". */
function withBareSide(wish: Wish): Wish {
  const said = wish.tokens.find(({ text }) => text === 'left' || text === 'right')
  const side = SIDE_OF_LINE.get(said?.text ?? '')
  const isSaid = side && wish.noun === null && !isPlaced(wish.place) && wish.tokens.length <= 3
  if (!isSaid) return wish
  const tokens = wish.tokens.filter((token) => token !== said)
  return { ...wish, tokens, place: { side }, where: [{ place: { side }, tokens: [said!] }] }
}

/** "Cypresses get too tall, use laurel instead": what is wrong with those that were made. */
const withoutFaults = (wishes: readonly Wish[], last: readonly Wish[]) =>
  wishes.filter((wish, i) => {
    const isTold =
      !isPlaced(wish.place) &&
      isIn(PLANTS, wishes[i - 1]?.noun ?? null) &&
      unknownWords(wish.tokens).length > 0 // "birches then, palms will freeze"
    const isFault =
      (isTold ||
        wishes[i + 1]?.tokens.some(
          (token, ...at) => comesInstead(token, ...at) || token.text === 'plutot',
        )) &&
      !wish.refused &&
      wish.count === null &&
      wish.article !== 'indefinite' &&
      last.some(({ noun }) => noun !== null && noun === wish.noun)
    if (isFault) markAll(wish)
    return !isFault
  })

/** "It's bigger than I imagined" tells why something else is wished for. */
const isSurprise = (wish: Wish) =>
  /\b(?:than|qu|que) (?:i|we|j|je|on|nous)\b/.test(textOf(wish)) && isResizing(wish.verb)

/** "Bof, plutôt bleu": the colour is what is wished for. */
function withoutOutcry(wishes: readonly Wish[]): readonly Wish[] {
  const rest = wishes.filter(
    (wish) =>
      !isSurprise(wish) &&
      !/^(?:no|non|nope|nah)$/.test(textOf(wish)) &&
      (wish.noun !== null || wish.tokens.length > 2 || !isComplaint(wish.tokens)),
  )
  return rest.length > 0 ? rest : wishes
}
