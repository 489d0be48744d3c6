/**
 * The chains of dimensions around a floor plan. From the building outwards: every corner and opening of a
 * side, the corners of the whole building, its overall length.
 */
import type { PlanWall } from '../../../arch/house/records'
import { dotXy, lengthXy, type PlanPoint, subXy } from '../../../geometry/plan/planVectors'
import type { PlanRect } from '../../../geometry/plan/rects'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../../geometry/tolerances'
import { formatChain } from '../../formats'
import { openingSpan, wallThicknessSpan } from '../../house/outline'
import { drawDimensionChain } from '../../page/dimensionChain'
import type { PdfPage } from '../../page/PdfPage'
import { COARSEST_FULL_SCALE, type LevelOnPaper } from './levelOnPaper'

/** Positions closer than this are one. */
const SAME_POSITION = 0.005
/** Distance of the first chain from the building, in millimetres. */
const FIRST_CHAIN = 9
const OWN_CHAIN = 5
const SLANTED_CHAIN = 6.5
/** Extension lines end this far before what they belong to. */
const AIR = 1.5

export interface DimensionChain {
  origin: PlanPoint // on paper
  direction: PlanPoint
  side: PlanPoint
  positions: number[] // millimetres along the direction
  labels: string[]
  from: number[] // where the extension line of each position starts, behind the chain
}

interface Side {
  out: PlanPoint
  along: 0 | 1 // the coordinate that runs along the side
}

const SIDES: readonly Side[] = [
  { out: [0, -1], along: 0 },
  { out: [0, 1], along: 0 },
  { out: [-1, 0], along: 1 },
  { out: [1, 0], along: 1 },
]

/** What a chain measures, and the outermost face on which it was met. */
interface Mark {
  s: number
  face: number
}

/** `around` is the rectangle that the chains stand clear of. */
export function planDimensions(plan: LevelOnPaper, around: PlanRect): DimensionChain[] {
  return [
    ...SIDES.flatMap((side) => sideChains(plan, side, around)),
    ...plan.walls.flatMap((wall) => slantedWallChains(plan, wall)),
  ]
}

export function drawDimensions(
  page: PdfPage,
  { styles }: LevelOnPaper,
  chains: readonly DimensionChain[],
): void {
  for (const { origin, direction, side, positions, labels, from } of chains) {
    drawDimensionChain(page, origin, direction, side, positions, labels, { size: styles.dim, from })
  }
}

function sideChains(plan: LevelOnPaper, side: Side, around: PlanRect): DimensionChain[] {
  const { level, k, styles } = plan
  const { out, along } = side
  const across = along === 0 ? 1 : 0
  const sign = out[across]
  const edges = facadeEdges(plan, side)
  if (edges.length === 0) return []

  // openings that face a court are measured in the court: from outside, lines would run across other rooms
  const isHidden = (mark: Mark) => isBehindRooms(plan, side, mark)
  const inCourts = edges.filter(({ openings }) => openings.some(isHidden))
  const isCoarse = plan.scale > COARSEST_FULL_SCALE
  const measured = edges.flatMap((one) =>
    isCoarse || inCourts.includes(one) ? one.ends : [...one.ends, ...one.openings],
  )
  const outermost = mergeMarks(
    measured.filter((mark) => !isHidden(mark)),
    sign,
  )
  const corners = mergeMarks(
    level.loops.flat().map((corner) => ({ s: corner[along], face: corner[across] })),
    sign,
  ).map(({ s }) => s)
  const first = outermost.map(({ s }) => s)
  const overall = [corners[0]!, corners.at(-1)!]
  const series = [first, corners, overall].filter(
    (positions, i, all) => !all.slice(i + 1).some((outer) => samePositions(positions, outer)),
  )

  const edge = around[sign > 0 ? across + 2 : across]!
  const chain = (positions: number[], distance: number, from: (s: number) => number, line = edge) => {
    const start: PlanPoint = along === 0 ? [positions[0]!, line] : [line, positions[0]!]
    return chainAlong(plan, start, along === 0 ? [1, 0] : [0, 1], out, positions, distance, from)
  }
  // the outer chains first: the labels of the inner ones may reach their extension lines
  return [
    ...series
      .map((positions, i) => {
        const distance = FIRST_CHAIN + i * styles.chain
        if (i === 0) {
          return chain(positions, distance, (s) => {
            const { face } = outermost.find((mark) => Math.abs(mark.s - s) <= SAME_POSITION) ?? { face: edge }
            return Math.max(1, distance + (edge - face) * sign * k - AIR)
          })
        }
        const before = series[i - 1]!
        return chain(positions, distance, (s) => (includesPosition(before, s) ? styles.chain + 1 : 2.5))
      })
      .reverse(),
    ...(isCoarse ? [] : inCourts).map(({ ends, openings }) => {
      const own = mergeMarks([...ends, ...openings], sign).map(({ s }) => s)
      return chain(own, OWN_CHAIN, () => OWN_CHAIN - AIR, ends[0].face)
    }),
  ]
}

