/** What the words of a colour or material stand for, on each part of a house. */
import type { Language } from '../../../../../shared/language'
import { mark } from '../../../language/details'
import { Lexicon, type Match, type WordTable } from '../../../language/lexicon'
import { type Token, written } from '../../../language/tokens'
import { nameOf } from '../../../names'
import { CLADDING_WOODS, FINE_COLOURS, TONES } from '../../../words/finishes'
import { COLOURS, FLOORINGS, PAINTS, PLAIN_COLOURS, STONE_FLOORS } from '../../../words/materials'
import { FACADE, JOINERY, lookOutside, PARTS, type PaintedPart } from '../paintedParts'
import { isColourCode, type Part, type Shade } from './phrases'

export interface Look {
  coats: readonly string[] // materials, one over the other
  name: string
  shade?: Shade // of the last coat
}

const { aluminium, acier, 'bois-chene': OAK, 'bois-noyer': WALNUT } = PAINTS
const JOINERY_MATERIALS = { aluminium, acier, 'bois-chene': OAK, 'bois-noyer': WALNUT }
const INSIDE_WORDS = new Lexicon<string>(PAINTS, COLOURS)
const FLOORS: WordTable<string> = { ...FLOORINGS, ...STONE_FLOORS }
const FLOOR_WORDS = new Lexicon(FLOORS)
const COLOUR_WORDS = new Lexicon<string>(PLAIN_COLOURS, COLOURS)
const PLAIN_WORDS = new Lexicon<string>(PLAIN_COLOURS)
const TINT_WORDS = new Lexicon<string>(COLOURS)
const MATERIAL_WORDS = new Lexicon<string>(JOINERY_MATERIALS)
const WOODS = new Lexicon(CLADDING_WOODS)
const FINE_WORDS = new Lexicon(FINE_COLOURS)
const TONE_WORDS = new Lexicon(TONES)
/**
 * Later tables win where an id occurs twice. `joineryLook` looks up plain, fine and material ids
 * here without a check, so each of them needs an entry in one of the three.
 */
const TINTS: WordTable<string> = { ...COLOURS, ...PAINTS, ...FINE_COLOURS }

/**
 * Parts that are left out, such as floor and ceiling, have no outside: `partOutside` gives
 * undefined for them, and `paintLikeThing` then refuses the request.
 */
const OUTSIDE: { readonly [P in Part]?: PaintedPart } = {
  facade: FACADE,
  covering: FACADE,
  walls: FACADE,
  roof: PARTS.roof!,
  tiles: PARTS.roof!,
  shutters: PARTS.shutters!,
  joinery: JOINERY,
  windows: PARTS.window!,
  entrance: PARTS.entranceDoor!,
  garage: PARTS.garageDoor!,
}

export const partOutside = (part: Part) => OUTSIDE[part]

/**
 * Ids of `PAINTS` and those that start with "#" are materials already; the id of any other colour
 * gets the prefix "enduit-".
 */
const materialOf = (id: string) => (id in PAINTS || id.startsWith('#') ? id : `enduit-${id}`)
const lengthOf = (match: Match | null | undefined) => (match ? match.to - match.from : 0)

/** Null where no colour or material is named that the part can have. */
export function lookOf(
  part: Part,
  isInside: boolean,
  tokens: readonly Token[],
  language: Language,
): Look | null {
  // A likeness comes first, then a colour code, then words; neither of the first two takes a tone.
  const likened = tokens.find(({ like }) => like)
  if (likened?.like) {
    mark([likened])
    return { coats: [likened.like.id], name: likened.like.name }
  }
  const at = tokens.findIndex((_, i) => isColourCode(tokens, i) > 0)
  if (at >= 0) {
    // `isColourCode` tells how many tokens the code spans. Two tokens, "ral" and "7016", give the
    // coat "ral-7016"; a single one is its own coat.
    const said = tokens.slice(at, at + isColourCode(tokens, at))
    mark(said)
    const isRal = said.length > 1
    return { coats: [isRal ? `ral-${said[1]!.text}` : said[0]!.text], name: written(said).toUpperCase() }
  }
  // Compared by materials and not by part, so whatever shares those of the joinery is read the
  // same way.
  if (!isInside && OUTSIDE[part]?.materials === JOINERY.materials) return joineryLook(tokens, language)
  const fine = longest(FINE_WORDS, tokens)
  // The longer name wins: two words of a fine colour beat one plain word, 2 > 1. At equal length
  // the known look is tried first, and the fine colour still serves if that gives null.
  const isFiner = lengthOf(fine) > lengthOf(longest(COLOUR_WORDS, tokens))
  const known = isFiner ? null : knownLook(part, isInside, tokens, language)
  if (known) return withTone(known, tokens)
  if (!fine) return null
  mark(tokens.slice(fine.from, fine.to))
  return withTone({ coats: [fine.id], name: nameOf(FINE_COLOURS[fine.id], language) }, tokens)
}

