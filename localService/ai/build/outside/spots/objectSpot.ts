/**
 * Where a thing goes when the request names a place. Without one the application looks for a free spot in view. On a
 * real terrain it gets two numbers: the application knows how high the ground is.
 */
import type { Place } from '../../../language/places'
import type { Point, Rect } from '../../../scene/fields'
import { distance, extentOf, isSame, middle, overlaps, rectAround, round } from '../../../scene/plan'
import { frontOf, plotOf, type Site, type Surface } from '../../../scene/site'
import { sidesOf } from '../../sides'
import { outlookOf, surfaceNear } from '../landmarks'
import { beside } from './beside'
import { CLEARANCE, isClear, isOnPlot, occupy, roomAround } from './freeGround'
import { placesToTry } from './placesToTry'

export type Spot = readonly [x: number, y: number, z?: number]

/** Between the objects of a row, which runs along x. */
export const ROW_GAP = 0.5

interface Ground {
  centres: readonly Point[] // of the row, the best first
  taken: readonly Rect[]
  top?: number | null // null where the application knows it
}

/**
 * The middle of the first object of the row; null when the place is not known or has no room.
 * What comes later in the same request finds it taken.
 */
export function takeObjectSpot(size: Point, count: number, place: Place, site: Site): Spot | null {
  if (place.isNew) return null
  const row: Point = [count * size[0] + (count - 1) * ROW_GAP, size[1]]
  const ground = site.isRealTerrain ? null : 0
  const spotOf = ([x, y]: Point, top: number | null): Spot => {
    const [first, deep] = [round(x - row[0] / 2 + size[0] / 2), round(y)]
    return top === null ? [first, deep] : [first, deep, top]
  }
  const latest = place.isAmidst ? site.latest : undefined
  const anchor = latest ? { rect: latest.rect, top: null } : anchorOf(place, site)
  if (latest?.gap && row[0] < ROW_GAP) return spotOf(latest.gap, ground)
  if (place.isOver && anchor) return spotOf(latest?.gap ?? middle(anchor.rect), ground)
  const {
    centres,
    taken,
    top = ground,
  } = latest
    ? besideLatest(latest.rect, row, site)
    : place.on && anchor
      ? onSurface(anchor, row, place.ref ? withoutRoof(anchor, site) : site, place)
      : {
          centres: placesToTry(place, anchor?.rect ?? null, row, site),
          taken: place.ref && anchor ? site.taken.filter((rect) => !isOver(rect, anchor.rect)) : site.taken,
        }
  const centre = centres.find((at) => {
    const room = roomAround(at, row)
    return isClear(room, taken) && isOnPlot(room, at, site)
  })
  if (!centre) return null
  const rect = roomAround(centre, row)
  const aside = count > 1 && count % 2 === 1 ? (size[0] + ROW_GAP) / 2 : 0
  site.latest = { rect, gap: [centre[0] + aside, centre[1]] }
  occupy(rect, site)
  return spotOf(centre, top)
}

/** "Two loungers and a table between them": before or behind the row that the same request has just placed. */
function besideLatest(latest: Rect, row: Point, site: Site): Ground {
  const { back, front } = sidesOf(frontOf(site))
  const centres = beside(latest, [back, front], row, { away: [CLEARANCE], isClose: true })
  return { centres, taken: site.taken }
}

/** Of a pergola, with a table beneath it. */
const withoutRoof = ({ rect }: Surface, site: Site): Site => ({
  ...site,
  things: site.things.filter((one) => !isSame(one, rect)),
})

/** Of the free room on a terrace. */
const sharesFor = ({ isMiddle, atCorner }: Place) =>
  isMiddle ? [0.5] : atCorner ? [0.15, 0.85] : [0.2, 0.8, 0.5, 0, 1] // leaves room for what comes next

/** On a terrace, beside what stands there already. */
function onSurface({ rect, top }: Surface, row: Point, site: Site, place: Place): Ground {
  const { things, home } = site
  const [width, depth] = extentOf(rect)
  const room: Point = [width - row[0], depth - row[1]]
  const shares = room[0] < 0 || room[1] < 0 ? [] : sharesFor(place)
  const centres = shares.flatMap((v) =>
    shares.map((u): Point => [rect[0] + row[0] / 2 + u * room[0], rect[1] + row[1] / 2 + v * room[1]]),
  )
  const taken = things.filter((one) => overlaps(one, rect))
  const walls = home ? [home.rect] : []
  const inWay = place.atWall ? walls : [...taken, ...walls]
  const gap = (at: Point) => Math.min(...inWay.map((one) => distance(one, rectAround(at, row))))
  if (place.atWall) centres.sort((a, b) => gap(a) - gap(b))
  else if (place.atCorner) centres.sort((a, b) => gap(b) - gap(a))
  const [x, y] = place.part && place.part !== 'around' ? sidesOf(frontOf(site))[place.part] : [0, 0]
  centres.sort((a, b) => (b[0] - a[0]) * x + (b[1] - a[1]) * y) // "in the right corner"
  return { centres, taken, top }
}

/** What stands beneath a crown may have company there. */
const isOver = ([x0, y0, x1, y1]: Rect, [a0, b0, a1, b1]: Rect) =>
  x0 < a0 - CLEARANCE && y0 < b0 - CLEARANCE && x1 > a1 + CLEARANCE && y1 > b1 + CLEARANCE

function anchorOf(place: Place, site: Site): Surface | null {
  const { near, side, ref } = place
  const gate = place.isAtGate && outlookOf(place, site)
  if (gate) return { rect: [...gate.point, ...gate.point], top: null }
  const plan = ref && site.objects.find((object) => object.ref === ref)?.plan
  if (plan) return { rect: plan, top: null }
  if (near === 'terrace' || near === 'pool') return surfaceNear(near, site)
  if (site.home) return near === 'house' || side ? { rect: site.home.rect, top: null } : null
  const plot = plotOf(site)
  if (!side || !plot) return null
  const centre = middle(plot)
  return { rect: [...centre, ...centre], top: null } // an empty plot has its sides too
}

/** "By the house" alone is behind it, where there is room. */
export function takeSpotFor(size: Point, place: Place, site: Site): Spot | null {
  const isByHouse = place.near === 'house' && place.side === undefined
  const behind = isByHouse ? takeObjectSpot(size, 1, { ...place, side: 'back' }, site) : null
  return behind ?? takeObjectSpot(size, 1, place, site)
}
