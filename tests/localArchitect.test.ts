// @vitest-environment jsdom
/** The local architect and the application are two programs: what one sends, the other must know. */

import { expect, test } from 'vitest'
import { readPlainly } from '../localService/architect/reader/readPlainly'
import { PAINTS } from '../localService/architect/reader/words/materials'
import { executeActions } from '../src/ai/actions/execute'
import { buildAiContext } from '../src/ai/context/sceneContext'
import { createTestEditor } from '../src/editor/testing/testEditor'
import { setLanguage } from '../src/i18n/language'
import { catalogMaterial } from '../src/model/materials/catalog'

test('the application knows every colour and material that is sent to it', () => {
  for (const paint of Object.keys(PAINTS))
    expect(paint.startsWith('#') || catalogMaterial(paint), paint).toBeTruthy()
})

/** What a home owner says one after the other, and the objects that come (+) and go (-). */
const TALK: [string, string[]][] = [
  ['une maison de 120 m² à étage avec 4 chambres, un garage, une terrasse et une piscine', ['+Maison']],
  ['plante 2 oliviers devant la maison', ['+Olivier', '+Olivier']],
  ['une haie le long de la limite', ['+Haie 1', '+Haie 2']],
  ['une table avec 6 chaises sur la terrasse', ['+Table de jardin et 6 chaises']],
  ['un banc près de la piscine et une voiture devant le garage', ['+Banc', '+Voiture']],
  ['fais les raccords électricité et eau', []],
  ['supprime l’olivier', []],
  ['déplace la table de 1 m vers le nord et peins-la en bleu', []],
  ['remplace la haie par une clôture en bois', ['+Clôture', '-Haie 1', '-Haie 2']],
  ['supprime les oliviers', ['-Olivier', '-Olivier']],
  ['remplace ma maison par une villa de 150 m²', ['+Allée', '+Allée du garage', '+Villa', '-Maison']],
]

test('a whole conversation is built, and undone sentence by sentence', () => {
  setLanguage('fr')
  const { editor, close } = createTestEditor()
  const { model } = editor
  const names = () => [...model.root.instances.values()].map(({ name }) => name ?? '')
  for (const [prompt, changes] of TALK) {
    const before = names()
    const context = JSON.parse(JSON.stringify(buildAiContext(editor))) // as it travels
    const { isWhole, reply } = readPlainly({ prompt, mode: 'build', context, history: [] }, 'fr')
    expect(isWhole || reply.message.startsWith('Lequel'), prompt).toBe(true) // there are two olive trees
    const { revision } = model
    expect(executeActions(editor, reply.actions, prompt, { prompt }).errors, prompt).toEqual([])
    const after = names()
    expect(
      [
        ...without(after, before).map((name) => `+${name}`),
        ...without(before, after).map((name) => `-${name}`),
      ],
      prompt,
    ).toEqual(changes)
    if (model.revision > revision) {
      model.undo()
      expect(names(), prompt).toEqual(before)
      model.redo()
    }
  }
  close()
})

function without(names: readonly string[], others: readonly string[]): string[] {
  const left = [...names]
  for (const name of others) if (left.includes(name)) left.splice(left.indexOf(name), 1)
  return left.toSorted()
}
