/** Moves or copies the selection from a grabbed point to another. */
import { translationMat4 } from '../../geometry/mat4'
import {
  isZeroVec3,
  lengthVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
  ZERO_VEC3,
} from '../../geometry/vec3'
import { offerPierceOpening } from '../commands/pierceOffer'
import type { Ignored, ToolPointer } from '../records'
import { tEditorTools } from '../texts/tools'
import { formatLengthInUnit, parseTypedLength } from '../units'
import { type LastCopy, moveOrCopy, repeatCopy } from './copyArray'
import { DirectionLock } from './DirectionLock'
import { DRAG_PX, inferenceLineColor, showInferenceMarker } from './feedback'
import { GestureTool, IDLE, isSwitchKey } from './GestureTool'
import { moveSashes } from './moveSashes'
import { inferAt } from './picking'
import { grabTransformTargets, TransformPreview, type TransformTargets } from './transformSelection'

interface Move {
  at: 'moving'
  targets: TransformTargets
  preview: TransformPreview
  moved: Ignored // the targets' ids
  start: Vec3
  delta: Vec3 // in the world
  copy: boolean
  pressedAt: { x: number; y: number }
}

export class MoveTool extends GestureTool<Move> {
  readonly id = 'move'
  readonly cursor = 'move'
  protected readonly measureLabel = 'vcbDistance'
  private lastCopy: LastCopy | null = null
  private readonly lock = new DirectionLock()

  hint() {
    if (this.state.at === 'idle') return tEditorTools('moveStart')
    return tEditorTools('moveNext', { copy: tEditorTools(this.state.copy ? 'copyOn' : 'copyHint') })
  }

  pointerMove(pointer: ToolPointer) {
    const { editor, state } = this
    const inference = inferAt(editor, pointer, {
      lockedAxis: this.lock.direction,
      // a copy may end at its original
      ...(state.at === 'moving' && { from: state.start, ignore: state.copy ? undefined : state.moved }),
    })
    editor.overlay.clear()
    if (state.at === 'moving') {
      const delta = subVec3(inference.point, state.start)
      this.state = { ...state, delta }
      state.preview.show(translationMat4(editor.toLocalDirection(delta)), state.copy)
      const color = inferenceLineColor(inference)
      editor.overlay.line(state.start, inference.point, color, { dashed: true, onTop: true })
      this.showMeasure(formatLengthInUnit(lengthVec3(delta), editor.units))
    }
    showInferenceMarker(editor, inference, pointer)
  }

  pointerDown(pointer: ToolPointer) {
    if (pointer.button !== 0) return
    const { editor, state } = this
    if (state.at === 'moving') return this.commit(state.delta)
    const targets = grabTransformTargets(editor, pointer)
    if (!targets) return
    const { x, y, ctrl } = pointer
    this.enter({
      at: 'moving',
      targets,
      preview: new TransformPreview(editor, targets),
      moved: new Set(Object.values(targets).flat()),
      start: inferAt(editor, pointer).point,
      delta: ZERO_VEC3,
      copy: ctrl,
      pressedAt: { x, y },
    })
  }

  pointerUp({ x, y }: ToolPointer) {
    if (this.state.at !== 'moving') return
    const { pressedAt, delta } = this.state
    if (Math.hypot(x - pressedAt.x, y - pressedAt.y) > DRAG_PX) this.commit(delta)
  }

  vcb(text: string) {
    const { state, editor } = this
    if (state.at === 'idle') {
      return repeatCopy(editor, this.lastCopy, text, (count) => tEditorTools('actArray', { count }))
    }
    const length = parseTypedLength(text, editor.units)
    if (length === null || isZeroVec3(state.delta)) return false
    this.commit(scaleVec3(normalizeVec3(state.delta), length))
    return true
  }

  keyDown({ key, repeat }: KeyboardEvent) {
    const { state, editor } = this
    if (state.at === 'idle') return false
    if (isSwitchKey(key)) {
      if (!repeat) {
        this.state = { ...state, copy: !state.copy }
        editor.setHint(this.hint())
        if (editor.pointer) this.pointerMove(editor.pointer)
      }
      return true
    }
    if (!this.lock.arrow(key)) return false
    if (editor.pointer) this.pointerMove(editor.pointer)
    return true
  }

  private commit(delta: Vec3) {
    const { editor, state } = this
    this.enter(IDLE)
    if (state.at === 'idle' || isZeroVec3(delta)) return
    const label = tEditorTools(state.copy ? 'actCopy' : 'actMove')
    const step = editor.toLocalDirection(delta)
    if (!state.copy && moveSashes(editor, state.targets, step)) return
    this.lastCopy = moveOrCopy(editor, label, state, (share) => translationMat4(scaleVec3(step, share)))
    const { instances, faces, edges } = state.targets
    const isAlone = instances.length === 1 && faces.length + edges.length === 0
    if (isAlone && !state.copy) offerPierceOpening(editor, instances[0]!)
  }

  protected override enter(next: typeof this.state) {
    this.lock.clear()
    super.enter(next)
  }
}
