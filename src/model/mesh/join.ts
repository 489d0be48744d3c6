import type { Mesh } from './mesh'
import type { EdgeProps } from './records'

/** Adds the edge between two vertices, unless there is one or both are the same. */
export function joinVertices(mesh: Mesh, a: string, b: string, props?: EdgeProps): void {
  if (a !== b && mesh.edgeBetween(a, b) === undefined) mesh.addEdge(a, b, props)
}

/** Adds the edges that a closed loop lacks. */
export function joinLoop(mesh: Mesh, loop: readonly string[], props?: EdgeProps): void {
  loop.forEach((id, i) => {
    joinVertices(mesh, id, loop[(i + 1) % loop.length]!, props)
  })
}
