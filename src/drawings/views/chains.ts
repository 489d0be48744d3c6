/** Several chains of dimensions near one another: where each can be read. */
import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import {
  CHAIN_OVERSHOOT,
  type DimensionLabel,
  dimensionLabels,
  drawDimensionLabels,
  drawDimensionLines,
} from '../page/dimensionChain'
import type { PdfPage } from '../page/PdfPage'

export interface DimensionChain {
  origin: PlanPoint // on paper
  direction: PlanPoint
  side: PlanPoint
  positions: number[] // millimetres along the direction
  labels: string[]
  from: number[] // where the extension line of each position starts, behind the chain; without any it has none
  isHemmedIn?: boolean // no label stands beyond its ends
}

/** All lines first: none runs through a label. */
export function drawChains(page: PdfPage, chains: readonly DimensionChain[], size: number): void {
  for (const { origin, direction, side, positions, from } of chains) {
    drawDimensionLines(page, origin, direction, side, positions, { from })
  }
  const labels = chains.flatMap((chain) => labelsOf(chain, size))
  drawDimensionLabels(page, labels, size)
}

export function labelsOf(chain: DimensionChain, size: number): DimensionLabel[] {
  const { origin, direction, positions, labels, isHemmedIn } = chain
  return dimensionLabels(origin, direction, positions, labels, { size, isHemmedIn })
}

/**
 * Of several ways to draw the same the first with the fewest faults. Labels that would still cover others or
 * what is `solid` are left out.
 */
export function pickReadable<Chain extends DimensionChain>(
  ways: readonly Chain[][],
  others: readonly DimensionChain[],
  solid: readonly PlanPoint[][],
  size: number,
): Chain[] {
  const read = <Any extends DimensionChain>(chain: Any) => ({
    chain,
    lines: linesOf(chain),
    labels: labelsOf(chain, size),
  })
  const known = others.map(read)
  const tried = ways.map((way) => {
    const own = way.map(read)
    const checked = own.map((one) => {
      const around = [...known, ...own.filter((other) => other !== one)]
      const written = around.flatMap(({ labels }) => labels)
      const taken = [...solid, ...written.map(({ ground }) => ground)]
      const isOver = (shapes: readonly PlanPoint[][]) => (label: DimensionLabel) =>
        shapes.some((shape) => planPolygonsOverlap(label.ground, shape))
      const lost = one.labels.filter(isOver(taken))
      const onLines = one.labels.filter(isOver(around.map(({ lines }) => lines[0]!)))
      const crossed = written.filter(isOver(one.lines))
      return { ...one, lost, faults: lost.length + onLines.length + crossed.length }
    })
    return { checked, faults: checked.reduce((sum, { faults }) => sum + faults, 0) }
  })
  const { checked } = tried.reduce((best, other) => (other.faults < best.faults ? other : best))
  return checked
    .map(({ chain, lost }) => ({
      ...chain,
      labels: chain.labels.map((label, k) => (lost.some(({ index }) => index === k) ? '' : label)),
    }))
    .filter(({ labels }) => labels.some((label) => label))
}

/** The dimension line first, then the extension lines. */
function linesOf({ origin, direction, side, positions, from }: DimensionChain): PlanPoint[][] {
  const point = (along: number, across: number): PlanPoint => [
    origin[0] + direction[0] * along + side[0] * across,
    origin[1] + direction[1] * along + side[1] * across,
  ]
  const over = CHAIN_OVERSHOOT
  return [
    [point(positions[0]! - over, 0), point(positions.at(-1)! + over, 0)],
    ...from.map((back, i) => [point(positions[i]!, -back), point(positions[i]!, over)]),
  ]
}
