import { expect, test } from 'vitest'
import type { LonLat } from './geo'
import { regionAt, regionsNear } from './regions'

const box = (w: number, s: number, e: number, n: number): LonLat[] => [
  [w, s],
  [e, s],
  [e, n],
  [w, n],
  [w, s],
]
/** Two countries side by side; the eastern one has an enclave without services. */
const REGIONS = [
  { id: 'west', country: 'FR', outline: [box(0, 45, 5, 50)] },
  { id: 'east', country: 'DE', outline: [box(5, 45, 9, 50), box(7, 47, 8, 48)] },
]
const BORDER = 5.01 // 0.8 km from the border
const PLACES: { name: string; at: [number, number]; country?: string; near: string[]; region?: null }[] = [
  { name: 'far from borders', at: [2, 47], near: ['west'] },
  { name: 'in an enclave', at: [7.5, 47.5], near: [] },
  { name: 'just inside an enclave', at: [7.01, 47.5], near: ['east'], region: null },
  { name: 'at a border', at: [BORDER, 47], near: ['east', 'west'] },
  { name: 'at a border, the country known', at: [BORDER, 47], country: 'fr', near: ['west', 'east'] },
  {
    name: 'at a border of a country without services',
    at: [9, 47],
    country: 'PL',
    near: ['east'],
    region: null,
  },
  { name: 'after a place in another country', at: [7, 46], country: 'FR', near: ['east'] },
]
for (const { name, at, country, near, region = near[0] } of PLACES) {
  test(`regions: ${name}`, () => {
    expect(regionsNear(REGIONS, ...at, country).map(({ id }) => id)).toEqual(near)
    expect(regionAt(REGIONS, ...at, country)?.id ?? null).toBe(region ?? null)
  })
}
