/** What was drawn by hand as a house: the rooms that walls close in, and what lies under loose roofs. */
import { wallRecordOf } from '../../arch/walls/wallQueries'
import { IDENTITY_MAT4, type Mat4, multiplyMat4, transformPoint } from '../../geometry/mat4'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { unionPolygonOutlines } from '../../geometry/plan/unionOutlines'
import { signedAreaXy } from '../../geometry/polygon'
import { type Vec3, vec3 } from '../../geometry/vec3'
import { Model } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { drawSegments } from '../../model/faces/draw'
import type { PlanRing } from './records'

/** Lower walls stand in gardens. */
const LOWEST_ROOM = 2.01
/** What walls of that height close in beyond this size, in square metres, is a garden too. */
const LARGEST_ROOM = 250
/** Walls that end this near to each other meet. */
const GAP = 0.25
const HEADROOM = 1.8

/** Along the middle of the walls, counter-clockwise; rooms that share a wall are one. */
export function drawnRooms(model: Model): PlanRing[] {
  const lines = [...model.root.instances.values()].flatMap((instance) => wallLines(model, instance))
  const plan = new Model()
  const { mesh } = plan.root
  plan.transact('', () => drawSegments(mesh, lines))
  const rooms = [...mesh.faces.values()]
    .map(({ outer }) => outer.map((id) => planPoint(mesh.pos(id))))
    .filter((ring) => Math.abs(signedAreaXy(ring)) < LARGEST_ROOM)
  return unionPolygonOutlines(rooms).filter((ring) => signedAreaXy(ring) > GAP)
}

export const holdsDrawnWalls = (model: Model, instance: Instance) => wallLines(model, instance).length > 0

function wallLines(
  model: Model,
  { id, definitionId, transform, hidden }: Instance,
  toModel: Mat4 = IDENTITY_MAT4,
): [Vec3, Vec3][] {
  if (hidden || definitionTypeOf(model, definitionId) === 'house') return []
  const matrix = multiplyMat4(toModel, transform)
  const wall = wallRecordOf(model, id)
  if (!wall) {
    const parts = [...model.def(definitionId).instances.values()]
    return parts.flatMap((part) => wallLines(model, part, matrix))
  }
  if (wall.height < LOWEST_ROOM) return []
  const [a, b] = [-GAP, wall.length + GAP].map((along) => {
    const { x, y } = transformPoint(matrix, vec3(along, wall.thickness / 2, 0))
    return vec3(x, y)
  })
  return [[a!, b!]]
}

/** The loose faces above people's heads, as seen from above. */
export function drawnRoofs(model: Model, ground: number): PlanRing[] {
  const { mesh } = model.root
  return [...mesh.faces.values()].flatMap(({ outer, normal }) => {
    const points = outer.map((id) => mesh.pos(id))
    const isRoof = Math.abs(normal.z) > 0.05 && points.every(({ z }) => z > ground + HEADROOM)
    return isRoof ? [points.map(planPoint)] : []
  })
}

const planPoint = ({ x, y }: Vec3): PlanPoint => [x, y]
