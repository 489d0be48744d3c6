/** Moves from where a thing is: "a bit further left", "closer to the house", "it's too close". */

import { mark, within } from '../../language/details'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Point, Rect } from '../../scene/fields'
import { distance as gapBetween, grown, isSame, overlaps } from '../../scene/plan'
import type { SceneObject } from '../../scene/scene'
import { plotOf, type Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { OPPOSITE, type StraightSide, sideOf, sidesOf } from '../sides'

const COMPARING = /\b(?:plus|more|further|farther|closer|nearer|bit|little|peu)\b/
const WAY =
  /\b(?:left|right|back|forwards?|away|f[au]rther from|closer|nearer|gauche|droite|pres|loin|proche|derriere|devant|arriere|avant|fond|nord|sud|l est|ouest|north|south|east|west)\b/
const AWAY = /^(?:loin|eloign|ecart|recul|further|farther|away)/
const CLOSER = /^(?:pres|proche|rapproch|closer|nearer)/
const SIDEWAYS = /^(?:left|right|gauche|droite)$/
const TOO_FAR = /\b(?:trop loin|too far)\b/
const TOO_NEAR = /\b(?:trop|too) (?:pres|proche|collee?s?|close|near)\b/

export const wordsOf = ({ doing, tokens, where }: Words) =>
  [...doing, ...tokens, ...where.flatMap((phrase) => phrase.tokens)].toSorted((a, b) => a.start - b.start)

export const textOf = (wish: Words) =>
  wordsOf(wish)
    .map(({ text }) => text)
    .join(' ')

export const isStep = (wish: Wish) => COMPARING.test(textOf(wish)) && WAY.test(textOf(wish))

/** "It's too close to the house" wishes it further away. */
export const isTooNear = (wish: Words) =>
  TOO_NEAR.test(textOf(wish)) || wish.where.some(({ tokens }) => tokens[0] && TOO_NEAR.test(upTo(tokens[0])))

/** "The oaks are too close | to the house, move them": the last words, with this one. */
const upTo = ({ source, end }: Token) =>
  source
    .slice(Math.max(0, end - 14), end)
    .toLowerCase()
    .replaceAll('è', 'e')

/** "2 m further"; but "too close, leave 2 m" says how far from the other it is to be, and not from its place. */
export function stepSaid(wish: Wish, gap: number) {
  const said = wish.tokens.find(({ unit, by }) => unit === 'm' && by === undefined)
  const isGap = isTooNear(wish) && !FURTHER.test(textOf(wish)) && said !== undefined && said.value! > gap
  return { said, step: said && said.value! - (isGap ? gap : 0) }
}
const FURTHER = /\b(?:further|farther|more|back|loin|plus|recule\w*)\b/

/** Whether it is the house that a thing is to come closer to, or go away from; null when neither is said. */
type Words = Pick<Wish, 'doing' | 'tokens' | 'where'>

export function wayFromHouse(wish: Words & Pick<Wish, 'place'>): 'closer' | 'away' | null {
  const { near, to, thing, along, side, isOpposite, distance } = wish.place
  if ((near ?? to ?? thing ?? along ?? 'house') !== 'house' || side || isOpposite) return null
  if (distance !== undefined) return null // "8 m away from the house" is a place
  const words = wordsOf(wish)
  const isSaid = (pattern: RegExp) => words.some(({ text }) => pattern.test(text))
  if (TOO_FAR.test(textOf(wish))) return 'closer'
  if (isSaid(SIDEWAYS)) return null // "further right"
  if (isTooNear(wish) || isSaid(AWAY)) return 'away'
  return isSaid(CLOSER) ? 'closer' : null
}

/** "Away from the pool", "it's too close to the oak". */
export function goesAway(wish: Wish): boolean {
  const { near, thing, along, distance } = wish.place
  if ((thing ?? near ?? along ?? 'house') === 'house' || distance !== undefined) return false // "3 m away from the pool" is a place
  return isTooNear(wish) || wordsOf(wish).some(({ text }) => AWAY.test(text))
}

/** Towards the house no further than beside it, and away not out of the garden. Null where nothing is left to go. */
export function stepFromHouse(
  wish: Wish,
  plan: Rect,
  site: Site,
  distance: number | undefined,
): Point | null {
  const [way, side] = [wayFromHouse(wish), sideOf(plan, site)]
  if (!way || !side) return null
  mark(wordsOf(wish).filter(({ value }) => value === undefined))
  const { said, step } = stepSaid(wish, gapBetween(plan, site.home!.rect))
  const [x, y] =
    way === 'away' ? wayOut(plan, side, step ?? A_STEP, site) : sidesOf(site.home!.front)[OPPOSITE[side]]
  const room = way === 'away' ? roomTowards([x, y], plan, site) : gapTo(plan, site.home!.rect)
  const length =
    within(said, 0, room, step) ?? Math.min(distance ?? (way === 'away' ? A_STEP : Infinity), room)
  return length > 0 ? [x * length, y * length] : null
}

/** They lie on the ground, or run round the plot. */
const LIES = /^(?:lawn|land|path|terrace|hedge|fence|null)$/

/** Crowns reach over what stands below. */
function trunkOf({ noun }: SceneObject, [x0, y0, x1, y1]: Rect): Rect {
  const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2]
  return isIn(PLANTS, noun) ? [x - 0.3, y - 0.3, x + 0.3, y + 0.3] : [x0, y0, x1, y1]
}

