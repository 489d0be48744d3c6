/** Paths round a thing, or along one of its sides or an edge of the plot: as far as nothing stands there. */
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point, Rect } from '../../../scene/fields'
import { cornersOf, grown, isSame, isWithin, lookingTo, rectAround, rounded } from '../../../scene/plan'
import { frontOf, openGroundOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { footprintsIn } from '../../changes/stepToRoom'
import { type StraightSide, sidesOf } from '../../sides'
import { surfaceNear } from '../landmarks'
import { isClear } from './freeGround'

const USUAL = 1.2
const BESIDE_POOL = 0.9
/** From a wall: steps may lead out of it. */
const FROM_HOUSE = [1.8, 0.4]
const FROM_THING = 0.2
const SIDES = ['left', 'right', 'back'] as const
/**
 * Distance between the points at which a line is tested for room.
 */
const STEP = 0.25
const SHORTEST = 2

/**
 * Each side, or the ring, is drawn at every gap allowed for the base, cut down to its longest free
 * part, and the longest of all these wins. Null where the wish leads to some place, has nothing to
 * run beside, or leaves less than SHORTEST.
 */
export function wayBeside(action: Action, { place, where }: Wish, site: Site): Action | null {
  const { side, isRound, along, ref } = place
  const isAround = isRound === true || side === 'around'
  // A single phrase that is not about lying beside something, or that opens with a word such as
  // "to" or "vers", makes this a path to somewhere, which is not drawn here.
  const leadsThere = where.some((phrase) => !isBeside(phrase.place) || TO.test(phrase.tokens[0]?.text ?? ''))
  const straight = isAround ? undefined : (side as StraightSide | undefined)
  if (leadsThere || !(isAround || straight || place.inLine) || place.isFar || place.corner) return null
  const pool = surfaceNear(place.near, site)?.rect
  const thing = site.objects.find((one) => one.ref === ref)?.plan ?? pool
  const isOfPlot = along !== undefined && !thing
  // What the path runs beside, in this order: the object referred to, the surface named, the
  // plot's open ground, the house.
  const base = thing ?? (isOfPlot ? openGroundOf(site) : site.home?.rect)
  if (!base) return null
  const width = Number(action.width ?? (pool ? BESIDE_POOL : USUAL))
  // Gaps are measured from the base to the near edge of the path. Inside the plot the gap is
  // negative: a 1.2 m path gets -1.4, so its centre line lies 0.8 m in and its outer edge 0.2 m
  // off the boundary.
  const gaps = isOfPlot ? [-width - FROM_THING] : thing ? [pool ? 0 : FROM_THING] : FROM_HOUSE
  const surfaces = [...site.terraces, ...site.pools].map(({ rect }) => rect)
  const standing = [...(site.home ? [site.home.rect] : []), ...surfaces, ...site.things] // it may pass before a door
  // The base is left out, or a path lying right against it could be barred by the very thing it
  // follows.
  const taken = footprintsIn({ ...site, taken: standing }).filter((rect) => !isSame(rect, base))
  const sides = straight ? [straight] : isAround ? [] : SIDES
  const ways = gaps.flatMap((gap) => {
    // The ring is the centre line of the path, hence the half width on top of the gap.
    const ring = grown(base, gap + width / 2)
    const lines = sides.map((side) => sideOf(ring, side, site))
    const all = isAround ? [ringFrom(cornersOf(ring), width)] : lines
    return all.map((line) => longestFree(line, width, taken, site))
  })
  // Round the house the line at 1.8 m is longer than the one at 0.4 m, so the wider gap wins
  // wherever both are free.
  const [way] = ways.toSorted((a, b) => lengthOf(b) - lengthOf(a))
  return way && lengthOf(way) >= SHORTEST ? { ...action, width, points: way.map(rounded) } : null
}

const TO = /^(?:to|into|jusqu\w*|vers)$/
const isBeside = ({ inLine, isRound, side, along }: Place) =>
  (inLine ?? isRound ?? side ?? along) !== undefined

function sideOf(ring: Rect, side: StraightSide, site: Site): Point[] {
  const view = lookingTo(sidesOf(frontOf(site))[side])
  const [left, , right, far] = view.rect(ring)
  return [view.place([left, far]), view.place([right, far])]
}

/** The longest part of the line on which such a path has room; a ring that is free ends where it began. */
function longestFree(line: readonly Point[], width: number, taken: readonly Rect[], site: Site): Point[] {
  const ground = openGroundOf(site)
  const isFree = (point: Point) => {
    // A centimetre is taken off each side, so that rounding does not bar a path that merely
    // touches its neighbour.
    const room = rectAround(point, [width - 0.02, width - 0.02])
    return isClear(room, taken) && (!ground || isWithin(room, ground))
  }
  // Points about STEP apart, 12 for a leg of 3 m. The end of a leg is not among them, since the
  // next leg begins with it as its corner.
  const places = line.slice(1).flatMap((end, k) => {
    const start = line[k]!
    const count = Math.max(1, Math.round(Math.hypot(end[0] - start[0], end[1] - start[1]) / STEP))
    return Array.from({ length: count }, (_, i) => ({
      point: [
        start[0] + ((end[0] - start[0]) * i) / count,
        start[1] + ((end[1] - start[1]) * i) / count,
      ] satisfies Point as Point,
      isCorner: i === 0,
    }))
  })
  const isRing = line.length > 2
  const barred = places.findIndex(({ point }) => !isFree(point))
  if (barred < 0) return [...line]
  // A ring is turned to begin at a barred point; otherwise a free run passing through its first
  // corner would be cut in two. With 40 points and the tenth barred, the order is 10 to 40, then 1
  // to 9.
  const inOrder = isRing ? [...places.slice(barred), ...places.slice(0, barred)] : places
  const runs: Point[][] = [[]]
  // Each barred point opens a new run. Of a free run only the two ends and the corners are kept,
  // so straight stretches carry no points in between.
  for (const [i, { point, isCorner }] of inOrder.entries()) {
    const isLast = !inOrder[i + 1] || !isFree(inOrder[i + 1]!.point)
    if (!isFree(point)) runs.push([])
    else if (isCorner || isLast || runs.at(-1)!.length === 0) runs.at(-1)!.push(point)
  }
  return runs.toSorted((a, b) => lengthOf(b) - lengthOf(a))[0]!
}

/** It covers all four corners. */
function ringFrom([first, ...others]: Point[], width: number): Point[] {
  // With its first corner at (0, 0) and a width of 1.2, the line begins at (-0.6, 0) and ends at
  // (0, 0.6): the first leg fills the corner and the last one stops at its edge.
  const [x, y] = first!
  return [[x - width / 2, y], ...others, [x, y + width / 2]]
}

/**
 * An empty line or a single point has length 0, so it falls short of SHORTEST.
 */
const lengthOf = (line: readonly Point[]) =>
  line.slice(1).reduce((sum, [x, y], k) => sum + Math.hypot(x - line[k]![0], y - line[k]![1]), 0)
