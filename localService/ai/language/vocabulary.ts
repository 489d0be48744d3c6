/** All words that are known, in one place: for mending slips of the finger, and for telling what is not known. */
import {
  FENCE_STYLES,
  GARDEN_STYLES,
  HEDGE_SPECIES,
  POOL_KINDS,
  POOL_SHAPES,
  TERRACE_COVERS,
} from '../words/garden'
import { LEVELS, LOOKS, ROOF_STYLES, SHAPES } from '../words/houses'
import { COLOURS, FACADES, PAINTS, PATH_MATERIALS, ROOFINGS, TERRACE_MATERIALS } from '../words/materials'
import { NOUNS } from '../words/nouns'
import { VIEWS } from '../words/objects'
import { ANCHORS, COMPASS, RELATIONS, TURNING } from '../words/places'
import {
  AMOUNTS,
  ARTICLES,
  JOINTS,
  LINKS,
  PLEASANTRIES,
  REFUSALS,
  SECOND_THOUGHTS,
  VERBS,
} from '../words/verbs'
import { Lexicon } from './lexicon'
import { Speller } from './spelling'
import { readTokens, type Token } from './tokens'

const DETAILS = [
  ...[LOOKS, GARDEN_STYLES, ROOF_STYLES, SHAPES, LEVELS, POOL_SHAPES, POOL_KINDS, TERRACE_COVERS],
  ...[COLOURS, FACADES, PAINTS, ROOFINGS, TERRACE_MATERIALS, PATH_MATERIALS, HEDGE_SPECIES, FENCE_STYLES],
]
const SMALL_WORDS = [VERBS, JOINTS, REFUSALS, ARTICLES, LINKS, AMOUNTS, PLEASANTRIES, SECOND_THOUGHTS]
const PLACES = [RELATIONS, ANCHORS, COMPASS, TURNING, VIEWS]

const speller = new Speller([NOUNS, ...DETAILS, ...SMALL_WORDS, ...PLACES])
const pleasantries = new Lexicon(PLEASANTRIES)
const details = new Lexicon<string>(...DETAILS)
const fillers = [pleasantries, details, new Lexicon<string>(AMOUNTS, RELATIONS, COMPASS, TURNING)]

export const readRequest = (text: string): Token[] => readTokens(text).map(speller.correct)

export const hasDetail = (tokens: readonly Token[]) =>
  tokens.some(({ value }) => value !== undefined) || details.find(tokens) !== null

/** Only politeness, praise and numbers. */
export const saysNothing = (tokens: readonly Token[]) => leftOver(tokens, [pleasantries]).length === 0

/** The words that stand in no table of adjectives: what they ask for is not known. */
export const unknownWords = (tokens: readonly Token[]) => leftOver(tokens, fillers)

/** "The tall trees", "the trees of the neighbours": some of them, and who knows which. */
export const tellsWhich = (tokens: readonly Token[]) =>
  details.find(tokens) !== null ||
  tokens.some(({ text }) => SIZES_AND_AGES.has(text)) ||
  leftOver(tokens, [...fillers, ownGarden]).length > 0

const ownGarden = new Lexicon({ garden: ANCHORS.garden })
const SIZES_AND_AGES = new Set(
  'grand grands grande grandes petit petits petite petites gros vieux premier dernier autres big small large little tall old new first last other'.split(
    ' ',
  ),
)

function leftOver(tokens: readonly Token[], tables: readonly Lexicon<string>[]): Token[] {
  const known = tables.flatMap((table) => table.findAll(tokens))
  return tokens.filter(
    ({ text }, i) => /^[a-z]/.test(text) && !known.some(({ from, to }) => from <= i && i < to),
  )
}
