import type { HouseBrief, HouseProgram } from '../../arch/house/records'
import { rectArea } from '../../geometry/plan/rects'

/** What stands of a house, as a brief for the planner: also what nobody asked for. A change to it leaves the rest. */
export function briefOfProgram({ levels, roof, extras, design }: HouseProgram): HouseBrief {
  const rooms = levels.flatMap((level) => level.rooms)
  const count = (...usages: string[]) => rooms.filter(({ usage }) => usages.includes(usage)).length
  const hasGarage = count('garage') > 0
  return {
    ...(design && { look: design.look, glazing: design.glazing }),
    levels: levels.length,
    bedrooms: count('bedroom'),
    bathrooms: count('bathroom', 'shower'),
    suite: rooms.some(({ usage, via }) => usage === 'shower' && via !== undefined),
    laundry: count('laundry') > 0,
    garage: hasGarage,
    ...(hasGarage && design && { garageCars: design.garageCars }),
    carport: extras.carport !== undefined,
    terrace: extras.terrace !== undefined,
    ...(extras.terrace && { terraceArea: Math.round(rectArea(extras.terrace)) }),
    pool: extras.pool !== undefined,
    roof: roof.style,
  }
}
