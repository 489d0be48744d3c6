/** From a request to an answer: it is answered as a whole, or each of its wishes goes to whoever can fulfil it. */
import type { Language } from '../../../shared/language'
import type { Token } from '../language/tokens'
import type { Wish } from '../language/wishes'
import type { Scene } from '../scene/scene'
import { HOUSE_PARTS } from '../words/houses'
import { isIn } from '../words/nouns'
import { isResizing } from '../words/verbs'
import { askInstead, askWhatElse, askWhichColour, askWhichGarden, askWhichLook, askWhichOne } from './askBack'
import { askWhatMayGo } from './askWhatMayGo'
import { carryOut } from './carryOut'
import { lineUp } from './changes/lineUp'
import { partsSetApart, withPartsApart } from './changes/setApart'
import { swapPlaces } from './changes/swapPlaces'
import { isToFace, turnRound, turnTowards } from './changes/turnTowards'
import { Draft, type Reply } from './draft'
import { changeEdges } from './edges/changeEdges'
import { changeNamedOpenings } from './house/changeNamedOpenings'
import { letLightIn } from './house/daylight'
import { finishHouse } from './house/finishes/finishHouse'
import { reshapeRoof } from './house/roofShape'
import { paintSides } from './house/twoSides'
import { APART } from './newHouse/brief/readBrief'
import { buildAgain } from './newHouse/buildAgain'
import { saidBesides } from './newHouse/saidBesides'
import { coverLawn } from './outside/groundCover'
import { isOutdoors } from './outside/outdoors'
import { rearrange, rearrangeFirst } from './rearrange/rearrange'
import { seatMore } from './rearrange/seats'
import { type Asked, hear, type Request, understand } from './understand'
import { showView } from './views'

/** They answer by the words themselves, before any wish is read. */
const BY_WORDS: readonly ((
  draft: Draft,
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
) => boolean)[] = [showView, paintSides, swapPlaces, turnRound, seatMore, rearrange]

/** The first that answers is the only one. */
const AS_A_WHOLE: readonly ((draft: Draft, request: Request) => boolean)[] = [
  askWhichLook, // before a house is built anew for it
  askWhichGarden,
  askWhatMayGo,
  askInstead,
  buildAnew,
  askWhichColour,
  askWhatElse,
  askWhichOne,
]

/** "One more bedroom, and a hedge at the back": the hedge is planted round the new house. */
function buildAnew(draft: Draft, request: Request): boolean {
  const { scene, tokens, wishes, history, isContinued } = request
  // A wish without noun or verb goes along only when the wish right before it is new in the
  // garden. A second one of that sort, after the first, stays with the house.
  const others = wishes.filter(
    (wish, i) => isNewInGarden(wish) || (i > 0 && isSaidOfThat(wish, wishes[i - 1]!)),
  )
  // A wish that only resizes and names no thing is taken as being about the house too.
  const isOfHouse = wishes.some(
    (wish) => isIn(HOUSE_PARTS, wish.noun) || (!wish.noun && isResizing(wish.verb)),
  )
  // Garden wishes are held back only if some wish is about the house and at least one is left for
  // it. With a bedroom that is to be added and a new hedge, others holds one wish of two, so
  // buildAgain gets the bedroom alone. Otherwise it gets them all.
  const outside = isOfHouse && others.length < wishes.length ? others : []
  const ofHouse = wishes.filter((wish) => !outside.includes(wish))
  // The check for isContinued comes first, so that buildAgain never touches the draft then. On
  // false the garden wishes have not been carried out either, and the next question of AS_A_WHOLE
  // gets the full request.
  if (isContinued || !buildAgain(draft, scene, { tokens, wishes: ofHouse, history })) return false
  // carryOut ends with nameRest itself, so it is called here only where no garden wish is left to
  // carry out.
  if (outside.length > 0) carryOut(draft, { ...request, wishes: outside })
  else draft.nameRest(tokens)
  return true
}

