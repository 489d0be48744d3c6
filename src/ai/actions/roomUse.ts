/** A room becomes another one where it is, such as an office in place of the garage, or a larger one: all others stay. */
import { habitableArea } from '../../arch/house/layout/habitableArea'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { readHouseProgram } from '../../arch/house/readHouse'
import type { HouseLayout, HouseProgram } from '../../arch/house/records'
import { tAiExec } from '../../i18n/texts/aiExec'
import { buildHouseOnSite } from '../../site/siting/buildHouseOnSite'
import { fitsInPlace } from '../../site/siting/ontoPlot'
import { siteNotes } from '../../site/siting/siteNotes'
import { withUse } from '../house/asked'
import { withLargerRoom } from '../house/stretchPlan'
import { areaForRooms } from './house'
import { houseMeant } from './houseMeant'
import { wallsMeant } from './meantWalls'
import { refuse } from './refuse'
import type { HandlerOf } from './run'

const REFUSED = { unreachable: 'errRoomClosedIn', 'stairs-walled-in': 'errStairsClosedIn' } as const

export const runRoomUseAction: HandlerOf<'roomUse'> = (run, { target, use, name, area, ...place }) => {
  const { model } = run
  const id = houseMeant(run, target)
  const program = readHouseProgram(model, id)!
  const [meant] = wallsMeant(model, id, { towards: undefined, ...place })
  const room = meant && program.levels[meant.level]?.rooms.find((one) => one.name === meant.room)
  if (!room || !(use ?? area) || !place.room) refuse('errNoSuchRoom')
  const before = layoutHouse(program)
  const planned = before.levels[meant.level]!.rooms[program.levels[meant.level]!.rooms.indexOf(room)]!
  const fits = (larger: HouseProgram) => fitsInPlace(model, larger, id)
  const plan = use
    ? withUse(program, room, use, name)
    : (withLargerRoom(program, planned, area!, fits) ?? refuse('roomNotLarger'))
  const after = layoutHouse(plan)
  for (const [refused, reason] of Object.entries(REFUSED)) {
    const count = ({ findings }: HouseLayout) => findings.filter(({ kind }) => kind === refused).length
    if (count(after) > count(before)) refuse(reason)
  }
  const built = model.attempt(() => buildHouseOnSite(model, plan, { replace: id }))
  run.losses.push(...built.losses)
  run.noteOnSite(...siteNotes(built))
  if (!use) return run.note(areaForRooms(habitableArea(after)))
  const windowsIn = ({ levels }: HouseLayout) =>
    levels[meant.level]!.openings.filter(
      ({ kind, rooms }) => kind === 'window' && program.levels[meant.level]!.rooms[rooms[0]!] === room,
    ).map(({ center, width, height }) => `${center} ${width} ${height}`)
  const were = windowsIn(before)
  if (were.length > 0 && were.join() !== windowsIn(after).join()) run.note(tAiExec('windowsOfUse'))
}
