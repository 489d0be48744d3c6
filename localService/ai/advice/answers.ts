/** Questions, and requests that ask and wish in one: what is told, and what is done besides. */
import { leavesItOpen } from '../../../shared/isQuestion'
import { answerRequest } from '../build/answerRequest'
import { type Reply, saying } from '../build/draft'
import { isLost } from '../build/views'
import { readRequest } from '../language/vocabulary'
import { fillIn, say } from '../texts'
import type { PlainTurn } from '../turn'
import { advise } from './advise'
import { saidGoingAhead, sayAmount, wishNeeded } from './amounts'
import { dependingWish, pointsToIt, withItsThing, withSizeWanted } from './depending'
import { isQuestion } from './isQuestion'
import { sayHouseOnPlot } from './plot'
import { ADVICE } from './texts'
import { saySun } from './whereabouts'

/** Of a plot before a house stands on it, and of the sun. */
export function tellAhead({ typed, tokens, parted, scene, language }: PlainTurn): Reply | null {
  const told =
    sayHouseOnPlot(tokens, scene, language, parted && (parted.before || parted.after)) ??
    (parted ? null : saySun(typed, tokens, scene, language))
  return told ? saying(told) : null
}

/** "How much fence do I need? Put it up", and "ok, do it" after it. */
export function answerAmount({ request, scene, language, answer }: PlainTurn): Reply | null {
  const { prompt, history, mode } = request
  const end = prompt.indexOf('?') + 1 || prompt.length
  const now = wishNeeded(prompt.slice(0, end), language)
  const details = saidGoingAhead(now ? prompt.slice(end) : prompt, language)
  const thing = now || (details !== null && wishNeeded(history.at(-1) ?? '', language))
  if (!thing || wishNeeded(thing, language)) return null
  const build = (prompt: string) => answer({ ...request, mode: 'build', history: [], prompt }, language)
  const said = build(thing)
    .actions.flatMap((action) => sayAmount(action, scene.site, language) ?? [])
    .join(' ')
  if (!said || details === null || mode === 'ask') return said ? saying(said) : null
  const reply = build(details ? `${thing}, ${details}` : thing)
  return { ...reply, message: now ? `${said} ${reply.message}` : reply.message }
}

/** "Is there room for a hot tub? If so add one". */
export function answerDepending({ request, tokens, scene, language, answer }: PlainTurn): Reply | null {
  const depending = request.mode === 'build' ? dependingWish(tokens, scene, language) : null
  if (!depending) return null
  const { question, wish } = depending
  const said = question.length > 0 ? `${advise(question, scene, language)} ` : ''
  if (!wish) return saying(said.trim())
  const reply = answer({ ...request, prompt: wish, history: [] }, language)
  return { ...reply, message: said + reply.message }
}

/** Whatever the model looks like. */
const NEVER_TOLD = /\b(?:costs?|prices?|euros|pounds|dollars|cout\w*|prix)\b/

/** "How big is the pool? Two loungers beside it": what is asked, and what is to be done. */
export function answerBoth({ request, parted, scene, language, answer }: PlainTurn): Reply | null {
  if (!parted) return null
  const { before, wish: wished, after, isSure } = parted
  const told = (question: string) => {
    const tokens = readRequest(question, language)
    return saySun(question, tokens, scene, language) ?? advise(tokens, scene, language)
  }
  const [asked, wish] = [readRequest(before, language), readRequest(wished, language)]
  const said = before ? `${told(before)} ` : ''
  const sized = withSizeWanted(wish, asked, scene, language)
  if (sized === '') return saying(said + fillIn(ADVICE.enough, language))
  const isOfIt = isSure || pointsToIt(wish, language)
  const meant = sized ?? (isOfIt ? withItsThing(wish, asked, language) : wished)
  const reply = answer({ ...request, prompt: meant }, language)
  if (!isSure && reply.actions.length === 0) return saying(told(request.prompt))
  if (!NEVER_TOLD.test(after))
    return { ...reply, message: said + reply.message, ...(after && { question: after }) }
  return { ...reply, message: `${said}${reply.message} ${told(after)}` }
}

/** "Which one did you remove?": the last answer says it. */
const AS_TU = /\b(?:as[- ]tu|tu as|avez[- ]vous|vous avez) \S+(?:é|i|u|is|it)e?s? ?\?*$/i

export function answerQuestion(turn: PlainTurn): Reply | null {
  const { request, tokens, scene, language } = turn
  const { prompt, mode, history, lastAnswer } = request
  if (mode === 'build' && !leavesItOpen(prompt) && (!isQuestion(tokens) || isLost(tokens))) return null
  const asksWhatWasDone =
    tokens.some(({ text }, i) => text === 'did' && tokens[i + 1]?.text === 'you') &&
    !tokens.some(({ text }) => text === 'many' || text === 'much') // "how many bedrooms did you give me?"
  if ((asksWhatWasDone || AS_TU.test(prompt)) && lastAnswer) return saying(lastAnswer)
  const told = advise(tokens, scene, language, readRequest(history.at(-1) ?? '', language))
  return saying(isQuestion(tokens) ? told : wishInAdviceMode(turn, told))
}

/** Nothing is changed in advice mode; whoever wishes for something there is told where it is done. */
function wishInAdviceMode({ request, scene, language }: PlainTurn, told: string): string {
  const isTold = !told.includes(fillIn(ADVICE.untold, language))
  if (isTold && /\?\s*$/.test(request.prompt)) return told
  const { actions, message } = answerRequest(request, scene, language)
  if (actions.length > 0) return fillIn(ADVICE.inBuildMode, language)
  return message === say('unknown', language) ? told : message
}
