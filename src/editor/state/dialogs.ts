/**
 * Which dialogs are open over the editor. Whoever holds the controller opens one by its id; the workspace knows
 * the components and loads each when it first opens.
 */

import type { HouseImageFile } from '../../ai/image/reading'
import type { Loss } from '../../arch/rebuild/carryOver'
import type { SketchSeed } from '../../arch/sketch/types'
import type { ModelFile } from '../../exchange/read/dropped'
import type { WizardSeed } from '../../sketch/wizard/wizardState'
import type { PreparedModel } from '../../workspace/publish/publication'
import type { EditorController } from '../EditorController'

/** What each dialog starts from, `undefined` where nothing. Types may come from any room, by `import type`. */
export interface DialogSeeds {
  ai: { prompt: string } | undefined
  image: HouseImageFile
  import: ModelFile
  export: undefined
  shortcuts: undefined
  terrain: undefined
  publish: PreparedModel | null
  wizard: WizardSeed | undefined
  sketch: SketchSeed | undefined
  rebuild: { losses: readonly Loss[]; answer: (goesOn: boolean) => void }
}

export type DialogId = keyof DialogSeeds
export type OpenDialogs = { readonly [Id in DialogId]?: { readonly seed: DialogSeeds[Id] } | undefined }

type SeedArgument<Id extends DialogId> = undefined extends DialogSeeds[Id]
  ? [seed?: DialogSeeds[Id]]
  : [seed: DialogSeeds[Id]]

/** Opened again, a dialog starts from the new seed. */
export function openDialog<Id extends DialogId>(
  editor: EditorController,
  id: Id,
  ...[seed]: SeedArgument<Id>
) {
  editor.store.setState(({ dialogs }) => ({ dialogs: { ...dialogs, [id]: { seed } } }))
}

export function closeDialog(editor: EditorController, id: DialogId) {
  editor.store.setState(({ dialogs }) => ({ dialogs: { ...dialogs, [id]: undefined } }))
}
