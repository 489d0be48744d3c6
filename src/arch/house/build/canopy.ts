import { type PlanRect, round4 } from '../../../model/plan/planGrid'
import { pointsBoundsXy } from '../../plan/planVectors'
import type { LevelBuildContext } from './context'
import { addStructurePart } from './context'

const DEPTH = 1.2
const THICKNESS = 0.15
const OVER_DOOR = 0.2
const BESIDE_DOOR = 0.6
const FROM_CORNER = 0.05

/** A slab over the entrance, where no eave shelters it. */
export function buildCanopy({ model, program, layout, level, parent }: LevelBuildContext): void {
  const { design, roof } = program
  const { entrance, levels } = layout
  if (!design?.canopy || !entrance || (roof.style !== 'flat' && levels.length < 2)) return
  const opening = level.openings[entrance.opening]
  const wall = opening && level.walls[opening.wall]
  if (!opening || !wall) return
  const { center, width, height } = opening
  const facade = level.rooms[opening.rooms[0]!]?.facade.find((piece) => piece.wall === opening.wall)
  const from = Math.max(
    center - width / 2 - BESIDE_DOOR,
    wall.s0 + FROM_CORNER,
    facade ? facade.a + FROM_CORNER : Number.NEGATIVE_INFINITY,
  )
  const to = Math.min(
    center + width / 2 + BESIDE_DOOR,
    wall.s1 - FROM_CORNER,
    facade ? facade.b - FROM_CORNER : Number.POSITIVE_INFINITY,
  )
  if (!(to - from >= width + 0.2 - 1e-9)) return
  const { point, outward } = entrance
  const alongX = wall.axis === 'x'
  const near = alongX ? point[1] : point[0]
  const far = near + (alongX ? outward[1] : outward[0]) * DEPTH
  const rect = pointsBoundsXy(
    alongX
      ? [
          [from, near],
          [to, far],
        ]
      : [
          [near, from],
          [far, to],
        ],
  ).map(round4) as PlanRect
  const material = design.family === 'modern' ? (design.accent ?? design.joinery) : 'chene-grise'
  const { build } = addStructurePart(model, parent, 'Auvent', material, {
    type: 'canopy',
    width: round4(to - from),
    depth: DEPTH,
  })
  const bottom = round4(level.z + height + OVER_DOOR)
  build.rectBox(rect, bottom, round4(bottom + THICKNESS))
}
