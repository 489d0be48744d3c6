/**
 * Finds which of many points lie on a plane without testing each: points are halved along their longest
 * side until few are left, and only the boxes that the plane cuts are opened.
 */
import { isPointOnPlane, type Plane } from '../../geometry/plane'
import { PLANE_TOLERANCE } from '../../geometry/tolerances'
import type { Vec3 } from '../../geometry/vec3'
import type { Bounds3 } from '../mesh/records'
import { pointsBounds } from './queries'

interface Place {
  id: string
  p: Vec3
}

interface Branch {
  places: Place[] // empty once divided
  halves: Branch[]
  centre: Vec3
  half: Vec3 // half the size of the box
}

const LEAF_SIZE = 8

const SLACK = 2 * PLANE_TOLERANCE

export class PointTree {
  private readonly trunk: Branch | null

  constructor(places: readonly Place[]) {
    this.trunk = places.length > 0 ? grow([...places]) : null
  }

  /** `within` narrows the search; a few points outside it may be found as well. */
  on(plane: Plane, within: Bounds3 | null = null): string[] {
    const found: string[] = []
    if (this.trunk) collect(this.trunk, plane, within, found)
    return found
  }
}

function grow(places: Place[]): Branch {
  const { min, max } = pointsBounds(places.map(({ p }) => p))!
  const half = { x: (max.x - min.x) / 2, y: (max.y - min.y) / 2, z: (max.z - min.z) / 2 }
  const centre = { x: min.x + half.x, y: min.y + half.y, z: min.z + half.z }
  if (places.length <= LEAF_SIZE) return { places, halves: [], centre, half }
  const axis = half.x >= half.y && half.x >= half.z ? 'x' : half.y >= half.z ? 'y' : 'z'
  places.sort((a, b) => a.p[axis] - b.p[axis])
  const middle = places.length >> 1
  return { places: [], halves: [grow(places.slice(0, middle)), grow(places.slice(middle))], centre, half }
}

function collect(
  { places, halves, centre, half }: Branch,
  plane: Plane,
  within: Bounds3 | null,
  found: string[],
) {
  const { n, d } = plane
  const distance = Math.abs(n.x * centre.x + n.y * centre.y + n.z * centre.z - d)
  const reach = Math.abs(n.x) * half.x + Math.abs(n.y) * half.y + Math.abs(n.z) * half.z
  if (distance > reach + SLACK || (within && isApart(centre, half, within))) return
  for (const { id, p } of places) if (isPointOnPlane(p, plane)) found.push(id)
  for (const part of halves) collect(part, plane, within, found)
}

function isApart(centre: Vec3, half: Vec3, { min, max }: Bounds3): boolean {
  return (
    centre.x + half.x < min.x - SLACK ||
    centre.x - half.x > max.x + SLACK ||
    centre.y + half.y < min.y - SLACK ||
    centre.y - half.y > max.y + SLACK ||
    centre.z + half.z < min.z - SLACK ||
    centre.z - half.z > max.z + SLACK
  )
}
