/** How the fields of an action are read. What fails its rule is as good as absent. */
import { normalizeMaterialId } from '../../arch/house/program/materialId'
import type { Vec2, Vec3 } from '../../geometry/vec3'

/** In metres, from the origin of the model; also the largest size. */
export const ACTION_COORD_LIMIT = 1e4
const MOST_CORNERS = 200
const LONGEST_NAME = 80

export function isFiniteNumber(value: unknown): value is number {
  return typeof value === 'number' && Number.isFinite(value)
}

/** A negative size counts as the same size in the other direction. */
export function positiveLength(value: unknown, min = 0.001): number | undefined {
  const length = isFiniteNumber(value) ? Math.abs(value) : 0
  return length >= min && length <= ACTION_COORD_LIMIT ? length : undefined
}

const isCoordinate = (value: unknown): value is number =>
  isFiniteNumber(value) && Math.abs(value) < ACTION_COORD_LIMIT

export function actionPoint2(value: unknown): Vec2 | undefined {
  const [x, y]: unknown[] = Array.isArray(value) ? value : []
  return isCoordinate(x) && isCoordinate(y) ? { x, y } : undefined
}

export function actionPoint3(value: unknown): Vec3 | undefined {
  const [x, y, z]: unknown[] = Array.isArray(value) ? value : []
  return isCoordinate(x) && isCoordinate(y) && isCoordinate(z) ? { x, y, z } : undefined
}

/** One bad corner spoils the whole outline. */
export function actionPolygon(value: unknown): Vec2[] | undefined {
  if (!Array.isArray(value) || value.length < 3 || value.length > MOST_CORNERS) return undefined
  const points = value.map(actionPoint2)
  return points.every((point) => point !== undefined) ? points : undefined
}

/** A material of the catalogue or a colour "#rrggbb"; not one that exists in the model alone. */
export const actionMaterial = normalizeMaterialId

export function actionName<Fallback>(value: unknown, fallback: Fallback): string | Fallback {
  return (typeof value === 'string' && value.trim().slice(0, LONGEST_NAME)) || fallback
}
