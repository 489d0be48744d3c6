// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { documentText } from '../../model/project/testing'
import { objectBounds } from '../objectBounds'
import { executeActions } from './execute'
import { ActionRun } from './run'
import type { AiAction, ExecutionOptions } from './types'

let t: TestEditor
beforeEach(() => {
  setLanguage('fr')
  t = createTestEditor()
})
afterEach(() => t.close())

const run = (actions: AiAction[], options?: ExecutionOptions) =>
  executeActions(t.editor, actions, 'Architecte', options)

/** "name x y z → x y z" for each object at the root. */
const objects = () =>
  [...t.editor.model.root.instances.values()].map(({ id, name }) => {
    const { min, max } = objectBounds(t.editor.model, [id])!
    const text = ({ x, y, z }: typeof min) => [x, y, z].map((n) => Math.round(n * 100) / 100 + 0).join(' ')
    return `${name} ${text(min)} → ${text(max)}`
  })

const BOX: AiAction = { type: 'box', origin: [10, 10, 0], size: [1, 1, 1], name: 'Cube' }
const SQUARE = [
  [0, 0],
  [4, 0],
  [4, 4],
  [0, 4],
]

const DONE: { name: string; actions: AiAction[]; objects: string[]; created?: number }[] = [
  { name: 'a negative size', actions: [{ ...BOX, size: [1, -2, 1] }], objects: ['Cube 10 10 0 → 11 12 1'] },
  {
    name: 'bodies without a name',
    actions: [
      { type: 'cylinder', center: [0, 0, 1], radius: 1, height: 2 },
      { type: 'slab', points: SQUARE, thickness: 0.2, elevation: 3 },
      { type: 'wall', from: [0, 0], to: [4, 0], height: 2.5, thickness: 0.01 },
      { type: 'roof', footprint: SQUARE, elevation: 3, style: 'shed', pitch: 45, overhang: 0 },
      { type: 'stairs', origin: [0, 0, 0], width: 1, rise: 1.7, direction: 'up' },
    ],
    objects: [
      'Cylindre -1 -1 1 → 1 1 3',
      'Dalle 0 0 3 → 4 4 3.2',
      'Mur 0 -0.1 0 → 4 0.1 2.5',
      'Toit 0 0 3 → 4 4 7',
      'Escalier 0 0 0 → 2.8 1 1.7',
    ],
    created: 5,
  },
  {
    name: 'turned where it stands, though it was made a moment ago',
    actions: [BOX, { type: 'rotate', target: 'cube', angle: 90 }],
    objects: ['Cube 10 10 0 → 11 11 1'],
  },
  {
    name: 'moved to a place, twice',
    actions: [
      BOX,
      { type: 'move', target: 'Cube', to: [0, 0, 0] },
      { type: 'move', target: 'Cube', to: [5, 5, 0] },
    ],
    objects: ['Cube 5 5 0 → 6 6 1'],
  },
  {
    name: 'scaled on its foot',
    actions: [BOX, { type: 'scale', target: 'Cube', factor: [2, 2, 3] }],
    objects: ['Cube 9.5 9.5 0 → 11.5 11.5 3'],
  },
  {
    name: 'copies, named and not',
    actions: [
      BOX,
      { type: 'copy', target: 'Cube', by: [2, 0, 0], count: 2, name: 'Dé' },
      { type: 'copy', target: 'Dé 2', by: [0, 2, 0] },
    ],
    objects: [
      'Cube 10 10 0 → 11 11 1',
      'Dé 1 12 10 0 → 13 11 1',
      'Dé 2 14 10 0 → 15 11 1',
      'Dé 2 14 12 0 → 15 13 1',
    ],
    created: 4,
  },
  {
    name: 'several called by the one name that was given to them',
    actions: [
      BOX,
      { type: 'copy', target: 'Cube', by: [2, 0, 0], count: 2, name: 'Dé' },
      { type: 'move', target: 'Dé', by: [0, 0, 1] },
    ],
    objects: ['Cube 10 10 0 → 11 11 1', 'Dé 1 12 10 1 → 13 11 2', 'Dé 2 14 10 1 → 15 11 2'],
    created: 3,
  },
  {
    name: 'grouped, then moved by the name of the group',
    actions: [
      BOX,
      { ...BOX, origin: [12, 10, 0], name: 'B' },
      { type: 'group', targets: ['Cube', 'B', 'B', null], name: 'Paire' },
      { type: 'move', target: 'Paire', by: [-10, -10, 0] },
    ],
    objects: ['Paire 0 0 0 → 3 1 1'],
    created: 3,
  },
  {
    name: 'the ground under the name of the terrain',
    actions: [
      { type: 'ground', size: [10, 8] },
      { type: 'move', target: 'terrain', by: [1, 0, 0] },
    ],
    objects: ['Terrain 1 0 0 → 11 8 0'],
  },
]
describe('what an answer makes', () => {
  test.each(DONE)('$name', ({ actions, objects: expected, created }) => {
    const before = documentText(t.editor.model)
    const report = run(actions)
    expect([report.errors, report.applied]).toEqual([[], actions.length])
    expect(objects()).toEqual(expected)
    if (created !== undefined) expect(report.created).toBe(created)
    expect(t.editor.model.undoStack.length).toBe(1)
    t.editor.undo()
    expect(documentText(t.editor.model)).toBe(before)
  })

  test('is selected and brought into view', () => {
    run([
      { ...BOX, origin: [500, 0, 0] },
      { ...BOX, name: 'B', origin: [503, 0, 0] },
    ])
    expect(t.editor.selection.instances.size).toBe(2)
    run([{ type: 'select', targets: ['B'] }])
    expect([...t.editor.selection.instances]).toEqual([[...t.editor.model.root.instances.keys()][1]])
  })
})

