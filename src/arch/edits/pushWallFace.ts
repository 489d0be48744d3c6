import { IDENTITY_MAT4, multiplyMat4, transformPoint, translationXYZ } from '../../geometry/mat4'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { loopPositions, pointsBounds } from '../../model/faces/queries'
import { type PushPullResult, pushPull } from '../../model/pushpull/pushPull'
import { wallInfo } from '../walls/wallInfo'
import { innermostWallPath } from '../walls/wallQueries'
import { followSide } from './levelTrim'

/**
 * Pushes a face of the group at the end of the path. Where that is a whole side of a wall or of its lining, what
 * belongs to the side goes along: shutters and cladding outside, skirting, tiles and floor in a room.
 */
export function pushWallFace(
  model: Model,
  path: readonly string[],
  faceId: string,
  distance: number,
  options: { forceNew?: boolean } = {},
): PushPullResult {
  const { mesh, instances } = model.pathDefinition(path)
  const { normal, outer } = mesh.face(faceId)
  const isWhole =
    Math.abs(normal.y) > 0.99 &&
    [...mesh.faces.values()].every(({ id, normal: { y } }) => id === faceId || y * normal.y < 0.9)
  const wallPath = innermostWallPath(model, path)
  const wall = wallPath && wallInfo(model, wallPath.at(-1)!)
  const toWall = path
    .slice(wallPath?.length)
    .reduce((matrix, id) => multiplyMat4(matrix, model.instance(id).transform), IDENTITY_MAT4)
  const side = pointsBounds(loopPositions(mesh, outer).map((p) => transformPoint(toWall, p)))!
  const result = pushPull(mesh, faceId, distance, options)
  if (!isWhole || !wall?.house || result.mode === 'none') return result

  const way = normal.y * distance
  if (wall.role !== 'exterior' || normal.y > 0) {
    followSide(model, wall, side, way)
    return result
  }
  for (const { id, definitionId, transform } of [...instances.values()]) {
    if (!/^(?:shutters|cladding)$/.test(definitionTypeOf(model, definitionId) ?? '')) continue
    model.updateInstance(id, { transform: multiplyMat4(translationXYZ(0, way), transform) })
  }
  return result
}
