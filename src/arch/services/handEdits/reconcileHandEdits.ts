/**
 * A generated house keeps its programme, while the user may go on changing its walls. Before anything is
 * fixed to them, and before plans are drawn, this finds out how they stand now.
 */

import { transformPoint } from '../../../geometry/mat4'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { vec3 } from '../../../geometry/vec3'
import { localizeName } from '../../../i18n/names/localizeName'
import type { Model } from '../../../model/document/model'
import { interiorExtent, wallSideOfRoom } from '../../house/layout/sides'
import type { HouseLayout, Interval, LevelPlan, PlanOpening, PlanWall } from '../../house/records'
import { FLOOR_FINISH_DEPTH } from '../../house/structure/buildUps'
import { tArchHouse } from '../../houseTexts'
import type { HandEdit } from '../report'
import { collectModelWalls, type ModelWall, wallPlanRect } from './modelWalls'
import { findWallOpenings, type WallHole } from './wallOpenings'

export interface HandEditResult {
  layout: HouseLayout
  removed: Set<PlanWall> // walls that nothing may be fixed to
  edits: HandEdit[]
  warnings: string[]
}

/** Beyond this a wall was moved, and an opening is another one. */
const WALL_EDIT_TOLERANCE = 0.1
const WIDTH_TOLERANCE = 0.12

const WARNINGS = {
  deleted: 'editWallDeleted',
  moved: 'editWallMoved',
  'opening-added': 'editOpeningAdded',
  'opening-removed': 'editOpeningRemoved',
} as const satisfies Record<HandEdit['change'], string>

/**
 * The layout as the house stands now: with openings cut by hand, and without the walls that are gone.
 * Openings filled in by hand stay in it, so that their place is kept free. The given layout is not changed.
 */
export function reconcileHandEdits(model: Model, houseDef: string, given: HouseLayout): HandEditResult {
  const result: HandEditResult = { layout: given, removed: new Set(), edits: [], warnings: [] }
  const unmatched = collectModelWalls(model, houseDef)
  if (unmatched.length === 0) return result
  result.layout = copyPlanLayout(given)
  for (const level of result.layout.levels) {
    const note = (wall: PlanWall, change: HandEdit['change']) => {
      const names = { level: localizeName(level.name), wall: localizeName(wall.name) }
      result.edits.push({ wall: wall.name, level: level.index, change })
      result.warnings.push(tArchHouse(WARNINGS[change], names))
    }
    for (const wall of level.walls) {
      const found = takeNearest(unmatched, level, wall)
      const change = found ? changeOf(found, level, wall) : 'deleted'
      if (change) {
        result.removed.add(wall)
        note(wall, change)
      } else compareOpenings(model, found!, level, wall, note)
    }
  }
  return result
}

/** Openings can be added to the copy; everything else is shared. */
function copyPlanLayout(layout: HouseLayout): HouseLayout {
  return {
    ...layout,
    levels: layout.levels.map((level) => ({
      ...level,
      openings: [...level.openings],
      walls: level.walls.map((wall) => ({ ...wall, openings: [...wall.openings] })),
    })),
  }
}

function takeNearest(walls: ModelWall[], level: LevelPlan, wall: PlanWall): ModelWall | null {
  let nearest: ModelWall | null = null
  let least = Infinity
  for (const candidate of walls) {
    if (candidate.level !== level.index || candidate.name !== wall.name) continue
    const deviation = deviationOf(candidate, wall)
    if (deviation >= least) continue
    nearest = candidate
    least = deviation
  }
  if (nearest) walls.splice(walls.indexOf(nearest), 1)
  return nearest
}

/** How far the wall stands from where it was built. */
function deviationOf(found: ModelWall, { slant, rect }: PlanWall): number {
  if (!slant) return Math.max(...wallPlanRect(found).map((edge, i) => Math.abs(edge - rect[i]!)))
  const { a, d, from, to } = slant
  const [ux, uy, , , , , , , , , , , x, y] = found.m
  const length = to - from
  return Math.max(
    Math.abs(x - a[0] - d[0] * from),
    Math.abs(y - a[1] - d[1] * from),
    Math.abs(ux - d[0]) * length,
    Math.abs(uy - d[1]) * length,
    Math.abs(found.length - length),
  )
}

function floorOffsetOf({ m }: ModelWall, level: LevelPlan): number {
  return level.z - m[14]
}

function changeOf(found: ModelWall, level: LevelPlan, wall: PlanWall): 'moved' | null {
  const lifted = Math.abs(floorOffsetOf(found, level) - FLOOR_FINISH_DEPTH)
  return Math.max(deviationOf(found, wall), lifted) > WALL_EDIT_TOLERANCE ? 'moved' : null
}

function compareOpenings(
  model: Model,
  found: ModelWall,
  level: LevelPlan,
  wall: PlanWall,
  note: (wall: PlanWall, change: HandEdit['change']) => void,
): void {
  const holes = findWallOpenings(model, found, floorOffsetOf(found, level))
  const isAt = ({ x0, x1 }: WallHole, position: number) =>
    Math.abs((x0 + x1) / 2 - position) < WALL_EDIT_TOLERANCE
  for (const hole of holes) {
    const isKnown = found.openings.some(
      ({ position, width }) => isAt(hole, position) && Math.abs(hole.x1 - hole.x0 - width) < WIDTH_TOLERANCE,
    )
    if (isKnown) continue
    wall.openings.push(level.openings.length)
    level.openings.push(openingOf(hole, found, level, wall))
    note(wall, 'opening-added')
  }
  for (const { position } of found.openings) {
    if (!holes.some((hole) => isAt(hole, position))) note(wall, 'opening-removed')
  }
}

function openingOf(hole: WallHole, found: ModelWall, level: LevelPlan, wall: PlanWall): PlanOpening {
  const sill = Math.max(0, hole.z0 - floorOffsetOf(found, level))
  const reachesFloor = sill < 0.05
  const leaf = found.leaves.find(({ x0, x1 }) => x0 < hole.x1 && x1 > hole.x0)
  const kind = !reachesFloor ? 'window' : !leaf ? 'hole' : leaf.door ? 'door' : 'window'
  const span = [hole.x0, hole.x1].map((x) => alongWall(found, wall, x)).sort((a, b) => a - b) as Interval
  return {
    kind,
    role: ({ door: 'door', hole: 'passage', window: 'window' } as const)[kind],
    wall: wall.index,
    center: (span[0] + span[1]) / 2,
    width: span[1] - span[0],
    height: Math.max(0.1, hole.z1 - hole.z0),
    sill: reachesFloor ? 0 : sill,
    rooms: roomsBeside(level, wall, span),
  }
}

/** From the wall's own frame to positions as the layout counts them. */
function alongWall({ m }: ModelWall, { slant, axis }: PlanWall, x: number): number {
  if (slant) return x + slant.from
  const point = transformPoint(m, vec3(x))
  const plan: PlanPoint = [point.x, point.y]
  return axis === 'x' ? plan[0] : plan[1]
}

function roomsBeside({ rooms }: LevelPlan, wall: PlanWall, [a, b]: Interval): number[] {
  return rooms
    .filter((room) => {
      if (wall.slant) return room.slants?.includes(wall.index) ?? false
      const side = wallSideOfRoom(room, wall)
      if (!side) return false
      const [lo, hi] = interiorExtent(room, side)
      return lo < b && hi > a
    })
    .map((room) => room.index)
}
