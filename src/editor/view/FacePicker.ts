/** Knows the faces on screen, where they are and which of them a ray from the camera meets first. */
import { Box3, DoubleSide, type Intersection, Matrix3, type Matrix4, Ray, Vector3 } from 'three'
import type { FaceRecord } from '../../model/mesh/records'
import { isIgnored } from '../paths'
import type { FaceHit, Ignored } from '../records'
import type { FaceStyle } from '../state/viewStyle'
import { BoxTree } from './BoxTree'
import type { DefinitionGeometry } from './definitionGeometry'
import { isDrawn, type SceneNode } from './SceneTree'

/** A node with faces as the ray sees it. Kept between picks while the node stays where it is. */
interface Pickable {
  node: SceneNode
  geometry: DefinitionGeometry
  box: Box3 // around its own faces, in the world; roomy when the node is turned
  exactBox: Box3 | null // made when somebody measures it
  inverse: Matrix4 | null // made at the first ray that meets the box
  isGlass: boolean
}

/** Tolerance in metres within which coplanar faces of two objects count as equally near. */
const SAME_DISTANCE = 1e-6

interface Meeting {
  order: number
  pickable: Pickable
  point: Vector3
  distance: number
  face: FaceRecord
}

const localRay = new Ray()

export class FacePicker {
  private readonly pickables = new Map<SceneNode, Pickable>()
  private search: { ordered: readonly Pickable[]; tree: BoxTree } | null = null // made for the first pick

  /** `nodes` gives the order of the scene tree: of equally near faces the first wins. */
  constructor(private readonly nodes: () => readonly SceneNode[]) {}

  /** Takes in a new or changed node. */
  put(node: SceneNode, geometry: DefinitionGeometry, style: FaceStyle) {
    if (!geometry.faces || style === 'wireframe' || !isDrawn(node)) return this.remove(node)
    const box = geometry.bounds.clone().applyMatrix4(node.shown)
    const isGlass = style === 'xray' && node.xray !== 'network'
    this.pickables.set(node, { node, geometry, box, exactBox: null, inverse: null, isGlass })
    this.search = null
  }

  remove(node: SceneNode) {
    this.pickables.delete(node)
    this.search = null
  }

  clear() {
    this.pickables.clear()
    this.search = null
  }

  /** A box that holds the node's own faces, in the world; null when none is on screen. */
  boxOf(node: SceneNode): Box3 | null {
    return this.pickables.get(node)?.box ?? null
  }

  /** The smallest such box. */
  exactBoxOf(node: SceneNode): Box3 | null {
    const pickable = this.pickables.get(node)
    if (!pickable) return null
    pickable.exactBox ??= isAlongAxes(node.shown) ? pickable.box : boxOfPoints(pickable)
    return pickable.exactBox
  }

  private prepareSearch() {
    const ordered = this.nodes().flatMap((node) => this.pickables.get(node) ?? [])
    return { ordered, tree: new BoxTree(ordered.map(({ box }) => box)) }
  }

  /** A solid object is found through glass that stands in front of it. */
  pick(ray: Ray, ignore?: Ignored): FaceHit | null {
    const best: { solid: Meeting | null; glass: Meeting | null } = { solid: null, glass: null }
    this.search ??= this.prepareSearch()
    const { ordered, tree } = this.search
    tree.cast(ray, (order) => {
      const pickable = ordered[order] as Pickable
      const kind = pickable.isGlass ? 'glass' : 'solid'
      if (!(pickable.isGlass && best.solid)) {
        best[kind] = nearer(best[kind], meet(pickable, order, ray, ignore))
      }
      return best.solid ? best.solid.distance + SAME_DISTANCE : Number.MAX_VALUE
    })
    const first = best.solid ?? best.glass
    return first && hitOf(first)
  }
}

/** Whether boxes stay boxes under the matrix. */
function isAlongAxes({ elements }: Matrix4): boolean {
  return [0, 4, 8].every((column) => elements.slice(column, column + 3).filter((x) => x !== 0).length === 1)
}

function boxOfPoints({ node, geometry }: Pickable): Box3 {
  const position = geometry.faces?.vertices.position ?? []
  const box = new Box3()
  const point = new Vector3()
  for (let i = 0; i < position.length; i += 3) {
    box.expandByPoint(point.fromArray(position, i).applyMatrix4(node.shown))
  }
  return box
}

function nearer(a: Meeting | null, b: Meeting | null): Meeting | null {
  if (!a || !b) return a ?? b
  const gap = b.distance - a.distance
  const bWins = Math.abs(gap) > SAME_DISTANCE ? gap < 0 : b.order < a.order
  return bWins ? b : a
}

function meet(pickable: Pickable, order: number, ray: Ray, ignore?: Ignored): Meeting | null {
  const { node, geometry } = pickable
  if (isIgnored(ignore, node.path, '')) return null
  pickable.inverse ??= node.shown.clone().invert()
  localRay.copy(ray).applyMatrix4(pickable.inverse)
  const hit = firstHit(geometry, localRay, ignore)
  const face = hit?.face && node.definition.mesh.faces.get(geometry.faceAt(hit.face.a))
  if (!face) return null
  const point = hit.point.applyMatrix4(node.shown)
  return { order, pickable, point, distance: point.distanceTo(ray.origin), face }
}

function firstHit(geometry: DefinitionGeometry, ray: Ray, ignore?: Ignored) {
  const bvh = geometry.bvh()
  const counts = ({ face }: Intersection) => !ignore || !face || !ignore.has(geometry.faceAt(face.a))
  const first = bvh?.raycastFirst(ray, DoubleSide)
  if (!bvh || !first || counts(first)) return first
  return bvh
    .raycast(ray, DoubleSide)
    .filter(counts)
    .sort((a, b) => a.distance - b.distance)[0]
}

function hitOf({ pickable: { node }, point, distance, face }: Meeting): FaceHit {
  const { x, y, z } = face.normal
  const normal = new Vector3(x, y, z).applyMatrix3(new Matrix3().getNormalMatrix(node.shown)).normalize()
  return { point, normal, distance, path: node.path, defId: node.definition.id, faceId: face.id }
}
