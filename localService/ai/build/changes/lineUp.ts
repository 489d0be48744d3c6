/** "Line the pool up with the terrace", "the olive trees either side of the front door": what stands there comes to lie by the middle of another thing. */
import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf } from '../../language/tokens'
import { metres } from '../../names'
import type { Point, Rect } from '../../scene/fields'
import { middle, reachTowards, rounded, shifted, stepFrom } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { frontOf, type Site } from '../../scene/site'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { BESIDE, EITHER_SIDE, LINED_UP, PUT_RIGHT } from '../../words/moving'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Draft } from '../draft'
import { asObjects } from '../find'
import { anchorName, anchorOf } from '../rearrange/anchors'
import { sentencesIn } from '../rearrange/rearrange'
import { footOf } from '../rearrange/room'
import { thingsCalled, thingsSelected } from '../rearrange/things'
import { NO_MORE_ROOM, saysObjects } from './edits'
import { freeGround } from './stepToRoom'
import { isJoint } from './turnTowards'

/**
 * Moves one thing, or a pair, so that it lies by the middle of another thing, the terrace or the
 * house. `lineUp` cuts the words about it out of the request, finds what moves and what it is
 * lined up with, and takes the first of many candidate steps for which there is free ground.
 * `toMiddle` and `toEitherSide` list those candidates from best to worst, so their order is the
 * preference. Words that were dealt with are marked and left out of the result; where the wish
 * isn't clear, the tokens come back untouched for others to read.
 */
const isOfLine = (said: readonly Token[]) => LINED_UP.test(textOf(said)) || EITHER_SIDE.test(textOf(said))

/** Without the words that say so; as it was where they speak of something else too. */
export function lineUp(draft: Draft, scene: Scene, tokens: readonly Token[]): readonly Token[] {
  const { language } = draft
  const { site } = scene
  const sentences = sentencesIn(tokens)
  const first = sentences.findIndex(isOfLine)
  if (first < 0 || scene.target) return tokens
  const isOther = (said: readonly Token[]) =>
    !isOfLine(said) && (findNouns(said).length > 0 || !PUT_RIGHT.test(textOf(said)))
  // A later sentence that names nothing and merely fits PUT_RIGHT still belongs to this wish; the
  // first one about something else ends it.
  const next = sentences.findIndex((said, i) => i > first && isOther(said))
  const whole = sentences.slice(first, next < 0 ? undefined : next).flat()
  const isNext = (token: Token, i: number) =>
    isJoint(token) &&
    isOfLine(whole.slice(0, i)) &&
    isOther(whole.slice(i)) &&
    takeVerb(whole.slice(i + 1, i + 3)).said
  // The joint splits only if a verb follows within two words, so "with the terrace and the bench"
  // stays whole.
  const end = whole.findIndex(isNext) // "… and paint the shed white"
  const said = whole.slice(0, end < 0 ? undefined : end)
  const text = textOf(said)
  const nouns = findNouns(said).filter(({ id }) => id !== 'facade')
  const ids = [...new Set(nouns.map(({ id }) => id))]
  // The first noun that stands in the scene is what moves, and the other noun is the goal.
  const named = ids.find((id) => thingsCalled(id, scene).length > 0) // "the terrace isn't in line with the pool" moves the pool
  const before = findNouns(tokens.slice(0, tokens.indexOf(said[0]!))).map(({ id }) => thingsCalled(id, scene))
  // With nothing of the kind named here, the last things named earlier in the request are meant,
  // and failing those the selection.
  const things = named
    ? thingsCalled(named, scene)
    : (before.findLast(({ length }) => length > 0) ?? thingsSelected(scene))
  const goal = ids.find((id) => id !== named) ?? null
  const isOfHouse = isIn(HOUSES, goal) || isIn(HOUSE_PARTS, goal) || isIn(OPENINGS, goal)
  const near = isOfHouse || site.terraces.length === 0 ? 'house' : 'terrace'
  // A goal that is the house, a part of it or an opening other than the entrance door is treated
  // as the house itself; without a goal the terrace comes first, if there is one.
  const anchor = anchorOf(
    goal === 'entranceDoor' ? { near: 'entrance' } : goal && !isOfHouse ? { thing: goal } : { near },
    site,
  )
  const isPair = things.length === 2 && EITHER_SIDE.test(text)
  const isMeant = isPair || (things.length === 1 && LINED_UP.test(text))
  const isNew =
    nouns.some(({ from }) => articleBefore(said, from) === 'indefinite') ||
    said.some(({ text }) => /^(?:more|another|autres?)$/.test(text)) || // "three more tables, lined up"
    takeVerb(said).said === 'remove'
  // A new thing, a removal or a third kind of noun is not for this function, so nothing has been
  // marked up to here.
  if (!anchor || anchor.isEdge || !isMeant || isNew || ids.length > 2) return tokens
  const ahead = said.find(({ unit }) => unit === 'm')?.value
  const ways = isPair
    ? toEitherSide(things, anchor.rect, BESIDE.test(text) ? 2.5 : undefined, ahead, site)
    : toMiddle(things[0]!, anchor.rect)
  const isFree = freeGround(
    things.map(({ plan }) => plan!),
    site,
  )
  // A candidate counts only if the feet of both things of a pair are free after their steps.
  const by = ways.find((steps) => steps.every((step, i) => isFree(shifted(footOf(things[i]!), step))))
  const objects = asObjects(things, language)
  // The first candidate is the ideal one: where it asks for less than 5 cm, the answer is that it
  // is so already, even if the ground there isn't free.
  const isSo = ways[0]!.every((step) => Math.hypot(...step) < 0.05)
  const left = by && !isPair ? Math.min(...[0, 1].map((k) => Math.abs(ways[0]![0]![k]! - by[0]![k]!))) : 0
  mark(said)
  if (!by || isSo) draft.note(isSo ? 'isSoAlready' : 'noRoomThere', { what: objects.names[0]! })
  else
    draft.ask(
      things.map(({ ref }, i) => ({ type: 'move', target: ref, by: [...rounded(by[i]!), 0] })),
      `${language === 'fr' ? 'aligner' : 'line up'} ${saysObjects(objects, language)} (${anchorName(anchor, language)}${left > 0.05 ? ` ± ${metres(left, language)}${NO_MORE_ROOM[language]}` : ''})`,
    )
  // Compares by identity, so `said` must hold the very tokens of the request and no copies.
  return tokens.filter((token) => !said.includes(token))
}

