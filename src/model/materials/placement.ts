/**
 * How a material's texture lies on a face: size, rotation, offset and tint.
 */
import type { MaterialRecord, TextureRef } from '../document/records'
import { HEX_COLOR_RE, hexToLinear, type Rgb } from './color'
import { type MaterialSource, resolveMaterial } from './resolve'
import { type TextureRecord, textureById } from './tables/textures'

export interface TexturePlacement {
  def: TextureRecord
  transform: {
    size: [number, number] // metres of one tile
    rotation: number // degrees
    offset: [number, number] // metres
  }
  tint: Rgb | null // factors in linear light
}

type Textured = Pick<MaterialRecord, 'color'> & { texture?: TextureRef | undefined }

const SIZE_LIMITS = [0.005, 100] as const // metres
const SHIFT_LIMITS = [-10000, 10000] as const // metres or degrees

/** The reference comes from a file: whatever is not a sound number falls back to the texture's own. */
export function resolveTexturePlacement(material: Textured | null | undefined): TexturePlacement | null {
  const ref = material?.texture
  const def = textureById(ref?.id)
  if (!material || !ref || !def) return null
  const tinted = typeof ref.tint === 'boolean' ? ref.tint : def.tintable === true
  const color = HEX_COLOR_RE.test(material.color) ? material.color : def.average
  return {
    def,
    transform: {
      size: validPair(ref.size, SIZE_LIMITS) ?? [def.size[0], def.size[1]],
      rotation: isWithin(ref.rotation, SHIFT_LIMITS) ? ref.rotation : 0,
      offset: validPair(ref.offset, SHIFT_LIMITS) ?? [0, 0],
    },
    tint: tinted ? tintRatio(color, def.average) : null,
  }
}

function isWithin(value: unknown, [min, max]: readonly [number, number]): value is number {
  return typeof value === 'number' && value >= min && value <= max
}

function validPair(value: unknown, limits: readonly [number, number]): [number, number] | null {
  if (!Array.isArray(value) || value.length !== 2) return null
  const [a, b] = value
  return isWithin(a, limits) && isWithin(b, limits) ? [a, b] : null
}

/** What the picture's colours are multiplied by, so that `average` becomes `color`. */
export function tintRatio(color: string, average: string): Rgb {
  const [r, g, b] = hexToLinear(color)
  const [ar, ag, ab] = hexToLinear(average)
  const ratio = (c: number, a: number) => Math.min(4, Math.max(0, c / Math.max(0.003, a)))
  return [ratio(r, ar), ratio(g, ag), ratio(b, ab)]
}

/** The flat colour shown while a picture is not there, or instead of it. */
export function displayColor(material: Textured): string {
  const placement = resolveTexturePlacement(material)
  return placement && !placement.tint ? placement.def.average : material.color
}

export function hasCatalogueTexture(
  model: MaterialSource | null | undefined,
  id: string | null | undefined,
): boolean {
  return resolveTexturePlacement(resolveMaterial(model, id)) !== null
}
