import { rectPolygon } from '../../geometry/plan/planPolygons'
import { definitionTypeOf } from '../../model/document/partMeta'
import type { PlanRing } from '../../site/scene/records'
import { findTerrain } from '../../site/terrain/lookup'
import { GARDEN_TYPES } from '../foliage/gardenScan'
import type { Presentation } from '../Presentation'
import { PRESENTATION_HIDDEN_TYPES } from './swap'

const OVERHEAD = 2.5 // metres above the ground: one can walk and plant below

/** Plans of what stands on the ground beside the houses and the garden, such as a shed. */
export function otherObstacles({ editor: { model, renderer }, info }: Presentation): PlanRing[] {
  if (!info) return []
  const known = new Set([...info.houses.map(({ instId }) => instId), findTerrain(model)?.inst.id])
  return [...model.root.instances.values()].flatMap(({ id, definitionId }) => {
    const counts = !known.has(id) && isBuilt(definitionTypeOf(model, definitionId))
    const bounds = counts ? renderer.instanceBounds([id]) : null // none while hidden
    if (!bounds || bounds.min.z > info.ground + OVERHEAD) return []
    return [rectPolygon([bounds.min.x, bounds.min.y, bounds.max.x, bounds.max.y])]
  })
}

/** Neither lawn nor garden, nor what photographs leave out. */
export const isBuilt = (type: string | null) =>
  type !== 'ground' && !GARDEN_TYPES.has(type ?? '') && !PRESENTATION_HIDDEN_TYPES.has(type)
