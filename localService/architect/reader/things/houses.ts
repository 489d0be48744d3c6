/** Whole houses, planned by the application from a brief. */
import {
  area,
  count,
  type Detail,
  type Details,
  ofThe,
  oneOf,
  orNone,
  place,
  size,
  within,
} from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { withoutArticles } from '../language/names'
import { type Table, withoutWordsOf } from '../language/tables'
import {
  ATTACHED,
  CARS,
  COVERS,
  FACADE_COLOURS,
  FACADES,
  FLAT_ROOFED,
  JOINERY,
  LARGENESS,
  LEVELS,
  LOOKS,
  PARTS,
  POOL_KINDS,
  ROOF_MATERIALS,
  ROOFS,
  ROOMS,
  SHAPES,
  SHUTTERS,
  TINTS,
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
const above = ofThe({ upper: STOREYS.upper }) // where the planner puts bedrooms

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
const usual = within({ living, kitchen, dining, entry, wc, stairs }, unsized)

const ROOM_OF_CAR = 28 // square metres from which a garage is for two
const LARGEST_GARAGE = 45 // in "95 m², garage" they are those of the house

const DETAILS = {
  area,
  sides: size,
  largeness: oneOf(LARGENESS),
  levels,
  look: oneOf(LOOKS),
  shape: oneOf(WINGS),
  patio: oneOf({ patio: SHAPES.patio }),
  facade: oneOf(FACADES),
  colour: wallColour,
  covering: oneOf(COVERINGS),
  bedrooms: within(room('bedrooms'), { count, storey: above, ...unsized }),
  bathrooms: within(room('bathrooms'), { count, storey, ...unsized }),
  suite: isThere('suite'),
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
  pool: orNone(part('pool', { kind: oneOf(POOL_KINDS), size, behind: place('back') })),
  terrace: orNone(
    part('terrace', { area, material: oneOf(DECKS), cover: oneOf(COVERS), behind: place('back') }),
  ),
  flatRoof: oneOf(FLAT_ROOFED),
  roof: part('roof', { style: oneOf(ROOFS), material: oneOf(ROOF_MATERIALS) }),
  walls: part('facade', { kind: oneOf(FACADES), colour: wallColour }),
  joinery: part('joinery', {
    colour: oneOf(JOINERY),
    largeness: oneOf(LARGENESS),
    toFloor: oneOf(FULL_HEIGHT),
  }),
  shutters: orNone(part('shutters', { colour: oneOf(SHUTTERS) })),
  glazing: part('glazing', { largeness: oneOf(LARGENESS) }),
  services: part('services', {}),
  ...{ usual, usual2: usual, usual3: usual, usual4: usual },
}

const USUAL_AREAS = { small: 80, large: 180 } // square metres

/** Absent where nothing was said. */
const isWanted = (said: unknown) => (said === undefined ? undefined : said !== false)

const planned = (style: 'maison' | 'villa', impliedBy: readonly (keyof typeof DETAILS)[] = []) =>
  making(
    DETAILS,
    (said) => {
      const { garage, pool, terrace, roof, walls, shutters } = said
      const last = garage ? garage.area : undefined
      const isOfHouse = last !== undefined && last > LARGEST_GARAGE && !said.area
      const roomy = last === undefined || isOfHouse ? undefined : last < ROOM_OF_CAR ? 1 : 2
      const cars = (garage && oneOrTwo(garage.cars)) || roomy
      if (garage) void garage.attached
      void [said.usual, said.usual2, said.usual3, said.usual4]
      const office = said.office ? said.office.storey : undefined
      const isTall = [said.bedrooms?.storey, said.bathrooms?.storey, office].includes('upper')
      const isGarageLeft = garage ? garage.side?.relation === 'left' : false
      if (pool) void pool.behind // where it lies anyway
      if (terrace) void terrace.behind
      const panes = said.glazing ? (said.glazing.largeness ?? 'large') : said.joinery?.largeness
      const isGlazed = said.joinery?.toFloor !== undefined || panes === 'large'
      const usual = said.largeness && USUAL_AREAS[said.largeness]
      const brief = {
        style,
        area: said.area ?? (isOfHouse ? last : said.sides ? undefined : usual),
        levels: oneOrTwo(said.levels) ?? (isTall ? 2 : undefined),
        look: said.look,
        shape: said.shape ?? said.patio,
        bedrooms: said.bedrooms && (said.bedrooms.count ?? 1),
        bathrooms: said.bathrooms && (said.bathrooms.count ?? 1),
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
        terrace: isWanted(terrace),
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
      return [
        {
          type: 'house',
          brief,
          ...(said.sides && { sides: said.sides }),
          ...(isGarageLeft && { mirrored: true }),
          ...(isTall && said.bathrooms?.storey === 'ground' && { bathroomBelow: true }),
          ...(office === 'upper' && { officeAbove: true }),
          ...(said.services && { mep: true }),
        },
      ]
    },
    { allowsRest: true, ...(impliedBy.length > 0 && { impliedBy }) },
  )

export const HOUSES = {
  house: {
    words: { fr: 'une maison, pavillon, logement, demeure', en: 'a house, home, cottage' },
    example: { fr: 'une maison de 120 m² avec 4 chambres', en: 'a 120 m² house with 4 bedrooms' },
    can: {
      make: planned('maison', ['area', 'bedrooms', 'levels']),
      paint: FACADE_PAINTED,
      remove: REMOVED,
    },
  },
  villa: {
    words: { fr: 'une villa', en: 'a villa' },
    isA: 'house',
    example: { fr: 'une villa de 150 m² avec une piscine', en: 'a 150 m² villa with a pool' },
    can: { make: planned('villa'), paint: FACADE_PAINTED },
  },
} satisfies Record<string, Thing>
