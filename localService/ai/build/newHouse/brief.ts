/** Turns wishes about a new house into its brief. What is not said is left out: the application's defaults are good. */
import {
  areaIn,
  isAboutDepth,
  lengthIn,
  mark,
  pick,
  type Sides,
  saidLengthIn,
  sidesWithin,
  sizeIn,
  within,
} from '../../language/details'
import { isWithin, Lexicon, type Match } from '../../language/lexicon'
import { isPlainNumber, isPlural } from '../../language/nouns'
import { type Token, written } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { POOL_KINDS, POOL_SHAPES, TERRACE_COVERS } from '../../words/garden'
import {
  BRIGHT,
  HOUSES,
  LEVELS,
  LOOKS,
  MIRRORED,
  PITCHES,
  ROOF_STYLES,
  type SHAPES,
  STYLE_OF_LOOK,
  SURPRISE,
} from '../../words/houses'
import {
  COLOURS,
  FACADES,
  FLOORINGS,
  JOINERY_COLOURS,
  PLAIN_COLOURS,
  ROOFINGS,
  SHUTTER_COLOURS,
  TERRACE_MATERIALS,
} from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import type { SIZES } from '../../words/verbs'
import { POOL_SIZES, SIZE_WORDS, shapeIn, sizeOf, TERRACE_AREAS } from '../sizeWords'
import { AT_HOME_WORDS } from './household'

export interface Brief {
  style?: 'maison' | 'villa' | 'moderne' | 'traditionnelle'
  look?: keyof typeof LOOKS
  area?: number // square metres
  sides?: [number, number] // of its ground floor, outside
  size?: keyof typeof SIZES
  levels?: 1 | 2
  attic?: boolean
  bedrooms?: number
  bedroomBelow?: boolean // one of them on the ground floor, the others upstairs
  bathrooms?: number
  bathroomBelow?: boolean
  suite?: boolean
  office?: boolean
  laundry?: boolean
  cellar?: boolean
  openKitchen?: boolean
  garage?: boolean
  garageCars?: 1 | 2
  carport?: boolean
  pool?: boolean
  poolKind?: keyof typeof POOL_KINDS
  poolSize?: [number, number]
  terrace?: boolean
  terraceArea?: number
  terraceSize?: [number, number]
  terraceInCorner?: boolean // between the wings of the house
  terraceMaterial?: Exclude<keyof typeof TERRACE_MATERIALS, 'gravier'>
  terraceCover?: keyof typeof TERRACE_COVERS
  roof?: keyof typeof ROOF_STYLES
  pitch?: number // of the roof, in degrees
  mirrored?: boolean // its garage is on the left
  roofMaterial?: keyof typeof ROOFINGS
  facade?: keyof typeof FACADES
  facadeColor?: keyof typeof COLOURS
  isBlack?: boolean // which no render is: the anthracite one is painted over
  accent?: keyof typeof FACADES // on a part of the façades
  joinery?: keyof typeof JOINERY_COLOURS
  shutters?: keyof typeof SHUTTER_COLOURS
  shape?: keyof typeof SHAPES
  glazing?: 'large'
}

export const LOOK_WORDS = new Lexicon(LOOKS)
const LEVEL_WORDS = new Lexicon(LEVELS)
const ROOF_WORDS = new Lexicon(ROOF_STYLES)
const ROOFING_WORDS = new Lexicon(ROOFINGS)
export const FACADE_WORDS = new Lexicon(FACADES)
export const COLOUR_WORDS = new Lexicon(COLOURS)
const PLAIN_WORDS = new Lexicon(PLAIN_COLOURS)
const JOINERY_WORDS = new Lexicon(JOINERY_COLOURS)
const SHUTTER_WORDS = new Lexicon(SHUTTER_COLOURS)
export const MIRRORED_WORDS = new Lexicon(MIRRORED)
const PITCH_WORDS = new Lexicon(PITCHES)
const FLOOR_WORDS = new Lexicon(FLOORINGS)
const POOL_KIND_WORDS = new Lexicon(POOL_KINDS)
const POOL_SHAPE_WORDS = new Lexicon(POOL_SHAPES)
const TERRACE_WORDS = new Lexicon(TERRACE_MATERIALS)
const COVER_WORDS = new Lexicon(TERRACE_COVERS)
export const SURPRISE_WORDS = new Lexicon(SURPRISE)
const BRIGHT_WORDS = new Lexicon(BRIGHT)

