/** "Line the pool up with the terrace", "the olive trees either side of the front door": things that stand there come to lie by the middle of another. */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf } from '../../language/tokens'
import { metres, nameOf } from '../../names'
import type { Point, Rect } from '../../scene/fields'
import { middle, reachTowards, rounded, shifted, stepFrom } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { plotOf, type Site } from '../../scene/site'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { EITHER_SIDE, LINED_UP } from '../../words/moving'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Draft } from '../draft'
import { asObjects } from '../find'
import { objectCalled, surfaceNear } from '../outside/landmarks'
import { sentencesIn } from '../rearrange/rearrange'
import { footOf } from '../rearrange/room'
import { thingsCalled, thingsSelected } from '../rearrange/things'
import { saysObjects } from './edits'
import { freeGround } from './stepToRoom'
import { isJoint } from './turnTowards'

/** "…, can you fix that?" */
const PUT_RIGHT = /\b(?:fix|correct|sort|straighten|corrige\w*|rectifi\w*|arrange\w*|(?:re)?met\w*)\b/

/** Without the sentences that say so; as it was where they speak of something else too. */
export function lineUp(draft: Draft, scene: Scene, tokens: readonly Token[]): readonly Token[] {
  const sentences = sentencesIn(tokens)
  const first = sentences.findIndex(isOfLine)
  if (first < 0 || scene.target) return tokens
  const isMore = (said: readonly Token[]) =>
    isOfLine(said) || (findNouns(said).length === 0 && PUT_RIGHT.test(textOf(said)))
  const last = sentences.findLastIndex(
    (_, i) => i >= first && sentences.slice(first + 1, i + 1).every(isMore),
  )
  const before =
    findNouns(sentences[first]!).length < 2 ? sentences.slice(0, first).findLastIndex(isOfLine) : -1
  const whole = sentences.slice(before < 0 ? first : before, last + 1).flat()
  const said = whole.slice(0, endOf(whole))
  const nouns = findNouns(said)
  const ids = [...new Set(nouns.map(({ id }) => id))]
  const [own = null, ...others] = ids.filter((id) => id !== 'facade')
  const isNew =
    nouns.some(({ from }) => articleBefore(said, from) === 'indefinite') ||
    ADDING.test(textOf(said)) ||
    takeVerb(said).said === 'remove'
  if (isNew || others.length > 1) return tokens
  const called = own ? thingsCalled(own, scene) : []
  const isTurnedRound = called.length === 0 && others[0] !== undefined // "the terrace isn't in line with the pool"
  const named = isTurnedRound ? thingsCalled(others[0]!, scene) : called
  const spokenOf = findNouns(tokens.slice(0, tokens.indexOf(said[0]!)))
    .map(({ id }) => thingsCalled(id, scene))
    .findLast((those) => those.length > 0)
  const things = named.length > 0 ? named : (spokenOf ?? thingsSelected(scene))
  const goal = isTurnedRound || named.length === 0 ? own : (others[0] ?? null)
  const { language } = draft
  const isPair = things.length === 2 && EITHER_SIDE.test(textOf(said))
  const anchor = rectOf(goal, things, scene)
  if (!anchor || !(isPair || (things.length === 1 && LINED_UP.test(textOf(said))))) return tokens
  const moves = isPair
    ? toEitherSide(
        things,
        anchor.rect,
        { isBeside: BESIDE.test(textOf(said)), ahead: said.find(({ unit }) => unit === 'm')?.value },
        scene.site,
      )
    : toMiddle(things[0]!, anchor.rect, scene.site)
  const objects = asObjects(things, language)
  mark(said)
  if (!moves) draft.note('noRoomThere', { what: objects.names[0]! })
  else if (moves.by.every((step) => Math.hypot(...step) < SAME))
    draft.note('isSoAlready', { what: objects.names[0]! })
  else
    draft.ask(
      things.map(({ ref }, i) => ({ type: 'move', target: ref, by: [...rounded(moves.by[i]!), 0] })),
      `${isPair ? PAIR[language] : LINE_UP[language]} ${saysObjects(objects, language)} (${nameOf(NOUNS[anchor.noun], language)}${moves.left > SAME ? leftOver(moves.left, language) : ''})`,
    )
  return tokens.filter((token) => !said.includes(token))
}

/** "… and paint the shed white". */
function endOf(said: readonly Token[]): number {
  const end = said.findIndex(
    (token, i) =>
      isJoint(token) &&
      isOfLine(said.slice(0, i)) &&
      !isOfLine(said.slice(i)) &&
      takeVerb(said.slice(i + 1, i + 3)).said !== null &&
      findNouns(said.slice(i)).length > 0,
  )
  return end < 0 ? said.length : end
}
const isOfLine = (said: readonly Token[]) => LINED_UP.test(textOf(said)) || EITHER_SIDE.test(textOf(said))

