/** Reads where a thing is to stand, and takes those words out: the house in "in front of the house" is no wish. */
import { ANCHORS, type COMPASS, RELATIONS, type Relation } from '../words/places'
import { ARTICLES } from '../words/verbs'
import { Lexicon } from './lexicon'
import type { Token } from './tokens'

export type Side = 'front' | 'back' | 'left' | 'right' | 'around'
export type Anchor = keyof typeof ANCHORS

export interface Place {
  side?: Side
  along?: 'boundary'
  near?: Exclude<Anchor, 'garden' | 'street' | 'room'>
  to?: Exclude<Anchor, 'room'>
  inGarden?: true
  on?: true // the terrace itself, not beside it
  ofHouse?: true // the side was said to be that of the house: "left" alone may be the user's
}

/** Whether it says where round the house. */
export const isPlaced = ({ side, near, along }: Place) => (side ?? near ?? along) !== undefined

const RELATION_WORDS = new Lexicon(RELATIONS)
const ANCHOR_WORDS = new Lexicon(ANCHORS)
const ARTICLE_WORDS = new Lexicon(ARTICLES)
const SMALL_WORDS = new Set('de du des d of au aux'.split(' '))

/** Relations that say nothing without what they relate to: "by" alone is no place. */
const NEED_ANCHOR: readonly Relation[] = ['along', 'near', 'to', 'inside']
const IN_SOMETHING: readonly Relation[] = ['inside', 'to']
const IS_SIDE: readonly Relation[] = ['front', 'back', 'left', 'right', 'around']

export function takePlace(tokens: readonly Token[]): { place: Place; where: Token[]; rest: Token[] } {
  const place: Place = {}
  const where: Token[] = []
  const rest: Token[] = []
  let isCut = false
  for (let i = 0; i < tokens.length; i++) {
    const found = placeAt(tokens, i)
    if (found) {
      Object.assign(place, found.place)
      where.push(...tokens.slice(i, found.to))
      i = found.to - 1
      isCut = rest.length > 0
      continue
    }
    const token = tokens[i]!
    if (isCut) rest.push({ source: token.source, start: token.start, end: token.start, text: '' }) // "une porte | de la fenêtre"
    isCut = false
    rest.push(token)
  }
  return { place, where, rest }
}

function placeAt(tokens: readonly Token[], from: number): { place: Place; to: number } | null {
  const relation = RELATION_WORDS.matchAt(tokens, from)
  if (!relation) return null
  let at = relation.to
  const isWhole = IN_SOMETHING.includes(relation.id) // "in a house" wishes for one, "next to a house" does not
  while (at < tokens.length && isSmallWord(tokens, at, isWhole)) at++
  const anchor = at < tokens.length ? ANCHOR_WORDS.matchAt(tokens, at) : null
  if (!anchor)
    return NEED_ANCHOR.includes(relation.id) ? null : { place: placeOf(relation.id, null), to: relation.to }
  return { place: placeOf(relation.id, anchor.id), to: anchor.to }
}

function isSmallWord(tokens: readonly Token[], at: number, needsDefinite: boolean) {
  const article = ARTICLE_WORDS.matchAt(tokens, at)?.id
  return SMALL_WORDS.has(tokens[at]!.text) || (needsDefinite ? article === 'definite' : article !== undefined)
}

function placeOf(relation: Relation, anchor: Anchor | null): Place {
  if (relation === 'inside' && anchor === 'garden') return { inGarden: true }
  if (relation === 'inside' && anchor === 'house') return {}
  if (relation === 'to') return anchor && anchor !== 'room' ? { to: anchor } : {}
  if (anchor === 'street') return { side: 'front' }
  if (anchor === 'boundary') return { along: 'boundary' }
  if (anchor === 'garden' && (relation === 'around' || relation === 'along'))
    return { along: 'boundary', side: 'around' }
  if (isSide(relation) && (anchor === null || anchor === 'house' || anchor === 'garden'))
    return { side: relation, ...(anchor && { ofHouse: true }) }
  if (anchor === null || anchor === 'garden' || anchor === 'room') return {}
  return { near: anchor, ...(relation === 'inside' && { on: true }) }
}

const isSide = (relation: Relation): relation is Side => IS_SIDE.includes(relation)

export const STEP_TOWARDS: Readonly<Record<keyof typeof COMPASS, readonly [x: number, y: number]>> = {
  north: [0, 1],
  south: [0, -1],
  east: [1, 0],
  west: [-1, 0],
  northEast: [1, 1],
  northWest: [-1, 1],
  southEast: [1, -1],
  southWest: [-1, -1],
}
