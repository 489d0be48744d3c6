/** One part of a request about the edge of the plot: what it names there, on which sides, and whether it is of that at all. */
import { Lexicon } from '../../language/lexicon'
import { type Article, articleBefore, findNouns } from '../../language/nouns'
import type { Segment } from '../../language/segments'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf, written } from '../../language/tokens'
import { PRONOUNS } from '../../language/wishes'
import { HEDGE_SPECIES, PLANTS } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Verb } from '../../words/verbs'
import { LOW } from '../outside/things/beds'
import type { StraightSide } from '../sides'
import { type Stretch, stretchIn } from './stretch'

export type Line = 'hedge' | 'fence'

/**
 * Not final when readClause returns it: readEdges still sets isNew for "fence instead of the
 * hedge", which shows only from the joint of the segment that follows.
 */
export interface Clause extends Stretch {
  segment: Segment
  verb: Verb | null
  doing: Token[]
  own: Token[]
  line: Line | null
  measure: Token | undefined
  ownMeasure: Token | undefined // "except in front, where I want it at 1 m"
  isWay: boolean
  article: Article | null
  isBeside: boolean // "a fence outside the hedge"
  isPlanted: boolean // "lavender", that may grow in a line
  isThatSide: boolean // "on his side"
  isNew: boolean // "a fence", "fence"
  isDisliked: boolean // which asks neither to remove nor to keep it
  isForeign: boolean
  beginsAnew: boolean
  has: (words: RegExp) => boolean
}

export const HEDGE_WORDS = new Lexicon(HEDGE_SPECIES)
export const GATE = /^(?:gates?|portails?|portillons?)$/
const WAY_THROUGH = /^(?:gap|opening|hole|breach|ouverture|passage|trou|trouee|breche)s?$/
const CLOSING = /^(?:close|fill|ferme|bouche|rebouche|comble)[rz]?$/
const CUTTING = /^(?:ouvr(?:e[sz]?|ir)|perce[rz]?)$/
const BESIDE = /^(?:outside|behind|beside|inside)$/
const ON_THE_EDGE: readonly (Noun | null)[] = ['hedge', 'fence', 'gate', 'land', 'garden', 'privacy', 'path']
const THROUGH_A_WAY: readonly (Noun | null)[] = [
  'car',
  'vehicle',
  'garage',
  'door',
  'entranceDoor',
  'garageDoor',
]
const THAT = /^(?:son|leur|ce|his|her|their|that)$/
/** What these ask for is none of the sides' business. */
const ELSEWISE = new Set<Verb>(['move', 'turn', 'copy', 'paint'])
/**
 * Tested on the source text up to the end of the clause, so the dislike may begin in an earlier
 * clause as long as no punctuation comes between. It is spelled with accents, unlike the patterns
 * on a token's text, such as "trouee".
 */
