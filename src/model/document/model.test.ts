import { describe, expect, test, vi } from 'vitest'
import { IDENTITY_MAT4, translationXYZ } from '../../geometry/mat4'
import { vec3 } from '../../geometry/vec3'
import { documentText } from '../project/testing'
import { createPart } from '../solids/createPart'
import { Model, ROOT_ID, UNDO_LIMIT } from './model'
import { readPartMeta, readPartMetaOf, writePartMeta } from './partMeta'
import { definitionBounds } from './queries'
import type { ModelChange } from './records'

const addPoint = (model: Model, label = 'Point') =>
  model.transact(label, () => model.root.mesh.addVertex(vec3()))

function listen(model: Model): ModelChange[] {
  const changes: ModelChange[] = []
  model.subscribe((change) => changes.push(change))
  return changes
}

describe('transactions', () => {
  test('a nest of them is one step under the outermost label', () => {
    const model = new Model()
    const changes = listen(model)
    model.transact('Dehors', () => {
      addPoint(model, 'Dedans')
      expect(() =>
        model.transact('Dedans', () => {
          addPoint(model)
          throw new Error('rattrapée')
        }),
      ).toThrow('rattrapée')
      expect([model.canUndo, model.undo()]).toEqual([false, false])
    })
    expect(model.root.mesh.vertices.size).toBe(2)
    expect([model.undoStack.length, model.undoLabel, model.revision]).toEqual([1, 'Dehors', 1])
    expect(changes).toEqual([
      { geometry: new Set([ROOT_ID]), structure: false, materials: false, tags: false, label: 'Dehors' },
    ])
  })

  test('the last step is taken back as a part of the next one, which can be undone and redone', () => {
    const { model, room, chair } = furnished()
    const before = documentText(model)
    model.transact('Dernier', () => {
      model.updateInstance(room, { name: 'Salon' })
      for (const x of [8, 9]) {
        model.def(chair).mesh.clear()
        model.def(chair).mesh.addVertex(vec3(x))
      }
      model.createDefinition('Groupe', 'group')
    })
    const after = documentText(model)
    model.transact('Comme avant', () => model.takeBackLast())
    expect(documentText(model)).toBe(before)
    const walk = [() => model.undo(), () => model.undo(), () => model.redo(), () => model.redo()]
    const seen = walk.map((step) => step() && documentText(model))
    expect(seen).toEqual([after, before, after, before])
  })

  test('what was tried out leaves nothing until it is done again, as a part of its step', () => {
    const { model, room, chair } = furnished()
    const before = documentText(model)
    const rename = (name: string) => () => {
      model.updateInstance(room, { name })
      model.def(chair).mesh.addVertex(vec3(name.length))
      return documentText(model)
    }
    model.transact('Essai', () => {
      const [first] = ['Salon', 'Bureau'].map((name) => model.tryOut(rename(name)))
      expect(documentText(model)).toBe(before)
      first!.again()
      expect(documentText(model)).toBe(first!.result)
    })
    model.undo()
    expect(documentText(model)).toBe(before)
  })

  test('an attempt that fails leaves what came before it, and the step goes on', () => {
    const { model, room, chair } = furnished()
    const before = documentText(model)
    model.transact('Dehors', () => {
      model.updateInstance(room, { name: 'Salon' })
      const halfway = documentText(model)
      const fail = () => {
        model.removeInstance(room)
        addPoint(model)
        model.transact('Dedans', () => model.createDefinition('Groupe', 'group'))
        throw new Error('rattrapée')
      }
      expect(() => model.attempt(fail)).toThrow('rattrapée')
      expect(documentText(model)).toBe(halfway)
      expect(model.attempt(() => model.def(chair).mesh.addVertex(vec3(9)))).toBeTruthy()
    })
    const after = documentText(model)
    expect(after).not.toBe(before)
    model.undo()
    expect(documentText(model)).toBe(before)
    model.redo()
    expect(documentText(model)).toBe(after)
    expect(() => model.attempt(() => {})).toThrow('hors transaction')
  })

  test('one without changes leaves history, revision and listeners alone', () => {
    const model = new Model()
    addPoint(model)
    model.undo()
    const changes = listen(model)
    model.transact('Rien', () => {})
    expect([model.canRedo, model.revision, changes.length]).toEqual([true, 2, 0])
  })

  test('changes outside of one are refused and leave no trace', () => {
    const model = new Model()
    const def = model.transact('Groupe', () => model.createDefinition('Groupe', 'group'))
    const refused: (() => unknown)[] = [
      () => model.root.mesh.addVertex(vec3()),
      () => model.createDefinition('Autre', 'group'),
      () => model.updateDefinition(def.id, { name: 'Autre' }),
      () => model.deleteDefinition(def.id),
      () => model.addInstance(ROOT_ID, def.id),
      () => model.upsertTag({ id: 't1', name: '', visible: true, color: '#000000' }),
    ]
    for (const change of refused) expect(change).toThrow('Modification hors transaction')
    expect(model.root.mesh.isEmpty()).toBe(true)
    expect([model.definitions.size, model.root.instances.size, model.tags.size, def.name]).toEqual([
      2,
      0,
      1,
      'Groupe',
    ])
  })

  test('nothing can be put where no saved project could hold it', () => {
    const { model, room, chair } = furnished()
    const before = documentText(model)
    const [vertex] = model.def(chair).mesh.vertices.keys()
    const refused: (() => unknown)[] = [
      () => model.root.mesh.addVertex(vec3(Number.NaN)),
      () => model.def(chair).mesh.setVertex(vertex!, vec3(1e300)),
      () => model.addInstance(ROOT_ID, chair, { transform: translationXYZ(0, Number.POSITIVE_INFINITY) }),
      () => model.updateInstance(room, { transform: translationXYZ(Number.NaN, 0) }),
    ]
    for (const change of refused) expect(() => model.transact('', change)).toThrow('invalide')
    expect(documentText(model)).toBe(before)
  })

  test('the oldest steps are forgotten, and a new step ends redoing', () => {
    const model = new Model()
    for (let i = 0; i <= UNDO_LIMIT; i++) addPoint(model)
    while (model.undo());
    expect(model.root.mesh.vertices.size).toBe(1)
    addPoint(model)
    expect(model.canRedo).toBe(false)
  })

  test('discarding redo steps tells the listeners, once', () => {
    const model = new Model()
    addPoint(model)
    model.undo()
    const changes = listen(model)
    model.discardRedo()
    model.discardRedo()
    expect(changes.map((change) => change.label)).toEqual(['Rétablir indisponible'])
  })

  test('a listener that fails does not keep the others from hearing', () => {
    const model = new Model()
    const log = vi.spyOn(console, 'error').mockImplementation(() => {})
    model.subscribe(() => {
      throw new Error('vue cassée')
    })
    const changes = listen(model)
    addPoint(model)
    model.undo()
    expect(changes.map((change) => change.label)).toEqual(['Point', 'Annuler Point'])
    expect(log.mock.calls[0]?.[0]).toBe('[modèle] écouteur en erreur après « Point »')
    log.mockRestore()
  })
})

