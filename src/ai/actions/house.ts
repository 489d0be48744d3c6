/** The action that builds a whole house: planned, given a free place, built, equipped, and set on its ground. */

import { isRecord } from '../../../shared/isRecord'
import type { HouseProgram } from '../../arch/house/records'
import { rectHeight, rectsBounds, rectWidth } from '../../geometry/plan/rects'
import { formatUiNumber } from '../../i18n/format'
import { tAiExec } from '../../i18n/texts/aiExec'
import { buildHouseOnSite } from '../../site/siting/buildHouseOnSite'
import { keptBuildingsNote } from '../../site/siting/keptBuildingsNote'
import { siteNotes } from '../../site/siting/siteNotes'
import { sanitizeActionBrief } from '../house/brief'
import { houseProgramFromAction } from '../house/program'
import { unkeptWishes } from '../house/unkept'
import type { ActionHandler } from './run'

export const runHouseAction: ActionHandler = (run, action) => {
  const { model } = run
  const freed = Array.isArray(action.origin) ? null : run.freedPlace
  run.freedPlace = null
  const wanted = houseProgramFromAction(model, freed ? { ...action, origin: freed.origin } : action)
  const services = action.mep === undefined ? undefined : houseMepOption(action.mep)
  const { id, siting, seat, servicesFailure, losses, garden } = model.attempt(() =>
    buildHouseOnSite(model, wanted, { exclude: freed?.furniture, handWork: freed?.handWork, services }),
  )
  run.losses.push(...losses)
  run.lastHouse = id
  run.remember(wanted.name, id)
  run.note(siting && keptBuildingsNote(siting))
  run.noteOnSite(...siteNotes({ siting, seat, garden }))
  if (action.sides) run.note(groundSidesNote(wanted)) // the planner keeps to the area, not to the sides
  const unkept = action.levels ? [] : unkeptWishes(sanitizeActionBrief(action.brief), wanted)
  for (const note of [...(wanted.notes ?? []), ...unkept]) run.note(note)
  const isTold = siting?.outsideParcel && siting.existing.length > 0
  if (seat?.overflow && !isTold) run.note(tAiExec(seat.misplaced ? 'parcelMisplaced' : 'parcelOverflow'))
  if (servicesFailure) throw servicesFailure // the house stands where it should all the same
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
