/**
 * The container of binary glTF 2.0: a JSON part that describes meshes, materials and pictures, then one buffer
 * with their bytes. Pictures come first, since materials are packed before meshes.
 */

import { entryOf } from '../../../shared/remember'
import { extentsOf } from '../extents'

export interface GlbImage {
  key: string // images with the same key are stored once
  data: Uint8Array
  mimeType: 'image/jpeg' | 'image/png'
}

export interface GlbMaterial {
  name: string
  baseColor: readonly [red: number, green: number, blue: number, opacity: number] // linear light
  metallic: number
  roughness: number
  color?: GlbImage | null
  arm?: GlbImage | null // ambient occlusion, roughness and metalness in red, green and blue
  normal?: GlbImage | null
  normalScale?: number
}

export interface GlbMesh {
  name: string
  positions: Float32Array // three a vertex, Y up, metres
  normals: Float32Array
  uvs?: Float32Array | null // two a vertex
  material: number
}

interface GlbInput {
  name: string
  generator?: string
  meshes: readonly GlbMesh[]
  materials: readonly GlbMaterial[]
}

// Numbers of the format.
const MAGIC = 0x46546c67
const JSON_CHUNK = 0x4e4f534a
const BINARY_CHUNK = 0x004e4942
const VERTEX_DATA = 34962
const FLOAT = 5126
const TRIANGLES = 4
const REPEATED = { magFilter: 9729, minFilter: 9987, wrapS: 10497, wrapT: 10497 }

export function packGlb({
  name,
  generator = 'Tavelin',
  meshes,
  materials,
}: GlbInput): Uint8Array<ArrayBuffer> {
  const buffer = new GlbBuffer()
  const pictures = new GlbPictures(buffer)
  const packedMaterials = materials.map((material) => packMaterial(material, pictures))
  const accessors: object[] = []
  const packedMeshes = meshes
    .filter(({ positions }) => positions.length > 0)
    .map((mesh) => packMesh(mesh, buffer, accessors))
  const json = {
    asset: { version: '2.0', generator },
    scene: 0,
    scenes: [{ name, nodes: packedMeshes.map((_, i) => i) }],
    nodes: packedMeshes.map((mesh, i) => ({ name: mesh.name, mesh: i })),
    meshes: packedMeshes,
    materials: packedMaterials,
    accessors,
    bufferViews: buffer.views,
    buffers: [{ byteLength: buffer.length }],
    ...(pictures.images.length && {
      images: pictures.images,
      textures: pictures.images.map((_, source) => ({ source, sampler: 0 })),
      samplers: [REPEATED],
    }),
  }
  return joinChunks(new TextEncoder().encode(JSON.stringify(json)), buffer)
}

const aligned = (length: number) => Math.ceil(length / 4) * 4

class GlbBuffer {
  readonly views: object[] = []
  readonly parts: { at: number; data: Uint8Array }[] = []
  length = 0 // always a multiple of 4

  /** Gives the index of the new buffer view. */
  add(data: Uint8Array | Float32Array, target?: number): number {
    const { buffer, byteOffset, byteLength } = data
    this.parts.push({ at: this.length, data: new Uint8Array(buffer, byteOffset, byteLength) })
    this.views.push({ buffer: 0, byteOffset: this.length, byteLength, ...(target && { target }) })
    this.length += aligned(byteLength)
    return this.views.length - 1
  }
}

class GlbPictures {
  readonly images: object[] = []
  private readonly indices = new Map<string, number>()

  constructor(private readonly buffer: GlbBuffer) {}

  /** A reference to the texture, which is stored at its first use. */
  use({ key, data, mimeType }: GlbImage): { index: number } {
    const index = entryOf(
      this.indices,
      key,
      () => this.images.push({ bufferView: this.buffer.add(data), mimeType, name: key }) - 1,
    )
    return { index }
  }
}

const rounded = (value: number, digits: number) => Number(value.toFixed(digits))

function packMaterial(material: GlbMaterial, pictures: GlbPictures): object {
  const { name, baseColor, metallic, roughness, color, arm, normal, normalScale = 1 } = material
  const baseColorTexture = color && pictures.use(color)
  const armTexture = arm && pictures.use(arm)
  const normalTexture = normal && pictures.use(normal)
  return {
    name,
    pbrMetallicRoughness: {
      baseColorFactor: baseColor.map((channel) => rounded(Math.min(1, Math.max(0, channel)), 5)),
      metallicFactor: rounded(metallic, 3),
      roughnessFactor: rounded(roughness, 3),
      ...(baseColorTexture && { baseColorTexture }),
      ...(armTexture && { metallicRoughnessTexture: armTexture }),
    },
    ...(armTexture && { occlusionTexture: armTexture }),
    ...(normalTexture && {
      normalTexture: { ...normalTexture, ...(normalScale !== 1 && { scale: normalScale }) },
    }),
    ...(baseColor[3] < 1 && { alphaMode: 'BLEND' }),
    doubleSided: true,
  }
}

function packMesh(
  { name, positions, normals, uvs, material }: GlbMesh,
  buffer: GlbBuffer,
  accessors: object[],
) {
  const count = positions.length / 3
  const { min, max } = extentsOf(positions)
  const access = (data: Float32Array, type: 'VEC2' | 'VEC3', bounds = {}) =>
    accessors.push({
      bufferView: buffer.add(data, VERTEX_DATA),
      componentType: FLOAT,
      count,
      type,
      ...bounds,
    }) - 1
  const attributes = {
    POSITION: access(positions, 'VEC3', { min, max }),
    NORMAL: access(normals, 'VEC3'),
    ...(uvs && { TEXCOORD_0: access(uvs, 'VEC2') }),
  }
  return { name, primitives: [{ attributes, material, mode: TRIANGLES }] }
}

function joinChunks(json: Uint8Array, buffer: GlbBuffer): Uint8Array<ArrayBuffer> {
  const jsonLength = aligned(json.length)
  const binaryAt = 28 + jsonLength
  const file = new Uint8Array(binaryAt + buffer.length)
  const view = new DataView(file.buffer)
  const header = [MAGIC, 2, file.length, jsonLength, JSON_CHUNK]
  for (const [i, value] of header.entries()) view.setUint32(4 * i, value, true)
  file.fill(0x20, 20 + json.length, 20 + jsonLength)
  file.set(json, 20)
  view.setUint32(binaryAt - 8, buffer.length, true)
  view.setUint32(binaryAt - 4, BINARY_CHUNK, true)
  for (const { at, data } of buffer.parts) file.set(data, binaryAt + at)
  return file
}
