/** A house that is built larger where it stood moves a little, where it would reach over the edge of its plot. */
import { allHousesIn } from '../../arch/house/readHouse'
import { multiplyMat4, translationXYZ } from '../../geometry/mat4'
import { lengthXy, type PlanPoint } from '../../geometry/plan/planVectors'
import type { Vec2 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { ringsOverlap } from '../engine/rings'
import { growRect, rectCorners } from '../platform/rects'
import {
  groundOutlines,
  type HouseOnTerrain,
  houseOnTerrain,
  plotAreaTest,
  roomOutlines,
} from '../terrain/houseOnTerrain'
import { findTerrain } from '../terrain/lookup'

type Outline = Vec2[]

/** Metres. */
const STEP = 0.25
const FARTHEST = 8
const TO_OTHERS = 1

const STEPS = Array.from({ length: (2 * FARTHEST) / STEP + 1 }, (_, k) => k * STEP - FARTHEST)
const SHIFTS = STEPS.flatMap((x) => STEPS.map((y): PlanPoint => [x, y])).toSorted(
  (a, b) => lengthXy(a) - lengthXy(b),
)

/** Also without a plot, where nothing is beyond it. */
export function hasRoomsOnPlot(model: Model, houseId: string): boolean {
  const terrain = findTerrain(model)
  const house = terrain && houseOnTerrain(model, terrain, houseId)
  return !house || roomOutlines(house).every(plotAreaTest(terrain.meta) ?? (() => true))
}

/** With its eaves, or else at least its walls. Answers how far it moved; it stays where it fits nowhere near. */
export function moveOntoPlot(model: Model, houseId: string): number {
  const terrain = findTerrain(model)
  const house = terrain && houseOnTerrain(model, terrain, houseId)
  const isOnPlot = terrain && plotAreaTest(terrain.meta)
  if (!house || !isOnPlot) return 0
  const walls = groundOutlines(house)
  const eaves = roomsWithin(house, house.program.roof.overhang)
  const others = allHousesIn(model).flatMap((id) =>
    id === houseId ? [] : roomsWithin(houseOnTerrain(model, terrain, id)!, TO_OTHERS),
  )
  const isFree = (outline: Outline) =>
    isOnPlot(outline) && !others.some((other) => ringsOverlap(outline, other))
  for (const outlines of [[...walls, ...eaves], walls]) {
    const shift = SHIFTS.find(([dx, dy]) =>
      outlines.every((outline) => isFree(outline.map(({ x, y }) => ({ x: x + dx, y: y + dy })))),
    )
    if (!shift) continue
    const { transform } = model.instance(houseId)
    model.updateInstance(houseId, { transform: multiplyMat4(translationXYZ(...shift), transform) })
    return lengthXy(shift)
  }
  return 0
}

const roomsWithin = ({ program, toLocal }: HouseOnTerrain, margin: number): Outline[] =>
  program.levels[0]!.rooms.map(({ rect }) => rectCorners(growRect(rect, margin)).map(toLocal))
