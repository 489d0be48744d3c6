/** The application menu's commands that concern the editor. */
import type { TavelinBridge } from '../../bridge/types'
import type { EditorController } from '../../editor/EditorController'
import { appStore } from '../../store/appStore'
import { showToast } from '../../store/showToast'
import type { HomeSection } from '../../store/types'
import { tEditorScreen } from '../texts/screen'
import type { ProjectKeeper } from './ProjectKeeper'

interface MenuContext {
  editor: EditorController
  keeper: ProjectKeeper
  bridge: Pick<TavelinBridge, 'projects'>
}

type Command = (context: MenuContext) => void

const goHome =
  (section: HomeSection): Command =>
  async ({ keeper }) => {
    await keeper.flush()
    appStore.getState().goHome(section)
  }

/** Work from every screen. */
const ANYWHERE: Readonly<Record<string, Command | undefined>> = {
  new: () => appStore.getState().open({ kind: 'new', name: tEditorScreen('newProject'), template: 'vierge' }),
  open: async ({ bridge }) => {
    const answer = await bridge.projects.pickOpen()
    if (answer.ok && answer.data) appStore.getState().open({ kind: 'file', path: answer.data })
  },
  settings: goHome('settings'),
  support: goHome('support'),
  shortcuts: ({ editor }) => editor.openDialog('shortcuts'),
}

/** Need the project that is shown. */
const IN_EDITOR: Readonly<Record<string, Command | undefined>> = {
  save: ({ keeper }) => void keeper.save(),
  'save-as': ({ keeper }) => void keeper.save({ saveAs: true }),
  home: goHome('projects'),
  'zoom-extents': ({ editor }) => editor.zoomExtents(),
}

const PROJECT_MENU_COMMANDS: ReadonlySet<string> = new Set(['save', 'save-as', 'export', 'import', 'publish'])

export function runMenuCommand(command: string, context: MenuContext) {
  const anywhere = ANYWHERE[command]
  if (anywhere) anywhere(context)
  else if (context.editor.active) IN_EDITOR[command]?.(context)
  else if (PROJECT_MENU_COMMANDS.has(command)) showToast(tEditorScreen('openFirst'))
}
