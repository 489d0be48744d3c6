/**
 * What a request says of the finishes of a house that stands: which parts of it, where, and how they are to look. A place
 * that is named holds for what comes after it ("bedroom 2: walls blue, floor oak"), and a colour for all that was listed
 * before it ("the shutters and the front door in green").
 *
 * Null wherever a clause with a colour is not understood as a whole: it may be about anything.
 */
import { Lexicon } from '../../../language/lexicon'
import { articleBefore, findNouns, isPlainNumber } from '../../../language/nouns'
import { takeVerb } from '../../../language/takeVerb'
import { type Token, textOf } from '../../../language/tokens'
import { COVERINGS } from '../../../words/finishes'
import { PLANTS } from '../../../words/garden'
import { isIn } from '../../../words/nouns'
import { VERBS } from '../../../words/verbs'
import { REST } from '../facadeSides'
import { type Clause, clausesIn, commaAfter } from './clauses'
import { isJudged, isOfThing, isStatement, isTooMuch, isWeighing, meaningOf } from './meaning'
import {
  hasLook,
  isOtherHalf,
  type Part,
  type Phrase,
  type RoomSaid,
  readPhrases,
  type Subject,
} from './phrases'
import { hasPlace, isInRooms, isNamed, placeOf, subjectOf, together, withPartOf } from './subjects'

export interface Finish extends Subject, Pick<Phrase, 'look' | 'shade' | 'isComplaint' | 'isVaried'> {
  spared?: readonly RoomSaid[]
  like?: Part // that has the colour already
  isNext: boolean // one of the rooms that were named, whichever has no colour yet
}

export interface Finishes {
  finishes: readonly Finish[]
  said: readonly Token[] // the words that were understood, besides those of the looks
  rest: readonly Token[] // whole clauses that ask for something else
  isOpen: boolean // "less yellow" names no other colour
}

/** What the conversation spoke of before. */
export interface Spoken {
  subjects: readonly Subject[]
  look?: readonly Token[] // for "the same in the kitchen"
  where: Subject | null
}

const KEEP_WORDS = new Lexicon({ keep: VERBS.keep })
const COVERING_WORDS = new Lexicon(COVERINGS)
const OURS = /^(?:notre|ours|mienne|mine)$/
/** "Green, but more of a sage". */
const RATHER = /^(?:more|rather|plutot)$/
const IT = /^(?:it|them|la|le|les|that|ca|one|ones)$/

export function readFinishes(tokens: readonly Token[], before: Spoken): Finishes | null {
  const isOfOneWall = tokens.some(({ text }) => /^(?:seul|celui|only|just)$/.test(text))
  const reader = new FinishReader(before, isOfOneWall)
  if (!clausesIn(tokens).every((clause) => reader.read(clause))) return null
  reader.end()
  const isRead = reader.finishes.length > 0 || reader.isOpen || reader.isShared
  return isRead && !reader.isUndone ? reader : null
}

const USUAL_SHUTTERS: readonly Token[] = [{ text: 'white', source: 'white', start: 0, end: 5 }]
const ROOF: Subject = { parts: ['roof'], isHouse: false, rooms: [], storey: null, sides: [] }
const PLAIN = { shade: null, isComplaint: false, isVaried: false }
const SIDES = ['front', 'back', 'left', 'right'] as const
const KEPT: ReturnType<typeof meaningOf> = { meaning: 'said', strange: [] }

class FinishReader implements Finishes {
  readonly finishes: Finish[] = []
  readonly said: Token[] = []
  readonly rest: Token[] = []
  isOpen = false
  isShared = false // a thing in the garden got the colour of what was named before it
  private listed: Subject[] = [] // named, and waiting for their colour
  private spoken: readonly Subject[] // what "it" is, and a colour by itself
  private where: Subject | null // for what comes after it
  private isAfterOther = false
  private isAfterMore = false // that was said of the same thing: "the front door: wider, red"
  private restBefore = 0 // what was left when a part of the house was named last
  private isWeighing = false // one colour against another
  private told: readonly Token[] = [] // the look of something else: "all is brick here, do the same for ours"
  private uncoloured: Token[] = [] // the ends of what was left, where a thing waits for its colour
  private excepted: Subject[] = [] // they may get a colour of their own
  private words: readonly Token[] = [] // that named what was spoken of last
  isUndone = false // a change was asked for that is none of colour
  private isWaiting = false // for the colour to which something changes
  private isHanging = false // "shutters upstairs" name no colour, and need none
  private before = 0 // the finishes of the sentences before

