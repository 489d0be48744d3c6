/** The polygons of a plan as the content of a mesh in the document. */

import { emptyPackedMesh, type PackedMesh, SOFT_FLAG } from '../../../model/mesh/packedMesh'
import { PairIndex } from '../../../model/mesh/pairIndex'
import type { FaceMesh } from '../plan/faceMesh'

/** Vertices that nothing uses are left out. Where two faces meet, the first one says whether the edge is soft. */
export function packFaceMesh(plan: FaceMesh, materialOf: (index: number) => string | null): PackedMesh {
  const packed = emptyPackedMesh()
  const { points, edges, loops, materials } = packed
  const places = new Int32Array(plan.vx.length / 3).fill(-1)
  const placeOf = (vertex: number) => {
    if (places[vertex]! < 0) {
      places[vertex] = points.length / 3
      points.push(plan.vx[3 * vertex]!, plan.vx[3 * vertex + 1]!, plan.vx[3 * vertex + 2]!)
    }
    return places[vertex]!
  }
  const known = new PairIndex(plan.soft.length + plan.lines.length / 2)
  const addEdge = (a: number, b: number, flags: number) => {
    if (known.find(a, b) >= 0) return
    known.add(a, b, edges.length / 3)
    edges.push(a, b, flags)
  }

  let side = 0
  for (let at = 0; at < plan.faces.length; ) {
    const count = plan.faces[at++]!
    loops.push(count)
    for (let k = 0; k < count; k++) {
      const length = plan.faces[at++]!
      const loop = Array.from(plan.faces.subarray(at, at + length), placeOf)
      at += length
      loops.push(length)
      loop.forEach((vertex, i) => {
        loops.push(vertex)
        addEdge(vertex, loop[(i + 1) % length]!, plan.soft[side++] ? SOFT_FLAG : 0)
      })
    }
  }
  plan.front.forEach((front, face) => {
    materials.push(materialOf(front), materialOf(plan.back[face]!))
  })
  for (let i = 0; i < plan.lines.length; i += 2) {
    addEdge(placeOf(plan.lines[i]!), placeOf(plan.lines[i + 1]!), 0)
  }
  return packed
}
