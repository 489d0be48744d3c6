/** The five basins, around the origin. */
import type { PoolShape } from '../../../../shared/actions/garden'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../../geometry/plan/planVectors'

type Outline = (length: number, width: number) => PlanPoint[]

const curve = (points: number, at: (angle: number) => PlanPoint) =>
  Array.from({ length: points }, (_, k) => at((2 * Math.PI * k) / points))

const OUTLINES: Record<PoolShape, Outline> = {
  rectangle: (length, width) => rectPolygon([-length / 2, -width / 2, length / 2, width / 2]),
  round: (length) => curve(48, (a) => [(length / 2) * Math.cos(a), (length / 2) * Math.sin(a)]),
  oval: (length, width) => curve(48, (a) => [(length / 2) * Math.cos(a), (width / 2) * Math.sin(a)]),

  /** Pinched in the middle of its far side, wider at one end. */
  kidney: (length, width) =>
    curve(64, (a) => {
      const x = (length / 2) * Math.cos(a)
      const y = (width / 2) * Math.sin(a) * (1 + 0.12 * Math.cos(a))
      return [x, y > 0 ? y * (1 - 0.55 * Math.exp(-((x / (0.22 * length)) ** 2))) : y]
    }),

  L(length, width) {
    const foot = -length / 2 + Math.max(2.4, Math.min(0.38 * length, length - 2))
    const bend = -width / 2 + Math.max(2, 0.55 * width)
    return [
      [-length / 2, -width / 2],
      [length / 2, -width / 2],
      [length / 2, bend],
      [foot, bend],
      [foot, width / 2],
      [-length / 2, width / 2],
    ]
  },
}

/** Counter-clockwise; the length lies along x. */
export function poolOutline(shape: PoolShape, length: number, width: number): PlanPoint[] {
  return OUTLINES[shape](length, width)
}
