import { houseRoofSpec } from '../../roof/houseRoofSpec'
import { planRoof } from '../../roof/planRoof'
import type { LevelBuildContext } from './context'
import { buildFlatRoof } from './flatRoof'
import { buildPitchedRoof } from './pitchedRoof'

/** The roof of the house, on its top level. */
export function buildTopRoof(context: LevelBuildContext): void {
  const { program, level } = context
  const rooms = level.rooms.map((room) => room.rect)
  if (program.roof.style === 'flat') {
    buildFlatRoof(context, null)
    return
  }
  for (const { role, rect, geometry } of planRoof(rooms, houseRoofSpec(program, level), level.loops).pieces) {
    if (geometry) buildPitchedRoof(context, geometry, role === 'main' ? 'Toiture' : 'Toiture (appentis)')
    else if (rect) buildFlatRoof(context, rect)
  }
}
