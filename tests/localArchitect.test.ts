// @vitest-environment jsdom
/** The local architect and the application are two programs: what one sends, the other must know. */

import { expect, test } from 'vitest'
import { answer } from '../localService/ai/answer'
import { OBJECT_SIZES } from '../localService/ai/build/outside/planSizes'
import { FENCE_STYLES, HEDGE_SPECIES, PLANTS, POOL_SHAPES } from '../localService/ai/words/garden'
import { LOOKS } from '../localService/ai/words/houses'
import * as materials from '../localService/ai/words/materials'
import { OBJECTS } from '../localService/ai/words/objects'
import * as garden from '../shared/actions/garden'
import { GARDEN_STYLES } from '../shared/gardenStyles'
import { executeActions } from '../src/ai/actions/execute'
import { buildAiContext } from '../src/ai/context/sceneContext'
import {
  HOUSE_LOOKS,
  JOINERY_COLOURS,
  ROOF_MATERIAL_WORDS,
  SHUTTER_COLOURS,
} from '../src/arch/house/catalogue/looks'
import { planHouse } from '../src/arch/house/planner/planHouse'
import { createTestEditor } from '../src/editor/testing/testEditor'
import { setLanguage } from '../src/i18n/language'
import { catalogMaterial } from '../src/model/materials/catalog'
import { FREE_OBJECT_CATALOGUE, FREE_OBJECT_KINDS } from '../src/site/objects/catalogue'

test('the application knows every word that is sent to it', () => {
  const sent: [object, readonly string[]][] = [
    [LOOKS, HOUSE_LOOKS],
    [materials.ROOFINGS, Object.keys(ROOF_MATERIAL_WORDS)],
    [materials.JOINERY_COLOURS, Object.keys(JOINERY_COLOURS)],
    [materials.SHUTTER_COLOURS, Object.keys(SHUTTER_COLOURS)],
    [PLANTS, garden.PLANT_SPECIES_IDS],
    [OBJECTS, FREE_OBJECT_KINDS],
    [GARDEN_STYLES, garden.GARDEN_STYLE_IDS],
    [HEDGE_SPECIES, garden.HEDGE_SPECIES],
    [FENCE_STYLES, garden.FENCE_STYLES],
    [POOL_SHAPES, garden.POOL_SHAPES],
    [materials.PATH_MATERIALS, garden.PATH_MATERIALS],
    [materials.TERRACE_MATERIALS, garden.TERRACE_MATERIALS],
  ]
  for (const [ours, known] of sent) expect(known).toEqual(expect.arrayContaining(Object.keys(ours)))
  for (const paint of Object.keys(materials.PAINTS)) {
    expect(paint.startsWith('#') || catalogMaterial(paint), paint).toBeTruthy()
  }
  for (const [kind, [width, depth]] of Object.entries(OBJECT_SIZES)) {
    const { size } = FREE_OBJECT_CATALOGUE[kind as keyof typeof OBJECT_SIZES] // its own key
    expect([width, depth], kind).toEqual([size[0], size[2]])
  }
})

test('a bedroom downstairs is where the answer says: the office of a two-storey house', () => {
  for (const area of [100, 130, 160, 200]) {
    const { levels } = planHouse({ style: 'maison', area, levels: 2, bedrooms: 3, office: true })
    expect(levels[0]?.rooms.map(({ name }) => name)).toContain('Bureau')
  }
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
  ['supprime les oliviers mais garde la table', ['-Olivier', '-Olivier']],
  ['remplace ma maison par une villa de 150 m²', ['+Allée', '+Villa', '-Maison']],
]

test('a whole conversation is built, and undone sentence by sentence', () => {
  setLanguage('fr')
  const { editor, close } = createTestEditor()
  const { model } = editor
  const names = () => [...model.root.instances.values()].map(({ name }) => name ?? '')
  for (const [prompt, changes] of TALK) {
    const before = names()
    const context = JSON.parse(JSON.stringify(buildAiContext(editor))) // as it travels
    const { actions, message } = answer({ prompt, mode: 'build', context, history: [] }, 'fr')
    expect(message).not.toContain('Je ne choisis pas')
    const { revision } = model
    expect(executeActions(editor, actions, prompt, { prompt }).errors, prompt).toEqual([])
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
