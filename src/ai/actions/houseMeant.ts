/** The house that an action is about. */
import { isGardenActionType } from '../../../shared/actions/garden'
import type { WandTarget } from '../../arch/edits/wandTarget'
import { houseInstancesIn, isHouseInstance, readHouseProgram } from '../../arch/house/readHouse'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { Model } from '../../model/document/model'
import { isGarage } from '../../site/garden/siteQueries'
import type { ActionRun } from './run'
import type { AiAction } from './types'

/** Where it is the only one, and no garage. */
export function houseAmong(model: Model, ids: readonly string[]): string | null {
  const houses = new Set(ids.filter((id) => isHouseInstance(model, id)))
  const [house = null] = houses
  const program = house && readHouseProgram(model, house)
  return houses.size > 1 || (program && isGarage({ house: { program } })) ? null : house
}

/** The first that was named, else the one that is meant, else the newest. */
export const findHouseForMep = (model: Model, named: readonly string[], meant: string | null) =>
  [...named, meant ?? ''].find((id) => isHouseInstance(model, id)) ?? houseInstancesIn(model).at(-1) ?? null

/** "A terrace behind the guest house, with a table": what comes next is for that one, too. */
export const houseNamed = ({ model, resolve, house }: ActionRun, { type, target, near }: AiAction) =>
  PLACING.has(type) || isGardenActionType(type)
    ? (houseAmong(model, [...resolve(target), ...resolve(near)]) ?? house)
    : house
const PLACING = new Set(['object', 'fixture'])

/** The picked element, where a reference names it and it is a part of a house, or a wall: only that is to change. */
export function partPicked({ resolve, target, targetId }: ActionRun, reference: unknown): WandTarget | null {
  const isNamed = target !== null && targetId !== null && resolve(reference).includes(targetId)
  return isNamed && WITH_PARTS.has(target.kind) ? target : null
}
const WITH_PARTS: ReadonlySet<WandTarget['kind']> = new Set(['wall', 'opening', 'room', 'roof'])

/** A name that means none is a mistake: another house was not meant. What only a house has is asked of the whole one. */
export function houseMeant(run: ActionRun, target: string | undefined): string {
  const named = run.resolveToChange(target).map((id) => run.pathTo(id)[0]!)
  const isNamed = target === undefined || named.some((id) => isHouseInstance(run.model, id))
  const house = isNamed ? findHouseForMep(run.model, named, run.house) : null
  if (house === null) throw new Error(tAiExec('errHouse'))
  return run.resolveToChange(house)[0]!
}
