/** Solids that follow a line of the plan with the same cross-section. */
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { PLANE_TOLERANCE } from '../../geometry/tolerances'
import {
  AXIS_Z,
  averagePoints,
  crossVec3,
  dotVec3,
  midpointVec3,
  negateVec3,
  normalizeVec3,
  subVec3,
  type Vec3,
  vec3,
} from '../../geometry/vec3'
import type { PackedSolids } from '../../model/solids/packedSolids'
import type { SolidBuilder } from '../../model/solids/solidBuilder'
import { lineMitres, type PlanLine } from './planGeometry'
import type { GroundFunction } from './records'

/** A closed outline across the line: how far to its left, and how high above the ground. */
export type SweepProfile = readonly (readonly [across: number, height: number])[]

/** How far a corner of the section moves at most in a bend, in multiples of its distance from the line. */
const LONGEST_MITRE = 2.5

const BOTTOM = 1e-6 // sides of the section that lie no higher are its underside

/** The lengthwise edges are soft, but for those on the ground, unless the profile is to show its corners. */
export function sweepProfile(
  build: SolidBuilder | PackedSolids,
  points: PlanLine,
  closed: boolean,
  profile: SweepProfile,
  material: string | null,
  ground: GroundFunction = () => 0,
  corners: 'soft' | 'hard' = 'soft',
  out?: PlanPoint, // across the line on which it ends
): void {
  if (points.length < 2) return
  const mitres = lineMitres(points, closed, LONGEST_MITRE, out)
  const sections = points.map(([x, y], i) => {
    const [mx, my] = mitres[i]!
    const foot = ground(x, y)
    return profile.map(([across, height]) => vec3(x + mx * across, y + my * across, foot + height))
  })
  const centres = sections.map(averagePoints)

  build.beginSolid()
  for (let i = 0; i < (closed ? points.length : points.length - 1); i++) {
    const j = (i + 1) % points.length
    const middle = midpointVec3(centres[i]!, centres[j]!)
    profile.forEach(([, height], k) => {
      const next = (k + 1) % profile.length
      const quad = [sections[i]![k]!, sections[i]![next]!, sections[j]![next]!, sections[j]![k]!]
      const isBottom = Math.max(height, profile[next]![1]) <= BOTTOM
      const outward = isBottom ? negateVec3(AXIS_Z) : subVec3(averagePoints(quad), middle)
      const isSoft = corners === 'soft' && !isBottom
      addQuad(build, quad, [true, isSoft, true, isSoft], outward, material)
    })
  }
  if (closed) return
  const last = points.length - 1
  const cap = (end: number, inner: number) => {
    const outward = vec3(points[end]![0] - points[inner]![0], points[end]![1] - points[inner]![1])
    build.face(sections[end]!, { outward, material })
  }
  cap(0, 1)
  cap(last, last - 1)
}

/** As one face, or as two triangles where the ground twists it. */
function addQuad(
  build: SolidBuilder | PackedSolids,
  quad: readonly Vec3[],
  soft: readonly boolean[],
  outward: Vec3,
  material: string | null,
) {
  const [a, b, c, d] = quad as [Vec3, Vec3, Vec3, Vec3]
  const normal = normalizeVec3(crossVec3(subVec3(c, a), subVec3(d, b)))
  if (Math.abs(dotVec3(subVec3(b, a), normal)) < PLANE_TOLERANCE / 2) {
    build.face(quad, { outward, soft, material })
    return
  }
  build.face([a, b, c], { outward, soft: [soft[0]!, soft[1]!, true], material })
  build.face([a, c, d], { outward, soft: [true, soft[2]!, soft[3]!], material })
}
