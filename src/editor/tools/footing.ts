/**
 * What stands on the ground, a floor or a terrace also stands where it is put down, wherever it was taken hold of.
 *
 * Each thing lands by itself: of two that are moved, one goes up onto the terrace and the other stays on the lawn.
 */
import { type Box3, Ray, Vector3 } from 'three'
import { houseAround } from '../../arch/house/readHouse'
import { wallRecordOf } from '../../arch/walls/wallQueries'
import { translationMat4 } from '../../geometry/mat4'
import type { Vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { collectVertexIds } from '../../model/vertexMoves'
import { isBoundToGround } from '../../site/garden/ownGround'
import { ON_FLOOR, surfaceAt } from '../../site/objects/surfaceAt'
import { groundHeightAt } from '../../site/terrain/lookup'
import type { EditorController } from '../EditorController'
import type { FaceHit, Ignored, InferenceResult } from '../records'
import { boundsOf, idsOf, type TransformTargets, type Way } from './transformSelection'

interface Thing {
  box: Box3 // in the world, as are all heights
  floor: number // what it stands on or hangs above
  stands: boolean
  settles: boolean // it finds its height by itself, or keeps it
  isHeld: boolean
}

/** Where the pointer is when things are put down. */
export type Landing = Pick<InferenceResult, 'point' | 'face'>

const LEVEL = 0.999
const GROWN: ReadonlySet<string | null> = new Set(['garden-plant', 'garden-hedge'])
const UPRIGHT = 0.5 // nothing stands on a face whose normal rises less

export class Footing {
  private readonly things = new Map<string | null, Thing>() // loose geometry under null
  private readonly moved: Ignored
  readonly isOnGround: boolean

  constructor(
    private readonly editor: EditorController,
    targets: TransformTargets,
    private readonly held: Vec3,
  ) {
    const { model } = editor
    const { instances, faces, edges } = targets
    this.moved = idsOf(targets)
    const parts = [
      ...instances.map((id) => ({ id, part: { instances: [id], faces: [], edges: [] } })),
      ...(isWhole(editor, targets) ? [{ id: null, part: { instances: [], faces, edges } }] : []),
    ]
    for (const { id, part } of parts) {
      const box = boundsOf(editor, part)
      if (!box) continue
      const settles = id !== null && (isBoundToGround(model, id) || isWallOfHouse(model, id))
      const floor = settles ? box.min.z : this.floorOf(box)
      this.things.set(id, {
        box,
        floor,
        stands: Math.abs(box.min.z - floor) <= ON_FLOOR,
        settles,
        isHeld: box.clone().expandByScalar(ON_FLOOR).containsPoint(new Vector3().copy(held)),
      })
    }
    this.isOnGround = [...this.things.values()].some(({ stands }) => stands)
  }

  /** As the step goes; with a landing, each thing as high as what it then stands on. */
  way(step: Vec3, landing: Landing | null): Way {
    const { editor, things } = this
    const riseOf = (thing: Thing | undefined) => {
      if (!thing || (step.x === 0 && step.y === 0)) return step.z
      if (thing.settles) return 0
      return landing ? this.rise(thing, step, landing) : step.z
    }
    return (id) => translationMat4(editor.toLocalDirection({ ...step, z: riseOf(things.get(id)) }))
  }

  /** Whether what is held would stand deep in the ground or a floor if it were moved exactly to the point. */
  sinksAt({ x, y, z }: Vec3): boolean {
    const ground = surfaceAt(this.editor.model, x, y, { height: z, except: this.moved })
    return [...this.things.values()].some(
      ({ box, stands, isHeld }) => stands && isHeld && box.min.z + z - this.held.z < ground - ON_FLOOR,
    )
  }

  private rise({ box, floor, stands, isHeld }: Thing, { x, y }: Vec3, { point, face }: Landing): number {
    const there = box.clone().translate(new Vector3(x, y, 0))
    const under = this.surfaceUnder(there, Math.max(point.z, face?.point.z ?? point.z)) - floor
    if (!face || !isHeld || !this.isCarrying(face)) return under
    const { normal, point: met } = face
    const middle = there.getCenter(new Vector3())
    const height = met.z - (normal.x * (middle.x - met.x) + normal.y * (middle.y - met.y)) / normal.z
    return Math.max(under, height - (stands ? box.min.z : floor))
  }

  /** Whether things can stand on the face as it is seen. Beside the pointer, a slope goes on as the terrain does. */
  private isCarrying({ path, point, normal }: FaceHit): boolean {
    const { model } = this.editor
    const [root] = path
    const type = root === undefined ? null : definitionTypeOf(model, model.instance(root).definitionId)
    if (Math.abs(normal.z) < UPRIGHT || GROWN.has(type)) return false
    const ground = groundHeightAt(model, point.x, point.y)
    return Math.abs(normal.z) > LEVEL || ground === null || Math.abs(point.z - ground) > ON_FLOOR
  }

  /** Also the top of another object, such as a table or a deck that was drawn by hand. */
  private floorOf(box: Box3): number {
    const { renderer, contextPath } = this.editor
    const known = this.surfaceUnder(box, box.min.z)
    if (box.min.z - known <= ON_FLOOR) return known
    const above = box.getCenter(new Vector3()).setZ(box.min.z + ON_FLOOR)
    const hit = renderer.pickFace(new Ray(above, new Vector3(0, 0, -1)), this.moved)
    const isOnObject = hit && hit.path.length > contextPath.length && hit.distance <= 2 * ON_FLOOR
    return isOnObject && this.isCarrying(hit) ? hit.point.z : known
  }

  private surfaceUnder(box: Box3, height: number): number {
    const { x, y } = box.getCenter(new Vector3())
    return surfaceAt(this.editor.model, x, y, { height, except: this.moved })
  }
}

const isWallOfHouse = (model: Model, id: string) =>
  wallRecordOf(model, id) !== null && houseAround(model, id) !== null

/** Whether the loose geometry pulls nothing along that stays where it is. */
function isWhole({ context: { mesh } }: EditorController, { faces, edges }: TransformTargets): boolean {
  const moved = collectVertexIds(mesh, faces, edges)
  return [...moved].every((id) =>
    [...mesh.vertex(id).edges].every((edge) => moved.has(mesh.edge(edge).a) && moved.has(mesh.edge(edge).b)),
  )
}
