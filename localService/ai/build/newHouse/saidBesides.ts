/**
 * What a request for a house leaves aside gets a second chance, as if it were said of the house alone: among other
 * things, "red tiles" and "130 m²" are often read with the thing before them, which makes nothing of them.
 */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import { findNouns } from '../../language/nouns'
import { type Token, textOf, written } from '../../language/tokens'
import { leftAside, partsLeft, readRequest } from '../../language/vocabulary'
import { readWishes } from '../../language/wishes'
import { nameOf } from '../../names'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import { isOutdoors } from '../outside/outdoors'
import { isSpared } from '../passedOver'
import type { Brief } from './brief/brief'
import { FACADE_WORDS } from './brief/walls'
import { type NewHouse, takeNewHouses } from './newHouse'

export interface SaidBesides {
  brief: Brief
  said: readonly Token[]
}

export function saidBesides(tokens: readonly Token[], language: Language): SaidBesides[] {
  const left = partsLeft(tokens)
  if (left.length > MOST_PARTS) return [] // that is a story
  return left.flatMap((said) => {
    if (isSpared(tokens, tokens.indexOf(said[0]!))) return []
    const part = withItsPart(said, tokens, language)
    const ofPart = part && readAlone(part, language)
    if (ofPart) return [{ brief: ofPart, said }]
    const brief = readAlone(said, language)
    return brief && isOfHouse(said, brief, tokens) ? [{ brief, said }] : []
  })
}
const MOST_PARTS = 6

/** "Anthracite" with the windows of which it is said: "a utility room anthracite windows". */
function withItsPart(said: readonly Token[], tokens: readonly Token[], language: Language): Token[] | null {
  const [from, to] = [tokens.indexOf(said[0]!), tokens.indexOf(said.at(-1)!) + 1]
  const link = language === 'fr' ? /^(?:en|de)?$/ : /^(?:in|of)$/
  const part = findNouns(tokens).find(
    (noun) =>
      (isIn(HOUSE_PARTS, noun.id) || isIn(OPENINGS, noun.id)) &&
      ((noun.from === to && language === 'en') ||
        (noun.to <= from && link.test(textOf(tokens.slice(noun.to, from))))),
  )
  return part ? tokens.slice(Math.min(from, part.from), Math.max(to, part.to)) : null
}

/** Null where not every word of it describes a house. */
function readAlone(said: readonly Token[], language: Language): Brief | null {
  const tokens = readRequest(`${nameOf(HOUSES.house, language)}, ${written(said)}`, language)
  const { houses, rest } = takeNewHouses(readWishes(tokens), { tokens, hasHouse: false })
  const [home, ...others] = houses
  if (!home || others.length + rest.length + leftAside(tokens).length > 0) return null
  const { style, ...brief } = home.brief
  return Object.keys(brief).length > 0 ? { ...brief, ...(brief.look && { style }) } : null
}

/** A clause of its own, or what is never said of the thing before it. */
function isOfHouse(left: readonly Token[], brief: Brief, tokens: readonly Token[]): boolean {
  const [first, last] = [left[0]!, left.at(-1)!]
  const nouns = findNouns(tokens)
  const before = nouns.findLast(({ to }) => to <= tokens.indexOf(first))?.id ?? null
  const after = nouns.find(({ from }) => from === tokens.indexOf(last) + 1)?.id
  const own = findNouns(left)
  const isOfGround =
    [before, after].some((noun) => noun === 'land' || noun === 'garden') ||
    /^(?:of|de)$/.test(tokens[tokens.indexOf(last) + 1]?.text ?? '') // "for 500 m² of land"
  if (brief.area && (brief.area < LARGER_THAN_ROOMS || isOfGround)) return false
  if (own.length > 0) return own.every(({ id }) => isIn(HOUSE_PARTS, id))
  const isClause =
    STARTING.test(first.source.slice(0, first.start)) && ENDING.test(last.source.slice(last.end))
  if (isClause) return true
  const isStyle = brief.look !== undefined && FACADE_WORDS.find(left) === null // "en bois" is said of anything
  return isStyle ? before !== 'garden' : brief.area !== undefined && !isOutdoors(before)
}
const LARGER_THAN_ROOMS = 60 // square metres
const STARTING =
  /(?:^|[.,;:!\n]|(?<!\p{L})(?:and|et|with|avec))\s*(?:(?:an?|the|in|of|about|une?|des|les?|la|en|de|environ) )*$/iu
const ENDING = /^\s*(?:$|[.,;:!\n]|(?:and|et|with|avec)(?!\p{L}))/iu

/** What was read at once holds. */
export function withSaidBesides(house: NewHouse, besides: readonly SaidBesides[], tokens: readonly Token[]) {
  const brief: Brief = { ...house.brief }
  for (const { brief: more, said } of besides) {
    const { style: _, ...parts } = more
    const held = { ...parts, ...brief }
    const isSized = parts.area !== undefined && brief.sides !== undefined
    if (isSized || Object.entries(parts).some(([part, value]) => held[part as keyof Brief] !== value))
      continue
    Object.assign(brief, more)
    mark(tokens.filter((token) => said.some(({ start }) => start === token.start)))
  }
  return { ...house, brief }
}
