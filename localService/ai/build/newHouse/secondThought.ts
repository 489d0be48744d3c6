/** "Plutôt en ardoise" after a house: it can't be altered, so the answer gives the whole sentence to send again. */
import type { Language } from '../../../../shared/language'
import { isQuestion } from '../../advice/isQuestion'
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber, ROOMS } from '../../language/nouns'
import { isSmallTalk } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { readRequest, unknownWords } from '../../language/vocabulary'
import { readWishes, type Wish } from '../../language/wishes'
import { HOUSES, STYLE_OF_LOOK } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { COMPLAINTS, isResizing, STATING } from '../../words/verbs'
import { takesOff } from '../find'
import { FLOOR, FLOOR_WORDS } from '../house/floors'
import { isOutdoors } from '../outside/outdoors'
import { secondThoughtIn } from '../talk/goingOn'
import type { Brief } from './brief/brief'
import { readBrief } from './brief/readBrief'
import { type Built, builtAs, changeOfHouse, movesGarage } from './houseChanges'
import { bedroomsForPeople } from './household'
import { BRICK_RED } from './newFacade'
import { takeNewHouses } from './newHouse'

/** The brief of the house with the new wish in it; null when the request is no second thought about a house. */
export function briefAgain(
  tokens: readonly Token[],
  wishes: readonly Wish[],
  {
    history,
    language,
    built,
    told,
    standing,
  }: {
    history: readonly string[]
    language: Language
    built: Built
    told: Brief | null // of the house that this conversation built
    standing: Brief | null // one that is to be another
  },
): { before: Brief; after: Brief } | null {
  const said = lastHouse(history, language)
  const last = told
    ? { brief: told, isLatest: said?.isLatest === true }
    : (said ?? (standing && { brief: standing, isLatest: true }))
  const isNamed = wishes.some(({ noun }) => noun !== null)
  const after =
    last && (last.isLatest || isNamed)
      ? withChanges(last.brief, tokens, wishes, built, standing !== null)
      : null
  return after && { before: last!.brief, after }
}

function withChanges(
  before: Brief,
  tokens: readonly Token[],
  wishes: readonly Wish[],
  built: Built,
  isOther = false,
): Brief | null {
  if (tokens.some(({ text }) => /^touch/.test(text))) return null // "ne touche pas au garage"
  if (wishes.some((wish, i) => isOfThingBefore(wish, wishes[i - 1]))) return null
  const isRethought = isOther || secondThoughtIn(tokens) !== null
  const read = wishes.map((wish) => changeOfHouse(wish, before, built, isRethought))
  const left = wishes.filter(isRoomSized)
  const isHouseChanged = read.some((change, i) => change && !left.includes(wishes[i]!) && hasFields(change))
  if (!isHouseChanged) return null
  const each = read.map(
    (change, i) => change ?? (left.includes(wishes[i]!) ? {} : withNewOutside(wishes[i]!)),
  )
  if (each.includes(null)) return null
  const changes: Brief = Object.assign({}, ...each) // each part is one
  if (before.facade === 'brique' && !changes.facade && BRICK_RED.has(changes.facadeColor ?? '')) return null // it is red
  const isOfRoom = wishes.some(({ noun }) => noun !== null && ROOMS.has(noun)) // "and a study for me"
  const bedrooms = changes.bedrooms ?? (isOfRoom ? undefined : bedroomsForPeople(tokens))
  if (bedrooms) changes.bedrooms = bedrooms
  for (const { word } of wishes) mark(word)
  for (const token of left.flatMap(({ doing, tokens }) => [...doing, ...tokens]))
    Object.assign(token, { isUsed: false, isLeft: true })
  const more = isOther && !changes.area ? Math.max((changes.bedrooms ?? 0) - built.bedrooms, 0) : 0
  if (more > 0 && before.area) changes.area = before.area + more * BEDROOM_AREA
  const after = { ...before, ...changes }
  if (before.look === 'bois' && !changes.look && changes.facade && changes.facade !== 'bois')
    delete after.look
  if (changes.look && !changes.roof && before.roof === 'flat' && STYLE_OF_LOOK[changes.look] !== 'moderne')
    delete after.roof // "in a traditional style", of one with a flat roof
  const isBare = before.facade === 'pierre' || before.facade === 'beton'
  if (isBare && changes.facadeColor && !changes.facade) after.facade = 'enduit' // "finally white"
  const isOfWalls =
    before.facade === 'brique' || (changes.facade !== undefined && changes.facade !== 'enduit')
  if (before.accent === 'enduit' && changes.facade) delete after.accent // which only kept it plain
  if (isOfWalls && changes.facade && !changes.facadeColor) delete after.facadeColor // that of the bricks, or of the render before
  return after.style !== 'villa' && changes.look ? { ...after, style: STYLE_OF_LOOK[changes.look] } : after
}

