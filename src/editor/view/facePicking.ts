/** The first face that a ray from the camera meets. */
import { type Box3, DoubleSide, Matrix3, type Matrix4, Ray, Vector3 } from 'three'
import type { FaceHit, InstancePath } from '../records'
import type { DefinitionGeometry } from './definitionGeometry'
import type { SceneNode } from './sceneTree'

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

const AXES = ['x', 'y', 'z'] as const

const localRay = new Ray()
const point = new Vector3()

/**
 * A solid object is found through glass that stands in front of it. Of equally near faces the first in
 * the tree wins. `ignore` names an object that the ray passes through.
 */
export function pickFace(
  pickables: Iterable<Pickable>,
  ray: Ray,
  ignore: InstancePath | null = null,
): FaceHit | null {
  let solid: FaceHit | null = null
  let glass: FaceHit | null = null
  for (const pickable of pickables) {
    const best = pickable.isGlass ? glass : solid
    const limit = best?.distance ?? Number.POSITIVE_INFINITY
    if (distanceToBox(ray, pickable.box) >= limit || isIgnored(pickable.node.path, ignore)) continue
    const hit = hitOf(pickable, ray, limit)
    if (!hit) continue
    if (pickable.isGlass) glass = hit
    else solid = hit
  }
  return solid ?? glass
}

const isIgnored = (path: InstancePath, ignore: InstancePath | null) =>
  ignore?.every((id, i) => path[i] === id) ?? false

function hitOf(pickable: Pickable, ray: Ray, limit: number): FaceHit | null {
  const { node, geometry } = pickable
  pickable.inverse ??= node.shown.clone().invert()
  localRay.copy(ray).applyMatrix4(pickable.inverse)
  const hit = geometry.bvh()?.raycastFirst(localRay, DoubleSide)
  if (!hit?.face) return null
  const distance = point.copy(hit.point).applyMatrix4(node.shown).distanceTo(ray.origin)
  const faceId = geometry.vertFace[hit.face.a]
  const face = faceId && node.definition.mesh.faces.get(faceId)
  if (!face || distance >= limit) return null
  const { x, y, z } = face.normal
  const normal = new Vector3(x, y, z).applyMatrix3(new Matrix3().getNormalMatrix(node.shown)).normalize()
  return {
    point: point.clone(),
    normal,
    distance,
    path: node.path,
    defId: node.definition.id,
    faceId: face.id,
  }
}

/** Infinite when the ray misses; 0 from inside. */
function distanceToBox({ origin, direction }: Ray, { min, max }: Box3): number {
  let near = 0
  let far = Number.POSITIVE_INFINITY
  for (const axis of AXES) {
    const a = (min[axis] - origin[axis]) / direction[axis]
    const b = (max[axis] - origin[axis]) / direction[axis]
    if (Number.isNaN(a) || Number.isNaN(b)) continue // the ray runs within this side
    near = Math.max(near, Math.min(a, b))
    far = Math.min(far, Math.max(a, b))
  }
  return near <= far ? near : Number.POSITIVE_INFINITY
}
