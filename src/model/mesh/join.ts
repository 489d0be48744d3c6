import type { Mesh } from './mesh'

/** Adds the edge between two vertices, unless there is one or both are the same. */
export function joinVertices(mesh: Mesh, a: string, b: string): void {
  if (a !== b && mesh.edgeBetween(a, b) === undefined) mesh.addEdge(a, b)
}

/** Adds the edges that a closed loop lacks. */
export function joinLoop(mesh: Mesh, loop: readonly string[]): void {
  loop.forEach((id, i) => {
    joinVertices(mesh, id, loop[(i + 1) % loop.length]!)
  })
}
