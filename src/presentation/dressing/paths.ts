/** The ways to the front door and to the garage, laid over the ground, with a row of lamps beside the first. */
import type { BufferGeometry } from 'three'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { Point3 } from '../../site/scene/records'
import type { AccessPath } from '../landscape/records'
import { buildSheet } from './ground'

export type GroundAt = (x: number, y: number) => number

const STEP = 0.5
const ACROSS = 4 // cells
const RAISED = 0.018
const BOLLARDS = { first: 3, every: 5.5, beforeEnd: 1, beside: 0.3, shortestPath: 4 }

/** `f` metres from the door and `aside` to the left. */
const pointOn = ({ start, dir }: AccessPath, f: number, aside: number): PlanPoint => [
  start[0] + dir[0] * f - dir[1] * aside,
  start[1] + dir[1] * f + dir[0] * aside,
]

export function pathGeometry(path: AccessPath, groundAt: GroundAt): BufferGeometry {
  const { length, width } = path
  const rows = Math.max(2, Math.ceil(length / STEP))
  const vertices: Point3[] = []
  const uvs: PlanPoint[] = []
  for (let row = 0; row <= rows; row++) {
    for (let k = 0; k <= ACROSS; k++) {
      const f = (length * row) / rows
      const aside = width * (k / ACROSS - 0.5)
      const [x, y] = pointOn(path, f, aside)
      vertices.push([x, y, groundAt(x, y) + RAISED])
      uvs.push([aside, f])
    }
  }
  return buildSheet(vertices, ACROSS + 1, { uvs })
}

/** Where the lamps beside a path stand. */
export function bollardPlaces(path: AccessPath): PlanPoint[] {
  const { kind, length, width } = path
  const places: PlanPoint[] = []
  if (kind !== 'entree' || length <= BOLLARDS.shortestPath) return places
  for (let f = BOLLARDS.first; f < length - BOLLARDS.beforeEnd; f += BOLLARDS.every)
    places.push(pointOn(path, f, width / 2 + BOLLARDS.beside))
  return places
}
