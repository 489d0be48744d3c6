/**
 * Turns a pointer position into the point that the user means: an end, a middle or a place on an edge,
 * a face, the ground; and, from where something is being drawn, the directions of the axes and of the
 * last edge met.
 */
import type { Ray } from 'three'
import { POINT_TOLERANCE } from '../../geometry/tolerances'
import { addVec3, distanceVec3, dotVec3, lerpVec3, scaleVec3, subVec3, type Vec3 } from '../../geometry/vec3'
import { isIgnored } from '../paths'
import type { FaceHit, Ignored, InferenceKind, InferenceResult, InferOptions, WorldEdge } from '../records'
import { tEditorCore } from '../texts/core'
import { DirectionGuide } from './DirectionGuide'
import type { EditorViewport } from './EditorViewport'
import { INFERENCE_KINDS } from './inferenceKinds'
import { closestPointOnEdgeToRay, rayGroundPoint } from './rays'
import { COVER, type SceneRenderer } from './SceneRenderer'
import { middleOnScreen, pixelsBetween, ScreenEdges, type ScreenPoint } from './ScreenEdges'

const SNAP_RADIUS_PX = 12

interface SnapKind {
  kind: InferenceKind
  bonus: number // how many pixels nearer an edge may be before it wins over its own end or middle
}

const END: SnapKind = { kind: 'endpoint', bonus: 6 }
const MIDDLE: SnapKind = { kind: 'midpoint', bonus: 4 }
const ON_EDGE: SnapKind = { kind: 'on-edge', bonus: 0 }

const startOf = ({ a }: WorldEdge) => a
const endOf = ({ b }: WorldEdge) => b
const middleOf = ({ a, b }: WorldEdge) => lerpVec3(a, b, 0.5)

/** Beyond this depth along the ray a point is hidden by the face under the pointer. */
export const hiddenFrom = (face: FaceHit | null) =>
  face ? face.distance + Math.max(0.02, 0.01 * face.distance) : Number.POSITIVE_INFINITY

interface Snap extends Pick<InferenceResult, 'kind' | 'point'> {
  edge: WorldEdge
  score: number // in pixels; the lowest wins
}

/** Whether the point lies behind the plane of the face under the pointer. Beside that face it may be in sight. */
export const isBehind = (face: FaceHit | null, ray: Ray, other: Vec3) =>
  face !== null &&
  dotVec3(subVec3(other, face.point), face.normal) * Math.sign(dotVec3(face.normal, ray.direction)) > COVER

const along = (ray: Ray, point: Vec3) => dotVec3(subVec3(point, ray.origin), ray.direction)

export class InferenceEngine {
  readonly screenEdges: ScreenEdges
  readonly guide: DirectionGuide
  /** The edge last snapped to, which lends its direction to what is drawn next. */
  private lastEdge: WorldEdge | null = null

  constructor(
    private readonly viewport: EditorViewport,
    private readonly renderer: SceneRenderer,
    groundHeight: (x: number, y: number) => number,
  ) {
    this.guide = new DirectionGuide(viewport, renderer, groundHeight)
    this.screenEdges = new ScreenEdges(viewport, renderer)
  }

  infer(x: number, y: number, options: InferOptions = {}): InferenceResult {
    const { from, lockedAxis, ignore, noSnap } = options
    const ray = this.viewport.ray(x, y)
    const face = this.renderer.pickFace(ray, ignore)
    const snap = noSnap ? null : this.snapToEdges(x, y, face, ray, ignore)
    if (snap) this.lastEdge = snap.edge
    const inferred = snap ?? this.surfacePoint(ray, face)
    if (!from) return inferred
    const guided = lockedAxis
      ? this.guide.alongLocked(from, lockedAxis, inferred, { x, y }, ignore)
      : this.guide.alongNearest(from, inferred, this.lastEdge, options)
    if (!guided) return inferred
    const { point, direction, kind } = guided
    return { ...inferred, point, kind, label: labelOf(kind), direction }
  }

  private surfacePoint(ray: Ray, face: FaceHit | null): InferenceResult {
    if (face) return result('on-face', face.point, face)
    const ground = rayGroundPoint(ray)
    if (ground) return result('ground', ground, null)
    const far = 0.5 * ray.origin.length() + 5
    return result('free', addVec3(ray.origin, scaleVec3(ray.direction, far)), null)
  }

  snapToEdges(
    x: number,
    y: number,
    face: FaceHit | null,
    ray: Ray,
    ignore?: Ignored,
  ): InferenceResult | null {
    const depthLimit = hiddenFrom(face)
    const best: { snap: Snap | null } = { snap: null }
    let bestScore = Number.POSITIVE_INFINITY
    const doubtful: Snap[] = [] // behind the face under the pointer, yet perhaps visible beside it

    const consider = (
      edge: WorldEdge,
      { kind, bonus }: SnapKind,
      screen: ScreenPoint,
      pointOf: (edge: WorldEdge) => Vec3,
    ) => {
      const distance = pixelsBetween(x, y, screen.x, screen.y)
      const score = distance - bonus
      if (distance > SNAP_RADIUS_PX || score >= bestScore || Math.abs(screen.z) > 1) return
      const point = pointOf(edge)
      if (along(ray, point) > depthLimit) return
      const snap = { kind, point, edge, score }
      if (isBehind(face, ray, point)) {
        doubtful.push(snap)
        return
      }
      best.snap = snap
      bestScore = score
    }
    this.screenEdges.near(x, y, SNAP_RADIUS_PX, (edge, a, b, distance) => {
      // nobody aims at lines that aren't drawn, and what ends on a hovering one would hover, too
      if (edge.soft || edge.hovers) return undefined
      if (ignore && isIgnored(ignore, edge.path, edge.edgeId)) return undefined
      consider(edge, END, a, startOf)
      consider(edge, END, b, endOf)
      if (distance - MIDDLE.bonus < bestScore) consider(edge, MIDDLE, middleOnScreen(a, b), middleOf)
      if (distance < bestScore && pixelsBetween(a.x, a.y, b.x, b.y) > 1) {
        const under = closestPointOnEdgeToRay(edge, ray)
        consider(edge, ON_EDGE, this.screenEdges.project(under), () => under)
      }
      return Math.min(SNAP_RADIUS_PX, bestScore + END.bonus) // farther away not even an end could win
    })

    const nearer = doubtful.filter(({ score }) => score < bestScore).sort((p, q) => p.score - q.score)
    const isSameCorner = (i: number) =>
      i > 0 && distanceVec3(nearer[i]!.point, nearer[i - 1]!.point) < POINT_TOLERANCE
    const snap =
      nearer.find(({ point }, i) => !isSameCorner(i) && this.renderer.isInSight(point, { ignore })) ??
      best.snap
    return snap && { ...result(snap.kind, snap.point, face), edge: snap.edge }
  }
}

const labelOf = (kind: InferenceKind) => {
  const { labelKey } = INFERENCE_KINDS[kind]
  return labelKey ? tEditorCore.dyn(labelKey) : ''
}

const result = (kind: InferenceKind, point: Vec3, face: FaceHit | null): InferenceResult => ({
  point,
  kind,
  label: labelOf(kind),
  face,
  edge: null,
  direction: null,
})
