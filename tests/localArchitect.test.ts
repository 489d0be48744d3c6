// @vitest-environment jsdom
/** The local architect and the application are two programs: what one sends, the other must know. */

import { expect, test } from 'vitest'
import { readPlainly } from '../localService/architect/reader/readPlainly'
import { PAINTS } from '../localService/architect/reader/words/materials'
import { executeActions } from '../src/ai/actions/execute'
import { buildAiContext } from '../src/ai/context/sceneContext'
import { openingTarget, wallTarget, wholeObjectTarget } from '../src/arch/edits/resolveTarget'
import { wallsOfRooms } from '../src/arch/edits/roomWalls'
import type { WandTarget } from '../src/arch/edits/wandTarget'
import { houseInstancesIn } from '../src/arch/house/readHouse'
import { listWallOpenings } from '../src/arch/walls/wallOpenings'
import { selectInstances } from '../src/editor/selection'
import { setWandTarget } from '../src/editor/state/wandStore'
import { createTestEditor } from '../src/editor/testing/testEditor'
import { setLanguage } from '../src/i18n/language'
import type { Model } from '../src/model/document/model'
import { readPartMetaOf } from '../src/model/document/partMeta'
import { catalogMaterial } from '../src/model/materials/catalog'
import { changesBetween, describeModel } from './talk/describeModel'
import { openScene, say } from './talk/talk'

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
  ['remplace ma maison par une villa de 150 m²', ['+Villa', '-Maison']],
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

/** Upstairs in a house: the façade on the right with its two windows, a bedroom behind it, and the window of the next. */
const PICKS: Record<string, (model: Model, houseId: string) => WandTarget> = {
  façade: (model, houseId) => wallTarget(model, rightWall(model, houseId).path),
  bedroom(model, houseId) {
    const [, level] = rightWall(model, houseId).path
    const floor = [...model.pathDefinition([houseId, level!]).instances.values()].find(
      ({ definitionId }) => readPartMetaOf(model, definitionId)?.room === 'Chambre 1',
    )!
    return wholeObjectTarget(model, [houseId, level!, floor.id], 'room')
  },
  window(model, houseId) {
    const { id, path } = rightWall(model, houseId, 'Chambre 2')
    const [from, to] = rightWall(model, houseId, 'Chambre 2').span
    const own = listWallOpenings(model, id).find(({ x0 }) => x0 > from && x0 < to)!
    return openingTarget(model, path, own, null, 'front')
  },
}
const rightWall = (model: Model, houseId: string, room = 'Chambre 1') =>
  wallsOfRooms(model, houseId, ({ name }) => name === room).find(({ facing }) => facing === 'right')!

interface Wish {
  en: string // one after the other, parted by arrows
  fr: string
  only: RegExp // the lines that may change
  count?: number // of them
}

const PICKED: Record<keyof typeof PICKS, readonly Wish[]> = {
  façade: [
    { en: 'remove the windows', fr: 'supprime les fenêtres', only: /to the right: window/ },
    {
      en: 'paint the windows black',
      fr: 'peins les fenêtres en noir',
      only: /to the right: window/,
      count: 4,
    },
    { en: 'darker', fr: 'plus foncé', only: /façade right, storey 1/ },
    {
      en: 'remove the left window',
      fr: 'supprime la fenêtre de gauche',
      only: /Chambre 2, to the r/,
      count: 1,
    },
    { en: 'add shutters → blue', fr: 'ajoute des volets → bleus', only: /part shutters: .*blue/, count: 1 },
    {
      en: 'add shutters → blue → no, red',
      fr: 'des volets → bleus → non, rouges',
      only: /part shutters: .*red/,
      count: 1,
    },
    { en: 'add a bench → no, blue', fr: 'ajoute un banc → non, bleu', only: /Banc: .*Blue/, count: 1 },
    {
      en: 'paint it dark blue',
      fr: 'peins-la en bleu foncé',
      only: /façade right, storey 1.*(?:White|navy blue)/,
    },
    { en: 'paint the house green', fr: 'peins la maison en vert', only: /façade|parapet/, count: 18 },
  ],
  bedroom: [
    { en: 'paint the walls green', fr: 'peins les murs en vert', only: /Chambre 1, wall inside/ },
    { en: 'paint the room green', fr: 'peins la pièce en vert', only: /Chambre 1, wall inside/ },
    { en: 'remove the windows', fr: 'supprime les fenêtres', only: /Chambre 1, to the/ },
    { en: 'red shutters', fr: 'des volets rouges', only: /$^/, count: 0 }, // the next room has windows in that wall
    {
      en: 'paint the door red',
      fr: 'peins la porte en rouge',
      only: /(?:Chambre 1|Palier), inside: door/,
      count: 4,
    },
    { en: 'a tiled floor', fr: 'du carrelage', only: /floor of Chambre 1/ },
  ],
  window: [
    { en: 'make it a French window', fr: 'transforme-la en porte-fenêtre', only: /Chambre 2, to the r/ },
    // the window is picked still, and not its wall
    {
      en: 'make it a French window → undo → remove it',
      fr: 'une porte-fenêtre → annule → supprime-la',
      only: /Chambre 2, to the r/,
      count: 1,
    },
    { en: 'lower the sill to 60 cm', fr: 'baisse l’allège à 60 cm', only: /Chambre 2.*1.0 × 1.[47]/ },
    { en: 'paint the wall green', fr: 'peins le mur en vert', only: /façade right, storey 1/ },
    { en: 'add blue shutters', fr: 'ajoute des volets bleus', only: /$^/, count: 0 }, // its neighbour has none
    { en: 'blue shutters → dark green', fr: 'volets bleus → vert foncé', only: /Chambre 2, to the r/ },
    { en: 'paint the windows black', fr: 'peins les fenêtres en noir', only: /$^/, count: 0 }, // it asks
  ],
}
for (const [pick, wishes] of Object.entries(PICKED)) {
  for (const { only, count = 2, ...wish } of wishes) {
    test.each(['en', 'fr'] as const)(
      `with a ${pick} picked, only what is meant changes: ${wish.en}, %s`,
      async (language) => {
        const { editor, close } = openScene('house')
        const before = describe(editor.model)
        setLanguage(language)
        const [house] = houseInstancesIn(editor.model)
        selectInstances(editor, [house!]) // as after it was built
        setWandTarget(editor, PICKS[pick]!(editor.model, house!))
        const turns = await say(editor, language, wish[language].split(' → '))
        const changes = changesBetween(before, describe(editor.model))
        const told = turns.map(({ answer }) => answer).join('\n')
        expect(
          changes.filter((line) => !only.test(line)),
          told,
        ).toEqual([])
        expect(changes, told).toHaveLength(count)
        close()
      },
    )
  }
}

/** Walls, openings, floors and what stands outside; the lintels follow. */
function describe(model: Model): string[] {
  setLanguage('en')
  return describeModel(model).filter((line) => !/: (?:x |part (?!shutters|floor|parapet))/.test(line))
}