/** What each noun says of a new house. Nouns that are not here get actions of their own. */
const READERS: { readonly [N in Noun]?: (wish: Wish) => Brief } = {
  ...Object.fromEntries(Object.keys(HOUSES).map((house) => [house, readHouse])),
  storeys: readStoreys,
  extension: () => ({}),
  groundFloor: ({ tokens }) => (tokens.some(({ text }) => ALL.test(text)) ? { levels: 1 } : {}), // "all on the ground floor"
  attic: () => ({ attic: true }),
  ceiling: () => ({}),
  bedroom: (wish) => ({
    ...readArea(wish),
    ...(isUnderRoof(wish) && { attic: true }),
    ...(isOneRoomOfMany(wish) ? {} : optional('bedrooms', countIn(wish, MOST_BEDROOMS))),
  }),
  bathroom: (wish) => ({ ...readArea(wish), ...optional('bathrooms', countIn(wish, MOST_BATHROOMS)) }),
  suite: (wish) => ({
    suite: true,
    ...((wish.count ?? 1) > 1 && { bedrooms: countIn(wish, MOST_BEDROOMS)!, bathrooms: MOST_BATHROOMS }),
  }), // "6 ensuite bedrooms"
  office: readOffice,
  laundry: () => ({ laundry: true }),
  pantry: () => ({ cellar: true }),
  openKitchen: () => ({ openKitchen: true }),
  usualRoom: readRooms,
  entranceDoor: () => ({}), // its colour comes after
  door: () => ({}),
  garage: readGarage,
  garageDoor: () => ({ garage: true }),
  carport: (wish) => ({ carport: true, ...readSide(wish) }),
  halfTimber: () => ({ style: STYLE_OF_LOOK.normande, look: 'normande' }), // named as a limit besides
  parking: () => ({ carport: true }), // "somewhere to park the car"
  roof: (wish) => ({ ...readArea(wish), ...readRoof(wish), ...readWallsAfterRoof(wish) }), // "une maison a toit plat de 70 m²"
  facade: (wish) => ({ ...readArea(wish), ...readWalls(wish) }), // "bardage bois, 100 m²"
  covering: (wish) => ({ ...readArea(wish), ...readWalls(wish) }),
  joinery: (wish) => optional('joinery', pick(wish, JOINERY_WORDS)),
  window: (wish) => ({
    ...optional('joinery', pick(wish, JOINERY_WORDS)),
    ...(SIZE_WORDS.find(wish.tokens)?.id === 'large' && sizeOf(wish) && { glazing: 'large' }),
  }),
  shutters: (wish) => {
    mark(
      [wish, ...wish.parts].flatMap(({ tokens }) =>
        tokens.filter(({ text }) => /^(?:window|fenetre)s?$/.test(text)),
      ),
    ) // "on all the windows"
    const named = SHUTTER_WORDS.find(wish.tokens)
    const isPainted = named && isPartOfColour(wish.tokens, named) // "gris anthracite", once they hang
    return { shutters: (!isPainted && pick(wish, SHUTTER_WORDS)) || 'blanc' }
  },
  glazing: () => ({ glazing: 'large' }),
  bay: () => ({ glazing: 'large' }),
  shape: (wish) => ({ ...readArea(wish), ...optional('shape', shapeIn(wish)) }),
  patio: (wish) => ({ ...readArea(wish), shape: 'patio' }),
  pool: readPool,
  terrace: readTerrace,
  pergola: () => ({ terrace: true, terraceCover: 'pergola' }),
}

/** Null for a wish that a brief cannot hold. */
export function readBrief(wish: Wish): Brief | null {
  const reader = wish.noun && READERS[wish.noun]
  if (!reader || needsOwnAction(wish)) return null
  if (wish.refused && wish.word.some(({ text }) => STAIRS.test(text))) return { levels: 1 }
  if (wish.count === 1) mark([wish.counted!]) // "1 bureau"
  if (wish.refused && wish.noun === 'storeys') return { levels: 1 }
  if (wish.refused && wish.noun === 'roof' && pick(wish, ROOF_WORDS) === 'flat') return { roof: 'gable' }
  return wish.refused ? refused(reader(wish)) : reader(wish)
}

const ALL = /^(?:all|everything|tout)$/
const STAIRS = /^(?:escaliers?|stairs|staircase)$/

