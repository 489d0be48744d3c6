/** Metres along the top and the left edge of the sheet. */
import { memo } from 'react'
import { formatUiNumber } from '../../i18n/format'
import { visibleGridLines } from './SketchGrid'
import type { CanvasSize, SketchView } from './view'

const RULER_PX = 22
const LABEL_STEPS = [1, 2, 5, 10, 20]

export const SketchRulers = memo(function SketchRulers({
  view,
  size,
}: {
  view: SketchView
  size: CanvasSize
}) {
  const labelStep = LABEL_STEPS.find((step) => step * view.scale >= 46) ?? 50
  const tickStep = view.scale >= 14 ? 1 : labelStep
  const ticks = (axis: 'x' | 'y') =>
    visibleGridLines(view, size, tickStep, axis).map((line) => ({
      ...line,
      isLong: line.value % labelStep === 0,
    }))
  const across = ticks('x')
  const down = ticks('y')
  const length = (isLong: boolean) => RULER_PX - (isLong ? 9 : 5)
  const labelled = (lines: typeof across) => lines.filter(({ at, isLong }) => isLong && at > RULER_PX + 8)
  return (
    <g className="sketch-rulers">
      <path
        className="sketch-ruler-band"
        d={`M0 0H${size.width}V${RULER_PX}H${RULER_PX}V${size.height}H0Z`}
      />
      <path
        className="sketch-ruler-ticks"
        d={[
          ...across.map(({ at, isLong }) => `M${at} ${RULER_PX}V${length(isLong)}`),
          ...down.map(({ at, isLong }) => `M${RULER_PX} ${at}H${length(isLong)}`),
        ].join('')}
      />
      {labelled(across).map(({ value, at }) => (
        <text key={`x${value}`} x={at} y={10}>
          {formatUiNumber(value, 1)}
        </text>
      ))}
      {labelled(down).map(({ value, at }) => (
        <text key={`y${value}`} transform={`translate(10 ${at}) rotate(-90)`}>
          {formatUiNumber(value, 1)}
        </text>
      ))}
      <rect className="sketch-ruler-band" width={RULER_PX} height={RULER_PX} />
      <text x={RULER_PX / 2} y={15}>
        m
      </text>
    </g>
  )
})
