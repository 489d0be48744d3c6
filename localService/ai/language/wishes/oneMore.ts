/** "Another one", "2 there": one more of the thing before, with what is said of it. */
import { HOUSE_PARTS, PEOPLE } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { SIZES } from '../../words/verbs'
import { mark } from '../details'
import { Lexicon } from '../lexicon'
import { isPlainNumber } from '../nouns'
import { isPlaced } from '../places'
import { type Token, textOf, written } from '../tokens'
import { saysNothing, unknownWords } from '../vocabulary'
import { fromPart, type Part, type Wish } from './wish'

const sizeWords = new Lexicon(SIZES)
const peopleWords = new Lexicon(PEOPLE)

export function addOneMore(wishes: Wish[], part: Part): boolean {
  const { joint, refused, own, place, said } = part
  if (said === 'keep' || EACH_OTHER.test(textOf(own))) return false // "the other two stay"
  const isOfGone = wishes.at(-1)?.verb === 'keep' && wishes.some(({ verb }) => verb === 'remove')
  const last = wishes.at(-1)
  const gate = last?.parts.findLast(({ noun }) => noun === 'gate') // "a fence with a gate for the car and one for us"
  const told = isOfGone ? wishes.findLast(({ verb }) => verb === 'remove') : (gate ?? last) // "scrap the house, keep the garden. New one: …"
  const again = oneMore(told, own, isPlaced(place) || said !== null)
  if (!told || !again || refused || joint === 'partOf') return false
  const isOneOfThose =
    part.isOfParts || (joint !== 'and' && joint !== 'plus' && !own.some(({ text }) => ONE_MORE.has(text)))
  if (again.noun === 'bedroom' && isOneOfThose) return false
  const isTold =
    told === wishes.at(-1) &&
    told.article === 'definite' &&
    told.verb === null &&
    (again.count === 1 || again.tokens.some(({ text }) => text === 'encore' || text === 'more')) &&
    !isPlaced(told.place)
  if (isTold) wishes.pop() // "my car is red, park one by the garage"
  const tokens = isTold ? [...told.tokens, ...again.tokens] : again.tokens
  wishes.push({ ...again, ...fromPart(part), tokens })
  return true
}

/** "A terrace in front and another behind", "3 olive trees here and 2 there", "a house and one of 60 m²". */
function oneMore(previous: Wish | undefined, tokens: readonly Token[], isSaidWhere: boolean): Wish | null {
  const isRoom =
    previous?.noun === 'bedroom' &&
    (sizeWords.find(tokens) !== null || tokens.some(({ text }) => ONE_MORE.has(text))) // "2 large bedrooms and a small one"
  if (
    !previous?.noun ||
    previous.refused ||
    (isIn(HOUSE_PARTS, previous.noun) && !isRoom && previous.noun !== 'patio')
  )
    return null
  if (tokens.some(({ text }) => /^(?:tous|toutes|every|peu)$/.test(text))) return null // "one every 60 cm", "un peu à droite"
  if (tellsOfThose(previous, tokens)) return null
  if (!isSaidWhere && THAT_ONE.test(textOf(tokens)) && unknownWords(tokens).length > 0) return null // "the one we have is boring"
  const another = tokens.filter(
    ({ text }) => ONE_MORE.has(text) || (isSaidWhere && /^(?:meme|same)$/.test(text)),
  )
  const counted = tokens.find((token) => isPlainNumber(token)) ?? null
  if (counted && unknownWords(tokens.slice(tokens.indexOf(counted))).length === 0)
    another.push(...tokens.filter(({ text }) => text === 'encore' || text === 'more')) // "we need 2 more"
  const [first, second] = tokens
  if (GUESTS.test(second?.text ?? '')) return null // "some parasols, 40 guests"
  const isPronoun =
    (first === counted &&
      (!second || (unknownWords(tokens.slice(1, 3)).length === 0 && !peopleWords.matchAt(tokens, 1)))) || // not "une glycine"
    (counted !== null && written([counted]) === 'one') // "a bigger one"
  if (another.length === 0 && !(counted && isPronoun && (second || isSaidWhere))) return null
  mark(another)
  const isAlike = saysNothing(tokens) && !tokens.some(({ unit }) => unit) && !sizeWords.find(tokens)
  return {
    ...previous,
    word: [],
    tokens: isAlike ? previous.tokens : inSameUnit(tokens, previous),
    mentions: [],
    article: 'indefinite',
    count: counted?.value ?? null,
    counted,
    parts: [],
  }
}

/** "Four oaks, one in each corner", "pines, two rows", "a weeping willow, a big one". */
function tellsOfThose({ count, tokens: told }: Wish, tokens: readonly Token[]): boolean {
  if (tokens.some(({ text }) => ONE_MORE.has(text))) return false
  const [first, ...rest] = tokens
  const isEach = (count ?? 1) > 1 && rest.some(({ text }) => /^(?:each|every|chaque|par)$/.test(text))
  const isInRows = tokens.some(
    (token, i) =>
      isPlainNumber(token) && /^(?:rows?|lines?|rangs?|rangees?|lignes?)$/.test(tokens[i + 1]?.text ?? ''),
  )
  const size = sizeWords.find(rest)
  const isSized =
    first?.value === 1 && count === 1 && size?.from === 0 && rest.length <= 2 && sizeWords.find(told) === null
  return isEach || isInRows || isSized
}

const GUESTS = /^(?:guests?|invites?|convives?|places|seats|couverts)$/
const THAT_ONE = /^(?:the|l[ae]?) (?:1|ones?|others?|autre) \w/
const EACH_OTHER = /\b(?:each other|one another|l 1 l autre|face a face)\b/
const ONE_MORE = new Set(['autre', 'another', 'other', 'spare', 'second', 'seconde', 'deuxieme'])

/** "A terrace of 20 m² and one of 10". */
function inSameUnit(tokens: readonly Token[], previous: Wish): Token[] {
  const unit = previous.tokens.find((token) => token.unit)?.unit
  return tokens.map((token, i) => {
    const isSize = i > 0 && unit && isPlainNumber(token) && /^(?:de|of)$/.test(tokens[i - 1]!.text)
    return isSize ? Object.assign(token, { unit }) : token
  })
}
