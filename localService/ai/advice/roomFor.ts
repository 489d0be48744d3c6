/** "Is there room for a second shed behind the garage?", "is my land big enough for a house with a pool?" */

import type { Language } from '../../../shared/language'
import { surfaceNear } from '../build/outside/landmarks'
import { POOL_SURROUND, planOf } from '../build/outside/planSizes'
import { settlePlace } from '../build/outside/settlePlace'
import {
  groundBeside,
  isClear,
  isOnPlot,
  nearestTo,
  occupy,
  roomAround,
} from '../build/outside/spots/freeGround'
import { SIDES } from '../build/roomView'
import { productIn } from '../language/details'
import { articleBefore, findNouns } from '../language/nouns'
import { isPlaced, type Place, takePlace } from '../language/places'
import { type Token, textOf, written } from '../language/tokens'
import { readWishes } from '../language/wishes'
import { capitalized, nameOf, sides } from '../names'
import type { Point } from '../scene/fields'
import { distance, isWithin, middle } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { plotOf, type Site } from '../scene/site'
import { fillIn, say } from '../texts'
import { HOUSES } from '../words/houses'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { MISSING, OBJECTS } from '../words/objects'
import { ADVICE } from './texts'
import { SIDE_NAMES } from './whereabouts'

/**
 * Answers whether named things still fit on the plot, and where, by trying to place them. roomFor
 * recognises the question, gives each thing a size and settles where the first should go; takeRoom
 * then looks for a free rectangle for one thing after another. The trials run on copies of the
 * site's lists, because each placed thing takes up ground for the next. sayRoomFor puts the
 * outcome into words, adding notes on things listed in MISSING and on prices.
 */
const ASKS_ROOM =
  /\b(?:(?:room|space) (?:\w+ ){0,5}?(?:for|to)|(?:can|could) (?:i|we) (?:put|fit|have|add|get|build)|(?<!combien de )place (?:\w+ ){0,5}?(?:pour|de|d)|(?:peux|peut|pourrais|pouvons|pourrait)(?: je| on| nous)? (?:mettre|ajouter|installer|avoir|faire|loger|construire)|fit|(?:would|will|does) (?:\S+ ){1,6}go (?:in|on|under|behind|beside|by|there)|rentre|rentrerait|tient|tiendrait|(?:plot|land|garden|yard) (?:is )?(?:big|large|wide) enough|(?:terrain|jardin|parcelle)(?: est(?: il| elle)?)? (?:assez|suffisamment) (?:grande?|large))\b/
const OTHERWISE = /\b(?:between|entre|how many|combien de)\b/ // asks for a distance or a number

export function asksForRoom(tokens: readonly Token[]): boolean {
  const text = textOf(tokens)
  return ASKS_ROOM.test(text) && !OTHERWISE.test(text)
}

const WHERE_TO =
  /\b(?:where (?:to|can|could|should|would|shall|do|might)|(?:good|best|right) (?:place|spot) (?:for|to)|(?:bon|meilleur) endroit pour|ou (?:est ce que )?(?:\w+ ){0,2}(?:mett|plac|install|plant|construi)\w+|(?:mett|plac|install|plant)\w+ ou)\b/

/** Null where nothing is named that could stand there. */
export function roomFor(tokens: readonly Token[], { site }: Scene) {
  const isWhere = WHERE_TO.test(textOf(tokens))
  // Without a plot there is nothing to try on; takeRoom counts on this check when it asserts that
  // plotOf gives one.
  if (!(isWhere || asksForRoom(tokens)) || !plotOf(site)) return null
  const things = findNouns(tokens).flatMap(({ id, from, to }) => {
    const isThere = !isWhere && articleBefore(tokens, from) === 'definite' // "behind the house", "on the terrace"
    const size = isThere ? null : sizeOf(id, tokens)
    const name = isIn(MISSING, id) && written(tokens.slice(from, to))
    return size ? [{ id, from, name, size }] : []
  })
  const [first] = things
  if (!first) return null
  // Reading starts up to two words ahead of the first thing, and never before the start of the
  // sentence.
  const wish = readWishes(tokens.slice(Math.max(first.from - 2, 0))).find(({ noun }) => noun === first.id)
  const before = takePlace(tokens.slice(0, first.from)) // "enough room behind the house for a pool"
  // A place given with the wish itself goes first, then one said ahead of the thing. Without a
  // wish the place stays empty, which means anywhere on the plot.
  const place = wish ? settlePlace(isPlaced(wish.place) ? wish : { ...wish, ...before }, site, []).place : {}
  const fitsAt = (at: Place) => {
    // Both lists are copied so that a trial leaves the scene untouched and each side of the house
    // is tried from the same start.
    const left = { ...site, taken: [...site.taken], things: [...site.things] }
    // The place holds for the first thing alone; the others may go anywhere. The order counts, and
    // the first that finds no room ends the trial.
    return things.every(({ size }, i) => takeRoom(size, i === 0 ? at : {}, left))
  }
  // Sides are tried one by one for a "where" question with a house to refer to; otherwise the
  // settled place alone decides.
  const open = isWhere && site.home ? SIDES.filter((side) => fitsAt({ side })) : []
  const isByTerrace = FOR_MEALS.includes(first.id) && site.terraces.length > 0 && fitsAt({ near: 'terrace' })
  return { fits: open.length > 0 || fitsAt(place), what: things, open, isByTerrace }
}

