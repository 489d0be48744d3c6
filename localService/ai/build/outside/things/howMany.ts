/** How many plants or objects are meant where no number is said. */
import { isOfNoun, mark, saidLengthIn } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import { isPlural } from '../../../language/nouns'
import type { Place } from '../../../language/places'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import { extentOf } from '../../../scene/plan'
import { plotOf, type Site } from '../../../scene/site'
import { PLANTS } from '../../../words/garden'
import { isIn } from '../../../words/nouns'
import { AMOUNTS } from '../../../words/verbs'
import { PLANT_HEIGHTS } from '../../sizeWords'
import { objectsNamed, rectNear } from '../landmarks'
import { radiusOf } from '../spots/plantRows'

const AMOUNT_WORDS = new Lexicon(AMOUNTS)

export const IN_A_ROW = /^(?:rang|rangee|ligne|alignee?|alignement|row|line)s?$/

/** "An apple, a plum and a cherry tree in a row, 4 m apart": one row of three. */
export function inOneRow(wishes: readonly Wish[]): Wish[] {
  const rest: Wish[] = []
  for (const wish of wishes.toReversed()) {
    const row = rest[0]
    const isInIt = row && isIn(PLANTS, row.noun) && row.joint !== 'start' && isInRow(row) && isLike(wish, row)
    if (!isInIt) rest.unshift(wish)
    else {
      mark([wish.counted, row.counted].filter((token) => token !== null))
      const value = (wish.count ?? 1) + (row.count ?? 1)
      const [tokens, word] = [
        [...wish.tokens, ...row.tokens],
        [...wish.word, ...row.word],
      ]
      rest[0] = { ...row, joint: wish.joint, tokens, word, count: value, counted: { ...row.word[0]!, value } }
    }
  }
  return rest
}

/** "An orchard with apple trees, pears and plums at the back": these are its trees. */
export function withItsTrees(wishes: readonly Wish[]): readonly Wish[] {
  const orchard = wishes.find(({ word, refused }) => !refused && word.some(({ text }) => ORCHARD.test(text)))
  const trees = wishes.filter(
    ({ noun, refused, joint }, i) =>
      orchard && noun === 'fruitier' && !refused && joint !== 'start' && i > wishes.indexOf(orchard),
  )
  const placed = [orchard, ...trees].filter((wish) => wish && wish.where.length > 0)
  if (!orchard || placed.length > 1 || (trees.length === 0 && (orchard.count ?? 1) > 1)) return wishes
  const grown = trees.map(({ count, word }) => count ?? (isPlural(word) ? FEW : 1))
  const value = grown.reduce((sum, count) => sum + count, 0) || IN_ORCHARD
  mark(trees.flatMap(({ word, counted }) => [...word, ...(counted ? [counted] : [])]))
  const { place, where } = placed[0] ?? orchard
  const whole = { ...orchard, place, where, count: value, counted: { ...orchard.word[0]!, value } }
  return wishes.flatMap((wish) => (trees.includes(wish) ? [] : [wish === orchard ? whole : wish]))
}
const IN_ORCHARD = 6
const ORCHARD = /^(?:verger|orchard)s?$/

const isInRow = (wish: Wish) =>
  wish.tokens.some(({ text }) => IN_A_ROW.test(text)) || saidLengthIn(wish, 'spacing') !== undefined

const isLike = ({ noun, verb, refused, where, word }: Wish, row: Wish) =>
  noun === row.noun &&
  verb === row.verb &&
  refused === row.refused &&
  where.length === 0 &&
  word.length > 0 &&
  row.word.length > 0

/** All along a path, terrace or pool, as close as they grow. */
const LOW = { lavande: 1, fleuri: 1, graminee: 1 }
const LOW_SPACING = 1.25 // of their height
const FROM_END = 1

/** "Raspberries along the hedge over 5 m", "10 m of lavender": how long the row is, and not how high. */
export function rowLength({ noun, tokens, word }: Wish): Token | undefined {
  const isLong = ({ unit, by, value = 0 }: Token) =>
    unit === 'm' && by === undefined && isIn(PLANTS, noun) && value > PLANT_HEIGHTS[noun]
  return tokens.find(
    (token, i) =>
      isLong(token) &&
      (/^(?:sur|over|for)$/.test(tokens[i - 1]?.text ?? '') ||
        isOfNoun({ tokens, word }, token) ||
        saidLengthIn({ tokens, word }, 'length') === token),
  )
}

