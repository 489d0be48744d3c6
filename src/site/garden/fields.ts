/**
 * The fields of garden actions: their words, and how they are read. Whoever asks for a garden may send anything;
 * a value that fails its rule is as good as absent, and the handler takes its default.
 */
import type { PlanPoint } from '../../geometry/plan/planVectors'

export const GARDEN_ACTION_TYPES = [
  'garden',
  'plant',
  'hedge',
  'lawn',
  'path',
  'fence',
  'bed',
  'pool',
  'terrace',
] as const
export const GARDEN_SIDES = ['front', 'back', 'left', 'right', 'around'] as const
export const GARDEN_STYLE_IDS = [
  'naturel',
  'mediterraneen',
  'contemporain',
  'campagne',
  'tropical',
  'zen',
] as const
export const PATH_MATERIALS = [
  'gravier',
  'dalles',
  'bois',
  'paves',
  'beton',
  'enrobe',
  'pas-japonais',
] as const
/** The decks around pools have them too. */
export const TERRACE_MATERIALS = ['bois', 'pierre', 'carrelage', 'beton', 'gravier'] as const
export const FENCE_STYLES = ['bois', 'grillage', 'metal', 'muret', 'ganivelle', 'composite'] as const
export const HEDGE_SPECIES = ['laurier', 'charmille', 'thuya', 'buis', 'fleurie'] as const
export const POOL_SHAPES = ['rectangle', 'round', 'oval', 'kidney', 'L'] as const
export const BED_KINDS = ['flowers', 'shrubs', 'vegetables'] as const

export type GardenActionType = (typeof GARDEN_ACTION_TYPES)[number]
export type GardenSide = (typeof GARDEN_SIDES)[number]
export type GardenStyleId = (typeof GARDEN_STYLE_IDS)[number]
export type PathMaterial = (typeof PATH_MATERIALS)[number]
export type TerraceMaterial = (typeof TERRACE_MATERIALS)[number]
export type FenceStyle = (typeof FENCE_STYLES)[number]
export type HedgeSpecies = (typeof HEDGE_SPECIES)[number]
export type PoolShape = (typeof POOL_SHAPES)[number]
export type BedKind = (typeof BED_KINDS)[number]

const LARGEST_COORDINATE = 100_000 // of a plot, in metres: beyond it a point is a slip
const MOST_POINTS = 1000
const LONGEST_NAME = 80

export function isGardenActionType(type: string): type is GardenActionType {
  return isGardenChoice(type, GARDEN_ACTION_TYPES)
}

export function isGardenNumber(value: unknown): value is number {
  return typeof value === 'number' && Number.isFinite(value)
}

export function isGardenChoice<Word extends string>(value: unknown, words: readonly Word[]): value is Word {
  return words.includes(value as Word)
}

export function readGardenChoice<Word extends string>(
  value: unknown,
  words: readonly Word[],
): Word | undefined {
  return isGardenChoice(value, words) ? value : undefined
}

/** Undefined when it lies outside the range. */
export function readGardenNumber(value: unknown, min: number, max: number): number | undefined {
  return isGardenNumber(value) && value >= min && value <= max ? value : undefined
}

export function readGardenPoint(value: unknown): PlanPoint | null {
  if (!Array.isArray(value)) return null
  const [x, y] = value as unknown[]
  const isCoordinate = (v: unknown): v is number => isGardenNumber(v) && Math.abs(v) < LARGEST_COORDINATE
  return isCoordinate(x) && isCoordinate(y) ? [x, y] : null
}

/** Null for fewer points than `least`, and when a single one is bad. */
export function readGardenPoints(value: unknown, least: 1 | 2 | 3): PlanPoint[] | null {
  if (!Array.isArray(value) || value.length < least || value.length > MOST_POINTS) return null
  const points = value.map(readGardenPoint)
  return points.every((point) => point !== null) ? points : null
}

/** Two lengths, neither below `least`. */
export function readGardenSize(value: unknown, least: number): [number, number] | undefined {
  const size = readGardenPoint(value)
  return size && Math.min(...size) >= least ? size : undefined
}

export function readGardenSide<Fallback>(value: unknown, fallback: Fallback): GardenSide | Fallback {
  return readGardenChoice(value, GARDEN_SIDES) ?? fallback
}

export const readGardenSides = (value: unknown): GardenSide[] =>
  GARDEN_SIDES.filter((side) => Array.isArray(value) && value.includes(side))

export function readGardenText(value: unknown): string | null {
  return (typeof value === 'string' && value.trim()) || null
}

export function readGardenName(value: unknown): string | undefined {
  return readGardenText(value)?.slice(0, LONGEST_NAME)
}
