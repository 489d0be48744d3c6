/** A long bed inside the edge of the plot: "a border down the left side, 1.5 m deep, with lavender". */
import { mark, markAll } from '../../../language/details'
import { isPlaced } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Rect } from '../../../scene/fields'
import { boundsOf, cornersOf, lookingTo, overlaps, rounded } from '../../../scene/plan'
import { frontOf, plotOf, type Site } from '../../../scene/site'
import type { Noun } from '../../../words/nouns'
import type { Action } from '../../actions'
import { isAllRound, stretchIn } from '../../edges/stretch'
import { type StraightSide, sidesOf } from '../../sides'
import { waysIn } from '../landmarks'
import { plantedWith } from './beds'

const ALONG =
  /^(?:along|down|long|longer|longue|whole|entire|full|tout|toute|borders?|bordures?|plate|bandes?|edge|hedge|haie|fence|cloture|limite|boundary)$/
const DEPTH = 1.2
const DEEPEST = 3 // what is longer is its length
const SHORTEST = 1.5
/** From the edge to the bed: a hedge grows between them. */
const BEHIND_HEDGE = 0.9
const BEHIND_FENCE = 0.5

/**
 * A token may belong both to the wish and to one of its phrases, so the set drops the repeats;
 * sorting by start restores the spoken order.
 */
const wordsOf = ({ tokens, where }: Wish) =>
  [...new Set([...tokens, ...where.flatMap((phrase) => phrase.tokens)])].toSorted((a, b) => a.start - b.start)

/** Null where no side of the plot is meant, or it has no room. */
export function bordersAlongPlot(wish: Wish, site: Site): Action[] | null {
  const { noun, where } = wish
  if ((noun !== 'flowers' && noun !== 'shrubs') || !plotOf(site)) return null
  const words = wordsOf(wish)
  const said = stretchIn(words)
  const { side } = wish.place // of "along the fence" that is where it stands
  // When the words alone give no single side, the side of the place is used, provided it was said
  // to be along something.
  const isOfLine = isAllRound(said) && wish.place.along && side && side !== 'around'
  const areAll = words.some(({ text }) => /^(?:hedges|haies)$/.test(text)) // "flower beds along the hedges"
  // The plural means every side on which the first hedge found stands, instead of the one side in
  // the place.
  const hedged = site.objects.find((one) => areAll && one.noun === 'hedge')?.sides as
    | StraightSide[]
    | undefined
  const stretch = isOfLine ? { ...said, sides: hedged ?? [side] } : said
  // One word such as "along" or "border" is needed, and a phrase about the house or a wall rules
  // the plot's edge out.
  const isMeant =
    words.some(({ text }) => ALONG.test(text)) && !where.some(({ place }) => place.ofHouse ?? place.atWall)
  if (!isMeant || isAllRound(stretch) || stretch.isElsewhere) return null
  // Sizes of the "4 by 2" sort are left out. In "1.5 m deep, 8 m long" 1.5 becomes the depth and 8
  // the length, by their values alone and not by the words beside them.
  const measures = words.filter(({ unit, by }) => unit === 'm' && by === undefined)
  const depth = measures.find(({ value }) => value! <= DEEPEST)
  const length = measures.find(({ value }) => value! > DEEPEST)
  const found = stretch.sides.flatMap((side) => bedsOn(side, depth?.value ?? DEPTH, length?.value, site))
  const beds = wish.count ? asMany(found, wish.count) : found
  if (beds.length === 0) return null
  // The number is marked only when exactly that many beds came out; with fewer it stays unmarked.
  if (wish.counted && beds.length === wish.count) mark([wish.counted])
  // These marks come after the last return of null, so a wish that is turned down here does not
  // lose its words to them.
  mark([...words.filter(({ text }) => ALONG.test(text)), ...measures])
  markAll({ tokens: wish.word, where })
  const species = noun === 'flowers' ? plantedWith(wish) : undefined
  return beds.map(({ side, bed }) => ({
    ...{ type: 'bed', kind: noun, points: cornersOf(bed).map(rounded), side },
    ...(species && { species }),
  }))
}

/** "Two flower beds along the front fence": the longest, or the longest parted. */
function asMany<Bed extends { bed: Rect }>(found: readonly Bed[], count: number): Bed[] {
  const lengthOf = ({ bed: [x0, y0, x1, y1] }: Bed) => Math.max(x1 - x0, y1 - y0)
  const beds = found.toSorted((a, b) => lengthOf(b) - lengthOf(a)).slice(0, count)
  // The longest bed is halved until there are enough. It must be over 3.3 m, so that both halves
  // keep more than SHORTEST after losing GAP; if none is, fewer beds are returned than asked.
  while (beds.length > 0 && beds.length < count && lengthOf(beds[0]!) > 2 * SHORTEST + GAP) {
    const [longest, ...others] = beds
    const [x0, y0, x1, y1] = longest!.bed
    const isAlongX = x1 - x0 > y1 - y0
    // A bed from 0 to 10 is parted at 4.85 and 5.15. For three beds one half is parted again,
    // giving 4.85, 2.275 and 2.275 m.
    const [before, after] = [-GAP / 2, GAP / 2].map((gap) => (isAlongX ? x0 + x1 : y0 + y1) / 2 + gap) as [
      number,
      number,
    ]
    const halves: Rect[] = isAlongX
      ? [
          [x0, y0, before, y1],
          [after, y0, x1, y1],
        ]
      : [
          [x0, y0, x1, before],
          [x0, after, x1, y1],
        ]
    const parted = [...others, ...halves.map((bed) => ({ ...longest!, bed }))]
    // Sorted anew on each round, because the loop reads the longest bed from the front of the
    // list.
    beds.splice(0, beds.length, ...parted.toSorted((a, b) => lengthOf(b) - lengthOf(a)))
  }
  return beds
}