const REFUSED: { name: string; action: unknown; error: string }[] = [
  {
    name: 'no size',
    action: { type: 'box', origin: [0, 0, 0], size: [1, 1] },
    error: 'box : dimensions invalides',
  },
  { name: 'a corner too far away', action: { type: 'extrude', points: [...SQUARE, [1e4, 0]], height: 1 }, error: 'extrude : contour ou hauteur invalide' }, // biome-ignore format: a row
  { name: 'an outline without area', action: { type: 'slab', points: [[0, 0], [1, 1], [2, 2]], thickness: 1 }, error: 'slab : contour ou hauteur invalide' }, // biome-ignore format: a row
  {
    name: 'a wall of 4 cm',
    action: { type: 'wall', from: [0, 0], to: [0.04, 0], height: 2 },
    error: 'wall : mur invalide',
  },
  {
    name: 'nothing to move',
    action: { type: 'move', target: 'Lune', by: [1, 0, 0] },
    error: 'move : objet introuvable : Lune',
  },
  {
    name: 'a factor of zero',
    action: { type: 'scale', target: 'Cube', factor: [1, 1, 0] },
    error: 'scale : échelle invalide',
  },
  {
    name: 'a material of nobody',
    action: { type: 'paint', target: 'Cube', material: 'unobtainium' },
    error: 'paint : peinture invalide',
  },
  {
    name: 'an opening in a box',
    action: { type: 'opening', target: 'Cube', width: 1, height: 1, position: 1 },
    error: 'opening : l’ouverture ne tient pas dans le mur',
  },
  {
    name: 'services without a house',
    action: { type: 'mep' },
    error: 'mep : maison introuvable (créez-la avec l’action house)',
  },
  { name: 'one point of many wrong', action: { type: 'network', system: 'cold', points: [[0, 0, 0], [1, 0, 0], [1, 'x', 0]] }, error: 'network : tronçon invalide' }, // biome-ignore format: a row
  {
    name: 'an object by a name that every object has',
    action: { type: 'object', kind: 'constructor' },
    error: 'object : objet inconnu',
  },
  { name: 'an unknown type', action: { type: 'teleport' }, error: 'teleport : action inconnue « teleport »' },
  {
    name: 'a type that every object has',
    action: { type: 'constructor' },
    error: 'constructor : action inconnue « constructor »',
  },
  { name: 'no action at all', action: null, error: '? : action inconnue « ? »' },
]
test.each(REFUSED)('refused, while the next goes on: $name', ({ action, error }) => {
  const report = run([BOX, action as AiAction, { ...BOX, name: 'B' }])
  expect(report).toMatchObject({ applied: 2, errors: [error] })
  expect(objects()).toHaveLength(2)
})

