/**
 * The action that gives what stands in the garden another size. It stays the same thing in the same place: hedges and
 * fences along their line, terraces against their wall, pools round their middle.
 */

import { instanceDisplayName } from '../../arch/walls/wallInfo'
import { clampValue, round2 } from '../../geometry/plan/planGrid'
import { formatUiNumber } from '../../i18n/format'
import { localizeName } from '../../i18n/names/localizeName'
import { tAiExec } from '../../i18n/texts/aiExec'
import { readPartMetaOf, writePartMeta } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { openHedgeFor } from '../../site/garden/actions/gateInHedge'
import { addGardenPath, openCurve } from '../../site/garden/actions/paths'
import { drawFence } from '../../site/garden/build/fence'
import { drawHedge } from '../../site/garden/build/hedge'
import { redrawAs } from '../../site/garden/drapeGarden'
import { gateFor, resizeGate } from '../../site/garden/gates'
import { deleteWithGround } from '../../site/garden/ownGround'
import type { GardenRecord, GardenRecordOf } from '../../site/garden/records'
import { analyzeGardenSite } from '../../site/garden/site'
import type { FreeObjectMeta } from '../../site/objects/insertFreeObject'
import { setChairs } from './chairs'
import { changeSides, LINE_HEIGHTS } from './lineSides'
import { changed, factorOf, placed, type ResizeAction } from './newSize'
import { paintObject } from './paint'
import { resizePool } from './resizePool'
import { resizeTerrace } from './resizeTerrace'
import type { ActionRun, HandlerOf } from './run'

export const runResizeAction: HandlerOf<'resize'> = (run, action) => {
  const ids = run.resolveToChange(action.target)
  if (ids.length === 0) throw new Error(tAiExec('errScale'))
  for (const id of ids) {
    const instance = run.model.instance(id)
    const record = readPartMetaOf(run.model, instance.definitionId) as GardenRecord | FreeObjectMeta | null // by its type
    const before = new Set(run.model.root.instances.keys())
    run.model.attempt(() => resize(run, instance, record, action))
    const rebuilt = [...run.model.root.instances.keys()].findLast((other) => !before.has(other))
    const now = run.model.hasInstance(id) ? id : rebuilt
    if (now === undefined) continue // all its sides were taken away
    run.recall(id, now) // for what comes beside it
    if (instance.material) paintObject(run.model, now, instance.material)
  }
}

function resize(
  run: ActionRun,
  instance: Instance,
  record: GardenRecord | FreeObjectMeta | null,
  action: ResizeAction,
) {
  switch (record?.type) {
    case 'free-object':
      return setChairs(run, instance, record, action)
    case 'garden-hedge':
    case 'garden-fence':
      if (action.except || action.along || action.heights) return changeSides(run, instance, action)
      if (record.type === 'garden-fence' && action.gate) return resizeOneGate(run, instance, record, action)
      return raise(run, instance, record, action)
    case 'garden-terrace':
      return resizeTerrace(run, instance, record, action)
    case 'garden-pool':
      return resizePool(run, instance, record, action)
    case 'garden-path':
      return rebuildPath(run, instance, record, action)
    default:
      throw new Error(tAiExec('errScale'))
  }
}

function resizeOneGate(
  { model }: ActionRun,
  instance: Instance,
  record: GardenRecordOf<'garden-fence'>,
  action: ResizeAction,
) {
  const gate = record.plan && gateFor(record.plan, action.gate === 'walk' ? 'walk' : 'drive')
  const width =
    gate && clampValue(changed(action, 'width', gate.width) ?? gate.width * factorOf(action), 0.8, 6)
  const plan = width && resizeGate(record.plan!, gate, width)
  if (!plan) throw new Error(tAiExec('noWiderGate'))
  const site = analyzeGardenSite(model)
  if (plan.runs.length === 0) openHedgeFor(site, { ...gate, width }) // in which it stands
  const points = plan.runs.length > 0 ? plan.runs.flat() : record.points
  redrawAs(site, instance, { ...record, plan, points })
}

function raise(
  run: ActionRun,
  { id, definitionId }: Instance,
  record: GardenRecordOf<'garden-hedge' | 'garden-fence'>,
  action: ResizeAction,
) {
  const { model } = run
  const [least, most] = LINE_HEIGHTS[record.type]
  const wished = changed(action, 'height', record.height) ?? record.height * factorOf(action)
  const height = round2(clampValue(wished, least, most))
  const what = localizeName(instanceDisplayName(model, id))
  const isOtherSpecies =
    action.species !== undefined && 'species' in record && action.species !== record.species
  if (height === record.height && !isOtherSpecies) throw new Error(tAiExec('soAlready', { what }))
  if (wished < least || wished > most)
    run.note(tAiExec('heightLimit', { what, height: formatUiNumber(height, 1) }))
  const { mesh } = model.def(definitionId)
  const { zAt } = analyzeGardenSite(model)
  if (record.type === 'garden-fence' && !record.plan) throw new Error(tAiExec('errScale'))
  if (record.type === 'garden-hedge') {
    const { species = record.species } = action
    const grown = { ...record, height, species }
    writePartMeta(model, definitionId, grown)
    mesh.clear()
    return drawHedge(model, mesh, grown, zAt)
  }
  const raised = { ...record, height, isHigh: true }
  writePartMeta(model, definitionId, raised)
  mesh.clear()
  drawFence(mesh, record.plan!, raised, zAt)
}

function rebuildPath(
  run: ActionRun,
  instance: Instance,
  record: GardenRecordOf<'garden-path'>,
  action: ResizeAction,
) {
  const wished = changed(action, 'width', record.width) ?? record.width * factorOf(action)
  const width = clampValue(wished, 0.4, 8)
  const { material = record.material } = action
  if (width === record.width && material === record.material && action.curved !== true)
    throw new Error(tAiExec('soAlready', { what: localizeName(instanceDisplayName(run.model, instance.id)) }))
  deleteWithGround(run.model, [instance.id])
  const site = analyzeGardenSite(run.model)
  const line = placed(instance, record.points)
  const points = action.curved === true ? openCurve(run, site, line, width) : line
  addGardenPath(run, site, points, width, material, 'other', instance.name || undefined)
}
