/** Questions to the built-in material catalogue that the house generator asks. */
import { catalogMaterial } from '../../../model/materials/catalog'

export function isCatalogMaterial(id: unknown): id is string {
  return typeof id === 'string' && id !== '' && catalogMaterial(id) != null
}
