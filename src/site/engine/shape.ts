/**
 * The shape of an excavation: the ring at its bottom, and the ring at its top where its sides meet the natural
 * ground. Drawn, measured and asked for heights from here; nothing else about it needs to be stored.
 */
import { clampValue, round3 } from '../../geometry/plan/planGrid'
import { type PlanPoint, pointAhead, pointsBoundsXy, round4Xy } from '../../geometry/plan/planVectors'
import { isInsideRing, ringSides, signedAreaXy } from '../../geometry/polygon'
import { tAiSite } from '../texts'
import { clearRingOfGrid, insideGridMargin } from './gridClearance'
import type { HeightGrid } from './heightGrid'
import { rangeOf } from './heightGrid'
import { cleanRing, cornerMiter, offsetCorners, type Ring, ringSelfCrosses } from './rings'

export interface PitShape<P = PlanPoint> {
  bottom: P[]
  top: P[] // as many points as `bottom`, which it equals under vertical sides
  zb: number // level of the bottom
  slope: number // degrees from the horizontal: 90 for vertical sides
}

/** A level place of a platform; `zs` gives a sloping one the level of each corner. */
export interface PlatformPad<P = PlanPoint> {
  ring: P[]
  z: number
  zs?: number[]
  role: 'maison' | 'piscine' | 'allee'
  holes?: P[][] // pool basins
}

/** The wall between two pads. */
export interface PlatformStep<P = PlanPoint> {
  a: P
  b: P
  zLow: number
  zHigh: number
  low: P // direction to the lower pad
}

/** A corner where an embankment meets a wall stands twice in `bottom`, with two tops. */
export interface PlatformShape<P = PlanPoint> extends PitShape<P> {
  zbs: number[] // level of each point of `bottom`; `zb` is the lowest of all
  pads: PlatformPad<P>[]
  steps?: PlatformStep<P>[]
}

export type ExcavationShape<P = PlanPoint> = PitShape<P> | PlatformShape<P>

export type BottomRule = { mode: 'depth'; depth: number } | { mode: 'level'; z: number }

interface ShapeRequest {
  ring: Ring
  bottom: BottomRule // a depth counts from the lowest natural ground under the ring
  slope?: number | undefined
}

const SMALLEST_AREA = 0.5
const SHALLOWEST = 0.05
const FLATTEST_SIDE = 15
const NEARLY_VERTICAL = 89.5
const REACH = { step: 0.25, farthest: 80 }
const HALVINGS = 30

export function isPlatform<P>(shape: ExcavationShape<P>): shape is PlatformShape<P> {
  return 'zbs' in shape
}

export function withPoints<P, Q>(shape: ExcavationShape<P>, of: (p: P) => Q): ExcavationShape<Q> {
  const ringOf = (points: readonly P[]) => points.map(of)
  const pit = { ...shape, bottom: ringOf(shape.bottom), top: ringOf(shape.top) }
  if (!isPlatform(shape)) return pit
  const { pads, steps } = shape
  return {
    ...pit,
    pads: pads.map(({ holes, ...pad }) => ({
      ...pad,
      ring: ringOf(pad.ring),
      ...(holes && { holes: holes.map(ringOf) }),
    })),
    ...(steps && {
      steps: steps.map((step) => ({ ...step, a: of(step.a), b: of(step.b), low: of(step.low) })),
    }),
  }
}

