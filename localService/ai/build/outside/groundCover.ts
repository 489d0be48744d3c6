/** "Gravel instead of the lawn": the lawn gets that surface, all of it or the part before or behind the house. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, findNouns } from '../../language/nouns'
import { takePlace } from '../../language/places'
import { cutIntoSegments } from '../../language/segments'
import { type Token, textOf } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import { nameOf } from '../../names'
import type { Point, Rect } from '../../scene/fields'
import { lookingTo, overlaps, round, rounded } from '../../scene/plan'
import type { Scene } from '../../scene/scene'
import { frontOf, plotOf } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { TERRACE_MATERIALS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { LAWN, OPEN_GROUND } from '../../words/planning'
import type { Action } from '../actions'
import { placeName } from '../describe'
import type { Draft } from '../draft'
import { stretchIn } from '../edges/stretch'
import { type StraightSide, sidesOf } from '../sides'

/**
 * The ids found here index TERRACE_MATERIALS and PAVINGS too, so a new cover needs an entry in all
 * three.
 */
const COVERS = new Lexicon({
  gravier: TERRACE_MATERIALS.gravier,
  pierre: TERRACE_MATERIALS.pierre,
  beton: TERRACE_MATERIALS.beton,
})
/**
 * Tested on one token at a time and anchored at both ends, so each word has to match as a whole.
 */
const CHANGING =
  /^(?:replac\w*|remplac\w*|chang\w*|turn\w*|transform\w*|convert\w*|instead|place|lieu|swap\w*|be|rather|plutot|vir\w+|enlev\w+|remove|rid|lose|no|not|pas|sans|without|don|plus)$/
const FOR_CARS = /^(?:cars?|autos?|voitures?|park|parking|garer|stationner)$/

/** "I'm sick of mowing", "something instead of the grass": gravel asks for nothing. */
function asksForLess(tokens: readonly Token[]): boolean {
  // Any noun outside OPEN_GROUND makes this false, and so does a wish for more lawn, even where
  // mowing is mentioned.
  const [text, nouns] = [textOf(tokens), findNouns(tokens).map(({ id }) => id)]
  const isOther = LAWN.otherwise.test(text) && tokens.some(({ text }) => CHANGING.test(text))
  const isMeant = LAWN.mowing.test(text) || (nouns.includes('lawn') && (isOther || LAWN.less.test(text)))
  const isOpen = nouns.every((id) => isIn(OPEN_GROUND, id))
  return isMeant && isOpen && !LAWN.more.test(text)
}

/** "Gravel in front, grass behind": all the open ground there. */
function coverSides(draft: Draft, scene: Scene, tokens: readonly Token[]): readonly Token[] {
  const { language } = draft
  // A segment is taken if it names gravel and exactly one side and nothing else: another noun, an
  // unknown word or a refusal leaves it to the steps that follow. It is also left, unmarked, if no
  // free ground is found on that side.
  const covered = cutIntoSegments(tokens).flatMap((segment) => {
    const { sides, rest, isElsewhere } = stretchIn(segment.tokens)
    const isMore = findNouns(rest).length > 0 || unknownWords(rest).length > 0
    if (segment.refused || isElsewhere || isMore || sides.length !== 1 || COVERS.find(rest)?.id !== 'gravier')
      return []
    const pieces = sides.flatMap((side) => openGround(side, scene, FROM_NEW_HEDGE)).flatMap(inStrips)
    if (pieces.length === 0) return []
    const name = nameOf(TERRACE_MATERIALS.gravier, language)
    draft.ask(
      pieces.map((piece) => laidOn(piece, 'gravier')),
      `${name} (${placeName(sides[0]!, language)})`,
    )
    mark(segment.tokens)
    return segment.tokens
  })
  // With nothing covered the same array is returned, not a copy: coverLawn compares it with its
  // own to learn whether gravel was laid here.
  return covered.length > 0 ? tokens.filter((token) => !covered.includes(token)) : tokens
}

