/** A whole garden on a plot of 1,000 m², against building its house of 150 m². */
import { buildHouseModel } from '../src/arch/house/build/buildHouseModel'
import { readHouseProgram } from '../src/arch/house/readHouse'
import { Model, ROOT_ID } from '../src/model/document/model'
import { runGardenAction } from '../src/site/garden/actions/run'
import { gardenContext, seededPlot } from '../src/site/garden/testing/gardenPlots'

const AIM = 1.5
const PLOTS = 16
/** The quickest of a few rounds is the one that the other programs of the machine disturbed least. */
const ROUNDS = 3

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  return [
    { name: 'a whole garden on level ground, against building its house: median', slope: 0 },
    { name: 'the same on a slope of 10 %', slope: 0.1 },
  ].map(({ slope, ...row }) => {
    for (let seed = PLOTS; seed < PLOTS + 5; seed++) compareOn(seed, slope) // the engine compiles as it goes
    const ratios = Array.from({ length: PLOTS }, (_, seed) => compareOn(seed, slope)).sort((a, b) => a - b)
    return { ...row, ratio: ratios[PLOTS / 2]!, aim: AIM }
  })
}

function compareOn(seed: number, slope: number): number {
  const { model, houseId } = seededPlot(seed, { area: 1000, slope, brief: { area: 150 } })
  const program = readHouseProgram(model, houseId)!
  let [garden, house] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY]
  for (let round = 0; round < ROUNDS; round++) {
    const layOut = () => runGardenAction(gardenContext(model), { type: 'garden' })
    garden = Math.min(
      garden,
      duration(() => model.transact('garden', layOut)),
    )
    house = Math.min(
      house,
      duration(() => buildHouseModel(new Model(), ROOT_ID, program)),
    )
    model.undo()
  }
  return garden / house
}

function duration(work: () => void): number {
  const start = performance.now()
  work()
  return performance.now() - start
}