/** "The terrace, a bit wider": the house stays as it is. */
const isOfThingBefore = ({ noun, verb }: Wish, before: Wish | undefined) =>
  noun === null &&
  isResizing(verb) &&
  before !== undefined &&
  before.verb === null &&
  before.article === 'definite' &&
  before.noun !== null &&
  !isIn(HOUSES, before.noun)

const hasFields = (brief: Brief) => Object.keys(brief).length > 0

/** "A bedroom less, and a larger living room": the plan decides how large each room is. */
const isRoomSized = ({ noun, verb, refused, doing }: Wish) =>
  noun !== null && ROOMS.has(noun) && isResizing(verb) && doing.length > 0 && !refused // "smaller, 4 bedrooms" is of the house

/** "One more bedroom and a pool": the pool comes with the new house. */
const withNewOutside = (wish: Wish): Brief | null =>
  isIn(OUTSIDE, wish.noun) && wish.article === 'indefinite' && !wish.refused ? readBrief(wish) : null

const OUTSIDE = { pool: 1, terrace: 1, parking: 1, carport: 1, garage: 1 }

const BEDROOM_AREA = 20 // with its share of the corridor

const COMPLAINT_WORDS = new Lexicon(COMPLAINTS)

/** "I don't like it"; null where a thing is named: "the pool is ugly". */
export function complaintIn(tokens: readonly Token[], wishes: readonly Wish[]) {
  if (wishes.some((wish) => takesOff(wish) || (wish.noun !== null && !isIn(HOUSES, wish.noun)))) return null
  if (tokens.some(({ text }) => FLOOR.test(text)) && FLOOR_WORDS.find(tokens)) return null // "refais le sol en parquet"
  const complaints = COMPLAINT_WORDS.findAll(tokens).map(({ id }) => id)
  return complaints.includes('again') ? 'again' : (complaints[0] ?? null)
}

/** "They are not lined up with the ones upstairs!" is no wish for another storey. */
export const isRemark = (tokens: readonly Token[], wishes: readonly Wish[]) =>
  wishes.every((wish) => wish.verb === null && !movesGarage(wish)) &&
  tokens.some(({ text }) => STATING.has(text)) &&
  !tokens.some(isPlainNumber) && // "2 is not enough"
  unknownWords(tokens).length > 1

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

/** With all second thoughts since. */
function lastHouse(history: readonly string[], language: Language) {
  let brief: Brief | undefined
  let isLatest = false
  let isOfLast = false
  for (const request of history) {
    const tokens = readRequest(request, language)
    if (isSmallTalk(tokens) || isQuestion(tokens)) continue
    const wishes = readWishes(tokens)
    if (brief && isRemark(tokens, wishes)) continue
    const isMeant: boolean = isLatest || wishes.some(({ noun }) => noun !== null)
    const changed: Brief | null = brief && isMeant ? withChanges(brief, tokens, wishes, builtAs(brief)) : null
    const asked: Brief | undefined =
      changed ??
      takeNewHouses(wishes, { tokens, hasHouse: brief !== undefined, isOfLast }).houses.at(-1)?.brief
    isLatest = asked !== undefined || (isLatest && wishes.every(({ noun }) => noun === null))
    brief = asked ?? brief
    isOfLast ||= wishes.some(({ noun }) => isOutdoors(noun))
  }
  return brief && { brief, isLatest }
}
