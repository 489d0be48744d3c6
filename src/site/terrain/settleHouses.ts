/** Houses that stood in the model before it had this terrain: they get a place on the plot, and the ground under them. */
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import { allHousesIn, houseInstancesIn, readHouseProgram } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { type Mat4, multiplyMat4, rotationMat4, transformPoint, translationXYZ } from '../../geometry/mat4'
import { lengthXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { rectCenter } from '../../geometry/plan/rects'
import { AXIS_Z, type Vec2, vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import { ringsOverlap } from '../engine/rings'
import { isGardenType } from '../garden/elements'
import { isLoose } from '../objects/standing'
import { rectCorners } from '../platform/rects'
import { distanceOutsidePolygon } from '../scene/ringDistance'
import { planRect } from '../scene/worldPoints'
import { findHousePlace } from './placeHouse'
import type { HousePlace } from './plotSearch'
import { type SeatResult, seatHouse } from './seating'
import { turnOf } from './turnedHouse'

/** Runs in the caller's transaction. Tells how those stand that are now on the terrain, by their ids. */
export function settleHouses(
  model: Model,
  { staysPut, main }: { staysPut: boolean; main: string | undefined }, // the main house has its place already
): Map<string, SeatResult> {
  const owners = staysPut ? [] : ownersOfThings(model)
  const seats = new Map<string, SeatResult>()
  for (const id of staysPut ? allHousesIn(model) : houseInstancesIn(model)) {
    const program = readHouseProgram(model, id)
    if (!program) continue
    for (const lawn of lawnsOfHouse(model, id)) model.updateInstance(lawn, { hidden: true })
    const way = staysPut || id === main ? null : wayOntoPlot(model, id, program)
    const things = owners.flatMap(({ thing, house }) => (house === id ? [thing] : []))
    for (const moved of way ? [id, ...things] : []) {
      model.updateInstance(moved, { transform: multiplyMat4(way!, model.instance(moved).transform) })
    }
    const seat = seatHouse(model, id)
    if (seat) seats.set(id, seat)
  }
  return seats
}

/** What grows, and what was put there, belongs to the nearest house. */
function ownersOfThings(model: Model): { thing: string; house: string | undefined }[] {
  const houses = houseInstancesIn(model).flatMap((id) => {
    const program = readHouseProgram(model, id)
    const corners = program ? houseCorners(program, model.instance(id).transform) : []
    return program ? [{ id, ring: corners.map(({ x, y }): PlanPoint => [x, y]) }] : []
  })
  return [...model.root.instances.values()].flatMap((instance) => {
    const { id, definitionId, transform } = instance
    const isOwned = isLoose(model, instance) || isGardenType(definitionTypeOf(model, definitionId))
    const bounds = isOwned ? definitionBounds(model, definitionId, transform) : null
    if (!bounds) return []
    const [x, y] = rectCenter(planRect(bounds))
    const [nearest] = houses
      .map(({ id: house, ring }) => ({ house, distance: distanceOutsidePolygon(x, y, ring) }))
      .sort((a, b) => a.distance - b.distance)
    return [{ thing: id, house: nearest?.house }]
  })
}

/** A house that has to move leaves the others room; null where it stays, also for want of such a place. */
function wayOntoPlot(model: Model, houseId: string, program: HouseProgram): Mat4 | null {
  const { transform } = model.instance(houseId)
  const turn = turnOf(transform)
  const wayTo = (place: HousePlace | null) => {
    const [x, y] = program.origin
    return place && (place.turn !== turn || lengthXy(subXy(place.origin, program.origin)) > 0)
      ? multiplyMat4(
          translationXYZ(place.origin[0] - x, place.origin[1] - y),
          rotationMat4(AXIS_Z, place.turn - turn, vec3(x, y)),
        )
      : null
  }
  if (!wayTo(findHousePlace(model, program, { turn }))) return null
  const others = houseInstancesIn(model).flatMap((id) => {
    const other = id === houseId ? null : readHouseProgram(model, id)
    return other ? [houseCorners(other, model.instance(id).transform)] : []
  })
  const obstacles = others.map((corners) => corners.map(({ x, y }): PlanPoint => [x, y]))
  const way = wayTo(findHousePlace(model, program, { obstacles })) // as for a new one
  const corners = way && houseCorners(program, multiplyMat4(way, transform))
  return corners && others.some((other) => ringsOverlap(corners, other)) ? null : way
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
