/** A wall across a cut corner, with the wedges that join it to its neighbours. */

import { translationXYZ } from '../../../geometry/mat4'
import { round4 } from '../../../geometry/plan/planGrid'
import { clipPolygonXy } from '../../../geometry/plan/planPolygons'
import {
  lengthXy,
  normalizeXy,
  type PlanPoint,
  round4Xy,
  samePointXy,
  subXy,
} from '../../../geometry/plan/planVectors'
import { signedAreaXy } from '../../../geometry/polygon'
import { PLAN_ROUNDING, SAME_PLACE } from '../../../geometry/tolerances'
import { createPart } from '../../../model/solids/createPart'
import { ARCH_LAYERS } from '../../layers'
import type { ChamferSlant } from '../records'
import { FLOOR_FINISH_DEPTH } from '../structure/buildUps'
import { CLADDING_GAP, CLADDING_THICKNESS, slantAccentHeight } from './cladding'
import { addStructurePart, type LevelBuildContext } from './context'
import { softenEdges } from './corners'
import { buildPolygonPrism } from './unionPrisms'
import type { WallBody } from './wallBody'
import { framePolygon, toFrame } from './wallFrame'
import { buildWallPanel } from './wallPanel'

/** Between the slant and its neighbour a wedge may be left that has no body once it is rounded. */
const NO_AREA = 1e-7
const MIN_STRIP = 0.01

/** The ends of the wall's polygon beyond its straight part: masonry outside, lining inside. */
export function buildCornerJoints(
  { model, program, level }: LevelBuildContext,
  { a, b, poly }: ChamferSlant,
  { id, frame, depth, height }: WallBody,
): void {
  const { build } = addStructurePart(model, id, 'Raccords d’angle', program.materials.walls, {
    type: 'wall-corner',
  })
  const local = poly.map((point) => toFrame(frame, point))
  const ceiling = round4(level.height + FLOOR_FINISH_DEPTH)
  for (const end of [clipPolygonXy(local, [1, 0], 0), clipPolygonXy(local, [-1, 0], -frame.length)]) {
    const pieces = [
      { outline: clipPolygonXy(end, [0, 1], depth), top: height, material: null },
      { outline: clipPolygonXy(end, [0, -1], -depth), top: ceiling, material: 'placo' },
    ]
    for (const { outline, top, material } of pieces) {
      const rounded = outline.map(round4Xy)
      if (Math.abs(signedAreaXy(rounded)) > NO_AREA) buildPolygonPrism(build, rounded, [0, top, material])
    }
  }
  // Only the ends of the slant on the outline are corners of the house.
  const corners = [a, b].map((point) => toFrame(frame, point))
  softenEdges(build.mesh, (p, q) => {
    if (p.z === q.z) return p.z === height
    return !corners.some((corner) => samePointXy([p.x, p.y], corner, SAME_PLACE))
  })
}

/** The cladding covers the whole slant, with a strip around each corner up to the neighbouring wall. */
export function buildSlantedCladding(context: LevelBuildContext, slant: ChamferSlant, body: WallBody): void {
  const height = slantAccentHeight(context, body.wall, body.height)
  if (height === null) return
  const { build } = createPart(context.model, body.id, {
    name: 'Parement',
    material: context.program.design!.accent!,
    tagId: ARCH_LAYERS.structure.id,
    transform: translationXYZ(-slant.from, 0),
    meta: {
      type: 'cladding',
      length: slant.length,
      height: round4(height),
      thickness: CLADDING_THICKNESS,
      from: 0,
      to: slant.length,
    },
  })
  const cuts = body.cuts
    .filter((cut) => cut.z0 < height)
    .map((cut) => ({ ...cut, x0: cut.x0 + slant.from, x1: cut.x1 + slant.from }))
  buildWallPanel(build, { span: [0, slant.length], y0: -CLADDING_THICKNESS, y1: -CLADDING_GAP, height }, cuts)

  // Strips around the corners carry it on to the neighbouring walls.
  const { a, b, d, poly } = slant
  const afterB = poly[(poly.findIndex((point) => samePointXy(point, b, PLAN_ROUNDING)) + 1) % poly.length]!
  for (const [p, q] of [
    [poly[0]!, a],
    [b, afterB],
  ] satisfies [PlanPoint, PlanPoint][]) {
    const edge = subXy(q, p)
    const length = lengthXy(edge)
    if (length < MIN_STRIP) continue
    const side = { origin: p, d: normalizeXy(edge) }
    const strip = framePolygon(side, [0, -CLADDING_THICKNESS, length, -CLADDING_GAP])
    const outline = strip.map((point) => round4Xy(toFrame({ origin: a, d }, point)))
    buildPolygonPrism(build, outline, [0, height])
  }
  softenEdges(
    build.mesh,
    (p, q) => p.z !== q.z && (p.x < -PLAN_ROUNDING || p.x > slant.length + PLAN_ROUNDING),
  )
}
