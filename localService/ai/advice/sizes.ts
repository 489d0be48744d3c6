/** How large the things are that stand in the model. */

import { formatNumber, type Language } from '../../../shared/language'
import { titleOf } from '../build/find'
import { POOL_SURROUND } from '../build/outside/planSizes'
import type { Token } from '../language/tokens'
import { capitalized, metres, nameOf, sides } from '../names'
import type { Point, Rect } from '../scene/fields'
import { covers, distanceToRing, extentOf, isInside } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { frontOf, type Site } from '../scene/site'
import { fillIn } from '../texts'
import { PLANTS } from '../words/garden'
import { isIn, NOUNS } from '../words/nouns'
import { sayWhetherSo } from './limits'
import { coreOf, footprintOf } from './outside'
import { totalArea } from './rooms'
import { ADVICE } from './texts'

/** `asked`: the question, which may be for one measure alone. */
export function saySize(
  object: SceneObject,
  site: Site,
  language: Language,
  asked: readonly Token[] = [],
): string {
  // A question for exactly one measure gets a short answer; with several, with none, or with the
  // default empty question this is null and the full size follows.
  const one = sayOneMeasure(object, site, language, asked)
  if (one) return one
  // An object without a size is treated as 0 by 0 by 0 and so ends up with the flat wording below.
  const [x, y, z] = object.size ?? [0, 0, 0]
  // The size of a pool includes its surround on both sides, hence twice the border off each
  // dimension. Were the border 1 m, a pool of 10 by 6 would have 8 by 4 of water.
  if (object.noun === 'pool')
    return fillIn(ADVICE.pool, language, {
      name: titleOf(object, language),
      water: sides([x - 2 * POOL_SURROUND, y - 2 * POOL_SURROUND], language),
      deck: sides([x, y], language),
    })
  // A terrace is measured by its rectangle, the rest by the sum of its rooms. A sum of 0 leaves
  // the brackets with the area out of the name.
  const area = object.noun === 'terrace' ? x * y : totalArea(object.rooms)
  // Where no footprint is known, a rectangle of the object's own size stands in, so the extent
  // comes out as x by y.
  const [length, width] = extentOf(footprintOf(object, site) ?? [0, 0, x, y])
  const isFlat = z === 0 // it belongs to a house
  // Both sentences get the same values; the flat one has no place for a height and leaves it
  // unused.
  return fillIn(ADVICE[isFlat ? 'flatSize' : 'size'], language, {
    name: titleOf(object, language) + (area > 0 ? ` (${formatNumber(area, 0, language)} m²)` : ''),
    length: metres(length, language),
    width: metres(width, language),
    height: metres(z, language),
  })
}

/**
 * Each pattern must fit a whole token, so a word that merely contains one of these doesn't count.
 * The keys are also keys of ADVICE, which is how the matching sentence is picked; rename them in
 * both places.
 */
const MEASURES = [
  { key: 'height', said: /^(?:haute?s?|hauteur|high|height|tall|ridge|faitage)$/ },
  { key: 'width', said: /^(?:larg\w*|wide|width)$/ },
  { key: 'length', said: /^(?:long\w*|length)$/ },
  { key: 'depth', said: /^(?:profond\w*|deep|depth)$/ },
] as const

/** "How tall is the oak?"; a house is as wide as its front. */
function sayOneMeasure(
  object: SceneObject,
  site: Site,
  language: Language,
  asked: readonly Token[],
): string | null {
  // `others` is filled when more than one measure is asked for, as in "how long and wide"; such a
  // question goes back to saySize for the full answer.
  const [measure, ...others] = MEASURES.filter(({ said }) => asked.some(({ text }) => said.test(text)))
  const plan = footprintOf(object, site)
  if (!measure || others.length > 0 || !object.size || !plan) return null
  const [x, y] = extentOf(plan)
  // The front is a direction. When it points along x, the front wall itself runs along y; 0.5
  // leaves room for a direction that is not exactly on an axis.
  const isFrontAlongY = Math.abs(frontOf(site)[0]) > 0.5
  // A house of 8 along x and 12 along y whose front points along x is 12 wide and 8 long; with its
  // front along y it is 8 wide and 12 long. Anything else has no front here: its shorter side is
  // the width, its longer one the length, however it is turned.
  const [width, length] = object.isHouse
    ? isFrontAlongY
      ? [y, x]
      : [x, y]
    : [Math.min(x, y), Math.max(x, y)]
  // Depth runs back from the front of a house, so it equals the length there; for other things it
  // is the shorter side. Height comes from the size, because the plan has none.
  const side = { height: object.size[2], width, length, depth: object.isHouse ? length : width }[measure.key]
  // A flat thing asked for its height falls back to the full size instead of being called 0 m
  // high.
  if (side === 0) return null
  const yes = sayWhetherSo(side, asked, language)
  return (
    yes +
    fillIn(ADVICE[measure.key], language, {
      name: titleOf(object, language),
      side: metres(side, language),
    })
  )
}

