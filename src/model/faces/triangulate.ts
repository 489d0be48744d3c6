/** Triangles of planar faces with holes, for the views, the exporters and the search for a point inside. */
import type { PlaneBasis } from '../../geometry/plane'
import { holeStarts, triangulateFlat } from '../../geometry/triangulate'
import { AXIS_X, AXIS_Y, AXIS_Z, type Vec3 } from '../../geometry/vec3'
import type { Mesh } from '../mesh/mesh'
import type { FaceRecord } from '../mesh/records'

interface FaceTriangulation {
  vertexIds: string[] // the outer loop, then each hole
  positions: Vec3[]
  indices: number[] // three a triangle, counter-clockwise seen from the front of the face
}

/** Throws when the face names a vertex that the mesh doesn't have, or none at all. */
export function triangulateFace(mesh: Mesh, face: string | FaceRecord): FaceTriangulation {
  const { outer, holes, normal } = typeof face === 'string' ? mesh.face(face) : face
  if (outer.length === 0) throw new Error('Face sans contour')
  const vertexIds = holes.length === 0 ? outer.slice() : outer.concat(...holes)
  const positions = vertexIds.map((id) => mesh.pos(id))
  return { vertexIds, positions, indices: triangulateLoops(positions, holeStarts(outer, holes), normal) }
}

/** `positions` are those of the outer loop, then of the holes, which begin at `holes`. */
export function triangulateLoops(positions: readonly Vec3[], holes: number[], normal: Vec3): number[] {
  const { u, v } = flatAxes(normal)
  const flat: number[] = new Array(2 * positions.length)
  for (let i = 0; i < positions.length; i++) {
    const p = positions[i]!
    flat[2 * i] = p.x * u.x + p.y * u.y + p.z * u.z
    flat[2 * i + 1] = p.x * v.x + p.y * v.y + p.z * v.z
  }
  return triangulateFlat(flat, holes)
}

/**
 * The two axes of the coordinate plane in which the face's projection is largest, in the order that keeps the
 * winding of loops. They serve as well as the face's own axes, and cost nothing to find.
 */
function flatAxes({ x, y, z }: Vec3): PlaneBasis {
  if (Math.abs(z) >= Math.abs(x) && Math.abs(z) >= Math.abs(y)) return z >= 0 ? SEEN.fromTop : SEEN.fromBelow
  if (Math.abs(x) >= Math.abs(y)) return x >= 0 ? SEEN.fromEast : SEEN.fromWest
  return y >= 0 ? SEEN.fromNorth : SEEN.fromSouth
}

const SEEN = {
  fromTop: { u: AXIS_X, v: AXIS_Y },
  fromBelow: { u: AXIS_Y, v: AXIS_X },
  fromEast: { u: AXIS_Y, v: AXIS_Z },
  fromWest: { u: AXIS_Z, v: AXIS_Y },
  fromNorth: { u: AXIS_Z, v: AXIS_X },
  fromSouth: { u: AXIS_X, v: AXIS_Z },
} satisfies Record<string, PlaneBasis>
