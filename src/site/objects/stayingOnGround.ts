/** Ready-made objects on a real terrain: what stands on the ground, or on a terrace, stands on it wherever it is moved. */
import { setElevation } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import { groundHeightAt } from '../terrain/lookup'

/** How far above or below the ground a thing still stands on it. */
const ON_GROUND = 0.15

/** To be called before the move; what it answers, after it. Null for what does not stand there, or settles by itself. */
export function stayingOnGround(model: Model, instanceId: string): (() => void) | null {
  const instance = model.root.instances.get(instanceId)
  if (!instance || definitionTypeOf(model, instance.definitionId) !== 'free-object') return null
  const surface = () => surfaceUnder(model, instanceId)
  const before = surface()
  const height = model.instance(instanceId).transform[14]
  if (before === null || Math.abs(height - before) > ON_GROUND) return null
  return () => {
    const after = surface()
    if (after !== null) setElevation(model, instanceId, after)
  }
}

/** The terrace of the garden on which it stands, or the ground; null without a real terrain. */
function surfaceUnder(model: Model, instanceId: string): number | null {
  const [x, y] = model.instance(instanceId).transform.slice(12, 14) as [number, number] // two of its sixteen
  const ground = groundHeightAt(model, x, y)
  if (ground === null) return null
  for (const { definitionId, transform } of model.root.instances.values()) {
    if (definitionTypeOf(model, definitionId) !== 'garden-terrace') continue
    const bounds = definitionBounds(model, definitionId, transform)
    if (!bounds) continue
    const { min, max } = bounds
    if (x > min.x && x < max.x && y > min.y && y < max.y) return max.z
  }
  return ground
}
