/** Binary STL for 3D printing: millimetres, Z up. */
import type { Model } from '../../model/document/model'
import { flattenModel } from './flatten'
import { tArchExport } from './texts'

const HEADER_BYTES = 80
const TRIANGLE_BYTES = 50
const MM_PER_METRE = 1000

export function writeStl({ model }: { model: Model }): Uint8Array<ArrayBuffer> {
  const triangles = flattenModel(model, { textured: false })
  const bytes = new Uint8Array(HEADER_BYTES + 4 + TRIANGLE_BYTES * triangles.length)
  const view = new DataView(bytes.buffer)
  const header = tArchExport('stlHeader').slice(0, HEADER_BYTES).padEnd(HEADER_BYTES)
  for (let i = 0; i < HEADER_BYTES; i++) bytes[i] = header.charCodeAt(i) & 127
  view.setUint32(HEADER_BYTES, triangles.length, true)
  let at = HEADER_BYTES + 4
  const put = (x: number, y: number, z: number, scale: number) => {
    view.setFloat32(at, x * scale, true)
    view.setFloat32(at + 4, y * scale, true)
    view.setFloat32(at + 8, z * scale, true)
    at += 12
  }
  for (const { a, b, c, n } of triangles) {
    put(n.x, n.y, n.z, 1)
    put(a.x, a.y, a.z, MM_PER_METRE)
    put(b.x, b.y, b.z, MM_PER_METRE)
    put(c.x, c.y, c.z, MM_PER_METRE)
    at += 2 // no attributes
  }
  return bytes
}
