/** The parts of a house that have a colour or material of their own outside, and what each can be made of. */
import type { Language } from '../../../../shared/language'
import { mark, pick } from '../../language/details'
import { isWithin, Lexicon, type Match, type Words, type WordTable } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import { nameOf } from '../../names'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { COLOURS, FACADES, PAINTS, PLAIN_COLOURS, ROOFINGS } from '../../words/materials'
import type { Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import { BRICK_RED } from '../newHouse/newFacade'
import type { Facing } from './facadeSides'

export interface PaintedPart {
  part: 'facade' | 'roof' | 'shutters' | 'joinery' | 'windows' | 'entrance' | 'garage'
  words: Words
  materials: readonly WordTable<string>[] // the first that has the word counts
}

export const FACADE: PaintedPart = {
  part: 'facade',
  words: HOUSE_PARTS.facade,
  materials: [FACADES, { noir: PLAIN_COLOURS.noir }, COLOURS, PLAIN_COLOURS],
}
export const ROOF: PaintedPart = {
  part: 'roof',
  words: HOUSE_PARTS.roof,
  materials: [ROOFINGS, PLAIN_COLOURS],
}
const { aluminium, acier, 'bois-chene': OAK, 'bois-noyer': WALNUT } = PAINTS
const COLOURED = {
  ...PLAIN_COLOURS,
  'bois-chene': { ...OAK, en: `${OAK.en}, wooden` },
  'bois-noyer': WALNUT,
}
export const JOINERY: PaintedPart = {
  part: 'joinery',
  words: HOUSE_PARTS.joinery,
  materials: [COLOURED, { aluminium, acier }], // "alu noir" is black
}

const ENTRANCE: PaintedPart = {
  part: 'entrance',
  words: OPENINGS.entranceDoor,
  materials: JOINERY.materials,
}

export const PARTS: { readonly [N in Noun]?: PaintedPart } = {
  ...Object.fromEntries(Object.keys(HOUSES).map((house) => [house, FACADE])),
  facade: FACADE,
  covering: FACADE,
  garden: FACADE, // "repeins l'extérieur en blanc"
  roof: ROOF,
  shutters: { part: 'shutters', words: HOUSE_PARTS.shutters, materials: JOINERY.materials },
  joinery: JOINERY,
  window: { ...JOINERY, part: 'windows', words: OPENINGS.window },
  garageDoor: { part: 'garage', words: OPENINGS.garageDoor, materials: JOINERY.materials },
  entranceDoor: ENTRANCE,
  door: ENTRANCE,
}

/** The catalogue's names, where they differ from the words of briefs. */
const MATERIAL_IDS: Readonly<Record<string, string>> = {
  zinc: 'zinc-joint-debout',
  vegetal: 'gazon',
  bois: 'bardage-clin',
}

const LEXICONS = new Map(
  [FACADE, ROOF, JOINERY]
    .flatMap(({ materials }) => materials)
    .map((table: WordTable<string>) => [table, new Lexicon<string>(table)]),
)
export const COLOUR_WORDS = new Lexicon<string>({ noir: PLAIN_COLOURS.noir }, COLOURS, PLAIN_COLOURS)

const TINTS: WordTable<string> = { ...COLOURS, ...PLAIN_COLOURS }
/** No render comes near them: “red” is no red ochre, and sky blue no lavender. */
const STRONG = new Set(['rouge', 'orange', '#e6a3b3', 'bleu', '#a9c6dc', 'vert'])
const PAINTED_OVER = new Set(['bois', 'brique', 'tuile', 'ardoise', 'zinc', 'bac-acier'])

export function paintPart(painted: PaintedPart, { tokens, towards, side }: Facing, language: Language) {
  const look = lookOutside(painted, tokens, language)
  if (!look) return null
  const name = nameOf(painted.words, language)
  const way = side && nameOf(side, language)
  const named = !way ? name : language === 'fr' ? `${name} ${way}` : `${way} ${name}`
  return {
    actions: look.coats.map((material) => ({
      type: 'paint',
      part: painted.part,
      material,
      ...(towards && { towards }),
    })),
    item: `${named} (${look.name})`,
  }
}

/** The materials that the words name for this part, one over the other; null where it can have none of them. */
export function lookOutside(painted: PaintedPart, tokens: readonly Token[], language: Language) {
  for (const table of painted.materials) {
    const matches = LEXICONS.get(table)!
      .findAll(tokens)
      .filter((match) => !isOtherColour(table, tokens, match))
    const found = matches.find(({ id }) => id !== 'tuile-anthracite') ?? matches[0] // "dark slate"
    const isPlainRender = found?.id === 'enduit' && LEXICONS.get(COLOURS)!.find(tokens) // it has the colour that is named
    if (found && isPlainRender) mark(tokens.slice(found.from, found.to))
    if (!found || isPlainRender) continue
    for (const { id, from, to } of matches) if (id === found.id) mark(tokens.slice(from, to)) // "cladding in larch"
    const material = table === COLOURS ? `enduit-${found.id}` : (MATERIAL_IDS[found.id] ?? found.id)
    const others = tokens.filter((_, i) => i < found.from || found.to <= i)
    const paints = painted === ROOF ? LEXICONS.get(PLAIN_COLOURS)! : COLOUR_WORDS
    const colour = PAINTED_OVER.has(found.id) && pick({ tokens: others }, paints) // "bardage noir"
    const colours = colour && !(found.id === 'brique' && BRICK_RED.has(colour)) ? [colour] : []
    const words = [table[found.id]!, ...colours.map((id) => TINTS[id]!)]
    return {
      coats: [material, ...colours.map((id) => (id in COLOURS ? `enduit-${id}` : id))],
      name: words.map((one) => nameOf(one, language)).join(', '),
    }
  }
  return null
}

/** "Un toit rouge" is painted, while red tiles are a covering; navy blue is no blue render. */
function isOtherColour(table: WordTable<string>, tokens: readonly Token[], match: Match) {
  const colour = LEXICONS.get(PLAIN_COLOURS)!
    .findAll(tokens)
    .find((one) => isWithin(match, one))
  const tone =
    table === FACADES &&
    LEXICONS.get(COLOURS)!
      .findAll(tokens)
      .find((one) => isWithin(match, one))
  if (tone) return true // "ton pierre"
  const isStrong = colour !== undefined && STRONG.has(colour.id) && isWithin(match, colour)
  return (
    colour !== undefined &&
    (table === ROOFINGS || (table === COLOURS && (isStrong || !isWithin(colour, match))))
  )
}
