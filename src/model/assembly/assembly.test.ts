import { describe, expect, test } from 'vitest'
import {
  IDENTITY_MAT4,
  type Mat4,
  multiplyMat4,
  rotationMat4,
  scaleMat4,
  translationXYZ,
} from '../../geometry/mat4'
import { AXIS_Z, vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../document/model'
import { definitionBounds } from '../document/queries'
import type { MaterialRecord } from '../document/records'
import { resolveMaterial } from '../materials/resolve'
import { tintedVariant } from '../materials/variants'
import { randomNumbers } from '../project/testing'
import { checkSolid } from '../solids/checkSolid'
import { createPart } from '../solids/createPart'
import type { SolidBuilder } from '../solids/solidBuilder'
import { type ComponentDocument, readComponentDocument, writeComponentDocument } from './componentDocument'
import { explodeInstance, makeGroupFromSelection } from './group'
import { deleteInstance, duplicateInstance, makeInstanceUnique } from './instances'
import { parseComponentDocument } from './parseComponent'

function placed(transform: Mat4 = IDENTITY_MAT4, build = (b: SolidBuilder) => b.box(vec3(), vec3(2, 1, 1))) {
  const model = new Model()
  const part = model.transact('Pièce', () => {
    const made = createPart(model, ROOT_ID, { name: 'Pièce', transform, material: 'brique' })
    build(made.build)
    return made
  })
  return { model, ...part }
}

const faceFacing = (model: Model, x: number, z: number) =>
  [...model.root.mesh.faces.values()].find(({ normal }) => normal.x === x && normal.z === z)!.id

describe('grouping', () => {
  test('faces take copies of shared edges along, and exploding makes the box whole again', () => {
    const { model, inst } = placed(translationXYZ(5, 0))
    model.transact('Éclater', () => explodeInstance(model, inst.id))
    const faces = [faceFacing(model, 0, 1), faceFacing(model, 1, 0)]
    const group = model.transact('Grouper', () => makeGroupFromSelection(model, ROOT_ID, { faces }))
    const { mesh, name } = model.def(group.definitionId)
    // the edge between the two faces is the only one that goes
    expect([model.root.mesh.faces.size, model.root.mesh.edges.size]).toEqual([4, 11])
    expect([name, group.name, mesh.faces.size, mesh.edges.size]).toEqual(['Groupe', '', 2, 7])
    expect(group.transform).toEqual(translationXYZ(5, 0, 0))
    model.transact('Éclater', () => explodeInstance(model, group.id))
    expect(checkSolid(model.root.mesh)).toEqual({ faults: [], volume: 2, shells: 1 })
    expect(model.definitions.size).toBe(1)
  })

  test('one face of a box comes back although all its edges stayed', () => {
    const { model, inst } = placed()
    model.transact('', () => {
      explodeInstance(model, inst.id)
      const group = makeGroupFromSelection(model, ROOT_ID, { faces: [faceFacing(model, 0, 1)] })
      explodeInstance(model, group.id)
    })
    expect(checkSolid(model.root.mesh).faults).toEqual([])
    expect(model.root.mesh.faces.size).toBe(6)
  })

  test('instances keep their place and their looks under new ids', () => {
    const { model, inst } = placed(translationXYZ(4, 2, 1))
    const before = definitionBounds(model, ROOT_ID)
    const group = model.transact('', () =>
      makeGroupFromSelection(model, ROOT_ID, { instances: [inst.id] }, { kind: 'component', name: 'Lot' }),
    )
    const [child] = model.def(group.definitionId).instances.values()
    expect([group.name, group.transform]).toEqual(['Lot', translationXYZ(4, 2, 1)])
    expect(child).toMatchObject({ name: 'Pièce', material: 'brique', transform: IDENTITY_MAT4 })
    expect(child?.id).not.toBe(inst.id)
    expect(definitionBounds(model, ROOT_ID)).toEqual(before)
  })
})

test('exploded solids stay closed and outward under any placement', () => {
  for (let seed = 1; seed <= 40; seed++) {
    const random = randomNumbers(seed)
    const factor = () => (0.4 + 2 * random()) * (random() < 0.4 ? -1 : 1)
    const factors = vec3(factor(), factor(), factor())
    const turn = rotationMat4(vec3(random(), random(), 1), 6 * random())
    const upright = rotationMat4(AXIS_Z, 6 * random())
    const transform = multiplyMat4(multiplyMat4(turn, scaleMat4(factors)), upright)
    const { model, inst } = placed(transform, (b) => {
      b.basin([0, 0, 3, 2], [[1, 0.5, 2, 1.5]], 0, 1, 0.5)
      b.cylinder(6, 0, 1, 0, 1, 5 + Math.floor(8 * random()))
    })
    const volume = checkSolid(model.def(inst.definitionId).mesh).volume
    const { created } = model.transact('', () => explodeInstance(model, inst.id))
    const report = checkSolid(model.root.mesh)
    expect(report.faults, `seed ${seed}`).toEqual([])
    expect(report.volume).toBeCloseTo(volume * Math.abs(factors.x * factors.y * factors.z), 6)
    expect(created.every((id) => model.root.mesh.face(id).material === 'brique')).toBe(true)
  }
})

describe('copying and deleting', () => {
  test('a group goes with its instance, a component is shared and stays', () => {
    const { model, inst, def } = placed()
    const chair = model.transact('', () => createPart(model, def.id, { name: 'Chaise', kind: 'component' }))
    model.transact('', () => {
      const nested = createPart(model, def.id, { name: 'Sous-groupe' })
      nested.build.cylinder(0, 0, 1, 0, 1)
    })
    const copy = model.transact('', () => duplicateInstance(model, inst.id, translationXYZ(9, 0)))
    expect(copy).toMatchObject({ name: 'Pièce', material: 'brique', transform: translationXYZ(9, 0) })
    const [sharedChair, ownGroup] = model.def(copy.definitionId).instances.values()
    expect(sharedChair?.definitionId).toBe(chair.def.id)
    expect(checkSolid(model.def(copy.definitionId).mesh)).toEqual(checkSolid(def.mesh))
    expect(checkSolid(model.def(ownGroup!.definitionId).mesh).faults).toEqual([])
    model.transact('', () => {
      deleteInstance(model, inst.id)
      deleteInstance(model, copy.id)
      deleteInstance(model, copy.id)
    })
    expect([...model.definitions.keys()]).toEqual([ROOT_ID, chair.def.id])
  })

  test('a group inside a component stays apart from its copy in an exploded one', () => {
    const { model, inst, def } = placed()
    model.transact('', () => {
      model.updateDefinition(def.id, { kind: 'component' })
      createPart(model, def.id, { name: 'Pied' }).build.box(vec3(), vec3(1, 1, 1))
    })
    const [kept] = def.instances.values()
    const { instances } = model.transact('', () => explodeInstance(model, inst.id))
    expect(instances).toMatchObject([{ name: 'Pied', material: 'brique' }])
    expect(instances[0]!.definitionId).not.toBe(kept!.definitionId)
    expect(checkSolid(model.def(instances[0]!.definitionId).mesh).volume).toBe(1)
  })

  test('an instance made unique leaves the others as they are', () => {
    const { model, def, inst } = placed()
    model.transact('', () => model.updateDefinition(def.id, { name: 'Fenêtre', kind: 'component' }))
    const twin = model.transact('', () => duplicateInstance(model, inst.id))
    expect(twin.definitionId).toBe(def.id)
    const unique = model.transact('', () => makeInstanceUnique(model, twin.id))
    expect(model.def(unique.definitionId)).toMatchObject({ name: 'Fenêtre (copie)', kind: 'component' })
    expect(model.instance(inst.id).definitionId).toBe(def.id)
  })
})

describe('the exchange document', () => {
  const lookup = (id: string) => (id === 'x' ? null : { color: '#aa0000', opacity: id === 'verre' ? 0.5 : 1 })

  test('holds what is visible, with mirrored children still facing outwards', () => {
    const { model, def } = placed()
    model.transact('', () => {
      const child = (name: string, options: object) => {
        const part = createPart(model, def.id, { name, transform: translationXYZ(5, 0), ...options })
        part.build.box(vec3(), vec3(1, 1, 1))
        return part.inst.id
      }
      child('Miroir', { transform: scaleMat4(vec3(-1, 1, 1)), material: 'verre' })
      model.updateInstance(child('Masqué', {}), { hidden: true })
      child('Calque éteint', { tagId: 't1' })
      model.upsertTag({ id: 't1', name: '', visible: false, color: '#000000' })
    })
    const document = writeComponentDocument(model, def.id, lookup)
    expect([document.vertices.length, document.edges.length, document.faces.length]).toEqual([16, 24, 12])
    expect(document.materials).toEqual([{ id: 'verre', color: '#aa0000', opacity: 0.5 }])
    expect(document.bbox).toEqual({ min: [-1, 0, 0], max: [2, 1, 1] })

    const parsed = JSON.parse(JSON.stringify(document)) as ComponentDocument
    const id = model.transact('', () => readComponentDocument(model, parsed, { workshopId: 'w1' }))
    expect(model.def(id)).toMatchObject({ name: 'Pièce', kind: 'component', meta: { workshopId: 'w1' } })
    expect(checkSolid(model.def(id).mesh)).toEqual({ faults: [], volume: 3, shells: 2 })
    expect(definitionBounds(model, id)).toEqual({ min: vec3(), max: vec3(3, 1, 1) })
  })

  test('a face that repeats a corner refuses the whole document', () => {
    const model = new Model()
    const document = {
      ...writeComponentDocument(model, ROOT_ID, lookup),
      vertices: [
        [0, 0, 0],
        [1, 0, 0],
        [1, 1, 0],
      ] as ComponentDocument['vertices'],
      faces: [{ loops: [[0, 1, 1, 2]] }],
    }
    expect(() => model.transact('', () => readComponentDocument(model, document))).toThrow('Boucle ouverte')
    expect(model.definitions.size).toBe(1)
  })

  test('colours that only the author’s project held come along; what this project holds stays', () => {
    const author = new Model()
    const ochre = author.transact('', () => tintedVariant(author, 'enduit-gratte', '#d8a657', 'Façade'))
    const own = { roughness: 1, metalness: 0, name: '' }
    const imported = { ...own, id: 'imp-1', color: '#123456', opacity: 0.4 }
    const shared = { ...own, id: 'imp-2', color: '#aa0000', opacity: 1 }
    author.transact('', () => {
      for (const record of [imported, shared]) author.upsertMaterial(record as MaterialRecord)
      for (const material of [ochre, 'imp-1', 'brique', null]) {
        createPart(author, ROOT_ID, { name: '', material }).build.box(vec3(), vec3(1, 1, 1))
      }
    })
    const find = (id: string) => resolveMaterial(author, id)
    const document = writeComponentDocument(author, ROOT_ID, find, 'imp-2')

    const model = new Model()
    const kept = { ...shared, color: '#00aa00' } as MaterialRecord
    model.transact('', () => model.upsertMaterial(kept))
    model.transact('', () => readComponentDocument(model, document))
    expect(model.materials.get(ochre)).toMatchObject({ color: '#d8a657', texture: { id: 'enduit-gratte' } })
    expect(model.materials.get('imp-1')).toMatchObject({ color: '#123456', opacity: 0.4 })
    expect(model.materials.get('imp-2')).toEqual(kept)
    expect(model.materials.has('brique')).toBe(false)
    model.undo()
    expect([...model.materials.keys()]).toEqual(['imp-2'])
  })

  test('lines that the author has softened stay out of sight', () => {
    const { model, def } = placed()
    const softOf = (id: string) => [...model.def(id).mesh.edges.values()].filter(({ soft }) => soft).length
    const [edge] = def.mesh.edges.keys()
    model.transact('', () => def.mesh.setEdgeProps(edge!, { soft: true }))
    const document = writeComponentDocument(model, def.id, lookup)
    expect(softOf(model.transact('', () => readComponentDocument(model, document)))).toBe(1)
  })

  const triangle = {
    vertices: [
      [0, 0, 0],
      [1, 0, 0],
      [0, 1, 0],
    ],
    edges: [],
    faces: [{ loops: [[0, 1, 2]] }],
  }
  test.each([
    { name: 'no document', given: null },
    { name: 'text for points', given: { ...triangle, vertices: 'abc' } },
    { name: 'a point out of the world', given: { ...triangle, vertices: [[0, 0, 1e300]] } },
    { name: 'no list of faces', given: { ...triangle, faces: {} } },
    { name: 'more than anyone can publish', given: { ...triangle, edges: Array(1e6).fill([0, 1]) } },
  ])('strangers’ document refused: $name', ({ given }) => {
    expect(parseComponentDocument(given)).toBeNull()
  })

  test('of a stranger’s document, only what can be built remains', () => {
    const model = new Model()
    const parsed = parseComponentDocument({
      ...triangle,
      name: { toString: 'x' },
      materials: [null, { id: 'm', color: 'url(http://example.org)' }, { id: 7, color: '#aa0000' }],
      edges: [[0, 99], ['0', 1], 'ab', [0, 0]],
      faces: [
        null,
        { loops: [[0, 1]] },
        { loops: [[0, 1, 2, '../../etc', 99], ...Array(5000).fill([0, 1, 2])], material: {} },
      ],
    })
    const id = model.transact('', () => readComponentDocument(model, parsed!))
    expect(model.def(id).name).toBe('Composant')
    expect([...model.def(id).mesh.faces.values()]).toMatchObject([{ holes: [{}], material: null }])
    expect(model.materials.size).toBe(0)
  })
})
