import { drawnLevels } from './convert/toProgram'
import { isLivedIn } from './rooms'
import type { Sketch, SketchRoom } from './types'

/** Rooms of which nothing is left once the stairs are cut out of them. */
export function lostRooms(sketch: Sketch): SketchRoom[] {
  const kept = new Set(drawnLevels(sketch).flatMap((level) => level.map(({ source }) => source)))
  return sketch.rooms.filter((room) => isLivedIn(room) && !kept.has(room))
}
