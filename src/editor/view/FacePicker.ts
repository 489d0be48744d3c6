/** The first face that a ray from the camera meets. */
import { type Box3, DoubleSide, Matrix3, type Matrix4, Ray, Vector3 } from 'three'
import type { FaceRecord } from '../../model/mesh/records'
import { isWithin } from '../paths'
import type { FaceHit, InstancePath } from '../records'
import { BoxTree } from './BoxTree'
import type { DefinitionGeometry } from './definitionGeometry'
import type { SceneNode } from './SceneTree'

/** A node with faces as the ray sees it. Kept between picks while the node stays where it is. */
export interface Pickable {
  node: SceneNode
  geometry: DefinitionGeometry
  box: Box3 // of its own faces, in the world
  inverse: Matrix4 | null // made at the first ray that meets the box
  isGlass: boolean
}

export function createPickable(
  node: SceneNode,
  geometry: DefinitionGeometry,
  isGlass: boolean,
): Pickable | null {
  const own = geometry.front?.boundingBox
  return own ? { node, geometry, box: own.clone().applyMatrix4(node.shown), inverse: null, isGlass } : null
}

/** Faces of two objects in one plane are equally near, whatever rounding says. Metres. */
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
  private readonly tree: BoxTree

  /** In the order of the scene tree: of equally near faces the first wins. */
  constructor(private readonly pickables: readonly Pickable[]) {
    this.tree = new BoxTree(pickables.map(({ box }) => box))
  }

  /** A solid object is found through glass that stands in front of it. `ignore` is an object to pass through. */
  pick(ray: Ray, ignore: InstancePath | null = null): FaceHit | null {
    const best: { solid: Meeting | null; glass: Meeting | null } = { solid: null, glass: null }
    this.tree.cast(ray, (order) => {
      const pickable = this.pickables[order] as Pickable
      const kind = pickable.isGlass ? 'glass' : 'solid'
      const isIgnored = ignore !== null && isWithin(pickable.node.path, ignore)
      if (!isIgnored && !(pickable.isGlass && best.solid)) {
        best[kind] = nearer(best[kind], meet(pickable, order, ray))
      }
      return best.solid ? best.solid.distance + SAME_DISTANCE : Number.MAX_VALUE
    })
    const first = best.solid ?? best.glass
    return first && hitOf(first)
  }
}

function nearer(a: Meeting | null, b: Meeting | null): Meeting | null {
  if (!a || !b) return a ?? b
  const gap = b.distance - a.distance
  const bWins = Math.abs(gap) > SAME_DISTANCE ? gap < 0 : b.order < a.order
  return bWins ? b : a
}

function meet(pickable: Pickable, order: number, ray: Ray): Meeting | null {
  const { node, geometry } = pickable
  pickable.inverse ??= node.shown.clone().invert()
  localRay.copy(ray).applyMatrix4(pickable.inverse)
  const hit = geometry.bvh()?.raycastFirst(localRay, DoubleSide)
  const face = hit?.face && node.definition.mesh.faces.get(geometry.vertFace[hit.face.a] ?? '')
  if (!face) return null
  const point = hit.point.applyMatrix4(node.shown)
  return { order, pickable, point, distance: point.distanceTo(ray.origin), face }
}

function hitOf({ pickable: { node }, point, distance, face }: Meeting): FaceHit {
  const { x, y, z } = face.normal
  const normal = new Vector3(x, y, z).applyMatrix3(new Matrix3().getNormalMatrix(node.shown)).normalize()
  return { point, normal, distance, path: node.path, defId: node.definition.id, faceId: face.id }
}
