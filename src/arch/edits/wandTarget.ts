/** An element of the model that the user picked with the wand: the next request is about it. */
import type { Vec3 } from '../../geometry/vec3'

export interface WandTarget {
  kind: 'wall' | 'opening' | 'roof' | 'room' | 'face' | 'house' | 'group'
  path: readonly string[] // instances from the root to the element; empty for a loose face of the root
  faceId: string | null // of roofs and faces
  local: Vec3 | null // the picked point, in the frame of the last instance
  side: 'front' | 'back' | 'edge' | null // of walls and openings
  opening: OpeningRect | null // found again in the wall by its place, since no index outlives a change
  label: string
  short: string
  where?: string // of walls and openings: façade, name and side of the wall
}

/** In the frame of its wall. */
export interface OpeningRect {
  x0: number
  x1: number
  z0: number
  z1: number
}
