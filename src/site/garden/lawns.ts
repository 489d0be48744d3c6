import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import { isInsideRing } from '../../geometry/polygon'
import type { Model } from '../../model/document/model'
import { readPartMetaOf, writePartMeta } from '../../model/document/partMeta'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import type { PlanRing } from '../scene/records'
import { isUnmoved } from './build/groundHoles'
import { layLawn } from './build/lawn'
import { type PlanLine, roundPointsMm, toCounterClockwise } from './planGeometry'
import type { GardenRecord, GardenSite } from './records'
import { analyzeGardenSite } from './site'

type LawnRecord = Extract<GardenRecord, { type: 'garden-lawn' }>

/** The pools that lie wholly in a lawn. */
export function holesInLawn({ lawnHoles }: GardenSite, outer: PlanLine): PlanRing[] {
  const holes: PlanRing[] = []
  for (const hole of lawnHoles) {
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

/** The lawns under a new house open for its pool, and close where the house before it had one. */
export function openLawnsForHouse(model: Model, houseId: string): void {
  const site = analyzeGardenSite(model, [houseId])
  for (const { definitionId, transform } of model.root.instances.values()) {
    const lawn = readPartMetaOf(model, definitionId) as LawnRecord | null
    if (lawn?.type !== 'garden-lawn' || !isUnmoved(transform)) continue
    if (!site.house?.footprint.some((ring) => planPolygonsOverlap(ring, lawn.outer))) continue
    const holes = holesInLawn(site, lawn.outer)
    drawLawn(model, definitionId, lawn.outer, holes, site.zAt)
    writePartMeta(model, definitionId, { ...lawn, holes: holes.map(roundPointsMm) })
  }
}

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
