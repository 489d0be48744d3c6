/** "De 2 m vers le nord" after "De combien ?", "add one then" after "is there a garage?": the whole request that this stands for. */
import type { Language } from '../../../../shared/language'
import { saidGoingAhead } from '../../advice/amounts'
import { withItsThing } from '../../advice/depending'
import { isQuestion } from '../../advice/isQuestion'
import { asksForRoom } from '../../advice/roomFor'
import { findNouns } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import { readRequest } from '../../language/vocabulary'
import { nameOf } from '../../names'
import type { AiRequest } from '../../request'
import type { Scene } from '../../scene/scene'
import { say } from '../../texts'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Verb } from '../../words/verbs'
import { OTHER_COLOUR } from '../askBack'
import { saysShade } from '../changes/paintThing'
import { isCalled } from '../find'
import { isOutdoors } from '../outside/outdoors'
import { lastSaid } from './lastSaid'
import { isMade } from './otherNumber'

/** Questions whose answer completes what was asked before. */
const ASKING = ['howMuch', 'howManyDegrees', 'whichColour', 'whichPaint'] as const
const ASKING_COLOUR = ['whichColour', 'whichPaint'] as const

/** "Add one then", "mets-en 2 de plus", "a second one by the pool": what they count was named before. */
const ADD_SOME = {
  fr: /(?<!\p{L})((?:r?ajout|(?:re)?met|plant|pos|fai|construi)\p{L}*)[ -](?:m['’])?en (\d+|une?|deux|trois|quatre|cinq|six)(?: (?:deuxième|seconde?|autres?))?(?: (?:de|en) plus)?(?!\p{L})/iu,
  en: /\b(add|put(?: in)?|plant|build|give me|i want|i['’]d like) (?:(?:a second|another)(?: one)?|(\d+|one|two|three|four|five|six)(?: (?:more|others?|extra))?)(?: please| then| too)*(?= *(?:[.,!]|$)| (?:by|near|next|on|at|in|behind)\b)/i,
} as const

/** "One more wouldn't hurt", "il en faudrait une de plus". */
const ONE_MORE = /\b(one more|another one|(?:encore )?une?(?= (?:de|en) plus\b))/i

/** "Again", "a bit more", "encore un peu, jusqu’à la piscine": what was done is done again, with what is said besides. */
const MORE_OF_IT =
  /^(?:(?:and|et|ok|still|encore|just|yet|juste) )*(?:(?:a |un )?(?:little |tiny )?(?:bit|peu|little) ?(?:more|further|plus)?|(?:some )?more|further|davantage|again|once more|(?:encore|again)(?: une fois| plus)?|(?:even )?(?:bigger|wider|taller) still|even (?:bigger|wider|taller)|encore plus (?:grand|large|haut)e?s?)[ .!]*(?:please|pls|stp|svp)?(?=[ .!]*$| ?[,;.!]| (?:and|et|up to|jusqu)(?!\p{L}))/iu
/** "The roof again", "murs, encore", "encore le toit". */
const MORE_OF_THAT =
  /^(?:(?:the |my |les? |la |l[’'])?[\p{L}-]+,? (?:encore|again|once more)|(?:encore|again),? (?:the |my |les? |la |l[’'])?[\p{L}-]+)(?: une fois| un peu| a bit)?[ .!]*$/iu

/** "Encore 1 m", "another metre", "2 m more". */
const LENGTH_MORE =
  /^(?:(?:et |and )?(?:encore|another|again) (?=\S*(?:\d|m[eè]t|une? ))|(?=.* (?:more|further|de plus|plus loin)\W*$))(\S+ ?c?m|(?:une? )?m[eè]t\p{L}+)(?: more| further| de plus| plus loin)?[ .!]*$/iu
const LENGTH = /(?<!\S)\S+ ?(?:c?m|met\w+|mètres?)(?!\p{L})/iu

/** Null where nothing was changed by a step. */
function stepAgain(prompt: string, history: readonly string[], language: Language): string | null {
  const isOfThat = MORE_OF_THAT.test(prompt)
  const length = LENGTH_MORE.exec(prompt)?.[1]?.replace(/^(?:une? )?m[eè]t\p{L}+/iu, '1 m')
  if (!isOfThat && !length && !MORE_OF_IT.test(prompt)) return null
  const before = history.findLast((one) => !MORE_OF_IT.test(one) && !MORE_OF_THAT.test(one)) ?? ''
  const [named] = isOfThat ? findNouns(readRequest(prompt, language)) : []
  const steps = before.split(/[,;.!?]|(?<!\p{L})(?:et|and)(?!\p{L})/iu).filter((part) => {
    const tokens = readRequest(part, language)
    const isStep = STEADY.has(takeVerb(tokens).said) || saysShade({ doing: [], tokens, word: [] })
    return isStep && (!isOfThat || findNouns(tokens).some(({ id }) => id === named?.id))
  })
  const again = steps.map((part) => part.trim()).join(', ')
  if (again && length)
    return LENGTH.test(again)
      ? again.replace(LENGTH, length)
      : `${again} ${language === 'fr' ? 'de' : 'by'} ${length}`
  return again && (isOfThat ? again : prompt.replace(MORE_OF_IT, () => again))
}

/** "Et une deuxième à côté", after a patio door. */
const ANOTHER_ONE =
  /^(?:(?:and|et|puis) )?(?:(?:encore )?une? (?:deuxi[eè]me|seconde?|autre)|another(?: one)?|a second(?: one)?|one more)(?: (?:pareille?|[aà] c[oô]t[eé]|next to it|beside it|too))*[ .!]*(?:please|pls|stp|svp)?[ .!]*$/iu
const STEADY = new Set<Verb | null>(['move', 'larger', 'smaller', 'turn'])

/** "Make it 6 by 6" after "how big is the garage?". */
const IT = /\b(make|paint|fais|agrandis|peins)[ -](?:it|l[ae])(?![\p{L}])/iu

/** The one room that an answer tells of: "Bedroom 3: 11.1 m²." */
const ONE_ROOM = /^(\p{L}[^:,.]*?)\s?: [\d.,]+\s(?:m²)[^,]*$/u
const THE_ROOM =
  /\b((?:re)?paint|make|(?:re)?peins|(?:re)?peignez|fais|mets|mettez|passe[rz]?|agrandis)[ -](?:it|l[ae])(?![\p{L}])/iu
const IN_THE_ROOM = /(?<!\p{L})(?:dedans|in there|in it|in that one)(?!\p{L})/iu

/** "Paint it green", "mets du parquet dedans" after "which is the largest bedroom?". */
function withRoomTold(prompt: string, lastAnswer: string, language: Language): string {
  const room = ONE_ROOM.exec(lastAnswer)?.[1]?.toLowerCase()
  if (!room) return prompt
  const [the, inside] = language === 'fr' ? ['la', 'dans la'] : ['the', 'in the']
  return prompt.replace(THE_ROOM, `$1 ${the} ${room}`).replace(IN_THE_ROOM, `${inside} ${room}`)
}

/** "Add one then" after "is there a garage?", or once the bench is back where it was. */
function withThingAskedAbout(
  prompt: string,
  history: readonly string[],
  language: Language,
  { selection }: Scene,
): string {
  const adding = (thing: Noun) =>
    prompt.replace(ADD_SOME[language], (_, verb: string, count = '1') =>
      [verb, count, nameOf(NOUNS[thing], language)].join(' '),
    )
  const before = history.at(-1) ?? ''
  const asked = readRequest(before, language)
  const again = stepAgain(prompt, history, language)
  if (again) return again
  const named = findNouns(asked)
  const isOpening =
    named.some(({ id }) => isIn(OPENINGS, id) || id === 'glazing') && !named.some(({ id }) => isOutdoors(id))
  if (isOpening && takeVerb(asked).said === 'make' && ANOTHER_ONE.test(prompt)) return before
  const isAsked = isQuestion(asked) || /\?\s*$/.test(before)
  const things = findNouns(asked).filter(({ id }) => id !== 'storeys' && id !== 'groundFloor')
  const isCounted = asked.some(({ text }) => text === 'combien' || text === 'many') // "how many windows in the lounge?"
  const wasMade = things.some(({ id }) => selection.some((one) => !one.isHouse && isCalled(one, id)))
  if (isAsked && wasMade && !isQuestion(asked)) return prompt // "can I have lavender by the terrace?" had some planted
  const thing = isAsked ? things.at(isCounted ? 0 : -1) : undefined
  const selected = selection[0]?.noun ?? null
  const isSelected = isOutdoors(selected) && !lastSaid(history, language).some(isMade)
  if (!thing) return isSelected ? adding(selected!) : prompt
  if (isIn(HOUSES, thing.id)) return prompt
  const name = nameOf(NOUNS[thing.id], language)
  if (isIn(HOUSE_PARTS, thing.id) && IT.test(prompt))
    return prompt.replace(IT, language === 'fr' ? `$1 le ${name}` : `$1 the ${name}`)
  if (ONE_MORE.test(prompt) && findNouns(readRequest(prompt, language)).length === 0)
    return prompt.replace(ONE_MORE, (said) => `${said.replace(/ one$/i, '')} ${name}`)
  return adding(thing.id)
}

const MEANT =
  /^(?:(?:no|non|sorry|pardon)[ ,]+)?((?:the|my|our|la|les?|ma|mon|mes|nos|notre) \p{L}[\p{L} ]*|l['’]\p{L}+),? (?:i mean|i meant|je (?:veux|voulais) dire)[ .!]*$/iu
const PRONOUN = { fr: /(?<=\p{L})-l(?:a|es?)(?!\p{L})/iu, en: /\b(?:it|that|them)\b/i } as const

/** "Make it bigger", then "the pool I mean". */
function withThingMeant(prompt: string, before: string, language: Language): string {
  const thing = MEANT.exec(prompt)?.[1]
  if (!thing || !before || findNouns(readRequest(before, language)).length > 0) return prompt
  const said = before.replace(PRONOUN[language], ` ${thing}`)
  return said === before ? `${thing} ${before}` : said
}

/** "What would fit between the shed and the pool?", then "put a pergola there". */
function withPlaceAskedAbout(prompt: string, history: readonly string[], language: Language): string {
  const before = history.at(-1) ?? ''
  const place = /(?<!\p{L})(?:between|entre) [^?.!,;]+/iu.exec(before)?.[0].trim()
  return place && isQuestion(readRequest(before, language))
    ? prompt.replace(language === 'fr' ? /(?<![\p{L}-])là(?![\p{L}-])/iu : /\b(?:in )?there\b/i, place)
    : prompt
}

/** "Something like honey" asks for nothing to be made. */
const LIKENING = /^(?:something|a bit|more|rather)? ?like /i

/** "Change the colour of the front door", then "like honey": null where it was said of several things. */
function paintedAs(colour: string, before: string, language: Language): string | null {
  const tokens = readRequest(before, language)
  const [thing, ...others] = findNouns(tokens).filter(({ id }) => !isIn(HOUSES, id))
  if (!thing || others.length > 0) return null
  const from = Math.max(thing.from - 1, 0) // with its article
  const named = before.slice(tokens[from]!.start, tokens[thing.to - 1]!.end)
  return `${language === 'fr' ? 'peins' : 'paint'} ${named.toLowerCase()} ${colour}`
}

/** "Pas blanc ! Un ton sable" answers with the second half. */
const withoutRefusals = (prompt: string) =>
  prompt
    .split(/(?<=[!.;,])/)
    .filter((part, _, { length }) => length === 1 || !/^\s*(?:pas|not|non?|surtout pas)\b/i.test(part))
    .join('')
    .trim()

export function completed(
  prompt: string,
  scene: Scene,
  language: Language,
  { history, lastAnswer = '' }: AiRequest,
): string {
  const painted = new RegExp(`^${say('whatPainted', language, { colour: '(.+)' }).split('?')[0]}`).exec(
    lastAnswer,
  )
  const answered = readRequest(prompt, language)
  if (painted?.[1] && findNouns(answered).length > 0 && takeVerb(answered).said === null)
    return `${prompt.replace(/[.! ]+$/, '')} ${painted[1].trim()}` // "the front door"
  if (saidGoingAhead(prompt, language) === '' && asksForRoom(readRequest(history.at(-1) ?? '', language)))
    return withItsThing(answered, readRequest(history.at(-1)!, language), language)
  const { said } = takeVerb(answered)
  const isAnswer =
    ASKING.some((question) => lastAnswer.includes(say(question, language))) &&
    findNouns(readRequest(prompt, language)).length === 0 &&
    (said === null || LIKENING.test(prompt))
  const before = history.at(-1) ?? ''
  return isAnswer
    ? (ASKING_COLOUR.some((question) => lastAnswer.includes(say(question, language))) &&
        paintedAs(withoutRefusals(prompt), before, language)) ||
        `${before.replace(OTHER_COLOUR, '')} ${prompt}`
    : withPlaceAskedAbout(
        withThingAskedAbout(
          withRoomTold(withThingMeant(prompt, before, language), lastAnswer, language),
          history,
          language,
          scene,
        ),
        history,
        language,
      )
}
