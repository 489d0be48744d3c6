/** Finds a new house its place on the plot: wholly inside where there is room, clear of what stands there. */
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import type { HouseProgram } from '../../arch/house/records'
import { snapToGrid } from '../../geometry/plan/planGrid'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { type PlanRect, rectCenter, rectHeight, rectWidth } from '../../geometry/plan/rects'
import { isInsideRing, polygonCentroid } from '../../geometry/polygon'
import type { Vec2 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { boundsMeet, ringBounds, ringsOverlap } from '../engine/rings'
import { growRect, rectCorners, unionRect } from '../platform/rects'
import { type HouseOnTerrain, plotTest, roomCorners } from './houseOnTerrain'
import { isOrphanPlatform } from './housePlatform'
import { findTerrain, originOf, ringAreaAbs, type Terrain } from './lookup'
import type { TerrainRecord } from './records'

type Ring = readonly Readonly<PlanPoint>[]

/** Between the house and what stands there: where it was planned, and where a place is searched. */
const KEPT_CLEARANCE = 2
const NEW_CLEARANCE = 3
const SEARCH_STEP = 1
const ORIGIN_STEP = 0.1

/**
 * The programme with the origin where the house fits, and without a lawn plate of its own. Without a terrain it
 * comes back as it is. `obstacles` are outlines in the model. Turned houses are placed as if they were not.
 */
export function placeHouseOnParcel(
  model: Model,
  program: HouseProgram,
  { obstacles = [] }: { obstacles?: readonly Ring[] } = {},
): HouseProgram {
  const terrain = findTerrain(model)
  if (!terrain) return program
  const onTerrain = { ...program, extras: { ...program.extras, ground: false } }
  const { parcels, buildings, excavations = [] } = terrain.meta
  const isOnPlot = plotTest(terrain.meta)
  if (!isOnPlot) return onTerrain

  const [tx, ty] = originOf(terrain)
  const toLocal = (ring: Ring, dx = 0, dy = 0) => ring.map(([x, y]) => ({ x: x - dx, y: y - dy }))
  const bounds = houseProgramBounds(program)
  const [cx, cy] = rectCenter(bounds)
  const largest = largestParcel(terrain.meta)
  const middle = polygonCentroid(largest)

  // places are those of the house's centre, in the terrain's frame
  const rectAt = ([x, y]: PlanPoint, margin = 0): PlanRect => {
    const [halfWidth, halfDepth] = [rectWidth(bounds) / 2 + margin, rectHeight(bounds) / 2 + margin]
    return [x - halfWidth, y - halfDepth, x + halfWidth, y + halfDepth]
  }
  const fits = (place: PlanPoint) => rectCorners(rectAt(place)).every(({ x, y }) => isOnPlot(x, y))
  const planned: PlanPoint = [cx + program.origin[0] - tx, cy + program.origin[1] - ty]
  const start = isOnPlot(...planned) ? planned : middle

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

  const search = (rings: readonly (readonly Vec2[])[]): { place: PlanPoint; isInside: boolean } | null => {
    const isFree = (place: PlanPoint, clearance: number) => {
      const corners = rectCorners(rectAt(place, clearance))
      return !rings.some((ring) => ringsOverlap(corners, ring))
    }
    if (fits(start) && isFree(start, KEPT_CLEARANCE)) return { place: start, isInside: true }
    let overhanging: PlanPoint | null = null
    for (const place of searchedPlaces(largest)) {
      if (!isInsideRing(...place, largest) || !(overhanging ? fits(place) : true)) continue
      if (!isFree(place, NEW_CLEARANCE)) continue
      if (fits(place)) return { place, isInside: true }
      overhanging = place
    }
    return overhanging && { place: overhanging, isInside: false }
  }
  // a house may stand on the embankment of its neighbour where the plot has no other place
  const clear = search([...standing, ...platforms])
  const found = clear?.isInside || platforms.length === 0 ? clear : (search(standing) ?? clear)
  // the old house in the middle of a small plot makes way for the new one, and that of the neighbour does not
  const [x, y] = (found ?? search(neighbours))?.place ?? start
  if (x === planned[0] && y === planned[1]) return onTerrain
  const origin = [x + tx - cx, y + ty - cy].map((value) => snapToGrid(value, ORIGIN_STEP))
  return { ...onTerrain, origin: origin as [number, number] }
}

/** Whether the ground floor, turned as it is, has a place inside the plot when nothing else stands there. */
export function couldStandOnPlot(house: HouseOnTerrain, { meta }: Terrain): boolean {
  const isOnPlot = plotTest(meta)
  if (!isOnPlot) return true
  const corners = roomCorners(house)
  const [cx, cy] = rectCenter(ringBounds(corners))
  for (const [x, y] of searchedPlaces(largestParcel(meta))) {
    if (corners.every((corner) => isOnPlot(corner.x - cx + x, corner.y - cy + y))) return true
  }
  return false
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
