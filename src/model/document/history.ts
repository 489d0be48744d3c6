/**
 * Applying recorded changes to the document, forwards (redo) or backwards (undo, rollback).
 *
 * These functions write into the maps of the document directly and record nothing.
 */

import { restoreCreationOrder } from '../mesh/creationOrder'
import type { Mesh } from '../mesh/mesh'
import type { MeshOp } from '../mesh/records'
import {
  copyDefinitionHeader,
  copyInstance,
  type Definition,
  type DefinitionHeader,
  type Instance,
  type MaterialRecord,
  type ModelChange,
  type ModelOp,
  type Tag,
} from './records'

/** The content of a document, as far as changes touch it. */
export interface DocumentStore {
  readonly definitions: Map<string, Definition>
  readonly materials: Map<string, MaterialRecord>
  readonly tags: Map<string, Tag>
  readonly parentOf: Map<string, string> // instance to the definition that holds it
  readonly placements: Map<string, number> // how many instances place a definition
  createMesh(definitionId: string): Mesh
}

export function putDefinition(store: DocumentStore, header: DefinitionHeader): Definition {
  const definition = {
    ...copyDefinitionHeader(header),
    mesh: store.createMesh(header.id),
    instances: new Map<string, Instance>(),
  }
  store.definitions.set(definition.id, definition)
  return definition
}

export function dropDefinition(store: DocumentStore, id: string): void {
  const definition = storedDefinition(store, id)
  if (!definition.mesh.isEmpty() || definition.instances.size > 0) throw new Error('Définition non vide')
  store.definitions.delete(id)
}

export function setDefinition(store: DocumentStore, header: DefinitionHeader): void {
  const { name, kind, meta } = copyDefinitionHeader(header)
  Object.assign(storedDefinition(store, header.id), { name, kind, meta })
}

/** Puts an instance into its parent, in place of an older record of the same id. */
export function putInstance(store: DocumentStore, parentId: string, instance: Instance): void {
  const { instances } = storedDefinition(store, parentId)
  const replaced = instances.get(instance.id)?.definitionId
  if (replaced !== instance.definitionId) {
    if (replaced !== undefined) countPlacement(store, replaced, -1)
    countPlacement(store, instance.definitionId, 1)
  }
  instances.set(instance.id, instance)
  store.parentOf.set(instance.id, parentId)
}

export function dropInstance(store: DocumentStore, parentId: string, instance: Instance): void {
  storedDefinition(store, parentId).instances.delete(instance.id)
  store.parentOf.delete(instance.id)
  countPlacement(store, instance.definitionId, -1)
}

/** What is set to what it was changes nothing. */
export function isChange(op: ModelOp): boolean {
  const { before, after } = (op.t === 'mesh' ? op.op : op) as { before?: unknown; after?: unknown }
  return before === undefined || comparable(before) !== comparable(after)
}

const comparable = (value: unknown) =>
  JSON.stringify(value, (_, part) => (typeof part === 'number' ? Math.round(part * 1e6) : part))

export function markChange(change: ModelChange, op: ModelOp): void {
  if (op.t === 'mesh') change.geometry.add(op.def)
  else if (op.t.endsWith('Mat')) change.materials = true
  else if (op.t.endsWith('Tag')) change.tags = true
  else change.structure = true
}

/**
 * Replays the ops of one step and marks what changes. Should an op fail, those before it are taken
 * back, so that a step is applied whole or not at all.
 */
export function replayStep(
  store: DocumentStore,
  ops: readonly ModelOp[],
  inverse: boolean,
  change: ModelChange,
) {
  const ordered = inverse ? ops.toReversed() : ops
  let done = 0
  try {
    for (const op of ordered) {
      applyOp(store, op, inverse)
      done++
    }
  } catch (failure) {
    for (const op of ordered.slice(0, done).reverse()) applyOp(store, op, !inverse)
    restoreOrder(store, ops)
    throw failure
  }
  for (const op of ops) markChange(change, op)
  if (inverse) restoreOrder(store, ops)
}

