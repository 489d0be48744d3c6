/** Sides that depend on where things stand: "facing south", "on the other side", "on the house side of the pool". */
import { pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlaced, type Place } from '../../language/places'
import { type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Point } from '../../scene/fields'
import { middle, reachTowards } from '../../scene/plan'
import type { Home, Site } from '../../scene/site'
import { COMPASS } from '../../words/places'
import { OPPOSITE, type StraightSide, sideOf, sidesOf, sideTowards } from '../sides'
import { objectCalled, surfaceNear } from './landmarks'
import { farthestCorner } from './spots/placesToTry'

const COMPASS_WORDS = new Lexicon(COMPASS)

/**
 * The first reading that fits wins: facing its like, the other side, towards the house or before
 * the terrace, the farthest corner, then the compass. A wish that none fits comes back as it is.
 */
export function withSideMeant(wish: Wish, site: Site): Wish {
  const { place } = wish
  const { near, side } = place
  const { home } = site
  if (facesItsLike(wish, site)) {
    const there: Place = { thing: wish.noun! }
    const tokens = [...wish.tokens, ...wish.where.flatMap((phrase) => phrase.tokens)]
    // Only the facing words stay in the one phrase left, and it shares its place with the wish.
    return { ...wish, place: there, where: [{ place: there, tokens: tokens.filter(isFacing) }] }
  }
  // Across a path, an entrance or a thing, `isOpposite` has to stay in the place: spotAcross gives
  // null without it.
  const isAcrossWay = near === 'path' || near === 'entrance' || place.thing !== undefined
  if (home && place.isOpposite && !isAcrossWay) return { ...wish, place: acrossFrom(wish, home, site) }
  const towards = towardsHouse(wish, site) ?? beforeTerrace(wish, site)
  if (towards) return { ...wish, place: { ...place, side: towards } }
  const compass = pick(wish, COMPASS_WORDS)
  if (place.isFarthest) return { ...wish, place: { ...place, ...farthestCorner(site) } }
  // A compass word sets the side only where none is told yet, or where the wish has no place at
  // all.
  const isOfThat = !side && (near === 'house' || near === 'pool' || near === 'terrace') // "against the south wall"
  if (!home || !compass || !(isOfThat || !isPlaced(place))) return wish
  return { ...wish, place: { ...(near && { near }), side: sideTowards(compass, home.front, site) } }
}

/** "A second bench opposite", "un autre en face". */
function facesItsLike({ noun, tokens, where, count, place }: Wish, site: Site): boolean {
  // A place that names a thing or a landmark already says what is faced.
  if ((place.thing ?? place.near) !== undefined) return false
  const said = textOf([...tokens, ...where.flatMap((phrase) => phrase.tokens)])
  const isSeat = (noun === 'bench' || noun === 'chair') && (count ?? 1) === 1
  return isSeat && FACING.test(said) && !ANCHORS_NAMED.test(said) && objectCalled(noun, site) !== undefined
}
const isFacing = ({ text }: Token) => /^(?:en|face|facing|opposite|across|from)$/.test(text)
const FACING = /\b(?:en face|face a|facing|opposite|across from)\b/
const ANCHORS_NAMED = /\b(?:garden|jardin|street|rue|view|vue)\b/

/** Where the like of it stands on this side of the pool, or of the house: "a second terrace on the other side". */
function acrossFrom({ noun, place: { near, to } }: Wish, home: Home, site: Site): Place {
  // A garage settles it by its door: with the door left of the middle of the house, the other side
  // is the right.
  const door = home.garage && (near === 'garage' || to === 'garage') ? home.garage.point : null
  if (door) return { isOpposite: true, side: isLeftOf(home, door) ? 'right' : 'left' }
  const alike = noun && objectCalled(noun, site)?.plan
  const surface = surfaceNear(near, site)?.rect
  // The surface stands in for the house, so that `sideOf` tells on which side of the pool the like
  // of it lies.
  const of = surface ? { ...site, home: { ...home, rect: surface } } : site
  const side = alike ? sideOf(alike, of) : null
  // A bench left of the pool gives the right. With no such bench, it is the side of the pool away
  // from the house: "back" for a pool behind it.
  const far = surface && (side ? OPPOSITE[side] : sideOf(surface, site))
  if (far) return { near: near!, side: far }
  return { isOpposite: true, side: side ? OPPOSITE[side] : 'front' }
}

const isLeftOf = ({ rect, front }: Home, door: Point) =>
  reachTowards(sidesOf(front).left, door) > reachTowards(sidesOf(front).left, middle(rect))

/** "In front of the terrace" is where one looks from it, away from the house. */
function beforeTerrace({ place: { near, side } }: Wish, site: Site): StraightSide | null {
  // For a terrace behind the house, "front" thus becomes "back".
  const terrace = near === 'terrace' && side === 'front' ? surfaceNear(near, site) : null
  return terrace && sideOf(terrace.rect, site)
}

/** "By the pool, on the house side". */
function towardsHouse({ place: { near, side, on }, where }: Wish, site: Site): StraightSide | null {
  const house = where.find(({ place }) => place.near === 'house')
  const surface = surfaceNear(near, site)
  const from = house && surface && !side && !on ? sideOf(surface.rect, site) : null
  if (!from) return null
  // Changes the phrase of the wish passed in, not a copy. For a pool behind the house, `from` is
  // "back" and both the phrase and the wish get "front", the side of the pool that looks at the
  // house.
  house!.place = { side: OPPOSITE[from] }
  return OPPOSITE[from]
}
