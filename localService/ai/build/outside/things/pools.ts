/** Pools and hot tubs. */
import { lengthIn, mark, pick, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Wish } from '../../../language/wishes'
import { POOL_SHAPES } from '../../../words/garden'
import { TERRACE_MATERIALS } from '../../../words/materials'
import { poolSizeIn } from '../../newHouse/brief/outside'
import { type BySize, POOL_SIZES, sizeOf } from '../../sizeWords'
import { type Maker, optional, spotOf } from './maker'

/**
 * Makes pool actions from wishes, for pools and hot tubs alike; a hot tub is a pool with the spa
 * flag. A said size comes before any preset, and the deck is read from the first part of the wish.
 */
const SHAPE_WORDS = new Lexicon(POOL_SHAPES)
const DECK_WORDS = new Lexicon(TERRACE_MATERIALS)
const ROUND_SIZES: BySize<[number, number]> = { large: [7, 7], small: [3.5, 3.5] }
const LAP_POOL: [number, number] = [12, 3]

export const pool: Maker = (wish) => {
  const shape = pick(wish, SHAPE_WORDS)
  const isRound = shape === 'round'
  const lap = wish.tokens.filter(({ text }) => /^(?:couloir|lap|long|thin|narrow|etroite)$/.test(text))
  // "Long" alone may just belong to a measure, so another of these words is needed for a lap pool.
  const isLap = lap.some(({ text }) => text !== 'long')
  if (isLap) mark(lap)
  const isSquare = wish.tokens.some(({ text }) => /^(?:carree?|square)$/.test(text))
  // The longer side goes first: 4 by 8 becomes [8, 4]. A round pool with no size word finds no
  // "usual" entry, so its size stays undefined.
  const size =
    poolSizeIn(wish, 1.2, isRound || isSquare)?.toSorted((a, b) => b - a) ??
    (isLap ? LAP_POOL : (isRound ? ROUND_SIZES : POOL_SIZES)[sizeOf(wish) ?? 'usual'])
  return { type: 'pool', ...optional({ shape, size, ...deckOf(wish), ...spotOf(wish.place) }) }
}

/**
 * No preset stands in here: without a said size it stays undefined.
 */
export const spa: Maker = (wish) => ({
  type: 'pool',
  spa: true,
  ...optional({ size: poolSizeIn(wish, 1.2, true), ...deckOf(wish), ...spotOf(wish.place) }),
})

/** "With a timber deck" after a pool. */
const deckOf = ({ parts: [deck] }: Wish) =>
  deck ? { deckMaterial: pick(deck, DECK_WORDS), deck: within(lengthIn(deck, 'width'), 0.3, 10) } : {}
