/** Finds out whether a new house is asked for, and gathers its brief from all the wishes that belong to it. */
import { areaIn, countWithin, mark } from '../../language/details'
import { type Token, written } from '../../language/tokens'
import { hasDetail, unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { takesOff } from '../find'
import { isOutdoors } from '../outside/outdoors'
import { markAlike, SIZE_WORDS } from '../sizeWords'
import { type Brief, MOST_BATHROOMS, MOST_BEDROOMS } from './brief/brief'
import { LOOK_WORDS } from './brief/house'
import { readBrief } from './brief/readBrief'
import { COLOUR_WORDS, FACADE_WORDS, wallsOf } from './brief/walls'
import { LIVING, withHouseMeant } from './homeMeant'
import { bedroomsForPeople, countsPeople, NO_STAIRS_WORDS } from './household'
import { BRICK_RED } from './newFacade'
import { isOfOneRoom, roomsBelowIn, withRoomsBelow } from './roomsBelow'
import { isInCorner, withTerraceCorner } from './terraceCorner'

export interface NewHouse {
  brief: Brief
  count: number
  apart: Brief // what its plan would bring, and a brief can't describe: it is built by itself
  isEnSuite?: boolean // each bedroom was to have its own bathroom
  isRoomBelowTaken?: boolean // where a bedroom could be downstairs, there is the office
  isSuiteApart?: boolean // the bathroom of the suite downstairs lies across the hall
  isSecondAbove?: boolean // only one of the bedrooms that were to be downstairs has room there
}

const MOST_HOUSES = 4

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
  const wishes = hasHouse ? asked.filter((wish, i) => !isMentionedHouse(wish, asked.slice(0, i))) : asked
  const apart = hasHouse ? null : withoutStanding(wishes)
  if (apart) return { houses: [], rest: [...apart] }
  const isReplaced = wishes.some((wish) => isIn(HOUSES, wish.noun) && takesOff(wish) && !wish.refused)
  const isMeant = (!hasHouse || isReplaced) && !wishes.some(isNewHouse)
  const isLivedIn = tokens.some(({ text }) => LIVING.test(text))
  const all = (isMeant ? withHouseMeant(wishes, { isReplaced, isOfLast, isLivedIn }) : wishes).map(asLeftOut)
  if (!all.some(isNewHouse)) return { houses: [], rest: [...wishes] }

  const houses: NewHouse[] = []
  const rest: Wish[] = []
  let said: Wish['tokens'] | null = null // of the last house
  let early: Brief = {} // of "4 bedroom house", where the bedrooms come first
  for (const wish of all) {
    const house = houses.at(-1)
    const isSaidOfNew = house && wish.verb === 'change' && isIn(HOUSE_PARTS, wish.noun) // "the kitchen should be 15 m²"
    const isWished = wish.verb === null || wish.verb === 'make' || wish.refused || isSaidOfNew
    const brief = isWished ? (readBrief(wish) ?? saidOfHome(wish)) : null
    if (house && brief && isNewHouse(wish) && isLikened(wish)) {
      const { style: _, ...looks } = brief
      Object.assign(house.brief, looks)
      continue
    }
    const isLeft =
      wish.noun === 'extension' || (wish.refused && isIn(ALWAYS_THERE, wish.noun) && isEmpty(brief))
    if (brief && !isLeft) mark([...wish.word, ...wish.parts.flatMap(({ word }) => word)])
    if (house && house.count > 1 && wish.tokens === said) {
      mark([wish.counted!])
      continue // "two houses, one for us and one to let"
    }
    if (isNewHouse(wish) && brief) {
      said = wish.tokens
      markAlike(wish)
      houses.push({
        brief: { ...early, ...brief },
        count: (!isOfPeople(wish) && countWithin(wish, MOST_HOUSES)) || 1,
        apart: {},
      })
      early = {}
    } else if (house && wish.noun === 'patio' && isInCorner(wish))
      continue // of an L: it is the terrace
    else if (
      !brief ||
      (brief.shape && house?.brief.shape && house.brief.shape !== 'U' && brief.shape !== 'rectangle')
    )
      rest.push(wish) // "en L avec patio"
    else if (house?.brief.shape === 'U' && wish.noun === 'patio')
      continue // it is what the U encloses
    else if (
      house &&
      wish.noun === 'bathroom' &&
      wish.joint !== 'partOf' &&
      isOfOneRoom(wish, all[all.indexOf(wish) - 1] ?? wish)
    ) {
      const isAnother = !all.some((other) => other !== wish && other.noun === 'bathroom') // "3 bathrooms" has it among them
      if (isAnother) house.brief.bathrooms = 2
    } else if (
      house &&
      (wish.noun === 'bathroom' || wish.noun === 'suite') &&
      isForEach(wish, all[all.indexOf(wish) - 1])
    ) {
      if (wish.joint === 'partOf') {
        house.brief.suite = true // "one of which has its own bathroom"
        continue
      }
      const isPerFloor = all[all.indexOf(wish) + 1]?.noun === 'storeys'
      house.isEnSuite = !isPerFloor
      if (isPerFloor && house.brief.levels !== 1) house.brief.bathroomBelow = true
      house.brief.bathrooms = isPerFloor ? 2 : Math.min(house.brief.bedrooms ?? 1, MOST_BATHROOMS)
    } else if (house && wish.noun === null && brief.area) house.brief.area ??= brief.area
    else if (house)
      Object.assign(
        house.brief,
        together(
          house.brief,
          onSameSide(house.brief, besideOtherWalls(house.brief, brief, wish), wish),
          wish,
        ),
      )
    else early = together(early, besideOtherWalls(early, brief, wish), wish)
  }
  const isApart = (thing: Wish['noun']) => rest.some(({ noun, refused }) => noun === thing && !refused)
  const [home, ...others] = houses
  if (home && others.length === 0 && home.count === 1) fitPeople(home.brief, all, tokens)
  if (houses.some(({ brief }) => brief.accent)) mark(tokens.filter(({ text }) => PARTLY.test(text))) // "half brick, half render"
  const below = roomsBelowIn(all)
  const settled = houses.map((house) => ({
    ...withRoomsBelow(withTerraceCorner(house, all), below),
    apart: {
      ...(isApart('pool') && house.brief.style === 'villa' && { pool: false }),
      ...(isApart('garage') && { garage: false }),
    },
  }))
  return { houses: settled, rest }
}

