/** Light and background of the editor's four skies. */
import { DataTexture, LinearFilter, SRGBColorSpace } from 'three'
import { hexToRgb } from '../../model/materials/color'
import type { SkyPreset } from '../state/viewStyle'

export interface Sky {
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

/** A pixel of the sky, from the horizon at 0 to the zenith at 1. */
export function skyPixel({ zenith, horizon }: Pick<Sky, 'zenith' | 'horizon'>, height: number): number[] {
  const top = hexToRgb(zenith)
  const color = hexToRgb(horizon).map((low, i) => low + ((top[i] ?? low) - low) * height)
  return [...color.map((channel) => Math.round(channel * 255)), 255]
}

/** The background: one column of pixels from zenith to horizon. */
export function skyTexture(sky: Pick<Sky, 'zenith' | 'horizon'>): DataTexture {
  const pixels = new Uint8Array(ROWS * 4)
  for (let row = 0; row < ROWS; row++) {
    const fromTop = (ROWS - 1 - row) / (ROWS - 1) // the first row is the lowest
    pixels.set(skyPixel(sky, Math.max(0, 1 - fromTop / HORIZON_AT)), row * 4)
  }
  const texture = new DataTexture(pixels, 1, ROWS)
  texture.colorSpace = SRGBColorSpace
  texture.magFilter = texture.minFilter = LinearFilter
  texture.needsUpdate = true
  return texture
}