test.each([2, 2.5])('an opening over another is refused with the reason: at %f m', (position) => {
  const wall = { type: 'wall', from: [0, 0], to: [5, 0], height: 2.5, name: 'Façade' }
  const window = { type: 'opening', target: 'Façade', kind: 'window', width: 1, height: 1, position: 2 }
  const { errors } = run([wall, window, { ...window, position }])
  expect(errors).toEqual([expect.stringContaining('il y a déjà une ouverture à cet endroit')])
})

const ROOF = { type: 'slab', points: SQUARE, thickness: 0.2, elevation: 2.5, name: 'Abri' }
const table = (fields: object): AiAction => ({ type: 'object', kind: 'table', name: 'T', ...fields })

/** `notes` are for the user, `told` for whoever wrote the answer. */
const OTHERWISE: { name: string; actions: AiAction[]; objects: string[]; notes?: string[]; told?: RegExp }[] =
  [
    {
      name: 'an unknown word',
      actions: [{ ...BOX, material: 'teck' }],
      objects: ['Cube 10 10 0 → 11 11 1'],
      notes: ['« teck » n’est pas connu ici et n’a pas compté.'],
      told: /material "teck"/,
    },
    {
      name: 'a slip of the language model alone',
      actions: [{ ...BOX, color: 'red' }],
      objects: ['Cube 10 10 0 → 11 11 1'],
      told: /color "red": no such field/,
    },
    {
      name: 'a value that was limited',
      actions: [{ ...ROOF, type: 'roof', footprint: SQUARE, overhang: 9, pitch: 45, style: 'shed' }],
      objects: ['Abri -3 -3 2.5 → 7 7 12.5'],
      notes: ['3 au lieu de 9 : c’est la limite.'],
      told: /overhang 9: became 3/,
    },
    {
      name: 'nothing where a table stands under a roof',
      actions: [ROOF, table({ position: [2, 2] })],
      objects: ['Abri 0 0 2.5 → 4 4 2.7', 'T 1.1 1.55 0 → 2.9 2.45 0.75'],
    },
    {
      name: 'nothing where it stands on a platform',
      actions: [{ ...ROOF, elevation: 0, name: 'Estrade' }, table({ near: 'Estrade', on: true })],
      objects: ['Estrade 0 0 0 → 4 4 0.2', 'T 1.1 1.55 0.2 → 2.9 2.45 0.95'],
    },
    {
      name: 'nothing where a parasol belongs to a table',
      actions: [table({ position: [2, 2] }), { type: 'object', kind: 'parasol', near: 'T', name: 'P' }],
      objects: ['T 1.1 1.55 0 → 2.9 2.45 0.75', 'P 0.5 0.5 0 → 3.5 3.5 2.5'],
    },
    {
      name: 'a table that has no room at its point',
      actions: [{ ...BOX, origin: [0, 0, 0], size: [4, 4, 2] }, table({ position: [2, 2, 0] })],
      objects: ['Cube 0 0 0 → 4 4 2', expect.stringMatching(/^T /)],
      notes: [expect.stringMatching(/^T : à .* m de là, faute de place\.$/)],
    },
    {
      name: 'more chairs than fit',
      actions: [table({ position: [2, 2], width: 1, chairs: 8 })],
      objects: [expect.stringMatching(/^T /)],
      notes: ['De la place pour 4 chaises seulement autour de cette table.'],
    },
    {
      name: 'a failure, with what it was about',
      actions: [BOX, { type: 'copy', target: 'Lune', by: [1, 0, 0] }],
      objects: ['Cube 10 10 0 → 11 11 1'],
      told: /Copie invalide\. Objet introuvable : Lune\./,
    },
    {
      name: 'a deletion of what isn’t there',
      actions: [BOX, { type: 'delete', target: 'Lune' }],
      objects: ['Cube 10 10 0 → 11 11 1'],
      notes: ['Objet introuvable : Lune.'],
    },
  ]
test.each(OTHERWISE)('told: $name', ({ actions, objects: expected, notes = [], told }) => {
  const report = run(actions)
  expect(objects()).toEqual(expected)
  expect(report.notes).toEqual(notes)
  expect(report.results.map(({ action }) => action)).toEqual(actions.map(({ type }) => type))
  if (told) expect(report.results.at(-1)!.note).toMatch(told)
})

