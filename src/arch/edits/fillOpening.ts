import { deleteInstance } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { wallInfo } from '../walls/wallInfo'
import { listOpeningLeaves, sharesPlace } from '../walls/wallOpenings'
import { closeHole } from './closeHole'
import { trimFilledOpening } from './openingTrim'
import type { OpeningRect } from './wandTarget'

/**
 * Makes the wall solid again where an opening was, with the layers on both its sides. False, with nothing
 * changed, where the wall was edited by hand so that the opening has no reveals any more.
 */
export function fillOpening(model: Model, wallId: string, rect: OpeningRect): boolean {
  const wall = wallInfo(model, wallId)
  const definition = wall && model.def(model.instance(wallId).definitionId)
  if (!definition || !closeHole(definition.mesh, rect)) return false
  for (const { definitionId, transform } of definition.instances.values()) {
    const type = definitionTypeOf(model, definitionId)
    if (type !== 'lining' && type !== 'cladding') continue
    const along = transform[12]
    closeHole(model.def(definitionId).mesh, { ...rect, x0: rect.x0 - along, x1: rect.x1 - along })
  }
  for (const leaf of listOpeningLeaves(model, wallId))
    if (sharesPlace(leaf, rect)) deleteInstance(model, leaf.id)
  trimFilledOpening(model, wallId, rect)
  return true
}
