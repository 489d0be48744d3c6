/** The entrance door: in the room the programme names, on the north side if it is nearly as good. */
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import type { LayoutFinding } from '../findings'
import type { HouseEntrance, HouseProgram, LevelWork, PlanRoom, PlanWall } from '../records'
import {
  addOpening,
  facadeInterval,
  isAtLeast,
  lengthOf,
  OPENING_MARGIN,
  onWall,
  tallOpeningHeight,
} from './openingSpans'

const MIN_ENTRANCE = 0.8
const ENTRANCE_WIDTH = 1
const NORTH_BONUS = 3

interface PlacedEntrance extends HouseEntrance {
  room: number
}

export function placeEntrance(
  program: HouseProgram,
  work: LevelWork,
  findings: LayoutFinding[],
): PlacedEntrance | null {
  const { index: level, rooms, walls, height } = work.plan
  const named = program.entrance ? rooms.find((room) => room.name === program.entrance) : undefined
  const withFacade = rooms.filter((room) => room.facade.length > 0)
  const candidates = [
    named,
    ...(['entry', 'living', 'corridor'] as const).flatMap((usage) =>
      withFacade.filter((room) => room.usage === usage),
    ),
    ...withFacade,
  ]
  for (const room of candidates) {
    const place = room && bestFacade(room, walls)
    if (!place) continue
    const { piece, interval } = place
    const wall = walls[piece.wall]!
    const center = (interval[0] + interval[1]) / 2
    const modern = program.design?.family === 'modern'
    const opening = addOpening(work, {
      kind: 'door',
      role: 'entrance',
      wall: piece.wall,
      center,
      width: Math.min(ENTRANCE_WIDTH, lengthOf(interval)),
      height: Math.min(modern ? tallOpeningHeight(height) : 2.15, height - 0.1),
      sill: 0,
      rooms: [room.index],
    })
    room.access = opening
    if (program.entrance && room !== named) {
      findings.push({ kind: 'entrance-elsewhere', level, room: room.name, wanted: program.entrance })
    }
    const at = work.plan.openings[opening]!.center
    const point: PlanPoint = wall.axis === 'x' ? [at, piece.line] : [piece.line, at]
    return { opening, outward: wall.outward ?? [0, 1], point, room: room.index }
  }
  findings.push({ kind: 'no-entrance' })
  return null
}

function bestFacade(room: PlanRoom, walls: readonly PlanWall[]) {
  let best = null
  let bestScore = -Infinity
  for (const piece of room.facade) {
    const wall = walls[piece.wall]
    const side = wall && facadeInterval(room, piece, wall, OPENING_MARGIN)
    const interval = side && onWall(wall, side)
    if (!interval || !isAtLeast(lengthOf(interval), MIN_ENTRANCE)) continue
    const score = lengthOf(interval) + (piece.side === 'N' ? NORTH_BONUS : 0)
    if (score <= bestScore) continue
    best = { piece, interval }
    bestScore = score
  }
  return best
}
