/** Bedrooms and bathrooms that a house is to have on the ground floor; the planner has both upstairs. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { HOUSE_PARTS } from '../../words/houses'
import { type Brief, MOST_BEDROOMS } from './brief/brief'
import type { NewHouse } from './newHouse'
import { countOn, roomsByStorey } from './roomsByStorey'

const GROUND = new Lexicon({ ground: HOUSE_PARTS.groundFloor })

interface RoomsBelow {
  bedrooms: number
  isSuite: boolean // the first of them
  isOneOfMany: boolean // "a bedroom downstairs for mum" says nothing of the others
  isBathBelow: boolean
  isStudyBelow: boolean
  countAbove: number // of the bedrooms that were said to be upstairs
}

export function roomsBelowIn(wishes: readonly Wish[], tokens: readonly Token[]): RoomsBelow {
  const bedrooms = roomsByStorey(tokens).find(({ kind }) => kind === 'bedroom')
  const bedroom = wishes.find(({ noun }) => noun === 'bedroom')
  const below =
    wishes.find((_, i) => isBedroomBelow(wishes, i)) ??
    (bedroom && [1, 2].includes(countOn('ground', 'bedroom', tokens)) ? bedroom : undefined) // more are all that it has
  for (const { from, to } of GROUND.findAll(below?.tokens ?? [])) mark(below!.tokens.slice(from, to))
  return {
    bedrooms: bedrooms?.ground ?? (below ? (below.count ?? 1) : 0),
    isSuite: below?.noun === 'suite',
    isOneOfMany: below !== undefined && (below.count ?? 1) === 1 && !below.tokens.some(isOnly),
    countAbove: countOn('upper', 'bedroom', tokens),
    isStudyBelow: wishes.some(
      (wish, i) =>
        wish.noun === 'office' &&
        (isOnGround(wish) || (wishes[i + 1]?.joint === 'and' && isBedroomBelow(wishes, i + 1))), // "a study and a bedroom downstairs"
    ),
    isBathBelow: countOn('ground', 'bathroom', tokens) > 0,
  }
}

/** Of a house for which nobody says how many. */
export const USUAL_BEDROOMS = 3
/** Square metres: at this size the study below is as large as a main bedroom, in a larger one it isn't. */
const WITH_ROOM_FOR_TWO = 170
/** Square metres; a smaller house has its only bedroom on its only floor. */
const LEAST_WITH_STOREY = 90

export function withRoomsBelow(house: NewHouse, said: RoomsBelow): NewHouse {
  const { bedrooms: below, isBathBelow, countAbove } = said
  const isOtherAbove = countAbove > 0
  const { levels, office, size, area = LEAST_WITH_STOREY } = house.brief
  const isBesides = said.isSuite && isOtherAbove && countAbove === house.brief.bedrooms
  const isRoomy = levels === 2 || (levels === undefined && !size && area >= LEAST_WITH_STOREY)
  const isOneOfMany = said.isOneOfMany && isRoomy && !isOtherAbove && (house.brief.bedrooms ?? 1) === 1
  const counted = isOneOfMany ? USUAL_BEDROOMS : (house.brief.bedrooms ?? 0)
  const bedrooms = Math.min(counted + (isBesides ? 1 : 0), MOST_BEDROOMS) // "4 bedrooms upstairs, master suite below"
  const bath: Brief = isBathBelow && levels !== 1 ? { levels: 2, bathroomBelow: true } : {}
  if (below > 0 && said.isStudyBelow && (isOtherAbove || levels === 2))
    return { ...house, brief: { ...house.brief, levels: 2, ...bath }, isRoomBelowTaken: true }
  if (below === 0 || levels === 1 || bedrooms < 2 || (office && !isOtherAbove && levels !== 2))
    return levels === 2 ? { ...house, brief: { ...house.brief, ...bath } } : house
  const { suite, ...brief } = house.brief
  const isSuite = suite && said.isSuite // the planner has it upstairs
  return {
    ...house,
    brief: {
      ...brief,
      ...{ levels: 2, bedrooms, bedroomBelow: true, ...bath },
      ...(isSuite ? { bathroomBelow: true } : suite !== undefined && { suite }),
      ...(isSuite && !size && !house.brief.sides && { area: house.brief.area ?? WITH_ROOM_FOR_TWO }),
    },
    ...(isSuite && { isSuiteApart: true }),
    ...(below > 1 && bedrooms > below && { isSecondAbove: true }),
  }
}

const isOnly = ({ text }: Token) => /^(?:seule|unique|single|only)$/.test(text)

function isBedroomBelow(wishes: readonly Wish[], at: number): boolean {
  const { noun, parts, mentions, where } = wishes[at]!
  const next = wishes[at + 1]
  if (noun !== 'bedroom' && noun !== 'suite') return false
  const isLevel = next?.where === where && /^pl[ae]in$/.test(next.word[0]?.text ?? '') // "une chambre de plain-pied"
  return isLevel || parts.length > 0 || mentions.includes('groundFloor')
}

export const isOnGround = ({ parts, mentions }: Wish) =>
  mentions.includes('groundFloor') || parts.some(({ noun }) => noun === 'groundFloor')

/** "One bedroom should be downstairs with its own bathroom". */
export function isOfOneRoom({ tokens, joint, counted }: Wish, before: Wish): boolean {
  const own = tokens.filter(({ text }) => /^(?:own|propre|sa|its|her|his)$/.test(text))
  const isOneOfAll = isOnGround(before) // "3 bedrooms, one of them downstairs"
  const isSingle = before.article === 'indefinite' && (before.count ?? 1) === 1
  const isOne = before.noun === 'bedroom' && (isSingle || isOneOfAll)
  const isIts = isOne && joint === 'with' && (own.length > 0 || (counted?.value ?? 1) === 1)
  if (isIts) mark(own)
  return isIts
}
