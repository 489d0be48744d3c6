/** Moves from where a thing is: "a bit further left", "closer to the house", "it's too close". */
import { mark } from '../language/details'
import type { Wish } from '../language/wishes'
import type { Point, Rect } from '../scene/fields'
import type { Site } from '../scene/site'
import { OPPOSITE, sideOf, sidesOf } from './sides'

const COMPARING = /\b(?:plus|more|further|farther|closer|nearer|bit|little|peu)\b/
const WAY =
  /\b(?:left|right|back|forwards?|away|closer|nearer|gauche|droite|pres|loin|proche|derriere|devant|arriere|avant|fond|nord|sud|l est|ouest|north|south|east|west)\b/
const AWAY = /^(?:loin|eloign|ecart|recul|further|farther|away)/
const CLOSER = /^(?:pres|proche|rapproch|closer|nearer)/
const TOO_NEAR = /\b(?:trop|too) (?:pres|proche|close|near)\b/

const wordsOf = ({ doing, tokens, where }: Wish) =>
  [...doing, ...tokens, ...where.flatMap((phrase) => phrase.tokens)].toSorted((a, b) => a.start - b.start)

const textOf = (wish: Wish) =>
  wordsOf(wish)
    .map(({ text }) => text)
    .join(' ')

export const isStep = (wish: Wish) => COMPARING.test(textOf(wish)) && WAY.test(textOf(wish))

/** "It's too close to the house" wishes it further away. */
export const isTooNear = (wish: Wish) => TOO_NEAR.test(textOf(wish))

/** Whether it is the house that a thing is to come closer to, or go away from; null when neither is said. */
export function wayFromHouse(wish: Wish): 'closer' | 'away' | null {
  const { near, to, thing, side, isOpposite } = wish.place
  if ((near ?? to ?? thing ?? 'house') !== 'house' || side || isOpposite) return null
  const words = wordsOf(wish)
  const isSaid = (pattern: RegExp) => words.some(({ text }) => pattern.test(text))
  if (isTooNear(wish) || isSaid(AWAY)) return 'away'
  return isSaid(CLOSER) ? 'closer' : null
}

/** Towards the house no further than beside it. Null where nothing is left to go. */
export function stepFromHouse(
  wish: Wish,
  plan: Rect,
  site: Site,
  distance: number | undefined,
): Point | null {
  const [way, side] = [wayFromHouse(wish), sideOf(plan, site)]
  if (!way || !side) return null
  mark(wordsOf(wish).filter(({ value }) => value === undefined))
  const [x, y] = sidesOf(site.home!.front)[way === 'away' ? side : OPPOSITE[side]]
  const length =
    way === 'away' ? (distance ?? A_STEP) : Math.min(distance ?? Infinity, gapTo(plan, site.home!.rect))
  return length > 0 ? [x * length, y * length] : null
}

/** Metres to go until it stands beside the other. */
function gapTo([x0, y0, x1, y1]: Rect, [X0, Y0, X1, Y1]: Rect) {
  const gap = Math.max(X0 - x1, x0 - X1, Y0 - y1, y0 - Y1)
  return Math.max(gap - BESIDE, 0)
}

export const A_STEP = 2
const BESIDE = 0.5
