/** Turns a wish about a new house into a part of its brief. */
import { areaIn, mark, pick } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import { isPlural } from '../../../language/nouns'
import { isPlaced } from '../../../language/places'
import { textOf } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import { POOL_SHAPES } from '../../../words/garden'
import { HOUSES, STYLE_OF_LOOK } from '../../../words/houses'
import { isIn, type Noun } from '../../../words/nouns'
import { SIZE_WORDS, shapeIn, sizeOf } from '../../sizeWords'
import { readArea } from './area'
import { type Brief, optional } from './brief'
import { carsIn, readCarport, readGarage } from './cars'
import { readHouse } from './house'
import { readJoinery, readShutters, readWindows } from './joinery'
import { COVER_WORDS, readPool, readTerrace } from './outside'
import { ROOF_WORDS, readRoof } from './roof'
import { readBathrooms, readBedrooms, readOffice, readRooms, readSuite } from './rooms'
import { readStoreys } from './storeys'
import { readWalls, readWallsAfterRoof } from './walls'

const LIKE_OFFICES = { workshop: 1, library: 1, gym: 1, cinema: 1 }

/** One more room with a window, whatever is done in it: the planner knows an office. */
export const isLikeOffice = (wish: Wish) =>
  isIn(LIKE_OFFICES, wish.noun) && !wish.refused && !isPlaced(wish.place) && !areaIn(wish)

/** What each noun says of a new house. Nouns that are not here get actions of their own. */
const READERS: { readonly [N in Noun]?: (wish: Wish) => Brief } = {
  ...Object.fromEntries(Object.keys(HOUSES).map((house) => [house, readHouse])),
  extension: () => ({}),
  shape: (wish) => ({ ...readArea(wish), ...optional('shape', shapeIn(wish)) }),
  patio: (wish) =>
    COVER_WORDS.find(wish.tokens) ? readTerrace(wish) : { ...readArea(wish), shape: 'patio' }, // "a covered patio" is no court

  storeys: readStoreys,
  groundFloor: ({ tokens }) => (ALL.test(textOf(tokens)) ? { levels: 1 } : {}), // "all on the ground floor"
  attic: () => ({ attic: true }),

  bedroom: readBedrooms,
  bathroom: readBathrooms,
  suite: readSuite,
  office: readOffice,
  ...Object.fromEntries(Object.keys(LIKE_OFFICES).map((room) => [room, readOffice])), // the answer says so
  laundry: () => ({ laundry: true }),
  pantry: () => ({ cellar: true }),
  openKitchen: () => ({ openKitchen: true }),
  usualRoom: readRooms,
  ceiling: () => ({}),

  roof: (wish) => ({ ...readArea(wish), ...readRoof(wish), ...readWallsAfterRoof(wish) }), // "une maison a toit plat de 70 m²"
  facade: (wish) => ({ ...readArea(wish), ...readWalls(wish) }), // "bardage bois, 100 m²"
  covering: (wish) => ({ ...readArea(wish), ...readWalls(wish) }),
  halfTimber: () => ({ style: STYLE_OF_LOOK.normande, look: 'normande' }), // named as a limit besides
  castle: () => ({ size: 'large', facade: 'pierre' }), // the same
  joinery: readJoinery,
  window: readWindows,
  glazing: () => ({ glazing: 'large' }),
  bay: (wish) => {
    if (SIZE_WORDS.find(wish.tokens)?.id === 'large') sizeOf(wish)
    return { glazing: 'large' }
  },
  shutters: readShutters,
  entranceDoor: () => ({}), // its colour comes after
  door: () => ({}),
  frenchWindow: () => ({}), // the planner has some, and a room's own is cut after

  garage: readGarage,
  garageDoor: () => ({ garage: true }),
  carport: readCarport,
  parking: (wish) =>
    wish.place.near === 'garage' || carsIn(wish) === 2 ? readGarage(wish) : { carport: true }, // "somewhere to park the car"
  pool: readPool,
  terrace: readTerrace,
  pergola: () => ({ terrace: true, terraceCover: 'pergola' }),
}

/** Null for a wish that a brief cannot hold. */
export function readBrief(wish: Wish): Brief | null {
  const reader = wish.noun && READERS[wish.noun]
  if (!reader || needsOwnAction(wish)) return null
  if (wish.count === 1) mark([wish.counted!]) // "1 bureau"
  return wish.refused ? refusedBy(reader, wish) : reader(wish)
}

/** "No garage", "no stairs", "anything but a flat roof". */
function refusedBy(reader: (wish: Wish) => Brief, wish: Wish): Brief {
  if (wish.noun === 'storeys' || wish.word.some(({ text }) => STAIRS.test(text))) return { levels: 1 }
  if (wish.noun === 'roof' && pick(wish, ROOF_WORDS) === 'flat') return { roof: 'gable' }
  if (wish.noun === 'shutters') return { shutters: false }
  const named = Object.entries(reader(wish)).filter(([, value]) => value === true)
  return Object.fromEntries(named.map(([field]) => [field, false]))
}

const ALL = /\b(?:all|everything|tout)\b(?! (?:else|the (?:other|rest)|le reste))/
const STAIRS = /^(?:escaliers?|stairs|staircase)$/
export const APART = /^(?:separee?|independante?|detachee?|detached|separate)$/
const POOL_SHAPE_WORDS = new Lexicon(POOL_SHAPES)

const LYING_BEHIND = { pool: 1, terrace: 1, pergola: 1 }

/** A round pool, or one in front of the house, is more than a brief can say. */
function needsOwnAction(wish: Wish): boolean {
  if (wish.noun === 'door') return isPlural(wish.word)
  if (isIn(LIKE_OFFICES, wish.noun)) return !isLikeOffice(wish)
  if (wish.noun === 'parking') return wish.tokens.some(({ unit }) => unit !== undefined) // "15 m long" is no carport
  if (wish.noun === 'garage' && !wish.refused) {
    const apart = wish.tokens.filter(({ text }) => APART.test(text))
    mark(apart)
    return apart.length > 0
  }
  if (wish.refused || !isIn(LYING_BEHIND, wish.noun)) return false
  const { side, near, along } = wish.place
  if (wish.noun === 'pergola' && side === 'back') {
    mark(wish.where.flatMap(({ tokens }) => tokens)) // "a veranda along the back": there it is anyway
    return false
  }
  const isBeside = near !== undefined && !(near === 'house' && side === 'back') // and not "behind it"
  const isElsewhere = (side !== undefined && side !== 'back') || isBeside || along !== undefined
  const shape = wish.noun === 'pool' ? pick(wish, POOL_SHAPE_WORDS) : undefined
  return isElsewhere || (shape !== undefined && shape !== 'rectangle') || wish.parts.length > 0
}