/**
 * The sort is stable, so among equal lengths the first match found stays in front; undefined if
 * there is none.
 */
const longest = <Id extends string>(words: Lexicon<Id>, tokens: readonly Token[]) =>
  words.findAll(tokens).toSorted((a, b) => lengthOf(b) - lengthOf(a))[0]

/** "In wood, blue-grey": wood that is painted shows its colour. */
function joineryLook(tokens: readonly Token[], language: Language): Look | null {
  // The order of the lists settles ties: plain before fine before tint.
  const colours = [PLAIN_WORDS, FINE_WORDS, TINT_WORDS].flatMap(
    (words) => longest<string>(words, tokens) ?? [],
  )
  const [colour] = colours.toSorted((a, b) => lengthOf(b) - lengthOf(a))
  const material = MATERIAL_WORDS.find(tokens)
  // Marked even when a colour wins below, so that the material is not left over as a word that
  // nobody understood.
  if (material) mark(tokens.slice(material.from, material.to))
  const meant = colour ?? material
  if (!meant) return null
  mark(tokens.slice(meant.from, meant.to))
  return withTone({ coats: [materialOf(meant.id)], name: nameOf(TINTS[meant.id]!, language) }, tokens)
}

function knownLook(part: Part, isInside: boolean, tokens: readonly Token[], language: Language): Look | null {
  const outside = isInside ? undefined : OUTSIDE[part]
  if (outside)
    return lookOutside(outside, tokens, language) ?? (outside === FACADE ? woodLook(tokens, language) : null)
  // The words of the flooring are taken out before a colour is sought, or its own name could be
  // read as paint too. `paint` therefore counts its places in `others`, not in `tokens`.
  const laid = part === 'floor' ? FLOOR_WORDS.find(tokens) : null
  const others = laid ? tokens.filter((_, i) => i < laid.from || i >= laid.to) : tokens
  const paint = part === 'floor' ? COLOUR_WORDS.find(others) : INSIDE_WORDS.find(others)
  if (!laid && !paint) return null
  // A flooring that is named twice is used up in both places; another flooring stays unmarked.
  for (const { id, from, to } of FLOOR_WORDS.findAll(tokens))
    if (id === laid?.id) mark(tokens.slice(from, to))
  if (paint) mark(others.slice(paint.from, paint.to))
  const words = [laid && FLOORS[laid.id]!, paint && TINTS[paint.id]!].filter((one) => one !== null)
  return {
    coats: [...(laid ? [laid.id] : []), ...(paint ? [materialOf(paint.id)] : [])],
    name: words.map((one) => nameOf(one, language)).join(' '),
  }
}

/** "Upstairs in cedar". */
function woodLook(tokens: readonly Token[], language: Language): Look | null {
  // Whichever wood is named, the coat and the name are the same.
  const wood = WOODS.find(tokens)
  if (!wood) return null
  mark(tokens.slice(wood.from, wood.to))
  return { coats: ['bardage-clin'], name: nameOf(CLADDING_WOODS.bois, language) }
}

/** "Dark terracotta", where the colour has no such name of its own. */
function withTone(look: Look, tokens: readonly Token[]): Look {
  // Callers mark the words of the colour first: a tone word that belongs to its name is then not
  // counted again as a shade.
  const left = tokens.filter(({ isUsed }) => !isUsed)
  const tone = TONE_WORDS.find(left)
  if (!tone) return look
  mark(left.slice(tone.from, tone.to))
  return { ...look, shade: tone.id }
}

/** "Light wood", "bois clair", where that has no name of its own. */
export const toneBeside = (tokens: readonly Token[], { from, to }: { from: number; to: number }) =>
  (from > 0 ? TONE_WORDS.matchAt(tokens, from - 1) : null) ?? TONE_WORDS.matchAt(tokens, to)
