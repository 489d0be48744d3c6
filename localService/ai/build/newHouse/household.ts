/** Who will live in a house: how many bedrooms they need, whether they work there, and whether they can climb stairs. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNounAt, isPlainNumber } from '../../language/nouns'
import { type Token, textOf } from '../../language/tokens'
import { AT_HOME, NO_STAIRS, PARTNERS, PEOPLE } from '../../words/houses'

/**
 * Works out a number of bedrooms from the people a request mentions. `groupsIn` walks the tokens
 * and lets `groupAt` recognise one group at each position; `bedroomsForPeople` then adds up the
 * groups, decides who shares, and marks the words it used. `bedroomsSharedOut` takes another way
 * and counts rooms handed out one by one in the text. The first answers undefined when nobody is
 * told of, the second 0 when rooms are not shared out.
 */
export const PEOPLE_WORDS = new Lexicon(PEOPLE)
const PARTNER_WORDS = new Lexicon(PARTNERS)
export const AT_HOME_WORDS = new Lexicon(AT_HOME)
export const NO_STAIRS_WORDS = new Lexicon(NO_STAIRS)

/**
 * 'all' is a figure for the whole household, 'beds' a number of sleeping places.
 */
type Group = keyof typeof PEOPLE | 'all' | 'beds'

interface Counted {
  group: Group
  count: number
  tokens: readonly Token[]
}

/** Two who live together share one, the others have their own: 2 at least, unless someone lives alone. `spare`: for guests. */
export function bedroomsForPeople(tokens: readonly Token[], spare = 0): number | undefined {
  const groups = groupsIn(tokens)
  const countOf = (...wanted: Group[]) =>
    groups.reduce((sum, { group, count }) => sum + (wanted.includes(group) ? count : 0), 0)
  const children = countOf('children', 'twins')
  const told = Math.max(0, ...groups.flatMap(({ group, count }) => (group === 'all' ? [count] : [])))
  // A total must exceed the children and elders named, or it means the adults only: 2 beside 2
  // children and 1 elder leaves `all` at 0 and makes 2 people.
  const all = told > children + countOf('elder') ? told : 0
  const people = countOf('people') + told - all // "for us 2, 2 kids and my parents"
  // Here the figure includes the children, so they are taken off again: 6 with 2 children leaves 4
  // grown.
  const isTotal = people > children && groups.some(({ tokens }) => tokens.some(({ text }) => text === 'us')) // "6 of us"
  const grown = people - (isTotal ? children : 0) + 2 * countOf('couple')
  const isAlone = countOf('alone') > 0 || isForMeAlone(tokens)
  const isTold = all + children + grown + countOf('flatmates', 'beds') > 0 || isAlone
  const isPair = tokens.some(isMother) && tokens.some(isFather) // they share a room
  const elders = countOf('elder') - (isPair ? 1 : 0) // "grandma will live with us", said besides
  // Elders alone prove nothing about who lives there unless the speaker is mentioned too. Leaving
  // before the marking keeps those words unmarked.
  if (!isTold && (elders === 0 || !tokens.some(isOneself))) return undefined
  for (const group of groups) mark(group.tokens)
  if (FOR_ONE_CHILD.test(textOf(tokens)) && groups.length === 1 && !tokens.some(isOneself)) return 1
  if (countOf('flatmates')) return Math.max(all, countOf('flatmates')) + spare
  // Two sleep in a room, rounded up: 7 beds need 4 rooms.
  if (countOf('beds')) return Math.ceil(countOf('beds') / 2) + spare
  const sharing = tokens.filter(({ text }) => SHARING.test(text))
  mark(sharing)
  // Rooms saved by sharing: 1 for up to 3 children, 2 for 4.
  const shared = sharing.length > 0 ? Math.max(Math.floor(children / 2), 1) : 0
  // In a total, two people share one room: 5 need 4. From 2 people on, there are at least 2 rooms.
  if (all) return (all === 1 ? 1 : Math.max(all - 1 - shared, 2)) + spare
  const isTheirs = isPair && !tokens.some(isOneself) // "for mum, dad and two kids"
  // A couple takes one room, as do adults nobody counted; otherwise two of the grown share, so 3
  // take 2. Parents spoken of as others already have their room in `elders`.
  const grownRooms = isTheirs ? 0 : countOf('couple') || grown === 0 ? 1 : grown - 1
  // The inner maximum gives a single adult, whose `grownRooms` is 0, a room after all. A couple
  // with 2 children gets 1 + 2 = 3.
  const rooms =
    Math.max(grownRooms, isTheirs ? 0 : 1) + children - Math.min(shared, children) + elders + spare
  return isAlone || grown === 1 ? rooms : Math.max(rooms, 2)
}

