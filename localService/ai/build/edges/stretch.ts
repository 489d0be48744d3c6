/** Which sides of the plot are meant: one way to read them for all that runs along its edge. */
import { type Place, SIDE_OF_LINE, takePlace } from '../../language/places'
import type { Token } from '../../language/tokens'
import type { StraightSide } from '../sides'

export const PLOT_SIDES: readonly StraightSide[] = ['front', 'back', 'left', 'right']
export const sidesBut = (left: readonly string[]) => PLOT_SIDES.filter((side) => !left.includes(side))

export const isAllRound = ({ sides }: { sides: readonly StraightSide[] }) =>
  sides.length === 0 || sides.length === PLOT_SIDES.length

export interface Stretch {
  sides: StraightSide[] // none where none was said
  isOthers: boolean // those that were not spoken of
  isElsewhere: boolean // told by something that stands inside the plot
  landmarks: Token[] // that say so
  besideLine: 'hedge' | 'fence' | null // "outside the hedge", "both sides of the hedge"
  said: Token[]
  rest: Token[]
}

export function stretchIn(tokens: readonly Token[]): Stretch {
  const { where, rest } = takePlace(tokens)
  const phrases = where.map(({ place, tokens }) => ({
    sides: isLine(place.thing) ? sidesNamed(tokens) : sidesOfPlace(place), // "a gate in the back hedge"
    tokens,
  }))
  const bare = rest.flatMap((token, i) => {
    const sides = bareSides(rest, i)
    return sides ? [{ sides, tokens: [token] }] : []
  })
  const all = [...phrases, ...bare].filter(({ sides }) => Array.isArray(sides))
  const partial = all.filter(({ sides }) => sides!.length < PLOT_SIDES.length)
  const named = partial.length > 0 ? partial : all // "along the fence, on the left"
  const neighbours =
    named.length === 0 || rest.some(isTheirs) ? rest.filter((token, i) => isTheirs(token, i, rest)) : []
  const others = [...phrases, ...bare].filter(({ sides }) => sides === 'others')
  const said = [...named, ...others].flatMap(({ tokens }) => tokens).concat(neighbours)
  return {
    sides: PLOT_SIDES.filter(
      (side) =>
        named.some(({ sides }) => sides!.includes(side)) || (neighbours.length > 0 && side !== 'front'),
    ),
    isOthers: others.length > 0,
    isElsewhere: phrases.some(({ sides }) => sides === 'elsewhere'),
    landmarks: phrases.flatMap(({ sides, tokens }) => (sides === 'elsewhere' ? tokens : [])),
    besideLine: where.map(({ place }) => place.thing).find(isLine) ?? null,
    said,
    rest: rest.filter((token) => token.text !== '' && !said.includes(token)),
  }
}

/** "Côté voisins", "on the neighbours' sides"; who only sees them names no side. */
const isTheirs = ({ text }: Token, i: number, all: readonly Token[]) =>
  /^(?:voisins|neighbou?rs)$/.test(text) &&
  (/^(?:cotes?|towards?|facing)$/.test(all[i - 1]?.text ?? '') ||
    /^(?:towards?|facing)$/.test(all[i - 2]?.text ?? '') ||
    /^sides?$/.test(all[i + 1]?.text ?? ''))

const sidesNamed = (tokens: readonly Token[]): Meant => {
  const sides = tokens.flatMap((_, i) => {
    const side = bareSides(tokens, i)
    return Array.isArray(side) ? side : []
  })
  return sides.length > 0 ? sides : null
}

const isLine = (noun: Place['thing']): noun is 'hedge' | 'fence' => noun === 'hedge' || noun === 'fence'

type Meant = StraightSide[] | 'others' | 'elsewhere' | null

function sidesOfPlace(place: Place): Meant {
  const { side, corner, near, thing, between, room, along, except, flanking, isRest } = place
  if (except) return sidesBut(except)
  if (isRest) return 'others'
  if (side === 'front' && near === 'path') return ['front']
  if (between?.every(({ near, thing }) => !thing && near !== 'pool' && near !== 'terrace')) return ['front'] // "between the street and the path"
  if ((thing ?? between ?? room) !== undefined || (near && near !== 'house')) return 'elsewhere'
  if (flanking) return ['left', 'right']
  if (side === 'around' || (along && !side)) return [...PLOT_SIDES]
  return side ? PLOT_SIDES.filter((one) => one === side || one === corner) : null
}

/** "The back hedge", "gauche : grillage", "sides: fence". */
function bareSides(tokens: readonly Token[], at: number): Meant {
  const { text } = tokens[at]!
  const next = tokens[at + 1]?.text ?? ''
  if (OTHERS.test(text)) return 'others'
  if (/^(?:sides|cotes|laterales)$/.test(text)) return ['left', 'right']
  if (/^(?:street|road|rue)$/.test(text)) return ['front']
  if (text === 'bottom') return ['back']
  const side = SIDE_OF_LINE.get(text)
  const isOtherWord =
    (text === 'avant' && /^(?:l[ea]?|les|de|que?|d)$/.test(next)) || // "avant l'hiver"
    (text === 'back' &&
      !/^(?:hedge|fence|wall|boundary|side|one)$/.test(next) &&
      tokens.slice(0, at).some((before) => RETURNING.test(before.text))) ||
    (text === 'right' && /^(?:away|now|next|by|up)$/.test(next))
  return side && side !== 'around' && !isOtherWord ? [side] : null
}

const OTHERS = /^(?:rest|reste|others|autres|ailleurs|elsewhere)$/
const RETURNING = /^(?:put|cut|bring|trim|want|give|get|grow|set)$/
