/**
 * "One bathroom down, one up", "4 bedrooms, 2 upstairs and 2 downstairs", "a bathroom on each floor": how many rooms of a
 * new house lie on which storey. The wishes only hear how many there are.
 */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNounAt, isPlainNumber, isPlural } from '../../language/nouns'
import { type Token, textOf } from '../../language/tokens'
import { isSentenceEnd } from '../../language/vocabulary'
import { EACH_STOREY, HOUSE_PARTS, ROOMS, STOREY_PLACES, STOREYS_OF_ROOMS } from '../../words/houses'
import { countsPeople } from './household'

type Kind = 'bedroom' | 'bathroom' | 'wc' | 'room'
type Storey = 'ground' | 'upper'

/**
 * Made only for a kind whose rooms can be told apart by storey; ground and upper together are its
 * total.
 */
export interface StoreyRooms {
  kind: Kind
  ground: number
  upper: number
  said: readonly Token[]
  named: readonly Token[] // the same without the storeys: "4 bedrooms"
}

/**
 * One naming of a kind of room. It is changed while the words are read, as its storey often comes
 * after it.
 */
interface Mention {
  kind: Kind
  count: number
  isElliptic: boolean // "…, one up"
  storeys: readonly Storey[]
  noun: readonly Token[]
  said: Token[]
  isOpen: boolean // no storey comes after it
  isJoined: boolean // to the one before: "a bedroom and a bathroom"
}

const { bedroom, bathroom } = HOUSE_PARTS
const KINDS = new Lexicon<Kind>({ bedroom, bathroom, wc: ROOMS.wc, room: { fr: 'pièce', en: 'room' } })
/**
 * These keep number and noun for the wishes; a wc keeps its noun alone, and plain rooms keep
 * nothing.
 */
const PLANNED: readonly Kind[] = ['bedroom', 'bathroom'] // the others are on both storeys anyway
const STOREYS = new Lexicon<Storey>(STOREY_PLACES, STOREYS_OF_ROOMS)
const EACH = new Lexicon(EACH_STOREY)
const BOTH: readonly Storey[] = ['ground', 'upper']
const MOST_ROOMS = 8
const USUAL_ABOVE = 2
const OF_THEM = /^(?:dont|which)$/ // more may be said of that one

export function roomsByStorey(tokens: readonly Token[]): StoreyRooms[] {
  const mentions = mentionsIn(tokens).map(asBedroom)
  // An empty list passes the first test but fails the second, so without mentions this is false.
  const areAllPlaced =
    mentions.every(({ storeys }) => storeys.length > 0) &&
    BOTH.every((storey) => mentions.some(({ storeys }) => storeys.includes(storey)))
  return (['bedroom', 'bathroom', 'wc', 'room'] as const).flatMap((kind) => {
    const ofKind = mentions.filter((one) => one.kind === kind)
    const placed = ofKind.filter(({ storeys }) => storeys.length > 0)
    // A mention on both storeys counts in full on each: "a bathroom on each floor" is 1 and 1, so
    // 2 in all.
    const on = (storey: Storey) =>
      placed.reduce((sum, one) => sum + (one.storeys.includes(storey) ? one.count : 0), 0)
    const all = ofKind.find(({ storeys }) => storeys.length === 0)?.count ?? 0 // "3 bedrooms, one downstairs"
    const isFirstBelow = all === 1 && on('ground') === 0 && placed.some(({ said }) => said.some(isOther)) // "a guest room, and the other 3 upstairs"
    const isApart =
      placed.some(({ isElliptic, storeys }) => isElliptic || storeys.length > 1) ||
      BOTH.every((storey) => placed.some(({ storeys }) => storeys.includes(storey))) ||
      (placed.length > 0 && areAllPlaced) || // "4 rooms on the ground floor and 3 bedrooms above"
      isFirstBelow
    // "2 bedrooms upstairs" and no more ends here: nothing is said of another storey, so the
    // wishes read it as it stands.
    if (!isApart) return []
    // What the total leaves over goes to the storey not spoken of: "3 bedrooms, one downstairs"
    // leaves 3 - 1 = 2, and they go up. More placed than the total leaves 0, and the sum of the
    // storeys holds.
    const rest = isFirstBelow ? 1 : Math.max(all - on('ground') - on('upper'), 0)
    const isBelow = on('ground') === 0
    const said = ofKind.flatMap((one) => one.said)
    const [ground, upper] = [on('ground') + (isBelow ? rest : 0), on('upper') + (isBelow ? 0 : rest)]
    // A "room" taken for a bedroom has the wrong noun, so one that names the kind itself is looked
    // for; failing that, a token is made up below.
    const noun = ofKind.find((one) => KINDS.find(one.noun)?.id === kind)?.noun
    // A copy with the new total, not the token itself: the old number can then be marked while
    // this one is still free to be read.
    const numbered = { ...said[0]!, text: `${ground + upper}`, value: ground + upper, isUsed: false }
    const named = [numbered, ...(noun ?? [{ ...said[0]!, text: kind, isUsed: true }])]
    const plain = kind === 'wc' ? (noun ?? []) : []
    return [{ kind, ground, upper, said, named: PLANNED.includes(kind) ? named : plain }]
  })
}

