/** Places between two things: "entre la terrasse et la cabane", "to hide the shed from the terrace". */
import type { Token } from '../tokens'
import { EACH, landmarkAt } from './anchors'
import { edgeAt } from './edges'
import type { FoundPlace, Landmark, Place } from './place'

export const HIDING = /^(?:hide|screen|cacher|masquer)$/

/**
 * Tries the readings from narrowest to widest: things just named, a pair under one noun, a
 * landmark and a side of the plot, then two landmarks. A hiding verb can do with one landmark;
 * "between" with one gives null.
 */
export function betweenAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const isHiding = HIDING.test(tokens[from]?.text ?? '')
  if (!isHiding && !/^(?:entre|between)$/.test(tokens[from]?.text ?? '')) return null
  const them = isHiding ? null : themAt(tokens, from + 1)
  if (them) return them
  const first = landmarkAt(tokens, from + 1)
  if (!first) return null
  // landmarkAt steps over the 2 or "each" and returns the noun once, so the skipped words are read
  // again here and one landmark fills both ends.
  const isPair = tokens.slice(from + 1, first.to).some(({ value, text }) => value === 2 || EACH.test(text)) // "between the two oaks"
  if (isPair) return { place: { between: [first.place, first.place] }, to: first.to }
  const isFollowed = (isHiding ? /^(?:from|de|depuis)$/ : /^(?:et|and|&)$/).test(tokens[first.to]?.text ?? '')
  const edge = isFollowed ? edgeAt(tokens, afterArticle(tokens, first.to + 1)) : null
  const side = isHiding ? undefined : edge?.place.side // "between the pool and the back hedge" is behind the pool
  if (edge && side)
    return { place: { ...first.place, ...(first.place.thing ? { beyond: side } : { side }) }, to: edge.to }
  const second = isFollowed ? landmarkAt(tokens, first.to + 1) : null
  if (second) return { place: amid(first.place, second.place), to: second.to }
  if (!isHiding) return null
  // landmarkAt returns an empty place for a street, so only the words themselves still tell it
  // from the garden.
  const isOfStreet = tokens.slice(from, first.to).some(({ text }) => /^(?:street|road|rue|route)$/.test(text))
  return {
    place: isOfStreet
      ? { along: 'boundary', side: 'front', inLine: true }
      : { between: [first.place, { near: 'house' }] },
    to: first.to,
  }
}

/**
 * edgeAt expects the side word right at its start, so an article left there would hide the "back"
 * of "the back hedge".
 */
const afterArticle = (tokens: readonly Token[], at: number) =>
  at + 1 < tokens.length && /^(?:the|my|our|la|ma|notre)$/.test(tokens[at]?.text ?? '') ? at + 1 : at

/** What lies before the lawn or the street has one landmark only. */
function amid(first: Landmark, second: Landmark): Place {
  // Garden and street arrive as empty places: "between the terrace and the street" keeps the
  // terrace alone and becomes its front.
  const known = [first, second].filter(({ near, thing }) => (near ?? thing) !== undefined)
  return known.length === 1 ? { ...known[0], side: 'front' } : { between: [first, second] }
}

function themAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const words = tokens.slice(from, from + 3).map(({ text }) => text)
  // The lookahead leaves the word after the match unread and uncounted. "The 2 oaks" fails here,
  // and landmarkAt gets to read the noun.
  const them = BOTH.exec(words.join(' '))
  return them && { place: { isIt: true, isAmidst: true }, to: from + them[0].split(' ').length }
}

/** Those that were just named. */
const BOTH = /^(?:them|us|the (?:2|both)|eux|elles|nous|les 2)(?= ?$| (?!\p{L})| (?:pour|to|for)(?!\p{L}))/u
