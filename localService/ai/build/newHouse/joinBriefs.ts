/** What a further wish adds to the brief of a house: bedrooms are counted together, a second material is for a part of the walls. */

import { isPlural } from '../../language/nouns'
import { type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { type Brief, MOST_BATHROOMS, MOST_BEDROOMS } from './brief/brief'
import { COLOUR_WORDS, wallsOf } from './brief/walls'
import { BRICK_RED } from './newFacade'
import { isOnGround } from './roomsBelow'

export const joined = (house: Brief, brief: Brief, wish: Wish): Brief =>
  together(house, onSameSide(house, besideOtherWalls(house, brief, wish), wish), wish)

/** "3 chambres et une suite parentale" are four; "4 chambres avec suite" are not five. */
function together(house: Brief, brief: Brief, wish: Wish): Brief {
  const { noun, article, joint, refused, counted, word, tokens, verb } = wish
  const isBath = noun === 'suite' && /^en/.test(word[0]?.text ?? '') // "an en suite for the main one" is no bedroom
  const isOneBelow = noun === 'bedroom' && joint === 'mark' && counted?.value === 1 && isOnGround(wish) // "3 bed house, one bedroom downstairs"
  const isOfAll = noun === 'bedroom' && counted?.value === 1 && isPlural(word) // "one of the bedrooms is downstairs"
  const isOneOfThem = verb === 'change' || isOfAll || isOneBelow || (isBath && house.bedrooms !== undefined) // "…, one bedroom should be downstairs", "…, 3 of them en suite"
  const isTotal = tokens.some(({ text }) => /^(?:total|tout|altogether)$/.test(text)) // "a suite, 4 bedrooms in total"
  const isListed =
    !refused && !isOneOfThem && !isTotal && (joint === 'and' || joint === 'mark' || joint === 'plus')
  const isCounted = counted !== null && (joint === 'and' || joint === 'plus')
  const isRest = tokens.some(({ text }) => /^(?:other|autres)$/.test(text)) // "…, the other 2 upstairs"
  const isOfOthers = noun === 'bedroom' && house.bedrooms === 1 && FOR_SOMEONE.test(textOf(tokens)) // "a quiet bedroom. Also 2 for the kids"
  const isMore = (isListed && (article === 'indefinite' || isCounted || isRest)) || (!refused && isOfOthers)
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

const FOR_SOMEONE = /\b(?:pour|for) (?:les|nos|mes|the|our|my)\b/

/** A room's own area never replaces the house's. */
const withoutArea = ({ area: _, ...brief }: Brief): Brief => brief

/** A garage on the left and a carport on the right: the planner has both on one side, that of the first. */
function onSameSide(house: Brief, { mirrored, ...brief }: Brief, { where }: Wish): Brief {
  if (mirrored === undefined) return brief
  if (house.mirrored === undefined || house.mirrored === mirrored) return { ...brief, mirrored }
  for (const token of where.flatMap(({ tokens }) => tokens))
    Object.assign(token, { isUsed: false, isLeft: true })
  return brief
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
