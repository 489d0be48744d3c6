/** What may be asked of one thing: another size, another way to look, another place, another colour. */
import type { Language } from '../../../../shared/language'
import { productIn } from '../../language/details'
import { isPlaced, type Place } from '../../language/places'
import type { Rect } from '../../scene/fields'
import { middle, round, shifted } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import type { TextKey } from '../../texts'
import { isResizing } from '../../words/verbs'
import type { Action } from '../actions'
import { type Edit, turn } from '../changes/edits'
import { paint } from '../changes/paintThing'
import { resize } from '../changes/resize'
import { sizeNow } from '../changes/scaleTo'
import { sideSaid, turnTo } from '../changes/turnTowards'
import { asObjects } from '../find'
import { POOL_SURROUND } from '../outside/planSizes'
import { anchorName, anchorOf, edgeFrom } from './anchors'
import { type Motion, motionIn, together } from './motion'
import { relocate } from './relocate'
import type { Saying } from './saying'
import { wishFor } from './wishFor'

/** An edit, or why there is none; null where nothing of the kind is asked for. */
type Aspect = (
  thing: SceneObject,
  sayings: readonly Saying[],
  scene: Scene,
  language: Language,
) => Edit | TextKey | null

const asked = (sayings: readonly Saying[]) => sayings.filter(({ asks }) => asks)

const resized: Aspect = (thing, sayings, scene, language) => {
  const ofSize = asked(sayings).filter(({ isOfSize }) => isOfSize)
  if (ofSize.length === 0) return null
  const verbs = ofSize.flatMap((saying) => (saying.verb && saying.verb !== 'make' ? [saying.verb] : []))
  const verb = verbs.find((one) => one === 'double' || one === 'halve') ?? verbs[0] ?? 'change' // "too small, make it twice as big"
  const said = asked(sayings).filter((saying) => saying.isOfSize || isMereLength(motionIn(saying)))
  const tokens = said.flatMap(({ own }) => own)
  const doing = said.flatMap((saying) => saying.doing)
  const wish = wishFor(thing, { verb, tokens, doing, place: {}, where: [] })
  const edit = resize(asObjects([thing], language), wish, scene, language)
  const sides = productIn({ tokens })?.sides
  const kept = sayings.find(({ edge }) => edge)
  if (typeof edit === 'string' || !sides || !kept) return edit
  return { ...edit, actions: [...stayingAt(thing, sides, kept.place, scene), ...edit.actions] }
}

/** "Keep the edge nearest the house": sizes change round the middle, which moves by half the difference. */
function stayingAt(thing: SceneObject, sides: readonly number[], place: Place, { site }: Scene): Action[] {
  const anchor = anchorOf(place, site)
  if (!anchor || !thing.plan) return []
  const around = thing.noun === 'pool' ? 2 * POOL_SURROUND : 0
  const [x0, y0, x1, y1] = thing.plan
  const [dx, dy] = [0, 1].map((k) => middle(anchor.rect)[k]! - middle(thing.plan!)[k]!) as [number, number] // both
  const isAside = x1 < anchor.rect[0] || x0 > anchor.rect[2]
  const isLongAside = x1 - x0 >= y1 - y0 === isAside
  const now = sizeNow(thing, isLongAside ? 'length' : 'width') - around
  const less = round((now - (isLongAside ? Math.max(...sides) : Math.min(...sides))) / 2)
  const by = isAside ? [Math.sign(dx) * less, 0, 0] : [0, Math.sign(dy) * less, 0]
  return less === 0 ? [] : [{ type: 'move', target: thing.ref, by }]
}

const moved: Aspect = (thing, sayings, scene, language) => {
  const isSized = asked(sayings).some(({ isOfSize }) => isOfSize)
  const motions = sayings.flatMap((saying) => {
    const isOfOther =
      saying.turns ||
      saying === seenBy(sayings) ||
      saying.edge ||
      (saying.isOfSize && isResizing(saying.verb))
    const motion = isOfOther ? null : motionIn(saying)
    return motion ? [{ motion, asks: saying.asks }] : []
  })
  if (!motions.some(({ motion, asks }) => asks && !(isSized && isMereLength(motion)))) return null
  const goesThere = motions.some(
    ({ motion }) => !motion.isWrong && motion.goes === 'there' && isPlaced(motion.place),
  )
  const steps = motions.filter(({ motion, asks }) => asks && motion.way && motion.length)
  if (steps.length > 1 && steps.length === motions.length) {
    const edits = steps.map((step) => relocate(thing, step.motion, scene, language)) // "2 m to the right and 1 m back"
    const problem = edits.find((edit) => typeof edit === 'string')
    const done = edits.filter((edit) => typeof edit !== 'string')
    if (problem) return problem
    return { actions: done.flatMap(({ actions }) => actions), said: done.map(({ said }) => said).join(', ') }
  }
  const motion = motions
    .filter((said) => !goesThere || !said.motion.isWrong) // "on the other side, it's too close to the vegetables"
    .reduce<Motion | null>((before, said) => together(before, said.motion), null)
  return motion && relocate(thing, motion, scene, language)
}

const isMereLength = (motion: Motion | null) =>
  motion !== null && Object.keys(motion.place).length === 0 && !motion.way && motion.goes === 'there'

/** "Turn the bench. Towards the pool would be better." */
function seenBy(sayings: readonly Saying[]): Saying | undefined {
  const at = sayings.findIndex(({ turns, asks }) => turns && asks)
  const isLeftOpen =
    at >= 0 && sayings[at]!.where.length === 0 && !sayings[at]!.own.some(({ value }) => value)
  return isLeftOpen ? sayings.slice(at + 1).find(({ asks, where }) => asks && where.length > 0) : undefined
}

const turned: Aspect = (thing, sayings, scene, language) => {
  const turning = asked(sayings).findLast(({ turns }) => turns)
  if (!turning) return null
  const seen = (seenBy(sayings) ?? turning).place
  const anchor = anchorOf(seen, scene.site)
  const { own: tokens, doing, place, where } = turning
  if (anchor) {
    const there = (anchor.isEdge && edgeFrom(thing, seen.side, scene.site)) || anchor.rect
    const isAway = tokens.some(({ text }) => /^(?:away|dos)$/.test(text)) // "its back to the hedge"
    const name = anchorName(anchor, language)
    return turnTo(
      thing,
      isAway ? across(thing.plan!, there) : there,
      isAway ? `${language === 'fr' ? 'dos' : 'back'}: ${name}` : name,
      language,
      sideSaid(
        sayings.flatMap((saying) => [...saying.own, ...saying.where.flatMap((phrase) => phrase.tokens)]),
      ),
    )
  }
  if (!tokens.some(({ value }) => value !== undefined)) return null
  return turn(
    asObjects([thing], language),
    wishFor(thing, { verb: 'turn', tokens, doing, place, where }),
    scene,
    language,
  )
}

/** As far on the other side of it. */
const across = (plan: Rect, there: Rect): Rect =>
  shifted(there, [0, 1].map((k) => 2 * (middle(plan)[k]! - middle(there)[k]!)) as [number, number]) // both

const painted: Aspect = (thing, sayings, scene, language) => {
  const tokens = asked(sayings).findLast(({ colour }) => colour.length > 0)?.colour
  const wish = tokens && wishFor(thing, { verb: 'paint', tokens, place: {}, where: [] })
  return wish ? paint(asObjects([thing], language), wish, scene, language) : null
}

export const ASPECTS: readonly Aspect[] = [resized, moved, turned, painted]
