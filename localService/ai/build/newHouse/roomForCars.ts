/** Where the cars of a new house are left: in its garage or carport, and by the street those that find no room there. */
import { markAll } from '../../language/details'
import { isPlainNumber } from '../../language/nouns'
import { inserted } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { SIZE_WORDS } from '../sizeWords'
import type { Brief } from './brief/brief'
import { carsIn } from './brief/cars'

const MOST_INSIDE = 2
const CARS = /^(?:cars?|voitures?|autos?|vehicules?|vehicles?|places?|spaces?|spots?)$/
const OPEN =
  /^(?:outside|outdoors|dehors|exterieur|street|rue|drive|driveway|front|devant|visitors?|guests?|friends|visiteurs|invites|amis)$/
const DRIVE = /^(?:drive|driveway|carrossable|garer|park)$/
const ROOM = /^(?:room|space|spot|place|endroit|emplacement)$/

const isShelter = ({ noun }: Wish) => noun === 'garage' || noun === 'carport'

/** Of a car that somebody has; one that is to be parked there has a verb of its own. */
const isOwn = ({ noun, refused, doing }: Wish) => noun === 'car' && !refused && doing.length === 0

const isOpen = ({ tokens, where }: Wish) =>
  [...tokens, ...where.flatMap((phrase) => phrase.tokens)].some(({ text }) => OPEN.test(text))

function carsOf({ noun, tokens, count }: Wish): number {
  const said = tokens.findLast((token, i) => isPlainNumber(token) && CARS.test(tokens[i + 1]?.text ?? ''))
  return said?.value ?? (isShelter({ noun } as Wish) ? 0 : (count ?? 0))
}

/** "Parking for three cars", "no garage, two spaces in front", "we have 2 cars": what the house gets, and the wishes that are left. */
export function roomForCars(all: readonly Wish[]): { wishes: readonly Wish[]; brief: Brief } {
  const shelter = all.find((wish) => isShelter(wish) && !wish.refused)
  const isWithout = !shelter && all.some((wish) => isShelter(wish) && wish.refused)
  const cars = all.filter(isOwn)
  const isPlace = ({ noun, refused, word, tokens }: Wish) =>
    !refused &&
    ((noun === 'parking' && !tokens.some(({ unit }) => unit)) ||
      (noun === 'vehicle' && tokens.some(({ text }) => ROOM.test(text))) ||
      (isWithout && noun === 'path' && [...word, ...tokens].some(({ text }) => DRIVE.test(text))))
  const places = all.filter(isPlace)
  const counted = Math.max(0, ...[...places, ...cars].map(carsOf))
  const isOutside = isWithout || [...places, ...cars].some(isOpen)
  const isMeant = places.length > 0 || counted > 0 || (cars.length > 0 && (shelter ?? isOutside))
  if (!isMeant || (!isOutside && !shelter && counted < 2 && places.length > 0))
    return { wishes: all, brief: {} } // "somewhere to park" is a carport
  const isLarge = shelter && SIZE_WORDS.find(shelter.tokens)?.id === 'large'
  const inside = shelter
    ? (carsIn(shelter) ?? (isLarge || counted > 1 ? MOST_INSIDE : 1))
    : isOutside
      ? 0
      : Math.min(counted, MOST_INSIDE)
  const left =
    shelter && places.length > 0 ? Math.max(counted, 1) : Math.max(counted, isOutside ? 1 : 0) - inside
  for (const wish of [...cars, ...places]) markAll(wish)
  const wishes = all.filter((wish) => !cars.includes(wish) && !places.includes(wish))
  const [place = cars[0]!] = places
  const { side } = place.place
  const [parking, ...counting] = ['parking', `${left}`, 'cars'].map((text) =>
    inserted(text, place.tokens[0]!),
  )
  const parked: Wish = {
    ...place,
    ...{ noun: 'path', word: [parking!], tokens: [{ ...counting[0]!, value: left }, counting[1]!] },
    ...{ verb: 'make', article: 'indefinite', count: 1, counted: null, mentions: [], parts: [] },
    ...{ place: side === 'left' || side === 'right' ? { side } : {}, where: [] },
  }
  return {
    wishes: left > 0 ? [...wishes, parked] : wishes,
    brief:
      inside > 0
        ? { ...(!shelter && { garage: true }), garageCars: inside === 2 ? 2 : 1 }
        : { garage: false },
  }
}
