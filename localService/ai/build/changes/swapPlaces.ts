/** "Swap the shed and the vegetable patch", "can the oak and the nearest olive tree trade places?" */

import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { type Token, textOf } from '../../language/tokens'
import type { Point, Rect } from '../../scene/fields'
import { distance } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import type { Draft } from '../draft'
import { asObjects, isCalled } from '../find'
import { stepToRoom } from './stepToRoom'

const SWAPPING =
  /^(?:echange[rsz]?|intervert\w*|invers\w+|permute[rz]?|swap\w*|switch\w*|exchange|interchange|trade)$/
/** They bring something new in its place. */
const BRINGING = /^(?:for|contre|par|pour|into|en)$/

/** False unless two things that stand outside are to change places. */
export function swapPlaces(draft: Draft, scene: Scene, tokens: readonly Token[]): boolean {
  const isSwapping =
    tokens.some(({ text }) => SWAPPING.test(text)) && !tokens.some(({ text }) => BRINGING.test(text))
  const hasLeft = findNouns(tokens).some(({ id }) => scene.gone.some((one) => isCalled(one, id))) // "where the shed was"
  if (scene.target || !(isSwapping || (isPutInPlace(tokens) && !hasLeft))) return false
  const pair = namedPair(tokens, scene) ?? (findNouns(tokens).length === 0 ? scene.selection : [])
  const [one, other, ...more] = pair
  if (!one?.plan || !other?.plan || one.isHouse || other.isHouse || more.length > 0) return false
  const { language } = draft
  const { names } = asObjects([one, other], language)
  mark(tokens)
  const moves = [moveOnto(one, other, scene), moveOnto(other, one, scene)]
  if (moves.some((by) => by === null)) draft.note('noRoomThere', { what: names.join(', ') })
  else
    draft.ask(
      [one, other].map(({ ref }, i) => ({ type: 'move', target: ref, by: [...moves[i]!, 0] })),
      `${language === 'fr' ? 'échanger' : 'swap'} ${names.join(' ↔ ')}`,
    )
  return true
}

/** Right before the other thing. */
const IN_PLACE = /\b(?:where|ou|(?:a|en|in) (?:la |the )?place)(?: (?!and|et)\w+){0,4}$/

/** "Put the bench where the shed is", "le chêne à la place de l'olivier et l'olivier à la place du chêne". */
function isPutInPlace(tokens: readonly Token[]): boolean {
  const [one, other, ...more] = findNouns(tokens)
  if (!one || !other || articleBefore(tokens, one.from) !== 'definite') return false
  const isBack = more.length === 2 && more[0]!.id === other.id && more[1]!.id === one.id
  const isEdge = /^(?:end|stop|start|begin|finish|fini|s$|commenc)/.test(tokens[other.to]?.text ?? '') // "where the terrace ends"
  return !isEdge && (more.length === 0 || isBack) && IN_PLACE.test(textOf(tokens.slice(one.to, other.from)))
}

/** Of several alike the one that stands nearest to the other thing. */
function namedPair(tokens: readonly Token[], { objects }: Scene): SceneObject[] | null {
  const chosen = tokens.flatMap(({ refs }) => refs ?? []) // "the olive tree closest to the road"
  const called = [...new Set(findNouns(tokens).map(({ id }) => id))]
    .map((id) => objects.filter((object) => isCalled(object, id)))
    .map((alike) =>
      alike.some(({ ref }) => chosen.includes(ref)) ? alike.filter(({ ref }) => chosen.includes(ref)) : alike,
    )
    .filter((alike) => alike.length > 0)
  const [ones, others, ...more] = called
  if (!ones || more.length > 0) return null
  if (!others) return ones.length === 2 ? ones : null // "swap the two benches"
  const pairs = ones.flatMap((one) => others.map((other) => [one, other] as const))
  const gap = ([{ plan: a }, { plan: b }]: (typeof pairs)[number]) => (a && b ? distance(a, b) : Infinity)
  return [...pairs.toSorted((a, b) => gap(a) - gap(b))[0]!]
}

/** From its own middle to the other's, or as near to it as there is room. */
function moveOnto(one: SceneObject, other: SceneObject, { site }: Scene): Point | null {
  const [from, to] = [footprint(one), footprint(other)]
  const [x, y] = [0, 1].map((k) => (to[k]! + to[k + 2]! - from[k]! - from[k + 2]!) / 2) as [number, number] // both
  const there: Rect = [from[0] + x, from[1] + y, from[2] + x, from[3] + y]
  const aside = stepToRoom(there, [one.plan!, other.plan!], site)
  return aside && [round(x + aside[0]), round(y + aside[1])]
}

/** Crowns may reach over what stands beside a tree. */
function footprint({ plan, noun }: SceneObject): Rect {
  const [x0, y0, x1, y1] = plan!
  const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2]
  return isIn(PLANTS, noun) ? [x - TRUNK, y - TRUNK, x + TRUNK, y + TRUNK] : [x0, y0, x1, y1]
}

const TRUNK = 0.4
const round = (length: number) => Math.round(length * 100) / 100
