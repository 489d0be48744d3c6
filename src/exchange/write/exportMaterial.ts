/** Materials as other programs know them: colour, roughness and metalness, and where the pictures come from. */
import type { MaterialRecord } from '../../model/document/records'
import { DEFAULT_FRONT_COLOR, hexToLinear, type Rgb } from '../../model/materials/color'
import { resolveTexturePlacement } from '../../model/materials/placement'
import { type MaterialSource, resolveMaterial } from '../../model/materials/resolve'
import { tArchExport } from './texts'

export interface ExportMaterial {
  name: string
  linear: Rgb // linear light; factors where there is a picture, which may exceed 1
  opacity: number
  roughness: number
  metalness: number
  textureId: string | null // of a texture set
  photo: string | null // data URL
  normalScale: number
}

const WHITE: Rgb = [1, 1, 1]

/** The photograph that a material shows, if it is known how large it lies on a face. */
export const photoOf = ({ image, projection, imageSize }: MaterialRecord): string | null =>
  image && (projection || imageSize) ? image : null

export function exportMaterial(model: MaterialSource, materialId: string | null): ExportMaterial {
  const record = resolveMaterial(model, materialId)
  const plain = {
    name: record?.name ?? tArchExport('defaultMaterial'),
    linear: hexToLinear(record?.color ?? DEFAULT_FRONT_COLOR),
    opacity: record?.opacity ?? 1,
    roughness: record?.roughness ?? 0.85,
    metalness: record?.metalness ?? 0,
    textureId: null,
    photo: null,
    normalScale: 1,
  }
  if (!record) return plain
  const photo = photoOf(record)
  if (photo) return { ...plain, linear: WHITE, roughness: 0.95, metalness: 0, photo }
  const placement = resolveTexturePlacement(record)
  if (!placement) return plain
  const { def, tint } = placement
  return {
    ...plain,
    linear: tint ?? WHITE,
    roughness: Math.min(1, Math.max(0.15, record.roughness / 0.85)), // as the view does
    metalness: def.metalness ? Math.max(def.metalness, 0.7 * record.metalness) : record.metalness,
    textureId: def.id,
    normalScale: def.normalScale ?? 1,
  }
}
