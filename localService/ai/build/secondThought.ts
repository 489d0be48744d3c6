/** "Plutôt en ardoise" after a house: it can't be altered, so the answer gives the whole sentence to send again. */
import type { Language } from '../../../shared/language'
import { isQuestion } from '../advice/advise'
import { mark } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { isPlainNumber } from '../language/nouns'
import { isSmallTalk } from '../language/takeVerb'
import type { Token } from '../language/tokens'
import { readRequest, unknownWords } from '../language/vocabulary'
import { readWishes, type Wish } from '../language/wishes'
import { HOUSE_PARTS, HOUSES, STYLE_OF_LOOK } from '../words/houses'
import { isIn } from '../words/nouns'
import { COMPLAINTS, isResizing } from '../words/verbs'
import { USUAL_AREA, withArea } from './asPlanned'
import { type Brief, MIRRORED_WORDS, MOST_BEDROOMS, readBrief, readRoof } from './brief'
import { secondThoughtIn } from './continueLast'
import { takesOff } from './find'
import { FLOOR, FLOOR_WORDS } from './floors'
import { takeNewHouses } from './newHouse'
import { isOutdoors } from './outdoors'

/** The brief of the house with the new wish in it; null when the request is no second thought about a house. */
export function briefAgain(
  tokens: readonly Token[],
  wishes: readonly Wish[],
  history: readonly string[],
  language: Language,
): Brief | null {
  const last = lastHouse(history, language)
  const isNamed = wishes.some(({ noun }) => noun !== null)
  return last && (last.isLatest || isNamed) ? withChanges(last.brief, tokens, wishes) : null
}

function withChanges(before: Brief, tokens: readonly Token[], wishes: readonly Wish[]): Brief | null {
  const isRethought = secondThoughtIn(tokens) !== null
  if (!wishes.every((wish) => isAboutHouse(wish, isRethought))) return null
  const changes = Object.assign({}, ...wishes.map((wish) => changeIn(wish, before))) as Brief // each part is one
  if (Object.keys(changes).length === 0) return null
  const after = { ...before, ...changes }
  return after.style !== 'villa' && changes.look ? { ...after, style: STYLE_OF_LOOK[changes.look] } : after
}

const COMPLAINT_WORDS = new Lexicon(COMPLAINTS)

/** "I don't like it"; null where a thing is named: "the pool is ugly". */
export function complaintIn(tokens: readonly Token[], wishes: readonly Wish[]) {
  if (wishes.some((wish) => takesOff(wish) || (wish.noun !== null && !isIn(HOUSES, wish.noun)))) return null
  if (tokens.some(({ text }) => FLOOR.test(text)) && FLOOR_WORDS.find(tokens)) return null // "refais le sol en parquet"
  const complaints = COMPLAINT_WORDS.findAll(tokens).map(({ id }) => id)
  return complaints.includes('again') ? 'again' : (complaints[0] ?? null)
}

/** Each changes the roof, the walls and the windows. */
const OTHER_LOOKS = ['contemporaine', 'provencale', 'scandinave', 'longere'] as const

/** "C'est nul, recommence": the same rooms in another style. Null when the style was asked for. */
export function houseAnew(history: readonly string[], language: Language): Brief | null {
  const before = lastHouse(history, language)?.brief
  if (!before || before.look) return null
  const tried = history.filter(
    (request) => complaintIn(readRequest(request, language), []) === 'again',
  ).length
  const look = OTHER_LOOKS[tried % OTHER_LOOKS.length]!
  return { ...before, look, style: before.style === 'villa' ? 'villa' : STYLE_OF_LOOK[look] }
}

/** "The garage on the other side". */
export const movesGarage = ({ noun, article, refused, place: { side, isOpposite } }: Wish) =>
  (noun === 'garage' || noun === 'carport') &&
  article === 'definite' &&
  !refused &&
  (side === 'left' || side === 'right' || isOpposite === true)

/** "Yes, with 2 bedrooms", "et un toit plat" and a mere "120" say more of the house that was just built. */
export const saysMore = (tokens: readonly Token[], wishes: readonly Wish[]) =>
  wishes.every(({ doing }) => doing.length === 0) &&
  (wishes.some(movesGarage) || WITH.test(tokens.map(({ text }) => text).join(' ')))

