/** What pictures of a model without a generated house are about. */
import { Box3, Vector3 } from 'three'
import type { EditorController } from '../../editor/EditorController'
import { definitionTypeOf } from '../../model/document/partMeta'
import type { Box3 as Box } from '../../site/scene/records'
import { findTerrain } from '../../site/terrain/lookup'
import { isBuilt } from '../garden/obstacles'

const FLAT = 0.5 // metres: a lawn or a drive that was drawn by hand

/** Around all that rises from the ground: a wide lawn or a far tree would make the house small. Else around everything. */
export function drawnBox({ model, renderer }: EditorController): Box | undefined {
  const built = new Box3()
  const terrain = findTerrain(model)?.inst.id
  for (const { id, definitionId } of model.root.instances.values()) {
    if (id === terrain || !isBuilt(definitionTypeOf(model, definitionId))) continue
    const box = renderer.instanceBounds([id])
    if (box && box.max.z - box.min.z > FLAT) built.union(box)
  }
  for (const { p } of model.root.mesh.vertices.values()) {
    if (p.z > FLAT) built.expandByPoint(new Vector3(p.x, p.y, 0)).expandByPoint(new Vector3(p.x, p.y, p.z))
  }
  const { min, max } = built.isEmpty() ? renderer.bounds : built
  return min.x > max.x ? undefined : [min.x, min.y, min.z, max.x, max.y, max.z]
}
