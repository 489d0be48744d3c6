/**
 * The staircases that leave a level upwards, with their landings and handrails.
 *
 * Flights are solid down to the floor, except where a staircase hangs in the void of the one below.
 */

import { round4 } from '../../../geometry/plan/planGrid'
import { type PlanPoint, pointAhead } from '../../../geometry/plan/planVectors'
import { type PlanRect, rectAround } from '../../../geometry/plan/rects'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import { vec3 } from '../../../geometry/vec3'
import { writePartMeta } from '../../../model/document/partMeta'
import { createStairs, flightTransform } from '../../../model/primitives/stairs'
import { createPart } from '../../../model/solids/createPart'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import { buildBar } from '../access/buildBeam'
import { stairVoids } from '../layout/levels'
import { footOf } from '../layout/stairShapes'
import { STAIR_SLAB_THICKNESS } from '../layout/stairs'
import type { PlanStair, StairFlight } from '../records'
import { addStructurePart, type LevelBuildContext } from './context'

const RAIL_HEIGHT = 0.9
const RAIL_INSET = 0.04
const RAIL_SIZE = 0.05
const BALUSTER = [0.024, 0.024] as const
const BALUSTER_SPACING = 0.12
/** A flight this far from a wall needs a rail on that side. */
const FREE_SIDE = 0.05

export function buildStairs(context: LevelBuildContext): void {
  for (const stair of context.level.stairsUp) buildStaircase(context, stair)
}

function buildStaircase(context: LevelBuildContext, stair: PlanStair): void {
  const { model, level, parent } = context
  const { name } = level.rooms[stair.lower]!
  const hangs = stairVoids(level).has(stair.lower) // it has no floor to stand on
  const called = name === 'Escalier' ? name : `Escalier ${name}`.trim()
  const { def } = addStructurePart(model, parent, called, 'beton', {
    type: 'stair',
    rise: stair.rise,
    headroom: stair.headroom,
    steps: stair.flights.reduce((sum, flight) => sum + flight.steps, 0),
  })
  stair.flights.forEach((flight, i) => {
    const { foot, d } = footOf(flight)
    const options = {
      origin: vec3(...pointAhead(foot, d, 0, -flight.width / 2), round4(level.z + flight.base)),
      direction: flight.dir,
      width: flight.width,
      rise: flight.steps * flight.riser,
      steps: flight.steps,
      run: flight.run,
      material: 'beton',
      name: stair.flights.length > 1 ? `Volée ${i + 1}` : 'Volée',
    }
    if (hangs) buildHangingFlight(context, def.id, options)
    else createStairs(model, def.id, options)
  })
  buildLandings(context, def.id, stair, hangs)
  buildHandrail(context, def.id, stair)
}

type FlightOptions = Parameters<typeof createStairs>[2] & { name: string; steps: number; run: number }

/** Steps on a sloping slab. */
function buildHangingFlight({ model }: LevelBuildContext, stairId: string, flight: FlightOptions): void {
  const { origin, direction, width, rise, steps, run, name, material } = flight
  const riser = rise / steps
  const { build } = createPart(model, stairId, {
    name,
    material,
    transform: flightTransform(origin, direction),
    meta: { type: 'stairs', steps, riser, run },
  })
  const reach = steps * run
  const profile = [vec3(reach, 0, rise - STAIR_SLAB_THICKNESS), vec3(reach, 0, rise)]
  for (let k = steps - 1; k >= 0; k--) {
    profile.push(vec3(k * run, 0, (k + 1) * riser))
    if (k > 0) profile.push(vec3(k * run, 0, k * riser))
  }
  profile.push(vec3(0, 0, -STAIR_SLAB_THICKNESS))
  const across = profile.map(({ x, z }) => vec3(x, width, z))
  build.face(profile, { outward: vec3(0, -1, 0) })
  build.face(across, { outward: vec3(0, 1, 0) })
  profile.forEach((p, i) => {
    const next = (i + 1) % profile.length
    const q = profile[next]!
    // The profile runs counter-clockwise in x and z.
    build.face([p, q, across[next]!, across[i]!], { outward: vec3(q.z - p.z, 0, p.x - q.x) })
  })
}

