import { rectArea } from '../../../geometry/plan/rects'
import type { RoomUsage } from '../catalogue/usages'
import { isBathroom, isOfSuite, roomsOf } from '../program/planRooms'
import type { HouseBrief, HouseProgram } from '../records'

/** What stands of a house, as a brief for the planner: also what nobody asked for. A change to it leaves the rest. */
export function briefOfProgram(program: HouseProgram): HouseBrief {
  const { levels, roof, extras, design } = program
  const rooms = roomsOf(program)
  const has = (wanted: RoomUsage) => rooms.some(({ usage }) => usage === wanted)
  const hasGarage = has('garage')
  return {
    ...(design && { look: design.look, glazing: design.glazing }),
    levels: levels.length,
    bedrooms: rooms.filter(({ usage }) => usage === 'bedroom').length,
    bathrooms: rooms.filter(isBathroom).length,
    suite: rooms.some(isOfSuite),
    laundry: has('laundry'),
    garage: hasGarage,
    ...(hasGarage && design && { garageCars: design.garageCars }),
    carport: extras.carport !== undefined,
    terrace: extras.terrace !== undefined,
    ...(extras.terrace && { terraceArea: Math.round(rectArea(extras.terrace)) }),
    pool: extras.pool !== undefined,
    roof: roof.style,
  }
}
