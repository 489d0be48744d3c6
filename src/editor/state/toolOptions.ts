/** Options of the tools that ask for sizes. Metres and degrees. */
import type { NetworkSystem } from '../../arch/layers'
import { type CutStyle, OPENING_STYLES } from '../../arch/walls/openingStyles'

interface OpeningSize {
  width: number
  height: number
  sill: number
}

const RUN_DIAMETERS: Record<NetworkSystem, number> = {
  electric: 0.02,
  cold: 0.016,
  hot: 0.016,
  drain: 0.1,
}

export interface ToolOptions {
  wall: { thickness: number; height: number }
  opening: { type: CutStyle; dims: Record<CutStyle, OpeningSize> }
  network: { system: NetworkSystem; diameters: Record<NetworkSystem, number> }
  placeRotation: number
  excavate: { shape: 'rect' | 'polygon'; depth: number; slope: number }
}

export const DEFAULT_TOOL_OPTIONS: ToolOptions = {
  wall: { thickness: 0.2, height: 2.5 },
  opening: { type: 'door', dims: OPENING_STYLES },
  network: { system: 'electric', diameters: RUN_DIAMETERS },
  placeRotation: 0,
  excavate: { shape: 'rect', depth: 3, slope: 90 },
}
