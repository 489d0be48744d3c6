/** The accent material of a façade: on the gables, around the base or over the bedrooms. */
import { PLAN_EPSILON, round4 } from '../../../model/plan/planGrid'
import { NIGHT_ACCENT_USAGES } from '../catalogue/usages'
import type { Interval, PlanWall } from '../records'
import { FLOOR_FINISH_DEPTH } from '../structure/buildUps'
import { addStructurePart, type LevelBuildContext } from './context'
import { softenEdges, type WallEnd, wallEnds } from './corners'
import type { WallBody } from './wallBody'
import { localSpan } from './wallFrame'
import { buildWallPanel } from './wallPanel'

export const CLADDING_THICKNESS = 0.025
/** Between the cladding and the wall, so that their faces don't fall together. */
export const CLADDING_GAP = 0.001
const BASE_HEIGHT = 0.9

export function buildAccentCladding(context: LevelBuildContext, wall: PlanWall, body: WallBody): void {
  const { model, program } = context
  const { accent, accentOn = 'night' } = program.design!
  const height = accentHeight(context, body.height)
  if (height === null || (accentOn === 'gables' && wall.axis !== 'y')) return
  const shortest = accentOn === 'night' ? 2.4 : 0.3
  const spans = accentOn === 'night' ? nightSpans(context, wall, body) : [[0, body.frame.length] as Interval]
  const { start, end } = wallEnds(wall, context.level, body.frame)
  for (const [from, to] of spans) {
    if (to - from <= shortest + PLAN_EPSILON) continue
    const { build } = addStructurePart(model, body.id, 'Parement', accent!, {
      type: 'cladding',
      length: round4(to - from),
      height: round4(height),
      thickness: CLADDING_THICKNESS,
      from: round4(from),
      to: round4(to),
    })
    const x0 = from === 0 ? -aroundCorner(start) : from
    const x1 = to + (to === body.frame.length ? aroundCorner(end) : 0)
    buildWallPanel(
      build,
      { span: [x0, x1], y0: -CLADDING_THICKNESS, y1: -CLADDING_GAP, height },
      body.cuts.filter((cut) => cut.x1 > from && cut.x0 < to && cut.z0 < height),
    )
    const seams: number[] = []
    if (from === 0 && start.toSlant) seams.push(x0)
    if (to === body.frame.length && end.toSlant) seams.push(x1)
    // gables are clad from the ground to the roof
    const joints =
      accentOn === 'gables' ? [context.prev ? 0 : Number.NaN, context.next ? height : Number.NaN] : []
    softenEdges(build.mesh, (a, b) =>
      a.z === b.z ? joints.includes(a.z) : seams.some((x) => Math.abs(a.x - x) < 1e-4),
    )
  }
}

/** Cladding goes on over the end of the wall that owns the corner, and over the cladding of that wall. */
function aroundCorner({ beyond, toSlant }: WallEnd): number {
  return beyond > 0 && !toSlant ? beyond + CLADDING_THICKNESS : 0
}

/** Null where the design has no accent on this level. */
export function accentHeight({ program, level }: LevelBuildContext, wallHeight: number): number | null {
  if (program.design?.accentOn !== 'base') return wallHeight
  return level.index === 0 ? Math.min(wallHeight, FLOOR_FINISH_DEPTH + BASE_HEIGHT) : null
}

/** The façades of the bedrooms and their neighbours, joined across narrow gaps and up to near corners. */
function nightSpans({ level }: LevelBuildContext, wall: PlanWall, { frame }: WallBody): Interval[] {
  const spans = level.rooms
    .filter((room) => NIGHT_ACCENT_USAGES.has(room.usage))
    .flatMap((room) => room.facade.filter((piece) => piece.wall === wall.index))
    .map(({ a, b }): Interval => {
      const [from, to] = localSpan(frame, a, b)
      return [Math.max(0, from), Math.min(frame.length, to)]
    })
    .filter(([from, to]) => to > from)
    .sort((p, q) => p[0] - q[0])
  const joined: Interval[] = []
  for (const [from, to] of spans) {
    const last = joined.at(-1)
    if (last && from <= last[1] + 0.5 + PLAN_EPSILON) last[1] = Math.max(last[1], to)
    else joined.push([from, to])
  }
  return joined.map(([from, to]) => [
    from <= 0.6 + PLAN_EPSILON ? 0 : from,
    to >= frame.length - 0.6 - PLAN_EPSILON ? frame.length : to,
  ])
}
