/** The ways to the front door and to the garage, laid over the ground, with a row of lamps beside the first. */

import type { BufferGeometry } from 'three'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { pointAhead } from '../../geometry/plan/planVectors'
import type { Point3 } from '../../site/scene/records'
import type { AccessPath } from '../landscape/records'
import { buildSheet } from './ground'

export type GroundAt = (x: number, y: number) => number

const STEP = 0.5
const ACROSS = 4 // cells
const RAISED = 0.018
const BOLLARDS = { first: 3, every: 5.5, beforeEnd: 1, beside: 0.3, shortestPath: 4 }

export function pathGeometry({ start, dir, length, width }: AccessPath, groundAt: GroundAt): BufferGeometry {
  const rows = Math.max(2, Math.ceil(length / STEP))
  const vertices: Point3[] = []
  const uvs: PlanPoint[] = []
  for (let row = 0; row <= rows; row++) {
    for (let k = 0; k <= ACROSS; k++) {
      const f = (length * row) / rows
      const aside = width * (k / ACROSS - 0.5)
      const [x, y] = pointAhead(start, dir, f, aside)
      vertices.push([x, y, groundAt(x, y) + RAISED])
      uvs.push([aside, f])
    }
  }
  return buildSheet(vertices, ACROSS + 1, { uvs })
}

/** Where the lamps beside a path stand. */
export function bollardPlaces({ kind, start, dir, length, width }: AccessPath): PlanPoint[] {
  const places: PlanPoint[] = []
  if (kind !== 'entree' || length <= BOLLARDS.shortestPath) return places
  for (let f = BOLLARDS.first; f < length - BOLLARDS.beforeEnd; f += BOLLARDS.every)
    places.push(pointAhead(start, dir, f, width / 2 + BOLLARDS.beside))
  return places
}