/**
 * Metres to the side, nearest first, so that the smallest deviation with room wins.
 */
const ASIDE = [0, 0.5, -0.5, 1, -1, 1.5, -1.5, 2, -2]

/** Along the walls, whichever way is shorter; past what stands there, or as far as there is room. */
function toMiddle({ plan }: SceneObject, anchor: Rect): Point[][] {
  const [x, y] = [0, 1].map((k) => middle(anchor)[k]! - middle(plan!)[k]!) as [number, number] // both
  // From (4, 4) to a middle at (10, 5) the offsets are 6 and 1, so it moves 1 m along y. The whole
  // way is tried with nine shifts aside before 80 % of it is, which makes 45 candidates.
  return [1, 0.8, 0.6, 0.4, 0.2].flatMap((share) =>
    ASIDE.map((aside): Point[] => [Math.abs(x) <= Math.abs(y) ? [share * x, aside] : [aside, share * y]]),
  )
}

/** As far from its middle as they are now, unless told, or as there is room. */
function toEitherSide(
  things: readonly SceneObject[],
  anchor: Rect,
  beside: number | undefined,
  ahead: number | undefined,
  site: Site,
): Point[][] {
  const way = frontOf(site)
  const places = things.map(({ plan }) => middle(shifted(plan!, [-middle(anchor)[0], -middle(anchor)[1]])))
  // How far each stands to the side of the anchor's middle, measured at right angles to the front.
  const [one, other] = places.map((place) => reachTowards([-way[1], way[0]], place)) as [number, number] // of two
  const before = ahead ?? places.reduce((sum, place) => sum + reachTowards(way, place), 0) / 2
  return ASIDE.map((more) =>
    places.map(([x, y], i): Point => {
      // Things at -1 and 3 m to the side come to 2 m on either side. The shifts widen or narrow
      // both alike, but never to less than 1 m from the middle.
      const aside = Math.max((beside ?? Math.abs(one - other) / 2) + more, 1)
      // The one further along that direction stays on its side and the other gets the opposite
      // sign, so they don't cross over; if they are level, they still get different sides.
      return stepFrom([-x, -y], way, before, one > other === (i === 0) ? aside : -aside)
    }),
  )
}
