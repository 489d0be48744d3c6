import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import { isInsideRing } from '../../geometry/polygon'
import type { Model } from '../../model/document/model'
import { readPartMetaOf, writePartMeta } from '../../model/document/partMeta'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import type { PlanRing } from '../scene/records'
import { ringToWorld } from '../scene/worldPoints'
import { cutHoleInFlatGround, isUnmoved } from './build/groundHoles'
import { layLawn } from './build/lawn'
import type { PoolRings } from './build/pool'
import { type PlanLine, roundPointsMm, toCounterClockwise } from './planGeometry'
import type { GardenRecord, GardenSite } from './records'
import { analyzeGardenSite } from './site'

type LawnRecord = Extract<GardenRecord, { type: 'garden-lawn' }>
type PoolRecord = Extract<GardenRecord, { type: 'garden-pool' }>

/** The rings of a pool sunk into the garden; null for all else, hot tubs too. */
export function gardenPoolRings(model: Model, instanceId: string): PoolRings | null {
  const instance = model.root.instances.get(instanceId)
  if (!instance) return null
  const record = readPartMetaOf(model, instance.definitionId) as PoolRecord | null
  if (record?.type !== 'garden-pool' || record.spa) return null
  const { transform } = instance
  return { basin: ringToWorld(transform, record.basin), outer: ringToWorld(transform, record.outer) }
}

/** The pools and the rooms drawn by hand that lie wholly in a lawn. */
export function holesInLawn({ lawnHoles, rooms }: GardenSite, outer: PlanLine): PlanRing[] {
  const holes: PlanRing[] = []
  for (const hole of [...lawnHoles, ...rooms]) {
    const isInside = hole.every(([x, y]) => isInsideRing(x, y, outer))
    if (isInside && !holes.some((taken) => planPolygonsOverlap(taken, hole)))
      holes.push(toCounterClockwise(hole))
  }
  return holes
}

/** Lays the lawns that were opened within `ring` anew, without that hole. */
export function relayLawns(model: Model, ring: PlanLine): void {
  const { zAt } = analyzeGardenSite(model)
  const isWithin = (hole: PlanLine) => hole.every(([x, y]) => isInsideRing(x, y, ring))
  for (const { definitionId, transform } of model.root.instances.values()) {
    const lawn = readPartMetaOf(model, definitionId) as LawnRecord | null
    if (lawn?.type !== 'garden-lawn' || !isUnmoved(transform) || !lawn.holes.some(isWithin)) continue
    const holes = lawn.holes.filter((hole) => !isWithin(hole))
    writePartMeta(model, definitionId, { ...lawn, holes })
    if (zAt) drawLawn(model, definitionId, lawn.outer, holes, zAt)
  }
}

/** Opens the lawns for what lies in them now, and closes them where something has gone. */
export function openLawns(model: Model): void {
  const site = analyzeGardenSite(model)
  for (const { definitionId, transform } of model.root.instances.values()) {
    const lawn = readPartMetaOf(model, definitionId) as LawnRecord | null
    if (lawn?.type !== 'garden-lawn' || !isUnmoved(transform)) continue
    const holes = holesInLawn(site, lawn.outer).map(roundPointsMm)
    if (sameRings(holes, lawn.holes)) continue
    drawLawn(model, definitionId, lawn.outer, holes, site.zAt)
    writePartMeta(model, definitionId, { ...lawn, holes })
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

function drawLawn(
  model: Model,
  definitionId: string,
  outer: PlanLine,
  holes: readonly PlanLine[],
  zAt: GardenSite['zAt'],
) {
  const { mesh } = model.def(definitionId)
  mesh.clear()
  layLawn(model, new SolidBuilder(mesh), outer, holes, zAt)
}
