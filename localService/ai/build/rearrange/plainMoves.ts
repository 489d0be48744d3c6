/** "The shed should really go by the hedge": what stands there and is to stand otherwise is said in plain words, before any wish is read. */
import type { Language } from '../../../../shared/language'
import { articleBefore, findNouns, isPlural } from '../../language/nouns'
import { takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { textOf, written } from '../../language/tokens'
import { hasDetail, readRequest } from '../../language/vocabulary'
import { nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { PLACE_BEGINS, SHOULD, TURNS_OF_MOVING } from '../../words/moving'
import { NOUNS } from '../../words/nouns'
import { standsOutside } from '../find'
import { saysWhere } from './motion'
import { SUBJECT, WISHING } from './steering'
import { isPlant, thingsCalled, thingsSelected } from './things'

const WORD = '[\\p{L}\\d][\\p{L}\\d-]*'
/**
 * One to four words, as few as possible; what follows in the pattern decides where the name ends.
 */
const NAME = `(?:${WORD} ){0,3}?${WORD}`
/**
 * The space belongs to the article, because « l’ » takes none.
 */
const ARTICLE = {
  fr: '(?:(?:les?|la|mon|ma|mes|notre|nos|ce|cet|cette|ces) |l’)',
  en: '(?:the|my|our|that|this|these|those|both|all the) ',
}
const PRONOUN = {
  fr: '(?:ils?|elles?|ça)',
  en: '(?:it|that|this|they|them|these|those|both(?: of them)?|all (?:two|three|four|of them))',
}
const ANY = { fr: '(?:une?|des|du|le|la|les) ', en: '(?:an?|some|the) ' }
/**
 * The closing lookahead keeps a unit from matching the start of a longer word: "2 more" is no
 * length, though it begins like "2 m".
 */
const METRES =
  '(?:(?:\\d[\\d.,]*|an?|another|one|two|three|four|half an?|a couple of|une?|deux|trois|quatre|un demi) ?(?:m|met(?:re|er)s?(?: or (?:two|so))?|mètres?(?: ou deux)?|cm|feet|foot|ft)(?!\\p{L}))'
const BEFORE = {
  fr: 'et|mais|alors|donc|ou|puis|non|ok|bon|bonjour|euh|en fait|finalement|peut-être que|je (?:pense|trouve|crois) que|aussi|(?:tu|vous) (?:peux|pouvez|pourrais|pourriez)|(?:peux|pourrais)-tu|(?:pouvez|pourriez)-vous',
  en: 'and|so|but|or|then|ok|okay|also|hmm|no|oh|sorry|well|hi|hello|please|actually|maybe|perhaps|now|(?:can|could|would|will) (?:you|we)(?: please)?|(?:i|we) (?:think|feel|reckon|guess|decided|ve decided)(?: that)?',
}
/** After a name. */
const END = `(?= *(?:$|[.,;:!?)]| (?:and|so|because|please|pls|instead|rather|not|where|when|while|with|but|as|to|et|mais|car|que|pour|comme|svp|stp|plutôt|pas|avec|sinon)(?!\\p{L})))`

/** "…, where we can see it from the kitchen". */
const REASON =
  "(?:,? (?:where|so|so that|d’où|où|(?:pour )?qu[e’']|comme ça) ?(?:we|i|you|they|on|je|nous|les) [^.;!?]*?(?=$|[.;!?]| (?:and|et|also|aussi)(?!\\p{L})))?"

/**
 * Builds the named groups that a phrase of the table calls by {slot}. Both {it} and {part} capture
 * under the name "it", so a phrase cannot use them side by side.
 */
function slotsIn(language: Language): Record<string, string> {
  const { before, begins, ends } = PLACE_BEGINS[language]
  const name = `${ARTICLE[language]}${NAME}`
  // Without an article a name could be almost anything, so it must open a sentence, and none of
  // its words may be an article, a pronoun or a lead-in such as "and" or "please".
  const isNone = `(?!(?:${ARTICLE[language]}|(?:${PRONOUN[language]}|${BEFORE[language]})(?!\\p{L})))`
  const bare = `(?<=^ *|[.;!?\\n] *)(?:${isNone}${WORD} ){0,2}?${isNone}${WORD}` // "shed: …"
  // The place grows lazily, up to punctuation, the end of the text or one of the closing words.
  const place = `(?:(?:${before}) )*(?:${begins})(?!\\p{L})(?:[ ’][^.,;:!?]+?)??`
  return {
    it: `(?<it>${name}(?:(?:,| and|, and| et) ${name})*|${PRONOUN[language]}|${bare})`,
    thing: `(?<thing>${name}|${PRONOUN[language]})${END}`,
    part: `(?<it>${ARTICLE[language]}?${NAME})`,
    made: `(?<made>${ANY[language]}${NAME})`,
    one: `(?<one>${name})`,
    two: `(?<two>${name})${END}`,
    other: `(?<other>${ARTICLE[language]}?${NAME})${END}`,
    length: `(?<length>${METRES})`,
    place: `(?<place>${place})(?= *(?:$|[.,;:!?)]| (?:${ends})(?!\\p{L})))`,
    should: SHOULD[language],
  }
}

/** In the tables, ’ stands for any apostrophe. */
export const patternOf = (words: string) =>
  new RegExp(
    words.replace(/\[([^\]]*)’|’/g, (_, others?: string) => (others === undefined ? "[’']" : `[${others}’'`)),
    'giu',
  )

/**
 * Turns each phrase into a pattern that starts only at the beginning, after punctuation or after a
 * lead-in word. A trailing reason is part of the match, so it disappears when the match is
 * replaced; a question mark is kept in "asked".
 */
function readTable(language: Language) {
  const slots = slotsIn(language)
  const begins = `(?<=^ *|[.,;:!?…)\\n] *|(?:^|[ ,.])(?:${BEFORE[language]}),? )`
  return TURNS_OF_MOVING[language].map(([said, plain]) => {
    const pattern = said.replace(/\{([a-z]+)\}/g, (_, slot: string) => slots[slot]!)
    return { said: patternOf(`${begins}(?:${pattern})(?!\\p{L})${REASON}(?<asked> *\\?+)?`), plain }
  })
}
/**
 * Built once on loading. The patterns are global, but replace starts each of them from the
 * beginning, so no position carries over between requests.
 */
const TABLE = { fr: readTable('fr'), en: readTable('en') }

type Slots = Record<string, string | undefined>

/** Where a plain wish begins and ends, and what goes before it as a mere reason, while a text is written anew. */
const [BEGINS, ENDS, TOLD] = ['\u0001', '\u0002', '\u0003']
const AND = '(?:and|so|but|also|then|et|donc|mais|alors|puis)'
/**
 * Matched as beginnings of words; short ones such as "i " and "on " include the space so that they
 * match only as whole words.
 */
const WISHES =
  '(?:also|aussi|please|add|put|paint|make|plant|build|remove|delete|move|turn|i |i’|we |we’|can |could |r?ajoute|mets|mettez|peins|peignez|plante|supprime|enlève|déplace|tourne|je |j’|on |nous |il (?:me |nous )?fau)'
/**
 * Applied in this order, since each rule relies on the markers the earlier ones left. First all
 * text up to the last TOLD goes. Then "paint it red and", followed by BEGINS and "move the shed",
 * becomes "paint it red. move the shed". The plain BEGINS and ENDS rules come after the ones that
 * look at neighbouring words, or those would find nothing.
 */
const SENTENCES: readonly (readonly [RegExp, string])[] = [
  [new RegExp(`^[^]*${TOLD}`), ''],
  [new RegExp(`(?:^|[ ,]*(?<!\\p{L})${AND},?) *${BEGINS}`, 'gu'), '. '],
  [new RegExp(`, *${BEGINS}`, 'g'), '. '],
  [new RegExp(` *${BEGINS}`, 'g'), ' '],
  [patternOf(`${ENDS},? ${AND}(?= ${WISHES})`), '.'],
  [new RegExp(`${ENDS}`, 'g'), ''],
  [/^[ .]+/, ''],
]

/** Two things at once. */
const SWAPPED = /(?<!\p{L})(?:swap|switch|trade|exchange|échang|interver|permut)/iu

export function withPlainMoves(prompt: string, scene: Scene, language: Language): string {
  // Returned unchanged if a target is set, nothing stands in the garden, or two things are to
  // change places.
  if (scene.target || scene.objects.length === 0 || SWAPPED.test(prompt)) return prompt
  const typed = prompt.replace(
    /\b(it|they|that|this)[’']d (?=look|be|go|sit|fit|work|do|rather)/gi,
    '$1 would ',
  )
  // Each phrase of the table works on the text the earlier ones left. The markers are resolved
  // right after a phrase has changed something, so the next pattern never meets them.
  return TABLE[language].reduce((text, { said, plain }) => {
    const written = text.replace(said, (...found) => {
      // With named groups, replace passes the groups last, then the whole text, then the offset;
      // reading from the end works however many groups a phrase has. The text is the one from
      // before this pass.
      const [slots, whole, at] = found.toReversed() as [Slots, string, number]
      const before = whole.slice(0, at)
      const filled = slotsFilled(plain, slots, before, scene, language)
      if (!filled) return found[0] as string
      // Only a wish about "it" can make the text before it a mere reason, which is then cut away;
      // its subject has already been put in place of the pronoun where one was found.
      const begins = filled.isOfIt && isReason(before, language) ? TOLD : BEGINS
      return begins + inWords(plain, filled, language) + (slots.asked ? '.' : ENDS)
    })
    return written === text ? text : SENTENCES.reduce((read, [part, by]) => read.replace(part, by), written)
  }, typed)
}

/** Null where it speaks of something else than what stands there, or of no place. */
function slotsFilled(
  plain: string,
  found: Slots,
  before: string,
  scene: Scene,
  language: Language,
): Slots | null {
  const { made, one, two, place } = found
  // Both a length and a way must have been captured; then ground that lies outside, not only
  // objects, may be the thing moved.
  const isShifted = (found.length && found.way) !== undefined // a terrace is, too
  const isThing = (name: string) => stands(name, scene, language, isShifted)
  // The second name is tried first. Whichever stands in the garden is the one to move, and the
  // other becomes "fixed": if only the first is found, the second stays put.
  const apart = [two, one].find((end) => end && isThing(end))
  const said = found.it ?? found.thing ?? (language === 'fr' ? 'le' : 'it')
  const isOfIt = plain.includes('{it}') && PRONOUNS[language].test(said)
  const spokenOf = isOfIt ? thingSpokenOf(before, scene, language) : undefined
  // In order of preference: the thing the pronoun stands for, the pronoun itself, or the name with
  // an article added where it had none.
  const it = spokenOf ?? (isOfIt ? said : withArticle(said, language))
  // A pronoun needs something to refer to, and nothing new named with "a" before it. A name must
  // be found in the garden, and if its article was only added here, it must also pass isSome.
  const isKnown = isOfIt
    ? !namesNew(before, language) && (spokenOf ?? thingsSelected(scene)[0]) !== undefined
    : !plain.includes('{it}') || (isThing(it) && (it === said || !isSome(it, language)))
  // Each captured slot must hold up by itself: one of two names is present, "made" is among the
  // selected things, and the place can be read as one.
  const isMeant =
    isKnown &&
    (!one || apart) &&
    (!made || stands(made, { objects: scene.selection }, language)) &&
    (!place || isPlace(place, language))
  const other = found.other && withArticle(found.other, language)
  return isMeant
    ? { ...found, other, it, apart, fixed: apart === two ? one : two, ...(isOfIt && { isOfIt: it }) }
    : null
}

/** What "it" is said of: "the shed touches the hedge, it should …", or else what the last answer made. */
function thingSpokenOf(before: string, scene: Scene, language: Language): string | undefined {
  // Only the last sentence that is not blank can say what "it" is.
  const tokens = readRequest(before.split(/[.;!?\n]/).findLast((part) => part.trim()) ?? '', language)
  const { rest } = takePlace(tokens)
  const named = findNouns(tokens).filter(
    ({ id, from }) =>
      (from === 0 || articleBefore(tokens, from) === 'definite') &&
      thingsCalled(id, scene).length > 0 &&
      rest.includes(tokens[from]!), // not "too close to the shed"
  )
  const isOfIt = tokens.some(({ text }) => /^(?:it|they|ils?|elles?|ca)$/.test(text)) // "its roots will harm the pool"
  // A noun among the first three tokens is taken as the subject. In "the shed touches the hedge"
  // the shed wins although the hedge is named too; a noun further on counts only if it is the sole
  // candidate and the sentence has no pronoun of its own.
  const [noun, ...others] = named.filter(({ from }) => from <= 2 || !isOfIt)
  const isClear = noun && (noun.from <= 2 || others.length === 0)
  return isClear
    ? withArticle(written(tokens.slice(Math.max(noun.from - 1, 0), noun.to)), language)
    : nameOfSelected(scene, language)
}

/** What the last answer made or changed, if it is one thing. */
function nameOfSelected({ selection: [one, ...others] }: Scene, language: Language): string | undefined {
  // The selected thing must also be found under its own noun, or the name written here would lead
  // nowhere. Without a name the caller keeps the pronoun.
  if (!one?.noun || others.length > 0 || thingsCalled(one.noun, { objects: [one] }).length === 0)
    return undefined
  return `${language === 'fr' ? 'le' : 'the'} ${nameOf(NOUNS[one.noun], language)}`
}

/** "It blocks the view, …". */
function isReason(before: string, language: Language): boolean {
  const tokens = readRequest(before, language)
  const isTold =
    tokens.some(({ text }) => SUBJECT.test(text) || /^(?:is|are|est|sont)$/.test(text)) &&
    !WISHING.test(textOf(tokens))
  // Text that carries a detail is never a mere reason, as cutting it would lose that detail.
  return !hasDetail(tokens) && (isTold || takeVerb(tokens).said === null)
}

/**
 * The pattern is made anew on each call, because a shared global one would remember its position
 * between tests.
 */
const withArticle = (name: string, language: Language) =>
  patternOf(`^${ARTICLE[language]}`).test(name) ? name : `${language === 'fr' ? 'le' : 'the'} ${name}`

/**
 * Covers object forms such as "them" and « les » besides the subject forms, and only where the
 * pronoun is the whole name.
 */
const PRONOUNS = {
  fr: /^(?:ils?|elles?|ça|l[ea]s?)$/i,
  en: new RegExp(`^(?:${PRONOUN.en}|them)$`, 'i'),
}

function stands(name: string, scene: Pick<Scene, 'objects'>, language: Language, isOrLies = false): boolean {
  const tokens = readRequest(name, language)
  const noun = findNouns(tokens).at(-1)
  // The last noun must close the name. This also refuses a name without any noun, since undefined
  // equals no length.
  if (noun?.to !== tokens.length) return false
  return thingsCalled(noun.id, scene).length > 0 || (isOrLies && standsOutside(noun.id, scene.objects))
}

/** "A bench. It should be under the oak": that is no move. */
function namesNew(before: string, language: Language): boolean {
  const tokens = readRequest(before, language)
  return findNouns(tokens).some(({ from }) => articleBefore(tokens, from) === 'indefinite')
}

/** "Roses by the pool" are new ones, and "see the bench" is no name. */
function isSome(name: string, language: Language): boolean {
  const tokens = readRequest(name, language)
  const [noun] = findNouns(tokens)
  // Expects a name with its article, so the noun should be token 1. "See the bench" arrives as
  // "the see the bench", where the noun is token 3, and is refused; so are plants in the plural.
  return noun?.from !== 1 || (isPlural(tokens) && isPlant({ noun: noun.id }))
}

const COMPARED =
  /\b(?:towards?|vers|closer|nearer|f[au]rther|away|elsewhere|plus (?:pres|proche|loin)|ailleurs)\b/

function isPlace(said: string, language: Language): boolean {
  const tokens = readRequest(said, language)
  // A comparison such as "closer" or "elsewhere" is enough, even where no actual place can be
  // read.
  return saysWhere(takePlace(tokens).place) || COMPARED.test(textOf(tokens))
}

/** "Over to the right", "just by the pool". */
const FILLING =
  /^(?:(?:over|just|somewhere|way|all the way|maybe|instead|rather|there|plutôt|mieux|carrément|quelque part|directement|vraiment|juste|là-bas) )+(?!the |my |our |that )/i

/**
 * An empty slot leaves nothing behind. In French the elision comes before the contraction: "de le
 * abri" turns into « de l’abri » and is then out of reach of the rule that makes "de le banc" into
 * « du banc ».
 */
const inWords = (plain: string, slots: Slots, language: Language) =>
  plain
    .replace(/\{(\w+)\}/g, (_, slot: string) => {
      // Lengths in words become figures, "a metre or two" to "2 m" and "another metre" to "1
      // metre". For slots other than the place the last pattern matches only empty text, so it
      // changes nothing.
      const name = (slots[slot] ?? '')
        .replace(/^(?:a met(?:re|er) or two|un mètre ou deux)$/i, '2 m')
        .replace(/^another (?=m|f)/i, '1 ')
        .replace(slot === 'place' ? FILLING : /^$/, '')
      return slot === 'it' || slot === 'apart' ? asObject(name, language) : name
    })
    .replace(/(?<!\p{L})le (?=[aeiouéèêî])/giu, 'l’')
    .replace(/(?<!\p{L})(à|de) le(s?) (?=\p{L})/giu, (_, link: string, s: string) =>
      link === 'à' ? (s ? 'aux ' : 'au ') : s ? 'des ' : 'du ',
    )

/** As it stands behind a verb: "them", « -les ». */
function asObject(name: string, language: Language): string {
  // A French noun brings its own space while a pronoun brings a hyphen, so one template serves
  // both « déplace le banc » and « déplace-le ».
  if (!PRONOUNS[language].test(name)) return language === 'fr' ? ` ${name}` : name
  // "This" ends in s but is one thing, hence the exception.
  const areSeveral = /s$|^(?:the[my]|both|all)/i.test(name) && !/^this$/i.test(name)
  return language === 'fr'
    ? areSeveral
      ? '-les'
      : /^(?:elle|la)$/i.test(name)
        ? '-la'
        : '-le'
    : areSeveral
      ? 'them'
      : 'it'
}
