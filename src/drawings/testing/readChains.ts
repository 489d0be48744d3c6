/** Finds the chains of dimensions on a printed sheet, as someone with a ruler would. */
import { distanceXy, dotXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { PEN_WIDTHS } from '../formats'
import type { PageLine, PageRead, PageText } from './readPdf'

interface ChainRead {
  lengths: number[] // between the ticks, in millimetres on paper
  labels: string[] // in the same order
  at: PlanPoint
}

const TICK_LENGTH = 1.8 * Math.SQRT2
const NEAR = 0.02 // coordinates are rounded to thousandths

/** A dimension line has oblique ticks on it, and its labels stand close above as it is read. */
export function findDimensionChains({ items, texts }: PageRead): ChainRead[] {
  const lines = items.filter((item) => item.kind === 'line')
  const ticks = lines.filter(isTick).map(({ a, b }): PlanPoint => [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2])
  return lines
    .filter(({ w, dash }) => w === PEN_WIDTHS.fine && dash === '[]')
    .flatMap((line) => {
      const chain = readChain(line, ticks, texts)
      return chain ? [chain] : []
    })
}

const isTick = ({ a, b, w }: PageLine) =>
  w === PEN_WIDTHS.medium && Math.abs(distanceXy(b, a) - TICK_LENGTH) < NEAR

function readChain({ a, b }: PageLine, ticks: readonly PlanPoint[], texts: readonly PageText[]) {
  const length = distanceXy(b, a)
  const isReadBackwards = b[0] < a[0] - NEAR || (b[0] < a[0] + NEAR && b[1] < a[1])
  const [start, end] = isReadBackwards ? [b, a] : [a, b]
  const along: PlanPoint = [(end[0] - start[0]) / length, (end[1] - start[1]) / length]
  const up: PlanPoint = [-along[1], along[0]]
  const place = (p: PlanPoint) => [dotXy(subXy(p, start), along), dotXy(subXy(p, start), up)] as const

  const positions = ticks
    .map(place)
    .filter(([u, v]) => Math.abs(v) < NEAR && u > 0 && u < length)
    .map(([u]) => u)
    .sort((p, q) => p - q)
    .filter((u, i, all) => i === 0 || u - all[i - 1]! > NEAR) // two chains may meet in a point
  const [first = 0, last = 0] = [positions[0], positions.at(-1)]
  // extension lines cross a tick too, but a dimension line reaches as far beyond its first tick as beyond its last
  if (positions.length < 2 || Math.abs(first - (length - last)) > NEAR) return null

  const turn = Math.atan2(along[1], along[0])
  const labels = texts
    .filter(({ angle }) => Math.abs(angle - turn) < 0.01)
    .map((text) => ({ text, place: place(text.at) }))
    .filter(({ text, place: [u, v] }) => {
      const middle = u + text.width / 2
      const isInReach = middle > first - text.width - 1.1 && middle < last + text.width + 1.1
      return isInReach && v > 0.6 && v < 0.8 + 1.2 * text.size && /^−?\d+[.,]\d\d$/.test(text.text)
    })
    .sort((p, q) => p.place[0] + p.text.width / 2 - q.place[0] - q.text.width / 2)
  const lengths = positions.slice(1).map((position, i) => position - positions[i]!)
  return { lengths, labels: labels.map(({ text }) => text.text), at: start }
}
