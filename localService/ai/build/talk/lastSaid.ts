/** What was said before, as far as a request may go on from it. */
import type { Language } from '../../../../shared/language'
import { isQuestion } from '../../advice/isQuestion'
import { isPlainNumber } from '../../language/nouns'
import { isSmallTalk } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { PRONOUNS, readWishes, type Wish } from '../../language/wishes'
import { HOUSE_PARTS } from '../../words/houses'
import { isIn, type Noun } from '../../words/nouns'
import { MISSING, OPENINGS } from '../../words/objects'
import { isResizing } from '../../words/verbs'
import { FLOOR_WORDS } from '../house/floors'
import { ALSO, GOING_ON } from './goingOn'

/** The last request that names a thing, with what was said of it since. */
export function lastSaid(history: readonly string[], language: Language): Wish[] {
  const since: Token[] = []
  for (const request of history.toReversed()) {
    const tokens = readRequest(request, language)
    if (UNDOING.test(tokens[0]?.text ?? '')) return [] // it is gone
    if (isQuestion(tokens)) return [] // nothing was made
    const wishes = readWishes(tokens)
    const last = wishes.at(-1)
    const isOneMore = GOING_ON.test(tokens[0]?.text ?? '') || tokens.some(({ text }) => ALSO.has(text))
    if (
      isOneMore &&
      wishes.every(
        ({ verb, article, noun }) =>
          verb === null && (article === 'definite' || isIn(HOUSE_PARTS, noun) || isIn(OPENINGS, noun)),
      )
    )
      continue // "and the shed"
    const isNamed = ({ noun, place, tokens }: Wish) =>
      noun !== null || ((place.room ?? place.on) !== undefined && FLOOR_WORDS.find(tokens) !== null) // "parquet in bedroom 1"
    if (last && wishes.some(isNamed))
      return [...wishes.slice(0, -1), { ...last, tokens: [...inUnitOf(last, since), ...last.tokens] }]
    if (!isSmallTalk(tokens))
      since.push(...wishes.flatMap((wish) => (wish.refused ? [] : [...wish.doing, ...wish.tokens])))
  }
  return []
}

/** "30 plutôt" after a terrace of 20 m². */
export function inUnitOf({ tokens, count }: Wish, since: Token[]): Token[] {
  const unit = (count ?? 1) > 1 ? undefined : tokens.find((token) => token.unit)?.unit
  return unit ? since.map((token) => (isPlainNumber(token) ? Object.assign(token, { unit }) : token)) : since
}

const UNDOING = /^(?:undo|annul|defai)/

/** "Taller", after a chimney that can't be had, and "it should be 4 m wide", after a balcony, are not said of the house. */
export function isOfMissing(wishes: readonly Wish[], history: readonly string[], language: Language) {
  const last = lastSaid(history, language)
  const isSized = ({ verb, tokens }: Wish) =>
    isResizing(verb) ||
    tokens.some(({ unit }) => unit === 'm') ||
    tokens.some(({ text }) => PRONOUNS.has(text))
  return (
    wishes.every((wish) => wish.noun === null && isSized(wish)) && isIn(MISSING, last.at(-1)?.noun ?? null)
  )
}

/** The roof of "steeper still", after "a steeper roof". */
export function partBefore(
  wishes: readonly Wish[],
  history: readonly string[],
  language: Language,
): Noun | null {
  const noun = lastSaid(history, language).at(-1)?.noun ?? null
  return wishes.every((wish) => !wish.noun) && (isIn(HOUSE_PARTS, noun) || noun === 'gate') ? noun : null
}