  constructor(
    { subjects, where, look = [] }: Spoken,
    private readonly isOfOneWall: boolean,
  ) {
    this.spoken = subjects
    this.where = where
    this.told = look
  }

  /** False where nothing can be made of the request here. */
  read(said: Clause): boolean {
    const clause = { ...said, tokens: withoutBackdrop(said.tokens) }
    this.said.push(...said.tokens.filter((token) => !clause.tokens.includes(token)))
    const { phrases: read, others, steering } = readPhrases(clause.tokens)
    const phrases = read.map((one) =>
      one.isSingleWall && one.rooms.length > 0 && this.isOfOneWall ? { ...one, isOneWall: true } : one,
    )
    this.said.push(...clause.steering)
    if (this.readOneWall(clause, phrases)) return true
    if (clause.isExcepted) return this.except(clause, phrases)
    if (clause.isRefused) {
      const named = phrases.filter(isNamed)
      if (named.length > 0) this.spoken = named.map(subjectOf)
      this.said.push(...clause.tokens)
      return true
    }
    const isKept = KEEP_WORDS.find(clause.tokens) !== null && findNouns(others).length === 0
    const { meaning, strange } = isKept ? KEPT : meaningOf(clause, phrases, others)
    if (meaning === 'unclear') return false
    if (meaning === 'other') return this.leave(clause, phrases, others)
    const looks = phrases.flatMap(({ look }) => look)
    const understood = [...others, ...steering, ...phrases.flatMap((phrase) => phrase.tokens)]
    this.said.push(...understood.filter((token) => !strange.includes(token) && !looks.includes(token)))
    if (clause.isFirst) this.end()
    const isWeighedToo =
      this.isWeighing && clause.steering.some(({ text }) => /^(?:et|and|ou|or)$/.test(text))
    this.isWeighing = isWeighedToo || isWeighing(clause.tokens)
    const isTold = meaning === 'told' || clause.isChoice || isWeighedToo
    if (phrases.some(({ look }) => look.length > 0) && isTooMuch(clause.tokens, looks)) this.isOpen = true
    const isStated = isTold || clause.tokens.some(isStatement)
    if (isKept || clause.isChoice || isJudged(clause.tokens, looks)) this.said.push(...clause.tokens)
    if (isTold) this.told = looks.length > 0 ? looks : this.told
    const isOfTold = !isTold && this.told.length > 0 && this.finishes.length === 0 && takesIt(clause.tokens)
    const isChange = !isKept && !clause.isOld && takeVerb(clause.tokens).said !== null
    if (isChange && meaning === 'said' && phrases.some(isNamed) && !phrases.some(hasLook))
      this.isWaiting = true
    const isPlaceAlone = /^(?:in|dans)$/.test(clause.tokens[0]!.text) // "purple walls! In the kitchen!"
    const isRead = phrases.every((said) => {
      const phrase =
        isOfTold && (isNamed(said) || said.isSame) && said.look.length === 0 && said.shade === null
          ? { ...said, isSame: false, look: this.told, parts: this.partsAgain(said) }
          : said
      const last = this.finishes.at(-1)
      const isPlain = isKept || !hasLook(phrase)
      if (last && isPlain && hasPlace(phrase) && narrows(phrase, last, isPlaceAlone)) {
        Object.assign(last, placeOf(phrase))
        this.spoken = [subjectOf(last)]
      } else if (last && isPlain && !isKept && isPartOfRoom(phrase, last)) this.refine(phrase)
      else if (!isKept && (isPlain || isTold)) this.name(phrase, clause.tokens, isStated)
      else if (!isKept) return this.finish(phrase, clause, others)
      return true
    })
    this.isAfterOther = false
    this.isAfterMore = false
    return isRead
  }

