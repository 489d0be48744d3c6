/** Façades that were pushed by hand from corner to corner: all that continues them on a sheet goes along. */
import { besideFace, type PushedFace } from '../../arch/services/handEdits/pushedFaces'
import { dotXy, type PlanPoint, samePointXy } from '../../geometry/plan/planVectors'
import { SAME_PLACE } from '../../geometry/tolerances'
import type { PlanHouse } from '../records'

export const isFacade = ({ wall, out }: PushedFace) =>
  wall.outward !== undefined && dotXy(out, wall.outward) > 0

/** On one level. */
export function pushedFacades({ generated, pushed }: PlanHouse, index: number): PushedFace[] {
  const { loops, z } = generated.levels[index]!
  const corners = loops.flat()
  const isWhole = (face: PushedFace) =>
    face.isWhole &&
    face.span.every((s) => corners.some((corner) => samePointXy(corner, besideFace(face, s, 0), SAME_PLACE)))
  return pushed.filter((face) => face.z0 < z && face.z1 > z && isFacade(face) && isWhole(face))
}

/** Where a corner of the house is now. */
export function cornerNow(facades: readonly PushedFace[], corner: PlanPoint): PlanPoint {
  for (const face of facades) {
    const end = face.span.findIndex((s) => samePointXy(corner, besideFace(face, s, 0), SAME_PLACE))
    if (end >= 0) return besideFace(face, face.front[end]!, face.by)
  }
  return corner
}
