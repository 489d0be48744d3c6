/** What the application menu asks for. It asks on every screen, as long as there is an editor. */
import { EDIT_COMMANDS } from '../../../shared/commands'
import type { EditorController } from '../../editor/EditorController'
import { leavePresentation } from '../../presentation/modeSwitch'
import { showToast } from '../../store/showToast'
import { tEditorScreen } from '../texts/screen'
import { COMMANDS } from './commandTable'

export function runMenuCommand(editor: EditorController, id: string) {
  const command = COMMANDS.find((listed) => listed.id === id)
  const isRoutedElsewhere = (EDIT_COMMANDS as readonly string[]).includes(id) // by the application: a field may have the focus
  if (!command || isRoutedElsewhere) return
  if (!command.keepsPresentation) leavePresentation(editor)
  if (editor.active || command.worksIn === 'anywhere') command.run(editor)
  else if (command.worksIn === 'project') showToast(tEditorScreen('openFirst'))
}
