/**
 * One clause as phrases of [what] [where] [how it is to look], in any order: "kitchen floor light grey", "white walls
 * upstairs", "en bas gris, en haut blanc".
 */
import { Lexicon, type Match } from '../../../language/lexicon'
import { articleBefore, findNounAt, isPlainNumber, isPlural } from '../../../language/nouns'
import { type StoreySaid, type Token, textOf } from '../../../language/tokens'
import {
  ALIKE,
  CLADDING_WOODS,
  DEEPER,
  FACING,
  FINE_COLOURS,
  FINISHED_PARTS,
  LIKENED,
  ONLY_THERE,
  SHADES,
  SOFTENERS,
  TEXTURES,
  TONES,
  TOO_MUCH,
  VARIED,
} from '../../../words/finishes'
import { PLANTS } from '../../../words/garden'
import { FACADE_SIDES, HOUSE_PARTS, HOUSES, ROOMS, type RoomKind, STOREY_PLACES } from '../../../words/houses'
import {
  COLOURS,
  FACADES,
  FLOORINGS,
  PAINTS,
  PLAIN_COLOURS,
  ROOFINGS,
  STONE_FLOORS,
} from '../../../words/materials'
import { isIn } from '../../../words/nouns'
import { COMPASS } from '../../../words/places'

export type Part = Exclude<keyof typeof FINISHED_PARTS, 'door' | 'laid'>
export type Shade = keyof typeof SHADES
export type SideSaid = keyof typeof FACADE_SIDES | keyof typeof COMPASS

export interface RoomSaid {
  kind: RoomKind
  tokens: readonly Token[] // that say which of several
  word: readonly Token[] // its name
  isSeveral: boolean
}

export interface Subject {
  parts: readonly Part[] // empty where only a place was named
  isHouse: boolean // the house as a whole
  rooms: readonly RoomSaid[]
  storey: StoreySaid['id'] | null
  sides: readonly SideSaid[]
  isOneWall?: boolean // of a room
}

export interface Phrase extends Subject {
  look: readonly Token[] // colours and materials
  shade: Shade | null
  isComplaint: boolean // "too dark"
  isSame: boolean // as what was named before
  isVaried: boolean // each room another colour
  isSingleWall: boolean
  isOnly: boolean // "only upstairs" narrows what was said before
  tokens: readonly Token[]
}

export const hasLook = ({ look, shade, isSame, isVaried }: Phrase) =>
  look.length > 0 || shade !== null || isSame || isVaried

type Kind =
  | ('part' | 'house' | 'room' | 'storey' | 'side' | 'only')
  | ('softener' | 'texture' | 'facing')
  | ('look' | 'shade' | 'tooMuch' | 'same' | 'varied')

interface Item {
  kind: Kind
  id: string
  from: number
  to: number
}

const { bedroom, suite, bathroom, office, laundry, pantry } = HOUSE_PARTS
const SOMEONES = { fr: 'ma chambre, sa chambre', en: 'my room, our room, his room, her room, their room' }
const ROOM_WORDS = new Lexicon<string>(
  ROOMS,
  { bedroom, bathroom, office, laundry, storage: pantry },
  { bedroom: suite },
  { bedroom: SOMEONES },
)

const ONE_WALL =
  /^(?:seul|seulement|uniquement|only|just|accent|feature|celui|opposite|behind|derriere|far|end|fond)$/
const isOfOneWall = ({ text, value }: Token) => ONE_WALL.test(text) || value === 1
const PART_WORDS = new Lexicon<string>(FINISHED_PARTS)
const COVERINGS = ['covering', 'tiles', 'laid'] // the material is what they are called by
const EACH = /^(?:each|every|all|chaque|tou(?:te)?s)$/
export const isEach = ({ tokens }: RoomSaid) => tokens.some(({ text }) => EACH.test(text))

export const LOOK_WORDS = new Lexicon<string>(
  ...[FACADES, COLOURS, PAINTS, ROOFINGS, FLOORINGS, STONE_FLOORS],
  ...[FINE_COLOURS, CLADDING_WOODS, TONES, LIKENED],
)

