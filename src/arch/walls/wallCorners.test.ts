import { expect, test } from 'vitest'
import { placementMat4 } from '../../geometry/mat4'
import { type Vec2, vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { buildHouseModel } from '../house/build/buildHouseModel'
import { normalizeHouseProgram } from '../house/program/normalizeHouseProgram'
import { visibleWallSpan } from './wallCorners'
import { wallInfo } from './wallInfo'
import { createMitredWall, wallJointOffsets } from './wallJoints'

const ROOM = [vec3(0, 0), vec3(5, 0), vec3(5, 4), vec3(0, 4)]
const OUTSIDE = [4.2, 4.2, 5.2, 5.2]
const INSIDE = [3.8, 3.8, 4.8, 4.8]

const lengthsSeen = (model: Model, walls: readonly string[], side: 'front' | 'back', at = 0.5) =>
  walls
    .map((id) => {
      const [from, to] = visibleWallSpan(model, id, side, wallInfo(model, id)!.length * at)
      return Math.round((to - from) * 1000) / 1000
    })
    .sort()

function drawChain(model: Model, holder: string, points: readonly Vec2[], closed: boolean): string[] {
  return wallJointOffsets(points, 0.2, closed).map((join, i) => {
    const [from, to] = [points[i]!, points[(i + 1) % points.length]!]
    return createMitredWall(model, holder, { from, to, height: 2.5, thickness: 0.2, elevation: 0, join }).id
  })
}

test.each([
  { name: 'counter-clockwise', points: ROOM, front: OUTSIDE, back: INSIDE },
  { name: 'clockwise', points: ROOM.toReversed(), front: INSIDE, back: OUTSIDE },
])('a drawn room is as long as it is seen: $name', ({ points, front, back }) => {
  const model = new Model()
  model.transact('draw', () => {
    const group = model.createDefinition('Pièce', 'group')
    model.addInstance(ROOT_ID, group.id, { transform: placementMat4(vec3(7, 1, 3), 33) })
    const walls = drawChain(model, group.id, points, true)
    expect([lengthsSeen(model, walls, 'front'), lengthsSeen(model, walls, 'back')]).toEqual([front, back])
    drawChain(model, group.id, [vec3(2, 0), vec3(2, 4)], false)
    const inside = front === INSIDE ? 'front' : 'back'
    expect(lengthsSeen(model, walls, inside, 0.2)).toEqual([1.8, 2.8, 3.8, 3.8])
    expect(lengthsSeen(model, walls, inside === 'front' ? 'back' : 'front', 0.2)).toEqual(OUTSIDE)
  })
})

test('façades of a generated house reach from corner to corner, on every storey', () => {
  const rooms = [{ name: 'Séjour', usage: 'living', rect: [0, 0, 10, 8] }]
  const model = new Model()
  const { id } = buildHouseModel(model, ROOT_ID, normalizeHouseProgram({ levels: [{ rooms }, { rooms }] }))
  const levels = [...model.def(model.instance(id).definitionId).instances.values()]
  const facades = levels
    .map(({ definitionId }) => [...model.def(definitionId).instances.keys()])
    .map((parts) => parts.filter((part) => wallInfo(model, part)?.role === 'exterior'))
    .filter((walls) => walls.length > 0)
  expect(facades).toHaveLength(2)
  for (const walls of facades) expect(lengthsSeen(model, walls, 'front')).toEqual([10, 10, 8, 8])
})
