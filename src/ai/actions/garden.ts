/** The actions on gardens, as an answer of the architect has them: with colours, and a word on what came out otherwise. */
import { runGardenAction } from '../../site/garden/actions/run'
import type { GardenAction, GardenActionOf } from '../../site/garden/records'
import { readAsked } from './asked/readAsked'
import { nearNote, sideNote } from './keptSide'
import { insteadOfLines } from './lineSides'
import { paintGates, paintObject } from './paint'
import type { ActionRun } from './run'

/** "A white fence": what is new gets the colour that the action names. Gives what was built. */
export function buildGarden(run: ActionRun, action: GardenAction): string[] {
  const { instances } = run.model.root
  const before = new Set(instances.keys())
  runGardenAction(run, action)
  const built = [...instances.keys()].filter((id) => !before.has(id))
  if (readAsked(action.asked).length === 0) {
    run.note(sideNote(run.model, action, built)) // else all that was asked of its place is checked, once all is built
    run.note(nearNote(run, action, built))
  }
  if (action.colour) for (const id of built) paintObject(run.model, id, action.colour)
  return built
}

/** Wide enough for a car, through what runs in front of a plot where no house stands yet. */
const WAY_IN = 3

export function buildLine(run: ActionRun, action: GardenActionOf<'hedge'> | GardenActionOf<'fence'>) {
  const built = buildGarden(run, { wayIn: WAY_IN, ...insteadOfLines(run, action) })
  const gateColour = action.type === 'fence' && action.gateColour
  if (gateColour) for (const id of built) paintGates(run.model, id, gateColour)
}
