/** Reads where a thing is to stand, and takes those words out: the house in "in front of the house" is no wish. */

import { PLANTS } from '../words/garden'
import { ROOMS, type RoomKind } from '../words/houses'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { ANCHORS, type COMPASS, RELATIONS, type Relation } from '../words/places'
import { ARTICLES, VERBS } from '../words/verbs'
import { Lexicon } from './lexicon'
import type { Token } from './tokens'

export type Side = 'front' | 'back' | 'left' | 'right' | 'around'
export type Anchor = keyof typeof ANCHORS

export interface Place {
  side?: Side
  corner?: Side // the other side of "at the back on the left"
  along?: 'boundary'
  near?: Exclude<Anchor, 'garden' | 'street' | 'room'>
  to?: Exclude<Anchor, 'room'>
  thing?: Noun // the oak of "a bench under the oak"
  which?: 'largest' | 'smallest' | 'newest' // "by the tallest tree"
  isAny?: true // "under an oak": one that is there, or else a new one
  isNew?: true // the same request builds what it is near to
  isIt?: true // what was named before: "a path to it"
  ref?: string // by which the application knows it
  distance?: number // metres from there
  inGarden?: true
  isMiddle?: true // of the garden
  room?: RoomKind
  isFar?: true // where the garden ends
  isFarthest?: true // of its corners the one farthest from the house
  isRest?: true // the sides of the plot that the line before leaves open
  isAlike?: true // one that is there: "next to the others"
  between?: readonly [Landmark, Landmark]
  isAmidst?: true // between those that were named before
  isOpposite?: true // across the house from where it is
  isRound?: true // on all sides of it: "a fence around the pool"
  except?: Side[] // "all round but not in front"
  yard?: 'front' | 'back' // that part of the garden, up to the house
  inLine?: true // along a wall or a path
  flanking?: 'each' | 'both' // on each side as many as were said, or on both together
  on?: true // the terrace itself, not beside it
  beyond?: Side // on that side of the thing: "behind the shed"
  isFormer?: true // where that thing stood: "where the shed was"
  isUnder?: true // the pergola of "a table beneath it"
  isOver?: true // it covers that thing: "a parasol for the table"
  atWall?: true // of the house
  ofHouse?: true // the side was said to be that of the house: "left" alone may be the user's
}

/** What the application knows by a word of its own, or a thing of the model. */
export type Landmark = Pick<Place, 'near' | 'thing'>

/** One phrase that says where. */
export interface PlacePhrase {
  place: Place
  tokens: Token[]
}

/** Whether it says where round the house. */
export const isPlaced = ({ side, near, along, thing, isOpposite, yard, between }: Place) =>
  (side ?? near ?? along ?? thing ?? isOpposite ?? yard ?? between) !== undefined

const RELATION_WORDS = new Lexicon(RELATIONS)
const ANCHOR_WORDS = new Lexicon(ANCHORS)
const ARTICLE_WORDS = new Lexicon(ARTICLES)
const VERB_WORDS = new Lexicon(VERBS)
const NOUN_WORDS = new Lexicon(NOUNS)
const ROOM_WORDS = new Lexicon(ROOMS)
const SMALL_WORDS = new Set('de du des d of au aux'.split(' '))

/** Relations that say nothing without what they relate to: "by" alone is no place. */
const NEED_ANCHOR: readonly Relation[] = ['along', 'near', 'to', 'inside', 'eachSide', 'bothSides']
const IN_SOMETHING: readonly Relation[] = ['inside', 'to']
const IS_SIDE: readonly Relation[] = ['front', 'back', 'left', 'right', 'around']