/** Throws a sentence for the user when the outline can't be dug. */
export function shapeExcavation(
  grid: HeightGrid,
  { ring, bottom: rule, slope: asked }: ShapeRequest,
): { shape: PitShape; warnings: string[] } {
  const outline = cleanRing(ring)
  if (outline.length < 3 || signedAreaXy(outline) < SMALLEST_AREA) throw new Error(tAiSite('ringTooSmall'))
  if (ringSelfCrosses(outline)) throw new Error(tAiSite('ringCrosses'))
  const cleared = clearRingOfGrid(grid.g, outline)
  if (!insideGridMargin(grid.g, cleared)) throw new Error(tAiSite('outsideGrid'))
  const ground = groundRangeUnderRing(grid, cleared)
  if (!Number.isFinite(ground.min)) throw new Error(tAiSite('ringOutside'))

  const warnings: string[] = []
  const highest = ground.min - SHALLOWEST
  const wanted = rule.mode === 'depth' ? ground.min - Math.max(SHALLOWEST, rule.depth) : rule.z
  if (wanted > highest) warnings.push(tAiSite('bottomRaised'))
  const zb = round3(Math.min(wanted, highest))

  const slope = sideSlope(asked)
  const sloping = slope < 90 ? slopingShape(grid, outline, zb, slope) : null
  if (!sloping && slope < 90) warnings.push(tAiSite('noTalus'))
  return { shape: sloping ?? { bottom: cleared, top: cleared, zb, slope: 90 }, warnings }
}

/** Over the whole area of the ring. Infinite, with `min` above `max`, where nothing of it lies on the grid. */
export function groundRangeUnderRing(grid: HeightGrid, ring: Ring): { min: number; max: number } {
  // triangles have their extremes at corners: of the ring, of the grid, or where the two cross
  const along = ringSides(ring).flatMap(([from, to]) => [
    grid.height(...from),
    ...grid.crossings(from, to).map(({ u, v, s }) => grid.crossingPoint('', u, v, s).z),
  ])
  const within = grid
    .cellsUnder(pointsBoundsXy(ring))
    .filter(({ i, j }) => isInsideRing(grid.x(i), grid.y(j), ring))
  return rangeOf([...along, ...within.map(({ i, j }) => grid.z(i, j))].filter((height) => height !== null))
}

function sideSlope(asked: number | undefined): number {
  if (asked === undefined || !Number.isFinite(asked) || asked >= NEARLY_VERTICAL) return 90
  return clampValue(asked, FLATTEST_SIDE, 90)
}

/** Null where a side finds no ground, or runs into another one. */
function slopingShape(grid: HeightGrid, outline: Ring, zb: number, slope: number): PitShape | null {
  const bottom = outline.map(round4Xy)
  const gradient = Math.tan((slope * Math.PI) / 180)
  const runs: number[] = []
  for (const [k, point] of bottom.entries()) {
    const run = runToGround(grid, point, cornerMiter(bottom, k), zb, { gradient, ...REACH })
    if (run === null) return null
    runs.push(run)
  }
  const top = clearRingOfGrid(grid.g, offsetCorners(bottom, runs))
  const isSound =
    insideGridMargin(grid.g, top) &&
    !ringSelfCrosses(top) &&
    signedAreaXy(top) > signedAreaXy(bottom) &&
    ringSides(bottom).every(([from, to], k) => {
      const side = [from, to, top[(k + 1) % top.length]!, top[k]!]
      return signedAreaXy(side) < 0 && !ringSelfCrosses(side)
    })
  return isSound ? { bottom, top, zb, slope } : null
}

/**
 * How far out a side that leaves a point at a level reaches the ground, above or below it; null beyond the grid or
 * `farthest`. It rises or falls by `gradient`, and is looked at after each `step`.
 */
export function runToGround(
  grid: HeightGrid,
  from: PlanPoint,
  dir: PlanPoint,
  level: number,
  { gradient, step, farthest }: { gradient: number; step: number; farthest: number },
): number | null {
  const groundAt = (run: number) => grid.height(...pointAhead(from, dir, run))
  const sign = (groundAt(0) ?? level) > level ? 1 : -1
  const isThere = (run: number, ground: number) => sign * (level - ground) + run * gradient >= 0
  for (let k = 1; k * step <= farthest; k++) {
    const ground = groundAt(k * step)
    if (ground === null) return null
    if (!isThere(k * step, ground)) continue
    let [low, high] = [k * step - step, k * step]
    for (let halving = 0; halving < HALVINGS; halving++) {
      const middle = (low + high) / 2
      if (isThere(middle, groundAt(middle)!)) high = middle
      else low = middle
    }
    return (low + high) / 2
  }
  return null
}
