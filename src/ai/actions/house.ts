/** The action that builds a whole house: planned, given a free place, built, equipped, and set on its ground. */

import { isRecord } from '../../../shared/isRecord'
import { rehearse } from '../../arch/edits/allOrNothing'
import { MAX_HOUSE_AREA } from '../../arch/house/brief/resolveHouseBrief'
import { poolBasinRect } from '../../arch/house/program/programBounds'
import { readHouseProgram } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { rectHeight, rectWidth } from '../../geometry/plan/rects'
import { formatUiNumber } from '../../i18n/format'
import { tAiExec } from '../../i18n/texts/aiExec'
import { deleteInstance } from '../../model/assembly/instances'
import { runGardenAction } from '../../site/garden/actions/run'
import { PAVINGS } from '../../site/garden/build/terrace'
import { TERRACE_MATERIALS } from '../../site/garden/fields'
import { buildHouseOnSite } from '../../site/siting/buildHouseOnSite'
import { keptBuildingsNote } from '../../site/siting/keptBuildingsNote'
import { siteNotes } from '../../site/siting/siteNotes'
import { findTerrain } from '../../site/terrain/lookup'
import { withTerraceOf } from '../house/asked'
import { sanitizeActionBrief } from '../house/brief'
import { withRoomsOf } from '../house/keptRooms'
import { houseProgramFromAction } from '../house/program'
import { planNotes } from '../house/unkept'
import { isFiniteNumber } from './fields'
import { standingAsAsked, standingNotes } from './houseOnPlot'
import { partsCalled } from './paintHouse'
import { runResizeAction } from './resize'
import type { ActionHandler, ActionRun } from './run'
import type { AiAction } from './types'

export const runHouseAction: ActionHandler = (run, asked) => {
  const { model } = run
  const freed = Array.isArray(asked.origin) ? null : run.freedPlace
  run.freedPlace = null
  const action =
    asked.keeps && freed?.program ? withRoomsKept(run, asked, freed.program) : fittingPlot(run, asked)
  const planned = houseProgramFromAction(model, freed ? { ...action, origin: freed.origin } : action)
  const wanted = standingAsAsked(model, planned, action.stands)
  const services = action.mep === undefined ? undefined : houseMepOption(action.mep)
  const { id, siting, seat, servicesFailure, losses, garden, unreached, barred } = model.attempt(() =>
    buildHouseOnSite(model, wanted, { exclude: freed?.furniture, handWork: freed?.handWork, services }),
  )
  run.losses.push(...losses)
  run.lastHouse = id
  run.remember(wanted.name, id)
  run.report.houses[id] = action
  run.note(siting && keptBuildingsNote(siting))
  run.noteOnSite(...siteNotes({ siting, seat, garden, unreached, barred }))
  for (const note of planNotes(asked.keeps ? action : asked, wanted)) run.note(note)
  for (const note of standingNotes(model, id, action.stands)) run.note(note)
  const isTold = siting?.outsideParcel && siting.existing.length > 0
  if (seat?.overflow && !isTold) run.note(tAiExec(seat.misplaced ? 'parcelMisplaced' : 'parcelOverflow'))
  if (servicesFailure) throw servicesFailure // the house stands where it should all the same
}

/** In square metres: only a larger house is built on trial, which takes its time. */
const MAY_FILL_PLOT = 250
const SMALLER_BY = 0.88

/** The largest of which the front door can be reached, where the one that was asked for would fill the plot. */
function fittingPlot({ model }: ActionRun, action: AiAction): AiAction {
  const { area = 0, ...brief } = sanitizeActionBrief(action.brief)
  const most = Math.min(area, MAX_HOUSE_AREA)
  if (most <= MAY_FILL_PLOT || action.keeps || action.origin || !findTerrain(model)) return action
  for (let less = most; less > MAY_FILL_PLOT / 2; less *= SMALLER_BY) {
    const smaller = { ...action, brief: { ...brief, area: Math.round(less) } }
    const { seat, unreached } = rehearse(model, () =>
      buildHouseOnSite(model, houseProgramFromAction(model, smaller)),
    )
    if (!seat?.overflow && !unreached.includes('entrance')) return less < most ? smaller : action
  }
  return action
}

