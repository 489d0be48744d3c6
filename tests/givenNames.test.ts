// @vitest-environment jsdom
/** What the application itself names in French in every language has an English name to be shown by. */
import { afterAll, expect, test } from 'vitest'
import { readPlainly } from '../localService/architect/reader/readPlainly'
import { sceneWith } from '../localService/architect/reader/testing/scene'
import { BUILT_WORDS } from '../localService/architect/reader/words/builtThings'
import { BED_KINDS, PLANT_SPECIES_IDS } from '../shared/actions/garden'
import type { AiAction } from '../shared/tavelin-api'
import { executeActions } from '../src/ai/actions/execute'
import { createTestEditor } from '../src/editor/testing/testEditor'
import { setLanguage } from '../src/i18n/language'
import { localizeName, NAME_TABLES } from '../src/i18n/names/localizeName'
import { FREE_OBJECT_KINDS } from '../src/site/objects/catalogue'
import { addTerrain } from '../src/site/terrain/testing/plots'

afterAll(() => setLanguage('fr'))

const MODEL: AiAction[] = [
  {
    type: 'house',
    brief: { area: 130, levels: 2, garage: true, pool: true, terrace: true, shutters: 'bleu' },
    mep: false,
  },
  { type: 'garden' },
  { type: 'pool', spa: true },
  ...PLANT_SPECIES_IDS.map((species) => ({ type: 'plant', species, count: 1 })),
  ...BED_KINDS.map((kind) => ({ type: 'bed', kind })),
  ...FREE_OBJECT_KINDS.map((kind) => ({ type: 'object', kind })),
]

function namesGiven(language: 'fr' | 'en'): Set<string> {
  setLanguage(language)
  const { editor, close } = createTestEditor()
  const { model } = editor
  model.transact('', () => addTerrain(model, { rise: 0.03 }))
  executeActions(editor, MODEL, '')
  const definitions = [...model.definitions.values()]
  const names = definitions.flatMap(({ name, instances }) => [
    name,
    ...[...instances.values()].map((one) => one.name),
  ])
  close()
  const built = Object.values(BUILT_WORDS).flatMap(({ fr, en }) => {
    const [prompt = ''] = { fr, en }[language].split(', ')
    const asked = { prompt, mode: 'build' as const, context: sceneWith([]), history: [] }
    return readPlainly(asked, language).reply.actions.flatMap(({ name }) => (name ? String(name) : []))
  })
  return new Set([...names, ...built].filter(Boolean))
}

test('every name that is French whatever the language is shown in English', () => {
  const french = namesGiven('fr')
  const stored = [...namesGiven('en')].filter((name) => french.has(name))
  const isAlike = (name: string) =>
    NAME_TABLES.some((table) => table[name.replace(/ (?:- )?\d+$/, '')] !== undefined) // "Pergola 2"
  expect(stored.length).toBeGreaterThan(100)
  expect(stored.filter((name) => localizeName(name) === name && !isAlike(name))).toEqual([])
})
