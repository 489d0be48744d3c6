/** Where a thing stands that is placed by another: "around it", "at the end", "the other sides". */

import { PLANTS } from '../../words/garden'
import { HOUSES } from '../../words/houses'
import { isIn, type Noun } from '../../words/nouns'
import { mark } from '../details'
import { isPlaced, type Place, type PlacePhrase } from '../places'
import { saysNothing } from '../vocabulary'
import { SURROUNDED } from './fences'
import { isLine, type Wish } from './wish'

/** "A pool and palm trees around it", "a shed and a path to it". */
export function besideIt(place: Place, previous: Pick<Wish, 'noun' | 'place'> | undefined): Place {
  const noun = previous?.noun === 'patio' ? 'terrace' : (previous?.noun ?? null)
  const { isIt, isAmidst, side, ...rest } = place
  if (isAmidst && noun)
    return { thing: noun, which: 'newest', isAmidst, between: [{ thing: noun }, { thing: noun }] }
  const isAside = (side === 'left' || side === 'right') && !isIn(PLANTS, noun) // "a pool behind the house, a pergola to the left of it"
  if (isIt && side && previous?.place.ofHouse && !isAside) return { ...rest, side, ofHouse: true } // "in front of the house and behind it"
  const reached =
    noun === 'animals' && side === undefined ? (previous?.place.near ?? previous?.place.to) : undefined
  if (isIt && rest.isRound && reached === 'pool') return { ...rest, near: reached } // "the dog gets to the pool, a fence round it"
  const isAround =
    side === 'around' &&
    !place.ofHouse &&
    !place.along &&
    (isIn(SURROUNDED, noun) || isIn(UNKNOWN_GROUNDS, noun))
  if (isIt && rest.flanking && previous?.place.near && noun !== 'path')
    return { ...rest, near: previous.place.near } // "4 loungers by the pool, two on each side"
  if (isIt && (noun === 'entranceDoor' || noun === 'door')) return { ...rest, near: 'entrance' } // "a red front door and two bay trees by it"
  if (isIt && isIn(HOUSES, noun)) return { ...rest, near: 'house', ...(side && { side }) }
  const line = isLine({ noun }) ? previous?.place.side : undefined
  if (isIt && line && !rest.flanking) return { along: 'boundary', side: line } // "our hedge on the right is bare, ferns in front of it"
  if (noun && (isIt || isAround))
    return {
      ...rest,
      thing: noun,
      which: 'newest',
      ...(side && !isAround && (noun === 'hedge' || noun === 'fence' ? { beyond: side } : { side })),
      ...(isAround && { isRound: true }),
    }
  return isIt ? { ...rest, ...(side && { side }) } : place
}

/** Nobody here can draw them, yet a fence around one is none around the plot. */
const UNKNOWN_GROUNDS = { play: 1, greenhouse: 1, pond: 1, animals: 1, equipment: 1, outdoorKitchen: 1 }

/** "A terrace with a table and 4 chairs on it", "a pergola", then "a table and chairs underneath". */
export function standingPlace(
  wishes: readonly Wish[],
  selected: Noun | null,
): Pick<Wish, 'noun' | 'place'> | undefined {
  const said = wishes.findLast(({ noun }) => isIn(HOLDING, noun))
  return said ?? (isIn(HOLDING, selected) ? { noun: selected, place: {} } : undefined)
}

const HOLDING = { terrace: 1, patio: 1, pergola: 1, carport: 1 }

/** "A drive with a carport at the end". */
export function atEnd(where: PlacePhrase[], previous: Wish | undefined): Place | null {
  const end = where.find(({ tokens }) => /^(?:bout|end)$/.test(tokens.at(-1)!.text))
  if (!end || previous?.noun !== 'path') return null
  end.place = { isIt: true }
  return end.place
}

/** What "the other sides" and "next to the first one" mean is known once the wishes are. */
export function settled({ noun, place }: Wish, wishes: readonly Wish[], at: number): Place {
  const { isRest, isAlike, ...rest } = place
  if (isAlike && noun) return { ...rest, thing: noun }
  if (!isRest) return place
  const sides = wishes
    .slice(0, at)
    .flatMap((line) => (isLine(line) && line.place.side ? [line.place.side] : []))
  return sides.length > 0 ? { ...rest, except: sides } : place
}

/** "Fill the corner behind the shed with shrubs" too. */
const LINING =
  /^(?:line|edge|flank|frame|border|borde[rz]?|plant|fill|strip|gap|bande|espace|rempli(?:s|r|ssez)|garni(?:s|r|ssez)|the|le|la|l|coin|corner|space|espace)$/

/** "A little corner by the front door: a table and 2 chairs", "nothing behind the pool? Put some palm trees there". */
function isHeadingOf({ tokens, where }: Wish, next: Wish): boolean {
  const last = [...tokens, ...where.flatMap((phrase) => phrase.tokens)]
    .toSorted((a, b) => a.end - b.end)
    .at(-1)
  const [first] = next.tokens
  const isColon = last && first?.source.slice(last.end, first.start).includes(':')
  return isColon === true || next.tokens.some(({ text }) => text === 'there')
}

/** "In the backyard, a fence". */
export function withPlaceAhead([ahead, ...wishes]: readonly Wish[]): Wish[] {
  if (!ahead) return []
  const next = wishes[0]
  const isLined = next?.joint === 'with' && ahead.tokens.every(({ text }) => LINING.test(text)) // "line the path with lavender"
  const isHeading = next !== undefined && isPlaced(ahead.place) && isHeadingOf(ahead, next)
  const isMoved = next?.verb === 'move' || next?.article === 'definite'
  const isWanted = ahead.verb === 'make' && isMoved // "we want to eat by the pool, move the table"
  const isAhead =
    ahead.noun === null &&
    !ahead.refused &&
    (isWanted ||
      ((isHeading || ahead.tokens.length === 0) && ahead.verb === 'make') || // "I want to plant on the right: two apple trees"
      (ahead.verb === null && (isLined || isHeading || saysNothing(ahead.tokens))))
  const isItsPlace = // "in the bathroom, white tiles"
    isAhead &&
    next?.where.length === 0 &&
    (ahead.place.room ?? ((isPlaced(ahead.place) || (isWanted && ahead.place.inGarden)) && next.noun))
  if (!isItsPlace || (next.joint !== 'mark' && !isLined)) return [ahead, ...wishes]
  if (isLined || isHeading || isWanted) mark(ahead.tokens)
  return [{ ...next, place: ahead.place, where: ahead.where }, ...wishes.slice(1)]
}
