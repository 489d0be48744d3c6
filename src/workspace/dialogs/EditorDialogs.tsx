/** Draws the dialogs that are open over the editor. */
import { type ComponentType, useEffect, useState } from 'react'
import type { EditorController } from '../../editor/EditorController'
import { errorText } from '../../editor/errorText'
import type { DialogId } from '../../editor/state/dialogs'
import { useEditorStore } from '../../editor/state/useEditorStore'
import type { EditorProps } from '../editorProps'
import { DIALOGS, type DialogProps, type DialogRow } from './dialogTable'

export const EditorDialogs = ({ editor }: EditorProps) =>
  (Object.keys(DIALOGS) as DialogId[]).map((id) => <DialogSlot key={id} editor={editor} id={id} />)

function DialogSlot<Id extends DialogId>({ editor, id }: { editor: EditorController; id: Id }) {
  const { load, isTypedIn, staysMounted }: DialogRow<Id> = DIALOGS[id]
  const opened = useEditorStore(editor.store, (state) => state.dialogs[id])
  const [last, setLast] = useState(opened)
  const [Dialog, setDialog] = useState<ComponentType<DialogProps<Id>> | null>(null)
  if (opened && opened !== last) setLast(opened)

  const isOpen = opened !== undefined
  const isMissing = Dialog === null && (isOpen || isTypedIn)
  useEffect(() => {
    if (!isMissing) return
    load().then(
      (loaded) => setDialog(() => loaded),
      (failure) => {
        if (!isOpen) return // it is loaded again when it opens
        editor.closeDialog(id)
        editor.toast(errorText(failure), 'error')
      },
    )
  }, [isMissing, isOpen, load, editor, id])

  const shown = opened ?? (staysMounted ? last : undefined)
  return (
    Dialog &&
    shown && <Dialog editor={editor} open={isOpen} seed={shown.seed} onClose={() => editor.closeDialog(id)} />
  )
}
