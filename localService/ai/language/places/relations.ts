/** Places that begin with a relation: "behind the house", "along the drive", "on both sides". */
import { RELATIONS, type Relation } from '../../words/places'
import { Lexicon } from '../lexicon'
import type { Token } from '../tokens'
import { anchorAfter } from './anchors'
import { betweenAt } from './between'
import { halfAt, wallAt } from './edges'
import { type FoundPlace, type Place, SIDE_OF_LINE } from './place'
import { isSide, placeOf } from './placeOf'
import { articleWords, isSmallWord, nounWords, SMALL_WORDS } from './words'

const relationWords = new Lexicon(RELATIONS)

/** Relations that say nothing without what they relate to: "by" alone is no place. */
const NEED_ANCHOR: readonly Relation[] = ['along', 'near', 'to', 'inside', 'eachSide', 'eachEnd', 'bothSides']
const IN_SOMETHING: readonly Relation[] = ['inside', 'to']

export function placeAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const relation = relationWords.matchAt(tokens, from)
  if (!relation) return betweenAt(tokens, from)
  if (relation.id === 'halfway' && /^(?:entre|between)$/.test(tokens[relation.to]?.text ?? ''))
    return betweenAt(tokens, relation.to)
  const half = isSide(relation.id) ? halfAt(tokens, relation.to - 1) : null // "on the right half of the terrace"
  if (half) return half
  const { to } = relation
  if (tokens.slice(from, to).some(({ unit }) => unit)) return null // "sur 3 m | côté rue" is not on three sides
  const [first, last] = [tokens[from]!, tokens[to - 1]!]
  const isFacing =
    first.text === 'en' && last.text === 'face' && /^(?:de|du|des|d)$/.test(tokens[to]?.text ?? '')
  const isOther = relation.id === 'otherSide' || relation.id === 'otherSides' // "mets-les de l'autre côté"
  const own = relation.id === 'atSides' && last.text === 'cote' ? 'left' : relation.id // « sur le côté »
  const id = isOther ? (/s$/.test(last.text) ? 'otherSides' : 'otherSide') : isFacing ? 'near' : own
  const found = beginsThing(tokens, from, to, id)
    ? null
    : anchorAfter(tokens, to, id, IN_SOMETHING.includes(id))
  const isOfWall = isSide(id) && /^(?:wall|mur|facade)$/.test(tokens[to]?.text ?? '')
  const wall = isOfWall ? wallAt(tokens, to - 1) : null // "along the back | wall"
  if (wall) return { place: { ...wall.place, inLine: true }, to: wall.to }
  const isMiddle = tokens.slice(from, to).some(({ text }) => MIDDLE.test(text))
  if (isMiddle && (!found || found.place.inGarden)) {
    const isInFront = tokens.slice(to, found?.to).some(({ text }) => SIDE_OF_LINE.get(text) === 'front')
    return { place: { isMiddle, ...(isInFront && { side: 'front' as const }) }, to: found?.to ?? to } // "of the front lawn"
  }
  if (found) {
    const middle = isMiddle && found.place.on && { isMiddle }
    const ofEdge = found.place.along && !found.place.side ? SIDE_OF_LINE.get(last.text) : undefined // "along the back | boundary"
    return {
      ...found,
      place: {
        ...found.place,
        ...LINES[id],
        ...alongEdge(first, id, found.place),
        ...middle,
        ...(ofEdge && { side: ofEdge }),
      },
    }
  }
  if (id === 'halfway') return { place: { isIt: true, isHalfway: true }, to } // "a path with a bench halfway"
  const edge = id === 'along' ? edgeOfSide(tokens, to) : null
  if (edge) return edge
  const isAlongIt = LINES[id] && tokens.slice(from, to).some(({ text }) => !BOUNDARY.test(text))
  if (isAlongIt) return { place: { isIt: true, ...LINES[id] }, to } // "a path with lavender on both sides"
  const it = to === tokens.length ? ofItAlone(last.text, id) : null
  if (it) return { place: it, to }
  if (NEED_ANCHOR.includes(id)) return null
  const place = placeOf(id, null)
  return { place: { ...place, ...alongEdge(first, id, place) }, to }
}

/** "On the left | a garage", and not "a bench behind a hedge". */
const beginsThing = (tokens: readonly Token[], from: number, to: number, relation: Relation) =>
  (isSide(relation) || relation === 'end' || relation === 'otherSide') &&
  articleWords.matchAt(tokens, to)?.id === 'indefinite' &&
  !SMALL_WORDS.has(tokens[to]!.text) && // "de l'autre côté du jardin"
  nounWords.find(tokens.slice(0, from)) === null

/** "A vegetable patch with a shed beside", "a pergola with a table underneath". */
function ofItAlone(last: string, relation: Relation): Place | null {
  if (relation === 'near' && BESIDE.test(last)) return { isIt: true }
  if (relation === 'near' && BELOW.test(last)) return { isIt: true, isUnder: true }
  return last === 'dessus' ? { isIt: true, on: true } : null
}

const BESIDE = /^(?:cote|proximite|beside|alongside|nearby)$/
const BELOW = /^(?:dessous|under|underneath|beneath)$/

/** "Le long du côté gauche". */
function edgeOfSide(tokens: readonly Token[], from: number): FoundPlace | null {
  let at = from
  while (at < tokens.length && isSmallWord(tokens, at, true)) at++
  const side = at < tokens.length ? placeAt(tokens, at) : null
  if (!side?.place.side || side.place.near || side.place.thing) return null
  return { place: { ...side.place, along: 'boundary', inLine: true }, to: side.to }
}

/** "Down the left side" is along the edge of the plot there, unless it is that of the house. */
const alongEdge = ({ text }: Token, relation: Relation, { near, thing, ofHouse, isIt }: Place): Place =>
  /^(?:along|down|tout|le|long)$/.test(text) &&
  isSide(relation) &&
  relation !== 'around' &&
  (near ?? thing ?? ofHouse ?? isIt) === undefined
    ? { along: 'boundary', inLine: true }
    : {}

const LINES: { readonly [R in Relation]?: Place } = {
  along: { inLine: true },
  eachSide: { inLine: true, flanking: 'each' },
  eachEnd: { inLine: true, flanking: 'each', atEnds: true },
  bothSides: { inLine: true, flanking: 'both' },
}
const MIDDLE = /^(?:milieu|centre|middle|center)$/
const BOUNDARY = /^(?:en|limite|bordure|on|at|the|edge|bordering)s?$/
