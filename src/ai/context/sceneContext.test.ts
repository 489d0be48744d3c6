// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { wallTarget } from '../../arch/edits/resolveTarget'
import { groupSelection } from '../../editor/commands/editing'
import { selectInstances } from '../../editor/selection'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { multiplyMat4, rotationMat4, translationXYZ } from '../../geometry/mat4'
import { AXIS_Z, vec3 } from '../../geometry/vec3'
import { setLanguage } from '../../i18n/language'
import type { Instance } from '../../model/document/records'
import { createWall } from '../../model/primitives/solids'
import { pushPull } from '../../model/pushpull/pushPull'
import { executeActions } from '../actions/execute'
import type { AiAction } from '../actions/types'
import { buildAiContext } from './sceneContext'

let t: TestEditor
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
})
afterEach(() => t.close())

const build = (...actions: AiAction[]) => expect(executeActions(t.editor, actions, '').errors).toEqual([])
const BOX: AiAction = {
  type: 'box',
  origin: [1, 2, 0],
  size: [1, 1, 0.12345],
  name: 'Cube',
  material: 'chene',
}

test('an empty model', () => {
  expect(buildAiContext(t.editor)).toMatchObject({
    units: 'm',
    selection: [],
    objects: [],
    stats: { faces: 0, edges: 0, groups: 0, components: 0 },
    features: ['object', 'garden'],
    site: { ground: 'flat', houses: [], garden: [] },
  })
})

test('what is hidden is not told; what is drawn in another style is', () => {
  const { editor } = t
  build({ ...BOX, material: '#ff0000' }, { ...BOX, name: 'Caché' })
  const [cube, hidden] = [...editor.model.root.instances.keys()] as [string, string]
  editor.model.transact('', () => editor.model.updateInstance(hidden, { hidden: true }))
  editor.updateViewStyle({ faces: 'wireframe' })
  const object = {
    ref: cube,
    name: 'Cube',
    kind: 'group',
    bbox: { min: [1, 2, 0], max: [2, 3, 0.123] },
    material: '#ff0000',
  }
  expect(buildAiContext(editor)).toMatchObject({ objects: [object], selection: [object] })
  editor.enterInstance(cube)
  expect(buildAiContext(editor).selection).toEqual([])
})

test('loose lines are one more object, unless there are eighty', () => {
  const { model } = t.editor
  model.transact('', () => {
    const { mesh } = model.root
    mesh.addEdge(mesh.addVertex(vec3(0, 0, 1)), mesh.addVertex(vec3(3, 0, 2)))
  })
  const refs = () => buildAiContext(t.editor).objects.map(({ ref }) => ref)
  expect(buildAiContext(t.editor).objects).toEqual([
    expect.objectContaining({ ref: 'geometrie-libre', bbox: { min: [0, 0, 1], max: [3, 0, 2] } }),
  ])
  build(BOX, { type: 'copy', target: 'Cube', by: [2, 0, 0], count: 99 })
  expect(refs()).toHaveLength(80)
  expect(refs()).not.toContain('geometrie-libre')
})

test.each([
  { height: 2.5, name: 'Maison' },
  { height: 1.6, name: 'Groupe' },
  { height: 2.5, name: 'Groupe', beside: { type: 'house', brief: { area: 60 } } },
])(
  'walls $height m high that nobody gave a name when they were grouped: $name',
  ({ height, name, beside }) => {
    if (beside) build(beside)
    const { model } = t.editor
    const walls = [vec3(6, 0), vec3(0, 6)].map((to) =>
      model.transact('', () => createWall(model, 'root', { from: vec3(), to, height })),
    )
    selectInstances(
      t.editor,
      walls.map(({ id }) => id),
    )
    groupSelection(t.editor, 'group')
    expect(buildAiContext(t.editor).objects.at(-1)).toMatchObject({ name, kind: 'group' })
  },
)

