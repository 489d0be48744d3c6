/** Options of the tools that ask for sizes. Metres and degrees. */
import type { NetworkSystem } from '../../arch/layers'
import type { OpeningTypeId } from '../../arch/walls/openingTypes'

interface OpeningSize {
  width: number
  height: number
  sill: number
}

const OPENING_SIZES = {
  door: { width: 0.9, height: 2.15, sill: 0 },
  'french-window': { width: 1.2, height: 2.15, sill: 0 },
  window: { width: 1.2, height: 1.25, sill: 0.95 },
  bay: { width: 2.4, height: 2.15, sill: 0 },
  hole: { width: 0.9, height: 2.1, sill: 0 },
} satisfies Record<OpeningTypeId, OpeningSize>

const RUN_DIAMETERS: Record<NetworkSystem, number> = {
  electric: 0.02,
  cold: 0.016,
  hot: 0.016,
  drain: 0.1,
}

export interface ToolOptions {
  wall: { thickness: number; height: number }
  opening: { type: OpeningTypeId; dims: Record<OpeningTypeId, OpeningSize> }
  network: { system: NetworkSystem; diameters: Record<NetworkSystem, number> }
  placeRotation: number
  excavate: { shape: 'rect' | 'polygon'; depth: number; slope: number }
}

export const DEFAULT_TOOL_OPTIONS: ToolOptions = {
  wall: { thickness: 0.2, height: 2.5 },
  opening: { type: 'door', dims: OPENING_SIZES },
  network: { system: 'electric', diameters: RUN_DIAMETERS },
  placeRotation: 0,
  excavate: { shape: 'rect', depth: 3, slope: 90 },
}
