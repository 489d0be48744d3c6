import { expect, test } from 'vitest'
import { parseCoordinates } from './coordinates'

const PARIS = [48.8566, 2.3522] as const

const CASES: [typed: string, lat?: number, lon?: number][] = [
  ['48.8566, 2.3522', ...PARIS],
  ['48,8566; 2,3522', ...PARIS],
  ['48,8566,2,3522', ...PARIS],
  ['  48.8566   2.3522 ', ...PARIS],
  ['2.3522 E 48.8566 N', ...PARIS],
  ['n 48.8566 w 2.3522', 48.8566, -2.3522],
  ['48.8566 N, 2.3522 O', 48.8566, -2.3522],
  ['33.9 S 18.4 E', -33.9, 18.4],
  ['48°51\'24"N 2°21\'8"E', 48.856667, 2.352222],
  ['48°51′24″ 2°21′8″', 48.856667, 2.352222],
  ['44°50’16’’, -0°34’45’’', 44.837778, -0.579167],
  ["N 48° 51.4' E 2° 21'", 48.856667, 2.35],
  ['48 2', 48, 2],
  ['95, 10'],
  ['10, 181'],
  ['N 48.8566 2.3522'],
  ['12 rue'],
  ['12'],
  ['1234, 5'],
]
for (const [typed, lat, lon] of CASES) {
  test(`coordinates: ${typed}`, () => {
    const point = parseCoordinates(typed)
    if (lat === undefined || lon === undefined) return expect(point).toBeNull()
    expect(point?.lat).toBeCloseTo(lat, 5)
    expect(point?.lon).toBeCloseTo(lon, 5)
  })
}
