/**
 * What was asked for and the finished plan hasn't. The planner tells what it gives up for lack of space; some
 * wishes it never takes up, such as a pantry where there is no garage.
 */

import { planHouse } from '../../arch/house/planner/planHouse'
import type { HouseBrief, HouseProgram, HouseShape, ProgramRoom } from '../../arch/house/records'
import { tArchHouse } from '../../arch/houseTexts'
import { tAiExec } from '../../i18n/texts/aiExec'
import { asFootprint, footprintOf } from './footprint'

/** The planner's own sentences: those that it has said already are not said twice. */
const ROOMS = [
  { wish: 'suite', note: 'noteNoSuite', isIt: ({ usage, via }) => usage === 'shower' && via !== undefined },
  { wish: 'office', note: 'noteNoOffice', isIt: ({ usage }) => usage === 'office' },
  { wish: 'laundry', note: 'noteNoLaundry', isIt: ({ usage }) => usage === 'laundry' },
  { wish: 'cellar', note: 'noteNoPantry', isIt: ({ name }) => name === 'Cellier' },
] as const satisfies readonly {
  wish: keyof HouseBrief
  note: Parameters<typeof tArchHouse>[0]
  isIt: (room: ProgramRoom) => boolean
}[]

/** With the shape that it has on the ground, where one was asked for. */
export function unkeptWishes(brief: HouseBrief, program: HouseProgram): string[] {
  const rooms = program.levels.flatMap((level) => level.rooms)
  const missing = ROOMS.filter(({ wish, isIt }) => brief[wish] === true && !rooms.some(isIt))
  const notes = missing.map(({ note }) => tArchHouse(note))
  const count = rooms.filter(({ usage }) => usage === 'bathroom' || usage === 'shower').length
  const { bathrooms: asked = 0, shape } = brief
  if (count < asked) notes.push(tArchHouse('noteFewerBathrooms', { count, asked }))
  const area = areaForBedrooms(brief, program)
  if (area) notes.push(tAiExec('areaForBedrooms', { count: brief.bedrooms!, area }))
  if (shape) notes.push(shapeNote(shape, program))
  return notes
}

const countBedrooms = ({ levels }: HouseProgram) =>
  levels.flatMap(({ rooms }) => rooms).filter(({ usage }) => usage === 'bedroom').length

/** The next larger one in which all bedrooms fit that were asked for. */
function areaForBedrooms(brief: HouseBrief, program: HouseProgram): number | undefined {
  const { area, bedrooms = 0 } = brief
  if (!area || countBedrooms(program) >= bedrooms) return undefined
  const larger = Array.from({ length: MOST_STEPS }, (_, k) => (Math.floor(area / STEP) + k + 1) * STEP)
  return larger.find((area) => countBedrooms(planHouse({ ...brief, area })) >= bedrooms)
}

/** In square metres. */
const STEP = 5
const MOST_STEPS = 30

function shapeNote(asked: HouseShape, program: HouseProgram): string {
  const [built, wanted] = [footprintOf(program, asked), asFootprint(asked)]
  return tAiExec(built === wanted ? 'groundShape' : 'groundOtherShape', {
    shape: tAiExec(`shape.${built}`),
    wanted: tAiExec(`shape.${wanted}`),
  })
}
