/**
 * Carries out an answer of the virtual architect: the only road by which the service changes a model.
 *
 * The whole list is one undo step. An action that fails is told, and the others go on. But where things were to give
 * way to others, and none of these could be built, everything stays as it was.
 */
import { type ActionType, isActionType } from '../../../shared/actions/table'
import { type Fields, isRecord } from '../../../shared/isRecord'
import { allOrNothing, rehearse } from '../../arch/edits/allOrNothing'
import { houseInstancesIn, isHouseInstance } from '../../arch/house/readHouse'
import type { Loss } from '../../arch/rebuild/carryOver'
import { isUntouched } from '../../arch/rebuild/handWork'
import { instanceDisplayName } from '../../arch/walls/wallInfo'
import { frameBuilt, isBoundsInView } from '../../editor/commands/framing'
import type { EditorController } from '../../editor/EditorController'
import { selectInstances } from '../../editor/selection'
import { localizeName } from '../../i18n/names/localizeName'
import { tAiExec } from '../../i18n/texts/aiExec'
import { pointsBounds } from '../../model/faces/queries'
import { runGardenAction } from '../../site/garden/actions/run'
import { isGardenActionType } from '../../site/garden/fields'
import { objectBounds } from '../objectBounds'
import { ARRANGE_HANDLERS } from './arrange'
import { companyFor } from './asked/company'
import { keepClear } from './asked/keepClear'
import { keepPlaces } from './asked/keepPlaces'
import { runMoveAction } from './asked/moveThere'
import { readAsked } from './asked/readAsked'
import { readView, showView } from './camera'
import { runGarageAction } from './garage'
import { runExtrasAction, runHouseAction } from './house'
import { nearNote, sideNote } from './keptSide'
import { insteadOfLines } from './lineSides'
import { runObjectAction } from './objects'
import { paintGates, paintObject } from './paint'
import { readAction } from './readAction'
import { runResizeAction } from './resize'
import { runRoofAction } from './roof'
import { type ActionHandlers, ActionRun } from './run'
import { SERVICE_HANDLERS } from './services'
import { SOLID_HANDLERS } from './solids'
import { SURFACE_HANDLERS } from './surfaces'
import {
  type ActionList,
  type AiAction,
  type ExecutionOptions,
  type ExecutionReport,
  emptyExecutionReport,
  MAX_ACTIONS,
} from './types'

const HANDLERS: ActionHandlers = {
  ...SOLID_HANDLERS,
  ...ARRANGE_HANDLERS,
  move: runMoveAction,
  ...SURFACE_HANDLERS,
  ...SERVICE_HANDLERS,
  house: runHouseAction,
  extras: runExtrasAction,
  garage: runGarageAction,
  resize: runResizeAction,
  houseRoof: runRoofAction,
  object: runObjectAction,
  camera: readView,
  garden: buildGarden,
  plant: buildGarden,
  hedge: buildGarden,
  lawn: buildGarden,
  path: buildGarden,
  fence: buildGarden,
  bed: buildGarden,
  pool: buildGarden,
  terrace: buildGarden,
}

/** Wide enough for a car, through what runs in front of a plot where no house stands yet. */
const WAY_IN = 3

/** "A white fence": what is new gets the colour that the action names. */
function buildGarden(
  run: ActionRun,
  asked: AiAction & { colour?: string | undefined; gateColour?: string | undefined },
) {
  const action: AiAction = { wayIn: WAY_IN, ...insteadOfLines(run, asked) }
  const { instances } = run.model.root
  const before = new Set(instances.keys())
  runGardenAction(run, action)
  const built = [...instances.keys()].filter((id) => !before.has(id))
  const isChecked = readAsked(action.asked).length > 0 // all that was asked of its place, once all is built
  if (action.side !== undefined && !isChecked) run.note(sideNote(run.model, action, built))
  if (!isChecked) run.note(nearNote(run, action, built))
  const { colour, gateColour } = asked
  if (colour) for (const id of built) paintObject(run.model, id, colour)
  if (gateColour) for (const id of built) paintGates(run.model, id, gateColour)
}

