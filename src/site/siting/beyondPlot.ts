/** What the user reads first of a house that reaches beyond its plot, and how the same house would fit. */
import { briefOfProgram } from '../../arch/house/brief/briefOfProgram'
import { habitableArea } from '../../arch/house/layout/habitableArea'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { planHouse } from '../../arch/house/planner/planHouse'
import { readHouseProgram } from '../../arch/house/readHouse'
import type { HouseBrief } from '../../arch/house/records'
import type { Model } from '../../model/document/model'
import type { SeatResult } from '../terrain/seating'
import { beyondPlotWarning } from '../terrain/seatText'
import { tAiSite } from '../texts'
import { siteHouseProgram } from './siteHouse'

export function beyondPlotNote(model: Model, houseId: string, seat: SeatResult): string {
  const program = readHouseProgram(model, houseId)!
  const brief = { ...briefOfProgram(program), area: habitableArea(layoutHouse(program)) }
  const fits = (wishes: HouseBrief) => {
    const { places = [] } = siteHouseProgram(model, planHouse(wishes), { exclude: [houseId] })
    const [best] = places
    return best?.isOnPlot === true && best.beyond === 0
  }
  const isSmaller = brief.garage && fits({ ...brief, garage: false })
  const isHigher = brief.levels === 1 && fits({ ...brief, levels: 2 })
  const instead = isSmaller ? (isHigher ? 'fitsEither' : 'fitsWithoutGarage') : isHigher ? 'fitsHigher' : null
  const warning = beyondPlotWarning(seat)
  return instead ? `${warning} ${tAiSite(instead)}` : warning
}
