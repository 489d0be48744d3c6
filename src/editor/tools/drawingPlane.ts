/** The plane in which a shape is drawn, and where the pointer meets it. Points and directions in the world. */
import type { Ray } from 'three'
import { type Plane, planeFromPointNormal, projectOntoPlane } from '../../model/geometry/plane'
import {
  AXIS_X,
  AXIS_Y,
  AXIS_Z,
  addVec3,
  crossVec3,
  dotVec3,
  negateVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../../model/geometry/vec3'
import type { EditorController } from '../EditorController'
import type { InferenceKind, InferenceResult, ToolPointer } from '../records'

/** Exact points of the model, not projections onto something. */
export const SNAP_POINT_KINDS: ReadonlySet<InferenceKind> = new Set([
  'endpoint',
  'midpoint',
  'on-edge',
  'intersection',
])

export interface DrawingPlane {
  origin: Vec3
  normal: Vec3
  plane: Plane
  u: Vec3
  v: Vec3
}

/** A ray in any coordinates; its direction need not be a unit. */
interface Line {
  origin: Vec3
  direction: Vec3
}

/** The plane of the face that was met, otherwise the horizontal one through the point. */
export function planeAtInference({ point, face }: InferenceResult): DrawingPlane {
  const normal = face ? normalizeVec3(face.normal) : AXIS_Z
  return { origin: point, normal, plane: planeFromPointNormal(point, normal), ...planeAxes(normal) }
}

/** u follows the world's X axis as far as the plane allows. */
export function planeAxes(normal: Vec3): { u: Vec3; v: Vec3 } {
  const reference = Math.abs(dotVec3(normal, AXIS_X)) < 0.99 ? AXIS_X : AXIS_Y
  const u = normalizeVec3(subVec3(reference, scaleVec3(normal, dotVec3(reference, normal))))
  return { u, v: normalizeVec3(crossVec3(normal, u)) }
}

export function rayPlanePoint({ origin, direction }: Line, { n, d }: Plane): Vec3 | null {
  const t = (d - dotVec3(n, origin)) / dotVec3(n, direction)
  return Number.isFinite(t) && t >= 0 ? addVec3(origin, scaleVec3(direction, t)) : null
}

/** A snapped point brought into the plane, else where the pointer meets the plane. */
export function pointOnDrawingPlane(
  editor: EditorController,
  { x, y, alt }: ToolPointer,
  { plane }: DrawingPlane,
): { point: Vec3; inference: InferenceResult } {
  const inference = editor.inference.infer(x, y, { noSnap: alt })
  const point = SNAP_POINT_KINDS.has(inference.kind)
    ? projectOntoPlane(inference.point, plane)
    : (rayPlanePoint(editor.viewport.ray(x, y), plane) ?? inference.point)
  return { point, inference }
}

/** The point of an endless line that lies nearest to a ray; `point` itself when they run side by side. */
export function closestPointOnLineToRay(point: Vec3, direction: Vec3, ray: Ray): Vec3 {
  const line = normalizeVec3(direction)
  const between = subVec3(point, ray.origin)
  const slant = dotVec3(line, ray.direction)
  const denominator = 1 - slant * slant
  if (Math.abs(denominator) < 1e-9) return point
  const t = (slant * dotVec3(ray.direction, between) - dotVec3(line, between)) / denominator
  return addVec3(point, scaleVec3(line, t))
}

/** From the scene to the camera, in the coordinates of the group being edited: new faces look that way. */
export function cameraFacingLocal(editor: EditorController): Vec3 {
  const { elements } = editor.viewport.camera.matrixWorld
  const backwards = { x: elements[8], y: elements[9], z: elements[10] }
  return normalizeVec3(editor.toLocalDirection(backwards))
}

/** The normal of a drawing plane, turned towards the camera, in the coordinates of the group being edited. */
export function facingNormal(editor: EditorController, { normal }: DrawingPlane): Vec3 {
  const local = normalizeVec3(editor.toLocalDirection(normal))
  return dotVec3(local, cameraFacingLocal(editor)) < 0 ? negateVec3(local) : local
}
