/** Actions for the garden, for ready-made objects and for services: one row a noun. */
import {
  areaIn,
  countWithin,
  lengthIn,
  mark,
  pick,
  productIn,
  saidLengthIn,
  sidesWithin,
  sizeIn,
  within,
} from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber } from '../../language/nouns'
import { isPlaced, landmarkAt, type Place } from '../../language/places'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Site } from '../../scene/site'
import {
  FENCE_STYLES,
  GARDEN_STYLES,
  HEDGE_SPECIES,
  PLANTS,
  POOL_SHAPES,
  type Species,
} from '../../words/garden'
import { PAINTS, PATH_MATERIALS, TERRACE_MATERIALS } from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import type { Action } from '../actions'
import { carsIn } from '../newHouse/brief/cars'
import { poolSizeIn } from '../newHouse/brief/outside'
import {
  type BySize,
  PLANT_HEIGHTS,
  POOL_SIZES,
  sizedAs,
  sizeOf,
  TALL_WORDS,
  TERRACE_AREAS,
  WIDE_WORDS,
} from '../sizeWords'
import { NARROWEST_DRIVE } from './drives'
import { countAlong, countOnSides, usualCount } from './howMany'
import { besidePath, enclosure, heightOfLine, lineOf } from './lines'
import { bedsAlongFront, bedsTogether } from './longBeds'
import { PLAN_SIZES, rowsOnBothSides, takeObjectSpot } from './objectSpot'
import { parkingFor } from './parking'
import { terraceSizeIn } from './terraceSize'

const HEDGE_WORDS = new Lexicon(HEDGE_SPECIES)
const FENCE_WORDS = new Lexicon(FENCE_STYLES)
const PATH_WORDS = new Lexicon(PATH_MATERIALS)
const PLANT_WORDS = new Lexicon(PLANTS)
const PAINT_WORDS = new Lexicon(PAINTS)
const TERRACE_WORDS = new Lexicon(TERRACE_MATERIALS)
const POOL_SHAPE_WORDS = new Lexicon(POOL_SHAPES)
const GARDEN_STYLE_WORDS = new Lexicon(GARDEN_STYLES)

/** Most plants of one action. */
const MOST_PLANTS = 50
const MOST_OBJECTS = 10
const MOST_ALIKE = 5 // of pools, terraces, beds

/** In metres and square metres; the application knows the usual ones. */
const BED_SIZES: BySize<[number, number]> = { large: [8, 4], small: [3, 2] }
const ROUND_SIZES: BySize<[number, number]> = { large: [7, 7], small: [3.5, 3.5] }
const USUAL_LINE = 1.6 // how high a hedge or fence is
const USUAL_PATH = 1.3 // how wide

type Maker = (wish: Wish, site: Site) => Action

