import { trackEvent } from '../../bridge/telemetry'
import type { EditorController } from '../../editor/EditorController'
import { tEditorScreen } from '../texts/screen'

/** What the template of a new project stands on: a small house, or a lawn. The architect is loaded for it. */
export async function buildStarterScene(editor: EditorController, template: 'maison' | 'terrain') {
  const [{ executeActions }, scenes] = await Promise.all([
    import('../../ai/actions/execute'),
    import('../../ai/starterScenes'),
  ])
  if (template === 'terrain') {
    executeActions(editor, scenes.starterTerrainActions(), tEditorScreen('starterTerrain'))
    return
  }
  executeActions(editor, scenes.starterHouseActions(), tEditorScreen('starterHouse'))
  trackEvent('house_built', { source: 'template' })
}
