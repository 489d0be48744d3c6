/** "Is there room for a hot tub? If so add one": the question is answered, and then done what follows from the answer. */
import { DEPENDING } from '../../../shared/isQuestion'
import type { Language } from '../../../shared/language'
import { Lexicon, type Match } from '../language/lexicon'
import { articleBefore, findNouns, isPlainNumber } from '../language/nouns'
import { takePlace } from '../language/places'
import { takeVerb } from '../language/takeVerb'
import { type Token, textOf, written } from '../language/tokens'
import { isSentenceEnd } from '../language/vocabulary'
import type { Scene } from '../scene/scene'
import { standing } from '../scene/standing'
import { HOUSE_PARTS, ROOMS } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'
import { MISSING, OPENINGS } from '../words/objects'
import { BESIDE_THING, SIZE_WANTED } from '../words/planning'
import { QUESTION_WORDS } from '../words/questions'
import { asksSize } from './questions'
import { asksForRoom, roomFor } from './roomFor'
import { roomsMeant } from './roomsMeant'

const DEPENDING_WORDS = new Lexicon(DEPENDING)
const QUESTIONS = new Lexicon(QUESTION_WORDS)
const ROOM_WORDS = new Lexicon(ROOMS)
export const ASKS_FOR_ANY =
  /\b(?:is there|are there|there (?:is|are|s)|(?:do|does|have|has) .*\b(?:have|got)|have (?:i|we)|y a|a t (?:il|elle|on)|ai je|avons nous|possede)\b/

export interface Depending {
  question: readonly Token[]
  wish: string | null // null where the answer speaks against it
}

/** Null for a request without such a question, or with one that has no yes or no. */
export function dependingWish(tokens: readonly Token[], scene: Scene, language: Language): Depending | null {
  const condition = DEPENDING_WORDS.find(tokens)
  if (!condition || !tokens[condition.to]) return null
  const isAsked = tokens[condition.from - 1]?.text === '?' || QUESTIONS.matchAt(tokens, 0)?.id === 'question'
  if (!isAsked) return null // "a pool if there is room, otherwise a hot tub"
  const question = tokens.slice(0, condition.from).filter((token) => !isSentenceEnd(token))
  const isOfRoom = asksForRoom(question)
  const isSo = isOfRoom ? (roomFor(question, scene)?.fits ?? null) : isThere(question, scene)
  const wish = () => withItsThing(tokens.slice(condition.to), question, language)
  const isTried = condition.id === 'ifSo' && isOfRoom // the application tells where there is none
  if (isSo === null) return isTried ? { question: [], wish: wish() } : null
  const isMeant = isSo === (condition.id === 'ifSo')
  return { question, wish: isMeant ? wish() : null }
}

const WHERE = /\b(?:where|wheres|ou (?:est|sont|se))\b/

function isThere(question: readonly Token[], scene: Scene): boolean | null {
  const text = textOf(question)
  if (!ASKS_FOR_ANY.test(text) && !WHERE.test(text)) return null
  const meant = roomsMeant(question, scene)
  if (meant && meant.kinds.length > 0) return meant.rooms.length > 0
  const [noun] = findNouns(question)
  const isOfHouse = noun && (isIn(HOUSE_PARTS, noun.id) || isIn(OPENINGS, noun.id)) // the model doesn't tell of each door
  return noun && !isOfHouse ? standing(noun.id, scene) !== undefined : null
}

