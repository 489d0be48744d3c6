/**
 * The planar arrangement: which closed regions do these edges of one plane enclose?
 *
 * Edges must meet only at their ends; welding takes care of that beforehand. Around each vertex the
 * edges are sorted by angle, and always taking the next one clockwise walks round one region.
 * Bounded regions come out counter-clockwise, the outside of each connected piece clockwise; such an
 * outside is either a hole of a larger region or the outer world.
 */
import { BoxIndex } from '../../geometry/boxIndex'
import { pointInPolygon2d, signedArea2d } from '../../geometry/polygon'
import { triangulatePolygon2d } from '../../geometry/triangulate'
import type { Vec2 } from '../../geometry/vec3'

export interface ArrangedFace {
  outer: string[] // counter-clockwise
  holes: string[][] // clockwise
}

export interface Loops2d {
  outer: readonly Vec2[]
  holes: readonly (readonly Vec2[])[]
}

interface Region extends ArrangedFace {
  component: number
  points: Vec2[]
  area: number
}

/** Square metres below which a loop encloses nothing. */
const SMALLEST_AREA = 1e-10

/** Cell size of the spatial index; only speed depends on it. */
const CELL = 0.1

/** `points` by id; edges to points that are not listed are ignored. */
export function arrangeFaces2d(
  points: ReadonlyMap<string, Vec2>,
  edges: Iterable<{ readonly a: string; readonly b: string }>,
): ArrangedFace[] {
  const used = [...edges].filter(({ a, b }) => a !== b && points.has(a) && points.has(b))
  const components = connectedComponents(used)
  const regions: Region[] = []
  const boundaries: Region[] = []
  for (const walked of walkLoops(points, used)) {
    const loops = splitAtBridges(removeSpikes(walked)).map((outer): Region => {
      const loop = outer.map((id) => points.get(id)!)
      const component = components.get(outer[0]!)!
      return { outer, holes: [], component, points: loop, area: signedArea2d(loop) }
    })
    const islands = loops.filter(({ area }) => area < -SMALLEST_AREA)
    const region = loops.find(({ area }) => area > SMALLEST_AREA)
    if (region) regions.push({ ...region, holes: islands.map(({ outer }) => outer) })
    else boundaries.push(...islands)
  }
  nestHoles(regions, boundaries)
  return regions.map(({ outer, holes }) => ({ outer, holes }))
}

/** Half-edge 2k runs along edge k from a to b, half-edge 2k + 1 back. */
function walkLoops(points: ReadonlyMap<string, Vec2>, edges: { a: string; b: string }[]): string[][] {
  const start = (half: number) => (half % 2 === 0 ? edges[half >> 1]!.a : edges[half >> 1]!.b)
  const around = new Map<string, { half: number; angle: number }[]>()
  for (let half = 0; half < edges.length * 2; half++) {
    const from = points.get(start(half))!
    const to = points.get(start(half ^ 1))!
    const leaving = { half, angle: Math.atan2(to.y - from.y, to.x - from.x) }
    const others = around.get(start(half))
    if (others) others.push(leaving)
    else around.set(start(half), [leaving])
  }

  // arriving along a half-edge, the walk goes on with the one just before its way back
  const next: number[] = []
  for (const leaving of around.values()) {
    leaving.sort((a, b) => a.angle - b.angle)
    let before = leaving[leaving.length - 1]!
    for (const one of leaving) {
      next[one.half ^ 1] = before.half
      before = one
    }
  }

  const loops: string[][] = []
  const walked = new Uint8Array(edges.length * 2)
  for (let first = 0; first < walked.length; first++) {
    if (walked[first]) continue
    const loop: string[] = []
    for (let half = first; !walked[half]; half = next[half]!) {
      walked[half] = 1
      loop.push(start(half))
    }
    loops.push(loop)
  }
  return loops
}

/** Numbers the connected pieces in the order in which the edges name them. */
function connectedComponents(edges: { a: string; b: string }[]): Map<string, number> {
  const neighbours = new Map<string, string[]>()
  const link = (from: string, to: string) => {
    const known = neighbours.get(from)
    if (known) known.push(to)
    else neighbours.set(from, [to])
  }
  for (const { a, b } of edges) {
    link(a, b)
    link(b, a)
  }
  const components = new Map<string, number>()
  let count = 0
  for (const seed of neighbours.keys()) {
    if (components.has(seed)) continue
    const open = [seed]
    components.set(seed, count)
    for (let id = open.pop(); id !== undefined; id = open.pop()) {
      for (const other of neighbours.get(id)!) {
        if (components.has(other)) continue
        components.set(other, count)
        open.push(other)
      }
    }
    count++
  }
  return components
}

