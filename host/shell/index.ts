import type { Shell } from './types'

let current: Shell | null = null

/** Chosen once, before anything else of the host runs; tests bring their own. */
export function setShell(shell: Shell | null) {
  current = shell
}

export function shell(): Shell {
  if (!current) throw new Error('The desktop shell is not set yet.')
  return current
}