  /** "The kitchen in red, but only one wall, the others white". */
  private readOneWall({ tokens, isExcepted }: Clause, [phrase, other]: readonly Phrase[]): boolean {
    const last = this.finishes.at(-1)
    if (!last || last.rooms.length === 0 || !phrase || other || isExcepted) return false
    const isOfRest = last.isOneWall && phrase.look.length > 0 && tokens.some(({ text }) => REST.test(text))
    const isNarrowed = this.isOfOneWall && phrase.isSingleWall && !hasLook(phrase) && !hasPlace(phrase)
    if (isNarrowed) Object.assign(last, { parts: ['walls'], isOneWall: true })
    else if (isOfRest)
      this.finishes.splice(-1, 0, { ...last, isOneWall: false, look: phrase.look, shade: phrase.shade })
    else return false
    this.said.push(...tokens.filter((token) => !phrase.look.includes(token)))
    return true
  }

  /** "Same in the kitchen": its floor, where a floor was spoken of; and shutters "in front too". */
  private partsAgain(said: Phrase): readonly Part[] {
    const [before] = this.spoken
    const isAgain = before && (said.rooms.length > 0 ? isInRooms(before) : hasPlace(said) && !said.isHouse)
    return said.parts.length === 0 && isAgain ? before.parts : said.parts
  }

  /** "The kitchen in yellow, the walls", "…, floor and walls". */
  private refine(phrase: Phrase) {
    const last = this.finishes.at(-1)!
    if (last.parts.length === 0) last.parts = phrase.parts
    else this.finishes.push({ ...last, parts: phrase.parts })
  }

  /** "Tiles in the kitchen, the bathroom and the study": what is named last shares the look before it. */
  end() {
    if (this.isHanging && this.finishes.length === this.before) {
      for (const subject of this.listed)
        this.finishes.push({ ...subject, look: USUAL_SHUTTERS, ...PLAIN, isNext: false })
      this.listed = []
      this.isWaiting = false
    }
    this.isHanging = false
    this.uncoloured = []
    if (this.isWaiting) this.isUndone = true
    this.isWaiting = false
    const last = this.finishes.at(-1)
    if (last && isPlacedLast(last))
      for (const one of this.finishes.slice(this.before))
        if (isInRooms(one) && !hasPlace(one) && !one.parts.includes('windows'))
          Object.assign(one, placeOf(last))
    this.shareLast()
    this.before = this.finishes.length
  }

  private shareLast() {
    const last = this.finishes.at(-1)
    const shared = last && this.finishes.length > this.before ? this.listed : []
    for (const subject of shared)
      if (subject.parts.length + subject.rooms.length > 0)
        this.finishes.push({ ...last!, ...withPartOf(last, subject) })
    this.listed = []
  }

  /** "Every bedroom, except bedroom 4". */
  private except({ tokens }: Clause, phrases: readonly Phrase[]): boolean {
    const last = this.finishes.at(-1)
    if (
      last &&
      tokens.some(({ value }) => value === 1) &&
      phrases.some(({ parts }) => parts.join() === 'walls')
    ) {
      this.excepted = [{ ...subjectOf(last), parts: ['walls'], isOneWall: true }] // "the lounge white except one wall, in terracotta"
      this.said.push(...tokens)
      return true
    }
    if (
      last &&
      phrases.length > 0 &&
      phrases.every((phrase) => phrase.parts.length > 0 && !hasLook(phrase))
    ) {
      this.excepted = phrases.map(subjectOf) // "the house white except the shutters, green"
      this.said.push(...tokens)
      return !this.excepted.some(({ parts }) => last.parts.some((part) => parts.includes(part)))
    }
    const sides = phrases.flatMap((phrase) => phrase.sides)
    const all = last ?? this.listed.at(-1)
    if (all && sides.length > 0 && all.rooms.length === 0 && !phrases.some(hasLook)) {
      all.sides = SIDES.filter((side) => !sides.includes(side)) // "shutters everywhere except at the back"
      this.said.push(...tokens)
      return true
    }
    const rooms = phrases.flatMap((phrase) => phrase.rooms)
    const isOfRooms = phrases.every((phrase) => phrase.parts.length === 0 && !hasLook(phrase))
    const isOneOfThem = last?.rooms.length === 1 && rooms.every(({ kind }) => kind === last.rooms[0]!.kind)
    if (!last || !isOfRooms || rooms.length === 0 || !isOneOfThem) return false
    last.spared = rooms
    this.said.push(...tokens)
    return true
  }

