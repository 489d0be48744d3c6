/**
 * Bare colours as the dots of one small picture. Faces that look up their colour there share one material, however
 * many colours they have: a garden's plants are drawn in a few calls.
 */
import { DataTexture, NearestFilter, RGBAFormat, SRGBColorSpace } from 'three'
import { HEX_COLOR_RE } from '../../model/materials/color'

/** Stands for the material of all faces that are coloured by the palette. */
export const PALETTE_MATERIAL = 'palette'

const SIZE = 64 // dots a side: more colours than a project has

export class ColourPalette {
  readonly texture = new DataTexture(new Uint8Array(SIZE * SIZE * 4).fill(255), SIZE, SIZE, RGBAFormat)
  private readonly places = new Map<string, number>()

  constructor() {
    this.texture.colorSpace = SRGBColorSpace
    this.texture.magFilter = this.texture.minFilter = NearestFilter
    this.texture.needsUpdate = true
  }

  /** Texture coordinates of a colour "#rrggbb"; null once the palette is full. */
  coordsOf(color: string): readonly [u: number, v: number] | null {
    const key = color.toLowerCase()
    let place = this.places.get(key)
    if (place === undefined) {
      place = this.places.size
      if (place === SIZE * SIZE || !HEX_COLOR_RE.test(key)) return null
      this.places.set(key, place)
      const rgb = [1, 3, 5].map((k) => Number.parseInt(key.slice(k, k + 2), 16))
      this.texture.image.data?.set(rgb, place * 4)
      this.texture.needsUpdate = true
    }
    return [((place % SIZE) + 0.5) / SIZE, (Math.floor(place / SIZE) + 0.5) / SIZE]
  }
}
