/** What a room can be used for, and what follows from it. */
import { tArchHouse } from '../../houseTexts'

interface UsageRecord {
  name: string // French, given to unnamed rooms
  floor: FloorFinish
}

const FLOOR_FINISH_TEXTS = {
  carrelage: 'floorTiles',
  parquet: 'floorParquet',
  beton: 'floorConcrete',
} as const

/** Material ids. */
export type FloorFinish = keyof typeof FLOOR_FINISH_TEXTS

const USAGES = {
  entry: { name: 'Entrée', floor: 'carrelage' },
  living: { name: 'Séjour', floor: 'parquet' },
  kitchen: { name: 'Cuisine', floor: 'carrelage' },
  dining: { name: 'Salle à manger', floor: 'parquet' },
  bedroom: { name: 'Chambre', floor: 'parquet' },
  bathroom: { name: 'Salle de bain', floor: 'carrelage' },
  shower: { name: "Salle d'eau", floor: 'carrelage' },
  wc: { name: 'WC', floor: 'carrelage' },
  office: { name: 'Bureau', floor: 'parquet' },
  laundry: { name: 'Buanderie', floor: 'carrelage' },
  garage: { name: 'Garage', floor: 'beton' },
  corridor: { name: 'Couloir', floor: 'parquet' },
  storage: { name: 'Rangement', floor: 'carrelage' },
  stairs: { name: 'Escalier', floor: 'carrelage' },
  technical: { name: 'Local technique', floor: 'beton' },
} satisfies Record<string, UsageRecord>

export type RoomUsage = keyof typeof USAGES

export const ROOM_USAGES = Object.keys(USAGES) as RoomUsage[]

export function isRoomUsage(value: unknown): value is RoomUsage {
  return typeof value === 'string' && Object.hasOwn(USAGES, value)
}

function byUsage<T>(read: (record: UsageRecord) => T): Readonly<Record<RoomUsage, T>> {
  return Object.fromEntries(ROOM_USAGES.map((usage) => [usage, read(USAGES[usage])])) as Record<RoomUsage, T>
}

export const DEFAULT_ROOM_NAMES = byUsage((record) => record.name)
export const FLOOR_FINISH_BY_USAGE = byUsage((record) => record.floor)

/** In the current language; a material that is no floor finish is named by its id. */
export function floorFinishName(material: string): string {
  return Object.hasOwn(FLOOR_FINISH_TEXTS, material)
    ? tArchHouse(FLOOR_FINISH_TEXTS[material as FloorFinish])
    : material
}

function usages(...list: RoomUsage[]): ReadonlySet<RoomUsage> {
  return new Set(list)
}

/** Rooms with water: their partitions are moisture-resistant and carry the services. */
export const WET_USAGES = usages('bathroom', 'shower', 'wc', 'laundry', 'kitchen')
/** People spend their time there and want daylight. */
export const DAYLIGHT_USAGES = usages('living', 'dining', 'kitchen', 'bedroom', 'office')
/** Open onto one another when they touch. */
export const OPEN_PLAN_USAGES = usages('living', 'dining', 'kitchen')
export const CIRCULATION_USAGES = usages('corridor', 'entry', 'living', 'dining')
/** The taller volume of a stepped flat roof. */
export const DAY_USAGES = usages('living', 'dining', 'kitchen', 'entry')
/** Where accent cladding goes when it marks the night side. */
export const NIGHT_ACCENT_USAGES = usages(
  'bedroom',
  'shower',
  'bathroom',
  'wc',
  'office',
  'storage',
  'corridor',
  'garage',
)
