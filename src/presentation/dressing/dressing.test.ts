import { Box3, type BufferGeometry, Matrix4, Vector3 } from 'three'
import { expect, test } from 'vitest'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { HouseDescription, HouseOpening, PlanRing, Point3 } from '../../site/scene/records'
import { buildVirtualSite } from '../../site/scene/virtualSite'
import { buildCoping } from './coping'
import { buildFrames, frameBars } from './frames'
import { lawnGeometry } from './ground'
import { litOpenings, windowLight } from './lamps'
import { bollardPlaces, pathGeometry } from './paths'
import { buildStreetStrip, streetMatrix, streetStrips } from './street'

const box = (x: number, y: number, z: number) => new Box3(new Vector3(), new Vector3(x, y, z))

const LEAVES = [
  { name: 'a window up to 1.3 m wide', size: [1.3, 0.02, 1.2], bars: 4 },
  { name: 'a wider one has two panes', size: [1.31, 0.02, 1.2], bars: 5 },
  { name: 'three from 3.2 m on, also along y', size: [0.02, 3.3, 1.2], bars: 6 },
  { name: 'a tall one has a transom', size: [1, 0.02, 2.5], bars: 5 },
  { name: 'a door has neither', size: [4, 0.04, 2.5], door: true, bars: 4 },
  { name: 'a pane in a flat roof has no frame', size: [1, 1, 0.02], bars: 0 },
] as const

for (const { name, size, bars, ...leaf } of LEAVES) {
  test(`frames: ${name}`, () => {
    const bounds = new Box3(new Vector3(), new Vector3(size[0], size[1], size[2]))
    const found = frameBars({ bounds, door: 'door' in leaf })
    expect(found.length).toBe(bars)
    const thin = size[0] < size[1] ? 'x' : 'y'
    for (const bar of found) {
      bar.min[thin] = bar.max[thin] = 0 // only across the opening do they stand out of it
      expect(bounds.containsBox(bar)).toBe(true)
    }
  })
}

/** Cubic metres inside a closed surface without index. */
function volumeOf(geometry: BufferGeometry): number {
  const position = geometry.getAttribute('position')
  const at = (i: number) => new Vector3().fromBufferAttribute(position, i)
  let volume = 0
  for (let i = 0; i < position.count; i += 3) volume += at(i).dot(at(i + 1).cross(at(i + 2))) / 6
  return volume
}

test('frames of a mirrored window show their outside too', () => {
  const volumes = [1, -1].map((side) => {
    const matrix = new Matrix4().makeScale(side, 1, 1).setPosition(5, 3, 1)
    return volumeOf(buildFrames([{ bounds: box(1, 0.02, 1), matrix, door: false }])!)
  })
  expect(volumes[0]).toBeGreaterThan(0.01)
  expect(volumes[1]).toBeCloseTo(volumes[0]!)
})

test('a coping covers the top of a parapet and laps over its outer edges only', () => {
  const corners = [0, 0, 1, 2, 0, 1, 2, 0.2, 1, 0, 0.2, 1, 0, 0, 0, 2, 0, 0, 2, 0.2, 0]
  const parapet = { position: new Float32Array(corners), index: new Uint32Array([0, 1, 2, 0, 2, 3, 4, 6, 5]) }
  const coping = buildCoping([{ ...parapet, matrix: new Matrix4().setPosition(0, 0, 3) }])!
  expect(coping.getAttribute('position').count).toBe((2 + 4 * 2) * 3)
  coping.computeBoundingBox()
  expect(coping.boundingBox!.min.z).toBeCloseTo(3.99)
  expect(coping.boundingBox!.max.z).toBeCloseTo(4.04)
})

