// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { invertMat4, multiplyMat4, rotationMat4, transformPoint, translationXYZ } from '../../geometry/mat4'
import { AXIS_Z, addVec3, distanceVec3, dotVec3, lerpVec3, type Vec3, vec3 } from '../../geometry/vec3'
import { setLanguage } from '../../i18n/language'
import { ROOT_ID } from '../../model/document/model'
import { pointsBounds } from '../../model/faces/queries'
import { createPart } from '../../model/solids/createPart'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import { groundHeightAt } from '../../site/terrain/lookup'
import { addTerrain } from '../../site/terrain/testing/plots'
import { createHand, fromUsualViews } from '../testing/hand'
import { createTestEditor, type TestEditor } from '../testing/testEditor'

let t: TestEditor
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
})
afterEach(() => t.close())

const drawInModel = (draw: (build: SolidBuilder) => void) =>
  t.editor.model.transact('', () => draw(new SolidBuilder(t.editor.model.root.mesh)))

const addPart = (draw: (build: SolidBuilder) => void) =>
  t.editor.model.transact('', () => {
    const { build, inst } = createPart(t.editor.model, ROOT_ID, { name: '' })
    draw(build)
    return inst.id
  })

const wall = (build: SolidBuilder) => build.box(vec3(3, -4, 0), vec3(3.2, 4, 2.6))

interface Meeting {
  name: string
  draw(build: SolidBuilder): void
  from: Vec3
  to: Vec3
  arrow: string
  cover?: number
}

const MEETINGS: Meeting[] = [
  {
    name: 'the far edge of a roof terrace',
    draw: (build) => build.box(vec3(0, 0, 0), vec3(5, 4, 3)),
    from: vec3(1.2, 0, 3),
    to: vec3(1.2, 4, 3),
    arrow: 'ArrowLeft',
  },
  {
    name: 'the top edge of a façade',
    draw: (build) => build.box(vec3(0, 0, 0), vec3(5, 4, 3)),
    from: vec3(1.2, 0, 0.4),
    to: vec3(1.2, 0, 3),
    arrow: 'ArrowUp',
  },
  { name: 'a wall', draw: wall, from: vec3(0, 0.7, 1), to: vec3(3, 0.7, 1), arrow: 'ArrowRight' },
  {
    name: 'a slanted wall',
    draw: (build) => build.prism([vec3(3, -4), vec3(3.2, -4), vec3(5.2, 4), vec3(5, 4)], 0, 2.6),
    from: vec3(0, 0, 1),
    to: vec3(4, 0, 1),
    arrow: 'ArrowRight',
  },
  {
    name: 'a rafter drawn as a line',
    draw: (build) => build.line([vec3(0, 0, 2), vec3(5, 0, 4.5)]),
    from: vec3(1.4, 0, 0),
    to: vec3(1.4, 0, 2.7),
    arrow: 'ArrowUp',
  },
  {
    name: 'the middle of a beam, from below',
    draw: (build) => build.box(vec3(0, -0.06, 2.4), vec3(5, 0.06, 2.6)),
    from: vec3(1.4, 0, 0),
    to: vec3(1.4, 0, 2.4),
    arrow: 'ArrowUp',
    cover: 0.1,
  },
]

test.each(MEETINGS)(
  'a line along an axis ends exactly at $name',
  ({ draw: build, from, to, arrow, cover }) => {
    drawInModel(build)
    addPart((build) => build.line([from, lerpVec3(from, to, -0.05)])) // its end is where the line starts
    const hand = createHand(t)
    const { mesh } = t.editor.model.root
    for (const key of [null, arrow]) {
      const draw = () => {
        t.user.tool('line')
        hand.click(from)
        if (key) t.user.key(key)
        hand.click(to)
        const misses = Array.from(mesh.vertices.values(), ({ p }) => distanceVec3(p, to))
        return Math.min(...misses) < 1e-5 ? null : `beside by ${Math.min(...misses)}`
      }
      const faults = fromUsualViews(t, [from, to], draw, cover)
      expect(faults).toEqual([])
    }
  },
)

const slope = vec3(0.3, 0.1) // rise of a roof, a metre east and a metre north

