/** Vertices of many placed objects side by side, in the world's coordinates. */
import { BufferAttribute, BufferGeometry, Matrix3, type Matrix4, Sphere } from 'three'
import type { Shape } from '../definitionGeometry'
import { Stretches } from './Stretches'

export const countVertices = ({ vertices }: Shape) => vertices.position.length / 3

export class VertexPage {
  readonly room: Stretches
  private readonly vertices: [name: string, BufferAttribute][]
  private geometries = 0

  /** Holds vertices like those of the sample: with or without normals and texture coordinates. */
  constructor(sample: Shape, capacity: number) {
    this.room = new Stretches(capacity)
    this.vertices = Object.entries(sample.vertices).map(([name, { length }]) => {
      const size = length / countVertices(sample)
      return [name, createAttribute(new Float32Array(capacity * size), size)]
    })
  }

  /** Returns the mean height of the vertices. */
  write({ vertices }: Shape, start: number, matrix: Matrix4): number {
    let height = 0
    for (const [name, attribute] of this.vertices) {
      const array = attribute.array as Float32Array
      if (name === 'position') height = writePlaces(array, start * 3, vertices.position, matrix)
      else if (name === 'normal' && vertices.normal) writeNormals(array, start * 3, vertices.normal, matrix)
      else if (vertices.uv) array.set(vertices.uv, start * 2)
      markWritten(attribute, start, vertices.position.length / 3)
    }
    return height
  }

  createGeometry(index: Uint32Array): BufferGeometry {
    const geometry = new BufferGeometry().setIndex(createAttribute(index, 1))
    geometry.boundingSphere = new Sphere() // the library would go through the whole page for it
    for (const [name, attribute] of this.vertices) geometry.setAttribute(name, attribute)
    this.geometries++
    return geometry
  }

  /** The vertices stay on the graphics card while another geometry uses them. */
  release(geometry: BufferGeometry) {
    this.geometries--
    if (this.geometries) for (const [name] of this.vertices) geometry.deleteAttribute(name)
    geometry.dispose()
  }
}

function createAttribute(array: Float32Array | Uint32Array, size: number): BufferAttribute {
  const attribute = new BufferAttribute(array, size)
  return attribute.onUpload(() => attribute.clearUpdateRanges()) // which the library forgets the first time
}

/** Has a stretch sent to the graphics card before the next frame. */
export function markWritten(attribute: BufferAttribute, start: number, count: number) {
  attribute.addUpdateRange(start * attribute.itemSize, count * attribute.itemSize)
  attribute.needsUpdate = true
}

function writePlaces(into: Float32Array, at: number, points: Float32Array, { elements: m }: Matrix4): number {
  let heights = 0
  for (let i = 0; i < points.length; i += 3) {
    const x = points[i]!
    const y = points[i + 1]!
    const z = points[i + 2]!
    const height = m[2] * x + m[6] * y + m[10] * z + m[14]
    into[at + i] = m[0] * x + m[4] * y + m[8] * z + m[12]
    into[at + i + 1] = m[1] * x + m[5] * y + m[9] * z + m[13]
    into[at + i + 2] = height
    heights += height
  }
  return (heights * 3) / points.length
}

function writeNormals(into: Float32Array, at: number, normals: Float32Array, matrix: Matrix4) {
  const m = new Matrix3().getNormalMatrix(matrix).elements
  for (let i = 0; i < normals.length; i += 3) {
    const x = normals[i]!
    const y = normals[i + 1]!
    const z = normals[i + 2]!
    const nx = m[0] * x + m[3] * y + m[6] * z
    const ny = m[1] * x + m[4] * y + m[7] * z
    const nz = m[2] * x + m[5] * y + m[8] * z
    const length = Math.sqrt(nx * nx + ny * ny + nz * nz) || 1
    into[at + i] = nx / length
    into[at + i + 1] = ny / length
    into[at + i + 2] = nz / length
  }
}
