/** Bedrooms and bathrooms that a house is to have on the ground floor; the planner has both upstairs. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { HOUSE_PARTS } from '../../words/houses'
import { type Brief, MOST_BEDROOMS } from './brief/brief'
import type { NewHouse } from './newHouse'
import { roomsByStorey } from './roomsByStorey'

const GROUND = new Lexicon({ ground: HOUSE_PARTS.groundFloor })

interface RoomsBelow {
  bedrooms: number
  isSuite: boolean // the first of them
  isOneOfMany: boolean // "a bedroom downstairs for mum" says nothing of the others
  isBathBelow: boolean
  isStudyBelow: boolean
  countAbove: number // of the bedrooms that were said to be upstairs
  isOtherAbove: boolean
}

export function roomsBelowIn(wishes: readonly Wish[], tokens: readonly Token[]): RoomsBelow {
  const [bedrooms, bathrooms] = (['bedroom', 'bathroom'] as const).map((kind) =>
    roomsByStorey(tokens).find((rooms) => rooms.kind === kind),
  )
  const below = wishes.find((_, i) => isBedroomBelow(wishes, i))
  for (const { from, to } of GROUND.findAll(below?.tokens ?? [])) mark(below!.tokens.slice(from, to))
  return {
    bedrooms: bedrooms?.ground ?? (below ? (below.count ?? 1) : 0),
    isSuite: below?.noun === 'suite',
    isOneOfMany: below !== undefined && (below.count ?? 1) === 1 && !below.tokens.some(isOnly),
    countAbove: wishes.find((_, i) => isBedroomAbove(wishes, i))?.count ?? 0,
    isStudyBelow: wishes.some(
      (wish, i) =>
        wish.noun === 'office' &&
        (isOnGround(wish) || (wishes[i + 1]?.joint === 'and' && isBedroomBelow(wishes, i + 1))), // "a study and a bedroom downstairs"
    ),
    isBathBelow:
      (bathrooms?.ground ?? 0) > 0 ||
      wishes.some((wish, i) => isBathroom(wish) && isBathroomBelow(wishes, i)),
    isOtherAbove:
      (bedrooms?.upper ?? 0) > 0 ||
      wishes.some(({ noun, mentions }) => noun === 'bedroom' && mentions.includes('storeys')),
  }
}

/** Of a house for which nobody says how many. */
const USUAL_BEDROOMS = 3
/** Square metres; a smaller house has its only bedroom on its only floor. */
const LEAST_WITH_STOREY = 90

export function withRoomsBelow(house: NewHouse, said: RoomsBelow): NewHouse {
  const { bedrooms: below, isBathBelow, isOtherAbove } = said
  const { levels, office, size, area = LEAST_WITH_STOREY } = house.brief
  const isBesides = said.isSuite && said.countAbove > 0 && said.countAbove === house.brief.bedrooms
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
    },
    ...(isSuite && { isSuiteApart: true }),
    ...(below > 1 && bedrooms > below && { isSecondAbove: true }),
  }
}

const isOnly = ({ text }: Token) => /^(?:seule|unique|single|only)$/.test(text)

function isBedroomAbove(wishes: readonly Wish[], at: number): boolean {
  const { noun, mentions, where } = wishes[at]!
  const next = wishes[at + 1]
  return (
    noun === 'bedroom' && (mentions.includes('storeys') || (next?.noun === 'storeys' && next.where === where))
  )
}

/** More than two are all bedrooms of the house: "2 étages et rez-de-chaussée, 5 chambres". */
const MOST_MEANT = 2

function isBedroomBelow(wishes: readonly Wish[], at: number): boolean {
  const { noun, parts, mentions, where, count } = wishes[at]!
  const [before, next] = [wishes[at - 1], wishes[at + 1]]
  if (noun !== 'bedroom' && noun !== 'suite') return false
  if (parts.length > 0 || mentions.includes('groundFloor')) return true
  const others = wishes.slice(at + 1)
  const apart = others.findIndex(({ joint }) => joint !== 'with' && joint !== 'and')
  const isWithBath = others
    .slice(0, apart < 0 ? undefined : apart)
    .some((wish) => isBathroom(wish) && isOnGround(wish)) // "a bedroom and a bathroom downstairs"
  const isLevel = next?.where === where && /^pl[ae]in$/.test(next.word[0]?.text ?? '') // "une chambre de plain-pied"
  return isWithBath || isLevel || (before?.noun === 'groundFloor' && (count ?? 1) <= MOST_MEANT)
}

function isBathroomBelow(wishes: readonly Wish[], at: number): boolean {
  const wish = wishes[at]!
  if (isOnGround(wish)) {
    mark(wish.parts.flatMap(({ word, tokens }) => [...word, ...tokens]))
    return true
  }
  return wishes[at - 1] !== undefined && isOfOneRoom(wish, wishes[at - 1]!) && isBedroomBelow(wishes, at - 1)
}

const isBathroom = ({ noun, refused }: Wish) => noun === 'bathroom' && !refused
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
