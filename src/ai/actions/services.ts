/** Actions that equip houses: their services as a whole, single fixtures, single runs of pipe and cable. */
import { generateHouseServices } from '../../arch/services/generateHouseServices'
import { addNetworkRun } from '../../arch/services/objects/networkRun'
import { vec3 } from '../../geometry/vec3'
import { ROOT_ID } from '../../model/document/model'
import { runFixtureAction } from './fixtures'
import { houseSpokenOf } from './houseMeant'
import { refuse } from './refuse'
import type { ActionHandlers } from './run'

export const SERVICE_HANDLERS = {
  mep(run, { target, electric = true, water = true }) {
    const { model } = run
    const house = houseSpokenOf(run, run.resolveToChange(target))
    if (!electric && !water) refuse('errMatching')
    model.attempt(() => generateHouseServices(model, house, { electric, water }))
  },

  fixture: runFixtureAction,

  network(run, { system, points, diameter, name }) {
    if (!system || !points) refuse('errRun')
    const path = points.map((point) => vec3(...point))
    const pipe = addNetworkRun(run.model, ROOT_ID, system, path, diameter, name)
    run.remember(pipe.name, pipe.id)
  },
} satisfies Partial<ActionHandlers>
