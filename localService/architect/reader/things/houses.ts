/** Whole houses, planned by the application from a brief. */
import {
  area,
  count,
  type Detail,
  type Details,
  oneOf,
  orNone,
  place,
  size,
  within,
} from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import {
  CARS,
  COVERS,
  FACADE_COLOURS,
  FACADES,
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
} from '../words/houses'
import { TERRACE_MATERIALS } from '../words/materials'
import { FULL_HEIGHT } from '../words/openings'
import { REMOVED } from './changes'
import { FACADE_PAINTED } from './houseParts'

/** The row of a table alone, as words for a part of the house. */
const only = <Id extends string>(table: Table<Id>, id: Id): Table => ({ [id]: table[id] })
const room = (id: keyof typeof ROOMS) => only(ROOMS, id)
const part = <Inner extends Details>(id: keyof typeof PARTS, inner: Inner) => within(only(PARTS, id), inner)
const isThere = (id: keyof typeof ROOMS): Detail<object | false> => orNone(within(room(id), {}))
const oneOrTwo = (id: '1' | '2' | undefined): 1 | 2 | undefined => id && (id === '2' ? 2 : 1)
const { gravier: _, ...DECKS } = TERRACE_MATERIALS

const DETAILS = {
  area,
  sides: size,
  largeness: oneOf(LARGENESS),
  levels: oneOf<'1' | '2'>(LEVELS),
  look: oneOf(LOOKS),
  shape: oneOf(SHAPES),
  facade: oneOf(FACADES),
  colour: oneOf(FACADE_COLOURS),
  bedrooms: within(room('bedrooms'), { count }),
  bathrooms: within(room('bathrooms'), { count }),
  suite: isThere('suite'),
  office: isThere('office'),
  laundry: isThere('laundry'),
  cellar: isThere('cellar'),
  openKitchen: isThere('openKitchen'),
  garage: orNone(part('garage', { cars: oneOf<'1' | '2'>(CARS), side: place('left', 'right') })),
  carport: orNone(part('carport', {})),
  pool: orNone(part('pool', { kind: oneOf(POOL_KINDS), size, behind: place('back') })),
  terrace: orNone(
    part('terrace', { area, material: oneOf(DECKS), cover: oneOf(COVERS), behind: place('back') }),
  ),
  roof: part('roof', { style: oneOf(ROOFS), material: oneOf(ROOF_MATERIALS) }),
  walls: part('facade', { kind: oneOf(FACADES), colour: oneOf(FACADE_COLOURS) }),
  joinery: part('joinery', {
    colour: oneOf(JOINERY),
    largeness: oneOf(LARGENESS),
    toFloor: oneOf(FULL_HEIGHT),
  }),
  shutters: orNone(part('shutters', { colour: oneOf(SHUTTERS) })),
  glazing: part('glazing', { largeness: oneOf(LARGENESS) }),
  services: part('services', {}),
}

const USUAL_AREAS = { small: 80, large: 180 } // square metres

/** Absent where nothing was said. */
const isWanted = (said: unknown) => (said === undefined ? undefined : said !== false)

const planned = (style: 'maison' | 'villa', impliedBy: readonly (keyof typeof DETAILS)[] = []) =>
  making(
    DETAILS,
    (said) => {
      const { garage, pool, terrace, roof, walls, shutters } = said
      const cars = garage ? oneOrTwo(garage.cars) : undefined
      const isGarageLeft = garage ? garage.side?.relation === 'left' : false
      if (pool) void pool.behind // where it lies anyway
      if (terrace) void terrace.behind
      const panes = said.glazing ? (said.glazing.largeness ?? 'large') : said.joinery?.largeness
      const isGlazed = said.joinery?.toFloor !== undefined || panes === 'large'
      const usual = said.largeness && USUAL_AREAS[said.largeness]
      const brief = {
        style,
        area: said.area ?? usual,
        levels: oneOrTwo(said.levels),
        look: said.look,
        shape: said.shape,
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
        roof: roof?.style,
        roofMaterial: roof?.material,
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