/** The words that are left for others. */
export function coverLawn(draft: Draft, scene: Scene, all: readonly Token[]): readonly Token[] {
  const isForLawn =
    findNouns(all).some(({ id }) => id === 'lawn') && all.some(({ text }) => CHANGING.test(text)) // and not "grass behind"
  const tokens = scene.target || isForLawn ? all : coverSides(draft, scene, all)
  if (tokens !== all && asksForLess(tokens)) {
    mark(tokens) // "all that mowing… gravel in front will do"
    return []
  }
  const lawn = scene.objects.find(({ noun }) => noun === 'lawn')
  // "A garden", where no lawn exists yet, is left to others together with its surface.
  const isOfGarden = findNouns(tokens).some(
    ({ id, from }) => id === 'garden' && articleBefore(tokens, from) !== 'definite',
  )
  const isLess = !COVERS.find(tokens) && asksForLess(tokens)
  if ((!lawn && isOfGarden) || scene.target || !(COVERS.find(tokens) || isLess)) return tokens
  const segments = cutIntoSegments(tokens)
  const at = segments.findIndex((segment) => findNouns(segment.tokens).some(({ id }) => id === 'lawn'))
  // A named cover is looked for from one segment before the lawn to two after it: with the lawn in
  // segment 2, slice(1, 5) takes 1 to 4. A wish for less lawn has no such centre, so [0] leaves
  // the end undefined and all segments are read.
  const [from, to] = isLess ? [0] : [Math.max(0, at - 1), at + 3]
  const near = segments.slice(from, to).filter((segment) => {
    const others = findNouns(stretchIn(segment.tokens).rest).filter(({ id }) => id !== 'lawn')
    return isLess || others.length === 0
  })
  const words = near.flatMap((segment) => segment.tokens)
  const cover = isLess ? { id: 'gravier' as const } : COVERS.find(words)
  // The lawn's own segment must have passed the filter above, so a lawn named together with
  // another thing does not count. The word of change may stand anywhere in the request.
  const isMeant =
    isLess || (at >= 0 && near.includes(segments[at]!) && tokens.some(({ text }) => CHANGING.test(text)))
  if (!isMeant || !cover || tokens.some(({ text }) => FOR_CARS.test(text))) return tokens
  const places = near.map((segment) => ({ segment, ...stretchIn(segment.tokens) })) // "…, but only in front"
  if (places.some(({ isElsewhere }) => isElsewhere)) return tokens
  // Sides are sorted by whether their segment says that the grass stays: false gives those to be
  // covered, true those to be spared.
  const sidesWhere = (stays: boolean) =>
    places.flatMap(({ segment, sides }) => (LAWN.staying.test(textOf(segment.tokens)) === stays ? sides : []))
  const [said, kept] = [[...new Set(sidesWhere(false))], sidesWhere(true)]
  const others = (['front', 'back'] as const).filter((side) => !kept.includes(side))
  const isPart = isLess && kept.length === 0 && LAWN.less.test(textOf(tokens)) // "half of it"
  // Said sides come first, then the front for "half of it". An empty list stands for the whole
  // lawn, which is then painted. If the grass stays at the back, the front remains; if there is no
  // lawn object and no side is said, front and back are both covered.
  const sides = said.length > 0 ? said : isPart ? others.slice(0, 1) : lawn && kept.length === 0 ? [] : others
  const { language } = draft
  const name = nameOf(TERRACE_MATERIALS[cover.id], language) + (isLess ? LAWN.easy[language] : '')
  // Neighbouring segments that tell neither side nor cover are not marked, so their words remain
  // for others.
  const used = places.flatMap(({ segment, sides }) =>
    isLess || segment === segments[at] || sides.length > 0 || COVERS.find(segment.tokens) ? [segment] : [],
  )
  // The lawn is one object and painting changes all of it, so a single side gets pieces laid over
  // the ground instead. Without a lawn there is nothing to paint, and pieces are laid on every
  // side in the list.
  if (!lawn || sides.length === 1) {
    const pieces = sides
      .flatMap((side) => openGround(side, scene))
      .flatMap(inStrips)
      .map((piece) => laidOn(piece, cover.id))
    if (pieces.length === 0) return tokens
    draft.ask(pieces, `${name} (${sides.map((side) => placeName(side, language)).join(', ')})`)
  } else
    draft.ask(
      [{ type: 'paint', target: lawn.ref, material: cover.id }],
      `${nameOf({ fr: 'pelouse', en: 'lawn' }, language)} → ${name}`,
    )
  mark(used.flatMap((segment) => segment.tokens))
  const answered = new Set(used.flatMap((segment) => segment.tokens))
  const left = tokens.filter((token) => !answered.has(token))
  // The words for the one covered side are handed on again behind what is left, so that a
  // remaining wish can still be placed by them.
  const there = sides.length === 1 ? takePlace(words).where.flatMap((phrase) => phrase.tokens) : []
  return findNouns(left).length > 0 ? [...left.filter(({ text }) => text !== '.'), ...there] : []
}