/** Open where a path or anything else is in its way. */
function bedsOn(side: StraightSide, depth: number, length: number | undefined, site: Site) {
  // All rectangles below are in the view of this side: the first and third numbers run along the
  // edge, the second and fourth out towards it. placeRect turns the finished beds back.
  const view = lookingTo(sidesOf(frontOf(site))[side])
  const [left, , right, hedged] = view.rect(plotOf(site)!)
  const isHedged =
    site.enclosed && site.objects.some(({ noun, sides }) => noun === 'hedge' && sides?.includes(side))
  // Without a hedge on this side the bed is measured from the bounds of the parcel, not from the
  // plot's rectangle.
  const edge = isHedged ? hedged : view.rect(boundsOf(site.parcel))[3]
  const inset = isHedged ? BEHIND_HEDGE : BEHIND_FENCE
  const aside = site.enclosed ? BEHIND_HEDGE : BEHIND_FENCE
  const [start, end] = [left + aside, right - aside]
  // A length that was said counts from the start of the side and is cut off at its end.
  const strip: Rect = [
    start,
    edge - inset - depth,
    Math.min(end, start + (length ?? end - start)),
    edge - inset,
  ]
  const paths = site.objects.flatMap(({ noun, plan }) => (noun === 'path' && plan ? [plan] : []))
  const inWay = [...site.taken, ...paths, ...waysIn(site)]
    .map(view.rect)
    .filter((rect) => overlaps(rect, strip))
  // A bed may begin at the start of the strip or just past each obstacle. With a strip from 0 to
  // 12 and a path from 5 to 6, the starts are 0 and 6.3, and the beds run from 0 to 4.7 and from
  // 6.3 to 12.
  const starts = [strip[0], ...inWay.map((rect) => rect[2] + GAP)].toSorted((a, b) => a - b)
  return starts.flatMap((from) => {
    // A start that falls inside another obstacle gets an end before itself, so the length test
    // drops it together with the pieces that are too short.
    const to = Math.min(strip[2], ...inWay.filter((rect) => rect[2] > from).map((rect) => rect[0] - GAP))
    return to - from < SHORTEST ? [] : [{ side, bed: view.placeRect([from, strip[1], to, strip[3]]) }]
  })
}

/**
 * Kept free between a bed and what is in its way, and between the two halves of a parted bed.
 */
const GAP = 0.3

/** "A long border on the left: lavender at the front, grasses behind": they grow in it. */
export function withItsPlants(wishes: readonly Wish[]): Wish[] {
  const rest: Wish[] = []
  for (const wish of wishes) {
    // Plants taken in are not pushed to the list, so in "lavender, grasses and roses" each one
    // still finds the same bed.
    const bed = rest.findLast(({ noun }) => noun !== null)
    // A plant with a number stays a wish of its own.
    const isPlanted = wish.noun !== null && GROWN_IN_BEDS.includes(wish.noun) && wish.count === null
    // "At the front" may mean a part of the border, but any further detail of place makes the
    // plant stand by itself.
    const isInIt = Object.keys(wish.place).every((field) => field === 'side')
    const isBed = bed?.noun === 'flowers' && !bed.refused
    const isBorder = isBed && isInIt && wordsOf(bed).some(({ text }) => ALONG.test(text))
    const isListed = isBed && bed.parts.length > 0 && wish.doing.length === 0 && wish.joint !== 'start' // "with roses and lavender"
    // Bed and plant must not both have a place: with two places they are two things.
    const isWithIt =
      isBed && (wish.joint === 'with' || isListed) && (bed.where.length === 0 || !isPlaced(wish.place))
    if (isWithIt && isPlanted && bed.where.length === 0)
      Object.assign(bed, { place: wish.place, where: wish.where }) // "a bed with roses behind the house"
    if (!(isBorder || isWithIt) || !isPlanted || wish.refused || wish.joint === 'start') {
      rest.push(wish)
      continue
    }
    bed.parts.push(wish)
    mark(wish.where.flatMap(({ tokens }) => tokens))
  }
  return rest
}

/**
 * The same four species that speciesOf accepts for a bed: those in LOW and 'fleuri'.
 */
const GROWN_IN_BEDS: readonly Noun[] = ['lavande', 'graminee', 'arbuste', 'fleuri']
