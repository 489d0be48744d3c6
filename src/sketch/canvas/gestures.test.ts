import { expect, test } from 'vitest'
import { newSketch, updateSketchRoom } from '../../arch/sketch/edits'
import { catalogueEntry, type RoomKindKey } from '../../arch/sketch/roomKinds'
import { room, sketchOf } from '../../arch/sketch/testing/sketches'
import type { Sketch, SketchRoom } from '../../arch/sketch/types'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import {
  moveOnSheet,
  type Outcome,
  pressSheet,
  releaseOnSheet,
  type Sheet,
  sheetCutHandles,
} from './gestures'
import { type Pixel, toPixel, toSheet, turnWheel } from './view'

/** 50 pixels a metre, so that 8 pixels of reach are 0.16 m. */
const VIEW = { scale: 50, cx: 5, cy: 5 }
const SIZE = { width: 800, height: 600 }

function sheetOf(sketch: Sketch, fields: Partial<Sheet> = {}): Sheet {
  return { sketch, level: 0, tool: 'select', item: null, selection: null, view: VIEW, size: SIZE, ...fields }
}

const drawing = (key: RoomKindKey): Partial<Sheet> => ({ tool: key, item: catalogueEntry(key) })
const pixel = (point: PlanPoint) => toPixel(VIEW, SIZE, point)

function drag(sheet: Sheet, from: Pixel | PlanPoint, to: PlanPoint | null, fine = false): Outcome {
  const { interaction } = pressSheet(
    sheet,
    Array.isArray(from) ? pixel(from as PlanPoint) : (from as Pixel),
    0,
    fine,
  )
  if (!interaction) return null
  return releaseOnSheet(sheet, to ? moveOnSheet(sheet, interaction, pixel(to), fine) : interaction)
}

function roomAfter(outcome: Outcome): SketchRoom | undefined {
  return outcome?.sketch?.rooms.find(({ id }) => id === outcome.roomId)
}

const left = room({ id: 'left', rects: [[0, 0, 4, 4]] })
const right = room({ id: 'right', rects: [[6, 1, 9.25, 4]] })
const sketch = sketchOf([left, right])

const DRAWN = [
  { name: 'corners catch the squared paper', from: [0.1, 5.2], to: [3.2, 7.6], rect: [0, 5, 3, 7.5] },
  { name: 'backwards', from: [3.2, 7.6], to: [0.1, 5.2], rect: [0, 5, 3, 7.5] },
  { name: 'a side catches a room off the paper', from: [9.3, 5], to: [12, 8], rect: [9.25, 5, 12, 8] },
  { name: 'in steps of 5 cm', from: [0.11, 5.22], to: [3.2, 7.6], rect: [0.1, 5.2, 3.2, 7.6], fine: true },
  { name: 'smaller than a metre: nothing', from: [0, 5], to: [3, 5.6], rect: undefined },
  { name: 'a click places the usual size', from: [3.1, 7.2], to: null, rect: [1.5, 5.5, 5, 9] },
] as const
for (const { name, from, to, rect, ...options } of DRAWN) {
  test(`drawing a kitchen: ${name}`, () => {
    const outcome = drag(sheetOf(sketch, drawing('kitchen')), [...from], to && [...to], 'fine' in options)
    expect(roomAfter(outcome)?.rects).toEqual(rect && [rect])
  })
}

test('a click with a drawing tool on a room selects it and draws nothing', () => {
  expect(drag(sheetOf(sketch, drawing('kitchen')), [2, 2], null)).toEqual({ roomId: 'left' })
})

test('one more part goes to the selected room; without one nothing is drawn', () => {
  const sheet = sheetOf(sketch, { tool: 'part', item: catalogueEntry('bedroom') })
  expect(drag(sheet, [0, 4], [2, 6])).toBeNull()
  expect(roomAfter(drag({ ...sheet, selection: 'left' }, [0, 4], [2, 6]))?.rects).toEqual([
    [0, 0, 4, 4],
    [0, 4, 2, 6],
  ])
})

test('a dragged room catches the wall of another, follows 5 cm steps when asked, and stays after a click', () => {
  const sheet = sheetOf(sketch)
  expect(roomAfter(drag(sheet, [7, 2], [5.1, 2]))?.rects).toEqual([[4, 1, 7.25, 4]])
  expect(roomAfter(drag(sheet, [7, 2], [5.13, 2], true))?.rects).toEqual([[4.15, 1, 7.4, 4]])
  expect(drag(sheet, [7, 2], [7.06, 2])).toBeNull()
  expect(drag(sheet, [7, 2], [7.1, 2])).toBeNull() // back on its own place
})

