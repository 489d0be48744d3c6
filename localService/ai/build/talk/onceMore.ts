/*
 * Carries what the last request did over to another thing, or does more of it. The functions
 * compare the new wishes with the last one and build a fresh wish from both, taking the verb from
 * the earlier request and the target from the new words, the selection or what still stands. Those
 * that build an answer give null when the reply does not fit, so a caller can try another reading.
 * Words are marked here only once a reading has been accepted.
 */
import { mark } from '../../language/details'
import { isPlainNumber } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import type { Token } from '../../language/tokens'
import { hasDetail } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isResizing } from '../../words/verbs'
import { THING_LOOKS } from '../changes/paintThing'
import { isStep } from '../changes/steps'
import { isCalled, namesNothing, OTHERS, objectsCalled, takesOff } from '../find'
import { asSameColour, inOtherRoom } from '../house/paintWishes'
import { ALSO, GOING_ON, SAME } from './goingOn'
import { type Next, only } from './next'

/** "Et celui de gauche", or "the left one" after "which one?": the same is done to it. */
export function doToChosen({ tokens, wishes, last, before, isChosen }: Next) {
  // The search runs from the end, so the wishes of the request before alone are looked at ahead of
  // those with later additions. Making something is passed over, as it can't be done to a thing
  // that stands.
  const done = [...last, ...before].findLast(({ verb }) => verb !== null && verb !== 'make')
  const isBare = wishes.every(
    (wish) =>
      wish.verb === null &&
      namesNothing(wish) &&
      !hasDetail(wish.tokens) &&
      !isPlaced(wish.place) &&
      !isStep(wish) &&
      !wish.refused,
  )
  if (!isChosen || !done || !isBare) return null
  mark(tokens)
  const pronoun = tokens.filter(({ text }) => PRONOUNS.has(text))
  const { word, counted } = done
  // The old name and count are left out, since they belong to the first thing; details such as a
  // colour remain.
  const said = done.tokens.filter((token) => !word.includes(token) && token !== counted)
  const it: Wish = {
    ...done,
    noun: null,
    word: [],
    article: 'definite',
    count: null,
    counted: null,
    parts: [],
  }
  // A removal carries over neither words nor place: after "remove the bench by the pool", the next
  // one need not be by the pool.
  return only({
    ...it,
    tokens: [...pronoun, ...(takesOff(done) ? [] : said)],
    place: takesOff(done) ? {} : done.place,
  })
}

export const turnBackAgain = ({ tokens, last }: Next) => only(otherWayRound(tokens, last.at(-1)))

/** "And the kitchen the same", "and the shutters", after what was painted. */
export function paintAlike({ tokens, wishes, last }: Next) {
  const [first, ...rest] = wishes
  const painted = last.at(-1)
  if (!first || !painted || rest.length > 0) return null
  if (tokens.some(({ text }) => /^(?:under|beneath|below|sous)$/.test(text))) return null // "and under the kitchen window"
  // An opening "and" counts only before a definite thing without a verb of its own.
  const goesOn = GOING_ON.test(tokens[0]?.text ?? '') && first.verb === null && first.article === 'definite'
  return only(asSameColour(painted, first, { goesOn }) ?? inOtherRoom(painted, first))
}

export function takeTheOthers({ wishes: [wish, ...more], last, scene }: Next) {
  const done = last.at(-1)
  return wish && done && more.length === 0 ? only(theOthers(wish, done, scene)) : null
}

/** "Encore un", "another one", after one of several was removed. */
export function removeOneMore({ tokens, wishes, last, scene }: Next) {
  const done = last.at(-1)
  const isMore = tokens.some(({ text }) => ALSO.has(text)) && wishes.every(namesNothing)
  const isBare = wishes.every(({ verb, place }) => verb === null && !isPlaced(place)) && !hasDetail(tokens)
  const noun = done?.verb === 'remove' && isMore && isBare ? done.noun : null
  // The scene no longer holds what was removed, so these are the ones that remain. Without a noun
  // the list is empty and the request is not taken.
  const left = scene.objects.filter((object) => noun && !object.isHouse && isCalled(object, noun))
  if (!done || left.length === 0) return null
  mark(tokens)
  const count = tokens.find(isPlainNumber)?.value ?? 1
  // The last ones in the scene go first: "2 more" with five left takes the fourth and fifth. If
  // fewer are left than asked for, all of them go.
  const refs = left.slice(-count).map(({ ref }) => ref)
  // The refs say exactly which things are meant, so the earlier place is emptied and can't narrow
  // the choice.
  return only({ ...done, place: {}, where: [], tokens: [{ ...tokens[0]!, refs }] })
}

/** "And the fence too", after something was removed; "a bench too" is one that comes. */
export function removeAlso(next: Next) {
  const { wishes, last } = next
  // An indefinite article asks for something new, so "a bench too" must not become a removal.
  const isRemoved =
    last.at(-1)?.verb === 'remove' &&
    wishes.every(({ verb, article }) => verb === null && article !== 'indefinite')
  if (!isRemoved || !goesOn(next)) return null
  return { wishes: wishes.map((wish): Wish => ({ ...wish, verb: 'remove' })), replaced: [] }
}

