/** From the units and axes of a file to metres with Z up. */
import { type Mat4, scaleMat4, transformPoint } from '../../../geometry/mat4'
import { vec3 } from '../../../geometry/vec3'
import type { SceneOutline, Triple, UpAxis } from '../records'
import type { SoupArrays } from '../soup'

export function importFrameMatrix(up: UpAxis, metersPerUnit: number): Mat4 {
  const s = metersPerUnit
  return up === 'z' ? scaleMat4(vec3(s, s, s)) : [s, 0, 0, 0, 0, 0, s, 0, 0, -s, 0, 0, 0, 0, 0, 1]
}

/** Metres along each axis of the model; null for an empty scene. */
export function importedSize({ box }: SceneOutline, up: UpAxis, metersPerUnit: number): Triple | null {
  if (!box) return null
  const frame = importFrameMatrix(up, metersPerUnit) // it turns by right angles: two corners are enough
  const [a, b] = [box.min, box.max].map(([x, y, z]) => transformPoint(frame, vec3(x, y, z)))
  return [Math.abs(b!.x - a!.x), Math.abs(b!.y - a!.y), Math.abs(b!.z - a!.z)]
}

/** A new soup. The matrix turns and scales evenly; it doesn't move. */
export function transformTriangleSoup({ pos, nrm, mat, lines }: SoupArrays, m: Mat4): SoupArrays {
  const scale = Math.hypot(m[0], m[1], m[2]) || 1
  return {
    pos: transformAll(pos, new Float64Array(pos.length), m, 1),
    nrm: transformAll(nrm, new Float32Array(nrm.length), m, scale),
    mat: mat.slice(),
    lines: transformAll(lines, new Float64Array(lines.length), m, 1),
  }
}

function transformAll<T extends Float64Array | Float32Array>(from: T, to: T, m: Mat4, divisor: number): T {
  for (let i = 0; i < from.length; i += 3) {
    const [x, y, z] = [from[i]!, from[i + 1]!, from[i + 2]!]
    to[i] = (m[0] * x + m[4] * y + m[8] * z) / divisor
    to[i + 1] = (m[1] * x + m[5] * y + m[9] * z) / divisor
    to[i + 2] = (m[2] * x + m[6] * y + m[10] * z) / divisor
  }
  return to
}
