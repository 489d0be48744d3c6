import { round4 } from '../../../geometry/plan/planGrid'
import { type PlanRect, rectArea, rectHeight, rectWidth } from '../../../geometry/plan/rects'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import type { Model } from '../../../model/document/model'
import { isAgainst, pullSide } from '../layout/sides'
import type { HouseDesign, HouseLayout, HouseProgram, Side } from '../records'
import { addStructurePart, type UprightBox } from './context'

const POST = 0.12
const BEAM = { width: 0.1, height: 0.2 }
const SLAT = { width: 0.05, spacing: 0.25, height: 0.15 }
const MAX_POST_SPACING = 4
const MIN_SIZE = 1.5

interface TerraceCoverPlan {
  area: number
  posts: UprightBox[]
  beams: UprightBox[]
  slab: UprightBox | null // null under slats
  slats: UprightBox[]
}

/** Posts and beams over a terrace, under slats or a roof slab. Null where there is no room for them. */
export function planTerraceCover(
  { design, extras: { terrace }, roof }: HouseProgram,
  { levels: [ground] }: HouseLayout,
): TerraceCoverPlan | null {
  if (!ground || !terrace || !design?.terraceCover) return null
  const touches = (side: Side) => ground.rooms.some(({ rect }) => isAgainst(terrace, side, rect, 0.05))
  const house = (['N', 'S', 'E', 'W'] as const).find(touches) ?? 'N'
  const gap = roof.style === 'flat' ? 0.05 : (roof.overhang ?? 0.4) + 0.1
  const cover = pullSide(terrace, house, gap).map(round4) as PlanRect
  const [x0, y0, x1, y1] = cover
  if (x1 - x0 < MIN_SIZE - ROUNDING_SLACK || y1 - y0 < MIN_SIZE - ROUNDING_SLACK) return null

  // s runs along the outer edge; near and far bound the cover across it.
  const alongX = house === 'N' || house === 'S'
  const [s0, s1] = alongX ? [x0, x1] : [y0, y1]
  const [near, far] = alongX ? [y0, y1] : [x0, x1]
  const outer = house === 'N' || house === 'E' ? near : far - POST
  const box = (a: number, b: number, c: number, d: number, z0: number, z1: number): UprightBox => ({
    rect: (alongX ? [a, c, b, d] : [c, a, d, b]).map(round4) as PlanRect,
    z0: round4(z0),
    z1: round4(z1),
  })

  const top = Math.min(2.6, ground.z + ground.height - 0.15)
  const beamFoot = top - BEAM.height
  const posts = Math.max(2, Math.ceil((s1 - s0) / MAX_POST_SPACING - ROUNDING_SLACK) + 1)
  const isPergola = design.terraceCover === 'pergola'
  const slats: UprightBox[] = []
  for (
    let s = s0 + 0.2;
    isPergola && s < s1 - 0.15 - ROUNDING_SLACK;
    s = s0 + 0.2 + slats.length * SLAT.spacing
  ) {
    slats.push(box(s, s + SLAT.width, near, far, top - 0.17, top - 0.17 + SLAT.height))
  }
  return {
    area: round4((x1 - x0) * (y1 - y0)),
    posts: Array.from({ length: posts }, (_, k) => {
      const s = s0 + ((s1 - s0 - POST) * k) / (posts - 1)
      return box(s, s + POST, outer, outer + POST, 0.05, beamFoot)
    }),
    beams: [
      box(s0, s1, near, near + BEAM.width, beamFoot, top),
      box(s0, s1, far - BEAM.width, far, beamFoot, top),
      ...[s0, s1 - BEAM.width].map((s) =>
        box(s, s + BEAM.width, near + BEAM.width, far - BEAM.width, beamFoot, top),
      ),
    ],
    slab: isPergola ? null : { rect: cover, z0: round4(top - 0.02), z1: round4(top + 0.1) },
    slats,
  }
}

export function buildTerraceCover(
  model: Model,
  extrasId: string,
  program: HouseProgram,
  layout: HouseLayout,
): void {
  const plan = planTerraceCover(program, layout)
  if (!plan) return
  const name = plan.slab ? 'Terrasse couverte' : 'Pergola'
  const meta = { type: plan.slab ? 'terrace-cover' : 'pergola', area: plan.area }
  const { build } = addStructurePart(model, extrasId, name, postMaterial(program.design), meta)
  for (const { rect, z0, z1 } of [...plan.posts, ...plan.beams, ...plan.slats]) build.rectBox(rect, z0, z1)
  const { slab } = plan
  const covering = program.roof.style === 'flat' ? null : program.roof.material
  if (slab) build.rectBox(slab.rect, slab.z0, slab.z1, covering)
}

const postMaterial = (design: HouseDesign | undefined) =>
  design?.family === 'modern' ? 'ral-7016' : 'chene-grise'

export function planCarport(rect: PlanRect): UprightBox[] {
  const [x0, y0] = rect
  const corners = [0, rectWidth(rect) - POST].flatMap((dx) =>
    [0, rectHeight(rect) - POST].map(
      (dy) => [x0 + dx, y0 + dy, x0 + dx + POST, y0 + dy + POST].map(round4) as PlanRect,
    ),
  )
  return [...corners.map((corner) => ({ rect: corner, z0: 0, z1: 2.3 })), { rect, z0: 2.3, z1: 2.45 }]
}

export function buildCarport(model: Model, extrasId: string, rect: PlanRect, design: HouseDesign): void {
  const meta = { type: 'carport', area: round4(rectArea(rect)) }
  const { build } = addStructurePart(model, extrasId, 'Carport', postMaterial(design), meta)
  for (const { rect: foot, z0, z1 } of planCarport(rect)) build.rectBox(foot, z0, z1)
  build.rectBox(rect, 0, 0.04, 'beton')
}
