/** Garages that stand beside a house. */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { say } from '../../texts'
import type { Edit } from '../changes/edits'
import { placeName } from '../describe'
import type { Draft } from '../draft'
import type { Objects } from '../find'
import { carsIn } from '../newHouse/brief/cars'
import { sideOf } from '../sides'

/** A house that stands gets none inside it, but one of its own. */
export function addGarage(draft: Draft, wish: Wish) {
  const { language } = draft
  const isDouble = carsIn(wish) === 2
  mark([...wish.word, ...wish.tokens.filter(({ text }) => /^(?:separee?|independant)$/.test(text))])
  const { side } = wish.place
  const isBeside = side === 'left' || side === 'right'
  if (isBeside || wish.place.near === 'house') mark(wish.where.flatMap(({ tokens }) => tokens))
  const name = say(isDouble ? 'doubleGarage' : 'singleGarage', language)
  draft.ask(
    [{ type: 'garage', cars: isDouble ? 2 : 1, ...(isBeside && { side }) }],
    isBeside ? `${name} (${placeName(side, language)})` : name,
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
  const isSingle = isFresh && garage.rooms.every(({ area }) => area < SMALLEST_DOUBLE)
  if (verb !== 'larger' || !isSingle) return null
  const side = garage.plan && sideOf(garage.plan, site)
  const isBeside = side === 'left' || side === 'right'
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
