import { expect, test } from 'vitest'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { planHouse } from '../../arch/house/planner/planHouse'
import { housePlace } from '../../arch/house/readHouse'
import { multiplyMat4, rotationMat4, transformPoint } from '../../geometry/mat4'
import { rectCenter } from '../../geometry/plan/rects'
import { AXIS_Z, vec3 } from '../../geometry/vec3'
import { ROOT_ID } from '../../model/document/model'
import { createBox } from '../../model/primitives/solids'
import { buildHouseOnSite } from '../siting/buildHouseOnSite'
import { moveOnSite } from '../siting/moveOnSite'
import { groundHeightAt } from '../terrain/lookup'
import { modelWithPlot } from '../terrain/testing/plots'
import { surfaceAt } from './surfaceAt'

test('things stand on floors, terraces, slabs and the ground, also of a house that stands turned on a slope', () => {
  const model = modelWithPlot({ rise: 0.06 })
  const program = planHouse({ area: 130, levels: 2, terrace: true })
  const [house, slab] = model.transact('house', () => {
    const { id } = buildHouseOnSite(model, program)
    moveOnSite(model, [id], (from) => multiplyMat4(rotationMat4(AXIS_Z, 0.5), from))
    return [id, createBox(model, ROOT_ID, { origin: vec3(30, 30, 6), size: vec3(2, 2, 0.1) }).id]
  })
  const place = housePlace(model, house)
  const [ground, upper] = layoutHouse(program).levels
  const room = upper!.rooms.find(({ usage }) => usage === 'bedroom')!
  const inRoom = rectCenter(room.interior)
  const onTerrace = rectCenter(program.extras.terrace!)
  const at = ([x, y]: readonly [number, number], height?: number) => {
    const point = transformPoint(place, vec3(x, y))
    return surfaceAt(model, point.x, point.y, { height }) - place[14]
  }
  expect(at(inRoom)).toBeCloseTo(ground!.z)
  expect(at(inRoom, place[14] + upper!.z - 0.1)).toBeCloseTo(upper!.z)
  expect(at(inRoom, place[14] + upper!.z - 1)).toBeCloseTo(ground!.z)
  expect(at(onTerrace)).toBeCloseTo(ground!.z - 0.03)
  expect(surfaceAt(model, 31, 31, { height: 7 })).toBeCloseTo(6.1)
  expect(surfaceAt(model, 31, 31, { height: 7, except: [slab] })).toBe(groundHeightAt(model, 31, 31))
})
