import { expect, test } from 'vitest'
import {
  choice,
  either,
  flag,
  length,
  lengths,
  list,
  material,
  number,
  point,
  record,
  ref,
  text,
} from './fields'
import { readFields } from './readFields'

const FIELDS = {
  shape: choice(['round', 2, false]),
  part: choice(['roof'], { decides: true }),
  pitch: number({ least: 3, most: 75, isClamped: true }),
  angle: number({ least: 0, most: 360 }),
  width: length({ least: 0.02 }),
  isOpen: flag(),
  name: text(5),
  target: ref(),
  colour: material(),
  at: point(2),
  size: lengths(3),
  outline: list(point(2), { least: 3, most: 4 }),
  cable: list(point(2), { least: 2, most: 3, isClamped: true }),
  species: list(choice(['oak', 'elm']), { least: 1, most: 9 }),
  by: either([number({ most: 9, isClamped: true }), choice(['all']), point(2)]),
  brief: record({ area: number({ most: 500, isClamped: true }), look: choice(['plain']) }),
}

const SQUARE = [[0, 0], [1, 0], [1, 1], [0, 1]] // biome-ignore format: a row

/** `why` names the faults: the field, and what a limited value became. */
const CASES: { name: string; given: object; read?: object; why?: string[] }[] = [
  { name: 'words of a choice', given: { shape: 2, part: 'roof' }, read: { shape: 2, part: 'roof' } },
  { name: 'a choice that is false', given: { shape: false }, read: { shape: false } },
  { name: 'an unknown word', given: { shape: 'hexagon' }, why: ['shape unknown'] },
  { name: 'an unknown word that decides', given: { part: 'velux' }, why: ['part unknown decides'] },
  { name: 'an unknown field', given: { colr: 'red' }, why: ['colr noSuchField'] },
  { name: 'a field that every object has', given: { constructor: 1 }, why: ['constructor noSuchField'] },
  { name: 'null, as if it weren’t there', given: { shape: null, name: undefined, type: 'x' } },
  { name: 'a number past its limit', given: { pitch: 90 }, read: { pitch: 75 }, why: ['pitch limited 75'] },
  { name: 'a number out of range', given: { angle: 400 }, why: ['angle unknown'] },
  { name: 'no number', given: { pitch: Number.NaN, angle: '90' }, why: ['pitch unknown', 'angle unknown'] },
  { name: 'a negative length', given: { width: -2 }, read: { width: 2 } },
  { name: 'lengths too short and too long', given: { width: 0.01, size: [1, 1, 2e4] }, why: ['width unknown', 'size unknown'] },
  { name: 'a flag in a word', given: { isOpen: 'yes' }, why: ['isOpen unknown'] },
  { name: 'a long name', given: { name: '  Pergola ' }, read: { name: 'Pergo' } },
  { name: 'blanks', given: { name: ' ', target: '' }, why: ['name unknown', 'target unknown'] },
  { name: 'materials', given: { colour: 'oak' }, read: { colour: 'OAK' } },
  { name: 'a material of nobody', given: { colour: 'unobtainium' }, why: ['colour unknown'] },
  { name: 'a point in space for one in plan', given: { at: [1, 2, 3] }, read: { at: [1, 2] } },
  { name: 'a point too far away', given: { at: [1, 1e4] }, why: ['at unknown'] },
  { name: 'negative sizes', given: { size: [1, -2, 3] }, read: { size: [1, 2, 3] } },
  { name: 'one bad corner', given: { outline: [...SQUARE.slice(1), ['x', 0]] }, why: ['outline unknown'] },
  { name: 'too many corners', given: { outline: [...SQUARE, [0, 0.5]] }, why: ['outline unknown'] },
  { name: 'a list that is cut', given: { cable: SQUARE }, read: { cable: SQUARE.slice(0, 3) }, why: ['cable limited 3'] },
  { name: 'a list without what isn’t known', given: { species: ['oak', 'fig', null] }, read: { species: ['oak'] }, why: ['species unknown'] },
  { name: 'a list of nothing known', given: { species: ['fig'] }, why: ['species unknown'] },
  { name: 'any of several kinds', given: { by: 'all' }, read: { by: 'all' } },
  { name: 'the limits of one of several kinds', given: { by: 12 }, read: { by: 9 }, why: ['by limited 9'] },
  { name: 'a record', given: { brief: { area: 900, look: 'odd', type: 'x' } }, read: { brief: { area: 500 } }, why: ['brief.area limited 500', 'brief.look unknown', 'brief.type noSuchField'] },
] // biome-ignore format: a table

test.each(CASES)('fields of an action: $name', ({ given, read: expected = {}, why = [] }) => {
  const readMaterial = (word: string) => (word === 'oak' ? 'OAK' : undefined)
  const { read, faults } = readFields(FIELDS, given as Record<string, unknown>, readMaterial)
  expect(read).toEqual(expected)
  const told = faults.map((fault) => [fault.field, fault.why, fault.became, fault.decides && 'decides'])
  expect(told.map((parts) => parts.filter(Boolean).join(' '))).toEqual(why)
})
