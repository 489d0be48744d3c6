/**
 * Copying and deleting placed objects.
 *
 * A group's definition belongs to its one instance: it is copied and deleted with it. A component's is
 * shared by all its instances, and stays even when none is left.
 */

import type { Mat4 } from '../../geometry/mat4'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import { ZERO_VEC3 } from '../../geometry/vec3'
import { type Model, ROOT_ID } from '../document/model'
import type { Instance } from '../document/records'
import { copyMesh } from './copyMesh'

/** The id of the copy. Nested groups are copied too, components are shared; a copy of the root is a group. */
function copyDefinitionDeep(model: Model, definitionId: string, name?: string): string {
  const source = model.def(definitionId)
  const kind = source.kind === 'root' ? 'group' : source.kind
  const copy = model.createDefinition(name ?? source.name, kind, source.meta)
  const { vertices, edges, faces } = source.mesh
  const all = { vertices: [...vertices.keys()], edges: [...edges.keys()], faces: [...faces.keys()] }
  copyMesh(source.mesh, copy.mesh, all, { offset: ZERO_VEC3, keepCurves: true })
  for (const child of source.instances.values()) {
    model.addInstance(copy.id, ownDefinition(model, child.definitionId), child)
  }
  return copy.id
}

/** Deletes a definition that nothing places, with what it holds. The root and components stay. */
export function pruneDefinition(model: Model, definitionId: string): void {
  if (definitionId === ROOT_ID || model.isPlaced(definitionId)) return
  const { kind, mesh, instances } = model.def(definitionId)
  if (kind === 'component') return
  for (const child of [...instances.values()]) {
    model.removeInstance(child.id)
    pruneDefinition(model, child.definitionId)
  }
  mesh.clear()
  model.deleteDefinition(definitionId)
}

export function duplicateInstance(model: Model, instanceId: string, transform?: Mat4): Instance {
  const instance = model.instance(instanceId)
  const parent = model.instanceParent(instanceId)
  const definitionId = ownDefinition(model, instance.definitionId)
  return model.addInstance(parent, definitionId, transform ? { ...instance, transform } : instance)
}

/** Gives the instance a definition of its own, so that changing it changes no other. */
export function makeInstanceUnique(model: Model, instanceId: string): Instance {
  const { definitionId } = model.instance(instanceId)
  const copy = copyDefinitionDeep(model, definitionId, `${model.def(definitionId).name} (copie)`)
  const instance = model.updateInstance(instanceId, { definitionId: copy })
  pruneDefinition(model, definitionId)
  return instance
}

/** Lifts or lowers it to `z` in the frame of its parent; nothing when it is there already. */
export function setElevation(model: Model, instanceId: string, z: number): void {
  const { transform } = model.instance(instanceId)
  if (Math.abs(transform[14] - z) <= PLAN_EPSILON) return
  model.updateInstance(instanceId, { transform: transform.with(14, z) as unknown as Mat4 })
}

/** An id that names no instance is ignored: it may have gone with the one that held it. */
export function deleteInstance(model: Model, instanceId: string): void {
  if (!model.hasInstance(instanceId)) return
  const { definitionId } = model.instance(instanceId)
  model.removeInstance(instanceId)
  pruneDefinition(model, definitionId)
}

/** The definition that a further instance should place: a copy of a group, or the component itself. */
export function ownDefinition(model: Model, definitionId: string): string {
  return model.def(definitionId).kind === 'group' ? copyDefinitionDeep(model, definitionId) : definitionId
}