const PARTLY = /^(?:moitie|half|partie|partly|part)$/

/** "For me, my husband and my mum, who can't do stairs": "a bedroom for her" is not the only one. */
function fitPeople(brief: Brief, wishes: readonly Wish[], tokens: readonly Token[]) {
  const needed = bedroomsForPeople(tokens)
  const isCounted = wishes.some(
    ({ noun, refused, counted }) => noun === 'bedroom' && !refused && isFigure(counted),
  )
  if (needed && !isCounted) brief.bedrooms = Math.min(Math.max(needed, brief.bedrooms ?? 0), MOST_BEDROOMS)
  if (!brief.area && !brief.sides && tokens.some(({ isModest }) => isModest)) brief.size ??= 'small'
  const stairs = NO_STAIRS_WORDS.find(tokens)
  if (!stairs) return
  mark(tokens.slice(stairs.from, stairs.to))
  brief.levels ??= 1
}

/** "2 bedrooms", "deux chambres", and no "une chambre pour elle". */
const isFigure = (counted: Token | null) =>
  counted !== null && (counted.value !== 1 || /^\d/.test(written([counted])))

/** "My 3 kids need a house". */
const isOfPeople = ({ counted, tokens }: Wish) =>
  counted !== null && tokens.includes(counted) && countsPeople(tokens, tokens.indexOf(counted))

