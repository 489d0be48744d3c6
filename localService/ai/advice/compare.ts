/** "Is the kitchen bigger than the bathroom?", "which is larger, the terrace or the living room?" */

import { formatNumber, type Language } from '../../../shared/language'
import { PLOT_SIDES } from '../build/edges/stretch'
import { titleOf } from '../build/find'
import { type StraightSide, sidesOf } from '../build/sides'
import { Lexicon, type Match } from '../language/lexicon'
import { findNouns, isPlainNumber } from '../language/nouns'
import { SIDE_OF_LINE } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { capitalized, metres, nameOf } from '../names'
import type { Point, Rect } from '../scene/fields'
import { cornersOf, covers, distanceToRing, reachTowards } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { DEFAULT_FRONT, HEDGE_WIDTH } from '../scene/site'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { ROOMS } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import { LEGAL } from '../words/questions'
import { sayWhetherSo } from './limits'
import { coreOf } from './outside'
import { asksDifference, sayRoom, totalArea } from './rooms'
import { ADVICE } from './texts'

/**
 * One side of a comparison: the bare number that decides it, beside the finished phrase that is
 * shown. The verdict rests on the unrounded value, even where both phrases read the same after
 * rounding.
 */
interface Measured {
  value: number // square metres, or metres where heights are compared
  said: string
}

const ROOM_WORDS = new Lexicon(ROOMS)
const LARGER = /^(?:grande?s?|hauts?|hautes?|vastes?|bigger|larger|taller|higher)$/
const SMALLER = /^(?:petite?s?|basse?s?|smaller|lower|shorter)$/
/**
 * Tested only on the word that LARGER or SMALLER has found, so a word added here has to stand in
 * one of those two as well. It switches the whole comparison from square metres to metres.
 */
const HIGH = /^(?:hauts?|hautes?|basse?s?|taller|higher|lower|shorter)$/

/** Null where no two things are compared that stand in the model. */
export function compare(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const compared = tokens.find(({ text }) => LARGER.test(text) || SMALLER.test(text))
  const [a, b] = findNouns(tokens)
  if (!compared || !a || !b) return null
  const ofHeight = HIGH.test(compared.text)
  // Both sides are measured the same way, by height or by area. If either of them can't be
  // measured there is no comparison at all, not half of one.
  const [one, other] = [a, b].map((noun) => measured(tokens, noun, { scene, language, ofHeight }))
  if (!one || !other) return null
  // "Than" between the two nouns makes it a yes-or-no question. With a kitchen of 12 m² and a
  // bathroom of 6 m², "is the kitchen smaller than the bathroom" tests 12 < 6 and gets a no,
  // followed by both sizes in the order they were named.
  const isThan = tokens.slice(a.to, b.from).some(({ text }) => /^(?:que|qu|than)$/.test(text))
  const isLess = SMALLER.test(compared.text) || tokens.some(({ text }) => text === 'moins')
  const isSo = isLess ? one.value < other.value : one.value > other.value
  const answer = isThan ? `${fillIn(isSo ? ADVICE.yes : ADVICE.no, language)} ` : ''
  const unit = ofHeight ? 'm' : 'm²'
  const gap = `${formatNumber(Math.abs(one.value - other.value), 1, language)} ${unit}`
  const by = asksDifference(tokens) ? ` ${fillIn(ADVICE.difference, language, { gap })}` : ''
  if (isThan) return `${answer}${one.said}, ${other.said}.${by}`
  // Ordered by value and not by the word used: "which is smaller" also gets the larger one to the
  // left of the ">".
  const [larger, smaller] = one.value > other.value ? [one, other] : [other, one]
  return `${larger.said} > ${smaller.said}.${by}`
}

/** "How far is the pool from the house?" Null where no two things are named that stand in the model. */
export function sayDistance(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const [, b, c, d] = findNouns(tokens)
  // Two distances are told only if a joining word stands between the second and the third noun;
  // anything else is treated as a single distance.
  const joint = b && c ? tokens.findIndex(({ text }, i) => i >= b.to && i < c.from && JOINT.test(text)) : -1
  if (!b || !c || joint < 0) return sayOneDistance(tokens, scene, language)
  // With three nouns, the first is measured to each of the others: "the shed from the house and
  // the pool" loses "and the pool" in one copy and "house and the" in the other. A fourth noun
  // means two full questions, cut at the joint. Each part must still hold a word of ASKS_DISTANCE,
  // such as "from", or it is left out.
  const pairs = d
    ? [tokens.slice(0, joint), tokens.slice(joint)] // "from the terrace to the pool, and from the pool to the shed"
    : [tokens.toSpliced(b.to, c.to - b.to), tokens.toSpliced(b.from, c.from - b.from)]
  return pairs.flatMap((pair) => sayOneDistance(pair, scene, language) ?? []).join(' ') || null
}