  private leave({ tokens }: Clause, phrases: readonly Phrase[], others: readonly Token[]): boolean {
    const named = phrases.filter(isNamed)
    const isOfLast = named.length === 0 && findNouns(tokens).length === 0 && this.words.length > 0
    const comma = commaAfter(tokens.at(-1)!)
    const looks = isOfThing(phrases, tokens, others) ? phrases.flatMap(({ look }) => look) : []
    if (looks.length > 0) this.told = looks // "the shed red and the house in the same colour"
    if (looks.length > 0) {
      this.colourThings(looks)
      this.isWaiting = false
    }
    for (const subject of looks.length > 0 ? this.listed.splice(0) : [])
      this.finishes.push({ ...subject, look: copyOf(looks), ...PLAIN, isNext: false }) // "the front door and the shed in red"
    if (isOfLast) this.rest.push(...this.words, comma) // "garage door white, 3 m wide"
    this.rest.push(...this.withSameLook(tokens, phrases), comma)
    if (looks.length === 0 && isBareThing(tokens)) this.uncoloured.push(comma)
    const parts = named.filter((phrase) => phrase.parts.length > 0)
    const [room] = named.flatMap((phrase) => (phrase.rooms.length > 0 ? [phrase] : []))
    if (parts.length > 0) this.spoken = parts.map(subjectOf) // "widen the front door and paint it red"
    if (room) this.where = subjectOf(room)
    this.isAfterMore = isOfLast || (parts.length === 1 && findNouns(others).length === 0)
    if (!isOfLast) this.isAfterOther = parts.length === 0
    return true
  }

  /** "The shed and the front door in red": who reads of the shed is told the colour. */
  private colourThings(look: readonly Token[]) {
    for (const end of this.uncoloured.splice(0)) this.rest.splice(this.rest.indexOf(end), 0, ...copyOf(look))
  }

  /** "The shutters in blue and the shed the same": who reads of the shed is told the colour. */
  private withSameLook(tokens: readonly Token[], phrases: readonly Phrase[]): readonly Token[] {
    const look = this.finishes.at(-1)?.look ?? this.told
    const same = phrases
      .filter((phrase) => phrase.isSame && !isNamed(phrase))
      .flatMap((phrase) => phrase.tokens)
    const isToMatch = same.some(({ text }) => /^(?:match|assorti|pareil|same$)/.test(text)) // and no "bench too"
    const isThere = findNouns(tokens).some(({ from }) => {
      const article = articleBefore(tokens, from)
      return article === 'definite' || (article === null && isToMatch)
    })
    if (same.length === 0 || look.length === 0 || !isThere) return tokens
    this.said.push(...same)
    this.isShared = true
    return [...tokens.filter((token) => !same.includes(token)), ...copyOf(look)]
  }

  private name(phrase: Phrase, tokens: readonly Token[], isStated: boolean) {
    if (!isNamed(phrase)) return
    const isThere = !hasPlace(phrase) && this.where && isInRooms(phrase)
    const subject = { ...subjectOf(phrase), ...(isThere && placeOf(this.where!)) }
    this.spoken = [subject]
    if (phrase.parts.length > 0) {
      this.words = phrase.tokens
      this.restBefore = this.rest.length
    }
    if (phrase.rooms.length > 0 || (hasPlace(phrase) && phrase.parts.length === 0))
      this.where = subjectOf(phrase)
    if (isStated) return
    const isPartOfPlaces =
      isInRooms(phrase) &&
      !hasPlace(phrase) &&
      this.listed.length > 0 &&
      this.listed.every((one) => one.parts.length === 0)
    if (isPartOfPlaces)
      this.listed = this.listed.map((place) => ({ ...subjectOf(phrase), ...placeOf(place) })) // "lounge and kitchen: the floor"
    else this.listed.push(subject)
    this.isHanging =
      this.listed.every(({ parts }) => parts.join() === 'shutters') && !isDefinite(phrase, tokens)
  }

