/** Moves what stands there: by a length, to a point, or to the place that was asked for, wherever there is room. */
import { instanceDisplayName } from '../../../arch/walls/wallInfo'
import { localizeName } from '../../../i18n/names/localizeName'
import { tAiExec } from '../../../i18n/texts/aiExec'
import { ARRANGE_HANDLERS } from '../arrange'
import type { HandlerOf } from '../run'
import { kindOf } from './ground'
import { bringTo, turnAll } from './keepPlaces'
import { placeBy } from './placeBy'
import { readAsked } from './readAsked'

export const runMoveAction: HandlerOf<'move'> = (run, action) => {
  const { near, side, on, by, to } = action
  const said = readAsked(action.asked)
  const isToPlace = by === undefined && to === undefined && (said.length > 0 || (near ?? side) !== undefined)
  const ids = isToPlace ? run.resolveToChange(action.target) : []
  const [first] = ids
  if (first === undefined) return ARRANGE_HANDLERS.move(run, action)
  const what = localizeName(instanceDisplayName(run.model, first))
  const asked =
    said.length > 0 ? said : [placeBy(run, { near, side, on }, { kind: kindOf(run, first), what })]
  run.model.attempt(() => {
    if (bringTo(run, asked, ids)) throw new Error(tAiExec('noRoomThere', { what }))
    turnAll(run, asked, ids)
  })
}