const MAKERS: { readonly [N in Noun]?: Maker } = {
  ...Object.fromEntries((Object.keys(PLANTS) as Species[]).map((species) => [species, plant(species)])),
  ...Object.fromEntries(
    (Object.keys(OBJECTS) as (keyof typeof OBJECTS)[]).map((kind) => [kind, object(kind)]),
  ),
  garden: (wish) => ({ type: 'garden', ...optional({ style: pick(wish, GARDEN_STYLE_WORDS) }) }),
  hedge: (wish, site) =>
    plantedHedge(wish, site) ??
    shrubsAtWall(wish) ?? {
      type: 'hedge',
      ...optional({
        species: pick(wish, HEDGE_WORDS),
        ...lineOf(wish),
        height: within(heightOfLine(wish), 0.4, 6) ?? sizedAs(wish, USUAL_LINE, TALL_WORDS),
        width: within(saidLengthIn(wish, 'width'), 0.3, 3),
      }),
    },
  fence: (wish, site) => {
    if (isGateAlone(wish)) return gateInHedge(wish, site)
    const said = pick(wish, FENCE_WORDS)
    const colour = colourIn(wish, !said || said === 'muret' ? undefined : MASONRY)
    const style = said ?? (isIn(MASONRY, colour ?? null) ? 'muret' : undefined)
    return {
      type: 'fence',
      ...optional({
        style,
        colour,
        ...lineOf(wish),
        height:
          within(heightOfLine(wish), 0.3, style === 'muret' ? 0.9 : 4) ??
          (style === 'muret' ? sizeOf(wish, TALL_WORDS) && 0.6 : sizedAs(wish, USUAL_LINE, TALL_WORDS)),
        gate: wish.parts.length > 0 || undefined,
        gateWidth: gateWidthIn(wish),
        gateSide: wish.place.isRound ? wish.parts.find(({ noun }) => noun === 'gate')?.place.side : undefined,
      }),
    }
  },
  path: (wish, site) => {
    markStart(wish)
    const parking = isParking(wish) ? parkingFor(wish, site) : null
    if (parking)
      return { type: 'path', name: 'Stationnement', ...parking, ...optional(surfaceOf(wish, PATH_WORDS)) }
    return {
      type: 'path',
      ...optional({
        to: destinationOf(wish.place),
        ...surfaceOf(wish, PATH_WORDS),
        width:
          within(lengthIn(wish, 'width'), 0.4, 8) ?? driveFor(wish) ?? sizedAs(wish, USUAL_PATH, WIDE_WORDS),
      }),
    }
  },
  lawn: ({ place: { yard, side } }) => ({
    type: 'lawn',
    ...optional({ yard: yard ?? (side === 'front' || side === 'back' ? side : undefined) }),
  }),
  fleuri: (wish, site) =>
    (isMixed(wish) ? bed('flowers') : plant(isPurple(wish) ? 'lavande' : 'fleuri'))(wish, site),
  flowers: bed('flowers'),
  shrubs: bed('shrubs'),
  vegetables: bed('vegetables'),
  pool: makePool,
  spa: (wish) => ({ type: 'pool', spa: true, ...optional({ ...deckOf(wish), ...spotOf(wish.place) }) }),
  terrace: makeTerrace,
  patio: makeTerrace,
}

/** Paved ground for cars, where no path leads. */
export const isParking = ({ word }: Pick<Wish, 'word'>) =>
  word.some(({ text }) => /^(?:park|parking|stationnement|garer)$/.test(text))

/** "From the front door", "from the terrace": paths begin at the nearest place of the house. */
function markStart({ tokens }: Wish) {
  for (const [from, { text }] of tokens.entries()) {
    const start = /^(?:from|depuis|de|du)$/.test(text) ? landmarkAt(tokens, from + 1) : null
    if (start) mark(tokens.slice(from, start.to))
  }
  mark(tokens.filter(({ text }) => /^(?:street|road|rue|route)$/.test(text))) // where drives begin or end
}

/** "With a 3.5 m gate". */
function gateWidthIn({ parts }: Wish): number | undefined {
  const gate = parts.find(({ noun }) => noun === 'gate')
  return gate && within(saidLengthIn(gate, 'width') ?? saidLengthIn(gate, null), 0.8, 6)
}

const GATE = /^(?:portails?|portillons?|gates?)$/
const isGateAlone = ({ word, parts }: Wish) => parts.length === 0 && word.some(({ text }) => GATE.test(text))

/** "A gate for the car" closes the drive, "un portillon" the path to the door. */
function gateInHedge(wish: Wish, { home }: Site): Action {
  const said = wish.tokens.filter(({ text }) =>
    /^(?:cars?|voitures?|drive|driveway|garage|sliding|coulissante?)$/.test(text),
  )
  const width = within(saidLengthIn(wish, 'width') ?? saidLengthIn(wish, null), 0.8, 6)
  const isForCars = width === undefined ? said.length > 0 : width >= NARROWEST_DRIVE
  mark(said)
  return {
    type: 'fence',
    gate: 'alone',
    to: home?.garage && isForCars ? 'garage' : 'entrance',
    ...optional({ width }),
  }
}

/** "Wide enough for two cars", in metres. */
function driveFor(wish: Wish): number | undefined {
  const own = [wish, ...wish.parts].flatMap(({ tokens }) => tokens)
  const double = own.filter(({ text }) => text === 'double')
  mark(double)
  if (double.length > 0) return 5
  if (!wish.mentions.includes('car') && wish.parts.length === 0) return undefined
  mark(own.filter(({ text }) => /^(?:wide|enough|large|assez|cars?|voitures?)$/.test(text)))
  return carsIn(wish) === 2 ? 5 : 3
}

