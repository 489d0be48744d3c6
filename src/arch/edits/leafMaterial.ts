/** Materials and colours of doors and windows. */
import type { Model } from '../../model/document/model'
import type { WallOpening } from '../walls/wallOpenings'
import { addWindowFrame } from './openingTrim'

export const isGlass = (material: string | null) => material?.startsWith('verre') === true

/** A window shows it on its frame, and gets one when it has none yet; a kind of glass goes to the panes. */
export function setLeafMaterial(model: Model, wallId: string, opening: WallOpening, material: string): void {
  const { leaf, kind } = opening
  if (!leaf) return
  const { mesh } = model.def(model.instance(leaf).definitionId)
  const panes = kind === 'window' ? [...mesh.faces.values()].filter((face) => isGlass(face.material)) : []
  if (panes.length > 0 && isGlass(material)) {
    for (const { id } of panes) mesh.setFace(id, { material })
    return
  }
  if (kind === 'window' && panes.length === 0 && !isGlass(material)) addWindowFrame(model, wallId, opening)
  model.updateInstance(leaf, { material })
}
