/** Carries out the request for a house like the one that stands on the plot, as one undo step. */
import type { BuildingRecord } from '../../../shared/geo'
import { generateHouseServices } from '../../arch/services/generateHouseServices'
import { trackEvent } from '../../bridge/telemetry'
import type { EditorController } from '../../editor/EditorController'
import { tAiExec } from '../../i18n/texts/aiExec'
import { deleteInstance } from '../../model/assembly/instances'
import { tAiBox } from '../box/texts'
import { buildReplicaHouse, namesOf, type SiteDecision } from './build'
import { asksForNetworks } from './request'

/** Gives what to tell the user. */
export function runReplica(
  editor: EditorController,
  building: BuildingRecord,
  prompt: string,
  remove: SiteDecision['remove'],
): string {
  const { model } = editor
  editor.exitContext(editor.contextPath.length)
  const told = model.transact(tAiBox('replicaUndo'), () => {
    for (const { id } of remove) if (id) deleteInstance(model, id)
    const { inst, seat, message } = buildReplicaHouse(model, building)
    const sentences = [message]
    if (seat?.overflow) sentences.push(tAiExec(seat.misplaced ? 'parcelMisplaced' : 'parcelOverflow'))
    if (remove.length > 0)
      sentences.push(tAiBox('replaced', { count: remove.length, names: namesOf(remove) }))
    if (asksForNetworks(prompt)) {
      generateHouseServices(model, inst.id, { electric: true, water: true })
      sentences.push(tAiBox('mepAdded'))
    }
    return sentences.join(' ')
  })
  editor.zoomExtents()
  trackEvent('house_built', { source: 'replica' })
  return told
}
