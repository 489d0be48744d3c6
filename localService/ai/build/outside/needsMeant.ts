/** "Nowhere to lie down by the pool", "the left side is so dull": the plain wish that serves it, with the place that was said. */
import { plain } from '../../../../shared/isQuestion'
import type { Language } from '../../../../shared/language'
import { redoesGarden } from '../../../../shared/phrases/gardenAnew'
import { isQuestion } from '../../advice/isQuestion'
import { articleBefore, findNouns } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import { written } from '../../language/tokens'
import { hasDetail, readRequest } from '../../language/vocabulary'
import type { Scene } from '../../scene/scene'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import * as SAID from '../../words/needs'
import { isSaid, LANDMARKS, NEEDS, type Need, SIDES } from '../../words/needs'
import { isIn, type Noun } from '../../words/nouns'
import { MISSING, OPENINGS } from '../../words/objects'
import type { Verb } from '../../words/verbs'
import { isCalled } from '../find'
import { isOutdoors } from './outdoors'
import { ROUND_VEHICLE } from './things/parking'

/**
 * A piece of a sentence as readClause understood it. With neither a need nor isWish it adds
 * nothing to the result, though its text and place may still help to serve another clause's need.
 */
interface Clause {
  text: string
  /**
   * The separator before it, spaces included: empty for the first of a sentence, a bare space
   * before "with a ...".
   */
  joint: string
  need?: Need | undefined
  isTold: boolean // and nothing is wished for
  isWish: boolean // for something else
  place: readonly string[]
}

interface Heard {
  language: Language
  scene: Scene
}

/**
 * The lookbehind leaves the end mark on its sentence, where `asks` looks for the question mark.
 */
const SENTENCE = /(?<=[.!?;…])\s+|\n+/
/**
 * The one capturing group makes split return the separators too: texts at even indexes, joints at
 * odd ones. The "and" of "between the house and the pool" does not split, nor does "nothing but";
 * "so" splits only before words that can open a new clause.
 */
