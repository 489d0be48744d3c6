/** Reads where a thing is to stand, and takes those words out: the house in "in front of the house" is no wish. */

import { VERBS } from '../words/verbs'
import { Lexicon } from './lexicon'
import { cornerAt } from './places/corners'
import { distanceAt, formerAt, fromAt } from './places/distances'
import { isAcross, type Place, type PlacePhrase, SIDE_OF_LINE } from './places/place'
import { placeAt } from './places/relations'
import type { Token } from './tokens'

export { landmarkAt } from './places/anchors'
export { HIDING } from './places/between'
export { halfOfGarden } from './places/edges'
export {
  isPlaced,
  type Landmark,
  type Place,
  type PlacePhrase,
  SIDE_OF_LINE,
  type Side,
  STEP_TOWARDS,
} from './places/place'

const verbWords = new Lexicon(VERBS)

/** What a place may begin with. The first that is found counts. */
const READERS = [formerAt, distanceAt, cornerAt, placeAt, fromAt]

export function takePlace(tokens: readonly Token[]): { place: Place; where: PlacePhrase[]; rest: Token[] } {
  const place: Place = {}
  const where: PlacePhrase[] = []
  const rest: Token[] = []
  let isCut = false
  for (let i = 0; i < tokens.length; i++) {
    const found = findPlaceAt(tokens, i)
    if (found) {
      if (place.on && place.near === 'terrace' && found.place.corner)
        found.place = { atCorner: true, part: found.place.corner } // "on the terrace, in the left corner"
      const corner = isAcross(place.side, found.place.side) ? { corner: found.place.side } : {}
      if (place.along && place.side === 'around' && found.place.side) delete place.side // "along the plot, on the right"
      const isMoreExact = place.near === 'house' && !place.side && isOfOther(found.place)
      if (isMoreExact) for (const field of ['near', 'ofHouse', 'atWall'] as const) delete place[field]
      Object.assign(place, { ...found.place, ...corner, ...place }) // the first to say so counts
      if (place.flanking && (place.near ?? place.thing) !== undefined) delete place.isIt // "along the path, on both sides"
      const to = endOfLine(tokens, i, found.to)
      where.push({ place: found.place, tokens: tokens.slice(i, to) })
      i = to - 1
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

/** "Against the house, above the terrace" is there. */
const isOfOther = ({ near, thing }: Place) => thing !== undefined || (near !== undefined && near !== 'house')

function findPlaceAt(tokens: readonly Token[], at: number) {
  const isOfVerb = at > 0 && (verbWords.matchAt(tokens, at - 1)?.to ?? 0) > at // the "in" of "fill in the pool"
  const isOpposed = tokens[at]!.text === 'against' && tokens[at - 1]?.text === 'decided' // no place
  if (isOfVerb || isOpposed) return null
  for (const read of READERS) {
    const found = read(tokens, at)
    if (found) return found
  }
  return null
}

/** "Le long de la clôture | en bois", "contre la haie | de lauriers". */
const LINE_MADE_OF = /^(?:(?:cloture|palissade|barriere|muret|chemin|allee) en|haie d[e']?)$/

/** "Along the back | hedge", "along the right | hand fence line" is along that side. */
function endOfLine(tokens: readonly Token[], from: number, to: number): number {
  if (LINE_MADE_OF.test(`${tokens[to - 1]!.text} ${tokens[to]?.text}`)) return Math.min(to + 2, tokens.length)
  if (tokens[from]!.text !== 'along' || !SIDE_OF_LINE.has(tokens[to - 1]!.text)) return to
  const line = tokens[to]?.text === 'hand' ? to + 1 : to
  if (!/^(?:hedge|fence|wall|boundary)$/.test(tokens[line]?.text ?? '')) return to
  return tokens[line + 1]?.text === 'line' ? line + 2 : line + 1
}
