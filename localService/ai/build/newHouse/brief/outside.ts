/** The pool and the terrace that the planner has behind a new house. */
import {
  areaIn,
  isAboutDepth,
  lengthIn,
  mark,
  pick,
  saidLengthIn,
  sidesWithin,
  sizeIn,
  within,
} from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Wish } from '../../../language/wishes'
import { POOL_KINDS, TERRACE_COVERS } from '../../../words/garden'
import { TERRACE_MATERIALS } from '../../../words/materials'
import { POOL_SIZES, sizeOf, TERRACE_AREAS } from '../../sizeWords'
import { type Brief, optional } from './brief'

const POOL_KIND_WORDS = new Lexicon(POOL_KINDS)
const TERRACE_WORDS = new Lexicon(TERRACE_MATERIALS)
/**
 * Also tells readBrief a covered patio, read as a terrace, from a court.
 */
export const COVER_WORDS = new Lexicon(TERRACE_COVERS)

/** Metres. */
const LONGEST_POOL = 30
const LONGEST_TERRACE = 20

/**
 * Measures win over words such as "large", which are asked for only when no measure is found; with
 * neither, the usual size is taken.
 */
export function readPool(wish: Wish): Brief {
  keepBehind(wish)
  return {
    pool: true,
    ...optional('poolKind', pick(wish, POOL_KIND_WORDS)),
    ...optional('poolSize', poolSizeIn(wish, 1.5) ?? POOL_SIZES[sizeOf(wish) ?? 'usual']),
  }
}

/** Of an area or a single side: a pool is twice as long as wide. How deep it is, is no side. */
export function poolSizeIn(wish: Wish, min: number, isRound = false): [number, number] | undefined {
  // From the most telling measure to the least: both sides, an area, a width, then a length alone.
  // The first that gives a size ends the search.
  const said = sidesWithin(sizeIn(wish), min, LONGEST_POOL)
  if (said) return said
  // At most 450 m², which is 30 m by 15 at twice as long as wide.
  const area = within(areaIn(wish), 5, LONGEST_POOL ** 2 / 2)
  if (area !== undefined) {
    // 40 m² gives a width of 4.5 m, then 40 / 4.5 = 8.89 m of length: dividing by the rounded
    // width keeps the area. A round pool of 20 m² is 5 m across.
    const side = Math.round(Math.sqrt(isRound ? (area * 4) / Math.PI : area / 2) * 10) / 10
    return [isRound ? side : Math.round((area / side) * 100) / 100, side]
  }
  const width = within(saidLengthIn(wish, 'width'), min, LONGEST_POOL / 2)
  // Without a width nothing exceeds Infinity, so no length is found here.
  const other = wish.tokens.find(
    ({ unit, by, value = 0 }) => unit === 'm' && !by && value > (width ?? Infinity),
  )
  const along = within(other, min, LONGEST_POOL) // "a 15 m pool, 3 m wide"
  // A width of 4 m alone gives 8 by 4.
  if (width !== undefined) return [isRound ? width : (along ?? width * 2), width]
  const length = isAboutDepth(wish) ? undefined : within(lengthIn(wish, 'length'), min, LONGEST_POOL)
  // Half of a short length may fall under min: 2 m with a min of 1.5 gives 2 by 1.5.
  return length === undefined ? undefined : [length, isRound ? length : Math.max(length / 2, min)]
}

export function readTerrace(wish: Wish): Brief {
  keepBehind(wish)
  const size = sizeIn(wish)
  const material = pick(wish, TERRACE_WORDS)
  // For "4 m by 5" the product, 20, is the value to keep in range, and the first token of the size
  // stands for it.
  const terraceArea = within(areaIn(wish) ?? size?.said[0], 4, 400, size && size.sides[0] * size.sides[1])
  return {
    terrace: true,
    ...optional('terraceArea', terraceArea ?? TERRACE_AREAS[sizeOf(wish) ?? 'usual']),
    ...(size && !areaIn(wish) && { terraceSize: sidesWithin(size, 2, LONGEST_TERRACE)! }),
    ...(material && material !== 'gravier' && { terraceMaterial: material }),
    ...optional('terraceCover', pick(wish, COVER_WORDS)),
  }
}

/** The planner has the pool and the terrace behind the house. */
function keepBehind({ place, where }: Wish) {
  const said = where.flatMap(({ tokens }) => tokens)
  // The corner goes first, even when the side is the back as well.
  if (place.corner) for (const token of said) token.isLeft = true
  else if (place.side === 'back') mark(said)
}
