/**
 * Plots of every shape and slope with one house or two, built as a user does it with "New house", and a garden around
 * them. The same seed always gives the same plot.
 */
import { planHouse } from '../../../arch/house/planner/planHouse'
import { pick, seededBrief, seededRandom } from '../../../arch/house/testing/briefs'
import { rotationMat4, transformPoint } from '../../../geometry/mat4'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { AXIS_Z, vec3 } from '../../../geometry/vec3'
import { Model } from '../../../model/document/model'
import { runGardenAction } from '../../garden/actions/run'
import { gardenContext, seededRequest, terrainAround } from '../../garden/testing/gardenPlots'
import { buildTerrainModel } from '../../terrain/build'
import { ringAreaAbs } from '../../terrain/lookup'
import { beyondPlotWarning } from '../../terrain/seatText'
import { buildHouseOnSite } from '../buildHouseOnSite'
import { siteNotes } from '../siteNotes'

/** Corners as parts of a square, counter-clockwise. */
const SHAPES = {
  rectangular: '0 0, 1 0, 1 1, 0 1',
  notched: '0 0, 0.35 0, 0.35 0.2, 0.6 0.2, 0.6 0, 1 0, 1 1, 0 1',
  'like an L': '0 0, 1 0, 1 0.55, 0.5 0.55, 0.5 1, 0 1',
  'with cut corners': '0.2 0, 1 0, 1 0.75, 0.7 1, 0 1, 0 0.3',
  'behind others': '0 0.4, 0.4 0.4, 0.4 0, 0.55 0, 0.55 0.4, 1 0.4, 1 1, 0 1',
}
const cornersOf = (text: string) =>
  text.split(', ').map((corner) => corner.split(' ').map(Number) as PlanPoint)
const OUTLINES = Object.values(SHAPES).map(cornersOf)

/** In metres, counter-clockwise from the right corner of the lane's end. */
const LANES = {
  'behind another, with a lane': '12 -25, 16 -25, 16 0, 28 0, 28 30, 0 30, 0 0, 12 0',
  'with a lane along one side': '24.6 -40, 28 -40, 28 30, 0 30, 0 0, 24.6 0',
  'with a slanted lane': '0 -31, 4 -32, 16.5 0, 28 0, 28 30, 0 30, 0 0, 12 0',
  'with a lane round a corner': '-20 -16, -20 -20, 16 -20, 16 0, 28 0, 28 30, 0 30, 0 0, 12 0, 12 -16',
  'with a lane that widens to the street':
    '10 -12, 18 -12, 16.5 -9, 16.5 0, 28 0, 28 32, 0 32, 0 0, 11.9 -0.1, 12 -1, 12 -9',
}
export type LaneForm = keyof typeof LANES
export const LANE_FORMS = Object.keys(LANES) as LaneForm[]

interface HousePlot {
  model: Model
  told: string[] // all that the user read
  street: [PlanPoint, PlanPoint] | null // where it is known
}

export function seededHousePlot(seed: number, lane?: LaneForm): HousePlot {
  const random = seededRandom(seed + 5e6)
  const between = (from: number, to: number) => from + (to - from) * random()
  const shape = lane ? cornersOf(LANES[lane]) : OUTLINES[seed % OUTLINES.length]!
  const area = lane ? ringAreaAbs(shape) : 500 * 5 ** random()
  const stretch = lane ? 1 : Math.sqrt(between(0.6, 1.6))
  const side = Math.sqrt(area / ringAreaAbs(shape))
  const turn = rotationMat4(AXIS_Z, between(0, 2 * Math.PI))
  const ring = shape.map(([u, v]): PlanPoint => {
    const { x, y } = transformPoint(turn, vec3((u - 0.5) * side * stretch, ((v - 0.5) * side) / stretch))
    return [x, y]
  })
  const model = new Model()
  buildTerrainModel(model, terrainAround(ring, between(0, 0.3), between(0, 2 * Math.PI)))
  const count = 1 + (Math.floor(seed / OUTLINES.length) % 2)
  const houses = Array.from({ length: count }, (_, k) => {
    const brief = seededBrief(1000 * k + seed)
    const program = planHouse({ ...brief, area: Math.min(brief.area!, (area * 0.25) / count) })
    return model.transact('house', () => buildHouseOnSite(model, program))
  })
  const context = gardenContext(model)
  const fence = pick(random, [true, false])
  model.transact('garden', () => runGardenAction(context, { ...seededRequest(seed), fence }))
  const notes = houses.flatMap((house) => [
    ...(house.seat?.overflow ? [beyondPlotWarning(house.seat)] : []),
    ...siteNotes(house),
  ])
  return { model, told: [...notes, ...context.notes], street: lane ? [ring[0]!, ring[1]!] : null }
}
