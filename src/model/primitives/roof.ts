/**
 * A roof over the bounding rectangle of a footprint, grown by its overhang. In its own frame the ridge runs
 * along x and the eaves lie at z = 0.
 */

import { IDENTITY_MAT4, multiplyMat4, rotationMat4, translationXYZ } from '../../geometry/mat4'
import { POINT_TOLERANCE } from '../../geometry/tolerances'
import { AXIS_Z, averagePoints, subVec3, type Vec2, type Vec3, vec3, ZERO_VEC3 } from '../../geometry/vec3'
import type { Model } from '../document/model'
import type { Instance } from '../document/records'
import { pointsBounds } from '../faces/queries'
import { SolidBuilder } from '../solids/solidBuilder'
import { beginPart, type PartLook } from './part'
import { createExtrusion } from './solids'

const FLAT_ROOF_THICKNESS = 0.25

export interface RoofOptions extends PartLook {
  footprint: readonly Vec2[]
  elevation: number // of the eaves
  style: 'flat' | 'shed' | 'gable' | 'hip'
  pitch?: number | undefined // degrees
  overhang?: number | undefined
  ridge?: 'x' | 'y' | undefined // by default along the longer side
}

/** A flat roof is a slab over the footprint itself, without overhang. */
export function createRoof(model: Model, parentId: string, options: RoofOptions): Instance {
  const { footprint, elevation, style } = options
  if (style === 'flat') {
    const { name = 'Toit plat', material = 'beton' } = options
    const height = FLAT_ROOF_THICKNESS
    return createExtrusion(model, parentId, { points: footprint, elevation, height, name, material })
  }
  const { pitch = style === 'shed' ? 15 : 30, name = 'Toit', material = 'tuile' } = options
  const overhang = Math.max(0, options.overhang ?? 0.3)
  const bounds = pointsBounds(footprint.map(({ x, y }) => ({ x, y, z: 0 })))
  const { min, max } = bounds ?? { min: ZERO_VEC3, max: ZERO_VEC3 }
  const alongX = max.x - min.x + 2 * overhang
  const alongY = max.y - min.y + 2 * overhang
  const isTurned = options.ridge ? options.ridge === 'y' : alongX < alongY
  const [length, depth] = isTurned ? [alongY, alongX] : [alongX, alongY]

  const part = beginPart(model, parentId, name, { type: 'roof', style }, material)
  const slope = Math.tan((pitch * Math.PI) / 180)
  const { faces, height } =
    style === 'shed' ? shed(length, depth, slope) : ridged(length, depth, slope, style)
  const inside = vec3(length / 2, depth / 2, height / 4)
  const build = new SolidBuilder(part.def.mesh).beginSolid()
  for (const points of faces) build.face(points, { outward: subVec3(averagePoints(points), inside) })

  const corner = translationXYZ(min.x - overhang, min.y - overhang, elevation)
  const turn = multiplyMat4(translationXYZ(alongX, 0), rotationMat4(AXIS_Z, Math.PI / 2))
  return part.finish(multiplyMat4(corner, isTurned ? turn : IDENTITY_MAT4))
}

interface RoofShape {
  faces: Vec3[][]
  height: number
}

/** The four corners of the eaves, counter-clockwise from the origin. */
function eaves(length: number, depth: number): [Vec3, Vec3, Vec3, Vec3] {
  return [vec3(0, 0), vec3(length, 0), vec3(length, depth), vec3(0, depth)]
}

function shed(length: number, depth: number, slope: number): RoofShape {
  const [a, b, c, d] = eaves(length, depth)
  const height = depth * slope
  const highB = vec3(length, depth, height)
  const highA = vec3(0, depth, height)
  return { height, faces: [[a, b, highB, highA], [d, c, highB, highA], [a, d, highA], [b, highB, c], [a, d, c, b]] } // biome-ignore format: one list
}

/** The ridge of a gable roof runs from end to end; that of a hip roof is shortened by the slope of its ends. */
function ridged(length: number, depth: number, slope: number, style: string): RoofShape {
  const [a, b, c, d] = eaves(length, depth)
  const height = (depth / 2) * slope
  const inset = style === 'gable' ? 0 : Math.min(depth, length) / 2
  const start = vec3(inset, depth / 2, height)
  const end = vec3(length - inset, depth / 2, height)
  const isPyramid = length - 2 * inset <= 2 * POINT_TOLERANCE
  const slopes = isPyramid
    ? [[a, b, start], [d, c, start]] // biome-ignore format: one list
    : [[a, b, end, start], [d, c, end, start]] // biome-ignore format: one list
  const tip = isPyramid ? start : end
  return { height, faces: [...slopes, [d, a, start], [b, c, tip], [a, d, c, b]] }
}
