/** What stands in the garden, and whether there is room for more. */

import { formatNumber, type Language } from '../../../shared/language'
import { chairsAt } from '../build/find'
import { POOL_SURROUND } from '../build/outside/planSizes'
import { sideOf } from '../build/sides'
import { findNouns, isPlainNumber } from '../language/nouns'
import { takePlace } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { metres, sides, withCount } from '../names'
import type { Rect } from '../scene/fields'
import { areaOf, cornersOf } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { PLANTS } from '../words/garden'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { ADVICE } from './texts'

/**
 * Answers questions about the garden as a whole: what stands there, how many people can sit, how
 * much is built on. Each exported `say` function tests the text with its own patterns and returns
 * null if they don't match. `coreOf` and `footprintOf` give the rectangles behind distances and
 * sizes, here and in other answers. They differ for plants alone: trunk for distances, crown for
 * ground.
 */
const OUTSIDE = /\b(?:garden|outside|out there|yard|jardin|dehors|exterieur|terrain|plot)\b/
const ASKS_WHAT =
  /\b(?:what (?:all )?(?:have|do|is|s|are|stands|things?)|whats|list|everything|anything|qu y a|il y a quoi|y a quoi|j ai quoi|on a quoi|qu est ce (?:qu|que)|liste|tout ce (?:que|qu)|quels? (?:objets?|elements?))\b/
const PLOT_SIZE =
  /\b(?:size|area|big|surface|taille|superficie|slope|steep|flat|pente)\b.*\b(?:plot|land|terrain|parcelle)\b|\b(?:plot|land|terrain|parcelle) (?:size|area)\b/
const SIZES = /\b(?:sizes?|big|measurements?|dimensions?|tailles?|mesures?|m2)\b/

/** "What have I got in the garden?" Null for other questions. */
export function sayGarden(
  tokens: readonly Token[],
  { objects, site }: Scene,
  language: Language,
): string | null {
  const text = textOf(tokens)
  // A question that names a certain thing is about that thing and not about all there is.
  const isOfThings = findNouns(tokens).some(({ id }) => id !== 'garden' && id !== 'house' && id !== 'land')
  const side = takePlace(tokens).place.side // "what's behind the house?"
  // "Behind the house" is enough to mean outdoors, even without a word for the garden.
  if (!(side || OUTSIDE.test(text)) || !ASKS_WHAT.test(text) || isOfThings || PLOT_SIZE.test(text))
    return null
  const withSizes = SIZES.test(text)
  const counts = new Map<string, { count: number; noun: Noun | null }>()
  for (const { noun, name, isHouse, plan } of objects) {
    // If a side is asked, an object without a plan can't be placed and is skipped.
    if (isHouse || noun === 'land' || (side && !(plan && sideOf(plan, site) === side))) continue
    // Objects without a noun are grouped by their name, which is then told as it stands.
    const key = noun ?? name
    counts.set(key, { noun, count: (counts.get(key)?.count ?? 0) + 1 })
  }
  for (const part of ['terrace', 'pool'] as const)
    if (!counts.has(part) && site[`${part}s`].some(({ rect }) => !side || sideOf(rect, site) === side))
      counts.set(part, { noun: part, count: site[`${part}s`].length })
  const counted = [...counts].map(([name, { noun, count }]) => {
    // A hedge may consist of several objects, so it is told as one; `sayPlan` adds up its length.
    const said = noun ? withCount(noun === 'hedge' ? 1 : count, NOUNS[noun], language) : name
    const size = withSizes && noun ? sayPlan(noun, { objects, site }, language) : null
    return size ? `${said} (${size})` : said
  })
  return fillIn(ADVICE.outside, language, { counted: counted.join(', ') || ADVICE.none[language] })
}

/** As long and wide as the largest of them, or how long a hedge is in all. */
function sayPlan(noun: Noun, scene: Pick<Scene, 'objects' | 'site'>, language: Language): string | null {
  const alike = scene.objects.filter((object) => object.noun === noun)
  const length = alike.reduce((sum, object) => sum + (object.length ?? 0), 0)
  // Objects with a length are told by its sum, so pieces of 6 and 4 m give 10 m. Others get length
  // and width.
  if (length > 0) return metres(length, language)
  const thing = standing(noun, scene)
  const core = thing && footprintOf(thing, scene.site)
  return core ? sides([core[2] - core[0], core[3] - core[1]], language) : null
}

