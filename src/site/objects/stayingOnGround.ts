/** Ready-made objects: what stands on the ground, or on a terrace, stands on it wherever it is moved. */
import { setElevation } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { surfaceAt } from './surfaceAt'

/** How far above or below the ground a thing still stands on it. */
const ON_GROUND = 0.15

/** To be called before the move; what it answers, after it. Null for what does not stand there, or settles by itself. */
export function stayingOnGround(model: Model, instanceId: string): (() => void) | null {
  const instance = model.root.instances.get(instanceId)
  if (!instance || definitionTypeOf(model, instance.definitionId) !== 'free-object') return null
  const surface = () => {
    const { transform } = model.instance(instanceId)
    return surfaceAt(model, transform[12], transform[13])
  }
  const before = surface()
  const height = model.instance(instanceId).transform[14]
  if (Math.abs(height - before) > ON_GROUND) return null
  return () => setElevation(model, instanceId, surface())
}
