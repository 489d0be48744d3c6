/** What the user says of a thing's place, as the application checks it in the finished model. */
import type { AskedPlace } from '../../../../shared/askedPlace'
import type { Landmark, Place, PlacePhrase } from '../../language/places'
import { written } from '../../language/tokens'
import { capitalized } from '../../names'
import type { Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import type { Action } from '../actions'
import { objectCalled, objectsNamed, outlookOf } from './landmarks'

/**
 * `what` and `where` are left out because `withAsked` adds the same two to every relation of an
 * answer.
 */
type Relation = Omit<AskedPlace, 'what' | 'where'>

interface Said {
  place: Place // as far as the application can keep to it
  where: readonly PlacePhrase[]
}

/** Beneath them there is room for others. */
const COVERS = { pergola: 1, parasol: 1, carport: 1 }
const SEATS = { bench: 1, chair: 1, lounger: 1 }
const LINES = new Set(['hedge', 'fence'])
/** Lawns are laid by their sides. */
const CHECKED = new Set(['object', 'plant', 'bed', 'pool', 'terrace', 'hedge', 'fence', 'path', 'move'])

/** `noun` is that of the thing, `what` its name in the answer. */
export function withAsked(
  actions: readonly Action[],
  said: Said & { noun: Noun | null },
  what: string,
  site: Site,
): Action[] {
  // The first action alone decides: its type must be in CHECKED, and the relations are worked out
  // from it. The other checked actions then get the same list, so several things made by one wish
  // share one `asked`.
  const [first] = actions
  const relations = first && CHECKED.has(first.type) ? relationsOf(first, said, site) : []
  if (relations.length === 0) return [...actions]
  // Phrases may come in another order than they were said, so their tokens are sorted by position
  // first. The whole of `said.where` is used, even when `saidApart` splits it: both relations then
  // quote the same words.
  const where = written(said.where.flatMap(({ tokens }) => tokens).toSorted((a, b) => a.start - b.start))
  const asked = relations.map((relation) => ({ ...relation, what: capitalized(what), where }))
  return actions.map((action) => (CHECKED.has(action.type) ? { ...action, asked } : action))
}

function relationsOf(action: Action, said: Said & { noun: Noun | null }, site: Site): Relation[] {
  if (action.type === 'path') return joinedBy(action)
  if (said.place.isAmidst && site.latest && action.position) return [] // between those that the same answer makes
  if (action.row && said.place.isNew && said.place.near === 'path') return [] // all along it, round its corners too
  const { on, isRound, ...beside } = said.place
  const isDug = action.type === 'pool' && !action.spa // beside the terrace, whatever is said
  // A missing count means one. For a single object `isRound` is dropped, so one bench "around" the
  // oak is checked as `near` the oak, while three benches keep `around`.
  const isOne = action.type === 'object' && (action.count ?? 1) === 1
  const parts = saidApart(isDug || (isRound && isOne) ? { ...said, place: beside } : said) // no bench stands around a tree
  const { apart = [], apartBy: distance } = said.place
  // A landmark given by `near` is taken as its own ref; a named thing is looked up, and drops out
  // if it isn't found. "No closer than 3 m to the house" ends as `apart` of `house` with distance
  // 3, beside whatever the rest of the place says.
  const away = apart.flatMap(({ near, thing }) => near ?? (thing && objectCalled(thing, site)?.ref) ?? [])
  const relations = [
    ...parts.flatMap(
      (part) => relationOf({ ...part, noun: said.noun, isOne: Number(action.count ?? 1) === 1 }, site) ?? [],
    ),
    ...(away.length > 0 ? [{ relation: 'apart' as const, of: away, ...(distance && { distance }) }] : []),
  ]
  return LINES.has(action.type) ? relations.filter(({ relation }) => OF_LINES.includes(relation)) : relations
}

const OF_LINES: readonly AskedPlace['relation'][] = ['around', 'edge', 'beyond']

/** The front path is the one to the door. */
function joinedBy({ to, from, points }: Action): Relation[] {
  // Destination first, then start. The street is no end to check, so a path from the street to the
  // shed joins `shed` alone.
  const ends = [to, from].filter((end): end is string => typeof end === 'string' && end !== 'street')
  return points || ends.length === 0 || to === 'entrance' || to === 'garden'
    ? []
    : [{ relation: 'joins', of: ends }]
}

/** "Behind the house, near the oak" says two things; "by the pool, on the left" says one. */
function saidApart({ place, where }: Said): Said[] {
  // "Behind the house, near the oak" becomes `near` the oak and `beyond` the back with no `of`.
  // The phrases are divided too, so a word like "against" said of the oak doesn't make the other
  // relation close.
  const ofHouse = where.find((phrase) => phrase.place.side && !phrase.place.thing && !phrase.place.isIt)
  if (!place.ref || !place.side || place.corner || !ofHouse) return [{ place, where }]
  const { side, ofHouse: _, ...beside } = place
  return [
    { place: beside, where: where.filter((phrase) => phrase !== ofHouse) },
    { place: { side }, where: [ofHouse] },
  ]
}

/** Null for what says no place of its own. */
function relationOf(
  { place, where, noun, isOne }: Said & { noun: Noun | null; isOne: boolean },
  site: Site,
): Relation | null {
  // The first case that fits wins, so the order below is part of the meaning: special places come
  // before those that need an anchor, and `near` is what remains at the end.
  const { side, corner, along, distance, between, near, ref, to } = place
  const straight = side === 'around' ? undefined : side
  const isSaid = (words: RegExp) => where.some(({ tokens }) => tokens.some(({ text }) => words.test(text)))
  const more = {
    ...(distance !== undefined && { distance }),
    ...(isSaid(CLOSE) && { isClose: true as const }),
  }
  if (place.except) return null
  const ends = between && endsOf(between, site)
  // `endsOf` gives a list even when it finds nothing, so a place with `between` stops here. With
  // no end found, the place's own ref stands in for them.
  if (ends) return { relation: 'between', of: ends.length > 0 || !ref ? ends : [ref] } // of those that come
  if (corner && corner !== 'around' && straight && !place.ofHouse)
    return { relation: 'corner', side: straight, corner }
  const outlook = outlookOf(place, site)
  // A bare point is written as a rectangle without size: [4, 2] becomes [4, 2, 4, 2].
  if (place.isAtGate && outlook)
    return place.flanking ? null : { relation: 'near', of: [[...outlook.point, ...outlook.point]] }
  // "Along the house" with a distance skips this case, so that the distance can be told from the
  // house and not from the edge of the plot.
  if ((along && !(near === 'house' && distance)) || near === 'boundary')
    return { relation: 'edge', ...(straight && { side: straight }), ...more }
  if (outlook) return { relation: 'near', of: [[...outlook.point, ...outlook.point]] }
  const anchor = ref ?? near ?? (to === 'garden' || to === 'street' ? undefined : to)
  const beyond = place.beyond && place.beyond !== 'around' ? place.beyond : straight
  // Without an anchor a side is the least that can be checked. Far off on that side, with no
  // distance given, counts as a corner that names the side but not which corner.
  if (anchor === undefined) {
    if (!straight) return null
    if (place.isFar && distance === undefined) return { relation: 'corner', side: straight }
    return { relation: 'beyond', side: straight, ...(corner && corner !== 'around' && { corner }), ...more }
  }
  // "Lavender at the foot of the olive trees" is checked under `olive` and `olive2`, since plants
  // can be spread over several. A bench under the same trees keeps the one anchor, unless "each"
  // was said. With fewer than two objects of that name the anchor stands as well.
  const isOfAll = place.isEach || (place.isAll && (place.isUnder || place.isRound) && isIn(PLANTS, noun))
  const all = isOfAll && place.thing ? objectsNamed(place.thing, site).map((object) => object.ref) : []
  const of = all.length > 1 ? all : [anchor]
  if (place.isHalfway) return { relation: 'halfway', of }
  if (place.part && place.part !== 'around') return { relation: 'half', of, side: place.part }
  if (beyond) return { relation: 'beyond', of, side: beyond, ...more }
  // A single parasol "on the bench" is meant above it. Several covers on a terrace fall through to
  // `on`.
  if (place.isOver || (isIn(COVERS, noun) && place.on && isOne)) return { relation: 'over', of }
  if (place.isUnder) return { relation: 'under', of }
  if (place.on) return { relation: place.isMiddle ? 'middle' : 'on', of }
  if (place.isRound) return { relation: 'around', of }
  if (place.atEnds) return { relation: 'ends', of }
  if (place.flanking) return { relation: 'bothSides', of }
  // More than one anchor gets this far when "each" was said and no case above took it.
  if (of.length > 1) return { relation: 'each', of }
  if (isIn(SEATS, noun) && isSaid(FACING)) return { relation: 'facing', of }
  return { relation: place.inLine ? 'along' : 'near', of, ...more }
}

/**
 * Stems with an open end, so `adosse` also takes `adossee`; FACING below wants the whole word.
 */
const CLOSE = /^(?:contre|against|adosse|accole|colle|attache|attached)/
const FACING = /^(?:face|facing|opposite|overlooking)$/

/** "Between the two olive trees" are two of one name. */
function endsOf([first, second]: readonly [Landmark, Landmark], site: Site): string[] {
  // Looking up one name twice would give the same object for both ends, so a pair takes the first
  // two objects of that name.
  const isPair = first.thing !== undefined && first.thing === second.thing
  return isPair
    ? objectsNamed(first.thing!, site)
        .slice(0, 2)
        .map(({ ref }) => ref)
    : [first, second].flatMap((one) => landmarkRef(one, site))
}

const landmarkRef = ({ near, thing }: Landmark, site: Site): string[] => {
  const ref = near ?? (thing && objectCalled(thing, site)?.ref)
  return ref ? [ref] : []
}
