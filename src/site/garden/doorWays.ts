/** Ways from the doors of the house out of the plot. */
import { pointAhead, stripOutline } from '../../arch/house/access/accessPlan'
import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import { crossXy, dotXy, normalizeXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { segmentCrossesPolygon } from '../scene/ringDistance'
import { resamplePolyline } from './planGeometry'
import type { GardenDoor, GardenSite } from './records'
import { parcelDepth } from './siteQueries'

export interface DoorWay {
  points: PlanPoint[]
  width: number
}

export const ENTRANCE_WIDTH = 1.3
const DRIVE_MARGIN = 0.8 // a drive is wider than the door
const LONGEST_WALK = 60
const PROBE = 0.25
/** A shorter path that ends at something is none; to the edge of the plot any step counts. */
const SHORTEST_PATH = 2
const SHORTEST_WAY_OUT = 0.5
/** The last bit of a ramp lies so low that the lawn would cover it. */
const RAMP_OVERLAP = 0.45
const FARTHEST_ASIDE = 15
/** Along the edge of the plot, for a hedge. */
const HEDGE_ROOM = 1.27
/** How much the ground may rise or fall from one probe to the next: people climb a bank, but no wall. */
const WALKABLE = 0.2
const DRIVABLE = 0.3

/**
 * Null without a door, and without room before it. Where it would end on a wall, the way leads along the house to
 * the drive, or to where the ground is level with the street.
 */
export function wayToEntrance(site: GardenSite, width = ENTRANCE_WIDTH): DoorWay | null {
  const way = site.entrance && wayToDoor(site, site.entrance, width)
  if (!way || isLevelEnough(site, way, WALKABLE)) return way
  return wayToDrive(site, site.entrance!, width) ?? wayToLevelStreet(site, site.entrance!, width) ?? way
}

export function wayToGarage(site: GardenSite, width?: number): DoorWay | null {
  const { garage } = site
  const way = garage && wayToDoor(site, garage, width ?? garage.width + DRIVE_MARGIN)
  if (!way || !isLevelEnough(site, way, DRIVABLE)) return null
  if (!garage.foot) return way
  const [[x, y], end] = way.points as [PlanPoint, PlanPoint]
  const [dx, dy] = garage.outward
  return { ...way, points: [[x - dx * RAMP_OVERLAP, y - dy * RAMP_OVERLAP], end] }
}

function wayToDoor(site: GardenSite, { point, foot, outward }: GardenDoor, width: number): DoorWay | null {
  const points = findDoorPath(site, foot ?? point, outward, width, foot ? 0 : undefined)
  return points && { points, width }
}

/** Straight out of a door, to the edge of the plot or to the first thing in the way. */
export function findDoorPath(
  site: GardenSite,
  from: PlanPoint,
  [dx, dy]: PlanPoint,
  width: number,
  offset = 0.12,
): [PlanPoint, PlanPoint] | null {
  const at = (ahead: number, aside = 0): PlanPoint => [
    from[0] + dx * (offset + ahead) - dy * aside,
    from[1] + dy * (offset + ahead) + dx * aside,
  ]
  const obstacles = site.hard.filter((ring) => !site.houseFootprints.includes(ring))
  const isBlocked = (ahead: number) =>
    obstacles.some((ring) => segmentCrossesPolygon(at(ahead, -width / 2), at(ahead, width / 2), ring))
  let length = 0
  let shortest = SHORTEST_PATH
  for (let ahead = 0.5; ahead < LONGEST_WALK; ahead += PROBE) {
    if (parcelDepth(site, ...at(ahead)) < 0.05) {
      shortest = SHORTEST_WAY_OUT
      break
    }
    if (isBlocked(ahead)) break
    length = ahead
  }
  return length < shortest ? null : [at(0), at(length)]
}

/** Also just beyond its end, where the street lies. */
function isLevelEnough({ zAt }: GardenSite, { points }: DoorWay, mostRise: number): boolean {
  if (!zAt) return true
  const [end, before] = [points.at(-1)!, points.at(-2)!]
  const [dx, dy] = normalizeXy(subXy(end, before))
  const beyond: PlanPoint = [end[0] + dx * 0.6, end[1] + dy * 0.6]
  const heights = resamplePolyline([...points, beyond], PROBE, false).map(([x, y]) => zAt(x, y))
  return heights.every((height, k) => k === 0 || Math.abs(height - heights[k - 1]!) <= mostRise)
}

/** Out of the door, then along the house to the drive, when that leads out on the same side. */
function wayToDrive(site: GardenSite, door: GardenDoor, width: number): DoorWay | null {
  const drive = wayToGarage(site)
  if (!drive || !site.garage || dotXy(site.garage.outward, door.outward) < 0.9) return null
  const start = door.foot ?? door.point
  const [near, far] = drive.points.map((p) => dotXy(subXy(p, start), door.outward)) as [number, number]
  const aside = crossXy(door.outward, subXy(drive.points[0]!, start))
  const lane = Math.max(0, near + RAMP_OVERLAP) + laneOf(width)
  const length = Math.abs(aside) - drive.width / 2
  if (length < width || lane + width / 2 > far) return null
  const points = wayAlongHouse(site, door, lane, Math.sign(aside) * length, width)
  return points && isLevelEnough(site, { points, width }, WALKABLE) ? { points, width } : null
}

function wayToLevelStreet(site: GardenSite, door: GardenDoor, width: number): DoorWay | null {
  for (let aside = 1.5; aside <= FARTHEST_ASIDE; aside += 1) {
    for (const side of [aside, -aside]) {
      const along = wayAlongHouse(site, door, laneOf(width), side, width)
      const out = along && findDoorPath(site, along.at(-1)!, door.outward, width, 0)
      const way = out && { points: [...along, out[1]], width }
      if (way && parcelDepth(site, ...out[1]) < 0.5 && isLevelEnough(site, way, WALKABLE)) return way
    }
  }
  return null
}

/** From the foot of the door to the middle of a path along the house. */
const laneOf = (width: number) => width / 2 + 0.2

/** To the left for a positive `aside`, seen out of the door. Null where something stands. */
function wayAlongHouse(
  site: GardenSite,
  { point, foot, outward }: GardenDoor,
  lane: number,
  aside: number,
  width: number,
): PlanPoint[] | null {
  const start = foot ?? point
  const turn = pointAhead(start, outward, lane)
  const end = pointAhead(start, outward, lane, aside)
  const half = width / 2 // the corners reach farther than the middle of the path
  const leg = stripOutline(turn, normalizeXy(subXy(end, turn)), -half, Math.abs(aside) + half, width)
  const isFree =
    leg.every(([x, y]) => parcelDepth(site, x, y) > HEDGE_ROOM) &&
    !site.hard.some((ring) => planPolygonsOverlap(leg, ring))
  return isFree ? [start, turn, end] : null
}
