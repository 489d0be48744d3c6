/** The rooms of a level between its walls. */

import { round4 } from '../../../geometry/plan/planGrid'
import { type PlanPoint, round4Xy } from '../../../geometry/plan/planVectors'
import { coverWithLargestRects, subtractRects } from '../../../geometry/plan/rectCover'
import { type PlanRect, rectArea } from '../../../geometry/plan/rects'
import { signedAreaXy } from '../../../geometry/polygon'
import { cutRectsByBevels, cutRoomOutline } from '../cornerCuts'
import type { PlanRoom, PlanWall } from '../records'
import type { AppliedCut } from './applyCornerCuts'
import type { LevelInput } from './layoutLevel'

export function buildRooms(
  level: LevelInput,
  walls: readonly PlanWall[],
  owner: readonly number[],
  cuts: readonly AppliedCut[],
): PlanRoom[] {
  const { rooms, wallThickness } = level
  const wallRects = walls.filter((wall) => !wall.slant).map((wall) => wall.rect)
  return rooms.map((room, index) => {
    const floor = subtractRects(room.rect, wallRects).map(roundRect)
    const planRoom: PlanRoom = {
      index,
      name: room.name,
      usage: room.usage,
      rect: room.rect,
      interior: largestRect(floor) ?? room.rect,
      floor,
      area: floorArea(floor),
      facade: [],
      access: null,
      parent: null,
      via: findVia(level, index),
      part: owner[index] === index ? null : owner[index]!,
    }
    const ownCuts = cuts.filter((cut) => cut.room === index && cut.wall !== -1)
    if (ownCuts.length > 0) cutRoom(planRoom, ownCuts, wallThickness)
    return planRoom
  })
}

function cutRoom(room: PlanRoom, cuts: readonly AppliedCut[], wallThickness: number): void {
  const { rects, polys } = cutRectsByBevels(room.floor, cuts, wallThickness)
  Object.assign(room, withFloor(room, rects.map(roundRect), polys))
  room.shape = cutRoomOutline(
    room.rect,
    cuts.map(({ cut }) => cut),
  ).map(round4Xy)
  room.slants = cuts.map((cut) => cut.wall)
}

export function withFloor(room: PlanRoom, floor: PlanRect[], bevel?: PlanPoint[][]): PlanRoom {
  const interior = largestRect(floor) ?? room.interior
  return { ...room, floor, interior, area: floorArea(floor, bevel), ...(bevel && { bevel }) }
}

function findVia({ index: level, rooms, findings }: LevelInput, index: number): number | null {
  const { name, via } = rooms[index]!
  if (!via) return null
  const found = rooms.findIndex((room) => room.name === via)
  if (found !== -1 && found !== index) return found
  findings.push({ kind: 'via-missing', level, room: name, via })
  return null
}

function roundRect(rect: PlanRect): PlanRect {
  return [round4(rect[0]), round4(rect[1]), round4(rect[2]), round4(rect[3])]
}

function largestRect(rects: readonly PlanRect[]): PlanRect | undefined {
  return rects.length > 1 ? coverWithLargestRects(rects, 1)[0] : rects[0]
}

function floorArea(rects: readonly PlanRect[], polygons: readonly PlanPoint[][] = []): number {
  const sum = rects.reduce((sum, rect) => sum + rectArea(rect), 0)
  return round4(sum + polygons.reduce((sum, polygon) => sum + Math.abs(signedAreaXy(polygon)), 0))
}
