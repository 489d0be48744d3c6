/** The planes of the faces that a snapped point belongs to, whatever the pointer meets beside or behind them. */
import { transformNormal } from '../../geometry/mat4'
import { type Plane, planeFromPointNormal } from '../../geometry/plane'
import { POINT_TOLERANCE } from '../../geometry/tolerances'
import { distanceVec3, type Vec3 } from '../../geometry/vec3'
import { facesAtVertex } from '../../model/faces/queries'
import type { WorldEdge } from '../records'
import type { SceneNode } from './SceneTree'

/** In the world: those beside the edge; at one of its ends, all that meet there. */
export function facesAround(
  { definition: { mesh }, placed }: SceneNode,
  { edgeId, a, b }: WorldEdge,
  point: Vec3,
): Plane[] {
  const edge = mesh.edges.get(edgeId)
  if (!edge) return []
  const isAt = (end: Vec3) => distanceVec3(end, point) < POINT_TOLERANCE
  const faces = isAt(a) ? facesAtVertex(mesh, edge.a) : isAt(b) ? facesAtVertex(mesh, edge.b) : edge.faces
  return Array.from(faces, (id) => {
    const { normal } = mesh.face(id)
    return planeFromPointNormal(point, transformNormal(placed.toArray(), normal))
  })
}
