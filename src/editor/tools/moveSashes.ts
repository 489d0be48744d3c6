/** A door or window that is moved in its wall takes its opening along, as a request with the wand does. */
import { changeOpening } from '../../arch/edits/openingRequests'
import { openingTarget } from '../../arch/edits/resolveTarget'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { wallRecordOf } from '../../arch/walls/wallQueries'
import type { Vec3 } from '../../geometry/vec3'
import { tAiWand } from '../../i18n/texts/aiWand'
import type { EditorController } from '../EditorController'
import { errorText } from '../errorText'
import { selectInstances } from '../selection'
import { tEditorTools } from '../texts/tools'
import type { TransformTargets } from './transformSelection'

/** A hand that moves along the wall also strays up and down by this part of the way. */
const STRAYING = 0.2

/** False, with nothing done, where the targets are anything else. `step` is in the wall's frame. */
export function moveSashes(
  editor: EditorController,
  { instances, faces, edges }: TransformTargets,
  step: Vec3,
): boolean {
  const { model, contextPath } = editor
  const wallId = contextPath.at(-1)
  if (wallId === undefined || !wallRecordOf(model, wallId) || faces.length + edges.length > 0) return false
  const openings = listWallOpenings(model, wallId).filter(({ leaf }) => leaf && instances.includes(leaf))
  if (openings.length === 0 || openings.length < instances.length) return false

  const [along, up] = [Math.abs(step.x), Math.abs(step.z)]
  if (Math.abs(step.y) > Math.max(along, up)) {
    editor.toast(tEditorTools('sashStays'), 'error')
    return true
  }
  const way = { ...(along > STRAYING * up && { dx: step.x }), ...(up > STRAYING * along && { dz: step.z }) }
  const remarks: string[] = []
  try {
    const leaves = model.transact(tEditorTools('actMove'), () =>
      // the foremost first: the others follow into the place that it leaves
      openings
        .toSorted((a, b) => (b.x0 - a.x0) * step.x)
        .flatMap((opening) => {
          const target = openingTarget(model, contextPath, opening, null, 'front')
          const result = changeOpening(model, target, { type: 'edit-opening', ...way })
          if (result.applied === 0) throw new Error(result.message)
          const place = result.target?.opening
          const now = listWallOpenings(model, wallId).find(
            ({ x0, z0 }) => x0 === place?.x0 && z0 === place.z0,
          )
          const off = Math.abs((now?.x0 ?? opening.x0) - opening.x0 - (way.dx ?? 0))
          // the nearest free place may lie behind another window
          if (off > (opening.x1 - opening.x0) / 2) throw new Error(tAiWand('noRoomDims'))
          if (result.differs) remarks.push(result.message)
          return now?.leaf ?? []
        }),
    )
    selectInstances(editor, leaves)
    if (remarks.length > 0) editor.toast(remarks.join(' '))
  } catch (failure) {
    editor.toast(errorText(failure), 'error')
  }
  return true
}
