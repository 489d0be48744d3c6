import { expect, test } from 'vitest'
import { type Mat4, multiplyMat4, translationXYZ } from '../../../geometry/mat4'
import { vec3 } from '../../../geometry/vec3'
import { Model, ROOT_ID } from '../../../model/document/model'
import type { Instance } from '../../../model/document/records'
import { cutOpening } from '../../../model/primitives/opening'
import { SolidBuilder } from '../../../model/solids/solidBuilder'
import { addStyledOpening } from '../../edits/openings'
import { buildHouseModel } from '../../house/build/buildHouseModel'
import { layoutHouse } from '../../house/layout/layoutHouse'
import { planHouse } from '../../house/planner/planHouse'
import { normalizeHouseProgram } from '../../house/program/normalizeHouseProgram'
import { seededBrief, withCornerCuts } from '../../house/testing/briefs'
import { outerWindows } from '../electrics/heating'
import { buildLevelContexts } from '../plan/contexts'
import { collectModelWalls } from './modelWalls'
import { reconcileHandEdits } from './reconcileHandEdits'

test('a house as it was built shows no hand edits, whatever its shape', { timeout: 120_000 }, () => {
  const edits: unknown[] = []
  for (let seed = 0; seed < 6; seed++) {
    const program = withCornerCuts(planHouse(seededBrief(seed)), seed)
    const model = new Model()
    const house = buildHouseModel(model, ROOT_ID, program)
    const result = reconcileHandEdits(model, house.definitionId, layoutHouse(program))
    edits.push(...result.edits.map((edit) => ({ seed, ...edit })))
  }
  expect(edits).toEqual([])
})

const TWO_ROOMS = normalizeHouseProgram({
  levels: [
    {
      height: 2.5,
      rooms: [
        { name: 'Séjour', usage: 'living', rect: [0, 0, 6, 5] },
        { name: 'Chambre', usage: 'bedroom', rect: [6, 0, 10, 5] },
      ],
    },
  ],
  roof: { style: 'flat' },
})

/** What is found after the user worked on the wall with that name. */
function afterWork(name: string, work: (model: Model, wall: Instance) => void) {
  const model = new Model()
  const house = buildHouseModel(model, ROOT_ID, TWO_ROOMS)
  const { defId } = collectModelWalls(model, house.definitionId).find((wall) => wall.name === name)!
  model.transact('', () => work(model, model.instancesOf(defId)[0]!))
  const layout = layoutHouse(TWO_ROOMS)
  const before = JSON.stringify(layout)
  const result = reconcileHandEdits(model, house.definitionId, layout)
  expect(JSON.stringify(layout)).toBe(before)
  return result
}

const shift =
  (by: Mat4) =>
  (model: Model, { id, transform }: Instance) =>
    model.updateInstance(id, { transform: multiplyMat4(by, transform) })

test.each<{ what: string; work: Parameters<typeof afterWork>[1]; change: string }>([
  { what: 'deleted', work: (model, { id }) => model.removeInstance(id), change: 'deleted' },
  {
    what: 'renamed',
    work: (model, { id }) => model.updateInstance(id, { name: 'Mur bleu' }),
    change: 'deleted',
  },
  { what: 'moved', work: shift(translationXYZ(0, 0.2)), change: 'moved' },
  { what: 'lifted', work: shift(translationXYZ(0, 0, 0.15)), change: 'moved' },
])('nothing is fixed to a wall that was $what', ({ work, change }) => {
  const { edits, removed, warnings } = afterWork('Mur nord', work)
  expect(edits).toEqual([{ wall: 'Mur nord', level: 0, change }])
  expect([...removed].map((wall) => wall.name)).toEqual(['Mur nord'])
  expect(warnings[0]).toMatch(/^Rez-de-chaussée : « Mur nord » .* à la main, aucun réseau n’y est fixé$/)
})

