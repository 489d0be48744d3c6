/**
 * How the top level of a house is roofed.
 *
 * Most roofs cover each building whole. A shed roof over an L or a U would end in an oversized gable:
 * there the largest rectangle gets the slope, shallow wings lean against its high wall, and the other
 * wings get flat roofs.
 */

import { nearestCompassDirection } from '../../geometry/plan/compass'
import { outlineShapes, rectPolygon } from '../../geometry/plan/planPolygons'
import { isSlantedXy, type PlanPoint, pointsBoundsXy } from '../../geometry/plan/planVectors'
import { coverWithLargestRects } from '../../geometry/plan/rectCover'
import { buildRectGrid, traceGridOutlines } from '../../geometry/plan/rectGrid'
import {
  intersectRects,
  type PlanRect,
  rectArea,
  rectHeight,
  rectWidth,
  sharedEdgeLength,
  shorterSide,
} from '../../geometry/plan/rects'
import { floorOutline } from '../../geometry/plan/unionOutlines'
import { signedAreaXy } from '../../geometry/polygon'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import { orientationWord } from '../../i18n/orientationWord'
import { cutRectsByBevels } from '../house/cornerCuts'
import { isAgainst, OPPOSITE_SIDE, OUTWARDS } from '../house/layout/sides'
import type { CutLine, Side } from '../house/records'
import { tArchHouse } from '../houseTexts'
import { computeRoofGeometry } from './computeRoofGeometry'
import { findChamferEdges, type PlanLoop } from './planMath'
import type { RoofGeometry, RoofSpec } from './records'

interface RoofPiece {
  role: 'main' | 'lean-to' | 'terrace'
  rect: PlanRect | null // null: a whole building
  geometry: RoofGeometry | null // null: flat
}

export interface RoofPlan {
  pieces: RoofPiece[]
  notes: string[] // in the current language
}

const MAX_WINGS = 16
const MIN_WING_AREA = 0.5
/** A deeper wing would need a roof higher than the wall it leans on. */
const MAX_LEAN_TO_DEPTH = 0.85

/** `rects` are the rooms of the top level, `loops` its outline with the corner cuts, if any. */
export function planRoof(
  rects: readonly PlanRect[],
  spec: RoofSpec,
  loops: readonly PlanLoop[] = [],
): RoofPlan {
  const traced = traceGridOutlines(buildRectGrid(rects))
  const chamfers = findChamferEdges(loops)
  const isPlainRectangle = traced.length === 1 && traced[0]!.length === 4
  if (spec.style === 'shed' && !isPlainRectangle) return planShedRoof(rects, spec, chamfers)
  const pieces = buildingsOf(chamfers.length > 0 ? loops : traced).flatMap((building): RoofPiece[] => {
    const geometry = computeRoofGeometry(building, spec)
    return geometry ? [{ role: 'main', rect: null, geometry }] : []
  })
  return { pieces, notes: [] }
}

/** Every outer loop with the courtyards inside it, the largest building first. */
function buildingsOf(loops: readonly PlanLoop[]): PlanLoop[][] {
  return outlineShapes(loops)
    .sort((p, q) => signedAreaXy(q.outer) - signedAreaXy(p.outer))
    .map(({ outer, holes }) => [outer, ...holes])
}

function planShedRoof(rects: readonly PlanRect[], spec: RoofSpec, chamfers: readonly CutLine[]): RoofPlan {
  const split = coverWithLargestRects(rects, MAX_WINGS).filter((rect) => rectArea(rect) > MIN_WING_AREA)
  const [main, ...wings] = split
  if (!main) return { pieces: [], notes: [] }
  const isWide = rectWidth(main) >= rectHeight(main)
  const maxDepth = MAX_LEAN_TO_DEPTH * shorterSide(main) + PLAN_EPSILON
  const canLean = (wing: PlanRect, side: Side) =>
    isAgainst(main, side, wing) && (isWide ? rectHeight : rectWidth)(wing) <= maxDepth
  const leaningArea = (side: Side) =>
    wings.filter((wing) => canLean(wing, side)).reduce((sum, wing) => sum + rectArea(wing), 0)
  const [first, second] = isWide ? (['N', 'S'] as const) : (['E', 'W'] as const)
  const high = leaningArea(second) > leaningArea(first) + PLAN_EPSILON ? second : first

  const roofOver = (rect: PlanRect, rise: Side) => {
    const others = split.filter((other) => other !== rect)
    const flush = (a: PlanPoint, b: PlanPoint) =>
      !isSlantedXy(a, b) &&
      others.some((other) => sharedEdgeLength(pointsBoundsXy([a, b]), other) > PLAN_EPSILON)
    return computeRoofGeometry([pieceOutline(rect, chamfers)], { ...spec, rise, flush })
  }
  const geometry = roofOver(main, high)
  const pieces: RoofPiece[] = geometry ? [{ role: 'main', rect: main, geometry }] : []
  for (const rect of wings) {
    const leaning = canLean(rect, high) ? roofOver(rect, OPPOSITE_SIDE[high]) : null
    pieces.push({ role: leaning ? 'lean-to' : 'terrace', rect, geometry: leaning })
  }
  return { pieces, notes: [shedNote(high, pieces)] }
}

function pieceOutline(rect: PlanRect, chamfers: readonly CutLine[]): PlanLoop {
  const isCut = chamfers.some(({ a, b, corner }) => intersectRects(pointsBoundsXy([a, b, corner]), rect))
  if (!isCut) return rectPolygon(rect)
  const { rects, polys } = cutRectsByBevels([rect], chamfers, 0)
  return floorOutline(rects, polys).find((loop) => signedAreaXy(loop) > 0) ?? rectPolygon(rect)
}

function shedNote(high: Side, pieces: readonly RoofPiece[]): string {
  const count = (role: RoofPiece['role']) => pieces.filter((piece) => piece.role === role).length
  const side = orientationWord(nearestCompassDirection(...OUTWARDS[high]))
  const parts = [tArchHouse(/^[aeiou]/.test(side) ? 'shedMainA' : 'shedMainAu', { side })]
  if (count('lean-to') > 0) parts.push(tArchHouse('shedLeanTos', { count: count('lean-to') }))
  if (count('terrace') > 0) parts.push(tArchHouse('shedTerraces', { count: count('terrace') }))
  return tArchHouse('shedNote', { parts: parts.join(', ') })
}
