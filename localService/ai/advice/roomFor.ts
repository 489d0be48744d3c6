/** "Is there room for a second shed behind the garage?", "is my land big enough for a house with a pool?" */

import type { Language } from '../../../shared/language'
import { POOL_SURROUND, planOf } from '../build/outside/planSizes'
import { settlePlace } from '../build/outside/settlePlace'
import { takeObjectSpot } from '../build/outside/spots/objectSpot'
import { productIn } from '../language/details'
import { articleBefore, findNouns } from '../language/nouns'
import type { Place } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { readWishes } from '../language/wishes'
import { capitalized, nameOf, sides } from '../names'
import type { Point } from '../scene/fields'
import type { Scene } from '../scene/scene'
import { plotOf, type Site } from '../scene/site'
import { fillIn } from '../texts'
import { HOUSES } from '../words/houses'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { ADVICE } from './texts'

const ASKS_ROOM =
  /\b(?:room for|space for|room to|space to|(?:can|could) (?:i|we) (?:put|fit|have|add|get|build)|place pour|la place (?:de|d)|(?:peux|peut|pourrais|pouvons|pourrait)(?: je| on| nous)? (?:mettre|ajouter|installer|avoir|faire|loger|construire)|fit|rentre|rentrerait|tient|tiendrait|(?:plot|land|garden|yard) (?:is )?(?:big|large|wide) enough|(?:terrain|jardin|parcelle)(?: est(?: il| elle)?)? (?:assez|suffisamment) (?:grande?|large))\b/
const OTHERWISE = /\b(?:between|entre|how many|combien de)\b/ // asks for a distance or a number

export function asksForRoom(tokens: readonly Token[]): boolean {
  const text = textOf(tokens)
  return ASKS_ROOM.test(text) && !OTHERWISE.test(text)
}

/** Null where nothing is named that could stand there. */
export function roomFor(
  tokens: readonly Token[],
  { site }: Scene,
): { fits: boolean; what: [Noun, Point][] } | null {
  if (!asksForRoom(tokens) || !plotOf(site)) return null
  const things = findNouns(tokens).flatMap(({ id, from }) => {
    const isThere = articleBefore(tokens, from) === 'definite' // "behind the house", "on the terrace"
    const size = isThere ? null : sizeOf(id, tokens)
    return size ? [{ id, from, size }] : []
  })
  const [first] = things
  if (!first) return null
  const wish = readWishes(tokens.slice(Math.max(first.from - 2, 0))).find(({ noun }) => noun === first.id)
  const place = wish ? settlePlace(wish, site, []).place : {}
  const left = { ...site, taken: [...site.taken], things: [...site.things] }
  const fits = things.every(({ size }, i) => takeRoom(size, i === 0 ? place : {}, left))
  return { fits, what: things.map(({ id, size }) => [id, size]) }
}

export function sayRoomFor(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const room = roomFor(tokens, scene)
  const what = room?.what.map(
    ([noun, size]) => `${capitalized(nameOf(NOUNS[noun], language))} (${sides(size, language)})`,
  )
  if (!room) return null
  const isPriced = findNouns(tokens).some(({ id }) => id === 'price') || /\b\d+ ?k\b/.test(textOf(tokens))
  const said = fillIn(room.fits ? ADVICE.roomFor : ADVICE.noRoomFor, language, { what: what!.join(', ') })
  return isPriced ? `${said} ${fillIn(ADVICE.noPrices, language)}` : said
}

/** The next one finds that place taken. */
function takeRoom(size: Point, place: Place, site: Site): boolean {
  const isPlaced = Object.keys(place).length > 0
  const places = isPlaced ? [place] : (['back', 'left', 'right', 'front'] as const).map((side) => ({ side }))
  const ways = [size, [size[1], size[0]] as const]
  return places.some((one) => ways.some((plan) => takeObjectSpot(plan, 1, one, site) !== null))
}

function sizeOf(noun: Noun, tokens: readonly Token[]): Point | null {
  if (isIn(HOUSES, noun)) {
    const area = tokens.find(({ unit }) => unit === 'm2')?.value ?? USUAL_HOUSE
    return [Math.round(Math.sqrt(area) * 1.2), Math.round(Math.sqrt(area) / 1.2)]
  }
  const type = isIn(OBJECTS, noun) ? 'object' : noun === 'pool' || noun === 'terrace' ? noun : 'bed'
  const usual = planOf({ type, kind: noun })
  const said = productIn({ tokens: [...tokens] })?.sides
  const length = tokens.find(({ unit }) => unit === 'm')?.value
  if (!usual || !length) return usual
  const around = noun === 'pool' ? 2 * POOL_SURROUND : 0
  return [length + around, said ? said[1]! + around : usual[1]]
}
const USUAL_HOUSE = 120 // square metres on one floor
