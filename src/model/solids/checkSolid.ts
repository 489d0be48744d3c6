/**
 * What must hold for a closed solid, for the tests of everything that builds one: every edge lies
 * between exactly two faces that walk it in opposite directions, loops are flat and agree with the
 * stored normal, and normals point outwards.
 */

import { polygonNormal } from '../../geometry/polygon'
import { PLANE_TOLERANCE } from '../../geometry/tolerances'
import { addVec3, crossVec3, dotVec3, subVec3, type Vec3, ZERO_VEC3 } from '../../geometry/vec3'
import type { Mesh } from '../mesh/mesh'
import type { FaceRecord } from '../mesh/records'

interface SolidReport {
  faults: string[] // empty for sound solids
  volume: number // m³ of all shells together
  shells: number // bodies that share no edge
}

export function checkSolid(mesh: Mesh): SolidReport {
  const faults: string[] = []
  for (const face of mesh.faces.values()) faults.push(...loopFaults(mesh, face))
  faults.push(...edgeFaults(mesh))
  for (const vertex of mesh.vertices.values()) {
    if (vertex.edges.size === 0) faults.push(`vertex ${vertex.id} is loose`)
  }
  const volumes = shellsOf(mesh).map((faces) => volumeOf(mesh, faces))
  volumes.forEach((volume, i) => {
    if (!(volume > 0)) faults.push(`shell ${i} faces inwards or encloses nothing (volume ${volume})`)
  })
  return { faults, volume: volumes.reduce((sum, volume) => sum + volume, 0), shells: volumes.length }
}

function loopFaults(mesh: Mesh, face: FaceRecord): string[] {
  const faults: string[] = []
  const outer = face.outer.map((id) => mesh.pos(id))
  if (dotVec3(polygonNormal(outer), face.normal) < 1 - 1e-6) {
    faults.push(`face ${face.id}: its outer loop and its normal disagree`)
  }
  const holes = face.holes.map((hole) => hole.map((id) => mesh.pos(id)))
  if (holes.some((hole) => dotVec3(polygonNormal(hole), face.normal) > -1 + 1e-6)) {
    faults.push(`face ${face.id}: a hole runs the same way as the outer loop`)
  }
  const height = (p: Vec3) => dotVec3(subVec3(p, outer[0]!), face.normal)
  if ([outer, ...holes].flat().some((p) => Math.abs(height(p)) > PLANE_TOLERANCE)) {
    faults.push(`face ${face.id} is not flat`)
  }
  return faults
}

function edgeFaults(mesh: Mesh): string[] {
  const walks = new Map<string, number>() // directed edge to how often loops walk it
  for (const { outer, holes } of mesh.faces.values()) {
    for (const loop of [outer, ...holes]) {
      loop.forEach((from, i) => {
        const walk = `${from}>${loop[(i + 1) % loop.length]}`
        walks.set(walk, (walks.get(walk) ?? 0) + 1)
      })
    }
  }
  const faults: string[] = []
  for (const { id, a, b, faces } of mesh.edges.values()) {
    const there = walks.get(`${a}>${b}`) ?? 0
    const back = walks.get(`${b}>${a}`) ?? 0
    if (there !== 1 || back !== 1 || faces.size !== 2) {
      faults.push(`edge ${id} lies between ${faces.size} faces, walked ${there} times there and ${back} back`)
    }
  }
  return faults
}

function shellsOf(mesh: Mesh): FaceRecord[][] {
  const shells: FaceRecord[][] = []
  const seen = new Set<string>()
  for (const start of mesh.faces.keys()) {
    if (seen.has(start)) continue
    const shell = new Set([start])
    for (const face of shell) {
      seen.add(face)
      for (const edge of mesh.faceEdges(face)) for (const next of mesh.edge(edge).faces) shell.add(next)
    }
    shells.push([...shell].map((id) => mesh.face(id)))
  }
  return shells
}

/** Volume by the divergence theorem: a third of each face's area times its distance from the origin. */
function volumeOf(mesh: Mesh, faces: readonly FaceRecord[]): number {
  let sum = 0
  for (const face of faces) {
    const start = mesh.pos(face.outer[0]!)
    let doubleArea = ZERO_VEC3
    for (const loop of [face.outer, ...face.holes]) {
      loop.forEach((id, i) => {
        const from = subVec3(mesh.pos(id), start)
        const to = subVec3(mesh.pos(loop[(i + 1) % loop.length]!), start)
        doubleArea = addVec3(doubleArea, crossVec3(from, to))
      })
    }
    sum += dotVec3(start, doubleArea)
  }
  return sum / 6
}
