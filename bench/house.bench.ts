/**
 * The virtual architect at work on houses of 150 m²: planning one and building it into the document,
 * each against reading that house's saved document, which is what opening its project costs; then all of
 * its building services against building the house.
 */
import { buildHouseModel } from '../src/arch/house/build/buildHouseModel'
import { planHouse } from '../src/arch/house/planner/planHouse'
import type { HouseBrief } from '../src/arch/house/records'
import { seededBrief } from '../src/arch/house/testing/briefs'
import { generateHouseServices } from '../src/arch/services/generateHouseServices'
import { Model, ROOT_ID } from '../src/model/document/model'
import { readProjectDocument } from '../src/model/project/read'
import { writeProjectDocument } from '../src/model/project/write'

const HOUSES = 20
/** The quickest of a few rounds is the one that the other programs of the machine disturbed least. */
const ROUNDS = 4
const AIMS = { planning: 5, building: 10 }
const SERVICES_AIM = 3

type Work = 'planning' | 'building' | 'reading' | 'services'

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  for (let seed = HOUSES; seed < HOUSES + 5; seed++) measure(briefOf(seed, 1)) // the engine compiles as it goes
  return [1, 2].flatMap((levels) => {
    const houses = Array.from({ length: HOUSES }, (_, seed) => measure(briefOf(seed, levels)))
    const storeys = levels === 1 ? 'one storey' : 'two storeys'
    const services = {
      name: `equipping a house of ${storeys}, against building it: median`,
      ratio: percentile(houses, 50, (house) => house.services / house.building),
      aim: SERVICES_AIM,
    }
    const rows = (['planning', 'building'] as const).flatMap((work) =>
      ([50, 100] as const).map((share) => {
        const ms = percentile(houses, share, (house) => house[work])
        const which = share === 50 ? 'median' : 'the slowest of them'
        const name = `${work} a house of ${storeys}, against reading it: ${which} (${ms.toFixed(1)} ms)`
        return {
          name,
          ratio: percentile(houses, share, (house) => house[work] / house.reading),
          aim: AIMS[work],
        }
      }),
    )
    return [...rows, services]
  })
}

/** Whatever a user may ask for, in 150 m². */
function briefOf(seed: number, levels: number): HouseBrief {
  return { ...seededBrief(seed), area: 150, levels, bedrooms: 2 + (seed % 4) }
}

function measure(brief: HouseBrief): Record<Work, number> {
  const best = { planning: Infinity, building: Infinity, reading: Infinity, services: Infinity }
  const timed = <T>(work: Work, task: () => T): T => {
    const start = performance.now()
    const result = task()
    best[work] = Math.min(best[work], performance.now() - start)
    return result
  }
  for (let round = 0; round < ROUNDS; round++) {
    const model = new Model()
    const program = timed('planning', () => planHouse(brief))
    const house = timed('building', () => buildHouseModel(model, ROOT_ID, program))
    const text = JSON.stringify(writeProjectDocument(model, { name: 'Mesure', createdAt: '', app: '' }))
    timed('reading', () => readProjectDocument(JSON.parse(text)))
    timed('services', () => generateHouseServices(model, house.id))
  }
  return best
}

function percentile<T>(items: readonly T[], share: number, value: (item: T) => number): number {
  const sorted = items.map(value).sort((a, b) => a - b)
  return sorted[Math.min(sorted.length - 1, Math.floor((sorted.length * share) / 100))]!
}