/** "A room for the babies, one for Hugo, one for us" are three; 0 where they are not shared out like that. */
export function bedroomsSharedOut(tokens: readonly Token[]): number {
  const text = textOf(tokens)
  const shares = BEDROOMS.test(text) ? [...text.matchAll(SHARE)] : []
  // "2 rooms for the kids, 1 for us" gives 3. An article is no number and counts as 1; a single
  // share is no sharing out.
  return shares.length > 1 ? shares.reduce((sum, [, count]) => sum + (Number(count) || 1), 0) : 0
}
const BEDROOMS = /\b(?:chambres?|(?:bed)?rooms?)\b/
const SHARE =
  /\b(\d|an?) (?:(?:seule|grande?|petite?|calme|single|big|large|small|quiet) )*(?:chambres? |(?:bed)?rooms? )?(?:au calme )?(?:pour|for|d amis)\b/g

const FOR_ONE_CHILD = /\b(?:pour (?:mon|ma|notre) (?:fils|fille)|for (?:my|our) (?:son|daughter))\b/

const isForMeAlone = (tokens: readonly Token[]) =>
  tokens.some(
    ({ text }, i) =>
      /^(?:moi|me)$/.test(text) &&
      /^(?:pour|for)$/.test(tokens[i - 1]?.text ?? '') &&
      !/^(?:et|and)$/.test(tokens[i + 1]?.text ?? ''),
  ) && !PARTNER_WORDS.find(tokens)

const isMother = ({ text }: Token) => /^(?:mum|mom|maman|mere|mother)$/.test(text)
const isFather = ({ text }: Token) => /^(?:dad|papa|pere|father)$/.test(text)
const isOneself = ({ text }: Token) => /^(?:moi|nous|on|me|us|we|i|je)$/.test(text)

function groupsIn(tokens: readonly Token[]): Counted[] {
  const groups: Counted[] = []
  for (let i = 0; i < tokens.length; i++) {
    const found = groupAt(tokens, i)
    if (!found) continue
    const said = tokens.slice(i, found.to)
    // "The twins" after another group refers back to people already counted.
    const isOfThem = found.group === 'twins' && /^(?:les|the)$/.test(tokens[i - 1]?.text ?? '')
    const isAgain =
      found.count > 1 && groups.some(({ tokens }) => isOfThem || textOf(tokens) === textOf(said)) // "four girls. Four girls!"
    if (!isAgain) groups.push({ ...found, tokens: said })
    // The loop adds 1, so the scan goes on at `found.to`, the first token after the group.
    i = found.to - 1
  }
  return groups
}

/**
 * The order of the cases matters: the first that fits wins, and `to` is the index just past the
 * group.
 */
