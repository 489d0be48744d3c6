/** Ready-made objects and plants: what stands on the ground, or on a terrace, stands on it wherever it is moved. */

import { isInsideRect } from '../../geometry/plan/rects'
import { setElevation } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import type { Instance } from '../../model/document/records'
import { planRect } from '../scene/worldPoints'
import { surfaceAt } from './surfaceAt'

/** How far above or below the ground a thing still stands on it. */
const ON_GROUND = 0.15
const STANDING: ReadonlySet<string | null> = new Set(['free-object', 'garden-plant'])

/**
 * To be called before the move; what it answers, after it, also for a copy. Null for what does not stand there, or
 * settles by itself.
 */
export function stayingOnGround(model: Model, instanceId: string): ((id?: string) => void) | null {
  const instance = model.root.instances.get(instanceId)
  if (!instance || !STANDING.has(definitionTypeOf(model, instance.definitionId))) return null
  const surfaceUnder = (id: string) => {
    const { transform } = model.instance(id)
    return surfaceAt(model, transform[12], transform[13])
  }
  const before = surfaceUnder(instanceId)
  const height = model.instance(instanceId).transform[14]
  if (Math.abs(height - before) > ON_GROUND) return null
  return (id = instanceId) => setElevation(model, id, surfaceUnder(id))
}

/** Furniture and plants on a terrace, a deck or a box, whoever made it. */
export function thingsOn(model: Model, instanceId: string): string[] {
  const bounds = definitionBounds(
    model,
    model.instance(instanceId).definitionId,
    model.instance(instanceId).transform,
  )
  const isOn = ({ id, transform: [, , , , , , , , , , , , x, y] }: Instance) =>
    id !== instanceId &&
    bounds !== null &&
    isInsideRect([x, y], planRect(bounds)) &&
    stayingOnGround(model, id) !== null &&
    surfaceAt(model, x, y) - surfaceAt(model, x, y, { except: [instanceId] }) > THINNEST
  return [...model.root.instances.values()].filter(isOn).map(({ id }) => id)
}
const THINNEST = 0.02
