/** Actions for the garden, for ready-made objects and for services: one row a noun. */
import {
  areaIn,
  lengthIn,
  pick,
  productIn,
  saidLengthIn,
  sidesWithin,
  sizeIn,
  within,
} from '../language/details'
import { Lexicon, type Words } from '../language/lexicon'
import { isPlainNumber, isPlural } from '../language/nouns'
import type { Place } from '../language/places'
import type { Wish } from '../language/wishes'
import type { Site } from '../scene/site'
import {
  FENCE_STYLES,
  GARDEN_STYLES,
  HEDGE_SPECIES,
  PLANTS,
  POOL_KINDS,
  POOL_SHAPES,
  type Species,
  TERRACE_COVERS,
} from '../words/garden'
import { PAINTS, PATH_MATERIALS, TERRACE_MATERIALS } from '../words/materials'
import type { Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { AMOUNTS } from '../words/verbs'
import type { Action } from './actions'
import { poolSizeIn } from './brief'
import { PLAN_SIZES, takeObjectSpot } from './objectSpot'

/**
 * Turns a wish whose noun is of the garden, or a ready-made object, into actions for the
 * application. The noun picks a maker from one table, the maker reads sizes, materials and place
 * from the wish, and makeOutdoors repeats the action where several are wanted. Fields that nobody
 * spoke of are mostly left out, while counts of plants and the size of a lap pool have defaults
 * here. The lexicons are built once and shared by the makers.
 */
const AMOUNT_WORDS = new Lexicon(AMOUNTS)
const HEDGE_WORDS = new Lexicon(HEDGE_SPECIES)
const FENCE_WORDS = new Lexicon(FENCE_STYLES)
const PATH_WORDS = new Lexicon(PATH_MATERIALS)
const PAINT_WORDS = new Lexicon(PAINTS)
const TERRACE_WORDS = new Lexicon(TERRACE_MATERIALS)
const POOL_SHAPE_WORDS = new Lexicon(POOL_SHAPES)
const POOL_KIND_WORDS = new Lexicon(POOL_KINDS)
const COVER_WORDS = new Lexicon(TERRACE_COVERS)
const GARDEN_STYLE_WORDS = new Lexicon(GARDEN_STYLES)

/** Most plants of one action. */
const MOST_PLANTS = 50
const MOST_OBJECTS = 10

type Maker = (wish: Wish, site: Site) => Action

/**
 * The plant, object and bed functions are called while this table is being built, so they have to
 * stay hoisted declarations; as const arrows they would not exist yet. Rows further down replace
 * spread ines of the same noun.
 */
const MAKERS: { readonly [N in Noun]?: Maker } = {
  ...Object.fromEntries((Object.keys(PLANTS) as Species[]).map((species) => [species, plant(species)])),
  ...Object.fromEntries(
    (Object.keys(OBJECTS) as (keyof typeof OBJECTS)[]).map((kind) => [kind, object(kind)]),
  ),
  garden: (wish) => ({ type: 'garden', ...optional({ style: pick(wish, GARDEN_STYLE_WORDS) }) }),
  hedge: (wish) => ({
    type: 'hedge',
    ...optional({
      species: pick(wish, HEDGE_WORDS),
      along: lineOf(wish.place),
      height: within(lengthIn(wish, 'height'), 0.4, 6),
      width: within(saidLengthIn(wish, 'width'), 0.3, 3),
    }),
  }),
  // Whatever part comes with the fence is taken for its gate; without one the field is left out.
  fence: (wish) => ({
    type: 'fence',
    ...optional({
      style: pick(wish, FENCE_WORDS),
      along: lineOf(wish.place),
      height: within(lengthIn(wish, 'height'), 0.3, 4),
      gate: wish.parts.length > 0 || undefined,
    }),
  }),
  path: (wish) => ({
    type: 'path',
    ...optional({
      to: destinationOf(wish.place),
      material: pick(wish, PATH_WORDS),
      width: within(lengthIn(wish, 'width'), 0.4, 8),
    }),
  }),
  lawn: () => ({ type: 'lawn' }),
  flowers: bed('flowers'),
  shrubs: bed('shrubs'),
  vegetables: bed('vegetables'),
  pool: makePool,
  // A spa is a pool action with a flag, and takes no shape or size from the wish.
  spa: (wish) => ({ type: 'pool', spa: true, ...optional({ ...deckOf(wish), ...spotOf(wish.place) }) }),
  terrace: makeTerrace,
  patio: makeTerrace,
}

/** Null for what is neither of the garden nor an object. */
export function makeOutdoors(wish: Wish, site: Site): Action[] | null {
  const make = wish.noun && MAKERS[wish.noun]
  if (!make) return null
  const action = make(wish, site)
  // Two hedges become two actions, but four chairs stay one action with a count of 4. An object's
  // count is left out when it isn't above 1, and then one copy results. There is one garden and
  // one lawn, whatever the number.
  const copies =
    'count' in action || action.type === 'garden' || action.type === 'lawn' ? 1 : (wish.count ?? 1)
  // At least one and at most five, each a copy of its own at the top level; a size array inside is
  // shared.
  return Array.from({ length: Math.min(Math.max(copies, 1), 5) }, () => ({ ...action }))
}

function plant(species: Species): Maker {
  return (wish) => ({
    type: 'plant',
    species,
    count: Math.min(Math.max(wish.count ?? usualCount(wish), 1), MOST_PLANTS),
    ...optional({ ...spotOf(wish.place), height: within(lengthIn(wish, 'height'), 0.3, 30) }),
  })
}

/**
 * The action holds just the sides that were said. The usual ones only fill the gaps in the plan
 * with which a free spot is sought.
 */
function object(kind: keyof typeof OBJECTS): Maker {
  return (wish, site) => {
    const [width, depth] = productIn(wish) ?? [lengthIn(wish, 'width'), saidLengthIn(wish, 'length')]
    const count = Math.min(wish.count ?? usualCount(wish), MOST_OBJECTS)
    const size = { width: within(width, 0.3, 20), depth: within(depth, 0.05, 20) }
    const [usualWidth, usualDepth] = PLAN_SIZES[kind]
    const plan = [size.width ?? usualWidth, size.depth ?? usualDepth] as const
    const position = kind === 'bbq' ? null : takeObjectSpot(plan, count, wish.place, site) // finds the terrace by itself
    return {
      type: 'object',
      kind,
      ...(count > 1 && { count }),
      ...(position && { position }),
      ...optional({
        ...size,
        material: wish.mentions.length > 0 ? undefined : pick(wish, PAINT_WORDS),
        chairs: chairsOf(wish),
      }),
    }
  }
}

/** "Des oliviers" are a few, "plein de fleurs" are many. */
function usualCount({ tokens, article, noun, word }: Wish): number {
  // The amount is looked at before the plural, so "plein de fleurs" gives 8 and not the few of a
  // plural.
  const amount = AMOUNT_WORDS.find(tokens)?.id
  if (amount === 'many') return 8
  // Small plants come in fives where others come in threes, and a singular without an indefinite
  // article is 5 of them too.
  const isSmall = noun === 'lavande' || noun === 'graminee' || noun === 'fleuri'
  if (amount === 'few' || isPlural(word)) return isSmall ? 5 : 3
  return isSmall && article !== 'indefinite' ? 5 : 1
}

/**
 * No count goes into the action, so a number of beds becomes copies in makeOutdoors.
 */
function bed(kind: 'flowers' | 'shrubs' | 'vegetables'): Maker {
  return ({ tokens, place }) => ({
    type: 'bed',
    kind,
    ...optional({ size: sidesWithin(sizeIn({ tokens }), 0.4, 100), ...spotOf(place) }),
  })
}

function makePool(wish: Wish): Action {
  const shape = pick(wish, POOL_SHAPE_WORDS)
  const isLap = wish.tokens.some(({ text }) => text === 'couloir' || text === 'lap')
  // The shape is picked first because reading the size depends on whether the pool is round.
  const said = sidesWithin(poolSizeIn(wish, shape === 'round'), 1.2, 100)
  // The longer side goes first: "4 x 8" becomes 8 by 4. A size that was said wins over that of a
  // lap pool.
  const size = said?.toSorted((a, b) => b - a) ?? (isLap ? LAP_POOL : undefined)
  return { type: 'pool', ...optional({ shape, size, ...deckOf(wish), ...spotOf(wish.place) }) }
}

/** "With a timber deck" after a pool. */
const deckOf = ({ parts: [deck] }: Wish) =>
  deck ? { deckMaterial: pick(deck, TERRACE_WORDS), deck: within(lengthIn(deck, 'width'), 0.3, 10) } : {}

/**
 * Already longer side first, as it isn't sorted.
 */
const LAP_POOL: [number, number] = [12, 3]

/**
 * The area is read only when no sides were said, so an action never holds both.
 */
function makeTerrace(wish: Wish): Action {
  const size = sidesWithin(sizeIn(wish), 1, 100)
  return {
    type: 'terrace',
    ...optional({
      material: pick(wish, TERRACE_WORDS),
      size,
      area: size ? undefined : within(areaIn(wish), 2, 500),
      side: wish.place.side,
    }),
  }
}

/** "Avec 6 chaises" after a table. */
function chairsOf({ noun, parts: [chairs], tokens, word }: Wish): number | undefined {
  // Only numbers after the noun are seats: "2 tables for 8" gives 8, not 2.
  const seats = tokens.slice(tokens.indexOf(word.at(-1)!) + 1).find(isPlainNumber)?.value // "a table for 8"
  // Chairs named as a part win over the seats, and count 4 when no number was said. Seats are for
  // a table alone; "for 14" ends up as 12.
  const count = chairs ? (chairs.count ?? USUAL_CHAIRS) : noun === 'table' ? seats : undefined
  return count === undefined ? undefined : Math.min(count, MOST_CHAIRS)
}

const USUAL_CHAIRS = 4
const MOST_CHAIRS = 12

/**
 * A thing to be near wins and drops the side. Without one, a line to run along becomes the
 * boundary and the side is kept. Garden and street are no anchors.
 */
const spotOf = ({ side, near, along, to }: Place) => ({
  side: near ? undefined : side,
  near: near ?? (along ? 'boundary' : to === 'garden' || to === 'street' ? undefined : to),
})

const lineOf = ({ along, side }: Place) => along ?? side

/**
 * A side rules out a destination, even when an anchor was said as well.
 */
const destinationOf = ({ to, near, side }: Place) => {
  const anchor = to ?? near
  return anchor === 'garden' || anchor === 'street' || side ? undefined : anchor
}

/**
 * Drops undefined alone: false, 0 and null stay in the action.
 */
const optional = (fields: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined))

/**
 * Shares the table with makeOutdoors, so ready-made objects count as outdoors too, and a new row
 * changes both answers.
 */
export const isOutdoors = (noun: Noun | null) => noun !== null && noun in MAKERS

/** What a brief could say of a pool or a terrace, but their own actions can't. */
export function unmetDetail(wish: Wish): Words | null {
  // Gives back the words of the detail that would be lost, the first that applies.
  if (wish.noun === 'pool' && pick(wish, POOL_KIND_WORDS) === 'infinity') return POOL_KINDS.infinity
  if (wish.noun === 'terrace' && pick(wish, COVER_WORDS) === 'covered') return TERRACE_COVERS.covered
  return null
}
