/**
 * Cuts the corners of a level's outline that its rooms ask for. A cut is only sound at an outer corner
 * of the building, with enough straight façade left on both sides for the walls to meet.
 */

import {
  crossXy,
  directionXy,
  distanceXy,
  isSlantedXy,
  lengthXy,
  type PlanPoint,
  samePointXy,
  subXy,
} from '../../../geometry/plan/planVectors'
import { ringSidesBetween } from '../../../geometry/polygon'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../../geometry/tolerances'
import { type CutRefusal, cornerCutPoints, cutRefusal, isCorner, MIN_STRAIGHT_FACADE } from '../cornerCuts'
import type { PlanCut, ProgramCut, ProgramRoom } from '../records'
import type { LevelInput } from './layoutLevel'

/** `wall` stays -1 until the slanted wall stands. */
export interface AppliedCut extends PlanCut {
  cut: ProgramCut
}

export function applyCornerCuts(
  loops: PlanPoint[][],
  { index: level, rooms, findings }: LevelInput,
): { loops: PlanPoint[][]; cuts: AppliedCut[] } {
  const changed = [...loops]
  const cuts: AppliedCut[] = []
  rooms.forEach((room, index) => {
    const seen = new Set<string>()
    for (const cut of room.cuts ?? []) {
      if (!isCorner(cut.corner) || seen.has(cut.corner)) continue
      seen.add(cut.corner)
      const reason =
        room.usage === 'stairs'
          ? 'stairwell'
          : (cutRefusal(room.rect, cut) ?? cutOutline(changed, room, index, cut, cuts))
      if (reason) findings.push({ kind: 'cut-refused', level, room: room.name, corner: cut.corner, reason })
    }
  })
  return { loops: cuts.length > 0 ? changed : loops, cuts }
}

/** Replaces the loop that holds the corner and notes the cut, or returns the reason against it. */
function cutOutline(
  loops: PlanPoint[][],
  room: ProgramRoom,
  roomIndex: number,
  cut: ProgramCut,
  cuts: AppliedCut[],
): CutRefusal | null {
  const { corner, px, py } = cornerCutPoints(room.rect, cut)
  const loopIndex = loops.findIndex((loop) => loop.some((point) => samePointXy(point, corner)))
  const loop = loops[loopIndex]
  if (!loop) return 'notOutside'
  const at = loop.findIndex((point) => samePointXy(point, corner))
  const before = loop[(at + loop.length - 1) % loop.length]!
  const after = loop[(at + 1) % loop.length]!
  const incoming = subXy(corner, before)
  const outgoing = subXy(after, corner)
  if (isSlantedXy(before, corner) || isSlantedXy(corner, after) || crossXy(incoming, outgoing) <= 0) {
    return 'notOutside'
  }
  const [a, b] = Math.abs(incoming[1]) <= PLAN_EPSILON ? [px, py] : [py, px]
  if (
    distanceXy(a, corner) > lengthXy(incoming) + PLAN_EPSILON ||
    distanceXy(b, corner) > lengthXy(outgoing) + PLAN_EPSILON
  ) {
    return 'notOutside'
  }
  const candidate = [...loop.slice(0, at), a, b, ...loop.slice(at + 1)].filter(
    (point, i, all) => !samePointXy(point, all[(i + 1) % all.length]!),
  )
  if (!leavesStraightFacade(candidate, a, b)) return 'notOutside'
  loops[loopIndex] = candidate
  const [dx, dy] = directionXy(a, b)
  cuts.push({ room: roomIndex, wall: -1, corner, a, b, n: [dy, -dx], cut })
  return null
}

function leavesStraightFacade(loop: readonly PlanPoint[], a: PlanPoint, b: PlanPoint): boolean {
  const [before, , , after] = ringSidesBetween(loop).find(([, from]) => samePointXy(from, a))!
  const isFacade = (from: PlanPoint, to: PlanPoint) =>
    !isSlantedXy(from, to) && distanceXy(to, from) >= MIN_STRAIGHT_FACADE - PLAN_EPSILON
  const slanted = subXy(b, a)
  return (
    isFacade(before, a) &&
    isFacade(b, after) &&
    crossXy(subXy(a, before), slanted) > ROUNDING_SLACK &&
    crossXy(slanted, subXy(after, b)) > ROUNDING_SLACK
  )
}