/** Drops the places where a closed walk went out along a dangling edge and back the same way. */
function removeSpikes(loop: readonly string[]): string[] {
  const kept: string[] = []
  for (const id of loop) {
    if (id === kept[kept.length - 1]) continue
    if (id === kept[kept.length - 2]) kept.pop()
    else kept.push(id)
  }
  // the same across the place where the end meets the start
  let from = 0
  let to = kept.length
  while (to - from >= 3) {
    if (kept[from] === kept[to - 1]) to--
    else if (kept[from] === kept[to - 2]) to -= 2
    else if (kept[from + 1] === kept[to - 1]) {
      from++
      to--
    } else break
  }
  return kept.slice(from, to)
}

/**
 * Cuts a closed walk where it goes there and back along one line, as from the rim of a face to an island in it
 * or from one island to the next. The line itself bounds nothing, and a loop that touches itself has no clear
 * inside: it could be neither triangulated nor extruded.
 */
function splitAtBridges(walked: string[]): string[][] {
  if (new Set(walked).size === walked.length) return walked.length < 3 ? [] : [walked] // quick, for most
  const loops: string[][] = []
  const rest = [walked]
  for (let loop = rest.pop(); loop; loop = rest.pop()) {
    const step = (i: number): [string, string] => [loop[i]!, loop[(i + 1) % loop.length]!]
    const places = new Map(loop.map((_, i) => [step(i).join('>'), i]))
    const out = loop.findIndex((_, i) => places.has(step(i).reverse().join('>')))
    if (out < 0) {
      if (loop.length >= 3) loops.push(loop)
      continue
    }
    const back = places.get(step(out).reverse().join('>'))!
    rest.push([...loop.slice(0, out), ...loop.slice(back + 1)], loop.slice(out + 1, back))
  }
  return loops
}

/** Makes each outside boundary a hole of the smallest region of another piece that surrounds it. */
function nestHoles(regions: readonly Region[], boundaries: readonly Region[]): void {
  if (boundaries.length < 2) return // one piece alone has nothing around it
  const index = indexByPlace(regions, ({ points }) => points)
  for (const boundary of boundaries) {
    const point = boundary.points[0]!
    let around: Region | null = null
    for (const region of index.overlapping([point.x, point.y], [point.x, point.y])) {
      if (region.component === boundary.component || (around && region.area >= around.area)) continue
      if (pointInPolygon2d(point, region.points)) around = region
    }
    around?.holes.push(boundary.outer)
  }
}

export function indexByPlace<T>(items: Iterable<T>, outline: (item: T) => readonly Vec2[]): BoxIndex<T> {
  const index = new BoxIndex<T>(CELL)
  for (const item of items) {
    const { min, max } = bounds2d(outline(item))
    index.add(item, min, max)
  }
  return index
}

export function bounds2d(points: Iterable<Vec2>): { min: [number, number]; max: [number, number] } {
  const min: [number, number] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY]
  const max: [number, number] = [Number.NEGATIVE_INFINITY, Number.NEGATIVE_INFINITY]
  for (const { x, y } of points) {
    if (x < min[0]) min[0] = x
    if (y < min[1]) min[1] = y
    if (x > max[0]) max[0] = x
    if (y > max[1]) max[1] = y
  }
  return { min, max }
}

export function pointInLoops2d(p: Vec2, { outer, holes }: Loops2d): boolean {
  return pointInPolygon2d(p, outer) && !holes.some((hole) => pointInPolygon2d(p, hole))
}

/** The middle of the largest triangle of the region; null when it has no area. */
export function interiorPoint2d({ outer, holes }: Loops2d): Vec2 | null {
  const points = [outer, ...holes].flat()
  const indices = triangulatePolygon2d(outer, holes)
  let largest = 0
  let middle: Vec2 | null = null
  for (let i = 0; i < indices.length; i += 3) {
    const a = points[indices[i]!]!
    const b = points[indices[i + 1]!]!
    const c = points[indices[i + 2]!]!
    const area = signedArea2d([a, b, c])
    if (area <= largest) continue
    largest = area
    middle = { x: (a.x + b.x + c.x) / 3, y: (a.y + b.y + c.y) / 3 }
  }
  return middle
}
