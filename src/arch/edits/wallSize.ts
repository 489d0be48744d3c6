/** Length and height of drawn walls. What can't be is thrown, with the reason. */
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
export function setWallLength(model: Model, wallId: string, length: number): void {
  const wall = wallInfo(model, wallId)
  if (!wall) throw new Error(tAiWand('notWall'))
  if (wall.house) throw new Error(tAiWand('houseWallLength'))
  if (!(length >= SHORTEST && length <= LONGEST)) throw new Error(tAiWand('lengthRange'))
  const end = endsOf(model, wallId)
    .toReversed()
    .find((one) => !isJoined(model, wallId, one))
  if (!end) throw new Error(tAiWand('wallJoined'))
  const change = length - wall.length
  if (!moveEnd(model, wallId, end, end.isStart ? -change : change)) throw new Error(tAiWand('openingInWay'))
}

function isJoined(model: Model, wallId: string, { points }: WallEndPoints): boolean {
  const others = [...model.def(model.instanceParent(wallId)).instances.keys()].filter((id) => id !== wallId)
  const corners = others.flatMap((id) => endsOf(model, id).flatMap((end) => end.points))
  return points.some((point) => corners.some((corner) => distanceVec3(point, corner) < SAME_PLACE))
}

export function setWallHeight(model: Model, wallId: string, height: number): void {
  const wall = wallInfo(model, wallId)
  const record = wallRecordOf(model, wallId)
  if (!wall || !record) throw new Error(tAiWand('notWall'))
  if (wall.house) throw new Error(tAiWand('houseWallHeight'))
  if (!(height >= LOWEST && height <= HIGHEST)) throw new Error(tAiWand('heightRange'))
  if (listWallOpenings(model, wallId).some(({ z1 }) => z1 > height - ABOVE_OPENING)) {
    throw new Error(tAiWand('openingInWay'))
  }
  const { definitionId } = model.instance(wallId)
  const { mesh } = model.def(definitionId)
  const top = [...mesh.vertices.values()].filter(({ p }) => Math.abs(p.z - wall.height) < SAME_PLACE)
  if (top.length === 0) throw new Error(tAiWand('topEdited'))
  for (const { id, p } of top) mesh.setVertex(id, { ...p, z: height })
  writePartMeta(model, definitionId, { ...record, height: round4(height) })
}
