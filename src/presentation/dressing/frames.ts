/** Metal frames around panes and doors that are modelled as a bare slab. */
import { Box3, BoxGeometry, BufferGeometry, Float32BufferAttribute, Matrix4, Vector3 } from 'three'

export interface PlacedLeaf {
  bounds: Box3 // in its own coordinates, upright
  matrix: Matrix4
  door: boolean
}

const DOOR = { width: 0.055, depth: 0.09 }
const WINDOW = { width: 0.045, depth: 0.07 }
const MULLION = 0.09
const TRANSOM = { height: 0.05, below: 0.5, from: 2.4 } // metres; below the frame's top, in panes taller than `from`
const MIRROR = new Matrix4().makeScale(-1, 1, 1)

/** The bars around one leaf, in its own coordinates; none for a horizontal pane. */
export function frameBars({ bounds, door }: Pick<PlacedLeaf, 'bounds' | 'door'>): Box3[] {
  const { min, max } = bounds
  const size = bounds.getSize(new Vector3())
  const thin = size.x < size.y && size.x < size.z ? 'x' : size.y < size.z ? 'y' : null
  if (!thin) return []
  const along = thin === 'x' ? 'y' : 'x'
  const { width, depth } = door ? DOOR : WINDOW
  const middle = (min[thin] + max[thin]) / 2
  const bar = (from: number, to: number, z0: number, z1: number) => {
    const box = new Box3(new Vector3(0, 0, z0), new Vector3(0, 0, z1))
    box.min[along] = from
    box.max[along] = to
    box.min[thin] = middle - depth / 2
    box.max[thin] = middle + depth / 2
    return box
  }
  const [from, to, bottom, top] = [min[along], max[along], min.z, max.z]
  const bars = [
    bar(from, to, bottom, bottom + width),
    bar(from, to, top - width, top),
    bar(from, from + width, bottom, top),
    bar(to - width, to, bottom, top),
  ]
  if (door) return bars
  const panes = size[along] > 3.2 ? 3 : size[along] > 1.3 ? 2 : 1
  for (let k = 1; k < panes; k++) {
    const at = from + (size[along] * k) / panes
    bars.push(bar(at - MULLION / 2, at + MULLION / 2, bottom, top))
  }
  const transom = top - TRANSOM.below
  if (size.z > TRANSOM.from) bars.push(bar(from, to, transom - TRANSOM.height, transom))
  return bars
}

/** All frames in the model's coordinates; null when there is none. */
export function buildFrames(leaves: readonly PlacedLeaf[]): BufferGeometry | null {
  const boxes = leaves.flatMap((leaf) => {
    // a mirrored box is the same box, but keeps its outside only when it is mirrored once more
    const isMirrored = leaf.matrix.determinant() < 0
    return frameBars(leaf).map((bar) => {
      const { x, y, z } = bar.getSize(new Vector3())
      const placed = leaf.matrix.clone().multiply(new Matrix4().setPosition(bar.getCenter(new Vector3())))
      const box = new BoxGeometry(x, y, z).toNonIndexed()
      return box.applyMatrix4(isMirrored ? placed.multiply(MIRROR) : placed)
    })
  })
  return boxes.length ? mergeFlatGeometries(boxes) : null
}

/** One geometry with a normal for each triangle, from others without an index, which are freed. */
function mergeFlatGeometries(geometries: readonly BufferGeometry[]): BufferGeometry {
  const positions = geometries.flatMap((geometry) => [...geometry.getAttribute('position').array])
  for (const geometry of geometries) geometry.dispose()
  const merged = new BufferGeometry().setAttribute('position', new Float32BufferAttribute(positions, 3))
  merged.computeVertexNormals()
  merged.computeBoundingSphere()
  return merged
}
