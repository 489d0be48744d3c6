/** "How much hedge, gravel, how many laurels do I need?": what would be built is measured. */
import { formatNumber, type Language } from '../../../shared/language'
import type { Action } from '../build/actions'
import { PLOT_SIDES } from '../build/edges/stretch'
import { rectNear } from '../build/outside/landmarks'
import { sidesOf } from '../build/sides'
import { findNouns } from '../language/nouns'
import { readRequest } from '../language/vocabulary'
import { metres } from '../names'
import { boundsOf, distance, extentOf, lookingTo } from '../scene/plan'
import { frontOf, type Site } from '../scene/site'
import { fillIn } from '../texts'
import { isIn } from '../words/nouns'
import { AMOUNTS, AS_WISHES, GOING_AHEAD, THAT } from '../words/planning'
import { NEEDED } from './texts'

/** The thing with its place, as somebody would wish for it; empty for other questions. */
export function wishNeeded(prompt: string, language: Language): string {
  const isMeant = AMOUNTS.asked.test(prompt) && AMOUNTS.needed.test(prompt) && !AMOUNTS.ofOthers.test(prompt)
  const asked = isMeant ? prompt : ''
  return AS_WISHES[language].reduce((said, [asking, wish]) => said.replace(asking, wish), asked).trim()
}

/** What is said beside "go ahead", "plantez-la": "wood, 1.5 m". Null for a wish of its own. */
export function saidGoingAhead(prompt: string, language: Language): string | null {
  const [going = ''] = GOING_AHEAD.exec(prompt.trim()) ?? []
  const details = prompt.trim().slice(going.length)
  return THAT.test(going) && findNouns(readRequest(details, language))[0]?.from !== 0 ? details : null
}

const GAP = 0.8 // metres from plant to plant in a hedge

/** Null where it has no length. */
export function sayAmount(action: Action, site: Site, language: Language): string | null {
  const { type, row, count, width = 1.2 } = action
  const length = type === 'plant' && row ? GAP * Number(count) : lengthOf(action, site)
  if (!isIn(NEEDED, type) || !length) return null
  const plants = Math.ceil(length / GAP - 0.01)
  const volume = formatNumber(length * Number(width) * 0.05, 1, language)
  return fillIn(NEEDED[type], language, { length: metres(length, language), plants, volume })
}

function lengthOf({ along, except, points, from, to, around }: Action, site: Site): number {
  const [start, end] = [from, to].map(
    (place) => site.objects.find(({ ref }) => ref === place)?.plan ?? rectNear(place as 'terrace', site),
  )
  if (start && end) return distance(start, end)
  if (points || around || to || site.parcel.length === 0) return 0
  const isOne = PLOT_SIDES.some((side) => side === along)
  const sides = PLOT_SIDES.filter((side) => (isOne ? side === along : !String(except).includes(side)))
  return sides
    .map((side) => lookingTo(sidesOf(frontOf(site))[side]).rect(boundsOf(site.parcel)))
    .reduce((sum, rect) => sum + extentOf(rect)[0], 0)
}
