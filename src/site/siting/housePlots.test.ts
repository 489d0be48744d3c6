import { expect, test } from 'vitest'
import { seededHousePlot } from './testing/housePlots'
import { plotFaults } from './testing/plotFaults'

/** PLOT_SEEDS=320 checks as many plots as before a release, FIRST_PLOT=1000 others than usual. */
const SEEDS = Number(process.env.PLOT_SEEDS ?? 10)
const FIRST = Number(process.env.FIRST_PLOT ?? 110)
const BATCH = 40

/** Where the plot has no free place for a house, the user is told, and it is built all the same. */
const ACCEPTED = /^nobody gets from the front door|beyond the plot$/

for (let first = FIRST; first < FIRST + SEEDS; first += BATCH) {
  const end = Math.min(FIRST + SEEDS, first + BATCH)
  test(`people reach every door on plots ${first} to ${end - 1}`, { timeout: 600_000 }, () => {
    const faulty: Record<string, string[]> = {}
    for (let seed = first; seed < end; seed++) {
      const { model, told } = seededHousePlot(seed)
      const faults = plotFaults(model, told).filter(({ what, isTold }) => !(isTold && ACCEPTED.test(what)))
      if (faults.length > 0)
        faulty[seed] = faults.map(({ what, at }) => (at ? `${what} at ${at.map(Math.round)}` : what))
    }
    expect(faulty).toEqual({})
  })
}
