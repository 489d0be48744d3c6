/** Actions that move, copy, group and name objects. Points and axes are those of the model, wherever the object lies. */

import {
  invertMat4,
  type Mat4,
  multiplyMat4,
  rotationMat4,
  scaleMat4,
  translationMat4,
} from '../../geometry/mat4'
import { clampValue } from '../../geometry/plan/planGrid'
import type { Vec2 } from '../../geometry/vec3'
import { AXIS_Z, scaleVec3, subVec3, type Vec3, vec3, ZERO_VEC3 } from '../../geometry/vec3'
import { tAiExec } from '../../i18n/texts/aiExec'
import { makeGroupFromSelection } from '../../model/assembly/group'
import { tModel } from '../../model/document/messages'
import { MOST_OBJECTS, ROOT_ID } from '../../model/document/model'
import { countPlaced } from '../../model/document/queries'
import { stayingOnGround } from '../../site/objects/stayingOnGround'
import { copyOnSite, moveOnSite } from '../../site/siting/moveOnSite'
import { keepingPlatforms } from '../../site/terrain/seating'
import { objectBounds } from '../objectBounds'
import { actionName, actionPoint2, actionPoint3, isFiniteNumber } from './fields'
import type { ActionHandlers, ActionRun } from './run'

const MOST_COPIES = 100
const LARGEST_FACTOR = 100
const LEAST_STEP = 0.015 // metres; nobody sees less
const LONGEST_REFERENCE = 80 // in a message
/** Forty houses with all their services, at 40 MB each. */
const MOST_FACES = 1_000_000

export const ARRANGE_HANDLERS = {
  move(run, { target, by, to }) {
    const found = run.resolveToChange(target)
    const ids = wholeObjects(run, found)
    if (found.length === 0) {
      throw new Error(tAiExec('errNotFound', { ref: String(target).slice(0, LONGEST_REFERENCE) }))
    }
    if (ids.length === 0) throw new Error(tAiExec('errMove'))
    const place = actionPoint3(to)
    for (const id of ids) {
      const bounds = place && objectBounds(run.model, run.pathTo(id))
      const offset = place && bounds ? subVec3(place, bounds.min) : actionPoint3(by)
      if (!offset) throw new Error(tAiExec('errMove'))
      if (Math.hypot(offset.x, offset.y, offset.z) < LEAST_STEP) continue
      const settle = !place && offset.z === 0 ? stayingOnGround(run.model, id) : null
      rearrange(run, id, translationMat4(offset))
      settle?.()
    }
  },

  rotate(run, { target, angle, towards, pivot }) {
    const ids = wholeObjects(run, run.resolveToChange(target))
    const goal = actionPoint2(towards)
    if (ids.length === 0 || !(goal || isFiniteNumber(angle))) throw new Error(tAiExec('errRotate'))
    for (const id of ids) {
      const turn = goal ? turnToFace(run, id, goal) : ((angle as number) * Math.PI) / 180 // one of the two is there
      rearrange(run, id, rotationMat4(AXIS_Z, turn, actionPoint3(pivot) ?? footOf(run, id)))
    }
  },

  scale(run, { target, factor, pivot }) {
    const ids = wholeObjects(run, run.resolveToChange(target))
    const factors = isFiniteNumber(factor) ? vec3(factor, factor, factor) : actionPoint3(factor)
    const isSound = (value: number) => value > 0 && value <= LARGEST_FACTOR
    if (ids.length === 0 || !factors || ![factors.x, factors.y, factors.z].every(isSound)) {
      throw new Error(tAiExec('errScale'))
    }
    for (const id of ids) {
      const matrix = scaleMat4(factors, actionPoint3(pivot) ?? footOf(run, id))
      // scaled down again and again, an object would vanish for good
      if (!invertMat4(inParent(run, id, matrix))) throw new Error(tAiExec('errScale'))
      rearrange(run, id, matrix)
    }
  },

  copy(run, { target, by, count, name }) {
    const { model } = run
    const ids = wholeObjects(run, run.resolve(target))
    const step = actionPoint3(by)
    if (ids.length === 0 || !step) throw new Error(tAiExec('errCopy'))
    const copies = isFiniteNumber(count) ? clampValue(Math.round(count), 1, MOST_COPIES) : 1
    const title = actionName(name, null)
    for (const id of ids) {
      assertRoomFor(run, id, copies)
      const settle = step.z === 0 ? stayingOnGround(model, id) : null
      for (let k = 1; k <= copies; k++) {
        const place = inParent(run, id, translationMat4(scaleVec3(step, k)))
        const { copies: made, notes } = copyOnSite(model, [id], () => place)
        const copy = made[0]!
        run.noteOnSite(...notes)
        settle?.(copy)
        if (title === null) run.countCreated(copy)
        else {
          const own = copies === 1 ? title : `${title} ${k}`
          model.updateInstance(copy, { name: own })
          run.remember(own, copy)
        }
      }
    }
  },

  group(run, { targets, name }) {
    const { model } = run
    const members = [...new Set(listOf(targets).flatMap((target) => run.resolveToChange(target)))].filter(
      (id) => model.root.instances.has(id),
    )
    if (members.length === 0) throw new Error(tAiExec('errGroup'))
    const title = actionName(name, 'Groupe')
    const isOwn = members.every((id) => run.isCreated(id))
    const selection = { faces: [], edges: [], instances: members }
    const { id } = keepingPlatforms(model, () =>
      makeGroupFromSelection(model, ROOT_ID, selection, { name: title }),
    )
    if (isOwn) run.remember(title, id)
    else run.rememberKept(title, id)
  },

  rename(run, { target, name }) {
    const [id] = run.resolve(target)
    const title = actionName(name, null)
    if (id === undefined || title === null) throw new Error(tAiExec('errRename'))
    run.model.updateInstance(id, { name: title })
    run.recall(title, id)
  },

  select(run, { targets }) {
    run.selected.push(...listOf(targets).flatMap((target) => run.resolve(target)))
  },
} satisfies Partial<ActionHandlers>