export function takePlace(tokens: readonly Token[]): { place: Place; where: PlacePhrase[]; rest: Token[] } {
  const place: Place = {}
  const where: PlacePhrase[] = []
  const rest: Token[] = []
  let isCut = false
  for (let i = 0; i < tokens.length; i++) {
    const isOfVerb = i > 0 && (VERB_WORDS.matchAt(tokens, i - 1)?.to ?? 0) > i // the "in" of "fill in the pool"
    const isOpposed = tokens[i]!.text === 'against' && tokens[i - 1]?.text === 'decided' // no place
    const found =
      isOfVerb || isOpposed
        ? null
        : (formerAt(tokens, i) ??
          distanceAt(tokens, i) ??
          cornerAt(tokens, i) ??
          placeAt(tokens, i) ??
          fromAt(tokens, i))
    if (found) {
      const corner = isAcross(place.side, found.place.side) ? { corner: found.place.side } : {}
      Object.assign(place, { ...found.place, ...corner, ...place }) // the first to say so counts
      if (place.flanking && (place.near ?? place.thing) !== undefined) delete place.isIt // "along the path, on both sides"
      const to = endOfLine(tokens, i, found.to)
      where.push({ place: found.place, tokens: tokens.slice(i, to) })
      i = to - 1
      isCut = rest.length > 0
      continue
    }
    const token = tokens[i]!
    if (isCut) rest.push({ source: token.source, start: token.start, end: token.start, text: '' }) // "une porte | de la fenêtre"
    isCut = false
    rest.push(token)
  }
  return { place, where, rest }
}

/** "Along the back | hedge", "along the right | hand fence line" is along that side. */
function endOfLine(tokens: readonly Token[], from: number, to: number): number {
  if (tokens[from]!.text !== 'along' || !SIDE_OF_LINE.has(tokens[to - 1]!.text)) return to
  const line = tokens[to]?.text === 'hand' ? to + 1 : to
  if (!/^(?:hedge|fence|wall|boundary)$/.test(tokens[line]?.text ?? '')) return to
  return tokens[line + 1]?.text === 'line' ? line + 2 : line + 1
}

/** "Rapproche-la de la maison", "away from the pool". */
const fromAt = (tokens: readonly Token[], at: number): FoundPlace | null =>
  /^(?:de|du|from)$/.test(tokens[at]!.text) &&
  tokens.slice(0, at).some(({ text }) => NEARING.test(text)) &&
  !tokens.slice(0, at).some((_, i) => (NOUN_WORDS.matchAt(tokens, i)?.to ?? 0) > at) // the "de" of "salon de jardin"
    ? anchorAfter(tokens, tokens[at]!.text === 'from' ? at + 1 : at, 'near', false)
    : null
const NEARING = /^(?:rapproch|eloign|ecart|loin|away|further|farther)/

const ACROSS: readonly (Side | undefined)[] = ['left', 'right']
const IN_DEPTH: readonly (Side | undefined)[] = ['front', 'back']

const isAcross = (a?: Side, b?: Side) =>
  (ACROSS.includes(a) && IN_DEPTH.includes(b)) || (ACROSS.includes(b) && IN_DEPTH.includes(a))

interface FoundPlace {
  place: Place
  to: number
}

/** "Where the shed used to be", "là où était l’abri", "à l’ancienne place du banc". */
function formerAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const isWhere = /^(?:ou|where)$/.test(tokens[from]!.text)
  const isOldPlace =
    /^(?:ancien|ancienne|old|former)$/.test(tokens[from]!.text) &&
    /^(?:place|emplacement|spot)$/.test(tokens[from + 1]?.text ?? '')
  if (!isWhere && !isOldPlace) return null
  const at = tokens.findIndex((_, i) => i > from && i <= from + 5 && NOUN_WORDS.matchAt(tokens, i) !== null)
  const noun = at < 0 ? null : NOUN_WORDS.matchAt(tokens, at)
  if (!noun) return null
  const isPast = tokens
    .slice(from, noun.to + 2)
    .some(({ text }) => /^(?:etai\w*|trouvai\w*|was|were|used|stood)$/.test(text))
  if (!isPast && !isOldPlace) return null
  let { to } = noun
  while (/^(?:was|were|used|stood|to|be|stand|before|avant)$/.test(tokens[to]?.text ?? '')) to++
  return { place: { thing: noun.id, isFormer: true }, to }
}

