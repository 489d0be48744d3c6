/** Which façades a wish means: "la façade nord en blanc et le reste en gris". */
import { mark, markAll, pick } from '../../language/details'
import { Lexicon, type Words } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Site } from '../../scene/site'
import { FACADE_SIDES } from '../../words/houses'
import { COLOURS, FACADES, PLAIN_COLOURS } from '../../words/materials'
import { COMPASS } from '../../words/places'
import { sidesOf, stepTowards } from '../sides'

export interface Facing {
  tokens: readonly Token[] // what was said of these façades
  towards?: readonly [x: number, y: number] // where they look; all of them without it
  side?: Words
  isRest?: true // of the house, whatever storey was named
}

const SIDE_WORDS = new Lexicon(FACADE_SIDES)
const DIRECTIONS = { ...COMPASS, east: { fr: 'est', en: 'east' } }
const DIRECTION_WORDS = new Lexicon(DIRECTIONS)
const MATERIAL_WORDS = new Lexicon<string>(FACADES, COLOURS, PLAIN_COLOURS)
export const REST = /^(?:reste|rest|autres|others?|else|elsewhere|everywhere|ailleurs|partout)$/

/** Those that come last cover the others. Null when it is not clear which ones are meant. */
export function facadesMeant(wish: Wish, site: Site): Facing[] | null {
  const { home } = site
  const { tokens, place } = wish
  const at = startOfRest(tokens)
  const said = at < 0 ? tokens : tokens.slice(0, at)
  const rest = at < 0 ? [] : [{ tokens: tokens.slice(at), isRest: true as const }]
  mark(tokens.filter(({ text }) => REST.test(text)))
  if (place.near ?? place.along ?? place.thing) return null
  const isBare = at > 0 && wish.noun === 'facade' && !MATERIAL_WORDS.find(said)
  if (isBare) return null // "brick in front and on the east wall, white elsewhere"
  if (at === 0 || place.side === 'around') return rest.length > 0 ? rest : [{ tokens }]
  const isVerb = (_: Token, i: number) => said[i]!.text === 'est' && !isWay(wish, said[i - 1])
  const directed = said.filter((token, i) => !isVerb(token, i)) // "la façade est sale"
  const ways = DIRECTION_WORDS.findAll(directed)
  if (ways.length > 0) {
    const parts = ways.map(({ from }, i) => directed.slice(i && from, ways[i + 1]?.from))
    const isEachOwn = parts.every((part) => MATERIAL_WORDS.find(part))
    for (const { from, to } of ways) mark(directed.slice(from, to))
    const facing = ({ id }: (typeof ways)[number], i: number) => ({
      tokens: isEachOwn ? parts[i]! : said,
      towards: stepTowards(id, site),
      side: DIRECTIONS[id],
    })
    return [...rest, ...ways.map(facing)]
  }
  const side = place.side ?? pick({ tokens: said }, SIDE_WORDS)
  if (!side) return [...rest, { tokens: said }]
  if (!home) return null
  mark(wish.where.flatMap((phrase) => phrase.tokens))
  return [...rest, { tokens: said, towards: sidesOf(home.front)[side], side: FACADE_SIDES[side] }]
}

/** "Timber, except in front". Null where no side is left out. */
export function otherSides({ tokens }: Wish, all: readonly Wish[], { home }: Site): Facing[] | null {
  const spared = all.filter(({ refused, noun }) => refused && noun === null)
  const sides = spared.flatMap((wish) => wish.place.side ?? SIDE_WORDS.find(wish.tokens)?.id ?? [])
  if (!home || sides.length === 0) return null
  for (const wish of spared) markAll(wish)
  const others = (['front', 'back', 'left', 'right'] as const).filter((side) => !sides.includes(side))
  return others.map((side) => ({ tokens, towards: sidesOf(home.front)[side], side: FACADE_SIDES[side] }))
}

/** "Sur la façade est", "à l'est". */
const isWay = ({ noun, verb, word }: Wish, before: Token | undefined) =>
  before !== undefined &&
  (before.text === 'l' || (noun === 'facade' && verb !== null && word.includes(before)))

/** "Le reste en blanc", "white everywhere else". */
function startOfRest(tokens: readonly Token[]): number {
  const at = tokens.findIndex(({ text }) => REST.test(text))
  const materials = MATERIAL_WORDS.findAll(tokens)
  const isBefore = at > 0 && materials.length > 0 && !materials.some(({ from }) => from > at)
  return isBefore && (materials.length > 1 || materials[0]!.to === at) ? materials.at(-1)!.from : at
}
