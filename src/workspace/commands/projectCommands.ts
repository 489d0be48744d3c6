/** Commands on the project as a whole, and the ways out of the editor. */
import { Download, Home, Save, Share2, Upload } from 'lucide-react'
import { findBridge } from '../../bridge/bridge'
import { pickModel } from '../../exchange/read/pickModel'
import { afterPaint } from '../../kit/afterPaint'
import { appStore } from '../../store/appStore'
import { flushEditor } from '../../store/editorSlot'
import type { HomeSection } from '../../store/types'
import { prepareModel } from '../publish/publication'
import { findKeeper } from '../screen/ProjectKeeper'
import { tEditorContext as tMenu } from '../texts/context'
import { tEditorScreen } from '../texts/screen'
import { tEditorTopbar as tBar } from '../texts/topbar'
import type { Command } from './command'

async function goHome(section: HomeSection) {
  await flushEditor()
  appStore.getState().goHome(section)
}

async function pickProject() {
  const answer = await findBridge()?.projects.pickOpen()
  if (answer?.ok && answer.data) appStore.getState().open({ kind: 'file', path: answer.data })
}

export const PROJECT_COMMANDS = {
  new: {
    run: () =>
      appStore.getState().open({ kind: 'new', name: tEditorScreen('newProject'), template: 'vierge' }),
    worksIn: 'anywhere',
    shortcutSheet: { group: 'gFile', text: 'newProject' },
  },
  open: { run: pickProject, worksIn: 'anywhere', shortcutSheet: { group: 'gFile', text: 'open' } },
  save: {
    icon: Save,
    run: (editor) => findKeeper(editor)?.save(),
    worksIn: 'project',
    keepsPresentation: true,
    topBar: { group: 'document', label: () => tBar('save'), tour: 'save' },
    shortcutSheet: { group: 'gFile', text: 'save' },
  },
  'save-as': {
    run: (editor) => findKeeper(editor)?.save({ saveAs: true }),
    worksIn: 'project',
    shortcutSheet: { group: 'gFile', text: 'saveAs' },
  },
  import: {
    icon: Download,
    run: pickModel,
    worksIn: 'project',
    topBar: { group: 'document', label: () => tBar('import3d') },
    shortcutSheet: { group: 'gFile', text: 'import3d' },
  },
  export: {
    icon: Upload,
    run: (editor) => editor.openDialog('export'),
    worksIn: 'project',
    topBar: { group: 'document', label: () => tBar('export') },
    shortcutSheet: { group: 'gFile', text: 'export' },
  },
  publish: {
    icon: Share2,
    run(editor) {
      afterPaint(() => {
        const isOpen = editor.store.getState().dialogs.publish !== undefined // a second press, or the menu again
        if (!isOpen) editor.openDialog('publish', prepareModel(editor))
      })
    },
    worksIn: 'project',
    topBar: { group: 'document', label: () => tBar('publish'), wideOnly: true },
    contextMenu: {
      group: 'selected',
      label: () => tMenu('publish'),
      when: (editor) => editor.store.getState().mode === 'expert',
    },
  },
  home: {
    icon: Home,
    run: () => goHome('projects'),
    topBar: { group: 'home', label: () => tBar('home') },
    shortcutSheet: { group: 'gFile', text: 'home' },
  },
  settings: {
    run: () => goHome('settings'),
    worksIn: 'anywhere',
    shortcutSheet: { group: 'gFile', text: 'settings' },
  },
  shortcuts: {
    run: (editor) => editor.openDialog('shortcuts'),
    worksIn: 'anywhere',
    shortcutSheet: { group: 'gFile', text: 'shortcuts' },
  },
  support: { run: () => goHome('support'), worksIn: 'anywhere' },
} satisfies Record<string, Command>
