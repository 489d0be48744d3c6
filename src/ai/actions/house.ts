/** The action that builds a whole house: planned, given a free place, built, equipped, and set on its ground. */

import { isRecord } from '../../../shared/isRecord'
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { generateHouseServices } from '../../arch/services/generateHouseServices'
import { translationXYZ } from '../../geometry/mat4'
import { tAiExec } from '../../i18n/texts/aiExec'
import { ROOT_ID } from '../../model/document/model'
import { settleHouse } from '../../site/garden/ownGround'
import { houseInstanceBounds, planRect } from '../../site/siting/footprints'
import { keptBuildingsNote } from '../../site/siting/keptBuildingsNote'
import { type SitingResult, siteHouseProgram } from '../../site/siting/siteHouse'
import { houseProgramFromAction } from '../house/program'
import type { ActionHandler, ActionRun } from './run'

/** Of the planner's notes, the one that the user has to know: the area is not the one asked for. */
const PLANNER_AREA_NOTE_PATTERN =
  /^(?:surface ramenée|(?:floor )?area (?:reduced|brought|limited|capped|raised|increased|adjusted|set))/i

export const runHouseAction: ActionHandler = (run, action) => {
  const { model } = run
  const freed = Array.isArray(action.origin) ? null : run.freedPlace
  run.freedPlace = null
  const exclude = freed?.furniture ?? []
  const wanted = houseProgramFromAction(model, freed ? { ...action, origin: freed.origin } : action)
  const siting = siteHouseProgram(model, wanted, { exclude })
  const { program } = siting
  run.note(keptBuildingsNote(siting))
  for (const note of program.notes ?? []) if (PLANNER_AREA_NOTE_PATTERN.test(note)) run.note(note)

  const house = model.attempt(() => buildHouseModel(model, ROOT_ID, program)).id
  run.lastHouse = house
  run.remember(program.name, house)
  const failure = equip(run, house, action.mep)
  if (siting.existing.length > 0) moveClear(run, house, siting, exclude)
  const seat = settleHouse(model, house)
  if (seat?.overflow && !siting.outsideParcel)
    run.note(tAiExec(seat.misplaced ? 'parcelMisplaced' : 'parcelOverflow'))
  if (failure) throw failure // a house without services is still a house, and stands where it should
}

export function houseMepOption(value: unknown): { electric: boolean; water: boolean } | null {
  const { electric, water } = isRecord(value) ? value : { electric: value === true, water: value === true }
  return electric === false && water === false
    ? null
    : { electric: electric !== false, water: water !== false }
}

/** Gives what went wrong, for later. */
function equip({ model }: ActionRun, house: string, mep: unknown): Error | null {
  const services = houseMepOption(mep)
  if (!services) return null
  try {
    model.attempt(() => generateHouseServices(model, house, services))
    return null
  } catch (failure) {
    return failure instanceof Error ? failure : new Error(tAiExec('error'))
  }
}

/** As built, a house is larger than its programme tells: roof, steps and canopy stand out. */
function moveClear({ model }: ActionRun, house: string, { program }: SitingResult, exclude: string[]) {
  const bounds = houseInstanceBounds(model, house)
  if (!bounds) return
  const { origin } = siteHouseProgram(model, program, {
    exclude: [house, ...exclude],
    extent: planRect(bounds),
  }).program
  if (origin[0] === program.origin[0] && origin[1] === program.origin[1]) return
  model.updateInstance(house, { transform: translationXYZ(origin[0], origin[1], 0) })
}
