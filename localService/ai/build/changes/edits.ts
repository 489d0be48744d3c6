/** Changes to what is already there: removing, moving, turning, painting. */

import { formatNumber, type Language } from '../../../../shared/language'
import { mark, pick, within } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber } from '../../language/nouns'
import type { Place, Side } from '../../language/places'
import { readTokens, type Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { metres, nameOf } from '../../names'
import type { Point, Rect } from '../../scene/fields'
import { boundsOfAll, covers, extentOf, middle, overlaps, stepFrom } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import { COMPASS, TURNING } from '../../words/places'
import type { Action } from '../actions'
import { placeName } from '../describe'
import { listNames, type Objects } from '../find'
import { leavePlace } from '../outside/settlePlace'
import { takeObjectSpot } from '../outside/spots/objectSpot'
import { sidesOf, stepTowards } from '../sides'
import { A_STEP, canGo, isStep, stepFromHouse, wayFromHouse } from './steps'

const COMPASS_WORDS = new Lexicon(COMPASS)
const TURNING_WORDS = new Lexicon(TURNING)

/**
 * An edit is only worked out here: the scene stays as it is, and the caller passes the actions on.
 * An empty list of actions is possible, as where remove gets no refs.
 */
export interface Edit {
  actions: Action[]
  said: string // what the answer says is asked for
}

/**
 * What comes back in place of an Edit when nothing can be done. Callers tell the two apart before
 * they read the actions; moveLine uses null instead, for wishes that are not its own.
 */
export type EditProblem =
  'howMuch' | 'noRoomThere' | 'isSoAlready' | 'howManyDegrees' | 'whichColour' | 'paintHouse'

export const remove = ({ refs, names }: Objects, language: Language): Edit => ({
  actions: refs.map((target) => ({ type: 'delete', target })),
  said: `${language === 'fr' ? 'supprimer' : 'remove'} ${listed(names, language)}`,
})

/**
 * Gives the token, not its value, so that callers can mark it or just ask whether a length was
 * said. Lengths that carry a "by" are passed over.
 */
const saidLength = ({ tokens }: Wish) => tokens.find(({ unit, by }) => unit === 'm' && by === undefined)

/**
 * A compass point goes before a side for the step. Without a compass point, a side needs a house
 * to be measured from, and "around" has no direction, so step may be undefined while side is not.
 */
function directionIn(wish: Wish, site: Scene['site']) {
  const { home } = site
  const compass = pick(wish, COMPASS_WORDS)
  const side = sideOfMove(wish)
  const sideways = home && side && side !== 'around' ? sidesOf(home.front)[side] : undefined
  return { compass, side, step: compass ? stepTowards(compass, site) : sideways }
}

/** "Move it 2 m back", "recule-le de 2 m". */
function sideOfMove({ place, where, noun, tokens, doing }: Wish): Side | undefined {
  // The surest reading comes first: a side found with the place, then the street, then a bare
  // "left" or "right", then a word for forth or back. The later three mark their words, as they
  // are understood here.
  if (place.side) return place.side
  if ((place.to ?? place.near) === 'street') {
    mark(where.flatMap((phrase) => phrase.tokens))
    return 'front'
  }
  // With a noun, only the last word counts, so the "left" of "the left bench" tells which bench
  // and not where it goes.
  const said = noun === null ? tokens : tokens.slice(-1)
  const bare = said.find(({ text }) => /^(?:left|right)$/.test(text)) // "move it left", "the bench further right"
  if (bare) {
    mark([bare])
    return bare.text === 'left' ? 'left' : 'right'
  }
  const word = [...tokens, ...doing].find(({ text }) => FORTH_OR_BACK.test(text))
  if (word) mark([word])
  return word && (/^(?:back|recul)/.test(word.text) ? 'back' : 'front')
}

/**
 * Only the start of the word is tested, so "recule" and "avancer" match too. What does not begin
 * with "back" or "recul" means the front.
 */
const FORTH_OR_BACK = /^(?:back|forward|forwards|recul|avanc)/

/**
 * Two ways lead through here. Nearer to or farther from the house has a step that depends on where
 * the thing stands; a side or compass point has one fixed direction for all. In both, a blocked
 * move is shortened before it is refused.
 */
export function move(
  { refs, names }: Objects,
  wish: Wish,
  { site: around, objects }: Scene,
  language: Language,
): Edit | EditProblem {
  const site = { ...around, objects: around.objects.filter(({ ref }) => !refs.includes(ref)) } // they go together
  const { home } = site
  const isALittle = wish.tokens.some(({ text }) => /^(?:bit|little|peu)$/.test(text))
  const isSideways = wish.place.side === 'left' || wish.place.side === 'right'
  const isTold = [...wish.doing, ...wish.tokens].some(({ text }) => FORTH_OR_BACK.test(text)) // "recule le banc"
  // Stays undefined where neither the amount nor the manner of the move was told; with no length
  // said either, the fixed direction ends in "howMuch".
  const usual = isALittle ? A_LITTLE : isStep(wish) || isSideways || isTold ? A_STEP : undefined
  const wished = within(saidLength(wish), 0, 500) ?? usual
  mark(wish.tokens.filter(({ text }) => /^(?:further|farther)$/.test(text)))
  const { compass, side, step } = directionIn(wish, site)
  // Asked only where there is no step: a side or compass point outweighs "closer" and "away".
  const wayToGo = home && !step ? wayFromHouse(wish) : null
  if (wayToGo) {
    const things = objects.flatMap((one) =>
      one.plan && refs.includes(one.ref) && !isRoundHouse(one, site) ? [{ ...one, plan: one.plan }] : [],
    )
    // Plants each get a step of their own, measured from their own place. As soon as one other
    // thing is among them, all share one step from their common bounds, which keeps their
    // arrangement.
    const areApart = things.every(({ noun }) => isIn(PLANTS, noun))
    const actions = (areApart ? things.map((one) => [one]) : [things]).flatMap((ones) => {
      const by = stepFromHouse(wish, boundsOfAll(ones.map(({ plan }) => plan)), site, wished)
      // Plants are not held up by lack of room. For the rest the whole group must be able to go,
      // or a smaller share is tried. The "by!" holds because share is looked for only when there
      // is a step.
      const isFree = (share: number) =>
        ones.every(
          ({ plan, noun }) => isIn(PLANTS, noun) || canGo(plan, by!, share * Math.hypot(...by!), site),
        )
      const share = by && SHARES.find(isFree)
      // A group that cannot go drops out while the others still move; only when none can is the
      // answer "noRoomThere".
      return share
        ? ones.map(({ ref }) => ({
            type: 'move',
            target: ref,
            by: [...by.map((way) => round(share * way)), 0],
          }))
        : []
    })
    const said = `${language === 'fr' ? 'déplacer' : 'move'} ${listed(names, language)} (${WAYS[wayToGo][language]})`
    return actions.length > 0 ? { actions, said } : 'noRoomThere'
  }
  if (wished === undefined || !step) return 'howMuch'
  const moved = objects.filter((object) => refs.includes(object.ref) && !isRoundHouse(object, site))
  // Houses and things without a plan are not checked for room, and moved already lacks the hedge
  // or fence around the house. The actions below still go to every ref, so these take the same
  // step as the rest.
  const isFree = (length: number) =>
    !moved.some(({ plan, isHouse }) => plan && !isHouse && !canGo(plan, step, length, site))
  const isFreeAside = (aside: number) => {
    const there = besides(aside)
    return !moved.some(({ plan }) => !plan || !canGo(plan, there, Math.hypot(...there), site))
  }
  // The sideways part is given as a share of the step: 0.5 m aside on a step of 2 m is 0.25.
  const besides = (aside: number) => stepFrom([0, 0], toLength(step, wished), 1, aside / wished)
  // Passing by keeps the full length, so it is tried before shortening, but only for a single
  // thing that is not a house: several would each need their own way round.
  const aside =
    isFree(wished) || moved.length !== 1 || moved[0]!.isHouse ? undefined : ASIDE.find(isFreeAside)
  const distance = aside ? wished : SHARES.map((share) => share * wished).find(isFree) // as far as there is room, and the answer says how far
  if (distance === undefined) return 'noRoomThere'
  leavePlace({ where: wish.where.filter(({ place }) => place.distance !== undefined) }) // "…, 2 m from the fence"
  const by = (aside ? besides(aside) : toLength(step, distance)).map(round)
  // One of the two is there, since step came from a compass point or from a side; that is why
  // "side!" holds.
  const way = compass ? nameOf(COMPASS[compass], language).replace('l’', '') : placeName(side!, language)
  const item =
    language === 'fr'
      ? `déplacer ${listed(names, language)} de ${metres(distance, language)} (${way})`
      : `move ${listed(names, language)} ${metres(distance, language)} ${compass ? way : TOWARDS[side!]}`
  // Lack of room is mentioned only against a length that was asked for. Of 2 m, a share of 0.75
  // gives 1.5 m and the remark; a usual step that was cut short just shows its distance.
  const isLess = distance < wished && saidLength(wish) !== undefined
  return {
    actions: refs.map((target) => ({ type: 'move', target, by: [...by, 0] })),
    said: item + (isLess ? NO_MORE_ROOM[language] : ''),
  }
}

export const NO_MORE_ROOM = { fr: ', pas plus de place', en: ', there is no more room' }

/**
 * Only the direction of step matters: [0, 2] at length 3 gives [0, 3]. A step of [0, 0] has no
 * direction and would give NaN.
 */
const toLength = (step: Point, length: number): Point => [
  (step[0] / Math.hypot(...step)) * length,
  (step[1] / Math.hypot(...step)) * length,
]

/** What is in the way is passed by, if that takes no more. */
const ASIDE = [0.5, -0.5, 1, -1, 1.5, -1.5]
/**
 * Largest first, because the first share that is free is taken. A move that cannot get a fifth of
 * its length is given up.
 */
const SHARES = [1, 0.9, 0.8, 0.75, 0.7, 0.6, 0.5, 0.4, 0.3, 0.25, 0.2]

const TOWARDS = { left: 'to the left', right: 'to the right', back: 'back', front: 'forward', around: '' }
const A_LITTLE = 1
const round = (length: number) => Math.round(length * 1000) / 1000
const WAYS = {
  closer: { fr: 'vers la maison', en: 'towards the house' },
  away: { fr: 'plus loin de la maison', en: 'away from the house' },
}

/** "Only at the back": a hedge or a fence stays along those sides. Null for other things. */
export function moveLine(
  { refs, names }: Objects,
  wish: Wish,
  { objects, site }: Scene,
  language: Language,
): Edit | null {
  const things = objects.filter((thing) => refs.includes(thing.ref) && isRoundHouse(thing, site)) // without its pieces between paths
  const { place, where } = wish
  const { side, corner } = place
  const height = wish.verb === 'move' && wish.doing.length === 0 ? saidLength(wish) : undefined // "1.5 m and only at the back"
  // A length that is not the height, or a word for a step, means that the line itself is to be
  // shifted: that is left to move.
  const isByStep = (saidLength(wish) !== undefined && !height) || isStep(wish)
  if (things.length === 0) return null
  const isAtSides = place.along === 'boundary' && place.except !== undefined // "only at the sides"
  if (!(isAtSides || (side && side !== 'around')) || isByStep) return null
  // Marked only once it is sure that the wish is answered here; before that, null leaves the words
  // for another reading.
  mark([...where.flatMap(({ tokens }) => tokens), ...(height ? [height] : [])])
  // The sides to leave out. "Only at the back" gives front, left and right; with a corner at the
  // left as well, just front and right.
  const except = isAtSides ? place.except : SIDES.filter((other) => other !== side && other !== corner)
  const only = language === 'fr' ? 'ne garder que' : 'keep only'
  return {
    actions: things.flatMap(({ ref: target }) => [
      ...(height ? [{ type: 'resize', target, height: height.value }] : []),
      { type: 'resize', target, except },
    ]),
    said: `${only} ${listed(names, language)} (${side ? placeName(side, language) : SIDEWAYS[language]}${height ? `, ${metres(height.value!, language)}` : ''})`,
  }
}

const SIDEWAYS = { fr: 'sur les côtés', en: 'at the sides' }

/**
 * The house must lie strictly within the plan on all four sides, so a hedge along one side of the
 * garden does not count.
 */
export const isRoundHouse = ({ noun, plan }: SceneObject, { home }: Scene['site']) =>
  (noun === 'hedge' || noun === 'fence') && plan !== null && home !== null && isInside(home.rect, plan)

const isInside = ([x0, y0, x1, y1]: Rect, [X0, Y0, X1, Y1]: Rect) => X0 < x0 && Y0 < y0 && X1 > x1 && Y1 > y1

const SIDES = ['front', 'back', 'left', 'right'] as const

/** Beside the first one: a house leaves a metre, other things stand where there is room. */
export function copy(
  { refs, names }: Objects,
  wish: Wish,
  scene: Scene,
  language: Language,
): Edit | EditProblem {
  const count = within(wish.tokens.find(isPlainNumber), 1, MOST_COPIES) ?? 1
  const { step, side } = directionIn(wish, scene.site)
  const copies = refs.map((target): Action[] | null => {
    const object = scene.objects.find(({ ref }) => ref === target)
    // Things with a plan look for free spots one by one. A house, or something without a plan,
    // gets a single action with a step and a count instead.
    if (object?.plan && !object.isHouse) return copiesBeside(object, object.plan, count, side, scene.site)
    const others = scene.site.isRealTerrain
      ? []
      : scene.objects.flatMap((other) => (other !== object && other.plan ? [other.plan] : []))
    const by = [...stepClear(object?.plan ?? [0, 0, 1, 1], step ?? [1, 0], object?.isHouse ? others : []), 0]
    return [{ type: 'copy', target, by, ...(count > 1 && { count }) }]
  })
  // One thing without room refuses the whole wish, so no part of it is copied.
  if (copies.includes(null)) return 'noRoomThere'
  const times = count > 1 ? ` × ${count}` : ''
  return {
    actions: copies.flatMap((actions) => actions ?? []),
    said: `${language === 'fr' ? 'copier' : 'copy'} ${listed(names, language)}${times}`,
  }
}

/** Null where they have no room. */
function copiesBeside(
  { ref, noun }: SceneObject,
  plan: Rect,
  count: number,
  side: Side | undefined,
  site: Scene['site'],
): Action[] | null {
  const share = isIn(PLANTS, noun) ? 0.5 : 1 // crowns may touch
  const [width, depth] = extentOf(plan)
  const isOnTerrace = site.terraces.some(({ rect }) => covers(rect, middle(plan)))
  const take = (place: Place) => takeObjectSpot([share * width, share * depth], 1, place, site)
  const elsewhere = side ? [] : (['back', 'left', 'right', 'front'] as const)
  const spots = Array.from({ length: count }, () => {
    // On a terrace a spot there comes first, then one beside the original. The other sides follow
    // only where no side was asked for, and "??" stops asking for spots once one is found.
    const beside =
      (isOnTerrace && take({ near: 'terrace', on: true })) || take({ ref, ...(side && { side }) })
    return elsewhere.reduce((spot, other) => spot ?? take({ side: other }), beside)
  })
  if (spots.includes(null)) return null
  const [x, y] = middle(plan)
  // The way from the middle of the original to the spot: from [4, 3] to [7, 3] it is [3, 0, 0].
  return spots.flatMap((spot) =>
    spot ? [{ type: 'copy', target: ref, by: [spot[0] - x, spot[1] - y, 0].map(round) }] : [],
  )
}

/** Past the thing itself, and past all that would be in its way there: a hedge around the garden, or an earlier copy. */
function stepClear(plan: Rect, [x, y]: Point, others: readonly Rect[]): Point {
  // An axis the step does not use stays 0. A plan from 0 to 10 going right moves by 10 + 1 = 11,
  // and rounding outwards makes the gap at least a metre.
  const past = ([x0, y0, x1, y1]: Rect): Point => [
    x && (x > 0 ? Math.ceil(x1 - plan[0]) + 1 : Math.floor(x0 - plan[2]) - 1),
    y && (y > 0 ? Math.ceil(y1 - plan[1]) + 1 : Math.floor(y0 - plan[3]) - 1),
  ]
  let by = past(plan)
  const isInWay = (other: Rect) =>
    overlaps([plan[0] + by[0], plan[1] + by[1], plan[2] + by[0], plan[3] + by[1]], other)
  // Each round goes beyond the thing in the way, so the step only grows: with a hedge from -5 to
  // 20 around that plan, 11 becomes 21. The direction must not be [0, 0], or it would never get
  // past.
  for (let other = others.find(isInWay); other; other = others.find(isInWay)) by = past(other)
  return by
}

const MOST_COPIES = 20

const ROUND = /^(?:round|around)$/
/**
 * The first match wins, so longer wordings stand before those they contain: "other way round" must
 * come before "other way" for its "round" to be marked too.
 */
const PART_TURNS: readonly { words: string; angle: number }[] = [
  { words: 'demi tour', angle: 180 },
  { words: 'other way round', angle: 180 },
  { words: 'envers', angle: 180 },
  { words: 'other way', angle: 180 },
  { words: 'autre sens', angle: 180 },
  { words: 'half turn', angle: 180 },
  { words: 'quart tour', angle: 90 },
  { words: 'quart de tour', angle: 90 },
  { words: 'quarter turn', angle: 90 },
  ...['slightly', 'bit', 'little', 'peu'].map((words) => ({ words, angle: 15 })),
]

export function turn(
  { refs, names, isHouse }: Objects,
  wish: Wish,
  { site, objects }: Scene,
  language: Language,
): Edit | EditProblem {
  const compass = isHouse && site.home ? COMPASS_WORDS.find(readTokens(wish.word[0]?.source ?? '')) : null
  if (compass && site.home) {
    mark(wish.tokens) // "so that the front faces west"
    const [to, from] = [stepTowards(compass.id, site), site.home.front].map(([x, y]) => Math.atan2(y, x))
    // Brings the difference to the shorter way round, between -180 and 180: from -90 to 180 is
    // 270, and (270 + 540) % 360 - 180 = -90.
    const angle = Math.round((((to! - from!) * 180) / Math.PI + 540) % 360) - 180
    const said = `${language === 'fr' ? 'tourner' : 'rotate'} ${listed(names, language)} (${nameOf(COMPASS[compass.id], language)})`
    return { actions: refs.map((target) => ({ type: 'rotate', target, angle })), said }
  }
  const isAlike = objects.some(({ ref, noun }) => refs.includes(ref) && hasTwoFronts(noun))
  const said = angleIn(wish.tokens) ?? (isAlike ? 90 : undefined)
  if (said === undefined) return 'howManyDegrees'
  const towards = pick(wish, TURNING_WORDS)
  // Half a turn would change nothing to the eye for these, so it becomes a quarter, unless a
  // direction of turning was said.
  const angle = isAlike && said === 180 && !towards ? 90 : said
  const number = wish.tokens.find(({ unit }) => unit === '°')
  if (number) number.value = angle // "the other way" is read as half a turn
  const isClockwise = towards === 'clockwise' || wish.place.side === 'right'
  // Counterclockwise is positive, as in the house's angle above. The answer shows the angle
  // without its sign and names the way instead.
  const signed = isClockwise ? -angle : angle
  const way = TURNING[isClockwise ? 'clockwise' : 'counterclockwise']
  const degrees = `${formatNumber(angle, 1, language)}° (${nameOf(way, language)})`
  const told =
    language === 'fr'
      ? `tourner ${listed(names, language)} de ${degrees}`
      : `rotate ${listed(names, language)} ${degrees}`
  return { actions: refs.map((target) => ({ type: 'rotate', target, angle: signed })), said: told }
}

/** Half a turn leaves them as they were. */
export const hasTwoFronts = (noun: Noun | null) =>
  noun === 'pool' || noun === 'table' || noun === 'vegetables' || noun === 'pergola'

function angleIn(tokens: readonly Token[]): number | undefined {
  const text = tokens.map((token) => token.text).join(' ')
  // Lengths and areas are no angles. A number with a degree sign is preferred, else the last one
  // said.
  const numbers = tokens.filter(({ value, unit }) => value !== undefined && unit !== 'm' && unit !== 'm2')
  const angle = numbers.find(({ unit }) => unit === '°') ?? numbers.at(-1)
  if (angle) mark([angle])
  const part = PART_TURNS.find(({ words }) => text.includes(words))
  // The "de" put in front lets the small word of "de quart de tour" be marked as well. Without
  // such a phrase, only "round" or "around" is looked for.
  const round = tokens.filter((token) =>
    part ? `de ${part.words}`.split(' ').includes(token.text) : ROUND.test(token.text),
  )
  mark(round)
  // Wording goes before a number, and a number before a bare "round", which means half a turn.
  // With none of these the caller decides.
  return part?.angle ?? angle?.value ?? (round.length > 0 ? 180 : undefined)
}

export const saysObjects = ({ names }: Objects, language: Language) => listed(names, language)

/**
 * Long lists are cut: six names show as four and "(+ 2)".
 */
function listed(names: readonly string[], language: Language): string {
  const all = listNames(names, language)
  const rest = all.length - MOST_NAMED
  return all.slice(0, MOST_NAMED).join(', ') + (rest > 0 ? ` (+ ${rest})` : '')
}

const MOST_NAMED = 4
