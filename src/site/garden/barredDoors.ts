/** What is built later may bar the way to the doors of houses that stand there: whoever builds it is told. */
import { pointAhead } from '../../arch/house/access/accessPlan'
import { instanceDisplayName } from '../../arch/walls/wallInfo'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { localizeName } from '../../i18n/names/localizeName'
import { quoteName } from '../../i18n/quoteName'
import type { Model } from '../../model/document/model'
import { distanceOutsidePolygon } from '../scene/ringDistance'
import { findTerrain } from '../terrain/lookup'
import { BODY, isRoomy } from '../terrain/platformSteps'
import { Walk } from '../terrain/walk'
import { tAiSite } from '../texts'
import { canDriveOut, canWalkIn } from './doorWays'
import { STEEPEST_PATH } from './pathSteps'
import type { GardenSite } from './records'
import { analyzeGardenSite, siteAround } from './site'
import { parcelDepth } from './siteQueries'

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

/** Out of the front door and off the plot, or also to a large yard. Over the steps of the house and terraces, too. */
export function canWalkAway(site: GardenSite, { orToYard = false } = {}): boolean {
  const { house, terraces, hard, zAt, entrance } = site
  if (!entrance || entrance.isCutOff) return false
  const { point, foot = point, outward } = entrance
  const walkedOn = new Set([...terraces, ...(house?.accesses ?? [])])
  const solid = hard.filter((ring) => !walkedOn.has(ring))
  const ground = (x: number, y: number) => zAt?.(x, y) ?? 0
  const walk = new Walk(ground, ([x, y]) =>
    solid.every((ring) => distanceOutsidePolygon(x, y, ring) >= BODY / 2),
  )
  let isAway = false
  // right at the foot, a bank may begin
  const around = [
    pointAhead(foot, outward, BODY),
    pointAhead(foot, outward, 0, BODY),
    pointAhead(foot, outward, 0, -BODY),
  ]
  const isNear = (p: PlanPoint) => Math.abs(ground(...p) - ground(...foot)) <= STEEPEST_PATH * BODY
  walk.from([foot, ...around.filter(isNear)], (places, last) => {
    isAway = (orToYard && isRoomy(places)) || parcelDepth(site, ...last) < 0
    return isAway
  })
  return isAway
}
