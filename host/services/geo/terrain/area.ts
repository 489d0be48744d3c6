/** Where a terrain lies: its origin, its parcels in metres, and the nodes of its elevation grid. */
import type { LonLat, TerrainParcel, TerrainRequest } from '../../../../shared/geo'
import { type LocalFrame, localFrame, openRing, toLocal, toLonLat } from '../../../../shared/localFrame'
import { tGeo } from '../../locales/geo'

/** The picker allows 1,200 m and measures a little shorter. */
const MAX_SIDE = 1212
const MAX_NODES = 100 // a side

export interface TerrainArea {
  frame: LocalFrame
  parcels: TerrainParcel[]
  grid: NodeGrid
}

/** Node (i, j) lies at (x0 + i·step, y0 + j·step). */
export interface NodeGrid {
  x0: number
  y0: number
  step: number
  nx: number
  ny: number
}

interface Bounds {
  west: number
  south: number
  east: number
  north: number
}

export function terrainArea({ parcels, center, marginM, sizeM }: TerrainRequest): TerrainArea {
  const around = boundsOf(parcels.flatMap(({ rings }) => rings.flat()))
  const [lon, lat] = around
    ? [(around.west + around.east) / 2, (around.south + around.north) / 2]
    : [center?.lon, center?.lat]
  if (!Number.isFinite(lon) || !Number.isFinite(lat)) throw new Error(tGeo('pickParcel'))

  const frame = localFrame(Number(lon), Number(lat))
  const outlines = parcels.flatMap(({ id, label, area, rings }) =>
    rings.map((ring, k) => ({
      id: rings.length > 1 ? `${id}-${k + 1}` : id,
      label,
      area: k === 0 ? area : null,
      ring: openRing(ring, (lon, lat) => toLocal(frame, lon, lat)),
    })),
  )
  const half = clamp(numberIn(sizeM) || 60, 20, 400) / 2
  const box = boundsOf(outlines.flatMap(({ ring }) => ring))
  const margin = box ? clamp(numberIn(marginM), 0, 150) : half
  return { frame, parcels: outlines, grid: gridOver(box ?? { west: 0, south: 0, east: 0, north: 0 }, margin) }
}

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value))

const numberIn = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0)

function boundsOf(points: readonly (readonly [number, number])[]): Bounds | null {
  if (!points.length) return null
  const bounds = { west: Infinity, south: Infinity, east: -Infinity, north: -Infinity }
  for (const [x, y] of points) {
    bounds.west = Math.min(bounds.west, x)
    bounds.south = Math.min(bounds.south, y)
    bounds.east = Math.max(bounds.east, x)
    bounds.north = Math.max(bounds.north, y)
  }
  return bounds
}

/** Centred on the box; steps are whole or half metres. */
function gridOver({ west, south, east, north }: Bounds, margin: number): NodeGrid {
  const [width, height] = [east - west + 2 * margin, north - south + 2 * margin]
  const side = Math.max(width, height)
  if (!(side < MAX_SIDE)) throw new Error(tGeo('areaTooLarge'))
  const step = Math.ceil(2 * Math.max(1, side / (MAX_NODES - 1))) / 2
  const nodes = (metres: number) => Math.max(2, Math.ceil(metres / step) + 1)
  const [nx, ny] = [nodes(width), nodes(height)]
  return {
    x0: (west + east) / 2 - ((nx - 1) * step) / 2,
    y0: (south + north) / 2 - ((ny - 1) * step) / 2,
    step,
    nx,
    ny,
  }
}

/** Positions of `nx` by `ny` nodes spread evenly over the grid's extent, row by row from the south-west. */
export function nodePositions({ frame, grid }: TerrainArea, nx = grid.nx, ny = grid.ny): LonLat[] {
  const { w, h } = extent(grid)
  return Array.from({ length: nx * ny }, (_, k) =>
    toLonLat(frame, grid.x0 + ((k % nx) * w) / (nx - 1), grid.y0 + (Math.floor(k / nx) * h) / (ny - 1)),
  )
}

/** Size of the grid from its first node to its last. */
export const extent = ({ nx, ny, step }: NodeGrid) => ({ w: (nx - 1) * step, h: (ny - 1) * step })
