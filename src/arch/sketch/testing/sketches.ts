/** Short ways to write sketches in tests. */
import { newSketch } from '../edits'
import type { Sketch, SketchRoom } from '../types'

let count = 0

/** A bedroom of 4 × 4 m on the ground floor, but for the fields given. */
export function room(fields: Partial<SketchRoom>): SketchRoom {
  return { id: `room${++count}`, name: '', usage: 'bedroom', level: 0, rects: [[0, 0, 4, 4]], ...fields }
}

export function sketchOf(rooms: readonly SketchRoom[], fields: Partial<Sketch> = {}): Sketch {
  return { ...newSketch(), ...fields, rooms }
}
