/** Sets down an object that has just been inserted. Escape takes the insertion back. */
import { Matrix4 } from 'three'
import { type Mat4, multiplyMat4, rotationMat4, translationMat4 } from '../../geometry/mat4'
import { AXIS_Z, subVec3, type Vec3, vec3, ZERO_VEC3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { deleteWithGround } from '../../site/garden/ownGround'
import { settleOnSite } from '../../site/siting/moveOnSite'
import { instanceBox } from '../commands/framing'
import type { EditorController } from '../EditorController'
import type { InstancePath, ToolPointer } from '../records'
import { selectInstances } from '../selection'
import { tEditorTools } from '../texts/tools'
import { showInferenceMarker } from './feedback'
import { inferAt } from './picking'
import type { EditorTool } from './tool'

const WALL_LIKE = 0.5 // a face whose normal rises less than this stands upright
const QUARTER_TURNS = new Map([
  ['ArrowLeft', 90],
  ['ArrowRight', -90],
])

interface Placing {
  at: 'placing'
  model: Model
  id: string
  path: InstancePath
  anchor: Vec3 // the middle of the object's base, which follows the pointer
  delta: Vec3 // in the world
  degrees: number
  lift: number // height above a floor; negative for what is buried
}

type State = { at: 'idle' } | Placing
const IDLE: State = { at: 'idle' }

export class PlaceTool implements EditorTool {
  readonly id = 'place'
  readonly cursor = 'copy'
  private state: State = IDLE

  constructor(private readonly editor: EditorController) {}

  hint() {
    return tEditorTools('placeHint')
  }

  /** Changing to another tool leaves the object where it was inserted. */
  deactivate() {
    this.end()
  }

  start(id: string, { lift = 0 }: { lift?: number } = {}) {
    const { editor } = this
    this.end() // an object still in hand stays where it was inserted
    const path = [...editor.contextPath, id]
    const box = instanceBox(editor, path)
    const anchor = box ? vec3((box.min.x + box.max.x) / 2, (box.min.y + box.max.y) / 2, box.min.z) : ZERO_VEC3
    this.state = {
      at: 'placing',
      model: editor.model,
      id,
      path,
      anchor,
      delta: ZERO_VEC3,
      degrees: 0,
      lift,
    }
    this.showRotation(0)
    editor.refreshPreview()
  }

  pointerMove(pointer: ToolPointer) {
    const { editor, state } = this
    if (state.at === 'idle') return
    const inference = inferAt(editor, pointer, { ignore: new Set([state.id]) })
    const { point, face } = inference
    const onWall = face !== null && Math.abs(face.normal.z) < WALL_LIKE
    const held = onWall ? state.anchor : subVec3(state.anchor, vec3(0, 0, state.lift))
    this.preview({ ...state, delta: subVec3(point, held) })
    editor.overlay.clear()
    showInferenceMarker(editor, inference, pointer)
  }

  pointerDown() {
    const { editor, state } = this
    if (state.at === 'idle') return
    const placement = this.placement(state)
    this.end()
    const { model } = editor
    if (!model.hasInstance(state.id)) return editor.setTool('select')
    const isJustInserted = this.isLatestStep(state)
    const notes = model.transact(tEditorTools('actPlace'), () => {
      const transform = multiplyMat4(placement, model.instance(state.id).transform)
      model.updateInstance(state.id, { transform })
      return settleOnSite(model, [state.id])
    })
    if (notes.length > 0) editor.toast(notes.join(' · '))
    if (isJustInserted) model.joinLastSteps()
    editor.setTool('select')
    selectInstances(editor, [state.id])
  }

  keyDown({ key }: KeyboardEvent) {
    const degrees = QUARTER_TURNS.get(key)
    if (degrees === undefined) return false
    this.rotate(degrees)
    return true
  }

  rotate(by: number) {
    const { state } = this
    if (state.at === 'idle') return
    const degrees = (((state.degrees + by) % 360) + 360) % 360
    this.preview({ ...state, degrees })
    this.showRotation(degrees)
  }

  cancel() {
    const { editor, state } = this
    if (state.at === 'idle') return false
    this.end()
    this.takeBack(state)
    editor.setTool('select')
    editor.syncUi()
    return true
  }

  undoStep() {
    return this.cancel()
  }

  /** The insertion is undone when it is still the latest step; otherwise the object alone goes. */
  private takeBack({ model, id }: Placing) {
    if (model !== this.editor.model || !model.hasInstance(id)) return
    if (this.isLatestStep({ model, id })) {
      model.undo()
      model.discardRedo()
    } else model.transact(tEditorTools('actErase'), () => deleteWithGround(model, [id]))
  }

  private isLatestStep({ model, id }: Pick<Placing, 'model' | 'id'>): boolean {
    return (
      model.undoStack.at(-1)?.ops.some((op) => op.t === 'instance' && !op.before && op.after?.id === id) ??
      false
    )
  }

  /** The object's transform in the group being edited: a rotation about the anchor, then a move. */
  private placement({ anchor, delta, degrees }: Placing): Mat4 {
    const { editor } = this
    const shift = translationMat4(editor.toLocalDirection(delta))
    if (!degrees) return shift
    const axis = editor.toLocalDirection(AXIS_Z)
    return multiplyMat4(shift, rotationMat4(axis, (degrees * Math.PI) / 180, editor.toLocal(anchor)))
  }

  private preview(next: Placing) {
    this.state = next
    this.editor.renderer.previewTransform(next.path, new Matrix4().fromArray(this.placement(next)))
  }

  private end() {
    const { editor, state } = this
    if (state.at === 'placing') editor.renderer.previewTransform(state.path, null)
    this.state = IDLE
    editor.overlay.clear()
  }

  private showRotation(degrees: number) {
    const { store } = this.editor
    store.setState(({ toolOptions }) => ({
      toolOptions: { ...toolOptions, placeRotation: Math.round(degrees) % 360 },
    }))
  }
}
