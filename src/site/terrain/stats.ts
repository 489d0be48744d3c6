/** Drop, slope and aspect of a plot, from the ground that the host delivers. */
import type { TerrainResult } from '../../../shared/geo'
import { round2 } from '../../geometry/plan/planGrid'
import { isInsideRing } from '../../geometry/polygon'
import { rangeOf } from '../engine/heightGrid'
import { gridHeightBilinear, ringAreaAbs } from './lookup'
import type { TerrainStats } from './records'

const CONTOUR_INTERVALS = [0.25, 0.5, 1, 2, 5, 10, 20, 50] as const

/** French words, as stored: from east in steps of 45 degrees, counter-clockwise. */
const ASPECT_IDS = ['Est', 'Nord-est', 'Nord', 'Nord-ouest', 'Ouest', 'Sud-ouest', 'Sud', 'Sud-est'] as const

const MOST_LINES = { plot: 12, grid: 20 }

/** A mean slope below half a percent falls nowhere. */
const LEVEL = 0.005

/** Over the plot; over all of the ground when no parcel was chosen. */
export function computeTerrainStats({
  grid,
  parcels,
}: Pick<TerrainResult, 'grid' | 'parcels'>): TerrainStats {
  const { x0, y0, dx, dy, nx, ny, z } = grid
  const heights: number[] = []
  const sum = { count: 0, slope: 0, steepest: 0, x: 0, y: 0 }
  z.forEach((height, n) => {
    const i = n % nx
    const j = (n - i) / nx
    const isOnPlot =
      parcels.length === 0 || parcels.some(({ ring }) => isInsideRing(x0 + i * dx, y0 + j * dy, ring))
    if (!isOnPlot) return
    heights.push(height)
    if (i === 0 || j === 0 || i === nx - 1 || j === ny - 1) return
    const gx = (z[n + 1]! - z[n - 1]!) / (2 * dx)
    const gy = (z[n + nx]! - z[n - nx]!) / (2 * dy)
    const slope = 100 * Math.hypot(gx, gy)
    sum.count++
    sum.slope += slope
    sum.steepest = Math.max(sum.steepest, slope)
    sum.x += gx
    sum.y += gy
  })
  // the low point of a plot may be a corner between nodes
  for (const [x, y] of parcels.flatMap(({ ring }) => ring)) {
    const height = gridHeightBilinear(grid, z, x, y)
    if (height !== null) heights.push(height)
  }
  const plot = rangeOf(heights.length ? heights : z)
  const whole = rangeOf(z)
  const drop = plot.max - plot.min
  const isLevel = sum.count === 0 || Math.hypot(sum.x, sum.y) / sum.count <= LEVEL
  const eighth = Math.round(Math.atan2(-sum.y, -sum.x) / (Math.PI / 4))
  return {
    zRef: round2(plot.min),
    zMin: round2(plot.min),
    zMax: round2(plot.max),
    drop: round2(drop),
    slopeMean: Math.round((10 * sum.slope) / (sum.count || 1)) / 10,
    slopeMax: Math.round(10 * sum.steepest) / 10,
    aspect: isLevel ? 'Plat' : ASPECT_IDS[(eighth + 8) % 8]!,
    parcelArea: Math.round(
      parcels.reduce((area, parcel) => area + (parcel.area ?? ringAreaAbs(parcel.ring)), 0),
    ),
    contourInterval: chooseContourInterval(drop, whole.max - whole.min),
  }
}

/** The closest lines that stay readable, on the plot and on all of the ground. */
export function chooseContourInterval(drop: number, range: number): number {
  const isReadable = (interval: number) =>
    drop / interval <= MOST_LINES.plot && range / interval <= MOST_LINES.grid
  return CONTOUR_INTERVALS.find(isReadable) ?? CONTOUR_INTERVALS.at(-1)!
}