/** "A lavender hedge" is a row of lavender. */
function plantedHedge(wish: Wish, site: Site): Action | null {
  const species = LOW.find((id) => wish.mentions.includes(id))
  if (!species) return null
  pick(wish, PLANT_WORDS)
  const action = plant(species)({ ...wish, place: { ...wish.place, inLine: true } }, site)
  return { ...action, count: (wish.count ?? 1) > 1 ? wish.count : 10 }
}

/** A hedge runs along the plot: before a wall of the house, shrubs in a row leave its doors open. */
function shrubsAtWall(wish: Wish): Action | null {
  const { atWall, side } = wish.place
  if (!atWall) return null
  pick(wish, HEDGE_WORDS)
  const height = within(heightOfLine(wish), 0.3, 3)
  return {
    type: 'plant',
    species: 'arbuste',
    count: 10,
    row: true,
    ...optional({ side, height }),
  }
}

const LOW: readonly Species[] = ['lavande', 'graminee', 'arbuste']

const MASONRY = { brique: true, beton: true, enduit: true }

/** What the thing is painted with, besides the material that it is made of. */
function colourIn({ tokens, word }: Wish, except = {}) {
  const found = PAINT_WORDS.findAll(tokens).findLast(
    ({ id, from, to }) =>
      !(id in except) && tokens.slice(from, to).every((token) => !token.isUsed && !word.includes(token)),
  )
  if (found) mark(tokens.slice(found.from, found.to))
  return found?.id
}

/** "A brick path": what is no paving of its own is laid like stone. */
function surfaceOf(wish: Wish, materials: Lexicon<string>) {
  const material = pick(wish, materials)
  return { material, colour: colourIn(wish) }
}

/** Null for what is neither of the garden nor an object. */
export function makeOutdoors(wish: Wish, site: Site): Action[] | null {
  const make = wish.noun && MAKERS[wish.noun]
  if (!make) return null
  const beds = wish.noun === 'flowers' || wish.noun === 'shrubs' ? bedsAlongFront(wish, site) : null
  const species = beds && wish.noun === 'flowers' ? plantedWith(wish) : undefined
  if (beds)
    return beds.map((points) => ({
      type: 'bed',
      kind: wish.noun,
      points,
      side: 'front',
      ...(species && { species }),
    }))
  const action = make(wish, site)
  const rows =
    action.type === 'object'
      ? rowsOnBothSides(action, wish.place, site)
      : besidePath(action, wish.place, site)
  if (rows) return rows
  const square = enclosure(action, wish, site)
  if (square) return square
  const isOne = 'count' in action || action.type === 'garden' || action.type === 'lawn'
  const count = isOne ? 1 : (countWithin(wish, MOST_ALIKE) ?? 1)
  return bedsTogether(action, count, wish, site) ?? Array.from({ length: count }, () => ({ ...action }))
}

function plant(species: Species): Maker {
  return (wish, site) => ({
    type: 'plant',
    species,
    count: countOnSides(
      countWithin(isEdging(wish) ? { counted: null } : wish, MOST_PLANTS) ??
        countAlong(wish, site, MOST_PLANTS) ??
        wish.count ??
        undefined,
      usualCount(wish),
      wish.place,
    ),
    ...optional({
      ...(wish.place.isFar ? { near: 'boundary', side: wish.place.side } : spotOf(wish.place)),
      ...rowOf(wish),
      height:
        within(lengthIn(wish, 'height'), 0.3 * PLANT_HEIGHTS[species], 3 * PLANT_HEIGHTS[species]) ??
        (PLANT_HEIGHTS[species] > 2 && wish.tokens.some(({ text }) => POTTED.test(text))
          ? Math.round(4 * PLANT_HEIGHTS[species]) / 10
          : undefined) ??
        sizedAs(wish, PLANT_HEIGHTS[species], TALL_WORDS),
    }),
  })
}

const POTTED = /^(?:pots?|potted|bacs?|planters?)$/

/** "Une bordure de lavande" is more than one. */
function isEdging({ tokens }: Wish): boolean {
  const said = tokens.filter(({ text }) => /^(?:bordure|border|edging)$/.test(text))
  mark(said)
  return said.length > 0
}

