/**
 * Hardware that takes part of a second for each picture, such as a machine without a graphics card, shows water and
 * leaves still and draws only when something changes: roughly while the camera moves, then once with all its pixels.
 * Otherwise every press of a button would wait for a picture that nobody needs.
 */
import { Matrix4 } from 'three'
import type { Presentation } from '../Presentation'
import { highestQuickScale, LEAST_SCALE, setPixelScale } from './composer'

const SLOW_MS = 250 // for a picture
const STRIKES = 4 // slow pictures in a row: a single one may come from anything
const REST_MS = 600 // without a move, after which the camera counts as resting

export class StillView {
  isOn = false
  private strikes = 0
  private lastTurn: number | null = null
  private movedAt = Number.NEGATIVE_INFINITY
  private readonly view = new Matrix4()

  /** To be called once a display frame, as long as every one of them is drawn. */
  judge(now: number) {
    const isSlow = this.lastTurn !== null && now - this.lastTurn > SLOW_MS
    this.lastTurn = now
    this.strikes = isSlow ? this.strikes + 1 : 0
    this.isOn = this.strikes >= STRIKES
  }

  /** Whether the next picture must be drawn without anybody having asked for it. */
  wantsPicture(presentation: Presentation, now: number): boolean {
    const { matrixWorld } = presentation.editor.viewport.camera
    const { playing } = presentation.store.getState()
    if (playing || !matrixWorld.equals(this.view)) this.movedAt = now
    this.view.copy(matrixWorld)
    const scale = now - this.movedAt < REST_MS ? LEAST_SCALE : highestQuickScale()
    if (scale === presentation.scale) return playing
    setPixelScale(presentation, scale)
    return true
  }
}