/** Beside those of the garden: what they answer is for the user. */
const TELLING_WHY = new Set(['resize', 'garage', 'opening', 'extras'])

const REMOVING = new Set(['delete', 'extras'])
const REBUILDING = new Set(['house', 'extras', 'houseRoof'])
/** With those of the garden, what may come in the place of something that the same answer deletes. */
const BUILDING = new Set([...Object.keys(SOLID_HANDLERS), 'house', 'garage', 'object', 'opening'])

/** They may bring a thing into its neighbour. */
const RESHAPING = new Set(['rotate', 'scale'])

/** They show something, or tell themselves what they leave. */
const MAY_CHANGE_NOTHING = new Set(['camera', 'select', ...REMOVING])

const LONGEST_TYPE = 40 // in what is told of an unknown one

export function executeActions(
  editor: EditorController,
  actions: ActionList,
  undoLabel: string,
  options: ExecutionOptions = {},
): ExecutionReport {
  const run = new ActionRun(editor, options)
  const { report } = run
  let isRolledBack = false
  editor.model.transact(undoLabel, () => {
    const isKept = allOrNothing(editor.model, () => {
      for (const [i, action] of actions.slice(0, MAX_ACTIONS).entries()) {
        run.next = actions[i + 1]
        if (action?.type === 'path') keepPlaces(run, run.placed.splice(0)) // it leads to where they stay
        carryOut(run, action)
      }
      isRolledBack = options.isTrial === true && report.results.some(({ done }) => !done)
      return !isRolledBack && (run.blockedDeletions > 0 || !isOnlyRemoving(report))
    })
    if (isKept) keepPlaces(run, run.placed)
    else if (!isRolledBack) tellNothingReplaced(run)
  })
  if (run.blockedDeletions > 0) run.note(tAiExec('blocked', { count: run.blockedDeletions }))
  if (isRolledBack) {
    const { errors, notes, results } = report
    return { ...emptyExecutionReport(), errors, notes, results, isRolledBack }
  }
  editor.exitContext(editor.contextPath.length)
  showResult(run)
  return report
}

/** Something was to come in the place of what went, and none of it could be built. */
function isOnlyRemoving({ results }: ExecutionReport): boolean {
  const building = results.filter(({ action }) => BUILDING.has(action) || isGardenActionType(action))
  const isRemoving = results.some(({ action }) => REMOVING.has(action))
  return isRemoving && building.length > 0 && !building.some(({ done }) => done)
}

function tellNothingReplaced({ report, note }: ActionRun) {
  const told = tAiExec('nothingReplaced')
  note(told)
  for (const result of report.results.filter(({ done }) => done)) {
    Object.assign(result, { done: false, note: told })
    report.errors.push(`delete : ${told}`)
  }
  report.applied = 0
}

/** What the user would lose where the answer replaces a house. Tried out, and taken back. */
export function lossesOfActions(
  editor: EditorController,
  actions: ActionList,
  options: ExecutionOptions = {},
): Loss[] {
  if (!actions.some((action) => REBUILDING.has(action?.type))) return []
  const run = new ActionRun(editor, options)
  return rehearse(editor.model, () => {
    for (const [i, action] of actions.slice(0, MAX_ACTIONS).entries()) {
      run.next = actions[i + 1]
      const { handWork } = run.freedPlace ?? {}
      const isReplacing = action?.type === 'house' && handWork && !isUntouched(handWork)
      if (REMOVING.has(action?.type) || action?.type === 'houseRoof' || isReplacing)
        carryOut(run, { ...action, mep: false })
    }
    return run.losses
  })
}

