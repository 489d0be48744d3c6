import { subtractIntervals } from '../../../geometry/plan/intervals'
import {
  averageXy,
  directionXy,
  distanceToSegmentXy,
  distanceXy,
  dotXy,
  type PlanPoint,
  pointAhead,
  stripOutline,
  subXy,
} from '../../../geometry/plan/planVectors'
import { rectAround } from '../../../geometry/plan/rects'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import { buildPolygonPrism } from '../build/unionPrisms'
import {
  type AccessMaterials,
  FOOTING_DEPTH,
  type GroundHeight,
  lowestGroundUnder,
  type Outline,
} from './accessPlan'
import { buildBeam } from './buildBeam'
import type { FlightPlan, StepsPlan } from './planSteps'

const RAIL_HEIGHT = 0.9
const BAR = 0.045
const POST = 0.04
const LANDING_RAIL = 0.96
const SHORTEST_RAIL = 0.2

/** Landing and treads down into the ground, with rails when the plan asks for them. */
export function buildSteps(
  build: SolidBuilder,
  steps: StepsPlan,
  ground: GroundHeight,
  materials: Pick<AccessMaterials, 'steps' | 'rail'>,
): void {
  const { pad, flight, rail } = steps
  const block = (outline: Outline, top: number) => {
    const lowest = lowestGroundUnder(ground, outline) ?? top - 0.2
    const bottom = Math.min(lowest, top - 0.05) - FOOTING_DEPTH
    buildPolygonPrism(build, outline, [bottom, top, materials.steps])
  }
  if (pad) block(pad.outline, pad.z)
  if (flight) {
    const { start, dir, width, tread, count } = flight
    for (let u = 1; u <= count; u++) {
      block(stripOutline(start, dir, (u - 1) * tread, u * tread, width), treadTop(flight, u))
    }
  }
  if (!rail) return
  if (pad) buildLandingRails(build, pad, steps, materials.rail)
  if (flight) buildFlightRails(build, flight, materials.rail)
}

function treadTop({ zTop, riser }: FlightPlan, u: number): number {
  return zTop - u * riser
}

function post(build: SolidBuilder, at: PlanPoint, z0: number, z1: number, material: string): void {
  build.rectBox(rectAround(at, [POST, POST]), z0, z1, material)
}

/** Rails around the landing, except against the wall and where one leaves it. */
function buildLandingRails(
  build: SolidBuilder,
  { outline, z }: NonNullable<StepsPlan['pad']>,
  { flight, stepOff }: StepsPlan,
  material: string,
): void {
  const centre = averageXy(outline)
  const inside = (p: PlanPoint) => pointAhead(p, directionXy(p, centre), 0.07)
  const exit = flight?.start ?? stepOff
  for (let k = 0; k < 3; k++) {
    const a = outline[k]!
    const b = outline[k + 1]!
    const isExit = exit && distanceToSegmentXy(exit, a, b) < 0.01
    const [from, to] = [inside(a), inside(b)]
    const dir = directionXy(from, to)
    const half = isExit ? (flight?.width ?? distanceXy(b, a)) / 2 : 0
    const middle = isExit ? dotXy(subXy(exit, from), dir) : 0
    for (const [t0, t1] of subtractIntervals([0, distanceXy(to, from)], [[middle - half, middle + half]])) {
      if (t1 - t0 < SHORTEST_RAIL) continue
      const [start, end] = [pointAhead(from, dir, t0), pointAhead(from, dir, t1)]
      const height = z + LANDING_RAIL - 0.005
      buildBeam(build, [...start, height], [...end, height], BAR, BAR, material)
      for (const point of [start, averageXy([start, end]), end])
        post(build, point, z, z + LANDING_RAIL, material)
    }
  }
}

function buildFlightRails(build: SolidBuilder, flight: FlightPlan, material: string): void {
  const { start, dir, width, zTop, riser, tread, count } = flight
  const handrail = (t: number) => zTop + RAIL_HEIGHT - (riser / tread) * t
  const first = 0.08
  const last = Math.max(0.18, count * tread - 0.08)
  const spans = Math.max(2, Math.ceil((last - first) / 1.2 - ROUNDING_SLACK) + 1) - 1
  for (const side of [-1, 1]) {
    const at = (t: number) => pointAhead(start, dir, t, side * (width / 2 - 0.05))
    buildBeam(
      build,
      [...at(first), handrail(first) - BAR],
      [...at(last), handrail(last) - BAR],
      BAR,
      BAR,
      material,
    )
    for (let k = 0; k <= spans; k++) {
      const t = first + ((last - first) * k) / spans
      const step = Math.min(count, Math.max(1, Math.ceil(t / tread - ROUNDING_SLACK)))
      post(build, at(t), treadTop(flight, step), handrail(t) - 0.04, material)
    }
  }
}