/** "And the bench as well". */
export function doAlso(next: Next) {
  const { tokens, wishes, last, scene } = next
  const same = tokens.filter(({ text }) => SAME.has(text))
  // With "the same", a thing just made in some look counts as painted, so that look can pass to
  // another thing. Otherwise the last wish is taken as it was.
  const done = same.length > 0 ? asPainted(last.at(-1)) : last.at(-1) // “a blue bench”, “the table the same”
  const isMeant = done?.article === 'definite' && wishes.every((wish) => isAlike(wish, scene))
  if (!isMeant || !(same.length > 0 || goesOn(next))) return null
  mark(same)
  return { wishes: wishes.map((wish) => doneLike(wish, done)), replaced: [] }
}

/**
 * Only the words of the look are kept: "a blue bench" becomes a definite wish to paint with "blue"
 * alone. A wish without a look comes back unchanged, and doAlso then turns it down if it is
 * indefinite.
 */
function asPainted(made: Wish | undefined): Wish | undefined {
  const look = made?.article === 'indefinite' ? THING_LOOKS.find(made.tokens) : null
  const tokens = look ? made!.tokens.slice(look.from, look.to) : []
  return look
    ? { ...made!, article: 'definite', verb: 'paint', doing: [], place: {}, where: [], tokens }
    : made
}

/**
 * A word for "also" is enough anywhere, but an opening "and" needs wishes that name things already
 * standing.
 */
const goesOn = ({ tokens, wishes, scene }: Next) =>
  tokens.some(({ text }) => ALSO.has(text)) ||
  (GOING_ON.test(tokens[0]?.text ?? '') && wishes.every((wish) => isAlike(wish, scene)))

/** "No, the other way" after a turn: back, and as far again. */
function otherWayRound(tokens: readonly Token[], done: Wish | undefined): Wish | null {
  const isOther = OTHER_WAY.test(tokens.map(({ text }) => text).join(' '))
  // A value in metres is a distance and not the angle of the turn.
  const angle = done?.tokens.find(({ unit, value }) => value !== undefined && unit !== 'm')
  if (!isOther || done?.verb !== 'turn' || !angle) return null
  mark(tokens)
  const wasClockwise =
    done.place.side === 'right' || done.tokens.some(({ text }) => /^(?:clockwise|horaire)$/.test(text))
  // Copied from the angle token for its position, so its value and unit must be cleared, or the
  // direction would be read as a second number.
  const way = {
    ...angle,
    value: undefined,
    unit: undefined,
    text: wasClockwise ? 'anticlockwise' : 'clockwise',
  }
  // Twice the angle undoes the turn and goes as far again: 45 clockwise is followed by 90
  // anticlockwise, which ends 45 to the other side of the start. The place is emptied below
  // because its side named the old direction.
  const twice = { ...angle, value: 2 * angle.value!, text: `${2 * angle.value!}` }
  return { ...done, place: {}, where: [], tokens: [...done.word, twice, way as unknown as Token] }
}
const OTHER_WAY = /\b(?:other (?:way|direction)|autre (?:sens|cote|direction)|sens inverse|wrong way)\b/

/** "A bit more", "encore 1 m". */
export const isFurtherStill = (tokens: readonly Token[]) =>
  FURTHER.test(tokens.map((token) => (token.unit === 'm' ? 'm' : token.text)).join(' '))
/**
 * The pattern must fit the whole sentence, so further words make it another request. Lengths in
 * metres are reduced to "m" beforehand, and "encore 1 m" and "encore 3 m" therefore match alike.
 */
const FURTHER =
  /^(?:(?:et|and|no|non|still|yes|oui) )*(?:(?:encore|again|more|further|another)(?: (?:1 )?(?:peu|m|bit)(?: plus)?)?|(?:1 |a )?(?:bit|little|peu) (?:more|further|plus(?: loin)?)|(?:bit|m) (?:more|further)|(?:1 )?peu plus)(?: please| stp| svp)?$/

/** "Take one olive tree away", then "and the other two nearer the terrace": those that are left. */
function theOthers(wish: Wish, { noun, word, verb }: Wish, { objects }: Scene): Wish | null {
  // Counts what stands after the removal: of three olive trees with one gone, 2 are left, and that
  // becomes the count of the new wish.
  const left = objects.filter((object) => noun !== null && isCalled(object, noun)).length
  const isMoved = isPlaced(wish.place)
  const isSaid = (words: (text: string) => boolean) => wish.tokens.some(({ text }) => words(text))
  // "The others" alone does not say what to do: it takes a new place, which means a move, or a
  // word for "also", which repeats the removal.
  const isMeant =
    wish.noun === null && isSaid((text) => OTHERS.test(text)) && (isMoved || isSaid((text) => ALSO.has(text)))
  if (verb !== 'remove' || left === 0 || !isMeant) return null
  mark(wish.tokens)
  return { ...wish, noun, word, article: 'definite', verb: isMoved ? 'move' : 'remove', count: left }
}

/** Names a thing that stands there, and nothing to be done with it. */
const isAlike = (wish: Wish, scene: Scene) =>
  wish.verb === null && wish.article === 'definite' && !wish.refused && objectsCalled(wish, scene).length > 0

/** The same is done with it; a size was that of the other. */
const doneLike = (wish: Wish, { verb, place, where, doing, tokens, word }: Wish): Wish => ({
  ...wish,
  verb,
  doing,
  ...(!isPlaced(wish.place) && { place, where }),
  tokens: [...wish.tokens, ...(isResizing(verb) ? [] : tokens.filter((token) => !word.includes(token)))],
})
