/**
 * Doors and windows that are there and are named by their kind, room, storey or side: another size or place for them, or
 * another kind instead. "The kitchen window: 1.60 wide, sill at 1.05", "swap the front door for a double one".
 */
import { productIn, saidLengthIn } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, findNouns, isPlainNumber, isPlural } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import { OPENING_CHANGES, type OpeningChange, OUTWARDS, SILLS } from '../../words/openings'
import { JOINTS, LINKS, REFUSALS, type Verb } from '../../words/verbs'
import { type Clause, clausesIn, commaAfter } from './finishes/clauses'
import { type Part, readPhrases, type Subject } from './finishes/phrases'
import { inMetres } from './openings'
import { glazedDoor } from './openingsMeant'

export type OpeningNoun = Exclude<keyof typeof OPENINGS, 'velux' | 'hole'>

export interface NamedOpening extends Subject {
  noun: OpeningNoun
  isAll: boolean
  isDefinite: boolean
}

export interface OpeningWish {
  opening: NamedOpening
  changes: Set<OpeningChange>
  sizes: Sizes
  by?: OpeningNoun // comes instead
  count: number
  isNew: boolean
  outwards: keyof typeof OUTWARDS | null // where a new one leads
}

type Sizes = Partial<Record<'width' | 'height' | 'sill' | 'byWidth' | 'byHeight' | 'bySill', number>>

const OPENING_WORDS = new Lexicon(OPENINGS)
export const CHANGE_WORDS = new Lexicon(OPENING_CHANGES)
const SILL_WORDS = new Lexicon(SILLS)
const REFUSED = new Lexicon(REFUSALS)
const OUTSIDE_WORDS = new Lexicon(OUTWARDS)
const INSTEAD = new Lexicon({ insteadOf: JOINTS.insteadOf })
const LINK_WORDS = new Lexicon(LINKS)
const ONE_MORE = new Lexicon({
  more: { fr: 'encore 1, 1 autre, 1 de plus, 1 deuxième', en: '1 more, another 1, a second 1, another' },
})
/** "A bigger window" is one that is there. */
const OF_THOSE_THERE: readonly OpeningChange[] = ['larger', 'wider', 'taller', 'smaller', 'fewer', 'removed']
/** "Take the shutters off the kitchen window". */
const BESIDE: ReadonlySet<Part> = new Set([
  'shutters',
  'joinery',
  'roof',
  'floor',
  'covering',
  'ceiling',
  'tiles',
])
const FROM = /^(?:from|depuis)$/
const THOSE = /^(?:celles?|ones?|1)$/
const isSeveral = ({ text }: Token) => text === 'ones' || text === 'celles'
/** "With the ones below". */
const COMPARED = /^(?:ones|below|underneath|above|celles|dessous|dessus)$/
/** Other shapes, and doors between rooms. */
const BEYOND =
  /^(?:entre|between|from|depuis|ronde?s?|round|ovales?|oval|arched|cintree?s?|triangulaires?|triangular|moitie|half)$/
const ALL = /^(?:all|every|each|both|chaque|tou(?:te)?s)$/
const OTHER_WORK = /^(?:paint|pein|mov|deplac|decal)/
const GLAZED_DOOR = { noun: 'frenchWindow', isDefinite: false, storey: 'ground' }
/** Metres; whoever says less tells by how much. */
const LEAST_SIZE = 0.6

interface Read {
  wishes: readonly OpeningWish[]
  said: readonly Token[]
  rest: readonly Token[] // clauses that ask for something else
}

/** Of what the last request spoke. */
type Spoken = Pick<OpeningWish, 'opening' | 'sizes'>

/** Null where not all that is said of an opening is understood. */
export function readOpeningWishes(tokens: readonly Token[], before: Spoken | null): Read | null {
  const reader = new OpeningReader(before)
  const isRead = clausesIn(tokens)
    .flatMap(oldFirst)
    .every((clause) => reader.read(clause))
  const isPlacedAll = reader.wishes.every(
    ({ isNew, opening, outwards }) => !isNew || outwards || isPlaced(opening),
  ) // else only a click tells
  return isRead && isPlacedAll && reader.wishes.length > 0 ? reader : null
}

