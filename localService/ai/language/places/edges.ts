/** Edges and walls that are named with their side: "the left fence", "the back wall of the house". */
import { type Token, textOf } from '../tokens'
import { type FoundPlace, type Place, SIDE_OF_LINE } from './place'
import { anchorWords, nounWords } from './words'

/** "The left fence", "la limite gauche". */
export function edgeAt(tokens: readonly Token[], at: number, isInside = false): FoundPlace | null {
  const before = SIDE_OF_LINE.get(tokens[at]!.text)
  const hand = before && tokens[at + 1]?.text === 'hand' ? 1 : 0 // "the right hand fence"
  const from = before ? at + 1 + hand : at
  const line = nounWords.matchAt(tokens, from)
  const edge =
    !isInside && (line?.id === 'hedge' || line?.id === 'fence')
      ? { ...line, id: 'boundary' } // "by the back hedge", but a gap is in it
      : anchorWords.matchAt(tokens, from)
  const after = edge ? edge.to + (/^(?:de|du)$/.test(tokens[edge.to]?.text ?? '') ? 1 : 0) : at // "la clôture du fond"
  const side = before ?? SIDE_OF_LINE.get(tokens[after]?.text ?? '')
  if (edge?.id !== 'boundary' || !side) return null
  return { place: { along: 'boundary', side }, to: before ? edge.to : after + 1 }
}

/** "The left half of the terrace", "la moitié droite"; of one that was spoken of where none is named. */
export function halfAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const said = HALF.exec(textOf(tokens.slice(from, from + 5)))
  const part = SIDE_OF_LINE.get(said?.[1] ?? said?.[2] ?? '')
  if (!said || !(part ?? said[3])) return null
  const ground: Place = said[3] ? { near: 'terrace' } : { isIt: true }
  return { place: { ...ground, on: true, ...(part && { part }) }, to: from + said[0].split(' ').length }
}
const HALF =
  /^(?:(left|right|front|back) (?:half|part)|(?:half|part|moitie|partie)(?: (gauche|droite|avant|arriere))?)\b(?: (?:of|de) (?:the|our|my|la|notre|ma) (terrace|deck|patio|terrasse)\b)?/

/** "The back wall of the house", "le mur arrière": what runs along it stands at the house. */
export function wallAt(tokens: readonly Token[], at: number, isBeside = false): FoundPlace | null {
  const before = SIDE_OF_LINE.get(tokens[at]!.text)
  const wall = before ? at + 1 : at
  if (!/^(?:wall|mur|facade)$/.test(tokens[wall]?.text ?? '')) return null
  if (tokens.slice(wall + 1, wall + 4).some(({ text }) => text === 'garage')) return null // it has a place of its own
  const named = before ?? SIDE_OF_LINE.get(tokens[wall + 1]?.text ?? '')
  const side = named ?? (isBeside && tokens[wall]!.text === 'facade' ? 'front' : undefined)
  let to = named && !before ? wall + 2 : wall + 1
  const owner = tokens.slice(to, to + 3).findIndex(({ text }) => OF_HOUSE.test(text))
  if (owner >= 0) to += owner + 1
  if (!side && owner < 0 && !isBeside) return null // "along the wall" is that of the house
  return { place: { ...(side ? { side } : { near: 'house' as const }), ofHouse: true, atWall: true }, to }
}

export const OF_HOUSE = /^(?:house|maison)$/

/** "The back garden", "le jardin arrière". */
export function halfOfGarden(tokens: readonly Token[]): Place | null {
  const side = tokens
    .slice(0, 2)
    .map(({ text }) => SIDE_OF_LINE.get(text))
    .find((one) => one === 'front' || one === 'back')
  return side ? { yard: side } : null
}
