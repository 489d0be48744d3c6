import type { OutdoorBox, PlanHouse } from '../records'

/** What stands in front of the façades. Nothing yet: the generator is about to hand out its boxes. */
export function outdoorStructureBoxes(_house: PlanHouse): OutdoorBox[] {
  return []
}
