import { expect, test } from 'vitest'
import { fromMercator, fromUtm, toMercator, toUtm } from './projections'

const PLACES: { name: string; lonLat: [number, number]; zone: number; utm: [number, number] }[] = [
  { name: 'Erfurt', lonLat: [11.0328, 50.9787], zone: 32, utm: [642_699.882, 5_649_423.32] },
  { name: 'Rostock', lonLat: [12.1405, 54.0887], zone: 33, utm: [312_983.962, 5_997_171.607] },
  { name: 'a central meridian', lonLat: [9, 50.0123155], zone: 32, utm: [500_000, 5_540_000] },
]
for (const { name, lonLat, zone, utm } of PLACES) {
  test(`UTM of ${name}`, () => {
    const projected = toUtm(...lonLat, zone)
    const back = fromUtm(...utm, zone)
    for (const i of [0, 1] as const) {
      expect(Math.abs(projected[i] - utm[i])).toBeLessThan(0.01)
      expect(back[i]).toBeCloseTo(lonLat[i], 7)
    }
  })
}

test('Web Mercator of Vienna', () => {
  const [x, y] = toMercator(16.3738, 48.2082)
  expect([x, y].map(Math.round)).toEqual([1_822_723, 6_141_562])
  expect(fromMercator(x, y).map((degrees) => Number(degrees.toFixed(9)))).toEqual([16.3738, 48.2082])
})
