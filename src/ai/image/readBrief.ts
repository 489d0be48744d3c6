/** The wishes that the AI service reads from the picture of a house. Its answer is outside data: each field is checked. */
import { isRecord } from '../../../shared/isRecord'
import { MAX_HOUSE_AREA, MIN_HOUSE_AREA } from '../../arch/house/brief/resolveHouseBrief'
import {
  isHouseLook,
  JOINERY_COLOURS,
  type JoineryColour,
  ROOF_MATERIAL_WORDS,
  type RoofMaterialWord,
  SHUTTER_COLOURS,
  type ShutterColour,
} from '../../arch/house/catalogue/looks'
import { cleanName } from '../../arch/house/program/roomNames'
import type { FacadeKind, HouseBrief } from '../../arch/house/records'
import { clampValue } from '../../geometry/plan/planGrid'

const MAX_NAME = 60

type Reader<T> = (value: unknown) => T | undefined

function oneOf<const T>(...values: readonly T[]): Reader<T> {
  return (value) => values.find((known) => known === value)
}

function numberIn(min: number, max: number): Reader<number> {
  return (value) => (Number.isFinite(value) ? clampValue(value as number, min, max) : undefined)
}

function wholeIn(min: number, max: number): Reader<number> {
  const read = numberIn(min, max)
  return (value) => {
    const number = read(value)
    return number === undefined ? undefined : Math.round(number)
  }
}

const yesOrNo: Reader<boolean> = (value) => (typeof value === 'boolean' ? value : undefined)
const facade = oneOf<FacadeKind>('enduit', 'pierre', 'bois', 'brique', 'beton')
const oneOrTwo = oneOf<number>(1, 2)

/** In the order in which the fields of a brief are kept. */
const READERS: { readonly [Field in keyof HouseBrief]-?: Reader<NonNullable<HouseBrief[Field]>> } = {
  style: oneOf('maison', 'villa', 'moderne', 'traditionnelle'),
  look: (value) => (isHouseLook(value) ? value : undefined),
  area: wholeIn(MIN_HOUSE_AREA, MAX_HOUSE_AREA),
  bedrooms: wholeIn(1, 8),
  bathrooms: wholeIn(1, 4),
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
  roof: oneOf('gable', 'hip', 'flat', 'shed'),
  garageCars: oneOrTwo,
  poolKind: oneOf('classic', 'infinity', 'lap'),
  poolSize: (value) => {
    if (!Array.isArray(value) || value.length !== 2) return undefined
    const [length, width] = [numberIn(2, 25)(value[0]), numberIn(1.5, 12)(value[1])]
    return length === undefined || width === undefined ? undefined : [length, width]
  },
  terraceMaterial: oneOf('bois', 'pierre', 'carrelage', 'beton'),
  terraceArea: numberIn(5, 200),
  terraceCover: oneOf('covered', 'pergola'),
  roofMaterial: oneOf(...(Object.keys(ROOF_MATERIAL_WORDS) as RoofMaterialWord[])),
  facade,
  facadeColor: (value) =>
    typeof value === 'string' && /^(?:#[0-9a-f]{6}|[a-z-]{3,24})$/i.test(value)
      ? value.toLowerCase()
      : undefined,
  accent: facade,
  joinery: oneOf(...(Object.keys(JOINERY_COLOURS) as JoineryColour[])),
  shutters: oneOf(...(Object.keys(SHUTTER_COLOURS) as ShutterColour[])),
  shape: oneOf('rectangle', 'L', 'U', 'T', 'patio'),
  glazing: oneOf('standard', 'large'),
  name: (value) => cleanName(value).slice(0, MAX_NAME) || undefined,
}

/** Null when no field can be used. What a field may not hold is left out, never replaced. */
export function sanitizeImageBrief(value: unknown): HouseBrief | null {
  if (!isRecord(value)) return null
  const fields = Object.entries(READERS)
    .map(([field, read]) => [field, read(value[field])] as const)
    .filter(([, read]) => read !== undefined)
  return fields.length > 0 ? Object.fromEntries(fields) : null
}
