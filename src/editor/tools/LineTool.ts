/** Draws edges one after the other; the chain ends when it closes a face. */

import { POINT_TOLERANCE } from '../../geometry/tolerances'
import { distanceVec3, type Vec3 } from '../../geometry/vec3'
import { drawSegments } from '../../model/faces/draw'
import type { InferenceResult, ToolPointer } from '../records'
import { tEditorTools } from '../texts/tools'
import { formatLengthInUnit, parseTypedLength } from '../units'
import { DirectionLock } from './DirectionLock'
import { cameraFacingLocal, pointTowards } from './drawingPlane'
import { inferenceLineColor, showInferenceMarker } from './feedback'
import { GestureTool, IDLE } from './GestureTool'
import { inferAt } from './picking'

interface Drawing {
  at: 'drawing'
  start: Vec3
}

export class LineTool extends GestureTool<Drawing> {
  readonly id = 'line'
  readonly cursor = 'crosshair'
  protected readonly measureLabel = 'vcbLength'
  private current: InferenceResult | null = null // under the pointer
  private readonly lock = new DirectionLock()

  hint() {
    return tEditorTools(this.state.at === 'idle' ? 'lineStart' : 'lineNext')
  }

  pointerMove(pointer: ToolPointer) {
    this.aim(pointer)
  }

  private aim(pointer: ToolPointer): Vec3 {
    const { editor, state } = this
    const start = state.at === 'idle' ? null : state.start
    const inference = inferAt(editor, pointer, { from: start, lockedAxis: this.lock.direction })
    this.current = inference
    editor.overlay.clear()
    if (start) {
      editor.overlay.line(start, inference.point, inferenceLineColor(inference), { onTop: true })
      this.showMeasure(formatLengthInUnit(distanceVec3(start, inference.point), editor.units))
    }
    showInferenceMarker(editor, inference, pointer)
    return inference.point
  }

  pointerDown(pointer: ToolPointer) {
    if (pointer.button !== 0) return
    const point = this.aim(pointer)
    if (this.state.at === 'idle') this.enter({ at: 'drawing', start: point })
    else this.commit(this.state.start, point)
  }

  vcb(text: string) {
    const length = parseTypedLength(text, this.editor.units)
    if (this.state.at === 'idle' || !this.current || !length || length < 0) return false
    const { start } = this.state
    const end = pointTowards(start, this.current.point, length)
    if (end) this.commit(start, end)
    return end !== null
  }

  keyDown({ key }: KeyboardEvent) {
    this.lock.hold(key, this.current)
    if (!this.lock.arrow(key)) return false
    if (this.editor.pointer) this.pointerMove(this.editor.pointer)
    return true
  }

  keyUp({ key }: KeyboardEvent) {
    this.lock.release(key)
  }

  private commit(from: Vec3, to: Vec3) {
    const { editor } = this
    if (distanceVec3(from, to) < POINT_TOLERANCE) return
    const { created } = editor.model.transact(tEditorTools('actLine'), () =>
      drawSegments(editor.context.mesh, [[editor.toLocal(from), editor.toLocal(to)]], {
        preferredNormal: cameraFacingLocal(editor),
      }),
    )
    this.enter(created.length ? IDLE : { at: 'drawing', start: to })
  }

  protected override enter(next: typeof this.state) {
    if (next.at === 'idle') {
      this.current = null
      this.lock.clear()
    } else this.lock.dropAxis()
    super.enter(next)
  }
}
