/** The wishes for a house in an action of the AI service. They are outside data: each field is checked. */
import { isRecord } from '../../../shared/isRecord'
import {
  isHouseLook,
  JOINERY_COLOURS,
  type JoineryColour,
  ROOF_MATERIAL_WORDS,
  type RoofMaterialWord,
  SHUTTER_COLOURS,
  type ShutterColour,
} from '../../arch/house/catalogue/looks'
import type { FacadeKind, HouseBrief } from '../../arch/house/records'
import type { PlanRect } from '../../geometry/plan/rects'
import { ACTION_COORD_LIMIT, isFiniteNumber } from '../actions/fields'
import type { AiAction } from '../actions/types'

/** What a field may hold; undefined for anything else. */
export type Reader<T> = (value: unknown) => T | undefined

export type BriefReaders<Fields extends object> = {
  readonly [Field in keyof Fields]-?: Reader<NonNullable<Fields[Field]>>
}

export function oneOf<const T>(...values: readonly T[]): Reader<T> {
  return (value) => values.find((known) => known === value)
}

const wordsOf = <Word extends string>(table: Readonly<Record<Word, unknown>>) =>
  oneOf(...(Object.keys(table) as Word[]))
const yesOrNo: Reader<boolean> = (value) => (typeof value === 'boolean' ? value : undefined)
const facade = oneOf<FacadeKind>('enduit', 'pierre', 'bois', 'brique', 'beton')
const oneOrTwo = oneOf<number>(1, 2)

export const readRoofStyle = oneOf('gable', 'hip', 'flat', 'shed')

type Measured = 'name' | 'area' | 'bedrooms' | 'bathrooms' | 'poolSize' | 'terraceArea' | 'facadeColor'

/** The fields with a fixed choice: every brief of the service shares them, whatever it was read from. */
export const BRIEF_CHOICES: BriefReaders<Omit<HouseBrief, Measured>> = {
  style: oneOf('maison', 'villa', 'moderne', 'traditionnelle'),
  look: (value) => (isHouseLook(value) ? value : undefined),
  levels: oneOrTwo,
  garage: yesOrNo,
  pool: yesOrNo,
  terrace: yesOrNo,
  office: yesOrNo,
  attic: yesOrNo,
  suite: yesOrNo,
  cellar: yesOrNo,
  laundry: yesOrNo,
  openKitchen: yesOrNo,
  carport: yesOrNo,
  roof: readRoofStyle,
  garageCars: oneOrTwo,
  poolKind: oneOf('classic', 'infinity', 'lap'),
  terraceMaterial: oneOf('bois', 'pierre', 'carrelage', 'beton'),
  terraceCover: oneOf('covered', 'pergola'),
  roofMaterial: wordsOf<RoofMaterialWord>(ROOF_MATERIAL_WORDS),
  facade,
  accent: facade,
  joinery: wordsOf<JoineryColour>(JOINERY_COLOURS),
  shutters: oneOf<ShutterColour | false>(false, ...(Object.keys(SHUTTER_COLOURS) as ShutterColour[])),
  shape: oneOf('rectangle', 'L', 'U', 'T', 'patio'),
  glazing: oneOf('standard', 'large'),
}

/** Without the fields that fail their rule, and without those that have none. */
export function readBriefFields<Fields extends object>(
  readers: BriefReaders<Fields>,
  input: Readonly<Record<string, unknown>>,
): Partial<Fields> {
  const read = Object.entries<Reader<unknown>>(readers).map(([field, reader]) => [
    field,
    reader(input[field]),
  ])
  return Object.fromEntries(read.filter(([, value]) => value !== undefined))
}

/** The service may tell these too. No plan depends on them yet. */
interface ActionBrief extends HouseBrief {
  standing?: 'eco' | 'standard' | 'luxe'
  budget?: number
}

const LONGEST_NAME = 60
const COLOUR_WORDS = /^(?:#[0-9a-f]{6}|[a-z]+(?:-[a-z]+){0,3})$/i

const numberIf =
  (isSound: (value: number) => boolean): Reader<number> =>
  (value) =>
    isFiniteNumber(value) && isSound(value) ? value : undefined
const anyNumber = numberIf(() => true) // the planner brings it within its bounds, and says so

const ACTION_READERS: BriefReaders<ActionBrief> = {
  ...BRIEF_CHOICES,
  name: (value) => (typeof value === 'string' && value.trim().slice(0, LONGEST_NAME)) || undefined,
  area: anyNumber,
  bedrooms: anyNumber,
  bathrooms: anyNumber,
  poolSize(value) {
    const [length, width]: unknown[] = Array.isArray(value) && value.length === 2 ? value : []
    const isSound = (side: unknown): side is number => isFiniteNumber(side) && side >= 1.5 && side <= 30
    return isSound(length) && isSound(width) ? [length, width] : undefined
  },
  terraceArea: numberIf((area) => area >= 4 && area <= 400),
  facadeColor: (value) =>
    typeof value === 'string' && COLOUR_WORDS.test(value) ? value.toLowerCase() : undefined,
  standing: oneOf('eco', 'standard', 'luxe'),
  budget: numberIf((budget) => budget > 0),
}

export function sanitizeActionBrief(brief: unknown): HouseBrief {
  return isRecord(brief) ? readBriefFields(ACTION_READERS, brief) : {}
}

/** What is asked for, and what the house before it had: a change to one thing `keeps` the others. */
export const wishesOf = ({ brief, keeps }: AiAction): HouseBrief => ({
  ...sanitizeActionBrief(keeps),
  ...sanitizeActionBrief(brief),
})

/** [x0, y0, x1, y1] in the house's own frame. */
export function briefRect(value: unknown): PlanRect | undefined {
  const isCoordinate = (entry: unknown) => isFiniteNumber(entry) && Math.abs(entry) < ACTION_COORD_LIMIT
  return Array.isArray(value) && value.length === 4 && value.every(isCoordinate)
    ? (value as PlanRect)
    : undefined
}
