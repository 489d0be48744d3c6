/** The real terrain as the plans show it, moved from its own frame into the world. */
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { Model } from '../../model/document/model'
import { traceContours } from '../../site/engine/contours'
import { isPlatform } from '../../site/engine/shape'
import {
  naturalHeightLocal,
  originOf,
  ringAreaAbs,
  type Terrain,
  terrainHeightGrid,
} from '../../site/terrain/lookup'
import type { Excavation, TerrainRecord } from '../../site/terrain/records'
import { standingBuildings } from '../../site/terrain/standingBuildings'
import type { PlanSite, SiteContour, SiteEarthwork } from '../records'

const MOST_CONTOURS = 60

export function readPlanSite(model: Model, terrain: Terrain): PlanSite {
  const { meta } = terrain
  const [tx, ty, tz] = originOf(terrain)
  const toWorld = ([x, y]: Readonly<PlanPoint>): PlanPoint => [x + tx, y + ty]
  const interval = meta.stats.contourInterval || 1
  const { zRef } = meta.stats
  return {
    earthworks: (meta.excavations ?? []).map((excavation) => readEarthwork(meta, excavation, [tx, ty, tz])),
    contours: contoursOf(meta, interval).map(({ z, lines }) => ({
      z: z + tz,
      lines: lines.map((line) => line.map(toWorld)),
    })),
    interval,
    parcels: meta.parcels
      .filter(({ ring }) => ring.length >= 3)
      .map(({ label, area, ring }) => ({
        label,
        area: Math.round(area ?? ringAreaAbs(ring)),
        ring: ring.map(toWorld),
      })),
    buildings: standingBuildings(model, terrain)
      .filter(({ ring }) => ring.length >= 3)
      .map(({ ring }) => ring.map(toWorld)),
    address: meta.address ?? '',
    zRef: Number.isFinite(zRef) ? zRef - tz : null,
    source: meta.source,
  }
}

/** In the terrain's frame. A terrain without all its heights has none. */
function contoursOf(meta: TerrainRecord, interval: number): SiteContour[] {
  const { grid, heightsCm } = meta
  if (heightsCm.length === 0 || heightsCm.length !== grid.nx * grid.ny) return []
  let [lowest, highest] = [Infinity, -Infinity]
  for (const height of heightsCm) {
    lowest = Math.min(lowest, height / 100)
    highest = Math.max(highest, height / 100)
  }
  const natural = terrainHeightGrid(meta)
  const first = Math.ceil(lowest / interval - 1e-9)
  const contours: SiteContour[] = []
  for (let k = 0; k < MOST_CONTOURS; k++) {
    const z = (first + k) * interval
    if (z > highest + 1e-9) break
    const lines = traceContours(natural, z)
    if (lines.length > 0) contours.push({ z, lines })
  }
  return contours
}

function readEarthwork(
  meta: TerrainRecord,
  { name, kind, houseId, shape }: Excavation,
  [tx, ty, tz]: readonly [number, number, number],
): SiteEarthwork {
  const place = ([x, y]: PlanPoint): PlanPoint => [x + tx, y + ty]
  const { zbs, pads, steps = [] } = isPlatform(shape) ? shape : { zbs: null, pads: [] }
  const bottomLevel = (i: number) => zbs?.[i] ?? shape.zb
  return {
    name,
    platform: kind === 'platform',
    houseId,
    bottom: shape.bottom.map(place),
    top: shape.top.map(place),
    zBottom: shape.bottom.map((_, i) => bottomLevel(i) + tz),
    zTop: shape.top.map(([x, y], i) => (naturalHeightLocal(meta, x, y) ?? bottomLevel(i)) + tz),
    pads: pads.map(({ ring, z, zs, role, holes = [] }) => ({
      ring: ring.map(place),
      z: z + tz,
      zs: zs?.map((level) => level + tz),
      role,
      holes: holes.map((hole) => hole.map(place)),
    })),
    steps: steps.map(({ a, b, zLow, zHigh }) => ({
      a: place(a),
      b: place(b),
      zLow: zLow + tz,
      zHigh: zHigh + tz,
    })),
  }
}
