import type { Presentation } from '../Presentation'

/** Trades resolution for frame rate; `dt` in seconds. */
export function govern(_presentation: Presentation, _dt: number) {}

export function bench(_presentation: Presentation, _frames = 30) {
  return { msPerFrame: 0, fps: 0, width: 0, height: 0, scale: 1 }
}
