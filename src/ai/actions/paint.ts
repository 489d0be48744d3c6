/** Paints whole objects. */

import { tAiExec } from '../../i18n/texts/aiExec'
import { makeInstanceUnique } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { readPartMetaOf, writePartMeta } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { faceArea } from '../../model/faces/queries'
import { Mesh } from '../../model/mesh/mesh'
import { drawFence } from '../../site/garden/build/fence'
import type { GardenRecord } from '../../site/garden/records'
import { analyzeGardenSite } from '../../site/garden/site'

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

const NOT_PAINTED = /^(?:eau|verre)/

/** The leaves of its gates, and neither the fence nor their pillars: a second drawing tells which faces they are. */
export function paintGates(model: Model, id: string, material: string): void {
  const { definitionId } = model.instance(id)
  const record = readPartMetaOf(model, definitionId) as GardenRecord | null // by its type
  if (record?.type !== 'garden-fence' || !record.plan) return
  const { plan } = record
  const drawnWith = (leaves: string) => ({
    ...plan,
    gates: plan.gates.map((gate) => ({ ...gate, material: leaves })),
  })
  let drawn = 0
  const marked = new Mesh((prefix) => `${prefix}${drawn++}`)
  drawFence(marked, drawnWith(id), record, analyzeGardenSite(model).zAt)
  const { mesh } = model.def(definitionId)
  const faces = [...mesh.faces.keys()]
  for (const [i, face] of [...marked.faces.values()].entries())
    if (face.material === id && faces[i]) mesh.setFace(faces[i], { material })
  writePartMeta(model, definitionId, { ...record, plan: drawnWith(material) })
}

/** It stands alone in a hedge. */
export function isGateAlone(model: Model, id: string): boolean {
  const record = readPartMetaOf(model, model.instance(id).definitionId) as GardenRecord | null // by its type
  return record?.type === 'garden-fence' && record.plan?.runs.length === 0
}
