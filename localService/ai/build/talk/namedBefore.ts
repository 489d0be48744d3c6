/** "2 more" after "3 bedrooms", "celle du garage" after a door: what the last request named is put into this one. */
import type { Language } from '../../../../shared/language'
import type { Match } from '../../language/lexicon'
import { findNounAt, findNouns, isPlainNumber, isPlural, isRoom } from '../../language/nouns'
import { inserted, type Token } from '../../language/tokens'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import { THING_LOOKS } from '../changes/paintThing'
import { countsPeople } from '../newHouse/household'
import { isOutdoors } from '../outside/outdoors'
import { lastSaid } from './lastSaid'

const MOST_COUNTED = 12 // "160 instead" is an area
const AFTER_NUMBER = /^(?:more|less|fewer|other|extra|autres?)$/
const THAT_ONE = /^(?:celui|celle|ceux|celles)$/
const LINK = /^(?:du|de|des|d|la|le|l|les)$/

/** "A house with a pool and a terrace", then "both a bit smaller": these, and not the house. */
function withBothNamed(tokens: readonly Token[], history: readonly string[], language: Language) {
  // Finds "both", or the 2 of "the two" and "les 2", which counts only right after its article.
  const at = tokens.findIndex(
    ({ text, value }, i) =>
      text === 'both' || (value === 2 && /^(?:les|the)$/.test(tokens[i - 1]?.text ?? '')),
  )
  if (at < 0 || findNouns(tokens).length > 0) return tokens
  const said = lastSaid(history, language)
  const words = said.flatMap(({ noun, word, refused }) => (isOutdoors(noun) && !refused ? [word] : []))
  // Exactly two outdoor things must have been asked for along with a house; with three, "both"
  // could not tell which.
  if (words.length !== 2 || !said.some(({ noun }) => isIn(HOUSES, noun))) return tokens
  const token = tokens[at]!
  const [the, and] = language === 'fr' ? ['la', 'et'] : ['the', 'and']
  const names = [inserted(the, token), ...words[0]!, inserted(and, token), inserted(the, token), ...words[1]!]
  // "Both" is one token, but "the two" also gives up its article, so two tokens make way: "both a
  // bit smaller" turns into "the pool and the terrace a bit smaller".
  return tokens.toSpliced(token.value === 2 ? at - 1 : at, token.value === 2 ? 2 : 1, ...names)
}

/**
 * The readings are tried in order: both things, a lone door, "celle du …", then a bare number.
 * Tokens that fit none of them are returned as they are.
 */
export function withNameBefore(
  typed: readonly Token[],
  history: readonly string[],
  language: Language,
): readonly Token[] {
  const tokens = withBothNamed(typed, history, language)
  const that = tokens.findIndex(({ text }) => THAT_ONE.test(text))
  const owner = tokens.findIndex(({ text }, i) => i > that && !LINK.test(text))
  const door = findNouns(tokens).find(({ id }) => id === 'door')
  // A single door returns here either way; it takes the garage door's name only if that was the
  // one opening in the last request.
  if (door && !isPlural(tokens.slice(door.from, door.to))) {
    const doors = lastSaid(history, language).filter(({ noun }) => isIn(OPENINGS, noun))
    const [before, other] = doors
    return before?.noun === 'garageDoor' && !other ? withWords(tokens, door, before.word) : tokens // "too dark, that door"
  }
  // At least one linking word must stand between the pronoun and its owner, as "du" does in "celle
  // du garage".
  const isOwned = that >= 0 && owner > that + 1 && findNounAt(tokens, owner) !== null
  const isOfLook = (_: Token, i: number) => THING_LOOKS.matchAt(tokens, i + 1) !== null // "une brique plus claire"
  // A token worth 1 may be an article or a pronoun and not a count, so the words around it decide.
  const isPronoun = ({ value, start, source }: Token, i: number) =>
    value === 1 &&
    (/^one/i.test(source.slice(start)) // "a flat one", "un truc plus gai"
      ? tokens.slice(Math.max(i - 4, 0), i).some(({ text }) => /^an?$/.test(text))
      : /^(?:truc|chose|peu|en|style|look)$/.test(tokens[i + 1]?.text ?? ''))
  const all = tokens.filter((token, i) => isPlainNumber(token) && !isOfLook(token, i) && !isPronoun(token, i))
  // With two or more numbers and no noun, one may only quote the earlier count. After 5 bedrooms,
  // "5 is a lot, make it 3" drops the 5 and leaves 3.
  const said = findNouns(tokens).length === 0 && all.length > 1 ? countedIn(history, language) : null
  const numbers = all.filter(({ value }) => value !== said?.count) // "5 is a lot, make it 3"
  const isNumber =
    numbers.length === 1 && numbers[0]!.value! <= MOST_COUNTED && findNouns(tokens).length === 0
  if (!isOwned && !isNumber) return tokens
  if (isOwned) {
    const named = lastSaid(history, language).flatMap((wish) => [wish, ...wish.parts])
    // Parts come after their wish in the list, so a named part wins over the whole. Only the first
    // token of its name replaces the pronoun.
    const [word] = named.findLast(({ noun }) => noun !== null)?.word ?? []
    return word ? tokens.with(that, { ...tokens[that]!, text: word.text }) : tokens // "la porte | du garage"
  }
  const at = tokens.indexOf(numbers[0]!)
  const table = lastSaid(history, language).at(-1)
  // For one table, a number above 1 is read as its seats, so "no, 12" becomes "12 chairs"; for
  // several tables it may count the tables.
  const isOfSeats =
    table?.noun === 'table' &&
    !isPlural(table.word) &&
    table.tokens.some((token) => isPlainNumber(token) && token.value! > 1)
  if (isOfSeats)
    return withWords(tokens, { from: at + 1, to: at + 1 }, [
      inserted(language === 'fr' ? 'chaises' : 'chairs', tokens[at]!),
    ]) // "a table for 10", then "no, 12"
  const counted = said ?? countedIn(history, language)
  const isMeant = counted && (counted.noun === 'chair' || (isRoom(counted.noun) && !countsPeople(tokens, at)))
  if (!isMeant) return tokens
  // The name goes in after a word such as "more": "2 more" gives "2 more bedrooms".
  const to = AFTER_NUMBER.test(tokens[at + 1]?.text ?? '') ? at + 2 : at + 1
  return withWords(tokens, { from: to, to }, counted.word)
}

const countedIn = (history: readonly string[], language: Language) =>
  lastSaid(history, language)
    .flatMap((wish) => [wish, ...wish.parts])
    .findLast(({ counted, noun }) => counted !== null || noun === 'chair')

function withWords(
  tokens: readonly Token[],
  { from, to }: Pick<Match, 'from' | 'to'>,
  word: readonly Token[],
) {
  const { source, start, end } = tokens[from] ?? tokens[from - 1]!
  // The added words borrow the position of the token at that spot, or of the one before at the end
  // of the list, because other code here reads the source from a token's start. Their own values
  // and units are left behind.
  return tokens.toSpliced(from, to - from, ...word.map(({ text }): Token => ({ text, source, start, end })))
}
