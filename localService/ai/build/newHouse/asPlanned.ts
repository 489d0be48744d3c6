/** What the application's planner makes of a brief: the answer announces that, and names what becomes otherwise. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { ROOMS } from '../../language/nouns'
import { written } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { capitalized, metres, nameOf, quote } from '../../names'
import { say } from '../../texts'
import { HOUSE_PARTS, STYLE_OF_LOOK } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { MISSING, OPENINGS } from '../../words/objects'
import { BREADTHS, SIZES } from '../../words/verbs'
import type { Draft } from '../draft'
import { hasLostSize } from '../sizeWords'
import type { Brief } from './brief/brief'
import { isLikeOffice } from './brief/readBrief'
import { sayHouse } from './sayHouse'

const SIZE_WORDS = new Lexicon<string>(SIZES, BREADTHS, {
  alike: { fr: 'même taille, même surface, identique, pareil', en: 'same size, identical, equal' },
})

export const USUAL_AREA = 110
const USUAL_VILLA = 150
const LARGE_AREA = 180
const LEAST_ON_ONE_LEVEL = 75
/** The wings of a smaller house are too near each other. */
const WITH_POOL_BETWEEN = 140

/** Square metres from which the planner does these by itself. */
const WITH_GARAGE = 120
const WITH_STOREY = 170
/** A smaller one has a shower in its only bathroom. */
const WITH_BATHTUB = 85
const WITH_BATHTUB_FOR_ONE = 50

/** Walls take a share of what a house covers, and stairs another. */
const COVERED_BY_AREA = { 1: 1.17, 2: 1.23 } as const

/** Rooms that are asked for without an area get one in which they fit. */
export function withArea({ size, sides, ...brief }: Brief): Brief {
  const { area, bedrooms = 0, bathrooms = 0, levels, attic, office, suite, shape } = brief
  if (area !== undefined) {
    const isTooWide = sides && area * COVERED_BY_AREA[1] > 1.1 * sides[0] * sides[1]
    return { ...(sides && { garage: false }), ...(isTooWide && { levels: 2 }), ...brief }
  }
  const onOneLevel = 30 + 23 * bedrooms + (bathrooms > 2 ? 10 : 0) + (office ? 10 : 0)
  if (sides) {
    const covered = sides[0] * sides[1]
    const needed = bedrooms || size === 'small' ? 0.9 * onOneLevel : LEAST_ON_ONE_LEVEL
    const isTooSmall = covered / COVERED_BY_AREA[1] < needed // "80 m² of ground, 4 bedrooms"
    const storeys = attic ? 2 : (levels ?? (isTooSmall ? 2 : 1))
    const area = Math.round((covered * storeys) / COVERED_BY_AREA[storeys])
    return { garage: false, levels: storeys, ...brief, area }
  }
  const storeys = attic ? 2 : (levels ?? 1)
  const least = office ? (bedrooms > 1 ? 80 : 65) : 0 // with less the planner drops the study
  if (size === 'small')
    return { ...brief, area: Math.max(bedrooms ? 30 + 20 * bedrooms : 70, least) + (storeys === 2 ? 20 : 0) }
  const withSuite = 57 + 22 * (bedrooms || 3)
  const needed = Math.max(
    onOneLevel + (levels === 2 || onOneLevel >= 170 ? 40 : 0), // stairs and a landing
    brief.bedroomBelow ? USUAL_AREA + 1 : 0, // less has no room for it
    suite ? withSuite + (storeys === 2 || withSuite >= WITH_STOREY ? 25 : 0) : 0,
  )
  const isForOne = bedrooms === 1 && storeys === 1 && !shape && brief.style !== 'villa' && size !== 'large'
  if (isForOne) return { ...brief, area: Math.ceil(needed / 10) * 10 }
  const usual = brief.style === 'villa' ? USUAL_VILLA : brief.poolInCorner ? WITH_POOL_BETWEEN : USUAL_AREA
  if (size === 'large') return { ...brief, area: Math.max(LARGE_AREA, Math.round((needed * 1.35) / 10) * 10) }
  if (needed > usual) return { ...brief, area: Math.ceil(needed / 10) * 10 }
  return brief.poolInCorner ? { ...brief, area: usual } : brief
}

