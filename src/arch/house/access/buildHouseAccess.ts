/**
 * Connects a built house to the ground around it. The group "Accès" is the one part of a house that
 * is built again in place, whenever the ground changes.
 */

import { round2 } from '../../../geometry/plan/planGrid'
import { deleteInstance } from '../../../model/assembly/instances'
import type { Model } from '../../../model/document/model'
import { partsOfType } from '../../../model/document/partMeta'
import { ARCH_LAYERS } from '../../layers'
import { addStructurePart } from '../build/context'
import type { HouseLayout, HouseProgram } from '../records'
import { accessMaterials, type GroundHeight } from './accessPlan'
import { buildGuard } from './buildGuard'
import { buildRampMesh } from './buildRamp'
import { buildSteps } from './buildSteps'
import { doorPlaces, houseAccessMeta } from './houseAccessMeta'
import { type AccessSurroundings, type HouseAccessPlan, planHouseAccess } from './planHouseAccess'
import type { RampPlan } from './planRamp'
import type { StepsPlan } from './planSteps'

/** Further steps of the site, that lead to no door. */
export interface OutdoorSteps {
  name: string
  steps: StepsPlan
}

interface HouseAccessOptions extends AccessSurroundings {
  outdoors?: (ways: HouseAccessPlan) => OutdoorSteps[]
}

export function buildHouseAccess(
  model: Model,
  houseDefinitionId: string,
  program: HouseProgram,
  layout: HouseLayout,
  ground: GroundHeight,
  { outdoors = () => [], ...surroundings }: HouseAccessOptions = {},
): HouseAccessPlan {
  removeAccess(model, houseDefinitionId)
  const plan = planHouseAccess(program, layout, ground, surroundings)
  const extras = outdoors(plan)
  const { garage, entrance, terrace, gardenDoors, guarded } = plan
  if (!garage && !entrance && !terrace && [...gardenDoors, ...guarded, ...extras].length === 0) return plan

  const layer = ARCH_LAYERS.structure
  if (!model.tags.has(layer.id)) model.upsertTag({ ...layer, visible: true })
  const meta = houseAccessMeta(
    doorPlaces(layout),
    plan,
    extras.map(({ steps }) => steps),
  )
  const group = addStructurePart(model, houseDefinitionId, 'Accès', null, meta)
  const materials = accessMaterials(program)
  const addSteps = (name: string, steps: StepsPlan) => {
    const risers = steps.flight ? steps.flight.count + 1 : 1
    const called = steps.flight ? `${name} (${risers} marches)` : name
    const { build } = addStructurePart(model, group.def.id, called, materials.steps, {
      type: 'steps',
      steps: risers,
      riser: steps.flight?.riser ?? 0,
      width: round2(steps.flight?.width ?? 0),
      landing: steps.pad !== null,
    })
    buildSteps(build, steps, ground, materials)
  }
  if (garage) {
    const meta = rampMeta(garage)
    const { build } = addStructurePart(model, group.def.id, 'Rampe du garage', materials.ramp, meta)
    buildRampMesh(build, garage, ground, materials)
  }
  if (entrance) addSteps('Perron de l’entrée', entrance)
  if (terrace) addSteps('Marches de la terrasse', terrace)
  for (const steps of gardenDoors) addSteps('Marches de la porte-fenêtre', steps)
  for (const { name, steps } of extras) addSteps(name, steps)
  for (const door of guarded) {
    const meta = { type: 'guard-rail', width: round2(door.width) }
    const { build } = addStructurePart(model, group.def.id, 'Garde-corps de la porte-fenêtre', null, meta)
    buildGuard(build, door, layout.levels[0]!.z, materials.rail)
  }
  return plan
}

function removeAccess(model: Model, houseDefinitionId: string): void {
  for (const { id } of partsOfType(model, houseDefinitionId, 'house-access')) deleteInstance(model, id)
}

function rampMeta({ length, width, slope, zTop, zEnd }: RampPlan) {
  return {
    type: 'garage-ramp',
    length,
    width: round2(width),
    slope: Math.round(slope * 1000) / 10, // percent
    area: round2(length * width),
    drop: round2(zTop - zEnd),
  }
}