/** "Red brick", "terracotta tiles": a part of the sentence that names nothing, and looks like a house. */
function saidOfHome(wish: Wish): Brief | null {
  const { doing, tokens } = wish
  const isSaying = doing.every(({ text }) => text === 'like') // "like really tiny, 30 m² tops"
  const isPlain = wish.noun === null && !wish.refused && wish.where.length === 0 && isSaying
  const size = SIZE_WORDS.find(tokens)
  const others = size ? tokens.toSpliced(size.from, size.to - size.from) : tokens
  const isOfFloor = tokens.some(({ text }) => /^(?:sols?|floors?)$/.test(text))
  if (!isPlain || isOfFloor || unknownWords(others).length > 0) return null // "soubassement en pierre"
  const isSized = areaIn(wish) !== undefined && size !== null
  if (!isSized && !(FACADE_WORDS.find(tokens) ?? LOOK_WORDS.find(tokens))) return null
  const { style: _, size: __, ...brief } = readBrief({ ...wish, noun: 'house' }) ?? {}
  return brief
}

/** "… style maison du Nord", "un peu maison de sorcière". */
const isLikened = ({ tokens, word }: Wish) =>
  tokens
    .slice(0, tokens.indexOf(word[0]!))
    .some(({ text }) => /^(?:peu|style|genre|type|look|like|comme)$/.test(text))

/** "A carport instead of a garage". */
const asLeftOut = (wish: Wish): Wish =>
  wish.joint === 'insteadOf' && (isIn(HOUSE_PARTS, wish.noun) || wish.noun === 'furniture')
    ? { ...wish, verb: null, refused: true }
    : wish

/** "4 bedrooms, each with its own bathroom", "une salle de bain par étage". */
function isForEach({ tokens, counted }: Wish, before: Wish | undefined): boolean {
  if (isFigure(counted)) return false // "chacun sa chambre, 2 salles de bain"
  const each =
    before?.noun === 'bedroom' ? before.tokens.filter(({ text }) => /^(?:each|chacune?)$/.test(text)) : []
  const own = tokens.filter(({ text }) => /^(?:own|propre|each|par|per|every|chaque)$/.test(text))
  mark([...own, ...each])
  return own.length + each.length > 0
}

/** A garage on the left and a carport on the right: the planner has both on one side, that of the first. */
function onSameSide(house: Brief, { mirrored, ...brief }: Brief, { where }: Wish): Brief {
  if (mirrored === undefined) return brief
  if (house.mirrored === undefined || house.mirrored === mirrored) return { ...brief, mirrored }
  for (const token of where.flatMap(({ tokens }) => tokens))
    Object.assign(token, { isUsed: false, isLeft: true })
  return brief
}

/** No house is drawn without these. */
const ALWAYS_THERE = {
  usualRoom: 1,
  bedroom: 1,
  bathroom: 1,
  roof: 1,
  facade: 1,
  joinery: 1,
  window: 1,
  entranceDoor: 1,
  door: 1,
}
const isEmpty = (brief: Brief | null) => brief !== null && Object.keys(brief).length === 0

/** "3 chambres et une suite parentale" are four; "4 chambres avec suite" are not five. */
function together(
  house: Brief,
  brief: Brief,
  { noun, article, joint, refused, counted, word, tokens, verb }: Wish,
): Brief {
  const isBath = noun === 'suite' && /^en/.test(word[0]?.text ?? '') // "an en suite for the main one" is no bedroom
  const isOneOfThem = verb === 'change' || (isBath && house.bedrooms !== undefined) // "…, one bedroom should be downstairs", "…, 3 of them en suite"
  const isListed = !refused && !isOneOfThem && (joint === 'and' || joint === 'mark' || joint === 'plus')
  const isCounted = counted !== null && (joint === 'and' || joint === 'plus')
  const isRest = tokens.some(({ text }) => /^(?:other|autres)$/.test(text)) // "…, the other 2 upstairs"
  const isMore = isListed && (article === 'indefinite' || isCounted || isRest)
  const isSuiteFirst = isListed && house.suite && !house.bedrooms && brief.bedrooms
  const more = noun === 'suite' && !isBath ? { bedrooms: 1 } : brief
  const isOthers = isRest || (word.length === 0 && counted !== null)
  if (isOthers && noun === 'bedroom' && !house.bedrooms && brief.bedrooms)
    return { ...house, ...brief, bedrooms: Math.min(brief.bedrooms + 1, MOST_BEDROOMS) } // "a bedroom downstairs, the other 2 upstairs"
  const sum = (field: 'bedrooms' | 'bathrooms', most: number) =>
    isMore && house[field] && more[field] ? { [field]: Math.min(house[field] + more[field], most) } : {}
  return {
    ...brief,
    ...house,
    ...withoutArea(isOneOfThem && house.bedrooms ? { ...brief, bedrooms: house.bedrooms } : brief),
    ...sum('bedrooms', MOST_BEDROOMS),
    ...(isSuiteFirst && { bedrooms: brief.bedrooms! + 1 }),
    ...sum('bathrooms', MOST_BATHROOMS),
  }
}

