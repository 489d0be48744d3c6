/**
 * The floors of a level: the structural slab, beams under upper walls, and in every room the screed
 * with its finish, which runs on through the door openings.
 */

import { round4 } from '../../../geometry/plan/planGrid'
import { pointsBoundsXy } from '../../../geometry/plan/planVectors'
import { rectArea } from '../../../geometry/plan/rects'
import { signedAreaXy } from '../../../geometry/polygon'
import { FLOOR_FINISH_BY_USAGE } from '../catalogue/usages'
import { stairVoids } from '../layout/levels'
import { openingSpan } from '../layout/sides'
import type { PlanOpening } from '../records'
import { isLowOpening, TRANSFER_BEAM_DEPTH, transferBeams } from '../structure/bearing'
import { FLOOR_FINISH_DEPTH, FLOOR_FINISH_THICKNESS, floorLayers } from '../structure/buildUps'
import { coverArea, type PlanCover, upperSlabCover } from '../structure/covers'
import { masonryThickness } from '../structure/masonry'
import { addStructurePart, type LevelBuildContext } from './context'
import { buildTilingAndPlinths } from './tilingParts'
import { buildOutlinePrisms, buildPolygonPrism, plasterCeiling, prismsOfUnion } from './unionPrisms'
import { framePolygon, localSpan, wallFrame } from './wallFrame'

const MIN_OPENING_FLOOR = 1e-5

export function buildFloors(context: LevelBuildContext): void {
  if (context.prev) {
    buildUpperSlab(context)
    buildBeams(context)
  } else buildGroundSlab(context)
  buildRoomFloors(context)
  buildTilingAndPlinths(context.model, context.parent, context.level, context.fixtures)
}

function buildGroundSlab({ model, program, level, parent }: LevelBuildContext): void {
  const area = level.rooms.reduce(
    (sum, { shape, rect }) => sum + (shape ? signedAreaXy(shape) : rectArea(rect)),
    0,
  )
  const { build } = addStructurePart(model, parent, 'Dalle', program.materials.slab || 'beton', {
    type: 'slab',
    thickness: round4(program.slabThickness - FLOOR_FINISH_DEPTH),
    area: round4(area),
  })
  buildOutlinePrisms(build, level.loops, [0, round4(level.z - FLOOR_FINISH_DEPTH)])
}

function buildUpperSlab({ model, program, layout, level, parent }: LevelBuildContext): void {
  const cover = upperSlabCover(program, layout, level)
  const { build } = addStructurePart(model, parent, 'Plancher', program.materials.slab || 'beton', {
    type: 'slab',
    thickness: round4(program.slabThickness - FLOOR_FINISH_DEPTH),
    area: coverArea(cover),
  })
  prismsOfUnion(build, cover, [round4(level.z - program.slabThickness), round4(level.z - FLOOR_FINISH_DEPTH)])
  plasterCeiling(build)
}

function buildBeams({ model, layout, level, parent }: LevelBuildContext): void {
  const beams = transferBeams(layout).filter((beam) => beam.level === level.index)
  if (beams.length === 0) return
  const { build } = addStructurePart(model, parent, 'Poutres', 'beton', {
    type: 'beam',
    count: beams.length,
    length: round4(beams.reduce((sum, beam) => sum + beam.length, 0)),
    drop: TRANSFER_BEAM_DEPTH,
  })
  for (const { rect, z0, z1 } of beams) build.rectBox(rect, z0, z1)
}

function buildRoomFloors(context: LevelBuildContext): void {
  const { model, program, level, parent } = context
  const voids = stairVoids(level)
  const hasFloor = (room: number) => !voids.has(room)
  const strips = level.openings.flatMap((opening) => {
    const room = opening.rooms.find(hasFloor)
    const strip = room === undefined ? null : floorThroughOpening(context, opening)
    return strip ? [{ room, ...strip }] : []
  })
  for (const room of level.rooms) {
    if (!hasFloor(room.index)) continue
    const { build } = addStructurePart(model, parent, `Sol ${room.name}`, FLOOR_FINISH_BY_USAGE[room.usage], {
      type: 'floor',
      room: room.name,
      usage: room.usage,
      level: level.index,
      area: room.area,
      layers: floorLayers(room.usage, program.slabThickness, level.index === 0),
    })
    const own = strips.filter((strip) => strip.room === room.index)
    const rects = [...room.floor, ...own.flatMap((strip) => strip.rects)]
    const finishFoot = round4(level.z - FLOOR_FINISH_THICKNESS)
    for (const layer of [
      [round4(level.z - FLOOR_FINISH_DEPTH), finishFoot, 'beton'],
      [finishFoot, level.z],
    ] as const) {
      prismsOfUnion(build, { rects, polygons: room.bevel ?? [] }, layer)
      // beside a slanted wall the strip stays a piece of its own
      for (const polygon of own.flatMap((strip) => strip.polygons)) buildPolygonPrism(build, polygon, layer)
    }
  }
}

/** In an exterior wall the floor reaches to the masonry, which carries the threshold stone. */
function floorThroughOpening({ level, program }: LevelBuildContext, opening: PlanOpening): PlanCover | null {
  if (!isLowOpening(opening)) return null
  const wall = level.walls[opening.wall]!
  const frame = wallFrame(wall, level)
  const [x0, x1] = localSpan(frame, ...openingSpan(opening))
  const from = wall.kind === 'exterior' && wall.outward ? masonryThickness(program) : 0
  const polygon = framePolygon(frame, [x0, from, x1, wall.thickness])
  if (Math.abs(signedAreaXy(polygon)) < MIN_OPENING_FLOOR) return null
  return wall.slant ? { rects: [], polygons: [polygon] } : { rects: [pointsBoundsXy(polygon)], polygons: [] }
}
