/**
 * Documents of format 1: geometry with Y upwards in one flat list with groups beside it, and simple
 * elements (boxes and roofs) that become parts of today's kind. Read only, never written.
 */

import { multiplyMat4, rotationMat4, translationMat4, translationXYZ } from '../../geometry/mat4'
import { polygonNormal } from '../../geometry/polygon'
import { AXIS_Z, type Vec3, ZERO_VEC3 } from '../../geometry/vec3'
import { tModel } from '../document/messages'
import { Model, ROOT_ID } from '../document/model'
import type { Instance } from '../document/records'
import { catalogMaterial } from '../materials/catalog'
import { HEX_COLOR_RE } from '../materials/color'
import { LEGACY_MATERIAL_IDS } from '../materials/tables/legacyIds'
import { joinLoop, joinVertices } from '../mesh/join'
import type { Mesh } from '../mesh/mesh'
import { createRoof } from '../primitives/roof'
import { createBox } from '../primitives/solids'
import type { ReadProject } from './read'
import { asId, asList, asNumber, asObject, asText, type JsonObject } from './values'

const ELEMENT_MATERIALS: ReadonlyMap<unknown, string> = new Map([
  ['window', 'verre'],
  ['door', 'bois-chene'],
  ['roof', 'tuile'],
])

export function migrateLegacyProject(doc: JsonObject): ReadProject {
  const model = new Model()
  const project = asObject(doc.project)
  model.transact('Migration', () => {
    migrateGeometry(model, asObject(doc.geometry) ?? {})
    for (const element of objects(project?.elements)) migrateElement(model, element)
  })
  model.clearHistory()
  model.revision = 0
  const now = new Date().toISOString()
  const info = {
    name: String(doc.name || project?.name || tModel('untitledProject')),
    createdAt: String(doc.createdAt || now),
    updatedAt: String(doc.updatedAt || now),
    editor: {},
    migrated: true,
    isWhole: true,
  }
  return { model, info, instanceIds: new Map() }
}

function yUpToZUp({ x, y, z }: Vec3): Vec3 {
  return { x, y: 0 - z, z: y } // 0 − z, since −0 would show in saved files
}

function migrateGeometry(model: Model, geometry: JsonObject): void {
  const points = new Map<unknown, Vec3>()
  for (const { id, position } of objects(geometry.vertices)) points.set(id, yUpToZUp(asPoint(position)))
  const bodies = new Map<unknown, Body>()
  const root = new Body(model.root.mesh, points)
  const groupOfFace = new Map<unknown, Body>()
  const groupOfEdge = new Map<unknown, Body>()
  for (const group of objects(geometry.groups)) {
    const name = asText(group.name)
    const definition = model.createDefinition(name || 'Groupe', 'group')
    model.addInstance(ROOT_ID, definition.id, { name, locked: group.locked === true })
    const body = new Body(definition.mesh, points)
    bodies.set(group.id, body)
    for (const id of asList(group.childFaceIds)) groupOfFace.set(id, body)
    for (const id of asList(group.childEdgeIds)) groupOfEdge.set(id, body)
  }
  for (const { id, startId, endId, groupId } of objects(geometry.edges)) {
    const body = groupOfEdge.get(id) ?? bodies.get(groupId) ?? root
    const start = body.vertex(startId)
    const end = body.vertex(endId)
    if (start && end) joinVertices(body.mesh, start, end)
  }
  for (const face of objects(geometry.faces)) {
    const body = groupOfFace.get(face.id) ?? bodies.get(face.groupId) ?? root
    body.addFace(face)
  }
}

/** The mesh of the root or of one group, which gets its own copy of each vertex that it uses. */
class Body {
  private readonly vertices = new Map<unknown, string>()

  constructor(
    readonly mesh: Mesh,
    private readonly points: ReadonlyMap<unknown, Vec3>,
  ) {}

  /** Null when the file names no such vertex. */
  vertex(legacyId: unknown): string | null {
    const known = this.vertices.get(legacyId)
    const point = this.points.get(legacyId)
    if (known !== undefined || !point) return known ?? null
    const id = this.mesh.addVertex(point)
    this.vertices.set(legacyId, id)
    return id
  }

  addFace(face: JsonObject): void {
    const loops = [face.vertexIds, ...asList(face.holeLoops)].map((loop) => this.loop(asList(loop)))
    const [outer, ...holes] = loops.filter((loop) => loop.length >= 3)
    if (!outer) return
    for (const loop of [outer, ...holes]) joinLoop(this.mesh, loop)
    this.mesh.addFace({
      outer,
      holes,
      normal: polygonNormal(outer.map((id) => this.mesh.pos(id))),
      material: legacyMaterial(face.materialId, face.color),
      backMaterial: legacyMaterial(face.backMaterialId, face.backColor),
    })
  }

  /** The loop without consecutive duplicates, which could have no edge between them. */
  private loop(legacyIds: readonly unknown[]): string[] {
    const ids = legacyIds.map((id) => this.vertex(id)).filter((id) => id !== null)
    return ids.filter((id, i) => id !== ids.at(i - 1))
  }
}

function migrateElement(model: Model, element: JsonObject): void {
  const dimensions = asObject(element.dimensions)
  const w = asNumber(dimensions?.width)
  const d = asNumber(dimensions?.depth)
  const h = asNumber(dimensions?.height)
  const centre = yUpToZUp(asPoint(element.position))
  const type = asText(element.type)
  const material = legacyMaterial(element.material, element.color) ?? ELEMENT_MATERIALS.get(type) ?? null
  const turn = rotationMat4(AXIS_Z, asNumber(element.rotation))

  if (type !== 'roof') {
    const options = {
      name: asText(element.name) || type,
      material,
      origin: ZERO_VEC3,
      size: { x: w, y: d, z: h },
    }
    const box = createBox(model, ROOT_ID, options)
    const toCentre = translationXYZ(-w / 2, -d / 2, -h / 2)
    place(model, box, multiplyMat4(translationMat4(centre), multiplyMat4(turn, toCentre)))
    return
  }
  const roof = createRoof(model, ROOT_ID, {
    name: asText(element.name) || 'Toit',
    material,
    footprint: [
      { x: -w / 2, y: -d / 2 },
      { x: w / 2, y: -d / 2 },
      { x: w / 2, y: d / 2 },
      { x: -w / 2, y: d / 2 },
    ],
    elevation: 0,
    style: 'gable',
    pitch: (Math.atan2(h, Math.min(w, d) / 2) * 180) / Math.PI, // the ridge runs along the longer side
    overhang: 0,
  })
  const base = translationXYZ(centre.x, centre.y, centre.z - h / 2)
  place(model, roof, multiplyMat4(multiplyMat4(base, turn), roof.transform))
}

function place(model: Model, instance: Instance, transform: Instance['transform']): void {
  model.updateInstance(instance.id, { transform })
}

/** A material of the catalogue, else the bare colour, else none. */
function legacyMaterial(id: unknown, colour: unknown): string | null {
  const known = asId(id)
  const current = known && (LEGACY_MATERIAL_IDS.get(known) ?? known)
  if (current && catalogMaterial(current)) return current
  return typeof colour === 'string' && HEX_COLOR_RE.test(colour) ? colour.toLowerCase() : null
}

function objects(list: unknown): JsonObject[] {
  return asList(list)
    .map(asObject)
    .filter((value) => value !== null)
}

function asPoint(value: unknown): Vec3 {
  const point = asObject(value)
  return { x: asNumber(point?.x), y: asNumber(point?.y), z: asNumber(point?.z) }
}
