/** The menu's undo, redo and select all: for the text being typed, else for the model. */
import { EDIT_COMMANDS } from '../../../shared/commands'
import { isDialogOpen } from '../../kit/modalStack'
import { getCurrentEditor } from '../../store/editorSlot'
import { getPresentationStore } from '../../store/presentationStore'

type EditCommand = (typeof EDIT_COMMANDS)[number]

export const isEditCommand = (command: string): command is EditCommand =>
  (EDIT_COMMANDS as readonly string[]).includes(command)

const TEXT_INPUT_TYPES = ['text', 'search', 'email', 'password', 'number', 'url', 'tel']

function isTextFieldFocused(): boolean {
  const focused = document.activeElement
  if (focused instanceof HTMLInputElement) return TEXT_INPUT_TYPES.includes(focused.type)
  return (
    focused instanceof HTMLTextAreaElement || (focused instanceof HTMLElement && focused.isContentEditable)
  )
}

export function routeEditCommand(command: EditCommand) {
  if (isTextFieldFocused()) {
    // Deprecated, and still the only way to the field's own history.
    document.execCommand(command === 'select-all' ? 'selectAll' : command)
    return
  }
  const editor = getCurrentEditor()
  if (!editor?.active || getPresentationStore(editor).getState().active || isDialogOpen()) return
  if (command === 'undo') editor.undo()
  else if (command === 'redo') editor.redo()
  else editor.selectAll()
}
