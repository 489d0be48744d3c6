// @vitest-environment jsdom
/** What an answer asks for stands there as it says, or the answer isn't reported as done. */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { gapBetween, isInsideRect, type PlanRect, rectCenter } from '../../geometry/plan/rects'
import { setLanguage } from '../../i18n/language'
import { readGardenRecord } from '../../site/garden/elements'
import { analyzeGardenSite } from '../../site/garden/site'
import { planRect } from '../../site/scene/worldPoints'
import { addTerrain } from '../../site/terrain/testing/plots'
import { buildAiContext } from '../context/sceneContext'
import { objectBounds } from '../objectBounds'
import { executeActions } from './execute'
import type { AiAction } from './types'

let t: TestEditor
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
})
afterEach(() => t.close())

const HOUSE: AiAction = { type: 'house', brief: { area: 90, levels: 1, garage: false }, mep: false }

interface Scene {
  asked: string
  isFlat?: true // no ground is drawn
  stands?: AiAction[] // besides the plot
  answer: AiAction[]
}

const rectsOf = (start: string): PlanRect[] =>
  [...t.editor.model.root.instances.values()].flatMap(({ id, name }) =>
    name.startsWith(start) ? [planRect(objectBounds(t.editor.model, [id])!)] : [],
  )

function carryOut({ isFlat, stands = [HOUSE], answer }: Scene) {
  if (!isFlat) addTerrain(t.editor.model, { rise: 0 }, { size: 60, plot: 34 })
  if (stands.length > 0) expect(executeActions(t.editor, stands, '').errors).toEqual([])
  return executeActions(t.editor, answer, '', { isTrial: true })
}

