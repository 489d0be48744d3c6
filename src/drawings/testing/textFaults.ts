/** Finds what makes a printed sheet hard to read: texts that lines cross, that are covered or overprinted. */
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { pointInPolygonXy } from '../../geometry/polygon'
import { CAP_HEIGHT_RATIO } from '../formats'
import type { PageFill, PageLine, PageRead, PageText } from './readPdf'

/** Touching is no fault: boxes are taken this much smaller, in millimetres. */
const TOLERANCE = 0.15

interface TextFault {
  kind: 'struck' | 'covered' | 'overprinted'
  text: string
  at: PlanPoint
  by: string
}

export function findTextFaults({ items }: PageRead): TextFault[] {
  const faults: TextFault[] = []
  for (const [order, text] of items.entries()) {
    if (text.kind !== 'text') continue
    const box = boxOf(text)
    const report = (kind: TextFault['kind'], by: string) =>
      faults.push({ kind, text: text.text, at: text.at, by })
    for (const [other, item] of items.entries()) {
      if (other === order) continue
      if (item.kind === 'text') {
        if (other > order && boxesMeet(box, boxOf(item))) report('overprinted', item.text)
      } else if (item.kind === 'line') {
        const crossing = crossingOf(item, box)
        if (!crossing || !isShown(item, crossing)) continue
        const hidden = items
          .slice(other, Math.max(order, other))
          .some((fill) => fill.kind === 'fill' && isInside(fill.rings, crossing) && isShown(fill, crossing))
        if (!hidden) report('struck', `line ${item.w} ${item.gray} ${item.dash}`)
      } else if (other > order && box.samples.some((p) => isInside(item.rings, p) && isShown(item, p))) {
        report('covered', `fill ${item.gray}`)
      }
    }
  }
  return faults
}

interface Box {
  /** From the page into the text's own frame, where the box is upright. */
  local: (p: PlanPoint) => PlanPoint
  w: number
  h: number
  corners: PlanPoint[]
  samples: PlanPoint[]
}

function boxOf({ at, angle, width, size }: PageText): Box {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  const [w, h] = [width - 2 * TOLERANCE, CAP_HEIGHT_RATIO * size - 2 * TOLERANCE]
  const local = ([x, y]: PlanPoint): PlanPoint => {
    const [dx, dy] = [x - at[0], y - at[1]]
    return [dx * cos + dy * sin - TOLERANCE, dy * cos - dx * sin - TOLERANCE]
  }
  const page = (u: number, v: number): PlanPoint => {
    const [x, y] = [u + TOLERANCE, v + TOLERANCE]
    return [at[0] + x * cos - y * sin, at[1] + x * sin + y * cos]
  }
  const samples = [0.02, 0.25, 0.5, 0.75, 0.98].flatMap((u) => [0.1, 0.9].map((v) => page(u * w, v * h)))
  return { local, w, h, corners: [page(0, 0), page(w, 0), page(w, h), page(0, h)], samples }
}

/** Boxes that share some area: neither frame has a side that parts them. */
const boxesMeet = (a: Box, b: Box) => !isParted(a, b) && !isParted(b, a)

function isParted(box: Box, other: Box): boolean {
  const corners = other.corners.map(box.local)
  const [us, vs] = [corners.map(([u]) => u), corners.map(([, v]) => v)]
  return Math.min(...us) >= box.w || Math.max(...us) <= 0 || Math.min(...vs) >= box.h || Math.max(...vs) <= 0
}

/** The middle of the stretch that runs through the box. */
function crossingOf({ a, b }: PageLine, box: Box): PlanPoint | null {
  const [p, q] = [box.local(a), box.local(b)]
  let [from, to] = [0, 1]
  for (const [axis, limit] of [box.w, box.h].entries()) {
    const [start, run] = [p[axis]!, q[axis]! - p[axis]!]
    if (Math.abs(run) < 1e-9) {
      if (start <= 0 || start >= limit) return null
      continue
    }
    const ends = [-start / run, (limit - start) / run]
    from = Math.max(from, Math.min(...ends))
    to = Math.min(to, Math.max(...ends))
  }
  if (to <= from) return null
  const t = (from + to) / 2
  return [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t]
}

const isShown = ({ clips }: PageLine | PageFill, p: PlanPoint) => clips.every((rings) => isInside(rings, p))

const isInside = (rings: readonly PlanPoint[][], p: PlanPoint) =>
  rings.filter((ring) => pointInPolygonXy(p, ring)).length % 2 === 1
