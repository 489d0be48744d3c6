/** Garages that stand beside a house. */
import type { Language } from '../../../../shared/language'
import { mark, pick, sidesWithin, sizeIn } from '../../language/details'
import type { Wish } from '../../language/wishes'
import { sides } from '../../names'
import type { Scene } from '../../scene/scene'
import { say } from '../../texts'
import type { Edit } from '../changes/edits'
import { placeName } from '../describe'
import type { Draft } from '../draft'
import type { Objects } from '../find'
import { carsIn } from '../newHouse/brief/cars'
import { ROOF_WORDS } from '../newHouse/brief/roof'
import { sayRoof } from '../newHouse/sayHouse'
import { sideOf } from '../sides'

/** In metres, as the application builds them. */
const SHORTEST_SIDE = 3
const LONGEST_SIDE = 15
/**
 * Compared with the first side of the stated size, so 5.5 by 6 gives two cars even where the wish
 * counts none, while 4 by 6 leaves one. Without a size the comparison is with 0.
 */
const WIDTH_FOR_TWO = 5

const ALONE = {
  single: { fr: 'garage', en: 'garage' },
  double: { fr: 'garage double', en: 'double garage' },
}

/** A house that stands gets none inside it, but one of its own. */
export function addGarage(draft: Draft, scene: Scene, wish: Wish) {
  const { language } = draft
  // Exactly two cars make it double here; any other count, or none, falls to the single name.
  const isDouble = carsIn(wish) === 2
  mark([
    ...wish.word,
    ...wish.tokens.filter(({ text }) => /^(?:separee?|independant|detachee?|detached|separate)$/.test(text)),
  ])
  const { side } = wish.place
  const isBeside = side === 'left' || side === 'right'
  // Words for any other side stay unmarked here, since only left and right reach the action.
  if (isBeside || wish.place.near === 'house') mark(wish.where.flatMap(({ tokens }) => tokens))
  const name = scene.site.home
    ? say(isDouble ? 'doubleGarage' : 'singleGarage', language)
    : ALONE[isDouble ? 'double' : 'single'][language]
  const size = sidesWithin(sizeIn(wish), SHORTEST_SIDE, LONGEST_SIDE)
  const roof = scene.site.home ? undefined : pick(wish, ROOF_WORDS) // beside a house it has the roof of that
  // What was not told is falsy and drops out, so a plain garage is named without brackets.
  const details = [
    isBeside && placeName(side, language),
    size && sides(size, language),
    roof && sayRoof({ roof }, language),
  ].filter(Boolean)
  // Spreading a false or undefined value adds no key, so the action carries side, size and roof
  // only where they are known.
  draft.ask(
    [
      {
        ...{ type: 'garage', cars: isDouble || (size?.[0] ?? 0) >= WIDTH_FOR_TWO ? 2 : 1 },
        ...(isBeside && { side }),
        ...(size && { size }),
        ...(roof && { roof }),
      },
    ],
    details.length > 0 ? `${name} (${details.join(', ')})` : name,
  )
}

/** "Plus large" of the one that was just built: it gives way to one for two cars. */
export function widerGarage(
  objects: Objects,
  { verb }: Wish,
  { selection, site }: Scene,
  language: Language,
): Edit | null {
  const [garage, ...others] = selection
  const isFresh = garage?.noun === 'garage' && others.length === 0 && objects.refs[0] === garage.ref
  // A garage with no rooms listed passes too, as `every` holds for an empty list; one room of
  // exactly 30 does not.
  const isSingle = isFresh && garage.rooms.every(({ area }) => area < SMALLEST_DOUBLE)
  if (verb !== 'larger' || !isSingle) return null
  const side = garage.plan && sideOf(garage.plan, site)
  const isBeside = side === 'left' || side === 'right'
  // Only a left or right side is carried over from the old garage, not its size or roof.
  return {
    actions: [
      { type: 'delete', target: garage.ref },
      { type: 'garage', cars: 2, ...(isBeside && { side }) },
    ],
    said: say('doubleGarage', language),
  }
}

/** In square metres. */
const SMALLEST_DOUBLE = 30
