import { expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import { outdoorsOfHouse } from '../inputs/outdoors'
import { testPlanHouse } from '../testing/planHouses'
import { readView } from '../testing/readView'
import { findTextFaults } from '../testing/textFaults'
import { buildSurfacesView, surfaceScheduleRows } from './surfaces'

const house = testPlanHouse(planHouse({ area: 180, levels: 2, garage: true, pool: true, terrace: true }))
const { pools } = outdoorsOfHouse(house)
const metres = (area: string) => Number(area.replace(' m²', '').replace(',', '.'))

test('rooms add up to their level, and levels to the house; the garage counts apart', () => {
  const { rows, habitable } = surfaceScheduleRows(house, pools)
  let sum = 0
  let subtotals = 0
  for (const { kind, cells } of rows) {
    const isCounted = cells[1] !== 'Garage' && cells[2] !== 'vide (trémie)'
    if (kind === 'room' && isCounted) sum += metres(cells[2])
    if (kind !== 'subtotal') continue
    expect(Math.abs(sum - metres(cells[2]))).toBeLessThan(0.1) // printed areas are rounded
    subtotals += metres(cells[2])
    sum = 0
  }
  expect(subtotals).toBeCloseTo(habitable, 1)
  const totals = rows.filter(({ kind }) => kind === 'total').map(({ cells }) => cells[1])
  expect(totals).toEqual([
    'Surface habitable',
    'Annexes (garage)',
    'Emprise au sol (bâti)',
    'Terrasse',
    'Piscine (bassin et plages)',
  ])
})

test('a schedule taller than the sheet goes on under a second header, without losing a row', async () => {
  const [whole] = buildSurfacesView(house, pools, undefined, 1000)
  const pieces = buildSurfacesView(house, pools, undefined, 80)
  expect(pieces.length).toBeGreaterThan(1)
  const [all, ...parts] = await Promise.all(
    [whole!, ...pieces].map(async (view) => {
      const page = await readView(view)
      expect(findTextFaults(page)).toEqual([])
      return page.texts.map(({ text }) => text)
    }),
  )
  expect(Math.max(...pieces.map(({ h }) => h))).toBeLessThanOrEqual(80)
  // the totals stay together
  expect(
    parts.filter((part) => part.includes('Surface habitable') || part.includes('Terrasse')),
  ).toHaveLength(1)
  for (const part of parts) expect(part.slice(0, 3)).toEqual(['Niveau', 'Pièce', 'Surface'])
  expect(new Set(parts.flat())).toEqual(new Set(all))
})
