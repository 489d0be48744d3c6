/**
 * What a request means that comes after an answer: its reasons are left out, corrections are put in plain words, and what
 * it leaves open is as the request before had it. Whoever reads it then need not know how people talk of what was done.
 */
import { gardenStylesIn } from '../../../../shared/gardenStyles'
import type { Language } from '../../../../shared/language'
import { asksForNothing, withoutReasons } from '../../../../shared/reasons'
import { withItsThing } from '../../advice/depending'
import { isQuestion } from '../../advice/isQuestion'
import { articleBefore, findNouns, isPlural } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { readRequest } from '../../language/vocabulary'
import { readWishes, type Wish } from '../../language/wishes'
import type { AiRequest } from '../../request'
import { say } from '../../texts'
import { CORRECTIONS, OF_COLOUR, STOREYS, TOO_SMALL } from '../../words/corrections'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { COSTLY, HOUSE_AGAIN } from '../../words/phrases/houseAgain'
import { isResizing } from '../../words/verbs'
import { placeName } from '../describe'
import { withThingGivenUp } from './givenUp'
import { withThingHintedAt } from './hintedAt'
import { withSaidBefore } from './saidBefore'

export function secondRequest({ prompt, history, lastAnswer = '' }: AiRequest, language: Language): string {
  const before = history.at(-1) ?? ''
  const told = withoutReasons(
    withThingHintedAt(
      withThingGivenUp(ofNewHouse(prompt, lastAnswer, language), before, language),
      before,
      language,
    ),
    (clause) =>
      isAboutThing(clause, language) ||
      OF_COLOUR.test(clause) ||
      (TOO_SMALL.test(clause) && STOREYS.test(prompt)),
  )
  const said = CORRECTIONS[language]
    .reduce((said, [words, plain]) => said.replace(words, plain), withSaidBefore(told, before, language))
    .replace('{it}', () => thingIn(before, language))
    .replace('{thing}', () => nameIn(before, language) || 'one')
    .replace(
      /^(?=(?:an?|some|une?|des) )/i,
      () => /^(?:no|non|nope|nan), |^(?:no|non)(?= )/i.exec(`${prompt} `)?.[0].replace(/,? ?$/, ', ') ?? '',
    ) // "no wait, a birch"
  const asked = readRequest(before, language)
  const { said: done } = takeVerb(asked)
  if (TOO_MUCH.test(prompt) && isResizing(done))
    return BETWEEN[done === 'larger' ? 'larger' : 'smaller'][language]
  if (isQuestion(readRequest(said, language)) || said.endsWith('?'))
    return askedOfIt({ prompt: said, history }, language)
  const isOfLine = isQuestion(asked) && findNouns(asked).some(({ id }) => id === 'hedge' || id === 'fence')
  if (isOfLine && findNouns(readRequest(said, language)).length === 0)
    return withItsThing(readRequest(said, language), asked, language) // "how tall is the hedge at the back?", "cut it to 1 m"
  const wasRefused = (['limits', 'unknown'] as const).some((key) =>
    lastAnswer.startsWith(say(key, language).split('{')[0]!),
  )
  const [garden] = readWishes(asked)
  if (garden?.noun === 'garden') return inThatGarden(said.replace(SUCH_ONE, '$1garden'), garden, language) // and no cottage
  return wasRefused
    ? inThatPlace(said, before, language)
    : asOtherKind(sameOnSide(said, before, language), language)
}

/** Of the house that the last answer drew. */
function ofNewHouse(prompt: string, lastAnswer: string, language: Language): string {
  if (!lastAnswer.startsWith(say('house', language).split('{')[0]!)) return prompt
  const { said, plain } = COSTLY[language]
  const others = prompt
    .split(/(?<=[,.;!?…])\s+/)
    .filter((clause) => !said.test(clause) && !asksForNothing(clause))
  if (said.test(prompt) && others.length === 0) return plain
  return HOUSE_AGAIN[language].reduce((text, [words, meant]) => text.replace(words, meant), prompt)
}

