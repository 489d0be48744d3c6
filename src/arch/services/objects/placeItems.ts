/**
 * Fixtures and equipment in the model: instances of one shared component for each kind (and variant),
 * found again by its record, so that a later house or session uses the same one.
 */

import { placementMat4 } from '../../../geometry/mat4'
import type { Vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import { type PartMeta, readPartMeta } from '../../../model/document/partMeta'
import type { Instance } from '../../../model/document/records'
import type { PackedMesh } from '../../../model/mesh/packedMesh'
import { SolidBuilder } from '../../../model/solids/solidBuilder'
import { EQUIPMENT_CATALOGUE, type EquipmentKind } from '../catalogue/equipment'
import { type FixtureKind, fixtureSpecOf } from '../catalogue/fixtures'
import { tArchFixtures } from '../texts/fixtures'
import { ensureArchitectureLayers } from './ensureLayers'
import { buildEquipmentMesh } from './equipmentMeshes'
import { buildFixtureMesh } from './fixtureMeshes'

/** What each component looks like, by its record: drawn once, whatever the number of houses. */
const DRAWINGS = new Map<string, PackedMesh>()

interface Item {
  definitionId: string
  name: string
  tagId: string
  at: Vec3
  rotationDeg: number
}

export function addFixture(
  model: Model,
  parentId: string,
  kind: FixtureKind,
  at: Vec3,
  rotationDeg = 0,
  name = '',
): Instance {
  return model.transact(tArchFixtures('undoFixture'), () => {
    ensureArchitectureLayers(model)
    const { label, layer } = fixtureSpecOf(kind)
    const definitionId = fixtureDefinition(model, kind)
    return place(model, parentId, { definitionId, name: name.trim() || label, tagId: layer, at, rotationDeg })
  })
}

export function addEquipment(
  model: Model,
  parentId: string,
  kind: EquipmentKind,
  at: Vec3,
  rotationDeg = 0,
  { name = '', variant = 0 }: { name?: string; variant?: number } = {},
): Instance {
  return model.transact(tArchFixtures('undoFixture'), () => {
    ensureArchitectureLayers(model)
    const { label, tag } = EQUIPMENT_CATALOGUE[kind]
    const definitionId = equipmentDefinition(model, kind, variant)
    return place(model, parentId, { definitionId, name: name.trim() || label, tagId: tag, at, rotationDeg })
  })
}

function place(
  model: Model,
  parentId: string,
  { definitionId, name, tagId, at, rotationDeg }: Item,
): Instance {
  const transform = placementMat4(at, Number.isFinite(rotationDeg) ? rotationDeg : 0)
  return model.addInstance(parentId, definitionId, { name, transform, tagId })
}

/** Needs an open transaction. */
function fixtureDefinition(model: Model, kind: FixtureKind): string {
  const { label, system } = fixtureSpecOf(kind)
  return (
    findComponent(model, kind, (meta) => meta.type === 'fixture') ??
    createComponent(model, label, { type: 'fixture', kind, system }, (build) => buildFixtureMesh(build, kind))
  )
}

/** Needs an open transaction. */
function equipmentDefinition(model: Model, kind: EquipmentKind, variant = 0): string {
  const { label, system } = EQUIPMENT_CATALOGUE[kind]
  const isEmitter = kind === 'radiator' || kind === 'towel-radiator'
  const unit = isEmitter ? ` ${variant} W` : kind === 'vmc-extract' ? ` Ø${variant}` : ''
  const power = isEmitter ? { power: variant } : {}
  return (
    findComponent(model, kind, (meta) => meta.type === 'equipment' && (meta.variant ?? 0) === variant) ??
    createComponent(model, label + unit, { type: 'equipment', kind, variant, system, ...power }, (build) =>
      buildEquipmentMesh(build, kind, variant),
    )
  )
}

function findComponent(model: Model, kind: string, isWanted: (meta: PartMeta) => boolean): string | null {
  for (const definition of model.definitions.values()) {
    // a record is only read when it can be the right one: a house asks some two hundred times
    if (definition.kind !== 'component' || !definition.meta.description?.includes(`"${kind}"`)) continue
    const meta = readPartMeta(definition)
    if (meta?.kind === kind && isWanted(meta)) return definition.id
  }
  return null
}

function createComponent(
  model: Model,
  name: string,
  meta: PartMeta,
  draw: (build: SolidBuilder) => void,
): string {
  const description = JSON.stringify(meta)
  const { id, mesh } = model.createDefinition(name, 'component', { description })
  const drawing = DRAWINGS.get(description)
  if (drawing) mesh.fill(drawing)
  else {
    draw(new SolidBuilder(mesh))
    DRAWINGS.set(description, mesh.pack())
  }
  return id
}