const APART = /^(?:separee?|independante?|detachee?|detached|separate)$/

/** A round pool, or one in front of the house, is more than a brief can say. */
function needsOwnAction(wish: Wish): boolean {
  if (wish.noun === 'door') return isPlural(wish.word)
  if (wish.noun === 'garage' && !wish.refused) {
    const apart = wish.tokens.filter(({ text }) => APART.test(text))
    mark(apart)
    return apart.length > 0
  }
  if (wish.refused || (wish.noun !== 'pool' && wish.noun !== 'terrace')) return false
  const { side, near, along } = wish.place
  const isElsewhere = (side !== undefined && side !== 'back') || near !== undefined || along !== undefined
  const shape = wish.noun === 'pool' ? pick(wish, POOL_SHAPE_WORDS) : undefined
  return isElsewhere || (shape !== undefined && shape !== 'rectangle') || wish.parts.length > 0
}

const refused = (brief: Brief): Brief =>
  Object.fromEntries(
    Object.entries(brief).flatMap(([field, value]) => (value === true ? [[field, false]] : [])),
  )

function readHouse({ tokens, ...said }: Wish): Brief {
  const wish = { ...said, tokens: withoutFloor(withoutPlot(tokens)) }
  const covering = coveringAt(wish.tokens)
  const looks = LOOK_WORDS.findAll(wish.tokens)
  const found = looks.find(({ id }) => id !== 'bois') ?? looks[0]
  if (found) mark(wish.tokens.slice(found.from, found.to))
  const isHalf = found?.id === 'bois' && hasOtherWalls(wish.tokens) // "half stone, half timber"
  const look = isHalf ? undefined : found?.id
  const roof = pick(wish, ROOF_WORDS)
  const style = wish.noun === 'villa' ? 'villa' : look ? STYLE_OF_LOOK[look] : 'maison'
  const walls = covering ? wish.tokens.toSpliced(covering.from, covering.to - covering.from) : wish.tokens // "terracotta tiles" colour no wall
  const facade = readFacade({ ...wish, tokens: look === 'bois' ? withoutTimber(walls) : walls })
  return {
    style,
    ...optional('look', look),
    ...(wish.word.some(({ text }) => SMALL_HOME.test(text)) && { size: 'small' as const }),
    ...(wish.tokens.some(({ unit }) => unit === 'm') ? {} : optional('size', pick(wish, SIZE_WORDS))), // "7 m de large" is no large one
    ...readArea(wish),
    ...readLevels(wish),
    ...(pick(wish, SURPRISE_WORDS) && !look && OF_OUR_CHOICE),
    ...(pick(wish, BRIGHT_WORDS) && { glazing: 'large' }),
    ...optional('bedrooms', bedroomsOfType(wish)),
    ...facade,
    ...optional('roofMaterial', coveringIn(wish.tokens)),
    ...optional('shape', shapeIn(wish)),
    ...(roof && roof !== 'flat' && { roof }), // "maison 4 pans"; "plat" is said of much else
    ...(pick(wish, PITCH_WORDS) === 'steepest' && { pitch: PITCH_DEGREES.steepest }),
    ...(pick(wish, MIRRORED_WORDS) && { mirrored: true }),
    ...(isAroundPool(wish) && { pool: true }),
    ...(pick(wish, AT_HOME_WORDS) && { office: true }),
  }
}

const OF_OUR_CHOICE: Brief = {
  ...{ style: 'moderne', look: 'contemporaine', area: 150, bedrooms: 3, terrace: true, pool: true },
}

/** "En U autour d'une piscine". */
function isAroundPool({ place, where }: Wish): boolean {
  const isOne = place.isRound && place.near === 'pool' && !where.some(({ tokens }) => tokens.some(isDefinite))
  if (isOne) mark(where.flatMap(({ tokens }) => tokens))
  return isOne === true
}
const isDefinite = ({ text }: Token) => /^(?:la|the)$/.test(text)

const SMALL_HOME = /^(?:cabane|cabanon|cabin|hut|studio|annexe?|dependance|granny|guest|tiny|maisonnette)$/