/** "À 2 m de la porte", "3 m from the pool": no size of anything. */
function distanceAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const at = tokens[from]?.text === 'a' ? from + 1 : from
  const { unit, by, value } = tokens[at] ?? {}
  const isAlone = from === 0 && at > 0 && at === tokens.length - 1 && unit === 'm' && by === undefined
  if (isAlone) return { place: { distance: value! }, to: at + 1 } // "a pool by the left fence, à 3 m"
  const after = tokens.slice(at + 1, at + 3).map(({ text }) => text)
  const isBeyond = unit === 'm' && by === undefined && (at > from || after[0] === 'behind')
  const beyond = isBeyond ? placeAt(tokens, at + 1) : null // "à 5 m derrière la maison"
  if (beyond?.place.side && beyond.place.side !== 'around')
    return { place: { ...beyond.place, distance: value! }, to: beyond.to }
  const away = after.findIndex((text) => (at > from ? FROM : FROM_IN_ENGLISH).has(text))
  if (unit !== 'm' || by !== undefined || away < 0 || (away === 1 && after[0] !== 'away')) return null
  const found = anchorAfter(tokens, at + away + 2, 'near', false)
  return found && { place: { ...found.place, distance: value! }, to: found.to }
}

const IT = new Set(['it', 'them', 'elle', 'lui', 'eux', 'elles'])
const FROM_IN_ENGLISH = new Set(['from', 'off'])
const FROM = new Set([...FROM_IN_ENGLISH, 'de', 'du', 'des'])

/** "In the back left corner", "dans l’angle arrière droit"; "in the corner" is one at the back. */
function cornerAt(tokens: readonly Token[], from: number): FoundPlace | null {
  let at = from
  while (TO_CORNER.test(tokens[at]?.text ?? '')) at++
  const first = sidesAt(tokens, at)
  const hasWord = tokens[first.to]?.text === 'corner'
  const isNamed =
    (hasWord || tokens.slice(from, at).some(({ text }) => /^(?:coin|angle)$/.test(text))) &&
    IN.test(tokens[from]!.text)
  const later = hasWord ? sidesAt(tokens, first.to + 1) : first // "in the corner on the right"
  const sides = hasWord ? [...first.sides, ...later.sides] : first.sides
  const isWhole = isAcross(sides[0], sides[1])
  if (isWhole && first.isOfHouse)
    return { place: { side: first.sides[0]!, corner: first.sides[1]!, ofHouse: true }, to: first.to }
  if (!isNamed && !(isWhole && first.to === at + 2)) return null
  const side = sides.find((one) => IN_DEPTH.includes(one)) ?? 'back'
  const corner = sides.find((one) => ACROSS.includes(one)) ?? 'left'
  let { to } = later
  while (/^(?:le|plus)$/.test(tokens[to]?.text ?? '') || FARTHEST.test(tokens[to]?.text ?? '')) to++
  const isFarthest = tokens.slice(from, to).some(({ text }) => FARTHEST.test(text))
  const garden =
    tokens[to] && SMALL_WORDS.has(tokens[to]!.text) ? anchorAfter(tokens, to, 'near', false) : null
  if (garden && sides.length === 0 && isPlaced(garden.place)) return garden // "in the corner of the house"
  return { place: { side, corner, isFar: true, ...(isFarthest && { isFarthest }) }, to: garden?.to ?? to }
}

const FARTHEST = /^(?:eloigne|recule|loin|farthest|furthest|remotest)$/
const TO_CORNER =
  /^(?:a|in|into|at|near|by|to|towards?|dans|vers|pres|de|du|au|the|an?|1|l|le|coin|angle|farthest|furthest|remotest)$/

