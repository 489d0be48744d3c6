import { expect, test } from 'vitest'
import { placementMat4 } from '../../../geometry/mat4'
import { vec3 } from '../../../geometry/vec3'
import { Model, ROOT_ID } from '../../../model/document/model'
import { layoutHouse } from '../../house/layout/layoutHouse'
import { MepBuilder } from '../builder/MepBuilder'
import { emptyMepReport } from '../report'
import { cleanRunPoints } from '../routing/polyline'
import { flat } from '../testing/houses'
import { leadToMoved } from './leadToMoved'

type Point = [x: number, y: number, z: number]

/** Down the west wall, whose window goes from y = 2.825 to 4.025. */
const CABLE: Point[] = [
  [0.3, 2.4, 2.75],
  [0.17, 2.4, 2.75],
  [0.17, 2.4, 0.5],
]

test.each<{ where: string; y: number; z: number; cable: Point[] }>([
  { where: 'higher up', y: 2.4, z: 1.1, cable: [...CABLE.slice(0, 2), [0.17, 2.4, 1.1]] },
  {
    where: 'beyond the window',
    y: 4.4,
    z: 0.5,
    cable: [...CABLE.slice(0, 2), [0.17, 4.4, 2.75], [0.17, 4.4, 0.5]],
  },
  {
    where: 'under the window, beside which it comes down',
    y: 3.2,
    z: 0.5,
    cable: [...CABLE.slice(0, 2), [0.17, 2.705, 2.75], [0.17, 2.705, 0.5], [0.17, 3.2, 0.5]],
  },
])('the cable of a socket that was moved leads to it: $where', ({ y, z, cable }) => {
  const model = new Model()
  const path = model.transact('', () => {
    const { id } = model.createDefinition('Maison', 'group')
    model.addInstance(ROOT_ID, id)
    const builder = new MepBuilder(
      model,
      id,
      layoutHouse(flat(['bedroom', 4], ['bedroom', 4])),
      emptyMepReport(),
    )
    const placeOf = (y: number, z: number) => vec3(0.21, y, z - 0.04)
    for (const other of [2.4, 2.3]) builder.fixture('outlet', 0, placeOf(other, 0.5), 90, '')
    model.updateInstance(builder.items[0]!.id, { transform: placementMat4(placeOf(y, z), 90) })
    return cleanRunPoints(leadToMoved(builder)(CABLE.map((point) => vec3(...point))))
  })
  expect(path.map((point) => [point.x, point.y, point.z].map((value) => Number(value.toFixed(3))))).toEqual(
    cable,
  )
})
