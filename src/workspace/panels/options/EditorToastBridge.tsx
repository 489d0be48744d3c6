import { useEffect } from 'react'
import type { EditorController } from '../../../editor/EditorController'
import { formatShortcut } from '../../../kit/shortcut'
import { showToast } from '../../../store/showToast'

/** Hands each of the editor's messages to the application's, also when two come at once. */
export function EditorToastBridge({ editor }: { editor: EditorController }) {
  useEffect(
    () =>
      editor.store.subscribe(({ toast }, before) => {
        if (toast && toast !== before.toast)
          showToast(formatShortcut(toast.message), toast.tone, toast.action)
      }),
    [editor],
  )
  return null
}
