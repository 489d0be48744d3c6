/** Chains in a court or beside a cut corner, where walls and other chains are near. */
import { planPolygonsOverlap, rectPolygon } from '../../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { CHAIN_OVERSHOOT, dimensionLabels } from '../../page/dimensionChain'
import type { DimensionChain } from './dimensions'
import type { LevelOnPaper } from './levelOnPaper'

/** Of several ways to draw the same the first with the fewest faults, without the labels that can't be read. */
export function pickReadable(
  { walls, at, rectAt, styles }: LevelOnPaper,
  ways: readonly DimensionChain[][],
  others: readonly DimensionChain[],
): DimensionChain[] {
  const masonry = walls.map(({ slant, rect }) => slant?.poly.map(at) ?? rectPolygon(rectAt(rect)))
  const draw = (chain: DimensionChain): DrawnChain => {
    const { origin, direction, positions, labels, isHemmedIn } = chain
    const options = { size: styles.dim, isHemmedIn }
    return {
      chain,
      lines: linesOf(chain),
      labels: dimensionLabels(origin, direction, positions, labels, options),
    }
  }
  const drawn = others.map(draw)
  const tried = ways.map((way) => {
    const own = way.map(draw)
    const checked = own.map((one) => {
      const around = [...drawn, ...own.filter((other) => other !== one)]
      const taken = [
        ...masonry,
        ...around.flatMap(({ lines, labels }) => [lines[0]!, ...labels.map(({ ground }) => ground)]),
      ]
      const isHit = ({ ground }: DrawnLabel) => taken.some((other) => planPolygonsOverlap(ground, other))
      const isStruck = ({ ground }: DrawnLabel) => one.lines.some((line) => planPolygonsOverlap(ground, line))
      const lost = one.labels.filter(isHit)
      const struck = around.flatMap(({ labels }) => labels).filter(isStruck)
      return { ...one, lost, faults: lost.length + struck.length }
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

type DrawnLabel = ReturnType<typeof dimensionLabels>[number]

interface DrawnChain {
  chain: DimensionChain
  lines: PlanPoint[][] // the dimension line first
  labels: DrawnLabel[]
}

function linesOf({ origin, direction, side, positions, from }: DimensionChain): PlanPoint[][] {
  const point = (along: number, across: number): PlanPoint => [
    origin[0] + direction[0] * along + side[0] * across,
    origin[1] + direction[1] * along + side[1] * across,
  ]
  const over = CHAIN_OVERSHOOT
  return [
    [point(positions[0]! - over, 0), point(positions.at(-1)! + over, 0)],
    ...positions.map((position, i) => [point(position, -from[i]!), point(position, over)]),
  ]
}
