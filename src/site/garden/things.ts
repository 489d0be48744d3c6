/** What lies and stands around houses, and who gives way to one that is built or brought here. */
import type { Model } from '../../model/document/model'
import { type PartMeta, readPartMetaOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import type { Instance } from '../../model/document/records'
import type { PlanRing } from '../scene/records'
import { planRect, rectCornersWorld } from '../scene/worldPoints'
import { readGardenRecord } from './elements'
import type { GardenRecord } from './records'

/** Ready-made, or brought from the gallery. */
export interface ObjectRecord {
  type: 'object' | 'car' | 'from gallery'
  outline: PlanRing
}

export interface Thing<Record = GardenRecord | ObjectRecord> {
  instance: Instance
  record: Record
}

/** Lines open and paths are laid anew by themselves; all else moves from what is named. */
export type GivesWay =
  | 'never'
  | 'by itself'
  | 'to rooms' // and water
  | 'to all but terraces'
  | 'to the house'
  | 'to the house and its ways'

export const GIVES_WAY: { readonly [Type in Thing['record']['type']]: GivesWay } = {
  'garden-lawn': 'never',
  'garden-plant': 'to the house and its ways',
  'garden-hedge': 'by itself',
  'garden-fence': 'by itself',
  'garden-path': 'by itself',
  'garden-bed': 'to the house and its ways',
  'garden-pool': 'to the house',
  'garden-terrace': 'to the house',
  object: 'to all but terraces',
  car: 'to rooms',
  'from gallery': 'to all but terraces',
}

/** Those that are shown. What was drawn by hand may belong to a house. */
export const thingsIn = (model: Model): Thing[] =>
  [...model.root.instances.values()].flatMap((instance) => {
    const record = instance.hidden ? null : (readGardenRecord(model, instance) ?? readObject(model, instance))
    return record ? [{ instance, record }] : []
  })

function readObject(model: Model, { definitionId, transform }: Instance): ObjectRecord | null {
  const { type, kind, opening }: Partial<PartMeta> = readPartMetaOf(model, definitionId) ?? {}
  const isReadyMade = type === 'free-object' && opening === undefined // windows stand in a wall
  if (!isReadyMade && !model.def(definitionId).meta.workshopId) return null
  const bounds = definitionBounds(model, definitionId)
  const what = isReadyMade ? (kind === 'car' ? 'car' : 'object') : 'from gallery'
  return bounds && { type: what, outline: rectCornersWorld(transform, planRect(bounds)) }
}
