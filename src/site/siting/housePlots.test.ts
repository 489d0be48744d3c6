import { expect, test } from 'vitest'
import { LANE_FORMS } from './testing/housePlots'
import { faultsOn } from './testing/plotFaults'

/** PLOT_SEEDS=320 checks as many plots as before a release, FIRST_PLOT=1000 others than usual. */
const SEEDS = Number(process.env.PLOT_SEEDS ?? 5)
const FIRST = Number(process.env.FIRST_PLOT ?? 110)
const BATCH = 40

test.each([
  { seed: 82, name: 'windows look at the garden, not at a wall of earth' },
  { seed: 2, name: 'a house stands where all its windows have light, if there is such a place' },
  { seed: 158, name: 'no terrace lies above the floor' },
  { seed: 2004, name: 'a pool on higher ground takes no terrace along' },
  { seed: 7017, name: 'no stairs between two levels of the garden run up before a window' },
  { seed: 7038, name: 'a French window above a flight of steps has a rail' },
  { seed: 8099, name: 'no terrace lies before the windows of another house' },
  { seed: 8266, name: 'who builds steps before the windows of another house is told' },
  { seed: 8015, name: 'steps in the garden leave a new pool its place' },
  { seed: 1189, name: 'no terrace covers the steps of another house' },
  { seed: 375, name: 'no tree stands in the steps of another house, which a terrace moved' },
  { seed: 13069, name: 'the steps of a terrace make room for the terrace of another house' },
])('plot $seed: $name', ({ seed }) => {
  expect(faultsOn(seed)).toEqual([])
})

test.each(LANE_FORMS.map((lane, k) => ({ lane, seed: 20_000 + 6 * k })))(
  'all ways lead down the lane on a plot $lane',
  ({ lane, seed }) => {
    expect(faultsOn(seed, lane)).toEqual([])
  },
)

for (let first = FIRST; first < FIRST + SEEDS; first += BATCH) {
  const end = Math.min(FIRST + SEEDS, first + BATCH)
  test(`people reach every door on plots ${first} to ${end - 1}`, { timeout: 600_000 }, () => {
    const faulty: Record<string, string[]> = {}
    for (let seed = first; seed < end; seed++) {
      const faults = faultsOn(seed)
      if (faults.length > 0) faulty[seed] = faults
    }
    expect(faulty).toEqual({})
  })
}
