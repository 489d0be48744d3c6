/*
 * Carries a request that gives only a colour or material over to the last thing painted or
 * floored. The previous request's final wish supplies the noun and what else was said of it, and
 * the new wishes supply the surface words. Both are merged into one wish that replaces nothing, or
 * null comes back when the request is about something else.
 */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { ROOMS } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { HOUSES } from '../../words/houses'
import { COLOURS, PLAIN_COLOURS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { SURFACE_WORDS } from '../changes/existing'
import { FLOOR_WORDS } from '../house/floors'
import { PARTS } from '../house/paintedParts'
import { secondThoughtIn } from './goingOn'
import type { Continued, Next } from './next'
import { namesOther } from './otherNumber'

const COLOUR_WORDS = new Lexicon<string>(COLOURS, PLAIN_COLOURS)

export function paintOtherwise({ tokens, wishes, last, scene }: Next): Continued | null {
  const painted = last.at(-1)
  const colours = wishes.filter(
    (wish) => !wish.refused && !namesOther(wish.tokens) && SURFACE_WORDS.find(wish.tokens),
  )
  // An empty selection passes too, since every() holds for no objects.
  const isOfHouse = !scene.target && scene.selection.every(({ isHouse }) => isHouse)
  const isMeant = isOfHouse && colours.length > 0 && wishes.every(({ noun }) => noun === null)
  if (!isMeant || !painted || !isPainting(painted)) return null
  const thought = secondThoughtIn(tokens)
  const steering = thought ? tokens.slice(thought.from, thought.to) : []
  // Comes after the checks, so a null return has marked nothing here.
  mark(steering)
  const said = colours.flatMap((wish) => wish.tokens).filter((token) => !steering.includes(token))
  // With a facade the floor stays null, which keeps the verb at 'paint'.
  const floor = painted.noun === 'facade' ? null : FLOOR_WORDS.find(painted.tokens) // both may be of wood
  // A room keeps its whole former wording except the old colours, which would otherwise compete
  // with the new one.
  const ofRoom = painted.mentions.some((noun) => ROOMS.has(noun))
    ? withoutColours(painted.tokens)
    : painted.word
  if (floor && !FLOOR_WORDS.find(said)) said.unshift(...withoutColours(painted.tokens)) // the same tiles, "white ones"
  return {
    wishes: [{ ...painted, verb: floor ? 'make' : 'paint', tokens: [...said, ...ofRoom] }],
    replaced: [],
  }
}

/**
 * The end of a match is exclusive: one from 2 to 4 drops tokens 2 and 3.
 */
const withoutColours = (tokens: readonly Token[]) => {
  const colours = COLOUR_WORDS.findAll(tokens)
  return tokens.filter((_, i) => !colours.some(({ from, to }) => from <= i && i < to))
}

/**
 * Without the verb 'paint', a part of the house with an indefinite article does not count.
 */
const isPainting = ({ noun, verb, article, tokens }: Wish) =>
  verb === 'paint' ||
  (noun === 'storeys' && FLOOR_WORDS.find(tokens) !== null) ||
  (noun !== null &&
    PARTS[noun] !== undefined &&
    (article === 'definite' || (article === null && !isIn(HOUSES, noun))) &&
    SURFACE_WORDS.find(tokens) !== null)