const JOINT = /^(?:and|et|&|or|ou)$/
const STREET = /^(?:street|road|rue|route)$/
const NEIGHBOUR = /^(?:neighbou?rs?|voisins?|voisine)$/
const EDGE = /^(?:boundary|boundaries|edge|border|limites?|bord|neighbou?rs?|voisins?|voisine)$/
/** "The edge of the pool" is where the pool begins, and that of the plot is the boundary. */
const isOfThing = (tokens: readonly Token[], at: number) =>
  /^(?:of|du|de) (?!(?:(?:the|my|our|l[ae]?|m[ao]n|notre) )?(?:plot|land|property|garden|terrain|jardin|parcelle|propriete)\b)/.test(
    textOf(tokens.slice(at + 1, at + 4)),
  )

/** "The bottom of the garden" is the boundary at the back. */
const END_OF_GARDEN =
  /\b(?:fond|bout|bottom|end|back)(?: (?:of|du|de))?(?: (?:the|our|my|notre|mon|l[ae]?))? (?:garden|plot|yard|jardin|terrain)\b/

/**
 * Has no thing where the end is the door or window of a room; whatever needs a height, a noun or a
 * place at the edge has to allow for that.
 */
interface End {
  name: string
  plan: Rect
  thing?: SceneObject
}

/** "How far is the shed from the boundary?" */
function sayToEdge(
  tokens: readonly Token[],
  { name, plan }: End,
  scene: Scene,
  language: Language,
): string | null {
  const { isRealTerrain, parcel } = scene.site
  const [end] = END_OF_GARDEN.exec(textOf(tokens)) ?? []
  const said = tokens.find(({ text }, i) => STREET.test(text) || (EDGE.test(text) && !isOfThing(tokens, i)))
  if (!(said || end) || !isRealTerrain) return null
  // The street lies at the front and the end of the garden at the back; otherwise the first side
  // named counts. With no side at all, the corner closest to the boundary decides.
  const [side] =
    said && STREET.test(said.text) ? ['front' as const] : end ? ['back' as const] : sidesSaid(tokens)
  const gap = side
    ? gapToSide(plan, side, scene)
    : Math.min(...cornersOf(plan).map((corner) => distanceToRing(corner, parcel)))
  const names = { one: name, other: said?.text ?? end!, length: metres(gap, language) }
  const distance = sayWhetherSo(gap, tokens, language) + fillIn(ADVICE.distance, language, names)
  return LEGAL.test(textOf(tokens)) ? `${distance} ${fillIn(ADVICE.unsafe, language)}` : distance
}

const sidesSaid = (tokens: readonly Token[]) =>
  PLOT_SIDES.filter((side) => tokens.some(({ text }) => SIDE_OF_LINE.get(text) === side))

/** From there straight to the edge of the plot. */
function gapToSide(plan: Rect, side: StraightSide, { site: { home, parcel } }: Scene): number {
  // Sides are counted from the front of the house, or from DEFAULT_FRONT where there is none. If
  // the plot reaches 20 m that way and the furthest corner of the thing 17.5 m, the gap is 2.5 m.
  const way = sidesOf(home?.front ?? DEFAULT_FRONT)[side]
  const reach = (points: readonly Point[]) => Math.max(...points.map((at) => reachTowards(way, at)))
  return reach(parcel) - reach(cornersOf(plan))
}

const ASKS_DISTANCE =
  /\b(?:how far|how many (?:met\w+|feet|yards|paces)|quelle distance|combien de metres?|distance|separ\w+|(?:assez|trop) (?:loin|pres|proche|eloignee?)|(?:far|close|near) enough|too (?:far|close|near)|touch\w*|touche\w*|colle|contre|between|entre|away from|close|closer|near|nearer|far|loin|pres|proche|combien de la|off|from|at least|au moins|a combien|(?:plus|moins) de)\b/
const US = /^(?:we|us|i|on|nous|je)$/

