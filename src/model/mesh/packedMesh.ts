/**
 * A mesh as flat lists of numbers: vertices and edges go by their place in the lists. Face normals are
 * not kept, they follow from the outer loops.
 *
 * A mesh read from a file stays packed until something looks into it, so that opening a project and
 * saving it again cost little for the parts that nobody touches.
 */
import { polygonNormal } from '../geometry/polygon'
import { type EdgeRecord, edgeKey, type FaceRecord, type VertexRecord } from './records'

export interface PackedMesh {
  points: number[] // x, y, z of each vertex
  edges: number[] // start, end and flags of each edge
  curves: Map<number, string> // place of an edge to its curve, in order of edges
  loops: number[] // per face: how many loops; then per loop, the outer one first: its length and vertices
  materials: (string | null)[] // front and back of each face
}

export interface MeshMaps {
  readonly vertices: Map<string, VertexRecord>
  readonly edges: Map<string, EdgeRecord>
  readonly faces: Map<string, FaceRecord>
  readonly edgeIndex: Map<string, string>
}

const SOFT_FLAG = 1
const HIDDEN_FLAG = 2

export function emptyPackedMesh(): PackedMesh {
  return { points: [], edges: [], curves: new Map(), loops: [], materials: [] }
}

export function packMesh({ vertices, edges, faces }: MeshMaps): PackedMesh {
  const packed = emptyPackedMesh()
  const places = new Map<string, number>()
  for (const vertex of vertices.values()) {
    places.set(vertex.id, places.size)
    packed.points.push(vertex.p.x, vertex.p.y, vertex.p.z)
  }
  for (const edge of edges.values()) {
    if (edge.curve !== null) packed.curves.set(packed.edges.length / 3, edge.curve)
    const flags = (edge.soft ? SOFT_FLAG : 0) + (edge.hidden ? HIDDEN_FLAG : 0)
    packed.edges.push(places.get(edge.a)!, places.get(edge.b)!, flags)
  }
  const addLoop = (loop: readonly string[]) => {
    packed.loops.push(loop.length)
    for (const id of loop) packed.loops.push(places.get(id)!)
  }
  for (const face of faces.values()) {
    packed.loops.push(1 + face.holes.length)
    addLoop(face.outer)
    for (const hole of face.holes) addLoop(hole)
    packed.materials.push(face.material, face.backMaterial)
  }
  return packed
}

/**
 * Fills the empty maps of a mesh. The lists must be sound: places within bounds, no edge twice or
 * from a vertex to itself, an edge along every step of every loop.
 */
export function unpackMesh(maps: MeshMaps, packed: PackedMesh, nextId: (prefix: string) => string): void {
  const vertices: VertexRecord[] = []
  const { points, edges, curves, loops, materials } = packed
  for (let i = 0; i < points.length; i += 3) {
    const p = { x: points[i]!, y: points[i + 1]!, z: points[i + 2]! }
    const vertex: VertexRecord = { id: nextId('v'), p, edges: new Set() }
    vertices.push(vertex)
    maps.vertices.set(vertex.id, vertex)
  }
  for (let i = 0; i < edges.length; i += 3) {
    const start = vertices[edges[i]!]!
    const end = vertices[edges[i + 1]!]!
    const flags = edges[i + 2]!
    const edge: EdgeRecord = {
      id: nextId('e'),
      a: start.id,
      b: end.id,
      faces: new Set(),
      soft: (flags & SOFT_FLAG) !== 0,
      hidden: (flags & HIDDEN_FLAG) !== 0,
      curve: curves.get(i / 3) ?? null,
    }
    maps.edges.set(edge.id, edge)
    maps.edgeIndex.set(edgeKey(edge.a, edge.b), edge.id)
    start.edges.add(edge.id)
    end.edges.add(edge.id)
  }
  let at = 0
  const readLoop = () => {
    const loop: VertexRecord[] = []
    for (let left = loops[at++]!; left > 0; left--) loop.push(vertices[loops[at++]!]!)
    return loop
  }
  while (at < loops.length) {
    const id = nextId('f')
    const count = loops[at++]!
    const outline = readLoop()
    const normal = polygonNormal(outline.map((vertex) => vertex.p))
    const outer = outline.map((vertex) => vertex.id)
    const holes: string[][] = []
    while (holes.length + 1 < count) holes.push(readLoop().map((vertex) => vertex.id))
    const material = materials[2 * maps.faces.size] ?? null
    const backMaterial = materials[2 * maps.faces.size + 1] ?? null
    maps.faces.set(id, { id, outer, holes, normal, material, backMaterial })
    for (const loop of [outer, ...holes]) {
      let from = loop.at(-1)!
      for (const to of loop) {
        maps.edges.get(maps.edgeIndex.get(edgeKey(from, to))!)!.faces.add(id)
        from = to
      }
    }
  }
}
