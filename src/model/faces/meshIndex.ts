/**
 * The vertices and edges that a point or a segment may touch, for one operation that welds.
 *
 * The mesh is read once, and only what lies around the operation is kept. Candidates come in the mesh's
 * own order: the first match decides which vertex a point welds to.
 */
import { BoxIndex } from '../../geometry/boxIndex'
import { POINT_TOLERANCE } from '../../geometry/tolerances'
import type { Vec3 } from '../../geometry/vec3'
import type { Mesh } from '../mesh/mesh'
import type { Bounds3, EdgeRecord, VertexRecord } from '../mesh/records'

/** Wider than the tolerance, so that rounding never hides a candidate. */
const MARGIN = 2 * POINT_TOLERANCE

const SMALLEST_CELL = 100 * POINT_TOLERANCE

/**
 * Follows what welding adds and removes, as long as it is told of additions. Vertices must not be moved
 * while it is in use.
 */
export class MeshIndex {
  private vertexBoxes: BoxIndex<VertexRecord> | null = null
  private edgeBoxes: BoxIndex<EdgeRecord> | null = null
  private readonly cell: number

  /** All queries must lie within `around`. `usualLength`, that of the segments to add, matters for speed only. */
  constructor(
    private readonly mesh: Mesh,
    private readonly around: Bounds3,
    usualLength: number,
  ) {
    this.cell = Math.max(usualLength, SMALLEST_CELL)
  }

  vertices(min: Vec3, max: Vec3): VertexRecord[] {
    if (!this.vertexBoxes) {
      this.vertexBoxes = new BoxIndex(this.cell)
      for (const vertex of this.mesh.vertices.values()) {
        if (touches(this.around, vertex.p, vertex.p)) this.noteVertex(vertex)
      }
    }
    return this.vertexBoxes.overlapping(lower(min), upper(max))
  }

  edges(min: Vec3, max: Vec3): EdgeRecord[] {
    if (!this.edgeBoxes) {
      this.edgeBoxes = new BoxIndex(this.cell)
      const { vertices, edges } = this.mesh
      for (const edge of edges.values()) {
        if (touches(this.around, vertices.get(edge.a)!.p, vertices.get(edge.b)!.p)) this.noteEdge(edge)
      }
    }
    const { edges } = this.mesh
    return this.edgeBoxes.overlapping(lower(min), upper(max)).filter(({ id }) => edges.has(id))
  }

  noteVertex(vertex: VertexRecord): void {
    const { x, y, z } = vertex.p
    const corner = [x, y, z]
    this.vertexBoxes?.add(vertex, corner, corner)
  }

  noteEdge(edge: EdgeRecord): void {
    const a = this.mesh.pos(edge.a)
    const b = this.mesh.pos(edge.b)
    this.edgeBoxes?.add(
      edge,
      [Math.min(a.x, b.x), Math.min(a.y, b.y), Math.min(a.z, b.z)],
      [Math.max(a.x, b.x), Math.max(a.y, b.y), Math.max(a.z, b.z)],
    )
  }
}

/** Whether the box of the segment `ab` touches the other box. */
function touches({ min, max }: Bounds3, a: Vec3, b: Vec3): boolean {
  return (
    Math.min(a.x, b.x) <= max.x + MARGIN &&
    Math.max(a.x, b.x) >= min.x - MARGIN &&
    Math.min(a.y, b.y) <= max.y + MARGIN &&
    Math.max(a.y, b.y) >= min.y - MARGIN &&
    Math.min(a.z, b.z) <= max.z + MARGIN &&
    Math.max(a.z, b.z) >= min.z - MARGIN
  )
}

const lower = ({ x, y, z }: Vec3) => [x - MARGIN, y - MARGIN, z - MARGIN]
const upper = ({ x, y, z }: Vec3) => [x + MARGIN, y + MARGIN, z + MARGIN]
