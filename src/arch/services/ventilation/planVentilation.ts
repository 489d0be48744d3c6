import type { MepBuilder } from '../builder/MepBuilder'
import type { VentilationPlan } from '../builder/records'

/** Where unit, vents and riser go; the riser's box is reserved. Null when nothing needs ventilation. */
export function planVentilation(_builder: MepBuilder): VentilationPlan | null {
  return null
}
