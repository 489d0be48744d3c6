// @vitest-environment jsdom
import {
  type BufferGeometry,
  Color,
  ImageBitmapLoader,
  LinearSRGBColorSpace,
  Matrix4,
  type Mesh,
  type MeshStandardMaterial,
  Ray,
  Vector3,
} from 'three'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { multiplyMat4, rotationMat4, scaleMat4, translationXYZ } from '../../geometry/mat4'
import { type Vec3, vec3 } from '../../geometry/vec3'
import { type Model, ROOT_ID } from '../../model/document/model'
import { makeCatalogMaterial } from '../../model/materials/records'
import { createPart, type PartOptions } from '../../model/solids/createPart'
import type { EditorController } from '../EditorController'
import type { InstancePath } from '../records'
import { drawnFaces, drawnVolumes } from '../testing/drawnFaces'
import { createTestEditor, type TestEditor } from '../testing/testEditor'

let t: TestEditor
let editor: EditorController
beforeEach(() => {
  t = createTestEditor()
  editor = t.editor
})
afterEach(() => {
  vi.useRealTimers()
  t.close()
})

/** A cube of 1 m with a corner at the origin of its object. */
function addCube(options: Partial<PartOptions> = {}, parent = ROOT_ID) {
  return editor.model.transact('', () => {
    const part = createPart(editor.model, parent, { name: 'Cube', ...options })
    part.build.box(vec3(0, 0, 0), vec3(1, 1, 1))
    return part
  })
}

const change = <T>(fn: (model: Model) => T) => editor.model.transact('', () => fn(editor.model))

const rayFrom = ({ x, y, z }: Vec3, along: Vec3) =>
  new Ray(new Vector3(x, y, z), new Vector3(along.x, along.y, along.z))

/** From the south, half a metre above the ground. */
const pickNorthward = (x: number, ...ignored: string[]) =>
  editor.renderer.pickFace(rayFrom(vec3(x, -10, 0.5), vec3(0, 1, 0)), new Set(ignored))

const drawn = (side: 'front' | 'back') => drawnFaces(editor, side)
const materialIds = (side: 'front' | 'back') =>
  drawn(side).map(({ material }) => material.userData.materialId)

/** How many edges pass near the middle of the view when all of it counts as near. */
const countEdges = () => {
  let count = 0
  editor.inference.screenEdges.near(600, 400, 1e6, () => {
    count++
    return undefined
  })
  return count
}

test('buffers belong to definitions: moving and hiding keep them, painting renews one', () => {
  const { def, inst } = addCube()
  const other = addCube({ transform: translationXYZ(3, 0) })
  change((model) => model.addInstance(ROOT_ID, def.id, { transform: translationXYZ(6, 0) }))
  const before = editor.renderer.geometry(def.id)
  const untouched = editor.renderer.geometry(other.def.id)

  change((model) => model.updateInstance(inst.id, { transform: translationXYZ(-3, 0) }))
  change((model) => model.updateInstance(other.inst.id, { hidden: true }))
  expect(editor.renderer.geometry(def.id)).toBe(before)
  expect([pickNorthward(-2.5), pickNorthward(0.5), pickNorthward(3.5)].map((hit) => hit?.path)).toEqual([
    [inst.id],
    undefined,
    undefined,
  ])

  const [face] = def.mesh.faces.keys()
  change(() => def.mesh.setFace(face ?? '', { material: '#ff0000' }))
  expect(editor.renderer.geometry(def.id)).not.toBe(before)
  expect(editor.renderer.geometry(other.def.id)).toBe(untouched)
  expect(drawnVolumes(editor)).toEqual({ '#ff0000': 0, default: 2 })
})

test('of a project that opens, pipes and cables are drawn after the first picture', () => {
  vi.useFakeTimers()
  addCube()
  addCube({ transform: translationXYZ(3, 0), meta: { type: 'network' } })
  const isDrawn = () => [pickNorthward(0.5), pickNorthward(3.5)].map((hit) => hit !== null)
  editor.loadDocument(editor.serialize(false), null)
  expect([isDrawn(), countEdges()]).toEqual([[true, false], 12])
  vi.runAllTimers()
  expect([isDrawn(), countEdges()]).toEqual([[true, true], 24])
})

