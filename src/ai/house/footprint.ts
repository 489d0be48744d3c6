/**
 * The shape of a house on its ground. The planner only leans towards the one in the brief, and a garage bends a
 * straight house too: so the finished footprint decides which plan is taken, and what the user is told.
 */
import { resolveHouseBrief } from '../../arch/house/brief/resolveHouseBrief'
import { planHouse } from '../../arch/house/planner/planHouse'
import type { HouseBrief, HouseProgram, HouseShape, ProgramRoom } from '../../arch/house/records'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { crossXy, subXy } from '../../geometry/plan/planVectors'
import { unionPolygonOutlines } from '../../geometry/plan/unionOutlines'

export type Footprint = Exclude<HouseShape, 'patio'> | 'other'

/** Which plans may come out in a shape, the best first. */
const LEANINGS: Readonly<Record<HouseShape, readonly HouseShape[]>> = {
  rectangle: ['rectangle'],
  L: ['L', 'rectangle', 'T'],
  T: ['T'],
  U: ['U'],
  patio: ['patio', 'U'],
}

/** A little more or less room may bend a plan that stays straight otherwise. */
const SHARES_OF_AREA = [1, 1.05, 0.95]

/** Without a plan in the wanted shape, the one that the planner prefers. */
export function planInShape(brief: HouseBrief): HouseProgram {
  const preferred = planHouse(brief)
  const { shape } = brief
  if (!shape || hasShape(preferred, shape)) return preferred
  const { area } = resolveHouseBrief(brief)
  const rooms = countRooms(preferred)
  for (const share of SHARES_OF_AREA) {
    for (const leaning of LEANINGS[shape]) {
      const plan = planHouse({ ...brief, shape: leaning, area: area * share })
      if (hasShape(plan, shape) && countRooms(plan) === rooms) return plan
    }
  }
  return preferred
}

/** Storeys, bedrooms and bathrooms: none is given up for a shape. */
const countRooms = ({ levels }: HouseProgram) =>
  levels
    .map(({ rooms }) => rooms.filter(({ usage }) => /^(?:bedroom|bathroom|shower)$/.test(usage)).length)
    .join()

const hasShape = (program: HouseProgram, shape: HouseShape) =>
  footprintOf(program, shape) === asFootprint(shape)

/** A house round a court is a U. */
export const asFootprint = (shape: HouseShape): Footprint => (shape === 'patio' ? 'U' : shape)

/** With its garage, which may stand beside a rectangle or a U. */
export function footprintOf({ levels: [ground] }: HouseProgram, wanted: HouseShape): Footprint {
  const rooms = ground?.rooms ?? []
  const dwelling = wanted === 'L' || wanted === 'T' ? rooms : rooms.filter(({ usage }) => usage !== 'garage')
  return shapeOf(dwelling)
}

/** By the outer corners between one inner corner and the next: an L has five, a U none and six, a T two and four. */
const CORNERS: Readonly<Record<string, Footprint>> = { '4': 'rectangle', '5': 'L', '0,6': 'U', '2,4': 'T' }

function shapeOf(rooms: readonly ProgramRoom[]): Footprint {
  const loops = unionPolygonOutlines(rooms.map(({ rect }) => rectPolygon(rect)))
  const [loop = []] = loops
  const turns = loop.map((corner, i) => {
    const [before, after] = [loop.at(i - 1)!, loop[(i + 1) % loop.length]!]
    return crossXy(subXy(corner, before), subXy(after, corner)) > 0 ? 'o' : 'i'
  })
  const first = turns.indexOf('i') + 1
  const runs = [...turns.slice(first), ...turns.slice(0, first)].join('').split('i')
  const outer = runs.slice(0, first > 0 ? -1 : undefined).map(({ length }) => length)
  return (loops.length === 1 && CORNERS[outer.toSorted().join()]) || 'other'
}
