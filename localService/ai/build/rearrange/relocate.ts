/** Brings a thing where it is to stand. */
import { formatNumber, type Language } from '../../../../shared/language'
import { Lexicon } from '../../language/lexicon'
import type { Place } from '../../language/places'
import { type Token, textOf } from '../../language/tokens'
import { metres } from '../../names'
import type { Point, Rect } from '../../scene/fields'
import { middle, round, shifted } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { frontOf, type Site } from '../../scene/site'
import { COMPASS } from '../../words/places'
import { type Edit, type EditProblem, move, saysObjects } from '../changes/edits'
import { moveTo } from '../changes/moveTo'
import { turnTo } from '../changes/turnTowards'
import { asObjects, titleOf } from '../find'
import { withAsked } from '../outside/askedPlace'
import { settlePlace } from '../outside/settlePlace'
import { type StraightSide, sideOf, sideTowards } from '../sides'
import { type Anchor, anchorName, anchorOf, streetFrom } from './anchors'
import { isLook, isOnSpot, type Motion } from './motion'
import { footOf, gapTo } from './room'
import { ACROSS, distanceMeant, NEAR, stepAcross, stepAway, stepNear, terraceUnder } from './steps'
import { wishFor } from './wishFor'

/**
 * The step comes first, and a look is added only for a seat, taken from the last phrase that says
 * what it faces. A problem from bringThere is handed on as it is, except that a seat which stands
 * right already is still turned towards its anchor.
 */
export function relocate(
  thing: SceneObject,
  motion: Motion,
  scene: Scene,
  language: Language,
): Edit | EditProblem {
  const edit = bringThere(thing, motion, scene, language)
  const seen = isSeat(thing) ? motion.where.findLast(isLook) : undefined
  // The street is matched by its words, and its rectangle comes from streetFrom instead of the
  // anchor.
  const isStreet = seen?.tokens.some(({ text }) => /^(?:street|road|rue|route)$/.test(text))
  const anchor = seen && anchorOf(seen.place, scene.site)
  const there = isStreet ? streetFrom(thing, scene.site) : anchor?.rect
  if (edit === 'isSoAlready' && anchor)
    return turnTo(thing, anchor.rect, anchorName(anchor, language), language)
  return typeof edit === 'string' || !there ? edit : withLook(edit, thing, there)
}

/**
 * The cases run from the most special to the most general: a bare compass word, a step in a
 * direction, the opposite side, a place that moveTo has to work out, and last a step measured
 * against an anchor. Each returns, so their order decides which reading wins.
 */
