/** The local architect: reads a request by rules and answers it, without a language model or a network. */
import { partQuestions } from '../../shared/isQuestion'
import type { Language } from '../../shared/language'
import { redoesGarden } from '../../shared/phrases/gardenAnew'
import { asWritten } from '../../shared/typed'
import { answerAmount, answerBoth, answerDepending, answerQuestion, tellAhead } from './advice/answers'
import { isQuestion } from './advice/isQuestion'
import { ADVICE } from './advice/texts'
import { answerRequest } from './build/answerRequest'
import { answerConditional } from './build/conditional'
import { type Reply, saying } from './build/draft'
import { answerApart } from './build/talk/apartFromIt'
import { findChosenName } from './build/talk/chosenName'
import { isStillRefused } from './build/talk/stillRefused'
import { withWishAlone } from './build/talk/wishAlone'
import { turnBack } from './build/turnBack'
import { answerThenShown } from './build/views'
import { withListParted } from './language/lists'
import { findNouns } from './language/nouns'
import { isSmallTalk } from './language/takeVerb'
import { textOf } from './language/tokens'
import { hasDetail, readRequest, withoutSlips } from './language/vocabulary'
import { plainWish } from './plainWish'
import type { AiRequest } from './request'
import { readScene } from './scene/scene'
import { fillIn, say } from './texts'
import type { PlainTurn, Turn } from './turn'

/** Two requests in one. The first step that answers is the only one, here and below. */
const IN_PARTS: readonly ((turn: Turn) => Reply | null)[] = [answerConditional, answerThenShown, answerApart]

/** A new way of answering is a row. */
const IN_PLAIN_WORDS: readonly ((turn: PlainTurn) => Reply | null)[] = [
  tellAhead,
  answerAmount,
  answerDepending,
  answerBoth,
  answerSmallTalk,
  answerQuestion,
  tellHowToUndo,
  askForWholeRequest,
  refuseStill,
]

export function answer(sent: AiRequest, language: Language): Reply {
  const scene = readScene(sent.context)
  const isBare = scene.objects.every(({ noun }) => noun === 'land')
  const typed = withListParted(
    asWritten(withoutSlips(sent.prompt, language), language, isBare, sent.history.at(-1)),
    language,
  )
  const turn: Turn = { request: { ...sent, prompt: typed }, typed, scene, language, answer }
  const reply = firstOf(IN_PARTS, turn) ?? answerPlain(turn)
  const read = (prompt: string) => answerPlain({ ...turn, typed: prompt, request: { ...sent, prompt } })
  return withWishAlone(reply, turn, read)
}

function answerPlain(turn: Turn): Reply {
  const { typed, scene, language } = turn
  const prompt = plainWish(turn.request, scene, language)
  const request = { ...turn.request, prompt, isGardenRedone: redoesGarden(typed) }
  const parted = request.mode === 'build' ? partQuestions(prompt) : null
  const told = firstOf(IN_PLAIN_WORDS, { ...turn, request, tokens: readRequest(prompt, language), parted })
  if (told) return told
  const reply = answerRequest(request, scene, language)
  return { ...reply, actions: turnBack(reply.actions, scene.site.turn) }
}

function firstOf<T>(steps: readonly ((turn: T) => Reply | null)[], turn: T): Reply | null {
  for (const step of steps) {
    const reply = step(turn)
    if (reply) return reply
  }
  return null
}

const THANKS = new Set(
  'merci super parfait genial bravo thanks thank great perfect cheers brilliant'.split(' '),
)

function answerSmallTalk({ tokens, language }: PlainTurn): Reply | null {
  const isOfView = tokens.some(({ text }) => text === 'vue' || text === 'view')
  if (tokens.length === 0 || !isSmallTalk(tokens) || isOfView || isQuestion(tokens)) return null
  return saying(say(tokens.some(({ text }) => THANKS.has(text)) ? 'thanks' : 'hello', language))
}

/** Said of a step, and never of what is selected. */
const TAKES_BACK = /\b(?:undo|annul(?:e|es|er|ez)|revert)\b/

/** The application knows the steps. */
function tellHowToUndo({ tokens, language }: PlainTurn): Reply | null {
  const isOfStep = TAKES_BACK.test(textOf(tokens)) && findNouns(tokens).length === 0 && !hasDetail(tokens)
  return isOfStep ? saying(fillIn(ADVICE.undo, language)) : null
}

function askForWholeRequest({ request, language }: PlainTurn): Reply | null {
  const name = findChosenName(request.prompt, request.lastAnswer ?? '')
  return name ? saying(say('wholeRequest', language, { name })) : null
}

function refuseStill({ tokens, request, scene, language }: PlainTurn): Reply | null {
  return !scene.target && isStillRefused(tokens, request, language) ? saying(request.lastAnswer!) : null
}
