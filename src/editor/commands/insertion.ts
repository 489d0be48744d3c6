/** Bringing objects into the model. They arrive under the camera's target and are handed to the place tool. */

import { translationMat4 } from '../../geometry/mat4'
import { type ComponentDocument, readComponentDocument } from '../../model/assembly/componentDocument'
import type { EditorController } from '../EditorController'
import { errorText } from '../errorText'
import { tEditorCore } from '../texts/core'

interface InsertOptions {
  workshopId?: string
  name?: string
}

export function insertComponent(
  editor: EditorController,
  data: ComponentDocument | null,
  { workshopId, name }: InsertOptions = {},
): string | null {
  if (!data?.vertices?.length) {
    editor.toast(tEditorCore('emptyModel'), 'error')
    return null
  }
  const { model, context } = editor
  const { x, y } = editor.camera.target
  const place = editor.toLocal({ x, y, z: 0 })
  const instance = model.transact(tEditorCore('actInsertComponent'), () => {
    // A gallery model inserted twice shares one definition.
    const known = workshopId
      ? [...model.definitions.values()].find(({ meta }) => meta.workshopId === workshopId)
      : undefined
    const definitionId = known?.id ?? readComponentDocument(model, data, workshopId ? { workshopId } : {})
    return model.addInstance(context.id, definitionId, {
      name: name ?? data.name,
      transform: translationMat4(place),
    })
  })
  editor.startPlacing(instance.id)
  return instance.id
}

export async function insertWorkshopItem(
  editor: EditorController,
  { id, title }: { id: string; title: string },
): Promise<boolean> {
  const { downloadComponent } = editor.options
  if (!downloadComponent) return false
  editor.toast(tEditorCore('downloading', { name: title }))
  const data = await downloadComponent(id)
  if (!data) return false
  try {
    return insertComponent(editor, data, { workshopId: id, name: title }) !== null
  } catch (failure) {
    editor.toast(tEditorCore('insertFailed', { error: errorText(failure) }), 'error') // others made the file
    return false
  }
}

/** Hands an object to the place tool, which sets it down where the user clicks. */
export function startPlacing(editor: EditorController, instanceId: string, options: { lift?: number } = {}) {
  editor.setTool('place')
  editor.tools.place.start(instanceId, options)
}

export function rotatePlacement({ tool, tools }: EditorController, degrees: number) {
  if (tool === tools.place) tools.place.rotate(degrees)
}
