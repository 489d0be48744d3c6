/** What the floors of a house are laid with: all of them, those of one kind of room, or one room's. */
import type { Language } from '../../../../shared/language'
import { mark, markAll } from '../../language/details'
import { Lexicon, type Match, type WordTable } from '../../language/lexicon'
import { isPlainNumber, isRoom } from '../../language/nouns'
import { hasStorey, storeyOf } from '../../language/storeys'
import { type StoreySaid, type Token, written } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { anyOf, nameOf } from '../../names'
import type { Room, SceneObject } from '../../scene/scene'
import { HOUSES, ROOMS as ROOM_NAMES, type RoomKind, STOREY_PLACES } from '../../words/houses'
import { COLOURS, FACADES, FLOORINGS, PLAIN_COLOURS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { MISSING, OBJECTS } from '../../words/objects'
import type { Draft } from '../draft'
import { isOutdoors } from '../outside/outdoors'

const ROOM_WORDS = new Lexicon(ROOM_NAMES)
export const FLOOR_WORDS = new Lexicon(FLOORINGS)
const LAID_ONLY = new Lexicon({ parquet: FLOORINGS.parquet, carrelage: FLOORINGS.carrelage })
const FACADE_WORDS = new Lexicon(FACADES)
const COLOUR_WORDS = new Lexicon<string>(COLOURS, PLAIN_COLOURS)
const FLOOR_COLOURS = new Lexicon<string>(PLAIN_COLOURS, COLOURS)
const TINTS: WordTable<string> = { ...COLOURS, ...PLAIN_COLOURS }

export const FLOOR = /^(?:sols?|floors?|flooring)$/
const THROUGHOUT = /^(?:partout|toutes?|whole|entire|entiere|throughout|everywhere|all|every)$/
const LAID = /^(?:en|in|with|avec|tiled|carrelee?s?)$/
const ELSEWHERE = /^(?:ailleurs|reste|elsewhere|else|rest)$/
const FLOORS = { fr: 'tous les sols', en: 'all floors' }

type Floored = Pick<SceneObject, 'ref' | 'rooms'>

/** Rooms that every house has. */
const USUAL_ROOMS: readonly RoomKind[] = ['living', 'kitchen', 'bedroom', 'bathroom', 'entry', 'wc']

/** The house that the same answer builds, with the rooms that are named: it may have them. */
export const newFloors = (ref: string, { tokens, place }: Wish): Floored => ({
  ref,
  rooms: [
    ...new Set([...USUAL_ROOMS, ...ROOM_WORDS.findAll(tokens).map(({ id }) => id), place.room ?? 'wc']),
  ].map((usage) => ({ usage, name: '', area: 0 })),
})

/** "Parquet dans le salon", "wood floors throughout". */
export function layFloor(
  draft: Draft,
  houses: readonly Floored[],
  wish: Wish,
  all: readonly Wish[],
): boolean {
  const hasFloor = wish.tokens.some(({ text }) => FLOOR.test(text))
  if (wish.verb === 'paint' && isRoom(wish.noun) && !hasFloor && !LAID_ONLY.find(wish.tokens)) return false // "the lounge in terracotta"
  const isThing = isIn(OBJECTS, wish.noun) || isOutdoors(wish.noun) || wish.noun === 'furniture' // "an oak table", "a wooden terrace"
  const isCounted = wish.noun === 'storeys' && wish.count !== null // "two floors, red tiles"
  if (isThing || isCounted || wish.refused || wish.verb === 'remove') return false
  const kind = roomMeant(wish)
  const isAll = !kind && (isThroughout(wish) || isOfStorey(wish))
  const [house] = houses
  const found = FLOOR_WORDS.findAll(wish.tokens)
  const flooring = found[wish.verb === 'replace' ? 1 : 0]?.id // "replace the tiles in the hall with wood"
  const isClad = isIn(HOUSES, wish.noun) && wish.article !== 'definite' && !hasFloor // "une maison toute en bois"
  if (isClad && wish.tokens.some(({ text }) => /^(?:bois|wood|wooden|timber)$/.test(text))) return false
  if (!flooring || !house || houses.length > 1 || !(kind || isAll)) return false
  const { language } = draft
  const storey = storeyOf(wish)
  const tint = tintOf(wish, flooring)
  const lay = (rooms: readonly (string | undefined)[], name: string, material = flooring) => {
    const coats = [material, ...(tint && material === flooring ? [tint.material] : [])]
    const colour = coats.length > 1 ? ` ${nameOf(tint!.words, language)}` : ''
    draft.ask(
      rooms.flatMap((room) =>
        coats.map((coat) => ({
          type: 'paint',
          target: house.ref,
          part: 'floor',
          ...storey,
          ...(room && { room }),
          material: coat,
        })),
      ),
      `${name} (${nameOf(FLOORINGS[material], language)}${colour}${onStorey(storey, language)})`,
    )
  }
  const layAllBut = (spared: readonly RoomKind[], material = flooring) => {
    const usages = new Set(house.rooms.map(({ usage }) => usage))
    const rooms = spared.length > 0 ? [...usages].filter((usage) => !isSpared(usage, spared)) : [undefined]
    lay(rooms, `${nameOf(FLOORS, language)}${exceptFor(spared, language)}`, material)
  }
  markAll({ ...wish, tokens: wish.tokens.filter((token) => !isTint(wish, token)) })
  mark(found.flatMap(({ id, from, to }) => (id === flooring ? wish.tokens.slice(from, to) : [])))
  if (!kind) {
    const isRest = wish.tokens.some(({ text }) => ELSEWHERE.test(text))
    const others = isRest ? all.slice(0, all.indexOf(wish)).flatMap((other) => roomMeant(other) ?? []) : []
    layAllBut([...sparedRooms(all), ...others]) // "tiles in the bathroom, parquet everywhere else"
    return true
  }
  const isElsewhere = wish.tokens.some(({ text }) => ELSEWHERE.test(text))
  if (wish.noun === 'carpet') {
    draft.lack(nameOf(MISSING.carpet, language))
    if (isElsewhere) layAllBut([kind]) // "carpet in the bedrooms and wood everywhere else"
    return true
  }
  const alike = house.rooms.filter(({ usage }) => isKind(usage, kind))
  const name = nameOf(ROOM_NAMES[kind], language, alike.length)
  if (alike[0]) lay([alike[0].usage], name)
  else draft.note('notFound', { what: anyOf(name, language) })
  const other = isElsewhere ? found[1]?.id : undefined
  if (other) layAllBut([kind], other) // "parquet in the living room, tiles elsewhere"
  return true
}

function roomMeant({ noun, verb, article, place, tokens }: Wish): RoomKind | undefined {
  const floor = tokens.findIndex(({ text }) => FLOOR.test(text))
  const isLaid = isRoom(noun) && article === 'definite' && isLaidThere(tokens) // "the kitchen tiled"
  const isLaidIn = ({ from, to }: Match) =>
    (floor >= 0 && (floor <= to || isRoom(noun))) || // "le sol du salon", "the kitchen floor"
    isLaid ||
    (isRoom(noun) && verb === 'change') || // "change the bathroom tiles for grey ones"
    tokens[from - 1]?.text === 'au' || // "parquet au salon"
    tokens.slice(Math.max(0, from - 2), from).some(({ text }) => THROUGHOUT.test(text)) // "in all the bedrooms"
  const isInEntrance = place.near === 'entrance' && place.on
  return place.room ?? (isInEntrance ? 'entry' : undefined) ?? ROOM_WORDS.findAll(tokens).find(isLaidIn)?.id
}

const isLaidThere = (tokens: readonly Token[]) =>
  FLOOR_WORDS.findAll(tokens).some(({ from }) =>
    tokens.slice(Math.max(0, from - 1), from + 1).some(({ text }) => LAID.test(text)),
  )

const isThroughout = ({ noun, article, tokens }: Wish) =>
  (isIn(HOUSES, noun) && tokens.some(({ text }) => FLOOR.test(text))) || // "une maison au sol en parquet"
  ((!noun || isRoom(noun) || isIn(HOUSES, noun) || noun === 'storeys') &&
    tokens.some(
      ({ text }) => THROUGHOUT.test(text) || (article !== 'indefinite' && /^(?:floors|sols)$/.test(text)),
    ))

/** "Parquet upstairs"; brick and wood are for the façade, unless floors are named. */
const isOfStorey = (wish: Wish) =>
  hasStorey(wish) &&
  (wish.noun === null || wish.noun === 'storeys') &&
  (wish.tokens.some(({ text }) => FLOOR.test(text)) || !FACADE_WORDS.find(wish.tokens))

export const onStorey = ({ storey }: { storey?: StoreySaid['id'] }, language: Language) =>
  storey ? `, ${nameOf(STOREY_PLACES[storey], language)}` : ''

/** "Bedroom 2", "bedrooms 1 and 3", which may have been read as a place; "3 bedrooms" are counted. */
export function numbersAfter(kind: RoomKind, { tokens, place }: Pick<Wish, 'tokens' | 'place'>): number[] {
  const named = ROOM_WORDS.findAll(tokens).find(({ id }) => id === kind)
  const after = named ? tokens.slice(named.to, named.to + 1) : place.room ? tokens : []
  return after.flatMap((token) =>
    isPlainNumber(token) && !/^\p{L}/u.test(written([token])) ? token.value! : [],
  )
}

export const nameOfNumbered = (alike: readonly Room[], number: number) =>
  (alike.find(({ name }) => name.endsWith(` ${number}`)) ?? (number === 1 ? alike[0] : undefined))?.name

const isKind = (usage: string, kind: RoomKind) =>
  kind === usage || (kind === 'bathroom' && usage === 'shower')

/** "Carrelage gris": the tiles in that colour. Of two colours it would show one, so neither is taken. */
function tintOf({ tokens }: Wish, flooring: keyof typeof FLOORINGS) {
  const laid = FLOOR_WORDS.findAll(tokens).find(({ id }) => id === flooring)
  const colours = FLOOR_COLOURS.findAll(tokens).filter(
    ({ from, to }) => !laid || to <= laid.from || from >= laid.to,
  )
  const [colour, other] = colours
  if (!colour || other) return null
  mark(tokens.slice(colour.from, colour.to))
  return {
    material: colour.id in PLAIN_COLOURS ? colour.id : `enduit-${colour.id}`,
    words: TINTS[colour.id]!,
  }
}

const isTint = ({ tokens }: Wish, token: Token) =>
  /^(?:clair|fonce|light|pale|dark)e?$/.test(token.text) ||
  COLOUR_WORDS.matchAt(tokens, tokens.indexOf(token)) !== null

/** "Everywhere except the bathroom and the kitchen". */
export function sparedRooms(all: readonly Wish[]): RoomKind[] {
  const refused = all.filter((wish) => wish.refused)
  return refused.flatMap((wish) => {
    const isWet = wish.tokens.some(({ text }) => text === 'eau' || text === 'wet') // "sauf dans les pièces d'eau"
    const isOfKids = wish.tokens.some(({ text }) => KIDS.test(text)) // "sauf chez les enfants"
    const kind = wish.place.room ?? ROOM_WORDS.find(wish.tokens)?.id ?? (isOfKids ? 'bedroom' : undefined)
    if (kind || isWet) markAll(wish)
    return isWet ? WET_ROOMS : (kind ?? [])
  })
}

const KIDS = /^(?:enfants?|kids?|children)$/
const WET_ROOMS: readonly RoomKind[] = ['bathroom', 'wc', 'laundry']

export const isSpared = (usage: string, spared: readonly RoomKind[]) =>
  usage === 'garage' || spared.some((kind) => isKind(usage, kind))

export function exceptFor(spared: readonly RoomKind[], language: Language): string {
  const names = spared.map((kind) => nameOf(ROOM_NAMES[kind], language)).join(', ')
  return names && `, ${language === 'fr' ? 'hors' : 'excluding'} ${names}`
}
