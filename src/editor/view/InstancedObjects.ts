/**
 * Instanced drawing of faces and lines: objects that share geometry and look differ only by their matrix,
 * and are drawn in one call.
 */
import {
  type BufferGeometry,
  InstancedBufferAttribute,
  InstancedMesh,
  LineSegments,
  type Material,
  Matrix4,
  Sphere,
} from 'three'

const MIRROR = new Matrix4().makeScale(-1, 1, 1)

/**
 * Writes the matrices of an instanced object. In a mirrored batch each instance is mirrored once more and the
 * batch as a whole mirrors it back: the 3D library takes the winding of triangles from the batch alone.
 */
export function writeMatrices(
  object: InstancedMesh | InstancedLines,
  matrices: readonly Matrix4[],
  mirrored = false,
) {
  if (matrices.length * 16 > object.instanceMatrix.array.length) {
    object.dispose() // releases the old buffer, which is too short
    const capacity = Math.max(matrices.length, (object.instanceMatrix.array.length / 16) * 2)
    object.instanceMatrix = new InstancedBufferAttribute(new Float32Array(capacity * 16), 16)
  }
  const array = object.instanceMatrix.array as Float32Array
  const own = new Matrix4()
  for (const [i, matrix] of matrices.entries()) {
    ;(mirrored ? own.multiplyMatrices(MIRROR, matrix) : matrix).toArray(array, i * 16)
  }
  object.matrixAutoUpdate = false
  if (mirrored) object.matrix.copy(MIRROR)
  object.matrixWorldNeedsUpdate = true
  object.count = matrices.length
  object.instanceMatrix.needsUpdate = true
  object.boundingSphere = null // measured again when it is next needed
}

export function createInstancedFaces(geometry: BufferGeometry, materials: Material[]): InstancedMesh {
  return new InstancedMesh(geometry, materials, 1)
}

/** The 3D library instances any object with these members, but has a class only for triangles. */
export class InstancedLines extends LineSegments {
  readonly isInstancedMesh = true
  instanceMatrix = new InstancedBufferAttribute(new Float32Array(16), 16)
  readonly instanceColor = null
  readonly morphTexture = null
  override count = 0
  boundingSphere: Sphere | null = null

  computeBoundingSphere() {
    this.boundingSphere ??= new Sphere()
    const all = this.boundingSphere.makeEmpty()
    const one = new Sphere()
    const matrix = new Matrix4()
    const own = this.geometry.boundingSphere
    if (!own) return
    for (let i = 0; i < this.count; i++) {
      matrix.fromArray(this.instanceMatrix.array, i * 16)
      all.union(one.copy(own).applyMatrix4(matrix))
    }
  }

  dispose() {
    this.dispatchEvent({ type: 'dispose' } as never) // the event by which the library frees the buffer
  }
}