function bringThere(
  thing: SceneObject,
  motion: Motion,
  scene: Scene,
  language: Language,
): Edit | EditProblem {
  const { site } = scene
  const { goes, way, length, place, where } = motion
  const objects = asObjects([thing], language)
  // Every step worked out here ends in this helper. Null means that no free place was found, and a
  // step under 5 cm counts as standing there already; neither touches site.taken. The plan noted
  // there is the unrounded one, while the action gets rounded metres and no change in height.
  const goTo = (by: Point | null, there: string): Edit | EditProblem => {
    if (by === null) return 'noRoomThere'
    if (Math.hypot(...by) < LEAST_STEP) return 'isSoAlready'
    site.taken.push(shifted(thing.plan!, by)) // for what comes later in the same request
    const said = `${language === 'fr' ? 'déplacer' : 'move'} ${saysObjects(objects, language)} (${there})`
    return { actions: [{ type: 'move', target: thing.ref, by: [...by.map(round), 0] }], said }
  }
  // A thing that isn't in front of the house is measured from the house, unless the words name the
  // front door.
  const isOtherDoor =
    place.near === 'entrance' &&
    sideOf(thing.plan!, site) !== 'front' &&
    !where.some(({ tokens }) => FRONT_DOOR.test(textOf(tokens)))
  const named = anchorOf(isOtherDoor ? { near: 'house' } : place, site)
  // "To the south" names a side of the garden, whereas "2 m south" has a length and goes on to
  // move below.
  const side = way && 'compass' in way && !length && motion.words.length === 0 && sideNamed(way.compass, site)
  // toSide drops the way, so the second call can't come through here again.
  if (side)
    return side === sideOf(thing.plan!, site)
      ? 'isSoAlready'
      : bringThere(thing, toSide(motion, side), scene, language)
  // With "away" and a named anchor the direction is passed over, and the gap to that anchor
  // counts.
  if (way && !(goes === 'away' && named)) {
    const [words, aside] = 'side' in way ? [[], { side: way.side }] : [way.compass, {}]
    const tokens = [...(length ? [length] : []), ...words, ...motion.words]
    return move(objects, wishFor(thing, { verb: 'move', tokens, place: aside, where }), scene, language)
  }
  const isAcrossIt = place.isOpposite && (place.near ?? place.thing) !== undefined
  const isAcross = place.isOpposite && !place.isFar && !isAcrossIt
  if (goes === 'elsewhere' || isAcross) return goTo(stepAcross(thing, site), ACROSS[language])
  const edge = goes === 'closer' && place.side && !motion.isWrong // "closer to the street"
  const meantBy: Place = edge ? { along: 'boundary', side: place.side! } : { near: 'house' }
  // Without a named anchor, "further" or "closer" is measured from the house or the boundary;
  // "there" gets none and goes to moveTo.
  const anchor = named ?? (goes === 'there' ? null : anchorOf(meantBy, site))
  if (!anchor || isAcrossIt || isOnSpot(motion, thing)) {
    const wish = wishFor(thing, { verb: 'move', tokens: [], place, where })
    return moveTo(objects, wish, scene, language) ?? 'howMuch'
  }
  // Without "away" or a distance any gap will do, hence the range from 0 to Infinity.
  const isApart = goes === 'away' || place.distance !== undefined
  const meant = isApart ? distanceMeant(thing, anchor, motion) : { from: 0, to: Infinity }
  const isTowards = /^(?:towards?|vers)$/.test(where[0]?.tokens[0]?.text ?? '')
  const isCloser =
    (goes === 'closer' && !motion.isWrong) || (isTowards && terraceUnder(thing, site) !== undefined)
  const by = isApart ? stepAway(thing, anchor, meant, site) : stepNear(thing, anchor, motion, site, isCloser)
  // Measured from the foot after the step, so for a plant from its trunk and not from its crown.
  const gap = by && gapTo(anchor, shifted(footOf(thing), by))
  // Asked for 3 m and landing at 3.2 m, it says 3 m; at 3.5 m it says 3.5.
  const said = isApart && gap !== null && gap > meant.from && gap < meant.from + 0.3 ? meant.from : gap // steps are not that fine
  // Asked for 5 m and getting 4.2 m, the answer adds that there is no more room.
  const isLess = isCloser && !length ? said! > NEAR : said! < meant.from - 0.05
  const name = anchorName(anchor, language)
  // "1 m closer" is answered with the length of the step, anything else with the gap that is left.
  // Where by is null the text stays empty, since goTo returns its problem before using it.
  const went = goTo(
    by,
    by && isCloser && length
      ? `${metres(round(Math.hypot(...by)), language)} → ${name}`
      : said === null
        ? ''
        : sayGap(anchor, said, isLess, language),
  )
  return typeof went === 'string' || goes !== 'there' || isApart
    ? went
    : checked(went, thing, motion, scene, language)
}

/**
 * Settles the asked place against the site and passes it along with the actions; what is said
 * stays the same.
 */
function checked(
  edit: Edit,
  thing: SceneObject,
  { place, where }: Motion,
  { site }: Scene,
  language: Language,
) {
  const wish = settlePlace(wishFor(thing, { verb: 'move', tokens: [], place, where }), site, [])
  return { ...edit, actions: withAsked(edit.actions, wish, titleOf(thing, language), site) }
}

const COMPASS_WORDS = new Lexicon(COMPASS)

/** "It should be to the south". */
function sideNamed(words: readonly Token[], site: Site): StraightSide | null {
  const point = COMPASS_WORDS.find(words)
  return point && sideTowards(point.id, frontOf(site), site)
}

/**
 * The old place is replaced as a whole, not merged with the side.
 */
const toSide = ({ way: _, ...motion }: Motion, side: StraightSide): Motion => ({ ...motion, place: { side } })

const LEAST_STEP = 0.05
const FRONT_DOOR = /\b(?:front|entrance|main|entree|principale)\b/ // "the door" of a table behind the house is the one there

/**
 * The French text rounds to 10 cm: 4.23 m becomes 4.2.
 */
function sayGap(anchor: Anchor, gap: number, isLess: boolean, language: Language): string {
  const name = anchorName(anchor, language)
  return language === 'fr'
    ? `${name} : ${metres(Math.round(gap * 10) / 10, language)}${isLess ? ', pas plus de place' : ''}`
    : `${formatNumber(gap, 1, language)} m from the ${name}${isLess ? ', there is no more room' : ''}`
}

const isSeat = ({ noun }: SceneObject) => noun === 'bench' || noun === 'lounger' || noun === 'chair'

/**
 * The rotation follows the move in the list and aims at the middle of the rectangle; the text
 * doesn't mention it.
 */
const withLook = ({ actions, said }: Edit, { ref }: SceneObject, rect: Rect): Edit => ({
  actions: [...actions, { type: 'rotate', target: ref, towards: middle(rect) }],
  said,
})