class OpeningReader implements Read {
  readonly wishes: OpeningWish[] = []
  readonly said: Token[] = []
  readonly rest: Token[] = []
  private isOld = false // the clause before named what goes
  private roomBefore: readonly Token[] = [] // the clause before, where it names no opening
  private isOfGarage = false // “the door” is its own

  private spoken: NamedOpening | null

  constructor(private readonly before: Spoken | null) {
    this.spoken = before?.opening ?? null
  }

  read(clause: Clause): boolean {
    const tokens = withoutOutlook(clause.tokens)
    if (clause.isOr && this.wishes.length > 0) {
      this.said.push(...clause.steering, ...clause.tokens)
      return true // "a second window, or a larger one": the first that was said
    }
    const out = OUTSIDE_WORDS.find(clause.tokens)
    const outwards = out?.id ?? null
    if (readPhrases(tokens).phrases.some(({ rooms }) => rooms[0]?.kind === 'garage')) this.isOfGarage = true
    const { said, doing } = takeVerb(tokens)
    const more = ONE_MORE.find(tokens)
    const isOfOther = findNouns(tokens).some(({ from }) => from === more?.to) // "one more bedroom"
    const isOneMore = this.spoken !== null && more !== null && !isOfOther
    const isThose = this.spoken !== null && !isOneMore && tokens.some(({ text }) => THOSE.test(text)) // "the ones on the north side"
    const own = this.inRoomBefore(openingIn(tokens), clause)
    const named =
      (own && this.isOfGarage ? asGarageDoor(own) : own) ??
      (isOneMore || this.isPutElsewhere(tokens, said)
        ? elsewhere(this.spoken!, tokens)
        : isThose
          ? thoseIn(this.spoken!, tokens)
          : null)
    const changes = new Set(CHANGE_WORDS.findAll(tokens).map(({ id }) => id))
    if (said === 'remove') changes.add('removed')
    const isFilled = this.wishes.at(-1)?.changes.has('removed') === true && isWallAlone(tokens)
    if (isFilled) {
      this.said.push(...clause.steering, ...clause.tokens) // "take the window out and put a wall back"
      return true
    }
    const isAlike = isOneMore && changes.has('alike')
    const sizes = isAlike ? (this.before?.sizes ?? {}) : sizesIn(tokens, changes)
    const isChange = changes.size > 0 || Object.keys(sizes).length > 0
    const strange = strangeIn(tokens, doing)
    const isOther = !strange || doing.some(({ text }) => OTHER_WORK.test(text))
    if (
      (clause.isRefused && isChange) ||
      (own && isChange && isOnlyPlace(tokens)) ||
      clause.isExcepted ||
      clause.isOr ||
      (named && tokens.some(({ text }) => BEYOND.test(text) && !(outwards && FROM.test(text))))
    )
      return false
    const { phrases } = readPhrases(tokens)
    const isOfPart = phrases.some(({ parts }) => parts.length > 0) // "a flat roof"
    const last = this.wishes.at(-1)
    const isAlsoGone = !strange && said === null && last?.changes.has('removed') // "… and the shed"
    const isOnWindow =
      changes.has('removed') && phrases.some(({ parts }) => parts.some((part) => BESIDE.has(part)))
    if (isAlsoGone || isOnWindow) return false
    const [place] = phrases.filter(isPlaced)
    if (last?.isNew && !isPlaced(last.opening) && !named && !isOther && place) {
      last.opening = { ...last.opening, rooms: place.rooms, sides: place.sides, storey: place.storey } // "2 more windows, right-hand side"
      this.said.push(...tokens)
      return true
    }
    if (isOther || (!named && !isChange && isOfPart)) {
      const isColoured = phrases.some(({ look }) => look.length > 0) // "… and paint it red"
      if (named || isColoured || (isChange && !strange)) return false
      this.rest.push(...clause.tokens, commaAfter(clause.tokens.at(-1)!))
      return true
    }
    if (isChange && !named && strange.length > 0) return false // "with a glass pane in the middle"
    if (named && out) this.said.push(...clause.tokens.slice(out.from, out.to))
    if (named || isChange)
      this.said.push(...clause.steering, ...clause.tokens.filter((token) => !strange.includes(token)))
    if (named && outwards && isChange && named.isDefinite && named.sides.length === 0) {
      if (named.noun === 'door') Object.assign(named, GLAZED_DOOR) // "the door to the terrace"
      named.sides = [outwards === 'front' ? 'front' : 'back']
    }
    const wish = { changes, sizes, count: countIn(tokens), isNew: false, outwards }
    if (this.isOld && this.spoken && (named || changes.has('double'))) {
      this.wishes.push({ ...wish, opening: this.spoken, by: named?.noun ?? this.spoken.noun })
      this.isOld = false
      return true
    }
    const isNew =
      named !== null && !named.isDefinite && !clause.isOld && !OF_THOSE_THERE.some((one) => changes.has(one))
    if (isNew && named.noun === 'door' && outwards && outwards !== 'front' && !this.isOfGarage)
      named.noun = 'frenchWindow' // "a door from the living room to the terrace"
    if (isNew && REFUSED.find(tokens)) return false // "we don't need a window there"
    if (isNew && isThose && (said !== 'make' || this.wishes.at(-1)?.isNew)) return true // "the study has no door, give it one"
    this.isOld = clause.isOld
    this.spoken = named ?? this.spoken
    if (isNew) this.wishes.push({ ...wish, opening: named, isNew })
    else if (isChange && !clause.isOld) return this.change(wish)
    return true
  }

