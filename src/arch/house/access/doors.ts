/** Where the doors of a house stand on its façades. */

import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { pointAhead, stripOutline } from '../../../geometry/plan/planVectors'
import type { LevelPlan, PlanOpening, PlanWall } from '../records'
import { LANDING_DEPTH, type Outline } from './accessPlan'

/** An exterior opening: its middle on the outer face, the way out, its width. */
export interface OpeningAnchor {
  point: PlanPoint
  outward: PlanPoint
  width: number
}

const HIGHEST_THRESHOLD = 0.1

export function exteriorOpeningAnchor(
  { openings, walls }: Pick<LevelPlan, 'openings' | 'walls'>,
  role: 'garage' | 'entrance',
): OpeningAnchor | null {
  const opening = openings.find((candidate) => candidate.role === role)
  return opening ? openingAnchor(opening, walls) : null
}

/** Where an opening stands on the façade; null for one inside the house. */
export function openingAnchor(
  { wall: index, center, width }: PlanOpening,
  walls: readonly PlanWall[],
): OpeningAnchor | null {
  const wall = walls[index]
  if (wall?.kind !== 'exterior' || !wall.outward) return null
  const { outward, rect, slant } = wall
  if (slant) return { point: pointAhead(slant.a, slant.d, center), outward, width }
  const [x0, y0, x1, y1] = rect
  const face = outward[0] + outward[1] > 0 ? [x1, y1] : [x0, y0]
  return { point: wall.axis === 'x' ? [center, face[1]!] : [face[0]!, center], outward, width }
}

/** French windows, and doors other than the entrance; neighbours on a façade follow one another. */
export function gardenDoorsOf({ openings, walls }: LevelPlan): OpeningAnchor[] {
  return walls.flatMap((wall) =>
    wall.openings
      .map((index) => openings[index]!)
      .filter(({ role, sill, isFormer }) => {
        return role !== 'entrance' && role !== 'garage' && sill < HIGHEST_THRESHOLD && !isFormer
      })
      .toSorted((a, b) => a.center - b.center)
      .flatMap((opening) => openingAnchor(opening, walls) ?? []),
  )
}

/** What is kept free before a door. */
export const doorway = ({ point, outward, width }: OpeningAnchor): Outline =>
  stripOutline(point, outward, 0.05, LANDING_DEPTH, width + 0.2)
