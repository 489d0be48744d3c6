/** Writes pieces of ground into the relief, on the vertices and edges that it has already. */
import { entryOf } from '../../../shared/remember'
import { polygonNormal } from '../../geometry/polygon'
import { dotVec3, lengthVec3, negateVec3, type Vec3 } from '../../geometry/vec3'
import { removeFaces, removeLooseVertices } from '../../model/faces/queries'
import type { Mesh } from '../../model/mesh/mesh'
import type { VertexRecord } from '../../model/mesh/records'
import type { ReliefPiece } from '../engine/relief'

/** Points this close in plan are one, even when a rim and the ground beside it differ a little in height. */
const SAME_PLACE = 2e-5
const SAME_HEIGHT = 0.05
const CELLS_PER_METRE = 1000

export class ReliefMeshWriter {
  private readonly cells = new Map<string, string[]>()

  /** `near`: all vertices that pieces may share, whether or not they are still there. */
  constructor(
    private readonly mesh: Mesh,
    near: readonly VertexRecord[],
  ) {
    for (const { id, p } of near) if (mesh.vertices.has(id)) this.note(id, p)
  }

  /** Nothing for a piece without area. */
  face({ outer, rim, holes }: ReliefPiece, material: string): void {
    const normal = polygonNormal(outer)
    if (lengthVec3(normal) < 0.5) return
    const ids = outer.map((point) => this.vertex(point))
    const corners: { id: string; rim: boolean }[] = []
    ids.forEach((id, k) => {
      // an edge between two points that became one passes its mark on to the one before
      if (id !== ids[(k + 1) % ids.length]) corners.push({ id, rim: rim[k]! })
      else if (rim[k] && corners.length) corners.at(-1)!.rim = true
    })
    const loop = corners.map(({ id }) => id)
    if (loop.length < 3 || new Set(loop).size < loop.length) return
    corners.forEach(({ id, rim: isRim }, k) => {
      this.edge(id, loop[(k + 1) % loop.length]!, isRim)
    })
    const openings = holes.map((hole) => {
      const isAgainst = dotVec3(polygonNormal(hole), negateVec3(normal)) > 0
      const around = (isAgainst ? hole : hole.toReversed()).map((point) => this.vertex(point))
      around.forEach((id, k) => {
        this.edge(id, around[(k + 1) % around.length]!, true)
      })
      return around
    })
    this.mesh.addFace({ outer: loop, holes: openings, normal, material })
  }

  private vertex(point: Vec3): string {
    const [i, j] = cellOf(point)
    for (let x = i - 1; x <= i + 1; x++) {
      for (let y = j - 1; y <= j + 1; y++) {
        const found = this.cells.get(`${x},${y}`)?.find((id) => isSame(this.mesh.pos(id), point))
        if (found) return found
      }
    }
    const id = this.mesh.addVertex({ x: point.x, y: point.y, z: point.z })
    this.note(id, point)
    return id
  }

  private edge(a: string, b: string, isHard: boolean): void {
    const known = this.mesh.edgeBetween(a, b)
    if (known === undefined) this.mesh.addEdge(a, b, { soft: !isHard })
    else if (isHard && this.mesh.edge(known).soft) this.mesh.setEdgeProps(known, { soft: false })
  }

  private note(id: string, point: Vec3): void {
    const key = cellOf(point).join()
    entryOf(this.cells, key, () => []).push(id)
  }
}

function cellOf({ x, y }: Vec3): [number, number] {
  return [Math.round(x * CELLS_PER_METRE), Math.round(y * CELLS_PER_METRE)]
}

function isSame(a: Vec3, b: Vec3): boolean {
  const isSamePlace = Math.abs(a.x - b.x) < SAME_PLACE && Math.abs(a.y - b.y) < SAME_PLACE
  return isSamePlace && Math.abs(a.z - b.z) < SAME_HEIGHT
}

/** With the edges and vertices that nothing else uses. */
export function removeFacesAndOrphans(mesh: Mesh, faces: readonly string[]): void {
  const edges = new Set(faces.flatMap((id) => mesh.faceEdges(id)))
  removeFaces(mesh, faces)
  const vertices = new Set<string>()
  for (const id of edges) {
    const { a, b, faces: left } = mesh.edge(id)
    if (left.size > 0) continue
    mesh.removeEdge(id)
    vertices.add(a).add(b)
  }
  removeLooseVertices(mesh, vertices)
}
