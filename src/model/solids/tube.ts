/**
 * Tubes along a line, as the whole content of a mesh. A house has hundreds of pipes and cables: packed,
 * they take a small part of the time that writing them piece by piece would.
 */
import {
  AXIS_X,
  AXIS_Z,
  addVec3,
  crossVec3,
  lengthVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../../geometry/vec3'
import { emptyPackedMesh, type PackedMesh, SOFT_FLAG } from '../mesh/packedMesh'

/**
 * One closed prism per segment, overlapping its neighbours at the joints. Every edge is soft. Segments
 * without length are left out.
 */
export function packTube(points: readonly Vec3[], diameter: number, sides: number): PackedMesh {
  const packed = emptyPackedMesh()
  const radius = diameter / 2
  for (let i = 0; i + 1 < points.length; i++) {
    const from = points[i]!
    const to = points[i + 1]!
    const along = normalizeVec3(subVec3(to, from))
    if (lengthVec3(along) < 0.5) continue
    const start = i === 0 ? from : subVec3(from, scaleVec3(along, radius))
    const end = i + 2 === points.length ? to : addVec3(to, scaleVec3(along, radius))
    addPrism(packed, { start, end, along }, radius, sides)
  }
  return packed
}

/** The flats lie at the radius, so its corners lie further out. */
function addPrism(
  { points, edges, loops, materials }: PackedMesh,
  { start, end, along }: { start: Vec3; end: Vec3; along: Vec3 },
  radius: number,
  sides: number,
): void {
  const first = points.length / 3
  const across = Math.abs(along.z) > 0.9 ? AXIS_X : normalizeVec3(crossVec3(along, AXIS_Z))
  const third = crossVec3(along, across)
  const step = (2 * Math.PI) / sides
  const reach = radius / Math.cos(step / 2)
  for (const centre of [start, end]) {
    for (let k = 0; k < sides; k++) {
      const c = reach * Math.cos((k + 0.5) * step)
      const s = reach * Math.sin((k + 0.5) * step)
      points.push(
        centre.x + across.x * c + third.x * s,
        centre.y + across.y * c + third.y * s,
        centre.z + across.z * c + third.z * s,
      )
    }
  }
  const caps: [number[], number[]] = [[], []]
  for (let k = 0; k < sides; k++) {
    const next = (k + 1) % sides
    const [a, b, c, d] = [first + k, first + next, first + sides + next, first + sides + k]
    edges.push(a, b, SOFT_FLAG, d, c, SOFT_FLAG, a, d, SOFT_FLAG)
    loops.push(1, 4, a, b, c, d)
    materials.push(null, null)
    caps[0].unshift(a)
    caps[1].push(d)
  }
  for (const cap of caps) {
    loops.push(1, sides, ...cap)
    materials.push(null, null)
  }
}
