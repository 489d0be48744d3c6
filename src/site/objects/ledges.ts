/** The level tops on which parts of a building lie, whatever they belong to: a rafter on its beams, a storey on another. */
import { type Mat4, transformNormal, transformPoint } from '../../geometry/mat4'
import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import { SAME_PLACE } from '../../geometry/tolerances'
import type { Model } from '../../model/document/model'
import type { Mesh } from '../../model/mesh/mesh'
import { offsetRing } from '../garden/planGeometry'
import type { PlanRing } from '../scene/records'
import { LEVEL, placedMeshes } from './surfaceAt'

interface Ledge {
  height: number
  outline: PlanRing
}

const SOFT: ReadonlySet<string | null> = new Set([
  ...['terrain', 'ground', 'garden-lawn', 'garden-bed', 'garden-plant', 'garden-hedge'],
])

/** Whether things lie on what is of a type, and not on or in the ground. */
export const isFirm = (type: string | null) => !SOFT.has(type)

export class Ledges {
  private known: readonly Ledge[] | null = null // read at the first question

  constructor(
    private readonly model: Model,
    private readonly except: ReadonlySet<string>, // ids of objects and faces
  ) {}

  /** The height of the highest on which any part of an outline lies, at most `reach` away from a height. */
  under(outline: PlanRing, height: number, reach: number): number | null {
    this.known ??= this.read()
    const inner = offsetRing(outline, -SAME_PLACE) // what stands beside it bears nothing
    const heights = this.known
      .filter(
        (ledge) => Math.abs(ledge.height - height) <= reach && planPolygonsOverlap(inner, ledge.outline),
      )
      .map((ledge) => ledge.height)
    return heights.length > 0 ? Math.max(...heights) : null
  }

  private read(): Ledge[] {
    const { model, except } = this
    return [...placedMeshes(model, except, isFirm, isFirm)].flatMap(({ mesh, place }) =>
      [...mesh.faces.values()]
        .filter(({ id, normal }) => transformNormal(place, normal).z > LEVEL && !except.has(id))
        .map(({ id, outer }) => ({
          height: transformPoint(place, mesh.pos(outer[0]!)).z,
          outline: faceOutline(mesh, id, place),
        })),
    )
  }
}

/** As seen from above. */
export const faceOutline = (mesh: Mesh, faceId: string, place: Mat4): PlanRing =>
  mesh.face(faceId).outer.map((id) => {
    const { x, y } = transformPoint(place, mesh.pos(id))
    return [x, y]
  })