/** A component of one box, placed twice in a group that stands in the root. */
function furnished() {
  const model = new Model()
  const ids = model.transact('Meuble', () => {
    const group = createPart(model, ROOT_ID, { name: 'Pièce', transform: translationXYZ(10, 0) })
    const chair = createPart(model, group.def.id, { name: 'Chaise', kind: 'component' })
    chair.build.box(vec3(), vec3(1, 1, 1))
    const second = model.addInstance(group.def.id, chair.def.id, {
      transform: translationXYZ(3, 0),
      tagId: 't1',
    })
    model.upsertTag({ id: 't1', name: 'Meubles', visible: true, color: '#000000' })
    return { group: group.def.id, room: group.inst.id, chair: chair.def.id, second: second.id }
  })
  return { model, ...ids }
}

describe('the tree of definitions', () => {
  test('nothing can contain itself, at any depth', () => {
    const { model, group, chair } = furnished()
    const place = (parent: string, child: string) => () =>
      model.transact('', () => model.addInstance(parent, child))
    for (const attempt of [place(chair, chair), place(chair, group), place(chair, ROOT_ID)]) {
      expect(attempt).toThrow('Un composant ne peut pas se contenir lui-même')
    }
    expect(place(ROOT_ID, chair)).not.toThrow()
  })

  test('only an empty definition that is placed nowhere can be deleted', () => {
    const { model, chair, group, room } = furnished()
    const remove = (id: string) => () => model.transact('', () => model.deleteDefinition(id))
    expect(remove(ROOT_ID)).toThrow('Impossible de supprimer le modèle')
    expect(remove(chair)).toThrow('Définition encore utilisée')
    model.transact('', () => model.removeInstance(room))
    expect(remove(group)).toThrow('Définition non vide')
    expect(remove('x')).toThrow('Définition introuvable : x')
  })

  test('counts, bounds and paths follow every placement', () => {
    const { model, group, room, second, chair } = furnished()
    expect(model.stats()).toEqual({ faces: 12, edges: 24, groups: 1, components: 2 })
    expect(definitionBounds(model, ROOT_ID)).toEqual({ min: vec3(10), max: vec3(14, 1, 1) })
    expect(model.pathMatrix([room, second])).toEqual(translationXYZ(13, 0))
    expect(model.pathDefinition([room, second]).id).toBe(chair)
    expect([model.pathMatrix([]), model.pathDefinition([])]).toEqual([IDENTITY_MAT4, model.root])
    expect(model.instancesOf(chair)).toHaveLength(2)
    expect(model.instanceParent(second)).toBe(group)
  })

  test('a removed tag leaves its instances, and undo brings both back', () => {
    const { model, second } = furnished()
    model.transact('Calque', () => {
      model.removeTag('t1')
      model.removeTag('untagged')
    })
    expect([...model.tags.keys(), model.instance(second).tagId]).toEqual(['untagged', null])
    model.undo()
    expect([...model.tags.keys(), model.instance(second).tagId]).toEqual(['untagged', 't1', 't1'])
  })
})

test('reserved ids push the counter on, but never to where it cannot count', () => {
  const model = new Model()
  model.reserveIds(['root', 'd1a', 'dab', 'x-1', 'd1zzzzzzzzzzzzzzz'])
  expect(model.counter).toBe(46)
  expect(model.nextId('v')).toBe('v1b')
})

test('part records are read only from what looks like one', () => {
  const model = new Model()
  const def = model.transact('', () => model.createDefinition('Mur', 'group', { workshopId: 'w1' }))
  const read = (description: string) => {
    def.meta.description = description
    return readPartMeta(def)
  }
  for (const text of ['', 'Mur porteur', '{not json', '[1, 2]', 'null']) expect(read(text)).toBeNull()
  expect(read(' {"type":"wall"}')).toBeNull()
  expect(readPartMetaOf(model, def.id)).toEqual({ type: 'wall' })
  expect([readPartMeta(null), readPartMetaOf(model, 'x')]).toEqual([null, null])
  model.transact('', () => writePartMeta(model, def.id, { type: 'wall', length: 4 }))
  expect(def.meta).toEqual({ workshopId: 'w1', description: '{"type":"wall","length":4}' })
  model.undo()
  expect(def.meta.description).toBe(' {"type":"wall"}')
})
