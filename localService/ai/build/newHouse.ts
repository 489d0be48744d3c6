/** Finds out whether a new house is asked for, and gathers its brief from all the wishes that belong to it. */
import { areaIn, countWithin, mark } from '../language/details'
import { isPlainNumber } from '../language/nouns'
import type { Wish } from '../language/wishes'
import { HOUSES } from '../words/houses'
import { isIn } from '../words/nouns'
import { type Brief, readBrief } from './brief'

export interface NewHouse {
  brief: Brief
  count: number
  hasOwnPool: boolean // one that a brief can't describe
  hasRoomBelow?: boolean // a bedroom downstairs, drawn as an office
}

const MOST_HOUSES = 4

/** The wishes that are left speak of something else. */
export function takeNewHouses(wishes: readonly Wish[], { hasHouse }: { hasHouse: boolean }) {
  const all = hasHouse || wishes.some(isNewHouse) ? wishes : withHouseMeant(wishes)
  if (!all.some((wish) => isNewHouse(wish))) return { houses: [], rest: [...wishes] }

  const houses: NewHouse[] = []
  const rest: Wish[] = []
  let early: Brief = {} // of "4 bedroom house", where the bedrooms come first
  for (const wish of all) {
    const brief = wish.verb === null || wish.verb === 'make' || wish.refused ? readBrief(wish) : null
    if (brief && wish.noun !== 'extension') mark([...wish.word, ...wish.parts.flatMap(({ word }) => word)])
    const house = houses.at(-1)
    if (isNewHouse(wish)) {
      houses.push({
        brief: { ...early, ...brief },
        count: countWithin(wish, MOST_HOUSES) ?? 1,
        hasOwnPool: false,
      })
      early = {}
    } else if (!brief) rest.push(wish)
    else if (house) Object.assign(house.brief, { ...brief, ...house.brief, ...withoutArea(brief) })
    else early = { ...early, ...brief }
  }
  const isBelow = all.some(
    ({ noun, parts, mentions }) =>
      noun === 'bedroom' && (parts.length > 0 || mentions.includes('groundFloor')),
  )
  const hasOwnPool = rest.some(({ noun, refused }) => noun === 'pool' && !refused)
  const settled = houses.map((house) => ({ ...(isBelow ? withRoomBelow(house) : house), hasOwnPool }))
  return { houses: settled, rest }
}

/** The planner puts the bedrooms of two storeys upstairs, and an office downstairs. */
function withRoomBelow(house: NewHouse): NewHouse {
  const { bedrooms = 0, levels, office } = house.brief
  if (levels === 1 || bedrooms < 2 || office) return house
  return {
    ...house,
    brief: { ...house.brief, levels: 2, bedrooms: bedrooms - 1, office: true },
    hasRoomBelow: true,
  }
}

/** Rooms that are asked for without an area get one in which they fit. */
export function withAreaForRooms(brief: Brief): Brief {
  const { area, bedrooms = 0, bathrooms = 0, levels, office } = brief
  const onOneLevel = 30 + 23 * bedrooms + (bathrooms > 2 ? 10 : 0) + (office ? 10 : 0)
  const needed = onOneLevel + (levels === 2 || onOneLevel >= 170 ? 40 : 0) // stairs and a landing
  return area !== undefined || needed <= USUAL_AREA ? brief : { ...brief, area: Math.ceil(needed / 10) * 10 }
}

export const USUAL_AREA = 110

const isNewHouse = ({ noun, verb, refused, article, joint }: Wish) =>
  isIn(HOUSES, noun) &&
  !refused &&
  (verb === null || verb === 'make' || (verb === 'change' && article === 'indefinite')) &&
  (article !== 'definite' || joint === 'by')

/** A room's own area never replaces the house's. */
const withoutArea = ({ area: _, ...brief }: Brief): Brief => brief

/** While there is no house, "120 m² avec 4 chambres" and "ma maison aura 4 chambres" ask for one. */
function withHouseMeant(wishes: readonly Wish[]): readonly Wish[] {
  const canBuild = ({ verb, refused }: Wish) => !refused && (verb === null || verb === 'make')
  const at = wishes.findIndex(
    (wish) =>
      canBuild(wish) &&
      (isIn(HOUSES, wish.noun) ||
        ((wish.noun === null || wish.noun === 'attic') && (areaIn(wish)?.value ?? 0) >= 40)), // "un loft de 150 m²"
  )
  const hasBedrooms = wishes.some(
    (wish) => canBuild(wish) && wish.noun === 'bedroom' && wish.tokens.some(isPlainNumber),
  )
  if (at >= 0) {
    const meant = wishes[at]!
    const house: Wish = {
      ...meant,
      noun: isIn(HOUSES, meant.noun) ? meant.noun : 'house',
      article: null,
      count: null,
      counted: null,
    }
    return wishes.with(at, house)
  }
  if (!hasBedrooms) return wishes
  const house: Wish = {
    noun: 'house',
    word: [],
    tokens: [],
    mentions: [],
    place: {},
    where: [],
    doing: [],
    verb: 'make',
    refused: false,
    article: null,
    count: null,
    counted: null,
    joint: 'start',
    parts: [],
  }
  return [house, ...wishes]
}
