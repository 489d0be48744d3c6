import { expect, test } from 'vitest'
import { seededHousePlot } from './testing/housePlots'
import { plotFaults } from './testing/plotFaults'

/** PLOT_SEEDS=320 checks as many plots as before a release, FIRST_PLOT=1000 others than usual. */
const SEEDS = Number(process.env.PLOT_SEEDS ?? 5)
const FIRST = Number(process.env.FIRST_PLOT ?? 110)
const BATCH = 40

/** Where the plot has no free place for a house, the user is told, and it is built all the same. */
const ACCEPTED = /^nobody gets from the front door|(beyond the plot|in the earth)$/

const faultsOn = (seed: number) => {
  const { model, told } = seededHousePlot(seed)
  return plotFaults(model, told)
    .filter(({ what, isTold }) => !(isTold && ACCEPTED.test(what)))
    .map(({ what, at }) => (at ? `${what} at ${at.map(Math.round)}` : what))
}

test.each([
  { seed: 82, name: 'windows look at the garden, not at a wall of earth' },
  { seed: 2, name: 'a house stands where all its windows have light, if there is such a place' },
  { seed: 15, name: 'the steps from the front door end where one can walk on' },
  { seed: 65, name: 'a front door beyond the plot is not said to be shut in' },
  { seed: 2187, name: 'no path ends at the terrace of another house' },
  { seed: 158, name: 'no terrace lies above the floor' },
  { seed: 2004, name: 'a pool on higher ground takes no terrace along' },
  { seed: 1308, name: 'a fence stays open where people walk out of a house that has no room for a path' },
  { seed: 1225, name: 'who can only get to the front door along a bank reads that nobody can' },
  { seed: 5068, name: 'who steps round a landing to the front door is not said to be shut in' },
  { seed: 1078, name: 'no hedge stands before a drive that leaves the plot at its corner' },
  { seed: 5185, name: 'no drive begins far below the end of its ramp' },
  { seed: 7088, name: 'no drive begins at a ramp that hangs in the air on one side' },
  { seed: 7017, name: 'no stairs between two levels of the garden run up before a window' },
  { seed: 7038, name: 'a French window above a flight of steps has a rail' },
  { seed: 8099, name: 'no terrace lies before the windows of another house' },
  { seed: 8266, name: 'who builds steps before the windows of another house is told' },
  { seed: 8015, name: 'steps in the garden leave a new pool its place' },
  { seed: 8257, name: 'no path ends far above the street' },
  { seed: 8157, name: 'no narrow path runs half inside a wall' },
  { seed: 8108, name: 'no path cuts into a house where it turns' },
  { seed: 8008, name: 'who steps off onto a bank is not said to be shut in' },
  { seed: 9075, name: 'whose garden leaves no way to the front door is told' },
  { seed: 1189, name: 'no terrace covers the steps of another house' },
  { seed: 240, name: 'a fence stays open where people squeeze out past the house' },
  { seed: 9015, name: 'no path turns straight back' },
  { seed: 375, name: 'no tree stands in the steps of another house, which a terrace moved' },
  { seed: 8006, name: 'no path leaves the plot at a corner, half over a wall' },
  { seed: 13069, name: 'the steps of a terrace make room for the terrace of another house' },
  { seed: 15030, name: 'stepping stones lead down a low bank' },
  { seed: 15138, name: 'no path turns beyond the plot' },
  { seed: 8107, name: 'who can walk out under a carport is not said to be shut in' },
  { seed: 18146, name: 'no path ends below the side of a ramp' },
])('plot $seed: $name', ({ seed }) => {
  expect(faultsOn(seed)).toEqual([])
})

const SHUT_IN = 'nobody gets from the front door to the street'
const BEYOND = 'a house beyond the plot'

/** The user would be told of them, and need not have them. */
test.each([
  { seed: 13029, fault: SHUT_IN, name: 'a hedge does not close the last way to a front door' },
  { seed: 13128, fault: SHUT_IN, name: 'a house with no room on the plot stands where one gets to its door' },
  { seed: 13046, fault: BEYOND, name: 'a house without eaves fits closer to the other one' },
  { seed: 18061, fault: BEYOND, name: 'a house stays on its plot where people walk to it without a path' },
  { seed: 15126, fault: BEYOND, name: 'a house that fits only close to the other one stands there' },
  {
    seed: 13186,
    fault: BEYOND,
    name: 'a house is turned by a quarter to the other one where it fits only so',
  },
])('plot $seed: $name', ({ seed, fault }) => {
  const { model, told } = seededHousePlot(seed)
  expect(plotFaults(model, told).map(({ what }) => what)).not.toContain(fault)
})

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
