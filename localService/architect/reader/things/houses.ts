/** Whole houses, planned by the application from a brief. */

import { STRAIGHT_SIDES } from '../../../../shared/actions/garden'
import type { ActionOf } from '../../../../shared/actions/table'
import {
  area,
  count,
  type Detail,
  type Details,
  forSoMany,
  ofThe,
  oneOf,
  orNone,
  place,
  size,
  within,
} from '../grammar/details'
import { isSide } from '../grammar/places'
import { making, type Thing } from '../grammar/things'
import { withoutArticles } from '../language/names'
import { meant } from '../language/phrases'
import { type Table, withoutWordsOf } from '../language/tables'
import {
  ATTACHED,
  CARS,
  COVERS,
  FACADE_COLOURS,
  FACADES,
  FLAT_ROOFED,
  INNER_CORNER,
  JOINERY,
  LARGENESS,
  LEVELS,
  LOOKS,
  PARTS,
  PEOPLE,
  POOL_KINDS,
  ROOF_MATERIALS,
  ROOFS,
  ROOMS,
  SHAPES,
  SHUTTERS,
  TINTS,
  TOO_TALL,
} from '../words/houses'
import { PAINTS, TERRACE_MATERIALS } from '../words/materials'
import { FULL_HEIGHT } from '../words/openings'
import { ROOM_NAMES, STOREYS } from '../words/rooms'
import { REMOVED } from './changes'
import { FACADE_PAINTED } from './houseParts'

/** The row of a table alone, as words for a part of the house. */
const only = <Id extends string>(table: Table<Id>, id: Id): Table => ({ [id]: table[id] })
const room = (id: keyof typeof ROOMS) => only(ROOMS, id)
const part = <Inner extends Details>(id: keyof typeof PARTS, inner: Inner) => within(only(PARTS, id), inner)
const isThere = (id: keyof typeof ROOMS): Detail<object | false> => orNone(within(room(id), {}))
const oneOrTwo = (id: '1' | '2' | undefined): 1 | 2 | undefined => id && (id === '2' ? 2 : 1)
const { gravier: _, ...DECKS } = TERRACE_MATERIALS

/** "Upstairs", "on the ground floor". */
const storey = ofThe(STOREYS)

