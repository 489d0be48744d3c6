/**
 * Turns a pointer position into the point that the user means: an end, a middle or a place on an edge,
 * a face, the ground; and, from where something is being drawn, the directions of the axes and of the
 * last edge met.
 */
import { Ray, Vector3 } from 'three'
import { planeFromPointNormal } from '../../geometry/plane'
import { isOnSegment } from '../../geometry/segment'
import {
  AXIS_X,
  AXIS_Y,
  AXIS_Z,
  addVec3,
  crossVec3,
  distanceVec3,
  dotVec3,
  lengthSqVec3,
  lerpVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../../geometry/vec3'
import { isIgnored, isWithin } from '../paths'
import type { FaceHit, Ignored, InferenceKind, InferenceResult, InferOptions, WorldEdge } from '../records'
import { tEditorCore } from '../texts/core'
import type { EditorViewport } from './EditorViewport'
import { INFERENCE_KINDS, SNAP_POINT_KINDS } from './inferenceKinds'
import { closestPointOnEdgeToRay, closestPointOnLineToRay, linePlanePoint, rayGroundPoint } from './rays'
import type { SceneRenderer } from './SceneRenderer'
import { middleOnScreen, pixelsBetween, ScreenEdges, type ScreenPoint } from './ScreenEdges'

const SNAP_RADIUS_PX = 12
const CONSTRAINT_RADIUS_PX = 14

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

const AXIS_DIRECTIONS: readonly { direction: Vec3; kind: InferenceKind }[] = [
  { direction: AXIS_X, kind: 'axis-x' },
  { direction: AXIS_Y, kind: 'axis-y' },
  { direction: AXIS_Z, kind: 'axis-z' },
]

const COVER = 0.02 // metres behind a face at which an edge no longer belongs to it

const BEAM = 0.3 // metres: as thick as a beam may be for a post to end under it
const ALONG = 1e-3 // a face that rises less than this from a direction runs along it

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
  /** The edge last snapped to, which lends its direction to what is drawn next. */
  private lastEdge: WorldEdge | null = null

  constructor(
    private readonly viewport: EditorViewport,
    private readonly renderer: SceneRenderer,
  ) {
    this.screenEdges = new ScreenEdges(viewport, renderer)
  }

  infer(x: number, y: number, options: InferOptions = {}): InferenceResult {
    const ray = this.viewport.ray(x, y)
    const face = this.renderer.pickFace(ray, options.ignore)
    const snap = options.noSnap ? null : this.snapToEdges(x, y, face, ray, options.ignore)
    if (snap) this.lastEdge = snap.edge
    return this.constrain(snap ?? this.surfacePoint(ray, face), options)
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
      if (isIgnored(ignore, edge.path, edge.edgeId)) return undefined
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
    const snap = nearer.find(({ point }) => this.isInSight(point, ray.origin, ignore)) ?? best.snap
    return snap && { ...result(snap.kind, snap.point, face), edge: snap.edge }
  }

  /** Casts a ray at the point itself: from afar, the tolerance of `hiddenFrom` is thicker than a wall. */
  isInSight(point: Vec3, eye: Vector3, ignore?: Ignored, cover = COVER): boolean {
    const sight = new Ray(eye, new Vector3().copy(point).sub(eye).normalize())
    const hit = this.renderer.pickFace(sight, ignore)
    return hit === null || hit.distance >= along(sight, point) - cover
  }

  /** Keeps the point on a locked direction, or on one that it nearly follows. */
  constrain(inferred: InferenceResult, { from, lockedAxis, ignore }: InferOptions): InferenceResult {
    if (!from) return inferred
    if (lockedAxis) {
      const point =
        this.meeting(from, lockedAxis, inferred, ignore) ?? this.besideOnLine(from, lockedAxis, inferred)
      return movedAlong(inferred, point, lockedAxis, nearestAxisKind(lockedAxis))
    }
    if (INFERENCE_KINDS[inferred.kind].isExact) return inferred

    const start = this.viewport.toScreen(from)
    const end = this.viewport.toScreen(inferred.point)
    let best = { result: inferred, meets: false, distance: CONSTRAINT_RADIUS_PX }
    for (const { direction, kind } of this.directions(inferred)) {
      const ahead = this.viewport.toScreen(addVec3(from, direction))
      const [sx, sy] = [ahead.x - start.x, ahead.y - start.y]
      const length = Math.hypot(sx, sy)
      if (length < 1e-6) continue
      const distance = Math.abs((end.x - start.x) * sy - (end.y - start.y) * sx) / length
      if (distance >= CONSTRAINT_RADIUS_PX) continue
      const meeting = this.meeting(from, direction, inferred, ignore)
      const meets = meeting !== null
      if (meets === best.meets ? distance >= best.distance : best.meets) continue
      const point = meeting ?? this.closestOnLineToRay(from, direction, inferred.point)
      best = { result: movedAlong(inferred, point, direction, kind), meets, distance }
    }
    return best.result
  }

  /** Where a line meets the edge, the face or the beam under the pointer; null when it does so nowhere near. */
  private meeting(
    from: Vec3,
    direction: Vec3,
    { kind, edge, face, point }: InferenceResult,
    ignore: Ignored | undefined,
  ): Vec3 | null {
    if (INFERENCE_KINDS[kind].isExact || kind === 'free') return null
    const isNear = (place: Vec3, pointed = point) => {
      const [a, b] = [this.viewport.toScreen(place), this.viewport.toScreen(pointed)]
      return pixelsBetween(a.x, a.y, b.x, b.y) < CONSTRAINT_RADIUS_PX
    }
    if (edge) {
      const along = { origin: edge.a, direction: normalizeVec3(subVec3(edge.b, edge.a)) }
      const crossing = closestPointOnLineToRay(from, direction, along)
      if (isOnSegment(crossing, edge.a, edge.b)) return isNear(crossing) ? crossing : null
    }
    if (face || !edge) {
      const pointed = face?.point ?? point
      const place = linePlanePoint(from, direction, planeFromPointNormal(pointed, face?.normal ?? AXIS_Z))
      if (place && isNear(place, pointed)) return place
    }

    // a post ends under the middle of a beam, whose side is what the pointer meets
    const object = edge?.path ?? face?.path
    if (!object) return null
    const beside = this.closestOnLineToRay(from, direction, point)
    const ahead = normalizeVec3(subVec3(beside, from))
    const start = addVec3(from, scaleVec3(ahead, Math.max(COVER, distanceVec3(from, beside) - BEAM)))
    const hit = this.renderer.pickFace(new Ray(new Vector3().copy(start), new Vector3().copy(ahead)), ignore)
    const isMet =
      hit !== null &&
      isWithin(object, hit.path) &&
      Math.abs(dotVec3(hit.normal, ahead)) > ALONG &&
      isNear(hit.point) &&
      this.isInSight(hit.point, this.viewport.camera.position, ignore, BEAM)
    return isMet ? hit.point : null
  }

  /** A corner or an edge gives its own height, whatever lies behind it on the screen. */
  private besideOnLine(from: Vec3, direction: Vec3, { kind, point }: InferenceResult): Vec3 {
    return SNAP_POINT_KINDS.has(kind)
      ? addVec3(from, scaleVec3(direction, dotVec3(subVec3(point, from), direction)))
      : this.closestOnLineToRay(from, direction, point)
  }

  private directions({ face, edge, point }: InferenceResult): { direction: Vec3; kind: InferenceKind }[] {
    const directions = [...AXIS_DIRECTIONS]
    if (!this.lastEdge) return directions
    const along = normalizeVec3(subVec3(this.lastEdge.b, this.lastEdge.a))
    if (AXIS_DIRECTIONS.some(({ direction }) => Math.abs(dotVec3(along, direction)) > 0.999))
      return directions
    directions.push({ direction: along, kind: 'parallel' })
    const planes = edge ? this.renderer.facesAround(edge, point).map(({ n }) => n) : []
    for (const normal of face ? [...planes, face.normal] : planes) {
      const across = normalizeVec3(crossVec3(along, normal))
      if (lengthSqVec3(across) > 0.5) directions.push({ direction: across, kind: 'perpendicular' })
    }
    return directions
  }

  /** The point of a line nearest to the line of sight through `point`. */
  closestOnLineToRay(origin: Vec3, direction: Vec3, point: Vec3): Vec3 {
    const eye = this.viewport.camera.position
    const sight = { origin: eye, direction: normalizeVec3(subVec3(point, eye)) }
    return closestPointOnLineToRay(origin, direction, sight)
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

function movedAlong(
  inferred: InferenceResult,
  point: Vec3,
  direction: Vec3,
  kind: InferenceKind,
): InferenceResult {
  return { ...inferred, point, kind, label: labelOf(kind), direction }
}

function nearestAxisKind({ x, y, z }: Vec3): InferenceKind {
  const [ax, ay, az] = [Math.abs(x), Math.abs(y), Math.abs(z)]
  if (ax >= ay && ax >= az) return 'axis-x'
  return ay >= az ? 'axis-y' : 'axis-z'
}
