/** The ways to start a house. */
import { House, MapPinned, PencilRuler } from 'lucide-react'
import { tEditorToolbar as t } from '../texts/toolbar'
import { tEditorTopbar as tBar } from '../texts/topbar'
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
  sketch: {
    icon: PencilRuler,
    run: (editor) => editor.openDialog('sketch'),
    start: {
      label: () => t('sketch'),
      tip: () => t('sketchTip'),
      expertLabel: () => t('sketchExpert'),
      place: 3,
    },
  },
  'real-terrain': {
    icon: MapPinned,
    run: (editor) => editor.openDialog('terrain'),
    topBar: { group: 'document', label: () => tBar('terrain') },
    start: {
      label: () => t('terrain'),
      tip: () => t('terrainTip'),
      expertLabel: () => t('terrainExpert'),
      place: 1,
    },
  },
} satisfies Record<string, Command>
