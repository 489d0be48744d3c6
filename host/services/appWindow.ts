/** The one application window, and the project files that wait for its page. */
import type { HostEvent, HostEvents } from '../../shared/bridge/channels'
import type { ShellWindow } from '../shell/types'

let window: ShellWindow | null = null

export const mainWindow = {
  get: () => window,
  set(next: ShellWindow | null) {
    window = next
  },
}

/** Paths handed over by the system before the page could take them, first in, first out. */
export const pendingFiles: string[] = []

/** Nothing is sent when there is no window. */
export function sendToPage<E extends HostEvent>(event: E, ...payload: HostEvents[E]) {
  window?.send(event, ...payload)
}

export function focusWindow() {
  if (!window) return
  if (window.isMinimized()) window.restore()
  window.show()
  window.focus()
}
