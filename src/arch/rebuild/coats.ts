/**
 * The paint that the user gave to façades and rooms. A wall may close several rooms, and be longer or another one in
 * the new house: what was painted in a room stays with that room.
 */

import type { Model } from '../../model/document/model'
import {
  isPlainStretch,
  type PaintedSide,
  paintWallSide,
  paintWallStretch,
  wallSideMaterial,
  wallStretchMaterial,
} from '../edits/finishes'
import { stretchInRoom } from '../edits/roomWalls'
import type { Interval, LevelPlan, PlanWall } from '../house/records'
import type { ModelWall } from '../services/handEdits/modelWalls'

interface Stretch {
  room: string | null // its name; null for a façade from end to end
  side: PaintedSide
  span: Interval
}

export interface Coat extends Stretch {
  from: string | null
  to: string
}

/** A wall of a plan, with the part that stands for it. */
export interface PlacedWall {
  level: LevelPlan
  wall: PlanWall
  part: ModelWall
}

/** `fresh` is the model in which the same house stands as it was built. */
export function readCoats(model: Model, placed: PlacedWall, fresh: Model, asBuilt: ModelWall): Coat[] {
  const { id } = placed.part
  const inside = roomStretches(placed)
  const outside = inside.map((stretch): Stretch => ({ ...stretch, side: 'front' }))
  const isPatched = new Set(outside.map((stretch) => materialOf(model, id, stretch))).size > 1
  const facade: Stretch = { room: null, side: 'front', span: [0, placed.part.length] }
  const isOuter = placed.wall.kind === 'exterior'
  return [...inside, ...(!isOuter ? [] : isPatched ? outside : [facade])].flatMap((stretch) => {
    const [from, to] = [materialOf(fresh, asBuilt.id, stretch), materialOf(model, id, stretch)]
    const isCoat = to !== null && from !== to && isPlainStretch(model, id, stretch.side, stretch.span)
    return isCoat ? [{ ...stretch, from, to }] : []
  })
}

/**
 * Whether the coat belongs on this wall, and is there now. `shift` leads from places along the old wall to those along
 * this one; `isNew` rooms had another name, or were none. What the new house gave another material keeps that.
 */
export function layCoat(
  model: Model,
  placed: PlacedWall,
  { room, side, span, from, to }: Coat,
  shift = 0,
  isNew = (_room: string) => false,
): boolean {
  const middle = (span[0] + span[1]) / 2 + shift
  const isLeft = placed.level.rooms.some(({ name }) => name === room)
  const isMeant = (other: Stretch) =>
    other.room === room || (!isLeft && isNew(other.room!) && middle > other.span[0] && middle < other.span[1])
  const { id, length } = placed.part
  const places: Stretch[] =
    room === null ? [{ room, side, span: [0, length] }] : roomStretches(placed).filter(isMeant)
  const laid = places.map((place) => {
    const stretch = placed.wall.kind === 'exterior' ? { ...place, side } : place
    const now = materialOf(model, id, stretch)
    if (now !== from) return now === to
    if (room === null) return paintWallSide(model, id, side, to) > 0
    return paintWallStretch(model, id, stretch.side, stretch.span, to) > 0
  })
  return laid.some(Boolean)
}

const roomStretches = ({ level, wall }: PlacedWall): Stretch[] =>
  wall.guard
    ? []
    : level.rooms.flatMap((room) => {
        const stretch = stretchInRoom(level, wall, room)
        return stretch ? [{ ...stretch, room: room.name }] : []
      })

const materialOf = (model: Model, wallId: string, { room, side, span }: Stretch) =>
  room === null ? wallSideMaterial(model, wallId, side) : wallStretchMaterial(model, wallId, side, span)
