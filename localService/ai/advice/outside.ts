/** What stands in the garden, and whether there is room for more. */
import type { Language } from '../../../shared/language'
import { POOL_SURROUND, planOf } from '../build/exactPlace'
import { boundsOf, takeObjectSpot } from '../build/objectSpot'
import { settlePlace } from '../build/settlePlace'
import { productIn } from '../language/details'
import { findNouns } from '../language/nouns'
import type { Token } from '../language/tokens'
import { readWishes } from '../language/wishes'
import { capitalized, nameOf, sides, withCount } from '../names'
import type { Point, Rect } from '../scene/fields'
import type { Scene, SceneObject } from '../scene/scene'
import { fillIn } from '../texts'
import { PLANTS } from '../words/garden'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { ADVICE } from './texts'

const OUTSIDE = /\b(?:garden|outside|out there|yard|jardin|dehors|exterieur|terrain|plot)\b/
const ASKS_WHAT =
  /\b(?:what (?:have|do|is|s|are|stands)|whats|list|qu y a|il y a quoi|y a quoi|j ai quoi|qu est ce (?:qu|que)|liste|quels? (?:objets?|elements?))\b/

/** "What have I got in the garden?" Null for other questions. */
export function sayGarden(
  tokens: readonly Token[],
  { objects, site }: Scene,
  language: Language,
): string | null {
  const text = tokens.map((token) => token.text).join(' ')
  const isOfThings = findNouns(tokens).some(({ id }) => id !== 'garden' && id !== 'house' && id !== 'land')
  if (!OUTSIDE.test(text) || !ASKS_WHAT.test(text) || isOfThings) return null
  const counts = new Map<string, { count: number; noun: Noun | null }>()
  for (const { noun, name, isHouse } of objects) {
    if (isHouse || noun === 'land') continue
    const key = noun ?? name
    counts.set(key, { noun, count: (counts.get(key)?.count ?? 0) + 1 })
  }
  for (const part of ['terrace', 'pool'] as const)
    if (!counts.has(part) && site[`${part}s`].length > 0)
      counts.set(part, { noun: part, count: site[`${part}s`].length })
  const counted = [...counts].map(([name, { noun, count }]) =>
    noun ? withCount(noun === 'hedge' ? 1 : count, NOUNS[noun], language) : name,
  )
  return fillIn(ADVICE.outside, language, { counted: counted.join(', ') || ADVICE.none[language] })
}

const ASKS_ROOM =
  /\b(?:room for|space for|room to|space to|(?:can|could) (?:i|we) (?:put|fit|have|add|get)|place pour|la place (?:de|d)|(?:peux|peut|pourrais|pouvons|pourrait)(?: je| on| nous)? (?:mettre|ajouter|installer|avoir|faire|loger)|fit|rentre|rentrerait|tient|tiendrait)\b/

const BETWEEN = /\b(?:between|entre)\b/ // asks for a distance

/** "Is there room for a second shed behind the garage?" Null where nothing is named that could stand there. */
export function sayRoomFor(tokens: readonly Token[], { site }: Scene, language: Language): string | null {
  const text = tokens.map((token) => token.text).join(' ')
  const first = findNouns(tokens).find(({ id }) => sizeOf(id, tokens) !== null)
  if (!ASKS_ROOM.test(text) || BETWEEN.test(text) || !first) return null
  const wish = readWishes(tokens.slice(Math.max(first.from - 2, 0))).find(({ noun }) => noun !== null)
  const size = wish?.noun && sizeOf(wish.noun, tokens)
  if (!wish?.noun || !size || !boundsOf(site)) return null
  const { place } = settlePlace(wish, site, [])
  const isPlaced = Object.keys(place).length > 0
  const places = isPlaced ? [place] : (['back', 'left', 'right', 'front'] as const).map((side) => ({ side }))
  const copy = () => ({ ...site, taken: [...site.taken], things: [...site.things] })
  const ways = [size, [size[1], size[0]] as const]
  const fits = places.some((one) => ways.some((plan) => takeObjectSpot(plan, 1, one, copy()) !== null))
  const what = `${capitalized(nameOf(NOUNS[wish.noun], language))} (${sides(size, language)})`
  return fillIn(fits ? ADVICE.roomFor : ADVICE.noRoomFor, language, { what })
}

function sizeOf(noun: Noun, tokens: readonly Token[]): Point | null {
  const type = isIn(OBJECTS, noun) ? 'object' : noun === 'pool' || noun === 'terrace' ? noun : 'bed'
  const usual = planOf({ type, kind: noun })
  const said = productIn({ tokens: [...tokens] })?.sides
  const length = tokens.find(({ unit }) => unit === 'm')?.value
  if (!usual || !length) return usual
  const around = noun === 'pool' ? 2 * POOL_SURROUND : 0
  return [length + around, said ? said[1]! + around : usual[1]]
}

/** From where distances are measured: the walls of a house, the trunk of a tree, the water of a pool. */
export function coreOf({ noun, plan, isHouse }: SceneObject, { home }: Scene['site']): Rect | null {
  if (!plan) return null
  const [x0, y0, x1, y1] = plan
  const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2]
  if (isHouse) return home?.rect ?? plan
  if (isIn(PLANTS, noun)) return [x - TRUNK, y - TRUNK, x + TRUNK, y + TRUNK]
  if (noun !== 'pool') return plan
  return [x0 + POOL_SURROUND, y0 + POOL_SURROUND, x1 - POOL_SURROUND, y1 - POOL_SURROUND]
}
const TRUNK = 0.2
