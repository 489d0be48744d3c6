/**
 * The house that the sheet is of. The sheet's (0, 0) is the origin of its plan, wherever the house goes.
 *
 * Others may plan that house anew, and an undo in the model brings back one of another extent. So the sketch knows
 * the plans that it has read or built, and where the last of them stood.
 */
import { housePlace } from '../../arch/house/readHouse'
import type { DrawnHouse } from '../../arch/sketch/types'
import type { EditorController } from '../../editor/EditorController'
import { invertMat4, transformPoint } from '../../geometry/mat4'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { vec3 } from '../../geometry/vec3'
import { fnv1aBase36 } from '../../model/materials/text'

export class HouseOnSheet {
  private readonly lasts = new Map<string | null, DrawnHouse | null>() // an undo in the sketch may lead to another house
  private readonly plans = new Set<string>()
  private followed = '' // which house, and the revision of the model when it was last looked at

  /** By default as it stands. */
  constructor(
    private readonly editor: EditorController,
    private readonly id: () => string | null,
    drawn?: DrawnHouse,
  ) {
    this.know(drawn)
  }

  /** For the project. */
  get drawn(): DrawnHouse | null {
    return this.lasts.get(this.id()) ?? null
  }

  /** Others have planned it anew. An undo in the model only brings back a plan that is known. */
  get isOutdated(): boolean {
    const house = this.standing()
    return house !== null && !this.plans.has(house.plan)
  }

  /** The sheet goes on with what was built of it. */
  know(house = this.standing()) {
    this.lasts.set(this.id(), house)
    if (house) this.plans.add(house.plan)
  }

  /**
   * After any change of the model. When another known plan stands there, tells how far the sheet has to move in order
   * to lie where it did. Where the house itself was moved, the sheet goes along.
   */
  follow(): PlanPoint | null {
    const state = `${this.id()} ${this.editor.model.revision}`
    if (state === this.followed) return null
    this.followed = state
    const house = this.standing()
    if (!this.drawn || !house || !this.plans.has(house.plan)) return null
    const way = house.plan === this.drawn.plan ? null : this.wayBack()
    this.lasts.set(this.id(), { ...house, own: this.drawn.own })
    return way
  }

  /** From the origin of the house that stands there to that of the last one that was known, on the sheet. */
  wayBack(): PlanPoint {
    const id = this.id()
    if (!id || !this.drawn) return [0, 0]
    const [x, y] = this.drawn.origin
    const point = transformPoint(invertMat4(housePlace(this.editor.model, id))!, vec3(x, y))
    return [point.x, point.y]
  }

  private standing(): DrawnHouse | null {
    const id = this.id()
    const program = id && this.editor.houseProgramOf(id)
    if (!program) return null
    const { origin, ...plan } = program
    const known = fnv1aBase36(JSON.stringify(plan))
    return { plan: known, own: known, origin }
  }
}
