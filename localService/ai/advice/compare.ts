/** "Is the kitchen bigger than the bathroom?", "which is larger, the terrace or the living room?" */

import { formatNumber, type Language } from '../../../shared/language'
import { PLOT_SIDES } from '../build/edges/stretch'
import { titleOf } from '../build/find'
import { sidesOf } from '../build/sides'
import { Lexicon, type Match } from '../language/lexicon'
import { findNouns, isPlainNumber } from '../language/nouns'
import { SIDE_OF_LINE } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { metres } from '../names'
import type { Point, Rect } from '../scene/fields'
import { covers, distanceToRing, reachTowards } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { DEFAULT_FRONT, HEDGE_WIDTH } from '../scene/site'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { ROOMS } from '../words/houses'
import type { Noun } from '../words/nouns'
import { LEGAL } from '../words/questions'
import { coreOf } from './outside'
import { asksDifference, sayRoom, totalArea } from './rooms'
import { ADVICE } from './texts'

interface Measured {
  value: number // square metres, or metres where heights are compared
  said: string
}

const ROOM_WORDS = new Lexicon(ROOMS)
const LARGER = /^(?:grande?s?|hauts?|hautes?|vastes?|bigger|larger|taller|higher)$/
const SMALLER = /^(?:petite?s?|basse?s?|smaller|lower|shorter)$/
const HIGH = /^(?:hauts?|hautes?|basse?s?|taller|higher|lower|shorter)$/

/** Null where no two things are compared that stand in the model. */
export function compare(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const compared = tokens.find(({ text }) => LARGER.test(text) || SMALLER.test(text))
  const [a, b] = findNouns(tokens)
  if (!compared || !a || !b) return null
  const ofHeight = HIGH.test(compared.text)
  const [one, other] = [a, b].map((noun) => measured(tokens, noun, { scene, language, ofHeight }))
  if (!one || !other) return null
  const isThan = tokens.slice(a.to, b.from).some(({ text }) => /^(?:que|qu|than)$/.test(text))
  const isLess = SMALLER.test(compared.text) || tokens.some(({ text }) => text === 'moins')
  const isSo = isLess ? one.value < other.value : one.value > other.value
  const answer = isThan ? `${fillIn(isSo ? ADVICE.yes : ADVICE.no, language)} ` : ''
  const unit = ofHeight ? 'm' : 'm²'
  const gap = `${formatNumber(Math.abs(one.value - other.value), 1, language)} ${unit}`
  const by = asksDifference(tokens) ? ` ${fillIn(ADVICE.difference, language, { gap })}` : ''
  if (isThan) return `${answer}${one.said}, ${other.said}.${by}`
  const [larger, smaller] = one.value > other.value ? [one, other] : [other, one]
  return `${larger.said} > ${smaller.said}.${by}`
}

