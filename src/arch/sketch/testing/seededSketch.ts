/**
 * Seeded sketches, drawn as people draw: rooms side by side on squared paper, some L-shaped, some apart,
 * names repeated or missing, corners cut. The same seed always gives the same sketch.
 */
import {
  type PlanRect,
  rectArea,
  rectHeight,
  rectWidth,
  sharedEdgeLength,
} from '../../../geometry/plan/rects'
import { pick, type Random, seededRandom } from '../../house/testing/briefs'
import { CORNER_ORDER, defaultCutLeg, isSameCorner, setCornerCut } from '../cornerCuts'
import { addSketchRoom, addSketchRoomPart, moveSketchRoom, newSketch, updateSketchRoom } from '../edits'
import { SKETCH_GRID, snapToSketchGrid } from '../rects'
import { catalogueEntry, type RoomKindKey } from '../roomKinds'
import type { Sketch, SketchLevel, SketchRect } from '../types'

const GROUND: readonly RoomKindKey[] = [
  'living',
  'entry',
  'kitchen',
  'corridor',
  'bedroom',
  'bathroom',
  'wc',
  'office',
  'dining',
  'laundry',
  'cellar',
]
const UPPER: readonly RoomKindKey[] = ['corridor', 'bedroom', 'bedroom', 'suite', 'shower', 'wc', 'office']

export function seededSketch(seed: number): Sketch {
  const random = seededRandom(seed)
  const maybe = (chance: number) => random() < chance
  const size = (min: number, max: number) => snapToSketchGrid(min + random() * (max - min))
  const house: PlanRect = [0, 0, size(7, 16), size(6, 11)]
  let sketch = fillFloor(newSketch(), splitRect(house, random, 9), 0, GROUND, random)
  if (maybe(0.3)) {
    const wing: PlanRect = [0, -size(3, 5), size(4, 6), 0]
    sketch = fillFloor(sketch, splitRect(wing, random, 12), 0, GROUND, random)
  }
  if (maybe(0.5)) {
    const upper: PlanRect = maybe(0.6) ? house : [0, 0, Math.max(5, house[2] - size(0, 4)), house[3]]
    sketch = fillFloor(sketch, splitRect(upper, random, 9), 1, UPPER, random)
  }
  if (maybe(0.35)) {
    const gap = pick(random, [0, 0, 0, 1, 3])
    sketch = addSketchRoom(
      sketch,
      catalogueEntry('garage'),
      [house[2] + gap, 0, house[2] + gap + size(3, 6), 6],
      0,
    ).sketch
  }
  if (maybe(0.4)) sketch = addSketchRoom(sketch, catalogueEntry('terrace'), [1, -3, 6, 0], 0).sketch
  if (maybe(0.2)) sketch = addSketchRoom(sketch, catalogueEntry('pool'), [1, -9, 9, -5], 0).sketch
  for (const { id, rects } of sketch.rooms) {
    if (maybe(0.15)) sketch = updateSketchRoom(sketch, id, { name: pick(random, ['', 'Chambre', 'Pièce']) })
    if (maybe(0.04)) sketch = moveSketchRoom(sketch, id, pick(random, [-0.5, 0.05, 0.5]), 0)
    const outer = CORNER_ORDER.find((corner) => isSameCorner(rects[0]!, house, corner))
    const corner = outer && maybe(0.6) ? outer : maybe(0.05) ? pick(random, CORNER_ORDER) : null
    if (!corner) continue
    const leg = maybe(0.5) ? defaultCutLeg(rects[0]!) : size(0.5, 2)
    sketch = setCornerCut(sketch, id, { part: 0, corner, x: leg, y: leg })
  }
  return sketch
}

/** The same rooms in haste: sides off by 5 or 10 cm, and parts of an L that begin inside the room. */
export function hastySketch(seed: number): Sketch {
  const random = seededRandom(seed)
  const slip = () => (random() < 0.5 ? 0 : pick(random, [-0.1, -0.05, 0.05, 0.1]))
  const neat = seededSketch(seed)
  return neat.rooms.reduce((sketch, { id, rects: [first, ...others] }) => {
    const [x0, y0, x1, y1] = first!
    const arms = others.map(([u0, v0, u1, v1]): SketchRect => {
      const [west, south] = [u0 >= x1 ? u0 - 0.6 : u0, v0 >= y1 ? v0 - 0.6 : v0]
      return [west, south, u1 + slip(), v1 + slip()]
    })
    const rects: SketchRect[] = [[x0, y0, x1 + slip(), y1 + slip()], ...arms]
    return updateSketchRoom(sketch, id, { rects })
  }, neat)
}

/** Halves a rectangle on the squared paper until its pieces are no larger than rooms. */
function splitRect(rect: PlanRect, random: Random, roomArea: number): PlanRect[] {
  const [x0, y0, x1, y1] = rect
  const isWide = rectWidth(rect) >= rectHeight(rect)
  const length = isWide ? rectWidth(rect) : rectHeight(rect)
  if (rectArea(rect) < roomArea * (1 + 2 * random()) || length < 3) return [rect]
  const at = snapToSketchGrid(length * (0.3 + 0.4 * random()), SKETCH_GRID)
  const halves: [PlanRect, PlanRect] = isWide
    ? [
        [x0, y0, x0 + at, y1],
        [x0 + at, y0, x1, y1],
      ]
    : [
        [x0, y0, x1, y0 + at],
        [x0, y0 + at, x1, y1],
      ]
  return halves.flatMap((half) => splitRect(half, random, roomArea))
}

function fillFloor(
  sketch: Sketch,
  rects: readonly PlanRect[],
  level: SketchLevel,
  kinds: readonly RoomKindKey[],
  random: Random,
): Sketch {
  let filled = sketch
  let last: { id: string; rect: SketchRect } | null = null
  rects.forEach((rect, i) => {
    if (last && random() < 0.15 && sharedEdgeLength(last.rect, rect) > 0) {
      filled = addSketchRoomPart(filled, last.id, rect)
      return
    }
    const kind = i < kinds.length ? kinds[i]! : pick(random, kinds)
    const added = addSketchRoom(filled, catalogueEntry(kind), rect, level)
    filled = added.sketch
    last = { id: added.id, rect }
  })
  return filled
}
