import { expect, test } from 'vitest'
import { alignSides } from './convert/alignSides'
import { resizeSketchRoom, sizeSketchRoom } from './edits'
import { findRoom } from './rooms'
import { room, sketchOf } from './testing/sketches'
import type { Sketch, SketchRect, SketchRoom } from './types'

const rooms = (level: 0 | 1, rects: Record<string, SketchRect>): SketchRoom[] =>
  Object.entries(rects).map(([id, rect]) =>
    room({ id, level, rects: [rect], usage: id === 'stairs' || id === 'corridor' ? id : 'bedroom' }),
  )

const ROW = sketchOf(
  rooms(0, {
    west: [0, 0, 4, 4],
    east: [4, 0, 8, 4],
    corridor: [0, 4, 8, 5.2],
    bath: [0, 5.2, 4, 8],
    office: [4, 5.2, 8, 8],
  }),
)
const MEASURED_ROW = sketchOf(ROW.rooms.map((typed) => ({ ...typed, measured: true })))
const WITH_STAIRS = sketchOf([
  ...rooms(0, { living: [0, 0, 8, 4], hall: [0, 4, 4, 7], wc: [4, 4, 5.5, 7], stairs: [5.5, 4, 8, 7] }),
  ...rooms(1, { landing: [0, 0, 8, 4], suite: [0, 4, 5.5, 7] }),
])

const MOVES: {
  name: string
  sketch: Sketch
  id: string
  to: SketchRect
  changes: Record<string, SketchRect[]>
  isOneWay?: true // moved back, the wall leaves others behind
}[] = [
  {
    name: 'a smaller bedroom leaves its place to the corridor, and the one beside it stays',
    sketch: ROW,
    id: 'west',
    to: [0, 0, 4, 3.5],
    changes: {
      west: [[0, 0, 4, 3.5]],
      corridor: [
        [0, 4, 8, 5.2],
        [0, 3.5, 4, 5.2],
      ],
    },
  },
  {
    name: 'a larger one takes from the corridor where it meets it',
    sketch: ROW,
    id: 'west',
    to: [0, 0, 4, 4.4],
    changes: {
      west: [[0, 0, 4, 4.4]],
      corridor: [
        [0, 4.4, 8, 5.2],
        [4, 4, 8, 5.2],
      ],
    },
  },
  {
    name: 'a corridor in which nobody could pass any more moves as a whole',
    sketch: ROW,
    id: 'west',
    to: [0, 0, 4, 5],
    isOneWay: true,
    changes: {
      west: [[0, 0, 4, 5]],
      east: [[4, 0, 8, 5]],
      corridor: [[0, 5, 8, 6]],
      bath: [[0, 6, 4, 8]],
      office: [[4, 6, 8, 8]],
    },
  },
  {
    name: 'a front takes along those in line with it where the step would be thinner than a wall',
    sketch: ROW,
    id: 'west',
    to: [0, -0.2, 4, 4],
    changes: { west: [[0, -0.2, 4, 4]], east: [[4, -0.2, 8, 4]] },
  },
  {
    name: 'a front that moves further leaves the others where they are',
    sketch: ROW,
    id: 'west',
    to: [0, -1, 4, 4],
    changes: { west: [[0, -1, 4, 4]] },
  },
  {
    name: 'where all sizes were typed, a wall between two rooms leaves the façade behind them alone',
    sketch: MEASURED_ROW,
    id: 'west',
    to: [0, 0, 4.5, 4],
    changes: { west: [[0, 0, 4.5, 4]], east: [[4.5, 0, 8, 4]] },
  },
  {
    name: 'beside the stairs no gap is left, and the other floor stays',
    sketch: WITH_STAIRS,
    id: 'living',
    to: [0, 0, 8, 3.5],
    changes: {
      living: [
        [0, 0, 8, 3.5],
        [5.5, 0, 8, 4],
      ],
      hall: [[0, 3.5, 4, 7]],
      wc: [[4, 3.5, 5.5, 7]],
    },
  },
  {
    name: 'a wall stops where the stairs would leave nothing of the next room',
    sketch: WITH_STAIRS,
    id: 'hall',
    to: [0, 4, 5.2, 7],
    changes: { hall: [[0, 4, 4.7, 7]], wc: [[4.7, 4, 5.5, 7]] },
  },
  {
    name: 'a front that two parts of a room share moves as one',
    sketch: sketchOf([
      room({
        id: 'living',
        rects: [
          [0, 0, 8, 3.5],
          [5.5, 0, 8, 6],
        ],
      }),
    ]),
    id: 'living',
    to: [0, 1, 8, 3.5],
    changes: {
      living: [
        [0, 1, 8, 3.5],
        [5.5, 1, 8, 6],
      ],
    },
  },
  {
    name: 'a wall that is moved across a gap takes along what stands behind it',
    sketch: sketchOf(rooms(0, { west: [0, 0, 4, 4], east: [4.5, 0, 8, 4] })),
    id: 'west',
    to: [0, 0, 5, 4],
    isOneWay: true,
    changes: { west: [[0, 0, 5, 4]], east: [[5, 0, 8, 4]] },
  },
]

