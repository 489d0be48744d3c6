import { round4 } from '../../../geometry/plan/planGrid'
import type { HouseLayout } from '../records'

/** Floor one can live on: without garages and without the void over a staircase. */
export function habitableArea(layout: Pick<HouseLayout, 'levels'>): number {
  let area = 0
  for (const level of layout.levels) {
    for (const room of level.rooms) {
      const isVoid = level.stairsDown.some((stair) => stair.upper === room.index)
      if (room.usage !== 'garage' && !isVoid) area += room.area
    }
  }
  return round4(area)
}