const SURFACES: { name: string; draw(): void; height(x: number, y: number): number }[] = [
  {
    name: 'the first side of a bay, on the ground before a house',
    draw: () => drawInModel((build) => build.box(vec3(-6, 0, 0), vec3(0, 5, 3))),
    height: () => 0,
  },
  {
    name: 'the side of a terrace, on a slope',
    draw: () => addTerrain(t.editor.model, { rise: 0.12, direction: 0.5 }),
    height: (x, y) => groundHeightAt(t.editor.model, x, y)!,
  },
  {
    name: 'a line on a roof',
    draw: () =>
      drawInModel((build) => {
        const corners = [vec3(-4, -4), vec3(4, -4), vec3(4, 4), vec3(-4, 4)]
        build.face(corners.map((corner) => vec3(corner.x, corner.y, 3 + dotVec3(corner, slope))))
      }),
    height: (x, y) => 3 + dotVec3(vec3(x, y), slope),
  },
]

test.each(SURFACES)('$name stays there, whatever axis is near on the screen', ({ draw, height }) => {
  draw()
  const at = (x: number, y: number) => vec3(x, y, height(x, y))
  const hand = createHand(t)
  // no view shows these going straight up the screen, where a line from level ground would rise
  for (const degrees of [-79, -45, -33]) {
    const to = at(1.1 * Math.cos((degrees * Math.PI) / 180), 1.1 * Math.sin((degrees * Math.PI) / 180))
    const faults = fromUsualViews(t, [at(0, 0), to], () => {
      t.user.tool('line')
      hand.click(at(0, 0))
      hand.click(to)
      const end = [...t.editor.model.root.mesh.vertices.values()].at(-1)!.p
      const above = end.z - height(end.x, end.y)
      return Math.abs(above) < 1e-4 ? null : `${above} above`
    })
    expect(faults).toEqual([])
  }
})

test('a cupboard taken by its corner and pushed along an axis stands exactly at the wall', () => {
  addPart(wall)
  const [from, to] = [vec3(1, 0.4, 1.8), vec3(3, 0.4, 1.8)]
  const id = addPart((build) => build.box(vec3(0, 0.4, 0), vec3(1, 1, 1.8)))
  const hand = createHand(t)
  const faults = fromUsualViews(t, [from, to], () => {
    t.user.tool('move')
    hand.click(from)
    hand.click(to)
    const [x, y, z] = t.editor.model.instance(id).transform.slice(12)
    const miss = distanceVec3(addVec3(from, vec3(x, y, z)), to)
    t.user.tool('select')
    t.editor.clearSelection()
    return miss < 1e-5 ? null : `beside by ${miss}`
  })
  expect(faults).toEqual([])
})

test('a rectangle from one edge of a wall to another lies in the wall, also where the pointer meets the sky', () => {
  drawInModel((build) => build.box(vec3(0, 0, 0), vec3(5, 4, 3)))
  const { mesh } = t.editor.model.root
  const before = new Set(mesh.vertices.keys())
  const hand = createHand(t)
  const [left, right, foot, top] = [vec3(0, 0, 0.7), vec3(5, 0, 2.2), vec3(1.2, 0, 0), vec3(4.1, 0, 3)]
  for (const places of [
    [left, right],
    [foot, top],
    [left, top],
    [right, foot],
  ] as const) {
    const faults = fromUsualViews(t, places, () => {
      t.user.tool('rectangle')
      for (const place of places) hand.click(place)
      const drawn = [...mesh.vertices.values()].filter(({ id }) => !before.has(id))
      if (drawn.some(({ p }) => Math.abs(p.y) > 1e-5)) return 'not in the wall'
      return mesh.faces.size > 6 ? null : 'not drawn'
    })
    expect(faults).toEqual([])
  }
})

