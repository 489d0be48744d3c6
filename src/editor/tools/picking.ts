/** What lies under the pointer, as the group being edited sees it. */
import { dotVec3, subVec3, type Vec3 } from '../../geometry/vec3'
import type { EditorController } from '../EditorController'
import { isWithin } from '../paths'
import type { InferenceResult, InferOptions, InstancePath, ToolPointer } from '../records'
import { hiddenFrom, isBehind } from '../view/InferenceEngine'
import { closestPointOnEdgeToRay } from '../view/rays'

/** An edge or a face of the group's own mesh, an object placed directly in it, or something outside. */
export type ScreenPick =
  { kind: 'edge' | 'face' | 'instance'; id: string; point: Vec3 } | { kind: 'outside'; point: Vec3 }

const EDGE_PICK_PX = 6

/** The point that the user means. Alt keeps it from snapping. */
export const inferAt = (
  { inference }: EditorController,
  { x, y, alt }: ToolPointer,
  options: Omit<InferOptions, 'noSnap'> = {},
): InferenceResult => inference.infer(x, y, { ...options, noSnap: alt })

/** Whether a point is seen within so many pixels of the pointer. */
export function isNearPointer(
  { viewport }: EditorController,
  point: Vec3,
  { x, y }: Pick<ToolPointer, 'x' | 'y'>,
  reach: number,
): boolean {
  const screen = viewport.toScreen(point)
  return screen.z <= 1 && Math.hypot(screen.x - x, screen.y - y) <= reach
}

export function samePick(a: ScreenPick | null, b: ScreenPick | null): boolean {
  if (!a || !b) return a === b
  if (a.kind === 'outside' || b.kind === 'outside') return a.kind === b.kind
  return a.kind === b.kind && a.id === b.id
}

interface NearEdge {
  path: InstancePath
  id: string
  point: Vec3
  distance: number // in pixels
}

/** Edges that are drawn win over faces when they are near and in sight. */
export function pickInContext(editor: EditorController, x: number, y: number): ScreenPick | null {
  const { viewport, renderer, inference, contextPath } = editor
  const ray = viewport.ray(x, y)
  const face = renderer.pickFace(ray)
  const depthLimit = hiddenFrom(face)
  const nearest: { edge: NearEdge | null } = { edge: null }
  const doubtful: NearEdge[] = []
  let reach = EDGE_PICK_PX

  inference.screenEdges.near(x, y, reach, (edge, a, b, distance) => {
    const isMeant = !edge.soft && a.z <= 1 && b.z <= 1 && isWithin(edge.path, contextPath)
    if (!isMeant || (nearest.edge && distance === reach)) return undefined
    const point = closestPointOnEdgeToRay(edge, ray)
    if (dotVec3(subVec3(point, ray.origin), ray.direction) > depthLimit) return undefined
    const found = { path: edge.path, id: edge.edgeId, point, distance }
    if (isBehind(face, ray, point)) {
      doubtful.push(found)
      return undefined
    }
    nearest.edge = found
    reach = distance
    return reach
  })

  const nearer = doubtful.filter(({ distance }) => !nearest.edge || distance < reach)
  nearer.sort((a, b) => a.distance - b.distance)
  const edge = nearer.find(({ point }) => renderer.isInSight(point)) ?? nearest.edge
  if (edge) return classify(contextPath, edge.path, { kind: 'edge', id: edge.id, point: edge.point })
  return face && classify(contextPath, face.path, { kind: 'face', id: face.faceId, point: face.point })
}

function classify(
  context: InstancePath,
  path: InstancePath,
  own: { kind: 'edge' | 'face'; id: string; point: Vec3 },
): ScreenPick {
  if (!isWithin(path, context)) return { kind: 'outside', point: own.point }
  const id = path[context.length]
  return id === undefined ? own : { kind: 'instance', id, point: own.point }
}

/** The edge and, when it belongs to a circle or an arc, the rest of that curve. */
export function curveEdges({ context: { mesh } }: EditorController, edgeId: string): string[] {
  const curve = mesh.edges.get(edgeId)?.curve
  if (!curve) return [edgeId]
  return [...mesh.edges.values()].filter((edge) => edge.curve === curve).map(({ id }) => id)
}