function sayOneDistance(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const isAsked = ASKS_DISTANCE.test(textOf(tokens))
  const isToNeighbour = tokens.some(({ text }) => NEIGHBOUR.test(text)) // whose fence stands on the boundary
  // The plot itself is no end to measure from. Beside a neighbour, fence and hedge are dropped
  // too, so that "the neighbour's fence" leaves one noun and goes on to sayToEdge.
  const nouns = findNouns(tokens).filter(
    ({ id }) => id !== 'land' && id !== 'garden' && (!isToNeighbour || (id !== 'fence' && id !== 'hedge')),
  )
  const ends: (End | null)[] = nouns.map((noun) => endAt(noun, tokens, scene, language))
  // Nouns that lead to the same thing in a row count once. Those not found stay in as null,
  // because the length of this list matters below.
  const named = ends.filter((end, i) => !end?.thing || end.thing !== ends[i - 1]?.thing) // "the wall of the house"
  const isOfUs = named.length === 0 && tokens.some(({ text }) => US.test(text)) // "how far are we from the road?"
  const [a, b] = isOfUs ? [endAt({ id: 'house', from: 0 }, [], scene, language) as End | null] : named
  if (!isAsked || !a) return null
  // A second noun that was named but not found makes this null, so that its distance isn't passed
  // off as the one to the boundary.
  if (!b) return named.length < 2 ? sayToEdge(tokens, a, scene, language) : null
  const [side] = b.thing?.isAtEdge ? sidesSaid(tokens) : [] // "from the back of the house to the hedge"
  const width = b.thing?.noun === 'hedge' ? HEDGE_WIDTH : 0
  // Inside the outline of a hedge, its width is taken off, as the gap ends at the inner face and
  // not at the outer line.
  const gap = side
    ? gapToSide(a.plan, side, scene) - width
    : gapBetween(a.plan, b.plan) - (covers(b.plan, [a.plan[0], a.plan[1]]) ? width : 0)
  const touch = tokens.some(({ text }) => /^(?:touch|colle)/.test(text)) // "is the shed touching the hedge?"
  const answer = touch ? `${fillIn(gap < TOUCHING ? ADVICE.yes : ADVICE.no, language)} ` : ''
  const isTallToo = tokens.some(({ text }) => HIGH.test(text) || /^(?:tall|high|hauteur)$/.test(text))
  const height =
    isTallToo && a.thing?.size
      ? ` ${fillIn(ADVICE.height, language, { name: a.name, side: metres(a.thing.size[2], language) })}`
      : ''
  const rules = LEGAL.test(textOf(tokens)) ? ` ${fillIn(ADVICE.unsafe, language)}` : ''
  const names = { one: a.name, other: b.name, length: metres(gap, language) }
  // A question about touching has its yes or no already; sayWhetherSo is called only without one.
  const yes = answer || sayWhetherSo(gap, tokens, language)
  return yes + fillIn(ADVICE.distance, language, names) + height + rules
}

/** A room ends at its door or window. */
function endAt(
  { id, from }: Pick<Match<Noun>, 'id' | 'from'>,
  tokens: readonly Token[],
  scene: Scene,
  language: Language,
) {
  const usage = ROOM_WORDS.matchAt(tokens, from)?.id
  const door = usage && scene.site.home?.outlooks.find(({ room }) => room === usage)?.point
  // The point is doubled into a rectangle without size, so that a door is measured like everything
  // else.
  if (door) return { name: capitalized(nameOf(ROOMS[usage], language)), plan: [...door, ...door] as const }
  // A facade or an opening stands for the whole house, as does a room's door that wasn't found
  // above if its noun is an opening.
  const thing = standing(id === 'facade' || isIn(OPENINGS, id) ? 'house' : id, scene)
  const plan = thing && coreOf(thing, scene.site)
  return plan ? { name: titleOf(thing, language), plan, thing } : null
}

const TOUCHING = 0.1

/** To the nearest side, also of a hedge that runs around the house. */
function gapBetween([x0, y0, x1, y1]: Rect, [X0, Y0, X1, Y1]: Rect): number {
  // An axis on which the two overlap adds nothing: 3 m apart in x and 4 m in y gives 5, but 3 m
  // and an overlap gives 3.
  const apart = Math.hypot(Math.max(0, X0 - x1, x0 - X1), Math.max(0, Y0 - y1, y0 - Y1))
  const inside = Math.min(...[x0 - X0, y0 - Y0, X1 - x1, Y1 - y1].map(Math.abs))
  // Both products are positive when one lies strictly within the other, whichever is the outer
  // one. There the gap apart would be 0, so the nearest pair of like sides counts: a house at 5,
  // 5, 15, 13 within 0, 0, 20, 20 has 5 m.
  const isAround = (x0 - X0) * (X1 - x1) > 0 && (y0 - Y0) * (Y1 - y1) > 0
  return isAround ? inside : apart
}

function measured(
  tokens: readonly Token[],
  { id, from, to }: Match<Noun>,
  { scene, language, ofHeight }: { scene: Scene; language: Language; ofHeight: boolean },
): Measured | null {
  const kind = ROOM_WORDS.matchAt(tokens, from)?.id
  const number = tokens[to] && isPlainNumber(tokens[to]) ? ` ${tokens[to].value}` : ''
  const room = scene.objects
    .flatMap(({ rooms }) => rooms)
    .filter(({ usage, name }) => kind && usage === kind && name.endsWith(number))
    .toSorted((a, b) => b.area - a.area)[0]
  if (room && !ofHeight) return { value: room.area, said: sayRoom(room, language) }
  const object = standing(id, scene)
  if (!object?.size) return null
  const [x, y, height] = object.size
  const [x0, y0, x1, y1] = (id === 'pool' && coreOf(object, scene.site)) || [0, 0, x, y]
  // A house counts by the area of its rooms, not by length times width; other things by their
  // rectangle, so 4 by 3 m is 12 m².
  const area = object.isHouse ? totalArea(object.rooms) : (x1 - x0) * (y1 - y0)
  const size = ofHeight ? metres(height, language) : `${formatNumber(area, 1, language)} m²`
  const colon = language === 'fr' ? ' :' : ':'
  return { value: ofHeight ? height : area, said: `${titleOf(object, language)}${colon} ${size}` }
}
