/** Ready-made objects and plants: what stands on the ground, or on a terrace, stands on it wherever it is moved. */
import { setElevation } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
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
