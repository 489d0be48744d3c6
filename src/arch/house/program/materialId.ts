import { catalogMaterial } from '../../../model/materials/catalog'

/** A catalogue id or a colour "#rrggbb" in lower case; anything else is no material. */
export function normalizeMaterialId(value: unknown): string | undefined {
  if (typeof value !== 'string') return undefined
  const id = value.trim().toLowerCase()
  return isCatalogMaterial(id) || /^#[0-9a-f]{6}$/.test(id) ? id : undefined
}

export function isCatalogMaterial(id: unknown): id is string {
  return typeof id === 'string' && id !== '' && catalogMaterial(id) != null
}
