/** For how long a street of twenty equipped houses keeps the page from answering, against one house. */
import { generateHouseServices } from '../src/arch/services/generateHouseServices'
import type { EditorController } from '../src/editor/EditorController'
import { writeModel } from '../src/exchange/write/writeModel'
import { multiplyMat4, translationXYZ } from '../src/geometry/mat4'
import { moveOnSite } from '../src/site/siting/moveOnSite'
import { openEditor, type Row } from './editorPage'
import { longestHold, street } from './housesPage'

const MOST = 1000 // milliseconds

export async function measure(): Promise<Row[]> {
  const editor = await openEditor()
  const one = await holds(editor, 1)
  const twenty = await holds(editor, 20)
  return Object.entries(twenty).map(([name, ms]) => {
    console.log(`  ${name}: ${Math.round(one[name]!)} ms for one house, ${Math.round(ms)} ms for twenty`)
    return {
      name: `milliseconds for which ${name} holds the page`,
      ratio: ms,
      ...(name !== 'opening' && { aim: MOST }),
    }
  })
}

async function holds(editor: EditorController, houses: number): Promise<Record<string, number>> {
  const model = street(houses)
  const ids = [...model.root.instances.keys()]
  for (const id of ids)
    model.transact('', () => generateHouseServices(model, id, { electric: true, water: true }))
  editor.attachModel(model)
  const project = editor.serialize(false)
  const move = () => {
    const { model } = editor
    const ids = [...model.root.instances.keys()].slice(0, 1)
    const place = translationXYZ(0.5, 0)
    model.transact('', () => moveOnSite(model, ids, (from) => multiplyMat4(place, from)))
  }
  return {
    opening: await longestHold(async () => void editor.loadDocument(project, null)),
    'the first pointer move': await longestHold(async () => void editor.inference.infer(600, 400)),
    'a house that the architect moves': await longestHold(async () => void move()),
    'the recovery copy after it': await longestHold(async () => void editor.serialize(false)),
    'an export': await longestHold(async () => {
      await writeModel(editor, 'obj', new AbortController().signal)
    }),
  }
}
