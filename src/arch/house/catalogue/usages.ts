/**
 * What rooms can be used for, and what follows from it wherever houses are planned, built, equipped or
 * measured.
 *
 * A new use has its row in both tables here. What only one algorithm wants to know stands beside that
 * algorithm, in a table that asks for the new use as well.
 */
import type { ROOM_NAME_TABLE } from '../../../i18n/names/tables/rooms'
import { tArchHouse } from '../../houseTexts'

const FLOOR_FINISH_TEXTS = {
  carrelage: 'floorTiles',
  parquet: 'floorParquet',
  beton: 'floorConcrete',
} as const

/** Material ids. */
export type FloorFinish = keyof typeof FLOOR_FINISH_TEXTS

interface Interior {
  name: keyof typeof ROOM_NAME_TABLE // French, given to unnamed rooms
  floor: FloorFinish
  /** Bare: of concrete, with plain walls. An annex is bare too, and doesn't count as living area. */
  comfort: 'heated' | 'unheated' | 'bare' | 'annex'
  /** What is comfortable: square metres, and the shorter side. Null: any size will do. */
  least: { area: number; side: number } | null
}

const INTERIORS = {
  entry: { name: 'Entrée', floor: 'carrelage', comfort: 'heated', least: { area: 2, side: 1.2 } },
  living: { name: 'Séjour', floor: 'parquet', comfort: 'heated', least: { area: 12, side: 2.8 } },
  kitchen: { name: 'Cuisine', floor: 'carrelage', comfort: 'heated', least: { area: 4, side: 1.8 } },
  dining: { name: 'Salle à manger', floor: 'parquet', comfort: 'heated', least: { area: 6, side: 2.2 } },
  bedroom: { name: 'Chambre', floor: 'parquet', comfort: 'heated', least: { area: 7, side: 2.2 } },
  bathroom: { name: 'Salle de bain', floor: 'carrelage', comfort: 'heated', least: { area: 3, side: 1.5 } },
  shower: { name: "Salle d'eau", floor: 'carrelage', comfort: 'heated', least: { area: 2, side: 1.2 } },
  wc: { name: 'WC', floor: 'carrelage', comfort: 'unheated', least: { area: 0.9, side: 0.9 } },
  office: { name: 'Bureau', floor: 'parquet', comfort: 'heated', least: { area: 5, side: 1.8 } },
  laundry: { name: 'Buanderie', floor: 'carrelage', comfort: 'heated', least: { area: 2, side: 1.2 } },
  garage: { name: 'Garage', floor: 'beton', comfort: 'annex', least: null },
  corridor: { name: 'Couloir', floor: 'parquet', comfort: 'heated', least: { area: 0, side: 0.9 } },
  storage: { name: 'Rangement', floor: 'carrelage', comfort: 'unheated', least: null },
  stairs: { name: 'Escalier', floor: 'carrelage', comfort: 'unheated', least: null },
  technical: { name: 'Local technique', floor: 'beton', comfort: 'bare', least: null },
} satisfies Record<string, Interior>

export type RoomUsage = keyof typeof INTERIORS

interface PlaceInHouse {
  /** What they are for. Shaft: there is no water, but a cupboard that takes the pipes of other rooms. */
  pipes: 'bathing' | 'toilet' | 'laundry' | 'cooking' | 'shaft' | 'none'
  windows: 'daylight' | 'small' | 'none' // daylight where people spend their time
  /** Open: it has none towards other open rooms. A closet's is narrow, and its leaf swings outwards. */
  door: 'open' | 'wide' | 'narrow' | 'closet'
  crossed: 'always' | 'often' | 'rarely' | 'never' // by people on their way to other rooms
  /** By day: the taller volume of a stepped flat roof. By night: where accent cladding can go. */
  side: 'day' | 'night' | 'neither'
}

