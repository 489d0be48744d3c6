/** The action that builds a whole house: planned, given a free place, built, equipped, and set on its ground. */

import { isRecord } from '../../../shared/isRecord'
import { readHouseProgram } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { rectHeight, rectsBounds, rectWidth } from '../../geometry/plan/rects'
import { formatUiNumber } from '../../i18n/format'
import { tAiExec } from '../../i18n/texts/aiExec'
import { runGardenAction } from '../../site/garden/actions/run'
import { buildHouseOnSite } from '../../site/siting/buildHouseOnSite'
import { keptBuildingsNote } from '../../site/siting/keptBuildingsNote'
import { siteNotes } from '../../site/siting/siteNotes'
import { terraceInCorner } from '../house/asked'
import { sanitizeActionBrief, wishesOf } from '../house/brief'
import { withRoomsOf } from '../house/keptRooms'
import { houseProgramFromAction } from '../house/program'
import { unkeptWishes } from '../house/unkept'
import { runResizeAction } from './resize'
import type { ActionHandler, ActionRun } from './run'
import type { AiAction } from './types'

export const runHouseAction: ActionHandler = (run, asked) => {
  const { model } = run
  const freed = Array.isArray(asked.origin) ? null : run.freedPlace
  run.freedPlace = null
  const action = asked.keeps && freed?.program ? withRoomsKept(run, asked, freed.program) : asked
  const wanted = houseProgramFromAction(model, freed ? { ...action, origin: freed.origin } : action)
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
  if (action.sides) run.note(groundSidesNote(wanted)) // the planner keeps to the area, not to the sides
  if (action.terrace === 'corner' && !terraceInCorner(wanted)) run.note(tAiExec('terraceNotInCorner'))
  const below = (wanted.levels[0]?.rooms ?? []).map(({ usage }) => usage)
  if (action.bedroomBelow && !below.includes('bedroom')) run.note(tAiExec('noBedroomBelow'))
  if (action.bathroomBelow && !below.some((usage) => usage === 'shower' || usage === 'bathroom'))
    run.note(tAiExec('noBathroomBelow'))
  const { office, ...brief } = wishesOf(action)
  const isStudyKept = office !== undefined && action.bedroomBelow !== true // else it became the bedroom
  const unkept = action.levels ? [] : unkeptWishes({ ...brief, ...(isStudyKept && { office }) }, wanted)
  for (const note of [...(wanted.notes ?? []), ...unkept]) run.note(note)
  const isTold = siting?.outsideParcel && siting.existing.length > 0
  if (seat?.overflow && !isTold) run.note(tAiExec(seat.misplaced ? 'parcelMisplaced' : 'parcelOverflow'))
  if (servicesFailure) throw servicesFailure // the house stands where it should all the same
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

/**
 * The pool or the terrace that came with a house goes, or gives way to a pool of another size. The house is built anew
 * without it, with all that was done to it.
 */
export const runExtrasAction: ActionHandler = (run, action) => {
  const { model } = run
  const [id] = run.resolveToChange(action.target)
  const program = id === undefined ? null : readHouseProgram(model, id)
  const part = action.part === 'terrace' ? 'terrace' : 'pool'
  const rect = program?.extras[part]
  if (id === undefined || !program || !rect) throw new Error(tAiExec('errHouse'))
  if (!action.size && !run.mayDelete(id)) {
    run.blockedDeletions++
    return
  }
  const { [part]: _gone, ...extras } = program.extras
  model.attempt(() => {
    const { losses, seat, garden } = buildHouseOnSite(model, { ...program, extras }, { replace: id })
    run.losses.push(...losses)
    run.noteOnSite(...siteNotes({ seat, garden }))
    if (!Array.isArray(action.size)) return
    runGardenAction(run, { type: 'pool', size: PADDLING_POOL, center: action.center })
    const [length, width] = action.size
    runResizeAction(run, { type: 'resize', target: run.report.made.at(-1), length, width }) // looks for room
  })
}

function groundSidesNote({ levels }: HouseProgram): string | null {
  const dwelling = (levels[0]?.rooms ?? []).filter(({ usage }) => usage !== 'garage')
  const bounds = rectsBounds(dwelling.map(({ rect }) => rect))
  const sides = bounds && [rectWidth(bounds), rectHeight(bounds)].map((side) => formatUiNumber(side, 1))
  return sides && tAiExec('groundSides', { sides: `${sides.join(' × ')} m` })
}

export function houseMepOption(value: unknown): { electric: boolean; water: boolean } | null {
  const { electric, water } = isRecord(value) ? value : { electric: value === true, water: value === true }
  return electric === false && water === false
    ? null
    : { electric: electric !== false, water: water !== false }
}