test('services are planned for the rooms on both sides of a partition that was moved, and use it', () => {
  const { layout, removed, warnings } = afterWork('Cloison Séjour / Chambre', shift(translationXYZ(0.6, 0)))
  const [level] = layout.levels
  const [before] = layoutHouse(TWO_ROOMS).levels
  expect([removed.size, warnings]).toEqual([0, []])
  expect(
    level!.rooms.map(({ interior }, i) => interior[2 - 2 * i]! - before!.rooms[i]!.interior[2 - 2 * i]!),
  ).toEqual([0.6, 0.6].map((by) => expect.closeTo(by, 6)))
})

test('a wall nudged by less than a hand stays in use', () => {
  expect(afterWork('Mur nord', shift(translationXYZ(0.05, 0.05))).edits).toEqual([])
})

test('services keep clear of a door cut by hand', () => {
  const { layout, edits } = afterWork('Mur est', (model, { id }) => {
    cutOpening(model, id, { kind: 'door', position: 1, width: 0.9, height: 2.1 })
  })
  expect(edits).toEqual([{ wall: 'Mur est', level: 0, change: 'opening-added' }])
  const [level] = layout.levels
  const door = level!.openings.at(-1)!
  expect(door).toMatchObject({ kind: 'door', role: 'door', rooms: [1], sill: 0 })
  expect([door.center, door.width, door.height]).toEqual(
    [1.2, 0.9, 2.04].map((value) => expect.closeTo(value, 4)), // its head is measured from the floor,
  )
  expect(level!.walls[door.wall]!.openings).toContain(level!.openings.length - 1)
})

test('beside a cut corner a door leads into its room, which keeps the floor before it free', () => {
  const [level] = TWO_ROOMS.levels
  const rooms = level!.rooms.map((room, i) =>
    i === 0 ? { ...room, cuts: [{ corner: 'NW' as const, x: 1.5, y: 0.8 }] } : room,
  )
  const model = new Model()
  const program = { ...TWO_ROOMS, levels: [{ ...level!, rooms }] }
  const house = buildHouseModel(model, ROOT_ID, program)
  const north = collectModelWalls(model, house.definitionId).find(({ name }) => name === 'Mur nord')!
  model.transact('', () => addStyledOpening(model, north.id, { style: 'door', center: 7 }))
  const { layout } = reconcileHandEdits(model, house.definitionId, layoutHouse(program))
  const door = layout.levels[0]!.openings.at(-1)!
  expect(door).toMatchObject({ kind: 'door', width: 0.9, rooms: [0] })
  const { keepClear, interior } = buildLevelContexts(layout)[0]!.rooms[0]!
  const [a, b] = [door.center - 0.45, door.center + 0.45]
  expect(interior[3]).toBeLessThan(4.3) // ends below the cut
  expect(keepClear.some(([x0, , x1, y1]) => x0 <= a && x1 >= b && y1 > 4.6)).toBe(true)
})

test('the place of openings filled in by hand stays free, and nothing is made for them', () => {
  const { layout, edits } = afterWork('Mur nord', (model, { definitionId }) => {
    const { mesh } = model.def(definitionId)
    for (const { id, normal } of [...mesh.faces.values()]) if (normal.y < -0.99) mesh.removeFace(id)
    const corners = [vec3(0), vec3(10), vec3(10, 0, 2.5), vec3(0, 0, 2.5)]
    new SolidBuilder(mesh).face(corners, { outward: vec3(0, -1, 0) })
  })
  const [level] = layoutHouse(TWO_ROOMS).levels
  const filled = level!.walls.find((wall) => wall.name === 'Mur nord')!.openings
  expect(filled.length).toBeGreaterThan(0)
  expect(edits).toEqual(filled.map(() => ({ wall: 'Mur nord', level: 0, change: 'opening-removed' })))
  const places = level!.openings.map((opening, i) =>
    filled.includes(i) ? { ...opening, isFormer: true } : opening,
  )
  expect(layout.levels[0]!.openings).toEqual(places)
  const windows = buildLevelContexts(layout)[0]!.rooms.flatMap(outerWindows)
  expect(windows.map(({ side }) => side)).not.toContain('N')
})
