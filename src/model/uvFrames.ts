/**
 * Texture frames of faces, in metres: a brick keeps its size on every wall, courses lie at equal heights,
 * and the pattern runs on around the corner of two walls.
 */
import { AXIS_X, AXIS_Y, crossVec3, dotVec3, normalizeVec3, type Vec3, vec3 } from '../geometry/vec3'
import type { Mesh } from './mesh/mesh'
import type { FaceRecord } from './mesh/records'

export interface UvFrame {
  u: Vec3
  v: Vec3
  ou: number
  ov: number
}

export interface TextureTransform {
  size: readonly [number, number] // metres of one tile
  offset: readonly [number, number] // metres
  rotation: number // degrees
}

/** Faces share a frame when their normals and distances agree to this grid. */
const PLANE_GRID = 1e-4

const HORIZONTAL_NORMAL = 0.95 // height of the normal from which a face is seen from above
const VERTICAL_NORMAL = 0.02 // height of the normal below which a face is a wall

interface PlaneGroup {
  faces: FaceRecord[]
  axes: Pick<UvFrame, 'u' | 'v'>
  isWall: boolean
  offset: number // along u
  isPlaced: boolean
}

/** Faces without an outline get no frame. */
export function computeFaceUvFrames(mesh: Mesh): Map<string, UvFrame> {
  const groups = groupByPlane(mesh)
  for (const group of new Set(groups.values()))
    if (group.isWall && !group.isPlaced) chainWalls(mesh, group, groups)
  const frames = new Map<string, UvFrame>()
  for (const [id, { axes, offset }] of groups) frames.set(id, { ...axes, ou: offset, ov: 0 })
  return frames
}

function groupByPlane(mesh: Mesh): Map<string, PlaneGroup> {
  const byPlane = new Map<string, PlaneGroup>()
  const byFace = new Map<string, PlaneGroup>()
  for (const face of mesh.faces.values()) {
    const { normal: n, outer } = face
    if (outer[0] === undefined) continue
    const key = [n.x, n.y, n.z, dotVec3(n, mesh.pos(outer[0]))].map((x) => Math.round(x / PLANE_GRID)).join()
    let group = byPlane.get(key)
    if (!group) {
      const isWall = Math.abs(n.z) < VERTICAL_NORMAL
      group = { faces: [], axes: uvFrameAxes(n), isWall, offset: 0, isPlaced: false }
      byPlane.set(key, group)
    }
    group.faces.push(face)
    byFace.set(face.id, group)
  }
  return byFace
}

/** From one wall on, each wall around a corner takes the offset at which u is equal on the shared edge. */
function chainWalls(mesh: Mesh, first: PlaneGroup, groups: Map<string, PlaneGroup>) {
  first.isPlaced = true
  const queue = [first]
  for (const group of queue) {
    for (const edgeId of group.faces.flatMap((face) => mesh.loopsEdges(face))) {
      const { a, faces } = mesh.edge(edgeId)
      for (const id of faces) {
        const other = groups.get(id)
        if (!other?.isWall || other.isPlaced) continue
        const corner = mesh.pos(a)
        other.offset = dotVec3(corner, group.axes.u) + group.offset - dotVec3(corner, other.axes.u)
        other.isPlaced = true
        queue.push(other)
      }
    }
  }
}

/** On walls u is horizontal and v points up; floors and ceilings are laid out along the world's axes. */
export function uvFrameAxes(normal: Vec3): Pick<UvFrame, 'u' | 'v'> {
  if (Math.abs(normal.z) >= HORIZONTAL_NORMAL) return { u: AXIS_X, v: AXIS_Y }
  const u = normalizeVec3(vec3(-normal.y, normal.x, 0))
  return { u, v: normalizeVec3(crossVec3(normal, u)) }
}

export function planarFrameCoords({ u, v, ou, ov }: UvFrame, point: Vec3): [number, number] {
  return [dotVec3(point, u) + ou, dotVec3(point, v) + ov]
}

/** Converts texture coordinates from metres on the face to repeats of the texture. */
export function textureTransformUv(
  { size, offset, rotation }: TextureTransform,
  x: number,
  y: number,
): [number, number] {
  const angle = (rotation * Math.PI) / 180
  const cos = Math.cos(angle)
  const sin = Math.sin(angle)
  return [(cos * x + sin * y + offset[0]) / size[0], (-sin * x + cos * y + offset[1]) / size[1]]
}
