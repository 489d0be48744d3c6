/** Turning and centring the photographs on what is selected. Each is one undo step. */
import { entryOf } from '../../../shared/remember'
import type { MaterialRecord } from '../../model/document/records'
import { resolveTexturePlacement } from '../../model/materials/placement'
import { resolveMaterial } from '../../model/materials/resolve'
import { deriveMaterialVariant, type MaterialChanges, storeMaterial } from '../../model/materials/variants'
import type { FaceRecord } from '../../model/mesh/records'
import { computeFaceUvFrames, planarFrameCoords } from '../../model/uvFrames'
import type { EditorController } from '../EditorController'
import { selectedFaces, selectedInstances } from '../selection'
import { tEditorCore } from '../texts/core'

function texturedMaterial({ model }: EditorController, id: string | null): MaterialRecord | null {
  const material = resolveMaterial(model, id)
  return material && resolveTexturePlacement(material) ? material : null
}

export const selectionHasTexturedMaterial = (editor: EditorController): boolean =>
  [...selectedFaces(editor), ...selectedInstances(editor)].some(({ material }) =>
    texturedMaterial(editor, material),
  )

/** Returns the number of faces and objects changed. */
export function rotateSelectedTextures(editor: EditorController, angle = 90): number {
  const { model, context } = editor
  const variants = new Map<string, string | null>()
  const turned = (id: string | null): string | null => {
    if (!id) return null
    return entryOf(variants, id, () => {
      const material = texturedMaterial(editor, id)
      return (
        material && storeVariant(editor, material, { rotation: (material.texture?.rotation ?? 0) + angle })
      )
    })
  }
  let changed = 0
  model.transact(tEditorCore('actRotateTexture'), () => {
    for (const { id, material: current } of selectedFaces(editor)) {
      const material = turned(current)
      if (!material) continue
      context.mesh.setFace(id, { material })
      changed++
    }
    for (const { id, material: current } of selectedInstances(editor)) {
      const material = turned(current)
      if (!material) continue
      model.updateInstance(id, { material })
      changed++
    }
  })
  if (!changed) editor.toast(tEditorCore('selectTextured'))
  return changed
}

/** Centres the pattern across the faces of each material, and stands it on their lowest point. */
export function recentreSelectedTextures(editor: EditorController): number {
  const { model, context } = editor
  const { mesh } = context
  const groups = new Map<string, FaceRecord[]>()
  for (const face of selectedFaces(editor)) {
    if (!face.material || !texturedMaterial(editor, face.material)) continue
    groups.set(face.material, [...(groups.get(face.material) ?? []), face])
  }
  if (!groups.size) {
    editor.toast(tEditorCore('selectTexturedFaces'))
    return 0
  }
  const frames = computeFaceUvFrames(mesh)
  let changed = 0
  model.transact(tEditorCore('actRecenterTexture'), () => {
    for (const [id, faces] of groups) {
      const material = texturedMaterial(editor, id)
      const placement = material && resolveTexturePlacement(material)
      if (!placement) continue
      const { rotation, size } = placement.transform
      const angle = (rotation * Math.PI) / 180
      const places = faces.flatMap((face) => {
        const frame = frames.get(face.id)
        return frame
          ? face.outer.map((vertex) => turn(planarFrameCoords(frame, mesh.pos(vertex)), angle))
          : []
      })
      if (!places.length) continue
      const across = places.map(([a]) => a)
      const middle = (Math.min(...across) + Math.max(...across)) / 2
      const lowest = Math.min(...places.map(([, b]) => b))
      const offset: [number, number] = [modulo(size[0] / 2 - middle, size[0]), modulo(-lowest, size[1])]
      const variant = storeVariant(editor, material, { offset })
      for (const face of faces) mesh.setFace(face.id, { material: variant })
      changed += faces.length
    }
  })
  return changed
}

const turn = ([s, t]: readonly [number, number], angle: number): [number, number] => [
  Math.cos(angle) * s + Math.sin(angle) * t,
  Math.cos(angle) * t - Math.sin(angle) * s,
]

const modulo = (value: number, size: number) => ((value % size) + size) % size

function storeVariant(
  { model }: EditorController,
  material: MaterialRecord,
  changes: MaterialChanges,
): string {
  return storeMaterial(model, deriveMaterialVariant(material, changes))
}