/**
 * Paths use their own material names, so stone is laid as "dalles".
 */
const PAVINGS = { gravier: 'gravier', pierre: 'dalles', beton: 'beton' }
const WIDEST = 8 // of what is laid in one piece

/** Flat on the ground, like a wide path. */
function laidOn([x0, y0, x1, y1]: Rect, cover: keyof typeof PAVINGS): Action {
  // The path runs along the middle of the longer side and is as wide as the shorter one: [0, 0,
  // 10, 4] gives the points [0, 2] and [10, 2] with width 4. A square runs along x.
  const isAlongX = x1 - x0 >= y1 - y0
  const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2]
  const ends: Point[] = isAlongX
    ? [
        [x0, y],
        [x1, y],
      ]
    : [
        [x, y0],
        [x, y1],
      ]
  const width = round(isAlongX ? y1 - y0 : x1 - x0)
  return { type: 'path', material: PAVINGS[cover], width, points: ends.map(rounded) }
}

/**
 * The shorter side gives the number of strips, and the cuts divide y evenly. [0, 0, 20, 12] gives
 * 12 / 8, rounded up to 2, so two strips of 20 by 6. A side of zero would give none, but
 * openGround has dropped such pieces before.
 */
function inStrips([x0, y0, x1, y1]: Rect): Rect[] {
  const count = Math.ceil(Math.min(x1 - x0, y1 - y0) / WIDEST)
  const step = (y1 - y0) / count
  return Array.from({ length: count }, (_, k) => [x0, y0 + k * step, x1, y0 + (k + 1) * step])
}

const FROM_HEDGE = 0.9
const FROM_NEW_HEDGE = 1.3
const NARROWEST = 0.5

/** Between the house and that edge of the plot, without paths and what else lies there; plants may stand in it. */
function openGround(side: StraightSide, { site, objects }: Scene, fromEdge = FROM_HEDGE): Rect[] {
  const plot = plotOf(site)
  if (!site.home || !plot) return []
  // All cutting is done in the view towards that side, where the plot's edge has the largest y;
  // placeRect turns the pieces back at the end. Mixing the two systems would cut in the wrong
  // place.
  const view = lookingTo(sidesOf(frontOf(site))[side])
  const [left, , right, edge] = view.rect(plot)
  const wall = view.rect(site.home.rect)[3]
  // With a plot of [0, 0, 20, 30] in this view and the house ending at 18, the default distance
  // gives [0.9, 18.1, 19.1, 29.1]. A house too close to the edge gives a negative depth, which the
  // filter on NARROWEST drops.
  const yard: Rect = [left + fromEdge, wall + 0.1, right - fromEdge, edge - fromEdge]
  const lying = objects.flatMap(({ noun, plan, isHouse }) =>
    plan &&
    !isHouse &&
    noun !== 'lawn' &&
    noun !== 'land' &&
    noun !== 'hedge' &&
    noun !== 'fence' &&
    !isIn(PLANTS, noun)
      ? [plan]
      : [],
  )
  const surfaces = [...site.terraces, ...site.pools].map(({ rect }) => rect)
  // Each obstacle is cut out of every piece that the earlier ones left, so the pieces grow in
  // number but do not overlap.
  return [...lying, ...surfaces]
    .map(view.rect)
    .reduce((free, rect) => free.flatMap((piece) => without(piece, rect)), [yard])
    .filter(([x0, y0, x1, y1]) => Math.min(x1 - x0, y1 - y0) > NARROWEST)
    .map(view.placeRect)
}

/**
 * Left and right of the hole the piece keeps its full depth; between them remain the parts before
 * and behind it. [0, 0, 10, 10] without [4, 4, 6, 6] gives two parts of 4 by 10 and two of 2 by 4.
 * Where the hole reaches an edge, the part there has no size and is filtered out.
 */
function without(piece: Rect, rect: Rect): Rect[] {
  if (!overlaps(piece, rect)) return [piece]
  const [x0, y0, x1, y1] = piece
  const [from, to] = [Math.max(x0, rect[0]), Math.min(x1, rect[2])]
  const parts: Rect[] = [
    [x0, y0, from, y1],
    [to, y0, x1, y1],
    [from, y0, to, rect[1]],
    [from, rect[3], to, y1],
  ]
  return parts.filter(([a, b, c, d]) => c > a && d > b)
}
