/**
 * What became of the parts of a house, found by comparing it with the same house freshly built. Parts know each
 * other by what they are and are called, so that the change can be made to another house too.
 */
import { round2, round3 } from '../../geometry/plan/planGrid'
import type { Vec3 } from '../../geometry/vec3'
import { deleteInstance } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { pointsBounds } from '../../model/faces/queries'
import type { Mesh } from '../../model/mesh/mesh'

export interface PartChange {
  path: readonly string[] // keys of the parts, from the outermost to this one
  name: string
  isGone: boolean
  isReshaped: boolean // or moved
  props: Partial<Pick<Instance, 'name' | 'tagId' | 'hidden' | 'locked'>>
  paints: readonly Paint[]
}

interface Paint {
  looks: string | null // where the painted faces look; null for the part as a whole
  from: string | null | undefined // undefined where only some of these faces were painted
  to: string | null
}

export interface AddedPart {
  holder: readonly string[] // path of the part that it was put into
  instance: Instance
}

/** A part, or the house itself, with the model that it is in. */
export interface Place {
  model: Model
  definitionId: string
}

const PROPS = ['name', 'tagId', 'hidden', 'locked'] as const

/** `isSkipped` parts are looked at neither themselves nor inside. */
export function compareParts(
  built: Place,
  fresh: Place,
  isSkipped: (type: string | null) => boolean,
  holder: readonly string[] = [],
): { changes: PartChange[]; added: AddedPart[] } {
  const left = childrenOf(built).filter(({ type }) => !isSkipped(type))
  const take = (isMeant: (child: Child) => boolean) => {
    const at = left.findIndex(isMeant)
    return at < 0 ? null : left.splice(at, 1)[0]!
  }
  const expected = childrenOf(fresh).filter(({ type }) => !isSkipped(type))
  const unmoved = expected.map(({ kind, shape }) =>
    take((other) => other.kind === kind && other.shape === shape),
  )
  const changes: PartChange[] = []
  const added: AddedPart[] = []
  expected.forEach(({ kind, key, instance }, i) => {
    const found = (unmoved[i] ?? take((other) => other.kind === kind))?.instance ?? null
    const path = [...holder, key]
    const change = comparePart(built.model, found, fresh.model, instance)
    if (change) changes.push({ ...change, path })
    if (!found) return
    const inside = compareParts({ ...built, ...found }, { ...fresh, ...instance }, isSkipped, path)
    changes.push(...inside.changes)
    added.push(...inside.added)
  })
  added.push(...left.map(({ instance }) => ({ holder, instance })))
  return { changes, added }
}

/** Null when nothing was done to it. */
export function comparePart(
  model: Model,
  found: Instance | null,
  freshModel: Model,
  fresh: Instance,
): PartChange | null {
  const { name } = fresh
  const unchanged: PartChange = { path: [], name, isGone: false, isReshaped: false, props: {}, paints: [] }
  if (!found) return { ...unchanged, isGone: true }
  const changed = PROPS.filter((prop) => found[prop] !== fresh[prop])
  const paints = paintsOf(model, found, freshModel, fresh)
  const isReshaped = shapeOf(model, found) !== shapeOf(freshModel, fresh)
  if (changed.length === 0 && paints.length === 0 && !isReshaped) return null
  const props = Object.fromEntries(changed.map((prop) => [prop, found[prop]]))
  return { ...unchanged, isReshaped, props, paints }
}

interface Child {
  instance: Instance
  type: string | null
  kind: string
  key: string // its kind, and its place among the others of that kind
  shape: string
}

function childrenOf({ model, definitionId }: Place): Child[] {
  const counts = new Map<string, number>()
  return Array.from(model.def(definitionId).instances.values(), (instance) => {
    const type = definitionTypeOf(model, instance.definitionId)
    const kind = `${type} ${model.def(instance.definitionId).name}`
    const count = (counts.get(kind) ?? 0) + 1
    counts.set(kind, count)
    return { instance, type, kind, key: `${kind} ${count}`, shape: shapeOf(model, instance) }
  })
}

/** A pool lies as deep as the ground wants it. */
function shapeOf(model: Model, { definitionId, transform }: Instance): string {
  const { mesh } = model.def(definitionId)
  const { min, max } = pointsBounds(Array.from(mesh.vertices.values(), ({ p }) => p)) ?? {}
  const place = definitionTypeOf(model, definitionId) === 'pool' ? transform.slice(0, 14) : transform
  const numbers = [...place, ...[min, max].flatMap((p) => (p ? [p.x, p.y, p.z] : []))]
  return `${mesh.faces.size} ${numbers.map((value) => round3(value) + 0).join(' ')}`
}

function paintsOf(model: Model, built: Instance, freshModel: Model, fresh: Instance): Paint[] {
  const now = materialsByNormal(model.def(built.definitionId).mesh)
  const before = materialsByNormal(freshModel.def(fresh.definitionId).mesh)
  const faces = [...before].flatMap(([looks, materials]): Paint[] => {
    const shown = now.get(looks) ?? materials
    const from = [...materials].find((material) => !shown.has(material))
    return [...shown].filter((to) => !materials.has(to)).map((to) => ({ looks, from, to }))
  })
  if (built.material === fresh.material) return faces
  return [{ looks: null, from: fresh.material, to: built.material }, ...faces]
}

function materialsByNormal(mesh: Mesh): Map<string, Set<string | null>> {
  const found = new Map<string, Set<string | null>>()
  for (const { normal, material } of mesh.faces.values()) {
    const looks = normalKey(normal)
    found.set(looks, (found.get(looks) ?? new Set()).add(material))
  }
  return found
}

const normalKey = ({ x, y, z }: Vec3) => [x, y, z].map((value) => round2(value) + 0).join(' ')

export function findByPath(house: Place, path: readonly string[]): Instance | null {
  let found: Instance | null = null
  for (const key of path) {
    const holder: Place = { ...house, ...found }
    found = childrenOf(holder).find((child) => child.key === key)?.instance ?? null
    if (!found) return null
  }
  return found
}

/** Makes the change to the same part of another house. False when something of it does not fit there. */
export function repeatChange(model: Model, part: Instance | null, change: PartChange): boolean {
  if (!part) return change.isGone
  if (change.isGone) {
    deleteInstance(model, part.id)
    return true
  }
  model.updateInstance(part.id, change.props)
  return change.paints.map((paint) => repeatPaint(model, part, paint)).every(Boolean) && !change.isReshaped
}

/** What the new house gave another material of its own keeps that. */
function repeatPaint(model: Model, { id, definitionId, material }: Instance, { looks, from, to }: Paint) {
  if (looks === null) {
    if (material === from) model.updateInstance(id, { material: to })
    return material === from || material === to
  }
  const { mesh } = model.def(definitionId)
  const faces = [...mesh.faces.values()].filter(({ normal }) => normalKey(normal) === looks)
  const meant = faces.filter((face) => face.material === from)
  for (const face of meant) mesh.setFace(face.id, { material: to })
  return meant.length > 0 || faces.some((face) => face.material === to)
}
