import type { CSSProperties } from 'react'
import type { MaterialRecord } from '../../../model/document/records'
import { resolveTexturePlacement } from '../../../model/materials/placement'
import { textureUrl } from '../../../model/materials/textureFiles'
import './swatch.css'

/** How a material looks in a small square. */
export function swatchStyle(material: MaterialRecord | null): CSSProperties {
  if (!material) {
    return { background: 'repeating-linear-gradient(45deg, #e8e4dc 0 4px, #cfcabf 4px 8px)' }
  }
  const placement = resolveTexturePlacement(material)
  if (placement) {
    const { def, tint } = placement
    return {
      backgroundImage: `url("${textureUrl(def.id, 'vignette')}")`,
      backgroundSize: 'cover',
      ...(tint && { backgroundColor: material.color, backgroundBlendMode: 'multiply' }),
      ...(tint && def.tintable && { filter: 'brightness(1.22)' }),
    }
  }
  if (material.image) return { backgroundImage: `url("${material.image}")`, backgroundSize: 'cover' }
  return { backgroundColor: material.color, opacity: material.opacity < 1 ? 0.75 : 1 }
}

interface MaterialPreviewProps {
  material: MaterialRecord | null
  size: number
  title?: string | undefined
}

export const MaterialPreview = ({ material, size, title }: MaterialPreviewProps) => (
  <span className="material-preview" title={title} style={{ width: size, height: size }}>
    <span style={swatchStyle(material)} />
  </span>
)
