/**
 * The sides of walls that were pushed by hand, as a whole or in parts. They are measured on the mesh: a wall's record
 * and frame stay as it was built, and so do the walls of the layout, by which roofs and services go.
 */
import { multiplyMat4, transformPoint } from '../../../geometry/mat4'
import {
  dotXy,
  leftXy,
  type PlanLine,
  type PlanPoint,
  pointsBoundsXy,
  subXy,
} from '../../../geometry/plan/planVectors'
import { SAME_PLACE } from '../../../geometry/tolerances'
import type { Model } from '../../../model/document/model'
import { definitionTypeOf } from '../../../model/document/partMeta'
import { framePoint, wallFrame } from '../../house/build/wallFrame'
import type { HouseLayout, Interval, PlanWall } from '../../house/records'
import type { SpacePoint } from '../../roof/planMath'
import { wallFrontFaces } from '../../walls/wallQueries'
import type { ModelWall } from './modelWalls'
import type { StandingWall } from './standingWalls'

/** A stretch of a wall's side, seen from above. */
export interface PushedEdge {
  line: PlanLine // where the side was, from position 0
  span: Interval // along the line
  out: PlanPoint // unit vector, away from the wall
  by: number // outwards
}

/** A part of a wall's side that doesn't lie where it was built any more. Positions are those of the layout. */
export interface PushedFace extends PushedEdge {
  wall: PlanWall // of the layout
  z0: number
  z1: number
  rings: SpacePoint[][] // its outline, then its openings
  isWhole: boolean // the side has no other part
}

/** Of walls that stand in their place. */
export function pushedFaces(
  model: Model,
  { levels }: HouseLayout,
  walls: readonly StandingWall[],
): PushedFace[] {
  return walls.flatMap(({ level: { index }, wall: { index: at }, part, isInPlace }) => {
    const level = levels[index]!
    const wall = level.walls[at]!
    const frame = wallFrame(wall, level)
    const isAsBuilt = part && dotXy([part.m[0], part.m[1]], frame.d) > 0.99 // neither turned nor mirrored
    if (!isAsBuilt || !isInPlace) return []
    const visible = level.rooms.flatMap(({ facade }) => facade.filter((piece) => piece.wall === at))
    const ends = visible.flatMap(({ a, b }) => [a, b])
    return sidesOf(model, part).flatMap(({ isFront, isWhole, rings }): PushedFace[] => {
      const sideAt = (position: number) =>
        framePoint(frame, frame.local(position), isFront ? 0 : wall.thickness)
      const p = sideAt(0)
      const line = { p, d: subXy(sideAt(1), p) }
      const inwards = leftXy(frame.d)
      const out: PlanPoint = isFront ? [0 - inwards[0], 0 - inwards[1]] : inwards
      const outline = rings[0]!.map(([x, y, z]): PlanPoint => [dotXy(subXy([x, y], p), line.d), z])
      const [s0, z0, s1, z1] = pointsBoundsXy(outline)
      // a façade ends at the corner that one sees, though its wall may run on
      const span: Interval =
        isFront && wall.kind === 'exterior' && !wall.slant
          ? [Math.max(s0, Math.min(...ends)), Math.min(s1, Math.max(...ends))]
          : [s0, s1]
      const [x, y] = rings[0]![0]!
      const by = dotXy(subXy([x, y], p), out)
      if (Math.abs(by) < SAME_PLACE || span[1] - span[0] < SAME_PLACE) return []
      return [{ wall, line, out, by, span, z0, z1, rings, isWhole }]
    })
  })
}

/** The faces in front, and those behind: of the lining where there is one. In the frame of the house. */
function sidesOf(
  model: Model,
  { defId, m }: ModelWall,
): (Pick<PushedFace, 'rings' | 'isWhole'> & { isFront: boolean })[] {
  const { mesh, instances } = model.def(defId)
  const front = wallFrontFaces(mesh)
  const lining = [...instances.values()].find(
    ({ definitionId }) => definitionTypeOf(model, definitionId) === 'lining',
  )
  const inner = lining ? model.def(lining.definitionId).mesh : mesh
  const back = [...inner.faces.values()].filter((face) => face.normal.y >= 0.99 && !front.includes(face))
  return [
    { isFront: true, faces: front, mesh, matrix: m },
    { isFront: false, faces: back, mesh: inner, matrix: lining ? multiplyMat4(m, lining.transform) : m },
  ].flatMap(({ isFront, faces, mesh, matrix }) =>
    faces.map(({ outer, holes }) => ({
      isFront,
      isWhole: faces.length === 1,
      rings: [outer, ...holes].map((ring) =>
        ring.map((id): SpacePoint => {
          const { x, y, z } = transformPoint(matrix, mesh.pos(id))
          return [x, y, z]
        }),
      ),
    })),
  )
}

/** At a position along the wall and a distance outwards of the side as it was built. */
export const besideFace = ({ line: { p, d }, out }: PushedEdge, s: number, t: number): PlanPoint => [
  p[0] + d[0] * s + out[0] * t,
  p[1] + d[1] * s + out[1] * t,
]

/** Between the side as it was built and as it stands, seen from above. */
export const pushedBand = (face: PushedFace): PlanPoint[] => {
  const [s0, s1] = face.span
  return [
    besideFace(face, s0, 0),
    besideFace(face, s1, 0),
    besideFace(face, s1, face.by),
    besideFace(face, s0, face.by),
  ]
}
