/** "Stone below, timber above": each storey of a new house with walls of its own, which a brief can't hold. */
import { Lexicon, type Match } from '../../language/lexicon'
import type { StoreySaid, Token } from '../../language/tokens'
import { STOREY_PLACES, STOREYS_OF_WALLS } from '../../words/houses'
import { COLOURS, FACADES, PLAIN_COLOURS } from '../../words/materials'

export interface StoreyWalls {
  storey: StoreySaid['id']
  walls: readonly Token[] // their material and colour
  said: readonly Token[] // with the words for the storey
}

const PLACE_WORDS = new Lexicon(STOREY_PLACES)
const STOREY_WORDS = new Lexicon(STOREYS_OF_WALLS, STOREY_PLACES)
const FACADE_WORDS = new Lexicon(FACADES)
const WALL_WORDS = new Lexicon<string>(FACADES, COLOURS, PLAIN_COLOURS)
const LINK = /^(?:in|of|on|to|at|for|the|is|clad|with|en|de|du|d|a|au|l|la|le|est|sur|avec)$/

/** Of wood and stone there are floors too: these are for walls alone. */
const ONLY_WALLS = /^(?:enduit|crepi|bardage|briques?|render|rendered|cladding|clad|bricks?|siding|stucco)$/

/** Empty where only one storey is told, and it might be its floor. */
export function wallsByStorey(tokens: readonly Token[]): StoreyWalls[] {
  const found: StoreyWalls[] = []
  const ofWalls = new Set(WALL_WORDS.findAll(tokens).flatMap(({ from, to }) => range(from, to)))
  for (const place of STOREY_WORDS.findAll(tokens)) {
    const walls = wallsBeside(tokens, place, (at) => ofWalls.has(at))
    if (!walls) continue
    for (const at of range(walls.from, walls.to)) ofWalls.delete(at) // they are told of one storey
    const [from, to] = [Math.min(walls.from, place.from), Math.max(walls.to, place.to)]
    found.push({ storey: place.id, walls: tokens.slice(walls.from, walls.to), said: tokens.slice(from, to) })
  }
  const isOfBoth = new Set(found.map(({ storey }) => storey)).size === 2
  const isClear = ({ walls, said }: StoreyWalls) =>
    PLACE_WORDS.find(said) !== null && walls.some(({ text }) => ONLY_WALLS.test(text))
  return isOfBoth || found.every(isClear) ? found : []
}

const range = (from: number, to: number) => Array.from({ length: to - from }, (_, i) => from + i)

type Span = Pick<Match, 'from' | 'to'>

/** Right before the words for the storey, or else right after them. */
function wallsBeside(
  tokens: readonly Token[],
  { from, to }: Span,
  isWall: (at: number) => boolean,
): Span | null {
  const isLink = (at: number) => LINK.test(tokens[at]?.text ?? '')
  let end = from
  while (end > 0 && isLink(end - 1)) end--
  let start = end
  while (start > 0 && isWall(start - 1)) start--
  if (FACADE_WORDS.find(tokens.slice(start, end))) return { from: start, to: end }
  start = to
  while (isLink(start)) start++
  end = start
  while (end < tokens.length && isWall(end)) end++
  return FACADE_WORDS.find(tokens.slice(start, end)) ? { from: start, to: end } : null
}

/** The rest says what the house is like besides. */
export function withoutWallsByStorey(tokens: readonly Token[]): readonly Token[] {
  const said = new Set(wallsByStorey(tokens).flatMap((one) => one.said))
  return tokens.filter((token) => !said.has(token))
}
