/**
 * Where welding looks for the vertices and edges that a point or a segment may touch.
 *
 * Both ways give at least all that comes within tolerance of the box, in the mesh's own order: the
 * first match decides which vertex a point welds to.
 */
import { BoxIndex } from '../geometry/boxIndex'
import { POINT_TOLERANCE } from '../geometry/tolerances'
import type { Vec3 } from '../geometry/vec3'
import type { Mesh } from '../mesh/mesh'
import type { EdgeRecord, VertexRecord } from '../mesh/records'

export interface Surroundings {
  vertices(min: Vec3, max: Vec3): VertexRecord[]
  edges(min: Vec3, max: Vec3): EdgeRecord[]
  noteVertex(vertex: VertexRecord): void
  noteEdge(edge: EdgeRecord): void
}

/** Wider than the tolerance, so that rounding never hides a candidate. */
const MARGIN = 2 * POINT_TOLERANCE

/** Looks through everything: the quicker way for a few segments. */
export function wholeMesh(mesh: Mesh): Surroundings {
  return {
    vertices: (min, max) => {
      const found: VertexRecord[] = []
      for (const vertex of mesh.vertices.values())
        if (isBetween(min, max, vertex.p, vertex.p)) found.push(vertex)
      return found
    },
    edges: (min, max) => {
      const found: EdgeRecord[] = []
      for (const edge of mesh.edges.values()) {
        if (isBetween(min, max, mesh.pos(edge.a), mesh.pos(edge.b))) found.push(edge)
      }
      return found
    },
    noteVertex() {},
    noteEdge() {},
  }
}

/** Whether the box of the segment `ab` touches the box. */
function isBetween(min: Vec3, max: Vec3, a: Vec3, b: Vec3): boolean {
  return (
    Math.min(a.x, b.x) <= max.x + MARGIN &&
    Math.max(a.x, b.x) >= min.x - MARGIN &&
    Math.min(a.y, b.y) <= max.y + MARGIN &&
    Math.max(a.y, b.y) >= min.y - MARGIN &&
    Math.min(a.z, b.z) <= max.z + MARGIN &&
    Math.max(a.z, b.z) >= min.z - MARGIN
  )
}

/**
 * For one operation that adds many segments. It follows what welding itself adds and removes; vertices
 * must not be moved while it is in use.
 */
export class MeshIndex implements Surroundings {
  private readonly vertexBoxes: BoxIndex<VertexRecord>
  private readonly edgeBoxes: BoxIndex<EdgeRecord>

  /** `usualLength`: of the segments to be added, in metres. Only speed depends on it. */
  constructor(
    private readonly mesh: Mesh,
    usualLength: number,
  ) {
    const cell = Math.max(usualLength, 100 * POINT_TOLERANCE)
    this.vertexBoxes = new BoxIndex(cell)
    this.edgeBoxes = new BoxIndex(cell)
    for (const vertex of mesh.vertices.values()) this.noteVertex(vertex)
    for (const edge of mesh.edges.values()) this.noteEdge(edge)
  }

  noteVertex(vertex: VertexRecord): void {
    const { x, y, z } = vertex.p
    const corner = [x, y, z]
    this.vertexBoxes.add(vertex, corner, corner)
  }

  noteEdge(edge: EdgeRecord): void {
    const a = this.mesh.pos(edge.a)
    const b = this.mesh.pos(edge.b)
    this.edgeBoxes.add(
      edge,
      [Math.min(a.x, b.x), Math.min(a.y, b.y), Math.min(a.z, b.z)],
      [Math.max(a.x, b.x), Math.max(a.y, b.y), Math.max(a.z, b.z)],
    )
  }

  vertices(min: Vec3, max: Vec3): VertexRecord[] {
    return this.vertexBoxes.overlapping(lower(min), upper(max))
  }

  edges(min: Vec3, max: Vec3): EdgeRecord[] {
    return this.edgeBoxes.overlapping(lower(min), upper(max)).filter(({ id }) => this.mesh.edges.has(id))
  }
}

const lower = ({ x, y, z }: Vec3) => [x - MARGIN, y - MARGIN, z - MARGIN]
const upper = ({ x, y, z }: Vec3) => [x + MARGIN, y + MARGIN, z + MARGIN]
