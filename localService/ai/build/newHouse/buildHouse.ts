/** Sends the brief of a house, and says what will stand. */
import type { Action } from '../actions'
import type { Draft } from '../draft'
import type { Services } from '../house/services'
import { announce, asPlanned } from './asPlanned'
import { facadePaint, withoutMissing } from './newFacade'
import type { NewHouse } from './newHouse'

export function buildHouse(
  draft: Draft,
  { brief: asked, count, apart, before, stands }: NewHouse,
  mep: Services | null,
) {
  // Null leaves mep out of the action, an empty object becomes true, and a filled one gets
  // electric and water unless it sets them itself.
  const services = mep && (Object.keys(mep).length > 0 ? { electric: true, water: true, ...mep } : true)
  const brief = withoutMissing(draft, asked)
  const planned = asPlanned({ ...brief, ...apart })
  // What is peeled off here and on the next line stays out of the brief; most of it returns below
  // under keys of its own.
  const { pitch, mirrored, bedroomBelow, bathroomBelow, ...inside } = planned
  const { poolInCorner, terraceInCorner, terraceSize, isBlack: _, ...drawn } = inside
  const { area, ...free } = drawn
  // With a house before it and no size asked for, a planned area of 120 moves from the brief into
  // keeps; otherwise it stays in the brief.
  const keeps = before && { ...before.stands, ...(area && !before.isSized && { area }) }
  const house: Action = {
    type: 'house',
    brief: before && !before.isSized ? free : drawn,
    ...(brief.sides && { sides: brief.sides }), // the application tells which ones it has
    ...(mirrored && { mirrored }),
    ...(bedroomBelow && { bedroomBelow }),
    ...(bedroomBelow && asked.office && { officeAbove: true }),
    ...(bathroomBelow && { bathroomBelow }),
    ...(terraceInCorner ? { terrace: 'corner' } : terraceSize && { terrace: terraceSize }),
    ...(poolInCorner && { pool: 'corner' }),
    ...(pitch && { roof: { style: brief.roof, pitch } }),
    ...(services && { mep: services }),
    ...(keeps && { keeps }),
    ...(stands && { stands }),
  }
  // The drawn values are spread last, so they win over those kept.
  const wishes = announce(draft, brief, { ...keeps, ...drawn })
  // The same action is repeated count times, and the paint follows once, after all the houses.
  draft.build(
    [...Array<Action>(count).fill(house), ...facadePaint(brief)],
    count > 1 ? `${count} × ${wishes}` : wishes,
  )
}
