/**
 * The staircases that leave a level upwards, with their landings and handrails.
 *
 * Flights are solid down to the floor, except where a staircase hangs in the void of the one below.
 */
import { writePartMeta } from '../../../model/document/partMeta'
import { multiplyMat4, rotationMat4, translationMat4 } from '../../../model/geometry/mat4'
import { AXIS_Z, vec3 } from '../../../model/geometry/vec3'
import { type PlanRect, round4 } from '../../../model/plan/planGrid'
import { createStairs } from '../../../model/primitives/stairs'
import { createPart } from '../../../model/solids/createPart'
import { samePointXy } from '../../plan/planVectors'
import { buildBar } from '../access/buildBeam'
import { STAIR_SLAB_THICKNESS, startsInVoid } from '../layout/stairs'
import type { PlanStair, StairFlight } from '../records'
import { addStructurePart, type LevelBuildContext } from './context'

const RAIL_HEIGHT = 0.9
const RAIL_INSET = 0.04
const RAIL_SIZE = 0.05
const BALUSTER_SIZE = 0.024
/** A flight this far from a wall needs a rail on that side. */
const FREE_SIDE = 0.05

export function buildStairs(context: LevelBuildContext): void {
  for (const stair of context.level.stairsUp) buildStaircase(context, stair)
}

function buildStaircase(context: LevelBuildContext, stair: PlanStair): void {
  const { model, level, parent } = context
  const { name } = level.rooms[stair.lower]!
  const hangs = startsInVoid(level, stair)
  const { def } = addStructurePart(
    model,
    parent,
    name === 'Escalier' ? name : `Escalier ${name}`.trim(),
    'beton',
    {
      type: 'stair',
      rise: stair.rise,
      headroom: stair.headroom,
      steps: stair.flights.reduce((sum, flight) => sum + flight.steps, 0),
    },
  )
  stair.flights.forEach((flight, i) => {
    const options = {
      origin: flightOrigin(flight, level.z),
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

/** The corner at the foot, on the right of who climbs. */
function flightOrigin({ rect: [x0, y0, x1, y1], dir, base }: StairFlight, z: number) {
  const [x, y] = { x: [x0, y0], '-x': [x1, y1], y: [x1, y0], '-y': [x0, y1] }[dir] as [number, number]
  return vec3(x, y, round4(z + base))
}

const TURNS = { x: 0, y: Math.PI / 2, '-x': Math.PI, '-y': -Math.PI / 2 }

type FlightOptions = Parameters<typeof createStairs>[2] & { name: string; steps: number; run: number }

/** Steps on a sloping slab. */
function buildHangingFlight({ model }: LevelBuildContext, stairId: string, flight: FlightOptions): void {
  const { origin, direction, width, rise, steps, run, name, material } = flight
  const riser = rise / steps
  const { build } = createPart(model, stairId, {
    name,
    material,
    transform: multiplyMat4(translationMat4(origin), rotationMat4(AXIS_Z, TURNS[direction])),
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
  { blocks, flights }: PlanStair,
  hangs: boolean,
): void {
  const isUnderFlight = (rect: PlanRect) =>
    flights.some(
      (flight) =>
        samePointXy([rect[0], rect[1]], [flight.rect[0], flight.rect[1]]) &&
        samePointXy([rect[2], rect[3]], [flight.rect[2], flight.rect[3]]),
    )
  const built = hangs ? blocks.filter((block) => !isUnderFlight(block.rect)) : blocks
  if (built.length === 0) return
  const { build } = createPart(model, stairId, {
    name: 'Palier',
    material: 'beton',
    meta: { type: 'stair-landing' },
  })
  for (const { rect, height } of built) {
    const foot = hangs ? height - STAIR_SLAB_THICKNESS : 0
    build.rectBox(rect, round4(level.z + foot), round4(level.z + height))
  }
}

function buildHandrail({ model, level }: LevelBuildContext, stairId: string, stair: PlanStair): void {
  const meta = { type: 'railing', height: RAIL_HEIGHT, length: 0 }
  const { def, build } = createPart(model, stairId, { name: 'Main courante', material: 'bois-chene', meta })
  const { interior } = level.rooms[stair.lower]!
  let length = 0
  for (const flight of stair.flights) {
    const { rect, dir, steps, riser, run } = flight
    const alongX = dir === 'x' || dir === '-x'
    const across = alongX ? 1 : 0
    const foot = round4(level.z + flight.base)
    const [low, high] = [rect[across], rect[across + 2]!]
    const isFree = (side: number) =>
      Math.min(Math.abs(side - interior[across]), Math.abs(side - interior[across + 2]!)) > FREE_SIDE + 1e-9
    const free = [low, high].filter(isFree)
    const sides = free.length > 0 ? free : [dir === 'x' || dir === '-y' ? low : high]

    const forward = dir === 'x' || dir === 'y'
    const start = alongX ? (forward ? rect[0] : rect[2]) : forward ? rect[1] : rect[3]
    const reach = (steps - 1) * run
    const railAt = (t: number) => foot + riser + RAIL_HEIGHT + ((t - 0.05) * riser) / run
    for (const side of sides) {
      const line = side === low ? low + RAIL_INSET : high - RAIL_INSET
      const at = (t: number): [number, number] => {
        const position = forward ? start + t : start - t
        return alongX ? [position, line] : [line, position]
      }
      buildBar(
        build,
        [...at(0.05), railAt(0.05)],
        [...at(reach + 0.05), railAt(reach + 0.05)],
        RAIL_SIZE,
        RAIL_SIZE,
      )
      length += Math.hypot(reach, (steps - 1) * riser)
      if (free.length === 0) continue
      for (let k = 0; (k + 0.5) * (run / 2) <= reach + 0.05 + 1e-9; k++) {
        const t = (k + 0.5) * (run / 2)
        const [x, y] = at(t)
        const half = BALUSTER_SIZE / 2
        const tread = foot + (Math.floor(t / run) + 1) * riser
        build.rectBox([x - half, y - half, x + half, y + half], tread, railAt(t) - RAIL_SIZE / 2)
      }
    }
  }
  writePartMeta(model, def.id, { ...meta, length: round4(length) })
}
