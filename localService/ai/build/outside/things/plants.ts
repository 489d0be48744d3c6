/** Trees, shrubs and flowers. */
import { countWithin, lengthIn, mark, saidLengthIn, within } from '../../../language/details'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import type { Site } from '../../../scene/site'
import type { Species } from '../../../words/garden'
import type { Action } from '../../actions'
import { PLANT_HEIGHTS, sizedAs, TALL_WORDS } from '../../sizeWords'
import { bed } from './beds'
import { countAlong, countOnSides, IN_A_ROW, rowLength, usualCount } from './howMany'
import { type Maker, optional, spotOf } from './maker'

/** Most plants of one action. */
const MOST_PLANTS = 50

/**
 * The rows are rewritten before anything else is read, so that count, place and spacing all see
 * the changed wish.
 */
export const plant =
  (species: Species): Maker =>
  (said, site) =>
    plantsOf(species, inTwoRows(said), site)

/**
 * The order matters: the usual count depends on the height, and the spacing in rowOf depends on
 * the count. A far place becomes the boundary, with its side kept.
 */
function plantsOf(species: Species, wish: Wish, site: Site): Action {
  const height = heightOf(wish, PLANT_HEIGHTS[species])
  const count = countOf(wish, site, height)
  return {
    type: 'plant',
    species,
    count,
    ...optional({
      ...(wish.place.isFar ? { near: 'boundary', side: wish.place.side } : spotOf(wish.place)),
      ...rowOf(wish, count),
      height,
    }),
  }
}

function countOf(all: Wish, site: Site, height: number | undefined): number {
  const next = all.tokens[all.tokens.indexOf(all.counted!) + 1]
  // Here the one counts the row and not the plants. Left in, it would make a row of a single
  // plant, so both count and counted are cleared below.
  const isOneRow = all.count === 1 && (IN_A_ROW.test(next?.text ?? '') || isEdging(all)) // "put a row of them by the fence"
  const wish = isOneRow ? { ...all, count: null, counted: null } : all
  // An edging hides its counted number from countWithin, so the length it runs along is tried next
  // and the plain count only after that. If all fail, undefined leaves countOnSides with the usual
  // count.
  const said =
    countWithin(isEdging(wish) ? { counted: null } : wish, MOST_PLANTS) ??
    countAlong(wish, site, MOST_PLANTS) ??
    wish.count ??
    undefined
  return rowsSaid(wish) * countOnSides(said, usualCount(wish, site, height), wish.place, site)
}

/** "Two rows of 3 fruit trees" are six. */
function rowsSaid({ tokens, counted }: Wish): number {
  // Looks at the three tokens before the counted number: in "2 rows of 3" these are "2", "rows"
  // and "of", which gives 2. Math.max keeps the slice at the start of the tokens when the number
  // comes early or is not found.
  const [rows, row, of] = tokens.slice(Math.max(0, tokens.indexOf(counted!) - 3))
  const isOfRows = IN_A_ROW.test(row?.text ?? '') && /^(?:de|d|of)$/.test(of?.text ?? '')
  return (isOfRows && rows!.value) || 1
}

/** "Two rows of lavender along the path": one on each side. */
function inTwoRows(wish: Wish): Wish {
  const { tokens, place, counted, count } = wish
  const rows = tokens.findIndex(({ text }, i) => IN_A_ROW.test(text) && tokens[i - 1]?.value === 2)
  // Only along a path, pool or terrace do two rows mean one on each side. Elsewhere the wish goes
  // back unchanged.
  if (rows < 0 || !(place.near === 'path' || place.near === 'pool' || place.near === 'terrace')) return wish
  mark(tokens.slice(rows - 1, rows + 1))
  // If the counted number is the "two" before "rows", it is cleared, or it would be read as two
  // plants. In "two rows of 6" the 6 is counted and stays.
  const isOfRows = counted?.start === tokens[rows - 1]!.start
  return {
    ...wish,
    place: { ...place, inLine: true, flanking: 'both' },
    ...(isOfRows ? { counted: null, count: null } : { count }),
  }
}

/** "Une bordure de lavande" is more than one. */
function isEdging({ tokens }: Wish): boolean {
  const said = tokens.filter(({ text }) => /^(?:bordure|border|edging)$/.test(text))
  mark(said)
  return said.length > 0
}

