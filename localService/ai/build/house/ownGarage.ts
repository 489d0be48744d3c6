/** The garage inside a house that stands: it is a room, and neither moves nor grows without the house. */
import type { Language } from '../../../../shared/language'
import { markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns, isPlural } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { readRequest } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'
import { COLOURS, FACADES, PLAIN_COLOURS } from '../../words/materials'
import { isResizing } from '../../words/verbs'
import { isDisturbed } from '../changes/takenAway'
import type { Draft } from '../draft'
import { namesNothing, takesOff, wishAsSaid } from '../find'
import { carsIn } from '../newHouse/brief/cars'

const OWNING =
  /^(?:have|ve|got|own|a|ai|ont|avons|for|pour|y|dedans|inside|fits?|rentrer?|tiennent|loger|garer)$/
const FINISHES = new Lexicon<string>(FACADES, COLOURS, PLAIN_COLOURS)

const hasOwnGarage = (home: SceneObject, { objects }: Scene) =>
  home.rooms.some(({ usage }) => usage === 'garage') && !objects.some(({ noun }) => noun === 'garage')

/** "Swap the garage for a carport", "a garage instead of the carport": one goes with the house, and it comes with the other. */
export function withOtherShelter(wishes: readonly Wish[]): readonly Wish[] {
  const both = wishes.filter(({ noun }) => noun === 'garage' || noun === 'carport')
  const isOld = ({ refused, joint, verb, article }: Wish) =>
    refused || joint === 'insteadOf' || verb === 'replace' || article === 'definite'
  const old = both.find(isOld)
  if (!old || both.length !== 2 || both[0]!.noun === both[1]!.noun || /and|plus/.test(both[1]!.joint))
    return wishes
  const gone: Wish = { ...old, verb: null, refused: true, joint: 'mark', doing: [] }
  return wishes.map((wish) =>
    wish === old ? gone : both.includes(wish) ? { ...wish, verb: 'make', joint: 'mark' } : wish,
  )
}

/** "The garage is on the wrong side, swap it over" is one wish, and never about the house. */
export function withGarageMeant(wishes: readonly Wish[], home: SceneObject, scene: Scene): readonly Wish[] {
  if (!hasOwnGarage(home, scene)) return wishes
  const read: Wish[] = []
  for (const wish of wishes) {
    const before = read.at(-1)
    const isIt = namesNothing(wish) && wish.tokens.some(({ text }) => PRONOUNS.has(text))
    const isOfGarage =
      isIt && !wish.refused && (takesOff(wish) || isResizing(wish.verb) || wish.verb === 'move')
    if (
      before?.noun === 'garage' &&
      !isDisturbed(before) &&
      isOfGarage &&
      (before.verb === null || before.verb === wish.verb)
    )
      read.splice(-1, 1, {
        ...before,
        verb: wish.verb,
        tokens: [...before.tokens, ...wish.tokens],
        article: 'definite',
      })
    else read.push(wish)
  }
  return read
}

/** "And a wooden door", after a request about the garage alone. */
export function withDoorOfGarage(wishes: Wish[], history: readonly string[], language: Language): Wish[] {
  const before = findNouns(readRequest(history.at(-1) ?? '', language))
  const [wish, ...others] = wishes
  if (wishes.some(({ noun }) => noun === 'garage') && !wishes.some(({ noun }) => noun === 'fence'))
    return wishes.map((one, i) => (isGateOf(wishes[i - 1], one) ? { ...one, noun: 'garageDoor' } : one))
  const isDoor = wish?.noun === 'door' && others.length === 0 && !isPlural(wish.word)
  const isOfGarage = before.length === 1 && before[0]!.id === 'garage'
  return isDoor && isOfGarage ? [{ ...wish, noun: 'garageDoor' }] : wishes
}

/** "A garage with one gate", and not "a garage, hedge all round, a gate". */
const isGateOf = (garage: Wish | undefined, { noun, joint, word: [gate] }: Wish) =>
  noun === 'gate' &&
  garage?.noun === 'garage' &&
  (joint === 'with' || joint === 'partOf') &&
  !/[.,;\n]|\b(?:and|et)\b/.test(gate!.source.slice(garage.word[0]?.end, gate!.start))

/** "Flat roof on the garage": the house keeps its own. */
export function refuseGarageRoof(draft: Draft, wish: Wish): boolean {
  const isOfGarage = wish.place.near === 'garage' || wish.mentions.includes('garage')
  if (wish.noun !== 'roof' || wish.refused || !isOfGarage) return false
  draft.note('rebuild', { what: wishAsSaid(wish, draft.language) })
  markAll(wish)
  return true
}

/** Says how it is done by hand; false for what is said of another garage, or can be done. */
export function refuseOwnGarage(
  draft: Draft,
  home: SceneObject,
  wish: Wish,
  all: readonly Wish[],
  scene: Scene,
): boolean {
  const { noun, verb, tokens, place, refused } = wish
  if (refused || !hasOwnGarage(home, scene)) return false
  const isOwned =
    noun === 'car' &&
    !isPlaced(place) &&
    !(verb === 'make' && wish.article === 'indefinite') &&
    [...wish.doing, ...tokens].some(({ text }) => OWNING.test(text))
  if (isOwned && all.some((other) => other.noun === 'garage' || other.noun === 'garageDoor')) {
    markAll(wish) // "we've got two cars" tells why
    return true
  }
  if (noun !== 'garage' || wish.article === 'indefinite') return false
  if (verb === null && wish.article === null && FINISHES.find(tokens)) {
    draft.note('paintHouse') // "garage en bardage bois" is the one that is there
    markAll(wish)
    return true
  }
  const isElsewhere = place.side === 'left' || place.side === 'right' || place.isOpposite === true
  const isOther =
    isResizing(verb) ||
    verb === 'replace' ||
    verb === 'move' ||
    isElsewhere ||
    carsIn(wish) === 2 ||
    tokens.some(({ unit, by }) => unit !== undefined || by !== undefined)
  if (!isOther) return false
  draft.note('rebuild', { what: wishAsSaid(wish, draft.language) })
  markAll(wish)
  return true
}