/** "Back left", "au fond à droite": up to two of them. */
function sidesAt(tokens: readonly Token[], from: number) {
  const sides: Side[] = []
  let to = from
  let isOfHouse = false // "the back of the house on the right"
  for (let i = from; i < tokens.length && sides.length < 2; i++) {
    const side = SIDE_OF_LINE.get(tokens[i]!.text) ?? SIDE_OF_CORNER.get(tokens[i]!.text)
    if (side) {
      sides.push(side)
      to = i + 1
    } else if (sides.length === 1 && OF_HOUSE.test(tokens[i]!.text)) isOfHouse = true
    else if (!BETWEEN_SIDES.test(tokens[i]!.text)) break
  }
  return { sides, to, isOfHouse }
}

/** "Dans le coin derrière à droite". */
const SIDE_OF_CORNER = new Map<string, Side>([
  ['derriere', 'back'],
  ['devant', 'front'],
])

const OF_HOUSE = /^(?:house|maison)$/

const BETWEEN_SIDES = /^(?:of|de|a|au|l|la|on|at|to|the)$/
const IN = /^(?:a|in|into|at|near|by|to|towards?|dans|vers|pres|au)$/

export const HIDING = /^(?:hide|screen|cacher|masquer)$/

/** "Entre la terrasse et la cabane", "between the two oaks". */
function betweenAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const isHiding = HIDING.test(tokens[from]?.text ?? '') // "to hide the shed from the terrace"
  if (!isHiding && !/^(?:entre|between)$/.test(tokens[from]?.text ?? '')) return null
  const them = isHiding
    ? null
    : BOTH.exec(
        tokens
          .slice(from + 1, from + 4)
          .map(({ text }) => text)
          .join(' '),
      )
  if (them) return { place: { isIt: true, isAmidst: true }, to: from + 1 + them[0].split(' ').length }
  const first = landmarkAt(tokens, from + 1)
  if (!first) return null
  const isPair = tokens.slice(from + 1, first.to).some(({ value }) => value === 2)
  if (isPair) return { place: { between: [first.place, first.place] }, to: first.to }
  const second = (isHiding ? /^(?:from|de|depuis)$/ : /^(?:et|and|&)$/).test(tokens[first.to]?.text ?? '')
    ? landmarkAt(tokens, first.to + 1)
    : null
  const isOfStreet = tokens.slice(from, first.to).some(({ text }) => /^(?:street|road|rue|route)$/.test(text))
  if (!second && isHiding && isOfStreet)
    return { place: { along: 'boundary', side: 'front', inLine: true }, to: first.to }
  if (!second && isHiding) return { place: { between: [first.place, { near: 'house' }] }, to: first.to }
  if (!second) return null
  const isOpen = ({ near, thing }: Landmark) => (near ?? thing) === undefined // the lawn, the street
  const [one] = [first.place, second.place].filter((landmark) => !isOpen(landmark))
  if (one && (isOpen(first.place) || isOpen(second.place)))
    return { place: { ...one, side: 'front' }, to: second.to }
  return { place: { between: [first.place, second.place] }, to: second.to }
}

/** Those that were just named. */
const BOTH = /^(?:them|the (?:2|both)|eux|elles|les 2)(?= ?$| (?!\p{L}))/u

export function landmarkAt(tokens: readonly Token[], from: number): { place: Landmark; to: number } | null {
  let at = from
  while (at < tokens.length && (isSmallWord(tokens, at, false) || tokens[at]!.value === 2)) at++
  if (at >= tokens.length) return null
  const anchor = ANCHOR_WORDS.matchAt(tokens, at)
  const thing = NOUN_WORDS.matchAt(tokens, at)
  if (thing && thing.to > (anchor?.to ?? at)) return { place: { thing: thing.id }, to: thing.to }
  if (!anchor || anchor.id === 'room') return null
  return { place: anchor.id === 'garden' || anchor.id === 'street' ? {} : { near: anchor.id }, to: anchor.to }
}

function placeAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const relation = RELATION_WORDS.matchAt(tokens, from)
  if (relation?.id === 'otherSide' && tokens[relation.to - 1]!.text === 'sides') relation.id = 'otherSides'
  if (!relation) return betweenAt(tokens, from)
  const isWhole = IN_SOMETHING.includes(relation.id) // "in a house" wishes for one, "next to a house" does not
  const line = LINES[relation.id]
  const found = anchorAfter(tokens, relation.to, relation.id, isWhole)
  const isOfWall = isSide(relation.id) && /^(?:wall|mur|facade)$/.test(tokens[relation.to]?.text ?? '')
  const wall = isOfWall ? wallAt(tokens, relation.to - 1) : null // "along the back | wall"
  if (wall) return { place: { ...wall.place, inLine: true }, to: wall.to }
  const isMiddle = tokens.slice(from, relation.to).some(({ text }) => MIDDLE.test(text))
  if (isMiddle && (!found || found.place.inGarden))
    return { place: { isMiddle }, to: found?.to ?? relation.to }
  if (found)
    return {
      ...found,
      place: { ...found.place, ...line, ...alongEdge(tokens[from]!, relation.id, found.place) },
    }
  const edge = relation.id === 'along' ? edgeOfSide(tokens, relation.to) : null
  if (edge) return edge
  const isAlongIt = line && tokens.slice(from, relation.to).some(({ text }) => !BOUNDARY.test(text))
  if (isAlongIt) return { place: { isIt: true, ...line }, to: relation.to } // "a path with lavender on both sides"
  const isLast = relation.to === tokens.length
  if (isLast && relation.id === 'near' && BESIDE.test(tokens[relation.to - 1]!.text))
    return { place: { isIt: true }, to: relation.to } // "a vegetable patch with a shed beside"
  if (
    isLast &&
    relation.id === 'near' &&
    /^(?:dessous|under|underneath|beneath)$/.test(tokens[relation.to - 1]!.text)
  )
    return { place: { isIt: true, isUnder: true }, to: relation.to }
  if (isLast && tokens[relation.to - 1]!.text === 'dessus')
    return { place: { isIt: true, on: true }, to: relation.to }
  if (NEED_ANCHOR.includes(relation.id)) return null
  const place = placeOf(relation.id, null)
  return { place: { ...place, ...alongEdge(tokens[from]!, relation.id, place) }, to: relation.to }
}

/** "Le long du côté gauche". */
function edgeOfSide(tokens: readonly Token[], from: number): FoundPlace | null {
  let at = from
  while (at < tokens.length && isSmallWord(tokens, at, true)) at++
  const side = at < tokens.length ? placeAt(tokens, at) : null
  if (!side?.place.side || side.place.near || side.place.thing) return null
  return { place: { ...side.place, along: 'boundary', inLine: true }, to: side.to }
}

/** "Down the left side" is along the edge of the plot there, unless it is that of the house. */
const alongEdge = ({ text }: Token, relation: Relation, { near, thing, ofHouse }: Place): Place =>
  /^(?:along|down|tout|le|long)$/.test(text) &&
  isSide(relation) &&
  relation !== 'around' &&
  (near ?? thing ?? ofHouse) === undefined
    ? { along: 'boundary', inLine: true }
    : {}

const LINES: { readonly [R in Relation]?: Place } = {
  along: { inLine: true },
  eachSide: { inLine: true, flanking: 'each' },
  bothSides: { inLine: true, flanking: 'both' },
}
const MIDDLE = /^(?:milieu|centre|middle|center)$/
const BESIDE = /^(?:cote|proximite|beside|alongside|nearby)$/
const BOUNDARY = /^(?:en|limite|bordure|on|at|the|edge|bordering)s?$/

