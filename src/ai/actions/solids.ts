/** Actions that add one plain body to the model. */
import { clampValue } from '../../geometry/plan/planGrid'
import { tAiExec } from '../../i18n/texts/aiExec'
import { deleteInstance } from '../../model/assembly/instances'
import { ROOT_ID } from '../../model/document/model'
import type { Instance } from '../../model/document/records'
import { createRoof } from '../../model/primitives/roof'
import {
  createBox,
  createCylinder,
  createExtrusion,
  createGround,
  createWall,
} from '../../model/primitives/solids'
import { createStairs } from '../../model/primitives/stairs'
import {
  actionMaterial,
  actionName,
  actionPoint2,
  actionPoint3,
  actionPolygon,
  isFiniteNumber,
  positiveLength,
} from './fields'
import type { ActionHandlers, ActionRun } from './run'
import type { AiAction } from './types'

const SHORTEST_WALL = 0.05
const THINNEST_WALL = 0.02

export const SOLID_HANDLERS = {
  box(run, action) {
    const origin = actionPoint3(action.origin)
    const size = actionPoint3(action.size)
    if (!origin || !size || ![size.x, size.y, size.z].every((side) => positiveLength(side))) {
      throw new Error(tAiExec('errSize'))
    }
    keep(run, createBox(run.model, ROOT_ID, { origin, size, ...lookOf(action) }), 'errSize')
  },

  cylinder(run, action) {
    const center = actionPoint3(action.center)
    const radius = positiveLength(action.radius)
    const height = positiveLength(action.height)
    if (!center || !radius || !height) throw new Error(tAiExec('errSize'))
    const segments = isFiniteNumber(action.segments) ? action.segments : undefined
    const options = { center, radius, height, segments, ...lookOf(action) }
    keep(run, createCylinder(run.model, ROOT_ID, options), 'errSize')
  },

  extrude: (run, action) => extrude(run, action, 'extrude', action.height),

  slab: (run, action) => extrude(run, action, 'slab', action.thickness),

  wall(run, action) {
    const from = actionPoint2(action.from)
    const to = actionPoint2(action.to)
    const height = positiveLength(action.height)
    if (!from || !to || !height || Math.hypot(to.x - from.x, to.y - from.y) < SHORTEST_WALL) {
      throw new Error(tAiExec('errWall'))
    }
    const thickness = positiveLength(action.thickness, THINNEST_WALL)
    const options = { from, to, height, thickness, elevation: elevationOf(action), ...lookOf(action) }
    keep(run, createWall(run.model, ROOT_ID, options), 'errWall')
  },

  roof(run, action) {
    const footprint = actionPolygon(action.footprint)
    const elevation = elevationOf(action)
    if (!footprint || elevation === undefined) throw new Error(tAiExec('errRoof'))
    const { style, ridge, pitch, overhang } = action
    const options = {
      footprint,
      elevation,
      style: style === 'hip' || style === 'flat' || style === 'shed' ? style : 'gable',
      pitch: isFiniteNumber(pitch) ? clampValue(pitch, 3, 75) : undefined,
      overhang: isFiniteNumber(overhang) ? clampValue(overhang, 0, 3) : undefined,
      ridge: ridge === 'x' || ridge === 'y' ? ridge : undefined,
      ...lookOf(action),
    } as const
    keep(run, createRoof(run.model, ROOT_ID, options), 'errRoof')
  },

  stairs(run, action) {
    const origin = actionPoint3(action.origin)
    const width = positiveLength(action.width)
    const rise = positiveLength(action.rise)
    if (!origin || !width || !rise) throw new Error(tAiExec('errStairs'))
    const { direction, steps } = action
    const options = {
      origin,
      width,
      rise,
      direction: direction === '-x' || direction === 'y' || direction === '-y' ? direction : 'x',
      steps: clampValue(Math.round(isFiniteNumber(steps) ? steps : rise / 0.17), 2, 60),
      run: positiveLength(action.run),
      ...lookOf(action),
    } as const
    keep(run, createStairs(run.model, ROOT_ID, options), 'errStairs')
  },

  ground(run, action) {
    const size = actionPoint2(action.size)
    if (!size || !positiveLength(size.x) || !positiveLength(size.y)) throw new Error(tAiExec('errGround'))
    const center = actionPoint2(action.center)
    const material = actionMaterial(action.material)
    run.remember('terrain', createGround(run.model, ROOT_ID, { size, center, material }).id)
  },
} satisfies Partial<ActionHandlers>

function extrude(run: ActionRun, action: AiAction, kind: 'extrude' | 'slab', thickness: unknown) {
  const points = actionPolygon(action.points)
  const height = positiveLength(thickness)
  if (!points || !height) throw new Error(tAiExec('errOutline'))
  const options = { points, height, kind, elevation: elevationOf(action), ...lookOf(action) }
  keep(run, createExtrusion(run.model, ROOT_ID, options), 'errOutline')
}

const lookOf = ({ name, material }: AiAction) => ({
  name: actionName(name, undefined),
  material: actionMaterial(material),
})

const elevationOf = ({ elevation }: AiAction) => (isFiniteNumber(elevation) ? elevation : undefined)

/** A body without faces is none: its outline has no area. */
function keep(run: ActionRun, { id, name, definitionId }: Instance, failure: Parameters<typeof tAiExec>[0]) {
  if (run.model.def(definitionId).mesh.faces.size === 0) {
    deleteInstance(run.model, id)
    throw new Error(tAiExec(failure))
  }
  run.remember(name, id)
}
