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
import { OPENING_CHANGES, type OpeningChange, SILLS } from '../../words/openings'
import { JOINTS, LINKS } from '../../words/verbs'
import { type Clause, clausesIn, commaAfter } from './finishes/clauses'
import { readPhrases, type Subject } from './finishes/phrases'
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
}

type Sizes = Partial<Record<'width' | 'height' | 'sill' | 'byWidth' | 'byHeight' | 'bySill', number>>

const OPENING_WORDS = new Lexicon(OPENINGS)
const CHANGE_WORDS = new Lexicon(OPENING_CHANGES)
const SILL_WORDS = new Lexicon(SILLS)
const INSTEAD = new Lexicon({ insteadOf: JOINTS.insteadOf })
const LINK_WORDS = new Lexicon(LINKS)
const ONE_MORE = new Lexicon({
  more: { fr: 'encore 1, 1 autre, 1 de plus, 1 deuxième', en: '1 more, another 1, a second 1, another' },
})
const GROWING: readonly OpeningChange[] = ['larger', 'wider', 'taller', 'smaller'] // "a bigger window" is one that is there
/** "With the ones below". */
const COMPARED = /^(?:ones|below|underneath|above|celles|dessous|dessus)$/
/** Other shapes, doors between rooms, and “one window less”. */
const BEYOND =
  /^(?:entre|between|from|depuis|moins|less|fewer|ronde?s?|round|ovales?|oval|arched|cintree?s?|triangulaires?|triangular)$/
const ALL = /^(?:all|every|each|both|chaque|tou(?:te)?s)$/
const OTHER_WORK = /^(?:remov|supprim|enlev|retir|paint|pein|mov|deplac|decal)/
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
  return isRead && reader.wishes.length > 0 ? reader : null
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
    if (readPhrases(tokens).phrases.some(({ rooms }) => rooms[0]?.kind === 'garage')) this.isOfGarage = true
    const more = ONE_MORE.find(tokens)
    const isOfOther = findNouns(tokens).some(({ from }) => from === more?.to) // "one more bedroom"
    const isOneMore = this.spoken !== null && more !== null && !isOfOther
    const own = this.inRoomBefore(openingIn(tokens), clause)
    const named =
      (own && this.isOfGarage ? asGarageDoor(own) : own) ??
      (isOneMore ? elsewhere(this.spoken!, tokens) : null)
    const changes = new Set(CHANGE_WORDS.findAll(tokens).map(({ id }) => id))
    const isAlike = isOneMore && changes.has('alike')
    const sizes = isAlike ? (this.before?.sizes ?? {}) : sizesIn(tokens, changes)
    const isChange = changes.size > 0 || Object.keys(sizes).length > 0
    const { doing } = takeVerb(tokens)
    const strange = strangeIn(tokens, doing)
    const isOther = !strange || doing.some(({ text }) => OTHER_WORK.test(text))
    if (
      (clause.isRefused && isChange) ||
      clause.isExcepted ||
      clause.isOr ||
      tokens.some(({ text }) => BEYOND.test(text))
    )
      return false
    if (isOther) {
      const isColoured = readPhrases(tokens).phrases.some(({ look }) => look.length > 0) // "… and paint it red"
      if (named || isColoured || (isChange && !strange)) return false
      this.rest.push(...clause.tokens, commaAfter(clause.tokens.at(-1)!))
      return true
    }
    if (isChange && !named && strange.length > 0) return false // "with a glass pane in the middle"
    if (named || isChange)
      this.said.push(...clause.steering, ...clause.tokens.filter((token) => !strange.includes(token)))
    const wish = { changes, sizes, count: countIn(tokens), isNew: false }
    if (this.isOld && this.spoken && (named || changes.has('double'))) {
      this.wishes.push({ ...wish, opening: this.spoken, by: named?.noun ?? this.spoken.noun })
      this.isOld = false
      return true
    }
    const isNew =
      named !== null && !named.isDefinite && !clause.isOld && !GROWING.some((one) => changes.has(one))
    if (isNew && !isPlaced(named)) return false // where it goes, only a click tells
    this.isOld = clause.isOld
    this.spoken = named ?? this.spoken
    if (isNew) this.wishes.push({ ...wish, opening: named, isNew })
    else if (isChange && !clause.isOld) return this.change(wish)
    return true
  }

  /** "The kitchen could do with larger windows". */
  private inRoomBefore(opening: NamedOpening | null, { tokens, steering }: Clause): NamedOpening | null {
    const before = this.roomBefore
    this.roomBefore = opening ? [] : tokens
    const { phrases } = readPhrases(before)
    const rooms = phrases.flatMap((phrase) => phrase.rooms)
    const isJoined = steering.some(({ text }) => /^(?:with|avec)$/.test(text))
    if (!opening?.isDefinite || isPlaced(opening) || !isJoined || rooms.length === 0) return opening
    this.said.push(...phrases.flatMap((phrase) => phrase.tokens))
    return { ...opening, rooms }
  }

  /** "160 wide, sill at 105" is said of one window. */
  private change(wish: Omit<OpeningWish, 'opening'>): boolean {
    const last = this.wishes.at(-1)
    if (!this.spoken) return false
    if (last?.opening !== this.spoken) this.wishes.push({ ...wish, opening: this.spoken })
    else {
      Object.assign(last.sizes, wish.sizes)
      for (const change of wish.changes) last.changes.add(change)
    }
    return true
  }
}

/** "The garage could be a studio, with a window in place of the door". */
const asGarageDoor = (opening: NamedOpening): NamedOpening =>
  opening.noun === 'door' && opening.isDefinite && !opening.isAll
    ? { ...opening, noun: 'garageDoor', rooms: [], sides: [], storey: null }
    : opening

/** "One more on the back wall". */
function elsewhere(opening: NamedOpening, tokens: readonly Token[]): NamedOpening {
  const { phrases } = readPhrases(tokens)
  const rooms = phrases.flatMap((phrase) => phrase.rooms)
  const sides = phrases.flatMap((phrase) => phrase.sides)
  return { ...opening, isAll: false, isDefinite: false, sides, ...(rooms.length > 0 && { rooms }) }
}

const isPlaced = ({ rooms, sides, storey }: Subject) => rooms.length + sides.length > 0 || storey !== null

/** "A bay that opens onto the terrace": where it looks follows from its room. */
function withoutOutlook(tokens: readonly Token[]): Token[] {
  const at = tokens.findIndex(({ text }) => OUTLOOK.test(text))
  return at > 0 ? tokens.slice(0, at) : [...tokens]
}

const OUTLOOK = /^(?:qui|which|donnant|onto|overlooking|facing|leading|opening)$/

const countIn = (tokens: readonly Token[]) => {
  const [found] = OPENING_WORDS.findAll(tokens)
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
  const isAll = !isOnly && (isPlural(word) || tokens.some(({ text }) => ALL.test(text)))
  return {
    noun,
    isAll,
    isDefinite: isOnly || isAll || articleBefore(tokens, found.from) !== 'indefinite',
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
  const isThing = findNouns(others).some(({ id }) => !isIn(OPENINGS, id) && id !== 'usualRoom')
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
