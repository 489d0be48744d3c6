/** What a place relates to: the pool of "behind the pool". */
import { PLANTS } from '../../words/garden'
import { ROOMS } from '../../words/houses'
import { isIn, type Noun } from '../../words/nouns'
import { OBJECTS, OPENINGS } from '../../words/objects'
import type { Relation } from '../../words/places'
import { Lexicon } from '../lexicon'
import { isPlainNumber, isPlural } from '../nouns'
import type { Token } from '../tokens'
import { edgeAt, halfAt, halfOfGarden, wallAt } from './edges'
import { type FoundPlace, type Landmark, type Place, SIDE_OF_LINE } from './place'
import { isSide, placeOf } from './placeOf'
import { oneOfThemAt, sizeAfter, sizeAt } from './whichOne'
import { anchorWords, articleWords, isSmallWord, nounWords, SMALL_WORDS } from './words'

const roomWords = new Lexicon(ROOMS)

/** After a relation that ends at `from`. `needsDefinite`: "in a house" wishes for one, "next to a house" does not. */
export function anchorAfter(
  tokens: readonly Token[],
  from: number,
  relation: Relation,
  needsDefinite: boolean,
): FoundPlace | null {
  const said = tokens[from - 1]?.text ?? '' // the last word of the relation
  let at = from
  let isDefinite = /^(?:the|my|our|la|du|au|aux)$/.test(said) // of "round the vegetable patch", "jusqu'au banc"
  while (at < tokens.length && isSmallWord(tokens, at, needsDefinite)) {
    const { text } = tokens[at]!
    const isOfThem = text === 'des' && !TAKES_ANY.test(said) // "au pied des oliviers", and not "sous des arbres"
    isDefinite ||=
      articleWords.matchAt(tokens, at)?.id === 'definite' || /^(?:du|aux?)$/.test(text) || isOfThem
    at++
  }
  if (isDefinite) at = afterLook(tokens, at)
  const each = eachAt(tokens, at, relation, said)
  if (each) return each
  const isInside = relation === 'inside'
  const named =
    (isInside && !ON.test(said) ? null : itAt(tokens, at === from ? at : at - 1, relation, said)) ??
    (isInside ? null : oneOfThemAt(tokens, from))
  if (named) return named
  const which = isDefinite ? sizeAt(tokens, at) : null
  at = afterOpening(tokens, which?.to ?? at)
  if (at >= tokens.length) return null
  return (
    (isInside ? halfAt(tokens, at) : null) ??
    edgeAt(tokens, at, isInside) ??
    wallAt(tokens, at, relation === 'along' || relation === 'near') ??
    (isDefinite
      ? isInside
        ? seatAt(tokens, at, said)
        : thingAt(tokens, at, relation, said, which)
      : null) ??
    (relation === 'near' && !isDefinite ? anyAt(tokens, at, from) : null) ??
    knownAt(tokens, at, relation)
  )
}

const TAKES_ANY = /^(?:sous|devant|derriere|contre|sur|vers|dans|entre|avec|pour)$/

/** The fence of "along the wooden fence", the trees of "by the 2 trees", the bench of "by the old bench", the hedge of "the laurel hedge". */
function afterLook(tokens: readonly Token[], from: number): number {
  let at = from
  while (at < tokens.length && (LOOK.test(tokens[at]!.text) || isPlainNumber(tokens[at]!))) at++
  if (isIn(PLANTS, nounWords.matchAt(tokens, at)?.id ?? null) && tokens[at + 1]?.text === 'hedge') at++
  const isOfThing = at < tokens.length && (anchorWords.matchAt(tokens, at) ?? nounWords.matchAt(tokens, at))
  return isOfThing ? at : from
}
const LOOK =
  /^(?:new|old|existing|low|wooden|wood|timber|metal|brick|stone|gravel|paved|concrete|white|black|gr[ae]y|green|brown|red|nouvel(?:le)?|nouveau|vieux|vieil(?:le)?|ancien(?:ne)?)$/

/** "Next to each olive tree", "au pied de chaque olivier", "by each of the benches". */
function eachAt(tokens: readonly Token[], at: number, relation: Relation, said: string): FoundPlace | null {
  if (!EACH.test(tokens[at]?.text ?? '')) return null
  let from = at + 1
  while (from < tokens.length && isSmallWord(tokens, from, false)) from++
  const thing = from < tokens.length ? nounWords.matchAt(tokens, from) : null
  return thing && (isIn(PLANTS, thing.id) || isIn(OBJECTS, thing.id))
    ? { place: { thing: thing.id, isEach: true, ...reachOf(relation, said, thing.id) }, to: thing.to }
    : null
}

/** Whether it stands around that thing or beneath it: "at the foot of the shed" is next to it. */
const reachOf = (relation: Relation, said: string, thing: Noun): Place => ({
  ...(relation === 'around' && { isRound: true }),
  ...((UNDER.test(said) || (FOOT.test(said) && isIn(PLANTS, thing))) && { isUnder: true }),
})

export const EACH = /^(?:each|every|chaque|chacune?)$/

/** "Around it", "on it", "behind them". */
function itAt(tokens: readonly Token[], at: number, relation: Relation, said: string): FoundPlace | null {
  if (!IT.has(tokens[at]?.text ?? '')) return null
  if (relation === 'around' && tokens[at + 1]?.text === 'all')
    return { place: placeOf(relation, 'garden'), to: at + 2 }
  return {
    place: {
      isIt: true,
      ...(relation === 'around' ? { isRound: true as const } : isSide(relation) && { side: relation }),
      ...(relation === 'inside' && { on: true }),
      ...((UNDER.test(said) || FOOT.test(said)) && { isUnder: true }),
    },
    to: at + 1,
  }
}

