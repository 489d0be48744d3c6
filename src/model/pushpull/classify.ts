/**
 * What surrounds a face decides what pushing it means: these functions answer that.
 */

import {
  fromPlaneCoords,
  isPointOnPlane,
  planeBasis,
  signedPlaneDistance,
  toPlaneCoords,
} from '../../geometry/plane'
import { distanceToPolygon2d, pointInPolygon2d } from '../../geometry/polygon'
import { PLANE_TOLERANCE } from '../../geometry/tolerances'
import { addVec3, dotVec3, scaleVec3, subVec3, type Vec2, type Vec3 } from '../../geometry/vec3'
import { interiorPoint2d, pointInLoops2d } from '../faces/arrange2d'
import { PARALLEL_TOLERANCE } from '../faces/planeIndex'
import { type FaceFrame2d, faceFrame2d, facePlane, facesAtVertex, loopPositions } from '../faces/queries'
import type { Mesh } from '../mesh/mesh'

/** Depths up to this are level with the face. */
const LEVEL_DEPTH = 1e-9

const SMALLEST_GAP = 1e-6

/** No other face shares an edge with it. */
export function isFreeStanding(mesh: Mesh, faceId: string): boolean {
  return mesh.faceEdges(faceId).every((edge) => mesh.edge(edge).faces.size === 1)
}

/** The cap of a prism: one other face on each edge, all square to it. */
export function isStretchable(mesh: Mesh, faceId: string): boolean {
  const { normal } = mesh.face(faceId)
  return mesh.faceEdges(faceId).every((edge) => {
    const others = [...mesh.edge(edge).faces].filter((id) => id !== faceId)
    return (
      others.length === 1 && Math.abs(dotVec3(mesh.face(others[0]!).normal, normal)) <= PARALLEL_TOLERANCE
    )
  })
}

/** How far the face can go inwards until it reaches a corner of its neighbours; infinity when none lies there. */
export function collapseDepth(mesh: Mesh, faceId: string): number {
  const { outer, normal } = mesh.face(faceId)
  const own = new Set(mesh.faceVertices(faceId))
  const start = mesh.pos(outer[0]!)
  let smallest = Number.POSITIVE_INFINITY
  for (const edge of mesh.faceEdges(faceId)) {
    for (const other of mesh.edge(edge).faces) {
      for (const id of mesh.face(other).outer) {
        if (own.has(id)) continue
        const depth = dotVec3(subVec3(start, mesh.pos(id)), normal)
        if (depth > LEVEL_DEPTH && depth < smallest) smallest = depth
      }
    }
  }
  return smallest
}

/**
 * How far the face can go, inwards for a negative direction, until it comes level with a corner of what
 * touches it; 0 when it would bend a face that it touches at a corner only.
 */
export function clearWay(mesh: Mesh, faceId: string, direction: number): number {
  const { outer, normal } = mesh.face(faceId)
  const start = mesh.pos(outer[0]!)
  const touching = new Set(mesh.faceVertices(faceId).flatMap((id) => [...facesAtVertex(mesh, id)]))
  touching.delete(faceId)
  let nearest = Number.POSITIVE_INFINITY
  for (const face of touching) {
    if (Math.abs(dotVec3(mesh.face(face).normal, normal)) > PARALLEL_TOLERANCE) return 0
    for (const id of mesh.faceVertices(face)) {
      const way = dotVec3(subVec3(mesh.pos(id), start), normal) * Math.sign(direction)
      if (way > LEVEL_DEPTH && way < nearest) nearest = way
    }
  }
  return nearest
}

export interface OpposingFace {
  faceId: string
  distance: number
}

/** The nearest face behind this one that faces the other way and takes its whole outline. */
export function findOpposingFace(mesh: Mesh, faceId: string): OpposingFace | null {
  const { outer, normal } = mesh.face(faceId)
  const points = loopPositions(mesh, outer)
  let nearest: OpposingFace | null = null
  for (const other of mesh.faces.values()) {
    if (dotVec3(other.normal, normal) > -1 + PARALLEL_TOLERANCE) continue
    const distance = -signedPlaneDistance(points[0]!, facePlane(mesh, other))
    if (distance <= SMALLEST_GAP || (nearest && distance >= nearest.distance)) continue
    const frame = faceFrame2d(mesh, other)
    const offset = scaleVec3(normal, -distance)
    const isTaken = (p: Vec3) => {
      const q = toPlaneCoords(addVec3(p, offset), frame.origin, frame.u, frame.v)
      return pointInLoops2d(q, frame) || isOnBoundary(q, frame)
    }
    if (points.every(isTaken)) nearest = { faceId: other.id, distance }
  }
  return nearest
}

/** Only the place within the face's plane counts, not the distance from it. */
export function isPointOnFaceBoundary(mesh: Mesh, faceId: string, point: Vec3): boolean {
  const frame = faceFrame2d(mesh, faceId)
  return isOnBoundary(toPlaneCoords(point, frame.origin, frame.u, frame.v), frame)
}

export function isOnBoundary(q: Vec2, { outer, holes }: FaceFrame2d): boolean {
  return [outer, ...holes].some((loop) => distanceToPolygon2d(q, loop) <= PLANE_TOLERANCE)
}

/** The faces of the outline's plane, whichever side they face, whose middle lies inside the outline. */
export function facesWithin(mesh: Mesh, outline: readonly Vec3[], normal: Vec3): string[] {
  const origin = outline[0]!
  const plane = { n: normal, d: dotVec3(normal, origin) }
  const { u, v } = planeBasis(normal)
  const flat = outline.map((p) => toPlaneCoords(p, origin, u, v))
  return [...mesh.faces.values()].flatMap((face) => {
    if (Math.abs(dotVec3(face.normal, normal)) < 1 - PARALLEL_TOLERANCE) return []
    if (!isPointOnPlane(mesh.pos(face.outer[0]!), plane)) return []
    const frame = faceFrame2d(mesh, face)
    const inside = interiorPoint2d(frame)
    if (!inside) return []
    const p = fromPlaneCoords(inside, frame.origin, frame.u, frame.v)
    return pointInPolygon2d(toPlaneCoords(p, origin, u, v), flat) ? [face.id] : []
  })
}
