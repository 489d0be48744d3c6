/**
 * Shortcuts are written everywhere with the Mac's key glyphs. Other platforms read them as key names:
 * ⇧⌘Z becomes Ctrl+Shift+Z, and "⌥ drag" becomes "Alt+drag".
 */

import { findBridge } from '../bridge/bridge'
import { tAppShell } from '../i18n/texts/appShell'

const MODIFIER_RUN = /([⌃⌘⌥⇧]+)( ?)/g
const MOUSE_WORD = /^(?:double-)?clic|^(?:glisser|molette|drag|wheel|scroll)/i

export function isMacPlatform(): boolean {
  if (typeof window === 'undefined') return true
  const platform = findBridge()?.platform
  if (platform) return platform === 'darwin'
  return /mac/i.test(navigator.platform || navigator.userAgent)
}

/** Glyph and name, in the order in which a label lists them. */
const modifierKeyNames = (): [glyph: string, name: string][] => [
  ['⌃', 'Ctrl'],
  ['⌘', 'Ctrl'],
  ['⌥', 'Alt'],
  ['⇧', tAppShell('keyShift')],
]

export function formatShortcut(text: string, mac = isMacPlatform()): string {
  if (mac) return text
  return text
    .replace(MODIFIER_RUN, (run, glyphs: string, space: string, at: number) => {
      const names = modifierKeyNames().filter(([glyph]) => glyphs.includes(glyph))
      const keys = [...new Set(names.map(([, name]) => name))].join('+')
      const next = text.slice(at + run.length)
      if (space) return MOUSE_WORD.test(next) ? `${keys}+` : `${keys} `
      return /^\S/.test(next) ? `${keys}+` : keys
    })
    .replace(/[⌫⌦]/g, () => tAppShell('keyDelete'))
}
