/** Houses that stood in the model before it had this terrain: they get a place on the plot, and the ground under them. */
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import { allHousesIn, houseInstancesIn, readHouseProgram } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { type Mat4, multiplyMat4, transformPoint, translationXYZ } from '../../geometry/mat4'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { rectCenter } from '../../geometry/plan/rects'
import { type Vec2, vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import { ringsOverlap } from '../engine/rings'
import { isGardenType } from '../garden/elements'
import { rectCorners } from '../platform/rects'
import { distanceOutsidePolygon } from '../scene/ringDistance'
import { planRect } from '../scene/worldPoints'
import { placeHouseOnParcel } from './placeHouse'
import { seatHouse } from './seating'
import { turnOf } from './turnedHouse'

/** Runs in the caller's transaction. Gives those that now stand on the terrain. */
export function settleHouses(model: Model, { staysPut }: { staysPut: boolean }): string[] {
  const owners = staysPut ? [] : ownersOfThings(model)
  const houses = staysPut ? allHousesIn(model) : houseInstancesIn(model)
  return houses.filter((id) => {
    const program = readHouseProgram(model, id)
    if (!program) return false
    for (const lawn of lawnsOfHouse(model, id)) model.updateInstance(lawn, { hidden: true })
    const [x, y] = staysPut ? program.origin : findPlace(model, id, program)
    if (x !== program.origin[0] || y !== program.origin[1]) {
      const way = translationXYZ(x - program.origin[0], y - program.origin[1])
      const things = owners.flatMap(({ thing, house }) => (house === id ? [thing] : []))
      for (const moved of [id, ...things]) {
        model.updateInstance(moved, { transform: multiplyMat4(way, model.instance(moved).transform) })
      }
    }
    return seatHouse(model, id) !== null
  })
}

/** What grows and stands outside belongs to the nearest house. */
function ownersOfThings(model: Model): { thing: string; house: string | undefined }[] {
  const houses = houseInstancesIn(model).flatMap((id) => {
    const program = readHouseProgram(model, id)
    const corners = program ? houseCorners(program, model.instance(id).transform) : []
    return program ? [{ id, ring: corners.map(({ x, y }): PlanPoint => [x, y]) }] : []
  })
  return [...model.root.instances.values()].flatMap(({ id, definitionId, transform }) => {
    const type = definitionTypeOf(model, definitionId)
    const bounds = definitionBounds(model, definitionId, transform)
    if (!bounds || !(type === 'free-object' || isGardenType(type))) return []
    const [x, y] = rectCenter(planRect(bounds))
    const [nearest] = houses
      .map(({ id: house, ring }) => ({ house, distance: distanceOutsidePolygon(x, y, ring) }))
      .sort((a, b) => a.distance - b.distance)
    return [{ thing: id, house: nearest?.house }]
  })
}

/** A house that has to move leaves the others room; where there is none, it stays where it is. */
function findPlace(model: Model, houseId: string, program: HouseProgram): HouseProgram['origin'] {
  const { transform } = model.instance(houseId)
  const turn = turnOf(transform)
  const { origin } = placeHouseOnParcel(model, program, { turn })
  if (origin[0] === program.origin[0] && origin[1] === program.origin[1]) return origin
  const others = houseInstancesIn(model)
    .filter((id) => id !== houseId)
    .flatMap((id) => {
      const other = readHouseProgram(model, id)
      return other ? [houseCorners(other, model.instance(id).transform)] : []
    })
  const [x, y] = placeHouseOnParcel(model, program, {
    turn,
    obstacles: others.map((corners) => corners.map(({ x, y }): [number, number] => [x, y])),
  }).origin
  const way = translationXYZ(x - program.origin[0], y - program.origin[1])
  const corners = houseCorners(program, multiplyMat4(way, transform))
  return others.some((other) => ringsOverlap(corners, other)) ? program.origin : [x, y]
}

/** The rectangle goes around terrace and pool too; its corners are points of the model. */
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