/** Of two matches at one place the longer counts, then the first. */
const WORDS: readonly [Kind, Lexicon<string>][] = [
  ['part', PART_WORDS],
  [
    'storey',
    new Lexicon<string>(STOREY_PLACES, {
      ground: { fr: 'le bas, dessous', en: 'bottom, below, underneath' },
      upper: { fr: 'étage, le haut, au-dessus', en: 'top, above' },
    }),
  ],
  ['tooMuch', new Lexicon<string>(TOO_MUCH)],
  ['shade', new Lexicon<string>(SHADES, DEEPER)],
  ['varied', new Lexicon<string>(VARIED)],
  ['same', new Lexicon<string>(ALIKE)],
  ['room', ROOM_WORDS],
  ['house', new Lexicon<string>(HOUSES)],
  ['look', LOOK_WORDS],
  ['facing', new Lexicon<string>(FACING)],
  ['side', new Lexicon<string>(FACADE_SIDES, COMPASS)],
  ['softener', new Lexicon<string>(SOFTENERS)],
  ['texture', new Lexicon<string>(TEXTURES)],
  ['only', new Lexicon<string>(ONLY_THERE)],
]
const WOODS = new Lexicon(CLADDING_WOODS)
const COLOUR_WORDS = new Lexicon<string>(PLAIN_COLOURS, COLOURS, FINE_COLOURS)
const TONE_WORDS = new Lexicon(TONES)
const HOW: readonly Kind[] = ['look', 'shade', 'tooMuch', 'same', 'varied']

/** "#e8dfd0", "RAL 7016". */
export const isColourCode = (tokens: readonly Token[], at: number) =>
  /^#[\da-f]{6}$/.test(tokens[at]?.text ?? '') ? 1 : isRal(tokens[at], tokens[at + 1]) ? 2 : 0

const isRal = (word?: Token, number?: Token) => word?.text === 'ral' && /^\d{4}$/.test(number?.text ?? '')

