/** Houses that stood in the model before it had this terrain: they get a place on the plot, and the ground under them. */
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import { houseInstancesIn, readHouseProgram } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { type Mat4, transformPoint, translationXYZ } from '../../geometry/mat4'
import { type Vec2, vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { readPartMetaOf } from '../../model/document/partMeta'
import { ringsOverlap } from '../engine/rings'
import { settleHouse } from '../garden/ownGround'
import { rectCorners } from '../platform/rects'
import { placeHouseOnParcel } from './placeHouse'

/** Runs in the caller's transaction. Gives how many now stand on the terrain. */
export function settleHouses(model: Model): number {
  return houseInstancesIn(model).filter((id) => {
    const program = readHouseProgram(model, id)
    if (!program) return false
    for (const lawn of lawnsOfHouse(model, id)) model.updateInstance(lawn, { hidden: true })
    const [x, y] = findPlace(model, id, program)
    if (x !== program.origin[0] || y !== program.origin[1]) {
      model.updateInstance(id, { transform: translationXYZ(x, y, 0) })
    }
    return settleHouse(model, id) !== null
  }).length
}

/** A house that has to move leaves the others room; where there is none, it stays where it is. */
function findPlace(model: Model, houseId: string, program: HouseProgram): HouseProgram['origin'] {
  const { origin } = placeHouseOnParcel(model, program)
  if (origin[0] === program.origin[0] && origin[1] === program.origin[1]) return origin
  const others = houseInstancesIn(model)
    .filter((id) => id !== houseId)
    .flatMap((id) => {
      const other = readHouseProgram(model, id)
      return other ? [houseCorners(other, model.instance(id).transform)] : []
    })
  const place = placeHouseOnParcel(model, program, {
    obstacles: others.map((corners) => corners.map(({ x, y }): [number, number] => [x, y])),
  }).origin
  const corners = houseCorners(program, translationXYZ(place[0], place[1], 0))
  return others.some((other) => ringsOverlap(corners, other)) ? program.origin : place
}

/** Of the rectangle around the house with its terrace and pool, in the model. */
const houseCorners = (program: HouseProgram, transform: Mat4): Vec2[] =>
  rectCorners(houseProgramBounds(program)).map(({ x, y }) => transformPoint(transform, vec3(x, y)))

/** The visible plates of lawn that a house brings along for flat ground. */
export function lawnsOfHouse(model: Model, houseId: string): string[] {
  const childrenOf = (instanceId: string, type: string) =>
    [...model.def(model.instance(instanceId).definitionId).instances.values()].filter(
      ({ definitionId }) => readPartMetaOf(model, definitionId)?.type === type,
    )
  return childrenOf(houseId, 'house-extras')
    .flatMap(({ id }) => childrenOf(id, 'ground'))
    .filter(({ hidden }) => !hidden)
    .map(({ id }) => id)
}