/** "2 rooms below and 2 above". */
const asBedroom = (one: Mention): Mention =>
  one.kind === 'room' && one.storeys.join() === 'upper' ? { ...one, kind: 'bedroom' } : one

/**
 * Reads the words once, from left to right. A number waits until a room or a storey takes it; a
 * storey goes to the last mention, or heads the rooms that follow.
 */
function mentionsIn(tokens: readonly Token[]): Mention[] {
  const mentions: Mention[] = []
  let last: Mention | null = null
  let number: Token | null = null
  let heading: Pick<Mention, 'storeys' | 'said'> = { storeys: [], said: [] } // "Downstairs: the kitchen and a bedroom."
  let end = 0 // of the last mention
  for (let at = 0; at < tokens.length; at++) {
    const token = tokens[at]!
    const [each, storey] = [EACH.matchAt(tokens, at), STOREYS.matchAt(tokens, at)]
    const [next, after] = tokens.slice(storey?.to ?? tokens.length)
    const ahead: Token | null =
      last && next && isPlainNumber(next) && NO_NOUN.test(after?.text ?? '.') ? next : null // "…, upstairs one"
    const named = findNounAt(tokens, at)
    const room = KINDS.matchAt(tokens, at)
    const others = tokens.slice(Math.max(at - 2, 0), at).filter(isOther)
    const kind = room && room.to >= (named?.to ?? 0) ? room : null // no "living room"
    // A larger number is no count of rooms and leaves the waiting one as it is, while one that
    // counts people clears it.
    if (isPlainNumber(token) && token.value! <= MOST_ROOMS) {
      const isOneOfThem =
        OF_THEM.test(tokens[at - 1]?.text ?? '') && token.value === 1 && !tokens.slice(at).some(isOther)
      number = isOneOfThem || countsPeople(tokens, at) ? null : token
    } else if (storey && KINDS.matchAt(tokens, storey.to)?.id === 'wc') {
      const noun = tokens.slice(storey.to, KINDS.matchAt(tokens, storey.to)!.to) // "downstairs loo"
      const said = [...tokens.slice(at, storey.to), ...noun]
      last = { ...ONE, kind: 'wc', isElliptic: true, storeys: [storey.id], noun, said }
      mentions.push(last)
      number = null
      at += said.length - 1
    } else if (kind) {
      const noun = tokens.slice(at, kind.to)
      const count = number?.value ?? (kind.id === 'bedroom' && isPlural(noun) ? USUAL_ABOVE : 1) // "the bedrooms upstairs, one downstairs"
      // The heading's words come last, because the first token here marks the place where the
      // shortened phrase is put back.
      const said = [...(number ? [number] : []), ...others, ...noun, ...heading.said]
      const between: string = last ? textOf(tokens.slice(end, at)) : ''
      // "A bedroom downstairs with its own bathroom" puts both on the ground floor; otherwise the
      // heading's storey holds, if there is one.
      const storeys: readonly Storey[] = last && ITS_OWN.test(between) ? last.storeys : heading.storeys
      last = {
        ...ONE,
        kind: kind.id,
        count,
        storeys,
        noun,
        said,
        isOpen: true,
        isJoined: JOINED.test(between),
      }
      mentions.push(last)
      number = null
      end = kind.to
      at = kind.to - 1
    } else if (storey && !number && !ahead && (mentions.length === 0 || isHeading(tokens, at, storey.to))) {
      heading = { storeys: [storey.id], said: tokens.slice(at, storey.to) }
      last = null
      at = storey.to - 1
    } else if (last && (each || storey)) {
      const said = tokens.slice(at, (each ?? storey)!.to)
      const storeys = each ? BOTH : [storey!.id]
      number = ahead ?? number
      // With a number it is a further mention, with the kind and noun of the last: "one up" after
      // a bathroom is another bathroom. Without one, the storey belongs to the last mention
      // itself.
      if (number) {
        last = {
          ...(last as Mention),
          ...ONE,
          count: number.value!,
          isElliptic: true,
          storeys,
          said: [number, ...others, ...said],
        }
        mentions.push(last)
      } else if (last.isOpen || (end === at - 1 && isAlsoThere(tokens, at))) {
        last.storeys = last.isOpen ? storeys : [...new Set([...last.storeys, ...storeys])]
        last.said.push(...said)
        // Goes back along the joined mentions. "A bedroom and a bathroom downstairs" places both,
        // but "3 bedrooms and a bathroom downstairs" leaves the bedrooms open; said of upstairs,
        // it would place them too.
        for (let i = mentions.length - 1; mentions[i]?.isJoined && isThereToo(mentions[i - 1]!, storeys); i--)
          mentions[i - 1]!.storeys = storeys
        last.isOpen = false
      }
      number = null
      // The loop adds one more step, so this stops on the last token read, or on the number after
      // the storey where that was taken.
      at += said.length - (ahead ? 0 : 1)
      end = at + 1
    } else if (isSentenceEnd(token) || named) {
      last = number = null
      // Another noun, such as the kitchen, ends the mention but not the heading; only the end of
      // the sentence does that.
      if (isSentenceEnd(token)) heading = { storeys: [], said: [] }
      at = Math.max(at, (named?.to ?? 0) - 1)
    }
  }
  return mentions
}

