/**
 * The direction that a user holds while drawing: an axis, switched with the arrow keys, or the direction
 * just followed, for as long as Shift is down.
 */
import { AXIS_X, AXIS_Y, AXIS_Z, type Vec3 } from '../../geometry/vec3'
import type { InferenceResult } from '../records'

const ARROW_AXES = new Map<string, Vec3 | null>([
  ['ArrowRight', AXIS_X],
  ['ArrowLeft', AXIS_Y],
  ['ArrowUp', AXIS_Z],
  ['ArrowDown', null],
])

/** The axis of an arrow key, null for the one that unlocks, undefined for any other key. */
export const arrowKeyAxis = (key: string) => ARROW_AXES.get(key)

export class DirectionLock {
  private axis: Vec3 | null = null
  private held: Vec3 | null = null

  get direction() {
    return this.axis ?? this.held
  }

  /** True for an arrow key. The arrow of the locked axis unlocks it. */
  arrow(key: string, allows: (axis: Vec3) => boolean = () => true): boolean {
    const axis = arrowKeyAxis(key)
    if (axis === undefined) return false
    if (!axis || axis === this.axis) this.axis = null
    else if (allows(axis)) this.axis = axis
    return true
  }

  hold(key: string, inference: InferenceResult | null) {
    if (key === 'Shift') this.held ??= inference?.direction ?? null
  }

  release(key: string) {
    if (key === 'Shift') this.held = null
  }

  dropAxis() {
    this.axis = null
  }

  clear() {
    this.axis = this.held = null
  }
}
