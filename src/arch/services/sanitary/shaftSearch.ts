import type { MepBuilder } from '../builder/MepBuilder'
import type { ServiceShaft } from '../builder/records'

/** The service shafts of the house, not reserved yet. */
export function layOutShafts(_builder: MepBuilder): ServiceShaft[] {
  return []
}
