/**
 * What a request means that comes after an answer: its reasons are left out, corrections are put in plain words, and what
 * it leaves open is as the request before had it. Whoever reads it then need not know how people talk of what was done.
 */
import type { Language } from '../../../../shared/language'
import { withoutReasons } from '../../../../shared/reasons'
import { withItsThing } from '../../advice/depending'
import { isQuestion } from '../../advice/isQuestion'
import { articleBefore, findNouns } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { readRequest } from '../../language/vocabulary'
import { readWishes } from '../../language/wishes'
import type { AiRequest } from '../../request'
import { say } from '../../texts'
import { CORRECTIONS, OF_COLOUR, STOREYS, TOO_SMALL } from '../../words/corrections'

export function secondRequest({ prompt, history, lastAnswer = '' }: AiRequest, language: Language): string {
  const before = history.at(-1) ?? ''
  const said = CORRECTIONS[language]
    .reduce(
      (said, [words, plain]) => said.replace(words, plain),
      withoutReasons(
        prompt,
        (clause) =>
          isAboutThing(clause, language) ||
          OF_COLOUR.test(clause) ||
          (TOO_SMALL.test(clause) && STOREYS.test(prompt)),
      ),
    )
    .replace('{it}', () => thingIn(before, language))
    .replace(
      /^(?=(?:an?|some|une?|des) )/i,
      () => /^(?:no|non|nope|nan), |^(?:no|non)(?= )/i.exec(`${prompt} `)?.[0].replace(/,? ?$/, ', ') ?? '',
    ) // "no wait, a birch"
  const asked = readRequest(before, language)
  const isOfLine = isQuestion(asked) && findNouns(asked).some(({ id }) => id === 'hedge' || id === 'fence')
  if (isOfLine && findNouns(readRequest(said, language)).length === 0)
    return withItsThing(readRequest(said, language), asked, language) // "how tall is the hedge at the back?", "cut it to 1 m"
  const wasRefused = (['limits', 'unknown'] as const).some((key) =>
    lastAnswer.startsWith(say(key, language).split('{')[0]!),
  )
  if (findNouns(readRequest(before, language))[0]?.id === 'garden') return said.replace(SUCH_ONE, '$1garden') // and no cottage
  return wasRefused ? inThatPlace(said, before, language) : sameOnSide(said, before, language)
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
  const tokens = readRequest(before, language)
  const thing = findNouns(tokens).at(-1)
  const [first, last] = thing ? [tokens[thing.from], tokens[thing.to - 1]] : []
  const name = first && last ? before.slice(first.start, last.end) : ''
  return language === 'fr' ? (name ? `la ${name}` : 'ça') : name ? `the ${name}` : 'it'
}

/** "The same on the right", after the left hedge gave way to a fence. */
function sameOnSide(said: string, before: string, language: Language): string {
  const side = SAME_ON.exec(said)?.[1]
  if (!side || !SIDE.test(before)) return said
  const { said: verb } = takeVerb(readRequest(before, language))
  return verb === null || verb === 'make' ? said : before.replace(SIDE, side)
}
const SAME_ON =
  /^(?:(?:and|et|now|maintenant|do|fais|faites) )*(?:the same(?: thing)?|la même chose|pareil|idem|same) (?:(?:on|at|for|to|the|à|de|pour|celle de|du côté) )*(left|right|back|front|gauche|droite)(?: side| hedge| one)?(?: too| aussi| please| stp)?[ .!]*$/iu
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