/** "Pour un terrain de 400 m²", "on a 500 m² plot". */
function withoutPlot(tokens: Token[]): Token[] {
  const isPlot = (token: Token | undefined) =>
    /^(?:terrain|parcelle|plot|land|jardin|garden|lot)$/.test(token?.text ?? '')
  const area = tokens.find(
    ({ unit }, i) =>
      unit === 'm2' && (isPlot(tokens[i - 1]) || isPlot(tokens[i - 2]) || isPlot(tokens[i + 1])),
  )
  if (area) mark([area])
  return tokens.filter((token) => token !== area)
}

/** "Au sol en béton ciré" is said of the floors. */
function withoutFloor(tokens: Token[]): Token[] {
  const at = tokens.findIndex(({ text }) => /^sols?$/.test(text))
  const floor = at < 0 ? null : (FLOOR_WORDS.find(tokens, at) ?? FACADE_WORDS.find(tokens, at))
  return floor ? tokens.toSpliced(at, floor.to - at) : tokens
}

/** A timber house has its façade from its look; "en bois et en pierre" names another besides. */
const withoutTimber = (tokens: readonly Token[]) =>
  tokens.filter((_, i) => FACADE_WORDS.matchAt(tokens, i)?.id !== 'bois')

const hasOtherWalls = (tokens: readonly Token[]) =>
  FACADE_WORDS.findAll(tokens).some(({ id }) => id === 'pierre' || id === 'brique')

/** French homes are counted in main rooms: a T4 has a living room and three bedrooms. */
function bedroomsOfType({ tokens }: Wish): number | undefined {
  const type = tokens.findIndex(
    ({ text }, i) => /^[tf]$/.test(text) && isPlainNumber(tokens[i + 1] ?? tokens[i]!),
  )
  if (type < 0) return undefined
  mark(tokens.slice(type, type + 2))
  return tokens[type + 1]!.value! - 1
}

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

/** "5 pièces" are the living room and four bedrooms. */
function readRooms({ word, counted, tokens }: Wish): Brief {
  const isCounted =
    counted && counted.value! > 1 && word.length === 1 && /^(?:pieces?|rooms?)$/.test(word[0]!.text)
  const isOnlyOne =
    counted?.value === 1 &&
    /^(?:piece|room)$/.test(word[0]?.text ?? '') &&
    (written([counted]) === 'one' || tokens.some(({ text }) => /^(?:seule|single|only|unique)$/.test(text)))
  if (isOnlyOne) {
    mark(tokens)
    return { bedrooms: 1, size: 'small' } // "a one-room cabin"
  }
  const isForSleep = tokens.some(({ text }) => /^(?:sleep|dormir)$/.test(text)) // "3 rooms to sleep"
  if (isCounted && isForSleep) return { bedrooms: within(counted, 1, MOST_BEDROOMS)! }
  return isCounted ? { bedrooms: within(counted, 2, MOST_BEDROOMS + 1)! - 1 } : {}
}

function readArea(wish: Wish): Brief {
  const said = areaIn(wish)
  const isHouse = isIn(HOUSES, wish.noun)
  const ground = wish.tokens.filter(({ text }) => ON_GROUND.test(text))
  if (said && ground.length > 0) {
    mark([said, ...ground])
    const side = Math.round(Math.sqrt(said.value!) * 10) / 10
    return { sides: [side, side] }
  }
  if (said) return isHouse || said.value! >= SMALLEST_HOUSE ? areaOf(said) : {} // not a bedroom's
  const size = sizeIn(wish) ?? (isHouse ? squareIn(wish) : undefined)
  if (size && (isHouse || size.sides[0] * size.sides[1] >= SMALLEST_HOUSE)) {
    if (size.sides[0] === size.sides[1]) mark(wish.tokens.filter(({ text }) => SQUARE.test(text)))
    return { sides: sidesWithin(size, SHORTEST_SIDE, LONGEST_SIDE)! }
  }
  const last = wish.tokens.findLast(({ text }) => !AFTER_NUMBER.test(text))
  const isYear = /^(?:annees?|years?|the|in|en|are|is|am|aged|ont|nearly|presque)$/.test(
    wish.tokens.at(-2)?.text ?? '',
  ) // "années 80", "my parents are 80"
  const isBare = !isYear && last?.value !== undefined && last.unit !== '°' && last.value >= SMALLEST_HOUSE
  return isBare && last.value! <= 2 * LARGEST_HOUSE ? areaOf(last) : {} // "une maison de 120"
}

/** "90 suffiront", "make it 120 instead". */
const AFTER_NUMBER = /^(?:suffi\w*|instead|plutot|rather|please)$/

