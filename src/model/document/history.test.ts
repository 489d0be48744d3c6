import { expect, test } from 'vitest'
import { IDENTITY_MAT4, translationXYZ } from '../../geometry/mat4'
import { addVec3, vec3 } from '../../geometry/vec3'
import { explodeInstance, makeGroupFromSelection } from '../assembly/group'
import { deleteInstance, duplicateInstance, makeInstanceUnique } from '../assembly/instances'
import { drawPolygon } from '../faces/draw'
import { eraseEdges } from '../faces/erase'
import { catalogMaterial } from '../materials/catalog'
import { documentText, randomNumbers } from '../project/testing'
import { createPart } from '../solids/createPart'
import { keptWithContent } from './kept'
import { Model, ROOT_ID } from './model'
import { isShown } from './queries'

/** Edits as a user makes them, each on something chosen at random. */
function randomEdit(model: Model, random: () => number): void {
  const number = (limit: number) => Math.floor(random() * limit)
  const pick = <T>(items: Iterable<T>): T | undefined => {
    const list = [...items]
    return list[number(list.length)]
  }
  const definition = pick(model.definitions.values())!
  const instance = pick(definition.instances.keys())
  const at = vec3(number(6), number(6), number(3))
  const edits: (() => unknown)[] = [
    () => {
      const { build } = createPart(model, definition.id, {
        name: 'Boîte',
        transform: translationXYZ(at.x, at.y),
      })
      build.box(vec3(), vec3(1 + number(3), 1, 1), 'brique')
    },
    () => {
      const square = [vec3(), vec3(2), vec3(2, 2), vec3(0, 2)].map((corner) => addVec3(corner, at))
      drawPolygon(definition.mesh, square, { material: 'platre' })
    },
    () =>
      eraseEdges(
        definition.mesh,
        [pick(definition.mesh.edges.keys())].flatMap((id) => id ?? []),
      ),
    () => {
      const faces = [pick(definition.mesh.faces.keys())].flatMap((id) => id ?? [])
      const kind = random() < 0.5 ? 'group' : 'component'
      makeGroupFromSelection(model, definition.id, { faces, instances: instance ? [instance] : [] }, { kind })
    },
    () => instance && explodeInstance(model, instance),
    () => instance && duplicateInstance(model, instance, translationXYZ(at.x, at.y, at.z)),
    () => instance && makeInstanceUnique(model, instance),
    () => instance && deleteInstance(model, instance),
    () =>
      instance && model.updateInstance(instance, { hidden: random() < 0.5, tagId: pick(model.tags.keys())! }),
    () => model.upsertMaterial({ ...catalogMaterial('brique')!, id: `m${number(4)}`, opacity: random() }),
    () => model.removeMaterial(`m${number(4)}`),
    () => model.upsertTag({ id: `x${number(4)}`, name: 'Étage', visible: random() < 0.5, color: '#000000' }),
    () => model.removeTag(`x${number(4)}`),
    () =>
      model.updateDefinition(definition.id, {
        name: `Nom ${number(9)}`,
        meta: { description: `${number(9)}` },
      }),
  ]
  pick(edits)!()
  expectNothingStale(model)
}

/** All that can be read of a definition and of what is placed in it. */
function contentOf(model: Model, definitionId: string): string {
  const { mesh, meta, instances } = model.def(definitionId)
  const parts = Array.from(instances.values(), (part) => [
    JSON.stringify([part, isShown(model, part)]),
    contentOf(model, part.definitionId),
  ])
  return [JSON.stringify([mesh.snapshot(), meta]), ...parts.flat()].join()
}
const keptContent = keptWithContent(contentOf)

function expectNothingStale(model: Model): void {
  for (const id of model.definitions.keys())
    expect(keptContent(model, id, IDENTITY_MAT4)).toBe(contentOf(model, id))
}

test('any sequence of edits, undo and redo leads back to the same document', () => {
  for (let seed = 1; seed <= 60; seed++) {
    const random = randomNumbers(seed)
    const model = new Model()
    const texts = [documentText(model)] // by number of steps done
    let at = 0
    for (let step = 0; step < 50; step++) {
      const dice = random()
      if (dice < 0.25) at -= model.undo() ? 1 : 0
      else if (dice < 0.4) at += model.redo() ? 1 : 0
      else if (dice < 0.5) {
        const failing = () => {
          for (let edit = 0; edit < 4; edit++) randomEdit(model, random)
          throw new Error('annulé')
        }
        expect(() => model.transact('Échec', failing)).toThrow('annulé')
      } else {
        const revision = model.revision
        model.transact('Modification', () => {
          for (let edit = 0; edit < 2; edit++) randomEdit(model, random)
        })
        if (model.revision > revision) texts.splice(++at, Infinity, documentText(model))
      }
      expect(documentText(model), `seed ${seed}, step ${step}`).toBe(texts[at])
      expectNothingStale(model)
    }
    while (model.undo()) at--
    expect([at, documentText(model)]).toEqual([0, texts[0]])
    expect(model.root.instances.size + model.definitions.size).toBe(1)
  }
})

test('a step that cannot be replayed to its end leaves the document as it was', () => {
  const model = new Model()
  model.transact('Point', () => model.root.mesh.addVertex(vec3(1)))
  const { id } = model.transact('Groupe', () => {
    model.root.mesh.addVertex(vec3(2))
    return model.createDefinition('Groupe', 'group')
  })
  model.def(id).mesh.recorder = null // a change behind the back of the history
  model.def(id).mesh.addVertex(vec3())
  const before = documentText(model)
  expect(() => model.undo()).toThrow('Définition non vide')
  expect([documentText(model), model.undoLabel, model.canRedo]).toEqual([before, 'Groupe', false])
  expect(model.definitions.get(ROOT_ID)).toBe(model.root)
})
