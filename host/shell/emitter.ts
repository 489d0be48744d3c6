import type { Preventable } from './types'

/** Typed events: name -> payload. Listeners are called in the order they came. */
export class Emitter<Events extends { [E in keyof Events]: unknown[] }> {
  private readonly listeners: { [E in keyof Events]?: Set<(...details: Events[E]) => void> } = {}

  on<E extends keyof Events>(event: E, listener: (...details: Events[E]) => void): () => void {
    const set = this.listeners[event] ?? new Set()
    this.listeners[event] = set
    set.add(listener)
    return () => set.delete(listener)
  }

  emit<E extends keyof Events>(event: E, ...details: Events[E]) {
    for (const listener of [...(this.listeners[event] ?? [])]) listener(...details)
  }
}

/** Runs listeners that may prevent something, and tells whether one did. */
export function isPrevented(emit: (event: Preventable) => void): boolean {
  let prevented = false
  emit({
    prevent() {
      prevented = true
    },
  })
  return prevented
}
