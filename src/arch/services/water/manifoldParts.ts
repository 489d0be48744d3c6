/** What the manifolds look like: a blue and a red bar in the wall or in the shaft. */

import type { PlanPoint } from '../../../geometry/plan/planVectors'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import { ARCH_LAYERS } from '../../layers'
import type { MepBuilder } from '../builder/MepBuilder'
import type { Manifold } from '../builder/records'
import { roomName } from '../names'
import { atHeight, pointOnSide, rectAgainstSide, sideAxis } from '../plan/sides'
import { MANIFOLD_HEIGHTS, type SuppliedLevel } from '../sanitary/manifold'
import { SHAFT_LAYOUT, shaftPoint } from '../sanitary/shafts'
import { tArchMep } from '../texts/mep'

interface OutletCounts {
  cold: number
  hot: number
}

const BAR_RADIUS = 0.016
const PLATE_THICKNESS = 0.008

export function addManifold(builder: MepBuilder, manifold: Manifold, outlets: OutletCounts): void {
  const { rc, side, s0, len, zEF, zECS, dEF, dECS } = manifold
  const name = tArchMep('collector', { ...texts(outlets), room: roomName(rc) })
  const build = manifoldPart(builder, 0, name, outlets)
  if (!build) return
  const plate = rectAgainstSide(rc.interior, side, s0 - 0.06 + len / 2, {
    width: len,
    depth: PLATE_THICKNESS,
  })
  build.rectBox(plate, rc.lv.zf + 0.22, rc.lv.zf + 0.62, 'plastique-blanc')
  const bar = (depth: number, z: number, material: string) =>
    build.cylinderAxis(
      atHeight(pointOnSide(rc.interior, side, s0 - 0.03, -depth), z),
      sideAxis(side),
      BAR_RADIUS,
      len - 0.06,
      10,
      material,
    )
  bar(dEF, zEF, 'bleu')
  bar(dECS, zECS, 'rouge')
}

export function addFloorManifold(
  builder: MepBuilder,
  { level, shaft }: SuppliedLevel,
  outlets: OutletCounts,
): void {
  const build = manifoldPart(builder, level, tArchMep('shaftCollector', texts(outlets)), outlets)
  if (!build) return
  const { zf } = builder.levels[level]!
  const { coldBar, hotBar } = SHAFT_LAYOUT
  const bar = ([u, v]: PlanPoint, end: number, z: number, material: string) => {
    const [from, to] = [shaftPoint(shaft, [u, v]), shaftPoint(shaft, [end, v])]
    const axis = sideAxis(shaft.side)
    const length = axis === 'x' ? to[0] - from[0] : to[1] - from[1]
    build.cylinderAxis(atHeight(from, z), axis, BAR_RADIUS, length, 10, material)
  }
  bar([coldBar.u, coldBar.v], shaft.w - 0.01, zf + MANIFOLD_HEIGHTS.cold, 'bleu')
  bar([hotBar.u, hotBar.v], shaft.w - 0.05, zf + MANIFOLD_HEIGHTS.hot, 'rouge')
}

function manifoldPart(
  builder: MepBuilder,
  level: number,
  name: string,
  outlets: OutletCounts,
): SolidBuilder | null {
  const meta = { type: 'equipment', kind: 'collector', system: 'plumbing', outlets }
  return builder.part('plumbing', level, { name, meta, tagId: ARCH_LAYERS.furniture.id })
}

const texts = ({ cold, hot }: OutletCounts) => ({ cold: String(cold), hot: String(hot) })