test('the street lies beyond the plot, whichever way the door looks', () => {
  for (const out of [
    [0, -1],
    [1, 0],
    [-0.6, 0.8],
  ] as PlanPoint[]) {
    const { street, streetAxis } = buildVirtualSite(
      [
        [
          [0, 0],
          [10, 0],
          [10, 8],
          [0, 8],
        ],
      ],
      [],
      out,
    )
    const strips = streetStrips(streetAxis.width)
    expect(strips.map(({ from, to }) => to - from).map((width) => Math.round(width * 100))).toEqual([
      175, 15, 570, 15, 175,
    ])
    const [near, , , , far] = strips.map((strip) => {
      const geometry = buildStreetStrip(strip).applyMatrix4(streetMatrix(streetAxis, 0))
      geometry.computeBoundingBox()
      return geometry.boundingBox!.getCenter(new Vector3())
    })
    const across = far!.sub(near!)
    const expected = [street[3]![0] - street[0]![0], street[3]![1] - street[0]![1]]
    expect(across.x).toBeCloseTo((expected[0]! * 7.75) / 9.5)
    expect(across.y).toBeCloseTo((expected[1]! * 7.75) / 9.5)
  }
})

test('a path follows the ground, faces up, and has lamps beside it', () => {
  const path = (length: number) => ({
    kind: 'entree' as const,
    start: [1, 2] as PlanPoint,
    dir: [0, -1] as PlanPoint,
    length,
    width: 1.4,
    poly: [],
  })
  const sheet = pathGeometry(path(9.6), (x, y) => 0.1 * y + 0.02 * x)
  const position = sheet.getAttribute('position')
  for (let i = 0; i < position.count; i++)
    expect(position.getZ(i)).toBeCloseTo(0.1 * position.getY(i) + 0.02 * position.getX(i) + 0.018)
  expect(Math.min(...[...sheet.getAttribute('normal').array].filter((_, i) => i % 3 === 2))).toBeGreaterThan(
    0.9,
  )
  expect([3.9, 8.9, 9.6].map((length) => bollardPlaces(path(length)).length)).toEqual([0, 1, 2])
  expect(bollardPlaces({ ...path(9.6), kind: 'garage' })).toEqual([])
  expect(bollardPlaces(path(5))[0]).toEqual([2, -1])
})

test('the lawn is open over the pools', () => {
  const pool: PlanRing = [
    [0, 0],
    [8, 0],
    [8, 4],
    [0, 4],
  ]
  const lawn = lawnGeometry([pool], [0, 0, 20, 10])
  expect(volumeOf(lawn.toNonIndexed().translate(0, 0, 3))).toBeCloseTo(25e6 - 32, -1)
})

test('the light that falls out of a window shines on the ground before it, not on its frame', () => {
  const opening = { point: [5, 0, 1.1], outward: [0, -1], width: 3, height: 2.2 } as unknown as HouseOpening
  const { light } = windowLight(opening)
  const axis = light.target.position.clone().sub(light.position)
  const isLit = (...point: Point3) => new Vector3(...point).sub(light.position).angleTo(axis) < light.angle
  expect([1, 3, 6].map((away) => isLit(5, -away, 0))).toEqual([true, true, true])
  for (const x of [3.6, 5, 6.4])
    for (const z of [0.1, 1, 2.1]) expect(isLit(x, 0.02, z), `${x}, ${z}`).toBe(false)
})

test('light falls out of the largest windows, not out of two beside each other', () => {
  const opening = (x: number, width: number, role: HouseOpening['role'] = 'window') => ({
    point: [x, 0, 1] as Point3,
    outward: [0, -1] as PlanPoint,
    width,
    height: 2,
    role,
    level: 0,
  })
  const openings = [
    opening(0, 3, 'bay'),
    opening(3, 2.5),
    opening(6, 2),
    opening(10, 1.5),
    opening(14, 1, 'bay'),
    opening(18, 1.8),
    opening(22, 1.7),
    opening(26, 4, 'garage'),
  ]
  const lit = litOpenings([{ openings } as unknown as HouseDescription])
  expect(lit.map(({ point }) => point[0])).toEqual([0, 6, 18, 22])
})
