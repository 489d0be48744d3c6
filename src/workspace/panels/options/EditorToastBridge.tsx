import { useEffect } from 'react'
import type { EditorController } from '../../../editor/EditorController'
import { formatShortcut } from '../../../kit/shortcut'
import { appStore } from '../../../store/appStore'
import { showToast } from '../../../store/showToast'

/** Hands each of the editor's messages to the application's, also when two come at once. One taken back goes. */
export function EditorToastBridge({ editor }: { editor: EditorController }) {
  useEffect(
    () =>
      editor.store.subscribe(({ toast }, before) => {
        if (toast && toast !== before.toast)
          showToast(formatShortcut(toast.message), toast.tone, toast.action)
        if (!toast && before.toast) dismiss(formatShortcut(before.toast.message))
      }),
    [editor],
  )
  return null
}

function dismiss(message: string) {
  const { toasts, dismissToast } = appStore.getState()
  const shown = toasts.find((toast) => toast.message === message)
  if (shown) dismissToast(shown.id)
}