/** "That's too much, a bit less", after "make it bigger". */
const TOO_MUCH =
  /(?:trop|too much|too far)(?: là)?[,.;!]+ *(?:un peu moins|la moitié|moitié moins|a (?:bit|little) less|half|something in between|entre les deux)/i
const BETWEEN = {
  larger: { fr: 'trop grand entre', en: 'too big between' },
  smaller: { fr: 'trop petit entre', en: 'too small between' },
}

/** "How far is it from the house?", and "and benches?" after "how many trees are there?". */
export function askedOfIt(
  { prompt: said, history }: Pick<AiRequest, 'prompt' | 'history'>,
  language: Language,
) {
  const before = history.findLast((earlier) => earlier !== said) ?? '' // in advice mode it is the last itself
  const asked = readRequest(before, language)
  const [noun, ...others] = findNouns(asked)
  const next = /^(?:and|et) (?:(?:the|my|les?|la|mes|des|de) )?(\p{L}+(?: \p{L}+)?) *\?$/iu.exec(said)?.[1]
  if (next && noun && others.length === 0 && isQuestion(asked))
    return before.slice(0, asked[noun.from]!.start) + next + before.slice(asked[noun.to - 1]!.end)
  if (ROOM_FOR.test(said)) return said.replace(ROOM_FOR, `$1 ${nameIn(before, language)}`)
  return MEASURED.test(said) ? said.replace(IT[language], () => thingIn(before, language)) : said
}
const ROOM_FOR =
  /(?<=\b(?:room|space|place) (?:for|pour) )(\p{L}+|\d+) (?:more|others?|de plus|autres?)(?= *\?)/iu
const MEASURED = /\b(?:how (?:far|many)|fit|close|loin|m2|square|area|combien|distance|tient|rentre)\b|m²/i
const IT = {
  fr: /(?<!\p{L})(?:(?:il|elle)s?(?! y a)|(?<=il y )en(?= a))(?!\p{L})/iu,
  en: /\b(?:it|they|them)\b/i,
}

/** "Add a bench in the Japanese garden" that was laid out behind the house. */
function inThatGarden(said: string, { place: { side } }: Wish, language: Language): string {
  const styles = `(?:${gardenStylesIn(language)})`
  const garden = {
    fr: `d(?:an)?s (?:le|mon|notre|ce) jardin(?: ${styles})?`,
    en: `in(?:to)? (?:the|my|our) (?:${styles} )?garden`,
  }
  const there = { fr: /(?<=^\p{L}+)-y(?= )(.*)/iu, en: /()\b(?:in it|there)\b/i }
  return side
    ? said
        .replace(new RegExp(garden[language], 'i'), placeName(side, language))
        .replace(there[language], `$1 ${placeName(side, language)}`)
    : said
}

const SUCH_ONE = /\b(an? (?:[\w-]+ ){1,3})one\b/i

/** "The hot tub is on the wrong side", "it's sad, that wall", "he has an oak, I want one too": what follows is said of it. */
function isAboutThing(clause: string, language: Language): boolean {
  const tokens = readRequest(clause, language)
  return findNouns(tokens).some(
    ({ from }) =>
      from <= 1 ||
      articleBefore(tokens, from) === 'indefinite' ||
      /^(?:that|this|those|these|ce|cet|cette|ces)$/.test(tokens[from - 1]?.text ?? ''),
  )
}

/** "The shed", as the request before called it. */
function thingIn(before: string, language: Language): string {
  const name = nameIn(before, language)
  const article = isPlural(readRequest(name, language)) ? 'les' : 'la'
  return language === 'fr' ? (name ? `${article} ${name}` : 'ça') : name ? `the ${name}` : 'it'
}

