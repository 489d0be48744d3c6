/** Undo of the sketch editor. The states are whole sketches, which share the rooms that didn't change. */
import { translateSketch } from './edits'
import type { Sketch } from './types'

const MAX_PAST = 100

export interface SketchHistory {
  readonly present: Sketch
  readonly past: readonly Sketch[] // oldest first
  readonly future: readonly Sketch[] // the next one to redo first
}

export function newSketchHistory(sketch: Sketch): SketchHistory {
  return { present: sketch, past: [], future: [] }
}

export function pushSketchHistory(history: SketchHistory, sketch: Sketch): SketchHistory {
  if (sketch === history.present) return history
  return { present: sketch, past: [...history.past, history.present].slice(-MAX_PAST), future: [] }
}

export function undoSketchHistory(history: SketchHistory): SketchHistory {
  const { present, past, future } = history
  const previous = past.at(-1)
  return previous ? { present: previous, past: past.slice(0, -1), future: [present, ...future] } : history
}

export function redoSketchHistory(history: SketchHistory): SketchHistory {
  const { present, past, future } = history
  const next = future[0]
  return next ? { present: next, past: [...past, present], future: future.slice(1) } : history
}

/** Moves every state, so that an undo after it moves nothing. */
export function translateSketchHistory(
  { present, past, future }: SketchHistory,
  dx: number,
  dy: number,
): SketchHistory {
  const move = (sketch: Sketch) => translateSketch(sketch, dx, dy)
  return { present: move(present), past: past.map(move), future: future.map(move) }
}
