/** Corners: "in the back left corner", "au fond à droite". */
import type { Token } from '../tokens'
import { anchorAfter } from './anchors'
import { OF_HOUSE } from './edges'
import { ACROSS, type FoundPlace, IN_DEPTH, isAcross, isPlaced, SIDE_OF_LINE, type Side } from './place'
import { SMALL_WORDS } from './words'

/** "In the back left corner", "dans l’angle arrière droit"; "in the corner" is one at the back. */
export function cornerAt(tokens: readonly Token[], from: number): FoundPlace | null {
  let at = from
  while (TO_CORNER.test(tokens[at]?.text ?? '')) at++
  const first = sidesAt(tokens, at)
  const hasWord = tokens[first.to]?.text === 'corner'
  const isNamed =
    (hasWord || tokens.slice(from, at).some(({ text }) => /^(?:coin|angle)$/.test(text))) &&
    IN.test(tokens[from]!.text)
  const later = hasWord ? sidesAt(tokens, first.to + 1) : first // "in the corner on the right"
  const sides = hasWord ? [...first.sides, ...later.sides] : first.sides
  const isWhole = isAcross(sides[0], sides[1])
  if (isWhole && first.isOfHouse)
    return { place: { side: first.sides[0]!, corner: first.sides[1]!, ofHouse: true }, to: first.to }
  if (!isNamed && !(isWhole && first.to === at + 2)) return null
  const side = sides.find((one) => IN_DEPTH.includes(one)) ?? 'back'
  let { to } = later
  while (/^(?:le|plus)$/.test(tokens[to]?.text ?? '') || FARTHEST.test(tokens[to]?.text ?? '')) to++
  const isFarthest = tokens.slice(from, to).some(({ text }) => FARTHEST.test(text))
  const garden =
    tokens[to] && (SMALL_WORDS.has(tokens[to]!.text) || /^(?:de|du)$/.test(tokens[to - 1]?.text ?? ''))
      ? anchorAfter(tokens, to, 'near', false)
      : null
  const part = sides.find((one) => ACROSS.includes(one))
  if (garden?.place.near === 'terrace')
    return { ...garden, place: { near: 'terrace', on: true, atCorner: true, ...(part && { part }) } }
  if (garden && sides.length === 0 && isPlaced(garden.place)) return garden // "in the corner of the house"
  return {
    place: { side, corner: part ?? 'left', isFar: true, ...(isFarthest && { isFarthest }) },
    to: garden?.to ?? to,
  }
}

const FARTHEST = /^(?:eloigne|recule|loin|farthest|furthest|remotest)$/
const TO_CORNER =
  /^(?:a|in|into|at|near|by|to|towards?|dans|vers|pres|de|du|au|the|th[ai][st]|cet?|an?|1|l|le|coin|angle|farthest|furthest|remotest)$/
const IN = /^(?:a|in|into|at|near|by|to|towards?|dans|vers|pres|au)$/

/** "Back left", "au fond à droite": up to two of them. */
function sidesAt(tokens: readonly Token[], from: number) {
  const sides: Side[] = []
  let to = from
  let isOfHouse = false // "the back of the house on the right"
  for (let i = from; i < tokens.length && sides.length < 2; i++) {
    const side = SIDE_OF_LINE.get(tokens[i]!.text) ?? SIDE_OF_CORNER.get(tokens[i]!.text)
    if (side) {
      sides.push(side)
      if (tokens[i + 1]?.text === 'hand') i++ // "the back right-hand corner"
      to = i + 1
    } else if (sides.length === 1 && OF_HOUSE.test(tokens[i]!.text)) isOfHouse = true
    else if (!BETWEEN_SIDES.test(tokens[i]!.text)) break
  }
  return { sides, to, isOfHouse }
}

/** "Dans le coin derrière à droite". */
const SIDE_OF_CORNER = new Map<string, Side>([
  ['derriere', 'back'],
  ['devant', 'front'],
])

const BETWEEN_SIDES = /^(?:of|de|a|au|l|la|on|at|to|the)$/
