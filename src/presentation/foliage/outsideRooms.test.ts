import { type BufferGeometry, Matrix4, PlaneGeometry, Triangle, Vector3 } from 'three'
import { expect, test } from 'vitest'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanRing } from '../../site/scene/records'
import { outsideRooms, roomsOf } from './outsideRooms'

/** All that is left of a level card of 2 × 2 m, in square metres. */
const areaOf = (card: BufferGeometry) => {
  const corner = (i: number) =>
    new Vector3().fromBufferAttribute(card.getAttribute('position'), card.index!.getX(i))
  const triangles = Array.from({ length: card.index!.count / 3 }, (_, i) => i * 3)
  return triangles.reduce(
    (sum, i) => sum + new Triangle(corner(i), corner(i + 1), corner(i + 2)).getArea(),
    0,
  )
}

const L: PlanRing[] = [
  [
    [0, 0],
    [8, 0],
    [8, 4],
    [4, 4],
    [4, 8],
    [0, 8],
  ],
]
const PATIO = [rectPolygon([0, 0, 10, 10]), rectPolygon([4, 4, 6, 6]).reverse()]

const TWIGS: { name: string; at: [number, number, number]; outline?: PlanRing[]; left: number }[] = [
  { name: 'through a façade', at: [8.5, 2, 1], left: 3 },
  { name: 'through both walls of an inner corner', at: [4.5, 4.5, 1], left: 2.25 },
  { name: 'through the wall of a patio', at: [5.5, 5, 1], outline: PATIO, left: 3 },
  { name: 'over the roof', at: [8.5, 2, 3.5], left: 4 },
  { name: 'of a plant that stands in the room', at: [7.5, 2, 1], left: 4 },
]
test.each(TWIGS)(
  'no leaf is drawn in a room, and all others are: twigs $name',
  ({ at, outline = L, left }) => {
    const card = new PlaneGeometry(2, 2)
    const rooms = roomsOf({ base: 0, top: 3, outline }, 0)
    const rest = outsideRooms(card, new Matrix4().makeTranslation(...at), [rooms]) ?? card
    expect(areaOf(rest)).toBeCloseTo(left)
    const [position, uv] = [rest.getAttribute('position'), rest.getAttribute('uv')]
    for (let i = 0; i < uv.count; i++) expect(uv.getX(i)).toBeCloseTo((position.getX(i) + 1) / 2) // its picture stays in place
  },
)
