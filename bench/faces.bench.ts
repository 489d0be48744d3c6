/**
 * Triangles for the views: our faces against the plain triangulator on the same loops. Both start from the
 * mesh, since fetching the corners takes longer than cutting up a rectangle; the peer may drop the height,
 * because it gets level faces only, and turns no triangle to the front. The faces are those of a house:
 * boards, boards with holes, round columns.
 */
import earcut from 'earcut'
import { vec3 } from '../src/geometry/vec3'
import { triangulateFace } from '../src/model/faces/triangulate'
import { Mesh } from '../src/model/mesh/mesh'
import type { FaceRecord } from '../src/model/mesh/records'
import { SolidBuilder } from '../src/model/solids/solidBuilder'

const ROUNDS = 40

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  const mesh = buildParts()
  const faces = [...mesh.faces.values()].filter(({ normal }) => normal.z > 0.5)
  const ours: number[] = []
  const peer: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    ours.push(timed(() => sum(faces, (face) => triangulateFace(mesh, face).indices.length)))
    peer.push(timed(() => sum(faces, (face) => triangulatePlainly(mesh, face))))
  }
  // the quickest round is the one that the other programs of the machine disturbed least
  const ratio = Math.min(...ours) / Math.min(...peer)
  return [{ name: 'triangulating faces, against earcut alone', ratio, aim: 1.3 }]
}

function triangulatePlainly(mesh: Mesh, { outer, holes }: FaceRecord): number {
  const flat: number[] = []
  const holeStarts: number[] = []
  for (const loop of [outer, ...holes]) {
    if (loop !== outer) holeStarts.push(flat.length / 2)
    for (const id of loop) {
      const { x, y } = mesh.pos(id)
      flat.push(x, y)
    }
  }
  return earcut(flat, holeStarts).length
}

function buildParts(): Mesh {
  let count = 0
  const mesh = new Mesh((prefix) => prefix + (++count).toString(36))
  const build = new SolidBuilder(mesh)
  for (let i = 0; i < 1500; i++) {
    const x = i * 3
    build.box(vec3(x, 0, 0), vec3(x + 1, 0.2, 2.5))
    if (i % 4 === 0) {
      const outline = [vec3(x, 1), vec3(x + 2, 1), vec3(x + 2, 2), vec3(x + 1, 2), vec3(x + 1, 4), vec3(x, 4)]
      const hole = [vec3(x + 0.2, 1.2), vec3(x + 0.8, 1.2), vec3(x + 0.8, 1.8), vec3(x + 0.2, 1.8)]
      build.prism(outline, 0, 0.2, null, [hole])
    }
    if (i % 10 === 0) build.cylinder(x, 5, 0.3, 0, 2.5, 24)
  }
  return mesh
}

function timed(work: () => number): number {
  const start = performance.now()
  if (work() === 0) throw new Error('Nothing was triangulated')
  return performance.now() - start
}

function sum<T>(items: Iterable<T>, measure: (item: T) => number): number {
  let total = 0
  for (const item of items) total += measure(item)
  return total
}