/** An edge of the outline, with the ends of its openings. */
interface FacadeEdge {
  ends: [Mark, Mark]
  openings: Mark[]
}

function facadeEdges({ level, walls }: LevelOnPaper, { out, along }: Side): FacadeEdge[] {
  const across = along === 0 ? 1 : 0
  const openings = walls
    .filter((wall) => wall.outward && !wall.slant && dotXy(wall.outward, out) > 0.5)
    .map((wall) => ({
      face: wallThicknessSpan(wall)[out[across] > 0 ? 1 : 0],
      spans: wall.openings.map((index) => openingSpan(level.openings[index]!)),
    }))
  return level.loops.flatMap((loop) =>
    loop.flatMap((a, i) => {
      const b = loop[(i + 1) % loop.length]!
      const [dx, dy] = subXy(b, a)
      const length = lengthXy([dx, dy])
      if (length <= ROUNDING_SLACK || dotXy([dy, -dx], out) < length * (1 - PLAN_EPSILON)) return []
      const face = a[across]
      const [from, to] = [a[along], b[along]].sort((p, q) => p - q) as [number, number]
      const own = openings
        .filter((wall) => Math.abs(wall.face - face) < SAME_POSITION)
        .flatMap(({ spans }) => spans)
        .filter(([p, q]) => p > from - SAME_POSITION && q < to + SAME_POSITION)
      const mark = (s: number): Mark => ({ s, face })
      return [{ ends: [mark(from), mark(to)], openings: own.flat().map(mark) } satisfies FacadeEdge]
    }),
  )
}

/** Whether an extension line from this mark would run across a room. */
function isBehindRooms({ level }: LevelOnPaper, { out, along }: Side, { s, face }: Mark): boolean {
  const across = along === 0 ? 1 : 0
  return level.rooms.some(({ rect }) => {
    const isInLine = s > rect[along] + SAME_POSITION && s < rect[along + 2]! - SAME_POSITION
    return (
      isInLine &&
      (out[across] > 0 ? rect[across + 2]! > face + SAME_POSITION : rect[across] < face - SAME_POSITION)
    )
  })
}

/** Sorted, each position once, with the outermost of its faces. */
function mergeMarks(marks: readonly Mark[], sign: number): Mark[] {
  const merged: Mark[] = []
  for (const mark of marks.toSorted((a, b) => a.s - b.s)) {
    const last = merged.at(-1)
    if (!last || mark.s - last.s > SAME_POSITION) merged.push({ ...mark })
    else if (mark.face * sign > last.face * sign) last.face = mark.face
  }
  return merged
}

const includesPosition = (positions: readonly number[], s: number) =>
  positions.some((other) => Math.abs(other - s) <= SAME_POSITION)

const samePositions = (a: readonly number[], b: readonly number[]) =>
  a.length === b.length && a.every((s, i) => Math.abs(s - b[i]!) <= SAME_POSITION)

function chainAlong(
  { at, k }: LevelOnPaper,
  start: PlanPoint, // of the first position, on the face that is measured
  direction: PlanPoint,
  side: PlanPoint,
  positions: readonly number[],
  distance: number,
  from: (s: number) => number,
): DimensionChain {
  const [x, y] = at(start)
  return {
    origin: [x + side[0] * distance, y + side[1] * distance],
    direction,
    side,
    positions: positions.map((s) => (s - positions[0]!) * k),
    labels: formatChain(positions.slice(1).map((s, i) => s - positions[i]!)),
    from: positions.map(from),
  }
}

/** Along the outer face of a cut corner: its openings, and with them its whole length. */
function slantedWallChains(plan: LevelOnPaper, { slant, openings }: PlanWall): DimensionChain[] {
  if (!slant || plan.scale > COARSEST_FULL_SCALE) return []
  const { level, styles } = plan
  const spans = openings.flatMap((index) => openingSpan(level.openings[index]!))
  const marks = [0, slant.length, ...spans].map((s) => ({ s, face: 0 }))
  const positions = mergeMarks(marks, 1).map(({ s }) => s)
  const chain = (along: number[], distance: number, from: number) =>
    chainAlong(plan, slant.a, slant.d, slant.n, along, distance, () => from)
  const own = chain(positions, SLANTED_CHAIN, SLANTED_CHAIN - AIR)
  if (positions.length === 2) return [own]
  return [chain([0, slant.length], SLANTED_CHAIN + styles.chain, styles.chain + 1), own]
}
