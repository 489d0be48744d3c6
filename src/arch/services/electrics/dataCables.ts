/** A cable of its own from the communications cabinet to every data and television socket. */

import { polylineLength } from '../../../geometry/segment'
import type { MepBuilder } from '../builder/MepBuilder'
import type { ElectricDevice, PanelSpot } from '../builder/records'
import { WALL_CHASE } from '../constants'
import { atHeight, pointOnSide } from '../plan/sides'
import { bareEndpoint } from '../routing/endpoints'
import { dataLane, ELECTRIC_LANE_COUNT } from '../routing/lanes'
import { pointOffWall } from '../routing/perimeter'
import { tArchMep } from '../texts/mep'
import { PANEL_EXIT_HEIGHT } from './circuitCables'
import { deviceDrop, deviceEnds } from './deviceDrops'
import type { CableLane, LevelRouter } from './LevelRouter'

/** From the middle of the panel to that of the communications cabinet. */
export const CABINET_DISTANCE = 0.45
/** They share the lanes that are farthest from the walls. */
const DATA_LANES = 3
const DIAMETER = 0.025

/** Gives their length. */
export function drawDataCables(
  builder: MepBuilder,
  router: LevelRouter,
  { rc, side, s }: PanelSpot,
  outlets: readonly ElectricDevice[],
): number {
  let length = 0
  const cabinet = { side, s: s + CABINET_DISTANCE }
  const behind = pointOnSide(rc.interior, side, cabinet.s, -WALL_CHASE)
  outlets.forEach((outlet, i) => {
    const cable: CableLane = {
      n: ELECTRIC_LANE_COUNT - 1 - (i % DATA_LANES),
      laneOf: dataLane,
      isData: true,
    }
    const lane = dataLane(cable.n, rc.lv)
    const outletLane = dataLane(cable.n, outlet.rc.lv)
    const leg = router.route(bareEndpoint(rc, cabinet), deviceEnds(builder, outlet, outletLane), cable)
    const pts = [
      atHeight(behind, rc.lv.zf + PANEL_EXIT_HEIGHT),
      atHeight(behind, lane.z),
      atHeight(pointOffWall(rc, cabinet, lane.o), lane.z),
      ...leg.pts,
      ...deviceDrop(outlet, leg.end, outletLane),
    ]
    length += polylineLength(pts)
    builder.run({
      system: 'electric',
      level: outlet.rc.lv.index,
      pts,
      name: tArchMep('runVdi', { name: outlet.name }),
      diameter: DIAMETER,
      meta: {
        network: 'communication',
        conduit: 'ICTA Ø25',
        cable: outlet.special === 'tv' ? 'Coaxial 17 VATC' : 'Grade 2 (Cat 6)',
      },
    })
  })
  return length
}