const isNewInGarden = (wish: Wish) => {
  const { noun, verb, refused, article, tokens } = wish
  // A garage is in WITH_HOUSE and so belongs to the house, unless a word of the wish matches
  // APART.
  const isDetached = noun === 'garage' && tokens.some(({ text }) => APART.test(text))
  const isApart = isDetached || (isOutdoors(noun) && !isIn(WITH_HOUSE, noun))
  return isApart && (verb === null || verb === 'make') && !refused && article !== 'definite'
}
/**
 * New ones of these are left to buildAgain along with the house.
 */
const WITH_HOUSE = { pool: 1, terrace: 1, garage: 1, carport: 1, parking: 1 }

const isSaidOfThat = ({ noun, verb }: Wish, before: Wish) =>
  noun === null && verb === null && isNewInGarden(before)

/**
 * One draft goes through a chain of steps, and each hands on the words for the next to read. The
 * order counts: what works on words comes first, and wishes are read only from what remains. The
 * steps up to the roof, finishes and openings also get heard, for what was said around those
 * words.
 */
export function answerRequest(asked: Asked, model: Scene, language: Language): Reply {
  const whole = hear(asked, model, language)
  const { scene, tokens, history } = whole
  const draft = new Draft(language, scene)
  const others = lineUp(draft, scene, tokens)
  // An empty request leaves nothing over either, so the second check keeps it from ending here.
  if (others.length === 0 && tokens.length > 0) return draft.reply()
  const heard = { ...whole, tokens: rearrangeFirst(draft, scene, others, history) }
  const lit = letLightIn(draft, heard.tokens, heard)
  // The innermost call runs first: the roof, then the finishes, then the openings.
  const ofGarden = changeNamedOpenings(
    draft,
    finishHouse(draft, { ...heard, tokens: reshapeRoof(draft, lit, heard) }),
    heard,
  )
  // Words that isToFace recognises are turned before BY_WORDS is tried; for others, BY_WORDS gets
  // the first chance.
  const outside = isToFace(ofGarden) ? turnTowards(draft, scene, ofGarden) : ofGarden
  const isAnswered = (said: readonly Token[]) =>
    said.length > 0 && BY_WORDS.some((answer) => answer(draft, scene, said, history))
  if (isAnswered(outside)) return draft.reply()
  const turned = turnTowards(draft, scene, outside)
  // The same array handed back means that nothing was turned. If it is another one, the words left
  // in it get a second try with BY_WORDS, as they may read differently now.
  if (turned !== outside && (turned.length === 0 || isAnswered(turned))) return draft.reply()
  const rest = coverLawn(draft, scene, changeEdges(draft, scene, turned))
  if (rest.length > 0) {
    const request = understand({ ...heard, tokens: [...rest] })
    if (!AS_A_WHOLE.some((answer) => answer(draft, request))) carryOut(draft, request)
  }
  const apart = draft.isOfOwnPart ? withPartsApart(model) : null
  // The request is answered afresh on the model with its parts set apart, and this draft is
  // dropped. The actions that set them apart go first, since the others build on them. The new run
  // may come here too, so it ends once isOfOwnPart is false or withPartsApart gives nothing.
  if (apart) {
    const reply = answerRequest(asked, apart, language)
    return { ...reply, actions: [...partsSetApart(reply.actions, apart), ...reply.actions] }
  }
  // carryOut has seen only the words in rest. If a late step took some, or nothing was left for
  // it, nameRest still has to go through the whole request.
  if (rest.length === 0 || rest !== outside) draft.nameRest(tokens)
  const besides = draft.hasHouse && !asked.besides ? saidBesides(tokens, language) : []
  // The second run starts over from the model with a new draft. As besides is set by then, there
  // is no third.
  return besides.length > 0 ? answerRequest({ ...asked, besides }, model, language) : draft.reply()
}
