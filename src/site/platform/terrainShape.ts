/**
 * Brings the pads and the drive of a platform to the terrain's frame. Each point is moved once, so that pads,
 * drive and edge share their corners exactly.
 */
import { pointInPolygon2d, signedArea2d } from '../../geometry/polygon'
import { averagePoints, type Vec2, vec3 } from '../../geometry/vec3'
import { nudgeOffGrid } from '../engine/gridClearance'
import { planeHeight, rightNormal } from '../engine/heightGrid'
import type { PlatformPad, PlatformShape, PlatformStep } from '../engine/shape'
import { tAiSite } from '../texts'
import type { Drive } from './access'
import type { Pad, PoolPad } from './pads'
import type { PlatformInput } from './plan'
import { joinedOutline, outlineOnPlot, outlineRange } from './plotEdge'
import {
  holdsPoint,
  isSamePlace,
  padOutline,
  pointOnSideLine,
  rectCorners,
  SIDE_DIRECTIONS,
  sideCoordinate,
} from './rects'
import { type EdgePoint, resolvePlatformSides } from './sides'

/** From the edge of a pad to a point that lies on this pad alone. */
const INSIDE = 0.001

export function shapeOnTerrain(
  input: PlatformInput,
  main: Pad,
  pool: PoolPad | null,
  drive: Drive | null,
  warnings: string[],
): PlatformShape | null {
  const { relief, toLocal } = input
  const converted = new Map<string, Vec2>()
  const toTerrain = (p: Vec2): Vec2 => {
    const key = `${Math.round(p.x * 1e6)},${Math.round(p.y * 1e6)}`
    const known = converted.get(key) ?? nudgeOffGrid(relief.g, toLocal(p))
    converted.set(key, known)
    return known
  }
  const outlines = [main, ...(pool ? [pool] : [])].map(({ rect }) => outlineOnPlot(input, rect))
  const around = joinedOutline(outlines)
  const border = pool && borderOf(outlines, main, pool)
  if (!around || (pool && !border)) return null // the plot lies in pieces, and the pads on different ones
  const splits = [...(border ?? []), ...(drive?.mouth ?? [])]
  const keep = [...(border ? [border] : []), ...(drive ? [drive.mouth] : [])]

  const padOf = (outline: readonly Vec2[], { z }: Pad, role: PlatformPad['role']): PlatformPad => ({
    ring: padOutline(outline, splits, keep).map(toTerrain),
    z,
    role,
  })
  const pads = [padOf(outlines[0]!, main, 'maison'), ...(pool ? [padOf(outlines[1]!, pool, 'piscine')] : [])]
  const ramp = drive ? rampOf(drive, main.z, toTerrain) : []
  if (drive) {
    const zs = ramp.map(({ z }) => z)
    pads.push({ ring: ramp.map(({ p }) => p), z: Math.min(main.z, drive.zEnd), zs, role: 'allee' })
  }
  const outline = padOutline(around, splits, keep)
  const edge = edgeLevels(outline, main, pool).flatMap(({ p, z }) => {
    const isMouth = drive && z === main.z && isSamePlace(p, drive.mouth[0])
    return [{ p: toTerrain(p), z }, ...(isMouth ? ramp.slice(1, -1) : [])]
  })
  if (signedArea2d(edge.map(({ p }) => p)) < 0) {
    edge.reverse()
    for (const pad of pads) {
      pad.ring.reverse()
      pad.zs?.reverse()
    }
  }
  openBasins(input, pads, toTerrain, warnings)

  const steps: PlatformStep[] = []
  if (border && pool) {
    const down = SIDE_DIRECTIONS[pool.side]
    const sign = pool.z < main.z ? 1 : -1
    const origin = toLocal({ x: 0, y: 0 })
    const low = toLocal({ x: down.x * sign, y: down.y * sign })
    steps.push({
      a: toTerrain(border[0]),
      b: toTerrain(border[1]),
      zLow: Math.min(main.z, pool.z),
      zHigh: Math.max(main.z, pool.z),
      low: { x: low.x - origin.x, y: low.y - origin.y },
    })
  }
  return resolvePlatformSides(input, edge, pads, steps, warnings)
}

/** The line between the two pads: where the plot has a notch, one of them may be wider there. */
function borderOf([ofMain, ofPool]: Vec2[][], main: Pad, { side }: PoolPad): [Vec2, Vec2] | null {
  const coordinate = sideCoordinate(main.rect, side)
  const beside = outlineRange(ofPool!, main.rect, side)
  const range = beside && outlineRange(ofMain!, main.rect, side, (beside[0] + beside[1]) / 2)
  if (!range) return null
  const [low, high] = [Math.max(beside[0], range[0]), Math.min(beside[1], range[1])]
  return [pointOnSideLine(side, low, coordinate), pointOnSideLine(side, high, coordinate)]
}

/**
 * The drive's outline in the terrain's frame, from one end of its mouth to the other. Its levels are those of one
 * plane to the last digit, since a face can't be bent.
 */
function rampOf({ mouth, far, outline, zEnd }: Drive, z: number, toTerrain: (p: Vec2) => Vec2): EdgePoint[] {
  const lifted = (p: Vec2, level: number) => ({ ...toTerrain(p), z: level })
  const [p, q] = mouth
  const plane = [lifted(p, z), lifted(q, z), lifted(far, zEnd)] as const
  return outline.map(toTerrain).map((point) => ({ p: point, z: planeHeight(...plane, point.x, point.y) }))
}

/** The outline of both pads with its levels; it climbs upright where it passes from one to the other. */
function edgeLevels(outline: readonly Vec2[], main: Pad, pool: PoolPad | null): EdgePoint[] {
  const levels = outline.map((p, k) => {
    const next = outline[(k + 1) % outline.length]!
    const inward = rightNormal(next, p)
    const within = { x: (p.x + next.x) / 2 + inward.x * INSIDE, y: (p.y + next.y) / 2 + inward.y * INSIDE }
    return pool && holdsPoint(pool.rect, within) ? pool.z : main.z
  })
  return outline.flatMap((p, k): EdgePoint[] => {
    const before = levels.at(k - 1)!
    const z = levels[k]!
    return before === z
      ? [{ p, z }]
      : [
          { p, z: before },
          { p, z },
        ]
  })
}

/** Leaves the ground open under the water of pools. */
function openBasins(
  { basin, requests }: PlatformInput,
  pads: readonly PlatformPad[],
  toTerrain: (p: Vec2) => Vec2,
  warnings: string[],
): void {
  const own = basin ? [rectCorners(basin).map(toTerrain)] : []
  const requested = requests.flatMap((request) =>
    (request.basin?.length ?? 0) >= 3 ? [request.basin!.map(([x, y]) => ({ x, y }))] : [],
  )
  for (const ring of [...own, ...requested]) {
    const hole = signedArea2d(ring) < 0 ? ring.toReversed() : ring
    const centre = averagePoints(hole.map(({ x, y }) => vec3(x, y)))
    const pad = pads.find(
      ({ ring: outline, zs }) => !zs && [centre, ...hole].every((point) => pointInPolygon2d(point, outline)),
    )
    if (pad) pad.holes = [...(pad.holes ?? []), hole]
    else warnings.push(tAiSite('poolOffTerrace'))
  }
}
