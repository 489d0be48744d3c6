/** Where the map was looked at last, remembered over restarts. */
import { isRecord } from '../../../shared/isRecord'
import type { MapPoint } from './geography'

export interface MapView extends MapPoint {
  zoom: number
}

export const TERRAIN_VIEW_KEY = 'tavelin.terrain.view'

const FRANCE: MapView = { lat: 46.6, lon: 2.4, zoom: 6 }

export function readMapView(): MapView {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(TERRAIN_VIEW_KEY) ?? 'null')
    return isMapView(stored) ? stored : FRANCE
  } catch {
    return FRANCE
  }
}

export function storeMapView({ lat, lon, zoom }: MapView) {
  try {
    localStorage.setItem(TERRAIN_VIEW_KEY, JSON.stringify({ lat, lon, zoom }))
  } catch {
    // the next opening then starts from the last view that was stored
  }
}

const isMapView = (value: unknown): value is MapView =>
  isRecord(value) && [value.lat, value.lon, value.zoom].every(Number.isFinite)
