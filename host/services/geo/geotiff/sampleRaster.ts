import type { GeoRaster } from './readGeoTiff'

/** The least part of a point's neighbourhood that must have data. */
const MIN_WEIGHT = 0.25

/** Height between the four nearest pixels, those without data left out; NaN where too little is known. */
export function sampleRaster(
  { width, height, data, dx, dy, x0, y0 }: GeoRaster,
  x: number,
  y: number,
): number {
  const column = (x - x0) / dx
  const row = (y0 - y) / dy
  const isInside = column >= -0.5 && row >= -0.5 && column <= width - 0.5 && row <= height - 0.5
  if (!isInside) return Number.NaN

  const i = clamp(Math.floor(column), 0, Math.max(0, width - 2))
  const j = clamp(Math.floor(row), 0, Math.max(0, height - 2))
  const tx = clamp(column - i, 0, 1)
  const ty = clamp(row - j, 0, 1)
  let sum = 0
  let weights = 0
  const add = (di: number, dj: number, weight: number) => {
    if (!weight || i + di >= width || j + dj >= height) return
    const value = data[(j + dj) * width + i + di]!
    if (Number.isNaN(value)) return
    sum += value * weight
    weights += weight
  }
  add(0, 0, (1 - tx) * (1 - ty))
  add(1, 0, tx * (1 - ty))
  add(0, 1, (1 - tx) * ty)
  add(1, 1, tx * ty)
  return weights > MIN_WEIGHT ? sum / weights : Number.NaN
}

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max)