  /** "Scrap that window, put it in the kitchen instead". */
  private isPutElsewhere(tokens: readonly Token[], said: Verb | null): boolean {
    const isIt = tokens.some(({ text }) => /^(?:it|la|le)$/.test(text))
    const isGone = this.wishes.at(-1)?.changes.has('removed') === true
    return (
      isGone && isIt && said === 'make' && readPhrases(tokens).phrases.some(({ rooms }) => rooms.length > 0)
    )
  }

  /** "The kitchen could do with larger windows". */
  private inRoomBefore(opening: NamedOpening | null, { tokens, steering }: Clause): NamedOpening | null {
    const before = this.roomBefore
    this.roomBefore = opening ? [] : tokens
    const { phrases } = readPhrases(before)
    const rooms = phrases.flatMap((phrase) => phrase.rooms)
    const isJoined = opening?.isDefinite && steering.some(({ text }) => /^(?:with|avec)$/.test(text))
    const isThere = tokens.some(({ text }) => /^(?:there|la)$/.test(text)) // "… from the kitchen, so cut a door there"
    if (!opening || isPlaced(opening) || !(isJoined || isThere) || rooms.length === 0) return opening
    this.said.push(...phrases.flatMap((phrase) => phrase.tokens))
    return { ...opening, rooms }
  }

  /** "160 wide, sill at 105" is said of one window. */
  private change(wish: Omit<OpeningWish, 'opening'>): boolean {
    const last = this.wishes.at(-1)
    if (!this.spoken) return false
    if (last?.opening !== this.spoken) this.wishes.push({ ...wish, opening: this.spoken })
    else {
      if (wish.changes.has('removed')) last.isNew = false // "there is a window in the pantry, get rid of it"
      Object.assign(last.sizes, wish.sizes)
      for (const change of wish.changes) last.changes.add(change)
    }
    return true
  }
}

/** "Remove the plants in front of the window": it only tells where they are. */
function isOnlyPlace(tokens: readonly Token[]): boolean {
  const at = OPENING_WORDS.find(tokens)?.from ?? 0
  return tokens.slice(Math.max(0, at - 3), at).some(({ text }) => BEFORE_IT.test(text))
}
const BEFORE_IT =
  /^(?:devant|sous|derriere|contre|pres|cote|under|below|beside|near|behind|by|next|front|outside)$/