const PLACES = {
  entry: { pipes: 'none', windows: 'small', door: 'wide', crossed: 'always', side: 'day' },
  living: { pipes: 'none', windows: 'daylight', door: 'open', crossed: 'often', side: 'day' },
  kitchen: { pipes: 'cooking', windows: 'daylight', door: 'open', crossed: 'rarely', side: 'day' },
  dining: { pipes: 'none', windows: 'daylight', door: 'open', crossed: 'often', side: 'day' },
  bedroom: { pipes: 'none', windows: 'daylight', door: 'wide', crossed: 'never', side: 'night' },
  bathroom: { pipes: 'bathing', windows: 'small', door: 'wide', crossed: 'never', side: 'night' },
  shower: { pipes: 'bathing', windows: 'small', door: 'wide', crossed: 'never', side: 'night' },
  wc: { pipes: 'toilet', windows: 'small', door: 'closet', crossed: 'never', side: 'night' },
  office: { pipes: 'none', windows: 'daylight', door: 'wide', crossed: 'never', side: 'night' },
  laundry: { pipes: 'laundry', windows: 'small', door: 'wide', crossed: 'never', side: 'neither' },
  garage: { pipes: 'none', windows: 'none', door: 'wide', crossed: 'never', side: 'night' },
  corridor: { pipes: 'none', windows: 'none', door: 'wide', crossed: 'always', side: 'night' },
  storage: { pipes: 'shaft', windows: 'none', door: 'closet', crossed: 'never', side: 'night' },
  stairs: { pipes: 'none', windows: 'small', door: 'wide', crossed: 'rarely', side: 'neither' },
  technical: { pipes: 'shaft', windows: 'none', door: 'narrow', crossed: 'never', side: 'neither' },
} satisfies Record<RoomUsage, PlaceInHouse>

type UsageRecord = Interior & PlaceInHouse
export type Pipes = PlaceInHouse['pipes']

/** The usages with these traits, for a table that has nothing to say of the others. */
export type UsageWith<Traits extends Partial<UsageRecord>> = {
  [U in RoomUsage]: (typeof INTERIORS)[U] & (typeof PLACES)[U] extends Traits ? U : never
}[RoomUsage]

export type WetUsage = UsageWith<{ pipes: Exclude<Pipes, 'shaft' | 'none'> }>

export const ROOM_USAGES = Object.keys(INTERIORS) as RoomUsage[]

export function isRoomUsage(value: unknown): value is RoomUsage {
  return typeof value === 'string' && Object.hasOwn(INTERIORS, value)
}

function byUsage<T>(read: (record: UsageRecord) => T): Readonly<Record<RoomUsage, T>> {
  const rows = ROOM_USAGES.map((usage) => [usage, read({ ...INTERIORS[usage], ...PLACES[usage] })])
  return Object.fromEntries(rows) as Record<RoomUsage, T>
}

export const DEFAULT_ROOM_NAMES = byUsage(({ name }) => name)
export const FLOOR_FINISH_BY_USAGE = byUsage(({ floor }) => floor)
export const LEAST_SIZE_BY_USAGE = byUsage(({ least }) => least)
export const PIPES_BY_USAGE = byUsage(({ pipes }) => pipes)

/** In the current language; a material that is no floor finish is named by its id. */
export function floorFinishName(material: string): string {
  return Object.hasOwn(FLOOR_FINISH_TEXTS, material)
    ? tArchHouse(FLOOR_FINISH_TEXTS[material as FloorFinish])
    : material
}

export function usagesWith(has: (record: UsageRecord) => boolean): ReadonlySet<RoomUsage> {
  const found = byUsage(has)
  return new Set(ROOM_USAGES.filter((usage) => found[usage]))
}

const hasWater = ({ pipes }: UsageRecord) => pipes !== 'none' && pipes !== 'shaft'

/** They count as living area. */
export const HABITABLE_USAGES = usagesWith(({ comfort }) => comfort !== 'annex')
/** Their walls and floors are covered. */
export const FINISHED_USAGES = usagesWith(({ comfort }) => comfort === 'heated' || comfort === 'unheated')
/** Rooms with water: their partitions are moisture-resistant and carry the services. */
export const WET_USAGES = usagesWith(hasWater)
/** Wet all over: tiled all around, and drained through a shaft. Kitchens are neither. */
export const WASHROOM_USAGES = usagesWith((record) => hasWater(record) && record.pipes !== 'cooking')
export const BATHING_USAGES = usagesWith(({ pipes }) => pipes === 'bathing')
export const CUPBOARD_USAGES = usagesWith(({ pipes }) => pipes === 'shaft')
/** People spend their time there and want daylight. */
export const DAYLIGHT_USAGES = usagesWith(({ windows }) => windows === 'daylight')
/** To sit, work and sleep in: fresh air comes in there, and pipes and machines stay out if they can. */
export const MAIN_USAGES = usagesWith(({ windows, pipes }) => windows === 'daylight' && pipes === 'none')
/** Open onto one another when they touch. */
export const OPEN_PLAN_USAGES = usagesWith(({ door }) => door === 'open')
export const CIRCULATION_USAGES = usagesWith(({ crossed }) => crossed === 'always' || crossed === 'often')
/** The taller volume of a stepped flat roof. */
export const DAY_USAGES = usagesWith(({ side }) => side === 'day')
/** Where accent cladding goes when it marks the night side. */
export const NIGHT_ACCENT_USAGES = usagesWith(({ side }) => side === 'night')