const FOR_MEALS: readonly Noun[] = ['bbq', 'table', 'parasol']

export function sayRoomFor(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const room = roomFor(tokens, scene)
  if (!room) return null
  const what = room.what.map(
    ({ id, name, size }) => `${capitalized(name || nameOf(NOUNS[id], language))} (${sides(size, language)})`,
  )
  // Empty when no side is open. The sentence about places is then dropped, the one about the
  // terrace included.
  const where = room.open.map((side) => SIDE_NAMES[side][language]).join(', ')
  const told = room.isByTerrace ? fillIn(ADVICE.byTerrace, language, { where }) : `${capitalized(where)}.`
  const list = room.what.flatMap(({ name }) => name || []).join(', ')
  const isPriced = findNouns(tokens).some(({ id }) => id === 'price') || /\b\d+ ?k\b/.test(textOf(tokens))
  return [
    fillIn(room.fits ? ADVICE.roomFor : ADVICE.noRoomFor, language, { what: what.join(', ') }),
    ...(where ? [told] : []),
    ...(list ? [say('limits', language, { list })] : []),
    ...(isPriced ? [fillIn(ADVICE.noPrices, language)] : []),
  ].join(' ')
}

/** Nowhere but on that side of the house, or of the thing that is named. The next one finds that place taken. */
function takeRoom([width, depth]: Point, { side, beyond = side, near, ref }: Place, site: Site): boolean {
  const named = site.objects.find((object) => object.ref === ref)?.plan
  const thing = named ?? (near === 'pool' || near === 'terrace' ? surfaceNear(near, site)?.rect : undefined)
  // The thing named takes the place of the house, so that groundBeside finds the ground beside
  // that thing instead.
  const home = site.home && { ...site.home, rect: thing ?? site.home.rect }
  const plot = plotOf(site)!
  // Without one definite side, the whole plot is searched.
  const ground = beyond && beyond !== 'around' ? groundBeside(beyond, plot, { ...site, home }) : plot
  // Candidates start from the middle of that ground, each in both directions, so a 3 by 5 thing
  // may also lie as 5 by 3. The first that stays inside, touches nothing taken and lies on the
  // plot is used.
  const room = nearestTo(middle(ground), SHIFTS)
    .flatMap((at) => [roomAround(at, [width, depth]), roomAround(at, [depth, width])])
    .find(
      (rect) =>
        isWithin(rect, ground) &&
        isClear(rect, site.taken) &&
        isOnPlot(rect, middle(rect), site) &&
        !(thing && distance(rect, thing) > BESIDE),
    )
  if (room) occupy(room, site)
  return room !== undefined
}
/**
 * Largest gap to the named thing; anything farther off no longer counts as beside it.
 */
const BESIDE = 3 // metres
/**
 * Half-metre steps from -20 to 20: i = 0 gives -20, i = 40 gives 0 and i = 80 gives 20.
 */
const SHIFTS = Array.from({ length: 81 }, (_, i) => i / 2 - 20)

const UNBUILT: readonly Noun[] = ['greenhouse', 'play', 'pond', 'animals'] // and might stand there all the same

function sizeOf(noun: Noun, tokens: readonly Token[]): Point | null {
  if (isIn(HOUSES, noun)) {
    const area = tokens.find(({ unit }) => unit === 'm2')?.value ?? USUAL_HOUSE
    // Sides in a ratio of about 1.44, rounded to whole metres, so the product only comes near the
    // area: 120 m² gives 13 by 9, which is 117.
    return [Math.round(Math.sqrt(area) * 1.2), Math.round(Math.sqrt(area) / 1.2)]
  }
  const type = isIn(OBJECTS, noun) ? 'object' : noun === 'pool' || noun === 'terrace' ? noun : 'bed'
  const usual = UNBUILT.includes(noun) ? ([3, 3] as const) : planOf({ type, kind: noun })
  const said = productIn({ tokens: [...tokens] })?.sides
  const length = tokens.find(({ unit }) => unit === 'm')?.value
  // A null size drops the thing from the question in roomFor. Without a stated length the usual
  // plan is kept whole.
  if (!usual || !length) return usual
  const around = noun === 'pool' ? 2 * POOL_SURROUND : 0
  // A stated length replaces the first side, and a pool gets its surround on both ends. The second
  // side comes from the stated sides, or stays the usual one with nothing added.
  return [length + around, said ? said[1]! + around : usual[1]]
}
const USUAL_HOUSE = 120 // square metres on one floor
