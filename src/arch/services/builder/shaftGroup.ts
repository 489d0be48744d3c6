/** The service shafts in the model: a plasterboard box on every level that they pass. */

import { localizeName } from '../../../i18n/names/localizeName'
import { createPart } from '../../../model/solids/createPart'
import { ARCH_LAYERS } from '../../layers'
import { tArchMep } from '../texts/mep'
import type { MepBuilder } from './MepBuilder'

export function addShaftGroup({ model, houseDef, levels, shafts }: MepBuilder): void {
  if (shafts.length === 0) return
  const tagId = ARCH_LAYERS.structure.id
  const isOne = shafts.length === 1
  const group = createPart(model, houseDef, {
    name: tArchMep(isOne ? 'shaft' : 'shafts'),
    meta: { type: 'mep-shaft', shafts: shafts.map(({ rect, levels }) => ({ rect, levels })) },
    tagId,
  })
  shafts.forEach(({ rect, levels: crossed }, i) => {
    for (const level of crossed) {
      const { plan, zf, zc } = levels[level]!
      const { build } = createPart(model, group.def.id, {
        name: tArchMep('shaftAt', { n: isOne ? '' : ` ${i + 1}`, level: localizeName(plan.name) }),
        meta: { type: 'shaft', rect, level },
        material: 'platre',
        tagId,
      })
      build.rectBox(rect, zf, zc)
    }
  })
}
