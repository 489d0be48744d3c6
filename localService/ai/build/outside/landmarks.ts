/** What places are told by: "by the pool", "before the garage", "under the oak". */
import type { Place } from '../../language/places'
import type { Rect } from '../../scene/fields'
import { lookingTo } from '../../scene/plan'
import { type Door, type Outlook, plotOf, type Site, type Surface } from '../../scene/site'
import { isKindOf, type Noun } from '../../words/nouns'

/** A line or a surface round the house is no place beside which something could stand. */
const SPREAD_OUT: readonly (Noun | null)[] = ['hedge', 'fence', 'lawn', 'land', 'garden']

export const objectsNamed = (noun: Noun, { objects }: Site) =>
  objects.filter(
    ({ noun: own, plan }) => plan && !SPREAD_OUT.includes(own) && (own === noun || isKindOf(own, noun)),
  )

export function objectCalled(noun: Noun, site: Site, which?: Place['which']) {
  const called = objectsNamed(noun, site)
  const spokenOf = called.find(({ ref }) => site.selected?.includes(ref))
  if (spokenOf && (!which || which === 'newest')) return spokenOf
  if (which === 'newest') return called.at(-1)
  const bySize = called.toSorted((a, b) => (a.size?.[2] ?? 0) - (b.size?.[2] ?? 0))
  if (which) return which === 'smallest' ? bySize[0] : bySize.at(-1)
  return called.find((one) => one.noun === noun) ?? bySize.at(-1) // "under the tree" is under the tallest
}

/** Of several pools or terraces the newest. */
export const surfaceNear = (near: Place['near'], { pools, terraces }: Site): Surface | null =>
  (near === 'pool' ? pools : near === 'terrace' ? terraces : []).at(-1) ?? null

export const doorNear = (near: Place['near'], { home }: Site): Door | null =>
  (near === 'garage' ? home?.garage : near === 'entrance' ? home?.entrance : null) ?? null

/** "By the kitchen door", "under the windows of the lounge". */
export const outlookOf = ({ room, isAtGate }: Place, site: Site): Outlook | null =>
  (isAtGate
    ? gateOf(site)
    : site.home?.outlooks.find(
        (one) => one.room === room || (room === 'bathroom' && one.room === 'shower'),
      )) ?? null

/** Where the way from the front door leaves the plot, seen from the street. */
function gateOf(site: Site): Outlook | null {
  const [door, plot] = [site.home?.entrance, plotOf(site)]
  if (!door || !plot) return null
  const view = lookingTo(door.outward)
  const point = view.place([view.point(door.point)[0], view.rect(plot)[3]])
  return { point, outward: [0 - door.outward[0], 0 - door.outward[1]], room: '', isWindow: false }
}

/** Null for what is not there. */
export function rectNear(near: Place['near'], site: Site): Rect | null {
  const door = doorNear(near, site)
  if (door) return [...door.point, ...door.point]
  if (near === 'house') return site.home?.rect ?? null
  if (near === 'path') return objectCalled('path', site)?.plan ?? waysIn(site)[0] ?? null
  return surfaceNear(near, site)?.rect ?? null
}

/** Straight from the street to the garage and to the front door, where paths run or are yet to be laid. */
export const waysIn = (site: Site): Rect[] =>
  [wayTo(site.home?.garage, 1.2, site), wayTo(site.home?.entrance, 0.6, site)].flat()

function wayTo(door: Door | null | undefined, half: number, site: Site): Rect[] {
  const plot = plotOf(site)
  if (!door || !plot) return []
  const view = lookingTo(door.outward)
  const [across, wall] = view.point(door.point)
  return [view.placeRect([across - half, wall, across + half, view.rect(plot)[3]])]
}
