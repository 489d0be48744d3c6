/** Ready-made objects: sheds, benches, tables, cars. Those that are told no place go where people usually put them. */
import {
  areaIn,
  countWithin,
  lengthIn,
  productIn,
  saidLengthIn,
  sidesWithin,
  sizeIn,
  within,
} from '../../../language/details'
import { isPlaced, type Place } from '../../../language/places'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import type { Point } from '../../../scene/fields'
import type { Site } from '../../../scene/site'
import type { OBJECTS } from '../../../words/objects'
import { carsIn } from '../../newHouse/brief/cars'
import { sizedAs } from '../../sizeWords'
import { outlookOf } from '../landmarks'
import { OBJECT_SIZES } from '../planSizes'
import { type Spot, takeObjectSpot } from '../spots/objectSpot'
import { isArch } from '../standIns'
import { countOnSides, usualCount } from './howMany'
import { type Maker, optional, paintIn } from './maker'
import { chairsOf, isLowTable, LOW_TABLE, SEAT, widthFor } from './tables'

type Kind = keyof typeof OBJECTS

const MOST_OBJECTS = 10

const BESIDE = ['left', 'right'] as const

interface Trait {
  heights?: readonly [number, number] // people stand under it
  isDriven?: true // its length is its depth
  isCover?: true // it may stand over another thing
  places?: (site: Site) => Place[] // where people put it who say no place
}

const TRAITS: { readonly [K in Kind]?: Trait } = {
  pergola: { heights: [2.1, 4], isCover: true },
  parasol: { isCover: true },
  carport: { heights: [2.1, 4], isDriven: true, places: reachedByCar },
  car: { isDriven: true, places: ({ home }) => (home?.garage ? [{ near: 'garage', side: 'front' }] : []) },
  shed: { heights: [1.8, 4], places: ({ home }) => (home ? [] : [{ side: 'back', corner: 'left' }]) }, // a house may follow
  lounger: { places: ({ pools }) => (pools.length > 0 ? [{ near: 'pool' }] : []) },
  table: { places: ({ terraces }) => (terraces.length > 0 ? [{ near: 'terrace', on: true }] : []) },
}

/** Beside the garage or the house, else between it and the street. */
function reachedByCar({ home }: Site): Place[] {
  const atWall = BESIDE.map((side): Place => ({ side, distance: 1 }))
  const corners = BESIDE.map((corner): Place => ({ side: 'front', corner, isFar: true }))
  const byGarage: Place[] = home?.garage ? [{ near: 'garage' }] : []
  return [...byGarage, ...atWall, ...corners, ...BESIDE.map((side) => ({ side }))]
}

export const object =
  (kind: Kind): Maker =>
  (wish, site) => {
    const count = countOnSides(
      countWithin(wish, MOST_OBJECTS) ?? undefined,
      usualCount(wish),
      wish.place,
      site,
    )
    const chairs = chairsOf(wish, site.objects)
    const size = sizeFor(kind, wish, chairs)
    const [width, depth] = OBJECT_SIZES[kind]
    const round = chairs ? 2 * SEAT : 0
    const plan: Point = [size.width ?? width, (size.depth ?? depth) + round]
    const position = spotFor(kind, plan, count, wish.place, site)
    if (!position) delete site.latest // the application chooses its place
    return {
      type: 'object',
      kind,
      ...(count > 1 && { count }),
      ...(position ? { position } : besideNew(wish.place)),
      ...optional({
        ...size,
        material: wish.mentions.some((noun) => noun !== 'car') ? undefined : paintIn(wish),
        chairs,
      }),
    }
  }

type Size = Partial<Record<'width' | 'depth' | 'height', number | undefined>>

function sizeFor(kind: Kind, wish: Wish, chairs: number | undefined): Size {
  const { heights = [0.3, 3], isDriven } = TRAITS[kind] ?? {}
  const [usualWidth, usualDepth] = OBJECT_SIZES[kind]
  const isBetween = kind === 'table' && wish.place.isAmidst && chairs === undefined
  const own = isBetween
    ? { ...LOW_TABLE, plan: [0.4, 0.4] }
    : isLowTable(wish)
      ? LOW_TABLE
      : isArch(wish)
        ? ARCH
        : null
  const [wide, deep] = sidesFor(wish, isDriven) ?? planOf(areaIn(wish), OBJECT_SIZES[kind]) ?? own?.plan ?? []
  const long = deep ? undefined : within(saidLengthIn(wish, 'length'), 0.3, 20)
  const size: Size = {
    width:
      wide ??
      (isDriven ? undefined : long) ??
      within(lengthIn(wish, 'width'), 0.3, 20) ??
      (kind === 'carport' && isForTwo(wish) ? DOUBLE_CARPORT : widthFor(chairs)),
    depth: deep ?? (isDriven ? long : undefined),
    height: own?.height ?? within(saidLengthIn(wish, 'height'), ...heights),
  }
  if (isBetween) sizedAs(wish, usualWidth) // "a small table between them"
  if (size.width === undefined && kind !== 'car') {
    size.width = sizedAs(wish, usualWidth)
    size.depth ??= size.width && Math.round((size.width / usualWidth) * usualDepth * 10) / 10
  }
  return size
}

/** "5 m long and 3 m wide" of what is driven into says its depth first. */
function sidesFor(wish: Wish, isDriven = false) {
  const said = sizeIn(wish)
  const isTurned = said && isDriven && !productIn(wish)
  return sidesWithin(isTurned ? { ...said, sides: [said.sides[1], said.sides[0]] } : said, 0.3, 20)
}

/** As much larger or smaller than usual as "6 m²" asks for. */
function planOf(said: Token | undefined, [width, depth]: Point) {
  const area = within(said, 0.5, 100)
  const scale = area && Math.sqrt(area / (width * depth))
  return scale ? [width, depth].map((side) => Math.round(side * scale * 100) / 100) : undefined
}

const ARCH = { plan: [1.6, 1], height: undefined } as const

/** Of "2 carports" each is for one. */
const isForTwo = (wish: Wish) =>
  carsIn({ ...wish, tokens: wish.tokens.filter((token) => token !== wish.counted) }) === 2

const DOUBLE_CARPORT = 5.6

/** Null where the application finds the place: beneath a crown or a roof, and for a barbecue by the terrace. */
function spotFor(kind: Kind, plan: Point, count: number, place: Place, site: Site): Spot | null {
  const isByTerrace =
    kind === 'bbq' &&
    !outlookOf(place, site) &&
    (place.distance ?? place.corner ?? place.side ?? place.atCorner ?? place.between) === undefined
  if (isByTerrace || (place.ref !== undefined && place.isUnder)) return null
  const { isOver, ...beside } = place
  const isOverIt = TRAITS[kind]?.isCover && (isOver || place.isAmidst)
  const standing: Place = isOverIt ? { ...beside, isOver: true } : beside
  const usual =
    isPlaced(place) || place.isMiddle || outlookOf(place, site) ? [] : (TRAITS[kind]?.places?.(site) ?? [])
  const { except, along, ...rest } = standing
  const atSides = along && except?.length === 2 ? BESIDE.map((side): Place => ({ ...rest, side })) : [] // "at the side of the house"
  for (const one of [...usual, ...atSides, standing]) {
    const spot = takeObjectSpot(plan, count, one, site)
    if (spot) return spot
  }
  return null
}

/** What the same request builds has no place yet: the application finds one beside it. */
function besideNew({ ref, near, on }: Place) {
  const anchor = ref ?? (near === 'terrace' || near === 'pool' || near === 'path' ? near : undefined)
  return anchor ? { near: anchor, ...(on && { on }) } : {}
}
