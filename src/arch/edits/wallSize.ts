/** Length and height of drawn walls. Both answer with the reason when nothing could be done, else with null. */
import { round4 } from '../../geometry/plan/planGrid'
import { SAME_PLACE } from '../../geometry/tolerances'
import { distanceVec3 } from '../../geometry/vec3'
import { tAiWand } from '../../i18n/texts/aiWand'
import type { Model } from '../../model/document/model'
import { writePartMeta } from '../../model/document/partMeta'
import { wallInfo } from '../walls/wallInfo'
import { listWallOpenings } from '../walls/wallOpenings'
import { wallRecordOf } from '../walls/wallQueries'
import { endsOf, moveEnd, type WallEndPoints } from './cornerNeighbours'

const SHORTEST = 0.1
const LONGEST = 100
const LOWEST = 0.1
const HIGHEST = 12
const ABOVE_OPENING = 0.05

/** The end that touches no other wall moves. */
export function setWallLength(model: Model, wallId: string, length: number): string | null {
  const wall = wallInfo(model, wallId)
  if (!wall) return tAiWand('notWall')
  if (wall.house) return tAiWand('houseWallLength')
  if (!(length >= SHORTEST && length <= LONGEST)) return tAiWand('lengthRange')
  const end = endsOf(model, wallId)
    .toReversed()
    .find((one) => !isJoined(model, wallId, one))
  if (!end) return tAiWand('wallJoined')
  const change = length - wall.length
  return moveEnd(model, wallId, end, end.isStart ? -change : change) ? null : tAiWand('openingInWay')
}

function isJoined(model: Model, wallId: string, { points }: WallEndPoints): boolean {
  const others = [...model.def(model.instanceParent(wallId)).instances.keys()].filter((id) => id !== wallId)
  const corners = others.flatMap((id) => endsOf(model, id).flatMap((end) => end.points))
  return points.some((point) => corners.some((corner) => distanceVec3(point, corner) < SAME_PLACE))
}

export function setWallHeight(model: Model, wallId: string, height: number): string | null {
  const wall = wallInfo(model, wallId)
  const record = wallRecordOf(model, wallId)
  if (!wall || !record) return tAiWand('notWall')
  if (wall.house) return tAiWand('houseWallHeight')
  if (!(height >= LOWEST && height <= HIGHEST)) return tAiWand('heightRange')
  if (listWallOpenings(model, wallId).some(({ z1 }) => z1 > height - ABOVE_OPENING)) {
    return tAiWand('openingInWay')
  }
  const { definitionId } = model.instance(wallId)
  const { mesh } = model.def(definitionId)
  const top = [...mesh.vertices.values()].filter(({ p }) => Math.abs(p.z - wall.height) < SAME_PLACE)
  if (top.length === 0) return tAiWand('topEdited')
  for (const { id, p } of top) mesh.setVertex(id, { ...p, z: height })
  writePartMeta(model, definitionId, { ...record, height: round4(height) })
  return null
}
