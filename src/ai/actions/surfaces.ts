/** Actions on what is there: openings in walls, materials, deletions. */
import { isHouseInstance } from '../../arch/house/readHouse'
import { tAiExec } from '../../i18n/texts/aiExec'
import { deleteInstance } from '../../model/assembly/instances'
import { cutOpening } from '../../model/primitives/opening'
import { actionMaterial, isFiniteNumber, positiveLength } from './fields'
import type { ActionHandler, ActionRun } from './run'

export const SURFACE_HANDLERS = {
  opening(run, { target, kind, width, height, position, sill }) {
    const [wall] = run.resolveToChange(target)
    const size = { width: positiveLength(width), height: positiveLength(height) }
    if (wall === undefined || !size.width || !size.height || !isFiniteNumber(position)) {
      throw new Error(tAiExec('errOpening'))
    }
    const opening = {
      kind: kind === 'door' || kind === 'window' ? kind : 'hole',
      position,
      width: size.width,
      height: size.height,
      sill: isFiniteNumber(sill) ? sill : undefined,
    } as const
    if (!cutOpening(run.model, wall, opening)) throw new Error(tAiExec('errOpeningFit'))
  },

  paint(run, action) {
    const ids = run.resolveToChange(action.target)
    const material = actionMaterial(action.material)
    if (ids.length === 0 || !material) throw new Error(tAiExec('errPaint'))
    for (const id of ids) run.model.updateInstance(id, { material })
  },

  delete(run, { target }) {
    for (const id of run.resolveToChange(target)) {
      if (run.mayDelete(id)) deleteObject(run, id)
      else run.blockedDeletions++
    }
  },
} satisfies Record<string, ActionHandler>

/** A house that comes next takes the place of one that goes. */
function deleteObject(run: ActionRun, id: string) {
  const { model } = run
  const instance = model.root.instances.get(id)
  if (instance && isHouseInstance(model, id))
    run.freedOrigin = [instance.transform[12], instance.transform[13]]
  deleteInstance(model, id)
}