const isOther = ({ text }: Token) => /^(?:other|autres)$/.test(text)
const NO_NOUN = /^(?:for|pour|[.,;!])$/
const ONE = { count: 1, isElliptic: false, isOpen: false, isJoined: false }

/** "A bedroom and a bathroom downstairs". */
const isThereToo = ({ isOpen, count }: Mention, storeys: readonly Storey[]) =>
  isOpen && (count === 1 || storeys.join() === 'upper')
/**
 * A number other than 1 breaks the tie: in "2 bedrooms and 2 bathrooms downstairs" only the
 * bathrooms are placed.
 */
const JOINED = /^(?:(?:and|et|&|[+]|plus|with|avec) ?)(?:(?:an?|1|its|own|sa|propre|petite|small) ?)*$/
const ITS_OWN = /^(?:with|avec)(?: (?:its|her|his|their|own|sa|propre|an?|1))*$/

/** "Upstairs two bedrooms": what comes after it is there. */
function isHeading(tokens: readonly Token[], at: number, to: number): boolean {
  // A missing neighbour counts as a full stop, so the first word of the text begins a sentence.
  const [before, after] = [tokens[at - 1]?.text ?? '.', tokens[to]?.text ?? '.']
  const isFirst = /^[.!?;\n]$/.test(before)
  // After a comma something must follow: "2 bathrooms, upstairs and downstairs" has no heading, ",
  // upstairs two bedrooms" has.
  return isFirst ? after !== '.' : /^(?:[,:]|and|et)$/.test(before) && !/^(?:[,.;!?)\n]|and|et)$/.test(after)
}

/** "A bathroom upstairs and downstairs". */
const isAlsoThere = (tokens: readonly Token[], at: number) => /^(?:and|et)$/.test(tokens[at - 1]?.text ?? '')

/** How many are said to be there, wherever the others are. */
export function countOn(storey: Storey, kind: Kind, tokens: readonly Token[]): number {
  // Counts only what was placed in words, without the remainder that roomsByStorey works out: "4
  // bedrooms, 2 upstairs" gives 0 for the ground floor here. It also marks those words.
  const there = mentionsIn(tokens).filter((one) => one.kind === kind && one.storeys.includes(storey))
  for (const { said } of there) mark(said)
  return there.reduce((sum, { count }) => sum + count, 0)
}

/** The wishes hear "4 bedrooms" where the first of them were named. */
export function withoutRoomsByStorey(tokens: readonly Token[]): readonly Token[] {
  // "4 bedrooms, 2 upstairs and 2 downstairs" becomes "4 bedrooms, and". Each kind works on what
  // the one before left, and tokens are matched by identity, so the list must hold the very
  // objects that were read.
  return roomsByStorey(tokens).reduce((left, { said, named }) => {
    mark(said.filter((token) => !named.includes(token)))
    return left.flatMap((token) => (token === said[0] ? named : said.includes(token) ? [] : [token]))
  }, tokens)
}
