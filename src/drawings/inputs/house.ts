import { type Solid, solidsOf } from '../../arch/edits/levelTrim'
import { countShuttered } from '../../arch/edits/openingTrim'
import { repaintedMaterials } from '../../arch/edits/repaintedMaterials'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { readHouseProgram } from '../../arch/house/readHouse'
import type { HouseLayout } from '../../arch/house/records'
import { pushedFaces } from '../../arch/services/handEdits/pushedFaces'
import { standingHouse } from '../../arch/services/handEdits/standingHouse'
import { compareWalls } from '../../arch/services/handEdits/standingWalls'
import { IDENTITY_MAT4, type Mat4, multiplyMat4, transformNormal, transformPoint } from '../../geometry/mat4'
import { normalizeXy, type PlanPoint } from '../../geometry/plan/planVectors'
import type { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { faceArea, pointsBounds } from '../../model/faces/queries'
import { resolveMaterial } from '../../model/materials/resolve'
import type { Mesh } from '../../model/mesh/mesh'
import { findTerrain, groundHeightAt, naturalGroundAt, originOf } from '../../site/terrain/lookup'
import { planPointInWorld } from '../house/frame'
import type { GroundHeight, OutdoorBox, PlanFrame, PlanHouse } from '../records'
import { readDrawnWalls } from './drawnWall'
import { plannedFixtures, standingFixtures } from './fixtures'

/** Null for a house whose programme can't be read or laid out: the others are still drawn. */
export function readPlanHouse(model: Model, instanceId: string, toWorld: Mat4): PlanHouse | null {
  const program = readHouseProgram(model, instanceId)
  if (!program?.levels.length) return null
  let computed: HouseLayout
  try {
    computed = layoutHouse(program)
  } catch {
    return null
  }
  const { definitionId, name } = model.instance(instanceId)
  const frame = planFrame(toWorld)
  const { reserved, ...standing } = withHandEdits(model, definitionId, computed)
  const { facade, roof, joinery, shutters } = repaintedMaterials(model, definitionId, program)
  const nameOf = (id: string | null) => (id === null ? null : (resolveMaterial(model, id)?.name ?? null))
  return {
    id: instanceId,
    name: name || program.name || 'Maison',
    program,
    repainted: {
      facade: nameOf(facade),
      roof: nameOf(roof),
      joinery: nameOf(joinery),
      shutters: nameOf(shutters),
    },
    outside: outsideOf(model, definitionId),
    generated: computed,
    ...standing,
    fixtures: standingFixtures(model, instanceId, toWorld, standing.layout) ?? plannedFixtures(reserved),
    frame,
    ...groundUnder(model, frame),
  }
}

const IS_OUTSIDE = /^(?:terrace|steps|guard-rail|garage-ramp)$/

/** They stand in groups of the house, whose levels have none. */
function outsideOf(model: Model, definitionId: string, toHouse = IDENTITY_MAT4): OutdoorBox[] {
  return [...model.def(definitionId).instances.values()].flatMap((part) => {
    const type = definitionTypeOf(model, part.definitionId) ?? ''
    const matrix = multiplyMat4(toHouse, part.transform)
    if (type === 'house-extras' || type === 'house-access') return outsideOf(model, part.definitionId, matrix)
    if (!IS_OUTSIDE.test(type) || part.hidden) return []
    const { mesh } = model.def(part.definitionId)
    if (type === 'garage-ramp') return rampOf(mesh, matrix)
    const isBox = ({ faces }: Solid) =>
      [...faces].every((id) => Object.values(mesh.face(id).normal).some((way) => Math.abs(way) > 0.999))
    return solidsOf(mesh, matrix)
      .filter(isBox) // the rails of a flight slope
      .map(({ bounds: { min, max } }) => ({ rect: [min.x, min.y, max.x, max.y], z0: min.z, z1: max.z }))
  })
}

/** Without its kerbs. */
function rampOf(mesh: Mesh, matrix: Mat4): OutdoorBox[] {
  const [top] = [...mesh.faces.values()]
    .filter(({ normal }) => normal.z > 0.5)
    .toSorted((a, b) => faceArea(mesh, b) - faceArea(mesh, a))
  if (!top) return []
  const { x, y, z } = transformNormal(matrix, top.normal)
  const { min, max } = pointsBounds(top.outer.map((id) => transformPoint(matrix, mesh.pos(id))))!
  const slope: PlanPoint = [-x / z, -y / z]
  return [{ rect: [min.x, min.y, max.x, max.y], z0: 0, z1: (min.z + max.z) / 2, slope }]
}

function planFrame(m: Mat4): PlanFrame {
  return { o: [m[12], m[13]], ux: normalizeXy([m[0], m[1]]), uy: normalizeXy([m[4], m[5]]), z: m[14] }
}

function withHandEdits(
  model: Model,
  definitionId: string,
  computed: HouseLayout,
): Pick<PlanHouse, 'layout' | 'removed' | 'pushed' | 'drawn' | 'shuttered' | 'edits'> & {
  reserved: HouseLayout // as the building services see it: openings keep also their former places
} {
  try {
    const walls = compareWalls(model, definitionId, computed)
    const { layout, removed } = standingHouse(computed, walls)
    const { layout: reserved } = standingHouse(computed, walls, true)
    const edits = walls.reduce((sum, { isInPlace, changes }) => sum + (isInPlace ? changes.length : 1), 0)
    const shuttered = new Set(
      walls
        .filter(({ part }) => part && countShuttered(model, part.id) > 0)
        .map(({ level, wall }) => layout.levels[level.index]!.walls[wall.index]!),
    )
    const planned = walls.flatMap(({ part, isInPlace }) => (part && isInPlace ? [part.id] : []))
    const drawn = readDrawnWalls(model, definitionId, new Set(planned))
    return { layout, reserved, removed, pushed: pushedFaces(model, layout, walls), drawn, shuttered, edits }
  } catch {
    // the house as it was generated is still worth drawing
    return {
      layout: computed,
      reserved: computed,
      removed: new Set(),
      pushed: [],
      drawn: [],
      shuttered: new Set(),
      edits: 0,
    }
  }
}

function groundUnder(model: Model, frame: PlanFrame): Pick<PlanHouse, 'ground' | 'finished' | 'zRef'> {
  const terrain = findTerrain(model)
  if (!terrain) return { ground: null, finished: null, zRef: null }
  const heightBy =
    (worldHeight: typeof naturalGroundAt): GroundHeight =>
    (x, y) => {
      const height = worldHeight(model, ...planPointInWorld(frame, [x, y]))
      return height === null ? null : height - frame.z
    }
  const { zRef } = terrain.meta.stats
  return {
    ground: heightBy(naturalGroundAt),
    finished: heightBy(groundHeightAt),
    zRef: Number.isFinite(zRef) ? zRef - originOf(terrain)[2] + frame.z : null,
  }
}
