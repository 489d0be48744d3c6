/**
 * Drains by gravity. Those of the ground floor run under the slab to one collector along the house, which
 * leaves it towards the street; those of the upper floors come down in the shafts and join it.
 *
 * Positions are taken along the street and across it, towards the street. Everything is measured from the
 * manhole up, so that the highest drain lies as high under the slab as it may.
 */

import { cheapest } from '../../../geometry/cheapest'
import { type PlanPoint, planPoint } from '../../../geometry/plan/planVectors'
import type { Vec3 } from '../../../geometry/vec3'
import type { MepBuilder } from '../builder/MepBuilder'
import type { StreetSidePlan } from '../builder/records'
import { fixtureDrainDn, fixtureSpecOf } from '../catalogue/fixtures'
import { COLLECTOR_TOP_HEIGHT, SEWER_SLOPE, SOIL_SLOPE, WALL_CHASE, WASTE_SLOPE } from '../constants'
import { drainPrefix, fixtureShortName } from '../names'
import { atHeight, manhattanDistance, manhattanLength } from '../plan/sides'
import { placedFixturePort, portChasePoint, portOnWall } from '../sanitary/ports'
import { SHAFT_LAYOUT, shaftPoint } from '../sanitary/shafts'
import { tArchMep } from '../texts/mep'
import { boxInDrain } from './soffits'
import { routeUpperDrains } from './upperDrains'
import { addVentStack } from './vents'

/** The start of a branch under the slab. */
interface DrainPort {
  xy: PlanPoint
  dn: number
  role: 'branche' | 'chute' | 'ventilation-pied'
  fixture?: string
  pre: Vec3[] // from the fixture down to the slab
  top?: number // of a stack: where the highest drain enters it
  label?: string // number of its shaft
  attach?: DrainPort // the foot that it joins instead of the collector
}

/** A branch with where it goes, before its heights are known. */
interface Branch {
  port: DrainPort
  path: PlanPoint[]
  slope: number
  joinAlong: number | null // on the collector
  drop: number // from its start to the manhole
}

const FOOT_REACH = 1.8
const SOIL_DN = 100
const SOIL_PIPE = { material: 'PVC', dn: 'Ø100' }

export function placeDrainage(builder: MepBuilder, street: StreetSidePlan): void {
  const feet = addUpperDrains(builder)
  const ports = [...groundPorts(builder, feet), ...feet]
  if (ports.length === 0) return
  const frame = streetFrame(street)
  const line = collectorLine(
    ports.filter((port) => !port.attach).map((port) => frame.across(port.xy)),
    street.out * street.line - 0.6,
  )
  const manhole = street.outside(street.regardAlong, 1)
  const exit = frame.at(street.regardAlong, line)
  const toManhole = manhattanDistance(exit, manhole)

  const dropFrom = (along: number) => SOIL_SLOPE * (Math.abs(along - street.regardAlong) + toManhole)
  const branches = new Map<DrainPort, Branch>()
  for (const port of ports.filter(({ attach }) => !attach)) {
    const { path, joinAlong } = joinCollector(port, frame, line, street.regardAlong)
    const slope = port.dn >= SOIL_DN ? SOIL_SLOPE : WASTE_SLOPE
    const drop = slope * planLength(path) + dropFrom(joinAlong)
    branches.set(port, { port, path, slope, joinAlong, drop })
  }
  for (const port of ports) {
    const foot = port.attach && branches.get(port.attach)
    if (!foot) continue
    const path: PlanPoint[] = [port.xy, [port.xy[0], foot.port.xy[1]], foot.port.xy]
    const drop = SOIL_SLOPE * manhattanLength(path) + foot.drop
    branches.set(port, { port, path, slope: SOIL_SLOPE, joinAlong: null, drop })
  }

  const bottom = COLLECTOR_TOP_HEIGHT - Math.max(...[...branches.values()].map(({ drop }) => drop))
  for (const branch of branches.values()) addBranch(builder, branch, bottom + branch.drop)
  const joins = [...branches.values()].flatMap(({ joinAlong }) => joinAlong ?? [])
  const invert = (along: number) => bottom + dropFrom(along)
  const collector = { system: 'drain', level: 0, diameter: 0.1 } as const
  const meta = { ...SOIL_PIPE, role: 'collecteur', slope: SOIL_SLOPE }
  for (const far of [Math.min(...joins), Math.max(...joins)]) {
    const isThisSide = far === Math.min(...joins) ? far < street.regardAlong : far > street.regardAlong
    if (!isThisSide || Math.abs(far - street.regardAlong) <= 0.01) continue
    const pts = [far, street.regardAlong].map((along) => atHeight(frame.at(along, line), invert(along)))
    builder.run({ ...collector, pts, name: 'Collecteur EU/EV Ø100 (sous dallage)', meta })
  }
  builder.run({
    ...collector,
    pts: [atHeight(exit, invert(street.regardAlong)), atHeight(manhole, bottom)],
    name: tArchMep('collectorToManhole'),
    meta,
  })
  connectToSewer(builder, street, manhole, bottom - 0.03)
}

