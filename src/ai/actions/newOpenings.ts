/** New openings in the outer walls of a room: at a free place, or where another one stands. */
import { allOrNothing } from '../../arch/edits/allOrNothing'
import { openingTarget, wallTarget } from '../../arch/edits/resolveTarget'
import type { RoomWall } from '../../arch/edits/roomWalls'
import { runWandRequest } from '../../arch/edits/runRequest'
import { failed, type WandResult } from '../../arch/edits/wandResult'
import type { WandTarget } from '../../arch/edits/wandTarget'
import { OPENING_STYLE_IDS, OPENING_STYLES, type OpeningStyle } from '../../arch/walls/openingStyles'
import { listWallOpenings, type WallOpening } from '../../arch/walls/wallOpenings'
import { vec3 } from '../../geometry/vec3'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { Model } from '../../model/document/model'
import { isFiniteNumber, positiveLength } from './fields'
import { looksTowards } from './meantWalls'
import type { ActionRun } from './run'
import type { AiAction } from './types'

const MOST_OPENINGS = 6

interface Sizes {
  style: OpeningStyle
  width: number
  height?: number
}

export const sizesOf = ({ width, height }: AiAction) => {
  const [wide, high] = [positiveLength(width), positiveLength(height)]
  return { ...(wide && { width: wide }), ...(high && { height: high }) }
}

export function addToRoom(run: ActionRun, walls: readonly RoomWall[], style: OpeningStyle, action: AiAction) {
  const { model } = run
  const said = sizesOf(action)
  const isMeant = looksTowards(model, action.outlook) // where it can be
  const widths = said.width ? [said.width] : [OPENING_STYLES[style].width, ...(NARROWER[style] ?? [])]
  const count = isFiniteNumber(action.count) ? Math.min(action.count, MOST_OPENINGS) : 1
  for (let n = 0; n < count; n++) {
    const byRoom = [...walls].sort(
      (a, b) => Number(isMeant(b)) - Number(isMeant(a)) || wallLeft(model, b) - wallLeft(model, a),
    )
    const tries = widths.flatMap((width) => byRoom.map((wall) => ({ wall, width })))
    let refusal: string | null = null
    const isAdded = tries.some(({ wall, width }) => {
      const { applied, message } = addWithin(model, wall, { ...said, style, width })
      if (applied > 0) run.note(message)
      else refusal ??= message
      return applied > 0
    })
    if (isAdded || replaceNarrower(run, byRoom, { ...said, style, width: widths[0]! })) continue
    if (n === 0) throw new Error(refusal ?? tAiExec('errRoomFull'))
    return run.note(refusal ?? tAiExec('errRoomFull')) // the first ones stand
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
function addWithin(model: Model, wall: RoomWall, sizes: Sizes): WandResult {
  const [from, to] = wall.span
  const beside = sizes.width / 2 + FROM_CORNER
  if (to - from < 2 * beside) return failed(tAiExec('errRoomFull'))
  let result = failed(tAiExec('errRoomFull'))
  for (const x of [(from + to) / 2, from + beside, to - beside]) {
    result = addAt(model, wall, x, sizes)
    if (result.applied > 0) return result
  }
  return result
}

const FROM_CORNER = 0.2

/** Only within the room. */
function addAt(model: Model, wall: RoomWall, x: number, sizes: Sizes): WandResult {
  const [from, to] = wall.span
  let result = failed(tAiExec('errRoomFull'))
  const target = { ...wallTarget(model, wall.path), local: vec3(x, 0, 1) }
  allOrNothing(model, () => {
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
  return result
}

/** A wide bay takes the place of a window that is narrower, where no wall is free. */
function replaceNarrower(run: ActionRun, walls: readonly RoomWall[], sizes: Sizes): boolean {
  const { model } = run
  if (sizes.style !== 'bay' && sizes.style !== 'french-window') return false
  return walls.some((wall) =>
    openingsIn(model, wall).some((opening) => {
      if (opening.kind !== 'window' || opening.x1 - opening.x0 >= sizes.width) return false
      const target = openingTarget(model, wall.path, opening, null, 'front')
      const { applied, message } = exchange(model, wall, target, sizes)
      if (applied > 0) run.note(`${message} ${tAiExec('insteadOfWindow')}`)
      return applied > 0
    }),
  )
}

/** As wide as the old one, unless told. `by`: the style of what comes instead. */
export function inPlaceOf(model: Model, wall: RoomWall, target: WandTarget, action: AiAction): WandResult {
  const style = OPENING_STYLE_IDS.find((known) => known === action.by) ?? 'window'
  const { x0 = 0, x1 = 0 } = target.opening ?? {}
  const said = sizesOf(action)
  const widths = said.width ? [said.width] : [OPENING_STYLES[style].width, x1 - x0]
  let result = failed(tAiExec('errRoomFull'))
  for (const width of widths) {
    result = exchange(model, wall, target, { ...said, style, width })
    if (result.applied > 0) return result
  }
  return result
}

function exchange(model: Model, wall: RoomWall, target: WandTarget, sizes: Sizes): WandResult {
  const { x0 = 0, x1 = 0 } = target.opening ?? {}
  let result = failed(tAiExec('errRoomFull'))
  allOrNothing(model, () => {
    const removed = runWandRequest(model, target, { type: 'remove-opening' }, '')
    result = removed.applied > 0 ? addAt(model, wall, (x0 + x1) / 2, sizes) : removed
    return result.applied > 0
  })
  return result
}

export const openingsIn = (model: Model, wall: RoomWall): WallOpening[] =>
  listWallOpenings(model, wall.id).filter(({ x0, x1 }) => {
    const middle = (x0 + x1) / 2
    return middle > wall.span[0] && middle < wall.span[1]
  })