function anchorAfter(
  tokens: readonly Token[],
  from: number,
  relation: Relation,
  needsDefinite: boolean,
): FoundPlace | null {
  let at = from
  let isDefinite = relation === 'around' && /^(?:the|my|our)$/.test(tokens[from - 1]?.text ?? '') // of "round the vegetable patch"
  while (at < tokens.length && isSmallWord(tokens, at, needsDefinite)) {
    isDefinite ||=
      ARTICLE_WORDS.matchAt(tokens, at)?.id === 'definite' || /^(?:du|au)$/.test(tokens[at]!.text)
    at++
  }
  const isOn = relation === 'inside' && /^(?:on|over|above|dessus)$/.test(tokens[from - 1]!.text)
  if ((relation !== 'inside' || isOn) && IT.has(tokens[at === from ? at : at - 1]?.text ?? '')) {
    const to = at === from ? at + 1 : at
    if (relation === 'around' && tokens[to]?.text === 'all')
      return { place: placeOf(relation, 'garden'), to: to + 1 }
    return {
      place: {
        isIt: true,
        ...(relation === 'around' ? { isRound: true as const } : isSide(relation) && { side: relation }),
        ...(isOn && { on: true }),
        ...(UNDER.test(tokens[from - 1]!.text) && { isUnder: true }),
      },
      to,
    }
  }
  const alike = relation === 'inside' ? null : oneOfThemAt(tokens, from)
  if (alike) return alike
  const which = isDefinite ? sizeAt(tokens, at) : null
  if (which) at = which.to
  if (at >= tokens.length) return null
  const edge = edgeAt(tokens, at) ?? wallAt(tokens, at)
  if (edge) return edge
  const anchor = ANCHOR_WORDS.matchAt(tokens, at)
  const seat =
    relation === 'inside' && isDefinite && COVERING.test(tokens[from - 1]!.text)
      ? NOUN_WORDS.matchAt(tokens, at)
      : null
  if (seat && isIn(SEATS, seat.id)) return { place: { thing: seat.id, isOver: true }, to: seat.to }
  const thing = isDefinite && relation !== 'inside' ? NOUN_WORDS.matchAt(tokens, at) : null
  if (thing && thing.to > (anchor?.to ?? at)) {
    const sized = which ?? sizeAfter(tokens, thing.to)
    return {
      place: {
        thing: thing.id,
        ...(isSide(relation) && relation !== 'around' && { beyond: relation }),
        ...(sized && { which: sized.id }),
        ...(relation === 'around' && { isRound: true }),
        ...(UNDER.test(tokens[from - 1]!.text) && { isUnder: true }),
      },
      to: which ? thing.to : (sized?.to ?? thing.to),
    }
  }
  const any = relation === 'near' && !anchor && !isDefinite ? NOUN_WORDS.matchAt(tokens, at)?.id : undefined
  if (any && (isIn(PLANTS, any) || isIn(OBJECTS, any)))
    return { place: { thing: any, isAny: true }, to: SMALL_WORDS.has(tokens[from]!.text) ? from + 1 : from } // its words make a wish of their own
  const half = anchor?.id === 'garden' && relation === 'around' ? halfOfGarden(tokens.slice(at)) : null
  if (half)
    return { place: half, to: SIDE_OF_LINE.has(tokens[anchor!.to]?.text ?? '') ? anchor!.to + 1 : anchor!.to }
  const room = anchor?.id === 'room' ? ROOM_WORDS.matchAt(tokens, at)?.id : undefined
  const isByWindow = room && relation === 'near' && /^(?:window|door)$/.test(tokens[anchor!.to]?.text ?? '')
  return (
    anchor && {
      place: room ? { room } : placeOf(relation, anchor.id),
      to: anchor.to + (isByWindow ? 1 : 0), // "nearer the kitchen window" asks for none
    }
  )
}

/** "Des autres", "the big one", "celui qui existe": of the same kind as what is asked for. */
function oneOfThemAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const words = tokens.slice(from, from + 5).map(({ text }) => text)
  const said = ALIKE.exec(words.join(' '))?.[0]
  if (!said) return null
  const which = /\b(?:big|large|grande?)\b/.test(said)
    ? 'largest'
    : /\b(?:small|little|petite?)\b/.test(said) && 'smallest'
  return {
    place: { isAlike: true, ...(which && { which }) },
    to: from + said.split(' ').length,
  }
}