const SQUARE = /^(?:carree?|square)$/

/** "Carrée, 10 m de côté". */
function squareIn(wish: Wish): Sides | undefined {
  const square = wish.tokens.filter(({ text }) => SQUARE.test(text))
  const side = square.length > 0 && wish.tokens.find(({ unit }) => unit === 'm')
  return side ? { sides: [side.value!, side.value!], said: [side, ...square] } : undefined
}

/** What a house covers, and not its floors. */
const ON_GROUND = /^(?:emprise|sol|footprint|ground)$/

const areaOf = (said: Token): Brief => ({ area: within(said, SMALLEST_HOUSE, LARGEST_HOUSE)! })

const OUTSIDE = /^(?:exterieure?s?|outside|exterior|dehors)$/
const INSIDE = /^(?:interieure?s?|interior|inside|indoor)$/

/** What the planner can draw: square metres, and rooms. Less is taken for the area of a room. */
const SMALLEST_HOUSE = 40
const LARGEST_HOUSE = 500
export const MOST_BEDROOMS = 8
export const MOST_BATHROOMS = 4
const SHORTEST_SIDE = 5
const LONGEST_SIDE = 30

/** "2 étages de 60 m²" have 120 together. */
function readStoreys(wish: Wish): Brief {
  const { area, ...brief } = { ...readArea(wish), ...readLevels(wish) }
  const each = wish.count === 2 && isOfEach(wish)
  const isOfHouse = wish.word.some(({ text }) => /^(?:storey|story)$/.test(text)) // "wood upstairs" is not
  return {
    ...brief,
    ...(isOfHouse && optional('facade', pick(wish, FACADE_WORDS))), // "double storey, face brick"
    ...(area && { area: each ? Math.min(2 * area, LARGEST_HOUSE) : area }),
  }
}

/** "2 étages de 60 m²", and not "2 étages, 150 m²". */
function isOfEach({ tokens, word }: Wish): boolean {
  const at = tokens.findIndex(({ unit }) => unit === 'm2')
  const isAfter = at > tokens.indexOf(word[0]!)
  return isAfter && [tokens[at - 1], tokens[at + 1]].some((token) => EACH.test(token?.text ?? ''))
}
const EACH = /^(?:de|of|at|each|chacune?|per|par)$/

function readLevels(wish: Wish): Brief {
  const levels = levelsIn(wish)
  return levels ? { levels: levels === 'one' ? 1 : 2 } : {}
}

const MOST_STOREYS = 100

export function levelsIn(wish: Wish): keyof typeof LEVELS | undefined {
  const levels = pick(wish, LEVEL_WORDS)
  const isCount = wish.counted && wish.count! >= 3 && wish.count! <= MOST_STOREYS // "RT 2012, plain-pied"
  if (wish.noun !== 'storeys' || !isCount) return levels
  mark([wish.counted!])
  return 'more'
}

export function readRoof(wish: Wish): Brief {
  return {
    ...optional('roof', pick(wish, ROOF_WORDS)),
    ...optional('roofMaterial', coveringIn(wish.tokens) ?? pick(wish, ROOFING_WORDS)),
    ...readPitch(wish),
  }
}

/** "Hip roof, brick": what no roof is made of is said of the walls. */
function readWallsAfterRoof({ tokens, word }: Wish): Brief {
  const said = tokens.slice(tokens.indexOf(word.at(-1)!) + 1).filter(({ isUsed }) => !isUsed)
  const walls = FACADE_WORDS.matchAt(said, 0)
  return walls && walls.to === said.length ? readFacade({ tokens: said }) : {}
}

const PITCH_DEGREES = { steepest: 60, steep: 45, gentle: 15 } as const

function readPitch(wish: Wish): Brief {
  const said = wish.tokens.find(({ unit }) => unit === '°')
  const word = pick(wish, PITCH_WORDS)
  if (said) mark(wish.tokens.filter(({ text }) => /^(?:pente|pitch|slope|incline)$/.test(text)))
  return optional('pitch', within(said, 5, 60) ?? (word && PITCH_DEGREES[word]))
}

/** "Black metal" is metal: what is said of its colour comes after. */
function coveringIn(tokens: readonly Token[]): keyof typeof ROOFINGS | undefined {
  const covering = coveringAt(tokens)
  return covering && pick({ tokens: tokens.slice(covering.from) }, ROOFING_WORDS)
}