test('soft edges are drawn on demand, hidden ones never', () => {
  const { def } = addCube()
  const [soft, hidden] = def.mesh.edges.keys()
  change(() => def.mesh.setEdgeProps(soft ?? '', { soft: true }))
  change(() => def.mesh.setEdgeProps(hidden ?? '', { hidden: true }))
  const lines = () => (editor.renderer.geometry(def.id).edges?.index.length ?? 0) / 2
  expect(lines()).toBe(10)
  editor.renderer.setStyle({ softEdges: true })
  expect(lines()).toBe(11)
  expect(drawn('front')).toHaveLength(1)
})

test('a layer that is switched off takes its objects from the view, from picks and from the edges', () => {
  change((model) => model.upsertTag({ id: 'garden', name: 'Garden', visible: true, color: '#00ff00' }))
  addCube({ tagId: 'garden' })
  addCube({ transform: translationXYZ(3, 0) })
  expect([countEdges(), drawnVolumes(editor)]).toEqual([24, { default: 2 }])
  change((model) => model.upsertTag({ id: 'garden', name: 'Garden', visible: false, color: '#00ff00' }))
  expect([countEdges(), drawnVolumes(editor), pickNorthward(0.5)]).toEqual([12, { default: 1 }, null])
})

test('an unpainted front takes the material of the object that holds it, a back never does', () => {
  const group = change((model) => createPart(model, ROOT_ID, { name: 'Group', material: 'brique' }))
  const { def, inst } = addCube({}, group.def.id)
  expect([materialIds('front'), materialIds('back')]).toEqual([['brique'], [null]])
  change((model) => model.updateInstance(inst.id, { material: 'verre' }))
  expect(materialIds('front')).toEqual(['verre'])
  const [face] = def.mesh.faces.keys()
  change(() => def.mesh.setFace(face ?? '', { material: '#ff0000' }))
  expect(materialIds('front').sort()).toEqual(['#ff0000', 'verre'])
})

test('what lies behind glass shows: no back is drawn in front of it, and no shadow falls', () => {
  const tinted = { ...makeCatalogMaterial('tinted', 'Tinted', 'Couleurs', '#335577'), opacity: 0.5 }
  change((model) => model.upsertMaterial(tinted))
  const { def } = addCube({ material: 'tinted' })
  const looks = () => [drawn('front').map(({ castShadow }) => castShadow), materialIds('back')]
  expect(looks()).toEqual([[false], []])
  change((model) => model.upsertMaterial({ ...tinted, opacity: 1 }))
  expect(looks()).toEqual([[true], [null]])
  editor.undo()
  expect(looks()).toEqual([[false], []])
  const [face = ''] = def.mesh.faces.keys()
  change(() => def.mesh.setFace(face, { backMaterial: 'brique' }))
  expect(looks()).toEqual([[false], ['brique']])
})

test('objects can be drawn apart by group, for whoever gives them other materials', () => {
  const groups = () => drawn('front').map(({ userData }) => userData.group)
  addCube({ name: 'Wall' })
  addCube({ name: 'Roof' })
  addCube({ name: 'Wall' })
  editor.renderer.groupBy(({ name }) => name)
  expect(groups()).toEqual(['Wall', 'Roof'])
  addCube({ name: 'Pool' })
  expect(groups()).toEqual(['Wall', 'Roof', 'Pool'])
  editor.renderer.groupBy(null)
  expect(groups()).toEqual([''])
})

test('a mirrored object shows and answers its outside', () => {
  const mirrored = multiplyMat4(translationXYZ(1, 0), scaleMat4(vec3(-1, 1, 1)))
  const { inst } = addCube({ transform: mirrored })
  const hit = pickNorthward(0.5)
  expect(hit).toMatchObject({
    path: [inst.id],
    normal: { x: 0, y: -1, z: 0 },
    point: { x: 0.5, y: 0, z: 0.5 },
  })
  expect(drawnVolumes(editor)).toEqual({ default: 1 })
})

test('of faces in one plane the first object answers, and an ignored one lets the ray through', () => {
  const first = addCube()
  const second = addCube({ transform: translationXYZ(0.2, 0) })
  expect(pickNorthward(0.5)?.path).toEqual([first.inst.id])
  expect(pickNorthward(0.5, first.inst.id)?.path).toEqual([second.inst.id])
  const front = pickNorthward(0.1)!
  expect(pickNorthward(0.1, front.faceId)).toMatchObject({ path: [first.inst.id], distance: 11 })
})

