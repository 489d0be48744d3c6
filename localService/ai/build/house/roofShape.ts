/** Another shape or slope for the roof of a house that stands: "make the roof flat", "pente du toit 45°". */
import { formatNumber, type Language } from '../../../../shared/language'
import { mark, markAll, within } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns, isRoom } from '../../language/nouns'
import { isComplaint, takeVerb } from '../../language/takeVerb'
import { inserted, type Token } from '../../language/tokens'
import { readRequest, unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import { onlyHome } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { SLOPES } from '../../words/finishes'
import { HOUSES, ROOF_STYLES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import type { Draft } from '../draft'
import { freshHouse } from '../newHouse/buildAgain'
import { type Clause, clausesIn, commaAfter } from './finishes/clauses'
import { isStatement } from './finishes/meaning'
import { LOOK_WORDS } from './finishes/phrases'

/**
 * Turns words about the form of a standing house's roof into one houseRoof action, and hands back
 * the tokens that other readers still need. withGrassOnRoof works earlier, on wishes, and turns
 * grass meant for the roof into a covering of it. reshapeRoof works on tokens: it splits them into
 * clauses, decides for each whether the roof is spoken of, gathers shape, angle and direction, and
 * asks for the change. Clauses with nothing left to say are dropped; the rest go back with their
 * shape words marked.
 */
const SHAPES = new Lexicon(ROOF_STYLES)
const SLOPE_WORDS = new Lexicon(SLOPES)
/** They speak of a roof, named or not. */
const OF_ROOF =
  /^(?:roofs?|roofing|toits?|toitures?|couverture|pans?|pentes?|versants?|slopes?|pitch|inclinaison|gabled?|hip|hipped)$/
/**
 * Narrower than OF_ROOF: these words stay in the text even when they are part of a shape, since a
 * covering may still need them.
 */
const ROOF = /^(?:roofs?|toits?|toitures?)$/
/**
 * As the first word of a match these mean a terrace or a garden shed, and no shape of roof.
 */
const OTHER_THING = /^(?:terrasse|shed)$/
/** "Not steep enough". */
const isEnough = ({ text }: Token) => /^(?:enough|assez)$/.test(text)
const isAngle = ({ unit }: Token) => unit === '°'

/** In degrees, where only the direction was said. */
const STEP = 10

/** In degrees, as the application builds them. */
const PITCHES = [5, 60] as const

/** "A flat roof with grass on it" covers the roof, and not the garden. */
export const withGrassOnRoof = (wishes: readonly Wish[]): Wish[] =>
  wishes.flatMap((wish, i) => {
    const next = wishes[i + 1]
    // A distance of 1 means a single character between the two words, as in "grass roof"; with
    // more between them, they are two things.
    if (wish.noun === 'lawn' && next?.noun === 'roof' && next.word[0]!.start - wish.word.at(-1)!.end === 1) {
      // The roof wish comes next in this same pass, so it is changed in place and has its covering
      // by the time it is reached.
      next.tokens.push({ ...wish.word[0]!, text: 'vegetal', isUsed: false })
      markAll(wish)
      return [] // "a grass roof"
    }
    // The roof wish before it has already taken this grass, in the last lines of the pass, so it
    // must not come out twice.
    if (isGrassOnRoof(wish) && wishes[i - 1]?.noun === 'roof') return []
    if (isGrassOnRoof(wish)) {
      markAll(wish)
      // No roof wish stands beside it, so the grass becomes one itself, without the place that
      // pointed to the roof.
      return [
        { ...wish, noun: 'roof', tokens: [{ ...wish.word[0]!, text: 'vegetal' }], place: {}, where: [] },
      ]
    }
    if (wish.noun !== 'roof' || !next || !isGrassOnRoof(next)) return [wish]
    markAll(next)
    // The lawn's word has just been marked, so the copy is set to unused again for whoever reads
    // the covering.
    return [{ ...wish, tokens: [...wish.tokens, { ...next.word[0]!, text: 'vegetal', isUsed: false }] }]
  })

const isGrassOnRoof = ({ noun, place, mentions, refused }: Wish) =>
  noun === 'lawn' && !refused && ((place.thing === 'roof' && place.on === true) || mentions.includes('roof'))

interface Heard {
  scene: Scene
  history: readonly string[]
  language: Language
}

/** What is left for others to read: all besides the shape and the slope, as its covering. */
export function reshapeRoof(
  draft: Draft,
  tokens: readonly Token[],
  { scene, history, language }: Heard,
): readonly Token[] {
  const home = onlyHome(scene)
  const isOfShape = SHAPES.find(tokens) ?? SLOPE_WORDS.find(tokens) ?? tokens.find(isAngle)
  // An empty selection passes as well; one selected thing that is no house is enough to leave the
  // words alone.
  if (!home || !isOfShape || !scene.selection.every(({ isHouse }) => isHouse)) return tokens
  if (freshHouse(scene) && isComplaint(tokens)) return tokens // it is drawn anew
  // Starts from the last noun of the previous request, so that a bare "steeper" after a talk about
  // the roof is understood.
  let isSpokenOf = findNouns(readRequest(history.at(-1) ?? '', language)).at(-1)?.id === 'roof'
  const clauses = clausesIn(tokens).map((clause) => {
    const nouns = findNouns(clause.tokens).filter(({ from }) => !SHAPES.matchAt(clause.tokens, from))
    const at = clause.tokens.findIndex(({ text }) => OF_ROOF.test(text))
    // Other things take the clause away from the roof. A house does so where it comes before the
    // word for the roof: not in "the roof of the house", but in "a house with a flat roof".
    // Without such a word at is -1, and a house changes nothing.
    const isOfOther = nouns.some(
      ({ id, from }) => id !== 'roof' && !isRoom(id) && (!isIn(HOUSES, id) || from < at),
    )
    // Carried from clause to clause, so the order of this map matters: a clause about another
    // thing ends the talk of the roof until it is named again.
    isSpokenOf = !isOfOther && (isSpokenOf || at >= 0)
    const isGoingOn = isSpokenOf && at < 0
    return { clause, isGoingOn, isOfRoof: isSpokenOf && at >= 0, said: isSpokenOf ? saidOfShape(clause) : [] }
  })
  // A refused clause asks for nothing, except with "enough": "not steep enough" wants it steeper.
  const wished = clauses.filter(
    ({ clause, said }) =>
      said.length > 0 && !clause.isOld && (!clause.isRefused || clause.tokens.some(isEnough)),
  )
  const all = wished.flatMap(({ clause }) => clause.tokens)
  const shapes = wished.flatMap(({ clause }) => shapeIn(clause.tokens) ?? [])
  const slope = all.find(isAngle)
  const turned = SLOPE_WORDS.find(all)
  const shape = shapes.findLast(({ id }) => id !== 'shed' || !(slope || turned)) // "une pente plus forte" is no single one
  // An exact shape or angle outranks a mere direction, which counts where neither was given.
  const change = shape || slope ? null : turned
  if (!shape && !slope && !change) return tokens
  // A flat roof gets no pitch, even if an angle was said along with it.
  const pitch = shape?.id === 'flat' ? undefined : within(slope, ...PITCHES)
  const told = [
    shape && nameOf(ROOF_STYLES[shape.id], language),
    pitch !== undefined && `${formatNumber(pitch, 0, language)}°`,
    change && nameOf(SLOPES[change.id], language),
  ]
  // The direction becomes a step with a sign: 10 for steeper, -10 for the other way.
  const action = {
    ...{ type: 'houseRoof', target: home.ref },
    ...(shape && { style: shape.id }),
    ...(pitch !== undefined && { pitch }),
    ...(change && { steeper: change.id === 'steeper' ? STEP : -STEP }),
  }
  draft.ask([action], `${language === 'fr' ? 'toit' : 'roof'} (${told.filter(Boolean).join(', ')})`)
  return clauses.flatMap(({ clause, said, isOfRoof, isGoingOn }, i) => {
    const rest = clause.tokens.filter((token) => !said.includes(token) || ROOF.test(token.text)) // "toit-terrasse végétalisé"
    // The clause is then kept although its shape is done, so that the grass after it still has a
    // roof to lie on.
    const isPlanted = findNouns(clauses[i + 1]?.clause.tokens ?? []).some(({ id }) => id === 'lawn') // "… with grass on it"
    // Done means that it spoke of the roof and that no words for its look remain; otherwise just
    // the shape words are marked and the rest is read on.
    const isDone = !isPlanted && (isOfRoof || said.length > 0) && LOOK_WORDS.find(rest) === null
    mark(isDone ? [...clause.steering, ...said, ...rest.filter(({ text }) => OF_ROOF.test(text))] : said)
    const ofIt = isGoingOn && rest[0] ? [inserted('roof', rest[0])] : [] // "…, with red tiles"
    // The closing comma keeps clauses apart when the lists are joined again.
    return isDone ? [] : [...clause.steering, ...ofIt, ...rest, commaAfter(clause.tokens.at(-1)!)]
  })
}

const ALL_SUCH = /^(?:ones|roofs|toits)$/

/**
 * One shape for each clause, the first that fits. The test looks at the opening word of a match,
 * so a shape that merely ends in "terrasse" can pass.
 */
const shapeIn = (tokens: readonly Token[]) =>
  SHAPES.findAll(tokens).find(
    ({ from }) =>
      !OTHER_THING.test(tokens[from]!.text) &&
      !SLOPE_WORDS.findAll(tokens).some((one) => one.from <= from && from < one.to), // "too flat" wants a steeper one
  )

/** "The roof is flat" only tells how it is, and "flat ones leak" why another is wanted. */
function saidOfShape({ tokens }: Clause): readonly Token[] {
  const shape = shapeIn(tokens)
  // "The roof is flat" has no verb that asks, and "is" stands within the two words before the
  // shape. The Math.max matters near the start, where a negative index would count from the end.
  const isTold =
    shape &&
    takeVerb(tokens).said === null &&
    (tokens.slice(Math.max(0, shape.from - 2), shape.from).some(isStatement) ||
      (tokens.some(({ text }) => ALL_SUCH.test(text)) && unknownWords(tokens).length > 0))
  // Words for the slope count even where the shape was only told.
  const found = [isTold ? undefined : shape, ...SLOPE_WORDS.findAll(tokens)].flatMap((match) => match ?? [])
  // These are the same token objects as in the clause, which the includes test in reshapeRoof
  // relies on.
  return tokens.filter((token, i) => isAngle(token) || found.some(({ from, to }) => from <= i && i < to))
}
