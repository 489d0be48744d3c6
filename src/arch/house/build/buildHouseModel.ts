/**
 * Builds a complete house into the model, in one undo step.
 *
 * The programme is stored with the house as it came in; only the geometry sees the façade material
 * that stands for its colour. A house is never changed in place: to change it, build it again.
 */

import { translationXYZ } from '../../../geometry/mat4'
import { localizeName } from '../../../i18n/names/localizeName'
import type { Model } from '../../../model/document/model'
import type { Instance } from '../../../model/document/records'
import { materialForColor } from '../../../model/materials/colorRoles'
import type { MaterialStore } from '../../../model/materials/variants'
import { createPart } from '../../../model/solids/createPart'
import { tArchHouse } from '../../houseTexts'
import { ensureArchitectureLayers } from '../../services/objects/ensureLayers'
import { type PreviewedFixture, previewHouseFixtures } from '../../services/previewHouseFixtures'
import { buildHouseAccess } from '../access/buildHouseAccess'
import { layoutHouse } from '../layout/layoutHouse'
import type { HouseLayout, HouseProgram } from '../records'
import { buildLevel } from './buildLevel'
import { buildExtras } from './extras'

export function buildHouseModel(model: Model, parentDefinitionId: string, program: HouseProgram): Instance {
  return model.transact(tArchHouse('undoHouse', { name: localizeName(program.name) }), () => {
    ensureArchitectureLayers(model)
    const layout = layoutHouse(program)
    const house = createPart(model, parentDefinitionId, {
      name: program.name,
      meta: { type: 'house', version: 2, program },
      transform: translationXYZ(program.origin[0], program.origin[1], 0),
    })
    const built = { ...program, materials: { ...program.materials, walls: facadeMaterial(model, program) } }
    const fixtures = fixturesToTileBehind(program, layout)
    for (const { index } of layout.levels) buildLevel(model, house.def.id, built, layout, index, fixtures)
    buildExtras(model, house.def.id, program, layout)
    buildHouseAccess(model, house.def.id, built, layout, () => 0)
    return house.inst
  })
}

function fixturesToTileBehind(program: HouseProgram, layout: HouseLayout): PreviewedFixture[] {
  try {
    return previewHouseFixtures(program, layout).fixtures
  } catch {
    return [] // the tiling then follows the usage of the rooms: no reason to refuse a house
  }
}

/** A colour in the programme becomes a render of that colour, which is stored. */
export const facadeMaterial = (store: MaterialStore, { materials: { walls } }: HouseProgram): string =>
  walls ? materialForColor(store, walls, 'facade', 'enduit') : 'enduit'
