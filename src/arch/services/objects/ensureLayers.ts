import type { Model } from '../../../model/document/model'
import { ARCH_LAYERS } from '../../layers'
import { tArchFixtures } from '../texts/fixtures'

/** Adds the layers of generated objects that the model lacks; nothing when it has them all. */
export function ensureArchitectureLayers(model: Model) {
  const missing = Object.values(ARCH_LAYERS).filter(({ id }) => !model.tags.has(id))
  if (!missing.length) return
  model.transact(tArchFixtures('undoTags'), () => {
    for (const { id, name, color } of missing) model.upsertTag({ id, name, visible: true, color })
  })
}