  private finish(
    phrase: Phrase,
    { tokens, steering, isOr, isFirst }: Clause,
    others: readonly Token[],
  ): boolean {
    const isJoined = steering.some(({ text }) => WITH.test(text))
    const isOfPart = phrase.parts.length > 0 && steering.some(({ text }) => BUT.test(text)) // "nice house, but a slate roof"
    if (isJoined || isOfPart) this.listed = this.listed.filter((one) => !one.isHouse)
    const isLookFirst = phrase.look.length > 0 && phrase.tokens[0] === phrase.look[0]
    if (isLookFirst && this.finishes.length > this.before && isPlacedLast(this.finishes.at(-1)!))
      this.shareLast() // "oak in the lounge and the hall, tiles in the kitchen"
    const last = this.finishes.at(-1)
    const isBare = !isNamed(phrase)
    const isPlant = findNouns(phrase.look).some(({ id }) => isIn(PLANTS, id))
    if (isBare && isPlant && this.rest.length > 0) return false // "a bed on both sides of the door, lavender"
    const mayBeOfOther =
      this.rest.length > (isBare ? this.restBefore : 0) && !this.isAfterMore && phrase.rooms.length === 0
    if (mayBeOfOther && (isJoined || !isDefinite(phrase, tokens))) return false // "a playhouse, red roof", "the shed, with the roof in tiles"
    if (phrase.isComplaint && isBare && this.rest.length > 0) return true // “a bigger window, it is too dark in there”
    if (isOr && isBare) return true // "white or cream": the first that was said
    const isOfLight = phrase.shade !== null && phrase.look.length === 0 && !phrase.isHouse
    if (isOfLight && phrase.parts.length === 0 && !isBare) return false // "the kitchen is too dark" wants light
    const isNext = isBare && isOneOf(others, this.where)
    if (isBare && !isNext && this.listed.length + this.excepted.length === 0) {
      if (this.spoken.length === 0 && COVERING_WORDS.find(phrase.look)?.id === 'covering')
        this.spoken = [ROOF]
      if (this.isAfterOther || this.spoken.length === 0) return false
      const isMore =
        last && this.finishes.length > this.before && !isFirst && !last.isComplaint && phrase.shade === null
      if (isMore && isOtherHalf(last.look, phrase.look)) {
        last.look = [...last.look, ...phrase.look] // "in wood, blue-grey"
        return true
      }
      if (isMore && tokens.some(({ text }) => RATHER.test(text))) {
        last.look = phrase.look
        return true
      }
      if (isMore && !others.some(({ text }) => IT.test(text))) return false // "black and white"
    }
    const [part, like] = phrase.parts
    if (phrase.isSame && like) {
      this.finishes.push({ ...phrase, parts: [part!], like, isNext: false })
      return true // "the garage door to match the front door"
    }
    const isOwn = phrase.look.length > 0 || phrase.shade !== null || phrase.isVaried
    if (!isOwn && !last) {
      this.name(phrase, tokens, false)
      this.isWaiting = this.listed.length > 0 // "shutters and garage door in the same colour, green"
      return this.isWaiting
    }
    const { shade, isComplaint, isVaried } = isOwn ? phrase : last! // "darker, and in the hall too"
    const look = isOwn ? phrase.look : last!.look
    const subjects = this.subjectsOf(phrase, isNext, others)
    this.words = isBare ? this.words : phrase.tokens.filter((token) => !phrase.look.includes(token))
    const alike =
      isOwn || !last || phrase.rooms.length === 0 || last.rooms.length === 0 ? [] : this.ofRoom(last)
    if (alike.length > 1) {
      for (const one of alike) this.finishes.push({ ...one, ...placeOf(phrase) }) // "bedroom 1 the same", walls and floor
      this.where = subjectOf(phrase)
      return true
    }
    if (last?.isComplaint) this.finishes.pop() // "too dark, make it white"
    const isAnew = (one: Finish) =>
      subjects.some(({ rooms, parts }) => rooms === one.rooms && parts.join() === one.parts.join())
    if (phrase.parts.length > 0 && this.finishes.some(isAnew) && !isNext)
      // "the same in bedroom 2, but with a white floor"
      this.finishes.splice(this.finishes.findIndex(isAnew), 1)
    for (const subject of subjects)
      this.finishes.push({ ...subjectOf(subject), look, shade, isComplaint, isVaried, isNext })
    const place = subjects.findLast(({ rooms, storey }) => rooms.length > 0 || storey !== null)
    if (!isNext) this.where = place ?? (subjects.some(isInRooms) ? this.where : null)
    this.colourThings(look)
    this.spoken = subjects
    this.listed = []
    this.isWaiting = false
    this.isOpen = false
    return true
  }

