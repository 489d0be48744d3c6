/** "Is there room for a hot tub? If so add one": the question is answered, and then done what follows from the answer. */
import { AND_TELL, DEPENDING } from '../../../shared/isQuestion'
import type { Language } from '../../../shared/language'
import { Lexicon } from '../language/lexicon'
import { articleBefore, findNouns } from '../language/nouns'
import { takePlace } from '../language/places'
import { takeVerb } from '../language/takeVerb'
import { type Token, textOf, written } from '../language/tokens'
import { isSentenceEnd } from '../language/vocabulary'
import type { Scene } from '../scene/scene'
import { standing } from '../scene/standing'
import { HOUSE_PARTS, ROOMS } from '../words/houses'
import { isIn } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import { QUESTION_WORDS } from '../words/questions'
import { VERBS } from '../words/verbs'
import { isQuestion } from './isQuestion'
import { asksForRoom, roomFor } from './roomFor'
import { roomsMeant } from './roomsMeant'

const DEPENDING_WORDS = new Lexicon(DEPENDING)
const COMMANDS = new Lexicon(VERBS)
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
  if (!condition || !tokens[condition.to]) return followedByWish(tokens, language)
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

/** "Is the hedge too high? The neighbour complains. Lower it." */
function followedByWish(tokens: readonly Token[], language: Language): Depending | null {
  const end = tokens.findIndex(({ text }) => text === '?')
  const at = tokens.findIndex(
    (_, i) => end > 0 && i > end && isSentenceEnd(tokens[i - 1]!) && COMMANDS.matchAt(tokens, i) !== null,
  )
  const question = tokens.slice(0, end)
  if (at < 0 || QUESTIONS.matchAt(question, 0)?.id !== 'question') return null
  const isWhy = /^(?:why|pourquoi)$/.test(question[0]!.text) // a complaint, that the wish answers
  return { question: isWhy ? [] : question, wish: withItsThing(tokens.slice(at), question, language) }
}

const WHERE = /\b(?:where|wheres|ou (?:est|sont|se))\b/

const ASKS_AFTER =
  /^(?:how (?:much|many|big|long|high|far|wide)|would there|will there|combien|quelle (?:surface|taille|distance|hauteur)|(?:est ce qu )?il (?:reste|restera|resterait))\b/

/** "A 180 m² house, would there be much garden left": the wish, and the question behind it. */
export function questionAfter(tokens: readonly Token[]): { wish: string; question: readonly Token[] } | null {
  const at = tokens.findIndex(
    ({ text }, i) =>
      i > 0 &&
      (textOf(tokens.slice(i)).search(AND_TELL) === 0 ||
        (/^[,.;!]$/.test(text) && ASKS_AFTER.test(textOf(tokens.slice(i + 1))))),
  )
  const wish = tokens.slice(0, at)
  return at < 0 || isQuestion(wish) ? null : { wish: asTyped(wish), question: tokens.slice(at + 1) }
}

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
  fr: /[- ](?:en (?:une?|1)|en|une?|les (?:deux|2)|les?|la)(?![\p{L}])(?: (?:là|ici))?/iu,
  en: /\b(?:one|its?|some|them both|both|them)\b(?: (?:there|here))?/i,
}

/** "Add one" is "add a hot tub behind the house". */
function withItsThing(wish: readonly Token[], question: readonly Token[], language: Language): string {
  const said = asTyped(wish).replace(/^(l[ae]s?|en) (\p{L}+r(?:e|er|ir)?)(?!\p{L})/iu, '$2-$1') // "le mettre"
  const ofRoom = question.findIndex(({ text }) => /^(?:for|pour)$/.test(text)) + 1 // "room for a …"
  const opening = findNouns(question).find(({ id }) => isIn(OPENINGS, id)) // "why is there a window in the bathroom?"
  const noun = opening ?? ROOM_WORDS.find(question) ?? findNouns(question)[0]
  const at = asksForRoom(question) ? ofRoom && ofRoom + 1 : noun?.from
  if (!at || (findNouns(wish).length > 0 && !IT[language].test(said))) return said
  const isNew = takeVerb(wish).said === 'make' && articleBefore(question, at) !== 'definite'
  const article = isNew ? { fr: 'un', en: 'a' } : { fr: 'le', en: 'the' }
  const count = question[at - 1]!
  const things = `${isNew && (count.value ?? 0) > 1 ? written([count]) : article[language]} ${asTyped(question.slice(at, isNew || opening ? undefined : noun?.to))}`
  const where = ofRoom
    ? written(takePlace(question.slice(0, ofRoom - 1)).where.flatMap(({ tokens }) => tokens))
    : ''
  const thing = where ? things.replace(/(?= (?:et|and) |$)/g, ` ${where}`) : things // "room behind the house for a pool and a shed"
  return IT[language].test(said) ? said.replace(IT[language], ` ${thing}`) : `${said} ${thing}`
}

const asTyped = (tokens: readonly Token[]) =>
  tokens.length > 0 ? tokens[0]!.source.slice(tokens[0]!.start, tokens.at(-1)!.end) : ''
