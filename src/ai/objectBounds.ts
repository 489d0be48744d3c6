import { type Mat4, multiplyMat4 } from '../geometry/mat4'
import type { Model } from '../model/document/model'
import { definitionBounds, isShown } from '../model/document/queries'
import type { Bounds3 } from '../model/mesh/records'

/**
 * Bounds of the object at the end of a path, in the model or in a frame of one's own, without its hidden parts unless all are hidden. They come from
 * the document, since the view follows only after the transaction, and leaves out faces in some styles.
 */
export function objectBounds(model: Model, path: readonly string[], frame?: Mat4): Bounds3 | null {
  const { id } = model.pathDefinition(path)
  const inModel = model.pathMatrix(path)
  const matrix = frame ? multiplyMat4(frame, inModel) : inModel
  return (
    definitionBounds(model, id, matrix, (_, part) => !isShown(model, part)) ??
    definitionBounds(model, id, matrix)
  )
}
