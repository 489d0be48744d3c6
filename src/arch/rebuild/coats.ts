/**
 * The paint that the user gave to façades and rooms. A wall may close several rooms, and be longer or another one in
 * the new house: what was painted in a room stays with that room.
 */

import { lengthXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { rectCenter } from '../../geometry/plan/rects'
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
import { framePoint, wallFrame } from '../house/build/wallFrame'
import { wallSideOfRoom } from '../house/layout/sides'
import type { HouseLayout, Interval, LevelPlan, PlanRoom, PlanWall, Side } from '../house/records'
import type { ModelWall } from '../services/handEdits/modelWalls'
import { type RoomsAnew, wholeRoom } from './sameRooms'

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
  const { id, length } = placed.part
  const stretches = stretchesOf(placed)
  const [outside, inside] = [stretches.filter(isOutside), stretches.filter((one) => !isOutside(one))]
  const isPatched = new Set(outside.map((stretch) => materialOf(model, id, stretch))).size > 1
  const facade: Stretch = { room: null, side: 'front', span: [0, length] }
  const isOuter = placed.wall.kind === 'exterior'
  return [...inside, ...(isOuter && !isPatched ? [facade] : outside)].flatMap(({ room, side, span }) => {
    const stretch = { room, side, span }
    const [from, to] = [materialOf(fresh, asBuilt.id, stretch), materialOf(model, id, stretch)]
    const isCoat = to !== null && from !== to && isPlainStretch(model, id, side, span)
    return isCoat ? [{ ...stretch, from, to }] : []
  })
}

/** Whether the coat is there now. Façades that the new house gave another material keep that. */
export function layCoat(model: Model, wallId: string, { from, to, ...stretch }: Coat): boolean {
  const { room, side, span } = stretch
  const now = materialOf(model, wallId, stretch)
  if (now !== from) return now === to
  const painted =
    room === null ? paintWallSide(model, wallId, side, to) : paintWallStretch(model, wallId, side, span, to)
  return painted > 0
}

interface OldWall {
  level: number
  plan: PlanWall
  coats: readonly Coat[]
}

/**
 * Each room has its colours on the walls that it has now: one that was all of one colour is so again, else a wall looks
 * as the nearest one on the same side did. Answers the rooms that lose a colour.
 */
export function paintRooms(
  model: Model,
  walls: readonly PlacedWall[],
  { layout, old, rooms }: { layout: HouseLayout; old: readonly OldWall[]; rooms: RoomsAnew },
): PlanRoom[] {
  const had = old.flatMap(({ level, plan, coats }) =>
    stretchesOf({ level: layout.levels[level]!, wall: plan }).map((stretch) => ({
      ...stretch,
      coat: coats.find(({ room, side }) => room === stretch.room && side === stretch.side) ?? null,
    })),
  )
  const has = walls.flatMap((placed) =>
    stretchesOf(placed).map((stretch) => ({ ...stretch, wallId: placed.part.id })),
  )
  const painted = new Set(had.flatMap(({ coat, whole }) => (coat ? [whole] : [])))
  return [...painted].filter((room) => {
    const there = rooms.get(room)?.room
    return [true, false].some((isFront) => {
      const isMeant = (one: RoomStretch) => isOutside(one) === isFront
      const before = had.filter((one) => one.whole === room && isMeant(one))
      const colours = new Set(before.map(({ coat }) => coat?.to))
      const isPlain = !isFront && colours.size === 1
      const laid = has
        .filter((one) => one.whole === there && isMeant(one))
        .map(({ wallId, ...now }) => {
          const coat = isPlain ? before[0]!.coat : (nearest(now, before)?.coat ?? null)
          if (!coat) return undefined
          const from = isFront ? coat.from : materialOf(model, wallId, now)
          return layCoat(model, wallId, { ...now, from, to: coat.to }) ? coat.to : undefined
        })
      return [...colours].some((colour) => colour !== undefined && !laid.includes(colour))
    })
  })
}

const nearest = <Other extends RoomStretch>(to: RoomStretch, others: readonly Other[]): Other | undefined => {
  const distance = ({ at }: RoomStretch) => lengthXy(subXy(at, to.at))
  return others.filter(({ facing }) => facing === to.facing).sort((a, b) => distance(a) - distance(b))[0]
}

interface RoomStretch extends Stretch {
  whole: PlanRoom
  facing: Side | null // null for a slanted wall
  at: PlanPoint // its middle, from that of the room
  isOuter: boolean
}

const isOutside = ({ isOuter, side }: RoomStretch) => isOuter && side === 'front'

/** Of all rooms along a wall, and of the façade before them. */
const stretchesOf = ({ level, wall }: Omit<PlacedWall, 'part'>): RoomStretch[] =>
  wall.guard
    ? []
    : level.rooms.flatMap((room) => {
        const stretch = stretchInRoom(level, wall, room)
        if (!stretch) return []
        const whole = wholeRoom(level, room)
        const [from, to] = stretch.span
        const middle = framePoint(wallFrame(wall, level), (from + to) / 2, 0)
        const isOuter = wall.kind === 'exterior'
        const inside: RoomStretch = {
          ...stretch,
          room: room.name,
          whole,
          facing: wallSideOfRoom(room, wall),
          at: subXy(middle, rectCenter(whole.interior)),
          isOuter,
        }
        return isOuter ? [inside, { ...inside, side: 'front' }] : [inside]
      })

const materialOf = (model: Model, wallId: string, { room, side, span }: Stretch) =>
  room === null ? wallSideMaterial(model, wallId, side) : wallStretchMaterial(model, wallId, side, span)