const ALIKE =
  /^(?:(?:the|my|our) (?:others?(?: (?:1|ones?))?|(?:big|large|small|little|old|existing|first|current) (?:1|ones?)|first|existing(?: (?:1|ones?))?)|(?:(?:de |a )?l |du |des |les? |la |aux? )(?:autres?|premiere?|grande?|petite?|ancienne?)|(?:a |de )?cel(?:ui|le) (?:qui existe|deja la|ci|la)|(?:a |de )?cel(?:ui|le) qui est (?:la|deja la))(?= |$)(?! (?:cote|side|bout|end))/

/** "The back garden", "le jardin arrière". */
export function halfOfGarden(tokens: readonly Token[]): Place | null {
  const side = tokens
    .slice(0, 2)
    .map(({ text }) => SIDE_OF_LINE.get(text))
    .find((one) => one === 'front' || one === 'back')
  return side ? { yard: side } : null
}

/** "The tallest oak", "le plus grand arbre": the words before the thing. */
function sizeAt(tokens: readonly Token[], from: number) {
  let to = from
  while (SIZED.test(tokens[to]?.text ?? '')) to++
  const isOfThing = to > from && NOUN_WORDS.matchAt(tokens, to) !== null
  return isOfThing ? ({ id: SMALL.test(tokens[to - 1]!.text) ? 'smallest' : 'largest', to } as const) : null
}

/** "L’arbre le plus haut". */
function sizeAfter(tokens: readonly Token[], from: number) {
  const [article, plus, size] = tokens.slice(from, from + 3).map(({ text }) => text)
  const isSized = /^l[ae]$/.test(article ?? '') && plus === 'plus' && SIZED.test(size ?? '')
  return isSized ? ({ id: SMALL.test(size!) ? 'smallest' : 'largest', to: from + 3 } as const) : null
}

const COVERING = /^(?:for|over|above|pour|dessus|sur)$/
const SEATS = { table: 1, bench: 1, lounger: 1, chair: 1, gate: 1 }

const UNDER = /^(?:ombre|shade|sous|dessous|under|underneath|beneath|below)$/
const SMALL = /^(?:small|smallest|short|shortest|petite?)$/
const SIZED =
  /^(?:plus|big|biggest|large|largest|tall|tallest|haute?|grande?|gros|grosse|small|smallest|short|shortest|petite?)$/

/** "The left fence", "la limite gauche". */
function edgeAt(tokens: readonly Token[], at: number): FoundPlace | null {
  const before = SIDE_OF_LINE.get(tokens[at]!.text)
  const hand = before && tokens[at + 1]?.text === 'hand' ? 1 : 0 // "the right hand fence"
  const edge = ANCHOR_WORDS.matchAt(tokens, before ? at + 1 + hand : at)
  const after = edge ? edge.to + (/^(?:de|du)$/.test(tokens[edge.to]?.text ?? '') ? 1 : 0) : at // "la clôture du fond"
  const side = before ?? SIDE_OF_LINE.get(tokens[after]?.text ?? '')
  if (edge?.id !== 'boundary' || !side) return null
  return { place: { along: 'boundary', side }, to: before ? edge.to : after + 1 }
}

/** "The back wall of the house", "le mur arrière": what runs along it stands at the house. */
function wallAt(tokens: readonly Token[], at: number): FoundPlace | null {
  const before = SIDE_OF_LINE.get(tokens[at]!.text)
  const wall = before ? at + 1 : at
  if (!/^(?:wall|mur|facade)$/.test(tokens[wall]?.text ?? '')) return null
  const side = before ?? SIDE_OF_LINE.get(tokens[wall + 1]?.text ?? '')
  let to = side && !before ? wall + 2 : wall + 1
  const owner = tokens.slice(to, to + 3).findIndex(({ text }) => OF_HOUSE.test(text))
  if (owner >= 0) to += owner + 1
  if (!side && owner < 0) return null
  return { place: { ...(side ? { side } : { near: 'house' as const }), ofHouse: true, atWall: true }, to }
}

