/** Actions that equip houses: their services as a whole, single fixtures, single runs of pipe and cable. */
import { houseInstancesIn, isHouseInstance } from '../../arch/house/readHouse'
import { NETWORK_SYSTEMS } from '../../arch/layers'
import { FIXTURE_KINDS, fixtureSpecOf } from '../../arch/services/catalogue/fixtures'
import { generateHouseServices } from '../../arch/services/generateHouseServices'
import { addNetworkRun } from '../../arch/services/objects/networkRun'
import { addFixture } from '../../arch/services/objects/placeItems'
import { tAiExec } from '../../i18n/texts/aiExec'
import { type Model, ROOT_ID } from '../../model/document/model'
import { actionName, actionPoint3, isFiniteNumber } from './fields'
import type { ActionHandlers } from './run'

const MOST_POINTS = 200

export const SERVICE_HANDLERS = {
  mep(run, { target, electric, water }) {
    const { model } = run
    const house = findHouseForMep(model, run.resolveToChange(target), run.lastHouse)
    if (house === null) throw new Error(tAiExec('errHouse'))
    const wanted = { electric: electric !== false, water: water !== false }
    model.attempt(() => generateHouseServices(model, house, wanted))
  },

  fixture(run, action) {
    const kind = FIXTURE_KINDS.find((known) => known === action.kind)
    const floor = actionPoint3(action.position)
    if (!kind || !floor) throw new Error(tAiExec('errFixture'))
    const { label, mountHeight } = fixtureSpecOf(kind)
    const at = { ...floor, z: floor.z + mountHeight }
    const rotation = isFiniteNumber(action.rotation) ? action.rotation : 0
    const name = actionName(action.name, label)
    run.remember(name, addFixture(run.model, ROOT_ID, kind, at, rotation, name).id)
  },

  network(run, action) {
    const system = NETWORK_SYSTEMS.find((known) => known === action.system)
    const given: unknown[] = Array.isArray(action.points) ? action.points.slice(0, MOST_POINTS) : []
    const points = given.flatMap((point) => actionPoint3(point) ?? [])
    if (!system || points.length < Math.max(2, given.length)) throw new Error(tAiExec('errRun'))
    const { diameter } = action
    const width = isFiniteNumber(diameter) && diameter >= 0.005 && diameter <= 0.5 ? diameter : undefined
    const name = actionName(action.name, undefined)
    const pipe = addNetworkRun(run.model, ROOT_ID, system, points, width, name)
    run.remember(pipe.name, pipe.id)
  },
} satisfies Partial<ActionHandlers>

/** The first house that was named, else the one just built, else the newest. */
export function findHouseForMep(
  model: Model,
  named: readonly string[],
  lastHouse: string | null,
): string | null {
  const built = lastHouse === null ? [] : [lastHouse]
  return (
    [...named, ...built].find((id) => isHouseInstance(model, id)) ?? houseInstancesIn(model).at(-1) ?? null
  )
}
