/** "There are ten of us on Sundays", "the table for 12": more chairs round the table that stands there, which gets as long as they need. */
import { mark, within } from '../../language/details'
import { articleBefore, findNouns, isPlainNumber } from '../../language/nouns'
import { type Token, textOf, written } from '../../language/tokens'
import { withCount } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { OBJECTS } from '../../words/objects'
import type { Draft } from '../draft'
import { chairsAt, titleOf } from '../find'
import { MOST_CHAIRS } from '../outside/things/tables'

/**
 * Looked for in the two words after a number.
 */
const SEATS = /^(?:places|seats|us|couverts|convives|guests|invites)$/
/**
 * Matched against the words before a number, hence the end anchor; one more word may stand
 * between, as in "we are about 8".
 */
export const WE_ARE =
  /\b(?:we (?:re|are|ve|have|ll be)|there (?:are|will be|ll be|s)|on (?:est|sera|etait)|nous (?:sommes|serons)|(?:famille|tribu|bande|tablee) (?:de|d)|(?:family|party|crowd|gang) of)(?: \w+)?$/
const LACKING =
  /\b(?:missing|manqu\w*|enough|assez|needed|il faut|more chairs|des chaises|(?:only|que)(?: \w+)? \d+)\b/ // "add the missing chairs"
/**
 * Matched from the number onwards, so it has to open the text: "2 more seats", "2 chaises de
 * plus".
 */
const MORE = /^\d+ (?:(?:more|extra)\b|\w+ (?:more|extra|(?:de|en) plus|supplementaires)\b)/
const INSTEAD = /\b(?:not|instead of|rather than|pas|au lieu de|et non) \d+\b/
const FOR = /\b(?:for|pour|seats?|seating|sit|accueillir|asseoir|a)$/

/** False where no table stands, or a new one is wished for. */
export function seatMore(draft: Draft, scene: Scene, tokens: readonly Token[]): boolean {
  const { objects, selection, made, target } = scene
  const isTable = ({ noun }: SceneObject) => noun === 'table'
  // A selected table goes before all others. With two candidates left, nothing is changed.
  const [table, ...others] = (selection.some(isTable) ? selection : objects).filter(isTable)
  const isOutside = selection.length > 0 && selection.every(({ isHouse }) => !isHouse)
  const isSpokenOf = isOutside && [...selection, ...made].some(isTable) // "on est 8", after a table
  const nouns = findNouns(tokens)
  const named = nouns.find(({ id }) => id === 'table')
  const isLacking = table && chairsAt(table) > 0 && LACKING.test(textOf(tokens))
  // Chairs alone are the weakest hint, so they count only when nothing else points to the table.
  const isOfChairs = !(named || isSpokenOf || isLacking) && nouns.some(({ id }) => id === 'chair')
  if (target || !table || others.length > 0 || !(named || isSpokenOf || isLacking || isOfChairs)) return false
  if (nouns.some(({ id }) => id !== 'table' && id !== 'chair')) return false
  // The accent is checked in the written form. Where the noun comes first the slice is empty, and
  // the test fails.
  const isAtIt = named && /^à$/i.test(written(tokens.slice(named.from - 1, named.from)))
  const isChanged = INSTEAD.test(textOf(tokens)) // "table for 8, not 6"
  // Speaking only of chairs gives null, so "for 8" isn't enough there and the sentence must count
  // people or seats.
  const article =
    isAtIt || isChanged || !named ? (isOfChairs ? null : 'definite') : articleBefore(tokens, named.from)
  // The first number that counts seats wins: in "four chairs, and there's eight of us" the four is
  // passed over, as neither side of it speaks of people.
  const people = tokens.find(
    (token, i) =>
      isPlainNumber(token) &&
      (countsSeats(tokens.slice(0, i), article) ||
        tokens.slice(i + 1, i + 3).some(({ text }) => SEATS.test(text))),
  )
  // With 6 chairs standing and only chairs spoken of, 6 is turned down and 7 goes on. Otherwise
  // two people are enough, and "a table for 8" is left as a new one.
  if (!people || article === 'indefinite' || people.value! < (isOfChairs ? chairsAt(table) + 1 : 2))
    return false // "four chairs, and there's eight of us"
  const { language } = draft
  const isMore = MORE.test(textOf(tokens.slice(tokens.indexOf(people)))) // "2 more seats"
  // "2 more seats" at a table with 6 chairs asks for 8.
  const asked = isMore ? { ...people, value: people.value! + chairsAt(table) } : people
  const chairs = within(asked, 1, MOST_CHAIRS)!
  const what = titleOf(table, language)
  // Words for the table's shape stay unmarked, because only the number of chairs is changed here.
  // This has to come before nameRest.
  mark(tokens.filter(({ text }) => !/^(?:round|ronde|square|carree|oval\w*)$/.test(text)))
  if (chairs === chairsAt(table)) draft.note('isSoAlready', { what })
  else
    draft.ask(
      [{ type: 'resize', target: table.ref, chairs }],
      `${what} (→ ${withCount(chairs, OBJECTS.chair, language)})`,
    )
  draft.nameRest(tokens)
  return true
}

/**
 * "For 12" counts only with a definite article, while "we are 12" does so with any.
 */
const countsSeats = (before: readonly Token[], article: ReturnType<typeof articleBefore>) =>
  WE_ARE.test(textOf(before)) || (article === 'definite' && FOR.test(textOf(before)))
