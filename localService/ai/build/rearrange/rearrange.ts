/**
 * "Shed: green, other side of the garden", "it wants to be 12 m from the house": things that stand in the garden are
 * to be elsewhere or otherwise. The request is read thing by thing, however its sentences are built.
 */
import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf, written } from '../../language/tokens'
import { isSentenceEnd, readRequest } from '../../language/vocabulary'
import type { Scene } from '../../scene/scene'
import type { Draft } from '../draft'
import { titleOf } from '../find'
import { isFurtherStill } from '../talk/onceMore'
import { ASPECTS } from './aspects'
import { type Change, changesIn } from './changes'
import type { Saying } from './saying'
import { DISTANT, ELSEWHERE_WORD, HEDGING, OUGHT, TURNING, WISHING } from './steering'

/** False where more or something else is asked for. */
export function rearrange(
  draft: Draft,
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
): boolean {
  const { language } = draft
  const before = isFurtherStill(tokens) ? readRequest(history.at(-1) ?? '', language) : null
  const changes = scene.target
    ? null
    : before
      ? furtherStill(changesIn(before, scene), tokens)
      : changesIn(tokens, scene)
  if (!changes) return false
  let isAnswered = false
  for (const { thing, sayings } of changes) {
    const what = titleOf(thing, language)
    for (const read of ASPECTS) {
      const answer = read(thing, sayings, scene, language)
      isAnswered ||= answer !== null
      if (typeof answer === 'string') draft.note(answer, { what })
      else if (answer) draft.ask(answer.actions, answer.said)
    }
    for (const { part } of sayings) {
      if (!part) continue
      isAnswered = true
      draft.lack(`${written(part)} (${what.toLowerCase()})`)
    }
  }
  if (!isAnswered) return false
  for (const { sayings } of changes) for (const saying of sayings) markSaid(saying)
  draft.nameRest(tokens)
  return true
}

/** "Move the shed to the back. A hedge on the left.": such a sentence is read by itself, and the others are left. */
export function rearrangeFirst(
  draft: Draft,
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
): readonly Token[] {
  const sentences = sentencesIn(tokens)
  const isMove = (said: readonly Token[]) => {
    const [noun] = findNouns(said)
    const { said: verb } = takeVerb(said)
    return (verb === 'move' || verb === 'turn') && noun && articleBefore(said, noun.from) === 'definite'
  }
  const others = sentences.filter((said) => !isMove(said))
  if (others.length === 0 || others.length === sentences.length) return tokens
  if (POINTING.test(textOf(others.flat()))) return tokens // "put a bench there"
  const done = sentences.filter((said) => isMove(said) && rearrange(draft, scene, said, history))
  const moved = done.flatMap((said) => findNouns(said)[0]!.id)
  const isTold = (said: readonly Token[]) =>
    takeVerb(said).said !== 'make' &&
    !WISHING.test(textOf(said)) &&
    findNouns(said).some(({ id }) => moved.includes(id)) // "my wife says the bench is too far from everything"
  const reasons = others.filter(isTold)
  mark(reasons.flat())
  return sentences.filter((said) => !done.includes(said) && !reasons.includes(said)).flat()
}
const POINTING = /\b(?:it|them|there|instead|(?:sa|leur|its|their) place|y|lui|elle|eux)\b/

export function sentencesIn(tokens: readonly Token[]): Token[][] {
  const ends = tokens.flatMap((token, i) => (isSentenceEnd(token) || i === tokens.length - 1 ? [i + 1] : []))
  return ends.map((end, i) => tokens.slice(ends[i - 1] ?? 0, end))
}

/** "Another 50 cm": the same step once more. */
function furtherStill(done: readonly Change[] | null, tokens: readonly Token[]): Change[] | null {
  const length = tokens.find(({ unit }) => unit === 'm')
  const isStep = done?.every(({ sayings }) => sayings.some(({ own }) => own.some(({ unit }) => unit === 'm')))
  if (!done || !length || !isStep) return null
  mark(tokens)
  const inPlace = (own: readonly Token[]) => own.map((token) => (token.unit === 'm' ? length : token))
  return done.map(({ thing, sayings }) => ({
    thing,
    sayings: sayings.map((saying) => ({ ...saying, own: inPlace(saying.own) })),
  }))
}

const STEERING = [OUGHT, DISTANT, TURNING, ELSEWHERE_WORD, HEDGING]

function markSaid({ own, doing, where, colour, word, part, isTold, turns }: Saying) {
  const isSaid = ({ unit, text }: Token) => unit !== undefined || STEERING.some((words) => words.test(text))
  mark([...doing, ...word, ...colour, ...(part ?? []), ...where.flatMap(({ tokens }) => tokens)])
  mark(isTold || turns ? own : own.filter(isSaid))
}
