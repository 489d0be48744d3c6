import type { MepBuilder } from '../builder/MepBuilder'
import type { PanelSpot } from '../builder/records'

/** Finds the consumer unit a wall, and reserves it. */
export function placePanel(_builder: MepBuilder): PanelSpot | null {
  return null
}
