/**
 * Materials derived from another one by a colour or a placement of its texture.
 *
 * A variant's id is a hash of its look: painting twice in one colour adds one material to the project.
 */

import { round4 } from '../../geometry/plan/planGrid'
import type { TextureRef } from '../document/records'
import { catalogMaterial } from './catalog'
import { sourceMaterialName } from './records'
import { type MaterialSource, resolveMaterial, type StoredMaterial } from './resolve'
import { textureById } from './tables/textures'
import { fnv1aBase36 } from './text'

/** A model that can take new materials, which it does only inside a transaction. */
export interface MaterialStore extends MaterialSource {
  upsertMaterial(record: StoredMaterial): void
}

export interface MaterialChanges {
  color?: string
  size?: [number, number]
  rotation?: number
  offset?: [number, number]
  tint?: boolean
  name?: string
}

const roundPair = ([x, y]: [number, number]): [number, number] => [round4(x), round4(y)]
const IDLE_SHIFT = 1e-6 // a rotation or an offset up to this is none

/** The id that a variant was derived from; other ids as they are. */
export function baseMaterialId(id: string): string {
  return id.replace(/~[0-9a-z]+$/, '')
}

export function deriveMaterialVariant(base: StoredMaterial, changes: MaterialChanges): StoredMaterial {
  const color = (changes.color ?? base.color).toLowerCase()
  const texture = base.texture && changedTexture(base.texture, base.color, changes)
  const { opacity, roughness, metalness } = base
  const look = JSON.stringify([texture ?? null, color, opacity, roughness, metalness])
  return {
    id: `${baseMaterialId(base.id)}~${fnv1aBase36(look)}`,
    name: changes.name ?? sourceMaterialName(base),
    color,
    opacity,
    roughness,
    metalness,
    ...(texture && { texture }),
  }
}

/** The order of the fields is part of the hash. */
function changedTexture(ref: TextureRef, baseColor: string, changes: MaterialChanges): TextureRef {
  const next: TextureRef = { id: ref.id }
  const size = changes.size ?? ref.size
  if (size) next.size = roundPair(size)
  const rotation = (((changes.rotation ?? ref.rotation ?? 0) % 360) + 360) % 360
  if (Math.abs(rotation) > IDLE_SHIFT) next.rotation = round4(rotation)
  const offset = changes.offset ?? ref.offset
  if (offset?.some((value) => Math.abs(value) > IDLE_SHIFT)) next.offset = roundPair(offset)
  const recolored = changes.color !== undefined && changes.color.toLowerCase() !== baseColor.toLowerCase()
  const tint = changes.tint ?? (recolored ? true : ref.tint)
  if (tint !== undefined && tint !== (textureById(ref.id)?.tintable ?? false)) next.tint = tint
  return next
}

/** Returns the record's id. Catalogue materials and records already stored are not written. */
export function storeMaterial(model: MaterialStore, record: StoredMaterial): string {
  if (catalogMaterial(record.id)) return record.id
  const stored = model.materials.get(record.id)
  if (!stored || !isSameRecord(stored, record)) model.upsertMaterial(record)
  return record.id
}

function isSameRecord(a: StoredMaterial, b: StoredMaterial): boolean {
  const keys = new Set([...Object.keys(a), ...Object.keys(b)]) as Set<keyof StoredMaterial>
  return [...keys].every((key) => a[key] === b[key] || JSON.stringify(a[key]) === JSON.stringify(b[key]))
}

export function tintedVariant(model: MaterialStore, baseId: string, hex: string, name: string): string {
  const base = resolveMaterial(model, baseId)
  if (!base) return baseId
  if (base.color.toLowerCase() === hex.toLowerCase()) return base.id
  return storeMaterial(model, deriveMaterialVariant(base, { color: hex, tint: true, name }))
}
