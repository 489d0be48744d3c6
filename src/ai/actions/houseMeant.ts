/** The house that an action is about: the first that it names; without a name the one just built, else the newest. */
import { houseInstancesIn, isHouseInstance } from '../../arch/house/readHouse'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { ActionRun } from './run'

export function houseMeant(run: ActionRun, target: string | undefined): string {
  const { model, lastHouse } = run
  const named = run.resolveToChange(target)
  const newest = () => [lastHouse, houseInstancesIn(model).at(-1)].find((id) => id && model.hasInstance(id))
  const house =
    named.find((id) => isHouseInstance(model, id)) ?? (target === undefined ? newest() : undefined)
  if (!house) throw new Error(tAiExec('errHouse'))
  return house
}
