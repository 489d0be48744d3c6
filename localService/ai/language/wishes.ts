/**
 * A request as a list of wishes: one thing each, with the words that belong to it.
 *
 * "Une maison de 120 m² avec une terrasse en bois" is a house with "120 m²" and a terrace with "en bois":
 * whoever builds the terrace reads nothing of the house.
 */

import type { Noun } from '../words/nouns'
import { isResizing, type Verb } from '../words/verbs'
import { giveColoursToHouse, giveLoneColoursToHouse } from './agreement'
import { findNounAt } from './nouns'
import { cutIntoSegments, type Segment } from './segments'
import { type Token, textOf } from './tokens'
import { settled, withPlaceAhead } from './wishes/beside'
import { addNamed } from './wishes/named'
import { readPart } from './wishes/readPart'
import { settleReplaced } from './wishes/replaced'
import { withoutTotals } from './wishes/totals'
import { addUnnamed } from './wishes/unnamed'
import type { Part, Wish } from './wishes/wish'

export { comesInstead, nothingNamed, PRONOUNS, type Wish } from './wishes/wish'

/** `selected`: what "around it" means where nothing was named before. */
export function readWishes(tokens: readonly Token[], selected: Noun | null = null): Wish[] {
  const wishes: Wish[] = []
  let verb: Verb | null = null // goes on until another one is said
  let isOfParts = false
  let isCompared = false // "a bigger terrace, a table for 8": that one is not to grow
  for (const segment of cutIntoSegments(tokens)) {
    const part = readPart(segment, {
      ...{ wishes, selected, isOfParts },
      verb: (isCompared && segment.joint === 'mark') || isNext(segment, wishes.at(-1)) ? null : verb,
    })
    if (!isOrigin(part, wishes)) {
      for (const named of part.nouns) addNamed(wishes, part, named)
      if (part.nouns.length === 0) addUnnamed(wishes, part)
    }
    // "don't remove the hedge, the pool": the pool is not to be removed either
    verb = part.refused || part.joint === 'insteadOf' || isParticiple(part) ? null : part.verb
    isOfParts = part.isOfParts
    if (part.said)
      isCompared = isResizing(part.said) && segment.tokens.some(({ text }) => COMPARATIVE.test(text))
  }
  settleReplaced(wishes)
  giveColoursToHouse(wishes)
  giveLoneColoursToHouse(wishes)
  for (const [i, wish] of wishes.entries()) wish.place = settled(wish, wishes, i)
  return withoutTotals(withPlaceAhead(wishes))
}

const COMPARATIVE =
  /^(?:plus|moins|less|trop|too|(?:bigg|larg|small|tall|high|low|wid|long|short|deep|narrow)er)$/

/** "Lose the vegetable bed. Lawn." */
const isNext = ({ isFirst, tokens }: Segment, last?: Wish) =>
  isFirst === true &&
  last?.verb === 'remove' &&
  last.article === 'definite' &&
  findNounAt(tokens, 0)?.to === tokens.filter(({ text }) => /^\w/.test(text)).length

/** "Bricks painted white, a carport": that one is not to be painted. */
const isParticiple = ({ doing }: Part) =>
  doing.length > 0 && doing.every(({ text }) => /^(?:re)?(?:peinte?s?|painted)$/.test(text))

/** "…, from the terrace to the pool" builds neither. */
const isOrigin = ({ said, own }: Part, wishes: readonly Wish[]) =>
  !said &&
  wishes.length > 0 &&
  /^(?:from|depuis)\b|^(?:de la|du) (?:rue|route|terrasse|portail)\b/.test(textOf(own))