// ---- What drains ----

/** Draws the drains of the upper floors and gives the feet of their stacks. */
function addUpperDrains(builder: MepBuilder): DrainPort[] {
  const drains = routeUpperDrains(builder)
  for (const drain of drains) {
    const { p, pts, dn, slope, level } = drain
    const fixture = fixtureShortName(p)
    builder.run({
      system: 'drain',
      level,
      pts,
      name: tArchMep('toStack', { prefix: drainPrefix(dn), fixture }),
      diameter: dn / 1000,
      meta: { material: 'PVC', dn: `Ø${dn}`, fixture, slope, role: 'branche' },
    })
    boxInDrain(builder, drain)
  }
  return builder.shafts.flatMap((shaft, i): DrainPort[] => {
    const joins = drains.filter((drain) => drain.shaft === shaft).map(({ zJoin }) => zJoin)
    const foot = { xy: shaftPoint(shaft, SHAFT_LAYOUT.stack), dn: SOIL_DN, pre: [] }
    const label = builder.shafts.length > 1 ? ` ${i + 1}` : ''
    if (joins.length > 0) return [{ ...foot, role: 'chute', top: Math.max(...joins), label }]
    return i === 0 ? [{ ...foot, role: 'ventilation-pied' }] : []
  })
}

function groundPorts({ placed }: MepBuilder, feet: readonly DrainPort[]): DrainPort[] {
  return placed.flatMap((placement): DrainPort[] => {
    const port = placement.rc.lv.index === 0 ? placedFixturePort(placement, 'drain') : null
    if (!port) return []
    const dn = fixtureDrainDn(placement.kind)
    const inWall = portOnWall(placement, port) ? portChasePoint(placement, port) : null
    const xy = inWall ?? planPoint(port)
    const pre = inWall ? [port, atHeight(inWall, port.z - WALL_CHASE * WASTE_SLOPE)] : [port]
    const foot = dn >= SOIL_DN ? nearestFoot(xy, feet) : null
    return [
      { xy, dn, role: 'branche', fixture: fixtureShortName(placement), pre, ...(foot && { attach: foot }) },
    ]
  })
}

function nearestFoot(xy: PlanPoint, feet: readonly DrainPort[]): DrainPort | null {
  const distance = (foot: DrainPort) => manhattanDistance(foot.xy, xy)
  const inReach = feet.filter((foot) => distance(foot) <= FOOT_REACH)
  return cheapest(inReach, distance)
}

// ---- Under the slab ----

interface StreetFrame {
  along: (point: PlanPoint) => number
  across: (point: PlanPoint) => number // grows towards the street
  at: (along: number, across: number) => PlanPoint
}

function streetFrame({ streetAxis, out }: StreetSidePlan): StreetFrame {
  if (streetAxis === 'x') return { along: ([x]) => x, across: ([, y]) => out * y, at: (a, c) => [a, out * c] }
  return { along: ([, y]) => y, across: ([x]) => out * x, at: (a, c) => [out * c, a] }
}