const isWallAlone = (tokens: readonly Token[]) => {
  const things = findNouns(tokens)
  return things.length > 0 && things.every(({ from }) => /^(?:murs?|walls?)$/.test(tokens[from]!.text))
}

/** "The garage could be a studio, with a window in place of the door". */
const asGarageDoor = (opening: NamedOpening): NamedOpening =>
  opening.noun === 'door' && opening.isDefinite && !opening.isAll
    ? { ...opening, noun: 'garageDoor', rooms: [], sides: [], storey: null }
    : opening

/** "One more on the back wall". */
const elsewhere = (opening: NamedOpening, tokens: readonly Token[]): NamedOpening => ({
  ...placedAs(opening, tokens),
  ...{ isAll: false, isDefinite: false },
  sides: readPhrases(tokens).phrases.flatMap((phrase) => phrase.sides),
})

/** "Scrap the ones on the east", "take one out", "… on the street side, get rid of one upstairs". */
function thoseIn(opening: NamedOpening, tokens: readonly Token[]): NamedOpening {
  const isOne = tokens.some(({ value }) => value === 1)
  const isAll = !isOne && (opening.isAll || tokens.some(isSeveral))
  return { ...placedAs(opening, tokens), isAll, isDefinite: !isOne }
}

function placedAs(opening: NamedOpening, tokens: readonly Token[]): NamedOpening {
  const { phrases } = readPhrases(tokens)
  const rooms = phrases.flatMap((phrase) => phrase.rooms)
  const sides = phrases.flatMap((phrase) => phrase.sides)
  const storey = phrases.find((phrase) => phrase.storey)?.storey ?? opening.storey
  return { ...opening, storey, ...(rooms.length > 0 && { rooms }), ...(sides.length > 0 && { sides }) }
}

const isPlaced = ({ rooms, sides, storey }: Subject) => rooms.length + sides.length > 0 || storey !== null

/** "A bay that opens onto the terrace", "a door into the garden": the application looks for a wall on that side. */
function withoutOutlook(tokens: readonly Token[]): Token[] {
  const isInName = (to: number) => OPENING_WORDS.findAll(tokens).some((one) => one.from < to && to <= one.to) // "accès au jardin"
  const out = OUTSIDE_WORDS.findAll(tokens).find(({ to }) => !isInName(to))
  const seen = tokens.findIndex(({ text }) => OUTLOOK.test(text))
  if (out && (seen < 0 || out.from < seen)) {
    const between = { ...tokens[out.from]!, text: 'dans' } // "une porte | pour sortir | du garage" is no garage door
    return [...tokens.slice(0, out.from), between, ...tokens.slice(out.to)]
  }
  return seen > 0 ? tokens.slice(0, seen) : [...tokens]
}

const OUTLOOK = /^(?:qui|which|donnant|onto|overlooking|facing|leading|opening)$/

/** "One of the kitchen windows". */
const isOneOfSeveral = ({ value }: Token, i: number, tokens: readonly Token[]) =>
  value === 1 && /^(?:of|des|de)$/.test(tokens[i + 1]?.text ?? '')

const countIn = (tokens: readonly Token[]) => {
  const [found] = OPENING_WORDS.findAll(tokens)
  if (tokens.some(isOneOfSeveral)) return 1
  const number = tokens.slice(Math.max(0, (found?.from ?? 0) - 2), found?.from ?? 0).find(isPlainNumber)
  return number?.value ?? 1
}

