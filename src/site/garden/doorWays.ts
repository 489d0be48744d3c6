/** Ways from the doors of the house out of the plot. */
import { stripOutline } from '../../arch/house/access/accessPlan'
import { crossXy, dotXy, normalizeXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { segmentCrossesPolygon } from '../scene/ringDistance'
import { planPolygonsOverlap, resamplePolyline } from './planGeometry'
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
/** Along the edge of the plot, for a hedge. */
const HEDGE_ROOM = 1.27
/** How much the ground may rise or fall from one probe to the next: people climb a bank, but no wall. */
const WALKABLE = 0.15
const DRIVABLE = 0.3

/** Null without a door, and without room before it. Where it would end on a wall, the way leads to the drive. */
export function wayToEntrance(site: GardenSite, width = ENTRANCE_WIDTH): DoorWay | null {
  const way = site.entrance && wayToDoor(site, site.entrance, width)
  if (!way || isLevelEnough(site, way, WALKABLE)) return way
  return wayToDrive(site, site.entrance!, width) ?? way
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
function wayToDrive(site: GardenSite, { point, foot, outward }: GardenDoor, width: number): DoorWay | null {
  const drive = wayToGarage(site)
  if (!drive || !site.garage || dotXy(site.garage.outward, outward) < 0.9) return null
  const start = foot ?? point
  const [near, far] = drive.points.map((p) => dotXy(subXy(p, start), outward)) as [number, number]
  const aside = crossXy(outward, subXy(drive.points[0]!, start))
  const lane = Math.max(0, near + RAMP_OVERLAP) + width / 2 + 0.2
  const along: PlanPoint = aside > 0 ? [-outward[1], outward[0]] : [outward[1], -outward[0]]
  const length = Math.abs(aside) - drive.width / 2
  if (length < width || lane + width / 2 > far) return null
  const turn: PlanPoint = [start[0] + outward[0] * lane, start[1] + outward[1] * lane]
  const end: PlanPoint = [turn[0] + along[0] * length, turn[1] + along[1] * length]
  const way = { points: [start, turn, end], width }
  const leg = stripOutline(turn, along, 0, length, width)
  const isFree =
    leg.every(([x, y]) => parcelDepth(site, x, y) > HEDGE_ROOM) &&
    !site.hard.some((ring) => planPolygonsOverlap(leg, ring))
  return isFree && isLevelEnough(site, way, WALKABLE) ? way : null
}