/** A hedge with an opening for the path is two objects. */
export function sayLine(
  parts: readonly SceneObject[],
  language: Language,
  asked: readonly Token[] = [],
): string | null {
  const [first] = parts
  // An empty list has no first part and gives null. A single part without a length does so too,
  // since the sum would otherwise be too short.
  if (!first?.noun || parts.some(({ length }) => !length)) return null
  // Only the parts count, not the opening between them: 6 m and 4 m on either side of a path make
  // 10 m.
  const length = parts.reduce((sum, one) => sum + (one.length ?? 0), 0)
  // Parts of different heights are told by the tallest.
  const height = Math.max(...parts.map(({ size }) => size?.[2] ?? 0))
  // Decides only which of the two numbers is held against the question: the length if a word for
  // it is used, otherwise the height. The sentence behind it tells both.
  const isOfLength = asked.some(({ text }) => /^(?:long\w*|length)$/.test(text))
  // The first part names the whole line, so the caller has to pass parts of one kind.
  const name = capitalized(nameOf(NOUNS[first.noun], language))
  const told = { name, length: metres(length, language), height: metres(height, language) }
  return (
    sayWhetherSo(isOfLength ? length : height, asked, language) + fillIn(ADVICE.lineLength, language, told)
  )
}

/** Of this ground what lies on the plot, so far from its edge, and has nothing built on it; counted in small cells. */
export function openArea([x0, y0, x1, y1]: Rect, { objects, site }: Scene, fromEdge = 0): number {
  // Rectangles that take ground away. They may overlap or occur twice without harm, because a cell
  // is dropped once, however many of them cover it.
  const built = [
    ...[...site.terraces, ...site.pools].map(({ rect }) => rect),
    ...objects.flatMap((object) => {
      const isOpen = isIn(OPEN, object.noun) || isIn(PLANTS, object.noun)
      // Open things and things without a plan take nothing away. A house counts with its core from
      // coreOf, not with its whole plan.
      const plan = isOpen ? null : object.isHouse ? coreOf(object, site) : object.plan
      return plan ? [plan] : []
    }),
  ]
  // Rounded up, then divided back, so that the cells fill the ground exactly and none is larger
  // than CELL: 1.1 m gives 4.4, so 5 cells of 0.22 m.
  const [across, along] = [x1 - x0, y1 - y0].map((length) => Math.ceil(length / CELL)) as [number, number]
  const [width, depth] = [(x1 - x0) / across, (y1 - y0) / along]
  // Judges a cell by its centre. With `fromEdge` at 0 the distance to the boundary isn't worked
  // out at all; otherwise a centre exactly that far from it still counts.
  const isOpenAt = (point: Point) =>
    isInside(point, site.parcel) &&
    !(fromEdge > 0 && distanceToRing(point, site.parcel) < fromEdge) &&
    !built.some((rect) => covers(rect, point))
  // The half step puts each point in the middle of its cell instead of on a corner, where it could
  // fall on the edge of a neighbouring rectangle.
  const cells = Array.from({ length: across }, (_, i) =>
    Array.from({ length: along }, (_, k): Point => [x0 + (i + 0.5) * width, y0 + (k + 0.5) * depth]),
  )
  // Cells count whole or not at all, so the area is approximate along slanted or uneven edges. An
  // empty ground of 10 by 10 has 40 by 40 cells of 0.0625 m², which makes 100 m².
  return cells.flat().filter(isOpenAt).length * width * depth
}
/**
 * Halving this makes four times as many points, and each is checked against the plot and the built
 * rectangles.
 */
const CELL = 0.25

/**
 * Things whose ground still counts as free, together with the entries of PLANTS. A noun added here
 * no longer blocks space in openArea.
 */
const OPEN = { lawn: 1, hedge: 1, fence: 1, land: 1 }
