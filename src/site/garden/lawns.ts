import type { Model } from '../../model/document/model'
import { readPartMetaOf, writePartMeta } from '../../model/document/partMeta'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import type { PlanRing } from '../scene/records'
import { isUnmoved } from './build/groundHoles'
import { layLawn } from './build/lawn'
import {
  isInPlanPolygon,
  type PlanLine,
  planPolygonsOverlap,
  roundPointsMm,
  toCounterClockwise,
} from './planGeometry'
import type { GardenRecord, GardenSite } from './records'
import { analyzeGardenSite } from './site'

type LawnRecord = Extract<GardenRecord, { type: 'garden-lawn' }>

/** The pools that lie wholly in a lawn. */
export function holesInLawn({ lawnHoles }: GardenSite, outer: PlanLine): PlanRing[] {
  const holes: PlanRing[] = []
  for (const hole of lawnHoles) {
    const isInside = hole.every(([x, y]) => isInPlanPolygon(x, y, outer))
    if (isInside && !holes.some((taken) => planPolygonsOverlap(taken, hole)))
      holes.push(toCounterClockwise(hole))
  }
  return holes
}

/** The lawns under a new house open for its pool, and close where the house before it had one. */
export function openLawnsForHouse(model: Model, houseId: string): void {
  const site = analyzeGardenSite(model, [houseId])
  for (const { definitionId, transform } of model.root.instances.values()) {
    const lawn = readPartMetaOf(model, definitionId) as LawnRecord | null
    if (lawn?.type !== 'garden-lawn' || !isUnmoved(transform)) continue
    if (!site.house?.footprint.some((ring) => planPolygonsOverlap(ring, lawn.outer))) continue
    const holes = holesInLawn(site, lawn.outer)
    const { mesh } = model.def(definitionId)
    mesh.clear()
    layLawn(model, new SolidBuilder(mesh), lawn.outer, holes, site.zAt)
    writePartMeta(model, definitionId, { ...lawn, holes: holes.map(roundPointsMm) })
  }
}
