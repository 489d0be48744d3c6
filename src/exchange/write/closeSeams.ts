/**
 * Faces of a solid must meet corner by corner, or slicers take it for open. The triangulator leaves out triangles
 * without area: where corners lie in line, as under a row of windows, a long edge then passes some of them by.
 */
import { pointOnSegmentParam } from '../../geometry/segment'
import type { Vec3 } from '../../geometry/vec3'

type Corners = [a: number, b: number, c: number]

/**
 * The triangles of a face, cut further wherever one of its corners lies on an edge that nothing else shares.
 * `loops` are the outline and the holes, in the order of `positions`.
 */
export function closeSeams(
  positions: readonly Vec3[],
  indices: readonly number[],
  loops: readonly (readonly string[])[],
): readonly number[] {
  const whole = positions.length + 2 * (loops.length - 1) - 2
  if (indices.length === 3 * whole) return indices

  const triangles: Corners[] = []
  for (let i = 0; i < indices.length; i += 3) triangles.push([indices[i]!, indices[i + 1]!, indices[i + 2]!])
  const edge = (from: number, to: number) => from * positions.length + to
  const edges = new Set(triangles.flatMap(([a, b, c]) => [edge(a, b), edge(b, c), edge(c, a)]))
  for (const [from, to] of outlineEdges(loops)) edges.add(edge(to, from)) // as the neighbouring face has it

  const closed: number[] = []
  for (let triangle = triangles.pop(); triangle; triangle = triangles.pop()) {
    const [a, b, c] = triangle
    const cut = (
      [
        [a, b, c],
        [b, c, a],
        [c, a, b],
      ] as Corners[]
    )
      .filter(([from, to]) => !edges.has(edge(to, from)))
      .map(([from, to, opposite]) => ({ from, to, opposite, at: cornerBetween(positions, from, to) }))
      .find(({ at }) => at >= 0)
    if (!cut) {
      closed.push(a, b, c)
      continue
    }
    const { from, to, opposite, at } = cut
    for (const [p, q] of [
      [from, at],
      [at, to],
      [at, opposite],
      [opposite, at],
    ] as const)
      edges.add(edge(p, q))
    triangles.push([from, at, opposite], [at, to, opposite])
  }
  return closed
}

function outlineEdges(loops: readonly (readonly string[])[]): [from: number, to: number][] {
  let start = 0
  return loops.flatMap(({ length }) => {
    const first = start
    start += length
    return Array.from({ length }, (_, i): [number, number] => [first + i, first + ((i + 1) % length)])
  })
}

/** -1 when there is none. */
const cornerBetween = (positions: readonly Vec3[], from: number, to: number) =>
  positions.findIndex(
    (position, i) =>
      i !== from && i !== to && pointOnSegmentParam(position, positions[from]!, positions[to]!) !== null,
  )