const coveringAt = (tokens: readonly Token[]) =>
  ROOFING_WORDS.findAll(tokens).find(
    ({ id, from, to }) =>
      id !== 'vegetal' &&
      (id !== 'tuile-anthracite' || to - from > 1) && // "dark brick"
      PLAIN_WORDS.matchAt(tokens, from)?.to !== to,
  )

/** The grey of "anthracite grey". */
const isPartOfColour = (tokens: readonly Token[], named: Match) =>
  PLAIN_WORDS.findAll(tokens).some((plain) => isWithin(named, plain) && !isWithin(plain, named))

/** "White walls, terracotta tiles": the tiles are for the roof. */
function readWalls(wish: Wish): Brief {
  const covering = coveringAt(wish.tokens)
  if (!covering || !/^tuile/.test(covering.id)) return readFacade(wish)
  const walls = wish.tokens.toSpliced(covering.from, covering.to - covering.from)
  return { ...readFacade({ ...wish, tokens: walls }), ...optional('roofMaterial', coveringIn(wish.tokens)) }
}

function readFacade(wish: Pick<Wish, 'tokens'>): Brief {
  const outside = wish.tokens.findIndex(({ text }) => OUTSIDE.test(text))
  const outer = outside < 0 ? wish.tokens : wish.tokens.slice(0, outside) // "brick outside, concrete inside"
  if (outer.some(({ text }) => INSIDE.test(text))) return {} // "white interior walls"
  const named = COLOUR_WORDS.find(outer)
  const isOther = named && isPartOfColour(outer, named) // navy is painted
  const color = isOther ? null : named
  if (color) mark(outer.slice(color.from, color.to))
  const material = outer.filter((_, i) => !color || i < color.from || color.to <= i) // "stone coloured" is no stone
  const { facade, accent } = wallsOf(FACADE_WORDS.findAll(material).map(({ id }) => id))
  for (const { id, from, to } of FACADE_WORDS.findAll(material))
    if (id === facade || id === accent) mark(material.slice(from, to))
  if (facade || color) mark(wish.tokens.filter(({ text }) => OUTSIDE.test(text)))
  const isOfAccent =
    color &&
    FACADE_WORDS.findAll(outer).some(
      ({ id, from, to }) => id === accent && (from === color.to || to === color.from),
    ) // "red brick and render"
  const isBlack = color && /^(?:noire?s?|black)$/.test(outer[color.from]!.text)
  return {
    ...optional('facade', facade),
    ...optional('accent', accent),
    ...(!isOfAccent && optional('facadeColor', color?.id)),
    ...(isBlack && !isOfAccent && { isBlack }),
  }
}

/** Of two materials, one is for a part of the walls: the planner clads it in these. */
const CLADDINGS = new Set<keyof typeof FACADES>(['pierre', 'brique', 'bois'])

export function wallsOf(said: readonly (keyof typeof FACADES)[]): Pick<Brief, 'facade' | 'accent'> {
  const facade = said.find((material) => !CLADDINGS.has(material)) ?? said[0]
  const accent = said.find((material) => material !== facade && CLADDINGS.has(material))
  return { ...(facade && { facade }), ...(accent && { accent }) }
}

/** The planner has the pool and the terrace behind the house. */
function keepBehind({ place, where }: Wish) {
  if (place.side === 'back') mark(where.flatMap(({ tokens }) => tokens))
}

function readPool(wish: Wish): Brief {
  keepBehind(wish)
  return {
    pool: true,
    ...optional('poolKind', pick(wish, POOL_KIND_WORDS)),
    ...optional('poolSize', poolSizeIn(wish, 1.5) ?? POOL_SIZES[sizeOf(wish) ?? 'usual']),
  }
}

/** Of an area or a single side: a pool is twice as long as wide. How deep it is, is no side. */
export function poolSizeIn(wish: Wish, min: number, isRound = false): [number, number] | undefined {
  const said = sidesWithin(sizeIn(wish), min, LONGEST_POOL)
  if (said) return said
  const area = within(areaIn(wish), 5, LONGEST_POOL ** 2 / 2)
  if (area !== undefined) {
    const side = Math.round(Math.sqrt(isRound ? (area * 4) / Math.PI : area / 2) * 10) / 10
    return [isRound ? side : Math.round((area / side) * 100) / 100, side]
  }
  const width = within(saidLengthIn(wish, 'width'), min, LONGEST_POOL / 2)
  const other = wish.tokens.find(
    ({ unit, by, value = 0 }) => unit === 'm' && !by && value > (width ?? Infinity),
  )
  const along = within(other, min, LONGEST_POOL) // "a 15 m pool, 3 m wide"
  if (width !== undefined) return [isRound ? width : (along ?? width * 2), width]
  const length = isAboutDepth(wish) ? undefined : within(lengthIn(wish, 'length'), min, LONGEST_POOL)
  return length === undefined ? undefined : [length, isRound ? length : Math.max(length / 2, min)]
}

