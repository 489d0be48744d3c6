/** The place that an action names by a thing, a side of it, and whether on or under it, as one that is kept and checked. */
import type { GardenSide } from '../../../../shared/actions/garden'
import type { AskedPlace, PlaceRelation } from '../../../../shared/askedPlace'
import { houseInstancesIn } from '../../../arch/house/readHouse'
import { definitionTypeOf, readPartMetaOf } from '../../../model/document/partMeta'
import type { ActionRun } from '../run'

interface Words {
  near?: string | undefined
  side?: GardenSide | undefined
  on?: boolean | undefined
}

const COVERS = new Set<unknown>(['parasol', 'pergola'])
const ROOFS = new Set<unknown>([...COVERS, 'carport'])

export function placeBy(
  { model, resolve }: ActionRun,
  { near, side, on }: Words,
  { kind, what }: { kind: unknown; what: string },
): AskedPlace {
  const isAtEdge = near === 'boundary' || (near === undefined && houseInstancesIn(model).length === 0)
  const others = resolve(near).map((id) => model.instance(id).definitionId)
  const isByThing = others.some((id) => definitionTypeOf(model, id) === 'free-object')
  const isUnder = others.some(
    (id) => definitionTypeOf(model, id) === 'garden-plant' || ROOFS.has(readPartMetaOf(model, id)?.kind),
  )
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
