/** The wishes for a house in an action of the AI service, read by their row in the table of actions. */
import type { ValuesOf } from '../../../shared/actions/fields'
import type { BRIEF } from '../../../shared/actions/house'
import type { ActionOf } from '../../../shared/actions/table'
import { briefOfProgram } from '../../arch/house/brief/briefOfProgram'
import { habitableArea } from '../../arch/house/layout/habitableArea'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { isCatalogMaterial } from '../../arch/house/program/materialId'
import type { HouseBrief, HouseProgram } from '../../arch/house/records'
import { colorFromText } from '../../model/materials/colorSearch'

export type HouseAction = ActionOf<'house'>

const COLOUR_WORDS = /^(?:#[0-9a-f]{6}|[a-z]+(?:-[a-z]+){0,3})$/i

/** Nothing in it is undefined: what wasn't read is left out. */
export function sanitizeActionBrief({ facadeColor, ...wishes }: ValuesOf<typeof BRIEF>): HouseBrief {
  const isColour = facadeColor !== undefined && COLOUR_WORDS.test(facadeColor)
  return { ...wishes, ...(isColour && { facadeColor: facadeColor.toLowerCase() }) } as HouseBrief
}

/** What is described is wanted: an infinity pool is a pool. */
const DESCRIBED_BY = [
  { thing: 'pool', by: ['poolKind', 'poolSize'] },
  { thing: 'garage', by: ['garageCars'] },
  { thing: 'terrace', by: ['terraceArea', 'terraceMaterial', 'terraceCover'] },
] as const satisfies readonly { thing: keyof HouseBrief; by: readonly (keyof HouseBrief)[] }[]

/** What is asked for, and what the house before it had: a change to one thing `keeps` the others. */
export function wishesOf(
  { brief, keeps, pool, terrace }: HouseAction,
  before: HouseProgram | null = null,
): HouseBrief {
  const all = keeps && before ? wishesFor(before) : {}
  const { look, roof: _, glazing: __, ...rooms } = all
  const isOther = brief?.look !== undefined && brief.look !== look // it brings its own roof and windows
  const { poolSize, ...others } = isOther ? rooms : all
  const { poolKind = others.poolKind } = brief ?? {}
  const isAsLong = (poolKind === 'lap') === (others.poolKind === 'lap') // a lap pool is long and narrow
  const kept: HouseBrief = { ...others, ...(poolSize && isAsLong && { poolSize }) }
  const asked = sanitizeActionBrief(brief ?? {})
  const described = DESCRIBED_BY.filter(
    ({ thing, by }) =>
      by.some((field) => brief?.[field] !== undefined) &&
      !(thing === 'garage' && (asked.carport ?? kept.carport)), // it is for two cars
  )
  const { facadeColor } = asked
  return {
    ...kept,
    ...Object.fromEntries(described.map(({ thing }) => [thing, true])),
    ...(pool && { pool: true }),
    ...(terrace && { terrace: true }),
    ...asked,
    ...(facadeColor && { facadeColor: renderOf(facadeColor) }),
  }
}

const AREA_STEP = 5 // square metres: a house that is planned again and again keeps its size

const wishesFor = (house: HouseProgram): HouseBrief => ({
  ...briefOfProgram(house),
  area: Math.round(habitableArea(layoutHouse(house)) / AREA_STEP) * AREA_STEP,
})

/** The code of a render tint, or "#rrggbb" for the other colours that have a name. */
function renderOf(colour: string): string {
  const code = colour.replace(/^enduit-/, '')
  if (isCatalogMaterial(`enduit-${code}`)) return code
  return colorFromText(code.replaceAll('-', ' '))?.hex ?? code
}
