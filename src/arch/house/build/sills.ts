/** Stones under the windows and on the thresholds of the exterior walls. */
import { round4 } from '../../../geometry/plan/planGrid'
import { openingSpan } from '../layout/sides'
import type { Interval } from '../records'
import { isLowOpening } from '../structure/bearing'
import { exteriorWallBuildUp, FLOOR_FINISH_DEPTH } from '../structure/buildUps'
import { addStructurePart, type LevelBuildContext, type UprightBox } from './context'
import { buildPolygonPrism } from './unionPrisms'
import { framePolygon, localSpan, wallFrame } from './wallFrame'

const SILL = { out: 0.04, height: 0.03 }
const THRESHOLD = { out: 0.03, top: 0.015 }

export function buildSillsAndThresholds({ model, program, level, parent }: LevelBuildContext): void {
  const stones = level.walls
    .filter((wall) => wall.kind === 'exterior' && wall.outward)
    .flatMap((wall) => {
      const frame = wallFrame(wall, level)
      const { masonry } = exteriorWallBuildUp(wall.thickness, program)
      return wall.openings.map((index) => {
        const opening = level.openings[index]!
        const { role, sill } = opening
        const isThreshold = isLowOpening(opening)
        const span = localSpan(frame, ...openingSpan(opening))
        const { rect, z0, z1 } = openingStone(span, isThreshold ? null : sill, masonry)
        return {
          isThreshold,
          outline: framePolygon(frame, rect),
          z0: round4(level.z + z0),
          z1: round4(level.z + z1),
          material: role === 'garage' ? 'beton' : null,
        }
      })
    })
  if (stones.length === 0) return
  const doors = stones.filter((stone) => stone.isThreshold).length
  const { build } = addStructurePart(model, parent, 'Appuis et seuils', 'pierre', {
    type: 'sills',
    windows: stones.length - doors,
    doors,
  })
  for (const { outline, z0, z1, material } of stones) buildPolygonPrism(build, outline, [z0, z1, material])
}

/** In the wall's frame, with heights from the finished floor. Without a sill it is a threshold. */
export function openingStone([x0, x1]: Interval, sill: number | null, masonry: number): UprightBox {
  return sill === null
    ? { rect: [x0, -THRESHOLD.out, x1, masonry], z0: -FLOOR_FINISH_DEPTH, z1: THRESHOLD.top }
    : { rect: [x0, -SILL.out, x1, masonry / 2 - 0.01], z0: sill, z1: sill + SILL.height }
}
