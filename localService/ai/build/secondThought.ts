/** "Plutôt en ardoise" after a house: it can't be altered, so the answer gives the whole sentence to send again. */
import type { Language } from '../../../shared/language'
import { Lexicon } from '../language/lexicon'
import type { Token } from '../language/tokens'
import { readRequest } from '../language/vocabulary'
import { readWishes, type Wish } from '../language/wishes'
import { HOUSE_PARTS, HOUSES, STYLE_OF_LOOK } from '../words/houses'
import { isIn } from '../words/nouns'
import { SECOND_THOUGHTS } from '../words/verbs'
import { type Brief, readBrief, readRoof } from './brief'
import { takeNewHouses } from './newHouse'

const SECOND_THOUGHT_WORDS = new Lexicon(SECOND_THOUGHTS)

/** The brief of the house with the new wish in it; null when the request is no second thought about a house. */
export function briefAgain(
  tokens: readonly Token[],
  wishes: readonly Wish[],
  history: readonly string[],
  language: Language,
): Brief | null {
  const isRethought = SECOND_THOUGHT_WORDS.find(tokens) !== null
  if (!wishes.every((wish) => isAboutHouse(wish, isRethought))) return null
  const before = history.map((request) => houseAskedIn(request, language)).findLast((brief) => brief !== null)
  if (!before) return null
  const changes = Object.assign({}, ...wishes.map(changeIn)) as Brief // each part is one
  if (Object.keys(changes).length === 0) return null
  const after = { ...before, ...changes }
  return after.style !== 'villa' && changes.look ? { ...after, style: STYLE_OF_LOOK[changes.look] } : after
}

/** Without "instead", a pool or a new house is a wish of its own, and "the roof" is for the wand. */
function isAboutHouse({ noun, verb, article, refused }: Wish, isRethought: boolean): boolean {
  if (verb !== null && verb !== 'make' && verb !== 'change') return false
  if (noun === null || refused) return true
  if (isIn(HOUSE_PARTS, noun)) return isRethought || article !== 'definite'
  return isRethought && verb === null
}

function changeIn(wish: Wish): Brief {
  if (wish.noun !== null && !isIn(HOUSES, wish.noun)) return readBrief(wish) ?? {}
  const { style, ...brief } = readBrief({ ...wish, noun: wish.noun ?? 'house' }) ?? {}
  const isSaid = wish.noun !== null && wish.noun !== 'house'
  return { ...readRoof(wish), ...brief, ...(isSaid && style && { style }) }
}

function houseAskedIn(request: string, language: Language): Brief | null {
  const { houses } = takeNewHouses(readWishes(readRequest(request, language)), { hasHouse: false })
  return houses.at(-1)?.brief ?? null
}
