/** "Put it in the shade", "a bench in the shade": under a tree, where one stands. */
import { mark, markAll } from '../../language/details'
import { isPlaced, type Place } from '../../language/places'
import { textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isIn } from '../../words/nouns'
import { isCalled } from '../find'
import { isOutdoors } from './outdoors'

/** "The terrace gets baking hot, some shade please": a parasol over the table that is spoken of, else a pergola. */
export function withShadeGiven(wishes: readonly Wish[], { site, objects }: Scene): Wish[] {
  const asking = wishes.find(({ noun, tokens }) => noun === null && WANTED.test(textOf(tokens)))
  // A new outdoor thing asked for in the same request, other than a table, leaves all the wishes
  // as they came.
  const isGiven = wishes.some(
    ({ noun, article }) => article !== 'definite' && noun !== 'table' && isOutdoors(noun),
  )
  // A table named as a place counts only where the wish has no noun of its own; words of a meal
  // count too.
  const isForTable = wishes.some(
    ({ noun, place, tokens }) => (noun ?? place.thing) === 'table' || TABLE.test(textOf(tokens)),
  )
  const table = isForTable && objects.some(({ noun }) => noun === 'table')
  if (!asking || asking.refused || isGiven || !(table || site.terraces.length > 0)) return [...wishes]
  // "The terrace" without a verb only sets the scene: such wishes are marked as understood and
  // dropped from the result.
  const told = wishes.filter(
    (wish) => wish.verb === null && wish.article === 'definite' && isOutdoors(wish.noun),
  )
  for (const wish of [asking, ...told]) markAll(wish)
  const place: Place = table ? { thing: 'table', isOver: true } : { near: 'terrace', on: true }
  const cover = table ? 'parasol' : 'pergola'
  // Takes the place of the asking wish in the list, so the order of the others holds.
  const given: Wish = { ...asking, noun: cover, place, tokens: [], where: [], count: 1 }
  return wishes.filter((wish) => !told.includes(wish)).map((wish) => (wish === asking ? given : wish))
}
/**
 * The lookahead turns down complaints and remarks: "some shade" matches, "too much shade" and "the
 * tree gives shade" don't.
 */
const WANTED =
  /^(?!.*\b(?:trop|too|less|moins|fait|gives?|casts?)\b).*(?:\b(?:some|more|need|want|get|add|for|to|of|plus d|de l|d|un peu d) (?:ombre|shade)\b|^(?:shade|ombrager)\b)/
const TABLE = /\b(?:table|eat|manger|lunch|dinner|repas)\b/

export function intoShade(wish: Wish, { objects }: Scene): Wish {
  const shade = [wish, ...wish.parts]
    .flatMap(({ tokens }) => tokens)
    .filter(({ text }) => /^(?:shade|shady|ombre)$/.test(text))
  // "Put the bench in the shade" moves what stands there, whatever it is; a new thing has to be
  // one of SEATS.
  const isMoved = wish.article === 'definite' && wish.verb !== null
  const isMeant = shade.length > 0 && (isMoved || isIn(SEATS, wish.noun)) && !isPlaced(wish.place)
  // Comes before the marking, so that without such a tree the words of shade stay unmarked.
  if (!isMeant || !objects.some((object) => isCalled(object, 'feuillu'))) return wish
  mark(shade)
  return { ...wish, place: { thing: 'feuillu', which: 'largest', isUnder: true } }
}

const SEATS = { bench: 1, table: 1, chair: 1, lounger: 1 }
