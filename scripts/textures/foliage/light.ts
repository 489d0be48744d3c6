/**
 * The light of a photograph taken in open shade: a bright sky to the upper left, none from below.
 * It stays soft, since the leaves will be turned every way on their twigs.
 */
import { clamp01, createField, type Field, smoothStep } from '../../../src/paint/field'
import type { Cutting } from './sheet'

export type Rgb = readonly [r: number, g: number, b: number]

const SKY: Rgb = [0.8, 0.92, 1]

interface Relief {
  side: number
  texel: number // in the unit of the height
  height: Field
  albedo: Cutting['color'] // linear light
  gloss: Field
  cover: Field
}

/** Light on a surface that faces (nx, ny, nz), y down the picture and z towards the eye. */
export const diffuse = (nx: number, ny: number, nz: number) =>
  0.5 + 0.24 * nz + 0.42 * Math.max(0, -0.42 * nx - 0.5 * ny + 0.75 * nz)

/** What of the sky is mirrored towards the eye. */
export function sheen(nx: number, ny: number, nz: number): number {
  const rx = 2 * nz * nx
  const ry = 2 * nz * ny
  const toSky = -0.64 * rx - 0.77 * ry
  return 0.028 + 0.13 * smoothStep(0.12, 0.75, toSky) + 0.04 * clamp01(toSky + 0.2)
}

export function softLight({ side, texel, height, albedo, gloss, cover }: Relief): Cutting {
  const color: Cutting['color'] = [createField(side), createField(side), createField(side)]
  for (let i = side; i < cover.length - side; i++) {
    const covered = cover[i]!
    if (covered <= 0) continue
    const dx = (height[i + 1]! - height[i - 1]!) / (2 * texel)
    const dy = (height[i + side]! - height[i - side]!) / (2 * texel)
    const nz = 1 / Math.sqrt(dx * dx + dy * dy + 1)
    const light = diffuse(-dx * nz, -dy * nz, nz)
    const mirrored = gloss[i]! * sheen(-dx * nz, -dy * nz, nz)
    for (let c = 0; c < 3; c++) color[c]![i] = covered * (albedo[c]![i]! * light + SKY[c]! * mirrored)
  }
  return { side, color, cover }
}
