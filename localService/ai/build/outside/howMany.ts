/** How many plants or objects are meant where no number is said. */
import { mark, saidLengthIn } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlural } from '../../language/nouns'
import type { Place } from '../../language/places'
import type { Wish } from '../../language/wishes'
import { plotOf, type Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { AMOUNTS } from '../../words/verbs'
import { PLANT_HEIGHTS } from '../sizeWords'
import { radiusOf } from './plantRows'
import { objectCalled } from './settlePlace'

const AMOUNT_WORDS = new Lexicon(AMOUNTS)

/** "Trees along the boundary, one every 5 m": as many as that makes. */
export function countAlong(
  { noun, tokens, word, place: { along, near, side, inLine, flanking } }: Wish,
  site: Site,
  most: number,
): number | undefined {
  const spacing = saidLengthIn({ tokens, word }, 'spacing')?.value
  const length = !spacing && inLine && isIn(LOW, noun) ? lengthBeside(near, site) : null
  if (length && isIn(LOW, noun)) {
    const perSide = Math.floor(length / (LOW_SPACING * PLANT_HEIGHTS[noun]))
    return perSide > 2 ? Math.min(most, perSide * (flanking ? 2 : 1)) : undefined
  }
  const plot = plotOf(site)
  if (!spacing || !plot || !(along || near === 'boundary')) return undefined
  const [width, depth] = [plot[2] - plot[0], plot[3] - plot[1]]
  const isOneSide = side !== undefined && side !== 'around'
  return Math.min(
    most,
    Math.max(1, Math.floor((isOneSide ? (width + depth) / 2 : 2 * (width + depth)) / spacing)),
  )
}

/** "Lavender along the path" edges all of it. */
function lengthBeside(near: Place['near'], site: Site): number | null {
  const { home } = site
  const plot = plotOf(site)
  const path = objectCalled('path', site)?.plan
  if (near === 'path' && !path && home?.entrance && plot) {
    const { point, outward } = home.entrance // it is yet to be laid, from there to the street
    const out = outward[0] === 0 ? 1 : 0
    const street = plot[outward[out]! > 0 ? out + 2 : out]!
    return Math.abs(street - point[out]!) - 2 * FROM_END
  }
  const plan =
    near === 'path'
      ? path
      : near === 'terrace'
        ? site.terraces.at(-1)?.rect
        : near === 'pool'
          ? site.pools.at(-1)?.rect
          : null
  return plan ? Math.max(plan[2] - plan[0], plan[3] - plan[1]) - 2 * FROM_END : null
}

/**
 * "An olive tree on each side" makes two, and so do "2 on either side of the door" and "pots on each side of the
 * bench": a row needs something long to stand along.
 */
export function countOnSides(said: number | undefined, usual: number, { flanking, near }: Place): number {
  if (!flanking) return said ?? usual
  const isLong =
    near === 'path' || near === 'pool' || near === 'terrace' || near === 'boundary' || near === 'house'
  if (said === undefined && !isLong) return 2
  const count = said ?? usual
  return flanking === 'each' ? 2 * count : Math.max(2, count)
}

/** "Des oliviers" are a few, "plein de fleurs" are many. */
export function usualCount({ tokens, article, noun, word, place }: Wish): number {
  const amount = AMOUNT_WORDS.find(tokens)?.id
  if (amount === 'many') return 8
  const pair = tokens.find(
    ({ text }, i) => PAIR.test(text) && /^(?:de|d|of)$/.test(tokens[i + 1]?.text ?? ''),
  )
  if (pair) mark([pair])
  if (pair) return 2
  const isScreen = place.along !== undefined && place.inLine === true && isPlural(word)
  if (isScreen && isIn(PLANTS, noun))
    return Math.max(3, Math.ceil(SCREEN / (2 * radiusOf({ type: 'plant', species: noun })))) // "some trees to hide the road"
  const isSmall = noun === 'lavande' || noun === 'graminee' || noun === 'fleuri'
  if (amount === 'few' || isPlural(word)) return isSmall ? 5 : 3
  return isSmall && article !== 'indefinite' ? 5 : 1
}

/** Metres that a row of plants hides. */
const SCREEN = 10

/** All along a path, terrace or pool, as close as they grow. */
const LOW = { lavande: 1, fleuri: 1, graminee: 1 }
const LOW_SPACING = 1.25 // of their height
const FROM_END = 1

const PAIR = /^(?:paire?|couple)$/
