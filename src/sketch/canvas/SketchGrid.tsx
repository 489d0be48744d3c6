/** The squared paper: one path for each strength of line. */
import { memo } from 'react'
import { SKETCH_GRID } from '../../arch/sketch/rects'
import { type CanvasSize, type SketchView, toPixel, toSheet } from './view'

const MIN_SQUARE_PX = 7

interface SheetProps {
  view: SketchView
  size: CanvasSize
}

export const SketchGrid = memo(function SketchGrid({ view, size }: SheetProps) {
  const step = [SKETCH_GRID, 1].find((squares) => squares * view.scale >= MIN_SQUARE_PX) ?? 5
  const paths = { fine: '', metre: '', strong: '' }
  for (const { value, at } of visibleGridLines(view, size, step, 'x'))
    paths[strength(value)] += `M${at} 0V${size.height}`
  for (const { value, at } of visibleGridLines(view, size, step, 'y'))
    paths[strength(value)] += `M0 ${at}H${size.width}`
  return (
    <g className="sketch-grid">
      <path d={paths.fine} />
      <path className="sketch-grid-metre" d={paths.metre} />
      <path className="sketch-grid-strong" d={paths.strong} />
    </g>
  )
})

const strength = (value: number) => (value % 5 === 0 ? 'strong' : value % 1 === 0 ? 'metre' : 'fine')

/** The multiples of the step that the canvas shows, each in the middle of a row of pixels, where lines are crisp. */
export function visibleGridLines(
  view: SketchView,
  size: CanvasSize,
  step: number,
  axis: 'x' | 'y',
): { value: number; at: number }[] {
  const [west, north] = toSheet(view, size, { x: 0, y: 0 })
  const [east, south] = toSheet(view, size, { x: size.width, y: size.height })
  const [from, to] = axis === 'x' ? [west, east] : [south, north]
  const first = Math.ceil(from / step)
  return Array.from({ length: Math.max(0, Math.floor(to / step) - first + 1) }, (_, i) => {
    const value = (first + i) * step
    return { value, at: Math.round(toPixel(view, size, [value, value])[axis]) + 0.5 }
  })
}
