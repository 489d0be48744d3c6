import { round4 } from '../../../geometry/plan/planGrid'
import { HABITABLE_USAGES } from '../catalogue/usages'
import type { HouseLayout } from '../records'
import { stairVoids } from './levels'

/** Floor one can live on: without garages and without the void over a staircase. */
export function habitableArea(layout: Pick<HouseLayout, 'levels'>): number {
  let area = 0
  for (const level of layout.levels) {
    const voids = stairVoids(level)
    for (const room of level.rooms) {
      if (HABITABLE_USAGES.has(room.usage) && !voids.has(room.index)) area += room.area
    }
  }
  return round4(area)
}
