import { round4 } from '../../../geometry/plan/planGrid'
import { isLivedIn } from '../program/planRooms'
import type { HouseLayout } from '../records'
import { stairVoids } from './levels'

/** Floor one can live on: without garages and without the void over a staircase. */
export function habitableArea(layout: Pick<HouseLayout, 'levels'>): number {
  const rooms = layout.levels.flatMap((level) => {
    const voids = stairVoids(level)
    return level.rooms.filter((room) => isLivedIn(room) && !voids.has(room.index))
  })
  return round4(rooms.reduce((sum, { area }) => sum + area, 0))
}
