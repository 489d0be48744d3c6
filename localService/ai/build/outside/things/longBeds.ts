/** Several beds: "flower beds all along the front of the house", open before its doors, and "4 raised beds" side by side. */
import { mark, markAll, sizeIn, within } from '../../../language/details'
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point, Rect } from '../../../scene/fields'
import { cornersOf, grown, lookingAcross, lookingTo, middle, rounded } from '../../../scene/plan'
import type { Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { surfaceNear } from '../landmarks'
import { planOf } from '../planSizes'
import { CLEARANCE, isClear, isOnPlot } from '../spots/freeGround'
import { takeObjectSpot } from '../spots/objectSpot'
import { plantedWith } from './beds'
import { FOR_WHEELS, WHEELS } from './paths'

/**
 * Turns one wish into bed actions with their corner points, in three ways: along the front of the
 * house with gaps at its doors, lengthwise beside a surface, or as a grid of equal beds round one
 * found spot. Each way gives null when the wish is not meant for it or the room is lacking. The
 * last two may go through `SMALLER` for a size that was not said, largest share first. Beds along
 * a front or a surface are worked out in the coordinates of a view and then placed back on the
 * plot.
 */
const WHOLE = /\b(?:tout|toute|all|whole|full|entire)\b.*\b(?:facade|devant|front)\b/
const ALONG_FRONT = /\b(?:along|long)\b.*\b(?:facade|devant|front)\b/
const isBesideDoor = ({ near, flanking }: Place) => near === 'entrance' && flanking !== undefined
const DEPTH = 1
const GAP = 0.1 // from the wall
const SHORTEST = 1.5
/**
 * Metres kept free to each side of the middle of a door, so the entrance gets an opening of 2 m
 * and the garage one of 3.6 m.
 */
const HALF_WAY = { entrance: 1, garage: 1.8 }

/** As long as the front. Null where another place is meant, or the front is no straight line. */
export function bedsAlongFront(wish: Wish, { home, things }: Site): Action[] | null {
  const { noun, tokens, where, place } = wish
  const isOtherWall = place.side !== undefined && place.side !== 'front' && place.side !== 'around' // "along the south wall"
  if ((noun !== 'flowers' && noun !== 'shrubs') || !home?.entrance || isOtherWall) return null
  // The patterns depend on word order, and the place phrases are a separate list, so both are
  // merged by where they start.
  const words = [...tokens, ...where.flatMap((phrase) => phrase.tokens)].toSorted((a, b) => a.start - b.start)
  const text = words.map((word) => word.text).join(' ')
  const isMeant = (!place.along && (WHOLE.test(text) || ALONG_FRONT.test(text))) || isBesideDoor(place)
  const view = lookingTo(home.front)
  const [left, , right, wall] = view.rect(home.rect)
  const [entrance, out] = view.point(home.entrance.point)
  // An entrance set back or forward by more than half a metre means that the front is no straight
  // line.
  if (!isMeant || Math.abs(out - wall) > 0.5) return null
  const { garage } = home
  const isGarageInFront = garage && view.point(garage.outward)[1] === view.point(home.front)[1]
  const doors = [
    { at: entrance, half: HALF_WAY.entrance },
    ...(isGarageInFront ? [{ at: view.point(garage.point)[0], half: HALF_WAY.garage }] : []),
  ].toSorted((a, b) => a.at - b.at)
  // The stretches between doors, which need the doors sorted. For a front from 0 to 10 with the
  // entrance at 4 and the garage at 8, they are 0 to 3, 5 to 6.2 and 9.8 to 10; only the first
  // reaches `SHORTEST`. Doors close together give a negative length, which is dropped the same
  // way.
  const starts = [left, ...doors.map(({ at, half }) => at + half)]
  const ends = [...doors.map(({ at, half }) => at - half), right]
  const beds = starts
    .map((start, i): Rect => [start, wall + GAP, ends[i]!, wall + GAP + DEPTH])
    .filter(([start, , end]) => end - start >= SHORTEST)
    .map(view.placeRect)
    .filter((bed) => isClear(bed, things))
  if (beds.length === 0) return null
  // Marked only now that beds are certain, so that a null above leaves the words untaken.
  markAll({ tokens, where })
  const species = noun === 'flowers' ? plantedWith(wish) : undefined
  return beds.map((bed) => ({
    type: 'bed',
    kind: noun,
    points: cornersOf(bed).map(rounded),
    side: 'front',
    ...(species && { species }),
  }))
}

/** "A flower bed along the terrace": lengthwise beside it, and shorter where there is less room. */
export function bedsAlong(action: Action, wish: Wish, site: Site): Action[] | null {
  const { near, inLine, atEnds, flanking, isNew } = wish.place
  const surface = surfaceNear(near, site)?.rect
  if (action.type !== 'bed' || !(inLine || atEnds) || isNew || !surface) return null
  const [long, deep] = planOf(action)!
  // Only the length shrinks here, the depth stays. A size that was said is tried as it is.
  const lengths = (sizeIn(wish) ? [1] : SMALLER).map((share) => share * long)
  for (const length of lengths)
    for (const isAlong of atEnds ? [true] : [false, true]) {
      // Both directions are tried at one length before a shorter one, so a longer bed on another
      // side wins.
      const view = lookingAcross(surface, { isAlong })
      const [left, start, right, end] = view.rect(surface)
      // A bed is never longer than the edge it lies along: 4 m beside an edge of 3 m becomes 3 m.
      const half = Math.min(length, right - left) / 2
      const beds = [start - CLEARANCE - deep, end + CLEARANCE].flatMap((out) => {
        // The middle is preferred, then either end. For an edge from 0 to 10 and a bed of 4 m, the
        // centres are 5, 2 and 8.
        const rects = [(left + right) / 2, left + half, right - half].map((x) =>
          view.placeRect([x - half, out, x + half, out + deep]),
        )
        const isFree = (rect: Rect) =>
          isClear(grown(rect, 0.1), site.taken) && isOnPlot(rect, middle(rect), site)
        return rects.filter(isFree).slice(0, 1)
      })
      const chosen = beds.slice(0, flanking ? 2 : 1)
      // With `flanking` both sides must be free; a single free side is not enough, and the search
      // goes on.
      if (chosen.length === (flanking ? 2 : 1))
        return chosen.map((rect) => ({ ...action, points: cornersOf(rect).map(rounded) }))
    }
  return null
}

const BETWEEN_BEDS = 0.6
const IN_A_ROW = /^(?:rang|rangee|ligne|alignee?|row|line|cote)s?$/
const APART = /^(?:between|gaps?|apart|entre|ecart|espace|espacement)$/

/**
 * Null for a single one that stands by itself, and where there is no room for all. Beside a thing they take the side
 * that is free: turned if need be, or smaller where no size was said.
 */
export function bedsTogether(action: Action, count: number, wish: Wish, site: Site): Action[] | null {
  const { ref, isUnder, beyond, distance } = wish.place
  const isBeside = ref !== undefined && !isUnder && !beyond && distance === undefined
  if (action.type !== 'bed' || (action.near !== undefined && !ref) || (count < 2 && !isBeside)) return null
  // Without a thing to stand beside, the size is tried once, neither turned nor shrunk.
  if (!isBeside) return action.size ? bedsOf(action.size as Point, action, count, wish, site) : null // ours
  const usual = planOf(action)!
  for (const share of action.size && sizeIn(wish) ? [1] : SMALLER) {
    // Rounded to 10 cm: 2.4 m at a share of 0.65 is 1.56, so 1.6.
    const [long, deep] = usual.map((side) => Math.round(10 * side * share) / 10) as [number, number]
    const beds =
      bedsOf([long, deep], action, count, wish, site) ?? bedsOf([deep, long], action, count, wish, site)
    // A shrunk bed takes its new size along, or `size` would contradict the points.
    if (beds) return share === 1 ? beds : beds.map((bed) => ({ ...bed, size: [long, deep] }))
  }
  return null
}
const SMALLER = [1, 0.8, 0.65, 0.5, 0.4]

function bedsOf(
  [length, depth]: Point,
  action: Action,
  count: number,
  { tokens, place }: Wish,
  site: Site,
): Action[] | null {
  const said = tokens.filter(
    ({ text }, i) => IN_A_ROW.test(text) || (text === 'side' && tokens[i + 1]?.text === 'by'),
  )
  // A measure counts as the gap only if one of the two words after it says so, as in "1 m apart";
  // one with `by` belongs to a size.
  const apart = tokens.find(
    ({ unit, by }, i) =>
      unit === 'm' && by === undefined && tokens.slice(i + 1, i + 3).some(({ text }) => APART.test(text)),
  )
  const wheels = tokens.filter(({ text }) => WHEELS.test(text)) // "enough room for a wheelchair between them"
  mark(wheels)
  const between = within(apart, 0.2, 5) ?? (wheels.length > 0 ? FOR_WHEELS : BETWEEN_BEDS)
  // In a row if that was said, otherwise nearly square: 5 beds stand 3 across and 2 deep, the last
  // row short by one.
  const across = said.length > 0 ? count : Math.ceil(Math.sqrt(count))
  const deep = Math.ceil(count / across)
  // One gap fewer than beds each way. Four beds of 2 m by 1 m, 0.6 m apart, need 4.6 m by 2.6 m.
  const sides: Point = [across * (length + between) - between, deep * (depth + between) - between]
  const middle = takeObjectSpot(sides, 1, place.ref ? place : { ...place, side: place.side ?? 'back' }, site)
  if (!middle) return null
  mark(said)
  // The spot is the centre of the whole block, so each bed counts from its corner, row by row. In
  // that block of four, the last has k = 3: column 1, row 1, starting 0.3 m past the centre both
  // ways.
  return Array.from({ length: count }, (_, k) => {
    const x = middle[0] - sides[0] / 2 + (k % across) * (length + between)
    const y = middle[1] - sides[1] / 2 + Math.floor(k / across) * (depth + between)
    return { ...action, points: cornersOf([x, y, x + length, y + depth]).map(rounded) }
  })
}
