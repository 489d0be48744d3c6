/** How much ground each thing takes, in metres, as the application builds it. */
import type { Point } from '../../scene/fields'
import type { OBJECTS } from '../../words/objects'
import type { Action } from '../actions'

/** Along x and y. */
export const OBJECT_SIZES: Readonly<Record<keyof typeof OBJECTS, Point>> = {
  pergola: [4, 3],
  carport: [3.2, 5.2],
  shed: [3, 2.5],
  lounger: [0.7, 1.95],
  bench: [1.6, 0.55],
  table: [1.8, 0.9],
  chair: [0.46, 0.52],
  parasol: [3, 3],
  car: [1.85, 4.5],
  bbq: [1.8, 0.75],
}

/** Length and width. */
export const GARDEN_SIZES = {
  flowers: [4, 1.1],
  shrubs: [4, 1.1],
  vegetables: [5.4, 3],
  pool: [8, 4],
  terrace: [6, 4],
} satisfies Record<string, Point>

/** Of coping and deck round the water. */
export const POOL_SURROUND = 1.5

/** A crown may reach over what is beside it, but not over the corner of the plot. */
export const TRUNK: Point = [0.6, 0.6]

/** With the deck of a pool; null for what has no size of its own. */
export function planOf({ type, kind, size, area, spa, width, depth }: Action): Point | null {
  if (type === 'plant') return TRUNK
  if (type === 'object') {
    const usual = OBJECT_SIZES[kind as keyof typeof OBJECT_SIZES] // made from that table
    return [Number(width ?? usual[0]), Number(depth ?? usual[1])]
  }
  const usual: Point | undefined = GARDEN_SIZES[(type === 'bed' ? kind : type) as keyof typeof GARDEN_SIZES]
  if (!usual) return null
  const said = Array.isArray(size) ? (size as unknown as Point) : null // made by us
  const [long, short] =
    said ?? (typeof area === 'number' ? ([Math.sqrt(area * 1.5), Math.sqrt(area / 1.5)] as const) : usual)
  const around = type === 'pool' && !spa ? 2 * POOL_SURROUND : 0
  return [long + around, short + around]
}
