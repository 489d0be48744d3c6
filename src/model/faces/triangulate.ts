/**
 * Triangles of planar faces with holes, for the views, the exporters and the search for a point inside.
 *
 * Nearly all faces of a house have three or four corners. Those are cut up here; the rest goes to the
 * general triangulator.
 */
import earcut from 'earcut'
import type { PlaneBasis } from '../../geometry/plane'
import { AXIS_X, AXIS_Y, AXIS_Z, type Vec2, type Vec3 } from '../../geometry/vec3'
import type { Mesh } from '../mesh/mesh'
import type { FaceRecord } from '../mesh/records'

export interface FaceTriangulation {
  vertexIds: string[] // the outer loop, then each hole
  positions: Vec3[]
  indices: number[] // three a triangle, counter-clockwise seen from the front of the face
}

/** Throws when the face names a vertex that the mesh doesn't have, or none at all. */
export function triangulateFace(mesh: Mesh, face: string | FaceRecord): FaceTriangulation {
  const { outer, holes, normal } = typeof face === 'string' ? mesh.face(face) : face
  if (outer.length === 0) throw new Error('Face sans contour')
  const vertexIds = holes.length === 0 ? outer.slice() : outer.concat(...holes)
  const { u, v } = flatAxes(normal)
  const positions: Vec3[] = new Array(vertexIds.length)
  const flat: number[] = new Array(2 * vertexIds.length)
  for (let i = 0; i < vertexIds.length; i++) {
    const p = mesh.pos(vertexIds[i]!)
    positions[i] = p
    flat[2 * i] = p.x * u.x + p.y * u.y + p.z * u.z
    flat[2 * i + 1] = p.x * v.x + p.y * v.y + p.z * v.z
  }
  return { vertexIds, positions, indices: triangulateFlat(flat, holeStarts(outer, holes)) }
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

/** Index triples into the outer loop followed by the holes, each triangle counter-clockwise. */
export function triangulatePolygon2d(
  outer: readonly Vec2[],
  holes: readonly (readonly Vec2[])[] = [],
): number[] {
  const flat = [outer, ...holes].flat().flatMap(({ x, y }) => [x, y])
  return triangulateFlat(flat, holeStarts(outer, holes))
}

function holeStarts(outer: readonly unknown[], holes: readonly (readonly unknown[])[]): number[] {
  let next = outer.length
  return holes.map((hole) => {
    const start = next
    next += hole.length
    return start
  })
}

/** `flat` holds the coordinates of the points as x, y, x, y… */
function triangulateFlat(flat: number[], holes: number[]): number[] {
  if (holes.length === 0) {
    if (flat.length === 6) return triangle(flat)
    if (flat.length === 8) {
      const quad = convexQuad(flat)
      if (quad) return quad
    }
  }
  const indices = earcut(flat, holes)
  for (let i = 0; i < indices.length; i += 3) {
    const b = indices[i + 1]!
    const c = indices[i + 2]!
    if (turn(flat, indices[i]!, b, c) >= 0) continue
    indices[i + 1] = c
    indices[i + 2] = b
  }
  return indices
}

function triangle(flat: number[]): number[] {
  const area = turn(flat, 0, 1, 2)
  return area > 0 ? [0, 1, 2] : area < 0 ? [0, 2, 1] : []
}

/** Null unless all four corners turn the same way. */
function convexQuad(flat: number[]): number[] | null {
  const a = turn(flat, 3, 0, 1)
  const b = turn(flat, 0, 1, 2)
  const c = turn(flat, 1, 2, 3)
  const d = turn(flat, 2, 3, 0)
  if (a > 0 && b > 0 && c > 0 && d > 0) return [0, 1, 2, 0, 2, 3]
  if (a < 0 && b < 0 && c < 0 && d < 0) return [0, 2, 1, 0, 3, 2]
  return null
}

/** Twice the signed area of a triangle, positive when it runs counter-clockwise. */
function turn(flat: number[], a: number, b: number, c: number): number {
  const x = flat[2 * a]!
  const y = flat[2 * a + 1]!
  return (flat[2 * b]! - x) * (flat[2 * c + 1]! - y) - (flat[2 * b + 1]! - y) * (flat[2 * c]! - x)
}
