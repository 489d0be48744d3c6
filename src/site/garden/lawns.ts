import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import type { Model } from '../../model/document/model'
import { writePartMeta } from '../../model/document/partMeta'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import type { PlanRing } from '../scene/records'
import { cutHoleInFlatGround, holeWithin, isUnmoved } from './build/groundHoles'
import { layLawn } from './build/lawn'
import type { PoolRings } from './build/pool'
import { readGardenRecord } from './elements'
import { type PlanLine, roundPointsMm, toCounterClockwise } from './planGeometry'
import type { GardenSite } from './records'
import { analyzeGardenSite } from './site'

/** The rings of a pool sunk into the garden; null for all else, hot tubs too. */
export function gardenPoolRings(model: Model, instanceId: string): PoolRings | null {
  const instance = model.root.instances.get(instanceId)
  const pool = instance && readGardenRecord(model, instance, 'garden-pool')
  return pool && !pool.spa ? pool : null
}

/** For the pools and the rooms drawn by hand that lie in a lawn. */
export function holesInLawn({ lawnHoles, rooms }: GardenSite, outer: PlanLine): PlanRing[] {
  const holes: PlanRing[] = []
  for (const thing of [...lawnHoles, ...rooms]) {
    const hole = holeWithin(thing, outer)
    if (hole && !holes.some((taken) => planPolygonsOverlap(taken, hole))) holes.push(toCounterClockwise(hole))
  }
  return holes
}

/** Opens the lawns for what lies in them now, and closes them where something has gone. */
export function openLawns(model: Model): void {
  const site = analyzeGardenSite(model)
  for (const instance of model.root.instances.values()) {
    const lawn = readGardenRecord(model, instance, 'garden-lawn')
    if (!lawn || !isUnmoved(instance.transform)) continue
    const holes = holesInLawn(site, lawn.outer).map(roundPointsMm)
    if (sameRings(holes, lawn.holes)) continue
    const { id, mesh } = model.def(instance.definitionId)
    mesh.clear()
    layLawn(model, new SolidBuilder(mesh), lawn.outer, holes, site.zAt)
    writePartMeta(model, id, { ...lawn, holes })
  }
  if (!site.zAt) openHouseLawns(site)
}

/** The lawns that came with houses. Where the decks of two pools meet, a hole for the water alone still fits. */
function openHouseLawns({ model, lawnHoles }: GardenSite) {
  const basins = [...model.root.instances.keys()].flatMap((id) => {
    const pool = gardenPoolRings(model, id)
    return pool ? [pool.basin] : []
  })
  for (const hole of [...lawnHoles, ...basins]) cutHoleInFlatGround(model, hole)
}

const sameRings = (a: readonly PlanRing[], b: readonly PlanRing[]) =>
  String(a.map(String).sort()) === String(b.map(String).sort())