/** "In a row", "every 3 m", "along the path". */
function rowOf(wish: Wish, count: number) {
  const { tokens, word } = wish
  const { inLine, flanking } = wish.place
  const length = rowLength(wish)
  // A said spacing wins over one worked out from the length. Plants at both ends leave one gap
  // fewer than there are plants: 4 over 10 m stand 3.33 m apart, rounded to centimetres. The test
  // for more than one plant avoids a division by zero.
  const spacing =
    within(saidLengthIn({ tokens, word }, 'spacing'), 0.3, 20) ??
    (length && count > 1 ? Math.round((100 * length.value!) / (count - 1)) / 100 : undefined)
  const said = tokens.filter(({ text }) => IN_A_ROW.test(text))
  mark(said)
  return inLine || said.length > 0 || spacing ? { row: true, spacing, bothSides: flanking && true } : {}
}

/**
 * The first answer wins: a said height, with bounds of 0.3 and 3 times the usual, then pots, size
 * words and hiding. A plant usually 6 m tall is 2.4 m in a pot; one usually 1.5 m tall becomes 2.2
 * m to hide something. Undefined means that nothing was asked.
 */
function heightOf(wish: Wish, usual: number): number | undefined {
  const isPotted = usual > 2 && wish.tokens.some(({ text }) => POTTED.test(text))
  return (
    within(saidHeight(wish), 0.3 * usual, 3 * usual) ??
    (isPotted ? Math.round(4 * usual) / 10 : undefined) ??
    sizedAs(wish, usual, TALL_WORDS) ??
    (isForHiding(wish) && usual < HIDING && usual > 1 ? HIDING : undefined)
  )
}

/** "A path lined with cypresses, 30 m" is as long as that. */
function saidHeight(wish: Wish): Token | undefined {
  const { tokens, word, place } = wish
  const height = lengthIn(wish, 'height')
  // The same measure must not serve as both the row's length and the plant's height.
  if (height === rowLength(wish)) return undefined
  if (!height || !place.flanking || saidLengthIn(wish, 'height')) return height
  const at = tokens.indexOf(height)
  // Beside a path, a bare measure belongs to the plant only after "of" or "de", or right before
  // the plant's own word.
  const isOfPlant = /^(?:de|d|of)$/.test(tokens[at - 1]?.text ?? '') || word.includes(tokens[at + 1]!)
  return isOfPlant ? height : undefined
}

/** Bamboo, and what hides the neighbours, are taller than a man. */
const isForHiding = ({ mentions, tokens }: Wish) =>
  mentions.includes('privacy') || tokens.some(({ text }) => /^bambou?o?s?$/.test(text))
const HIDING = 2.2

const POTTED = /^(?:pots?|potted|bacs?|planters?)$/

/** "Flowers" of which no more is said, or no more than their colour. */
export const flowering: Maker = (wish, site) =>
  (isMixed(wish) ? bed('flowers') : plant(isPurple(wish) ? 'lavande' : 'fleuri'))(wish, site)

/** "Des fleurs de toutes les couleurs" are a bed of them. */
function isMixed({ word, tokens, count, place }: Wish): boolean {
  const colours = tokens.filter(({ text }) => MIXED.test(text))
  const isBed =
    colours.length > 0 &&
    count === null &&
    !place.inLine &&
    word.some(({ text }) => /^fl(?:eure?s|owers)$/.test(text))
  // One species cannot show mixed colours, so without a bed these words are flagged as left
  // instead of marked.
  if (isBed) mark(colours)
  else for (const token of colours) token.isLeft = true
  return isBed
}

const MIXED = /^(?:couleur|colou?r|multicolore|colore|colou?rful|mixed|melangee)s?$/

/** The flowering shrubs are pink. */
function isPurple({ tokens, word }: Wish): boolean {
  // Colour words are marked only when the wish names no particular flower, since only then do they
  // choose the species.
  const said = tokens.filter(({ text }) => PURPLE.test(text))
  const isAnyFlower = word.every(({ text }) => /^fl(?:eur|ower)s?$/.test(text))
  if (isAnyFlower) mark(said)
  return isAnyFlower && said.length > 0
}

const PURPLE = /^(?:purple|violet|violette|mauve|lilac|lilas|lavender|lavande)s?$/
