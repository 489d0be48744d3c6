/** Checks what a publication carries: other people's editors will read it. */

import { isRecord } from '../shared/isRecord'
import type { WorkshopItem } from '../shared/tavelin-api'
import { Failure } from './failures'

type Point = [number, number, number]

interface Component {
  text: string // the whole document, as it will be handed out
  bbox: WorkshopItem['model']['bbox']
  faces: number
}

export function componentText(value: unknown): Component {
  const { vertices, edges, faces, materials, bbox, ...rest } = isRecord(value) ? value : {}
  const isPart = rest.format === 'tavelin-component' && rest.version === 2 && rest.units === 'm'
  const isVertex = (index: unknown) =>
    Array.isArray(vertices) && Number.isInteger(index) && Object.hasOwn(vertices, index as number)
  const isEdge = (edge: unknown) => Array.isArray(edge) && edge.length === 2 && edge.every(isVertex)
  const isLoop = (loop: unknown) => Array.isArray(loop) && loop.length >= 3 && loop.every(isVertex)
  const isFace = (face: unknown) =>
    isRecord(face) && Array.isArray(face.loops) && face.loops.length > 0 && face.loops.every(isLoop)
  const isMaterial = (material: unknown) =>
    isRecord(material) &&
    typeof material.id === 'string' &&
    typeof material.color === 'string' &&
    (material.opacity === undefined || Number.isFinite(material.opacity))

  if (
    !isPart ||
    typeof rest.name !== 'string' ||
    !isListOf(vertices, isPoint) ||
    !isListOf(edges, isEdge) ||
    !isListOf(faces, isFace) ||
    faces.length === 0 ||
    !isListOf(materials, isMaterial) ||
    !isRecord(bbox) ||
    !isPoint(bbox.min) ||
    !isPoint(bbox.max)
  ) {
    throw new Failure('VALIDATION', { fr: 'Modèle illisible ou vide.', en: 'Unreadable or empty model.' })
  }
  return { text: JSON.stringify(value), bbox: { min: bbox.min, max: bbox.max }, faces: faces.length }
}

/** The bytes of a PNG picture of `side` × `side` pixels, from its data address. */
export function pngBytes(value: unknown, side: number): Buffer {
  const data = typeof value === 'string' ? /^data:image\/png;base64,([\w+/]+=*)$/.exec(value)?.[1] : undefined
  const bytes = Buffer.from(data ?? '', 'base64')
  const isPng = bytes.length > 24 && bytes.toString('latin1', 0, 8) === '\x89PNG\r\n\x1a\n'
  if (!isPng || bytes.readUInt32BE(16) !== side || bytes.readUInt32BE(20) !== side) {
    throw new Failure('VALIDATION', { fr: 'Miniature invalide.', en: 'Invalid thumbnail.' })
  }
  return bytes
}

const isListOf = (value: unknown, isItem: (item: unknown) => boolean): value is unknown[] =>
  Array.isArray(value) && value.every(isItem)

const isPoint = (value: unknown): value is Point =>
  Array.isArray(value) && value.length === 3 && value.every(Number.isFinite)