function groupAt(tokens: readonly Token[], at: number): { group: Group; count: number; to: number } | null {
  const token = tokens[at]!
  const before = tokens[at - 1]?.text ?? ''
  if (isPlainNumber(token) && isSeated(tokens, at)) return null
  if (isPlainNumber(token) && token.value! <= MOST_PEOPLE) {
    const next = YOUNG.test(tokens[at + 1]?.text ?? '') ? at + 2 : at + 1
    const named = PEOPLE_WORDS.matchAt(tokens, next)
    // The number is an age here, so it must not become the count.
    if (named?.id === 'aged') return { group: 'children', count: 1, to: named.to } // "a 4 year old"
    const flatmates =
      tokens.slice(0, at).some(({ text }) => FLATMATES.test(text)) || named?.id === 'flatmates'
    if (flatmates && (named || before === 'a'))
      return { group: 'flatmates', count: token.value!, to: named?.to ?? next }
    const isEach = /^(?:chacune?|each)$/.test(tokens[at - 3]?.text ?? '') // "chacun de nous 3"
    if ((isEach && !named) || tokens[at + 2]?.text === 'sharing')
      return { group: 'flatmates', count: token.value!, to: at + 1 } // "5 nurses sharing"
    // Twins are 2, whatever figure stands before them.
    const isPair = named?.id === 'couple' || named?.id === 'twins'
    if (named)
      return {
        group: named.id,
        count: isPair && tokens[next]!.text !== 'couple' ? 2 : token.value!,
        to: named.to,
      }
    if (/^(?:sleeps?|sleeping|dorm)/.test(before)) return { group: 'beds', count: token.value!, to: at + 1 }
    const isFamily = /^famil/.test(tokens[at - 2]?.text ?? '')
    const isFor =
      /^(?:pour|for|nous|us|sommes|est|are|re|que)$/.test(before) && tokens[at - 2]?.text !== 'they'
    const after = tokens.slice(at + 1, at + 4).map(({ text }) => text)
    // The number must close its phrase, or it may belong to a noun that follows, as in "for 4 big
    // rooms".
    const isLast =
      !tokens[at + 1] || /^[^a-z0-9]|^(?:et|and|avec|with)$/.test(after[0]!) || ALL_TOLD.test(after.join(' '))
    const isOfChildren = /^(?:a|ai|avons|have|got)$/.test(before) && isLast && childrenBefore(tokens, at)
    if (isOfChildren) return { group: 'children', count: token.value!, to: at + 1 }
    // The 2 is kept apart from a total, and the scan meets the 3 teenagers next: 1 room + 3 = 4.
    const isMore = ADDING.test(after[0] ?? '') && PEOPLE_WORDS.matchAt(tokens, at + 3)?.id === 'children'
    if (isFor && isMore) return { group: 'people', count: token.value!, to: at + 1 } // "on est 2 + 3 ados"
    return isFamily || (isFor && isLast) ? { group: 'all', count: token.value!, to: at + 1 } : null
  }
  const named = PEOPLE_WORDS.matchAt(tokens, at)
  const isCoupleOf = named?.id === 'couple' && tokens[named.to]?.text === 'of' // "a couple of trees"
  // A couple counts as 1 because `bedroomsForPeople` doubles it when it adds up the adults.
  if (named && !isCoupleOf && ALONE_OR_PAIR.has(named.id))
    return { group: named.id, count: named.id === 'twins' ? 2 : 1, to: named.to }
  // Looks past one adjective, so "our little girl" still finds "our".
  const article = YOUNG.test(before) ? tokens[at - 2]?.text : before
  const isOwn = /^(?:an?|my|our|his|her|mon|ma|notre|son|sa)$/.test(article ?? '') // "and a baby", "our little girl"
  if (named?.id === 'children' && isOwn && !/s$/.test(token.text))
    return { group: 'children', count: 1, to: named.to }
  const isTelling = WANTING.test(tokens[named?.to ?? at]?.text ?? '')
  return named?.id === 'elder' && !isTelling ? { group: 'elder', count: 1, to: named.to } : null
}

/** "A table for 8", "de quoi manger à 6": as many sit there, and live who knows where. */
function isSeated(tokens: readonly Token[], at: number): boolean {
  const before = tokens.slice(Math.max(at - 5, 0), at).map(({ text }) => text)
  // Only words after the last punctuation count: "a table for 8" is seated, "a table, for 8" is
  // not. With no punctuation the index is -1, and everything is kept.
  return SEATED.test(before.slice(before.findLastIndex((text) => /^[^a-z0-9]/.test(text)) + 1).join(' '))
}
const SEATED =
  /\b(?:tables?|kitchen|cuisine|dining|bench|banc|seating|seats?|sit|eat|dinner|lunch|jacuzzi|spa|tub|manger|diner|dejeuner|barbecue|bbq)\b(?: \w+){0,2}? (?:pour|for|a|with)$/

/** "Chaque enfant a sa chambre (on en a 4)". */
const childrenBefore = (tokens: readonly Token[], at: number) =>
  tokens.some((_, i) => i < at && PEOPLE_WORDS.matchAt(tokens, i)?.id === 'children')

const ADDING = /^(?:[+]|plus|et|and)$/

/** "Nous sommes 6 à la maison", "there are 5 of us in total". */
const ALL_TOLD = /^(?:a la maison|en tout|au total|at home|in the house|in total|in all)\b/
/** "Our 2 boys, who share a room". */
const SHARING = /^(?:shar(?:e|es|ing)|partag\w+)$/
/**
 * Inclusive; a larger number is not read as a count of people.
 */
const MOST_PEOPLE = 20
const ALONE_OR_PAIR = new Set<Group>(['couple', 'twins', 'alone'])
const YOUNG = /^(?:jeune|petite?|grande?|young|small|little|teenage)s?$/
const FLATMATES = /^(?:coloc|flatshare|houseshare)/
/** "My mother wants a big kitchen" lives elsewhere, for all we know. */
const WANTING =
  /^(?:veut|voudrait|aime|prefere|dit|pense|trouve|a|wants?|would|likes?|prefers?|says?|thinks?|has|had|just)$/

/** "4 personnes", but not "2 kids' bedrooms". */
export function countsPeople(tokens: readonly Token[], at: number): boolean {
  // The people must follow the number directly; no adjective is skipped here.
  const people = isPlainNumber(tokens[at]!) ? PEOPLE_WORDS.matchAt(tokens, at + 1) : null
  return people !== null && findNounAt(tokens, people.to)?.id !== 'bedroom'
}