/** The door or window of which a request speaks; of two only the first can be what is changed. */
export function openingIn(tokens: readonly Token[]): NamedOpening | null {
  const [found] = OPENING_WORDS.findAll(tokens)
  if (!found || found.id === 'velux' || found.id === 'hole') return null
  const word = tokens.slice(found.from, found.to)
  const noun = glazedDoor({ noun: found.id, tokens: [...tokens], word }) ?? found.id
  const { phrases } = readPhrases(tokens)
  const isOnly = found.id === 'entranceDoor' || found.id === 'garageDoor'
  const isPair = tokens[found.from - 1]?.text === 'double' // "double doors" are one
  const article = articleBefore(tokens, found.from)
  const isSome =
    tokens.slice(0, found.from).some(isOneOfSeveral) || (countIn(tokens) > 1 && article !== 'definite') // "2 more windows"
  const isAll =
    !isOnly &&
    !isPair &&
    !isSome &&
    (isPlural(word) ||
      tokens.slice(Math.max(0, found.from - 3), found.from).some(({ text }) => ALL.test(text)))
  return {
    noun,
    isAll,
    isDefinite: isOnly || isAll || (!isSome && article !== 'indefinite'),
    parts: [],
    isHouse: false,
    rooms: isOnly ? [] : phrases.flatMap(({ rooms }) => rooms),
    storey: isOnly ? null : (phrases.find(({ storey }) => storey)?.storey ?? null),
    sides: isOnly ? [] : phrases.flatMap(({ sides }) => sides),
  }
}

/** "A double door in place of the garage door" is said the other way round. */
function oldFirst(clause: Clause): Clause[] {
  const [instead] = INSTEAD.findAll(clause.tokens)
  if (!instead) return [clause]
  const [made, old] = [clause.tokens.slice(0, instead.from), clause.tokens.slice(instead.to)]
  const steering = clause.tokens.slice(instead.from, instead.to)
  return [
    { ...clause, tokens: old, isOld: true, steering: [...clause.steering, ...steering] },
    { ...clause, tokens: made, isFirst: false, steering: [] },
  ]
}

/** Words that say more than is understood; null where another thing is named. */
function strangeIn(tokens: readonly Token[], doing: readonly Token[]): readonly Token[] | null {
  const { others, phrases } = readPhrases(tokens)
  const isColoured = phrases.some(({ look }) => look.length > 0)
  const own = OPENING_WORDS.findAll(tokens).flatMap(({ from, to }) => tokens.slice(from, to)) // "porte de service"
  const isThing = findNouns(others).some(
    ({ id, from }) => !isIn(OPENINGS, id) && id !== 'usualRoom' && !own.includes(others[from]!),
  )
  if (isColoured || isThing) return null
  const tables: readonly Lexicon<string>[] = [OPENING_WORDS, CHANGE_WORDS, SILL_WORDS]
  const known = tables.flatMap((words) => words.findAll(tokens))
  const isKnown = (token: Token) =>
    doing.includes(token) ||
    LINK_WORDS.matchAt([token], 0) !== null ||
    known.some(({ from, to }) => tokens.slice(from, to).includes(token))
  return unknownWords(others).filter((token) => !isKnown(token) && !COMPARED.test(token.text))
}

function sizesIn(tokens: readonly Token[], changes: ReadonlySet<OpeningChange>): Sizes {
  const both = productIn({ tokens: [...tokens] })
  if (both) {
    const [width, height] = both.sides.map(inMetres)
    return { width: width!, height: height! }
  }
  const lengths = tokens.filter(({ unit }) => unit === 'm')
  const sill = SILL_WORDS.find(tokens)
  const [first] = lengths
  if (!first) return {}
  if (sill) {
    const isStep = /^(?:de|d|by)$/.test(tokens[tokens.indexOf(first) - 1]?.text ?? '')
    return isStep ? { bySill: -first.value! } : { sill: first.value! }
  }
  const high = saidLengthIn({ tokens: [...tokens] }, 'height') ?? (changes.has('taller') ? first : undefined)
  const wide = lengths.find((length) => length !== high)
  const grown = (side: 'width' | 'height', value: number) =>
    value >= LEAST_SIZE ? { [side]: value } : { [side === 'width' ? 'byWidth' : 'byHeight']: value }
  return {
    ...(wide && grown('width', wide.value!)),
    ...(high && grown('height', high.value!)),
  }
}
