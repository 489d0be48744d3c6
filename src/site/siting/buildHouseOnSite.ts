/**
 * Builds a house where it belongs, whoever asks for it: in a free place, in that of the house it replaces, or in one
 * that is given. It comes with its services, stands on its ground, and the lawns are open for its pool.
 *
 * Runs in the caller's transaction. Callers tell the user what came of it.
 */
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { readHouseProgram } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { generateHouseServices, type ServicesOptions } from '../../arch/services/generateHouseServices'
import type { MepReport } from '../../arch/services/report'
import { type Mat4, multiplyMat4, translationXYZ } from '../../geometry/mat4'
import { round2 } from '../../geometry/plan/planGrid'
import { type Model, ROOT_ID } from '../../model/document/model'
import { deleteWithGround, settleHouse } from '../garden/ownGround'
import { planRect } from '../scene/worldPoints'
import { findTerrain } from '../terrain/lookup'
import { seatedAs } from '../terrain/plinth'
import type { SeatResult } from '../terrain/seating'
import { houseInstanceBounds } from './footprints'
import { type SitingResult, siteHouseProgram } from './siteHouse'

export interface HouseOnSiteOptions {
  replace?: string | null // a generated house that goes: the new one keeps its place and the way it stood
  transform?: Mat4 // a place that is given
  exclude?: readonly string[] // objects to build over, where a place is searched
  services?: ServicesOptions | null
  generateServices?: typeof generateHouseServices
}

export interface HouseOnSite {
  id: string
  siting: SitingResult | null // null where the place was known
  report: MepReport | null // of the services
  servicesFailure: unknown // null when all went well; a house without services is still a house
  seat: SeatResult | null
}

export function buildHouseOnSite(
  model: Model,
  program: HouseProgram,
  { replace, transform, exclude = [], ...equipment }: HouseOnSiteOptions = {},
): HouseOnSite {
  const place = replace ? placeOfReplaced(model, replace, program) : transform
  const mode = replace ? seatedAs(model, model.instance(replace).definitionId) : undefined
  if (replace) deleteWithGround(model, [replace])
  const siting = place ? null : siteHouseProgram(model, program, { exclude })
  const ground = program.extras.ground && !findTerrain(model)
  const sited = siting?.program ?? { ...program, extras: { ...program.extras, ground } }
  const { id } = buildHouseModel(model, ROOT_ID, sited)
  if (place) model.updateInstance(id, { transform: place })
  const services = equip(model, id, equipment)
  if (siting && siting.existing.length > 0) moveClear(model, id, siting.program, exclude)
  return { id, siting, ...services, seat: settleHouse(model, id, mode) }
}

/** What is unchanged in the house stays put, also when the old one was turned. */
function placeOfReplaced(model: Model, houseId: string, { origin }: HouseProgram): Mat4 {
  const old = readHouseProgram(model, houseId)?.origin ?? origin
  // Origins are rounded: without rounding their difference too, the house would creep at each rebuild.
  const [dx, dy] = [round2(origin[0] - old[0]), round2(origin[1] - old[1])]
  return multiplyMat4(model.instance(houseId).transform, translationXYZ(dx, dy))
}

function equip(
  model: Model,
  houseId: string,
  { services, generateServices = generateHouseServices }: HouseOnSiteOptions,
): Pick<HouseOnSite, 'report' | 'servicesFailure'> {
  if (!services) return { report: null, servicesFailure: null }
  try {
    const report = model.attempt(() => generateServices(model, houseId, services))
    return { report, servicesFailure: null }
  } catch (failure) {
    return { report: null, servicesFailure: failure }
  }
}

/** As built, a house is larger than its programme tells: roof, steps and canopy stand out. */
function moveClear(model: Model, houseId: string, program: HouseProgram, exclude: readonly string[]) {
  const bounds = houseInstanceBounds(model, houseId)
  if (!bounds) return
  const { origin } = siteHouseProgram(model, program, {
    exclude: [houseId, ...exclude],
    extent: planRect(bounds),
  }).program
  if (origin[0] === program.origin[0] && origin[1] === program.origin[1]) return
  model.updateInstance(houseId, { transform: translationXYZ(origin[0], origin[1], 0) })
}