const WITH = /^(?:(?:oui|yes|ok|,) )*(?:avec|with|sans|without|et|and|inverser?|mirror|flip)\b|^[\d.]+$/

/** "Rajoute une chambre": one more than the house has. */
export function withOneMore(brief: Brief, wishes: readonly Wish[], bedrooms: number): Brief {
  const added = wishes.find(
    ({ noun, doing, tokens }) =>
      noun === 'bedroom' && ADDING.test([...doing, ...tokens].map(({ text }) => text).join(' ')),
  )
  return added ? { ...brief, bedrooms: bedrooms + (added.count ?? 1) } : brief
}

const ADDING = /\b(?:r?ajout|add|another|extra|encore|(?:de|en) plus|more)/
const USUAL_BEDROOMS = 3

/** Without "instead", a pool or a new house is a wish of its own, and "the roof" is for the wand. */
function isAboutHouse(wish: Wish, isRethought: boolean): boolean {
  const { noun, verb, article, refused } = wish
  if (movesGarage(wish)) return true
  if (isResizing(verb) || verb === 'replace') return noun === null || isIn(HOUSES, noun)
  if (verb !== null && verb !== 'make' && verb !== 'change') return false
  if (noun === null || refused) return true
  if (isIn(HOUSE_PARTS, noun)) return isRethought || article !== 'definite'
  return isRethought && verb === null
}

function changeIn(wish: Wish, before: Brief): Brief {
  const { area = USUAL_AREA } = withArea(before)
  const isFlipped = wish.place.isOpposite || MIRRORED_WORDS.find(wish.tokens)
  const mirrored = isFlipped ? { mirrored: !before.mirrored } : {}
  if (wish.noun !== null && !isIn(HOUSES, wish.noun)) return { ...readBrief(wish), ...mirrored }
  const { style, ...brief } = readBrief({ ...wish, noun: wish.noun ?? 'house' }) ?? {}
  const isSaid = wish.noun !== null && wish.noun !== 'house'
  const factor = wish.verb === 'larger' ? 1.25 : 0.8
  const resized = { area: Math.round((area * factor) / 10) * 10 }
  return {
    ...(isResizing(wish.verb) && resized),
    ...readRoof(wish),
    ...brief,
    ...(isSaid && style && { style }),
    ...(before.bedrooms && bedroomsAlone(wish)),
    ...mirrored,
  }
}

/** "Actually 3". */
function bedroomsAlone({ noun, refused, tokens }: Wish): Brief {
  const numbers = tokens.filter(isPlainNumber)
  const isAlone = noun === null && !refused && numbers.length === 1 && unknownWords(tokens).length === 0
  const bedrooms = isAlone && tokens.at(-1) === numbers[0] ? numbers[0]!.value! : 0
  if (!Number.isInteger(bedrooms) || bedrooms < 1 || bedrooms > MOST_BEDROOMS) return {}
  mark(numbers)
  return { bedrooms }
}

/** With all second thoughts since. */
function lastHouse(history: readonly string[], language: Language) {
  let brief: Brief | undefined
  let isLatest = false
  let isOfLast = false
  for (const request of history) {
    const tokens = readRequest(request, language)
    if (isSmallTalk(tokens) || isQuestion(tokens)) continue
    const wishes = readWishes(tokens)
    const isThought =
      secondThoughtIn(tokens) !== null ||
      wishes.some(({ verb }) => isResizing(verb)) ||
      saysMore(tokens, wishes)
    const changed = brief && isThought ? withChanges(brief, tokens, wishes) : null
    const asked = changed
      ? withOneMore(changed, wishes, brief?.bedrooms ?? USUAL_BEDROOMS)
      : takeNewHouses(wishes, { hasHouse: brief !== undefined, isOfLast }).houses.at(-1)?.brief
    isLatest = asked !== undefined || (isLatest && wishes.every(({ noun }) => noun === null))
    brief = asked ?? brief
    isOfLast ||= wishes.some(({ noun }) => isOutdoors(noun))
  }
  return brief && { brief, isLatest }
}
