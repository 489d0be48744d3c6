import { expect, test } from 'vitest'
import { overlapArea } from '../../../geometry/plan/rects'
import { checkSketch } from '../checks/checkSketch'
import { room, sketchOf } from '../testing/sketches'
import type { Sketch, SketchRect, SketchRoom } from '../types'
import { keepStairsPlaced, placeStairs } from './placeStairs'

/** Rooms around a place that is left free on both floors: in the façade, or with a room to the north as well. */
function roomsAround([x0, y0, x1, y1]: SketchRect, { isInside = false } = {}): SketchRoom[] {
  const east = x1 + 3
  const ground: SketchRoom[] = [
    room({ name: 'Séjour', usage: 'living', rects: [[0, 0, east, y0]] }),
    room({ name: 'Bureau', usage: 'office', rects: [[0, y0, x0, y1]] }),
    room({ name: 'Cuisine', usage: 'kitchen', rects: [[x1, y0, east, y1]] }),
  ]
  const upper: SketchRoom[] = [
    room({ name: 'Chambre 1', level: 1, rects: [[0, 0, east, y0 - 1.2]] }),
    room({ name: 'Palier', usage: 'corridor', level: 1, rects: [[0, y0 - 1.2, east, y0]] }),
    room({ name: 'Chambre 2', level: 1, rects: [[0, y0, x0, y1]] }),
    room({ name: 'Chambre 3', level: 1, rects: [[x1, y0, east, y1]] }),
  ]
  const north: SketchRoom[] = [
    room({ name: 'Entrée', usage: 'entry', rects: [[0, y1, east, y1 + 3]] }),
    room({ name: 'Chambre 4', level: 1, rects: [[0, y1, east, y1 + 3]] }),
  ]
  return [...ground, ...upper, ...(isInside ? north : [])]
}

const GAP: SketchRect = [3, 5, 5.4, 8.5]
const usual = roomsAround(GAP)
const without = (name: string) => usual.filter((other) => other.name !== name)

const PLACES: { name: string; rooms: SketchRoom[]; gap: SketchRect; isTaken: boolean }[] = [
  { name: 'a gap in the façade', rooms: usual, gap: GAP, isTaken: true },
  {
    name: 'a gap before the first landing',
    rooms: usual.filter(({ name, level }) => level === 0 || name === 'Palier'),
    gap: GAP,
    isTaken: true,
  },
  { name: 'a short gap', rooms: roomsAround([3, 5, 6, 8]), gap: [3, 5, 6, 8], isTaken: true },
  {
    name: 'a gap in the middle of the house',
    rooms: roomsAround([3, 5, 6.5, 7.5], { isInside: true }),
    gap: [3, 5, 6.5, 7.5],
    isTaken: true,
  },
  {
    name: 'a gap on the ground floor, under a large bedroom',
    rooms: [...without('Chambre 2'), room({ name: 'Suite', level: 1, rects: [[0, 5, 5.4, 8.5]] })],
    gap: GAP,
    isTaken: true,
  },
  {
    name: 'a gap on the upper floor, over a large office',
    rooms: [...without('Bureau'), room({ name: 'Bureau', usage: 'office', rects: [[0, 5, 5.4, 8.5]] })],
    gap: GAP,
    isTaken: true,
  },
  {
    name: 'a gap beside the kitchen, with bedrooms alone upstairs',
    rooms: [
      ...without('Palier').filter(({ name }) => name !== 'Séjour'),
      room({ name: 'Séjour', usage: 'living', rects: [[-5, 0, 0, 8.5]] }),
      room({ name: 'Arrière-cuisine', usage: 'kitchen', rects: [[0, 0, 8.4, 5]] }),
      room({ name: 'Chambre 4', level: 1, rects: [[-5, 0, 0, 8.5]] }),
    ],
    gap: GAP,
    isTaken: true,
  },
  {
    name: 'a gap that a terrace before the façade reaches into',
    rooms: [...usual, room({ name: 'Terrasse', usage: 'terrace', rects: [[0, 8, 8.4, 11]] })],
    gap: GAP,
    isTaken: true,
  },
  {
    name: 'a gap behind the bedrooms, away from the landing',
    rooms: [
      ...without('Palier').filter(({ name }) => name !== 'Chambre 1'),
      room({ name: 'Palier', usage: 'corridor', level: 1, rects: [[0, 0, 8.4, 1.5]] }),
      room({ name: 'Chambre 1', level: 1, rects: [[0, 1.5, 8.4, 5]] }),
    ],
    gap: GAP,
    isTaken: false,
  },
  {
    name: 'a terrace between the rooms',
    rooms: [...usual, room({ name: 'Terrasse', usage: 'terrace', rects: [GAP] })],
    gap: GAP,
    isTaken: false,
  },
  {
    name: 'the corner of an L',
    rooms: usual.filter(({ name }) => name !== 'Cuisine' && name !== 'Chambre 3'),
    gap: [3, 5, 8.4, 8.5],
    isTaken: false,
  },
  {
    name: 'the corner between the house and its garage',
    rooms: [
      room({ name: 'Séjour', usage: 'living', rects: [[0, 0, 8, 8]] }),
      room({ name: 'Garage', usage: 'garage', rects: [[8, 0, 11, 5]] }),
      room({ name: 'Palier', usage: 'corridor', level: 1, rects: [[0, 0, 8, 8]] }),
    ],
    gap: [8, 5, 11, 8],
    isTaken: false,
  },
]

const stairsOf = ({ rooms }: Sketch) => rooms.find(({ usage }) => usage === 'stairs')!.rects[0]!

test.each(PLACES)('stairs and $name: $isTaken', ({ rooms, gap, isTaken }) => {
  const placed = placeStairs(sketchOf(rooms))!
  if (isTaken) expect(stairsOf(placed)).toEqual(gap)
  else expect(overlapArea(stairsOf(placed), gap)).toBe(0)
  expect(checkSketch(placed).ready).toBe(true)
})

test('stairs make way for a terrace that is drawn over them, unless they were drawn by hand', () => {
  const placed = placeStairs(sketchOf(usual))!
  const withTerrace = (sketch: Sketch) => ({
    ...sketch,
    rooms: [...sketch.rooms, room({ name: 'Terrasse', usage: 'terrace', rects: [GAP] })],
  })
  const cleared = keepStairsPlaced(placed, withTerrace(placed))
  expect(overlapArea(stairsOf(cleared), GAP)).toBe(0)
  expect(checkSketch(cleared).ready).toBe(true)

  const byHand = { ...placed, rooms: placed.rooms.map(({ placed: _, ...drawn }) => drawn) }
  const covered = keepStairsPlaced(byHand, withTerrace(byHand))
  expect(stairsOf(covered)).toEqual(GAP)
  expect(checkSketch(covered).issues.map(({ message }) => message)).toContain(
    '« Terrasse » passe sous la maison : la partie couverte par les pièces sera retirée.',
  )
})
