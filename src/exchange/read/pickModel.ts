import { findBridge } from '../../bridge/bridge'
import type { EditorController } from '../../editor/EditorController'
import { tEditorImport } from './texts'

/** The user chooses a model file, which the import dialog then shows. */
export async function pickModel(editor: EditorController): Promise<void> {
  const answer = await findBridge()?.importer.pickModel()
  if (!answer) return
  if (answer.ok && answer.data) editor.openDialog('import', answer.data)
  else if (!answer.ok) editor.toast(tEditorImport('importFailed', { error: answer.error }), 'error')
}
