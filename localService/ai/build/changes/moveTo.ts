/** "Put the bench under the oak", "the shed in the back left corner": what stands there goes to a place that is told, by the rules for new things. */

import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import { isPlaced, type Place } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Point, Rect } from '../../scene/fields'
import { boundsOfAll, distance, middle, overlaps } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { type Door, type Home, plotOf, type Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { MISSING } from '../../words/objects'
import type { Action } from '../actions'
import { describePlace } from '../describe'
import { isCalled, type Objects, titleOf } from '../find'
import { withAsked } from '../outside/askedPlace'
import { settlePlace } from '../outside/settlePlace'
import { saysMereCorner } from '../outside/sharedPlaces'
import { spotAcross } from '../outside/spots/acrossWay'
import { takeObjectSpot } from '../outside/spots/objectSpot'
import { ACROSS, stepAcross, stepOnTerrace, stepOntoLawn, stepToSide } from '../rearrange/steps'
import { type StraightSide, sideOf, sidesOf } from '../sides'
import { type Edit, saysObjects } from './edits'
import { stepsIntoRow } from './moveInRow'
import { A_STEP, goesAway, isStep, roomTowards, stepSaid, wayFromHouse } from './steps'
import { stepToCorner } from './stepToCorner'
import { stepToRoom } from './stepToRoom'

/**
 * Moves things that stand already to a place told in words, and gives back the actions with the
 * sentence for the answer. `moveTo` decides whether they go as a row, one by one or as a group;
 * `moveTogether` then tries the readings of the place in a fixed order, from special ones such as
 * a step away or a corner of the terrace to a general search for a free spot. Null means that the
 * place isn't clear, 'noRoomThere' that it is clear but full. Each settled move is added to the
 * taken ground of the scene, so later ones keep clear of it.
 */
interface Move {
  actions: Action[]
  where: string // as the answer says it
}

/** Null when it is not clear where that is. */
export function moveTo(
  objects: Objects,
  wish: Wish,
  scene: Scene,
  language: Language,
): Edit | 'noRoomThere' | null {
  const { thing, between = [] } = wish.place
  if ([thing, ...between.map((end) => end.thing)].some((noun) => isIn(MISSING, noun ?? null))) return null // "hide the bins"
  const things = scene.objects.filter(({ ref }) => objects.refs.includes(ref))
  const isRowByEdge = isByEdge(wish.place) && goesAway(wish)
  // Several plants may be scattered, whereas a group of other things, or plants moved away from a
  // hedge, keep their arrangement.
  const areApart = things.length > 1 && things.every(isPlant) && !isRowByEdge // each finds a place of its own
  const row = areApart ? stepsIntoRow(things, wish, scene.site) : undefined
  if (row === null) return 'noRoomThere'
  if (row)
    return {
      actions: things.map(({ ref }, i) => ({ type: 'move', target: ref, by: [...row[i]!, 0] })),
      said: `${language === 'fr' ? 'aligner' : 'line up'} ${saysObjects(objects, language)}${wish.place.isAmidst ? '' : describePlace(wish.place, language)}`,
    }
  // The order matters: a plant that has been placed takes up ground before the next one looks for
  // its own.
  const moves = (areApart ? things.map((thing) => [thing]) : [things]).map((ones) =>
    moveTogether(ones, wish, scene, language),
  )
  // Null is a result here and undefined means that none failed. One failure drops the whole wish,
  // so no half of it is carried out.
  const missed = moves.find((move) => move === null || move === 'noRoomThere')
  if (missed !== undefined) return missed as 'noRoomThere' | null // one of these was looked for
  const done = moves as Move[]
  return {
    actions: done.flatMap(({ actions }) => actions),
    said: `${language === 'fr' ? 'déplacer' : 'move'} ${saysObjects(objects, language)}${done[0]!.where}`,
  }
}

const FURTHER = { fr: ' (plus loin)', en: ' (further away)' }

function moveTogether(
  things: readonly SceneObject[],
  wish: Wish,
  scene: Scene,
  language: Language,
): Move | 'noRoomThere' | null {
  const plans = things.flatMap(({ plan }) => (plan ? [plan] : []))
  // The house and the lawn don't move; a garage does, even if it counts as a house.
  if (
    plans.length === 0 ||
    things.some(({ isHouse, noun }) => (isHouse && noun !== 'garage') || noun === 'lawn')
  )
    return null
  const plan = boundsOfAll(plans)
  // Ground taken by the things themselves is recognised by overlap and by being no wider than they
  // are. A wider rectangle beneath them, such as a terrace, stays an obstacle.
  const isOwn = (rect: Rect) =>
    plans.some((own) => overlaps(own, rect) && rect[2] - rect[0] < own[2] - own[0] + 0.1)
  const others = scene.site.objects.filter((object) => !things.includes(object)) // "next to the other bench"
  const { taken, things: standing } = scene.site
  const isOther = (rect: Rect) => !isOwn(rect)
  // A copy without the things that move, or they would stand in their own way. The ground of
  // `scene.site` itself is left as it is until the move is settled.
  const site = {
    ...scene.site,
    objects: others,
    taken: taken.filter(isOther),
    things: standing.filter(isOther),
  }
  // The place of something that has gone is known only from `scene.gone`, so it is tried before
  // the place is settled among what still stands.
  const left = wish.place.isFormer && scene.gone.find((one) => isCalled(one, wish.place.thing!))
  const onto = left?.plan && stepOnto(plan, left.plan, scene.site)
  if (onto)
    return {
      actions: things.map(({ ref }) => ({ type: 'move', target: ref, by: onto.map(round) })),
      where: describePlace(wish.place, language),
    }
  const { place: settled } = settlePlace(wish, site, [])
  const anchor = others.find(({ ref }) => ref === settled.ref)
  // Undefined means that no step away applies and the search goes on; null means that there was no
  // room for one.
  const away = goesAway(wish) ? stepAway(plan, wish, anchorRect(settled, anchor, site), site) : undefined
  if (away === null) return 'noRoomThere'
  const across = spotAcross(plan, wish.place, site)
  const isOtherEnd = wish.place.isOpposite && wish.place.near === 'terrace'
  // A mere corner is one of the terrace if the thing stands on it now.
  const terrace =
    (saysMereCorner(wish) || isOtherEnd) && site.terraces.find(({ rect }) => overlaps(rect, plan))
  if (terrace) {
    const step = stepToCorner(plan, terrace.rect, site, { isOtherEnd })
    const actions = things.map(({ ref }) => ({ type: 'move', target: ref, by: step?.map(round) }))
    return step
      ? { actions, where: language === 'fr' ? ' (coin de la terrasse)' : ' (corner of the terrace)' }
      : 'noRoomThere'
  }
  // The group is treated as one thing with the bounds of them all. Several plants have no such
  // whole and skip the steps that need one.
  const whole = things.length === 1 || !things.every(isPlant) ? { ...things[0]!, plan } : null // they keep together
  const side = whole && !isStep(wish) ? mereSide(wish) : null
  const onTerrace = whole && side && !wish.place.ofHouse ? stepOnTerrace(whole, side, site) : null
  const { near, thing, isOpposite, isFar } = wish.place
  const isAcross = isOpposite && !isFar && (near ?? thing) === undefined && whole !== null
  const isOnLawn = wish.place.inGarden && !isPlaced(wish.place)
  // Going across comes before going onto the lawn, and both before a side of the terrace.
  const step =
    whole && isAcross ? stepAcross(whole, site) : whole && isOnLawn ? stepOntoLawn(whole, site) : onTerrace
  const edge = across
    ? stepOnto(plan, [...across, ...across], site, [plan])
    : away
      ? null
      : step
        ? [...step, 0]
        : stepToEdge(plan, wish, site)
  // Looking for room may have pulled the step back, and one that hardly gets across is no answer.
  if (across && !(edge && gets(edge, plan, across))) return 'noRoomThere'
  // A place is needed only where no step has been found yet, and it later tells whether the
  // application may be asked to look for a spot.
  const place = away || edge ? null : onItsSide(clearPlace(wish, settled, plan, scene.site), things, site)
  if (!away && !edge && !place) return null
  const former = settled.isFormer && anchor?.plan ? stepOnto(plan, anchor.plan, scene.site) : undefined
  const aside = whole && place && side ? stepToSide(whole, side, site) : null
  // The first reading that gave a step wins. Beside a plant the search sees its trunk instead of
  // its crown; otherwise it sees the garage as a thing of its own.
  const by =
    away ??
    edge ??
    former ??
    (aside ? [...aside, 0] : null) ??
    stepTo(things, plan, place!, anchor && isPlant(anchor) ? underCrown(site, anchor) : withGarage(site))
  if (!by) {
    const { isMiddle, ...around } = wish.place
    // This calls itself once at most, since `isMiddle` is no longer in the place that is passed
    // on.
    if (isMiddle && around.side) return moveTogether(things, { ...wish, place: around }, scene, language) // beside what stands in the middle
    const said = { ...wish, place: settled }
    // With no free spot found here, a pool may be laid anew on that side, and other things may be
    // left to the application.
    return poolOnSide(things, place, language) ?? leftToFind(things, said, site, language) ?? 'noRoomThere'
  }
  const [x, y] = by as [number, number] // and how far up
  // Goes into the scene's own list and not into the copy above, because the next call builds its
  // copy from there.
  scene.site.taken.push([plan[0] + x, plan[1] + y, plan[2] + x, plan[3] + y])
  const actions = things.map(({ ref }) => ({ type: 'move', target: ref, by: by.map(round) }))
  return {
    actions:
      place && !former && things.every(({ noun }) => noun === things[0]!.noun) // whatever left it stands elsewhere now, and a group stays as it is
        ? withAsked(actions, { ...wish, place: settled }, titleOf(things[0]!, language), scene.site)
        : actions,
    where: away
      ? FURTHER[language]
      : isAcross
        ? ` (${ACROSS[language]})`
        : former
          ? ` (${INSTEAD_OF[language]}${titleOf(anchor!, language).toLowerCase()})`
          : describePlace(place ?? wish.place, language),
  }
}

const INSTEAD_OF = { fr: 'à l’ancienne place : ', en: 'former place: ' }

/** Most of the way, and not aside where it stood before. */
function gets([x, y]: readonly number[], plan: Rect, there: Point): boolean {
  // Compares the step with the way wanted by their scalar product. For a point 6 m off, a step of
  // 2 m gives 12 and fails against 18, while one of 4 m gives 24 and passes.
  const [dx, dy] = [there[0] - middle(plan)[0], there[1] - middle(plan)[1]]
  return x! * dx + y! * dy > (dx * dx + dy * dy) / 2
}

/** Here all is a rectangle: the application sees more room, or says that there is none. */
function leftToFind(things: readonly SceneObject[], wish: Wish, site: Site, language: Language): Move | null {
  // These moves have no `by`; they count only if `withAsked` could attach a place to each of them.
  const moves = things.map(({ ref }) => ({ type: 'move', target: ref }))
  const actions = withAsked(moves, wish, titleOf(things[0]!, language), site)
  const isAsked = !wish.place.on && actions.every(({ asked }) => asked !== undefined)
  return isAsked ? { actions, where: describePlace(wish.place, language) } : null
}

/** The application may turn it, and lay a narrower deck. */
function poolOnSide(
  [pool, ...others]: readonly SceneObject[],
  place: Place | null,
  language: Language,
): Move | null {
  // Holds for a single pool beside the house; a corner, another thing or "around" gives null.
  const { side, near, ref, corner } = place ?? {}
  const isBesideHouse = (near ?? 'house') === 'house' && !ref && !corner
  if (pool?.noun !== 'pool' || others.length > 0 || !isBesideHouse || !side || side === 'around') return null
  return { actions: [{ type: 'resize', target: pool.ref, side }], where: describePlace(place!, language) }
}

const isByEdge = ({ thing, along, near }: Place) =>
  thing === 'hedge' || thing === 'fence' || (along === 'boundary' && !near)

/** "Closer to the hedge", "too close to it": by the nearest side of the plot. Null where something else is meant. */
function stepToEdge(plan: Rect, wish: Wish, site: Site): number[] | null {
  const { distance: gap } = wish.place
  const isAway = goesAway(wish)
  // A told distance, or a step away, is measured from the enclosed ground if there is any, and
  // otherwise from the plot.
  const plot = (isAway || gap !== undefined ? site.enclosed : null) ?? plotOf(site)
  if (!plot || !isByEdge(wish.place)) return null
  // How much is left on each of the four sides; the smallest decides which edge is meant.
  const [nearest] = [
    { towards: [-1, 0], left: plan[0] - plot[0] },
    { towards: [1, 0], left: plot[2] - plan[2] },
    { towards: [0, -1], left: plan[1] - plot[1] },
    { towards: [0, 1], left: plot[3] - plan[3] },
  ].toSorted((a, b) => a.left - b.left)
  const { towards, left } = nearest!
  const { said, step } = stepSaid(wish, Math.max(left, 0))
  if (isAway && said) mark([said])
  // With 6 m left it goes 5 m, to stop 1 m from the edge; with "2 m from the hedge" it goes 4. If
  // it stands closer than that the length is negative, and it moves inwards.
  const length = isAway ? -(step ?? A_STEP) : left - (gap ?? FROM_EDGE)
  const [x, y] = towards.map((part) => part * length) as [number, number] // both
  const aside = stepToRoom([plan[0] + x, plan[1] + y, plan[2] + x, plan[3] + y], [plan], site)
  // What `stepToRoom` returns is added to the step; null from it means that there is no step at
  // all.
  return aside && [x + aside[0], y + aside[1], 0]
}
const FROM_EDGE = 1

/** "Where the shed was": the shed goes elsewhere in the same request, or has gone. */
function stepOnto(plan: Rect, there: Rect, site: Site, left = [plan, there]): number[] | null {
  // From middle to middle, so the two may differ in size.
  const [x, y] = [0, 1].map((k) => (there[k]! + there[k + 2]! - plan[k]! - plan[k + 2]!) / 2) as [
    number,
    number,
  ] // both
  const aside = stepToRoom([plan[0] + x, plan[1] + y, plan[2] + x, plan[3] + y], left, site)
  return aside && [x + aside[0], y + aside[1], 0]
}

/** From where these things stand to the first free spot there. */
function stepTo(things: readonly SceneObject[], plan: Rect, place: Place, site: Site): number[] | null {
  // Halves the footprint of plants, so a crown of 4 m looks for a spot of 2 m.
  const share = things.every(isPlant) ? 0.5 : 1 // crowns may touch
  const spot = takeObjectSpot([share * (plan[2] - plan[0]), share * (plan[3] - plan[1])], 1, place, site)
  if (!spot) return null
  // The lowest underside of the group. It is raised only when placed on something: from a foot at
  // 0 to a spot at 0.3 it goes up by 0.3.
  const foot = Math.min(...things.map(({ top, size }) => top - (size?.[2] ?? 0)))
  const up = place.on && spot[2] !== undefined ? spot[2] - foot : 0
  return [spot[0]! - (plan[0] + plan[2]) / 2, spot[1]! - (plan[1] + plan[3]) / 2, up]
}

const isPlant = ({ noun }: SceneObject) => isIn(PLANTS, noun)
const round = (length: number) => Math.round(length * 100) / 100

/** Null for a mere direction: "further left", "2 m to the back". */
function clearPlace(wish: Wish, settled: Place, plan: Rect, site: Site): Place | null {
  const isTowardsThing = (settled.near ?? settled.to ?? settled.ref) !== undefined
  // A step needs a thing to go towards or a corner, or else it is a direction and no place.
  if (wayFromHouse(wish) || (isStep(wish) && !isTowardsThing && !settled.corner)) return null
  if (wish.place.isOpposite && wish.place.isFar) return otherCorner(plan, site)
  const place = besideHouse(destinationOf(settled), plan, site)
  // Anything that pins the place down is enough; what follows deals with a bare side.
  if (
    (place.ref ?? place.corner ?? place.near) !== undefined ||
    place.isMiddle ||
    place.ofHouse ||
    place.between
  )
    return place
  const isTowards = wish.where.some(({ tokens: [first] }) => /^(?:vers|towards?)$/.test(first?.text ?? ''))
  // Told to go right when it is on the right already, it is to go further, so the side is no
  // destination. For the front and the back this doesn't apply.
  const isThere = sideOf(plan, site) === place.side // it goes on that way
  const isSideways = place.side === 'left' || place.side === 'right'
  const isSide = place.side !== undefined && !((isTowards || isThere) && isSideways)
  // "2 m to the right" is a measured step and thus no place either.
  const saysHowFar = wish.tokens.some(({ unit, by }) => unit === 'm' && by === undefined)
  return isSide && !saysHowFar ? place : null
}

/** "On the right", "right at the back": of the garden, or of its terrace, and not beside the house. */
function mereSide({ place, where }: Wish): StraightSide | null {
  // Anything else in the place rules a mere side out. Keys are counted, so one that is present but
  // undefined counts as well.
  const { side, isFar, ofHouse: _, inGarden: __, ...more } = place
  const isOfHouse = where.some(({ tokens }) => tokens.some(({ text }) => /^(?:house|maison)$/.test(text)))
  const isAtEnd = isFar || where.some(({ tokens }) => tokens.some(({ text }) => text === 'back')) // and no mere "behind"
  const isSide = side === 'left' || side === 'right' || (side === 'back' && isAtEnd)
  return isSide && !isOfHouse && Object.keys(more).length === 0 ? side : null
}

/** From the back right the one at the back left. */
function otherCorner(plan: Rect, { home }: Site): Place | null {
  if (!home) return null
  const sides = sidesOf(home.front)
  // Twice the offset from the house's middle; halving is needless because only the signs are used.
  const [x, y] = [0, 1].map((k) => plan[k]! + plan[k + 2]! - home.rect[k]! - home.rect[k + 2]!) as [
    number,
    number,
  ] // both
  const isTowards = (side: 'front' | 'left') => x * sides[side][0] + y * sides[side][1] > 0
  // Front or back is kept and left and right are swapped. On the middle line itself it counts as
  // back and right, and so goes to the back left.
  return {
    side: isTowards('front') ? 'front' : 'back',
    corner: isTowards('left') ? 'right' : 'left',
    isFar: true,
  }
}

/** "Behind the shed", "behind the garage"; beside a garage nothing but a car is put before its door. */
function onItsSide(place: Place | null, things: readonly SceneObject[], { home }: Site): Place | null {
  // Being beyond a thing is expressed as a side of it, which the search for a spot can use.
  if (place?.beyond && place.thing) return { ...place, side: place.beyond }
  if (place?.near !== 'garage' || !home?.garage || things.some(({ noun }) => noun === 'car')) return place
  const { near: _, beyond, ...rest } = place
  // Swaps `near` for a ref that stands for the garage. It is found only in a site that went
  // through `withGarage`, so the two have to go together.
  return { ...rest, ref: GARAGE, side: beyond === 'back' ? 'back' : sideOfGarage(home, home.garage) }
}

/**
 * The shared key between the place made by `onItsSide` and the object added by `withGarage`.
 */
const GARAGE = 'garage of the house'

/** Left or right of the house's middle. */
function sideOfGarage({ rect: [x0, y0, x1, y1], front }: Home, { point: [x, y] }: Door) {
  const [leftX, leftY] = sidesOf(front).left
  // Projects the garage door onto the direction of the left side; a door exactly in the middle
  // counts as right.
  return (x - (x0 + x1) / 2) * leftX + (y - (y0 + y1) / 2) * leftY > 0 ? 'left' : 'right'
}

/** The part of the house behind the garage door, as if it were a thing of its own. */
function withGarage(site: Site): Site {
  const { home } = site
  if (!home?.garage) return site
  const { point, outward } = home.garage
  const isAlongX = outward[0] === 0
  const across = isAlongX ? point[0] : point[1]
  const [x0, y0, x1, y1] = home.rect
  // A strip 3.6 m wide around the door, cut off at the walls and as deep as the house. With a
  // house from 0 to 10 and the door at 9 it runs from 7.2 to 10.
  const plan: Rect = isAlongX
    ? [Math.max(x0, across - HALF_GARAGE), y0, Math.min(x1, across + HALF_GARAGE), y1]
    : [x0, Math.max(y0, across - HALF_GARAGE), x1, Math.min(y1, across + HALF_GARAGE)]
  const garage = { ref: GARAGE, name: '', isHouse: true, isOfGarden: false, noun: null, size: null, top: 0 }
  return { ...site, objects: [...site.objects, { ...garage, plan, description: '', rooms: [] }] }
}
const HALF_GARAGE = 1.8

/** "3 m from the house" is on the side where it stands. */
function besideHouse(place: Place, plan: Rect, site: Site): Place {
  // A distance alone gives no direction, so the present side is kept.
  const isAway = place.near === 'house' && !place.side && place.distance !== undefined
  const side = isAway ? sideOf(plan, site) : null
  return side ? { ...place, side } : place
}

/** "To the terrace" is onto it. */
function destinationOf(place: Place): Place {
  // The garden and the street are directions and stay as they are. Other goals become a bare
  // `near`, and the remaining details of the place are dropped.
  const { to } = place
  if (!to || to === 'garden' || to === 'street') return place
  return { near: to, ...(to === 'terrace' && { on: true }) }
}

/** Beside the trunk, where the crown is no obstacle. */
function underCrown(site: Site, tree: SceneObject): Site {
  const [x0, y0, x1, y1] = tree.plan!
  const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2]
  const trunk: Rect = [x - TRUNK, y - TRUNK, x + TRUNK, y + TRUNK]
  // The crown is found among the taken ground by its edges, to within 10 cm, and makes way for the
  // trunk.
  const isCrown = (rect: Rect) => rect.every((edge, i) => Math.abs(edge - tree.plan![i]!) < 0.1)
  return {
    ...site,
    taken: [...site.taken.filter((rect) => !isCrown(rect)), trunk],
    objects: site.objects.map((object) => (object === tree ? { ...tree, plan: trunk } : object)),
  }
}
const TRUNK = 0.4