  private ofRoom = ({ rooms }: Finish) =>
    this.finishes.filter((one) => one.rooms[0]?.tokens === rooms[0]!.tokens)

  private subjectsOf(phrase: Phrase, isNext: boolean, others: readonly Token[]): readonly Subject[] {
    const { listed, where, spoken } = this
    if (isNext) return [{ ...where!, rooms: where!.rooms.map((room) => ofOwner(room, others)) }]
    if (!isNamed(phrase) && this.excepted.length > 0) return this.excepted.splice(0)
    if (isNamed(phrase)) return together(phrase, { listed, where, last: this.finishes.at(-1) })
    return listed.length > 0 ? listed : spoken
  }
}

/** Each of its words is marked by whoever reads it. */
const copyOf = (look: readonly Token[]) => look.map((token) => ({ ...token }))

/** "The gates", "paint the shed": a thing that stands there, and nothing about it. */
const isBareThing = (tokens: readonly Token[]) => BARE.test(textOf(tokens)) && findNouns(tokens).length === 1
const BARE =
  /^(?:(?:re)?(?:paint|pein\w+) )?(?:(?:the|my|our|both|l[ae]?|les|mon|ma|mes|nos|notre) )?\w+(?: \w+)?$/

/** "The wall behind the sofa" is one of them. */
function withoutBackdrop(tokens: Token[]): Token[] {
  const at = tokens.findIndex(
    ({ text }, i) =>
      /^(?:murs?|walls?)$/.test(tokens[i - 1]?.text ?? '') && /^(?:behind|opposite|derriere)$/.test(text),
  )
  const to = tokens.findIndex(
    ({ text }, i) => i > at && !/^(?:the|my|our|le|la|l|mon|notre|du|de)$/.test(text),
  )
  return at < 0 || to < 0 ? tokens : tokens.toSpliced(at, to + 1 - at, { ...tokens[at]!, text: 'only' })
}

/** "Use it on the roof", "fais pareil pour la façade", "ici aussi". */
const takesIt = (tokens: readonly Token[]) =>
  tokens.some(({ text }) => /^(?:it|that|same|pareil|meme|ca|aussi|too|well|also|likewise)$/.test(text))

/** "The house with a black roof": the house keeps its own colour. */
const WITH = /^(?:avec|with|w)$/
const BUT = /^(?:but|mais)$/

const isDefinite = ({ tokens: [first] }: Phrase, all: readonly Token[]) =>
  first !== undefined && articleBefore(all, all.indexOf(first)) === 'definite'

/** "Only upstairs", and of shutters "on the upstairs windows". */
const narrows = ({ isOnly, parts }: Phrase, last: Finish, isPlaceAlone: boolean) =>
  (isOnly && parts.length === 0) ||
  (isPlaceAlone && parts.length === 0 && !hasPlace(last)) ||
  (last.parts.includes('shutters') && parts.join() === 'windows')

/** "Walls grey, floor oak in the lounge": both are there. */
const isPlacedLast = ({ rooms: [room], look }: Finish) =>
  room?.word[0] !== undefined && look[0] !== undefined && room.word[0].start > look[0].start

const isPartOfRoom = (phrase: Phrase, last: Finish) =>
  last.rooms.length > 0 &&
  phrase.parts.length > 0 &&
  isInRooms(phrase) &&
  !hasPlace(phrase) &&
  !phrase.isHouse

/** "One pink, one green and ours in beige", of the bedrooms. */
const isOneOf = (others: readonly Token[], where: Subject | null) =>
  where?.rooms.length === 1 &&
  where.rooms[0]!.isSeveral &&
  others.some(
    (token) => (isPlainNumber(token) && token.value === 1) || OURS.test(token.text) || token.text === 'other',
  )

const ofOwner = ({ kind }: RoomSaid, others: readonly Token[]): RoomSaid => ({
  kind,
  tokens: others.filter(({ text }) => OURS.test(text)),
  word: [],
  isSeveral: false,
})
