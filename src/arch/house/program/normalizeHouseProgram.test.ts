import { describe, expect, test } from 'vitest'
import { planHouse } from '../planner/planHouse'
import { seededBrief } from '../testing/briefs'
import { normalizeDesign } from './normalizeDesign'
import { normalizeHouseProgram, normalizeProgramRoof } from './normalizeHouseProgram'

const room = (rect: unknown, more: object = {}) => ({ name: 'Salon', usage: 'living', rect, ...more })
const level = (...rooms: unknown[]) => normalizeHouseProgram({ levels: [{ rooms }] }).levels[0]!.rooms

test('only a programme without a room is an error', () => {
  expect(() => normalizeHouseProgram(null)).toThrow('niveaux manquants')
  expect(() =>
    normalizeHouseProgram({ levels: [{ rooms: [room([0, 0, 0.75, 4]), room('x'), null] }] }),
  ).toThrow('aucune pièce valide')
})

test('a sound programme passes unchanged, also through JSON', () => {
  for (let seed = 0; seed < 30; seed++) {
    const program = planHouse(seededBrief(seed))
    expect(normalizeHouseProgram(JSON.parse(JSON.stringify(program)))).toEqual(program)
  }
})

describe('rooms', () => {
  const RECTS = [
    {
      name: 'corners in any order, off the grid',
      rects: [[3.03, 4.04, 0.02, 0.01]],
      kept: [[0, 0, 3.05, 4.05]],
    },
    {
      name: 'too long',
      rects: [
        [0, 0, 5, 5],
        [5, 0, 66, 5],
      ],
      kept: [[0, 0, 5, 5]],
    },
    {
      name: 'inside another',
      rects: [
        [0, 0, 5, 5],
        [1, 1, 3, 3],
      ],
      kept: [[0, 0, 5, 5]],
    },
    {
      name: 'overlapping',
      rects: [
        [0, 0, 4, 4],
        [3, 0, 7, 4],
      ],
      kept: [
        [0, 0, 4, 4],
        [4, 0, 7, 4],
      ],
    },
    {
      name: 'too little left',
      rects: [
        [0, 0, 4, 4],
        [0, 0, 4.5, 4.5],
      ],
      kept: [[0, 0, 4, 4]],
    },
  ]
  for (const { name, rects, kept } of RECTS) {
    test(name, () => expect(level(...rects.map((rect) => room(rect))).map(({ rect }) => rect)).toEqual(kept))
  }

  test('every room has a name of its own', () => {
    const named = (...rooms: [string | undefined, string?][]) =>
      level(...rooms.map(([name, usage], i) => ({ name, usage, rect: [3 * i, 0, 3 * i + 3, 3] }))).map(
        (r) => r.name,
      )
    expect(named(['', 'bedroom'], ['', 'bedroom'], ['', 'kitchen'], ['', 'kitchen'])).toEqual([
      'Chambre 1',
      'Chambre 2',
      'Cuisine',
      'Cuisine 2',
    ])
    expect(named(['Chambre 2', 'bedroom'], ['', 'bedroom'])).toEqual(['Chambre 2', 'Chambre 3'])
    expect(named(['Bureau'], ['bureau'])).toEqual(['Bureau', 'bureau 2'])
  })

  test('an unknown usage is read from the name', () => {
    const names = ["Salle d'eau", 'Séjour', 'Dressing', 'Bain douche', 'WC', 'Bibliothèque', 'Pièce de vie']
    const rooms = level(...names.map((name, i) => ({ name, rect: [3 * i, 0, 3 * i + 3, 3] })))
    expect(rooms.map(({ usage }) => usage)).toEqual([
      'shower',
      'living',
      'storage',
      'bathroom',
      'wc',
      'living',
      'living',
    ])
  })

  test('links find renamed rooms; impossible links and cuts are dropped', () => {
    const cut = { corner: 'NE', x: 1, y: 1 }
    const rooms = level(
      room([0, 0, 4, 4], { name: 'A', via: 'A', cuts: [cut, cut, { corner: 'SW', x: 9, y: 9 }] }),
      room([4, 0, 8, 4], { name: 'a', joins: 'A', via: 'Z' }),
      room([8, 3.7, 12, 8], { name: 'B', joins: 'a', via: 'a' }),
      room([8, 0, 12, 3.7], { name: 'C', usage: 'stairs', cuts: [cut], joins: 'a' }),
      room([12, 7.75, 15, 12], { name: 'D', joins: 'B' }),
    )
    expect(rooms.map(({ via, joins, cuts }) => ({ via, joins, cuts }))).toEqual([
      { cuts: [cut] },
      { joins: 'A' },
      { joins: 'a 2', via: 'a 2' },
      { joins: 'a 2' },
      {},
    ])
  })
})

test('outdoor areas keep clear of the house and of one another', () => {
  const { extras } = normalizeHouseProgram({
    levels: [{ rooms: [room([0, 0, 8, 8])] }],
    extras: { terrace: [0, -4, 8, 1], pool: [0, -8, 8, -3], carport: [-1.8, 0, 0, 5] },
  })
  expect(extras).toEqual({ ground: true, terrace: [0, -4, 8, 0], pool: [0, -8, 8, -4] })
})

test('roof, thicknesses and materials fall back to what can be built', () => {
  expect(normalizeProgramRoof({ style: 'dome' })).toEqual({
    style: 'gable',
    pitch: 30,
    overhang: 0.4,
    material: 'tuile',
  })
  expect(normalizeProgramRoof({ style: 'flat', pitch: 20, overhang: 1 })).toEqual({
    style: 'flat',
    overhang: 0,
    material: 'beton',
  })
  const program = normalizeHouseProgram({
    levels: [{ height: 3, rooms: [room([0, 0, 4, 4])] }],
    materials: { walls: 'Brique ', partitions: '#ABCDEF', slab: 'kryptonite' },
    wallThickness: Number.NaN,
    notes: ['  ', ...Array.from({ length: 15 }, (_, i) => `note ${i}`)],
  })
  expect(program.levels[0]!.height).toBe(2.8)
  expect(program.materials).toEqual({ walls: 'brique', partitions: '#abcdef', slab: 'beton' })
  expect(program.wallThickness).toBe(0.2)
  expect(program.notes).toHaveLength(12)
})

test('a free façade colour survives in the design, so that a rebuilt house keeps its colour', () => {
  const program = planHouse({ facadeColor: '#c8a070' })
  expect(program.design?.facade).toBe('#c8a070')
  expect(program.materials.walls).toBe('#c8a070')
  expect(normalizeDesign({ look: 'villa' })).toBeNull()
  expect(normalizeDesign({ look: 'bois', garageCars: '2' })?.garageCars).toBe(1)
})
