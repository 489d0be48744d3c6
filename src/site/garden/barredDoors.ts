/** What is built later may bar the way to the doors of houses that stand there: whoever builds it is told. */
import { pointAhead } from '../../arch/house/access/accessPlan'
import { instanceDisplayName } from '../../arch/walls/wallInfo'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { isInsideRing, polygonCentroid } from '../../geometry/polygon'
import { localizeName } from '../../i18n/names/localizeName'
import { quoteName } from '../../i18n/quoteName'
import type { Model } from '../../model/document/model'
import { distanceOutsidePolygon } from '../scene/ringDistance'
import { findTerrain } from '../terrain/lookup'
import { isRoomy } from '../terrain/platformSteps'
import { DIRECTIONS, Walk } from '../terrain/walk'
import { tAiSite } from '../texts'
import { canDriveOut, canWalkIn } from './doorWays'
import type { GardenSite } from './records'
import { analyzeGardenSite, siteAround } from './site'
import { parcelDepth } from './siteQueries'

/** Finer than in a yard: between houses and walls, there is hardly room for more than one. */
const WALK_STEP = 0.2
/** What people step over. */
const KERB = 0.21
/** From the middle of people to their sides. */
const SLIM = 0.35

export type StreetDoor = 'entrance' | 'garage'

/** A door that can be reached from the street. */
export interface ReachedDoor {
  houseId: string
  to: StreetDoor
}

const IS_REACHED: Record<StreetDoor, (site: GardenSite) => boolean> = {
  entrance: (site) => canWalkAway(site, { orToYard: true }) || canWalkIn(site),
  garage: (site) => site.garage !== null && canDriveOut(site, site.garage),
}

/** Of all houses but some. Without a terrain nobody knows where the plot ends. */
export function readReachedDoors(model: Model, except: readonly string[] = []): ReachedDoor[] {
  const plot = findTerrain(model) && analyzeGardenSite(model)
  const doors = (plot?.houses ?? []).flatMap(({ instId }) =>
    except.includes(instId) ? [] : (['entrance', 'garage'] as const).map((to) => ({ houseId: instId, to })),
  )
  return plot ? doors.filter((door) => isReached(plot, door)) : []
}

/** What the user should know of doors that could be reached before, in sentences without their full stop. */
export function barredDoorNotes(model: Model, before: readonly ReachedDoor[]): string[] {
  if (before.length === 0) return []
  const plot = analyzeGardenSite(model)
  const isStanding = ({ houseId }: ReachedDoor) => plot.houses.some(({ instId }) => instId === houseId)
  return before
    .filter((door) => isStanding(door) && !isReached(plot, door))
    .map(({ houseId, to }) => {
      const name = quoteName(localizeName(instanceDisplayName(model, houseId)))
      return tAiSite(to === 'garage' ? 'garageBarred' : 'entranceBarred', { name })
    })
}

function isReached(plot: GardenSite, { houseId, to }: ReachedDoor): boolean {
  const house = plot.houses.find(({ instId }) => instId === houseId)
  return house !== undefined && IS_REACHED[to](siteAround(plot, house))
}

/** Out of the front door and off the plot, or also to a large yard. */
export const canWalkAway = (site: GardenSite, to?: { orToYard: boolean }) => findWalkAway(site, to) !== null

/** Where people get off the plot who come out of the front door. Over terraces, too. */
export function findWalkAway(site: GardenSite, { orToYard = false } = {}): PlanPoint | null {
  const { houses, terraces, hard, zAt, entrance } = site
  if (!entrance || entrance.isCutOff) return null
  const { point, foot = point } = entrance
  const ground = (x: number, y: number) => zAt?.(x, y) ?? 0
  const pools = houses.flatMap((house) => house.pools)
  const notSolid = new Set([
    ...terraces,
    ...houses.flatMap(({ accesses }) => accesses),
    ...pools.map(({ outer }) => outer),
  ])
  const solid = [...hard.filter((ring) => !notSolid.has(ring)), ...pools.map(({ basin }) => basin)]
  const steps = houses.flatMap(({ accesses, base, program }) =>
    accesses.filter((ring) => base + program.slabThickness - ground(...polygonCentroid(ring)) > KERB),
  )
  const canStand = ([x, y]: PlanPoint) =>
    solid.every((ring) => distanceOutsidePolygon(x, y, ring) >= SLIM) &&
    !steps.some((ring) => isInsideRing(x, y, ring)) // people walk right beside them
  const walk = new Walk(ground, canStand, WALK_STEP)
  let away: PlanPoint | null = null
  const around = DIRECTIONS.map((direction) => pointAhead(foot, direction, SLIM))
  const isNear = (p: PlanPoint) => Math.abs(ground(...p) - ground(...foot)) <= KERB
  walk.from([foot, ...around.filter(isNear)], (places, last) => {
    if ((orToYard && isRoomy(places, WALK_STEP)) || parcelDepth(site, ...last) < 0) away = last
    return away !== null
  })
  return away
}
