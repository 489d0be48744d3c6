import { expect, test } from 'vitest'
import { placementMat4 } from '../../geometry/mat4'
import { signedAreaXy } from '../../geometry/polygon'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { readPartMetaOf } from '../../model/document/partMeta'
import { createWall } from '../../model/primitives/solids'
import { runGardenAction } from '../garden/actions/run'
import { deleteWithGround, moveWithGround } from '../garden/ownGround'
import { gardenContext } from '../garden/testing/gardenPlots'
import { drawnRooms, drawnStoreys } from './drawnHouses'

/** A group of walls, each given by the x and y of its two ends. */
function drawWalls(
  model: Model,
  walls: readonly string[],
  { angle = 0, height = 2.5, elevation = 0 } = {},
): string {
  return model.transact('walls', () => {
    const group = model.createDefinition('Maison', 'group')
    for (const wall of walls) {
      const [x0 = 0, y0 = 0, x1 = 0, y1 = 0] = wall.split(' ').map(Number)
      createWall(model, group.id, { from: vec3(x0, y0), to: vec3(x1, y1), height, elevation, thickness: 0.2 })
    }
    return model.addInstance(ROOT_ID, group.id, { transform: placementMat4(vec3(3, 2, 0), angle) }).id
  })
}

const ROOM = ['0 0 5 0', '5 0 5 4', '5 4 0 4', '0 4 0 0']

const HOUSES: { name: string; walls: string[]; height?: number; areas: number[] }[] = [
  { name: 'one room', walls: ROOM, areas: [20] },
  { name: 'a partition and a wall outside', walls: [...ROOM, '2 0.1 2 3.9', '5 2 9 2'], areas: [20] },
  { name: 'corners not quite met', walls: ['0 0 5 0', '5 .1 5 4', '4.9 4 0 4', '0 3.9 0 .1'], areas: [20] },
  { name: 'an open side', walls: ROOM.slice(1), areas: [] },
  { name: 'two houses', walls: [...ROOM, '8 0 9 0', '9 0 9 2', '9 2 8 2', '8 2 8 0'], areas: [20, 2] },
  { name: 'low walls', walls: ROOM, height: 1.8, areas: [] },
  {
    name: 'a walled plot',
    walls: [...ROOM, '-9 -9 20 -9', '20 -9 20 15', '20 15 -9 15', '-9 15 -9 -9'],
    areas: [20],
  },
]
for (const { name, walls, height, areas } of HOUSES) {
  test.each([0, 33])(`rooms drawn by hand: ${name}, turned by %i°`, (angle) => {
    const model = new Model()
    drawWalls(model, walls, { angle, height })
    expect(drawnRooms(model).map((ring) => Math.round(signedAreaXy(ring)))).toEqual(areas)
  })
}

test('a room upstairs is none on the ground, and above the walls there is none', () => {
  const model = new Model()
  drawWalls(model, ROOM)
  drawWalls(model, ['0 0 2 0', '2 0 2 4', '2 4 0 4', '0 4 0 0'], { elevation: 2.75 })
  expect(
    drawnStoreys(model).map(({ base, top, outline }) => [
      base,
      top,
      ...outline.map(signedAreaXy).map(Math.round),
    ]),
  ).toEqual([
    [0, 2.5, 20],
    [2.75, 5.25, 8],
  ])
})

test('a lawn is open where a drawn house stands, follows it, and closes when it goes', () => {
  const model = new Model()
  const house = drawWalls(model, ROOM)
  model.transact('lawn', () => runGardenAction(gardenContext(model), { type: 'lawn' }))
  const holes = () =>
    [...model.root.instances.values()].flatMap(({ definitionId }) => {
      const record = readPartMetaOf(model, definitionId)
      return record?.type === 'garden-lawn' ? (record.holes as [number, number][][]) : []
    })
  const corner = () => holes().map((ring) => ring.map(String).sort()[0])
  expect(corner()).toEqual(['3,2'])
  model.transact('move', () => moveWithGround(model, house, placementMat4(vec3(1, 1, 0), 0)))
  expect(corner()).toEqual(['1,1'])
  model.transact('delete', () => deleteWithGround(model, [house]))
  expect(holes()).toEqual([])
})
