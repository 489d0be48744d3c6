/** The place that an action names by a thing, a side of it, and whether on or under it, as one that is kept and checked. */
import type { ActionOf } from '../../../../shared/actions/table'
import type { AskedPlace, PlaceRelation } from '../../../../shared/askedPlace'
import { houseInstancesIn } from '../../../arch/house/readHouse'
import type { ActionRun } from '../run'
import { COVERS, kindOf, ROOFS, typeOf } from './kinds'

export function placeBy(
  run: ActionRun,
  { near, side, on }: Pick<ActionOf<'object'>, 'near' | 'side' | 'on'>,
  { kind, what }: { kind: unknown; what: string },
): AskedPlace {
  const isAtEdge = near === 'boundary' || (near === undefined && houseInstancesIn(run.model).length === 0)
  const others = run.resolve(near)
  const isByThing = others.some((id) => typeOf(run, id) === 'free-object')
  const isUnder = others.some((id) => typeOf(run, id) === 'garden-plant' || ROOFS.has(kindOf(run, id)))
  const relation = (): PlaceRelation => {
    if (isAtEdge) return 'edge'
    if (side === 'around') return 'around'
    if (COVERS.has(kind) && isByThing) return 'over'
    if (on) return isUnder ? 'under' : side ? 'half' : 'on'
    return side ? 'beyond' : 'near'
  }
  return {
    relation: relation(),
    of: near === undefined || isAtEdge ? [] : [near],
    ...(side && side !== 'around' && { side }),
    what,
    where: '',
  }
}