test('X-ray: a cable is picked through the wall before it; without, the wall is', () => {
  const wall = addCube({ tagId: 'structure' })
  const cable = addCube({ tagId: 'electric', transform: translationXYZ(0, 3) })
  expect(pickNorthward(0.5)?.path).toEqual([wall.inst.id])
  editor.updateViewStyle({ faces: 'xray' })
  expect(pickNorthward(0.5)?.path).toEqual([cable.inst.id])
  change((model) => model.updateInstance(cable.inst.id, { hidden: true }))
  expect(pickNorthward(0.5)?.path).toEqual([wall.inst.id])
  expect(drawn('front').map(({ castShadow }) => castShadow)).toEqual([false])
})

test('wireframe: lines can be snapped to and selected, faces neither picked nor measured', () => {
  const { inst } = addCube({ transform: translationXYZ(40, 0) })
  editor.updateViewStyle({ faces: 'wireframe' })
  expect([pickNorthward(40.5), editor.renderer.bounds.isEmpty(), editor.viewport.sceneRadius]).toEqual([
    null,
    true,
    20,
  ])
  expect(countEdges()).toBe(12)
  const marks = () =>
    editor.viewport.scene.children.flatMap(({ children }) =>
      children.filter(({ type }) => type === 'LineSegments2'),
    ).length
  const before = marks()
  editor.selection.instances.add(inst.id)
  editor.selectionChanged()
  expect(marks()).toBe(before + 1)
})

test('entering a group fades all else: thin, and without shadow', () => {
  const { inst } = addCube()
  addCube({ transform: translationXYZ(3, 0) })
  editor.enterInstance(inst.id)
  const looks = drawn('front').map((mesh) => [mesh.castShadow, mesh.material.opacity])
  expect(looks.sort()).toEqual([
    [false, 0.28],
    [true, 1],
  ])
  editor.exitContext()
  expect(drawn('front').every(({ castShadow }) => castShadow)).toBe(true)
})

test('an object nested too deep is not drawn, but can be snapped to', () => {
  let parent: string = ROOT_ID
  for (let level = 1; level < 33; level++) {
    const holder = parent
    parent = change((model) => createPart(model, holder, { name: `${level}` })).def.id
  }
  addCube({}, parent)
  expect([drawn('front').length, pickNorthward(0.5), countEdges()]).toEqual([0, null, 12])
})

test('the shadows cover the model and its surroundings', () => {
  expect(editor.viewport.sceneRadius).toBe(20)
  const { inst } = addCube()
  expect(editor.viewport.sceneRadius).toBe(10)
  change((model) => model.updateInstance(inst.id, { transform: scaleMat4(vec3(20, 20, 10)) })) // 30 m across
  expect(editor.viewport.sceneRadius).toBeCloseTo(22.5)
})

test('a preview moves what is drawn and picked, not what is snapped to', () => {
  const { inst } = addCube()
  const { renderer } = editor
  const edgeAt = () => {
    const { x, y } = editor.viewport.toScreen(vec3(0, 0, 0))
    return editor.inference.snapToEdges(x, y, null, editor.viewport.ray(x, y))?.kind
  }
  renderer.previewTransform([inst.id], new Matrix4().makeTranslation(5, 0, 0))
  expect([pickNorthward(0.5), pickNorthward(5.5)?.path, edgeAt()]).toEqual([null, [inst.id], 'endpoint'])
  expect(renderer.instanceBounds([inst.id])?.min.x).toBe(5)
  renderer.previewTransform([inst.id], null)
  expect([pickNorthward(0.5)?.path, pickNorthward(5.5)]).toEqual([[inst.id], null])
})

test('a turned object is as large as what it is made of, not as the box around it', () => {
  const { inst } = change((model) => {
    const part = createPart(model, ROOT_ID, { name: 'Column' })
    part.build.cylinderAxis(vec3(), 'z', 1, 3, 16)
    return part
  })
  change((model) => model.updateInstance(inst.id, { transform: rotationMat4(vec3(0, 0, 1), Math.PI / 4) }))
  const { min, max } = editor.renderer.instanceBounds([inst.id])!
  for (const [axis, size] of [2, 2, 3].entries()) {
    expect(max.getComponent(axis) - min.getComponent(axis)).toBeCloseTo(size, 5)
  }
})

test('an object being copied is drawn twice, and picked where it is', () => {
  const { inst } = addCube()
  const { renderer } = editor
  for (const height of [2, 3]) renderer.previewCopy([inst.id], new Matrix4().makeScale(1, 1, height))
  expect(drawnVolumes(editor)).toEqual({ default: 4 })
  expect(renderer.instanceBounds([inst.id])?.max.z).toBe(1)
  renderer.previewCopy([inst.id], null)
  expect(drawnVolumes(editor)).toEqual({ default: 1 })
})

