/**
 * Openings of a room that the answer names. Which wall or window that is, the model knows; the work, and what is told
 * of it, is that of the wand.
 */
import { allOrNothing } from '../../arch/edits/allOrNothing'
import { openingTarget, wallTarget } from '../../arch/edits/resolveTarget'
import { type RoomWall, wallsOfRooms } from '../../arch/edits/roomWalls'
import { runWandRequest } from '../../arch/edits/runRequest'
import { failed, type WandResult } from '../../arch/edits/wandResult'
import type { WandTarget } from '../../arch/edits/wandTarget'
import {
  OPENING_STYLE_IDS,
  OPENING_STYLES,
  type OpeningStyle,
  openingStyleOf,
} from '../../arch/walls/openingStyles'
import { wallInfo } from '../../arch/walls/wallInfo'
import { listWallOpenings, type WallOpening } from '../../arch/walls/wallOpenings'
import { vec3 } from '../../geometry/vec3'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { Model } from '../../model/document/model'
import { followingDoors } from '../../site/siting/moveOnSite'
import { isFiniteNumber, positiveLength } from './fields'
import { isRoomMeant } from './paint'
import type { ActionRun } from './run'
import type { AiAction } from './types'

const MOST_OPENINGS = 6

/** `change`: "wider", "narrower" or "remove" for those that are there; without it another one is added. */
export function changeRoomOpenings(run: ActionRun, houseId: string, action: AiAction) {
  const { model } = run
  const style = OPENING_STYLE_IDS.find((known) => known === action.style) ?? 'window'
  const rooms = wallsOfRooms(model, houseId, (room) => isRoomMeant(room, action.room), action.which)
  if (rooms.length === 0) throw new Error(tAiExec('errNoSuchRoom'))
  const walls = rooms.filter(({ isOuter }) => isOuter)
  if (walls.length === 0) throw new Error(tAiExec('errNoOuterWall'))
  const work =
    action.change === undefined
      ? () => add(run, walls, style, action)
      : () => change(run, walls, style, action)
  followingDoors(model, houseId, run.noteOnSite, work)
}

const sizesOf = ({ width, height }: AiAction) => {
  const [wide, high] = [positiveLength(width), positiveLength(height)]
  return { ...(wide && { width: wide }), ...(high && { height: high }) }
}

function add(run: ActionRun, walls: readonly RoomWall[], style: OpeningStyle, action: AiAction) {
  const { model } = run
  const said = sizesOf(action)
  const widths = said.width ? [said.width] : [OPENING_STYLES[style].width, ...(NARROWER[style] ?? [])]
  const count = isFiniteNumber(action.count) ? Math.min(action.count, MOST_OPENINGS) : 1
  for (let n = 0; n < count; n++) {
    const byRoom = walls.toSorted((a, b) => wallLeft(model, b) - wallLeft(model, a))
    const tries = widths.flatMap((width) => byRoom.map((wall) => ({ wall, width })))
    let refusal: string | null = null
    const isAdded = tries.some(({ wall, width }) => {
      const { applied, message } = addWithin(model, wall, { ...said, style, width })
      if (applied > 0) run.note(message)
      else refusal ??= message
      return applied > 0
    })
    if (!isAdded) throw new Error(refusal ?? tAiExec('errRoomFull'))
  }
}

/** Metres, where the usual one has no room and no width was said. */
const NARROWER: { readonly [S in OpeningStyle]?: readonly number[] } = {
  window: [0.9, 0.6],
  'french-window': [0.9],
  bay: [2.1, 1.9],
}

/** Metres of the room's wall without an opening. */
const wallLeft = (model: Model, wall: RoomWall) =>
  openingsIn(model, wall).reduce((left, { x0, x1 }) => left - (x1 - x0), wall.span[1] - wall.span[0])

/** In the middle, else towards an end: the free place nearest to a wish may lie in the next room. */
function addWithin(
  model: Model,
  wall: RoomWall,
  sizes: { style: OpeningStyle; width: number; height?: number },
): WandResult {
  const [from, to] = wall.span
  const beside = sizes.width / 2 + FROM_CORNER
  let result = failed(tAiExec('errRoomFull'))
  if (to - from < 2 * beside) return result
  for (const x of [(from + to) / 2, from + beside, to - beside]) {
    const target = { ...wallTarget(model, wall.path), local: vec3(x, 0, 1) }
    const isDone = allOrNothing(model, () => {
      const added = runWandRequest(
        model,
        target,
        { type: 'add-opening', count: 1, where: { kind: 'click' }, ...sizes },
        '',
      )
      const place = added.target?.opening
      const isInRoom = place ? place.x0 > from && place.x1 < to : false
      if (isInRoom || added.applied === 0) result = added
      return isInRoom
    })
    if (isDone) return result
  }
  return result
}

const FROM_CORNER = 0.2

const openingsIn = (model: Model, wall: RoomWall): WallOpening[] =>
  listWallOpenings(model, wall.id).filter(({ x0, x1 }) => {
    const middle = (x0 + x1) / 2
    return middle > wall.span[0] && middle < wall.span[1]
  })

function change(run: ActionRun, walls: readonly RoomWall[], style: OpeningStyle, action: AiAction) {
  const { model } = run
  const isMeant = (wall: RoomWall, opening: WallOpening) =>
    style === 'window'
      ? opening.kind === 'window'
      : openingStyleOf(opening, wallInfo(model, wall.id)) === style
  const found = walls.flatMap((wall) =>
    openingsIn(model, wall)
      .filter((opening) => isMeant(wall, opening))
      .map((opening) => openingTarget(model, wall.path, opening, null, 'front')),
  )
  if (found.length === 0) throw new Error(tAiExec('errNoOpening'))
  if (found.length > 1 && !action.all) throw new Error(tAiExec('errWhichOpening', { count: found.length }))
  if (action.change === 'remove' && !run.mayDelete(found[0]!.path[0]!)) {
    run.blockedDeletions++
    return
  }
  const results = found.map((target) => changeOne(model, target, action))
  if (results.every(({ applied }) => applied === 0)) throw new Error(results[0]!.message)
  for (const { message } of results) run.note(message)
}

/** A window that can't be wider for its neighbours may still be taller. */
function changeOne(model: Model, target: WandTarget, action: AiAction): WandResult {
  if (action.change === 'remove') return runWandRequest(model, target, { type: 'remove-opening' }, '')
  const sizes = sizesOf(action)
  const by = { sign: action.change === 'narrower' ? -1 : 1 } as const
  const edits = Object.keys(sizes).length > 0 ? [sizes] : [{ dw: by, dh: by }, { dw: by }, { dh: by }]
  let refused: WandResult | undefined
  for (const edit of edits) {
    const result = runWandRequest(model, target, { type: 'edit-opening', ...edit }, '')
    if (result.applied > 0) return result
    refused ??= result
  }
  return refused!
}
