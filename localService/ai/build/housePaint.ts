/** Colours and materials for the house as a whole: its façades, roof, shutters, windows and front door. */
import type { Language } from '../../../shared/language'
import { mark, markAll, pick } from '../language/details'
import { Lexicon, type WordTable } from '../language/lexicon'
import { ROOMS } from '../language/nouns'
import { isPlaced } from '../language/places'
import type { Wish } from '../language/wishes'
import { nameOf } from '../names'
import type { Scene } from '../scene/scene'
import { HOUSE_PARTS, HOUSES, ROOMS as ROOM_NAMES } from '../words/houses'
import { COLOURS, FACADES, FLOORINGS, PAINTS, ROOFINGS } from '../words/materials'
import { isIn, type Noun } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import type { Draft } from './draft'

interface PaintedPart {
  part: 'facade' | 'roof' | 'shutters' | 'joinery' | 'entrance'
  words: { fr: string; en: string }
  materials: readonly WordTable<string>[] // the first that has the word counts
}

const FACADE: PaintedPart = { part: 'facade', words: HOUSE_PARTS.facade, materials: [FACADES, COLOURS] }
const { aluminium, ...COLOURED } = PAINTS // "alu noir" is black
const JOINERY: PaintedPart = {
  part: 'joinery',
  words: HOUSE_PARTS.joinery,
  materials: [COLOURED, { aluminium }],
}

const PARTS: { readonly [N in Noun]?: PaintedPart } = {
  ...Object.fromEntries(Object.keys(HOUSES).map((house) => [house, FACADE])),
  facade: FACADE,
  covering: FACADE,
  garden: FACADE, // "repeins l'extérieur en blanc"
  roof: { part: 'roof', words: HOUSE_PARTS.roof, materials: [ROOFINGS] },
  shutters: { part: 'shutters', words: HOUSE_PARTS.shutters, materials: [PAINTS] },
  joinery: JOINERY,
  window: JOINERY,
  entranceDoor: { part: 'entrance', words: OPENINGS.entranceDoor, materials: [PAINTS] },
}

/** The catalogue's names, where they differ from the words of briefs. */
const MATERIAL_IDS: Readonly<Record<string, string>> = {
  zinc: 'zinc-joint-debout',
  vegetal: 'gazon',
  bois: 'bardage-clin',
}

const LEXICONS = new Map(
  [COLOURS, FACADES, PAINTS, ROOFINGS, ...JOINERY.materials].map((table: WordTable<string>) => [
    table,
    new Lexicon<string>(table),
  ]),
)
const HOUSE_WORDS = new Lexicon(HOUSES)
const OUTSIDE = /^(?:exterieur|outside|exterior|dehors)/
/** One wall or room is picked with the wand. */
const ONE_SIDE =
  /^(?:arriere|avant|nord|sud|est|ouest|back|rear|north|south|east|west|interieur|inside|dedans|gauche|droite|chambre|cuisine|salon|bedroom|kitchen)/

/** False when the wish is about something else, or it is not clear which part is meant. */
export function paintHouse(draft: Draft, scene: Scene, wish: Wish): boolean {
  const { noun, verb, word, place, tokens } = wish
  const part = noun && PARTS[noun]
  const houses = scene.objects.filter(
    (object) => object.isHouse && object.noun !== 'garage' && !draft.removes(object.ref),
  )
  if (!part || houses.length !== 1 || (scene.target && scene.target.kind !== 'house')) return false
  const isWhole = isIn(HOUSES, noun) || noun === 'garden'
  const changes = verb === null || verb === 'make' || verb === 'change'
  const paints =
    verb === 'paint' || (changes && (!isWhole || (noun !== 'garden' && wish.article === 'definite')))
  const isOutside = noun !== 'garden' || word.some(({ text }) => OUTSIDE.test(text))
  const isOneSide =
    isPlaced(place) ||
    wish.mentions.some((mention) => ROOMS.has(mention)) ||
    tokens.some(({ text }) => ONE_SIDE.test(text))
  if (!paints || !isOutside || isOneSide) return false
  for (const table of part.materials) {
    const found = pick(wish, LEXICONS.get(table)!)
    const isPlainRender = found === 'enduit' && LEXICONS.get(COLOURS)!.find(tokens) // it has the colour that is named
    if (!found || isPlainRender) continue
    const material = table === COLOURS ? `enduit-${found}` : (MATERIAL_IDS[found] ?? found)
    draft.ask(
      [{ type: 'paint', target: houses[0]!.ref, part: part.part, material }],
      described(part, table[found]!, draft.language),
    )
    mark(word)
    if (part === JOINERY) pick(wish, LEXICONS.get(JOINERY.materials[1]!)!)
    mark(tokens.filter((_, i) => HOUSE_WORDS.matchAt(tokens, i))) // "l'extérieur de la maison"
    return true
  }
  return false
}

const ROOM_WORDS = new Lexicon(ROOM_NAMES)
const FLOOR_WORDS = new Lexicon(FLOORINGS)

/** "Parquet dans le salon". */
export function layFloor(draft: Draft, scene: Scene, wish: Wish): boolean {
  const isFloor = wish.tokens.some(({ text }) => /^(?:sols?|floor|flooring)$/.test(text))
  const room = wish.place.room ?? (isFloor ? ROOM_WORDS.find(wish.tokens)?.id : undefined)
  const houses = scene.objects.filter(({ rooms }) => rooms.some(({ usage }) => usage === room))
  const flooring = room && houses.length === 1 && wish.verb !== 'remove' ? pick(wish, FLOOR_WORDS) : undefined
  if (!room || !flooring) return false
  const { language } = draft
  const where = nameOf(ROOM_NAMES[room], language)
  const material = nameOf(FLOORINGS[flooring], language)
  draft.ask(
    [{ type: 'paint', target: houses[0]!.ref, part: 'floor', room, material: flooring }],
    `${where} (${material})`,
  )
  markAll(wish)
  return true
}

const described = ({ words }: PaintedPart, material: { fr: string; en: string }, language: Language) =>
  `${nameOf(words, language)} (${nameOf(material, language)})`
