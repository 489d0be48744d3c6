/** "Bit bigger", "nearer the window" after a greenhouse that can't be had: said of that, and of nothing that is there. */
import type { Language } from '../../../../shared/language'
import { isPlaced } from '../../language/places'
import type { Token } from '../../language/tokens'
import { hasDetail, readRequest, unknownWords } from '../../language/vocabulary'
import { PRONOUNS, readWishes, type Wish } from '../../language/wishes'
import type { AiRequest } from '../../request'
import { TEXTS } from '../../texts'
import { isIn } from '../../words/nouns'
import { MISSING } from '../../words/objects'
import { isStep } from '../changes/steps'
import { EVERYTHING, namesNothing, SELECTED } from '../find'

const REFUSING = ['limits', 'notFound'] as const

/** Whether the answer before, which did nothing but name a limit, still holds. */
export function isStillRefused(
  tokens: readonly Token[],
  { history, lastAnswer = '' }: AiRequest,
  language: Language,
): boolean {
  const wasRefused = REFUSING.some((key) => lastAnswer.startsWith(TEXTS[key][language].split('{')[0]!))
  if (!wasRefused || !isSaidOfIt(tokens)) return false
  const named = history.map((request) => readRequest(request, language)).findLast((said) => !isSaidOfIt(said))
  const wishes = named ? readWishes(named) : []
  return wishes.some(isUnheardOf) // with all that was said of it, nothing was made
}

const isUnheardOf = ({ noun, tokens }: Wish) =>
  noun === null
    ? unknownWords(tokens).length > 0 && !tokens.some(({ text }) => PRONOUNS.has(text))
    : isIn(MISSING, noun)

/** Says more of a thing, and names none but those by which it is to stand. */
function isSaidOfIt(tokens: readonly Token[]): boolean {
  if (NEARER.test(tokens.map(({ text }) => text).join(' '))) return true
  const wishes = readWishes(tokens)
  return (
    wishes.length > 0 &&
    !tokens.some(({ text }) => EVERYTHING.has(text) || SELECTED.has(text)) &&
    wishes.every(namesNothing) &&
    wishes.some(
      (wish) => wish.verb !== null || isPlaced(wish.place) || isStep(wish) || hasDetail(wish.tokens),
    )
  )
}

const NEARER =
  /^(?:(?:and|et|ok|no|non|but|mais|a|1|bit|little|peu|much|beaucoup|still|encore|even) )*(?:nearer|closer|further|farther|plus (?:pres|proche|loin))\b/
