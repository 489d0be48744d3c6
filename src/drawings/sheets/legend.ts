/** Samples of how the views draw things, for the legend of the title block. */
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { PEN_WIDTHS } from '../formats'
import type { PdfPage } from '../page/PdfPage'
import type { LegendKey } from '../records'

export const SWATCH_WIDTH = 8
const SWATCH_HEIGHT = 3.4

interface Swatch {
  fill: number
  outline: number
  hatch?: { spacing: number; w: number; gray: number }
}

const CUT_WALL = { spacing: 0.9, w: PEN_WIDTHS.fine, gray: 0 }
const STANDING_WALL = { spacing: 1.1, w: PEN_WIDTHS.hair, gray: 0.35 }

const SWATCHES: Record<Exclude<LegendKey, 'parcel'>, Swatch> = {
  masonry: { fill: 1, outline: PEN_WIDTHS.thick, hatch: CUT_WALL },
  project: { fill: 1, outline: PEN_WIDTHS.heavy, hatch: CUT_WALL },
  partition: { fill: 0.8, outline: PEN_WIDTHS.medium },
  cut: { fill: 0.35, outline: PEN_WIDTHS.medium },
  existing: { fill: 0.88, outline: PEN_WIDTHS.thin, hatch: STANDING_WALL },
}

/** Its lower left corner lies at (x, y). */
export function drawLegendSwatch(page: PdfPage, x: number, y: number, key: LegendKey) {
  if (key === 'parcel') {
    const middle = y + SWATCH_HEIGHT / 2
    const boundary = { w: PEN_WIDTHS.thick, dash: [5, 1, 1, 1] }
    page.line([x, middle], [x + SWATCH_WIDTH, middle], boundary)
    return
  }
  const { fill, outline, hatch } = SWATCHES[key]
  const box = rectPolygon([x, y, x + SWATCH_WIDTH, y + SWATCH_HEIGHT])
  page.polygon([box], { fill })
  if (hatch) page.hatch([box], { angle: 45, spacing: hatch.spacing, stroke: hatch })
  page.polygon([box], { stroke: { w: outline } })
}
