/** How an object is drawn in the see-through view: as glass, as ground, or solid because it is a network. */
import { ARCH_LAYERS } from '../../arch/layers'
import { readPartMeta } from '../../model/document/partMeta'
import type { Definition, Instance } from '../../model/document/records'

export type XrayClass = 'glass' | 'ground' | 'network'

interface TypeKind {
  type: string | null
  kind: string | null
}

const CLASS_OF_KIND = new Map<unknown, XrayClass>([
  ['shutter-box', 'glass'],
  ['technical-cupboard', 'glass'],
])
const CLASS_OF_NETWORK_TYPE = new Map<unknown, XrayClass>(
  ['network', 'fixture', 'equipment'].map((type) => [type, 'network']),
)
const CLASS_OF_TAG = new Map<unknown, XrayClass>([
  ...Object.values(ARCH_LAYERS).map(({ id }): [string, XrayClass] => [
    id,
    id === ARCH_LAYERS.structure.id ? 'glass' : 'network',
  ]),
  ['bati-existant', 'glass'],
  ['terrain', 'ground'],
  ['topographie', 'ground'],
])
const CLASS_OF_GROUND_TYPE = new Map<unknown, XrayClass>(
  ['terrain', 'terrain-relief', 'ground'].map((type) => [type, 'ground']),
)

const known = new WeakMap<Definition, TypeKind & { text: unknown }>()

/** `type` and `kind` of a definition's part record. Parsed once while its text stays the same. */
function readMetaTypeKind(definition: Definition | null | undefined): TypeKind {
  if (!definition) return { type: null, kind: null }
  const text = definition.meta.description
  const cached = known.get(definition)
  if (cached && cached.text === text) return cached
  const meta = readPartMeta(definition)
  const textOf = (value: unknown) => (typeof value === 'string' ? value : null)
  const found = { type: textOf(meta?.type), kind: textOf(meta?.kind), text }
  known.set(definition, found)
  return found
}

/** The first rule that knows the object decides; otherwise it looks like what it stands in. */
export function xrayClassOf({ tagId }: Instance, definition: Definition, inherited: XrayClass): XrayClass {
  const { type, kind } = readMetaTypeKind(definition)
  return (
    CLASS_OF_KIND.get(kind) ??
    CLASS_OF_NETWORK_TYPE.get(type) ??
    CLASS_OF_TAG.get(tagId) ??
    CLASS_OF_GROUND_TYPE.get(type) ??
    inherited
  )
}
