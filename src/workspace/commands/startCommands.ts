/** The ways to start a house. */
import { House } from 'lucide-react'
import { tEditorToolbar as t } from '../texts/toolbar'
import type { Command } from './command'

export const START_COMMANDS = {
  'new-house': {
    icon: House,
    run: (editor) => editor.openDialog('wizard'),
    start: {
      label: () => t('newHouse'),
      tip: () => t('newHouseTip'),
      expertLabel: () => t('newHouseExpert'),
      isMain: true,
      place: 2,
    },
  },
} satisfies Record<string, Command>
