import { multiplyMat4, translationXYZ } from '../../geometry/mat4'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { type PushPullResult, pushPull } from '../../model/pushpull/pushPull'
import { wallFrontFaces } from '../walls/wallQueries'

/**
 * Pushes a face of the definition. Where that is the whole front of a wall, the shutters and the cladding that hang
 * on it go along.
 */
export function pushWallFace(
  model: Model,
  definitionId: string,
  faceId: string,
  distance: number,
  options: { forceNew?: boolean } = {},
): PushPullResult {
  const { mesh, instances } = model.def(definitionId)
  const isFront =
    definitionTypeOf(model, definitionId) === 'wall' && wallFrontFaces(mesh).every(({ id }) => id === faceId)
  const result = pushPull(mesh, faceId, distance, options)
  if (!isFront || result.mode === 'none') return result
  for (const { id, definitionId: part, transform } of [...instances.values()]) {
    if (!/^(?:shutters|cladding)$/.test(definitionTypeOf(model, part) ?? '')) continue
    model.updateInstance(id, { transform: multiplyMat4(translationXYZ(0, -distance), transform) })
  }
  return result
}