const DISLIKING =
  /(?:hate|dislike|(?:not|n['’]?t)(?: \w+)? (?:like|love|keen on|a fan of)|déteste\w*|horreur|(?:aim|support|plaî?)\w* (?:\p{L}+ )?(?:pas|plus)) [^.,;:!?]*$/iu
const SEEN =
  /^(?:(?:et|and|but|mais) )*(?:why|who|pourquoi|qui a)\b|\b(?:there (?:is|s)|il y a|y a) (?:an?|1)\b/
const UPWARDS = /^(?:mont|descend|down$)/

/**
 * The segment needs at least one token, since the source text is read through its first. The order
 * matters: a relative part is cut off, then the sides are taken out, then the verb, and nouns are
 * looked for in what remains.
 */
export function readClause(
  segment: Segment,
  spokenOf: Line | null,
  stands: (line: Line, on?: readonly StraightSide[]) => boolean,
): Clause {
  const { tokens } = segment
  // From index 1 on, so that a clause that opens with "where" is not swallowed whole. Sides in the
  // tail never reach stretchIn; a measure in it can still serve as ownMeasure or as the length of
  // a way.
  const relative = tokens.findIndex((token, i) => i > 0 && /^(?:where|où)$/i.test(written([token])))
  const tail = relative < 0 ? [] : tokens.slice(relative) // "where the drive comes in"
  const stretch = stretchIn(relative < 0 ? tokens : tokens.slice(0, relative))
  const { said, own: words, doing } = takeVerb(stretch.rest)
  const height = stretch.said.find((token) => token.unit === 'm' && !isDistance(tokens, token)) // "à 1,20 m côté rue"
  // With a height, "cut" means lower. Left as it is, the length would make isCut true for a named
  // line and open a gap in it.
  const verb = height && said === 'cut' ? 'smaller' : said
  // A bare decimal at the end becomes a copy in metres: 1.2 does, while 2 and 5.5 do not. The
  // original word is then no longer in own, so the filter in said below picks it up.
  const own = [...words, ...(height ? [height] : [])].map(inMetres)
  const nouns = findNouns(own)
  const wall = own.findIndex(({ text }) => /^(?:wall|mur)s?$/.test(text))
  // "A wall" is a fence, "the wall" is not, and "the garden wall" is one again, through the word
  // before it.
  const isWall =
    wall >= 0 &&
    (articleBefore(own, wall) !== 'definite' ||
      /^(?:boundary|garden|perimeter)$/.test(own[wall - 1]?.text ?? ''))
  const lineNoun = nouns.findLast(({ id }) => id === 'hedge' || id === 'fence')
  const isThrough = tokens.some(({ text }) => WAY_THROUGH.test(text) || GATE.test(text)) // "an opening in the front fence"
  const isOfLine = stretch.sides.length > 0 && own.every(({ text }) => /^(?:l[ae]s?|the)$/.test(text)) // "remove both sides of the hedge"
  // A named hedge or fence wins, then a wall; the line beside the sides and the one among the
  // place words count only where neither is named.
  const line =
    (lineNoun?.id as Line | undefined) ??
    (isWall ? 'fence' : isOfLine ? stretch.besideLine : isThrough ? lineIn(stretch) : null) // found by these two
  const species = HEDGE_WORDS.find(own)
  // "A thuja" or "3 thuja" is a plant by itself and not what the hedge is made of, so earlier talk
  // of a hedge is not enough to make it known here.
  const isOneTree =
    species && (own[species.from - 1]?.value !== undefined || /^an?$/.test(own[species.from - 1]?.text ?? ''))
  const isSpecies = (id: Noun) =>
    isIn(PLANTS, id) && (line === 'hedge' || (spokenOf === 'hedge' && species !== null && !isOneTree))
  const length = tokens.find(({ unit }) => unit === 'm')
  const isCut = length !== undefined && line !== null && (verb === 'remove' || verb === 'cut') // "3 m of the hedge"
  // A word of closing overrules the rest: "close the gap" opens nothing. The word "open" counts
  // only where a length is given too.
  const isWay =
    !tokens.some(({ text }) => CLOSING.test(text)) &&
    (isCut ||
      tokens.some(({ text }) => WAY_THROUGH.test(text) || CUTTING.test(text) || (text === 'open' && length)))
  // For a way the length may also stand in the tail or among the place words. ownMeasure stays
  // empty then, so one number is not used twice.
  const measure = own.find(({ unit }) => unit === 'm') ?? (isWay ? length : undefined)
  const ownMeasure = isWay ? undefined : tail.find(({ unit }) => unit === 'm')
  const isPlanted = segment.joint === 'by' && nouns.length === 1 && LOW.some((id) => id === nouns[0]!.id)
  const isKnown = (id: Noun) =>
    isPlanted ||
    (isWay && (THROUGH_A_WAY.includes(id) || isIn(OPENINGS, id))) ||
    ON_THE_EDGE.includes(id) ||
    isSpecies(id) ||
    (isWall && id === 'facade')
  // Without this, "a hedge" would read as indefinite and so as a new one, though the question is
  // about the one that stands.
  const isSeen = line !== null && SEEN.test(textOf(tokens)) && stands(line, stretch.sides) // "why is there a hedge at the back"
  const article = line && (isOfLine || isSeen ? 'definite' : articleBefore(own, lineNoun?.from ?? wall))
  const before = tokens[0]!.source.slice(0, tokens[0]!.start)
  return {
    ...stretch,
    said: [
      ...stretch.said,
      ...(isWay ? stretch.landmarks : []),
      ...tail,
      ...words.filter((word) => !own.includes(word)),
    ],
    segment,
    measure,
    ownMeasure,
    isWay,
    isPlanted,
    isThatSide:
      stretch.sides.length === 0 &&
      tokens.some(({ text }, i) => /^(?:cote|side)$/.test(text) && THAT.test(tokens[i - 1]?.text ?? '')),
    verb,
    own,
    doing,
    line,
    article,
    isNew:
      line !== null &&
      (article === 'indefinite' ||
        !stands(line) ||
        (article === null && !stands(line, stretch.sides)) || // "fence on the sides as well"
        (article === null && (verb === 'make' || segment.joint === 'with'))), // "a path, with low hedging on either side"
    isBeside:
      (stretch.besideLine !== null && line !== stretch.besideLine) ||
      (spokenOf !== null &&
        tokens.some(({ text }, i) => BESIDE.test(text) && PRONOUNS.has(tokens[i + 1]?.text ?? ''))),
    isDisliked: DISLIKING.test(tokens[0]!.source.slice(0, tokens.at(-1)!.end)),
    isForeign:
      own.some(({ by }) => by !== undefined) || // a pen of 4 × 3 m
      (verb !== null && ELSEWISE.has(verb) && !tokens.some(({ text }) => UPWARDS.test(text))) ||
      nouns.some(({ id }) => !isKnown(id)) ||
      (stretch.isElsewhere && !isWay && !tokens.some(({ text }) => GATE.test(text))),
    beginsAnew: segment.isFirst === true || /[.;!?:]\s*(?:\S+ ){0,1}$/.test(before),
    // Tests one token at a time, so a pattern that needs several tokens never matches. As an arrow
    // function it can be taken off the clause, as statementOf does.
    has: (words) => tokens.some(({ text }) => words.test(text)),
  }
}

const lineIn = ({ besideLine, said }: Stretch) =>
  besideLine ??
  ((findNouns(said).find(({ id }) => id === 'hedge' || id === 'fence')?.id ?? null) as Line | null)

/** "2 m from the street" is no height. */
const isDistance = (tokens: readonly Token[], said: Token) =>
  /^(?:de|du|d|des|from|off|of|away)$/.test(tokens[tokens.indexOf(said) + 1]?.text ?? '')

/** "The others at 1.2". */
const inMetres = (token: Token, i: number, { length }: readonly Token[]): Token =>
  token.value !== undefined && !token.unit && token.value % 1 !== 0 && token.value < 5 && i === length - 1
    ? { ...token, unit: 'm' }
    : token
