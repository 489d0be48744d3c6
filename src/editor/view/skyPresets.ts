/** Light and background of the editor's four skies. */
import { DataTexture, LinearFilter, SRGBColorSpace } from 'three'
import { hexToRgb } from '../../model/materials/color'
import type { SkyPreset } from '../state/viewStyle'

interface Sky {
  zenith: string
  horizon: string
  hemisphereSky: string
  hemisphereGround: string
  sunColor: string
  sunIntensity: number
  hemisphereIntensity: number
}

export const SKY_PRESETS: Readonly<Record<SkyPreset, Sky>> = {
  jour: {
    zenith: '#9cc4e8',
    horizon: '#e8eef3',
    hemisphereSky: '#dfeaf7',
    hemisphereGround: '#8a8f86',
    sunColor: '#fffbf6', // with the blue of the sky this makes white
    sunIntensity: 2.4,
    hemisphereIntensity: 0.75,
  },
  aube: {
    zenith: '#4f6e9c',
    horizon: '#f4c9a0',
    hemisphereSky: '#f2d6c2',
    hemisphereGround: '#6d6258',
    sunColor: '#ffdcb5',
    sunIntensity: 1.9,
    hemisphereIntensity: 0.65,
  },
  studio: {
    zenith: '#d7dbe0',
    horizon: '#f4f4f2',
    hemisphereSky: '#ffffff',
    hemisphereGround: '#bfbfbf',
    sunColor: '#ffffff',
    sunIntensity: 1.6,
    hemisphereIntensity: 1,
  },
  nuit: {
    zenith: '#0b1119',
    horizon: '#1f2d3d',
    hemisphereSky: '#8dbbf5',
    hemisphereGround: '#22303f',
    sunColor: '#d3e2ff',
    sunIntensity: 0.9,
    hemisphereIntensity: 0.45,
  },
}

const ROWS = 256
const HORIZON_AT = 0.62 // of the height, from the top; below it the sky keeps the horizon's colour

/** The background: one column of pixels from zenith to horizon. */
export function skyTexture({ zenith, horizon }: Pick<Sky, 'zenith' | 'horizon'>): DataTexture {
  const [from, to] = [hexToRgb(zenith), hexToRgb(horizon)]
  const pixels = new Uint8Array(ROWS * 4)
  for (let row = 0; row < ROWS; row++) {
    const t = Math.min(1, (ROWS - 1 - row) / (ROWS - 1) / HORIZON_AT) // the first row is the lowest
    const color = from.map((channel, i) => Math.round((channel + ((to[i] ?? channel) - channel) * t) * 255))
    pixels.set([...color, 255], row * 4)
  }
  const texture = new DataTexture(pixels, 1, ROWS)
  texture.colorSpace = SRGBColorSpace
  texture.magFilter = texture.minFilter = LinearFilter
  texture.needsUpdate = true
  return texture
}
