/**
 * Steps of a platform that lead to no door: between its pads, and from the level ground around the house into the
 * rest of the garden, where embankments and walls shut off the yard before the French windows.
 */
import {
  type GroundHeight,
  type Outline,
  pointAhead,
  RAIL_DROP,
  stripOutline,
} from '../../arch/house/access/accessPlan'
import type { OutdoorSteps } from '../../arch/house/access/buildHouseAccess'
import { doorway, gardenDoorsOf } from '../../arch/house/access/doors'
import type { AccessSurroundings, HouseAccessPlan } from '../../arch/house/access/planHouseAccess'
import { isFree } from '../../arch/house/access/planLanding'
import { outlinesOf, planStepsFlight, type StepsPlan } from '../../arch/house/access/planSteps'
import { round3 } from '../../geometry/plan/planGrid'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import { STEEPEST_PATH, splitAtBanks } from '../garden/pathSteps'
import type { GroundFunction } from '../garden/records'
import type { PlatformPlan } from '../platform/plan'
import { tAiSite } from '../texts'
import type { HouseOnTerrain } from './houseOnTerrain'

interface Yard {
  starts: readonly PlanPoint[] // where people step out of the house
  ground: GroundFunction // NaN where it is unknown
  canStand: (p: PlanPoint) => boolean
  canBuild: (outline: Outline) => boolean
}

/** Metres between places where people can stand. */
const STEP = 0.5
/** In places: a yard of 120 m² needs no way out. */
const ROOMY = 480
const WIDTH = 1.2
/** From the yard to level ground, in places. */
const FARTHEST = 16
const BODY = 0.8
/** Of a square around people, so that a hedge along the boundary has room. */
const WITH_HEDGE = 1.8
const BEFORE_DOOR = 0.9
const BESIDE = 0.2
const DIRECTIONS = [
  [1, 0],
  [0, 1],
  [-1, 0],
  [0, -1],
] as const satisfies PlanPoint[]

/** In the plan of the house, whose underside lies at `level` in the terrain's frame. */
export function platformSteps(
  house: HouseOnTerrain,
  plan: PlatformPlan,
  level: number,
  ground: GroundHeight,
  surroundings: AccessSurroundings,
  ways: HouseAccessPlan,
): OutdoorSteps[] {
  const intoGarden = yardSteps(house, ground, surroundings, ways)
  return [
    ...stepsBetweenPads(plan, level, ground),
    ...(intoGarden ? [{ name: tAiSite('gardenStairs'), steps: intoGarden }] : []),
  ]
}

function stepsBetweenPads(
  { stairs, zHouse, zPool }: PlatformPlan,
  level: number,
  ground: GroundHeight,
): OutdoorSteps[] {
  if (!stairs || zPool === null) return []
  const { start, dir, width } = stairs
  const zTop = round3(Math.max(zHouse, zPool) - level)
  const flight = planStepsFlight([start.x, start.y], [dir.x, dir.y], width, zTop, ground)
  if (!flight) return []
  const rail = zTop - flight.footZ > RAIL_DROP + PLAN_EPSILON
  const steps = { pad: null, flight, rail, foot: flight.foot, footDir: flight.dir }
  return [{ name: tAiSite('restanqueStairs'), steps }]
}

function yardSteps(
  { program, layout }: HouseOnTerrain,
  ground: GroundHeight,
  { isOnPlot = () => true, around = [], garden }: AccessSurroundings,
  { garage, entrance, terrace, gardenDoors }: HouseAccessPlan,
): StepsPlan | null {
  const [level] = layout.levels
  if (!level) return null
  const { pool, terrace: paving } = program.extras
  const built = [...level.loops, ...(pool ? [rectPolygon(pool)] : []), ...around, ...(garden?.others ?? [])]
  const ways = [entrance, terrace, ...gardenDoors].flatMap(outlinesOf)
  const pavings = [...(paving ? [rectPolygon(paving)] : []), ...(garden?.terraces ?? [])]
  const taken = [...built, ...ways, ...pavings, ...(garage ? [garage.outline] : [])]
  const doors = gardenDoorsOf(level)
  return planYardSteps({
    starts: doors.map(({ point, outward }) => pointAhead(point, outward, BEFORE_DOOR)),
    ground: (x, y) => ground(x, y) ?? Number.NaN,
    canStand: (p) => isOnPlot(squareAround(p, WITH_HEDGE)) && isFree(squareAround(p, BODY), built),
    canBuild: (outline) => isOnPlot(outline) && isFree(outline, [...taken, ...doors.map(doorway)]),
  })
}

const squareAround = (p: PlanPoint, size: number) => stripOutline(p, [1, 0], -size / 2, size / 2, size)

/** Null where the yard is large enough, and where no steps lead to a larger place. */
function planYardSteps({ starts, ground, canStand, canBuild }: Yard): StepsPlan | null {
  const known = new Map<string, boolean>()
  const isOpen = (p: PlanPoint) => {
    const open = known.get(nameOf(p)) ?? canStand(p)
    known.set(nameOf(p), open)
    return open
  }
  const isGentle = ([x, y]: PlanPoint) => {
    const rise = [
      ground(x + BESIDE, y) - ground(x - BESIDE, y),
      ground(x, y + BESIDE) - ground(x, y - BESIDE),
    ]
    return Math.hypot(...rise) <= STEEPEST_PATH * 2 * BESIDE
  }
  const isLevel = (a: PlanPoint, b: PlanPoint) =>
    Math.abs(ground(...a) - ground(...b)) <= STEEPEST_PATH * STEP
  const reachFrom = (places: readonly PlanPoint[]) => {
    const reached = new Map(places.filter((p) => isOpen(p) && isGentle(p)).map((p) => [nameOf(p), p]))
    for (const here of reached.values()) {
      if (reached.size >= ROOMY) break
      for (const direction of DIRECTIONS) {
        const there = pointAhead(here, direction, STEP)
        if (!reached.has(nameOf(there)) && isOpen(there) && isGentle(there) && isLevel(here, there))
          reached.set(nameOf(there), there)
      }
    }
    return reached
  }

  const yard = reachFrom(starts.map(([x, y]): PlanPoint => [onGrid(x), onGrid(y)]))
  if (yard.size >= ROOMY) return null
  const ways = [...yard.values()].flatMap((from) =>
    DIRECTIONS.flatMap((direction) => {
      const isInYard = (k: number) => yard.has(nameOf(pointAhead(from, direction, -k * STEP)))
      let room = 0 // for steps that lead down into the yard
      while (room < FARTHEST && isInYard(room + 1)) room++
      const start = pointAhead(from, direction, -room * STEP)
      for (let k = 1; k <= FARTHEST; k++) {
        const to = pointAhead(from, direction, k * STEP)
        if (!isOpen(to) || yard.has(nameOf(to))) return []
        if (!isGentle(to)) continue
        const { flights, steep } = splitAtBanks([start, to], WIDTH, ground)
        const [steps] = flights
        if (steps && flights.length === 1 && steep.length === 0) return [{ steps, to }]
      }
      return []
    }),
  )
  const count = ({ flight }: StepsPlan) => flight?.count ?? 0
  const best = ways
    .toSorted((a, b) => count(a.steps) - count(b.steps))
    .find(({ steps, to }) => outlinesOf(steps).every(canBuild) && reachFrom([to]).size > yard.size)
  return best?.steps ?? null
}

const onGrid = (value: number) => Math.round(value / STEP) * STEP

const nameOf = ([x, y]: PlanPoint) => `${Math.round(x / STEP)} ${Math.round(y / STEP)}`