/** Of a house that is planned from it. */
export const areaOf = (brief: Brief) =>
  withArea(brief).area ?? (brief.style === 'villa' ? USUAL_VILLA : USUAL_AREA)

/** The brief to send. A shape is drawn on one level, a pantry beside a garage; the application says which one the plan has in the end. */
export function asPlanned(brief: Brief): Brief {
  const sized = withArea(withStudyBelow(brief))
  const { shape, levels, attic, cellar, carport } = sized
  const isOpen = carport || sized.terraceInCorner || sized.poolInCorner // a garage would fill the corner
  const garage = sized.garage ?? (isOpen ? false : undefined)
  const isRectangle = shape === 'rectangle' && garage === undefined // it would stick out
  const isBent = shape && shape !== 'rectangle' && levels !== 2 && !attic
  return {
    ...sized,
    ...(isBent && { levels: 1 }),
    ...(isPlain(sized) && { accent: sized.facade ?? 'enduit' }),
    ...(isRectangle && { garage: false }),
    ...(sized.style === 'villa' && sized.pool === undefined && { pool: false }), // none that nobody asked for
    ...(cellar && garage === undefined ? { garage: true } : garage === false && { garage }),
  }
}

/** The planner has bedrooms and bathrooms upstairs: the application makes others of the study and the cupboard below. */
function withStudyBelow(brief: Brief): Brief {
  const { bedroomBelow, bathroomBelow, office, bedrooms = 3, bathrooms = 2 } = brief
  return {
    ...brief,
    ...(bedroomBelow && { bedrooms: office ? bedrooms : bedrooms - 1, office: true }),
    ...(bathroomBelow && { bathrooms: Math.max(bathrooms - 1, 1) }),
  }
}

/** Modern houses are clad in wood in part, unless the whole is to have a colour. */
const isPlain = ({ look, facadeColor, accent }: Brief) =>
  look !== undefined && STYLE_OF_LOOK[look] === 'moderne' && facadeColor !== undefined && !accent

const bringsGarage = ({ style, area = USUAL_AREA }: Brief) => style === 'villa' || area >= WITH_GARAGE

/** Says what is built, and notes what is built otherwise. */
export function announce(draft: Draft, brief: Brief, drawn: Brief): string {
  const { language } = draft
  const { area = USUAL_AREA, levels, attic } = drawn
  const isVilla = drawn.style === 'villa'
  const hasStorey =
    levels === 2 || attic === true || (levels === undefined && !isVilla && area >= WITH_STOREY)
  if (attic) draft.note('attic')
  const { attic: _, shape: __, size, ...rest } = brief
  const house = sayHouse(
    {
      ...rest,
      ...(size && !brief.area && { size }),
      ...(drawn.bedrooms && !brief.bedroomBelow && { bedrooms: drawn.bedrooms }),
      area: areaOf(drawn), // also where nobody said how large
      ...(hasStorey && { levels: 2 }),
    },
    language,
  )
  const unasked = [
    ...(brief.garage === undefined && (drawn.garage ?? bringsGarage(drawn)) ? [HOUSE_PARTS.garage] : []),
  ].map((words) => nameOf(words, language))
  if (unasked.length === 0) return house
  return `${house}, ${say('included', language, { parts: unasked.join(language === 'fr' ? ' et ' : ' and ') })}`
}