/** Straight away from the wall, or aside where the garden ends too soon. */
function wayOut(plan: Rect, side: StraightSide, wanted: number, site: Site): Point {
  const sides = sidesOf(site.home!.front)
  const straight = sides[side]
  if (roomTowards(straight, plan, site) >= wanted) return straight
  const { rect } = site.home!
  const isOutwards = ([x, y]: Point) =>
    (plan[0] + plan[2] - rect[0] - rect[2]) * x + (plan[1] + plan[3] - rect[1] - rect[3]) * y > 0
  const room = (way: Point) => roomTowards(way, plan, site)
  return Object.values(sides)
    .filter(isOutwards)
    .reduce((best, way) => (room(way) > room(best) ? way : best), straight)
}

/** Neither into the house, nor out of the garden or off the terrace on which it stands. */
export function canGo(
  plan: Rect,
  step: Point,
  distance: number,
  { home, enclosed, objects, terraces }: Site,
): boolean {
  const [x, y] = step.map((part) => (part / Math.hypot(...step)) * distance) as [number, number] // both parts
  const there: Rect = [plan[0] + x, plan[1] + y, plan[2] + x, plan[3] + y]
  const isIn = ([x0, y0, x1, y1]: Rect, [X0, Y0, X1, Y1]: Rect) =>
    x0 >= X0 && y0 >= Y0 && x1 <= X1 && y1 <= Y1
  const isOnHouse = home !== null && overlaps(there, home.rect) && !overlaps(plan, home.rect)
  const isOnThing = objects.some((one) => {
    const core = one.plan && !LIES.test(`${one.noun}`) && !one.isHouse ? trunkOf(one, one.plan) : null
    return core && overlaps(core, there) && !overlaps(core, plan)
  })
  const leavesTerrace = terraces.some(
    ({ rect }) => !isSame(rect, plan) && isIn(plan, grown(rect, 0.1)) && !isIn(there, grown(rect, 0.1)),
  )
  return (
    !isOnHouse &&
    !isOnThing &&
    !leavesTerrace &&
    (!enclosed || !isIn(plan, enclosed) || isIn(there, enclosed))
  )
}

/** Metres to the hedge or fence around the garden, or to where the plot ends. */
export function roomTowards([x, y]: Point, [x0, y0, x1, y1]: Rect, site: Site) {
  const bounds = site.enclosed ?? plotOf(site)
  if (!bounds) return Infinity
  const [left, front, right, back] = bounds
  const gap = x ? (x > 0 ? right - x1 : x0 - left) : y > 0 ? back - y1 : y0 - front
  return Math.max(Math.floor((gap - BESIDE) * 10) / 10, 0)
}

/** Metres to go until it stands beside the other. */
function gapTo([x0, y0, x1, y1]: Rect, [X0, Y0, X1, Y1]: Rect) {
  const gap = Math.max(X0 - x1, x0 - X1, Y0 - y1, y0 - Y1)
  return Math.max(gap - BESIDE, 0)
}

export const A_STEP = 2
const BESIDE = 0.5
