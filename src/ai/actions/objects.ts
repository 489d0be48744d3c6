/** The action that sets down ready-made objects: where it says, or where they make sense. */

import { clampValue } from '../../geometry/plan/planGrid'
import { tAiExec } from '../../i18n/texts/aiExec'
import { ROOT_ID } from '../../model/document/model'
import { placePlant } from '../../site/garden/placePlant'
import { FREE_OBJECT_CATALOGUE, FREE_OBJECT_KINDS } from '../../site/objects/catalogue'
import { clampFreeObjectSize, insertFreeObject } from '../../site/objects/insertFreeObject'
import { surfaceAt } from '../../site/objects/surfaceAt'
import { actionName, actionPoint2, actionPoint3, isFiniteNumber } from './fields'
import { OBJECT_GAP, type ObjectSpot, placeBarbecues, placeObjectsInView } from './objectPlacement'
import { placeBeside } from './placeBeside'
import type { ActionHandler, ActionRun } from './run'
import type { AiAction } from './types'

const MOST_AT_ONCE = 10

export const runObjectAction: ActionHandler = (run, action) => {
  const { model } = run
  const kind = FREE_OBJECT_KINDS.find((known) => known === action.kind)
  if (!kind) throw new Error(tAiExec('errObject'))
  const count = isFiniteNumber(action.count) ? clampValue(Math.round(action.count), 1, MOST_AT_ONCE) : 1
  const [width, , depth] = clampFreeObjectSize(kind, { width: action.width, depth: action.depth })
  const own = actionName(action.name, undefined)
  const title = own ?? FREE_OBJECT_CATALOGUE[kind].name
  const { height, material, chairs } = action

  for (const [k, spot] of spotsFor(run, action, width, depth, count).entries()) {
    const { x, y, rot: rotation } = spot
    const point = { x, y, z: spot.z ?? surfaceAt(model, x, y) }
    const name = count > 1 ? `${title} ${k + 1}` : own
    if (kind === 'tree') {
      const tall = isFiniteNumber(height) && height > 0.5 ? height : undefined
      const options = { height: tall, rotation, cache: run.cache, name: name ?? title }
      const tree = placePlant(model, 'feuillu', point, options)
      run.remember(tree.name, tree.id)
    } else {
      const options = { width, height, depth, rotation, material, chairs, name }
      const object = insertFreeObject(model, ROOT_ID, kind, point, options)
      run.remember(object.name || `objet-${k}`, object.id)
      run.recall(title, object.id) // any of a row
    }
  }
}

/** Spots without a height are on the ground, which the service does not know: it may give two coordinates. */
function spotsFor(
  run: ActionRun,
  { kind, position, rotation, near, on, asked }: AiAction,
  width: number,
  depth: number,
  count: number,
): (ObjectSpot & { z?: number })[] {
  const isOnGround = Array.isArray(position) && position.length === 2
  const place = isOnGround ? actionPoint2(position) : actionPoint3(position)
  if (place) {
    const rot = isFiniteNumber(rotation) ? rotation : 0
    const turn = (rot * Math.PI) / 180
    return Array.from({ length: count }, (_, k) => {
      const aside = k * (width + OBJECT_GAP)
      return { ...place, x: place.x + aside * Math.cos(turn), y: place.y + aside * Math.sin(turn), rot }
    })
  }
  if (typeof near === 'string') {
    const beside = placeBeside(run, { near, isOn: on === true, size: [width, depth], count })
    if (beside.length > 0) return beside
    if (!asked) run.note(tAiExec('placedElsewhere'))
  }
  const newHouse = LIVED_WITH.has(kind) ? run.lastHouse : null
  const onTerrace = newHouse
    ? placeBeside(run, { near: 'terrace', isOn: true, size: [width, depth], count })
    : []
  if (onTerrace.length > 0) return onTerrace
  const around = kind === 'bbq' ? placeBarbecues(run.model, count, Math.max(width, depth) / 2 + 0.3) : []
  return around.length === count ? around : placeObjectsInView(run.editor, width, depth, count, newHouse)
}

/** People have them on the garden side of their house. */
const LIVED_WITH = new Set<unknown>(['table', 'chair', 'bench', 'lounger', 'parasol', 'pergola'])
