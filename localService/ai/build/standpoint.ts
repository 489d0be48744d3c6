/** "When you are in the pool and look at the house": the same as the house, from the pool. */
import { Lexicon } from '../language/lexicon'
import { articleBefore, findNouns } from '../language/nouns'
import { SIDE_OF_LINE } from '../language/places'
import { inserted, type Token, textOf } from '../language/tokens'
import type { Point } from '../scene/fields'
import { middle, reachTowards, stepFrom } from '../scene/plan'
import { frontOf, type Outlook, type Site } from '../scene/site'
import { LOOKING, STANDING } from '../words/views'
import { PLOT_SIDES } from './edges/stretch'
import { sidesOf } from './sides'

const LOOK_WORDS = new Lexicon(LOOKING)
const STANDING_WORDS = new Lexicon(STANDING)
const PLACED = /^(?:in|on|at|by|beside|near|dans|sur|a|au|aux|devant|derriere|pres|contre)$/
const FARTHEST_NOUN = 4 // words from there

/** As they are where nobody stands anywhere. */
export function fromStandpoint(tokens: readonly Token[]): readonly Token[] {
  const stood = STANDING_WORDS.find(tokens)
  const place = stood && findNouns(tokens).find(({ from }) => from >= stood.to)
  const looks = LOOK_WORDS.findAll(tokens)
  const isPlace =
    place &&
    PLACED.test(tokens[stood.to]?.text ?? '') &&
    place.from - stood.to <= FARTHEST_NOUN &&
    articleBefore(tokens, place.from) !== 'indefinite'
  if (!isPlace || looks.length === 0) return tokens
  const look = looks.find(({ from }) => from >= place.to)
  const [first] = tokens as [Token]
  return [
    inserted('show', first),
    ...(look ? tokens.slice(look.to) : []),
    inserted('from', first),
    ...tokens.slice(stood.to + 1, look ? look.from : undefined), // "at the window of our bedroom"
  ]
}

const DOOR =
  /\b(?:(?<!garage |next )doors?(?:step)?|(?<!de )porte(?! de garage| du garage)|seuil|perron|french windows?|baie)\b/
const CORNER = /\b(?:corner|coin|angle)\b/
const INWARDS = 0.15 // of the way from a corner of the plot to the house, out of its hedge

/** "From the back door", "in the back right corner". Null for any other place. */
export function placeToStand(said: readonly Token[], site: Site): Point | null {
  const { home, parcel } = site
  const ways = sidesOf(frontOf(site))
  const sides = PLOT_SIDES.filter((side) => said.some(({ text }) => SIDE_OF_LINE.get(text) === side))
  if (home && CORNER.test(textOf(said)) && sides.length > 0 && parcel.length > 0) {
    const reach = (point: Point) => sides.reduce((sum, side) => sum + reachTowards(ways[side], point), 0)
    const [x, y] = parcel.reduce((best, point) => (reach(point) > reach(best) ? point : best))
    const [homeX, homeY] = middle(home.rect)
    return [x + INWARDS * (homeX - x), y + INWARDS * (homeY - y)]
  }
  const side = sides.find((one) => one !== 'front')
  const isThere = ({ outward, isWindow }: Outlook) =>
    !isWindow && side && reachTowards(ways[side], outward) > 0
  const door = DOOR.test(textOf(said)) && (side ? home?.outlooks.find(isThere) : home?.entrance)
  return door ? stepFrom(door.point, door.outward, BEFORE_DOOR) : null
}
const BEFORE_DOOR = 0.3
