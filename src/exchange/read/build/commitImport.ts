/** Brings a planned file into the open project, as one undo step. */
import { placeOver } from '../../../editor/commands/insertion'
import type { EditorController } from '../../../editor/EditorController'
import { selectInstances } from '../../../editor/selection'
import { ZERO_VEC3 } from '../../../geometry/vec3'
import { surfaceAt } from '../../../site/objects/surfaceAt'
import type { ImportableFile } from '../load/prepareImport'
import type { ImportFrame, ImportPlan } from '../plan/planImport'
import { tEditorImport } from '../texts'
import { buildImportedModel, type ImportResult } from './buildImportedModel'

interface ImportCommitOptions extends ImportFrame {
  atViewCenter: boolean // on the ground or floor under the middle of the view; else at the origin
}

export function commitImport(
  editor: EditorController,
  { name, fileName, format, scene }: ImportableFile,
  { up, metersPerUnit, atViewCenter }: ImportCommitOptions,
  plan: ImportPlan,
): ImportResult {
  const at = atViewCenter ? editor.camera.target : ZERO_VEC3
  const place = placeOver(editor, surfaceAt(editor.model, at.x, at.y), at)
  editor.setTool('select')
  const result = editor.model.transact(tEditorImport('actImport', { name }), () =>
    buildImportedModel(
      editor.model,
      editor.context.id,
      scene,
      { up, metersPerUnit, place, file: fileName, format },
      plan,
    ),
  )
  selectInstances(editor, [result.instance.id])
  editor.zoomSelection()
  return result
}
