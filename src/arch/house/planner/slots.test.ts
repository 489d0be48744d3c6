import { expect, test } from 'vitest'
import { rectArea } from '../../../geometry/plan/rects'
import { resolveHouseBrief } from '../brief/resolveHouseBrief'
import { drawPlan } from './chooseBestVariant'
import { roomSlotsOfBrief } from './nightRooms'
import { cutStripRooms, distributeStripWidths, minBedroomWidth, roomSlot, wcSlot } from './slots'

const office = (min: number, w: number, stretch: number, max: number) => ({
  ...roomSlot('Bureau', 'office', [min, w, stretch, max]),
  w,
})

test('spare length goes to rooms that can still grow, missing length comes from their slack', () => {
  const widths = (slots: Parameters<typeof distributeStripWidths>[0], length: number) =>
    distributeStripWidths(slots, length)
  expect(widths([office(3, 3, 1, 5), office(3, 3, 1, 5), office(3, 3, 0, 3)], 10)).toEqual([3.5, 3.5, 3])
  expect(
    widths(
      [1, 2, 3].map(() => office(2.5, 3, 1, 5)),
      8,
    ),
  ).toEqual([2.65, 2.7, 2.65])
  expect(minBedroomWidth(3.4)).toBe(3.45)
})

test('a cupboard stands behind the WC where the band is deep enough', () => {
  const depths = (y1: number) =>
    cutStripRooms([wcSlot('WC', 'Placard')], { x0: 0, length: 1.2, y0: 0, y1, front: 'low' }).map(
      ({ name, rect }) => [name, rect[1], rect[3]],
    )
  expect(depths(3.2)).toEqual([
    ['WC', 0, 1.6],
    ['Placard', 1.6, 3.2],
  ])
  expect(depths(2.5)).toEqual([['WC', 0, 2.5]])
})

test('bathrooms and extra rooms are named apart', () => {
  const names = (brief: Parameters<typeof resolveHouseBrief>[0]) => {
    const { north, free } = roomSlotsOfBrief(resolveHouseBrief(brief), false)
    return [...north, ...free].map((slot) => slot.name)
  }
  expect(names({ area: 100, bathrooms: 3, suite: false, bedrooms: 1 })).toEqual([
    'Entrée',
    'WC',
    'Salle de bain',
    "Salle d'eau",
    "Salle d'eau 2",
  ])
  expect(names({ area: 190, levels: 1, bedrooms: 3, suite: true, office: true })).toEqual([
    'Entrée',
    'WC',
    'Salle de bain',
    'Rangement',
    'Chambre 2',
    'Chambre 3',
    'Bureau',
    'Salle de jeux',
  ])
})

test('the stairs stand in one place on both storeys', () => {
  const { levels } = drawPlan(resolveHouseBrief({ area: 140, levels: 2 }), { cellar: true }, 1)!
  const [lower, upper] = levels.map((rooms) => rooms.find((room) => room.usage === 'stairs')!.rect)
  expect(lower).toEqual(upper)
})

test('a court beside a living room that juts out lets light in, and gives its length to the day rooms', () => {
  for (let area = 180; area <= 340; area += 20) {
    const resolved = resolveHouseBrief({ area, levels: 1, bedrooms: 5 })
    const { court, levels } = drawPlan(resolved, { wing: true, protrude: true, deep: area > 250 }, 0)!
    expect(court && court[2] - court[0], `${area} m²`).toBeGreaterThan(2.99)
    const offices = levels[0]!.filter((room) => room.usage === 'office').map((room) => rectArea(room.rect))
    expect(Math.max(...offices), `${area} m²`).toBeLessThan(28)
  }
})

test('a wing needs three rooms, and every bathroom of the bar reaches the corridor or a bedroom', () => {
  expect(drawPlan(resolveHouseBrief({ area: 100, bedrooms: 2 }), { wing: true }, 0)).toBeNull()
  const large = resolveHouseBrief({ area: 212, levels: 1, bathrooms: 4, bedrooms: 5 })
  const rooms = drawPlan(large, { wing: true }, 1)!.levels[0]!
  const corridor = rooms.find((room) => room.name === 'Dégagement')!.rect
  const hidden = rooms.filter(
    ({ usage, rect }) => usage === 'shower' && rect[1] === corridor[3] && rect[0] > corridor[2] - 0.95,
  )
  expect(hidden.length).toBeLessThanOrEqual(1)
})
