/** A hedge or a fence, and what is said of it afterwards: on which sides it runs, and how high. */
import { mark } from '../details'
import { isPlaced, SIDE_OF_LINE, type Side } from '../places'
import type { Token } from '../tokens'
import { unknownWords } from '../vocabulary'
import { isLine, type Part, type Wish } from './wish'

/** "…, and the right", "not in front", "nothing at the front". */
export function namesItsSides(wishes: readonly Wish[], { place, where, own, said, refused }: Part): boolean {
  const side = place.near ? undefined : (place.side ?? sideAlone(own)) // "not in front of the garage" is no side
  const isNothing = own.length === 1 && /^(?:rien|nothing|none)$/.test(own[0]!.text)
  if (!side || said || (!isNothing && isMeasured(own, wishes))) return false
  if (!changesSides(wishes.at(-1), side, refused || isNothing)) return false
  if (isNothing) mark(own)
  wishes.at(-1)!.where.push(...where, { place: {}, tokens: own })
  return true
}

/** "Leave the front open". */
export function leavesOpen(wishes: readonly Wish[], { place, where, own, doing }: Part): boolean {
  const open = own.some(({ text }) => OPEN.test(text)) ? (sideIn(own) ?? place.side) : undefined
  if (!open || !changesSides(wishes.at(-1), open, true)) return false
  mark([...doing, ...own, ...where.flatMap(({ tokens }) => tokens)])
  return true
}

const OPEN = /^(?:open|free|clear|ouverte?|libre|degagee?)$/

const sideIn = (tokens: readonly Token[]) =>
  tokens.map(({ text }) => SIDE_OF_LINE.get(text)).find((side) => side !== undefined)

/** "A fence along the back and both sides", "une haie au fond et sur les côtés". */
export function runsOnBothSides(wishes: readonly Wish[], { place, where, own, refused }: Part): boolean {
  const line = wishes.at(-1)
  const areSides = place.flanking || (place.along === 'boundary' && `${place.except}` === 'front,back')
  if (!areSides || own.length > 0 || !line || !isLine(line)) return false
  if (!changesSides(line, 'left', refused) || !changesSides(line, 'right', refused)) return false
  mark(where.flatMap(({ tokens }) => tokens))
  return true
}

/** "A fence, about a metre high", "box hedging to make a square". */
export function describesLine(wishes: readonly Wish[], { joint, refused, said, own, where }: Part): boolean {
  const line = wishes.at(-1)
  if (!line || !isLine(line)) return false
  const isShape = said === 'make' && /^(?:to|pour)$/.test(own[0]?.text ?? '')
  const isAlone = said === null && !refused && joint === 'mark' && where.length === 0
  const isMeasure = isAlone && own.some(({ unit }) => unit === 'm') && unknownWords(own).length === 0
  if (isShape || isMeasure) line.tokens.push(...own)
  return isShape || isMeasure
}

/** "A hedge all round, but not in front", "a fence on the left, right and back": one line, and where it has no part. */
function changesSides(previous: Wish | undefined, side: Side, isLeftOut: boolean): boolean {
  if (previous?.noun === 'lawn' && isLeftOut && (side === 'front' || side === 'back')) {
    mark(previous.tokens.filter(({ text }) => EVERYWHERE.test(text)))
    previous.place = { yard: side === 'front' ? 'back' : 'front' }
    return true
  }
  if (!previous || !isLine(previous) || previous.refused || side === 'around' || previous.place.isRound)
    return false
  const { side: first, except, ...place } = previous.place
  const isOneSide = first !== undefined && first !== 'around'
  if (!isLeftOut && !isOneSide && !except) {
    if (isPlaced(previous.place)) return false
    previous.place = { ...previous.place, side } // "a picket fence, white, front only"
    return true
  }
  const before = except ?? (isOneSide ? SIDES.filter((other) => other !== first) : [])
  const left = isLeftOut ? [...new Set([...before, side])] : before.filter((other) => other !== side)
  mark(previous.tokens.filter(({ text }) => EVERYWHERE.test(text)))
  previous.place = { ...place, along: 'boundary', except: left }
  return true
}

const SIDES = ['front', 'back', 'left', 'right'] as const
const EVERYWHERE = /^(?:partout|everywhere)$/

/** "A 2 m fence, only 1 m at the front". */
const isMeasured = (own: readonly Token[], wishes: readonly Wish[]) =>
  (own.some(({ unit }) => unit === 'm') && !isPlaced(wishes.at(-1)?.place ?? {})) ||
  (unknownWords(own).length > 0 && sideAlone(own) === undefined) // "a hedge on the left, a bamboo mat on the right"

/** "And the right", "and right only". */
function sideAlone(tokens: readonly Token[]): Side | undefined {
  const own = tokens.filter(({ text }) => !/^(?:only|seulement|uniquement)$/.test(text))
  return own.length <= 2 ? SIDE_OF_LINE.get(own.at(-1)?.text ?? '') : undefined
}
