/**
 * A house that is planned again for one wish ("one more bathroom") loses no other room to it: its area grows until
 * all have their place.
 */

import { resolveHouseBrief } from '../../arch/house/brief/resolveHouseBrief'
import { BATHING_USAGES } from '../../arch/house/catalogue/usages'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { isBathroom, isOfSuite, roomsOf } from '../../arch/house/program/planRooms'
import type { HouseBrief, HouseProgram } from '../../arch/house/records'
import type { HouseAction } from './brief'

/** Square metres. */
const STEP = 5
const MOST_STEPS = 10

const KINDS = [
  { usages: new Set(['bedroom']), wish: 'bedrooms' },
  { usages: BATHING_USAGES, wish: 'bathrooms' },
  { usages: new Set(['office']), wish: 'office' },
  { usages: new Set(['laundry']), wish: 'laundry' },
] as const satisfies readonly { usages: ReadonlySet<string>; wish: keyof HouseBrief }[]

/** With the least area, from that of the brief on; as it was where none is enough. `action`: what else it is to have. */
export function withRoomsOf(
  before: HouseProgram,
  brief: HouseBrief,
  plan: (brief: HouseBrief) => HouseProgram,
  action: Pick<HouseAction, 'larger' | 'bedroomBelow' | 'bathroomBelow'> = {},
): HouseBrief {
  const { area } = resolveHouseBrief(brief)
  const hadOffice = countRooms(before, new Set(['office'])) > 0 && brief.office === undefined
  const diningRooms = countRooms(before, DINING)
  let least: { brief: HouseBrief; step: number } | undefined // with all but the dining room
  for (let step = 0; step < MOST_STEPS && step <= (least?.step ?? MOST_STEPS) + FOR_DINING; step++) {
    const wider = step > 0 ? { ...brief, area: area + step * STEP } : brief
    const choices = hadOffice ? [wider, { ...wider, office: true }] : [wider] // which filled a gap before
    for (const one of choices) {
      const planned = plan(one)
      const isEnough = hasLarger(planned, action.larger) && hasBelow(planned, action)
      if (!isEnough || !keepsRooms(planned, before, brief)) continue
      if (countRooms(planned, DINING) >= diningRooms) return one
      least ??= { brief: one, step }
    }
  }
  return least?.brief ?? brief
}

const DINING = new Set(['dining'])
const FOR_DINING = 4 // steps: the house doesn't grow by more for it

/** Its floor, between the walls. */
export const hasLarger = (plan: HouseProgram, larger: HouseAction['larger']) =>
  !larger?.room ||
  layoutHouse(plan).levels.some(({ rooms }) =>
    rooms.some(({ usage, area }) => usage === larger.room && area >= (larger.area ?? 0)),
  )

const hasBelow = (
  { levels }: HouseProgram,
  { bedroomBelow, bathroomBelow }: Pick<HouseAction, 'bedroomBelow' | 'bathroomBelow'>,
) => {
  const below = levels[0]!.rooms
  return (
    (!bedroomBelow || below.some(({ usage }) => usage === 'bedroom')) &&
    (!bathroomBelow || below.some(isBathroom))
  )
}

const keepsRooms = (plan: HouseProgram, before: HouseProgram, brief: HouseBrief) =>
  (brief.suite !== true || roomsOf(plan).some(isOfSuite)) &&
  plan.levels.length >= (brief.levels ?? 1) && // a small one has no room for stairs
  KINDS.every(({ usages, wish }) => {
    const wished = brief[wish]
    const wanted = typeof wished === 'number' ? wished : wished === false ? 0 : countRooms(before, usages)
    return countRooms(plan, usages) >= wanted
  })

const countRooms = (plan: HouseProgram, usages: ReadonlySet<string>) =>
  roomsOf(plan).filter(({ usage }) => usages.has(usage)).length
