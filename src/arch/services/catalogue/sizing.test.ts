import { afterEach, expect, test } from 'vitest'
import { vec3 } from '../../../geometry/vec3'
import { setLanguage } from '../../../i18n/language'
import { cableLabel, conduitFor, sizeCable } from './cableSizing'
import { FIXTURE_CATALOGUE, fixtureDrainDn, fixturePort, fixtureSpecOf } from './fixtures'
import { probableFlow, sizeWaterPipe } from './pipeSizing'

afterEach(() => setLanguage('fr'))

test.each([
  { flow: 0.2, dn: 16, velocity: 1.77 },
  { flow: 0.33, dn: 20, velocity: 1.64 },
  { flow: 1.2, dn: 40, velocity: 1.4 },
  { flow: 2, dn: 40, velocity: 2.34 },
  { flow: 0.5, minDn: 32, dn: 32, velocity: 0.94 },
])('$flow l/s flow through DN $dn', ({ flow, minDn, ...pipe }) => {
  expect(sizeWaterPipe(flow, minDn)).toMatchObject(pipe)
})

test('not all outlets run at once', () => {
  expect(probableFlow([0.2, 0.2, 0.12])).toEqual({ total: 0.52, y: 0.566, probable: 0.294 })
  expect(probableFlow([0.33])).toEqual({ total: 0.33, y: 1, probable: 0.33 })
  expect(probableFlow([0.2, 0.2])).toMatchObject({ y: 0.8 })
})

test.each([
  { length: 30, from: 2.5, limit: 5, section: 2.5, drop: 3.76 },
  { length: 40, from: 2.5, limit: 3, section: 6, drop: 2.09 },
  { length: 500, from: 1.5, limit: 3, section: 10, drop: 15.65 },
])('$length m of $from mm² at 16 A become $section mm²', ({ length, from, limit, section, drop }) => {
  expect(sizeCable(length, 16, from, limit)).toEqual({ section, drop })
})

test('cables and conduits are named as in the shop', () => {
  expect([1.5, 10].map(cableLabel)).toEqual(['3G1,5', '3G10'])
  expect([2.5, 4, 16].map((section) => conduitFor(section).label)).toEqual([
    'ICTA Ø20',
    'ICTA Ø25',
    'ICTA Ø32',
  ])
})

test('ports turn with their fixture', () => {
  const port = fixturePort('washbasin', 'cold', vec3(1, 2, 0), 90)!
  expect([port.x, port.y, port.z]).toEqual([0.77, 2.08, 0.55].map((c) => expect.closeTo(c, 9)))
  expect(fixturePort('toilet', 'hot', vec3(), 0)).toBeNull()
  expect(fixtureDrainDn('manhole')).toBe(40)
})

test('labels follow the language; an unknown kind is named in the error', () => {
  const label = () => FIXTURE_CATALOGUE.find(({ kind }) => kind === 'bathtub')!.label
  expect(label()).toBe('Baignoire')
  setLanguage('en')
  expect(label()).toBe('Bathtub')
  expect(() => fixtureSpecOf('jacuzzi')).toThrow('Unknown fixture: jacuzzi')
})
