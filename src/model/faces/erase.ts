/**
 * Erasing edges, with healing: flat neighbours of an erased edge merge into one face; faces that met
 * there at an angle disappear, while their other edges stay.
 */
import type { Mesh } from '../mesh/mesh'
import { facePlane, removeFaces, removeLooseVertices } from './queries'
import { type FaceChanges, rebuildFaces, snapshotFace } from './rebuild'

export function eraseEdges(mesh: Mesh, edgeIds: Iterable<string>): FaceChanges {
  const edges = [...new Set(edgeIds)].flatMap((id) => mesh.edges.get(id) ?? [])
  if (edges.length === 0) return { created: [], removed: [] }
  const faces = [...new Set(edges.flatMap((edge) => [...edge.faces]))]
  const oldFaces = faces.map((id) => snapshotFace(mesh, id))
  const planes = faces.map((id) => facePlane(mesh, id))
  const seedVertices = new Set(faces.flatMap((id) => mesh.faceVertices(id)))

  removeFaces(mesh, faces)
  for (const { id } of edges) mesh.removeEdge(id)
  removeLooseVertices(mesh, new Set(edges.flatMap(({ a, b }) => [a, b])))
  const { created, removed } = rebuildFaces(mesh, { planes, seedVertices, oldFaces })
  return { created, removed: [...faces, ...removed] }
}
