/**
 * What people put into a house and around it, when the house is built anew: it goes with its room, and what stood on a
 * terrace or on the ground stands on what is there afterwards.
 *
 * Runs in the caller's transaction.
 */
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { housePlace, readHouseProgram } from '../../arch/house/readHouse'
import type { Loss } from '../../arch/rebuild/carryOver'
import { findSpot, type Spot, wayToSpot } from '../../arch/rebuild/withRooms'
import { IDENTITY_MAT4, invertMat4, type Mat4, multiplyMat4, translationXYZ } from '../../geometry/mat4'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { isInsideRing } from '../../geometry/polygon'
import { SAME_PLACE } from '../../geometry/tolerances'
import { deleteInstance, setElevation } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import type { Instance } from '../../model/document/records'
import { readGardenRecord } from '../garden/elements'
import { moveWithGround } from '../garden/ownGround'
import { offsetRing } from '../garden/planGeometry'
import { analyzeGardenSite, withoutGardenSteps } from '../garden/site'
import { isAreaFree, isInsideParcelBy } from '../garden/siteQueries'
import { surfaceAt } from '../objects/surfaceAt'
import { describeHouse } from '../scene/describeHouse'
import { holdsDrawnWalls } from '../scene/drawnHouses'
import type { PlanRing } from '../scene/records'
import { distanceOutsidePolygon } from '../scene/ringDistance'

export interface Belongings {
  from: Mat4 // of the house that was there
  inside: { instance: Instance; spot: Spot }[] // and on its walls
  outside: { instance: Instance; above: number }[] // what they stand on
  beside: { instance: Instance; ring: PlanRing }[] // terraces and beds at its walls
}

const AT_WALL = 0.5
const TOUCHING = 0.06
const INSIDE = 0.3 // the plot

const LOOSE = new Set([null, 'free-object', 'fixture', 'equipment', 'import', 'box', 'cylinder'])

/** To be called while the house stands there. */
export function readBelongings(model: Model, houseId: string): Belongings {
  const from = housePlace(model, houseId)
  const belongings: Belongings = { from, inside: [], outside: [], beside: [] }
  const program = readHouseProgram(model, houseId)
  if (!program) return belongings
  const layout = layoutHouse(program)
  const toHouse = invertMat4(from) ?? IDENTITY_MAT4
  const walls = describeHouse(model, houseId)?.footprint ?? []
  for (const instance of model.root.instances.values()) {
    const { id, definitionId, transform } = instance
    const record = readGardenRecord(model, instance)
    if (record?.type === 'garden-terrace' || record?.type === 'garden-bed') {
      const ring = record.outline
      const isAtWall = ring.some((p) => walls.some((wall) => distanceOutsidePolygon(...p, wall) < AT_WALL))
      if (isAtWall) belongings.beside.push({ instance, ring })
    }
    if (!LOOSE.has(definitionTypeOf(model, definitionId)) || holdsDrawnWalls(model, instance)) continue
    const box = definitionBounds(model, definitionId, multiplyMat4(toHouse, transform))
    const spot = box && findSpot(layout, box)
    if (spot) belongings.inside.push({ instance, spot })
    else if (box) belongings.outside.push({ instance, above: transform[14] - surfaceUnder(model, id) })
  }
  return belongings
}

/** It needs none of its own, and neither does the one that takes its place. */
export const hasTerraceBeside = (model: Model, houseId: string): boolean =>
  readBelongings(model, houseId).beside.some(({ instance }) =>
    readGardenRecord(model, instance, 'garden-terrace'),
  )

/** To be called when the new house stands on its ground. Gives what was lost with its room. */
export function takeIntoRooms(model: Model, houseId: string, { from, inside }: Belongings): Loss[] {
  const layout = layoutHouse(readHouseProgram(model, houseId)!)
  const [toOld, toModel] = [invertMat4(from) ?? IDENTITY_MAT4, housePlace(model, houseId)]
  return inside.flatMap(({ instance: { id, name, transform }, spot }): Loss[] => {
    const way = wayToSpot(spot, layout)
    if (way) {
      const there = multiplyMat4(multiplyMat4(toModel, way), multiplyMat4(toOld, transform))
      model.updateInstance(id, { transform: there })
      return []
    }
    deleteInstance(model, id)
    return [{ what: 'part', name }]
  })
}

/** Where the house stands some metres aside now. What has no room there stays for the garden to make way. */
export function moveAlong(model: Model, { beside, outside }: Belongings, [dx, dy]: PlanPoint) {
  const thingsOn = (ring: PlanRing) =>
    outside.filter(({ instance: { transform } }) => isInsideRing(transform[12], transform[13], ring))
  const moving = beside.flatMap(({ instance, ring }) => [
    instance,
    ...thingsOn(ring).map((thing) => thing.instance),
  ])
  const way = translationXYZ(dx, dy)
  for (const { id } of moving) model.updateInstance(id, { hidden: true }) // none is in the way of the others
  const site = withoutGardenSteps(analyzeGardenSite(model))
  for (const { id, hidden } of moving) model.updateInstance(id, { hidden })
  for (const { instance, ring } of beside) {
    const there = ring.map(([x, y]): PlanPoint => [x + dx, y + dy])
    if (!isInsideParcelBy(site, there, INSIDE) || !isAreaFree(site, offsetRing(there, -TOUCHING), 0)) continue
    moveWithGround(model, instance.id, multiplyMat4(way, instance.transform))
    for (const thing of thingsOn(ring)) {
      const { id, transform } = thing.instance
      thing.instance = model.updateInstance(id, { transform: multiplyMat4(way, transform) })
    }
  }
}

/** To be called when the garden has made way: what was moved there stands already. */
export function standOnGround(model: Model, { outside }: Belongings) {
  for (const { instance, above } of outside) {
    const now = model.root.instances.get(instance.id)
    const hasMoved = [12, 13].some(
      (axis) => now && Math.abs(now.transform[axis]! - instance.transform[axis]!) > SAME_PLACE,
    )
    if (now && !hasMoved) setElevation(model, now.id, surfaceUnder(model, now.id) + above)
  }
}

function surfaceUnder(model: Model, id: string): number {
  const { transform } = model.instance(id)
  return surfaceAt(model, transform[12], transform[13], { except: [id] })
}
