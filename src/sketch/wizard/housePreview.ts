import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import type { planHouse } from '../../arch/house/planner/planHouse'
import type { HouseLayout } from '../../arch/house/records'
import { errorText } from '../../editor/errorText'

export type PlanHouse = typeof planHouse

/** A planned house with its walls, or why there is none. */
type HousePreview = { layout: HouseLayout; fault: null } | { layout: null; fault: string }

export function previewHouse(planHouse: PlanHouse, ...wish: Parameters<PlanHouse>): HousePreview {
  try {
    return { layout: layoutHouse(planHouse(...wish)), fault: null }
  } catch (failure) {
    return { layout: null, fault: errorText(failure) }
  }
}