/** "In a row", "every 3 m", "along the path". */
function rowOf({ tokens, word, place: { inLine, flanking } }: Wish) {
  const spacing = within(saidLengthIn({ tokens, word }, 'spacing'), 0.3, 20)
  const said = tokens.filter(({ text }) => IN_A_ROW.test(text))
  mark(said)
  return inLine || said.length > 0 || spacing ? { row: true, spacing, bothSides: flanking && true } : {}
}

const IN_A_ROW = /^(?:rang|rangee|ligne|alignee?|row|line)s?$/

const DOUBLE_CARPORT = 5.6
const SEAT = 0.6 // of a chair before the table
const LOW_TABLE = [1.1, 0.6] as const
const LOW_TABLE_HEIGHT = 0.45
/** People stand under them. */
const HEIGHT_LIMITS: { readonly [K in keyof typeof OBJECTS]?: readonly [number, number] } = {
  ...{ pergola: [2.1, 4], carport: [2.1, 4], shed: [1.8, 4] },
}
const turned = ([a, b]: readonly [number, number]): [number, number] => [b, a]

function object(kind: keyof typeof OBJECTS): Maker {
  return (wish, site) => {
    const count = countOnSides(countWithin(wish, MOST_OBJECTS) ?? undefined, usualCount(wish), wish.place)
    const isLow = kind === 'table' && wish.word.some(({ text }) => /^(?:basse|coffee)$/.test(text))
    const isDriven = kind === 'carport' || kind === 'car'
    const measured = sizeIn(wish)
    const sides =
      measured && !productIn(wish) && isDriven ? { ...measured, sides: turned(measured.sides) } : measured
    const [wide, deep] =
      sidesWithin(sides, 0.3, 20) ?? planOf(areaIn(wish), PLAN_SIZES[kind]) ?? (isLow ? LOW_TABLE : [])
    const own = wish.tokens.filter((token) => token !== wish.counted) // of "2 carports" each is for one
    const isForTwo = kind === 'carport' && carsIn({ ...wish, tokens: own }) === 2
    const chairs = chairsOf(wish)
    const long = deep ? undefined : within(saidLengthIn(wish, 'length'), 0.3, 20)
    const size: Partial<Record<'width' | 'depth' | 'height', number | undefined>> = {
      width:
        wide ??
        (isDriven ? undefined : long) ??
        within(lengthIn(wish, 'width'), 0.3, 20) ??
        (isForTwo ? DOUBLE_CARPORT : widthFor(chairs)),
      depth: deep ?? (isDriven ? long : undefined),
      height: isLow
        ? LOW_TABLE_HEIGHT
        : within(saidLengthIn(wish, 'height'), ...(HEIGHT_LIMITS[kind] ?? [0.3, 3])),
    }
    const [usualWidth, usualDepth] = PLAN_SIZES[kind]
    if (size.width === undefined && kind !== 'car') {
      size.width = sizedAs(wish, usualWidth)
      size.depth ??= size.width && Math.round((size.width / usualWidth) * usualDepth * 10) / 10
    }
    const round = kind === 'table' && chairs ? 2 * SEAT : 0
    const plan = [size.width ?? usualWidth, (size.depth ?? usualDepth) + round] as const
    const { distance, corner, side } = wish.place
    const findsTerrace = kind === 'bbq' && (distance ?? corner ?? side) === undefined
    const isByHouse = kind === 'carport' && !isPlaced(wish.place) // where a car can reach it
    const { isOver, ...besides } = wish.place
    const isCover = kind === 'parasol' || kind === 'pergola'
    const standing =
      isCover && isOver
        ? wish.place
        : isCover && besides.isAmidst
          ? { ...besides, isOver: true as const }
          : besides
    const isByGarage = kind === 'car' && site.home?.garage && !isPlaced(wish.place)
    const places: Place[] = isByHouse
      ? [{ side: 'left' }, { side: 'right' }]
      : isByGarage
        ? [{ near: 'garage', side: 'front' }]
        : isPlaced(wish.place)
          ? [standing]
          : [...usualPlaces(kind, site), standing]
    const isBeneath = wish.place.ref !== undefined && wish.place.isUnder === true // a crown or a roof, which the application knows
    const position =
      findsTerrace || isBeneath
        ? null
        : places.reduce<number[] | null>(
            (found, place) => found ?? takeObjectSpot(plan, count, place, site),
            null,
          )
    if (!position) delete site.latest // the application chooses its place
    return {
      type: 'object',
      kind,
      ...(count > 1 && { count }),
      ...(position && { position }),
      ...(!position && besideNew(wish.place)),
      ...optional({
        ...size,
        material: wish.mentions.some((noun) => noun !== 'car') ? undefined : pick(wish, PAINT_WORDS),
        chairs,
      }),
    }
  }
}

