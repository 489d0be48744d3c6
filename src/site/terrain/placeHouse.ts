/** Finds a new house its place on the plot: wholly inside where there is room, clear of what stands there. */
import { RAMP_SIDE_MARGIN, stripOutline } from '../../arch/house/access/accessPlan'
import { exteriorOpeningAnchor } from '../../arch/house/access/planHouseAccess'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { houseProgramBounds, houseProgramRects } from '../../arch/house/program/programBounds'
import type { HouseProgram } from '../../arch/house/records'
import { snapToGrid } from '../../geometry/plan/planGrid'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { type PlanRect, rectCenter, rectHeight, rectWidth } from '../../geometry/plan/rects'
import { isInsideRing, polygonCentroid } from '../../geometry/polygon'
import type { Vec2 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { boundsMeet, ringBounds, ringsOverlap } from '../engine/rings'
import { growRect, rectCorners, unionRect } from '../platform/rects'
import { type HouseOnTerrain, plotAreaTest, plotTest, roomOutlines } from './houseOnTerrain'
import { isOrphanPlatform } from './housePlatform'
import { findTerrain, originOf, ringAreaAbs, type Terrain } from './lookup'
import type { TerrainRecord } from './records'

type Ring = readonly Readonly<PlanPoint>[]
type Outline = readonly Vec2[]

/** Between the house and what stands there: where it was planned, and where a place is searched. */
const KEPT_CLEARANCE = 2
const NEW_CLEARANCE = 3
/** From the embankment of another house: room for a platform. */
const PLATFORM_CLEARANCE = 1.2
const SEARCH_STEP = 1
const ORIGIN_STEP = 0.1
/** A car's; on a small plot at least that of the ramp. */
const DRIVE_LENGTHS = [5, 3]

/**
 * The programme with the origin where the house fits, and without a lawn plate of its own. Without a terrain it
 * comes back as it is. `obstacles` are outlines in the model, `walls` the part of the house that needs level ground.
 * Turned houses are placed as if they were not.
 */
export function placeHouseOnParcel(
  model: Model,
  program: HouseProgram,
  { obstacles = [], walls }: { obstacles?: readonly Ring[]; walls?: PlanRect } = {},
): HouseProgram {
  const terrain = findTerrain(model)
  if (!terrain) return program
  const onTerrain = { ...program, extras: { ...program.extras, ground: false } }
  const { parcels, buildings, excavations = [] } = terrain.meta
  const isOnPlot = plotTest(terrain.meta)
  const isAreaOnPlot = plotAreaTest(terrain.meta)
  if (!isOnPlot || !isAreaOnPlot) return onTerrain

  const [tx, ty] = originOf(terrain)
  const toLocal = (ring: Ring, dx = 0, dy = 0) => ring.map(([x, y]) => ({ x: x - dx, y: y - dy }))
  const bounds = houseProgramBounds(program)
  const [cx, cy] = rectCenter(bounds)
  const largest = largestParcel(terrain.meta)

  const reach = Math.max(rectWidth(bounds), rectHeight(bounds)) + 5
  const plot = growRect(unionRect(...parcels.map(({ ring }) => ringBounds(toLocal(ring)))), reach)
  const isOwn = ({ ring }: TerrainRecord['buildings'][number]) => isOnPlot(...polygonCentroid(ring))
  const neighbours = [
    ...buildings.filter((building) => !isOwn(building)).map(({ ring }) => toLocal(ring)),
    ...obstacles.map((ring) => toLocal(ring, tx, ty)),
  ].filter((ring) => boundsMeet(plot, ringBounds(ring)))
  const standing = [...neighbours, ...buildings.filter(isOwn).map(({ ring }) => toLocal(ring))]
  const platforms = excavations
    .filter((excavation) => excavation.kind === 'platform' && !isOrphanPlatform(model, excavation))
    .map(({ shape }) => shape.top)

  // places are origins of the house in the model
  const centredOn = ([x, y]: PlanPoint): PlanPoint => [
    snapToGrid(x + tx - cx, ORIGIN_STEP),
    snapToGrid(y + ty - cy, ORIGIN_STEP),
  ]
  const [x, y] = program.origin
  const isPlanned = isOnPlot(x + cx - tx, y + cy - ty)
  const start = isPlanned ? program.origin : centredOn(polygonCentroid(largest))
  const others = [...searchedPlaces(largest)]
    .filter((place) => isInsideRing(...place, largest))
    .map(centredOn)
  const at = ([x, y]: PlanPoint, outline: Outline) =>
    outline.map((p) => ({ x: p.x + x - tx, y: p.y + y - ty }))
  const isFree = (place: PlanPoint, taken: readonly Outline[], drive: readonly Outline[] = []) => {
    const clearance = (place === start ? KEPT_CLEARANCE : NEW_CLEARANCE) - ORIGIN_STEP / 2
    const covered = [rectCorners(growRect(bounds, clearance)), ...drive].map((outline) => at(place, outline))
    return !taken.some((ring) => covered.some((outline) => ringsOverlap(outline, ring)))
  }
  const house = houseProgramRects(program).map(rectCorners)
  const drives = [...drivesBefore(program).map((drive) => [drive]), []]
  const levelGround = rectCorners(growRect(walls ?? bounds, PLATFORM_CLEARANCE))
  const findInside = (taken: readonly Outline[], beside: readonly Outline[] = []): PlanPoint | undefined => {
    for (const drive of drives) {
      const fits = (place: PlanPoint) =>
        [...house, ...drive].every((outline) => isAreaOnPlot(at(place, outline))) &&
        isFree(place, taken, drive) &&
        !beside.some((ring) => ringsOverlap(at(place, levelGround), ring))
      const found = [start, ...others].find(fits)
      if (found) return found
    }
    return undefined
  }
  const findAny = (taken: readonly Outline[]) => others.find((place) => isFree(place, taken))
  const origin =
    findInside([...standing, ...platforms]) ??
    // a house may stand close to the embankment of its neighbour, or on it, where the plot has no other place
    (platforms.length > 0 ? (findInside(standing, platforms) ?? findInside(standing)) : undefined) ??
    findAny(standing) ??
    // the old house in the middle of a small plot makes way for the new one, and that of the neighbour does not
    findInside(neighbours) ??
    findAny(neighbours) ??
    start
  return origin === program.origin ? onTerrain : { ...onTerrain, origin }
}

/** Places for a car before the garage, the best first. */
function drivesBefore(program: HouseProgram): Outline[] {
  const [ground] = layoutHouse(program).levels
  const door = ground && exteriorOpeningAnchor(ground, 'garage')
  if (!door) return []
  return DRIVE_LENGTHS.map((length) => {
    const strip = stripOutline(door.point, door.outward, 0, length, door.width + 2 * RAMP_SIDE_MARGIN)
    return strip.map(([x, y]) => ({ x, y }))
  })
}

/** Whether the ground floor, turned as it is, has a place inside the plot when nothing else stands there. */
export function couldStandOnPlot(house: HouseOnTerrain, { meta }: Terrain): boolean {
  const isOnPlot = plotAreaTest(meta)
  if (!isOnPlot) return true
  const rooms = roomOutlines(house)
  const [cx, cy] = rectCenter(ringBounds(rooms.flat()))
  const fitsAt = ([x, y]: PlanPoint) =>
    rooms.every((room) => isOnPlot(room.map((p) => ({ x: p.x - cx + x, y: p.y - cy + y }))))
  return [...searchedPlaces(largestParcel(meta))].some(fitsAt)
}

function largestParcel({ parcels }: TerrainRecord): PlanPoint[] {
  return parcels.reduce((a, b) => (ringAreaAbs(b.ring) > ringAreaAbs(a.ring) ? b : a)).ring
}

function searchedPlaces(ring: PlanPoint[]) {
  return placesAround(polygonCentroid(ring), Math.sqrt(ringAreaAbs(ring)) * 1.2 + 20)
}

/** On rings around a point, about a metre apart. */
function* placesAround([x, y]: PlanPoint, farthest: number): Generator<PlanPoint> {
  for (let radius = 0; radius <= farthest; radius += SEARCH_STEP) {
    const count = Math.max(1, Math.ceil((2 * Math.PI * radius) / SEARCH_STEP))
    for (let k = 0; k < count; k++) {
      const angle = (2 * Math.PI * k) / count
      yield [x + radius * Math.cos(angle), y + radius * Math.sin(angle)]
    }
  }
}
