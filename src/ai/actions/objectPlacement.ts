/** Finds ready-made objects a place when the request names none. */
import type { EditorController } from '../../editor/EditorController'
import { round2 } from '../../geometry/plan/planGrid'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import type { Model } from '../../model/document/model'
import { findPlantSpots } from '../../site/garden/plantSpots'
import { analyzeGardenSite } from '../../site/garden/site'
import { polygonCentroid } from '../../site/garden/siteQueries'
import { listOccupiedFootprints } from '../../site/siting/footprints'
import { rectsOverlapWithMargin } from '../../site/siting/siteHouse'

export interface ObjectSpot {
  x: number
  y: number
  rot: number // degrees about the vertical
}

/** Between objects of one row. */
export const OBJECT_GAP = 0.5
const CLEARANCE = 0.3
const FARTHEST_SHIFT = 20
/** A view that looks down less than this meets the ground too far away. */
const LOOKING_DOWN = -0.08
const FARTHEST_AHEAD = 40
const USUALLY_AHEAD = 12

/** A row before the user's eyes, facing them, beside what stands there; over it when there is no room. */
export function placeObjectsInView(
  editor: EditorController,
  width: number,
  depth: number,
  count: number,
): ObjectSpot[] {
  const { anchor, rot } = placeInView(editor)
  const turn = (rot * Math.PI) / 180
  const along = [Math.cos(turn), Math.sin(turn)] as const
  const [halfX, halfY] = (rot / 90) % 2 ? [depth / 2, width / 2] : [width / 2, depth / 2]
  const occupied = listOccupiedFootprints(editor.model, [], { withGarden: true })
  const isFree = ({ x, y }: ObjectSpot) => {
    const box: PlanRect = [x - halfX, y - halfY, x + halfX, y + halfY]
    return !occupied.some(({ rect }) => rectsOverlapWithMargin(box, rect, CLEARANCE))
  }
  const rowAt = (shift: number) =>
    Array.from({ length: count }, (_, k): ObjectSpot => {
      const way = shift + (k - (count - 1) / 2) * (width + OBJECT_GAP)
      return { x: round2(anchor[0] + along[0] * way), y: round2(anchor[1] + along[1] * way), rot }
    })
  for (let shift = 0; shift <= FARTHEST_SHIFT; shift++) {
    const row = [rowAt(shift), rowAt(-shift)].find((spots) => spots.every(isFree))
    if (row) return row
  }
  return rowAt(0)
}

/**
 * Where the view meets the ground, and the quarter turn that faces the camera from there. A flat view meets it far
 * away; then the place is nearer, but no nearer than what the camera turns about, which the user is looking at.
 */
function placeInView({ viewport: { camera }, camera: { target } }: EditorController): {
  anchor: PlanPoint
  rot: number
} {
  const eye = camera.position
  const view = camera.getWorldDirection(eye.clone())
  const level = Math.hypot(view.x, view.y)
  const [x, y] = level > 1e-3 ? [view.x / level, view.y / level] : [0, 1]
  const farthest = Math.max(FARTHEST_AHEAD / Math.max(0.2, level), eye.distanceTo(target))
  const reach = Math.min(-eye.z / view.z, farthest)
  const anchor: PlanPoint =
    view.z < LOOKING_DOWN
      ? [eye.x + view.x * reach, eye.y + view.y * reach]
      : [eye.x + x * USUALLY_AHEAD, eye.y + y * USUALLY_AHEAD]
  return { anchor, rot: bearing(anchor, [eye.x, eye.y], 90) }
}

/** Around the terrace, or the house, and turned towards it. Fewer than `count` where there is no room. */
export function placeBarbecues(model: Model, count: number, clearance: number): ObjectSpot[] {
  const site = analyzeGardenSite(model)
  const terrace = site.terraces.at(-1)
  const [x, y] = site.center
  const anchors = terrace ? [terrace] : (site.house?.footprint ?? [rectPolygon([x - 1, y - 1, x + 1, y + 1])])
  const spots = findPlantSpots(site, count, 'arbuste', anchors, { wide: !terrace, radius: clearance })
  const middle = polygonCentroid(anchors.flat())
  return spots.map((spot) => ({ x: spot[0], y: spot[1], rot: bearing(spot, middle, 15) }))
}

/** The rotation that turns an object's front from one place towards another, in whole steps of degrees. */
function bearing([x, y]: PlanPoint, [toX, toY]: PlanPoint, step: number): number {
  const degrees = (Math.atan2(toX - x, -(toY - y)) * 180) / Math.PI
  return Math.round(degrees / step) * step + 0
}
