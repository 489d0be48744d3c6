import { describe, expect, test } from 'vitest'
import { distanceXy, subXy } from '../../geometry/plan/planVectors'
import { findPlantRow } from './plantRows'
import { isPlantSpotFree } from './plantSpots'
import { analyzeGardenSite } from './site'
import { seededPlot } from './testing/gardenPlots'

/** How far the points lie from the straight line between the first and the last. */
function bend(points: readonly (readonly [number, number])[]) {
  const [from, to] = [points[0]!, points.at(-1)!]
  const [dx, dy] = subXy(to, from)
  return Math.max(
    ...points.map(([x, y]) => Math.abs((x - from[0]) * dy - (y - from[1]) * dx) / Math.hypot(dx, dy)),
  )
}

const PLOTS = [1, 2, 3, 4, 5, 6].map((seed) => ({ seed, slope: seed % 2 ? null : 0.08 }))

describe.each(PLOTS)('plot $seed, slope $slope', ({ seed, slope }) => {
  const { model } = seededPlot(seed, { area: 1500, slope })

  test('a row along the edge is straight, evenly spaced, and stands on nothing', () => {
    const site = analyzeGardenSite(model)
    const row = findPlantRow(site, 4, 'cypres', [site.parcel], { side: 'around', spacing: 2 })
    expect(row).toHaveLength(4)
    expect(bend(row)).toBeLessThan(0.01)
    for (const [k, point] of row.slice(1).entries()) expect(distanceXy(point, row[k]!)).toBeCloseTo(2)
    const before = analyzeGardenSite(model)
    for (const [x, y] of row) expect(isPlantSpotFree(before, x, y, 0.75, true)).toBe(true)
  })
})
