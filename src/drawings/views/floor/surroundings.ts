/** What lies around the rooms of a level: the terrace on the ground, the roof of the level below. */

import { rectPolygon } from '../../../geometry/plan/planPolygons'
import { coverWithLargestRects, subtractRects } from '../../../geometry/plan/rectCover'
import { type PlanRect, rectArea, rectHeight, rectWidth } from '../../../geometry/plan/rects'
import { localizeName } from '../../../i18n/names/localizeName'
import { CAP_HEIGHT_RATIO, formatArea, PEN_WIDTHS } from '../../formats'
import type { PdfPage, TextStyle } from '../../page/PdfPage'
import { helveticaTextWidth } from '../../pdf/helvetica'
import { tArchPlans } from '../../texts'
import { type Obstacle, placeBox } from '../placeBox'
import type { LevelOnPaper } from './levelOnPaper'

const SMALLEST_ROOF = 2
const NARROWEST_ROOF_ON_PAPER = 22

interface LabelLine {
  text: string
  style: Pick<TextStyle, 'size' | 'bold' | 'gray'>
}

/** A label for an area outdoors. */
interface AreaLabel {
  area: PlanRect // on paper
  lines: LabelLine[]
}

export function drawLevelBelow(page: PdfPage, { house, level, at }: LevelOnPaper): void {
  const below = house.layout.levels[level.index - 1]
  if (!below) return
  for (const loop of below.loops) page.polyline(loop.map(at), { w: PEN_WIDTHS.thin, gray: 0.25 }, true)
  const floor = level.loops.map((loop) => loop.map(at))
  page.polygon(floor, { fill: 1 }) // where this level stands out over the one below
}

/** On the largest rectangle that this level leaves open; null where that is small. */
export function roofTerraceLabel({ house, level, rectAt }: LevelOnPaper): AreaLabel | null {
  const covered = level.rooms.map((room) => room.rect)
  const open = house.layout.levels[level.index - 1]?.rooms.flatMap(({ rect }) => subtractRects(rect, covered))
  const [largest] = coverWithLargestRects(open ?? [], 1)
  if (!largest || rectArea(largest) <= SMALLEST_ROOF) return null
  const area = rectAt(largest)
  if (rectWidth(area) <= NARROWEST_ROOF_ON_PAPER) return null
  return { area, lines: [{ text: localizeName('Toiture-terrasse'), style: { size: 1.9, gray: 0.35 } }] }
}

export function drawPlanTerrace(page: PdfPage, { k, rectAt }: LevelOnPaper, terrace: PlanRect): void {
  const outline = [rectPolygon(rectAt(terrace))]
  page.polygon(outline, { fill: 0.95, stroke: { w: PEN_WIDTHS.thin } })
  const boards = { angle: 0, spacing: Math.max(0.8, 0.15 * k), stroke: { w: PEN_WIDTHS.hair, gray: 0.6 } }
  page.hatch(outline, boards)
}

export function terraceLabel({ styles, rectAt }: LevelOnPaper, terrace: PlanRect): AreaLabel {
  return {
    area: rectAt(terrace),
    lines: [
      { text: tArchPlans('terrace'), style: { size: 0.9 * styles.room, bold: true } },
      { text: formatArea(rectWidth(terrace) * rectHeight(terrace)), style: { size: styles.area } },
    ],
  }
}

/** Square millimetres of dimensions that a label may cover before it makes do with its first line. */
const CROWDED = 3

/** On a white box, where it crosses fewest lines. */
export function drawAreaLabel(
  page: PdfPage,
  { area, lines }: AreaLabel,
  obstacles: readonly Obstacle[],
): void {
  const width = Math.max(...lines.map(({ text, style }) => helveticaTextWidth(text, style.size, style.bold)))
  const height = lines.reduce((sum, { style }) => sum + 1.3 * style.size, 0)
  const { box, cost } = placeBox(area, { w: width + 2, h: height + 0.8 }, obstacles)
  if (cost > CROWDED && lines.length > 1) {
    drawAreaLabel(page, { area, lines: lines.slice(0, 1) }, obstacles)
    return
  }
  page.rect(box[0], box[1], rectWidth(box), rectHeight(box), { fill: 1 })
  let top = box[3] - 0.4
  for (const { text, style } of lines) {
    const baseline = top - (1.3 * style.size + CAP_HEIGHT_RATIO * style.size) / 2
    page.text((box[0] + box[2]) / 2, baseline, text, { ...style, align: 'center' })
    top -= 1.3 * style.size
  }
}