/** Where people put it who say no place. */
function usualPlaces(kind: keyof typeof OBJECTS, { pools, terraces }: Site): Place[] {
  if (kind === 'lounger' && pools.length > 0) return [{ near: 'pool' }]
  return kind === 'table' && terraces.length > 0 ? [{ near: 'terrace', on: true }] : []
}

/** What the same request builds has no place yet: the application finds one beside it. */
function besideNew({ ref, near, on }: Place) {
  const anchor = ref ?? (near === 'terrace' || near === 'pool' || near === 'path' ? near : undefined)
  return anchor ? { near: anchor, ...(on && { on }) } : {}
}

/** As much larger or smaller than usual as "6 m²" asks for. */
function planOf(said: Token | undefined, [width, depth]: readonly [number, number]) {
  const area = within(said, 0.5, 100)
  const scale = area && Math.sqrt(area / (width * depth))
  return scale ? [width, depth].map((side) => Math.round(side * scale * 100) / 100) : undefined
}

function bed(kind: 'flowers' | 'shrubs' | 'vegetables'): Maker {
  return (wish) => ({
    type: 'bed',
    kind,
    ...optional({
      size:
        sidesWithin(sizeIn(wish), 0.4, 30) ??
        bedOf(areaIn(wish)) ??
        longBed(wish) ??
        (isRaised(wish) ? RAISED_BED : BED_SIZES[sizeOf(wish) ?? 'usual']),
      species: kind === 'flowers' ? plantedWith(wish) : undefined,
      ...spotOf(wish.place),
    }),
  })
}

/** "6 m long", as deep as usual. */
function longBed(wish: Wish): [number, number] | undefined {
  const length = within(saidLengthIn(wish, 'length'), 0.4, 30)
  return length ? [length, 1.1] : undefined
}

/** "Un massif de lavande". */
function plantedWith(wish: Wish): Species | Species[] | undefined {
  const planted = wish.parts.flatMap(({ noun }) => (isIn(PLANTS, noun) ? [noun] : []))
  mark(wish.parts.flatMap(({ word }) => word))
  if (planted.length > 0) return planted.length === 1 ? planted[0] : planted
  const species = PLANT_WORDS.findAll(wish.tokens).find(
    ({ from }) => !/^fl(?:eur|ower)/.test(wish.tokens[from]!.text),
  )
  if (!species || !(LOW.includes(species.id) || species.id === 'fleuri')) return undefined
  mark(wish.tokens.slice(species.from, species.to))
  return species.id
}

function isRaised({ noun, tokens, word }: Wish) {
  const raised = noun === 'vegetables' ? tokens.filter(({ text }) => /^(?:raised|sureleve)/.test(text)) : []
  mark(raised)
  return raised.length > 0 || word.some(({ text }) => RAISED.test(text))
}

/** "Des fleurs de toutes les couleurs" are a bed of them. */
function isMixed({ word, tokens, count, place }: Wish): boolean {
  const colours = tokens.filter(({ text }) => MIXED.test(text))
  const isBed =
    colours.length > 0 &&
    count === null &&
    !place.inLine &&
    word.some(({ text }) => /^fl(?:eure?s|owers)$/.test(text))
  if (isBed) mark(colours)
  else for (const token of colours) token.isLeft = true
  return isBed
}

/** The flowering shrubs are pink. */
function isPurple({ tokens, word }: Wish): boolean {
  const said = tokens.filter(({ text }) => PURPLE.test(text))
  const isAnyFlower = word.every(({ text }) => /^fl(?:eur|ower)s?$/.test(text))
  if (isAnyFlower) mark(said)
  return isAnyFlower && said.length > 0
}

const PURPLE = /^(?:purple|violet|violette|mauve|lilac|lilas|lavender|lavande)s?$/
const MIXED = /^(?:couleur|colou?r|multicolore|colore|colou?rful|mixed|melangee)s?$/
const RAISED = /^(?:bac|raised|planter)s?$/
const RAISED_BED: [number, number] = [2.4, 1.2]

