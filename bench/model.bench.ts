/**
 * The document on large models: what must cost no more than its text, and what must not grow with
 * things that it doesn't touch.
 */
import { rotationMat4, translationXYZ } from '../src/geometry/mat4'
import { AXIS_Z, vec3 } from '../src/geometry/vec3'
import { explodeInstance } from '../src/model/assembly/group'
import { Model, ROOT_ID } from '../src/model/document/model'
import { readProjectDocument } from '../src/model/project/read'
import { writeProjectDocument } from '../src/model/project/write'
import { createPart } from '../src/model/solids/createPart'
import { measure } from './compare'

const INFO = { name: 'Mesure', createdAt: '', app: '' }
const FACES_PER_PART = 600

/** Parts of a hundred boxes each, as walls, floors and furniture are. */
function modelOf(faces: number): Model {
  const model = new Model()
  model.transact('Construire', () => {
    for (let part = 0; part * FACES_PER_PART < faces; part++) {
      const { build } = createPart(model, ROOT_ID, { name: `Partie ${part}` })
      for (let i = 0; i < Math.min(FACES_PER_PART, faces) / 6; i++) {
        const x = i * 1.3719
        build.box(vec3(x, part, 0), vec3(x + 1.2345, part + 0.2, 2.5), 'brique')
      }
    }
  })
  model.clearHistory()
  return model
}

function writeAndRead(): number {
  const model = modelOf(100_000)
  const document = writeProjectDocument(model, INFO)
  const text = JSON.stringify(document)
  const [write, read, stringify, parse] = measure(
    4,
    { run: () => writeProjectDocument(model, INFO), reset: () => editOnePart(model) },
    { run: () => readProjectDocument(document) },
    { run: () => JSON.stringify(document) },
    { run: () => JSON.parse(text) },
  )
  return (write! + read!) / (stringify! + parse!)
}

/** What lies between one save and the next. */
function editOnePart(model: Model): void {
  const part = [...model.definitions.values()].at(-1)!
  model.transact('Point', () => part.mesh.addVertex(vec3()))
}

function undoMove(): number {
  const undoIn = (model: Model) => {
    const [id] = model.root.instances.keys()
    const move = (i: number) =>
      model.transact('Déplacer', () => model.updateInstance(id!, { transform: translationXYZ(i, 0) }))
    return {
      run: () => {
        for (let i = 0; i < 5000; i++) {
          move(i)
          model.undo()
        }
      },
    }
  }
  const [large, small] = measure(5, undoIn(modelOf(100_000)), undoIn(modelOf(1000)))
  return large! / small!
}

function explode(): number {
  const explodeOf = (faces: number) => {
    const model = new Model()
    const { inst } = model.transact('Construire', () => {
      const part = createPart(model, ROOT_ID, { name: 'Composant', transform: rotationMat4(AXIS_Z, 0.4) })
      const side = Math.ceil(Math.cbrt(faces / 6))
      for (let i = 0; i < faces / 6; i++) {
        const corner = vec3(i % side, Math.floor(i / side) % side, Math.floor(i / side / side))
        const { x, y, z } = corner
        part.build.box(corner, vec3(x + 0.7, y + 0.7, z + 0.7))
      }
      return part
    })
    return {
      run: () => {
        model.transact('Éclater', () => explodeInstance(model, inst.id))
      },
      reset: () => {
        model.undo()
        model.discardRedo()
      },
    }
  }
  const [large, small] = measure(3, explodeOf(20_000), explodeOf(2000))
  return large! / small!
}

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  return [
    { name: 'write and read 100,000 faces, against the same JSON text', ratio: writeAndRead(), aim: 2 },
    { name: 'undo a move in 100,000 faces, against in 1,000', ratio: undoMove(), aim: 1.5 },
    { name: 'explode 20,000 faces, against 2,000', ratio: explode(), aim: 14 },
  ]
}
