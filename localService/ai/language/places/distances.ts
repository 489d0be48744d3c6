/** Places told by how far they are from a thing, or by what stood there before. */
import type { Token } from '../tokens'
import { anchorAfter } from './anchors'
import type { FoundPlace } from './place'
import { placeAt } from './relations'
import { nounWords } from './words'

/** "À 2 m de la porte", "3 m from the pool": no size of anything. */
export function distanceAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const at = tokens[from]?.text === 'a' ? from + 1 : from
  const { unit, by, value } = tokens[at] ?? {}
  const isAlone = from === 0 && at > 0 && at === tokens.length - 1 && unit === 'm' && by === undefined
  if (isAlone) return { place: { distance: value! }, to: at + 1 } // "a pool by the left fence, à 3 m"
  const after = tokens.slice(at + 1, at + 3).map(({ text }) => text)
  const isBeyond = unit === 'm' && by === undefined && (at > from || after[0] === 'behind')
  const beyond = isBeyond ? placeAt(tokens, at + 1) : null // "à 5 m derrière la maison"
  if (beyond?.place.side && beyond.place.side !== 'around')
    return { place: { ...beyond.place, distance: value! }, to: beyond.to }
  const away = after.findIndex((text) => (at > from ? FROM : FROM_IN_ENGLISH).has(text))
  if (unit !== 'm' || by !== undefined || away < 0 || (away === 1 && after[0] !== 'away')) return null
  const found = anchorAfter(tokens, at + away + 2, 'near', false)
  const isLeast = tokens[at]!.isLeast && { isLeast: true as const }
  return found && { place: { ...found.place, distance: value!, ...isLeast }, to: found.to }
}

const FROM_IN_ENGLISH = new Set(['from', 'off'])
const FROM = new Set([...FROM_IN_ENGLISH, 'de', 'du', 'des'])

/** "Rapproche-la de la maison", "away from the pool". */
export const fromAt = (tokens: readonly Token[], at: number): FoundPlace | null =>
  /^(?:de|du|from)$/.test(tokens[at]!.text) &&
  tokens.slice(0, at).some(({ text }) => NEARING.test(text)) &&
  !tokens.slice(0, at).some((_, i) => (nounWords.matchAt(tokens, i)?.to ?? 0) > at) // the "de" of "salon de jardin"
    ? anchorAfter(tokens, tokens[at]!.text === 'from' ? at + 1 : at, 'near', false)
    : null

const NEARING = /^(?:rapproch|eloign|ecart|loin|far$|away|further|farther)/

/** "Where the shed used to be", "là où était l’abri", "à l’ancienne place du banc". */
export function formerAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const isWhere = /^(?:ou|where)$/.test(tokens[from]!.text)
  const isOldPlace =
    /^(?:ancien|ancienne|old|former)$/.test(tokens[from]!.text) &&
    /^(?:place|emplacement|spot)$/.test(tokens[from + 1]?.text ?? '')
  if (!isWhere && !isOldPlace) return null
  const at = tokens.findIndex((_, i) => i > from && i <= from + 5 && nounWords.matchAt(tokens, i) !== null)
  const noun = at < 0 ? null : nounWords.matchAt(tokens, at)
  if (!noun) return null
  const isPast = tokens
    .slice(from, noun.to + 2)
    .some(({ text }) => /^(?:etai\w*|trouvai\w*|was|were|used|stood)$/.test(text))
  if (!isPast && !isOldPlace) return null
  let { to } = noun
  while (/^(?:was|were|used|stood|to|be|stand|before|avant)$/.test(tokens[to]?.text ?? '')) to++
  return { place: { thing: noun.id, isFormer: true }, to }
}