test('a side is dragged no nearer than a metre, and dragging it back changes nothing', () => {
  const sheet = sheetOf(sketch, { selection: 'left' })
  expect(roomAfter(drag(sheet, [4, 2], [0.2, 2]))?.rects).toEqual([[0, 0, 1, 4]])
  expect(roomAfter(drag(sheet, [4, 4], [5.9, 5.1]))?.rects).toEqual([[0, 0, 6, 5]])
  expect(drag(sheet, [4, 2], [4.1, 2])).toBeNull()
})

test('while a wall is dragged, the sheet already shows the room beside it give way', () => {
  const beside = room({ id: 'beside', rects: [[4, 0, 8, 4]] })
  const sheet = sheetOf(sketchOf([left, beside]), { selection: 'left' })
  const { interaction } = pressSheet(sheet, pixel([4, 2]), 0)
  const moved = moveOnSheet(sheet, interaction!, pixel([5, 2]))
  const shown = 'next' in moved ? moved.next : null
  expect(shown?.rooms.map(({ rects }) => rects)).toEqual([[[0, 0, 5, 4]], [[5, 0, 8, 4]]])
  expect(releaseOnSheet(sheet, moved)?.sketch).toBe(shown)
})

test('what was undone under a gesture is not brought back by it', () => {
  const sheet = sheetOf(sketch)
  const { interaction } = pressSheet(sheet, pixel([2, 2]), 0)
  const moved = moveOnSheet(sheet, interaction!, pixel([2, 8]))
  expect(releaseOnSheet(sheet, moved)?.roomId).toBe('left')
  expect(releaseOnSheet({ ...sheet, sketch: newSketch() }, moved)).toBeNull()
})

const CORNER = [4, 4] as const
const inward = (distance: number): PlanPoint => [4 - distance / Math.SQRT2, 4 - distance / Math.SQRT2]
const CUTS = [
  { name: 'a click on a free corner', to: null, legs: [1, 1] },
  { name: 'dragged', to: inward(1.2), legs: [1.75, 1.75] },
  { name: 'dragged in steps of 5 cm', to: inward(1.2), legs: [1.7, 1.7], fine: true },
  {
    name: 'unequal legs keep their ratio',
    before: [1, 2],
    to: inward((1.5 * 1.5) / Math.SQRT2),
    legs: [1.5, 3],
  },
  { name: 'a click on a cut: nothing', before: [1, 1], to: null, legs: undefined },
] as const
for (const { name, to, legs, ...options } of CUTS) {
  test(`cutting a corner: ${name}`, () => {
    const [x, y] = 'before' in options ? options.before : [0, 0]
    const cuts = x ? [{ part: 0, corner: 'NE', x, y } as const] : undefined
    const sheet = sheetOf(updateSketchRoom(sketch, 'left', { cuts }), { selection: 'left' })
    const handle = sheetCutHandles(sheet).find(({ corner }) => corner === 'NE')
    const cut = roomAfter(drag(sheet, handle!.at, to && [...to], 'fine' in options))?.cuts?.[0]
    expect(cut && [cut.x, cut.y]).toEqual(legs)
  })
}

test('only corners on the outside can be cut, of parts at least a metre wide', () => {
  const neighbour = room({ id: 'n', rects: [[CORNER[0], 0, 8, 3]] })
  const corridor = room({ id: 'c', usage: 'corridor', rects: [[0, -0.9, 4, 0]] })
  const sheet = sheetOf(sketchOf([left, neighbour, corridor]), { selection: 'left' })
  expect(sheetCutHandles(sheet).map(({ corner }) => corner)).toEqual(['NW', 'NE'])
  expect(sheetCutHandles({ ...sheet, selection: 'c' })).toEqual([])
})

const WHEEL = {
  dx: 0,
  dy: 100,
  ctrl: false,
  shift: false,
  navigation: 'mouse',
  at: { x: 700, y: 100 },
} as const
test('the wheel zooms about the pointer within its limits, or moves the sheet', () => {
  const zoomed = turnWheel(VIEW, SIZE, WHEEL)
  expect(zoomed.scale).toBeCloseTo(50 * Math.exp(-0.15))
  const [x, y] = toSheet(VIEW, SIZE, WHEEL.at)
  expect(toPixel(zoomed, SIZE, [x, y]).x).toBeCloseTo(WHEEL.at.x)
  expect(turnWheel(VIEW, SIZE, { ...WHEEL, dy: 1e5 }).scale).toBe(8)
  expect(turnWheel(VIEW, SIZE, { ...WHEEL, dy: -1e5 }).scale).toBe(160)
  expect(turnWheel(VIEW, SIZE, { ...WHEEL, shift: true })).toEqual({ ...VIEW, cx: 7 })
  expect(turnWheel(VIEW, SIZE, { ...WHEEL, dx: 100, dy: 0, shift: true })).toEqual({ ...VIEW, cx: 7 })
  expect(turnWheel(VIEW, SIZE, { ...WHEEL, dx: 50, navigation: 'trackpad' })).toEqual({
    ...VIEW,
    cx: 6,
    cy: 3,
  })
})
