import { round4 } from '../../../geometry/plan/planGrid'
import { pointsBoundsXy } from '../../../geometry/plan/planVectors'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import { addStructurePart, type LevelBuildContext } from './context'
import { framePolygon, localSpan, wallFrame } from './wallFrame'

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
    (facade?.a ?? Number.NEGATIVE_INFINITY) + FROM_CORNER,
  )
  const to = Math.min(
    center + width / 2 + BESIDE_DOOR,
    wall.s1 - FROM_CORNER,
    (facade?.b ?? Number.POSITIVE_INFINITY) - FROM_CORNER,
  )
  if (to - from < width + 0.2 - ROUNDING_SLACK) return
  const frame = wallFrame(wall, level)
  const [x0, x1] = localSpan(frame, from, to)
  const material = design.family === 'modern' ? (design.accent ?? design.joinery) : 'chene-grise'
  const { build } = addStructurePart(model, parent, 'Auvent', material, {
    type: 'canopy',
    width: round4(to - from),
    depth: DEPTH,
  })
  const bottom = round4(level.z + height + OVER_DOOR)
  build.rectBox(pointsBoundsXy(framePolygon(frame, [x0, -DEPTH, x1, 0])), bottom, round4(bottom + THICKNESS))
}
