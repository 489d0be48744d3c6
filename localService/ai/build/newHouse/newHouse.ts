/** Finds out whether a new house is asked for, and gathers its brief from all the wishes that belong to it. */
import type { Fields } from '../../../../shared/isRecord'
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isFigure, isPlural } from '../../language/nouns'
import { type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { PLANTS } from '../../words/garden'
import { HOUSE_PARTS, HOUSES, STOREY_PLACES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { takesOff } from '../find'
import { LARGEST_HOUSE } from './brief/area'
import { type Brief, MOST_BATHROOMS, MOST_BEDROOMS } from './brief/brief'
import { COLOUR_WORDS, FACADE_WORDS } from './brief/walls'
import { LIVING, withHouseMeant } from './homeMeant'
import { AT_HOME_WORDS, bedroomsForPeople, bedroomsSharedOut, NO_STAIRS_WORDS } from './household'
import { withInnerCorner } from './innerCorner'
import { isMentionedHouse, isToldHouse, withoutStanding } from './mentionedHouses'
import { outbuildingAlone } from './outbuildingAlone'
import { roomForCars } from './roomForCars'
import { roomsBelowIn, USUAL_BEDROOMS, withRoomsBelow } from './roomsBelow'
import { countOn, roomsByStorey } from './roomsByStorey'
import { isNewHouse, readHouses } from './saidOfHouses'
import { type Standing, standingIn } from './standing'
import { wallsByStorey } from './wallsByStorey'

export interface NewHouse {
  brief: Brief
  count: number
  apart: Brief // what its plan would bring, and a brief can't describe: it is built by itself
  before?: { stands: Fields; isSized: boolean } // of the house in whose place it comes; whether the area was said
  stands?: Standing | undefined
  isEnSuite?: boolean // each bedroom was to have its own bathroom
  isRoomBelowTaken?: boolean // where a bedroom could be downstairs, there is the office
  isSuiteApart?: boolean // the bathroom of the suite downstairs lies across the hall
  hasSecondOffice?: boolean // in a bedroom more: the planner has one
  isSecondAbove?: boolean // only one of the bedrooms that were to be downstairs has room there
}

/** The wishes that are left speak of something else. */
export function takeNewHouses(
  asked: readonly Wish[],
  {
    tokens,
    hasHouse,
    isOfLast = false,
  }: {
    tokens: readonly Token[]
    hasHouse: boolean
    isOfLast?: boolean // "plus moderne" may be said of what was just made
  },
) {
  const isReplaced = asked.some((wish) => isIn(HOUSES, wish.noun) && takesOff(wish) && !wish.refused)
  const meant =
    hasHouse && !isReplaced ? asked : asked.map((wish, i) => asPartOfHouse(asWished(wish), asked[i - 1]))
  const wishes = meant.filter(
    (wish, i) =>
      !(hasHouse && isMentionedHouse(wish, meant.slice(0, i))) &&
      (isReplaced || !isToldHouse(wish, meant, hasHouse)),
  )
  const outbuilding = hasHouse ? null : outbuildingAlone(wishes)
  if (outbuilding) return { houses: [], rest: [outbuilding] }
  const apart = hasHouse ? null : withoutStanding(wishes)
  if (apart) return { houses: [], rest: [...apart] }
  const isMeant = (!hasHouse || isReplaced) && !wishes.some(isNewHouse)
  const isLivedIn = tokens.some(({ text }) => LIVING.test(text))
  const said = (isMeant ? withHouseMeant(wishes, { isReplaced, isOfLast, isLivedIn }) : wishes).map(asLeftOut)
  if (!said.some(isNewHouse)) return { houses: [], rest: [...wishes] }

  const { wishes: all, brief: ofCars } = roomForCars(said)
  const { houses, rest } = readHouses(all)
  const isApart = (thing: Wish['noun']) => rest.some(({ noun, refused }) => noun === thing && !refused)
  const [home, ...others] = houses
  if (home) Object.assign(home.brief, ofCars)
  if (home && others.length === 0 && home.count === 1) fitPeople(home, all, tokens)
  if (houses.some(({ brief }) => brief.accent)) mark(tokens.filter(({ text }) => PARTLY.test(text))) // "half brick, half render"
  if (home && (all.some(({ noun }) => noun === 'homes') || areAreasOfStoreys(tokens)))
    home.brief = withAllAreas(home.brief, tokens)
  if (home && wallsByStorey(tokens).length + roomsByStorey(tokens).length > 0) home.brief.levels ??= 2
  if (home && houses.length === 1) addSecondOffice(home, all)
  if (home && houses.length === 1) home.stands = standingIn(all)
  const below = roomsBelowIn(all, tokens)
  const settled = houses.map((house) => ({
    ...withRoomsBelow(withInnerCorner(house, all), below),
    apart: {
      ...(isApart('pool') && house.brief.style === 'villa' && { pool: false }),
      ...(isApart('garage') && { garage: false }),
    },
  }))
  return { houses: settled, rest }
}

/** "60 m² downstairs, 50 upstairs". */
function areAreasOfStoreys(tokens: readonly Token[]): boolean {
  const storeys = tokens.flatMap(({ unit }, i) => (unit === 'm2' ? [STOREYS.matchAt(tokens, i + 1)?.id] : []))
  return storeys.includes('ground') && storeys.includes('upper')
}
const STOREYS = new Lexicon(STOREY_PLACES)

/** "Two units under one roof, 90 m² and 35 m²": they are one house here. */
function withAllAreas(brief: Brief, tokens: readonly Token[]): Brief {
  const said = tokens.filter(({ unit }) => unit === 'm2')
  if (said.length < 2) return brief
  mark(said)
  for (const token of said) delete token.limit
  const area = said.reduce((sum, { value = 0 }) => sum + value, 0)
  return { ...brief, area: Math.min(area, LARGEST_HOUSE) }
}

const PARTLY = /^(?:moitie|half|partie|partly|part)$/

/** "For me, my husband and my mum, who can't do stairs": "a bedroom for her" is not the only one. */
function fitPeople({ brief, isEnSuite }: NewHouse, wishes: readonly Wish[], tokens: readonly Token[]) {
  const isForGuests = FOR_GUESTS.test(textOf(tokens))
  const needed = bedroomsForPeople(tokens, isForGuests ? 1 : 0)
  const isCounted = wishes.some(
    ({ noun, refused, counted, word, tokens }) =>
      noun === 'bedroom' &&
      !refused &&
      counted &&
      (isFigure(counted) || isWhole(counted) || (needed === 2 && tokens.length === word.length + 1)), // "for 2, a bedroom and a study"
  )
  const shared = bedroomsSharedOut(tokens)
  const least = shared || (needed && !isCounted ? needed : 0)
  const counted = wishes.filter(({ noun, word }) => noun === 'bedroom' && word.length > 0)
  const said = shared ? Math.max(...counted.map(({ count }) => count ?? 0)) : (brief.bedrooms ?? 0) // "2 bedrooms, one for us and one for Leo"
  const areOthers = shared > 0 && counted.some(({ word }) => word.length > 1 && word.some(isChild)) // "2 kids' rooms, one for us"
  mark(tokens.filter(isChild)) // whose room it is changes nothing
  if (areOthers) brief.bedrooms = Math.min(shared + said, MOST_BEDROOMS)
  else if (least > 0) brief.bedrooms = Math.min(Math.max(least, said), MOST_BEDROOMS)
  if (brief.bedrooms === 1 && isForGuests)
    brief.bedrooms = Math.max(2, ...counted.map(({ count }) => count ?? 0)) // who lives there has one too
  if (isEnSuite) brief.bathrooms = Math.min(brief.bedrooms ?? 1, MOST_BATHROOMS)
  if (!brief.area && !brief.sides && tokens.some(({ isModest }) => isModest)) brief.size ??= 'small'
  for (const { from, to } of AT_HOME_WORDS.findAll(tokens)) {
    mark(tokens.slice(from, to))
    brief.office ??= true
  }
  const stairs = NO_STAIRS_WORDS.find(tokens)
  if (!stairs) return
  mark(tokens.slice(stairs.from, stairs.to))
  if (countOn('upper', 'bedroom', tokens) === 0) brief.levels ??= 1 // the others may sleep upstairs
}

function addSecondOffice(house: NewHouse, wishes: readonly Wish[]) {
  const counts = wishes.flatMap(({ noun, refused, counted }) =>
    noun === 'office' && !refused ? [counted] : [],
  )
  if (counts.reduce((sum, counted) => sum + (counted?.value ?? 1), 0) !== 2) return
  for (const counted of counts) if (counted) delete counted.limit
  mark(counts.filter((counted) => counted !== null))
  house.brief.bedrooms = Math.min((house.brief.bedrooms ?? USUAL_BEDROOMS) + 1, MOST_BEDROOMS)
  house.hasSecondOffice = true
}

const isChild = ({ text }: Token) =>
  /^(?:kids?|child|children|enfants?|boys?|girls?|garcons?|filles?)$/.test(text)

const FOR_GUESTS =
  /\b(?:chambre d (?:amis?|invites?)|(?:guest|spare) (?:bed)?room|pour (?:nous|les amis) quand|for (?:us|guests|friends) when)\b/

/** "Un logement d'une chambre" has no other. */
const isWhole = ({ source, start }: Token) => /(?:d['’]|\bof |\bà )$/.test(source.slice(0, start))

/** "A carport instead of a garage", "a ramp instead of a step": nothing of it stands there to be replaced. */
const asLeftOut = (wish: Wish): Wish =>
  wish.joint === 'insteadOf' &&
  (isIn(HOUSE_PARTS, wish.noun) || wish.noun === 'furniture' || wish.noun === null)
    ? { ...wish, verb: null, refused: true }
    : wish

/** "A bigger one! 4 bedrooms": the verb of the sentence before is not said of what is yet to be built. */
function asWished(wish: Wish): Wish {
  const isPart = isIn(HOUSES, wish.noun) || isIn(HOUSE_PARTS, wish.noun)
  const isNew = isPart && wish.doing.length === 0 && wish.article !== 'definite' && !wish.refused
  return isNew && CHANGING.has(wish.verb) ? { ...wish, verb: null } : wish
}
const CHANGING = new Set<Wish['verb']>(['larger', 'smaller', 'turn', 'move', 'change', 'cut'])

/** "Single storey, cedar, three bedrooms", "blanche et rose": nobody plants a tree among the rooms. */
function asPartOfHouse(wish: Wish, before: Wish | undefined): Wish {
  const { noun, word, article, counted, tokens, where, place, verb, refused } = wish
  const isWished = !refused && (verb === null || verb === 'make')
  const said = [...tokens, ...where.flatMap((phrase) => phrase.tokens)]
  const isForCars = FOR_CARS.test(textOf(tokens))
  if (
    isWished &&
    (noun === 'car'
      ? place.thing === 'carport' || said.some(isSheltering) || isForCars
      : isForCars && isIn(ROOM_FOR_CARS, noun))
  ) {
    const isOpen = place.thing === 'carport' || noun === 'shed'
    mark(word)
    return { ...wish, noun: isOpen ? 'carport' : 'garage', word: [], where: [], place: {} } // "2 cars under roof", "room for 2 cars"
  }
  const isOfGarden = place.side !== undefined || place.along !== undefined || place.isRound === true
  if (noun === 'facade' && isWished && article === 'indefinite' && !isPlural(word) && isOfGarden)
    return { ...wish, noun: 'fence' } // "a stone wall out the front"
  const isBare = isWished && !article && !counted && where.length === 0 && !isPlural(word)
  const isLook = (FACADE_WORDS.find(word) ?? COLOUR_WORDS.find(word)) !== null
  const isAlone = tokens.every((token) => word.includes(token) || token.unit === 'm2') // "cedar, 120 m²"
  const isOfHouse = before !== undefined && (isIn(HOUSES, before.noun) || isIn(HOUSE_PARTS, before.noun))
  return isIn(PLANTS, noun) && isBare && isLook && isAlone && isOfHouse
    ? { ...wish, noun: null, word: [] }
    : wish
}

const FOR_CARS = /\b(?:pour|for) (?:(?:nos|mes|les|our|my|the) )?(?:(?:\d|an?) )?(?:cars?|voitures?)\b/
const ROOM_FOR_CARS = { usualRoom: 1, shed: 1 }

const isSheltering = ({ text }: Token) =>
  /^(?:carport|roof|cover|covered|indoors|toit|couverte?s?|abri)$/.test(text)