/** All that a user could notice. */
const stateOf = ({ editor }: TestEditor) => {
  const { model, selection, contextPath, camera } = editor
  const { undoLabel, redoLabel, revision } = model
  const { origin, direction } = editor.viewport.ray(1, 1)
  const seen = [camera.target, origin, direction].map(({ x, y, z }) => [x, y, z])
  return structuredClone({
    ...{ document: documentText(model), undoLabel, redoLabel, revision, seen },
    ...{ selected: [...selection.instances], contextPath },
  })
}

const FAR_BOX = { ...BOX, name: 'Loin', origin: [500, 0, 0] }
const TRIED: { name: string; actions: AiAction[]; done: boolean[] }[] = [
  { name: 'an unknown action', actions: [FAR_BOX, { type: 'teleport' }, BOX], done: [true, false, true] },
  {
    name: 'a deletion that nobody asked for',
    actions: [FAR_BOX, { type: 'delete', target: 'Paire' }, { type: 'camera', view: 'top' }],
    done: [true, false, true],
  },
]
test.each(TRIED)('on trial, an answer leaves no trace after $name', ({ actions, done }) => {
  run([BOX, { ...BOX, name: 'B' }, { type: 'group', targets: ['Cube', 'B'], name: 'Paire' }])
  run([{ ...BOX, name: 'Undone' }])
  t.editor.undo()
  const [group] = [...t.editor.model.root.instances.keys()]
  t.editor.setContextPath([group!])
  t.editor.selection.instances.add([...t.editor.context.instances.keys()][1]!)
  const before = stateOf(t)
  const options = { prompt: 'ajoute un cube' }
  const report = run(actions, { ...options, isTrial: true })
  expect(report).toMatchObject({ isRolledBack: true, applied: 0, created: 0, made: [] })
  expect(report.results.map((result) => result.done)).toEqual(done)
  expect(report.results[done.indexOf(false)]!.note).not.toBe('')
  expect(stateOf(t)).toEqual(before)
  expect(run(actions, options).isRolledBack).toBeUndefined()
  expect(stateOf(t).undoLabel).toBe('Architecte')
  expect(t.editor.contextPath).toEqual([])
})

test('on trial, an answer that works stands', () => {
  const actions = [BOX, { type: 'camera', view: 'top' }, { type: 'rotate', target: 'Cube', angle: 0 }]
  const report = run(actions, { prompt: 'un cube', isTrial: true })
  expect(report).toMatchObject({ applied: 2, created: 1, notes: ['Cube : c’est déjà ainsi.'] })
  expect(objects()).toHaveLength(1)
})

test('on trial, nothing stays where something stands elsewhere than asked: the message can’t know it', () => {
  const bench = { type: 'object', kind: 'bench', near: 'pool' }
  const { isRolledBack, results } = run([bench], { prompt: 'un banc près de la piscine', isTrial: true })
  expect([isRolledBack, objects()]).toEqual([true, []])
  expect(results).toEqual([{ action: 'object', done: true, note: expect.stringContaining('ailleurs') }])
  expect(run([bench]).created).toBe(1)
})

test('a house that was just built gives way to the next one, and to nothing else', () => {
  const house = { type: 'house', brief: { area: 60, name: 'Les Pins' }, mep: false }
  const { made: justMade } = run([house])
  const gone = { type: 'delete', target: 'Les Pins' }
  const houses = () => objects().filter((text) => text.startsWith('Les Pins')).length
  run([gone, BOX], { prompt: 'enlève les meubles', justMade })
  run([gone, house], { prompt: 'ajoute une chambre' })
  expect(houses()).toBe(2)
  t.editor.undo()
  run([gone, house], { prompt: 'ajoute une chambre', justMade })
  expect(houses()).toBe(1)
})

test('an action that fails half-way leaves nothing', () => {
  vi.spyOn(ActionRun.prototype, 'countCreated').mockImplementationOnce(() => {
    throw new Error('full')
  })
  expect(run([BOX])).toMatchObject({ errors: ['box : full'], created: 0, made: [] })
  expect([objects(), t.editor.model.canUndo]).toEqual([[], false])
})
