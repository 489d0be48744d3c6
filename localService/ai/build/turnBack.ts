/**
 * The architect thinks along the walls of the main house, where all is rectangles. Where that house stands turned, its
 * answers are turned to the axes of the model at the end.
 */
import { type Point, readPoint } from '../scene/fields'
import type { Action } from './actions'

const PLACES = ['position', 'center', 'by', 'towards']
const PLACE_LISTS = ['points', 'positions']

/** Degrees, counter-clockwise. */
export function turnBack(actions: readonly Action[], degrees: number): Action[] {
  if (degrees === 0) return [...actions]
  const turned = (place: unknown) => {
    const point = readPoint(place)
    return point ? [...turnPoint(point, degrees).map(round), ...(place as unknown[]).slice(2)] : place
  }
  return actions.map((action) => ({
    ...Object.fromEntries(
      Object.entries(action).map(([field, value]) => {
        if (PLACES.includes(field)) return [field, turned(value)]
        return [field, PLACE_LISTS.includes(field) && Array.isArray(value) ? value.map(turned) : value]
      }),
    ),
    type: action.type,
    ...(action.type === 'object' &&
      action.position !== undefined && {
        rotation: degrees + Number(action.rotation ?? 0),
      }),
  }))
}

export function turnPoint([x, y]: Point, degrees: number): Point {
  const angle = (degrees * Math.PI) / 180
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  return [x * cos - y * sin, x * sin + y * cos]
}

const round = (value: number) => Math.round(value * 1000) / 1000 + 0
