/** The take-off of a house with all its services: again after a small change, against the first time. */
import { buildHouseModel } from '../src/arch/house/build/buildHouseModel'
import { planHouse } from '../src/arch/house/planner/planHouse'
import { takeOffQuantities } from '../src/arch/quantities/takeOff'
import { generateHouseServices } from '../src/arch/services/generateHouseServices'
import { vec3 } from '../src/geometry/vec3'
import { Model, ROOT_ID } from '../src/model/document/model'
import { createBox } from '../src/model/primitives/solids'

const HOUSES = 12
const WARM_UP = 5 // the engine compiles as it goes

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  const times = Array.from({ length: WARM_UP + HOUSES }, (_, i) => measure(1 + (i % 2))).slice(WARM_UP)
  const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]!
  const first = median(times.map((time) => time.first))
  const again = median(times.map((time) => time.again))
  const name = `take-off after a small change (${again.toFixed(1)} ms), against the first one (${first.toFixed(1)} ms)`
  return [{ name, ratio: again / first, aim: 0.2 }]
}

function measure(levels: number) {
  const model = new Model()
  const house = buildHouseModel(model, ROOT_ID, planHouse({ area: 150, levels, garage: true }))
  generateHouseServices(model, house.id)
  const first = duration(() => takeOffQuantities(model))
  model.transact('box', () => createBox(model, house.definitionId, { origin: vec3(), size: vec3(1, 1, 1) }))
  return { first, again: duration(() => takeOffQuantities(model)) }
}

function duration(task: () => unknown): number {
  const start = performance.now()
  task()
  return performance.now() - start
}