test.each([
  { name: 'pushed in', to: 0.5, typed: '0.2m', height: 0.7 },
  { name: 'pulled up before a house', to: 1.3, typed: '0.2m', height: 1.1 },
  { name: 'pulled up, with a minus typed', to: 1.3, typed: '-0.2m', height: 0.7 },
])('the top of a box, $name, ends where it was meant to', ({ to, typed, height }) => {
  addPart((build) => build.box(vec3(-6, 2, 0), vec3(6, 8, 3)))
  drawInModel((build) => build.box(vec3(0, 0, 0), vec3(1.2, 0.8, 0.9)))
  const hand = createHand(t)
  const top = vec3(0.7, 0.4, 0.9)
  const faults = fromUsualViews(t, [top, { ...top, z: 1.3 }], () => {
    t.user.tool('pushpull')
    hand.click(top)
    hand.move({ ...top, z: to })
    t.user.type(typed)
    const found = Math.max(...t.corners().map((corner) => Number(corner.split(' ')[2])))
    return found === height ? null : `at ${found}`
  })
  expect(faults).toEqual([])
})

const LAWN = -0.15 // metres below the foot of the house

const TURNED = [
  { name: 'an opening in a floor', isInside: true, from: vec3(2, 1, 3), to: vec3(5, 4, 3), size: [3, 2, 0] },
  {
    name: 'a roof light',
    isInside: true,
    from: vec3(2, 6, 4),
    to: vec3(5, 8, 6),
    size: [3, Math.SQRT2, Math.SQRT2],
  },
  { name: 'a terrace', isInside: false, from: vec3(8, 0, 0), to: vec3(5, -4, LAWN), size: [3, 2, 0] },
]

test.each(TURNED)('on a house that stands turned, $name is drawn along its walls', (row) => {
  const { isInside, from, to, size } = row
  const transform = multiplyMat4(translationXYZ(0, 0, -LAWN), rotationMat4(AXIS_Z, 0.5))
  const house = addPart((build) => {
    build.box(vec3(0, 0, 0), vec3(8, 5, 3))
    build.face([vec3(0, 5, 3), vec3(8, 5, 3), vec3(8, 9, 7), vec3(0, 9, 7)])
  })
  t.editor.model.transact('', () => t.editor.model.updateInstance(house, { transform }))
  if (isInside) t.editor.setContextPath([house])
  const { mesh } = t.editor.context
  const before = new Set(mesh.vertices.keys())
  const places = [transformPoint(transform, from), transformPoint(transform, to)] as const
  const hand = createHand(t)
  const faults = fromUsualViews(t, places, () => {
    t.user.tool('rectangle')
    hand.click(places[0])
    hand.move(places[1])
    t.user.type('3m;2m')
    const drawn = [...mesh.vertices.values()].filter(({ id }) => !before.has(id)).map(({ p }) => p)
    const inHouse = isInside ? drawn : drawn.map((p) => transformPoint(invertMat4(transform)!, p))
    const { min, max } = pointsBounds(inHouse)!
    const sides = [max.x - min.x, max.y - min.y, max.z - min.z]
    return sides.every((side, i) => Math.abs(side - size[i]!) < 1e-5) ? null : sides.join(' × ')
  })
  expect(faults).toEqual([])
})

const STARTS = [
  { name: 'the rim of a round terrace lies along the axes', tool: 'circle', along: 0 },
  { name: 'a side of a hexagon lies along it', tool: 'polygon', along: Math.PI / 6 },
] as const

test.each(STARTS)('a rectangle from $name', ({ tool, along }) => {
  const { user, editor } = t
  user.tool(tool)
  user.click([0, 0])
  user.move([1, 0])
  user.type('2m')
  const { mesh } = editor.model.root
  const before = new Set(mesh.vertices.keys())
  const ends = [...mesh.vertices.values()].map(({ p }) => p)
  const from = lerpVec3(ends[0]!, ends[1]!, 0.5)
  const to = addVec3(from, vec3(2.3, 1.1))
  const hand = createHand(t)
  const faults = fromUsualViews(t, [from, to], () => {
    user.tool('rectangle')
    hand.click(from)
    hand.click(to)
    const drawn = [...mesh.vertices.values()].filter(({ id }) => !before.has(id))
    const [a, b] = drawn.slice(-2).map(({ p }) => p)
    const side = a && b ? Math.atan2(b.y - a.y, b.x - a.x) : Number.NaN
    return Math.abs(Math.sin(2 * (side - along))) < 1e-5 ? null : `towards ${side}`
  })
  expect(faults).toEqual([])
})