/** What the planner decides: the size of each room, and how high it is. */
export function namePlannedSizes(draft: Draft, wishes: readonly Wish[], brief: Brief) {
  const { style, look } = brief
  const { language } = draft
  const hasShower =
    (brief.bathrooms ?? 1) > 1 ||
    brief.suite ||
    brief.bathroomBelow ||
    (brief.area ?? USUAL_AREA) < (brief.bedrooms === 1 ? WITH_BATHTUB_FOR_ONE : WITH_BATHTUB)
  if (!hasShower && wishes.some(isShower))
    draft.lack(language === 'fr' ? 'douche à la place de la baignoire' : 'a shower instead of the bathtub')
  const isRoom = (noun: Wish['noun']) =>
    noun === 'openKitchen' || (noun && ROOMS.has(noun) && noun !== 'garage')
  const rooms = wishes.filter(({ noun, refused }) => isRoom(noun) && !refused)
  const sized = rooms.filter(({ tokens }) => {
    const size = SIZE_WORDS.find(tokens)
    const told = tokens.filter(({ unit }) => unit !== undefined)
    const words = [...told, ...(size ? tokens.slice(size.from, size.to) : [])].filter(({ isUsed }) => !isUsed)
    mark(words)
    return words.length > 0
  })
  const names = new Set(sized.flatMap(({ word }) => written(word).toLowerCase() || [])) // "and a small one" has none
  if (names.size > 0) draft.note('roomSizes', { rooms: [...names].join(', ') })
  for (const wish of wishes) {
    if (!isIn(OPENINGS, wish.noun) || wish.refused || !hasLostSize(wish)) continue
    draft.note('usualSize', { what: capitalized(nameOf(OPENINGS[wish.noun], language)) })
  }
  const [extra, ...others] = [...wishes.filter(isLikeOffice), ...wishes.filter(isOffice)]
  if (extra && isLikeOffice(extra)) draft.note('asOffice', { room: capitalized(written(extra.word)) })
  for (const { word } of others) if (extra && isLikeOffice(extra)) draft.lack(written(word))
  for (const lacking of ['halfTimber', 'castle'] as const)
    if (wishes.some(({ noun, refused }) => noun === lacking && !refused))
      draft.lack(nameOf(MISSING[lacking], language))
  if (wishes.some(({ noun, refused, word }) => noun === 'bay' && !refused && word[0]?.text === 'bay'))
    draft.lack(language === 'fr' ? 'bow-window' : 'bay windows that project') // large ones are made
  const ceiling = wishes.find(({ noun }) => noun === 'ceiling')
  if (!ceiling) return
  mark([...ceiling.word, ...ceiling.tokens])
  const height = style === 'villa' ? 2.7 : look && STYLE_OF_LOOK[look] === 'moderne' ? 2.6 : 2.5
  draft.note('ceilings', { height: metres(height, language) })
}

const isOffice = ({ noun, refused }: Wish) => noun === 'office' && !refused

const isShower = ({ noun, refused, word }: Wish) =>
  noun === 'bathroom' && !refused && word.some(({ text }) => /^(?:douche|eau|shower)$/.test(text))

const GROUND_FLOOR = new Lexicon({ below: HOUSE_PARTS.groundFloor })
const ALWAYS_BELOW = new Set<Wish['noun']>([
  ...(['usualRoom', 'openKitchen', 'garage', 'laundry', 'pantry', 'terrace', 'pool'] as const),
])

/** The planner puts the rooms of the day and the garage on the ground floor, and bedrooms above them. */
export function nameRoomsUpstairs(draft: Draft, wishes: readonly Wish[], { levels }: Brief) {
  for (const [i, { noun, refused, tokens, where }] of wishes.entries()) {
    const isBelow = ALWAYS_BELOW.has(noun)
    if (refused || !noun || !(isBelow || ROOMS.has(noun))) continue
    const below = GROUND_FLOOR.find(tokens)
    if (below && (isBelow || levels !== 2)) mark(tokens.slice(below.from, below.to))
    const next = wishes[i + 1]
    const isAbove =
      next?.noun === 'storeys' && next.where === where && /^(?:upstairs|etage|en)$/.test(next.word[0]!.text)
    if (isAbove && isBelow) draft.lack(quote(written([...tokens, ...next.tokens]), draft.language))
  }
}
