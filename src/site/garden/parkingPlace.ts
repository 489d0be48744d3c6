/** Where cars are left: paved ground from the street inwards, beside the house or before it. */
import { isRecord } from '../../../shared/isRecord'
import type { AiAction } from '../../../shared/tavelin-api'
import { stripOutline } from '../../arch/house/access/accessPlan'
import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import { type PlanPoint, pointsBoundsXy, subXy } from '../../geometry/plan/planVectors'
import type { PlanRing } from '../scene/records'
import { type GardenSide, readGardenNumber, readGardenSide } from './fields'
import type { GardenSite } from './records'
import {
  fromSiteFrame,
  houseExtent,
  isAreaFree,
  isInsideParcelBy,
  parcelDepth,
  siteRect,
  toSiteFrame,
} from './siteQueries'
import { edgeBetween } from './wayOut'

export interface Parking {
  width: number
  depth: number
  side: GardenSide | null // of the house
  isBeforeGarage: boolean
}

/** A car is hardly longer. */
const LEAST_DEPTH = 5
const FROM_EDGE = 0.5
/** The hedge or fence along the street opens for cars. */
const STREET_LINE = 1.6
const BESIDE = 0.35
/** Of the ways to the doors, with the pillars of their gates. */
const WAYS = { entrance: 2.4, garage: 5 }
const LONGEST_WAY = 60
const STEP = 0.5

export function readParking({ parking, width, side }: AiAction): Parking | null {
  if (!isRecord(parking)) return null
  return {
    width: readGardenNumber(width, 2, 9) ?? 2.7,
    depth: readGardenNumber(parking.depth, 2, 15) ?? 5.5,
    side: readGardenSide(side, null),
    isBeforeGarage: parking.isBeforeGarage === true,
  }
}

/**
 * The middle line of the place that is nearest to the garage, if possible on the side that was asked for and under no
 * tree. Null where there is no room.
 */
export function findParking(
  site: GardenSite,
  { width, depth, side, isBeforeGarage }: Parking,
): PlanPoint[] | null {
  const { garage, entrance, parcel, plants } = site
  const [, , wallRight, wallLeft] = houseExtent(site)
  const [, right, far, left] = pointsBoundsXy(parcel.map((point) => toSiteFrame(site, point)))
  const isOff = (p: PlanPoint) => parcelDepth(site, ...p) < 0
  const streetAt = (l: number) => {
    const inside = fromSiteFrame(site, houseExtent(site)[1], l)
    return toSiteFrame(site, edgeBetween(inside, fromSiteFrame(site, far + 1, l), isOff))[0]
  }
  const ways = (['garage', 'entrance'] as const).flatMap((name) => {
    const door = site[name]
    const isKept = door && !(name === 'garage' && isBeforeGarage)
    return isKept ? [stripOutline(door.point, door.outward, 0, LONGEST_WAY, WAYS[name])] : []
  })
  const door = garage ?? entrance
  const goal = door ? toSiteFrame(site, door.point)[1] : 0
  const isRamp = (ring: PlanRing) =>
    !site.houseFootprints.includes(ring) && site.forecourts.some((court) => planPolygonsOverlap(ring, court))
  const around = isBeforeGarage
    ? { ...site, forecourts: [], hard: site.hard.filter((ring) => !isRamp(ring)) }
    : site
  const placeAt = (l: number, deep: number) => {
    const street = streetAt(l)
    const ring = siteRect(site, street - deep, street - STREET_LINE, l - width / 2, l + width / 2)
    const isFree =
      isInsideParcelBy(site, ring, FROM_EDGE) &&
      isAreaFree(around, ring, isBeforeGarage ? 0 : BESIDE) &&
      ways.every((way) => !planPolygonsOverlap(ring, way))
    return isFree ? { l, street, deep, ring } : null
  }
  const isThere = (l: number) =>
    isBeforeGarage
      ? Math.abs(l - goal) < STEP
      : side === 'left'
        ? l > wallLeft
        : side === 'right'
          ? l < wallRight
          : true
  const lanes = Array.from({ length: Math.ceil((left - right) / STEP) }, (_, k) => right + k * STEP)
  const nearest = lanes.toSorted((a, b) => Math.abs(a - goal) - Math.abs(b - goal))
  const isShaded = ({ ring }: { ring: PlanPoint[] }) =>
    plants.some(({ x, y, r }) => r > 1 && ring.some((p) => Math.hypot(...subXy(p, [x, y])) < r))
  for (const wanted of [nearest.filter(isThere), nearest]) {
    const places = [depth, Math.min(depth, LEAST_DEPTH)].flatMap((deep) =>
      wanted.flatMap((l) => placeAt(l, deep) ?? []),
    )
    const place = places.find((one) => !isShaded(one)) ?? places[0]
    if (!place) continue
    const ends = [place.street - place.deep, place.street]
    return ends.map((f) => fromSiteFrame(site, f, place.l))
  }
  return null
}
