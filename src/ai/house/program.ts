/** From a house action to a checked programme: either the plan that the service drew, or one for the wishes it sent. */
import { isRecord } from '../../../shared/isRecord'
import { normalizeMaterialId } from '../../arch/house/program/materialId'
import { normalizeHouseProgram } from '../../arch/house/program/normalizeHouseProgram'
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import type { HouseProgram, ProgramExtras, ProgramRoof } from '../../arch/house/records'
import { snapToGrid } from '../../geometry/plan/planGrid'
import type { Model } from '../../model/document/model'
import { definitionTypeOf, findPart } from '../../model/document/partMeta'
import { existingContentBounds } from '../../site/siting/footprints'
import { actionName, actionPoint2, isFiniteNumber } from '../actions/fields'
import type { AiAction } from '../actions/types'
import { planAsAsked } from './asked'
import { briefRect, readRoofStyle, wishesOf } from './brief'
import { mirrorPlan } from './mirrorPlan'
import { stretchPlan } from './stretchPlan'

const GAP = 6
const ORIGIN_STEP = 0.5

/** Throws what the planner says when no house can be made of it. */
export function houseProgramFromAction(model: Model, action: AiAction): HouseProgram {
  const name = actionName(action.name, undefined)
  const roof = isRecord(action.roof) && readRoofStyle(action.roof.style) ? action.roof : null
  const planned = plannedProgram(action, name, roof)
  const program = normalizeHouseProgram({
    ...planned,
    name: name ?? planned.name,
    roof: roof ? requestedRoof(roof, planned.roof) : planned.roof,
    extras: requestedExtras(model, action.extras, planned.extras),
    wallThickness: isFiniteNumber(action.wallThickness) ? action.wallThickness : planned.wallThickness,
    partitionThickness: isFiniteNumber(action.partitionThickness)
      ? action.partitionThickness
      : planned.partitionThickness,
  })
  const origin = actionPoint2(action.origin)
  return { ...program, origin: origin ? [origin.x, origin.y] : proposeHouseOrigin(model, program) }
}

function plannedProgram(
  action: AiAction,
  name: string | undefined,
  roof: Readonly<Record<string, unknown>> | null,
): HouseProgram {
  const levels = requestedLevels(action)
  if (levels) {
    return normalizeHouseProgram({
      name,
      levels,
      roof: roof && { style: roof.style },
      extras: { ground: true },
    })
  }
  const wishes = wishesOf(action)
  const planned = planAsAsked({ ...wishes, ...(name !== undefined && !wishes.name && { name }) }, action)
  const plan = stretchPlan(planned, action.sides)
  return action.mirrored === true ? mirrorPlan(plan) : plan
}

/** Null without a single room: the house is then planned from the wishes. */
function requestedLevels({ levels }: AiAction) {
  const drawn = recordsIn(levels).map(({ height, rooms }) => ({
    height,
    rooms: recordsIn(rooms).flatMap(({ name, usage, rect }) =>
      briefRect(rect) ? [{ name, usage, rect }] : [],
    ),
  }))
  return drawn.some(({ rooms }) => rooms.length > 0) ? drawn : null
}

const recordsIn = (value: unknown) => (Array.isArray(value) ? value : []).filter(isRecord)

/** What the request leaves open stays as planned, unless it belongs to another kind of roof. */
function requestedRoof(request: Readonly<Record<string, unknown>>, planned: ProgramRoof) {
  const { style, pitch, overhang, material } = request
  const usual = planned.style === style ? planned : null
  return {
    style,
    pitch: isFiniteNumber(pitch) ? pitch : usual?.pitch,
    overhang: isFiniteNumber(overhang) ? overhang : usual?.overhang,
    material: normalizeMaterialId(material) ?? usual?.material,
  }
}

/** A model with a lawn gets no second one unless the request wants it. */
function requestedExtras(model: Model, value: unknown, planned: ProgramExtras) {
  const { terrace, pool, ground } = isRecord(value) ? value : {}
  const extras = {
    ...planned,
    terrace: briefRect(terrace) ?? planned.terrace,
    pool: briefRect(pool) ?? planned.pool,
    ground: typeof ground === 'boolean' ? ground : planned.ground,
  }
  return extras.ground && ground !== true && modelHasGround(model) ? { ...extras, ground: false } : extras
}

export function modelHasGround(model: Model): boolean {
  return [...model.root.instances.values()].some(({ definitionId }) => {
    const type = definitionTypeOf(model, definitionId)
    const extras = findPart(model, definitionId, 'house-extras')
    return (
      type === 'ground' ||
      type === 'garden-lawn' ||
      (extras !== null && findPart(model, extras.def.id, 'ground') !== null)
    )
  })
}

/** To the right of all that stands in the model, along its lower edge. */
export function proposeHouseOrigin(model: Model, program: HouseProgram): [number, number] {
  const existing = existingContentBounds(model)
  if (!existing) return [0, 0]
  const [x0, y0] = houseProgramBounds(program)
  return [snapToGrid(existing.max.x + GAP - x0, ORIGIN_STEP), snapToGrid(existing.min.y - y0, ORIGIN_STEP)]
}