/** The op that does what taking this one back has done. */
export const inverseOf = (op: ModelOp): ModelOp =>
  op.t === 'mesh' ? { ...op, op: inverseOfMesh(op.op) } : turned(op)

function inverseOfMesh(op: MeshOp): MeshOp {
  if (op.t !== 'clear' && op.t !== 'fill') return turned(op)
  return {
    t: op.t === 'clear' ? 'fill' : 'clear',
    get content() {
      return op.content // whichever of the two is replayed last knows what the mesh held
    },
    set content(content) {
      op.content = content
    },
  }
}

function turned<Op extends MeshOp | ModelOp>(op: Op): Op {
  if ('before' in op) return { ...op, before: op.after, after: op.before }
  return { ...op, t: op.t.replace(/^(?:add|del)/, (verb) => (verb === 'add' ? 'del' : 'add')) }
}

function applyOp(store: DocumentStore, op: ModelOp, inverse: boolean): void {
  const creates = op.t.startsWith('add') !== inverse // read by the cases of things that come and go
  switch (op.t) {
    case 'mesh':
      storedDefinition(store, op.def).mesh.replay(op.op, inverse)
      break
    case 'addDef':
    case 'delDef':
      if (creates) putDefinition(store, op.def)
      else dropDefinition(store, op.def.id)
      break
    case 'setDef':
      setDefinition(store, inverse ? op.before : op.after)
      break
    case 'addInst':
    case 'delInst':
      if (creates) putInstance(store, op.parent, copyInstance(op.inst))
      else dropInstance(store, op.parent, op.inst)
      break
    case 'setInst':
      putInstance(store, op.parent, copyInstance(inverse ? op.before : op.after))
      break
    case 'addMat':
    case 'delMat':
      if (creates) insertRecord(store.materials, op.mat, op.at)
      else store.materials.delete(op.mat.id)
      break
    case 'setMat':
      insertRecord(store.materials, inverse ? op.before : op.after)
      break
    case 'addTag':
    case 'delTag':
      if (creates) insertRecord(store.tags, op.tag, op.at)
      else store.tags.delete(op.tag.id)
      break
    case 'setTag':
      insertRecord(store.tags, inverse ? op.before : op.after)
      break
  }
}

/** Moves what a replay brought back from the end of its map to its old place. */
function restoreOrder(store: DocumentStore, ops: readonly ModelOp[]): void {
  const meshes = new Set<string>()
  const parents = new Set<string>()
  let definitions = false
  for (const op of ops) {
    if (op.t === 'mesh' && op.op.t.startsWith('del')) meshes.add(op.def)
    else if (op.t === 'delInst') parents.add(op.parent)
    else if (op.t === 'delDef') definitions = true
  }
  for (const id of meshes) store.definitions.get(id)?.mesh.restoreOrder()
  for (const id of parents) restoreCreationOrder(store.definitions.get(id)?.instances ?? new Map())
  if (definitions) restoreCreationOrder(store.definitions, 'root')
}

function storedDefinition(store: DocumentStore, id: string): Definition {
  const definition = store.definitions.get(id)
  if (!definition) throw new Error(`Définition introuvable : ${id}`)
  return definition
}

function countPlacement({ placements }: DocumentStore, definitionId: string, by: number): void {
  const count = (placements.get(definitionId) ?? 0) + by
  if (count > 0) placements.set(definitionId, count)
  else placements.delete(definitionId)
}

/** Stores a copy in its present place or at the end, or at the place given. */
function insertRecord<T extends { id: string }>(map: Map<string, T>, record: T, at = map.size): void {
  const following = [...map].slice(at)
  for (const [id] of following) map.delete(id)
  map.set(record.id, { ...record })
  for (const [id, value] of following) map.set(id, value)
}