/** A house that was changed in one thing: all else that stood there stays, unless its area was said. */
function withRoomsKept(run: ActionRun, action: AiAction, before: HouseProgram): AiAction {
  const asked = sanitizeActionBrief(action.brief)
  if (asked.area !== undefined) return action
  const keeps = sanitizeActionBrief(action.keeps)
  const kept = withRoomsOf(before, { ...keeps, ...asked }, (brief) =>
    houseProgramFromAction(run.model, { ...action, brief }),
  )
  if (kept.area !== keeps.area) run.note(tAiExec('areaForRooms', { area: formatUiNumber(kept.area ?? 0, 0) }))
  return { ...action, keeps: kept }
}

/** In metres: fits wherever a pool was. */
const PADDLING_POOL = [3, 2]
const LEAST_DECK = 0.3 // metres, as most houses have round their pool

/**
 * The pool or the terrace that came with a house goes, or gives way to a pool of another size. The house is built anew
 * without it, with all that was done to it, or with a terrace of that `size`. With a `side` the pool goes there. Shutters
 * only go. What is set `apart` stays where it is, as a thing of the garden.
 */
export const runExtrasAction: ActionHandler = (run, action) => {
  const { model } = run
  const [id] = run.resolveToChange(action.target)
  const program = id === undefined ? null : readHouseProgram(model, id)
  const part = action.part === 'terrace' ? 'terrace' : 'pool'
  const rect = program?.extras[part]
  if (id !== undefined && action.part === 'shutters') return takeShuttersOff(run, id)
  if (id === undefined || !program || !rect) throw new Error(tAiExec('errHouse'))
  const { side, apart } = action
  const material = TERRACE_MATERIALS.find(
    (material) => PAVINGS[material].id === partsCalled(model, id, 'terrace')[0]?.material,
  )
  if (!apart && !action.size && !side && !run.mayDelete(id)) {
    run.blockedDeletions++
    return
  }
  const basin = side ? poolBasinRect(program) : null
  const own = basin && [rectWidth(basin), rectHeight(basin)] // it only moves
  const { [part]: _gone, ...extras } = program.extras
  const isResized = part === 'terrace' && Array.isArray(action.size) && action.size.every(isFiniteNumber)
  const plan = isResized ? withTerraceOf(program, action.size as number[]) : { ...program, extras }
  model.attempt(() => {
    const { losses, seat, garden } = buildHouseOnSite(model, plan, { replace: id })
    run.losses.push(...losses)
    run.noteOnSite(...siteNotes({ seat, garden }))
    if (apart) return runGardenAction(run, { ...action, material, deck: LEAST_DECK, type: part })
    const size = Array.isArray(action.size) ? action.size : own
    if (!size || isResized) return
    runGardenAction(run, { type: 'pool', size: PADDLING_POOL, center: action.center })
    const [length, width] = size
    runResizeAction(run, { type: 'resize', target: run.report.made.at(-1), length, width, side }) // looks for room
  })
}

function takeShuttersOff(run: ActionRun, houseId: string) {
  const shutters = partsCalled(run.model, houseId, 'shutters')
  if (shutters.length === 0) throw new Error(tAiExec('errNoShutters'))
  if (run.mayDelete(houseId)) for (const { id } of shutters) deleteInstance(run.model, id)
  else run.blockedDeletions++
}

export function houseMepOption(value: unknown): { electric: boolean; water: boolean } | null {
  const { electric, water } = isRecord(value) ? value : { electric: value === true, water: value === true }
  return electric === false && water === false
    ? null
    : { electric: electric !== false, water: water !== false }
}