/** Nearly twice as long as deep, to a hand's breadth. */
function bedOf(said: Token | undefined): [number, number] | undefined {
  const area = within(said, 0.5, 200)
  const depth = area && Math.round(Math.sqrt(area / 1.8) * 10) / 10
  return depth ? [Math.round((area / depth) * 100) / 100, depth] : undefined
}

function makePool(wish: Wish): Action {
  const shape = pick(wish, POOL_SHAPE_WORDS)
  const lap = wish.tokens.filter(({ text }) => /^(?:couloir|lap|long|thin|narrow|etroite)$/.test(text))
  const isLap = lap.some(({ text }) => text !== 'long')
  if (isLap) mark(lap)
  const isSquare = wish.tokens.some(({ text }) => /^(?:carree?|square)$/.test(text))
  const said = poolSizeIn(wish, 1.2, shape === 'round' || isSquare)
  const size =
    said?.toSorted((a, b) => b - a) ??
    (isLap ? LAP_POOL : (shape === 'round' ? ROUND_SIZES : POOL_SIZES)[sizeOf(wish) ?? 'usual'])
  return { type: 'pool', ...optional({ shape, size, ...deckOf(wish), ...spotOf(wish.place) }) }
}

/** "With a timber deck" after a pool. */
const deckOf = ({ parts: [deck] }: Wish) =>
  deck ? { deckMaterial: pick(deck, TERRACE_WORDS), deck: within(lengthIn(deck, 'width'), 0.3, 10) } : {}

const LAP_POOL: [number, number] = [12, 3]

function makeTerrace(wish: Wish, site: Site): Action {
  if (wish.mentions.includes('shape')) leaveShape(wish)
  const size = terraceSizeIn(wish, site)
  return {
    type: 'terrace',
    ...optional({
      ...surfaceOf(wish, TERRACE_WORDS),
      size,
      area: size ? undefined : (within(areaIn(wish), 2, 500) ?? TERRACE_AREAS[sizeOf(wish) ?? 'usual']),
      side: wish.place.side,
    }),
  }
}

/** The letter of "en L" looks like an article. */
function leaveShape({ tokens }: Wish) {
  for (const [i, { text }] of tokens.entries())
    if (text === 'en' && /^[ltu]$/.test(tokens[i + 1]?.text ?? ''))
      for (const token of tokens.slice(i, i + 2)) token.isLeft = true
}

/** "Avec 6 chaises" after a table. */
function chairsOf({ noun, parts: [chairs], tokens, word }: Wish): number | undefined {
  if (noun !== 'table') return undefined
  const seats = tokens.slice(tokens.indexOf(word.at(-1)!) + 1).find(isPlainNumber) // "a table for 8"
  return (
    within(chairs ? (chairs.counted ?? undefined) : seats, 1, MOST_CHAIRS) ??
    (chairs || isDining({ noun, word }) ? USUAL_CHAIRS : undefined)
  )
}

/** Somewhere to sit too. */
export const isDining = ({ noun, word }: Pick<Wish, 'noun' | 'word'>) =>
  noun === 'table' && word.some(({ text }) => DINING.test(text))

const DINING = /^(?:manger|repas|eat|eating|dining|salon|set|furniture|mobilier|meubles?)$/

/** A usual table has room for six. */
const widthFor = (chairs = 0) => (chairs > 6 ? Math.ceil((chairs - 2) / 2) * 0.9 : undefined)

const USUAL_CHAIRS = 4
const MOST_CHAIRS = 12

const spotOf = ({ side, near, along, to, ref }: Place) => ({
  side: (near && near !== 'pool' && near !== 'terrace') || ref ? undefined : side,
  near: ref ?? near ?? (along ? 'boundary' : to === 'garden' || to === 'street' ? undefined : to),
})

const destinationOf = ({ to, near, side, ref }: Place) => {
  const anchor = ref ?? to ?? near
  return anchor === 'garden' || anchor === 'street' || side ? undefined : anchor
}

const optional = (fields: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined))

export const isOutdoors = (noun: Noun | null) => noun !== null && noun in MAKERS
