/**
 * What it takes to build a generated house, worked out from its plan by the rules and functions that build
 * its model, so that both tell of the same house.
 *
 * The order of the steps is the order of the lines within each trade.
 */

import type { RoomFixture } from '../../house/finishes/tiling'
import { hasPitchedRoof } from '../../house/layout/levels'
import type { HouseLayout, HouseProgram } from '../../house/records'
import { houseRoofSpec } from '../../roof/houseRoofSpec'
import { planRoof } from '../../roof/planRoof'
import type { StandingHouse } from '../../services/handEdits/standingHouse'
import type { TradeLineAccumulator } from '../tradeLines'
import { measuredHouse, type Roofing } from './construction'
import { takeOffFinishes } from './finishes'
import { takeOffFlatRoofs } from './flatRoofs'
import { takeOffGroundworks } from './groundworks'
import { takeOffJoinery } from './joinery'
import { takeOffPitchedRoofs } from './pitchedRoofs'
import { takeOffStructure } from './structure'

export function takeOffHouse(
  lines: TradeLineAccumulator,
  program: HouseProgram,
  { measured, ...standing }: Pick<StandingHouse, 'layout' | 'deleted'> & { measured: HouseLayout },
  fixtures: readonly RoomFixture[],
  roofing: Roofing = { id: program.roof.material },
): void {
  const house = measuredHouse(lines, program, standing, roofing)
  if (!house) return
  const { top, layout } = house
  const rooms = top.rooms.map(({ rect }) => rect)
  const roof = hasPitchedRoof(layout) ? planRoof(rooms, houseRoofSpec(program, top), top.loops) : null
  takeOffGroundworks(house)
  takeOffStructure(house)
  takeOffFlatRoofs(house, roof)
  if (roof) takeOffPitchedRoofs(house, roof)
  takeOffJoinery(house)
  takeOffFinishes({ ...house, layout: measured }, fixtures)
}
