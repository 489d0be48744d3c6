/** The façades of a new house: what they are made of, and their colour. */
import { mark } from '../../../language/details'
import { isWithin, Lexicon, type Match } from '../../../language/lexicon'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import { COLOURS, FACADES, PLAIN_COLOURS } from '../../../words/materials'
import { type Brief, optional } from './brief'
import { coveringAt, coveringIn } from './roof'

export const FACADE_WORDS = new Lexicon(FACADES)
export const COLOUR_WORDS = new Lexicon(COLOURS)
const PLAIN_WORDS = new Lexicon(PLAIN_COLOURS)
const OUTSIDE = /^(?:exterieure?s?|outside|exterior|dehors)$/
const INSIDE = /^(?:interieure?s?|interior|inside|indoor)$/

/** "White walls, terracotta tiles", "murs blancs, ardoise": these are for the roof. */
export function readWalls(wish: Wish): Brief {
  const covering = coveringAt(wish.tokens)
  const isColour = covering && COLOUR_WORDS.findAll(wish.tokens).some((colour) => isWithin(covering, colour)) // "gris ardoise"
  if (!covering || isColour || !/^(?:tuile|ardoise)/.test(covering.id)) return readFacade(wish)
  const walls = wish.tokens.toSpliced(covering.from, covering.to - covering.from)
  return { ...readFacade({ ...wish, tokens: walls }), ...optional('roofMaterial', coveringIn(wish.tokens)) }
}

/** "Hip roof, brick": what no roof is made of is said of the walls. */
export function readWallsAfterRoof({ tokens, word }: Wish): Brief {
  const said = tokens.slice(tokens.indexOf(word.at(-1)!) + 1).filter(({ isUsed }) => !isUsed)
  const walls = FACADE_WORDS.matchAt(said, 0)
  return walls && walls.to === said.length ? readFacade({ tokens: said }) : {}
}

export function readFacade(wish: Pick<Wish, 'tokens'>): Brief {
  const outside = wish.tokens.findIndex(({ text }) => OUTSIDE.test(text))
  const outer = outside < 0 ? wish.tokens : wish.tokens.slice(0, outside) // "brick outside, concrete inside"
  if (outer.some(({ text }) => INSIDE.test(text))) return {} // "white interior walls"
  const named = COLOUR_WORDS.find(outer)
  const isOther = named && isPartOfColour(outer, named) // navy is painted
  const color = isOther ? null : named
  if (color) mark(outer.slice(color.from, color.to))
  const material = outer.filter((_, i) => !color || i < color.from || color.to <= i) // "stone coloured" is no stone
  const { facade, accent } = wallsOf(FACADE_WORDS.findAll(material).map(({ id }) => id))
  for (const { id, from, to } of FACADE_WORDS.findAll(material))
    if (id === facade || id === accent) mark(material.slice(from, to))
  if (facade || color) mark(wish.tokens.filter(({ text }) => OUTSIDE.test(text)))
  const isOfAccent =
    color &&
    FACADE_WORDS.findAll(outer).some(
      ({ id, from, to }) => id === accent && (from === color.to || to === color.from),
    ) // "red brick and render"
  const isBlack = color && /^(?:noire?s?|black)$/.test(outer[color.from]!.text)
  return {
    ...optional('facade', facade),
    ...optional('accent', accent),
    ...(!isOfAccent && optional('facadeColor', color?.id)),
    ...(isBlack && !isOfAccent && { isBlack }),
  }
}

/** The grey of "anthracite grey". */
export const isPartOfColour = (tokens: readonly Token[], named: Match) =>
  PLAIN_WORDS.findAll(tokens).some((plain) => isWithin(named, plain) && !isWithin(plain, named))

/** Of two materials, one is for a part of the walls: the planner clads it in these. */
const CLADDINGS = new Set<keyof typeof FACADES>(['pierre', 'brique', 'bois'])

export function wallsOf(said: readonly (keyof typeof FACADES)[]): Pick<Brief, 'facade' | 'accent'> {
  const facade = said.find((material) => !CLADDINGS.has(material)) ?? said[0]
  const accent = said.find((material) => material !== facade && CLADDINGS.has(material))
  return { ...(facade && { facade }), ...(accent && { accent }) }
}
