/**
 * The plain parts: box, extruded outline, cylinder, straight wall, ground.
 *
 * Callers check the sizes they pass. A size of zero gives a flat or empty part. All of these run inside
 * the caller's transaction.
 */

import { multiplyMat4, rotationMat4, translationMat4, translationXYZ } from '../../geometry/mat4'
import { AXIS_Z, type Vec2, type Vec3, ZERO_VEC3 } from '../../geometry/vec3'
import type { Model } from '../document/model'
import type { Instance } from '../document/records'
import { drawPolygon } from '../faces/draw'
import { pointsBounds } from '../faces/queries'
import { pushPull } from '../pushpull/pushPull'
import { beginPart, extrudeLoop, type PartLook, rectangleLoop } from './part'

const THINNEST_WALL = 0.02

/** The ground lies this much below zero, so that what is drawn at zero shows above it. */
const GROUND_LEVEL = -0.001

interface BoxOptions extends PartLook {
  origin: Vec3 // the lowest corner
  size: Vec3
}

export function createBox(model: Model, parentId: string, options: BoxOptions): Instance {
  const { origin, size, name = 'Boîte', material } = options
  const [w, d, h] = [Math.abs(size.x), Math.abs(size.y), Math.abs(size.z)]
  const part = beginPart(model, parentId, name, { type: 'box', w, d, h }, material)
  extrudeLoop(part.def.mesh, rectangleLoop(w, d), h)
  return part.finish(translationMat4(origin))
}

interface ExtrusionOptions extends PartLook {
  points: readonly Vec2[]
  elevation?: number | undefined
  height: number
  kind?: 'extrude' | 'slab' | undefined
}

/** When the outline crosses itself, only one of its regions is extruded. */
export function createExtrusion(model: Model, parentId: string, options: ExtrusionOptions): Instance {
  const { points, elevation = 0, height, kind = 'extrude', material } = options
  const { name = kind === 'slab' ? 'Dalle' : 'Volume' } = options
  const corner = pointsBounds(points.map(({ x, y }) => ({ x, y, z: 0 })))?.min ?? ZERO_VEC3
  const part = beginPart(model, parentId, name, { type: kind, height }, material)
  const outline = points.map(({ x, y }) => ({ x: x - corner.x, y: y - corner.y, z: 0 }))
  extrudeLoop(part.def.mesh, outline, height)
  return part.finish(translationXYZ(corner.x, corner.y, elevation))
}

interface CylinderOptions extends PartLook {
  center: Vec3 // of the bottom disc
  radius: number
  height: number
  segments?: number | undefined // 8 to 96
}

export function createCylinder(model: Model, parentId: string, options: CylinderOptions): Instance {
  const { center, radius, height, segments = 32, name = 'Cylindre', material } = options
  const n = Math.min(96, Math.max(8, Math.round(segments)))
  const r = Math.abs(radius)
  const part = beginPart(model, parentId, name, { type: 'cylinder', r, h: height, n }, material)
  const { mesh } = part.def
  const circle = Array.from({ length: n }, (_, k) => {
    const angle = (2 * Math.PI * k) / n
    return { x: r + r * Math.cos(angle), y: r + r * Math.sin(angle), z: 0 }
  })
  const props = { curve: model.nextId('c') }
  const [base] = drawPolygon(mesh, circle, { preferredNormal: AXIS_Z, props }).created
  if (base !== undefined && height > 0) pushPull(mesh, base, height)
  return part.finish(translationXYZ(center.x - r, center.y - r, center.z))
}

interface WallOptions extends PartLook {
  from: Vec2 // the ends of the wall's centre line
  to: Vec2
  height: number
  thickness?: number | undefined
  elevation?: number | undefined
}

/** In its own frame the wall runs along x, its front at y = 0: on the right when walking along it. */
export function createWall(model: Model, parentId: string, options: WallOptions): Instance {
  const { from, to, height, elevation = 0, name = 'Mur', material } = options
  const thickness = Math.max(THINNEST_WALL, options.thickness ?? 0.2)
  const dx = to.x - from.x
  const dy = to.y - from.y
  const length = Math.hypot(dx, dy)
  const part = beginPart(model, parentId, name, { type: 'wall', length, thickness, height }, material)
  extrudeLoop(part.def.mesh, rectangleLoop(length, thickness), height)

  const angle = Math.atan2(dy, dx)
  const front = translationXYZ(
    from.x + (Math.sin(angle) * thickness) / 2,
    from.y - (Math.cos(angle) * thickness) / 2,
    elevation,
  )
  return part.finish(multiplyMat4(front, rotationMat4(AXIS_Z, angle)))
}

interface GroundOptions extends PartLook {
  size: Vec2
  center?: Vec2 | undefined // by default the ground starts at the origin
}

export function createGround(model: Model, parentId: string, options: GroundOptions): Instance {
  const { size, name = 'Terrain', material = 'pelouse' } = options
  const [w, d] = [Math.abs(size.x), Math.abs(size.y)]
  const center = options.center ?? { x: w / 2, y: d / 2 }
  const part = beginPart(model, parentId, name, { type: 'ground', w, d }, material)
  drawPolygon(part.def.mesh, rectangleLoop(w, d), { preferredNormal: AXIS_Z })
  return part.finish(translationXYZ(center.x - w / 2, center.y - d / 2, GROUND_LEVEL))
}