/** "La fenêtre est trop grande". */
export const isVerbEst = ({ text, source, start }: Token) =>
  text === 'est' && !/(?:l['’]|côté |cote |façade |facade |mur )$/i.test(source.slice(0, start))

const ABOVE = /^(?:above|below|underneath|dessous|au)$/

function itemAt(tokens: readonly Token[], at: number): Item | null {
  const code = isColourCode(tokens, at)
  if (code > 0) return { kind: 'look', id: 'code', from: at, to: at + code }
  let best: Item | null = null
  for (const [kind, words] of WORDS) {
    const match = words.matchAt(tokens, at)
    if (match?.id === 'east' && isVerbEst(tokens[at]!)) continue
    if (match && kind === 'texture' && findNounAt(tokens, at) && articleBefore(tokens, at)) continue // "un massif" is no solid oak
    if (match && ABOVE.test(tokens[at]!.text) && match.to < tokens.length) continue // "above the door"
    if (match && match.to > (best?.to ?? at)) best = { kind, ...match, to: endOf(kind, match, tokens) }
  }
  if (best?.kind === 'look' && isGrown(tokens, at)) return null // "devant la maison, de la lavande"
  if (best?.kind === 'look' && WOODS.matchAt(tokens, at) && isPlural(tokens.slice(at, best.to))) return null // "pines" grow
  if (best?.kind === 'room') while (tokens[best.to] && isPlainNumber(tokens[best.to]!)) best.to++ // "bedrooms 1 and 3"
  return best
}

const isGrown = (tokens: readonly Token[], at: number) =>
  isIn(PLANTS, findNounAt(tokens, at)?.id ?? null) &&
  (/^de l(?:a|$)/.test(textOf(tokens.slice(Math.max(at - 2, 0), at))) ||
    /^(?!lilas$)\w+[^s]s$/.test(tokens[at]!.text)) // "côté rue, trois magnolias"

/** The floor of "an oak floor" is no part of its look. */
const endOf = (kind: Kind, { from, to }: Match, tokens: readonly Token[]) =>
  kind === 'look' && to > from + 1 && PART_WORDS.matchAt(tokens, to - 1)?.to === to ? to - 1 : to

function itemsIn(tokens: readonly Token[]): Item[] {
  const items: Item[] = []
  for (let at = 0; at < tokens.length; at++) {
    const isRoller = findNounAt(tokens, at)?.id === 'rollerShutters' // no shutters that are painted
    const item = isRoller ? null : itemAt(tokens, at)
    if (isRoller) at++
    if (!item) continue
    items.push(item)
    at = item.to - 1
  }
  return items
}

const softener = (item: Item): Item => ({ ...item, kind: 'softener' })

/** "The house needs grey shutters too": they have their colour. */
const isOnlyToo = ({ kind }: Item, i: number, all: readonly Item[]) =>
  kind === 'same' &&
  all[i - 1]?.kind === 'part' &&
  all[i - 2]?.kind === 'look' &&
  all[i - 2]!.to === all[i - 1]!.from

/** `steering`: the words that only link the others or soften them. `others` stand in none of the tables. */
export function readPhrases(tokens: readonly Token[]) {
  const found = itemsIn(tokens).map((item, i, all) => (isOnlyToo(item, i, all) ? softener(item) : item))
  const items = found.filter(({ kind }) => kind !== 'softener' && kind !== 'texture')
  const softeners = found.filter(({ kind }) => kind === 'softener')
  return {
    phrases: (isOneLook(items, tokens) ? [items] : groupsOf(items)).map((group) =>
      toPhrase(group, items, tokens),
    ),
    steering: softeners.flatMap(({ from, to }) => tokens.slice(from, to)),
    others: tokens.filter((_, i) => !found.some(({ from, to }) => from <= i && i < to)),
  }
}

/** "Grey floor tiles": a colour and a material of one part. */
function isOneLook(items: readonly Item[], tokens: readonly Token[]): boolean {
  const looks = items.filter(({ kind }) => kind === 'look').map(({ from, to }) => tokens.slice(from, to))
  const subjects = items.filter(({ kind }) => kind === 'part' || kind === 'room')
  return (
    looks.length === 2 &&
    items.filter(({ kind }) => kind === 'storey').length < 2 && // "brick at the bottom, white at the top"
    isOtherHalf(looks[0]!, looks[1]!) &&
    new Set(subjects.map(({ kind }) => kind)).size === subjects.length
  )
}

/** A colour of the material that was said, or the other way round. */
export const isOtherHalf = (said: readonly Token[], more: readonly Token[]) =>
  (COLOUR_WORDS.find(said) === null) !== (COLOUR_WORDS.find(more) === null)

/** Each look with what it is said of: what stands before it, or after it where the clause begins with a look. */
function groupsOf(items: readonly Item[]): Item[][] {
  const runs: { isHow: boolean; items: Item[] }[] = []
  for (const item of items) {
    const isHow = HOW.includes(item.kind)
    const run = runs.at(-1)
    if (run?.isHow === isHow) run.items.push(item)
    else runs.push({ isHow, items: [item] })
  }
  const looks = runs.filter(({ isHow }) => isHow).length
  if (looks < 2) return runs.length > 0 ? [runs.flatMap((run) => run.items)] : []
  const [first] = runs
  const isShared =
    !first!.isHow &&
    !runs.at(-1)!.isHow &&
    !runs.slice(1).some((run) => run.items.some(({ kind }) => kind === 'part'))
  const groups: Item[][] = []
  for (const [i, run] of runs.entries()) {
    const opens = isShared ? run.isHow : run.isHow === first!.isHow
    const isRest = i === runs.length - 1 && !run.isHow && !first!.isHow && !isShared // "walls white, floor grey in the kitchen"
    if (opens && !isRest) groups.push([...(isShared ? first!.items : []), ...run.items])
    else if (i > 0 || !isShared) groups.at(-1)?.push(...run.items)
  }
  return groups
}

function toPhrase(group: readonly Item[], items: readonly Item[], tokens: readonly Token[]): Phrase {
  const ofKind = (kind: Kind) => group.filter((item) => item.kind === kind)
  const wordsOf = (some: readonly Item[]) => some.flatMap(({ from, to }) => tokens.slice(from, to))
  const sides = ofKind('side')
  const rooms = ofKind('room').flatMap((room): RoomSaid[] => {
    const at = items.indexOf(room)
    const next = items[at + 1]
    const said = tokens.slice(
      items[at - 1]?.to ?? 0,
      next?.kind === 'part' ? next.to : (next?.from ?? tokens.length),
    )
    const word = wordsOf([room]).filter((token) => !isPlainNumber(token))
    const isSeveral = isPlural(word) || said.some(({ text }) => EACH.test(text))
    const numbers = wordsOf([room]).filter(isPlainNumber)
    const others = [...said.filter((token) => !numbers.includes(token)), ...wordsOf(sides)]
    const ofOne = ({ text, value }: Token) => [
      ...word,
      { text, value: value!, source: text, start: 0, end: text.length },
    ] // "bedroom one"
    const each = numbers.length > 0 ? numbers.map(ofOne) : [others]
    return each.map((one) => ({ kind: room.id as RoomKind, tokens: one, word, isSeveral }))
  })
  const floorings = ofKind('look').filter(({ from }) => PART_WORDS.matchAt(tokens, from)?.id === 'laid') // "parquet clair"
  const parts = partsMeant(
    [...ofKind('part'), ...floorings.map((look) => ({ ...look, id: 'laid' }))].map((part) => ({
      id: part.id as keyof typeof FINISHED_PARTS,
      isSeveral: isPlural(wordsOf([part])),
    })),
    rooms.length > 0,
  )
  const [tooMuch] = ofKind('tooMuch')
  const coverings = ofKind('part').filter(({ id }) => COVERINGS.includes(id))
  const isLaid =
    coverings.some(({ id }) => id === 'laid') && ofKind('shade').length + ofKind('tooMuch').length === 0
  const isSingleWall = parts.includes('walls') && !isPlural(wordsOf(ofKind('part')))
  const looks = ofKind('look')
  const words = wordsOf(looks)
  const [tone] = parts.length > 0 && coverings.length === 0 ? TONE_WORDS.findAll(words) : []
  const isToned = tone !== undefined && tone.to - tone.from === words.length // "pale walls"
  const isCovered = isLaid || looks.length > 0 || coverings.length < ofKind('part').length // "un toit en tuiles"
  return {
    parts,
    isHouse: ofKind('house').length > 0,
    rooms,
    storey: (ofKind('storey')[0]?.id as StoreySaid['id'] | undefined) ?? null,
    sides: [
      ...ofKind('facing'),
      ...(rooms.length > 0 && !parts.includes('walls') ? [] : sides), // else they tell which room
    ].map(({ id }) => id as SideSaid),
    look: isToned
      ? []
      : isCovered
        ? wordsOf([...coverings, ...looks].toSorted((a, b) => a.from - b.from))
        : [],
    shade: ((tooMuch ?? ofKind('shade')[0])?.id as Shade | undefined) ?? (isToned ? tone.id : null),
    isComplaint: tooMuch !== undefined,
    isSame: ofKind('same').length > 0 || (parts.length === 2 && tokens.some(({ text }) => text === 'comme')),
    isVaried: ofKind('varied').length > 0,
    isSingleWall,
    isOneWall:
      isSingleWall &&
      rooms.length > 0 &&
      (sides.length > 0 ||
        tokens.some(isOfOneWall) ||
        ofKind('part').some(({ from }) => articleBefore(tokens, from) === 'indefinite')),
    isOnly: ofKind('only').length > 0,
    tokens: wordsOf(group),
  }
}

/** Of two words for one thing, the one that says more. */
function partsMeant(
  said: readonly { id: keyof typeof FINISHED_PARTS; isSeveral: boolean }[],
  isOfRoom: boolean,
): Part[] {
  const isOnWalls = said.some(({ id }) => id === 'walls')
  const parts = said.flatMap(({ id, isSeveral }): Part[] => {
    if (id === 'laid') return isOnWalls ? [] : ['floor'] // "tiles on the bathroom walls"
    if (id === 'door') return [isOfRoom || isSeveral ? 'doors' : 'entrance']
    return [id]
  })
  const isSaidTwice = (part: Part) =>
    (part === 'windows' && parts.includes('shutters')) ||
    (part === 'tiles' && parts.includes('roof')) ||
    (part === 'covering' && (parts.includes('facade') || parts.includes('walls')))
  return [...new Set(parts)].filter((part) => !isSaidTwice(part))
}
