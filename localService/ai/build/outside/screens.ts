/** Wishes to be seen less: a hedge, or trees above one that stands. */
import { mark, markAll } from '../../language/details'
import { isPlaced, type Place } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Rect } from '../../scene/fields'
import type { Scene } from '../../scene/scene'
import type { Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { sidesOf } from '../sides'
import { isMade } from './lineWishes'
import { isOutdoors } from './outdoors'

/**
 * "Some privacy on the left" is a hedge there, unless the request says what is to give it. Where a hedge or fence
 * stands already, trees rise above it.
 */
export function asScreen(wishes: readonly Wish[], scene: Scene): Wish[] {
  const isGiven = wishes.some((wish) => isMade(wish) && isOutdoors(wish.noun))
  const screen = wishes.find((wish) => wish.noun === 'privacy' && isMade(wish))
  if (screen && !isGiven) {
    const told = wishes.filter((wish) => wish === screen || wish.verb === null)
    return wishes.flatMap((wish) =>
      wish === screen ? [screenFor(screen, told, scene)] : told.includes(wish) ? [] : [wish],
    )
  }
  const told = screen?.place.side
  return wishes.flatMap((wish) => {
    const isThere = told && isMade(wish) && isIn(PLANTS, wish.noun) && !isPlaced(wish.place)
    if (isThere)
      return [{ ...wish, place: { side: told, along: 'boundary' as const, inLine: true as const } }] // "they look in from the left, so trees"
    if (wish.mentions.includes('privacy'))
      mark(wish.tokens.filter(({ text }) => /^(?:privacy|intimite)$/.test(text)))
    const { side, near, thing } = wish.place
    const isRow = isIn(PLANTS, wish.noun) && wish.mentions.includes('privacy') && side && !(near ?? thing)
    if (isRow)
      return [{ ...wish, place: { ...wish.place, along: 'boundary' as const, inLine: true as const } }] // "cypresses at the back to hide the neighbours"
    if (wish.noun !== 'privacy' || wish.refused) return [wish]
    mark(wish.tokens)
    return []
  })
}

/** `told`: of the neighbours, whose window is none to be made. */
function screenFor(screen: Wish, told: readonly Wish[], { site }: Scene): Wish {
  for (const wish of told) markAll(wish)
  const sides = told.flatMap(({ place: { side } }) => (side && side !== 'around' ? [side] : []))
  const side = sides[0] ?? (site.enclosed ? sideOfTerrace(site) : undefined)
  const place: Place = side ? { side, along: 'boundary' } : screen.place
  const wish: Wish = { ...screen, where: [], place }
  return site.enclosed
    ? { ...wish, noun: 'cypres', article: null, place: { ...place, inLine: true }, count: null }
    : { ...wish, noun: 'hedge' }
}

/** The side on which the neighbours are nearer to it. */
function sideOfTerrace({ terraces, home }: Site): 'left' | 'right' {
  const terrace = terraces.at(-1)?.rect
  if (!terrace || !home) return 'left'
  const [x, y] = sidesOf(home.front).left
  const across = x === 0 ? 1 : 0
  const middle = (rect: Rect) => rect[across]! + rect[across + 2]!
  return (middle(terrace) - middle(home.rect)) * (x + y) >= 0 ? 'left' : 'right'
}