const IT = {
  fr: /-(?:en (?:une?|1)|en|les?|la)(?!\p{L})(?: (?:là|ici))?| en une?(?= *(?:$|[.,!?]| là| ici))| les (?:deux|2)(?= *(?:$|[.,!?]))|(?<=(?:^| )(?:je|on|nous|il) )l[ae]s?(?= (?:veu|voud|aim|préf|faud|faut))|(?<=(?:^| )(?:met|pos|ajout|plant|fai)\p{L}*) l[ae]s?(?= *(?:$|[.,!?]| (?:là|ici|en|à|a|au|près|derrière|devant|sous|sur)(?!\p{L})))|(?<!\p{L})(?:allez|vas)[- ]y(?!\p{L})/iu,
  en: /\b(?:do (?:it|so)|go ahead|(?:one|some|both)(?= *(?:$|[.,!?]| (?:there|here|by|near|next|behind|in|on|at|under|beside|along|please|too|then|as|with|to|for)\b))|its?|them both|them)\b(?: (?:there|here))?/i,
}

/** Not "we have 5 bikes". */
const COUNT_ENDS = /^(?:$|[.,;!?]|(?:more|others?|autres?|de plus|en|in|please|svp|stp|there|la)\b)/
const BETWEEN = /\b(?:between (?:them|the two|both)|entre (?:les deux|eux|elles))\b/i

const ALL_ROUND = / autour(?! d)(?= *(?:$|[.,!?]| (?:avec|et)(?!\p{L})))/iu

/** "Add one" is "add a hot tub behind the house". */
export function withItsThing(wish: readonly Token[], question: readonly Token[], language: Language): string {
  const typed = asTyped(wish)
  const isOrder = findNouns(wish)[0]?.from !== 1 // « le mettre », and not « le potager »
  const said = isOrder ? typed.replace(/^(l[ae]s?|en) (\p{L}+r(?:e|er|ir)?)(?!\p{L})/iu, '$2-$1') : typed
  const [one, other] = findNouns(question).map(({ from, to }) => asTyped(question.slice(from, to)))
  if (one && other && BETWEEN.test(said))
    return said.replace(
      BETWEEN,
      language === 'fr' ? `entre la ${one} et la ${other}` : `between the ${one} and the ${other}`,
    )
  if (one && language === 'fr' && ALL_ROUND.test(said)) return said.replace(ALL_ROUND, ` autour de la ${one}`) // "mettez une barrière autour"
  const room = question.findIndex(({ text }) => /^(?:room|space|place)$/.test(text))
  const ofRoom = room < 0 ? 0 : question.findIndex(({ text }) => /^(?:for|pour)$/.test(text)) + 1 // "room for a …"
  const opening = findNouns(question).find(({ id }) => isIn(OPENINGS, id)) // "why is there a window in the bathroom?"
  const ofHouse = asksForRoom(question) ? null : ROOM_WORDS.find(question) // "would a carport fit next to the garage?"
  const noun = opening ?? ofHouse ?? findNouns(question)[0]
  const at = ofRoom ? ofRoom + 1 : noun?.from
  if (!at || !isOfQuestion(wish, said, language)) return said
  const number = wish.find((token, i) => {
    const isOfAll = /^(?:les|the)$/.test(wish[i - 1]?.text ?? '')
    return isPlainNumber(token) && !isOfAll && COUNT_ENDS.test(textOf(wish.slice(i + 1)))
  })
  if (noun && number && number.value! > 1 && findNouns(wish).length === 0)
    // "we need 8", "rajoutez-en deux"
    return `${asTyped(wish.slice(0, wish.indexOf(number))).replace(/[- ]en$/, '')} ${written([number])} ${asTyped(question.slice(noun.from, noun.to))} ${asTyped(wish.slice(wish.indexOf(number) + 1))}${/\b(?:need|faut|faudrait|faudra)\b/.test(said) ? { fr: ' en tout', en: ' in total' }[language] : ''}`
  const { said: verb } = takeVerb(wish)
  const isNew =
    (verb === 'make' || (verb === null && asksForRoom(question))) &&
    articleBefore(question, at) !== 'definite'
  const article = isNew ? { fr: 'un', en: 'a' } : { fr: 'le', en: 'the' }
  const count = question[at - 1]!
  const [place] = noun ? takePlace(question.slice(noun.to)).where : []
  const isWhich = noun && place && place.tokens[0] === question[noun.to] // "who put a hedge on the left? get rid of it"
  const end = isWhich ? noun.to + place.tokens.length : noun?.to
  const things = `${isNew && (count.value ?? 0) > 1 ? written([count]) : article[language]} ${asTyped(question.slice(at, isNew || opening ? undefined : end)).replace(BESIDE_THING, '')}`
  const where = ofRoom
    ? written(takePlace(question.slice(0, ofRoom - 1)).where.flatMap(({ tokens }) => tokens))
    : ''
  const thing = where ? things.replace(/(?= (?:et|and) |$)/g, ` ${where}`) : things // "room behind the house for a pool and a shed"
  return IT[language].test(said) ? said.replace(IT[language], ` ${thing}`) : `${said} ${thing}`
}

