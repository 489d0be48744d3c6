/** Actions that add one plain body to the model. */
import { FEWEST_STEPS, MOST_STEPS } from '../../../shared/actions/solids'
import type { ActionOf } from '../../../shared/actions/table'
import { clampValue } from '../../geometry/plan/planGrid'
import { distanceXy } from '../../geometry/plan/planVectors'
import { vec3 } from '../../geometry/vec3'
import type { tAiExec } from '../../i18n/texts/aiExec'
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
import { refuse } from './refuse'
import type { ActionHandlers, ActionRun } from './run'

const SHORTEST_WALL = 0.05

export const SOLID_HANDLERS = {
  box(run, { origin, size, name, material }) {
    if (!origin || !size) refuse('errSize')
    const options = { origin: vec3(...origin), size: vec3(...size), name, material }
    keep(run, createBox(run.model, ROOT_ID, options), 'errSize')
  },

  cylinder(run, { center, radius, height, segments, name, material }) {
    if (!center || !radius || !height) refuse('errSize')
    const options = { center: vec3(...center), radius, height, segments, name, material }
    keep(run, createCylinder(run.model, ROOT_ID, options), 'errSize')
  },

  extrude: (run, action) => extrude(run, action, action.height),

  slab: (run, action) => extrude(run, action, action.thickness),

  wall(run, { from, to, height, thickness, elevation, name, material }) {
    if (!from || !to || !height || distanceXy(to, from) < SHORTEST_WALL) refuse('errWall')
    const line = { from: vec3(...from), to: vec3(...to) }
    const options = { ...line, height, thickness, elevation, name, material }
    keep(run, createWall(run.model, ROOT_ID, options), 'errWall')
  },

  roof(run, { footprint, elevation, style = 'gable', pitch, overhang, ridge, name, material }) {
    if (!footprint || elevation === undefined) refuse('errRoof')
    const shape = { footprint: corners(footprint), elevation, style, pitch, overhang, ridge }
    keep(run, createRoof(run.model, ROOT_ID, { ...shape, name, material }), 'errRoof')
  },

  stairs(run, { origin, width, rise, direction = 'x', steps, run: tread, name, material }) {
    if (!origin || !width || !rise) refuse('errStairs')
    const count = Math.round(steps ?? clampValue(rise / USUAL_RISER, FEWEST_STEPS, MOST_STEPS))
    const shape = { origin: vec3(...origin), width, rise, direction, steps: count, run: tread }
    keep(run, createStairs(run.model, ROOT_ID, { ...shape, name, material }), 'errStairs')
  },

  ground(run, { size, center, material }) {
    if (!size) refuse('errGround')
    const options = { size: vec3(...size), center: center && vec3(...center), material }
    run.remember('terrain', createGround(run.model, ROOT_ID, options).id)
  },
} satisfies Partial<ActionHandlers>

const USUAL_RISER = 0.17

function extrude(run: ActionRun, action: ActionOf<'extrude' | 'slab'>, height: number | undefined) {
  const { type: kind, points, elevation, name, material } = action
  if (!points || !height) refuse('errOutline')
  const options = { points: corners(points), height, kind, elevation, name, material }
  keep(run, createExtrusion(run.model, ROOT_ID, options), 'errOutline')
}

const corners = (points: readonly [number, number][]) => points.map((point) => vec3(...point))

/** A body without faces is none: its outline has no area. */
function keep(run: ActionRun, { id, name, definitionId }: Instance, failure: Parameters<typeof tAiExec>[0]) {
  if (run.model.def(definitionId).mesh.faces.size === 0) {
    deleteInstance(run.model, id)
    refuse(failure)
  }
  run.remember(name, id)
}