const WAY = [
  [-12, 12],
  [-4, 12],
]
const KEPT: (Scene & { holds: () => boolean })[] = [
  {
    asked: 'a parasol beside each lounger',
    answer: [-13, -11, -9].flatMap((x, k) => [
      { type: 'object', kind: 'lounger', position: [x, -12], name: `Lounger ${k}` },
      { type: 'object', kind: 'parasol', near: `Lounger ${k}`, name: `Parasol ${k}` },
    ]),
    holds: () => {
      const [seats, poles] = [rectsOf('Lounger'), rectsOf('Parasol').map(rectCenter)]
      return poles.every((pole) => {
        const gaps = seats.map((seat) => gapBetween([...pole, ...pole], seat))
        return Math.min(...gaps) > 0.05 && Math.min(...gaps) < 0.6
      })
    },
  },
  {
    asked: 'four lamps along the path',
    stands: [HOUSE, { type: 'path', points: WAY, width: 1, name: 'Way' }],
    answer: [{ type: 'fixture', kind: 'outdoor-light', near: 'Way', count: 4, name: 'Lamp' }],
    holds: () => {
      const lamps = rectsOf('Lamp').map(rectCenter)
      const steps = lamps.slice(1).map(([x], k) => Math.abs(x - lamps[k]![0]))
      return (
        lamps.every(([, y]) => Math.abs(Math.abs(y - 12) - 0.8) < 0.1) &&
        steps.every((step) => Math.abs(step - 2) < 0.1)
      )
    },
  },
  {
    asked: 'a carport on the right, with a way to the street',
    answer: [
      { type: 'object', kind: 'carport', side: 'right', name: 'Carport' },
      { type: 'path', from: 'street', to: 'Carport', name: 'Way' },
    ],
    holds: () => {
      const { house, front, street } = analyzeGardenSite(t.editor.model)
      const [[carport], [way], ring] = [rectsOf('Carport'), rectsOf('Way'), house!.footprint[0]!]
      const [x, y] = rectCenter(carport!)
      const [xs, ys] = [ring.map((corner) => corner[0]), ring.map((corner) => corner[1])]
      const isBeside = x < Math.min(...xs) && y > Math.min(...ys) && y < Math.max(...ys)
      return front[1] > 0 && street === null && isBeside && gapBetween(way!, carport!) < 0.3 && way![3] > 16.5
    },
  },
  {
    asked: 'a garage on an empty plot: cars drive in from the street, which stays where it was',
    stands: [],
    answer: [{ type: 'garage', side: 'right', cars: 2 }],
    holds: () => {
      const { garage, front } = analyzeGardenSite(t.editor.model)
      return garage!.outward[1] > 0.9 && front[1] > 0.9
    },
  },
  {
    asked: 'a fence in front of a house with a garage beside it: cars drive in through a gate',
    stands: [{ type: 'garage', side: 'left' }, HOUSE],
    answer: [{ type: 'fence', along: 'front' }],
    holds: () => {
      const { model } = t.editor
      const fences = [...model.root.instances.values()].flatMap(
        (one) => readGardenRecord(model, one, 'garden-fence') ?? [],
      )
      const [car] = analyzeGardenSite(model).houses.flatMap(({ garage }) => garage?.point[0] ?? [])
      return fences[0]!.gates.some(([x]) => Math.abs(x - car!) < 0.5)
    },
  },
  {
    asked: 'a path from one house to the other, and a terrace there',
    stands: [HOUSE, { ...HOUSE, brief: { area: 50, levels: 1 }, name: 'Guests', stands: { back: true } }],
    answer: [
      { type: 'path', from: 'Maison', to: 'Guests', name: 'Way' },
      { type: 'terrace', near: 'Guests', size: [3, 2], name: 'Deck' },
    ],
    holds: () => {
      const [[guests], [way], [deck]] = [rectsOf('Guests'), rectsOf('Way'), rectsOf('Deck')]
      return gapBetween(way!, guests!) < 1 && gapBetween(deck!, guests!) < 0.5
    },
  },
  {
    asked: 'lavender in a raised bed',
    answer: [
      { type: 'box', origin: [-12, -12, 0], size: [2, 1, 0.75], name: 'Bed' },
      { type: 'plant', species: 'lavande', positions: [[-11.5, -11.5], [-10.5, -11.5]], name: 'Lavender' }, // biome-ignore format: a row
    ],
    holds: () => {
      const plants = [...t.editor.model.root.instances.values()].filter(({ name }) => /^Lav/.test(name))
      return plants.length === 2 && plants.every(({ transform }) => Math.abs(transform[14] - 0.75) < 0.01)
    },
  },
  {
    asked: 'a table farther away, with the lamp that was drawn on it',
    stands: [
      HOUSE,
      { type: 'object', kind: 'table', position: [-12, -12, 0], name: 'Table' },
      { type: 'box', origin: [-12, -12, 0.75], size: [0.1, 0.1, 0.3], name: 'Lamp' },
    ],
    answer: [{ type: 'move', target: 'Table', by: [0, 2, 0] }],
    holds: () => Math.abs(rectsOf('Lamp')[0]![1] + 10) < 0.01,
  },
  {
    asked: 'a shed twice as long as it is told to be',
    stands: [HOUSE, { type: 'object', kind: 'shed', position: [-11, -11], name: 'Shed' }],
    answer: [{ type: 'resize', target: 'Shed', length: 6 }],
    holds: () => buildAiContext(t.editor).objects.find(({ name }) => name === 'Shed')!.size![0] === 6,
  },
]
test('a pond that finds room beside its place has its reeds in it, also once it is moved', () => {
  const stands = [HOUSE, { type: 'object', kind: 'shed', position: [-11, -11] }]
  const answer = [
    { type: 'pool', shape: 'kidney', size: [4, 3], deck: 0, center: [-11, -9], name: 'Pond' },
    { type: 'plant', species: 'graminee', positions: [[-10, -9], [-12, -9]], name: 'Reed' }, // biome-ignore format: a row
  ]
  const { notes } = carryOut({ asked: '', stands, answer })
  expect(notes).toEqual([expect.stringMatching(/^Pond: .* m from there/)])
  for (const by of [0, 3]) {
    executeActions(t.editor, [{ type: 'move', target: 'Pond', by: [by, 0, 0] }], '')
    const water = rectsOf('Pond')[0]!
    expect(rectsOf('Reed').every((reed) => isInsideRect(rectCenter(reed), water))).toBe(true)
    const [reed] = [...t.editor.model.root.instances.values()].filter(({ name }) => name.startsWith('Reed'))
    expect(reed!.transform[14]).toBeGreaterThan(-0.2) // and not on the bottom
  }
})

test.each([
  { name: 'moved', actions: [{ type: 'move', target: 'Deck', by: [0, 3, 0] }], at: [-11, -8, 0.6] },
  {
    name: 'moved, and the bench by the same answer',
    actions: ['Deck', 'Bench'].map((target) => ({ type: 'move', target, by: [0, 3, 0] })),
    at: [-11, -8, 0.6],
  },
  { name: 'made higher', actions: [{ type: 'resize', target: 'Deck', height: 1 }], at: [-11, -11, 1] },
  { name: 'removed', actions: [{ type: 'delete', target: 'Deck' }], at: [-11, -11, 0] },
])('a bench on a deck never hangs in the air: the deck is $name', ({ actions, at }) => {
  const stands = [
    { type: 'box', origin: [-13, -12.5, 0], size: [4, 3, 0.6], name: 'Deck' },
    { type: 'object', kind: 'bench', position: [-11, -11], name: 'Bench' },
  ]
  const { notes, isRolledBack } = carryOut({ asked: '', stands, answer: actions })
  expect([notes, isRolledBack]).toEqual([[], undefined])
  const bench = [...t.editor.model.root.instances.values()].find(({ name }) => name === 'Bench')!
  expect(bench.transform.slice(12, 15).map((side) => Math.round(side * 100) / 100)).toEqual(at)
})