/** "How far is the pool from the house?" Null where no two things are named that stand in the model. */
export function sayDistance(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const [, b, c, d] = findNouns(tokens)
  const joint = b && c ? tokens.findIndex(({ text }, i) => i >= b.to && i < c.from && JOINT.test(text)) : -1
  if (!b || !c || joint < 0) return sayOneDistance(tokens, scene, language)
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

/** "How far is the shed from the boundary?" */
function sayToEdge(
  tokens: readonly Token[],
  { name, plan: [x0, y0, x1, y1] }: { name: string; plan: Rect },
  { site: { isRealTerrain, parcel, home } }: Scene,
  language: Language,
): string | null {
  const said = tokens.find(({ text }, i) => STREET.test(text) || (EDGE.test(text) && !isOfThing(tokens, i)))
  if (!said || !isRealTerrain) return null
  const corners: Point[] = [x0, x1].flatMap((x) => [y0, y1].map((y): Point => [x, y]))
  const sides = STREET.test(said.text)
    ? ['front' as const]
    : PLOT_SIDES.filter((side) => tokens.some(({ text }) => SIDE_OF_LINE.get(text) === side))
  const [way] = sides.map((side) => sidesOf(home?.front ?? DEFAULT_FRONT)[side])
  const reach = (points: readonly Point[]) => Math.max(...points.map((at) => reachTowards(way!, at)))
  const gap = way
    ? reach(parcel) - reach(corners)
    : Math.min(...corners.map((corner) => distanceToRing(corner, parcel)))
  const distance = fillIn(ADVICE.distance, language, {
    one: name,
    other: said.text,
    length: metres(gap, language),
  })
  return LEGAL.test(textOf(tokens)) ? `${distance} ${fillIn(ADVICE.unsafe, language)}` : distance
}

function sayOneDistance(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const isAsked =
    /\b(?:how far|quelle distance|combien de metres?|distance|separ\w+|(?:assez|trop) (?:loin|pres|proche|eloignee?)|(?:far|close|near) enough|too (?:far|close|near)|touch\w*|touche\w*|colle|contre|between|entre|away from|close|closer|near|nearer|far|loin|pres|proche|combien de la|off|from|at least|au moins)\b/.test(
      textOf(tokens),
    )
  const isToNeighbour = tokens.some(({ text }) => NEIGHBOUR.test(text)) // whose fence stands on the boundary
  const nouns = findNouns(tokens).filter(
    ({ id }) => id !== 'land' && (!isToNeighbour || (id !== 'fence' && id !== 'hedge')),
  )
  const named = nouns.map(({ id }) => standing(id === 'facade' ? 'house' : id, scene)) // "the wall of the house"
  const [a, b] = named.filter((object, i) => object !== named[i - 1])
  const [one, other] = [a, b].map((object) => object && coreOf(object, scene.site))
  if (isAsked && a && one && !b)
    return sayToEdge(tokens, { name: titleOf(a, language), plan: one }, scene, language)
  if (!isAsked || !a || !b || !one || !other) return null
  const gap =
    gapBetween(one, other) - (b.noun === 'hedge' && covers(other, [one[0], one[1]]) ? HEDGE_WIDTH : 0)
  const touch = tokens.some(({ text }) => /^(?:touch|colle)/.test(text)) // "is the shed touching the hedge?"
  const answer = touch ? `${fillIn(gap < TOUCHING ? ADVICE.yes : ADVICE.no, language)} ` : ''
  const isTallToo = tokens.some(({ text }) => HIGH.test(text) || /^(?:tall|high|hauteur)$/.test(text))
  const height =
    isTallToo && a.size
      ? ` ${fillIn(ADVICE.height, language, { name: titleOf(a, language), side: metres(a.size[2], language) })}`
      : ''
  const rules = LEGAL.test(textOf(tokens)) ? ` ${fillIn(ADVICE.unsafe, language)}` : ''
  return (
    answer +
    fillIn(ADVICE.distance, language, {
      one: titleOf(a, language),
      other: titleOf(b, language),
      length: metres(gap, language),
    }) +
    height +
    rules
  )
}

const TOUCHING = 0.1

/** To the nearest side, also of a hedge that runs around the house. */
function gapBetween([x0, y0, x1, y1]: Rect, [X0, Y0, X1, Y1]: Rect): number {
  const apart = Math.hypot(Math.max(0, X0 - x1, x0 - X1), Math.max(0, Y0 - y1, y0 - Y1))
  const inside = Math.min(...[x0 - X0, y0 - Y0, X1 - x1, Y1 - y1].map(Math.abs))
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
  const area = object.isHouse ? totalArea(object.rooms) : (x1 - x0) * (y1 - y0)
  const size = ofHeight ? metres(height, language) : `${formatNumber(area, 1, language)} m²`
  const colon = language === 'fr' ? ' :' : ':'
  return { value: ofHeight ? height : area, said: `${titleOf(object, language)}${colon} ${size}` }
}