function carryOut(run: ActionRun, entry: unknown): void {
  const given = isRecord(entry) ? entry : {}
  const { type: named } = given
  const type = typeof named === 'string' ? named.slice(0, LONGEST_TYPE) : '?'
  const { notes, told, blockedDeletions } = run
  const notesBefore = notes.length
  told.clear()
  const isDone = attempt(run, type, () => {
    if (!isActionType(named)) throw new Error(tAiExec('errAction', { type }))
    return carryOutAs(run, named, given)
  })
  const kept = run.blockedDeletions - blockedDeletions
  if (kept > 0) run.tell(tAiExec('blocked', { count: kept }))
  const note = [...new Set([...told, ...notes.slice(notesBefore)])].join(' ')
  run.report.results.push({ action: type, done: isDone && kept === 0, note })
}

function attempt(run: ActionRun, type: string, work: () => boolean): boolean {
  try {
    return work()
  } catch (failure) {
    const reason = failure instanceof Error ? failure.message : tAiExec('error')
    run.report.errors.push(`${type} : ${reason}`)
    run.tell(asSentence(reason))
    if (isGardenActionType(type) || TELLING_WHY.has(type) || /\.$/.test(reason)) run.note(asSentence(reason))
    return false
  }
}

function carryOutAs<Type extends ActionType>(run: ActionRun, type: Type, given: Fields): boolean {
  const action = readAction(run, type, given)
  const work = () => HANDLERS[type](run, action)
  const isChanged = run.model.changes(() =>
    placing(run, action, () =>
      RESHAPING.has(type) ? run.model.attempt(() => keepClear(run, run.resolve(given.target), work)) : work(),
    ),
  )
  const isDone = isChanged || MAY_CHANGE_NOTHING.has(type)
  if (isDone) run.report.applied++
  else tellSoAlready(run, action)
  return isDone
}

/** Of a house some part is meant, which other actions may have changed: it is told only where nothing was done at all. */
function tellSoAlready(run: ActionRun, { target, type }: Record<string, unknown>) {
  const [id] = run.resolve(target)
  const isThing = id !== undefined && !isHouseInstance(run.model, id)
  const what = isThing && localizeName(instanceDisplayName(run.model, id))
  const told = what ? tAiExec('soAlready', { what }) : tAiExec('errMatching')
  run.report.errors.push(`${type} : ${told}`)
  run.tell(told)
  if (what) run.note(told)
}

/** Remembers what the action makes, and what it moves to a place that was asked for. */
function placing(run: ActionRun, action: Record<string, unknown>, work: () => void) {
  const asked = readAsked(action.asked)
  const isNew = action.type === 'object' || action.type === 'plant'
  const { instances } = run.model.root
  const before = new Set(instances.keys())
  work()
  if (asked.length === 0 && !isNew) return
  const made = [...instances.keys()].filter((id) => !before.has(id))
  const ids = made.length > 0 ? made : run.resolve(action.target)
  run.placed.push({ asked, ids, isNew, company: companyFor(action, asked) })
}

const asSentence = (text: string) =>
  text.charAt(0).toUpperCase() + text.slice(1) + (/[.!?…]$/.test(text) ? '' : '.')

/**
 * Selects what was made, or what the answer names, and brings it into view. Without either, what was changed: the
 * next request may go on about it. A house keeps its new colours in sight.
 */
function showResult({ editor, model, report, selected, changed, view, rememberedAtRoot }: ActionRun) {
  if (report.applied === 0) return // "it" stays what it was
  const isOnlyShown = report.created + changed.size + selected.length === 0
  if (view !== null && isOnlyShown) return showView(editor, view) // "it" stays what it was
  const made = rememberedAtRoot()
  const atRoot = (ids: Iterable<string>) => [...ids].filter((id) => model.root.instances.has(id))
  const things = atRoot(changed).filter((id) => !houseInstancesIn(model).includes(id))
  selectInstances(editor, [atRoot(selected), made, things].find((ids) => ids.length > 0) ?? [])
  if (view !== null) return showView(editor, view)
  if (report.created === 0) return
  const bounds = pointsBounds(made.flatMap((id) => Object.values(objectBounds(model, [id]) ?? {})))
  if (bounds && !isBoundsInView(editor, bounds)) frameBuilt(editor)
}
