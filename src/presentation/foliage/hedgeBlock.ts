import { BoxGeometry, type BufferGeometry, Float32BufferAttribute } from 'three'
import { createGardenRandom } from '../../model/random'

/** The block that every piece of hedge scales: metres. */
export const HEDGE_BLOCK = { length: 1, width: 0.85, height: 1.6 }

const UNEVEN = 0.035

/** Standing on the ground, a little uneven everywhere but at its ends, where the next one joins. */
export function buildHedgeBlockGeometry(): BufferGeometry {
  const { length, width, height } = HEDGE_BLOCK
  const block = new BoxGeometry(length, width, height, 4, 3, 6).translate(0, 0, height / 2)
  const position = block.getAttribute('position')
  const normal = block.getAttribute('normal')
  const uv = block.getAttribute('uv')
  const random = createGardenRandom(4242)
  const known = new Map<string, number>() // corners are shared by faces, which must not part
  const colors: number[] = []
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)]
    if (Math.abs(normal.getX(i)) > 0.5) uv.setXY(i, y, z)
    else if (Math.abs(normal.getY(i)) > 0.5) uv.setXY(i, x, z)
    else uv.setXY(i, x, y)
    const key = [x, y, z].map((value) => Math.round(value * 1000)).join()
    let offset = known.get(key)
    if (offset === undefined) {
      const drawn = (random() - 0.5) * UNEVEN
      offset = Math.abs(x) > length / 2 - 0.001 ? 0 : drawn
      known.set(key, offset)
    }
    position.setY(i, y * (1 + offset))
    if (z > height - 0.05) position.setZ(i, z + offset)
    const grey = 0.62 + 0.38 * Math.min(1, z / 1.2) // darker at the foot
    colors.push(grey, grey, grey)
  }
  block.setAttribute('color', new Float32BufferAttribute(colors, 3))
  block.computeVertexNormals()
  return block
}
