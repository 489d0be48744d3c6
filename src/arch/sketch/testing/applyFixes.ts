import { checkSketch } from '../checks/checkSketch'
import type { Sketch } from '../types'

const MAX_CLICKS = 12

/** Clicks the first fix that helps against an error, until none does. */
export function applyFixes(sketch: Sketch): { sketch: Sketch; clicks: string[] } {
  const clicks: string[] = []
  let current = sketch
  for (let before: Sketch | null = null; current !== before && clicks.length < MAX_CLICKS; ) {
    before = current
    for (const { severity, fix } of checkSketch(current).issues) {
      if (severity !== 'error' || !fix || current !== before) continue
      current = fix.apply(current)
      if (current !== before) clicks.push(fix.label)
    }
  }
  return { sketch: current, clicks }
}