const rectsOf = ({ rooms }: Sketch) => Object.fromEntries(rooms.map(({ id, rects }) => [id, rects]))

test.each(MOVES)('$name', ({ sketch, id, to, changes, isOneWay }) => {
  const moved = resizeSketchRoom(sketch, id, to)
  expect(rectsOf(moved)).toEqual({ ...rectsOf(sketch), ...changes })
  const back = resizeSketchRoom(moved, id, findRoom(sketch, id)!.rects[0]!)
  if (!isOneWay) expect(rectsOf(back)).toEqual(rectsOf(sketch))
})

test.each([
  { usage: 'bedroom', side: 'west', rect: [-3, 0, 0, 4], axis: 0, wall: 2 },
  { usage: 'bedroom', side: 'south', rect: [0, -3, 4, 0], axis: 1, wall: 3 },
  { usage: 'bedroom', side: 'east', rect: [8, 0, 11, 4], axis: 0, wall: 0 },
  { usage: 'bedroom', side: 'north', rect: [4, 8, 8, 11], axis: 1, wall: 1 },
  { usage: 'terrace', side: 'south', rect: [0, -3, 4, 0], axis: 1, wall: 3 },
] as const)('a $usage in the $side stays at the old house whatever size is typed', (added) => {
  const { usage, rect, axis, wall } = added
  let sketch = sketchOf([...ROW.rooms, room({ id: 'new', usage, rects: [rect] })])
  for (const length of [3.2, 2.85, 4.25, 2.5]) {
    sketch = sizeSketchRoom(sketch, 'new', axis === 0 ? length : 4, axis === 0 ? 4 : length)
    const [sized] = findRoom(sketch, 'new')!.rects
    expect(sized![axis + 2]! - sized![axis]!).toBeCloseTo(length)
    expect(sized![wall]).toBe(rect[wall])
    expect(sketch.rooms.slice(0, -1)).toEqual(ROW.rooms)
  }
})

test('typed stairs leave the façade of both floors where it is, and are built as shown', () => {
  const others = WITH_STAIRS.rooms.filter(({ id }) => id !== 'stairs')
  const stairs = room({ id: 'stairs', usage: 'stairs', rects: [[5.5, 3.85, 8, 7]] })
  const sized = sizeSketchRoom(sketchOf([...others, stairs]), 'stairs', 2.5, 3)
  expect(rectsOf(sized)).toEqual(rectsOf(WITH_STAIRS))
  expect(alignSides(sized)).toBe(sized)
})

test('a size that is typed anew in a measured house changes only the room beside', () => {
  const sized = sizeSketchRoom(MEASURED_ROW, 'west', 4.3, 4)
  expect(rectsOf(sized)).toEqual({ ...rectsOf(ROW), west: [[0, 0, 4.3, 4]], east: [[4.3, 0, 8, 4]] })
})
