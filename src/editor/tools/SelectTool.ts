/**
 * Selects by click or by rectangle, and enters and leaves groups. The right click of every tool asks it
 * what the context menu is about.
 */
import type { EditorController } from '../EditorController'
import type { HighlightSet, ToolPointer } from '../records'
import { addFaceWithEdges, emptySelection } from '../selection'
import { tEditorTools } from '../texts/tools'
import { boxSelect } from './boxSelect'
import { curveEdges, pickInContext, type ScreenPick, samePick } from './picking'
import type { EditorTool } from './tool'

const DRAG_START_PX = 4
const PLAIN = { shift: false, ctrl: false }

export type Modifiers = Pick<ToolPointer, 'shift' | 'ctrl'>

type State = { at: 'idle' } | { at: 'pressed' | 'rectangle'; from: ToolPointer }
const IDLE: State = { at: 'idle' }

export class SelectTool implements EditorTool {
  readonly id = 'select'
  readonly cursor = 'default'
  private state: State = IDLE
  private hovered: ScreenPick | null = null
  private hoveredAt = 0 // revision of the model: each change of it ends the highlight

  constructor(private readonly editor: EditorController) {}

  hint() {
    return tEditorTools(this.editor.contextPath.length ? 'selectInGroup' : 'selectHint')
  }

  deactivate() {
    this.cancel()
    this.state = IDLE
    this.showHover(null)
  }

  pointerDown(pointer: ToolPointer) {
    this.state = { at: 'pressed', from: pointer }
  }

  pointerMove({ x, y }: ToolPointer) {
    const { state, editor } = this
    if (state.at === 'idle') {
      const pick = pickInContext(editor, x, y)
      const isShown = samePick(pick, this.hovered) && this.hoveredAt === editor.model.revision
      if (!isShown) this.showHover(pick)
      return
    }
    const { from } = state
    if (state.at === 'pressed' && Math.hypot(x - from.x, y - from.y) <= DRAG_START_PX) return
    this.state = { at: 'rectangle', from }
    editor.overlay.clear()
    editor.overlay.screenRect(from.x, from.y, x, y, x < from.x)
  }

  pointerUp(pointer: ToolPointer) {
    const { state, editor } = this
    this.state = IDLE
    if (state.at === 'idle') return
    if (state.at === 'rectangle') {
      editor.overlay.clear()
      return boxSelect(editor, state.from, pointer, pointer)
    }
    const pick = pickInContext(editor, pointer.x, pointer.y)
    if (pick?.kind === 'outside') editor.exitContext(editor.contextPath.length)
    else this.applyClick(pick, pointer)
  }

  doubleClick({ x, y }: ToolPointer) {
    const { editor } = this
    const pick = pickInContext(editor, x, y)
    if (!pick || pick.kind === 'outside') return
    if (pick.kind === 'instance') return editor.enterInstance(pick.id)
    if (pick.kind === 'face') addFaceWithEdges(editor, pick.id)
    else for (const id of editor.context.mesh.edge(pick.id).faces) editor.selection.faces.add(id)
    editor.selectionChanged()
  }

  cancel() {
    if (this.state.at !== 'rectangle') return false
    this.state = IDLE
    this.editor.overlay.clear()
    return true
  }

  /** A right click on something selected keeps the whole selection for the menu. */
  contextPick({ x, y }: ToolPointer) {
    const pick = pickInContext(this.editor, x, y)
    if (!pick || pick.kind === 'outside' || this.idsOf(pick.kind).has(pick.id)) return
    this.applyClick(pick, PLAIN)
  }

  /** Shift toggles, Ctrl adds, both remove; without them the click replaces the selection. */
  private applyClick(pick: ScreenPick | null, { shift, ctrl }: Modifiers) {
    if (!shift && !ctrl) emptySelection(this.editor)
    if (pick && pick.kind !== 'outside') {
      const ids = pick.kind === 'edge' ? curveEdges(this.editor, pick.id) : [pick.id]
      const selected = this.idsOf(pick.kind)
      const removes = shift && (ctrl || ids.every((id) => selected.has(id)))
      for (const id of ids) {
        if (removes) selected.delete(id)
        else selected.add(id)
      }
    }
    this.editor.selectionChanged()
    if (this.editor.tool === this) this.showHover(this.hovered)
  }

  private idsOf(kind: 'face' | 'edge' | 'instance'): Set<string> {
    const { faces, edges, instances } = this.editor.selection
    return { face: faces, edge: edges, instance: instances }[kind]
  }

  /** What is selected keeps its own mark: two colours on one line would blur. */
  private showHover(pick: ScreenPick | null) {
    const isSelected = pick && pick.kind !== 'outside' && this.idsOf(pick.kind).has(pick.id)
    this.hovered = pick
    this.hoveredAt = this.editor.model.revision
    this.editor.renderer.setHighlight('hover', isSelected ? undefined : hoverOf(this.editor, pick))
  }
}

/** The highlight of what a pick names. */
export function hoverOf(editor: EditorController, pick: ScreenPick | null): Partial<HighlightSet> {
  if (!pick || pick.kind === 'outside') return {}
  const { contextPath: path } = editor
  if (pick.kind === 'instance') return { instances: [[...path, pick.id]] }
  if (pick.kind === 'face') return { faces: [{ path, ids: [pick.id] }] }
  return { edges: [{ path, ids: curveEdges(editor, pick.id) }] }
}