const LONGEST_POOL = 30

const LONGEST_TERRACE = 20

function readTerrace(wish: Wish): Brief {
  keepBehind(wish)
  const size = sizeIn(wish)
  const material = pick(wish, TERRACE_WORDS)
  const terraceArea = within(areaIn(wish) ?? size?.said[0], 4, 400, size && size.sides[0] * size.sides[1])
  return {
    terrace: true,
    ...optional('terraceArea', terraceArea ?? TERRACE_AREAS[sizeOf(wish) ?? 'usual']),
    ...(size && !areaIn(wish) && { terraceSize: sidesWithin(size, 2, LONGEST_TERRACE)! }),
    ...(material && material !== 'gravier' && { terraceMaterial: material }),
    ...optional('terraceCover', pick(wish, COVER_WORDS)),
  }
}

/** The planner puts what is for cars on the right, for someone who looks at the front. */
function readSide({ place: { side, isOpposite }, where }: Wish): Brief {
  const isKept = side === 'left' || side === 'right' || isOpposite
  for (const token of where.flatMap(({ tokens }) => tokens))
    Object.assign(token, isKept ? { isUsed: true } : { isLeft: true })
  return side === 'left' || side === 'right' ? { mirrored: side === 'left' } : {}
}

function readGarage(wish: Wish): Brief {
  mark(wish.tokens.filter(({ text }) => ATTACHED.test(text))) // as it always is
  const area = areaIn(wish)
  if (area) mark([area])
  const isLarge = pick(wish, SIZE_WORDS) === 'large' || (area?.value ?? 0) >= DOUBLE_GARAGE
  const isDouble = (carsIn(wish) ?? (isLarge ? 2 : 1)) === 2
  return { garage: true, ...(isDouble && { garageCars: 2 }), ...readSide(wish) }
}

const DOUBLE_GARAGE = 30 // square metres
const ATTACHED = /^(?:accole|attenant|attache|integre|attached|adjoining|integral)e?$/

/** "A double garage", "for 2 cars": more than two find no room. */
export function carsIn({ tokens: own, parts }: Wish): number | undefined {
  const tokens = [...own, ...parts.flatMap((part) => part.tokens)]
  const double = tokens.find(({ text }) => text === 'double')
  if (double) mark([double])
  if (double) return 2
  const at = tokens.findLastIndex(
    (token, i) =>
      isPlainNumber(token) && (token.value! > 1 || /^(?:car|voiture)$/.test(tokens[i + 1]?.text ?? '')),
  )
  if (at >= 0) mark(tokens.slice(at, at + 2)) // "2 voitures"
  return within(tokens[at], 1, 2)
}

/** The planner has one at most. */
function readOffice({ counted }: Wish): Brief {
  within(counted ?? undefined, 1, 1)
  return { office: true }
}

/** "4 chambres", "une chambre", and "chambres : 4" of a list. */
function countIn(wish: Wish, most: number): number | undefined {
  const listed = wish.tokens.find((token) => isPlainNumber(token) && token.value! <= most) // "sdb 8" are square metres
  const count = within(wish.counted ?? listed, 1, most)
  const isTooFew = TOO_FEW.test(wish.tokens.map(({ text }) => text).join(' '))
  if (count && isTooFew) return Math.min(Math.round(count) + 1, most) // "one bathroom isn't enough"
  return count === undefined ? (wish.article === 'indefinite' ? 1 : undefined) : Math.round(count) // "2.5 bathrooms"
}

const TOO_FEW = /\b(?:isn t|aren t|not|pas) (?:enough|assez)\b|\bsuffi\w* pas\b/

const optional = <K extends keyof Brief>(field: K, value: Brief[K] | undefined): Brief =>
  value === undefined ? {} : { [field]: value }
