/** Which rooms lie beside, above or below another. */

import type { Rect } from '../scene/fields'
import { overlaps } from '../scene/plan'
import type { Room } from '../scene/scene'

export type RoomWay = 'above' | 'below' | 'beside'

const WAYS: readonly [RoomWay, RegExp][] = [
  ['above', /\b(?:above|over|au dessus)\b/],
  ['below', /\b(?:below|under|underneath|beneath|en dessous|au dessous|sous)\b/],
  [
    'beside',
    /\b(?:next to|beside|adjoin\w*|adjacent|joins?|a cote|attenante?|jouxte|touche|touch(?:es|ing)?|donne (?:t elle |t il )?(?:sur|dans)|opens? (?:in|on)to)\b/,
  ],
]
const PASSAGE = 0.5 // metres of wall that two rooms share

/** Null where the question has no such word, or the application does not tell where rooms lie. */
export function besideRoom(
  text: string,
  anchor: Room,
  all: readonly Room[],
): { way: RoomWay; rooms: readonly Room[] } | null {
  const way = WAYS.find(([, words]) => words.test(text))?.[0]
  const { plan, level = 0 } = anchor
  if (!way || !plan) return null
  const storey = level + { above: 1, below: -1, beside: 0 }[way]
  const isThere = (own: Rect) => (way === 'beside' ? sharesWall(own, plan) : overlaps(own, plan))
  const rooms = all.filter(
    (room) => room !== anchor && room.level === storey && room.plan && isThere(room.plan),
  )
  return { way, rooms }
}

function sharesWall([x0, y0, x1, y1]: Rect, [X0, Y0, X1, Y1]: Rect): boolean {
  const [across, along] = [Math.min(x1, X1) - Math.max(x0, X0), Math.min(y1, Y1) - Math.max(y0, Y0)]
  return Math.min(across, along) > -0.05 && Math.max(across, along) > PASSAGE
}
