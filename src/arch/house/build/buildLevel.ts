import type { Model } from '../../../model/document/model'
import type { RoomFixture } from '../finishes/tiling'
import type { HouseLayout, HouseProgram } from '../records'
import { buildCanopy } from './canopy'
import { addStructurePart, type LevelBuildContext } from './context'
import { buildLowerFlatRoof } from './flatRoof'
import { buildFloors } from './floors'
import { buildSillsAndThresholds } from './sills'
import { buildStairs } from './stairParts'
import { buildTopRoof } from './topRoof'
import { buildLevelWalls } from './walls'

/** One storey with everything that stands on its floor and covers it. */
export function buildLevel(
  model: Model,
  houseId: string,
  program: HouseProgram,
  layout: HouseLayout,
  index: number,
  fixtures: readonly RoomFixture[],
): void {
  const level = layout.levels[index]!
  const { name, z, height } = level
  const group = addStructurePart(model, houseId, name, null, { type: 'house-level', level: index, z, height })
  const context: LevelBuildContext = {
    model,
    program,
    layout,
    level,
    prev: layout.levels[index - 1] ?? null,
    next: layout.levels[index + 1] ?? null,
    parent: group.def.id,
    fixtures,
  }
  buildFloors(context)
  buildLevelWalls(context)
  buildSillsAndThresholds(context)
  buildStairs(context)
  if (index === 0) buildCanopy(context)
  if (context.next) buildLowerFlatRoof(context)
  else buildTopRoof(context)
}
