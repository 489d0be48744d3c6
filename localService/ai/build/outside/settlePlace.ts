/** Where a wish is to stand, as far as the application can keep to it. What it can't is left for the answer to name. */
import { mark } from '../../language/details'
import type { Landmark, Place } from '../../language/places'
import { textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { capitalized, nameOf } from '../../names'
import type { Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { MISSING } from '../../words/objects'
import type { Action } from '../actions'
import { sidesBut } from '../edges/stretch'
import { sideOf } from '../sides'
import { objectCalled, rectNear } from './landmarks'

/** Anchors that may be missing; the application would take the house instead. */
const MAY_BE_MISSING = ['pool', 'terrace', 'garage', 'path'] as const

/** What the application calls otherwise than answers do. */
const CALLED: { readonly [N in Noun]?: string } = {
  table: 'Table de jardin',
  graminee: 'Graminées',
  flowers: 'Massif',
  shrubs: 'Massif',
}

/** A whole garden has a path to the door. */
const BRINGS: Readonly<Record<string, Noun>> = { patio: 'terrace', garden: 'path' }

/** Without the parts of its place that nothing answers to. `made`: what the same request builds. */
export function settlePlace(wish: Wish, site: Site, made: readonly Wish[]): Wish {
  const isMade = (noun: Noun) =>
    !isIn(MISSING, noun) &&
    made.some((other) => other !== wish && (BRINGS[other.noun ?? ''] ?? other.noun) === noun)
  const isThere = (anchor: string | undefined) => {
    const missing = MAY_BE_MISSING.find((known) => known === anchor)
    if (!missing || !site.home || isMade(missing)) return true
    if (missing === 'garage') return site.home.garage !== null
    if (missing === 'path') return rectNear('path', site) !== null
    return (missing === 'pool' ? site.pools : site.terraces).length > 0
  }
  const { thing: named, near: said, to, ...rest } = besideOne(offIt(wish.place))
  const near = MAY_BE_MISSING.find((anchor) => anchor === named) ?? said
  const isLine = (named === 'hedge' || named === 'fence') && site.objects.some(({ noun }) => noun === named)
  const thing = near === named || isLine ? undefined : named
  const coming =
    thing && isMade(thing) ? (CALLED[thing] ?? capitalized(nameOf(NOUNS[thing], 'fr'))) : undefined
  const standing = thing && objectCalled(thing, site, wish.place.which)?.ref
  const ref = wish.place.which === 'newest' ? (coming ?? standing) : (standing ?? coming) // "a bench, and lavender next to it"
  const { distance, inLine, flanking, isUnder, ...others } = rest
  const isRoofed = isUnder && (thing === 'pergola' || thing === 'carport')
  const isAnchored =
    named === 'gate' || (ref ?? others.along ?? others.side) !== undefined || (near && isThere(near))
  const isOfHouse = wish.where.some(({ tokens }) =>
    tokens.some(({ text }) => /^(?:maison|house)$/.test(text)),
  )
  const isOfPlot =
    !isOfHouse && !site.home && !site.isHouseNew && others.side && others.side !== 'around' && !(ref ?? near)
  const place: Place = {
    ...((isOfPlot || (isLine && !near)) && { along: 'boundary' }), // of an empty plot, "on the left" is at its edge
    ...(!others.side && (besideLine(wish, site) ?? sideOfFence(wish, site))),
    ...others,
    ...(named === 'gate' &&
      !ref && { along: 'boundary' as const, side: 'front' as const, isAtGate: true as const }), // where the street is
    ...(others.isRest && { except: sidesWithLine(site) }),
    ...(inLine && isAnchored && { inLine, ...(flanking && { flanking }) }),
    ...(distance !== undefined && (ref || near || others.side) && { distance }),
    ...(thing && ref && { thing, ref, ...(isUnder && { isUnder }), ...(isRoofed && { on: true }) }),
    ...(near &&
      isThere(near) && {
        near,
        ...((near === 'terrace' || near === 'pool' || near === 'path') && isMade(near) && { isNew: true }),
      }),
    ...(near === 'terrace' && !isThere(near) && !others.side && { side: 'back' as const }), // where one would be
    ...(to && isThere(to) && { to }),
  }
  if (ref && place.side && !place.corner && isOfHouseAlone(wish)) delete place.side
  const isForShade = isIn(PLANTS, wish.noun) && wish.tokens.some(({ text }) => /^(?:ombre|shade)$/.test(text))
  if (isForShade) delete place.on // "trees that give shade on the terrace" stand beside it
  return { ...wish, place }
}

/** "At least 3 m from the house": that alone is no place by it. */
function offIt(place: Place): Place {
  const { isLeast, near, thing, distance, ...others } = place
  const landmark: Landmark | null = near ? { near } : thing ? { thing } : null
  return isLeast && landmark && distance ? { ...others, apart: [landmark], apartBy: distance } : place
}

/** "Between the shed and the hedge": beside the shed, since the hedge runs all along. */
function besideOne(place: Place): Place {
  const { between, ...others } = place
  const isLine = ({ thing }: Landmark) => thing === 'hedge' || thing === 'fence'
  const one = between?.some(isLine) && between.find((landmark) => !isLine(landmark))
  return one ? { ...others, ...one } : place
}

/** "At the back, near the bench": the bench says more than the side, which is not that of the bench. */
const isOfHouseAlone = ({ where }: Wish) =>
  where.some(({ place }) => place.thing) &&
  where.some(({ place }) => place.side && !(place.thing ?? place.near ?? place.isIt))

/** "A wire fence along the hedge": on the sides where that runs. */
function besideLine({ noun, place }: Wish, { objects }: Site): Pick<Place, 'except'> | null {
  const isLine = noun === 'fence' || noun === 'hedge'
  const sides = objects.flatMap((one) => (one.noun === place.thing && one.sides) || [])
  return isLine && place.thing !== noun && sides.length > 0 ? { except: sidesBut(sides) } : null
}

/** "Along the fence", where none runs all round. */
function sideOfFence({ place, where }: Wish, site: Site): Pick<Place, 'side'> {
  const isOfPlot = place.along === 'boundary' || place.thing === 'fence' || place.thing === 'hedge'
  const words = textOf(where.flatMap(({ tokens }) => tokens))
  const noun = /\b(?:fence|cloture|palissade)\b/.test(words)
    ? 'fence'
    : /\b(?:hedge|haie)s?\b/.test(words) && 'hedge'
  const lines = site.objects.filter((one) => one.noun === noun)
  const sides = [...sidesWithLine({ ...site, objects: lines }), ...lines.flatMap((one) => one.sides ?? [])]
  const side = (['back', 'left', 'right', 'front'] as const).find((one) => sides.includes(one)) // of several the roomiest
  return isOfPlot && side && sides.length < 4 ? { side } : {}
}

/** Of the plot: those along which a fence or hedge of their own runs. */
const sidesWithLine = (site: Site) =>
  site.objects.flatMap(({ noun, plan }) => {
    const isLine = plan && (noun === 'fence' || noun === 'hedge')
    const isStraight = isLine && Math.min(plan[2] - plan[0], plan[3] - plan[1]) < WIDEST_LINE
    return (isStraight && sideOf(plan, site)) || []
  })
const WIDEST_LINE = 1.5

const EXACT_FIELDS = ['position', 'positions', 'points', 'center']
const PLACE_FIELDS = ['yard', 'side', 'near', 'along', 'around', 'except', 'to', 'asked', ...EXACT_FIELDS]

/** Where it stands was worked out here. */
const isExact = (action: Action) => EXACT_FIELDS.some((field) => field in action)

export const isPlacedIn = (action: Action) => PLACE_FIELDS.some((field) => field in action)

/** Marks what the action keeps of "at the back, 2 m from the pool". */
export function markPlace({ place, where }: Wish, action: Action) {
  const isKept = ([field, value]: [string, unknown]) => {
    if (field === 'near' && value === 'house' && place.on && (place.atWall || action.spa)) return true // "on the terrace, against the wall"
    if (action.past && (field === 'side' || value === action.pastOf)) return true
    if (field === 'thing' && value === 'gate' && place.isAtGate) return true
    if (action.asked) return !NAMING.has(field) || isNamed(place, field, value) // the application sees to it
    if (field === 'on' && (action.type === 'pool' || place.near === 'garage')) return false // it stands beside it
    if (
      (action.except ?? ((action.row || action.position) && place.except)) &&
      /^(?:side|along|except|inLine|flanking)$/.test(field)
    )
      return true
    if (field === 'side' && action.yard !== undefined) return true // "except in front"
    if (field === 'side' && action.type === 'object' && !isExact(action)) return false // "right of a new terrace"
    if (
      field === 'atWall' ||
      field === 'isOver' ||
      field === 'ofHouse' ||
      field === 'inGarden' ||
      field === 'isFar'
    )
      return true
    if (value === 'around' && place.isRound) return isPlacedIn(action)
    if (field === 'corner') return isExact(action)
    if (field === 'side' && value === place.corner) return isExact(action)
    if (field === 'isOpposite') return isPlacedIn(action)
    if (field === 'isRound' || field === 'isAny' || field === 'beyond') return true
    if (field === 'flanking')
      return action.row === true || action.rotation !== undefined || 'points' in action
    if (field === 'inLine') return isPlacedIn(action)
    if (field === 'to' && value === 'street') return true // where every path to a door comes from
    if (field === 'isIt' || field === 'isUnder' || place.ref) return isPlacedIn(action)
    if (field === 'between' && action.from !== undefined) return true // a path joins them
    if (field === 'distance' || field === 'isMiddle' || field === 'between' || field === 'room')
      return isExact(action)
    if (field === 'isRest' || field === 'isAlike') return isPlacedIn(action)
    return place[field as keyof Place] === value && isPlacedIn(action) // its own keys
  }
  for (const phrase of where) {
    const fields = Object.entries(phrase.place)
    if ((phrase.place.isLeast && place.apart) || fields.every(isKept)) mark(phrase.tokens)
    else leavePlace({ where: [phrase] })
  }
}

/** The fields that name what a place relates to: that may not be there. */
const NAMING = new Set(['thing', 'near', 'to', 'side', 'corner', 'along', 'room', 'distance'])

const isNamed = (place: Place, field: string, value: unknown) =>
  field === 'thing' ? (place.ref ?? place.near ?? place.along) !== undefined : isSaidIn(place, field, value)

/** Sides may have been worked out: "in front of the terrace" is behind the house. */
const isSaidIn = (place: Place, field: string, value: unknown) =>
  place[field as keyof Place] === value || // its own keys
  (field === 'side' && (place.side ?? place.ref ?? place.isRound) !== undefined)

/** Named as a whole: "le long de l'allée". */
export function leavePlace({ where }: Pick<Wish, 'where'>) {
  for (const token of where.flatMap(({ tokens }) => tokens)) token.isLeft = true
}
