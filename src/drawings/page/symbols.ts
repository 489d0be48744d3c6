/** The signs that architects know: north arrow, graphic scale, level mark, arrowhead. */
import { directionXy, type PlanPoint, pointAhead } from '../../geometry/plan/planVectors'
import { CAP_HEIGHT_RATIO, formatDecimal, PEN_WIDTHS } from '../formats'
import { helveticaTextWidth } from '../pdf/helvetica'
import { tArchPlans as t } from '../texts'
import type { PdfPage } from './PdfPage'

/** `angle`: how far north is turned counter-clockwise from straight up. */
export function drawNorthArrow(page: PdfPage, [cx, cy]: PlanPoint, radius: number, angle: number) {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  const at = (x: number, y: number): PlanPoint => [cx + x * cos - y * sin, cy + x * sin + y * cos]
  const half = (side: number) => [
    at(0, 0.92 * radius),
    at(side * 0.32 * radius, -0.62 * radius),
    at(0, -0.35 * radius),
  ]
  const stroke = { w: PEN_WIDTHS.fine }
  page.circle([cx, cy], radius, { stroke: { w: PEN_WIDTHS.thin } })
  page.polygon([half(1)], { fill: 0, stroke })
  page.polygon([half(-1)], { fill: 1, stroke })
  const style = { size: 3.2, bold: true, align: 'center', valign: 'middle', angle } as const
  page.text(...at(0, radius + 2.6), 'N', style)
}

const BAR_LENGTHS = [100, 50, 25, 20, 10, 5, 2, 1] // metres
const BAR_HEIGHT = 1.6

/** A bar for 1:`scale` from (x, y) to the right, as long as `width` allows, with its heading below. */
export function drawScaleBar(page: PdfPage, x: number, y: number, scale: number, width: number) {
  const metre = 1000 / scale
  const metres = BAR_LENGTHS.find((length) => length * metre <= width) ?? 1
  const parts = metres === 1 ? 2 : metres === 2 ? 4 : 5
  const part = (metres * metre) / parts
  for (let i = 0; i < parts; i++) {
    page.rect(x + i * part, y, part, BAR_HEIGHT, { fill: i % 2, stroke: { w: PEN_WIDTHS.fine } })
  }
  const baseline = y + BAR_HEIGHT + 1.1
  for (let i = 0; i <= parts; i++) {
    const distance = (i * metres) / parts
    const label = formatDecimal(distance, Number.isInteger(distance) ? 0 : 1)
    page.text(x + i * part, baseline, label, { size: 2, align: 'center' })
  }
  page.text(x + parts * part + 2, baseline, 'm', { size: 2 })
  page.text(x, y - 3.2, t('scaleTitle', { n: String(scale) }), { size: 2.4, bold: true })
}

const LEVEL = { size: 2.2, bold: true } as const
const LEVEL_NOTE = { size: 1.8, gray: 0.25 } as const
const LEVEL_TEXT_START = 1.6
const LEVEL_NOTE_GAP = 1.2

/** From the mark's x to the end of its texts. */
export function levelMarkWidth(label: string, subLabel = ''): number {
  const note = subLabel && LEVEL_NOTE_GAP + helveticaTextWidth(subLabel, LEVEL_NOTE.size)
  return LEVEL_TEXT_START + helveticaTextWidth(label, LEVEL.size, LEVEL.bold) + (note || 0)
}

/** The mark's tip stands at (x, y), on its reference line. */
export function drawLevelMark(page: PdfPage, x: number, y: number, label: string, subLabel = '') {
  const tip: PlanPoint[] = [
    [x, y],
    [x - 0.9, y + 1.5],
    [x + 0.9, y + 1.5],
  ]
  const stroke = { w: PEN_WIDTHS.fine }
  page.polygon([tip], { fill: 0, stroke })
  page.line([x - 1.2, y], [x + 24, y], stroke)
  const height = 1.2 + CAP_HEIGHT_RATIO * LEVEL.size
  page.rect(x + 1.2, y + 0.3, levelMarkWidth(label, subLabel) - LEVEL_TEXT_START + 0.8, height, { fill: 1 })
  const end = x + LEVEL_TEXT_START + page.text(x + LEVEL_TEXT_START, y + 0.7, label, LEVEL)
  page.text(end + LEVEL_NOTE_GAP, y + 0.7, subLabel, LEVEL_NOTE)
}

/** A black arrowhead with its tip at the end of the line. `width` is a part of its length. */
export function drawArrowHead(
  page: PdfPage,
  from: Readonly<PlanPoint>,
  tip: Readonly<PlanPoint>,
  length: number,
  width: number,
): void {
  const half = (length * width) / 2
  const foot = [-half, half].map((aside) => pointAhead(tip, directionXy(tip, from), length, aside))
  page.polygon([[tip, ...foot]], { fill: 0 })
}
