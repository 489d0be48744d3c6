/** The openings that a wall's front face has now, whoever made them. */
import type { Model } from '../../../model/document/model'
import type { ModelWall } from './modelWalls'

/** In the wall's own frame. */
export interface WallHole {
  x0: number
  x1: number
  z0: number
  z1: number
}

/** Above the finished floor: nothing that counts as an opening misses them all. */
const PROBE_HEIGHTS = [0.3, 1, 1.6, 2]
const STEP = 0.02
const END_MARGIN = 0.06
const MIN_WIDTH = 0.25
const ON_FACE = 0.002

/** `floorOffset`: height of the finished floor above the wall's base. */
export function findWallOpenings(model: Model, wall: ModelWall, floorOffset: number): WallHole[] {
  const edges = frontFaceEdges(model, wall.defId)
  const holes: WallHole[] = []
  if (edges.length === 0) return holes
  for (const probe of PROBE_HEIGHTS.map((height) => floorOffset + height)) {
    if (probe > wall.height - 0.05) continue
    for (const { from, to } of gapsAt(edges, probe, wall.length)) {
      const isKnown = holes.some(({ x0, x1, z0, z1 }) => x0 < to && x1 > from && probe >= z0 && probe <= z1)
      if (to - from < MIN_WIDTH || isKnown) continue
      const heights = crossingsOf(edges, 'x', (from + to) / 2)
      let [bottom, top] = [probe, probe]
      while (bottom - STEP >= 0 && !isOnMaterial(heights, bottom - STEP)) bottom -= STEP
      while (top + STEP < wall.height && !isOnMaterial(heights, top + STEP)) top += STEP
      const [z0, z1] = [Math.max(0, bottom - STEP / 2), Math.min(wall.height, top + STEP / 2)]
      holes.push({ x0: from - STEP / 2, x1: to + STEP / 2, z0, z1 })
    }
  }
  return holes
}

interface FacePoint {
  x: number
  z: number
}

/** Outlines and holes of all the faces that make up the front. */
function frontFaceEdges(model: Model, defId: string): [FacePoint, FacePoint][] {
  const { mesh } = model.def(defId)
  const front = [...mesh.faces.values()].filter(
    ({ normal, outer }) => normal.y <= -0.99 && outer.every((id) => Math.abs(mesh.pos(id).y) <= ON_FACE),
  )
  return front
    .flatMap(({ outer, holes }) => [outer, ...holes])
    .flatMap((loop) =>
      loop.map((id, i): [FacePoint, FacePoint] => [mesh.pos(id), mesh.pos(loop[(i + 1) % loop.length]!)]),
    )
}

/** Where the outlines cross the line on which `axis` has this value, in order. */
function crossingsOf(edges: readonly [FacePoint, FacePoint][], axis: 'x' | 'z', value: number): number[] {
  const other = axis === 'x' ? 'z' : 'x'
  const crossings: number[] = []
  for (const [a, b] of edges) {
    if (a[axis] > value === b[axis] > value) continue
    crossings.push(a[other] + ((b[other] - a[other]) * (value - a[axis])) / (b[axis] - a[axis]))
  }
  return crossings.sort((p, q) => p - q)
}

/** Even-odd rule along a line. */
function isOnMaterial(crossings: readonly number[], position: number): boolean {
  return crossings.filter((crossing) => crossing > position).length % 2 === 1
}

/** Stretches without material, found on a grid: joints between faces are no gaps. */
function gapsAt(
  edges: readonly [FacePoint, FacePoint][],
  z: number,
  length: number,
): { from: number; to: number }[] {
  const crossings = crossingsOf(edges, 'z', z)
  const gaps: { from: number; to: number }[] = []
  let passed = 0
  let isOpen = false
  for (let x = END_MARGIN; x <= length - END_MARGIN; x += STEP) {
    while (passed < crossings.length && crossings[passed]! <= x) passed++
    const isGap = (crossings.length - passed) % 2 === 0
    if (isGap && !isOpen) gaps.push({ from: x, to: x })
    else if (isGap) gaps.at(-1)!.to = x
    isOpen = isGap
  }
  return gaps
}
