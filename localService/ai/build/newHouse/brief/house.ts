/** What is said of a new house itself: "une petite maison en pierre de plain-pied", "a T4", "a modern villa". */
import { mark, pick } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import { isPlainNumber } from '../../../language/nouns'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import { BRIGHT, LOOKS, MIRRORED, STYLE_OF_LOOK, SURPRISE } from '../../../words/houses'
import { FLOORINGS } from '../../../words/materials'
import { SIZE_WORDS, shapeIn } from '../../sizeWords'
import { AT_HOME_WORDS, PEOPLE_WORDS } from '../household'
import { readArea } from './area'
import { type Brief, optional } from './brief'
import { coveringAt, coveringIn, PITCH_DEGREES, PITCH_WORDS, ROOF_WORDS } from './roof'
import { readLevels } from './storeys'
import { FACADE_WORDS, readFacade } from './walls'

export const LOOK_WORDS = new Lexicon(LOOKS)
export const MIRRORED_WORDS = new Lexicon(MIRRORED)
export const SURPRISE_WORDS = new Lexicon(SURPRISE)
const BRIGHT_WORDS = new Lexicon(BRIGHT)
const FLOOR_WORDS = new Lexicon(FLOORINGS)

export function readHouse({ tokens, ...said }: Wish): Brief {
  const wish = { ...said, tokens: withoutFloor(withoutPlot(tokens)) }
  const covering = coveringAt(wish.tokens)
  const looks = LOOK_WORDS.findAll(wish.tokens)
  const found = looks.find(({ id }) => id !== 'bois') ?? looks[0]
  if (found) mark(wish.tokens.slice(found.from, found.to))
  const isHalf = found?.id === 'bois' && hasOtherWalls(wish.tokens) // "half stone, half timber"
  const look = isHalf ? undefined : found?.id
  const roof = pick(wish, ROOF_WORDS)
  const style = wish.noun === 'villa' ? 'villa' : look ? STYLE_OF_LOOK[look] : 'maison'
  const walls = covering ? wish.tokens.toSpliced(covering.from, covering.to - covering.from) : wish.tokens // "terracotta tiles" colour no wall
  const facade = readFacade({ ...wish, tokens: look === 'bois' ? withoutTimber(walls) : walls })
  return {
    style,
    ...optional('look', look),
    ...(wish.word.some(({ text }) => SMALL_HOME.test(text)) && { size: 'small' as const }),
    ...(wish.tokens.some(({ unit }) => unit === 'm')
      ? {}
      : optional('size', pick({ tokens: wish.tokens.filter(isOfNobody) }, SIZE_WORDS))), // "7 m de large" is no large one
    ...readArea(wish),
    ...readLevels(wish),
    ...(isAboveOther(wish) && { levels: 2 }),
    ...(pick(wish, SURPRISE_WORDS) && !look && OF_OUR_CHOICE),
    ...(pick(wish, BRIGHT_WORDS) && { glazing: 'large' }),
    ...optional('bedrooms', bedroomsOfType(wish)),
    ...facade,
    ...optional('roofMaterial', coveringIn(wish.tokens)),
    ...optional('shape', shapeIn(wish)),
    ...(roof && roof !== 'flat' && { roof }), // "maison 4 pans"; "plat" is said of much else
    ...(pick(wish, PITCH_WORDS) === 'steepest' && { pitch: PITCH_DEGREES.steepest }),
    ...(pick(wish, MIRRORED_WORDS) && { mirrored: true }),
    ...(isAroundPool(wish) && { pool: true }),
    ...(pick(wish, AT_HOME_WORDS) && { office: true }),
  }
}

/** "Une boutique en bas, logement au-dessus". */
function isAboveOther({ place, where }: Wish): boolean {
  const said = where.flatMap(({ tokens }) => tokens)
  const isAbove = place.on === true && said.some(({ text }) => /^(?:dessus|above|over)$/.test(text))
  if (isAbove) mark(said)
  return isAbove
}

const OF_OUR_CHOICE: Brief = {
  ...{ style: 'moderne', look: 'contemporaine', area: 150, bedrooms: 3, terrace: true, pool: true },
}

const SMALL_HOME = /^(?:cabane|cabanon|cabin|hut|studio|annexe?|dependance|granny|guest|tiny|maisonnette)$/

/** "En U autour d'une piscine". */
function isAroundPool({ place, where }: Wish): boolean {
  const isOne = place.isRound && place.near === 'pool' && !where.some(({ tokens }) => tokens.some(isDefinite))
  if (isOne) mark(where.flatMap(({ tokens }) => tokens))
  return isOne === true
}
const isDefinite = ({ text }: Token) => /^(?:la|the)$/.test(text)

/** "Pour un terrain de 400 m²", "on a 500 m² plot". */
function withoutPlot(tokens: Token[]): Token[] {
  const isPlot = (token: Token | undefined) =>
    /^(?:terrain|parcelle|plot|land|jardin|garden|lot)$/.test(token?.text ?? '')
  const area = tokens.find(
    ({ unit }, i) =>
      unit === 'm2' && (isPlot(tokens[i - 1]) || isPlot(tokens[i - 2]) || isPlot(tokens[i + 1])),
  )
  if (area) mark([area])
  mark(tokens.filter(({ text }) => /^(?:plot|terrain|parcelle)$/.test(text))) // where else
  return tokens.filter((token) => token !== area)
}

/** "Au sol en béton ciré" is said of the floors. */
function withoutFloor(tokens: Token[]): Token[] {
  const at = tokens.findIndex(({ text }) => /^sols?$/.test(text))
  const floor = at < 0 ? null : (FLOOR_WORDS.find(tokens, at) ?? FACADE_WORDS.find(tokens, at))
  return floor ? tokens.toSpliced(at, floor.to - at) : tokens
}

/** A timber house has its façade from its look; "en bois et en pierre" names another besides. */
const withoutTimber = (tokens: readonly Token[]) =>
  tokens.filter((_, i) => FACADE_WORDS.matchAt(tokens, i)?.id !== 'bois')

const hasOtherWalls = (tokens: readonly Token[]) =>
  FACADE_WORDS.findAll(tokens).some(({ id }) => id === 'pierre' || id === 'brique' || id === 'enduit')

/** French homes are counted in main rooms: a T4 has a living room and three bedrooms. */
function bedroomsOfType({ tokens }: Wish): number | undefined {
  const type = tokens.findIndex(
    ({ text }, i) => /^[tf]$/.test(text) && isPlainNumber(tokens[i + 1] ?? tokens[i]!),
  )
  if (type < 0) return undefined
  mark(tokens.slice(type, type + 2))
  return tokens[type + 1]!.value! - 1
}

/** "Our little girl" wants no small house. */
const isOfNobody = (_: Token, i: number, tokens: readonly Token[]) =>
  PEOPLE_WORDS.matchAt(tokens, i + 1)?.id !== 'children'
