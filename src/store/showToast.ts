import { appStore } from './appStore'
import type { ToastAction, ToastTone } from './types'

/** A short message at the bottom of the window, from anywhere in the interface. */
export const showToast = (message: string, tone: ToastTone = 'info', action?: ToastAction) =>
  appStore.getState().toast(message, tone, action)
