import type { Model } from '../../../model/document/model'
import type { HouseLayout, PlanWall } from '../../house/records'
import type { HandEdit } from '../report'

export interface HandEditResult {
  layout: HouseLayout
  removed: Set<PlanWall> // walls that nothing may be fixed to
  edits: HandEdit[]
  warnings: string[]
}

/** The layout as the house stands now, after what the user changed on its walls. */
export function reconcileHandEdits(_model: Model, _houseDef: string, layout: HouseLayout): HandEditResult {
  return { layout, removed: new Set(), edits: [], warnings: [] }
}