function buildLandings(
  { model, level }: LevelBuildContext,
  stairId: string,
  { blocks, flights, arrival, rise }: PlanStair,
  hangs: boolean,
): void {
  const isUnderFlight = ({ rect }: (typeof blocks)[number]) => flights.some((flight) => flight.rect === rect)
  const built = hangs ? blocks.filter((block) => !isUnderFlight(block)) : blocks
  if (built.length + arrival.length === 0) return
  const { build } = createPart(model, stairId, {
    name: 'Palier',
    material: 'beton',
    meta: { type: 'stair-landing' },
  })
  for (const { rect, height } of built) {
    const foot = hangs ? height - STAIR_SLAB_THICKNESS : 0
    build.rectBox(rect, round4(level.z + foot), round4(level.z + height))
  }
  for (const rect of arrival) {
    build.rectBox(rect, round4(level.z + rise - STAIR_SLAB_THICKNESS), round4(level.z + rise))
  }
}

function buildHandrail({ model, level }: LevelBuildContext, stairId: string, stair: PlanStair): void {
  const meta = { type: 'railing', height: RAIL_HEIGHT, length: 0 }
  const { def, build } = createPart(model, stairId, { name: 'Main courante', material: 'bois-chene', meta })
  const { interior } = level.rooms[stair.lower]!
  let length = 0
  for (const flight of stair.flights) {
    const free = openSides(flight, interior)
    const sides = free.length > 0 ? free : [RIGHT]
    for (const side of sides) buildRail(build, flight, round4(level.z + flight.base), side, free.length > 0)
    length += sides.length * Math.hypot(flight.run, flight.riser) * (flight.steps - 1)
  }
  if (stair.guard) {
    const floor = round4(level.z + stair.rise)
    length += buildGuard(build, stair.guard, floor)
  }
  writePartMeta(model, def.id, { ...meta, length: round4(length) })
}

/** A level rail along the line; gives its length. */
function buildGuard(build: SolidBuilder, [x0, y0, x1, y1]: PlanRect, floor: number): number {
  const length = Math.hypot(x1 - x0, y1 - y0)
  const top = floor + RAIL_HEIGHT
  buildBar(build, [x0, y0, top], [x1, y1, top], RAIL_SIZE)
  const gaps = Math.ceil(length / BALUSTER_SPACING)
  for (let i = 0; i <= gaps; i++) {
    const at: PlanPoint = [x0 + ((x1 - x0) * i) / gaps, y0 + ((y1 - y0) * i) / gaps]
    build.rectBox(rectAround(at, BALUSTER), floor, top - RAIL_SIZE / 2)
  }
  return length
}

const [LEFT, RIGHT] = [1, -1] // going up

/** Handrails run along the open sides of a flight; between two walls there is one, on the right. */
function openSides(flight: StairFlight, interior: PlanRect): number[] {
  const { foot, d } = footOf(flight)
  const across = d[0] === 0 ? 0 : 1
  return [LEFT, RIGHT].filter((side) => {
    const edge = pointAhead(foot, d, 0, (side * flight.width) / 2)[across]
    return [interior[across], interior[across + 2]!].every(
      (wall) => Math.abs(edge - wall) > FREE_SIDE + ROUNDING_SLACK,
    )
  })
}

/** A rail over the nosings, on balusters where the side is open. */
function buildRail(
  build: SolidBuilder,
  flight: StairFlight,
  floor: number,
  side: number,
  open: boolean,
): void {
  const { steps, riser, run, width } = flight
  const { foot, d } = footOf(flight)
  const at = (t: number) => pointAhead(foot, d, t, side * (width / 2 - RAIL_INSET))
  const first = 0.05
  const last = first + (steps - 1) * run
  const height = (t: number) => floor + riser + RAIL_HEIGHT + ((t - first) * riser) / run
  buildBar(build, [...at(first), height(first)], [...at(last), height(last)], RAIL_SIZE)
  if (!open) return
  for (let t = run / 4; t <= last + ROUNDING_SLACK; t += run / 2) {
    const tread = floor + (Math.floor(t / run) + 1) * riser
    build.rectBox(rectAround(at(t), BALUSTER), tread, height(t) - RAIL_SIZE / 2)
  }
}
