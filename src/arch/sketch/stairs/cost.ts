/** What a staircase costs the floor it stands on, in points: a quick judgement by areas and contacts alone. */
import { overlapArea, rectArea, rectHeight, rectWidth, sharedEdgeLength } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import type { RoomUsage } from '../../house/catalogue/usages'
import { linkRects } from '../convert/roomParts'
import { cutOutRects } from '../rects'
import type { SketchRect, SketchRoom, SketchUsage } from '../types'

export interface FloorRules {
  /** Points a square metre that the staircase takes from a room. */
  weights: Readonly<Record<Exclude<RoomUsage, 'stairs'>, number>>
  /** Where one may step on or off the stairs. */
  access: readonly SketchUsage[]
}

export const GROUND_RULES: FloorRules = {
  weights: {
    entry: -3,
    corridor: -3,
    living: -1,
    dining: -1,
    office: 1,
    storage: 0,
    kitchen: 2,
    laundry: 2,
    bedroom: 4,
    bathroom: 5,
    shower: 5,
    wc: 5,
    technical: 1,
    garage: 40,
  },
  access: ['entry', 'corridor', 'living', 'dining'],
}

export const UPPER_RULES: FloorRules = {
  weights: {
    corridor: -3,
    entry: -2,
    living: -1,
    dining: 0,
    office: 1,
    storage: 0,
    bedroom: 2,
    kitchen: 3,
    laundry: 3,
    bathroom: 4,
    shower: 4,
    wc: 4,
    technical: 1,
    garage: 40,
  },
  access: ['corridor', 'entry', 'living'],
}

/** Length that a flight of stairs needs to open onto a room. */
const MIN_ACCESS_EDGE = 1.2
const MIN_USABLE_SIDE = 1.2

export function stairsCost(stairs: SketchRect, rooms: readonly SketchRoom[], rules: FloorRules): number {
  let cost = 0
  let isReachable = false
  for (const { usage, rects } of rooms) {
    const covered = rects.reduce((sum, rect) => sum + overlapArea(stairs, rect), 0)
    const isCut = covered > PLAN_EPSILON
    const pieces = isCut ? cutOutRects(rects, [stairs], 0.01) : rects
    isReachable ||= rules.access.includes(usage) && pieces.some((piece) => opensOnto(stairs, piece))
    if (!isCut) continue
    const weight = (rules.weights as Partial<Record<SketchUsage, number>>)[usage] ?? 1
    cost += weight * covered + 2
    if (pieces.length === 0) cost += usage === 'corridor' ? 10 : 30
    cost += 30 * pieces.filter((piece) => shorterSide(piece) < MIN_USABLE_SIDE - PLAN_EPSILON).length
    cost += 0.5 * Math.max(0, pieces.length - rects.length)
    cost += 40 * Math.max(0, countRectGroups(pieces) - countRectGroups(rects))
  }
  return isReachable ? cost : cost + 25
}

function opensOnto(stairs: SketchRect, piece: SketchRect): boolean {
  return sharedEdgeLength(stairs, piece) >= MIN_ACCESS_EDGE - PLAN_EPSILON
}

function shorterSide(rect: SketchRect): number {
  return Math.min(rectWidth(rect), rectHeight(rect))
}

export function countRectGroups(rects: readonly SketchRect[]): number {
  return linkRects(rects).filter((link) => link === null).length
}

/** The part of a rectangle that no other covers; the others don't overlap. */
export function uncoveredArea(rect: SketchRect, others: readonly SketchRect[]): number {
  return others.reduce((rest, other) => rest - overlapArea(rect, other), rectArea(rect))
}
