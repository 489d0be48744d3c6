/** The lawn on an aerial photograph: white on black, with a soft border. */
import { CanvasTexture } from 'three'
import type { MaterialRecord } from '../../model/document/records'
import type { PlanRing } from '../../site/scene/records'

type Projection = NonNullable<MaterialRecord['projection']>

const SIDE = 1024 // texels
const SOFT_BORDER = 0.6 // metres

export const blurOf = ({ w, h }: Projection) => Math.max(2, Math.round((SIDE / Math.max(w, h)) * SOFT_BORDER))

/** Lies over the same rectangle as the photograph. */
export function drawLawnMask(projection: Projection, lawns: readonly PlanRing[]): CanvasTexture {
  const { x0, y0, w, h } = projection
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = SIDE
  const context = canvas.getContext('2d')
  if (!context) throw new Error('No 2D canvas')
  context.fillStyle = '#000000'
  context.fillRect(0, 0, SIDE, SIDE)
  context.filter = `blur(${blurOf(projection)}px)`
  context.fillStyle = '#ffffff'
  for (const lawn of lawns) {
    context.beginPath()
    for (const [x, y] of lawn) context.lineTo(((x - x0) / w) * SIDE, (1 - (y - y0) / h) * SIDE)
    context.fill()
  }
  return new CanvasTexture(canvas)
}
