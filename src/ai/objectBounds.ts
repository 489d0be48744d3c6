import type { Model } from '../model/document/model'
import { definitionBounds, isShown } from '../model/document/queries'
import type { Bounds3 } from '../model/mesh/records'

/**
 * World bounds of the object at the end of a path, without its hidden parts unless all are hidden. They come from
 * the document, since the view follows only after the transaction, and leaves out faces in some styles.
 */
export function objectBounds(model: Model, path: readonly string[]): Bounds3 | null {
  const { id } = model.pathDefinition(path)
  const matrix = model.pathMatrix(path)
  return (
    definitionBounds(model, id, matrix, (_, part) => !isShown(model, part)) ??
    definitionBounds(model, id, matrix)
  )
}
