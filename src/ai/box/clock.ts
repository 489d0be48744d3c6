import { afterPaint } from '../../kit/afterPaint'

export interface AiClock {
  now(): number // milliseconds
  /** Answers how to call it off. */
  after(delayMs: number, run: () => void): () => void
  /** Once the page shows what was just set. */
  painted(): Promise<void>
}

export const WINDOW_CLOCK: AiClock = {
  now: () => Date.now(),
  after(delayMs, run) {
    const timer = setTimeout(run, delayMs)
    return () => clearTimeout(timer)
  },
  painted: () => new Promise((resolve) => afterPaint(resolve)),
}