const ADDING = /\b(?:plant|plante[rz]?|add|r?ajout\w*|another|autre|new|nouve\w*)\b/
const SAME = 0.05
const LINE_UP = { fr: 'aligner', en: 'line up' }
const PAIR = { fr: 'placer de part et d’autre :', en: 'put on either side:' }
const leftOver = (length: number, language: Language) =>
  language === 'fr'
    ? `, à ${metres(length, language)} près, pas plus de place`
    : `, but for ${metres(length, language)}: there is no more room`

/** By the terrace before it, or by the house, where nothing is said. */
function rectOf(
  goal: Noun | null,
  things: readonly SceneObject[],
  { site }: Scene,
): { rect: Rect; noun: Noun } | null {
  const { home } = site
  const isOfHouse = isIn(HOUSES, goal) || isIn(HOUSE_PARTS, goal) || isIn(OPENINGS, goal)
  if (goal === 'entranceDoor' && home?.entrance)
    return { rect: [...home.entrance.point, ...home.entrance.point], noun: goal }
  const noun = isOfHouse ? 'house' : (goal ?? (site.terraces.length > 0 ? 'terrace' : 'house'))
  const rect =
    noun === 'house'
      ? home?.rect
      : noun === 'pool' || noun === 'terrace'
        ? surfaceNear(noun, site)?.rect
        : noun === 'garden' || noun === 'lawn' || noun === 'land'
          ? plotOf(site)
          : objectCalled(noun, site)?.plan
  return rect && !things.some(({ plan }) => plan === rect) ? { rect, noun } : null
}

interface Moves {
  by: Point[]
  left: number // metres that are missing
}

const BESIDE =
  /\b(?:(?:either|each) side|both sides|part et d autre|chaque cote|2 cotes|flank\w*|encadr\w*)\b/
const NEAR = 2.5
const ASIDE = [0, 0.5, -0.5, 1, -1, 1.5, -1.5, 2, -2, 3, -3]

/** Along the walls, whichever way is shorter; past what stands there, or as far as there is room. */
function toMiddle(thing: SceneObject, anchor: Rect, site: Site): Moves | null {
  const [x, y] = [0, 1].map((k) => middle(anchor)[k]! - middle(thing.plan!)[k]!) as [number, number] // both
  const isAlongX = Math.abs(x) <= Math.abs(y)
  const length = isAlongX ? x : y
  if (Math.abs(length) < SAME) return { by: [[0, 0]], left: 0 }
  const isFree = freeGround([thing.plan!], site)
  for (const share of [1, 0.8, 0.6, 0.4, 0.2])
    for (const aside of ASIDE) {
      const by: Point = isAlongX ? [share * length, aside] : [aside, share * length]
      if (isFree(shifted(footOf(thing), by))) return { by: [by], left: (1 - share) * Math.abs(length) }
    }
  return null
}

/** As far from its middle as they are now, or as there is room, and as far before it. */
function toEitherSide(
  things: readonly SceneObject[],
  anchor: Rect,
  { isBeside, ahead }: { isBeside: boolean; ahead: number | undefined },
  site: Site,
): Moves | null {
  const way = site.home?.front
  if (!way) return null
  const isFree = freeGround(
    things.map(({ plan }) => plan!),
    site,
  )
  const from = middle(anchor)
  const places = things.map(({ plan }): Point => {
    const [x, y] = middle(plan!)
    return [x - from[0], y - from[1]]
  })
  const across: Point = [-way[1], way[0]]
  const far = places.map((place) => reachTowards(across, place))
  const apart = isBeside ? NEAR : Math.abs(far[0]! - far[1]!) / 2
  const before = ahead ?? places.reduce((sum, place) => sum + reachTowards(way, place), 0) / 2
  for (const more of [0, 0.5, -0.5, 1, -1, 1.5, -1.5, 2, -2])
    for (const further of ahead === undefined ? [0, 0.5, -0.5, 1, -1] : [0]) {
      const by = places.map((place, i): Point => {
        const side = far[i]! > far[1 - i]! ? 1 : -1
        const there = stepFrom([0, 0], way, before + further, side * Math.max(apart + more, 1))
        return [there[0] - place[0], there[1] - place[1]]
      })
      if (things.every((thing, i) => isFree(shifted(footOf(thing), by[i]!)))) return { by, left: 0 }
    }
  return null
}