test.each(KEPT)('done as asked: $asked', ({ holds, ...scene }) => {
  const { errors, notes, isRolledBack } = carryOut(scene)
  expect([errors, notes, isRolledBack]).toEqual([[], [], undefined])
  expect(holds()).toBe(true)
})

test('a house with a smaller kitchen is one that was asked for', () => {
  const house = { type: 'house', brief: { area: 90, bedrooms: 3, levels: 2 }, mep: false }
  const { notes, isRolledBack } = carryOut({ asked: '', stands: [], answer: [house] })
  expect([notes.length > 0, isRolledBack]).toEqual([true, undefined])
})

test('what an action has no field for may have been its place: whoever wrote it reads so, and answers again', () => {
  const { isRolledBack, results } = carryOut({ asked: '', answer: [{ type: 'lawn', beside: 'pool' }] })
  expect([isRolledBack, results[0]!.note]).toEqual([true, 'beside "pool": no such field.'])
})

const house = (brief: object, more: object = {}) => ({
  stands: [],
  answer: [{ type: 'house', brief, mep: false, ...more }],
})
const LACKING: (Scene & { told: RegExp })[] = [
  {
    asked: 'a bedroom below and an office',
    ...house({ area: 90, levels: 2, bedrooms: 3, office: true }, { bedroomBelow: true }),
    told: /^Office removed/,
  },
  {
    asked: 'a pool between the wings of an L with a garage',
    ...house({ area: 130, shape: 'L', garage: true }, { pool: 'corner' }),
    told: /^The pool is behind the house/,
  },
  { asked: 'three bedrooms', ...house({ area: 65, levels: 1, bedrooms: 3 }), told: /^3 bedrooms are not/ },
  { asked: 'two bathrooms', ...house({ area: 60, levels: 1, bathrooms: 2 }), told: /^1 shower room/ },
  { asked: 'two storeys', ...house({ area: 60, levels: 2 }), told: /^Single storey/ },
]
test.each(LACKING)('thought over once more: $asked', ({ told, ...scene }) => {
  const { isRolledBack, notes } = carryOut(scene)
  expect([isRolledBack, notes[0]]).toEqual([true, expect.stringMatching(told)])
})

const RAISED = { type: 'move', target: 'It', by: [0, 0, 0.75] }
const NOT_DONE: (Scene & { told: RegExp })[] = [
  {
    asked: 'a flower bed 75 cm higher',
    stands: [HOUSE, { type: 'bed', name: 'It' }],
    answer: [RAISED],
    told: /^It: that stays at ground level/,
  },
  {
    asked: 'a bench 20 cm higher',
    stands: [{ type: 'object', kind: 'bench', name: 'It' }],
    answer: [{ type: 'move', target: 'It', by: [0, 0, 0.2] }],
    told: /^It: that stays at ground level/,
  },
  ...(['plant', 'hedge', 'path', 'terrace', 'bed'] as const).map((type) => ({
    asked: `a ${type} 75 cm higher, where no ground is drawn`,
    isFlat: true as const,
    stands: [HOUSE, { type, name: 'It', ...(type === 'plant' && { species: 'lavande' }) }],
    answer: [RAISED],
    told: /^It: that stays at ground level/,
  })),
  {
    asked: 'a fence with corners in millimetres',
    answer: [{ type: 'fence', points: [[0, 0], [9000, 0], [9000, 9000]] }], // biome-ignore format: a row
    told: /^That is too long/,
  },
  {
    asked: 'a larger vegetable garden than its fence has room for',
    stands: [
      HOUSE,
      { type: 'bed', kind: 'vegetables', size: [4, 3], side: 'back', name: 'It' },
      { type: 'fence', around: 'It' },
    ],
    answer: [{ type: 'resize', target: 'It', area: 24 }],
    told: /^It: .* m from there/,
  },
  {
    asked: 'a garden table in the living room',
    answer: [{ type: 'object', kind: 'table', position: [0, 0], name: 'It' }],
    told: /^It: .* m from there/,
  },
  {
    asked: 'a pond in the middle of the house',
    answer: [{ type: 'pool', shape: 'round', size: [2, 2], deck: 0, center: [3, 3], name: 'It' }],
    told: /^It: .* m from there/,
  },
]
test.each(NOT_DONE)('not reported as done: $asked', ({ told, ...scene }) => {
  const { isRolledBack, notes } = carryOut(scene)
  expect([isRolledBack, notes]).toEqual([true, [expect.stringMatching(told)]])
})
