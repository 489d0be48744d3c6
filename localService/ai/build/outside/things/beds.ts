/** Beds of flowers, shrubs and vegetables. */
import { areaIn, mark, saidLengthIn, sidesWithin, sizeIn, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import { PLANTS, type Species } from '../../../words/garden'
import { isIn } from '../../../words/nouns'
import { type BySize, sizeOf } from '../../sizeWords'
import { type Maker, optional, spotOf } from './maker'

const PLANT_WORDS = new Lexicon(PLANTS)
/**
 * There is no entry for the usual size: the lookup then gives undefined, and no size is set here.
 */
const BED_SIZES: BySize<[number, number]> = { large: [8, 4], small: [3, 2] }
const RAISED_BED: [number, number] = [2.4, 1.2]

/** They grow in beds and in low hedges. */
export const LOW: readonly Species[] = ['lavande', 'graminee', 'arbuste']

/**
 * The first source that gives a size wins: both sides, an area, a length alone, a square bed, a
 * raised one, and last the size word.
 */
export const bed =
  (kind: 'flowers' | 'shrubs' | 'vegetables'): Maker =>
  (wish) => ({
    type: 'bed',
    kind,
    ...optional({
      size:
        sidesWithin(sizeIn(wish), 0.4, 30) ??
        bedOf(areaIn(wish)) ??
        longBed(wish) ??
        (wish.word.some(({ text }) => SQUARE.test(text)) ? SQUARE_BED : undefined) ??
        (isRaised(wish) ? RAISED_BED : BED_SIZES[sizeOf(wish) ?? 'usual']),
      species: kind === 'flowers' ? plantedWith(wish) : undefined,
      ...spotOf(wish.place),
    }),
  })

/** Nearly twice as long as deep, to a hand's breadth. */
function bedOf(said: Token | undefined): [number, number] | undefined {
  const area = within(said, 0.5, 200)
  // The depth is rounded first and the length worked out from it, which keeps the area: 10 m²
  // gives a depth of 2.4 and a length of 4.17.
  const depth = area && Math.round(Math.sqrt(area / 1.8) * 10) / 10
  return depth ? [Math.round((area / depth) * 100) / 100, depth] : undefined
}

/** "6 m long", as deep as usual. */
function longBed(wish: Wish): [number, number] | undefined {
  const length = within(saidLengthIn(wish, 'length'), 0.4, 30)
  return length ? [length, 1.1] : undefined
}

/**
 * For vegetables "raised" may stand anywhere in the wish, and three beds or more count as raised
 * without the word. For other kinds only the words of the noun itself are looked at.
 */
function isRaised({ noun, tokens, word, count }: Wish) {
  const raised = noun === 'vegetables' ? tokens.filter(({ text }) => /^(?:raised|sureleve)/.test(text)) : []
  mark(raised)
  return (
    raised.length > 0 ||
    (noun === 'vegetables' && (count ?? 1) > 2) ||
    word.some(({ text }) => RAISED.test(text))
  )
}

const SQUARE = /^carres?$/
const SQUARE_BED = [1.2, 1.2]

const RAISED = /^(?:bac|raised|planter)s?$/

/** "Un massif de lavande". */
export function plantedWith(wish: Wish): Species | Species[] | undefined {
  // The bed's own plant comes first and is not repeated when the parts name it again. One species
  // is returned bare, several as a list, none as undefined.
  const own = speciesOf(wish)
  const others = wish.parts.flatMap(({ noun }) => (isIn(PLANTS, noun) ? [noun] : []))
  mark(wish.parts.flatMap(({ word }) => word))
  const planted = own && !others.includes(own) ? [own, ...others] : others
  return planted.length > 1 ? planted : planted[0]
}

function speciesOf(wish: Wish): Species | undefined {
  // The word for flowers is passed over, since in "flower bed" it names the bed and not what grows
  // in it.
  const species = PLANT_WORDS.findAll(wish.tokens).find(
    ({ from }) => !/^fl(?:eur|ower)/.test(wish.tokens[from]!.text),
  )
  // Only the first plant found decides: if it is one that does not grow in beds, later ones are
  // not tried and nothing is marked.
  if (!species || !(LOW.includes(species.id) || species.id === 'fleuri')) return undefined
  mark(wish.tokens.slice(species.from, species.to))
  return species.id
}
