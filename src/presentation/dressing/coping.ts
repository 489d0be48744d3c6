/** Metal sheets on the parapets of flat roofs that have none. */
import { BufferGeometry, Float32BufferAttribute, type Matrix4, Vector3 } from 'three'

export interface PlacedShape {
  position: Float32Array // in its own coordinates
  index: Uint32Array
  matrix: Matrix4
}

const RAISED = 0.04
const LAPPED = 0.01 // down over the wall
const LEVEL = 0.9 // least upward part of a top triangle's normal
const TOLERANCE = 0.01

type Triangle = readonly [Vector3, Vector3, Vector3]

/** In the model's coordinates, to be shown on both sides; null when no parapet has a level top. */
export function buildCoping(parapets: readonly PlacedShape[]): BufferGeometry | null {
  const positions = parapets.flatMap((parapet) =>
    copingOf(topTriangles(parapet)).flatMap((point) => point.applyMatrix4(parapet.matrix).toArray()),
  )
  if (!positions.length) return null
  const coping = new BufferGeometry().setAttribute('position', new Float32BufferAttribute(positions, 3))
  coping.computeVertexNormals()
  return coping
}

function topTriangles({ position, index }: PlacedShape): Triangle[] {
  let top = -Infinity
  for (const i of index) top = Math.max(top, position[3 * i + 2]!)
  const at = (corner: number) => new Vector3().fromArray(position, 3 * index[corner]!)
  const triangles: Triangle[] = []
  for (let i = 0; i < index.length; i += 3) {
    const [a, b, c] = [at(i), at(i + 1), at(i + 2)]
    if (top - a.z > TOLERANCE) continue
    const normal = b.clone().sub(a).cross(c.clone().sub(a)).normalize()
    if (normal.z >= LEVEL) triangles.push([a, b, c])
  }
  return triangles
}

/** The raised tops, and a band around them. */
function copingOf(tops: readonly Triangle[]): Vector3[] {
  const sides = new Map<string, { a: Vector3; b: Vector3; triangles: number }>()
  for (const triangle of tops) {
    triangle.forEach((a, k) => {
      const b = triangle[(k + 1) % 3]!
      const key = [a, b]
        .map(({ x, y }) => `${x.toFixed(3)},${y.toFixed(3)}`)
        .sort()
        .join('|')
      const side = sides.get(key) ?? { a, b, triangles: 0 }
      sides.set(key, { ...side, triangles: side.triangles + 1 })
    })
  }
  const at = ({ x, y, z }: Vector3, lift: number) => new Vector3(x, y, z + lift)
  const caps = tops.flatMap((triangle) => triangle.map((corner) => at(corner, RAISED)))
  const bands = [...sides.values()]
    .filter(({ triangles }) => triangles === 1)
    .flatMap(({ a, b }) => {
      const [al, bl, ah, bh] = [at(a, -LAPPED), at(b, -LAPPED), at(a, RAISED), at(b, RAISED)]
      return [al, bl, bh, al.clone(), bh.clone(), ah]
    })
  return [...caps, ...bands]
}
