/** Selecting with a rectangle: drawn to the right it takes what lies inside, to the left what it touches. */
import { Vector3 } from 'three'
import { instanceBox } from '../commands/framing'
import type { EditorController } from '../EditorController'
import type { ToolPointer } from '../records'
import { isShown } from '../selection'
import type { Modifiers } from './SelectTool'

interface Point {
  x: number
  y: number
  z: number
}

type Corner = Pick<ToolPointer, 'x' | 'y'>

export function boxSelect(editor: EditorController, from: Corner, to: Corner, { shift, ctrl }: Modifiers) {
  const { model, selection, viewport, context, contextPath } = editor
  const { mesh } = context
  const crossing = to.x < from.x
  const rect = {
    left: Math.min(from.x, to.x),
    right: Math.max(from.x, to.x),
    top: Math.min(from.y, to.y),
    bottom: Math.max(from.y, to.y),
  }
  const isInside = ({ x, y, z }: Point) =>
    z <= 1 && x >= rect.left && x <= rect.right && y >= rect.top && y <= rect.bottom
  if (!shift && !ctrl) for (const ids of Object.values(selection)) ids.clear()

  const places = new Map<string, Point>()
  for (const { id, p } of mesh.vertices.values()) places.set(id, viewport.toScreen(editor.toWorld(p)))
  const at = (id: string) => places.get(id) as Point

  const caught = new Set<string>()
  for (const { id, a, b } of mesh.edges.values()) {
    const ends = [at(a), at(b)]
    const isCaught = crossing
      ? ends.some(isInside) || segmentCrossesRect(at(a), at(b), rect)
      : ends.every(isInside)
    if (isCaught) caught.add(id)
  }
  for (const { id, outer, holes } of mesh.faces.values()) {
    const vertices = [outer, ...holes].flat().map(at)
    const isCaught = crossing
      ? vertices.some(isInside) || mesh.faceEdges(id).some((edge) => caught.has(edge))
      : vertices.every(isInside)
    if (isCaught) selection.faces.add(id)
  }
  for (const id of caught) selection.edges.add(id)

  for (const instance of context.instances.values()) {
    const box = isShown(model, instance) ? instanceBox(editor, [...contextPath, instance.id]) : null
    if (!box) continue
    const corners = [0, 1, 2, 3, 4, 5, 6, 7].map((i) =>
      viewport.toScreen(
        new Vector3(
          i & 1 ? box.max.x : box.min.x,
          i & 2 ? box.max.y : box.min.y,
          i & 4 ? box.max.z : box.min.z,
        ),
      ),
    )
    const xs = corners.map(({ x }) => x)
    const ys = corners.map(({ y }) => y)
    const overlaps =
      corners.some(({ z }) => z <= 1) &&
      Math.min(...xs) <= rect.right &&
      Math.max(...xs) >= rect.left &&
      Math.min(...ys) <= rect.bottom &&
      Math.max(...ys) >= rect.top
    if (crossing ? overlaps : corners.every(isInside)) selection.instances.add(instance.id)
  }
  editor.selectionChanged()
}

function segmentCrossesRect(
  a: Point,
  b: Point,
  { left, right, top, bottom }: { left: number; right: number; top: number; bottom: number },
): boolean {
  if (a.z > 1 || b.z > 1) return false // an end behind the camera has no place on the screen
  const corners = [
    { x: left, y: top },
    { x: right, y: top },
    { x: right, y: bottom },
    { x: left, y: bottom },
  ]
  return corners.some((c, i) => segmentsCross(a, b, c, corners[(i + 1) % 4] as Corner))
}

function segmentsCross(a: Corner, b: Corner, c: Corner, d: Corner): boolean {
  const side = (p: Corner, q: Corner, r: Corner) => (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x)
  return side(a, b, c) * side(a, b, d) < 0 && side(c, d, a) * side(c, d, b) < 0
}
