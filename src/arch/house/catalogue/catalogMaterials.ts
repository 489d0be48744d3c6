/** Questions to the built-in material catalogue that the house generator asks. */
import { catalogMaterial } from '../../../model/materials/catalog'

export function isCatalogMaterial(id: unknown): id is string {
  return typeof id === 'string' && id !== '' && catalogMaterial(id) != null
}

/** The first id that the catalogue knows. */
export function firstCatalogMaterial(...ids: (string | undefined)[]): string | undefined {
  return ids.find(isCatalogMaterial)
}
