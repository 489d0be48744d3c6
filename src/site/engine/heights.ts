/** The height of the dug ground, read from the shapes of the excavations and never from a mesh. */
import { remembering, rememberingWhile } from '../../../shared/remember'
import { pointsBoundsXy } from '../../geometry/plan/planVectors'
import { insetRect } from '../../geometry/plan/rects'
import { distanceToPolygon2d, isInsideRing, pointInPolygon2d } from '../../geometry/polygon'
import { type ExcavationFace, excavationFaces, padHeight } from './faces'
import { type HeightGrid, planeHeight } from './heightGrid'
import { boundsHold } from './rings'
import { type ExcavationShape, isPlatform } from './shape'
import { type Triangle, triangleBounds, triangulateExcavationFace } from './volumes'

/** What a list of excavations needs to be asked for heights. */
interface Dug {
  readonly shape: ExcavationShape
}

/** A point this far outside an embankment still lies on it. */
const BESIDE = 0.001

/** The first excavation that holds the point. */
export function excavationAt<E extends Dug>(list: readonly E[] | undefined, x: number, y: number): E | null {
  const holds = ({ shape }: E) =>
    boundsHold(topBounds(shape), x, y) && (isInsideRing(x, y, shape.top) || isInsideRing(x, y, shape.bottom))
  return list?.find(holds) ?? null
}

/** Kept for each shape: heights are asked for by the thousand, mostly far from all excavations. */
const topBounds = remembering(({ top }: ExcavationShape) => pointsBoundsXy(top))

/** `natural` is the ground's own height there; `grid` the natural ground. */
export function heightWithExcavations(
  list: readonly Dug[] | undefined,
  natural: number,
  x: number,
  y: number,
  grid: HeightGrid,
): number {
  const excavation = excavationAt(list, x, y)
  return excavation ? (dugHeightAt(excavation.shape, x, y, grid) ?? natural) : natural
}

/** Null outside the shape, and on the line of an upright wall. */
function dugHeightAt(shape: ExcavationShape, x: number, y: number, grid: HeightGrid): number | null {
  if (isPlatform(shape)) {
    const pad = shape.pads.find(({ ring }) => isInsideRing(x, y, ring))
    if (pad) return padHeight(pad, x, y)
  } else if (isInsideRing(x, y, shape.bottom)) return shape.zb

  const p = { x, y }
  let nearest: { triangle: Triangle; distance: number } | null = null
  for (const { corners, bounds } of talusTriangles(shape, grid)) {
    if (!boundsHold(bounds, x, y)) continue
    if (pointInPolygon2d(p, corners)) return planeHeight(...corners, x, y)
    const distance = distanceToPolygon2d(p, corners)
    if (distance < (nearest?.distance ?? BESIDE)) nearest = { triangle: corners, distance }
  }
  return nearest && planeHeight(...nearest.triangle, x, y)
}

/** The sloping sides, with their bounds a little enlarged. Kept for each shape as long as the same ground is asked for. */
const talusTriangles = rememberingWhile(
  (_: ExcavationShape, grid: HeightGrid) => [grid],
  (shape, grid) =>
    excavationFaces(grid, shape)
      .filter(isSloping)
      .flatMap(triangulateExcavationFace)
      .map((corners) => ({ corners, bounds: insetRect(triangleBounds(corners), -BESIDE) })),
)

/** An embankment or a pit's sloping side. */
export function isSloping({ kind, up }: ExcavationFace): boolean {
  return kind !== 'bottom' && Math.abs(up.z) > 1e-9
}
