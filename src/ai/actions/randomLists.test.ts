// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { GARDEN_ACTIONS } from '../../../shared/actions/garden'
import { openingTarget, wallTarget } from '../../arch/edits/resolveTarget'
import { pick, type Random, seededRandom } from '../../arch/house/testing/briefs'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { createTestEditor } from '../../editor/testing/testEditor'
import { ROOT_ID } from '../../model/document/model'
import { containsDefinition } from '../../model/document/queries'
import { readProjectDocument } from '../../model/project/read'
import { documentText } from '../../model/project/testing'
import { FREE_OBJECT_KINDS } from '../../site/objects/catalogue'
import { executeActions } from './execute'
import type { ActionList, AiAction } from './types'

/** ACTION_SEEDS=2000 tries as many answers as before a release. */
const SEEDS = Number(process.env.ACTION_SEEDS ?? 30)

const EXISTING: ActionList = [
  { type: 'wall', from: [0, 0], to: [6, 0], height: 2.5, name: 'Mur' },
  { type: 'opening', target: 'Mur', kind: 'door', width: 0.9, height: 2.1, position: 2 },
  { type: 'box', origin: [3, 3, 0], size: [1, 1, 1], name: 'Villa' },
  { type: 'object', kind: 'table', position: [9, 3, 0], chairs: 4, name: 'Table' },
]

const TYPES = [
  ...Object.keys(GARDEN_ACTIONS),
  ...['box', 'cylinder', 'extrude', 'slab', 'wall', 'opening', 'roof', 'stairs', 'ground', 'move', 'rotate'],
  ...['scale', 'copy', 'paint', 'delete', 'group', 'rename', 'select', 'house', 'mep', 'fixture', 'network'],
  ...['object', 'camera', 'constructor', '__proto__', ''],
]
const WORDS = ['Mur', 'villa', 'Table', 'X', 'terrain', 'selection', 'target', 'constructor', '', ' ']
const KINDS = [...FREE_OBJECT_KINDS, 'door', 'window', 'outlet', 'shower', 'vegetables', 'toString']
const JUNK: readonly unknown[] = [
  null, Number.NaN, 1e308, -1, 0, '', '__proto__', true, [], {}, [[]], { length: 3 }, 'x'.repeat(5000), Array(5000).fill([1, 2, 3]),
] // biome-ignore format: a list

const number = (random: Random) => Math.round((random() * 24 - 4) * 100) / 100
const point = (random: Random) => [number(random), number(random), number(random)]
const FIELDS: Record<string, (random: Random) => unknown> = {
  ...Object.fromEntries(
    ['origin', 'size', 'center', 'position', 'pivot', 'by', 'to', 'from', 'factor'].map((field) => [
      field,
      point,
    ]),
  ),
  ...Object.fromEntries(
    ['width', 'height', 'thickness', 'radius', 'rise', 'elevation', 'angle', 'count', 'steps', 'pitch'].map(
      (field) => [field, number],
    ),
  ),
  points: (random) => Array.from({ length: 2 + Math.floor(random() * 5) }, () => point(random)),
  footprint: (random) => Array.from({ length: 4 }, () => point(random)),
  target: (random) => pick(random, WORDS),
  targets: (random) => [pick(random, WORDS), pick(random, WORDS)],
  name: (random) => pick(random, WORDS),
  near: (random) => pick(random, WORDS),
  kind: (random) => pick(random, KINDS),
  species: (random) => pick(random, ['olivier', 'lavande', 'constructor']),
  system: (random) => pick(random, ['cold', 'toString']),
  material: (random) => pick(random, ['#FF0000', 'beton', 'constructor']),
  brief: () => ({ area: 60, levels: 1, look: 'constructor' }),
}

function randomAction(random: Random): AiAction {
  const fields = Object.entries(FIELDS).flatMap(([field, plausible]) => {
    if (random() < 0.25) return []
    return [[field, random() < 0.06 ? pick(random, JUNK) : plausible(random)]]
  })
  return { ...Object.fromEntries(fields), type: pick(random, TYPES) }
}

test('whatever the service sends, nothing breaks, and nothing goes that was to stay', {
  timeout: 30_000 + 1000 * SEEDS,
}, () => {
  const { editor, close } = createTestEditor()
  executeActions(editor, EXISTING, '')
  const { model } = editor
  const before = documentText(model)
  const existing = Array.from(model.root.instances.values(), ({ definitionId }) => definitionId)
  const faces = existing.map((id) => model.def(id).mesh.faces.size)
  const [wall] = [...model.root.instances.keys()] as [string]
  const [door] = listWallOpenings(model, wall)
  const targets = [wallTarget(model, [wall]), openingTarget(model, [wall], door!, null, 'front'), null]
  for (let seed = 1; seed <= SEEDS; seed++) {
    const random = seededRandom(seed)
    const actions = Array.from({ length: 1 + Math.floor(random() * 8) }, () => randomAction(random))
    const text = `seed ${seed}`
    const steps = model.undoStack.length
    const report = executeActions(editor, actions, 'x', {
      prompt: 'Ajoute un banc',
      target: targets[seed % targets.length],
    })
    expect(report.applied + report.errors.length, text).toBe(actions.length)
    for (const id of existing) expect(containsDefinition(model.definitions, ROOT_ID, id), text).toBe(true)
    expect(
      existing.every((id, k) => model.def(id).mesh.faces.size >= faces[k]!),
      text,
    ).toBe(true)
    expect(() => readProjectDocument(JSON.parse(documentText(model))), text).not.toThrow()
    if (model.undoStack.length > steps) editor.undo()
    expect(documentText(model) === before, text).toBe(true)
  }
  close()
})
