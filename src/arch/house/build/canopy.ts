import { round4 } from '../../../geometry/plan/planGrid'
import { pointsBoundsXy } from '../../../geometry/plan/planVectors'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import type { HouseLayout, HouseProgram } from '../records'
import { addStructurePart, type LevelBuildContext, type UprightBox } from './context'
import { framePolygon, localSpan, wallFrame } from './wallFrame'

const DEPTH = 1.2
const THICKNESS = 0.15
const OVER_DOOR = 0.2
const BESIDE_DOOR = 0.6
const FROM_CORNER = 0.05

/** A slab over the entrance, where no eave shelters it; `width` runs along the wall. */
export function planCanopy(
  { design, roof }: HouseProgram,
  { entrance, levels }: HouseLayout,
): (UprightBox & { width: number }) | null {
  const ground = levels[0]
  if (!ground || !design?.canopy || !entrance || (roof.style !== 'flat' && levels.length < 2)) return null
  const opening = ground.openings[entrance.opening]
  const wall = opening && ground.walls[opening.wall]
  if (!opening || !wall) return null
  const { center, width, height } = opening
  const facade = ground.rooms[opening.rooms[0]!]?.facade.find((piece) => piece.wall === opening.wall)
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
  if (to - from < width + 0.2 - ROUNDING_SLACK) return null
  const frame = wallFrame(wall, ground)
  const [x0, x1] = localSpan(frame, from, to)
  const z0 = round4(ground.z + height + OVER_DOOR)
  return {
    rect: pointsBoundsXy(framePolygon(frame, [x0, -DEPTH, x1, 0])),
    z0,
    z1: round4(z0 + THICKNESS),
    width: round4(to - from),
  }
}

export function buildCanopy({ model, program, layout, parent }: LevelBuildContext): void {
  const canopy = planCanopy(program, layout)
  const { design } = program
  if (!canopy || !design) return
  const material = design.family === 'modern' ? (design.accent ?? design.joinery) : 'chene-grise'
  const { build } = addStructurePart(model, parent, 'Auvent', material, {
    type: 'canopy',
    width: canopy.width,
    depth: DEPTH,
  })
  build.rectBox(canopy.rect, canopy.z0, canopy.z1)
}