/** "À l’étage" is a place there. */
const levels: Detail<'1' | '2'> = {
  tables: [LEVELS],
  read: (part) => (/l['’]étage$/i.test(part.text) ? undefined : oneOf<'1' | '2'>(LEVELS).read(part)),
}

/** Of a render, or of any paint. */
const wallColour: Detail<string> = {
  tables: [FACADE_COLOURS, TINTS, PAINTS],
  read: (part) => {
    const paint = oneOf(PAINTS).read(part)
    return (
      oneOf(FACADE_COLOURS).read(part) ??
      oneOf(TINTS).read(part) ??
      (paint?.startsWith('#') ? paint : undefined)
    )
  },
}

const { patio: __, ...WINGS } = SHAPES

/** A covering alone, as "slate" in a list; what could be a colour of the walls is not meant. */
const { vegetal: ___, 'bac-acier': ____, ...ROOFINGS } = ROOF_MATERIALS
const COVERINGS = withoutWordsOf(PAINTS, ROOFINGS)

/** Every house has them. */
const { living, kitchen, dining, entry, wc, stairs } = withoutArticles(ROOM_NAMES)
const unsized = { largeness: oneOf(LARGENESS) } // the planner decides it, and the answer names the word

/** Between the wings of an L or a U. */
const inCorner: Detail<true> = {
  tables: [INNER_CORNER],
  read: (part) => {
    const isThere = part.place && !part.place.near && ['middle', 'corner'].includes(part.place.relation)
    return (isThere ?? meant(part, INNER_CORNER)) ? true : undefined
  },
}

/** Where the whole house is to stand: "on the left of the plot", "5 m from the street". */
const stands: Detail<Standing> = {
  ofWhole: true,
  read: ({ place }) => {
    if (!place || place.ofHouse) return undefined
    const { relation, near, corner, distance } = place
    if (near === 'street' && distance) return { front: distance }
    if (near === 'boundary' && distance) return { [isSide(relation) ? relation : 'edge']: distance }
    if (near !== undefined && near !== 'garden') return undefined
    if (relation === 'middle') return {}
    const sides = [relation, corner].filter((side) => side !== undefined && isSide(side))
    return sides.length > 0 ? Object.fromEntries(sides.map((side) => [side, distance ?? true])) : undefined
  },
}

type Standing = NonNullable<ActionOf<'house'>['stands']> & { edge?: number } // of a side that is said beside it
const usual = within({ kitchen, dining, entry, wc, stairs }, unsized)

const ROOM_OF_CAR = 28 // square metres from which a garage is for two
const LARGEST_GARAGE = 45 // in "95 m², garage" they are those of the house

/** "For 4", "for a family of 4 people". */
const people = within(PEOPLE, { count, whom: forSoMany })

const DETAILS = {
  count, // of houses
  area,
  sides: size,
  largeness: oneOf(LARGENESS),
  levels,
  tooTall: oneOf(TOO_TALL), // never looked at: the answer names it
  look: oneOf(LOOKS),
  shape: oneOf(WINGS),
  patio: oneOf({ patio: SHAPES.patio }),
  facade: oneOf(FACADES),
  colour: wallColour,
  covering: oneOf(COVERINGS),
  bedrooms: within(room('bedrooms'), { count, storey, ...unsized }),
  bathrooms: within(room('bathrooms'), { count, storey, ...unsized }),
  suite: orNone(within(room('suite'), { storey })),
  ...{ people, people2: people },
  office: orNone(within(room('office'), { storey })),
  laundry: isThere('laundry'),
  cellar: isThere('cellar'),
  openKitchen: isThere('openKitchen'),
  garage: orNone(
    part('garage', {
      ...{ cars: oneOf<'1' | '2'>(CARS), area, side: place('left', 'right'), attached: ofThe(ATTACHED) },
    }),
  ),
  carport: orNone(part('carport', {})),
  pool: orNone(part('pool', { kind: oneOf(POOL_KINDS), size, behind: place('back'), inCorner })),
  terrace: orNone(
    part('terrace', { area, material: oneOf(DECKS), cover: oneOf(COVERS), behind: place('back'), inCorner }),
  ),
  flatRoof: oneOf(FLAT_ROOFED),
  roof: part('roof', { style: oneOf(ROOFS), material: oneOf(ROOF_MATERIALS) }),
  walls: part('facade', { kind: oneOf(FACADES), colour: wallColour }),
  joinery: part('joinery', {
    behind: place('back'),
    colour: oneOf(JOINERY),
    largeness: oneOf(LARGENESS),
    toFloor: oneOf(FULL_HEIGHT),
  }),
  shutters: orNone(part('shutters', { colour: oneOf(SHUTTERS) })),
  glazing: part('glazing', { largeness: oneOf(LARGENESS), behind: place('back') }),
  services: part('services', {}),
  living: within({ living }, { ...unsized, behind: place('back') }),
  ...{ usual, usual2: usual, usual3: usual, usual4: usual },
  ...{ stands, stands2: stands, stands3: stands },
}

/** Square metres. */
const USUAL = { house: 110, villa: 150 } // the planner takes them by itself
const SMALL = 80
const LARGE = 180
const LESS_IF_SMALL = 25
const LARGEST_SHED = 20

interface RoomsSaid {
  bedrooms: number | undefined
  bathrooms: number | undefined
  office: boolean
  suite: boolean
  levels: 1 | 2 | undefined
}

/** In which the rooms that were named find their place; undefined where the usual one holds them. */
function areaFor(
  { bedrooms = 0, bathrooms = 0, office, suite, levels }: RoomsSaid,
  largeness: keyof typeof LARGENESS | undefined,
  { style, smallest }: HouseKind,
): number | undefined {
  const forSuite = suite ? (levels === 2 ? 30 : 10) : 0
  const needed = 60 + 20 * bedrooms + (office ? 10 : 0) + 20 * Math.max(bathrooms - 2, 0) + forSuite
  if (smallest ?? largeness === 'small') return Math.max(needed - LESS_IF_SMALL, smallest ?? SMALL)
  if (largeness === 'large') return Math.max(needed, LARGE)
  return needed > USUAL[style ?? 'house'] ? needed : undefined
}

/** Absent where nothing was said. */
const isWanted = (said: unknown) => (said === undefined ? undefined : said !== false)

/** "5 m from the street and 3 m from the boundary on the left". */
function standingAt(places: readonly (Standing | undefined)[]) {
  if (places.every((place) => !place)) return undefined
  const { edge, ...sides }: Standing = Object.assign({}, ...places)
  const [side] = STRAIGHT_SIDES.filter((side) => sides[side] === true)
  return edge && side ? { ...sides, [side]: edge } : edge ? null : sides
}

interface HouseKind {
  style?: 'villa'
  look?: keyof typeof LOOKS
  smallest?: number // square metres: it is a small one in any case
  /** Where a house stands, or a place in the garden was said, it is a shed. */
  mayBeShed?: true
}

/** "A family of five" has four bedrooms. */
const bedroomsFor = (people: number) => Math.max(people - 1, 1)

const planned = (kind: HouseKind, impliedBy: readonly (keyof typeof DETAILS)[] = []) =>
  making(
    DETAILS,
    (said, { isFirst, isWhole, areSeveral }) => {
      const { style, look, mayBeShed, smallest } = kind
      const { garage, pool, terrace, roof, walls, shutters } = said
      const last = garage ? garage.area : undefined
      const isOfHouse = last !== undefined && last > LARGEST_GARAGE && !said.area
      const roomy = last === undefined || isOfHouse ? undefined : last < ROOM_OF_CAR ? 1 : 2
      const cars = (garage && oneOrTwo(garage.cars)) || roomy
      if (garage) void garage.attached
      void [said.usual, said.usual2, said.usual3, said.usual4, said.living?.behind, said.largeness]
      void [said.glazing?.behind, said.joinery?.behind] // where the living room has them
      const office = said.office ? said.office.storey : undefined
      const suite = said.suite ? said.suite.storey : undefined
      const storeys = [said.bedrooms?.storey, said.bathrooms?.storey, office, suite]
      const isTall = 'tooTall' in said || storeys.some((storey) => storey) // "the master bedroom downstairs"
      const levels = oneOrTwo(said.levels) ?? (isTall ? 2 : undefined)
      const isBelow = levels === 2 && (said.bedrooms?.storey === 'ground' || suite === 'ground')
      const isGarageLeft = garage ? garage.side?.relation === 'left' : false
      if (pool) void pool.behind // where it lies anyway
      if (terrace) void terrace.behind
      const panes = said.glazing ? (said.glazing.largeness ?? 'large') : said.joinery?.largeness
      const isGlazed = said.joinery?.toFloor !== undefined || panes === 'large'
      const [forThem] = [said.people, said.people2].flatMap((one) => one?.whom ?? one?.count ?? [])
      const bedrooms = said.bedrooms
        ? (said.bedrooms.count ?? 1)
        : forThem === undefined
          ? undefined
          : bedroomsFor(forThem)
      const bathrooms = said.bathrooms && (said.bathrooms.count ?? 1)
      const rooms = { bedrooms, bathrooms, office: Boolean(said.office), suite: Boolean(said.suite), levels }
      const isSized = said.area !== undefined || said.sides !== undefined
      const area =
        (said.area && Math.round(said.area)) ??
        (isOfHouse ? last : isSized ? undefined : areaFor(rooms, said.largeness, kind))
      const isDwelling =
        (area ?? 0) > LARGEST_SHED && (isSized || isOfHouse || (bedrooms ?? bathrooms ?? levels))
      const standing = standingAt([said.stands, said.stands2, said.stands3])
      const isShed = mayBeShed && !isDwelling && (!isFirst || standing || (smallest && !isWhole)) // "for the bowls"
      if (standing === null || isShed) return null
      const isRoundPatio = said.shape !== undefined && said.patio !== undefined
      const isPoolInside = pool ? pool.inCorner : false
      const isTerraceInside = isRoundPatio || (terrace ? terrace.inCorner : false)
      const brief = {
        style: style ?? ('maison' as const),
        area,
        levels,
        look: said.look ?? look,
        shape: said.shape ?? said.patio,
        bedrooms: bedrooms && isBelow ? bedrooms - 1 || undefined : bedrooms, // one more is below
        bathrooms,
        suite: isWanted(said.suite),
        office: isWanted(said.office),
        laundry: isWanted(said.laundry),
        cellar: isWanted(said.cellar),
        openKitchen: isWanted(said.openKitchen),
        garage: isWanted(garage),
        garageCars: cars,
        carport: isWanted(said.carport),
        pool: isWanted(pool),
        ...(pool && { poolKind: pool.kind, poolSize: pool.size }),
        terrace: isWanted(terrace) ?? (isRoundPatio || undefined),
        ...(terrace && {
          terraceArea: terrace.area,
          terraceMaterial: terrace.material,
          terraceCover: terrace.cover,
        }),
        roof: roof?.style ?? said.flatRoof,
        roofMaterial: roof?.material ?? said.covering,
        facade: said.facade ?? walls?.kind,
        facadeColor: said.colour ?? walls?.colour,
        joinery: said.joinery?.colour,
        shutters: shutters === false ? (false as const) : shutters?.colour,
        glazing: isGlazed ? ('large' as const) : panes && ('standard' as const),
      }
      const house: ActionOf<'house'> = {
        type: 'house',
        brief,
        ...(isPoolInside && { pool: 'corner' as const }),
        ...(isTerraceInside && { terrace: 'corner' as const }),
        ...(said.sides && { sides: said.sides }),
        ...(standing && { stands: standing }),
        ...(isGarageLeft && { mirrored: true }),
        ...(isBelow && { bedroomBelow: true }),
        ...(levels === 2 &&
          (said.bathrooms?.storey === 'ground' || suite === 'ground') && { bathroomBelow: true }),
        ...(said.services && { mep: true }),
      }
      return Array.from({ length: areSeveral ? (said.count ?? 2) : 1 }, () => house)
    },
    { allowsRest: true, ...(impliedBy.length > 0 && { impliedBy }) },
  )

/** Houses that are called by their kind. */
const KINDS = {
  annexe: {
    words: {
      fr: 'un studio, studio indépendant, dépendance, mini-maison, tiny house',
      en: 'an annexe, annex, granny flat, tiny house, guest house, guesthouse, in-law suite',
    },
    smallest: 40,
    example: { fr: 'un studio de 45 m²', en: 'an annexe of 45 m²' },
  },
  villa: {
    words: { fr: 'une villa', en: 'a villa' },
    style: 'villa',
    example: { fr: 'une villa de 150 m² avec une piscine', en: 'a 150 m² villa with a pool' },
  },
  longhouse: {
    words: { fr: 'une longère', en: 'a longhouse' },
    look: 'longere',
    example: { fr: 'une longère de 130 m² avec 3 chambres', en: 'a 130 m² longhouse with 3 bedrooms' },
  },
  farmhouse: {
    words: {
      fr: 'une fermette, ferme, corps de ferme, maison de campagne, maison de ferme, grange rénovée, grange aménagée',
      en: 'a farmhouse, country house, barn conversion, converted barn, barndominium',
    },
    look: 'campagne',
    example: { fr: 'une fermette de 130 m² avec 3 chambres', en: 'a 130 m² farmhouse with 3 bedrooms' },
  },
  chalet: {
    words: {
      fr: 'un chalet, chalet en bois, chalet de montagne, chalet savoyard',
      en: 'a chalet, log house, log cabin, ski chalet, alpine chalet, mountain cabin',
    },
    look: 'chalet',
    mayBeShed: true,
    example: { fr: 'un chalet de 90 m² avec 2 chambres', en: 'a 90 m² chalet with 2 bedrooms' },
  },
  cabin: {
    words: { fr: 'une cabane, cabanon', en: 'a cabin, hut' },
    look: 'bois',
    smallest: 40,
    mayBeShed: true,
    example: { fr: 'une cabane de 50 m² avec 1 chambre', en: 'a 50 m² cabin with 1 bedroom' },
  },
} satisfies Record<string, NamedKind>

type NamedKind = HouseKind & Pick<Thing, 'words' | 'example'>

const house = (kind: NamedKind): Thing => ({
  ...{ words: kind.words, isA: 'house', example: kind.example },
  can: { make: planned(kind), paint: FACADE_PAINTED, remove: REMOVED },
})

export const HOUSES: Readonly<Record<string, Thing>> = {
  house: {
    words: { fr: 'une maison, pavillon, logement, demeure', en: 'a house, home, cottage' },
    example: { fr: 'une maison de 120 m² avec 4 chambres', en: 'a 120 m² house with 4 bedrooms' },
    can: {
      make: planned({}, ['bedrooms', 'levels']),
      paint: FACADE_PAINTED,
      remove: REMOVED,
    },
  },
  ...Object.fromEntries(Object.entries<NamedKind>(KINDS).map(([id, kind]) => [id, house(kind)])),
}