function anchorRect({ near }: Place, anchor: SceneObject | undefined, site: Site): Rect | undefined {
  // Without an object of its own, a pool or terrace is looked up among the surfaces, where the
  // last one counts.
  const surfaces = near === 'pool' ? site.pools : near === 'terrace' ? site.terraces : []
  return anchor?.plan ?? surfaces.at(-1)?.rect
}

/** "Away from the pool": a step, or as far as told, and not out of the garden. Undefined where there is nothing to leave. */
function stepAway(plan: Rect, wish: Wish, from: Rect | undefined, site: Site): number[] | null | undefined {
  if (!from) return undefined
  const [dx, dy] = [0, 1].map((k) => plan[k]! + plan[k + 2]! - from[k]! - from[k + 2]!) as [number, number] // both
  // Weighs the offset against the size of what it leaves. Beside a pool of 8 by 4 m, doubled
  // offsets of 6 and 4 give 0.75 and 1, so it goes along y.
  const isAlongX = Math.abs(dx) / (from[2] - from[0]) > Math.abs(dy) / (from[3] - from[1])
  // A thing exactly in the middle has no sign, and goes the positive way so that the step isn't
  // zero.
  const [x, y] = isAlongX ? [Math.sign(dx) || 1, 0] : [0, Math.sign(dy) || 1]
  const { said, step } = stepSaid(wish, distance(plan, from))
  const isFree = (length: number) => {
    const [right, back] = [x * length, y * length]
    const there: Rect = [plan[0] + right, plan[1] + back, plan[2] + right, plan[3] + back]
    // What it overlaps already, such as the surface it stands on, doesn't block it.
    return !site.taken.some((rect) => overlaps(rect, there) && !overlaps(rect, plan))
  }
  const most = roomTowards([x, y], plan, site)
  const wanted = Math.min(step ?? A_STEP, most)
  // Only an untold distance may grow. With 2 m wanted and room for 4.5 the lengths tried are 2, 3,
  // 4 and then 1.
  const further = said ? [] : [wanted + 1, wanted + 2, wanted + 3].filter((one) => one <= most)
  const length = [wanted, ...further, wanted / 2].find((one) => one >= SHORTEST_STEP && isFree(one))
  if (!length) return null
  // The distance is marked as dealt with only if it was kept in full.
  if (said && length === step) mark([said])
  return [x * length, y * length, 0]
}
const SHORTEST_STEP = 0.5
