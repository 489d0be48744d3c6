/** Where on its plot a new house is to stand: "at the back", "6 m from the road", "in the left corner". */
import type { PlaceSide } from '../../../../shared/askedPlace'
import { mark } from '../../language/details'
import type { Place } from '../../language/places'
import { textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'

/** From each side the metres that were said; without a side it is the middle. The application finds the ground for it. */
export type Standing = Partial<Record<PlaceSide, number | true>>

/** What looks somewhere stands anywhere. */
const LOOKING = /^(?:fac|overlook|look|opposite|donn|avec vue|tourn|orient)/

export function standingIn(wishes: readonly Wish[]): Standing | undefined {
  const ofHouse = wishes.filter(({ noun }) => isIn(HOUSES, noun))
  const isBefore = ({ noun, tokens }: Wish, i: number) =>
    noun === null && tokens.length < 2 && isIn(HOUSES, wishes[i + 1]?.noun ?? null) // "In the corner, a small house"
  const others = wishes.filter((wish, i) => isPlaceAlone(wish) || isBefore(wish, i))
  const said = [...ofHouse, ...others].flatMap(({ refused, place, where }) => {
    const tokens = where.flatMap((phrase) => phrase.tokens)
    const standing = refused || LOOKING.test(textOf(tokens)) ? null : standingAt(place)
    if (standing) mark(tokens)
    return standing ?? []
  })
  return said.length > 0 ? Object.assign({}, ...said.reverse()) : undefined // the first holds
}

/** "…, 8 m from the road", "4 bedrooms, 8 m from the road". */
const isPlaceAlone = ({ noun, verb, place }: Wish) =>
  (noun === null || noun === 'bedroom' || noun === 'storeys') &&
  (verb === null || verb === 'make') &&
  place.distance !== undefined

function standingAt({ side, corner, part, distance = 0, isMiddle, thing, on }: Place): Standing | null {
  const sides = [side ?? (on && part), corner].filter((one) => one !== undefined && one !== 'around')
  if (sides.length === 0 || thing) return isMiddle ? {} : null
  return Object.fromEntries(sides.map((one) => [one, distance || true]))
}
