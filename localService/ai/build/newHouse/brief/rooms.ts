/** The rooms of a new house: "4 chambres", "6 ensuite bedrooms", "5 pièces". */
import { areaIn, mark, within } from '../../../language/details'
import { isPlainNumber, isPlural } from '../../../language/nouns'
import { textOf, written } from '../../../language/tokens'
import { unknownWords } from '../../../language/vocabulary'
import type { Wish } from '../../../language/wishes'
import { SIZE_WORDS } from '../../sizeWords'
import { readArea } from './area'
import { type Brief, MOST_BATHROOMS, MOST_BEDROOMS, optional } from './brief'

export const readBedrooms = (wish: Wish): Brief => ({
  ...readArea(wish),
  ...(isUnderRoof(wish) && { attic: true }),
  ...(isOneRoomOfMany(wish) ? {} : optional('bedrooms', countIn(wish, MOST_BEDROOMS))),
})

export const readBathrooms = (wish: Wish): Brief => ({
  ...readArea(wish),
  ...optional('bathrooms', countIn(wish, MOST_BATHROOMS)),
})

/** "6 ensuite bedrooms" have a bathroom each. */
export const readSuite = (wish: Wish): Brief => ({
  suite: true,
  ...((wish.count ?? 1) > 1 && { bedrooms: countIn(wish, MOST_BEDROOMS)!, bathrooms: MOST_BATHROOMS }),
})

/** The planner has one at most. */
export function readOffice({ counted }: Wish): Brief {
  within(counted ?? undefined, 1, 1)
  return { office: true }
}

/** "5 pièces" are the living room and four bedrooms. */
export function readRooms(wish: Wish): Brief {
  const { word, counted, tokens } = wish
  const isCounted =
    counted && counted.value! > 1 && word.length === 1 && /^(?:pieces?|rooms?)$/.test(word[0]!.text)
  const isOnlyOne =
    counted?.value === 1 &&
    /^(?:piece|room)$/.test(word[0]?.text ?? '') &&
    unknownWords(tokens.slice(0, tokens.indexOf(word[0]!))).length === 0 && // "one tatami room" is another one
    (written([counted]) === 'one' || tokens.some(({ text }) => /^(?:seule|single|only|unique)$/.test(text)))
  if (isOnlyOne) {
    mark(tokens)
    return { bedrooms: 1, size: 'small' } // "a one-room cabin"
  }
  const isForSleep = tokens.some(({ text }) => SLEEPING.test(text)) // "3 rooms to sleep", "2 rooms for us and the baby"
  if (isCounted && isForSleep) return { bedrooms: within(counted, 1, MOST_BEDROOMS)! }
  return isCounted ? { ...readArea(wish), bedrooms: within(counted, 2, MOST_BEDROOMS + 1)! - 1 } : {} // "4 pièces, 95 m²"
}

const SLEEPING = /^(?:sleep|dormir|us|nous|bab(?:y|ies)|bebes?|kids?|children|enfants?)$/

function isUnderRoof({ mentions, place, tokens }: Wish): boolean {
  const isThere = mentions.includes('attic') || place.thing === 'attic'
  if (isThere) mark(tokens.filter(({ text }) => /^(?:combles?|attic|loft)$/.test(text)))
  return isThere
}

/** "Avec une chambre de 20 m²" says nothing of the others. */
const isOneRoomOfMany = (wish: Wish) =>
  wish.joint === 'with' &&
  (wish.article === 'indefinite' || wish.count === 1) &&
  (isUnderRoof(wish) || areaIn(wish) !== undefined || SIZE_WORDS.find(wish.tokens) !== null)

/** "4 chambres", "une chambre", and "chambres : 4" of a list. */
function countIn(wish: Wish, most: number): number | undefined {
  const listed = wish.tokens.find((token) => isPlainNumber(token) && token.value! <= most) // "sdb 8" are square metres
  const count = within(wish.counted ?? listed, 1, most)
  const isTooFew = TOO_FEW.test(textOf(wish.tokens))
  const { source, end } = wish.word.at(-1) ?? wish.tokens[0]!
  const isOneMore = AND_OURS.test(source.slice(end))
  if (count && (isTooFew || isOneMore)) return Math.min(Math.round(count) + 1, most) // "one bathroom isn't enough"
  const isOne = wish.article === 'indefinite' || wish.tokens.some(({ text }) => /^(?:our|notre)$/.test(text))
  return count === undefined
    ? isOne && !isPlural(wish.word)
      ? 1
      : undefined
    : Math.max(Math.floor(count), 1) // half a bathroom is the toilet, which each house has
}

/** "3 chambres d'enfants et la nôtre", "2 bedrooms plus one for the baby". */
const AND_OURS =
  /^[^.,;:]*(?:\+|&|\b(?:plus|and|et)) ?(?:ours|la n[ôo]tre|celle des parents|(?:one|une|1) (?:for|pour)(?! (?:each|cha)))(?!\p{L})/iu

const TOO_FEW = /\b(?:isn t|aren t|not|pas) (?:enough|assez)\b|\bsuffi\w* pas\b/
