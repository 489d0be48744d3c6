/** How an object is drawn in the see-through view: as glass, as ground, or solid because it is a network. */
import { ARCH_LAYERS } from '../../arch/layers'
import { keptWithRecord, type PartMeta, readPartMeta } from '../../model/document/partMeta'
import type { Definition, Instance } from '../../model/document/records'

export type XrayClass = 'glass' | 'ground' | 'network'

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

const readTypeAndKind = keptWithRecord((definition) => {
  const { type, kind }: Partial<PartMeta> = readPartMeta(definition) ?? {}
  return { type, kind }
})

/** The first rule that knows the object decides; otherwise it looks like what it stands in. */
export function xrayClassOf({ tagId }: Instance, definition: Definition, inherited: XrayClass): XrayClass {
  const { type, kind } = readTypeAndKind(definition)
  return (
    CLASS_OF_KIND.get(kind) ??
    CLASS_OF_NETWORK_TYPE.get(type) ??
    CLASS_OF_TAG.get(tagId) ??
    CLASS_OF_GROUND_TYPE.get(type) ??
    inherited
  )
}
