/**
 * The materials that every project can use without storing them.
 */
import type { MaterialRecord } from '../document/records'
import { type CatalogMaterialOptions, makeCatalogMaterial, makeTexturedMaterial } from './records'
import { BASE_MATERIAL_ROWS, type BaseMaterialRow, EXTRA_GLASS_ROWS } from './tables/baseMaterials'
import { RAL_PALETTE, ralMaterialId } from './tables/ral'
import { RENDER_TINTS, renderTintMaterialId } from './tables/renderTints'
import { TEXTURE_CATALOG } from './tables/textures'
import { foldAccents } from './text'

function fromRow([id, row]: [string, BaseMaterialRow]): MaterialRecord {
  const { fr, category = '', color, texture, tint, keywords } = row
  // every field is given, since one left out would follow the texture
  const look: CatalogMaterialOptions = {
    opacity: row.opacity ?? 1,
    roughness: row.roughness ?? 0.85,
    metalness: row.metalness ?? 0,
    pattern: row.pattern ?? 'none',
    patternScale: row.patternScale ?? 1,
    ...(keywords && { keywords }),
  }
  if (!texture) return makeCatalogMaterial(id, fr, category, color, look)
  return makeTexturedMaterial(id, texture, { name: fr, color, ...(tint && { tint }), extra: look })
}

export const BASE_MATERIALS: readonly MaterialRecord[] = Object.entries(BASE_MATERIAL_ROWS).map(fromRow)

const renderTints = RENDER_TINTS.flatMap((group) =>
  group.colors.map((tint) =>
    makeTexturedMaterial(renderTintMaterialId(tint), 'enduit-gratte', {
      name: `Enduit ${tint.frenchName.charAt(0).toLowerCase()}${tint.frenchName.slice(1)}`,
      category: 'Teintes de façade',
      color: tint.hex,
      extra: {
        roughness: 0.95,
        collection: group.frenchName,
        keywords: ['enduit', 'facade', 'teinte', ...foldAccents(tint.frenchName).split(' ')],
      },
    }),
  ),
)

const ralPaints = RAL_PALETTE.flatMap((group) =>
  group.colors.map((color) => {
    const words = foldAccents(color.frenchName).split(' ')
    return makeCatalogMaterial(
      ralMaterialId(color),
      `${color.code} ${color.frenchName}`,
      'Peintures RAL',
      color.hex,
      {
        roughness: 0.5,
        collection: group.frenchName,
        keywords: ['ral', color.code.slice(4), 'peinture', 'laque', ...words],
      },
    )
  }),
)

export const MATERIAL_CATALOG: readonly MaterialRecord[] = [
  ...BASE_MATERIALS,
  ...TEXTURE_CATALOG.filter(({ id }) => !Object.hasOwn(BASE_MATERIAL_ROWS, id)).map(({ id }) =>
    makeTexturedMaterial(id, id),
  ),
  ...Object.entries(EXTRA_GLASS_ROWS).map(fromRow),
  ...renderTints,
  ...ralPaints,
]

const byId = new Map(MATERIAL_CATALOG.map((record) => [record.id, record]))

export function catalogMaterial(id: string | null | undefined): MaterialRecord | undefined {
  return id ? byId.get(id) : undefined
}
