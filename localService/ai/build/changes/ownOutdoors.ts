/** The pool and the terrace that came with a house, and are a part of it: they can go, and a pool can get another size or side. */
import { mark, sizeIn } from '../../language/details'
import type { Wish } from '../../language/wishes'
import { capitalized, metres, nameOf, quote, sides } from '../../names'
import type { Rect } from '../../scene/fields'
import { extentOf, lookingTo } from '../../scene/plan'
import type { Scene } from '../../scene/scene'
import type { Site } from '../../scene/site'
import { GARDEN } from '../../words/garden'
import { HOUSE_PARTS } from '../../words/houses'
import { isResizing, type Verb } from '../../words/verbs'
import { placeName } from '../describe'
import type { Draft } from '../draft'
import { takesOff } from '../find'
import { poolSizeIn } from '../newHouse/brief/outside'

/** What these ask for has no size. */
const STAYING = new Set<Verb | null>(['move', 'turn', 'copy', 'paint'])

/** False where the house has none or several, or where something else is wished for. */
export function changeOwnOutdoors(draft: Draft, { objects, site }: Scene, wish: Wish): boolean {
  if (wish.noun === 'shutters' && takesOff(wish)) return takeShuttersOff(draft, objects, wish)
  const part = wish.noun === 'pool' ? 'pool' : wish.noun === 'terrace' ? 'terrace' : null
  const [house, ...others] = objects.filter(({ isHouse }) => isHouse)
  const [surface, ...more] = part === 'pool' ? site.pools : site.terraces
  const isByItself = objects.some(({ noun, isHouse }) => noun === part && !isHouse)
  if (!part || !house || !surface || isByItself || others.length + more.length > 0) return false
  const { language } = draft
  const name = quote(capitalized(nameOf(GARDEN[part], language)), language)
  const action = { type: 'extras', target: house.ref, part }
  if (takesOff(wish)) draft.ask([action], `${language === 'fr' ? 'supprimer' : 'remove'} ${name}`)
  else {
    const { side } = wish.place
    const isBesideHouse = wish.place.ofHouse === true && !wish.place.isFar // else it is somewhere in the garden
    const mayMove =
      part === 'pool' && side !== 'around' && wish.verb !== 'copy' && wish.verb !== 'paint' && isBesideHouse
    const to = mayMove ? side : undefined
    const sidesOfPart =
      part === 'pool' ? sidesMeant(wish, surface.rect) : terraceSides(wish, surface.rect, site)
    const size = STAYING.has(wish.verb) ? undefined : sidesOfPart
    if (!size && !to) return false
    const [x0, y0, x1, y1] = surface.rect
    const step = part === 'terrace' && !sizeIn(wish) && wish.tokens.find(({ unit }) => unit === 'm')
    const told = [
      ...(to ? [placeName(to, language)] : []),
      ...(size ? [sides(size, language)] : []),
      ...(step ? [`${wish.verb === 'smaller' ? '-' : '+'} ${metres(step.value!, language)}`] : []),
    ]
    draft.ask(
      [{ ...action, ...(size && { size }), center: [(x0 + x1) / 2, (y0 + y1) / 2], ...(to && { side: to }) }],
      `${name} (${told.join(', ')})`,
    )
  }
  mark([...wish.word, ...wish.where.flatMap(({ tokens }) => tokens)])
  return true
}

function takeShuttersOff(draft: Draft, objects: Scene['objects'], { word, doing }: Wish): boolean {
  const [house, ...others] = objects.filter(({ rooms }) => rooms.length > 0)
  if (!house || others.length > 0) return false
  const { language } = draft
  const what = nameOf(HOUSE_PARTS.shutters, language, 2)
  draft.ask(
    [{ type: 'extras', target: house.ref, part: 'shutters' }],
    `${language === 'fr' ? 'supprimer' : 'remove'} ${what}`,
  )
  mark([...word, ...doing])
  return true
}

/** "10 x 5 m", "12 m long", or larger than it is. */
function sidesMeant(wish: Wish, [x0, y0, x1, y1]: Rect): [number, number] | undefined {
  const isStep =
    isResizing(wish.verb) && wish.tokens.some(({ unit, by }) => unit !== undefined && by === undefined)
  if (isStep) return undefined // "2 m longer", "a third smaller"
  const said = poolSizeIn(wish, SHORTEST_POOL)
  if (said || !isResizing(wish.verb)) return said
  const times = wish.verb === 'larger' ? 1.25 : 0.8
  const sides = [x1 - x0, y1 - y0].map((side) => Math.round((side - 2 * SURROUND) * times * 10) / 10)
  return [Math.max(...sides), Math.min(...sides)]
}

/** Along the house, and away from it: "1 m deeper", "2 m wider", "6 x 4 m", or larger than it is. */
function terraceSides(wish: Wish, rect: Rect, { home }: Site): [number, number] | undefined {
  const said = sizeIn(wish)
  if (said) mark(said.said)
  if (said) return [said.sides[0]!, said.sides[1]!]
  if (!isResizing(wish.verb) || !home || wish.tokens.some(({ unit }) => unit === '%' || unit === 'm2'))
    return undefined
  const [width, depth] = lookingTo(home.front).size(extentOf(rect))
  const words = [...wish.doing, ...wish.tokens].map(({ text }) => text).join(' ')
  const isDeeper = /\b(?:deep|shallow|profond|garden|jardin)/.test(words) || wish.place.to === 'garden'
  const isWider = /\b(?:wid|larg|narrow|long)/.test(words)
  const step = wish.tokens.find(({ unit }) => unit === 'm')
  if (step) mark([step])
  const sign = wish.verb === 'larger' ? 1 : -1
  const grown = (side: number) =>
    Math.round(10 * (step ? side + sign * step.value! : side * (1 + sign / 4))) / 10
  return [isDeeper ? width : grown(width), isWider || (step && !isDeeper) ? depth : grown(depth)]
}

const SHORTEST_POOL = 1.5
const SURROUND = 0.6 // of paving, round the pool of most houses
