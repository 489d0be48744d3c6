/** Binary glTF: the model as one file with its pictures, one mesh a material; metres, Y up. */
import { entryOf } from '../../../shared/remember'
import type { Vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { type ExportMaterial, exportMaterial } from './exportMaterial'
import { type ExportTriangle, flattenModel, groupTrianglesByMaterial } from './flatten'
import { APP_TEXTURES, decodeImageDataUrl, type TextureBytesSource, toYUp } from './format'
import { type GlbImage, type GlbMaterial, type GlbMesh, packGlb } from './glbPack'

export async function buildGlb(
  model: Model,
  name: string,
  textureBytes: TextureBytesSource = APP_TEXTURES,
): Promise<Uint8Array<ArrayBuffer>> {
  const groups = groupTrianglesByMaterial(flattenModel(model))
  const described = [...groups.keys()].map((id) => ({ id, material: exportMaterial(model, id) }))
  const images = new Map<string, Promise<GlbImage | null>>()
  const materials = await Promise.all(
    described.map(({ id, material }) => glbMaterial(material, id, images, textureBytes)),
  )
  const meshes = [...groups.values()].map((triangles, i) => glbMesh(triangles, i, materials[i]!))
  return packGlb({ name, meshes, materials })
}

async function glbMaterial(
  { name, linear, opacity, metalness, roughness, textureId, photo, normalScale }: ExportMaterial,
  id: string | null,
  images: Map<string, Promise<GlbImage | null>>,
  textureBytes: TextureBytesSource,
): Promise<GlbMaterial> {
  const base = { name, baseColor: [...linear, opacity] as const, metallic: metalness, roughness }
  if (photo) {
    const picture = decodeImageDataUrl(photo)
    const color = picture && { key: `photo/${id}`, data: picture.data, mimeType: picture.mime }
    return { ...base, color }
  }
  if (!textureId) return base
  const image = (map: Parameters<TextureBytesSource>[1]) => {
    const key = `${textureId}/${map}`
    return entryOf(images, key, () =>
      textureBytes(textureId, map).then((data) => data && { key, data, mimeType: 'image/jpeg' }),
    )
  }
  const [color, normal, arm] = await Promise.all([image('couleur'), image('normale'), image('arm')])
  return { ...base, color, normal, arm, normalScale }
}

function glbMesh(triangles: readonly ExportTriangle[], material: number, look: GlbMaterial): GlbMesh {
  const positions = new Float32Array(9 * triangles.length)
  const normals = new Float32Array(9 * triangles.length)
  const uvs = look.color || look.normal ? new Float32Array(6 * triangles.length) : null
  let at = 0
  let uvAt = 0
  for (const { a, b, c, n, uv } of triangles) {
    for (const point of [a, b, c]) {
      put(positions, at, point)
      put(normals, at, n)
      at += 3
    }
    if (!uvs) continue
    for (let k = 0; uv && k < 6; k += 2) {
      uvs[uvAt + k] = uv[k]!
      uvs[uvAt + k + 1] = 1 - uv[k + 1]! // v runs down
    }
    uvAt += 6
  }
  return { name: look.name, positions, normals, uvs, material }
}

function put(target: Float32Array, at: number, point: Vec3) {
  const { x, y, z } = toYUp(point)
  target[at] = x
  target[at + 1] = y
  target[at + 2] = z
}
