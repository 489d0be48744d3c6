/** What comes instead of something stands where that stood; plants are as many, unless told. */
import { mark } from '../../../language/details'
import { isPlaced } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point } from '../../../scene/fields'
import { covers, extentOf, isWithin, middle, rectAround, round, rounded } from '../../../scene/plan'
import type { SceneObject } from '../../../scene/scene'
import type { Site } from '../../../scene/site'
import { PLANTS } from '../../../words/garden'
import { isIn } from '../../../words/nouns'
import type { Action } from '../../actions'
import { chairsAt } from '../../find'
import { planOf } from '../planSizes'
import { kindOf } from '../sharedPlaces'
import { placeFields, spaOnTerrace } from './exactPlace'
import { isClear, isOnPlot, nearestTo, occupy, SHIFTS } from './freeGround'
import { ROW_GAP } from './objectSpot'
import { gridAround, radiusOf } from './plantRows'

/**
 * Cases run from the most particular to the most general, and the first that fits returns: a line,
 * plants, a thing of the same kind, a spa on its terrace, then a search around each gone thing in
 * turn. If none has room the action comes back as it came.
 */
export function inPlaceOf(gone: readonly SceneObject[], wish: Wish, action: Action, site: Site): Action {
  const lines = gone.filter(({ noun }) => isLine(noun))
  // A new line that is told its own course doesn't take over the old one.
  const runsAnywhere = [action.along, action.except, action.around, action.yard].every(
    (one) => one === undefined,
  )
  if (isLine(action.type) && lines.length > 0 && runsAnywhere)
    return { ...action, instead: lines.map(({ ref }) => ref) } // the application knows where they ran
  // Everything below reads `plan!`, which holds only because things without a plan are dropped
  // here.
  const left = gone.filter(({ noun, plan }) => plan && !isLine(noun) && noun !== 'lawn')
  // A place the request names wins over the old one, unless the place it names is the former one.
  if (left.length === 0 || (isPlaced(wish.place) && !wish.place.isFormer)) return action
  if (wish.place.isFormer) mark(wish.where.flatMap(({ tokens }) => tokens))
  if (action.type === 'plant') return plantsInstead(left, wish, action, site)
  const alike = left.find(({ noun, size }) => size && kindOf(noun) === action.type)
  const chairs = action.kind === 'table' && alike ? chairsAt(alike) : 0 // "swap the table for a round one"
  // The old middle is taken as it is, without a search for room. Top less height gives the level
  // it stood on: 1.15 less 0.75 is 0.4. Chairs come before `...action`, so a number the action
  // already has is kept.
  if (alike && (action.count ?? 1) === 1)
    return {
      ...(chairs > 0 && { chairs }),
      ...action,
      position: [...middle(alike.plan!), alike.top - alike.size![2]].map(round),
    }
  const onTerrace =
    action.spa && left.some(({ plan }) => site.terraces.some(({ rect }) => covers(rect, middle(plan!))))
  // `spaOnTerrace` refuses any place that isn't both `on` and near the terrace, so both are set
  // here. Without room there, the spa goes through the loop below.
  const spa = onTerrace ? spaOnTerrace(action, { place: { near: 'terrace', on: true } }, site) : null
  if (spa) return { ...spa, near: 'terrace' }
  for (const one of left) {
    const isAsLarge = action.kind === 'flowers' && !action.size && !isIn(PLANTS, one.noun) // a meadow where the pool was
    const placed = placeNear(
      isAsLarge ? { ...action, size: extentOf(one.plan!).map((side) => Math.round(10 * side) / 10) } : action,
      one,
      site,
    )
    if (placed) return placed
  }
  return action
}

const isLine = (type: string | null) => type === 'hedge' || type === 'fence'

/** One for each that is gone; where more are told, they stand together there. */
function plantsInstead(
  gone: readonly SceneObject[],
  { count, tokens }: Wish,
  action: Action,
  site: Site,
): Action {
  const all = gone.map(({ plan }) => rounded(middle(plan!)))
  const free = all.filter((at) => isClear(rectAround(at, [1, 1]), site.taken)) // "by an apple and a cherry"
  const places = free.length > 0 ? free : all
  const isOne = tokens.some(({ text }) => /^an?$/.test(text)) // "the olive trees with a birch"
  // The count of the request comes first, then "a" or "an" as one. Three olive trees that are gone
  // give three, fewer if some places are taken; a shed that is gone gives the action's own count,
  // or one.
  const told =
    count ??
    (isOne
      ? 1
      : gone.every(({ noun }) => kindOf(noun) === 'plant')
        ? places.length
        : Number(action.count ?? 1))
  // The first place is traded for a grid around it and the others keep one plant each. Five told
  // for two places: one stays, and four stand two by two around the first.
  const positions =
    told <= places.length
      ? places.slice(0, told)
      : [
          ...places.slice(1),
          ...gridAround(places[0]!, {
            count: told - places.length + 1,
            across: Math.ceil(Math.sqrt(told - places.length + 1)),
            gap: 2 * radiusOf(action),
          }),
        ]
  for (const at of positions) occupy(rectAround(at, [1, 1]), site)
  return { ...action, count: told, positions }
}

/** There, or as near to it as there is room: on the terrace where the old thing stood on one. */
function placeNear(action: Action, { plan }: SceneObject, site: Site): Action | null {
  const size = planOf(action)
  if (!size) return null
  const centre = middle(plan!)
  const terrace = action.type === 'object' && site.terraces.find(({ rect }) => covers(rect, centre))
  const count = Number(action.count ?? 1)
  // Three things of 2 m make a row of 3 * 2 + 2 * 0.5 = 7 m.
  const row: Point = [count * size[0] + (count - 1) * ROW_GAP, size[1]]
  // Tries whole metres up to 5 each way, the old middle first. On a terrace the whole row must fit
  // on it and only `things` are in the way; elsewhere all of `taken` counts, and the plot's
  // limits.
  const spot = nearestTo(centre, SHIFTS).find((at) => {
    const room = rectAround(at, row)
    return terrace
      ? isWithin(room, terrace.rect) && isClear(room, site.things)
      : isClear(room, site.taken) && isOnPlot(room, at, site)
  })
  if (!spot) return null
  occupy(rectAround(spot, row), site)
  // The spot is the middle of the row, but the fields describe its first thing: in a row of 7 m
  // with things of 2 m, that is 2.5 m back along x.
  const first: Point = [spot[0] - (row[0] - size[0]) / 2, spot[1]]
  // Only objects have a terrace here, so other types never get a height. A null top leaves two
  // numbers.
  const height = terrace && terrace.top !== null ? [terrace.top] : []
  const { position, ...fields } = placeFields(action, first, site)
  return { ...action, ...fields, ...(position && { position: [...position, ...height] }) }
}
