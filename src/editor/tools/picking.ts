/** What lies under the pointer, as the group being edited sees it. */
import { dotVec3, lerpVec3, subVec3, type Vec3 } from '../../model/geometry/vec3'
import type { EditorController } from '../EditorController'
import { isWithin } from '../paths'
import type { InferenceResult, InferOptions, InstancePath, ToolPointer } from '../records'
import { hiddenFrom } from '../view/InferenceEngine'

/** An edge or a face of the group's own mesh, an object placed directly in it, or something outside. */
export type ScreenPick =
  { kind: 'edge' | 'face' | 'instance'; id: string; point: Vec3 } | { kind: 'outside'; point: Vec3 }

export const EDGE_PICK_PX = 6

/** The point that the user means. Alt keeps it from snapping. */
export const inferAt = (
  { inference }: EditorController,
  { x, y, alt }: ToolPointer,
  options: Omit<InferOptions, 'noSnap'> = {},
): InferenceResult => inference.infer(x, y, { ...options, noSnap: alt })

export function samePick(a: ScreenPick | null, b: ScreenPick | null): boolean {
  if (!a || !b) return a === b
  if (a.kind === 'outside' || b.kind === 'outside') return a.kind === b.kind
  return a.kind === b.kind && a.id === b.id
}

/** Edges win over faces when they are near and not hidden. */
export function pickInContext(editor: EditorController, x: number, y: number): ScreenPick | null {
  const { viewport, renderer, inference, contextPath } = editor
  const ray = viewport.ray(x, y)
  const face = renderer.pickFace(ray)
  const depthLimit = hiddenFrom(face)
  let best: { path: InstancePath; id: string; point: Vec3 } | null = null
  let bestDistance = EDGE_PICK_PX

  inference.screenEdges.near(x, y, EDGE_PICK_PX, (edge, a, b) => {
    if (a.z > 1 || b.z > 1 || !isWithin(edge.path, contextPath)) return
    const [dx, dy] = [b.x - a.x, b.y - a.y]
    const lengthSq = dx * dx + dy * dy
    const t = lengthSq ? Math.min(1, Math.max(0, ((x - a.x) * dx + (y - a.y) * dy) / lengthSq)) : 0
    const distance = Math.hypot(a.x + dx * t - x, a.y + dy * t - y)
    if (distance > EDGE_PICK_PX || (best && distance >= bestDistance)) return
    const point = lerpVec3(edge.a, edge.b, t)
    if (dotVec3(subVec3(point, ray.origin), ray.direction) > depthLimit) return
    best = { path: edge.path, id: edge.edgeId, point }
    bestDistance = distance
  })

  const edge = best as { path: InstancePath; id: string; point: Vec3 } | null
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