const IT = new Set(['it', 'them', 'elle', 'lui', 'eux', 'elles'])
const ON = /^(?:on|over|above|dessus)$/
const FOOT = /^(?:pied|foot|base)$/
const UNDER = /^(?:ombre|shade|sous|dessous|under|underneath|beneath|below)$/

/** "A parasol for the table". */
function seatAt(tokens: readonly Token[], at: number, said: string): FoundPlace | null {
  const seat = COVERING.test(said) ? nounWords.matchAt(tokens, at) : null
  return seat && isIn(SEATS, seat.id) ? { place: { thing: seat.id, isOver: true }, to: seat.to } : null
}

const COVERING = /^(?:for|on|over|above|pour|dessus|sur)$/
const SEATS = { table: 1, bench: 1, lounger: 1, chair: 1, gate: 1 }

/** "Behind the shed", "under the tallest oak": a thing of the model. */
function thingAt(
  tokens: readonly Token[],
  at: number,
  relation: Relation,
  said: string,
  which: ReturnType<typeof sizeAt>,
): FoundPlace | null {
  const thing = nounWords.matchAt(tokens, at)
  if (!thing || thing.to <= (anchorWords.matchAt(tokens, at)?.to ?? at)) return null
  const sized = which ?? sizeAfter(tokens, thing.to)
  return {
    place: {
      thing: thing.id,
      ...(isSide(relation) && relation !== 'around' && { beyond: relation }),
      ...(sized && { which: sized.id }),
      ...(relation === 'otherSide' && { isOpposite: true }),
      ...reachOf(relation, said, thing.id),
      ...(isPlural(tokens.slice(at, thing.to)) && { isAll: true }),
    },
    to: which ? thing.to : (sized?.to ?? thing.to),
  }
}

/** "Under an oak": its words make a wish of their own. */
function anyAt(tokens: readonly Token[], at: number, from: number): FoundPlace | null {
  const any = anchorWords.matchAt(tokens, at) ? undefined : nounWords.matchAt(tokens, at)?.id
  if (!any || !(isIn(PLANTS, any) || isIn(OBJECTS, any))) return null
  const isUnder = UNDER.test(tokens[from - 1]?.text ?? '') && isIn(OBJECTS, any)
  return {
    place: { thing: any, isAny: true, ...(isUnder && { isUnder }) },
    to: SMALL_WORDS.has(tokens[from]!.text) ? from + 1 : from,
  }
}

/** Where the room is named after "les fenêtres de la", "the door of the". */
function afterOpening(tokens: readonly Token[], at: number): number {
  const opening = nounWords.matchAt(tokens, at)
  if (!opening || !isIn(OPENINGS, opening.id)) return at
  let room = opening.to
  while (/^(?:de|du|d|des|of|la|l|the|our|my)$/.test(tokens[room]?.text ?? '')) room++
  return roomWords.matchAt(tokens, room) ? room : at
}

/** What the application knows by a word of its own. */
function knownAt(tokens: readonly Token[], at: number, relation: Relation): FoundPlace | null {
  const anchor = anchorWords.matchAt(tokens, at)
  const isTowards = tokens.slice(Math.max(0, at - 2), at).some(({ text }) => /^(?:vers|towards?)$/.test(text))
  const isPiped = WATER.test(tokens[at]!.text) && (relation === 'inside' || (relation === 'to' && !isTowards))
  if (!anchor || isPiped) return null // "connected to the water"
  const next = tokens[anchor.to]?.text ?? ''
  const half = anchor.id === 'garden' && relation === 'around' ? halfOfGarden(tokens.slice(at)) : null
  if (half) return { place: half, to: SIDE_OF_LINE.has(next) ? anchor.to + 1 : anchor.to }
  if (relation === 'inside' && GRASS.test(tokens[anchor.to - 1]!.text))
    return { place: { inGarden: true, isMiddle: true }, to: anchor.to } // and not on the terrace
  const room = anchor.id === 'room' ? roomWords.matchAt(tokens, at)?.id : undefined
  if (!room) return { place: placeOf(relation, anchor.id), to: anchor.to }
  const isByWindow = relation === 'near' && /^(?:window|door)$/.test(next)
  return { place: { room }, to: isByWindow ? anchor.to + 1 : anchor.to } // "nearer the kitchen window" asks for none
}

const GRASS = /^(?:lawn|grass|pelouse|gazon|herbe)$/
const WATER = /^(?:eau|water)$/

export function landmarkAt(tokens: readonly Token[], from: number): { place: Landmark; to: number } | null {
  let at = from
  while (
    at < tokens.length &&
    (isSmallWord(tokens, at, false) || tokens[at]!.value === 2 || EACH.test(tokens[at]!.text))
  )
    at++
  if (at >= tokens.length) return null
  const anchor = anchorWords.matchAt(tokens, at)
  const thing = nounWords.matchAt(tokens, at)
  if (thing && thing.to > (anchor?.to ?? at)) return { place: { thing: thing.id }, to: thing.to }
  if (!anchor || anchor.id === 'room') return null
  return { place: anchor.id === 'garden' || anchor.id === 'street' ? {} : { near: anchor.id }, to: anchor.to }
}
