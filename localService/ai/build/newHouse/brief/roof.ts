/** The roof of a new house: its form, its slope and what covers it. */
import { mark, pick, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import { PITCHES, ROOF_STYLES } from '../../../words/houses'
import { PLAIN_COLOURS, ROOFINGS } from '../../../words/materials'
import { type Brief, optional } from './brief'

export const ROOF_WORDS = new Lexicon(ROOF_STYLES)
const ROOFING_WORDS = new Lexicon(ROOFINGS)
export const PITCH_WORDS = new Lexicon(PITCHES)
const PLAIN_WORDS = new Lexicon(PLAIN_COLOURS)

export const PITCH_DEGREES = { steepest: 60, steep: 45, gentle: 15 } as const

/**
 * The covering is found first and its tokens are cut from a copy, so its words can't be read as a
 * roof form, while wish.tokens stays whole for the material and the pitch. The fallback pick over
 * the whole wish can still find what coveringAt passes over, such as 'vegetal'.
 */
export function readRoof(wish: Wish): Brief {
  const covering = coveringAt(wish.tokens)
  const others = covering ? wish.tokens.toSpliced(covering.from, covering.to - covering.from) : wish.tokens
  return {
    ...optional('roof', pick({ tokens: others }, ROOF_WORDS)), // "tuiles plates" lie on any
    ...optional('roofMaterial', coveringIn(wish.tokens) ?? pick(wish, ROOFING_WORDS)),
    ...readPitch(wish),
  }
}

/**
 * A figure in degrees comes before a word: "35°" gives 35, and "steep" gives 45 only when within
 * yields nothing. The word for slope is marked only beside such a figure.
 */
function readPitch(wish: Wish): Brief {
  const said = wish.tokens.find(({ unit }) => unit === '°')
  const word = pick(wish, PITCH_WORDS)
  if (said) mark(wish.tokens.filter(({ text }) => /^(?:pente|pitch|slope|incline)$/.test(text)))
  return optional('pitch', within(said, 5, 60) ?? (word && PITCH_DEGREES[word]))
}

/** "Black metal" is metal: what is said of its colour comes after. */
export function coveringIn(tokens: readonly Token[]): keyof typeof ROOFINGS | undefined {
  const covering = coveringAt(tokens)
  return covering && pick({ tokens: tokens.slice(covering.from) }, ROOFING_WORDS)
}

/**
 * First match that really names a covering; to is exclusive, so a single word has to - from = 1. A
 * match that a plain colour spans exactly is passed over, while a longer one stays.
 */
export const coveringAt = (tokens: readonly Token[]) =>
  ROOFING_WORDS.findAll(tokens).find(
    ({ id, from, to }) =>
      id !== 'vegetal' &&
      (id !== 'tuile-anthracite' || to - from > 1) && // "dark brick"
      PLAIN_WORDS.matchAt(tokens, from)?.to !== to,
  )
