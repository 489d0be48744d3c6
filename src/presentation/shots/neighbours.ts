/** Where trees and neighbouring houses leave the view free, and how high a camera looks over them. */
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { distanceToRing, isInsideRing, signedAreaXy } from '../../geometry/polygon'
import type { PlanRing } from '../../site/scene/records'
import { segmentCrossesPolygon } from '../../site/scene/ringDistance'
import { hiddenByTrees, LITTLE_HIDDEN } from './hiddenByTrees'
import { ALL_SIDES, orbitPoint, planOf, type ShotScene } from './shotScene'

const SHED = 30 // square metres: what is smaller hides little of a house
const ROOF = 7 // metres that a neighbouring house is high
const SEEN = 1.5 // height of the house above which it is seen
const STEEPEST = 1 // metres up for each metre away

/** The map may still show a house where the new one stands. */
const neighbouringHouses = ({ blockers, center: [x, y] }: ShotScene): PlanRing[] =>
  blockers.filter((ring) => Math.abs(signedAreaXy(ring)) > SHED && !isInsideRing(x, y, ring))

/** For a camera anywhere around the house; the ground when no neighbour stands as near as it. */
export function heightOverNeighbours(scene: ShotScene, distance: number): number {
  const { center, ground } = scene
  const nearest = Math.min(
    ...neighbouringHouses(scene).map((ring) => distanceToRing(center[0], center[1], ring)),
  )
  if (nearest > distance) return ground
  return ground + Math.min(STEEPEST * distance, SEEN + ((ROOF - SEEN) * distance) / nearest)
}

/** The angle next to the wanted one from which a camera near the ground sees the house. */
export function freeSide(
  scene: ShotScene,
  wanted: number,
  distance: number,
): { angle: number; isFree: boolean } {
  const { center, building, trees = [] } = scene
  const houses = neighbouringHouses(scene)
  const isFree = (camera: PlanPoint) =>
    (!building || hiddenByTrees(trees, building, camera) <= LITTLE_HIDDEN) &&
    !houses.some((ring) => segmentCrossesPolygon(planOf(center), camera, ring))
  const turn = ALL_SIDES.find((side) => isFree(planOf(orbitPoint(center, wanted + side, distance, 0))))
  return { angle: wanted + (turn ?? 0), isFree: turn !== undefined }
}
