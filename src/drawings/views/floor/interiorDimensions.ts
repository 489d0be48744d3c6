/** Width and depth of the larger rooms, beside their labels. */
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { overlapArea, type PlanRect, rectCenter, rectHeight, rectWidth } from '../../../geometry/plan/rects'
import { CAP_HEIGHT_RATIO, formatDecimalMinus } from '../../formats'
import { drawDimensionChain } from '../../page/dimensionChain'
import type { PdfPage } from '../../page/PdfPage'
import { helveticaTextWidth } from '../../pdf/helvetica'
import { type Obstacle, placeBox } from '../placeBox'
import { FIXTURE_WEIGHT } from './fixtures'
import type { LevelOnPaper } from './levelOnPaper'
import type { RoomLabel } from './roomLabels'

/** From here on they can't be read. */
const COARSEST_SCALE = 200
const SMALLEST_AREA = 8.5
const SMALLEST_ON_PAPER = 16
const WITHOUT_DIMENSIONS = new Set(['corridor', 'stairs'])

/** Above a dimension line stands its text, below it is some air. */
const TEXT_GAP = 0.7
const AIR = 0.8
const UNTOUCHABLE = 10
/** Square millimetres of an obstacle that a chain may still meet. */
const TOUCHING = 0.5

export function drawInteriorDimensions(
  page: PdfPage,
  { scale, styles }: LevelOnPaper,
  labels: readonly RoomLabel[],
  obstacles: readonly Obstacle[],
): void {
  if (scale >= COARSEST_SCALE) return
  const size = 0.92 * styles.dim
  const band = AIR + TEXT_GAP + CAP_HEIGHT_RATIO * size + AIR
  for (const { group, room, interior, box } of labels) {
    const [w, h] = [rectWidth(interior), rectHeight(interior)]
    const isDimensioned =
      group.members.length === 1 &&
      !group.void &&
      !room.shape &&
      room.area >= SMALLEST_AREA &&
      !WITHOUT_DIMENSIONS.has(room.usage) &&
      Math.min(w, h) > SMALLEST_ON_PAPER
    if (!isDimensioned) continue
    const [x0, y0, x1, y1] = interior
    const [cx, cy] = rectCenter(interior)
    const width = formatDecimalMinus(rectWidth(room.interior))
    const depth = formatDecimalMinus(rectHeight(room.interior))
    const [halfWidth, halfDepth] = [width, depth].map((text) => helveticaTextWidth(text, size) / 2 + AIR) as [
      number,
      number,
    ]

    const around = [...obstacles, { rect: box, weight: UNTOUCHABLE }]
    /** Beside the label and clear of the texts of the other chain; null where it would cross a fixture. */
    const placeChain = (
      area: PlanRect,
      bandSize: { w: number; h: number },
      text: PlanRect,
      wanted: PlanPoint,
    ) => {
      const place = placeBox(area, bandSize, [...around, { rect: text, weight: UNTOUCHABLE }], wanted).box
      const isCrossing = around.some(
        ({ rect, weight }) => weight >= FIXTURE_WEIGHT && overlapArea(rect, place) > TOUCHING,
      )
      return isCrossing ? null : place
    }

    const depthText: PlanRect = [x0, cy - halfDepth, x1, cy + halfDepth]
    const below: PlanPoint = [cx, Math.max(y0 + 2.5, box[1] - 1.8)]
    const across = placeChain([x0, y0 + 1, x1, y1 - 1], { w, h: band }, depthText, below)
    if (across) {
      const start: PlanPoint = [x0, across[1] + AIR]
      drawDimensionChain(page, start, [1, 0], [0, 1], [0, w], [width], { size, over: 0.6 })
    }

    const widthText: PlanRect = across ? [cx - halfWidth, across[1], cx + halfWidth, across[3]] : box
    const besideWall: PlanPoint = [x0 + Math.min(4, 0.14 * w), cy]
    const upright = placeChain([x0 + 1, y0, x1 - 1, y1], { w: band, h }, widthText, besideWall)
    if (upright) {
      const start: PlanPoint = [upright[2] - AIR, y0]
      drawDimensionChain(page, start, [0, 1], [-1, 0], [0, h], [depth], { size, over: 0.6 })
    }
  }
}
