/** Drives and cars: both belong before the garage, whichever other paths there are. */
import { lengthIn, mark } from '../../language/details'
import { isPlaced, type Place } from '../../language/places'
import { type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import type { Site } from '../../scene/site'
import { isIn } from '../../words/nouns'

const DRIVE = /^(?:drive|driveway|carrossable|voiture|garage|car)s?$/
const PARKED = /^(?:park|parked|parking|gare|garee|garer|garez|stationne|stationnee|stationner)s?$/
const TARMAC = /^(?:goudron|bitum|enrob|asphalt|tarmac|macadam)/
/** "From the street to the garage". */
const ON_THE_WAY =
  /^(?:from|to|up|depuis|jusqu\w*|a|au|de|du|la|l|the|street|road|rue|route|garage|doors?|porte)$/
/** Metres; people walk on what is narrower. */
export const NARROWEST_DRIVE = 2.4
const INSIDE = /^(?:dedans|dessous|inside|under|underneath|in)$/
/** Metres from the garage door, where a drive lies: one that stands back has it begin later. */
const BEFORE_DOOR = [1.5, 4]

/** "A tarmac drive": one that leads to the garage, where none does yet. */
export function asDrive(wish: Wish, all: readonly Wish[], { site }: Scene): Wish {
  const { noun, word, verb, refused, place, tokens, where, mentions } = wish
  const onTheWay = [tokens, ...where.map((phrase) => phrase.tokens)].flat()
  if (noun === null && place.to && onTheWay.every(({ text }) => ON_THE_WAY.test(text))) mark(onTheWay) // "a drive, street to garage"
  const isExtended = verb === 'larger' && word.some(({ text }) => /^drive/.test(text)) // where there is none, it is laid
  const isNew = !refused && (verb === null || verb === 'make' || isExtended)
  const isOfNewHouse = !site.home && all.some(isForCarsToo)
  const isForCars =
    word.some(({ text }) => DRIVE.test(text) || (isOfNewHouse && /^(?:allee|acces|access)s?$/.test(text))) ||
    mentions.includes('car') ||
    (place.to ?? place.near) === 'garage' ||
    (lengthIn(wish, 'width')?.value ?? 0) >= NARROWEST_DRIVE ||
    tokens.some(({ text }) => TARMAC.test(text))
  const leadsThere = isOfNewHouse || (site.home?.garage && !hasDrive(site))
  if (noun !== 'path' || !isNew || !isForCars || !leadsThere) return wish
  const isElsewhere = isPlaced(place) && !isIn(FOR_CARS, place.near ?? place.thing ?? null)
  if (isElsewhere) return { ...wish, article: 'indefinite' }
  mark(onTheWay.filter(({ text }) => ON_THE_WAY.test(text)))
  return { ...wish, verb: 'make', article: 'indefinite', place: { to: 'garage' }, where: [] }
}

const FOR_CARS = { garage: 1, carport: 1, gate: 1 }
const isForCarsToo = ({ noun, refused }: Wish) => !refused && (noun === 'garage' || noun === 'carport')

/** "We all walk across the grass to get to the shed: add a path", "stepping stones from the terrace to the pool". */
export function withDestination(wish: Wish, tokens: readonly Token[]): Wish {
  if (wish.noun !== 'path' || wish.refused) return wish
  const there = toDestination(wish)
  return OF_STREET.test(textOf(tokens)) ? { ...there, place: { ...there.place, isFromStreet: true } } : there
}

const OF_STREET =
  /\b(?:from|to|between|depuis|de|a|entre|relier|relie) (?:(?:the|la) )?(?:street|road|rue|route)\b/

function toDestination(wish: Wish): Wish {
  const { place } = wish
  const phrase = wish.where.find(({ tokens }) =>
    tokens.some(({ text }) => /^(?:bottom|end|fond|bout)$/.test(text)),
  )
  if (place.to === 'garden' && phrase) {
    const end: Place = { side: 'back', isFar: true } // "from the patio to the bottom of the garden"
    return { ...wish, article: 'indefinite', place: end, where: [{ place: end, tokens: phrase.tokens }] }
  }
  if (
    place.side === 'front' &&
    Object.keys(place).every((field) => field === 'side' || field === 'ofHouse')
  ) {
    mark(wish.where.flatMap((phrase) => phrase.tokens))
    return { ...wish, place: {}, where: [] } // the front path is the one to the door
  }
  const between = place.between?.find(({ near }) => !isIn(STARTS, near ?? null)) ?? place.between?.[1]
  const from = place.between?.find((end) => end !== between)
  if (between) return { ...wish, article: 'indefinite', place: { ...between, ...(from && { from }) } } // "between the terrace and the shed"
  const isFromThere = wish.tokens.some(({ text }) => /^(?:from|depuis)$/.test(text)) // another one than the front path
  const isElsewhere = isPlaced(place) || place.to || place.isIt
  return isElsewhere && isFromThere ? { ...wish, article: 'indefinite' } : wish
}

/** Where people come from; the other end is where the path leads. */
const STARTS = { terrace: 1, house: 1, garage: 1, entrance: 1 }

function hasDrive({ home, objects }: Site): boolean {
  const { point, outward } = home!.garage! // asked for by those who know that there is one
  return objects.some(({ noun, plan }) => {
    if (noun !== 'path' || !plan) return false
    const [x0, y0, x1, y1] = plan
    return BEFORE_DOOR.some((far) => {
      const [x, y] = [point[0] + outward[0] * far, point[1] + outward[1] * far]
      return x0 < x && x < x1 && y0 < y && y < y1
    })
  })
}

/** "Park a car on it": a car on the drive stands before the garage. */
export function asParkedCar(wish: Wish, all: readonly Wish[], { site, selection }: Scene): Wish {
  if (wish.noun !== 'car' || wish.refused) return wish
  const parked = [...wish.doing, ...wish.tokens].filter(({ text }) => PARKED.test(text))
  mark(parked)
  const isInside = [...wish.tokens, ...wish.where.flatMap(({ tokens }) => tokens)].filter(({ text }) =>
    INSIDE.test(text),
  )
  if (isInside.length > 0 && selection.at(-1)?.noun === 'carport') {
    mark(isInside)
    return { ...wish, place: { thing: 'carport', which: 'newest', isUnder: true }, where: [] }
  }
  const isBesideDrive = parked.length > 0 || all.some((other) => other.noun === 'path' && !other.refused)
  const isOnDrive =
    wish.place.near === 'path' || wish.place.thing === 'path' || (isBesideDrive && !isPlaced(wish.place))
  if (!isOnDrive || !site.home?.garage) return wish
  const place: Place = { near: 'garage', side: 'front' }
  return { ...wish, place, where: wish.where.map(({ tokens }) => ({ tokens, place })) }
}
