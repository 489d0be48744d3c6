/** Words without a noun that say more about what came before. */
import { BRIGHT, HOUSE_PARTS, HOUSES, LOOKS, PEOPLE } from '../../words/houses'
import { FACADES, ROOFINGS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { COMPASS } from '../../words/places'
import { SIZES } from '../../words/verbs'
import { Lexicon } from '../lexicon'
import { articleBefore, isPlainNumber } from '../nouns'
import { isPlaced, type Place } from '../places'
import type { Token } from '../tokens'
import { hasDetail, saysNothing, unknownWords } from '../vocabulary'
import { isLine, type Part, PRONOUNS, type Wish } from './wish'

const lookWords = new Lexicon(LOOKS)
const brightWords = new Lexicon(BRIGHT)
const sizeWords = new Lexicon(SIZES)
const compassWords = new Lexicon(COMPASS)
const facadeWords = new Lexicon(FACADES)
const masonryWords = new Lexicon({ brique: FACADES.brique, enduit: FACADES.enduit })
const roofingWords = new Lexicon({ ardoise: ROOFINGS.ardoise, zinc: ROOFINGS.zinc })
const peopleWords = new Lexicon(PEOPLE)

/** A look or a floor area says more about the house, all else about the thing just named. */
export function addToEarlier(wishes: readonly Wish[], part: Part): boolean {
  const { own, place, where } = part
  const last = wishes.at(-1)
  const isMeasure = own.some(({ unit }) => unit === 'm') && own.length < 5
  const isLastNothing =
    last?.noun === null &&
    !last.refused &&
    last.doing.length + last.where.length === 0 &&
    !last.tokens.some(({ text }) => PRONOUNS.has(text)) // "arrange them in a row, 3 m apart"
  const previous = (isMeasure && isLastNothing && wishes.findLast(({ noun }) => noun !== null)) || last // "a path, curving gently, a metre wide"
  if (!previous)
    return !isSomewhere(place) && saysNothing(own) && own.every(({ value }) => value === undefined)
  const isAmount = AMOUNT.test(own.map(({ text }) => text).join(' '))
  const tokens = isAmount ? own.slice(0, 1) : own // "lavender, lots of it, by the door"
  const isFacing = compassWords.find(tokens) !== null && !isPlaced(previous.place) // "…, côté nord"
  if (!saysNothing(tokens) && !hasDetail(tokens) && !isFacing && !isAmount) return false
  if (isOfAnother(previous, { ...part, own: tokens })) return false
  const owner = ownerOf(tokens, previous, wishes)
  if (!owner) return false
  const isFiner = tokens.length === 0 && isFinerPlace(owner.place, place)
  if (isSomewhere(owner.place) && isSomewhere(place) && !isFiner) return false // "parquet here, tiles there"
  owner.tokens.push(...tokens)
  if (!isFiner || place.near !== 'house') Object.assign(owner.place, place)
  owner.where.push(...where)
  return true
}

const AMOUNT =
  /^(?:lots|loads|plenty|masses|heaps|tons|some|many|plein|beaucoup|enormement)(?: of (?:it|them))?$/

const isSomewhere = (place: Place) => isPlaced(place) || place.room !== undefined

/** These words don't go on about the thing before. */
function isOfAnother(previous: Wish, { own, place, isFirst }: Part): boolean {
  const isMeasuredThere = // "a 2 m fence, only 1 m at the front"
    (isLine(previous) || place.side === undefined) &&
    isPlaced(place) &&
    [own, previous.tokens].every((said) => said.some(({ unit }) => unit === 'm'))
  if (isMeasuredThere || isSizedThing(own) || isOtherThing(own)) return true
  const isOther = own.some(({ text }) => /^(?:autre|another)$/.test(text)) // "not this roof, get another"
  const isContrary =
    isPlaced(place) || isFirst || isOther || previous.noun === null || INSTEAD.test(own[0]?.text ?? '')
  return previous.refused && isContrary // "not there, under the oak", "not in wood, in metal"
}

/** The house or the thing just named; null for what can only be said of a house that was not. */
function ownerOf(tokens: readonly Token[], previous: Wish, wishes: readonly Wish[]): Wish | null {
  const isOfWalls =
    (isIn(WITHOUT_WALLS, previous.noun) && isOutside(tokens)) || // "2 bedrooms, brick"
    (previous.noun === 'roof' && masonryWords.find(tokens) !== null && tokens.length <= LONGEST_FACING) // "hipped roof, buff brick"
  if (!isOfWalls && !isOfHouse(tokens, previous)) return previous
  const house = wishes.findLast(
    ({ noun, refused, verb }) => isIn(HOUSES, noun) && !refused && verb !== 'replace' && verb !== 'remove',
  )
  return house ?? (isOfWalls || isIn(HOUSE_PARTS, previous.noun) ? null : previous) // "4 chambres, 130 m²"
}

const isOutside = (tokens: readonly Token[]) =>
  (facadeWords.find(tokens) ?? roofingWords.find(tokens)) !== null && unknownWords(tokens).length === 0

const LONGEST_FACING = 3 // words

const isOfHouse = (tokens: readonly Token[], previous: Wish) =>
  lookWords.find(tokens) !== null ||
  brightWords.find(tokens) !== null ||
  tokens.some((token, i) => isPlainNumber(token) && peopleWords.matchAt(tokens, i + 1)) ||
  (tokens.some(({ unit, value = 0, by }) => (unit === 'm2' ? value : value * (by ?? 0)) >= AREA_OF_HOUSE) &&
    !isAreaOfRoom(previous, tokens))

const AREA_OF_HOUSE = 40 // m², the least

/** "By the pool, on the south side", "by the pool, near the house", "along the path, on both sides". */
const isFinerPlace = (own: Place, said: Place) =>
  (own.isOpposite === true && said.side !== undefined && (own.near ?? own.thing) === undefined) || // "on the other side, on the right"
  (said.flanking !== undefined && !own.flanking && own.near !== undefined && own.near === said.near) ||
  ((own.near === 'pool' || own.near === 'terrace') &&
    own.side === undefined &&
    (said.near === 'house' || (said.near ?? said.thing) === undefined))

/** "I don't like the roof, can it be flat" */
const INSTEAD = /^(?:can|could|make|give|plutot|rather)$/

/** What is said of a material after them is said of the house. */
const WITHOUT_WALLS = {
  ...{ storeys: 1, attic: 1, bedroom: 1, bathroom: 1, suite: 1, office: 1, laundry: 1, pantry: 1 },
  ...{ garage: 1, usualRoom: 1, openKitchen: 1 },
  ...{ veranda: 1, balcony: 1, chimney: 1, dormer: 1, basement: 1, roofTerrace: 1, solar: 1, bay: 1 },
}

/** "Les gouttières en zinc" say nothing of the roof before them. */
const isOtherThing = (tokens: readonly Token[]) =>
  tokens.length > 2 &&
  !/^reste?$/.test(tokens[1]!.text) &&
  articleBefore(tokens, 1) === 'definite' &&
  unknownWords(tokens.slice(1, 2)).length > 0

/** "A 20 m² workshop": its size is not that of the house. */
const isSizedThing = (tokens: readonly Token[]) =>
  tokens.some(({ unit }) => unit === 'm2') &&
  articleBefore(tokens, 1) === 'indefinite' &&
  unknownWords(tokens).length > 0

/** "Un grand salon, 45 m²"; "cuisine, salon, 120 m²" is the whole house. */
function isAreaOfRoom({ noun, tokens }: Wish, said: readonly Token[]): boolean {
  const area = said.find(({ unit }) => unit === 'm2')?.value ?? 0
  const most = sizeWords.find(tokens)?.id === 'large' ? 80 : 50
  return (noun === 'usualRoom' || noun === 'openKitchen') && area > 0 && area <= most
}
