import type { Mat4 } from '../../geometry/mat4'
import type { Model } from '../document/model'
import type { PartMeta } from '../document/partMeta'
import type { Definition, DefinitionKind, Instance } from '../document/records'
import { SolidBuilder } from './solidBuilder'

export interface PartOptions {
  name: string // of the definition and of its instance
  kind?: DefinitionKind | undefined
  meta?: PartMeta | null | undefined
  transform?: Mat4 | undefined
  material?: string | null | undefined
  tagId?: string | null | undefined
}

export interface Part {
  def: Definition
  inst: Instance
  build: SolidBuilder
}

/** A new definition with its part record, placed once in a parent, and a builder for its mesh. */
export function createPart(model: Model, parentId: string, options: PartOptions): Part {
  const { name, kind = 'group', meta, transform, material, tagId } = options
  const def = model.createDefinition(name, kind, meta ? { description: JSON.stringify(meta) } : {})
  const inst = model.addInstance(parentId, def.id, { name, transform, material, tagId })
  return { def, inst, build: new SolidBuilder(def.mesh) }
}
