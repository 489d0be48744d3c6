/** The plane in which a shape is drawn, and where the pointer meets it. All in world coordinates. */
import { isPointOnPlane, type Plane, planeFromPointNormal, projectOntoPlane } from '../../geometry/plane'
import {
  AXIS_X,
  AXIS_Y,
  AXIS_Z,
  addVec3,
  crossVec3,
  dotVec3,
  isZeroVec3,
  negateVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../../geometry/vec3'
import type { EditorController } from '../EditorController'
import type { InferenceResult, ToolPointer } from '../records'
import { SNAP_POINT_KINDS } from '../view/inferenceKinds'
import { rayPlanePoint } from '../view/rays'

export interface DrawingPlane {
  origin: Vec3
  normal: Vec3
  plane: Plane
  u: Vec3
  v: Vec3
}

/** The plane of the face that was met, otherwise the horizontal one through the point. */
export function planeAtInference({ point, face }: InferenceResult): DrawingPlane {
  return drawingPlane(point, face ? normalizeVec3(face.normal) : AXIS_Z)
}

const drawingPlane = (origin: Vec3, normal: Vec3): DrawingPlane => ({
  origin,
  normal,
  plane: planeFromPointNormal(origin, normal),
  ...planeAxes(normal),
})

/**
 * A corner or an edge belongs to several faces, and the pointer meets any of them there: the second point
 * then tells which plane is meant.
 */
export function planeThrough(first: InferenceResult, second: InferenceResult): DrawingPlane {
  const met = planeAtInference(first)
  if (!SNAP_POINT_KINDS.has(first.kind)) return met
  const others = [planeAtInference(second).normal, AXIS_Z].map((normal) => drawingPlane(first.point, normal))
  return [met, ...others].find(({ plane }) => isPointOnPlane(second.point, plane)) ?? met
}

/** u follows the world's X axis as far as the plane allows. */
export function planeAxes(normal: Vec3): { u: Vec3; v: Vec3 } {
  const reference = Math.abs(dotVec3(normal, AXIS_X)) < 0.99 ? AXIS_X : AXIS_Y
  const u = normalizeVec3(subVec3(reference, scaleVec3(normal, dotVec3(reference, normal))))
  return { u, v: normalizeVec3(crossVec3(normal, u)) }
}

/** The snapped point projected onto the plane; without one, where the pointer's ray meets the plane. */
export function pointOnDrawingPlane(
  editor: EditorController,
  { x, y }: ToolPointer,
  { kind, point }: InferenceResult,
  { plane }: DrawingPlane,
): Vec3 {
  if (SNAP_POINT_KINDS.has(kind)) return projectOntoPlane(point, plane)
  return rayPlanePoint(editor.viewport.ray(x, y), plane) ?? point
}

/** `length` metres from one point in the direction of another; null when both are the same. */
export function pointTowards(from: Vec3, other: Vec3, length: number): Vec3 | null {
  const direction = normalizeVec3(subVec3(other, from))
  return isZeroVec3(direction) ? null : addVec3(from, scaleVec3(direction, length))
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