const CLAUSE =
  /([,:+]+\s+|\s+[-–+]\s+|(?<!(?<!\p{L})(?:between|entre) (?:\S+ ){1,4}?\S*)\s+(?:and|et|(?<!nothing )but|mais|so(?= (?:the|our|my|i|we|you|it|they|please|can|could|an?|some|put|add|that)\b)|donc|because|cos|car|parce qu[e’']|plus(?= (?:an?|une?) ))\s+|\s+(?=(?:with|avec) (?:an?|some|une?|des) (?!plante?s)))/iu
const AND = /and|et|plus|\+/i
const BUT = /but|mais/i
const MOST_CLAUSES = 20
/**
 * A question mark is not stripped, so a question stays one when the clauses are joined again.
 */
const AT_ENDS = /^[\s,]*(?:(?:and|et|but|mais|so|donc) )?|[\s.,;!]+$/giu

/**
 * Each clause is read as a wish, a need or mere telling. Wishes pass through in their own words, a
 * need gives way to the sentence that serves it, and telling is dropped. Unless a need was really
 * served, these changes are thrown away and the prompt comes back as it was, save for a side that
 * withPlaceTold can add.
 */
export function withNeedsServed(prompt: string, scene: Scene, language: Language): string {
  const heard = { language, scene }
  const sentences = prompt.split(SENTENCE).map((sentence) => sentence.split(CLAUSE))
  const parts = sentences.flatMap((sentence) => sentence.filter((_, i) => i % 2 === 0))
  // The prompt is tried as a whole too, since the words of one need may be spread over several
  // clauses.
  const isNeedy = [...parts, prompt].some((text) => needIn(text, language))
  if (!isNeedy || scene.target || !scene.site.home || parts.length > MOST_CLAUSES || redoesGarden(prompt))
    return prompt
  // One call to do something about it keeps every sentence from being read as a question, which
  // would otherwise pass through as a wish.
  const isToBeDone = parts.some((text) => SAID.DO_SOMETHING[language].test(text))
  const read = sentences.flatMap((sentence) => {
    const isAsked = !isToBeDone && asks(sentence.join(''), language)
    return readSentence(sentence, isAsked, heard)
  })
  const whole = needIn(prompt, language)
  // A need that takes the whole prompt does so only when every wish in it merely speaks of that
  // need; a separate wish would be lost in the single clause.
  const isOne = whole?.isWhole && read.every((one) => !one.isWish || isOnlyOf(one.text, whole, language))
  const clauses = isOne ? [readClause(prompt, '', false, heard)] : read
  const told = clauses.filter(({ isWish }) => !isWish)
  const said = told.map(({ text }) => text).join(', ')
  const served = new Set<Need>()
  let isServed = false
  const wishes = clauses.flatMap(({ text, need, isTold, isWish, place }) => {
    if (isWish) return [text]
    if (!need || served.has(need)) return []
    // A need without a place of its own borrows the first one told elsewhere: the side may be
    // named in one sentence and the trouble in another.
    const there = place.length > 0 ? place : (told.find((one) => one.place.length > 0)?.place ?? [])
    // Noted before looking for an answer, so a second clause with the same need is dropped whether
    // the first was served or already answered by a wish.
    served.add(need)
    if (clauses.some((one) => isAnswerTo(one, need, isTold, language))) return []
    const wish = serve(need, there, said, heard)
    isServed ||= wish !== null
    // With nothing to serve it, a told need is dropped, but any other clause keeps its words.
    return wish ? [wish] : isTold ? [] : [text]
  })
  if (!isServed) return withPlaceTold(clauses, language) ?? prompt
  // A clause that ends in a question mark would give "?." at the join, hence the last replacement.
  return wishes
    .map((text) => text.replace(AT_ENDS, ''))
    .join('. ')
    .replaceAll('?.', '?')
}

/** "Bins!", "our lad has bought a van". */
function isOnlyOf(text: string, { about }: Need, language: Language): boolean {
  // With no nouns at all `every` is true, so a clause without noun or verb counts as being about
  // the need.
  const tokens = readRequest(text, language)
  const isAbout = findNouns(tokens).every(({ id }) => about?.includes(id))
  return SAID.SOMETHING.test(text) || (isAbout && takeVerb(tokens).said === null)
}

/** "The neighbours on the left see us, plant a hedge": there, and not all round. */
function withPlaceTold(clauses: readonly Clause[], language: Language): string | null {
  const wishes = clauses.filter(({ isWish }) => isWish)
  const [line, ...others] = wishes.filter(({ text }) => SAID.NEW_LINE.test(text))
  // Sides are gathered only from clauses that wish for nothing. A side told twice counts as two,
  // and then no place is added.
  const sides = clauses.flatMap(({ isWish, place }) => (isWish ? [] : place.filter((id) => id in SIDES)))
  const side = SIDES[sides[0] as keyof typeof SIDES]
  // The place is added only when it can mean one thing: a single wish for a new line, with no
  // place yet, and a single side.
  if (!line || others.length > 0 || line.place.length > 0 || !side || sides.length > 1) return null
  const text = line.text.replace(SAID.THERE, '').replace(AT_ENDS, '')
  const near = clauses.flatMap(({ place }) => place).find((id) => id === 'pool' || id === 'terrace')
  const where = near
    ? `${side.on[language]} ${SAID.OF[language]}${LANDMARKS[near]!.of[language]}`
    : side.along[language]
  return wishes.map((one) => (one === line ? `${text} ${where}` : one.text)).join('. ')
}

const needIn = (text: string, language: Language) => {
  const said = plain(text)
  // What rules a need out is looked for without the "between" phrase and the words for looking
  // out, so that these cannot cancel it. The first match in NEEDS wins, so the order of that list
  // matters.
  const elsewhere = plain(text.replace(SAID.BETWEEN[language], '')).replace(SAID.LOOKING_OUT, '')
  return NEEDS.find(
    (need) => isSaid(need.said, said, language) && !(need.not && isSaid(need.not, elsewhere, language)),
  )
}

const asks = (sentence: string, language: Language) =>
  /\?\s*$/.test(sentence) &&
  (SAID.WHETHER[language].test(sentence) || isQuestion(readRequest(sentence, language)))

function readSentence(parts: readonly string[], isAsked: boolean, heard: Heard): Clause[] {
  const read = (text: string, joint = '') => readClause(text, joint, isAsked, heard)
  const clauses = parts.flatMap((text, i) => (i % 2 === 0 ? [read(text, parts[i - 1])] : []))
  // When no clause is a wish or has a clear need, the sentence is read again in one piece: a need
  // cut in two by a joint shows only there. If that finds none, the separate clauses stand.
  const isTogether = clauses.every(({ need, isWish }) => !isWish && (!need || need.isVague))
  const whole = isTogether ? read(parts.join('')) : undefined
  return whole?.need
    ? [whole]
    : clauses.map((one) => (isOnlyReason(one, clauses) ? { ...one, need: undefined } : one))
}

function readClause(text: string, joint: string, isAsked: boolean, { language, scene }: Heard): Clause {
  const tokens = readRequest(text, language)
  const said = SAID.ORDERS_NOTHING.test(text) ? null : takeVerb(tokens).said
  const found = findNouns(tokens)
  // These are the articles of the nouns, not the nouns, in the same order as `found`; the index i
  // below relies on that.
  const nouns = found.map(({ from }) => articleBefore(tokens, from))
  const others = tokens.filter((_, i) => !found.some(({ from, to }) => from <= i && i < to))
  const isTold =
    !SAID.WANTED[language].test(text) &&
    (SAID.TOLD[language].test(text) ||
      (SAID.OF_THING.test(text) && !hasDetail(others)) ||
      (SAID.OF_PLACE[language].test(text) && nouns.every((article) => article === 'definite')))
  const isOpen = SAID.DO_SOMETHING[language].test(text)
  // A question, an open call to do something, a change to what stands there, or talk of it voices
  // no need.
  const heard =
    isAsked || isOpen || CHANGING.has(said) || SAID.OF_WHAT_IS_THERE.test(text)
      ? undefined
      : needIn(text, language)
  const isUnused =
    UNUSED.test(text) && found.some(({ id }, i) => heard?.gives.includes(id) && nouns[i] === 'definite')
  // A clause that itself names what would serve the need is left as a wish. Unless it is merely
  // told, any new outdoor object with an indefinite article counts as well.
  const need = heard && !isUnused && !names(text, heard, language, !isTold) ? heard : undefined
  const asksNothing =
    need ||
    isOpen ||
    (isTold && (said === null || said === 'make' || (said === 'change' && SAID.TOO_MUCH.test(text))))
  // Questions are passed on untouched as wishes. Otherwise a verb or a noun is enough, unless the
  // clause has a need, is open, or is only told.
  const isWish = isAsked || SAID.TALL.test(text) || (!asksNothing && (said !== null || nouns.length > 0))
  return { text, joint, need, isTold, isWish, place: placesIn(text, language, scene) }
}

/** "They roast in the sun, put lavender there instead": nobody wants a parasol for them. */
const INSTEAD = /(?<!\p{L})(?:instead(?! of)|in (?:its|their) place|à (?:la|leur|sa) place(?! d))(?!\p{L})/iu
/** "Nobody sits on that bench" asks for no other. */
const UNUSED = /(?<!\p{L})(?:no ?one|nobody|never|hardly|personne|jamais)(?!\p{L})/iu

/** They are done to what stands there. */
const CHANGING: ReadonlySet<Verb | null> = new Set<Verb>([
  ...(['remove', 'cut', 'replace', 'move', 'copy', 'turn', 'larger', 'smaller', 'double', 'halve'] as const),
])

/** "We love to eat outside, but the neighbours see us", "it’s so hot, we need somewhere to swim", "a lamp on the terrace, we eat late". */
function isOnlyReason(clause: Clause, sentence: readonly Clause[]): boolean {
  const at = sentence.indexOf(clause)
  // A bare space as joint means the clause began at "with a ...", so it belongs to the wish before
  // it.
  const isOfWish = clause.isTold || SAID.PURPOSE.test(clause.text) || clause.joint === ' '
  // Three cases: it follows a wish it explains, without a "but"; it says when, beside another
  // need; or a different need outweighs it. A clear need outweighs a vague one, a wanted one a
  // told one, and the one after "but" what came before: of "we love to eat outside, but the
  // neighbours see us" only the neighbours remain.
  return sentence.some(
    (one, i) =>
      (one.isWish && i < at && isOfWish && !BUT.test(clause.joint)) ||
      (one.need && one !== clause && SAID.WHEN.test(clause.text)) ||
      (one.need &&
        one.need !== clause.need &&
        (one.need.isVague
          ? i > at && BUT.test(one.joint)
          : clause.need?.isVague || (clause.isTold && !one.isTold) || (i > at && BUT.test(one.joint)))),
  )
}

/** "The neighbours see us, make the hedge higher": who says what is to help only tells why. */
function isAnswerTo(one: Clause, need: Need, isTold: boolean, language: Language): boolean {
  const isNext = !one.joint && /^(?:and|et) /i.test(one.text) // "They see right in. And put a parasol up"
  if (!one.isWish || isNext || SAID.ALSO.test(one.text)) return false
  if (isTold && INSTEAD.test(one.text)) return true
  // For a need that was told, naming the remedy is answer enough. For one that was wished for, an
  // "and" makes it a further wish, so both are kept.
  if (names(one.text, need, language)) return isTold || !AND.test(`${one.joint}${one.text.slice(0, 4)}`)
  const tokens = readRequest(one.text, language)
  const nouns = findNouns(tokens)
  const isChanged = CHANGING.has(takeVerb(tokens).said)
  if (isChanged && nouns.some(({ id }) => need.gives.includes(id))) return true
  const isOfHouse = nouns.length > 0 && nouns.every(({ id }) => isIn(HOUSE_PARTS, id) || isIn(OPENINGS, id))
  const isOfThat =
    SAID.SOMETHING.test(one.text) || nouns.every(({ from }) => articleBefore(tokens, from) === 'definite')
  // A clause without nouns passes isOfThat, since `every` holds for an empty list. A wish about
  // parts of the house answers only a vague need.
  return isTold && (need.isVague === true || !isOfHouse) && isOfThat
}

/** What serves it is asked for by its own name; "a seating area" only tells the purpose. */
function names(text: string, need: Need, language: Language, isAnything = false): boolean {
  // The tokens may hold plainer words than were typed; `said` keeps the text's own, so that a noun
  // counts only if it was really said.
  const [tokens, said] = [readRequest(text, language), plain(text)]
  const isNew = (id: Noun, from: number) =>
    (isOutdoors(id) || isIn(MISSING, id)) &&
    !need.about?.includes(id) &&
    !SAID.NO_THING.test(tokens[from]!.text) &&
    !SAID.STAGES.has(id) &&
    !SAID.BESIDE.test(tokens[from - 2]?.text ?? '')
  // A noun with a definite article is taken to stand there already and serves nothing new. One
  // whose own words voice this very need is skipped too, as it is the trouble and not the remedy.
  return findNouns(tokens).some(({ id, from, to }) => {
    const isThere =
      SAID.WITH_ARTICLE.test(tokens[from]!.text) ||
      SAID.AT.test(written(tokens.slice(Math.max(from - 1, 0), from)))
    const article = isThere ? 'definite' : articleBefore(tokens, from)
    return (
      (((need.gives.includes(id) || isIn(HOUSES, id)) && article !== 'definite') ||
        (isAnything && article === 'indefinite' && isNew(id, from))) &&
      said.includes(tokens[from]!.text) && // and not only in the plain words for it
      needIn(written(tokens.slice(from, to)), language) !== need
    )
  })
}

/**
 * The garage test expects a home, which withNeedsServed has made sure of before any clause is
 * read.
 */
function stands(noun: Noun, { site, objects }: Scene): boolean {
  if (noun === 'pool') return site.pools.length > 0
  if (noun === 'terrace') return site.terraces.length > 0
  return noun === 'garage' ? site.home?.garage !== null : objects.some((one) => isCalled(one, noun))
}

/**
 * A landmark counts only if the scene has it, so no sentence is built around a pool that is not
 * there.
 */
const placesIn = (text: string, language: Language, scene: Scene): string[] => [
  ...(SAID.BETWEEN[language].test(text) ? ['between'] : []),
  ...(SAID.ROOM[language].test(text) ? ['room'] : []),
  ...Object.entries(SIDES).flatMap(([id, { said }]) => (said[language].test(text) ? [id] : [])),
  ...Object.entries(LANDMARKS).flatMap(([id, { said, noun }]) =>
    said[language].test(text) && stands(noun, scene) ? [id] : [],
  ),
]

/** Metres of a parking place: "the truck is 9 m long". */
const USUAL_PLACE = 6

function serve(
  need: Need,
  place: readonly string[],
  said: string,
  { language, scene }: Heard,
): string | null {
  // Two values of `at` are no place ids: "none" asks that no place was said, "thing" accepts any
  // landmark.
  const isThere = (at: string) =>
    place.includes(at) ||
    (at === 'none' && place.length === 0) ||
    (at === 'thing' && place.some((id) => id in LANDMARKS))
  // The first entry whose conditions all hold is taken, and a condition left out holds by itself,
  // so narrower entries must come before general ones.
  const serving = need.served.find(
    ({ at, where, standing, lacking }) =>
      (!at || at.some(isThere)) &&
      (!where || isSaid(where, plain(said), language)) &&
      (!standing || standing.some((noun) => stands(noun, scene))) &&
      !(lacking && stands(lacking, scene)),
  )
  if (!serving) return null
  // A place fills the sentence only if the chosen entry is meant for it; another one that was said
  // is left out.
  const isMeant = ([id]: readonly [string, unknown]) =>
    place.includes(id) && (!serving.at || serving.at.includes(id) || serving.at.includes('thing'))
  const side = Object.entries(SIDES).find(isMeant)?.[1]
  const thing = Object.entries(LANDMARKS).find(isMeant)?.[1].of[language] ?? ''
  const people = SAID.FOR_HOW_MANY[language].exec(said)?.slice(1).find(Boolean)
  // Numbers with `by` are skipped, since those belong to a size such as 3 by 4 and not to a
  // length.
  const lengths = readRequest(said, language).filter(({ unit, by }) => unit === 'm' && by === undefined)
  const words: Record<string, string | undefined> = {
    long: `${Math.max(USUAL_PLACE, ...lengths.map(({ value = 0 }) => value + ROUND_VEHICLE))}`,
    on: side?.on[language],
    along: side?.along[language],
    of: thing,
    the: thing.replace(/^du /, 'le ').replace(/^de /, ''),
    between: SAID.BETWEEN[language].exec(said)?.[0].toLowerCase(),
    room: SAID.ROOM[language].exec(said)?.[0].toLowerCase(),
    wind: SAID.WIND.exec(said)?.slice(1).find(Boolean),
    chairs: people ?? '4',
    guests: people ?? '8',
    seats: people ?? '2',
  }
  // A name without a value leaves an empty string, so a missing side or landmark never shows as
  // "undefined".
  return serving[language].replace(/\{(\w+)\}/g, (_, name: string) => words[name] ?? '')
}
