/** Objects painted as a whole, whatever they are made of. */
import { tAiExec } from '../../i18n/texts/aiExec'
import { makeInstanceUnique } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import type { Instance } from '../../model/document/records'
import { faceArea } from '../../model/faces/queries'
import type { Mesh } from '../../model/mesh/mesh'

export function partsWithin(model: Model, { definitionId }: Instance): Instance[] {
  const parts = [...model.def(definitionId).instances.values()]
  return parts.flatMap((part) => [part, ...partsWithin(model, part)])
}

/** What most of the object is made of is replaced. Water and glass stay what they are. */
export function paintObject(model: Model, id: string, coat: string | ((old: string) => string)): void {
  const { definitionId } = model.instance(id)
  if (model.instancesOf(definitionId).length > 1) makeInstanceUnique(model, id)
  const instance = model.instance(id)
  const meshes = [instance, ...partsWithin(model, instance)].map((part) => model.def(part.definitionId).mesh)
  const main = mostOf(meshes)
  if (main === undefined) throw new Error(tAiExec('errPaint'))
  const material = typeof coat === 'string' ? coat : coat(main ?? instance.material ?? '')
  if (material === main) return // it is so already
  model.updateInstance(id, { material }) // for the faces without a material of their own
  if (main === null) return
  for (const mesh of meshes) {
    for (const face of mesh.faces.values()) if (face.material === main) mesh.setFace(face.id, { material })
  }
}

/** What covers most of them. */
function mostOf(meshes: readonly Mesh[]): string | null | undefined {
  const areas = new Map<string | null, number>()
  for (const mesh of meshes) {
    for (const face of mesh.faces.values()) {
      if (NOT_PAINTED.test(face.material ?? '')) continue
      areas.set(face.material, (areas.get(face.material) ?? 0) + faceArea(mesh, face))
    }
  }
  return [...areas].toSorted((a, b) => b[1] - a[1])[0]?.[0]
}

export function mainMaterialOf(model: Model, id: string): string | null {
  const instance = model.instance(id)
  const all = [instance, ...partsWithin(model, instance)]
  return mostOf(all.map(({ definitionId }) => model.def(definitionId).mesh)) ?? instance.material
}

export const NOT_PAINTED = /^(?:eau|verre|mosaique|plastique-noir)/