test('the picked element, unless it is gone', () => {
  build({ type: 'wall', from: [0, 0], to: [4, 0], height: 2.5 })
  const [wall] = [...t.editor.model.root.instances.keys()] as [string]
  const target = wallTarget(t.editor.model, [wall])
  expect(buildAiContext(t.editor, target).target).toMatchObject({ kind: 'wall', wall: { length: 4 } })
  t.editor.undo()
  expect(buildAiContext(t.editor, target)).not.toHaveProperty('target')
})

test('a house with its garden', () => {
  build(
    { type: 'house', brief: { area: 90, bedrooms: 2, pool: true, levels: 1 }, mep: { water: false } },
    { type: 'hedge' },
  )
  const { objects, site } = buildAiContext(t.editor)
  expect(objects[0]).toMatchObject({ kind: 'house', name: 'Maison' })
  expect(objects[0]!.description).toMatch(
    /^Maison générée : 1 niveau, \d+ pièces dont 2 chambres, toit \w+, piscine ; réseaux : électricité/,
  )
  expect(site!.houses).toEqual([
    expect.objectContaining({
      ref: objects[0]!.ref,
      pools: [expect.any(Array)],
      entrance: expect.anything(),
    }),
  ])
  expect(site!.garden).toEqual([expect.objectContaining({ type: 'hedge', ref: objects[1]!.ref })])
})

test('which way the street lies and a bench looks, and how much of a lawn one sees', () => {
  const bench = { type: 'object', kind: 'bench', position: [20, 0], rotation: 90 }
  const [x, y] = [50, 50]
  const points = [[x, y], [x + 10, y], [x + 10, y + 10], [x, y + 10]] // biome-ignore format: corners
  const inside = { type: 'bed', points: points.map((point) => point.map((at) => (at + 50) / 2)) }
  build({ type: 'house', brief: { area: 90 } }, bench, { type: 'lawn', points }, inside)
  const { objects, site } = buildAiContext(t.editor)
  expect(site).toMatchObject({ toStreet: [0, 1], toLeft: [1, 0] })
  expect(objects.find(({ name }) => name === 'Banc')!.faces).toEqual([1, expect.closeTo(0)])
  expect(site!.garden.find(({ type }) => type === 'lawn')!.area).toBe(75)
})

test('a house that stands turned is measured along its walls', () => {
  const { model } = t.editor
  build({ type: 'house', brief: { area: 100, levels: 1, pool: true } })
  const describe = () => buildAiContext(t.editor).site!.houses[0]!
  const [x0, y0, x1, y1] = describe().rect
  const [house] = [...model.root.instances.values()] as [Instance]
  const transform = multiplyMat4(rotationMat4(AXIS_Z, 0.6), house.transform)
  model.transact('', () => model.updateInstance(house.id, { transform }))
  const size = [Math.max(x1 - x0, y1 - y0), Math.min(x1 - x0, y1 - y0)].map((side) => expect.closeTo(side, 1))
  expect(describe().place).toMatchObject({ size })
})

test('a house and a terrace are told as they are now, when one was lifted and the other pulled by hand', () => {
  const { model } = t.editor
  build({ type: 'house', brief: { area: 100, terrace: true } }, { type: 'terrace', size: [6, 4] })
  const [house, terrace] = [...model.root.instances.values()] as [Instance, Instance]
  const describe = () => {
    const { objects, site } = buildAiContext(t.editor)
    const [own] = site!.houses[0]!.surfaces
    return { floor: objects[0]!.floorHeight!, ownTop: own!.top, terrace: site!.garden[0]!.surface!.place }
  }
  const before = describe()
  const [x0, y0, x1, y1] = 'rect' in before.terrace ? before.terrace.rect : []
  model.transact('', () => {
    model.updateInstance(house.id, { transform: multiplyMat4(translationXYZ(0, 0, 1), house.transform) })
    const { mesh } = model.def(terrace.definitionId)
    pushPull(mesh, [...mesh.faces.values()].find(({ normal }) => normal.x > 0.99)!.id, 2)
  })
  const after = describe()
  expect(after.floor).toBeCloseTo(before.floor + 1)
  expect(after.ownTop).toBeCloseTo(before.ownTop + 1)
  expect(after.terrace).toEqual({ rect: [x0, y0, x1! + 2, y1] })
})
