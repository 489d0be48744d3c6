/** "Take 2 chairs away", "I only need 4 chairs round that table": the chairs are part of their table. */
import { mark, markAll } from '../../language/details'
import { isPlainNumber } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { readTokens, type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { withCount } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { say } from '../../texts'
import { OBJECTS } from '../../words/objects'
import { isResizing, type Verb } from '../../words/verbs'
import type { Draft } from '../draft'
import { asObjects, chairsAt, takesOff } from '../find'
import { MOST_CHAIRS } from '../outside/things/tables'
import { WE_ARE } from '../rearrange/seats'

const FEWER = /^(?:only|just|seulement|juste|que|passe[rz]?|total|tout|altogether|down|up|it|that)$/
const SUFFICING = /(?<!\b(?:not|t|ne|n) )\b(?:enough|plenty|suffi\w*)/ // not "4 chairs aren't enough"
const LESS = /^(?:moins|less|fewer)$/
const SETTING = new Set<Verb>(['make', 'change'])
const LARGER = 1.25

/** False where no table stands, or something else is wished for. */
export function changeChairs(
  draft: Draft,
  { objects, target, selection }: Scene,
  wish: Wish,
  all: readonly Wish[],
): boolean {
  const isTable = ({ noun }: SceneObject) => noun === 'table'
  const tables = selection.length === 1 && selection.every(isTable) ? selection : objects.filter(isTable)
  const [table, ...others] = tables
  const needed = table && chairsToEatAt(wish, chairsAt(table))
  const chairs = wish.noun === 'chair' ? wish : (wish.parts.find(({ noun }) => noun === 'chair') ?? needed)
  const isSet = table && draft.actions.some((action) => action.target === table.ref && 'chairs' in action)
  if (isSet && wish.noun === 'table' && wish.verb !== 'paint') {
    markAll(wish)
    return true // "4 chairs round that table", "… so take two away"
  }
  if (target || !table || others.length > 0 || !chairs || wish.refused) return false
  if (objects.some(({ noun }) => noun === 'chair')) return false // these are meant, perhaps
  if (takesOff(wish) && wish.noun === 'chair' && all.some((one) => one.noun === 'table' && takesOff(one))) {
    markAll(wish)
    return true // "the chairs and the table" go together
  }
  if (isTooMany(chairs, table) && chairs.count === chairsAt(table)) return true
  const asked = chairs === needed ? needed.count : countAfter(table, chairs, wish)
  if (asked === null) return false
  const { language } = draft
  const count = Math.min(asked, MOST_CHAIRS)
  if (count < asked)
    draft.lack(say('atMost', language, { said: withCount(asked, OBJECTS.chair, language), limit: count }))
  mark([...chairs.tokens, ...chairs.where.flatMap(({ tokens }) => tokens)])
  mark([...wish.tokens.filter(isPlainNumber), ...wish.word, ...(chairs.counted ? [chairs.counted] : [])])
  const factor = isResizing(wish.verb) ? (wish.verb === 'larger' ? LARGER : 1 / LARGER) : undefined
  const { names } = asObjects([table], language)
  if (count === chairsAt(table) && !factor) {
    draft.note('isSoAlready', { what: names[0]! })
    return true
  }
  draft.ask(
    [{ type: 'resize', target: table.ref, chairs: count, ...(factor && { factor, measure: 'length' }) }],
    `${names[0]} (→ ${withCount(count, OBJECTS.chair, language)})`,
  )
  return true
}

/** "So that ten can eat there, with a larger table", "il faut une table pour 10", "la table est trop petite, on est 8": the one that stands gets them. */
function chairsToEatAt({ word, ...wish }: Wish, now: number): Wish | undefined {
  const isMore =
    [...wish.doing, ...wish.tokens].some(({ text }) => ANOTHER.test(text)) || isPlaced(wish.place)
  const isMeant =
    wish.verb === 'larger' || (!isMore && wish.article === 'indefinite' && (wish.verb ?? 'make') === 'make')
  const source = [...word, ...wish.tokens, ...wish.doing][0]?.source ?? ''
  const isTold = wish.doing.length === 0 && /\b(?:a|at) (?:the |la )?table\b/.test(textOf(wish.tokens)) // "a larger terrace, we are ten at table"
  const said = wish.noun === 'table' && isMeant && !isTold ? readTokens(source) : []
  const people = said.find((token, i) => {
    const before = textOf(said.slice(0, i))
    const isOfThem = EATING.test(before) || WE_ARE.test(before) || FOR_ALL.test(before)
    return isPlainNumber(token) && (isOfThem || PEOPLE.test(textOf(said.slice(i + 1, i + 3))))
  })
  if (!people || (wish.verb !== 'larger' && people.value! <= now)) return undefined
  return { ...wish, word: [], noun: 'chair', count: people.value!, counted: null, tokens: [], where: [] }
}
const ANOTHER = /^(?:another|second\w*|deuxieme|autre|extra|more|also|too|aussi|encore|r?ajoute\w*|add)$/
const FOR_ALL = /\b(?:table|1|one)(?: \w+)? (?:for|pour|de|to seat|that seats)$/
const PEOPLE =
  /^(?:of us|people|coming|mouths|persons?|personnes?|places|seats|couverts|guests|convives|invites)\b/
const EATING = /\b(?:manger|diner|dejeuner|eat|dine|dinner)(?: \w+)? (?:a|pour|for|with)$/

/** "A round table instead of this one, same chairs", "keep the chairs": as many as there are now. */
export function countSameChairs({ noun, parts: [chairs] }: Wish, { objects }: Scene) {
  const now = objects.find((one) => chairsAt(one) > 0)
  const same =
    chairs?.verb === 'keep'
      ? chairs.word[0]
      : chairs?.tokens.find(({ text }) => /^(?:same|memes?)$/.test(text))
  if (noun !== 'table' || !chairs || !same || !now || chairs.count !== null) return
  mark([same])
  const counted = { ...same, value: chairsAt(now) }
  Object.assign(chairs, { count: counted.value, counted })
}

/** "2 more chairs", "deux chaises de plus", "add 2 chairs". */
const isMore = (words: readonly Token[]) =>
  words.some(
    ({ text, source, end }) =>
      /^(?:more|extra|another|encore|add|r?ajoute[rz]?|missing|manqu\w*)$/.test(text) ||
      /^ (?:de|en) plus\b/.test(source.slice(end)),
  )

/** "8 chairs instead of 6". */
const isInsteadOfNumber = ({ source, end }: Token) => {
  const [number] = readTokens(INSTEAD.exec(source.slice(end))?.[1] ?? '')
  return number !== undefined && isPlainNumber(number)
}
const INSTEAD = /^,? (?:au lieu d[eu]s?|plutôt que|et pas|pas|instead of|rather than|not) (.+)/i

/** "6 chairs is too many, 4 is enough". */
const isTooMany = ({ tokens }: Wish, table: SceneObject) =>
  tokens.some(({ text }) => /^(?:trop|many|much)$/.test(text)) &&
  tokens.some((token) => isPlainNumber(token) && token.value === chairsAt(table))

/** "Three of the six chairs", "half the chairs", "chairs: 4". */
function countIn({ count, tokens, place }: Wish, now: number): number | null {
  if (tokens.some(isHalf)) return Math.round(now / 2)
  const said = tokens.filter(isPlainNumber).find(({ value }) => value !== now)?.value ?? count
  return said !== null && place.flanking === 'each' ? 2 * said : said
}

/** Of the chairs, and not "half the family has to stand". */
const isHalf = ({ text, source, end }: Token) =>
  /^(?:half|moitie)$/.test(text) &&
  !/^ (?:of |de )?(?:the|my|our|la|ma|notre) (?!(?:\S+ )?chair)\p{L}/iu.test(source.slice(end))

function countAfter(table: SceneObject, chairs: Wish, wish: Wish): number | null {
  const { place, tokens, word } = chairs
  const now = chairsAt(table)
  const count = countIn(chairs, now)
  if (wish.noun === 'table') {
    const isThatOne = wish.article === 'definite' && (wish.verb === null || SETTING.has(wish.verb)) // "the table with 6 chairs"
    if (count === null || !(isResizing(wish.verb) || isThatOne)) return null
    return isMore([...wish.doing, ...tokens]) ? now + count : count
  }
  const isVague = tokens.some(({ text }) => /^(?:some|few|couple|quelques|unes)$/.test(text))
  if (takesOff(wish) && isVague && count === null) return null // "too many chairs, remove some"
  if (wish.verb === 'replace' && tokens.filter(isPlainNumber).length > 1) return count // "replace the 4 chairs with 6"
  if (takesOff(wish)) return count === null ? 0 : Math.max(now - count, 0)
  if (tokens.some(({ text }) => LESS.test(text))) return Math.max(now - (count ?? 1), 0)
  if (wish.verb === 'halve') return Math.round(now / 2)
  const isElsewhere = isPlaced(place) && place.thing !== 'table'
  if (count !== null && !isElsewhere && isMore([...wish.doing, ...tokens])) return now + count
  const isTotal =
    wish.verb === 'keep' ||
    (wish.verb === 'change' && wish.doing.length === 0) || // "too many chairs at the table, 4 will do"
    SUFFICING.test(textOf([...wish.doing, ...tokens])) ||
    place.thing === 'table' ||
    (wish.verb === null && wish.joint !== 'with' && (count ?? 0) > now && !isPlaced(place)) || // "two chairs and a tree" takes none away
    isTooMany(chairs, table) ||
    [...wish.doing, ...tokens].some(({ text }) => FEWER.test(text)) ||
    tokens.some(isInsteadOfNumber) ||
    tokens.slice(tokens.indexOf(word.at(-1)!)).some(isPlainNumber) // "chairs: 4"
  return isTotal && count !== null ? count : null
}

/** "The table and chairs can go on the lawn": what is said of the chairs is said of their table. */
export function withTableOfChairs(wishes: readonly Wish[], { objects }: Scene): Wish[] {
  const areApart = objects.some(({ noun }) => noun === 'chair') || !objects.some((one) => chairsAt(one) > 0)
  const isOfTable = (wish: Wish | undefined, table: Wish | undefined) =>
    !areApart &&
    wish?.noun === 'chair' &&
    wish.verb === 'move' &&
    wish.count === null &&
    table?.noun === 'table'
  return wishes.flatMap((wish, i) => {
    const next = wishes[i + 1]
    if (isOfTable(wish, wishes[i - 1])) return []
    if (!next || !isOfTable(next, wish)) return [wish]
    mark(next.word)
    const { verb, doing, place, where, tokens } = next
    return [
      { ...wish, ...{ verb, doing, place, where }, article: 'definite', tokens: [...wish.tokens, ...tokens] },
    ]
  })
}
