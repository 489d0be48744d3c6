import type { PlanRing } from '../../site/scene/records'
import type { SightLine, VegetationLevel } from '../landscape/records'
import type { Presentation } from '../Presentation'

/** Makes the ground, street, garden and plants around the houses. */
export function buildGarden(_presentation: Presentation, _level: VegetationLevel) {}

/** What the camera shots look along, kept free of trees. */
export function shotSightLines(_presentation: Presentation): {
  views: SightLine[]
  orbit: { center: [x: number, y: number]; radius: number } | null
} {
  return { views: [], orbit: null }
}

/** Plans of the other low things of the model. */
export function otherObstacles(_presentation: Presentation): PlanRing[] {
  return []
}