const SEATED =
  /\b(?:seats?|seating|sit|people|persons?|guests?|eat|dine|of us|personnes?|invites?|table (?:for|pour|de|with|avec) \d+|asseoir|assis\w*|manger|a table|on (?:est|sera|tien\w*|rentre\w*))\b/
const ASKS_SEATS =
  /\b(?:how many|combien|enough|is there|y a|assez|fit|tien\w*|rentre\w*|can|peut|manque\w*)\b/
const OUTDOORS: readonly Noun[] = ['terrace', 'patio', 'table', 'chair', 'garden']
const GROUND_EACH = 2 // square metres for somebody at a table, with room to pass behind

/** "How many people can sit outside?", "will ten of us fit on the terrace?" */
export function saySeats(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const text = textOf(tokens)
  const nouns = findNouns(tokens).map(({ id }) => id)
  // With nouns, all of them must belong outdoors, so a table in the kitchen is none of this;
  // without nouns the text must say so.
  const isOutside = nouns.length > 0 ? nouns.every((id) => OUTDOORS.includes(id)) : OUTSIDE.test(text)
  if (!isOutside || !SEATED.test(text) || !ASKS_SEATS.test(text)) return null
  // Loose chairs count as one each, other objects with the chairs that `chairsAt` finds at them.
  const chairs = scene.objects.reduce((sum, one) => sum + (one.noun === 'chair' ? 1 : chairsAt(one)), 0)
  const terrace = nouns.includes('terrace') ? standing('terrace', scene)?.plan : null
  // A terrace is judged by its ground, not by its chairs: 25 m² give room for 12. Without one, the
  // chairs are the limit.
  const most = terrace ? Math.floor(areaOf(cornersOf(terrace)) / GROUND_EACH) : chairs
  // "One" may be a mere article, so only larger numbers count as a party.
  const people = tokens.find((token) => isPlainNumber(token) && token.value! > 1)?.value
  const yes = people ? `${fillIn(people <= most ? ADVICE.yes : ADVICE.no, language)} ` : ''
  const room = terrace ? `${fillIn(ADVICE.terraceFor, language, { people: most })} ` : ''
  return yes + room + fillIn(ADVICE.count, language, { counted: withCount(chairs, NOUNS.chair, language) })
}

const BUILT =
  /\b(?:built (?:on|up|over)|footprint|emprise|batie?s?|construite?s?|covered (?:by|with)|(?:takes?|taking) up|occup\w+|couvre)\b/

/** "How much of my plot is built on?" */
export function sayBuiltArea(tokens: readonly Token[], { site }: Scene, language: Language): string | null {
  const asks = tokens.some(({ text }) => /^(?:how|what|combien|quelle?|quoi)$/.test(text))
  if (!asks || !BUILT.test(textOf(tokens)) || site.builtArea === 0) return null
  // The share is of the parcel: 120 m² built on 800 m² are 15 percent. A parcel area of 0 is
  // replaced by Infinity, which gives 0 percent and no division by zero.
  return fillIn(ADVICE.built, language, {
    area: formatNumber(site.builtArea, 0, language),
    percent: formatNumber((100 * site.builtArea) / (areaOf(site.parcel) || Infinity), 0, language),
  })
}

/** From where distances are measured: the walls of a house, the trunk of a tree, the water of a pool. */
export function coreOf({ noun, plan, isHouse }: SceneObject, { home }: Scene['site']): Rect | null {
  if (!plan) return null
  const [x0, y0, x1, y1] = plan
  const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2]
  // The plan is used only where the site knows no rectangle for the home.
  if (isHouse) return home?.rect ?? plan
  // A small square around the middle of the plan, so a wide crown doesn't shorten the distance to
  // a tree.
  if (isIn(PLANTS, noun)) return [x - TRUNK, y - TRUNK, x + TRUNK, y + TRUNK]
  if (noun !== 'pool') return plan
  // The plan includes the surround, which is taken off on all four sides to leave the water.
  return [x0 + POOL_SURROUND, y0 + POOL_SURROUND, x1 - POOL_SURROUND, y1 - POOL_SURROUND]
}
/**
 * Metres from the middle to each side, so the trunk is a square of 0.4 m.
 */
const TRUNK = 0.2

/** How much ground it takes: the whole crown of a tree. */
export const footprintOf = (object: SceneObject, site: Scene['site']) =>
  isIn(PLANTS, object.noun) ? object.plan : coreOf(object, site)
