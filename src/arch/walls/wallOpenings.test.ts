import { expect, test } from 'vitest'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { cutOpening } from '../../model/primitives/opening'
import { createWall } from '../../model/primitives/solids'
import { findFreeOpeningCenter, widestFreeSpan } from './freePlace'
import { type OpeningStyle, openingStyleOf } from './openingStyles'
import { compassDirection } from './wallInfo'
import { findOpening, listWallOpenings } from './wallOpenings'

const LENGTH = 6
const STOREY = { height: 2.5, thickness: 0.2 }

function wallWith(...openings: Parameters<typeof cutOpening>[2][]) {
  const model = new Model()
  const id = model.transact('', () => {
    const wall = createWall(model, ROOT_ID, { from: vec3(), to: vec3(LENGTH), ...STOREY })!
    for (const opening of openings) expect(cutOpening(model, wall.id, opening)).toBe(true)
    return wall.id
  })
  return { model, id }
}

const DOOR = { kind: 'door', position: 1, width: 0.9, height: 2.15 } as const
const WINDOW = { kind: 'window', position: 4, width: 1.2, height: 1.25, sill: 0.95 } as const

test('openings are read from the wall in order, with their leaves', () => {
  const { model, id } = wallWith(WINDOW, { ...WINDOW, kind: 'hole', position: 2.5, width: 0.6 }, DOOR)
  expect(listWallOpenings(model, id)).toMatchObject([
    { kind: 'door', leafName: 'Porte', x0: 0.55, x1: 1.45, z0: 0, z1: 2.15 },
    { kind: 'hole', leaf: null, x0: 2.2, x1: 2.8, z0: 0.95, z1: 2.2 },
    { kind: 'window', leafName: 'Vitrage', x0: 3.4, x1: 4.6, z0: 0.95, z1: 2.2 },
  ])
  const rect = { x0: 0.55, x1: 1.45, z0: 0, z1: 2.15 }
  expect(findOpening(model, id, { ...rect, x1: rect.x1 + 0.029 })?.kind).toBe('door')
  expect(findOpening(model, id, { ...rect, x1: rect.x1 + 0.031 })).toBeNull()
})

test.each<[OpeningStyle, Partial<Parameters<typeof openingStyleOf>[0]>]>([
  ['entrance', { kind: 'door', leafName: "Porte d'entrée" }],
  ['entrance', { kind: 'door', leafName: 'Porte d’entrée' }],
  ['garage', { kind: 'door', leafName: 'Porte de garage' }],
  ['bay', { leafName: 'Baie vitrée', z0: 1 }],
  ['french-window', { z0: 0.04, x1: 1.89 }],
  ['bay', { z0: 0.04, x1: 1.9 }],
  ['window', { z0: 0.96 }],
])('an opening is recognised: %s %o', (style, given) => {
  const opening = { kind: 'window', leafName: 'Vitrage', x0: 0, x1: 1.2, z0: 0, ...given } as const
  expect(openingStyleOf(opening, { floor: 0.06 })).toBe(style)
})

test.each([
  { name: 'the wish itself', center: 2.33, free: 2.33 },
  { name: 'next to the middle without a wish', center: undefined, free: 2.65 },
  { name: 'beside a window, touching the gap', center: 4, free: 2.65 },
  { name: 'clear of the end', center: 0, free: 0.75 },
])('a free place for an opening: $name', ({ center, free }) => {
  const { model, id } = wallWith(WINDOW)
  expect(findFreeOpeningCenter(model, id, { width: 1.2, z0: 0, z1: 2.1, center })).toBe(free)
})

test('of two free places at the same distance the one towards the end is taken', () => {
  const { model, id } = wallWith({ ...WINDOW, position: 3, width: 0.5 })
  expect(findFreeOpeningCenter(model, id, { width: 0.5, z0: 0, z1: 2 })).toBe(3.65)
})

test('openings keep clear of walls that join this one, not of those above it', () => {
  const { model, id } = wallWith()
  const free = () => widestFreeSpan(model, id, 0, 2)
  expect(free()).toBe(5.7)
  model.transact('', () =>
    createWall(model, ROOT_ID, { from: vec3(), to: vec3(LENGTH), elevation: 2.5, ...STOREY }),
  )
  expect(free()).toBe(5.7)
  model.transact('', () => createWall(model, ROOT_ID, { from: vec3(4), to: vec3(4, 3), ...STOREY }))
  expect(free()).toBe(3.7)
})

test('what looks up has no direction', () => {
  expect(compassDirection(vec3(0.1, 0.1, 1))).toBeNull()
  expect(compassDirection(vec3(-1, -1, 0))).toBe('sud-ouest')
})
