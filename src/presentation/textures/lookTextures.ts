/**
 * The textures of the looks. A recipe is painted and baked when a surface first asks for it, and its pictures stay
 * for the life of the page: the next presentation starts with them.
 */
import {
  DataTexture,
  LinearFilter,
  LinearMipmapLinearFilter,
  NoColorSpace,
  RepeatWrapping,
  SRGBColorSpace,
} from 'three'
import { LOOK_RECIPES, type LookRecipeName } from './lookRecipes'
import type { TextureField } from './TextureField'

/** A picture as plain bytes, red, green, blue and alpha, its top row first. */
export interface BakedCanvas {
  data: Uint8ClampedArray<ArrayBuffer>
  width: number
  height: number
}

interface BakedLookTexture {
  color: BakedCanvas | null
  normal: BakedCanvas
  raw: Omit<TextureField, 'rgb' | 'height'>
}

/** Textures for coordinates in metres. Whoever asked for them frees them. */
export interface LookTextureSet {
  map: DataTexture | null
  normalMap: DataTexture
  size: TextureField['size']
  normalScale: number
  /** The material's colour multiplies the picture. */
  tintable: boolean
}

/** The writer puts the texel's four bytes at `at`; they are clamped and rounded. */
type TexelWriter = (data: Uint8ClampedArray, at: number, i: number) => void

function bakeCanvas({ w, h }: TextureField, write: TexelWriter): BakedCanvas {
  const data = new Uint8ClampedArray(4 * w * h)
  for (let i = 0; i < w * h; i++) write(data, 4 * i, i)
  return { data, width: w, height: h }
}

const bakeColorCanvas = (field: TextureField) =>
  bakeCanvas(field, (data, at, i) => {
    data[at] = field.rgb[3 * i]!
    data[at + 1] = field.rgb[3 * i + 1]!
    data[at + 2] = field.rgb[3 * i + 2]!
    data[at + 3] = 255
  })

/** Green points to the top of the picture. */
function bakeNormalCanvas(field: TextureField): BakedCanvas {
  const { w, h, height, normalStrength } = field
  const slope = 0.5 * normalStrength * (w / 512)
  return bakeCanvas(field, (data, at, i) => {
    const column = i % w
    const row = i - column
    const left = height[column ? i - 1 : row + w - 1]!
    const right = height[column < w - 1 ? i + 1 : row]!
    const upper = height[row ? i - w : i + w * (h - 1)]!
    const lower = height[row < w * (h - 1) ? i + w : column]!
    const x = (left - right) * slope
    const y = (lower - upper) * slope
    const scale = 127.5 / Math.sqrt(x * x + y * y + 1)
    data[at] = x * scale + 127.5
    data[at + 1] = y * scale + 127.5
    data[at + 2] = scale + 127.5
    data[at + 3] = 255
  })
}

const baked = new Map<LookRecipeName, BakedLookTexture>()

export function bakeLookTexture(name: LookRecipeName): BakedLookTexture {
  const known = baked.get(name)
  if (known) return known
  const field = LOOK_RECIPES[name]()
  const { rgb: _rgb, height: _height, ...raw } = field
  const texture = {
    color: field.noColor ? null : bakeColorCanvas(field),
    normal: bakeNormalCanvas(field),
    raw,
  }
  baked.set(name, texture)
  return texture
}

export function lookTextures(name: LookRecipeName, anisotropy = 8): LookTextureSet {
  const { color, normal, raw } = bakeLookTexture(name)
  const { size, normalScale, tintable } = raw
  const textureOf = ({ data, width, height }: BakedCanvas, colorSpace: string) => {
    const texture = new DataTexture(data, width, height)
    texture.name = name
    texture.flipY = true // the first row is the top
    texture.wrapS = texture.wrapT = RepeatWrapping
    texture.repeat.set(1 / size[0], 1 / size[1])
    texture.magFilter = LinearFilter
    texture.minFilter = LinearMipmapLinearFilter
    texture.generateMipmaps = true
    texture.anisotropy = anisotropy
    texture.colorSpace = colorSpace
    texture.needsUpdate = true
    return texture
  }
  return {
    map: color && textureOf(color, SRGBColorSpace),
    normalMap: textureOf(normal, NoColorSpace),
    size,
    normalScale,
    tintable,
  }
}