function nameIn(before: string, language: Language): string {
  const word = readWishes(readRequest(before, language)).findLast(({ noun }) => noun !== null)?.word ?? []
  const [first, last] = [word[0], word.at(-1)]
  return first && last ? before.slice(first.start, last.end) : ''
}

/** "Make one of them a cherry tree", "celui de gauche en cerisier". */
function asOtherKind(said: string, language: Language): string {
  const [, one = '', kind = ''] = BECOMING[language].exec(said) ?? []
  const isPlant = findNouns(readRequest(kind, language)).some(({ id }) => isIn(PLANTS, id))
  if (!isPlant) return said
  return language === 'fr' ? `remplace ${one} par un ${kind}` : `replace ${one} by ${kind}`
}
const BECOMING = {
  fr: /^(?:(?:mets|fais|change|et) )?((?:l[’'])?une? des (?:deux|trois|quatre)|l[’']une?|l[’']autre|cel(?:ui|le) [\p{L} ]+?) en ([\p{L} ]+)[ .!]*$/iu,
  en: /^make ((?:one|two) of them|the (?:\w+ )one|the other) (an? [\w ]+)[ .!]*$/i,
}

/** "The same on the right", after the left hedge gave way to a fence. */
function sameOnSide(said: string, before: string, language: Language): string {
  if (SAME_ON_BOTH.test(said) && ON_SIDE[language].test(before))
    return before.replace(ON_SIDE[language], language === 'fr' ? 'des deux côtés' : 'on both sides')
  const side = SAME_ON.exec(said)?.[1]
  if (!side || !SIDE.test(before)) return said
  const { said: verb } = takeVerb(readRequest(before, language))
  return verb === null || verb === 'make' ? said : before.replace(SIDE, side)
}
const SAME_ON =
  /^(?:(?:and|et|now|maintenant|do|fais|faites) )*(?:the same(?: thing)?|la même chose|pareil|idem|same) (?:(?:on|at|for|to|the|à|de|pour|celle de|du côté) )*(left|right|back|front|gauche|droite)(?: side| hedge| one)?(?: too| aussi| please| stp)?[ .!]*$/iu
const SAME_ON_BOTH =
  /^(?:(?:and|et|now|maintenant|do|fais|faites) )*(?:the same(?: thing)?|la même chose|pareil|idem|same) (?:(?:on|at|for|to|à|pour|sur|de) )?(?:both sides|the (?:two )?sides|(?:les|des) (?:deux )?côtés)[ .!]*$/iu
const ON_SIDE = {
  fr: /(?<!\p{L})(?:du fond|au fond|de devant|(?:à|de) (?:gauche|droite))(?!\p{L})/iu,
  en: /\b(?:on|at|along) the (?:left|right|back|front)(?: side)?\b/i,
}
const SIDE = /\b(?:left|right|back|front|gauche|droite)\b/i

/** Lamps around the terrace can't be had: "flowers then" are for that place. */
function inThatPlace(said: string, before: string, language: Language): string {
  const where = PLACE.exec(before)?.[0].replace(/^le fond/i, 'au fond')
  const wishes = readWishes(readRequest(said, language)).filter(({ noun }) => noun !== null)
  if (!where || wishes.length === 0) return said
  if (THERE.test(said)) return said.replace(THERE, where)
  return wishes.some(({ place }) => isPlaced(place)) ? said : `${where}, ${said}`
}
const PLACE =
  /(?<!\p{L})(?:(?:au|le) fond(?: du (?:jardin|terrain))?|(?:autour|près|à côté|le long|au bord|contre|sous|devant|derrière) (?:de |du |d[’'])?(?:la |le |l[’'])?\p{L}+)|\b(?:around|by|near|next to|behind|in front of|under|along|beside|at the back of) (?:the |my |our )(?:veg\w* )?\p{L}+/iu
const THERE =
  /(?<![\p{L}-])(?:là(?![- ])|tout autour(?! d)|autour(?! d)|there|all around(?! the)|around it)(?!\p{L})/iu
