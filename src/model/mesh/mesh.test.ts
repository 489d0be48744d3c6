import { expect, test } from 'vitest'
import { AXIS_Z, vec3 } from '../../geometry/vec3'
import { Mesh } from './mesh'
import type { MeshOp } from './records'

/** A square face v1 v2 v3 v4 with edges e5 to e8, and a loose vertex v10. */
function square() {
  let next = 0
  const mesh = new Mesh((prefix) => prefix + ++next)
  const [a, b, c, d] = [vec3(), vec3(1), vec3(1, 1), vec3(0, 1)].map((p) => mesh.addVertex(p)) as [
    string,
    string,
    string,
    string,
  ]
  const edges = [mesh.addEdge(a, b), mesh.addEdge(b, c), mesh.addEdge(c, d), mesh.addEdge(d, a)]
  const face = mesh.addFace({ outer: [a, b, c, d], normal: AXIS_Z })
  const loose = mesh.addVertex(vec3(5))
  const ops: MeshOp[] = []
  mesh.recorder = (op) => ops.push(op)
  return { mesh, ops, face, edges, a, b, c, d, loose }
}

/** All that a mesh holds, adjacency included. */
const content = (mesh: Mesh) =>
  JSON.stringify([mesh.vertices, mesh.edges, mesh.faces, mesh.edgeIndex], (_, value) =>
    value instanceof Map ? [...value] : value instanceof Set ? [...value].sort() : value,
  )

const REFUSED: [string, (s: ReturnType<typeof square>) => unknown][] = [
  ['Sommet introuvable : x', ({ mesh }) => mesh.setVertex('x', vec3())],
  ['Arête introuvable : x', ({ mesh }) => mesh.removeEdge('x')],
  ['Face introuvable : x', ({ mesh }) => mesh.setFace('x', {})],
  ['Sommet déjà présent : v1', ({ mesh, a }) => mesh.addVertex(vec3(), a)],
  ['Sommet encore relié : v1', ({ mesh, a }) => mesh.removeVertex(a)],
  ['Arête dégénérée', ({ mesh, a }) => mesh.addEdge(a, a)],
  ['Arête déjà présente entre v2 et v1', ({ mesh, a, b }) => mesh.addEdge(b, a)],
  ['Sommet introuvable : x', ({ mesh, a }) => mesh.addEdge(a, 'x')],
  ['Arête encore utilisée par une face : e5', ({ mesh, edges }) => mesh.removeEdge(edges[0]!)],
  ['Face déjà présente : f9', ({ mesh, face }) => mesh.addFace({ ...mesh.face(face) })],
  [
    'Boucle ouverte entre v3 et v1',
    ({ mesh, a, b, c }) => mesh.addFace({ outer: [a, b, c], normal: AXIS_Z }),
  ],
  ['Boucle ouverte entre v3 et v1', ({ mesh, face, a, b, c }) => mesh.setFace(face, { holes: [[a, b, c]] })],
]
test.each(REFUSED)('refused without a trace: %s', (message, change) => {
  const s = square()
  const before = content(s.mesh)
  expect(() => change(s)).toThrow(new Error(message))
  expect(content(s.mesh)).toBe(before)
  expect(s.ops).toEqual([])
})

const CHANGES: [string, (s: ReturnType<typeof square>) => unknown][] = [
  ['a new vertex', ({ mesh }) => mesh.addVertex(vec3(2))],
  ['a removed vertex', ({ mesh, loose }) => mesh.removeVertex(loose)],
  ['a moved vertex', ({ mesh, a }) => mesh.setVertex(a, vec3(0, 0, 1))],
  ['a new edge', ({ mesh, a, c }) => mesh.addEdge(a, c, { soft: true, curve: 'c1' })],
  ['a changed edge', ({ mesh, edges }) => mesh.setEdgeProps(edges[0]!, { curve: 'c1' })],
  [
    'another outline',
    ({ mesh, face, a, b, c, d }) => mesh.setFace(face, { outer: [d, c, b, a], material: 'brique' }),
  ],
  ['a face set to what it was', ({ mesh, face }) => mesh.setFace(face, {})],
  ['a removed face', ({ mesh, face }) => mesh.removeFace(face)],
  ['an emptied mesh', ({ mesh }) => mesh.clear()],
]
test.each(CHANGES)('%s is reported once, and replays both ways', (_, change) => {
  const s = square()
  const before = content(s.mesh)
  change(s)
  const after = content(s.mesh)
  expect(s.ops).toHaveLength(1)
  s.mesh.replay(s.ops[0]!, true)
  s.mesh.restoreOrder()
  expect(content(s.mesh)).toBe(before)
  s.mesh.replay(s.ops[0]!, false)
  expect(content(s.mesh)).toBe(after)
  expect(s.ops).toHaveLength(1)
})

test.each(CHANGES)('%s is taken back when the recorder refuses it', (_, change) => {
  const s = square()
  const before = content(s.mesh)
  s.mesh.recorder = () => {
    throw new Error('hors transaction')
  }
  expect(() => change(s)).toThrow('hors transaction')
  expect(content(s.mesh)).toBe(before)
  expect(s.mesh.recorder).not.toBeNull()
})

test('an empty mesh is filled as one change, which edits made since survive', () => {
  const { mesh: source } = square()
  const s = square()
  s.mesh.clear()
  s.mesh.fill(source.pack())
  const [corner] = s.mesh.vertices.keys()
  s.mesh.setVertex(corner!, vec3(0, 0, 1))
  const after = content(s.mesh)
  expect(s.ops.map((op) => op.t)).toEqual(['content', 'content', 'vertex'])
  for (const op of s.ops.slice(1).reverse()) s.mesh.replay(op, true)
  expect(s.mesh.isEmpty()).toBe(true)
  for (const op of s.ops.slice(1)) s.mesh.replay(op, false)
  expect(content(s.mesh)).toBe(after)
  expect(() => s.mesh.fill(source.pack())).toThrow('Maillage non vide')
})

test('what changes nothing is not reported', () => {
  const { mesh, ops, a, edges } = square()
  mesh.setVertex(a, vec3())
  mesh.setEdgeProps(edges[0]!, { soft: false, hidden: undefined })
  expect(ops).toEqual([])
})
