import type { MepBuilder } from '../builder/MepBuilder'
import type { ElectricRiser } from '../builder/records'

/** One riser for each pair of consecutive levels; null where there is no way up. */
export function planRisers(_builder: MepBuilder): (ElectricRiser | null)[] {
  return []
}
