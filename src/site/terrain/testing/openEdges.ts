import type { Vec3 } from '../../../geometry/vec3'
import type { Mesh } from '../../../model/mesh/mesh'

/** Lines, and edges with a face on one side only, by their places. */
export function openEdges(mesh: Mesh): string[] {
  const place = ({ x, y, z }: Vec3) => [x, y, z].map((value) => value.toFixed(4)).join()
  return [...mesh.edges.values()]
    .filter(({ faces }) => faces.size < 2)
    .map(({ a, b }) => [place(mesh.pos(a)), place(mesh.pos(b))].sort().join(' – '))
    .sort()
}
