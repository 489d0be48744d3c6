/**
 * Checks an exchange document that strangers made: what cannot be built is left out, and the rest is in the
 * types that the reader relies on.
 */
import { isCoordinate } from '../../geometry/vec3'
import { HEX_COLOR_RE } from '../materials/color'
import { asId, asList, asObject, asText } from '../project/values'
import type { ComponentContent, ComponentFace } from './componentDocument'

/** Vertices, edges and corners together. The largest document that the gallery takes holds fewer. */
const MAX_PARTS = 1_000_000

/** Null when there is nothing to build, or far more than anyone can publish. */
export function parseComponentDocument(value: unknown): ComponentContent | null {
  const raw = asObject(value)
  if (!raw || ![raw.vertices, raw.edges, raw.faces].every(Array.isArray)) return null
  const vertices = [...asList(raw.vertices)]
  if (!vertices.length || !vertices.every(isPoint)) return null
  const edges = asList(raw.edges).filter(isPair)
  const faces = asList(raw.faces).flatMap(readFace)
  const corners = faces.flatMap(({ loops }) => loops.map(({ length }) => length + 1))
  const parts = corners.reduce((sum, count) => sum + count, vertices.length + edges.length)
  if (parts > MAX_PARTS) return null
  return {
    name: asText(raw.name),
    materials: asList(raw.materials).flatMap(readMaterial),
    vertices,
    edges,
    faces,
  }
}

const isPoint = (value: unknown): value is [number, number, number] =>
  Array.isArray(value) && value.length === 3 && value.every(isCoordinate)

const isPair = (value: unknown): value is [number, number] =>
  Array.isArray(value) && value.length === 2 && value.every(Number.isInteger)

function readFace(value: unknown): ComponentFace[] {
  const raw = asObject(value)
  const loops = asList(raw?.loops).map((loop) => asList(loop).filter((place) => Number.isInteger(place)))
  if (!raw || !loops.length) return []
  const material = asId(raw.material)
  const backMaterial = asId(raw.backMaterial)
  return [
    { loops: loops as number[][], ...(material && { material }), ...(backMaterial && { backMaterial }) },
  ]
}

function readMaterial(value: unknown): ComponentContent['materials'] {
  const raw = asObject(value)
  const id = asId(raw?.id)
  const color = asText(raw?.color)
  if (!raw || !id || !HEX_COLOR_RE.test(color)) return []
  const { opacity } = raw
  const isTransparent = typeof opacity === 'number' && opacity >= 0 && opacity < 1
  return [isTransparent ? { id, color, opacity } : { id, color }]
}