/** In the middle of what it collects, but at no fixture's foot. */
function collectorLine(positions: readonly number[], limit: number): number {
  const sorted = [...positions].sort((a, b) => a - b)
  let line = Math.min(sorted[Math.floor(sorted.length / 2)]!, limit)
  const isTooClose = (position: number) => {
    const distance = Math.abs(position - line)
    return distance > 0.001 && distance < 0.12
  }
  for (let i = 0; i < 20 && positions.some(isTooClose); i++) line -= 0.1
  return line
}

/** Straight to the collector, and into it at 45° in the direction of flow. */
const SLANT = 0.3

function joinCollector(
  { xy }: DrainPort,
  { along, across, at }: StreetFrame,
  line: number,
  manholeAlong: number,
): { path: PlanPoint[]; joinAlong: number } {
  const [a, c] = [along(xy), across(xy)]
  const distance = Math.abs(c - line)
  if (distance < 0.001) return { path: [xy], joinAlong: a }
  const slant = Math.min(SLANT, distance)
  const joinAlong = a + (manholeAlong >= a ? slant : -slant)
  if (Math.abs(manholeAlong - a) < slant) return { path: [xy, at(a, line)], joinAlong: a }
  const turn = at(a, line + Math.sign(c - line) * slant)
  const path = distance > SLANT ? [xy, turn, at(joinAlong, line)] : [xy, at(joinAlong, line)]
  return { path, joinAlong }
}

function planLength(path: readonly PlanPoint[]): number {
  return path.reduce((sum, [x, y], i) => {
    const [px, py] = path[i - 1] ?? [x, y]
    return sum + Math.hypot(x - px, y - py)
  }, 0)
}

/** `start`: height of its first point. */
function addBranch(builder: MepBuilder, { port, path, slope }: Branch, start: number): void {
  let z = start
  const falling = path.map((point, i) => {
    if (i > 0) z -= slope * planLength([path[i - 1]!, point])
    return atHeight(point, z)
  })
  const { dn, role, fixture, pre, top, label = '' } = port
  const run = { system: 'drain', level: 0, diameter: dn / 1000 } as const
  if (role === 'branche') {
    const to = tArchMep(port.attach ? 'toStackFoot' : 'toCollector')
    const name = tArchMep('branch', { prefix: drainPrefix(dn), name: fixture, to })
    const meta = { material: 'PVC', dn: `Ø${dn}`, fixture, slope, role }
    builder.run({ ...run, pts: [...pre, ...falling], name, meta })
    return
  }
  const meta = { ...SOIL_PIPE, role: role === 'chute' ? role : 'branche', slope }
  const isStack = top !== undefined
  builder.run({
    ...run,
    pts: isStack ? [atHeight(port.xy, top), ...falling] : falling,
    name: isStack ? tArchMep('stack', { n: label }) : tArchMep('ventFoot'),
    meta,
  })
  addVentStack(builder, port.xy, top ?? start)
}

// ---- Outside ----

function connectToSewer(builder: MepBuilder, street: StreetSidePlan, manhole: PlanPoint, z: number): void {
  const { mountHeight } = fixtureSpecOf('manhole')
  const isBelowStack = (builder.shaft?.levels.length ?? 0) > 1
  const place = (at: PlanPoint, name: string) =>
    builder.fixture('manhole', 0, atHeight(at, mountHeight), 0, name)
  const limit = street.atLimit(street.regardAlong)
  place(manhole, tArchMep(isBelowStack ? 'stackManhole' : 'inspectionManhole'))
  builder.run({
    system: 'drain',
    level: 0,
    pts: [atHeight(manhole, z), atHeight(limit, z - SEWER_SLOPE * manhattanDistance(manhole, limit))],
    name: tArchMep('sewerConnection'),
    diameter: 0.125,
    meta: { material: 'PVC', dn: 'Ø125', role: 'branchement', slope: SEWER_SLOPE },
  })
  place(limit, tArchMep('connectionManhole'))
}
