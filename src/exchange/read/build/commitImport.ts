/** Brings a prepared file into the open project, as one undo step. */

import type { EditorController } from '../../../editor/EditorController'
import { selectInstances } from '../../../editor/selection'
import { vec3 } from '../../../geometry/vec3'
import type { ImportFormatId } from '../formats'
import type { ImportPlan } from '../plan/planFromSoups'
import { type ImportFrame, planImport } from '../plan/planImport'
import type { ImportScene } from '../records'
import { tEditorImport } from '../texts'
import { buildImportedModel, type ImportResult } from './buildImportedModel'

export interface ImportableFile {
  name: string // of the model
  fileName: string
  format: ImportFormatId
  scene: ImportScene
}

export interface ImportCommitOptions extends ImportFrame {
  atViewCenter: boolean // on the ground under the middle of the view; else at the origin
}

/** Null when another project was opened meanwhile: the user has moved on, and nothing is built. */
export async function runImport(
  editor: EditorController,
  prepared: ImportableFile,
  options: ImportCommitOptions,
  signal?: AbortSignal,
): Promise<ImportResult | null> {
  const { model } = editor
  const plan = await planImport(prepared, options, signal && { signal })
  return editor.model === model ? commitImport(editor, prepared, options, plan) : null
}

export function commitImport(
  editor: EditorController,
  { name, fileName, format, scene }: ImportableFile,
  { up, metersPerUnit, atViewCenter }: ImportCommitOptions,
  plan: ImportPlan,
): ImportResult {
  const { target } = editor.camera
  const at = editor.toLocal(atViewCenter ? vec3(target.x, target.y) : vec3())
  editor.setTool('select')
  const result = editor.model.transact(tEditorImport('actImport', { name }), () =>
    buildImportedModel(
      editor.model,
      editor.context.id,
      scene,
      { up, metersPerUnit, at, file: fileName, format },
      plan,
    ),
  )
  selectInstances(editor, [result.instance.id])
  editor.zoomSelection()
  return result
}
