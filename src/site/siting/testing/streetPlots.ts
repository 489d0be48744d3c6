/** Plain plots whose street is known. */
import type { TerrainResult } from '../../../../shared/geo'
import { localFrame, toLonLat } from '../../../../shared/localFrame'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import { averageXy, type PlanPoint } from '../../../geometry/plan/planVectors'
import { type PlanRect, rectArea } from '../../../geometry/plan/rects'
import { terrainAround } from '../../garden/testing/gardenPlots'

export const SIDES = [0, 1, 2, 3] // south, east, north, west

export type PlotForm = readonly [width: number, depth: number, slope: number]

/** A rectangle whose address is at one of its sides. */
export function plotAtStreet(
  side: number,
  [width, depth, slope]: PlotForm = [32, 36, 0.03],
): { plot: TerrainResult; street: [PlanPoint, PlanPoint] } {
  const ring = rectPolygon([-width / 2, -depth / 2, width / 2, depth / 2])
  const street = [ring[side]!, ring[(side + 1) % 4]!] as [PlanPoint, PlanPoint]
  const [x, y] = averageXy(street)
  const terrain = terrainAround(ring, slope, 1)
  const { lon, lat } = terrain.origin
  const [doorLon, doorLat] = toLonLat(localFrame(lon, lat), x * 1.1, y * 1.1)
  return { plot: { ...terrain, addressPoint: { lon: doorLon, lat: doorLat } }, street }
}

/** The same land, whose parcels were surveyed one by one. */
export function inParcels(plot: TerrainResult, rects: readonly PlanRect[]): TerrainResult {
  const parcelOf = (rect: PlanRect, k: number) => {
    return { id: `${k}`, label: `AB ${k}`, area: rectArea(rect), ring: rectPolygon(rect) }
  }
  return { ...plot, parcels: rects.map(parcelOf) }
}