test('one object alone can be shown for its picture', () => {
  const { inst } = addCube()
  addCube({ transform: translationXYZ(3, 0) })
  editor.renderer.isolate([inst.id])
  expect(drawnVolumes(editor)).toEqual({ default: 1 })
  editor.renderer.isolate(null)
  expect(drawnVolumes(editor)).toEqual({ default: 2 })
})

test('another document replaces everything, and the old one is no longer listened to', () => {
  addCube()
  const old = editor.model
  editor.newDocument()
  expect([drawn('front').length, pickNorthward(0.5), countEdges()]).toEqual([0, null, 0])
  old.transact('', () => createPart(old, ROOT_ID, { name: '' }).build.box(vec3(0, 0, 0), vec3(1, 1, 1)))
  expect(drawn('front')).toHaveLength(0)
})

test('a photograph that is no longer used is let go a moment later, and the view goes on without it', () => {
  vi.useFakeTimers()
  vi.spyOn(ImageBitmapLoader.prototype, 'load').mockImplementation((_url, onLoad) =>
    onLoad?.({} as ImageBitmap),
  )
  const photo = {
    ...makeCatalogMaterial('photo', 'Photo', 'Couleurs', '#ffffff'),
    image: 'data:image/png;base64,AA',
  }
  change((model) => model.upsertMaterial(photo))
  const { inst } = addCube({ material: 'photo' })
  const texture = drawn('front')[0]?.material.map
  const released = vi.fn()
  texture?.addEventListener('dispose', released)
  change((model) => model.updateInstance(inst.id, { material: null }))
  vi.advanceTimersByTime(1900)
  expect(released).not.toHaveBeenCalled()
  vi.advanceTimersByTime(200)
  expect(released).toHaveBeenCalledOnce()
  expect(materialIds('front')).toEqual([null])
})

test('highlights leave out what no longer exists', () => {
  const { inst, def } = addCube()
  const [face = ''] = def.mesh.faces.keys()
  const groups = () => editor.viewport.scene.children.flatMap(({ children }) => children)
  const empty = groups().length
  const mark = (ids: string[], instances: InstancePath[]) =>
    editor.renderer.setHighlight('ai', { faces: [{ path: [inst.id], ids }], edges: [], instances })
  mark([face, 'gone'], [[inst.id], ['gone']])
  expect(groups()).toHaveLength(empty + 3) // the face, its outline, the box
  mark(['gone'], [['gone']])
  expect(groups()).toHaveLength(empty)
})

test('objects of many bare colours are drawn in one go, each in its colours', () => {
  const colours = ['#ff0000', '#00ff00', '#0000ff', '#ffff00', '#00ffff', '#ff00ff']
  for (const [i, used] of [colours, colours.toReversed()].entries()) {
    const { def } = addCube({ transform: translationXYZ(3 * i, 0) })
    change(() => {
      for (const [k, id] of [...def.mesh.faces.keys()].entries()) {
        def.mesh.setFace(id, { material: used[k]!, backMaterial: used[k]! })
      }
    })
  }
  expect([drawn('front'), drawn('back')]).toEqual([[], []])
  const [all, ...others] = editor.viewport.modelRoot.children.filter(
    ({ userData }) => userData.side === 'both',
  )
  expect(others).toEqual([])
  const { geometry, material } = all as Mesh<BufferGeometry, MeshStandardMaterial>
  const { data, width } = material.map!.image as { data: Uint8Array; width: number }
  const uv = geometry.getAttribute('uv')
  const shown = Array.from(geometry.index!.array.slice(0, geometry.drawRange.count), (i) => {
    const place = Math.floor(uv.getY(i) * width) * width + Math.floor(uv.getX(i) * width)
    return new Color().setRGB(
      ...([0, 1, 2].map((k) => data[4 * place + k]! / 255) as [number, number, number]),
    )
  })
  const names = shown.map((colour) => `#${colour.getHexString(LinearSRGBColorSpace)}`)
  expect(names.filter((_, i) => i % 6 === 0)).toEqual([...colours, ...colours.toReversed()])

  editor.renderer.setStyle({ faces: 'xray' })
  expect(editor.viewport.modelRoot.children.some(({ userData }) => userData.side === 'both')).toBe(false)
})
