/** The house that an action is about. */
import { houseInstancesIn, isHouseInstance } from '../../arch/house/readHouse'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { Model } from '../../model/document/model'
import type { ActionRun } from './run'

/** The first that was named, else the one just built, else the newest. */
export function findHouseForMep(
  model: Model,
  named: readonly string[],
  lastHouse: string | null,
): string | null {
  const built = lastHouse === null ? [] : [lastHouse]
  return (
    [...named, ...built].find((id) => isHouseInstance(model, id)) ?? houseInstancesIn(model).at(-1) ?? null
  )
}

/** A name that means none is a mistake: another house was not meant. */
export function houseMeant(run: ActionRun, target: string | undefined): string {
  const named = run.resolveToChange(target)
  const isNamed = target === undefined || named.some((id) => isHouseInstance(run.model, id))
  const house = isNamed ? findHouseForMep(run.model, named, run.lastHouse) : null
  if (house === null) throw new Error(tAiExec('errHouse'))
  return run.resolveToChange(house)[0]!
}
