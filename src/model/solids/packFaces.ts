/**
 * Faces given by the places of their corners, as the whole content of a mesh. Grounds and towns have tens of
 * thousands: packed, they take a small part of the time that writing them face by face would.
 */
import { POINT_TOLERANCE } from '../../geometry/tolerances'
import { distanceVec3, type Vec3 } from '../../geometry/vec3'
import { emptyPackedMesh, type PackedMesh, SOFT_FLAG } from '../mesh/packedMesh'

export interface IndexedFace {
  loop: readonly number[] // counter-clockwise seen from outside
  soft?: readonly boolean[] // per edge, from its corner to the next; the first face of an edge decides
  material: string | null
  back?: string
}

/** Points must lie apart, and no loop may pass one twice. */
export function packFaces(points: readonly Vec3[], faces: readonly IndexedFace[]): PackedMesh {
  const packed = emptyPackedMesh()
  for (const { x, y, z } of points) packed.points.push(x, y, z)
  const known = new Set<number>()
  for (const { loop, soft, material, back = null } of faces) {
    packed.loops.push(1, loop.length, ...loop)
    packed.materials.push(material, back)
    loop.forEach((a, k) => {
      const b = loop[(k + 1) % loop.length]!
      const key = Math.min(a, b) * points.length + Math.max(a, b)
      if (known.has(key)) return
      known.add(key)
      packed.edges.push(a, b, soft?.[k] ? SOFT_FLAG : 0)
    })
  }
  return packed
}

/** Lines without faces, all edges hard. A line that ends on its first point is closed. */
export function packLines(lines: readonly (readonly Vec3[])[]): PackedMesh {
  const packed = emptyPackedMesh()
  for (const line of lines) {
    const first = packed.points.length / 3
    const isClosed = line.length > 3 && distanceVec3(line[0]!, line.at(-1)!) < POINT_TOLERANCE
    const corners = isClosed ? line.slice(0, -1) : line
    corners.forEach(({ x, y, z }, k) => {
      packed.points.push(x, y, z)
      if (k > 0) packed.edges.push(first + k - 1, first + k, 0)
    })
    if (isClosed) packed.edges.push(first + corners.length - 1, first, 0)
  }
  return packed
}
