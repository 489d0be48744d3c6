import { round4 } from '../../../geometry/plan/planGrid'
import { insetRect } from '../../../geometry/plan/rects'
import type { PlanCover } from '../structure/covers'
import { parapetLength } from '../structure/parapets'
import { addStructurePart, type LevelBuildContext } from './context'
import { softenEdges, softenUprights } from './corners'
import { buildPolygonPrism, prismsOfUnion } from './unionPrisms'

const COPING = { height: 0.02, overhang: 0.02, material: 'aluminium' }

/** One part for all the parapets of a height. */
export function buildParapets(
  { model, program, parent }: LevelBuildContext,
  name: 'Acrotère' | 'Acrotère (volume haut)',
  cover: PlanCover,
  z0: number,
  z1: number,
): void {
  const { rects, polygons } = cover
  if (rects.length === 0 && polygons.length === 0) return
  const { build } = addStructurePart(model, parent, name, program.materials.walls || 'enduit', {
    type: 'parapet',
    length: parapetLength(program, cover),
    height: round4(z1 - z0),
  })
  const top = round4(z1 + COPING.height)
  // Bands share their corners: their union has no faces inside one another.
  prismsOfUnion(build, rects, [], z0, z1)
  for (const polygon of polygons) buildPolygonPrism(build, polygon, z0, z1)
  // The wall below goes on into the parapet, and a slanted parapet into its neighbours.
  softenUprights(
    build.mesh,
    polygons.filter((polygon) => polygon.length === 6).flatMap((polygon) => [polygon[0]!, polygon[3]!]),
  )
  softenEdges(build.mesh, (a, b) => a.z === z0 && b.z === z0)
  const copings = rects.map((rect) => insetRect(rect, -COPING.overhang))
  prismsOfUnion(build, copings, [], z1, top, COPING.material)
  for (const polygon of polygons) buildPolygonPrism(build, polygon, z1, top, COPING.material)
}