/** Whether "it" stands for what was asked about, or nothing is named: not "the bench is ugly. Paint it white". */
function isOfQuestion(wish: readonly Token[], said: string, language: Language): boolean {
  if (findNouns(wish).length === 0) return true
  const it = IT[language].exec(said)
  if (!it) return false
  const before = wish.filter(({ end }) => end <= wish[0]!.start + it.index)
  return (
    findNouns(before.slice(0, before.findLastIndex(({ text }) => /^[,.;:!?\n]$/.test(text)) + 1)).length === 0
  )
}

/** "Just curious", "less mowing" are not said of what was asked about. */
export const pointsToIt = (wish: readonly Token[], language: Language) =>
  findNouns(wish).length > 0 || wish.some(isPlainNumber) || IT[language].test(asTyped(wish))

/** "How deep is the terrace? I need at least 4 m": empty where it is so already, null where no size is wished for. */
export function withSizeWanted(wish: Token[], question: Token[], scene: Scene, language: Language) {
  const [thing] = findNouns(question)
  const isBare = ({ unit, by, value = 1 }: Token) => !unit && !by && value % 1 > 0 // "at 1.20"
  const size = wish.find((token) => token.unit === 'm' || token.by !== undefined || isBare(token))
  const own = thing && standing(thing.id, scene)
  const isOther = ({ id, from }: Match<Noun>) =>
    !isIn(MISSING, id) && articleBefore(wish, from) !== 'definite'
  const isMade = /^(?:null|make|change)$/.test(String(takeVerb(wish).said))
  if (!own || own.isHouse || !size || !isMade || !asksSize(question) || findNouns(wish).some(isOther))
    return null
  const [text, [x, y, height]] = [textOf(question), own.size!]
  const now = SIZE_WANTED.high.test(text) ? height : Math[SIZE_WANTED.long.test(text) ? 'max' : 'min'](x, y)
  if (now >= size.value! && !size.by && SIZE_WANTED.atLeast.test(asTyped(wish))) return ''
  const article = question.findLastIndex(({ text }, i) => i < thing.from && SIZE_WANTED.article.test(text))
  if (article < 0 || thing.from - article > 3) return null // without one it would be a new thing
  const end = question.findIndex(({ text }, i) => i > thing.from && SIZE_WANTED.ends.test(text))
  const what = asTyped(question.slice(article, end < 0 ? undefined : end))
  const isPlain = size.by !== undefined || thing.id === 'hedge' || thing.id === 'fence' // as high as that
  const measure = isPlain ? [] : [...wish, ...question].filter(({ text }) => SIZE_WANTED.measure.test(text))
  const said = [size, ...measure.slice(0, 1)].map((token) => written([token]) + (isBare(token) ? ' m' : ''))
  return language === 'fr' ? `mets ${what} à ${said.join(' de ')}` : `make ${what} ${said.join(' ')}`
}

const asTyped = (tokens: readonly Token[]) =>
  tokens.length > 0 ? tokens[0]!.source.slice(tokens[0]!.start, tokens.at(-1)!.end) : ''
