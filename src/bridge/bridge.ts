/**
 * The page's way to the host: one object, `tavelin`, that stands in the global scope before the page's
 * own code runs. A page opened in an ordinary browser has none.
 */
import { tAppShell } from '../i18n/texts/appShell'
import type { TavelinBridge } from './types'

export const findBridge = (): TavelinBridge | null =>
  typeof window === 'undefined' ? null : (window.tavelin ?? null)

export const hasBridge = () => findBridge() !== null

export function getBridge(): TavelinBridge {
  const bridge = findBridge()
  if (!bridge) throw new Error(tAppShell('needsDesktop'))
  return bridge
}

export const getTelemetryBridge = () => findBridge()?.telemetry ?? null
