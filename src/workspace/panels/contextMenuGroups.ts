/** What the right click offers for the selection, or for the whole model when nothing is selected. */
import { hiddenInstances } from '../../editor/commands/editing'
import { selectionHasTexturedMaterial } from '../../editor/commands/textures'
import type { EditorController } from '../../editor/EditorController'
import { houseFootprintOnTerrain } from '../../site/terrain/houseOnTerrain'
import { findTerrain } from '../../site/terrain/lookup'
import { COMMANDS, type ListedCommand } from '../commands/commandTable'

const hasSelection = (editor: EditorController) => editor.hasSelection
const hasNoSelection = (editor: EditorController) => !editor.hasSelection

function singleInstance(editor: EditorController): string | null {
  const { single } = editor.store.getState().selection
  return single?.kind === 'instance' ? single.id : null
}

function hasHouseSelected(editor: EditorController) {
  const id = singleInstance(editor)
  return editor.store.getState().mode === 'expert' && id !== null && editor.houseProgramOf(id) !== null
}

function hasTerrainSelected(editor: EditorController) {
  const terrain = findTerrain(editor.model)
  return terrain !== null && terrain.inst.id === singleInstance(editor)
}

function hasHouseOnTerrainSelected(editor: EditorController) {
  const id = singleInstance(editor)
  return id !== null && houseFootprintOnTerrain(editor.model, id) !== null
}

/** In the order of the menu, each with its condition. */
const GROUPS = {
  object: (editor: EditorController) => singleInstance(editor) !== null,
  terrain: hasTerrainSelected,
  houseOnTerrain: hasHouseOnTerrainSelected,
  house: hasHouseSelected,
  selection: hasSelection,
  texture: selectionHasTexturedMaterial,
  selected: hasSelection,
  delete: hasSelection,
  model: hasNoSelection,
  hidden: (editor: EditorController) => hasNoSelection(editor) || hiddenInstances(editor).length > 0,
  views: hasNoSelection,
  openGroup: (editor: EditorController) => editor.contextPath.length > 0,
}

export type ContextMenuGroup = keyof typeof GROUPS

interface MenuItem {
  label: string
  shortcut: string | undefined
  run: () => void
  disabled: boolean
  danger: boolean
}

/** Groups of items, each with a rule between it and the next. Read once, when the menu opens. */
export const contextMenuGroups = (editor: EditorController): MenuItem[][] =>
  Object.entries(GROUPS)
    .filter(([, isOffered]) => isOffered(editor))
    .map(([group]) => COMMANDS.flatMap((command) => menuItem(editor, group, command)))
    .filter((items) => items.length > 0)

function menuItem(editor: EditorController, group: string, command: ListedCommand): MenuItem[] {
  const { contextMenu: place, isEnabled, shortcut, run } = command
  if (place?.group !== group || place.when?.(editor) === false) return []
  const state = editor.store.getState()
  return [
    {
      label: place.label(state),
      shortcut: place.keys?.() ?? shortcut,
      run: () => run(editor),
      disabled: isEnabled?.(state) === false || place.isDone?.(editor) === true,
      danger: place.danger ?? false,
    },
  ]
}