/** "Red brick walls, white render", "façade blanche et bardage bois": one is for a part of them, and a colour for its own. */
function besideOtherWalls(house: Brief, brief: Brief, { noun, refused, tokens }: Wish): Brief {
  const { facade, accent, facadeColor, isBlack, ...others } = brief
  const isRendered = noun === 'covering' && house.facadeColor !== undefined && !facadeColor
  const before = house.facade ?? (isRendered ? 'enduit' : undefined)
  if (refused || !facade || !before || accent || house.accent || facade === before) return brief
  const walls = wallsOf([before, facade])
  if (!walls.accent || walls.facade === before) {
    if (facadeColor && !(facade === 'brique' && BRICK_RED.has(facadeColor))) leaveColour(tokens)
    return { ...others, ...walls }
  }
  return { ...brief, ...walls, ...(house.facadeColor && { facadeColor: facadeColor ?? 'blanc' }) }
}

/** Cladding has the colour of its material. */
function leaveColour(tokens: readonly Token[]) {
  const colour = COLOUR_WORDS.find(tokens)
  for (const token of colour ? tokens.slice(colour.from, colour.to) : [])
    Object.assign(token, { isUsed: false, isLeft: true })
}

/** "Loungers by the pool, house end": the one that stands there. */
const isMentionedHouse = ({ noun, article, counted, doing, parts, tokens }: Wish, before: readonly Wish[]) =>
  isIn(HOUSES, noun) &&
  article === null &&
  counted === null &&
  doing.length + parts.length === 0 &&
  !hasDetail(tokens) &&
  before.some(({ noun, refused }) => isOutdoors(noun) && !refused)

const STANDING =
  /\balready (?:have|has|got|own|there|built|standing|exists)\b|\bdeja (?:1|la|ma|notre|construite|batie)\b|\b(?:have|got) 1 (?:\w+ )?already\b/

/** "Just a garage, I already have a house": nobody has drawn it, and nobody asks for it. */
function withoutStanding(wishes: readonly Wish[]): readonly Wish[] | null {
  const isStanding = ({ noun, doing, tokens }: Wish) =>
    isIn(HOUSES, noun) && STANDING.test([...doing, ...tokens].map(({ text }) => text).join(' '))
  const standing = wishes.filter(isStanding)
  const others = wishes.filter((wish) => !isStanding(wish))
  const isOfHouse = others.some(({ noun }) => noun !== 'garage' && isIn(HOUSE_PARTS, noun)) // "we already have a house in mind: 3 bedrooms, …"
  if (standing.length === 0 || isOfHouse) return null
  for (const { doing, tokens } of standing) mark([...doing, ...tokens])
  return others
}

const isNewHouse = ({ noun, verb, refused, article, joint }: Wish) =>
  isIn(HOUSES, noun) &&
  !refused &&
  (verb === null || verb === 'make' || (verb === 'change' && article === 'indefinite')) &&
  (article !== 'definite' || joint === 'by')

/** A room's own area never replaces the house's. */
const withoutArea = ({ area: _, ...brief }: Brief): Brief => brief
