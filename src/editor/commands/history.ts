/** Undo and redo as the user means them: a tool's own last step comes before the model's. */
import type { EditorController } from '../EditorController'
import { tEditorCore } from '../texts/core'

export function undo(editor: EditorController) {
  if (editor.tool.undoStep?.()) return
  editor.tool.cancel?.()
  if (!editor.model.undo()) return
  const label = editor.store.getState().redoLabel // the step just undone
  editor.toast(label ? tEditorCore('undone', { label }) : tEditorCore('undoneShort'))
}

export function redo(editor: EditorController) {
  const isPlacing = editor.tool === editor.tools.place
  editor.tool.cancel?.() // while placing, this takes the insertion back and is all there is to do
  if (!isPlacing) editor.model.redo()
}
