/** Runs the garden actions of the architect. The only module that knows all of them. */
import type { AiAction } from '../../../../shared/tavelin-api'
import { barredDoorNote, findBarredDoors, readReachedDoors } from '../barredDoors'
import { type GardenActionType, isGardenActionType, readGardenChoice } from '../fields'
import { openLastWays } from '../openLines'
import type { GardenActionContext, GardenHandler } from '../records'
import { analyzeGardenSite } from '../site'
import { YARDS, yardOf } from '../yard'
import { runBedAction } from './beds'
import { runFenceAction, runHedgeAction } from './boundary'
import { runLawnAction, runPathAction } from './paths'
import { runPlantAction } from './plants'
import { runPoolAction } from './pools'
import { runTerraceAction } from './terraces'
import { composeGarden } from './wholeGarden'

const HANDLERS: Record<GardenActionType, GardenHandler> = {
  garden: composeGarden,
  plant: runPlantAction,
  hedge: runHedgeAction,
  lawn: runLawnAction,
  path: runPathAction,
  fence: runFenceAction,
  bed: runBedAction,
  pool: runPoolAction,
  terrace: runTerraceAction,
}

/** Things that the user may put anywhere, and that no path leads through. */
const BARRING: ReadonlySet<GardenActionType> = new Set(['garden', 'pool', 'terrace'])

/** Each action sees what those before it built. Throws a sentence for the user when it is impossible. */
export function runGardenAction(context: GardenActionContext, action: AiAction): void {
  if (!isGardenActionType(action.type)) return
  const targets = typeof action.target === 'string' ? context.resolve(action.target) : []
  const site = analyzeGardenSite(context.model, targets)
  const yard = readGardenChoice(action.yard, YARDS)
  const reached = BARRING.has(action.type) ? readReachedDoors(context.model) : []
  HANDLERS[action.type](context, yard ? yardOf(site, yard) : site, action)
  const isLaidOut = action.type === 'garden'
  const barred = findBarredDoors(context.model, reached, { isLaidOut })
  const isOpened = isLaidOut && openLastWays(context.model, barred)
  const left = isOpened ? findBarredDoors(context.model, barred, { isLaidOut }) : barred
  context.notes.push(...left.map((door) => `${barredDoorNote(context.model, door)}.`))
}
