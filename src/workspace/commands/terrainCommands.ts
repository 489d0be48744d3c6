/** Commands on the real terrain and on the houses that stand on it. */
import { Shovel } from 'lucide-react'
import type { EditorController } from '../../editor/EditorController'
import { afterPaint } from '../../kit/afterPaint'
import { type SurfaceMode, terrainSurfaceState } from '../../site/terrain/surface'
import { tEditorContext as tMenu } from '../texts/context'
import { tEditorToolbar as tBar } from '../texts/toolbar'
import type { Command } from './command'

const surfaceOf = ({ model }: EditorController) => terrainSurfaceState(model)

const groundCommand = (mode: SurfaceMode, label: () => string): Command => ({
  run: (editor) => editor.setTerrainSurface(mode),
  contextMenu: {
    group: 'terrain',
    label,
    when: (editor) => mode !== 'photo' || surfaceOf(editor)?.hasPhoto === true,
    isDone: (editor) => surfaceOf(editor)?.mode === mode,
  },
})

export const TERRAIN_COMMANDS = {
  'ground-photo': groundCommand('photo', () => tMenu('groundPhoto')),
  'ground-grass': groundCommand('herbe', () => tMenu('groundGrass')),
  'ground-model': groundCommand('maquette', () => tMenu('groundModel')),
  excavate: {
    icon: Shovel,
    run: (editor) => editor.startExcavation(),
    isOn: ({ tool }) => tool === 'excavate',
    contextMenu: { group: 'terrain', label: () => tMenu('dig') },
    start: { expertLabel: () => tBar('excavate') },
  },
  'excavate-under-house': {
    run(editor) {
      const { single } = editor.store.getState().selection
      if (single?.kind === 'instance') afterPaint(() => editor.excavateUnderHouse(single.id)) // the menu closes first
    },
    contextMenu: { group: 'houseOnTerrain', label: () => tMenu('digUnder') },
  },
} satisfies Record<string, Command>