/** Without the wall of a picked opening: what is asked of a window must not happen to its wall. */
function wholeObjects(run: ActionRun, ids: readonly string[]): string[] {
  return ids.filter((id) => !(run.target?.opening && id === run.targetId))
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** By quarters, so that things stay in line; the front of a ready-made object looks along its own -y. */
function turnToFace(run: ActionRun, id: string, goal: Vec2): number {
  const { transform } = run.model.instance(id)
  const { x, y } = footOf(run, id)
  const now = Math.atan2(-transform[5], -transform[4])
  const quarters = (Math.atan2(goal.y - y, goal.x - x) - now) / (Math.PI / 2)
  return Math.round(quarters) * (Math.PI / 2)
}

/** The middle of its underside: what stands there goes on standing there. */
function footOf(run: ActionRun, id: string): Vec3 {
  const bounds = objectBounds(run.model, run.pathTo(id))
  if (!bounds) return ZERO_VEC3
  const { min, max } = bounds
  return vec3((min.x + max.x) / 2, (min.y + max.y) / 2, min.z)
}

function rearrange(run: ActionRun, id: string, matrix: Mat4) {
  const place = inParent(run, id, matrix)
  run.noteOnSite(...moveOnSite(run.model, [id], () => place))
}

/** The object's transform once `matrix` has been applied to it in the model. */
function inParent(run: ActionRun, id: string, matrix: Mat4): Mat4 {
  const { transform } = run.model.instance(id)
  const parents = run.pathTo(id).slice(0, -1)
  if (parents.length === 0) return multiplyMat4(matrix, transform)
  const toModel = run.model.pathMatrix(parents)
  const back = invertMat4(toModel)
  if (!back) throw new Error(tAiExec('error')) // flattened with all that it holds
  return multiplyMat4(back, multiplyMat4(matrix, multiplyMat4(toModel, transform)))
}

/** Copies of copies grow fast, and a page that runs out of memory takes the user's work with it. */
function assertRoomFor({ model }: ActionRun, id: string, copies: number) {
  const { faces, groups, components } = countPlaced(model, model.instance(id).definitionId)
  const now = model.stats()
  const isTooMuch =
    now.faces + copies * faces > MOST_FACES ||
    now.groups + now.components + copies * (1 + groups + components) > MOST_OBJECTS
  if (isTooMuch) throw new Error(tModel('tooManyObjects', { count: MOST_OBJECTS }))
}
