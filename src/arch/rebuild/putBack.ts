/** What the user drew, copied or placed in a house, put back where it stood in the house that comes in its place. */
import { type Mat4, multiplyMat4, transformPoint, translationXYZ } from '../../geometry/mat4'
import { subtractRectsFromPolygons } from '../../geometry/plan/planPolygons'
import { type PlanPoint, planPoint } from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import { heightOnPlane, pointInPolygonXy } from '../../geometry/polygon'
import { type Vec3, vec3 } from '../../geometry/vec3'
import { explodeInstance } from '../../model/assembly/group'
import { deleteInstance, pasteDefinition } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { readPartMeta } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import type { Instance } from '../../model/document/records'
import { loopPositions } from '../../model/faces/queries'
import type { Bounds3 } from '../../model/mesh/records'
import { layTrim } from '../edits/levelTrim'
import { addRoofWindow, isRoofSlope, type RoofWindowSizes } from '../edits/roofWindow'
import type { HouseLayout, LevelPlan } from '../house/records'
import { polygonsArea } from '../house/structure/covers'
import { type AddedPart, findByPath, type Place } from './partChanges'
import { roomsParted, type SameRoom } from './sameRooms'
import { findSpot, wayToSpot } from './withRooms'

interface OldPlace {
  layout: HouseLayout
  shift: PlanPoint // from its plan to that of the new one
  rooms: readonly SameRoom[]
}

/**
 * False where walls, doors or stairs of the new plan are in its way, and for a wall that would part other rooms, or no
 * longer run from wall to wall. Ready-made objects go with their room, and are lost with it.
 */
export function putBack(house: Place, layout: HouseLayout, part: AddedPart, old: OldPlace): boolean {
  const { model } = house
  const { holder, instance, definition } = part
  const parent = findByPath(house, holder)
  if (readPartMeta(definition)?.type === 'roof-window') return layRoofWindow(model, parent, part, old.shift)
  if (holder.length > 1) return false // it belonged to a part that is built anew
  const isReadyMade = definition.kind === 'component'
  const definitionId = isReadyMade ? instance!.definitionId : pasteDefinition(model, definition)
  const added = model.addInstance(parent?.definitionId ?? house.definitionId, definitionId, instance ?? {})
  const bounds = definitionBounds(model, definitionId)
  if (!bounds) return true
  const type = readPartMeta(definition)?.type
  const spot =
    isReadyMade && findSpot(old.layout, definitionBounds(model, definitionId, added.transform)!, type)
  if (spot) {
    const way = wayToSpot(spot, layout, old.shift)
    if (way) model.updateInstance(added.id, { transform: multiplyMat4(way, added.transform) })
    else deleteInstance(model, added.id)
    return way !== null
  }
  const before = standingOn(old.layout, transformPoint(added.transform, bounds.min))
  const after = layout.levels[before.index]
  const way = translationXYZ(...old.shift, (after ?? before).z - before.z)
  const transform = multiplyMat4(way, added.transform)
  const free = (level: LevelPlan, place: Mat4) => freeFloor(level, place, bounds, type === 'wall')
  const isInWay = (after ? free(after, transform) : 0) < free(before, added.transform) - OVERLAP
  const { x: length, y: thickness } = bounds.max
  const parted = (level: LevelPlan, m: Mat4) => roomsParted({ level, m, length, thickness }, old.rooms)
  const known = type === 'wall' && parted(before, added.transform)
  const partsOthers = known && !(after && parted(after, transform).every((pair) => known.includes(pair)))
  if (!isReadyMade && (isInWay || partsOthers)) {
    deleteInstance(model, added.id)
    return false
  }
  model.updateInstance(added.id, { transform })
  layTrim(model, added.id, part.trim ?? [])
  if (!instance) explodeInstance(model, added.id)
  return true
}

/** Square metres: the ends of a partition may reach into the walls that it meets. */
const OVERLAP = 0.005
const ABOVE_FLOOR = 0.3
const BEFORE_DOOR = 0.3

const standingOn = ({ levels }: HouseLayout, { z }: Vec3): LevelPlan =>
  levels.findLast((level) => level.z - ABOVE_FLOOR <= z) ?? levels[0]!

/** How much of a footprint lies on the floor of rooms, clear of doors and stairs; that of a wall, also of windows. */
function freeFloor(level: LevelPlan, place: Mat4, { min, max }: Bounds3, isWall: boolean): number {
  const { rooms, walls, openings, stairsUp, stairsDown } = level
  const corners = [min, vec3(max.x, min.y), max, vec3(min.x, max.y)]
  const polygon = corners.map((corner) => planPoint(transformPoint(place, corner)))
  const covered = (rects: readonly PlanRect[]) =>
    polygonsArea([polygon]) - polygonsArea(subtractRectsFromPolygons([polygon], rects))
  const doors = openings.flatMap(({ kind, wall, center, width }): PlanRect[] => {
    const { axis, rect, slant } = walls[wall]!
    if ((kind === 'window' && !isWall) || slant) return []
    const [x0, y0, x1, y1] = rect
    const [from, to] = [center - width / 2, center + width / 2]
    return axis === 'x'
      ? [[from, y0 - BEFORE_DOOR, to, y1 + BEFORE_DOOR]]
      : [[x0 - BEFORE_DOOR, from, x1 + BEFORE_DOOR, to]]
  })
  const stairs = [...stairsUp, ...stairsDown].map((stair) => stair.footprint)
  return covered(rooms.flatMap(({ floor }) => floor)) - covered([...doors, ...stairs])
}

/** On the slope over the same place, which may be higher now. */
function layRoofWindow(
  model: Model,
  roof: Instance | null,
  { instance, definition }: AddedPart,
  [dx, dy]: PlanPoint,
): boolean {
  const { center, ...sizes } = readPartMeta(definition) as unknown as RoofWindowSizes & { center: PlanPoint }
  if (!roof || !instance) return false
  const [x, y] = [center[0] + dx, center[1] + dy]
  const { mesh } = model.def(roof.definitionId)
  for (const { id, normal, outer } of mesh.faces.values()) {
    const corners = loopPositions(mesh, outer)
    if (!isRoofSlope(normal) || !pointInPolygonXy([x, y], corners.map(planPoint))) continue
    const { name, material, tagId, hidden, locked } = instance
    try {
      const laid = addRoofWindow(model, roof.id, id, vec3(x, y, heightOnPlane(corners, x, y)!), sizes)
      model.updateInstance(laid.id, { name, material, tagId, hidden, locked })
      return true
    } catch {
      return false // there is no room for it
    }
  }
  return false
}
