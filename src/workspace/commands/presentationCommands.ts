import { Aperture } from 'lucide-react'
import { errorText } from '../../editor/errorText'
import { togglePresentation } from '../../presentation/modeSwitch'
import { tEditorScreen } from '../texts/screen'
import { tEditorTopbar as tBar } from '../texts/topbar'
import type { Command } from './command'

export const PRESENTATION_COMMANDS = {
  presentation: {
    icon: Aperture,
    keys: ['Shift+P'],
    async run(editor) {
      editor.closeDialog('ai')
      try {
        await togglePresentation(editor)
      } catch (failure) {
        const error = errorText(failure) || tEditorScreen('renderError')
        editor.toast(tEditorScreen('presentationUnavailable', { error }), 'error')
      }
    },
    topBar: { group: 'document', label: () => tBar('presentation'), tour: 'presentation' },
  },
} satisfies Record<string, Command>