export const SIDE_OF_LINE = new Map<string, Side>([
  ['left', 'left'],
  ['right', 'right'],
  ['back', 'back'],
  ['rear', 'back'],
  ['backyard', 'back'],
  ['far', 'back'],
  ['front', 'front'],
  ['gauche', 'left'],
  ['droite', 'right'],
  ['droit', 'right'],
  ['fond', 'back'],
  ['arriere', 'back'],
  ['avant', 'front'],
])

const WHOLE = /^(?:whole|entire|existing|toute?|entiere)$/

function isSmallWord(tokens: readonly Token[], at: number, needsDefinite: boolean) {
  const article = ARTICLE_WORDS.matchAt(tokens, at)?.id
  if (WHOLE.test(tokens[at]!.text) && at + 1 < tokens.length) return true // "over the whole terrace"
  return SMALL_WORDS.has(tokens[at]!.text) || (needsDefinite ? article === 'definite' : article !== undefined)
}

/** What has two sides in the garden. */
const CROSSED = { pool: 1, terrace: 1, path: 1, entrance: 1 } as const

function placeOf(relation: Relation, anchor: Anchor | null): Place {
  if (relation === 'farthest') return { side: 'back', corner: 'left', isFar: true, isFarthest: true }
  if (relation === 'otherSide') return { isOpposite: true, ...(isIn(CROSSED, anchor) && { near: anchor }) }
  if (relation === 'otherCorner') return { isOpposite: true, isFar: true }
  if (relation === 'otherSides') return { along: 'boundary', isRest: true }
  if ((relation === 'eachSide' || relation === 'bothSides') && (anchor === 'garden' || anchor === 'house'))
    return { along: 'boundary', except: ['front', 'back'] }
  if (relation === 'atSides') return { along: 'boundary', except: ['front', 'back'] }
  if (relation === 'there') return { isIt: true }
  if (relation === 'threeSides') return { along: 'boundary', except: ['front'] }
  if (relation === 'end')
    return { ...placeOf('back', anchor), ...((anchor === null || anchor === 'garden') && { isFar: true }) }
  if (relation === 'inside' && anchor === 'garden') return { inGarden: true }
  if (relation === 'inside' && anchor === 'house') return {}
  if (relation === 'to') return anchor && anchor !== 'room' ? { to: anchor } : {}
  if (anchor === 'street') return { side: 'front' }
  if (anchor === 'boundary')
    return { along: 'boundary', ...(isSide(relation) && relation !== 'around' && { side: relation }) }
  if (anchor === 'garden' && (relation === 'around' || relation === 'along'))
    return { along: 'boundary', side: 'around' }
  if (relation === 'back' && anchor === 'garden') return { side: relation, ofHouse: true, isFar: true }
  if (isSide(relation) && (anchor === null || anchor === 'house' || anchor === 'garden'))
    return { side: relation, ...(anchor && { ofHouse: true }) }
  if (anchor === null || anchor === 'garden' || anchor === 'room') return {}
  if ((anchor === 'pool' || anchor === 'terrace') && isSide(relation) && relation !== 'around')
    return { near: anchor, side: relation } // "a hedge behind the pool"
  if (anchor === 'garage' && isSide(relation) && relation !== 'around')
    return { near: anchor, side: relation }
  return {
    near: anchor,
    ...(anchor === 'garage' &&
      isSide(relation) &&
      relation !== 'front' &&
      relation !== 'around' && { beyond: relation }),
    ...(relation === 'inside' && { on: true }),
    ...(relation === 'around' && { isRound: true }),
  }
}

const isSide = (relation: Relation): relation is Side => IS_SIDE.includes(relation)

export const STEP_TOWARDS: Readonly<Record<keyof typeof COMPASS, readonly [x: number, y: number]>> = {
  north: [0, 1],
  south: [0, -1],
  east: [1, 0],
  west: [-1, 0],
  northEast: [1, 1],
  northWest: [-1, 1],
  southEast: [1, -1],
  southWest: [-1, -1],
}
