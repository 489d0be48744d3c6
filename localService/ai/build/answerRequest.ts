/** From a request to an answer: it is answered as a whole, or each of its wishes goes to whoever can fulfil it. */
import type { Language } from '../../../shared/language'
import type { Token } from '../language/tokens'
import type { Scene } from '../scene/scene'
import { askInstead, askWhatElse, askWhichColour, askWhichGarden, askWhichLook, askWhichOne } from './askBack'
import { askWhatMayGo } from './askWhatMayGo'
import { carryOut } from './carryOut'
import { swapPlaces } from './changes/swapPlaces'
import { turnTowards } from './changes/turnTowards'
import { Draft, type Reply } from './draft'
import { changeEdges } from './edges/changeEdges'
import { changeNamedOpenings } from './house/changeNamedOpenings'
import { letLightIn } from './house/daylight'
import { finishHouse } from './house/finishes/finishHouse'
import { reshapeRoof } from './house/roofShape'
import { paintSides } from './house/twoSides'
import { buildAgain } from './newHouse/buildAgain'
import { coverLawn } from './outside/groundCover'
import { rearrange } from './rearrange/rearrange'
import { seatMore } from './rearrange/seats'
import { type Asked, hear, type Request, understand } from './understand'
import { showView } from './views'

/** They answer by the words themselves, before any wish is read. */
const BY_WORDS: readonly ((
  draft: Draft,
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
) => boolean)[] = [showView, paintSides, swapPlaces, seatMore, rearrange, turnTowards]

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

function buildAnew(draft: Draft, { scene, tokens, wishes, history, isContinued }: Request): boolean {
  if (isContinued || !buildAgain(draft, scene, { tokens, wishes, history })) return false
  draft.nameRest(tokens)
  return true
}

export function answerRequest(asked: Asked, model: Scene, language: Language): Reply {
  const heard = hear(asked, model, language)
  const { scene, tokens, history } = heard
  const draft = new Draft(language, scene)
  const lit = letLightIn(draft, tokens, heard)
  const outside = changeNamedOpenings(
    draft,
    finishHouse(draft, { ...heard, tokens: reshapeRoof(draft, lit, heard) }),
    heard,
  )
  if (outside.length > 0 && BY_WORDS.some((answer) => answer(draft, scene, outside, history)))
    return draft.reply()
  const rest = coverLawn(draft, scene, changeEdges(draft, scene, outside))
  if (rest.length > 0) {
    const request = understand({ ...heard, tokens: [...rest] })
    if (!AS_A_WHOLE.some((answer) => answer(draft, request))) carryOut(draft, request)
  }
  if (rest.length === 0 || rest !== outside) draft.nameRest(tokens)
  return draft.reply()
}
