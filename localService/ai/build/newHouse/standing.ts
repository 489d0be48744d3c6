/** Where on its plot a new house is to stand: "at the back", "6 m from the road", "in the left corner". */
import type { PlaceSide } from '../../../../shared/askedPlace'
import { mark } from '../../language/details'
import type { Place } from '../../language/places'
import { textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'

/** The application finds the ground for it; without a side it is the middle. */
export interface Standing {
  side?: PlaceSide
  corner?: PlaceSide
  distance?: number
}

/** What looks somewhere stands anywhere. */
const LOOKING = /^(?:fac|overlook|look|opposite|donn|avec vue|tourn|orient)/

export function standingIn(wishes: readonly Wish[]): Standing | undefined {
  const ofHouse = wishes.filter(({ noun }) => isIn(HOUSES, noun))
  for (const wish of [...ofHouse, ...wishes.filter(isPlaceAlone)]) {
    const said = wish.where.flatMap(({ tokens }) => tokens)
    const standing = wish.refused || LOOKING.test(textOf(said)) ? null : standingAt(wish.place)
    if (!standing) continue
    mark(said)
    return standing
  }
  return undefined
}

/** "…, 8 m from the road". */
const isPlaceAlone = ({ noun, verb, place }: Wish) =>
  noun === null && verb === null && place.distance !== undefined

function standingAt({ side, corner, part, distance, isMiddle, thing, on }: Place): Standing | null {
  const [first, second] = [side ?? (on && part), corner].map((one) => (one === 'around' ? undefined : one))
  if (!first || thing) return isMiddle ? {} : null
  return { side: first, ...(second && { corner: second }), ...(distance !== undefined && { distance }) }
}