/** "Trees along the boundary, one every 5 m": as many as that makes. */
export function countAlong(wish: Wish, site: Site, most: number): number | undefined {
  const { noun, tokens, word } = wish
  const { along, near, inLine, flanking } = wish.place
  const spacing = saidLengthIn({ tokens, word }, 'spacing')?.value
  const row = rowLength(wish)
  if (row) {
    mark([row])
    const apart = spacing ?? 1.8 * radiusOf({ type: 'plant', species: noun })
    return Math.min(most, Math.max(2, Math.round(row.value! / apart)))
  }
  const length = inLine && isIn(LOW, noun) ? lengthBeside(near, site) : null
  if (length && isIn(LOW, noun)) {
    const perSide = Math.floor(length / (spacing ?? LOW_SPACING * PLANT_HEIGHTS[noun]))
    return perSide > 2 ? Math.min(most, perSide * (flanking ? 2 : 1)) : undefined
  }
  const edge = lengthOfEdge(wish.place, site)
  if (!spacing || !edge || !(along || near === 'boundary')) return undefined
  return Math.min(most, Math.max(1, Math.floor(edge / spacing)))
}

function lengthOfEdge({ side }: Place, site: Site): number | null {
  const plot = plotOf(site)
  if (!plot) return null
  const [width, depth] = extentOf(plot)
  return side !== undefined && side !== 'around' ? (width + depth) / 2 : 2 * (width + depth)
}

/** "Lavender along the path" edges all of it. */
function lengthBeside(near: Place['near'], site: Site): number | null {
  const plan = near === 'house' ? null : rectNear(near, site)
  return plan && Math.max(...extentOf(plan)) - 2 * FROM_END
}

/**
 * "An olive tree on each side" makes two, and so do "2 on either side of the door" and "pots on each side of the
 * bench": a row needs something long to stand along.
 */
export function countOnSides(
  said: number | undefined,
  usual: number,
  { flanking, near, isEach, thing }: Place,
  site: Site,
): number {
  if (isEach && thing) return (said ?? Math.min(usual, FEW)) * Math.max(1, objectsNamed(thing, site).length)
  if (!flanking) return said ?? usual
  const isLong =
    near === 'path' || near === 'pool' || near === 'terrace' || near === 'boundary' || near === 'house'
  if (said === undefined && !isLong) return 2
  const isLined = near === 'path' && flanking === 'both' && said === undefined
  const count = said ?? (isLined ? Math.max(usual, FEWEST_ALONG_PATH) : usual)
  return flanking === 'each' ? 2 * count : Math.max(2, count)
}

const FEW = 3

/** Two on each side make it a path lined with trees. */
const FEWEST_ALONG_PATH = 4

/** "Des oliviers" are a few, "plein de fleurs" are many. */
export function usualCount(wish: Wish, site?: Site, height?: number): number {
  const { tokens, article, noun, word, place } = wish
  const amount = AMOUNT_WORDS.find(tokens)?.id
  const isRow = place.inLine === true || place.except?.length === 2
  const isScreen = place.along !== undefined && isRow && (isPlural(word) || article === null)
  if (isScreen && isIn(PLANTS, noun)) {
    const grown = Math.min(height ?? Number.POSITIVE_INFINITY, PLANT_HEIGHTS[noun])
    const apart = (grown < 2 ? 2.7 : 2) * radiusOf({ type: 'plant', species: noun, height: grown })
    const count = Math.ceil(((site && lengthOfEdge(place, site)) ?? SCREEN) / apart)
    return Math.min(MOST_IN_SCREEN, Math.max(3, Math.ceil(count / (place.kinds ?? 1)))) // "some trees to hide the road"
  }
  if (amount === 'many' || (place.isRound && isIn(LOW, noun))) return 8
  const pair = tokens.find(
    ({ text }, i) => PAIR.test(text) && /^(?:de|d|of)$/.test(tokens[i + 1]?.text ?? ''),
  )
  if (pair) mark([pair])
  if (pair) return 2
  const isSmall = isIn(LOW, noun)
  if (article === null && word.some(({ text }) => /^bambou?o?s?$/.test(text))) return 5 // nobody plants one
  if (amount === 'few' || isPlural(word)) return isSmall ? 5 : 3
  return isSmall && (article !== 'indefinite' || tokens[0]?.text === 'de') ? 5 : 1 // "de la lavande"
}

/** Metres that a row of plants hides where the plot is not known. */
const SCREEN = 10
const MOST_IN_SCREEN = 50
const PAIR = /^(?:paire?|couple)$/
