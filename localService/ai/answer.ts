/** The local architect: reads a request by rules and answers it, without a language model or a network. */
import { type Conditional, partConditions } from '../../shared/conditions'
import { leavesItOpen, type Parted, partQuestions } from '../../shared/isQuestion'
import type { Language } from '../../shared/language'
import { redoesGarden } from '../../shared/phrases/gardenAnew'
import { asWritten } from '../../shared/typed'
import { advise } from './advice/advise'
import { saidGoingAhead, sayAmount, wishNeeded } from './advice/amounts'
import { dependingWish, pointsToIt, withItsThing, withSizeWanted } from './advice/depending'
import { isQuestion } from './advice/isQuestion'
import { sayHouseOnPlot } from './advice/plot'
import { asksForRoom } from './advice/roomFor'
import { ADVICE } from './advice/texts'
import { saySun } from './advice/whereabouts'
import { answerRequest } from './build/answerRequest'
import { OTHER_COLOUR } from './build/askBack'
import { MODEL, type Reply } from './build/draft'
import { isCalled } from './build/find'
import { withFrontMeant } from './build/house/frontMeant'
import { proposalFor, withHomeDescribed } from './build/newHouse/homeMeant'
import { withGardenMeant } from './build/outside/gardenMeant'
import { withNeedsServed } from './build/outside/needsMeant'
import { isOutdoors } from './build/outside/outdoors'
import { withWayMeant } from './build/outside/waysMeant'
import { withGroupsNamed } from './build/rearrange/groups'
import { withPlainMoves } from './build/rearrange/plainMoves'
import { answerApart } from './build/talk/apartFromIt'
import { findChosenName } from './build/talk/chosenName'
import { lastSaid } from './build/talk/lastSaid'
import { isMade } from './build/talk/otherNumber'
import { askedOfIt, secondRequest } from './build/talk/secondRequest'
import { isStillRefused } from './build/talk/stillRefused'
import { turnBack } from './build/turnBack'
import { isLost } from './build/views'
import { withListParted } from './language/lists'
import { findNouns } from './language/nouns'
import { isSmallTalk, takeVerb } from './language/takeVerb'
import { textOf } from './language/tokens'
import { hasDetail, readRequest, withoutSlips } from './language/vocabulary'
import { nameOf } from './names'
import type { AiRequest } from './request'
import { readScene, type Scene } from './scene/scene'
import { fillIn, say } from './texts'
import { HOUSE_PARTS, HOUSES } from './words/houses'
import { isIn, NOUNS, type Noun } from './words/nouns'
import { OPENINGS } from './words/objects'
import type { Verb } from './words/verbs'

const THANKS = new Set(
  'merci super parfait genial bravo thanks thank great perfect cheers brilliant'.split(' '),
)

/** Said of a step, and never of what is selected. */
const TAKES_BACK = /\b(?:undo|annul(?:e|es|er|ez)|revert)\b/

/** Whatever the model looks like. */
const NEVER_TOLD = /\b(?:costs?|prices?|euros|pounds|dollars|cout\w*|prix)\b/

/** "Which one did you remove?": the last answer says it. */
const AS_TU = /\b(?:as[- ]tu|tu as|avez[- ]vous|vous avez) \S+(?:é|i|u|is|it)e?s? ?\?*$/i

/** Questions whose answer completes what was asked before. */
const ASKING = ['howMuch', 'howManyDegrees', 'whichColour', 'whichPaint'] as const
const ASKING_COLOUR = ['whichColour', 'whichPaint'] as const

export function answer(typed: AiRequest, language: Language): Reply {
  const scene = readScene(typed.context)
  const isBare = scene.objects.every(({ noun }) => noun === 'land')
  const written = asWritten(withoutSlips(typed.prompt, language), language, isBare)
  const conditional = typed.mode === 'build' ? partConditions(written) : null
  if (conditional) return answerConditional(typed, conditional, language)
  const sent = { ...typed, prompt: withListParted(written, language) }
  const isBuilding = sent.mode === 'build'
  const before = sent.history.at(-1)
  const apart = isBuilding && before !== undefined ? answerApart(typed, sent.prompt, language, answer) : null
  if (apart) return apart
  const goOn = isBuilding ? secondRequest : askedOfIt
  const moved = withPlainMoves(withGroupsNamed(sent.prompt, scene, language), scene, language)
  const isFirst = before === undefined
  const needed = isFirst ? moved : withNeedsServed(moved, { language, scene }) // before its reason is left out
  const plain = isBuilding ? { ...sent, prompt: needed } : sent
  const isMixed = isBuilding && partQuestions(plain.prompt) !== null // the wish in it goes on by itself
  const heard = isFirst || isMixed ? plain : { ...plain, prompt: goOn(plain, language) }
  const said = completed(heard, language, scene)
  const meant = isBuilding ? withWishMeant(said, sent, scene, language) : said
  const prompt = (isBuilding && proposalFor(said, scene, language)) || meant
  const request = { ...heard, prompt, isGardenRedone: redoesGarden(sent.prompt) }
  const tokens = readRequest(request.prompt, language)
  const parted = request.mode === 'build' ? partQuestions(request.prompt) : null
  const told =
    sayHouseOnPlot(tokens, scene, language, parted && (parted.before || parted.after)) ??
    (parted ? null : saySun(sent.prompt, tokens, scene, language))
  const known = told ? { actions: [], message: told, model: MODEL } : answerAmount(request, scene, language)
  if (known) return known
  const depending = request.mode === 'build' ? dependingWish(tokens, scene, language) : null
  if (depending) {
    const said = depending.question.length > 0 ? `${advise(depending.question, scene, language)} ` : ''
    if (!depending.wish) return { actions: [], message: said.trim(), model: MODEL }
    const reply = answer({ ...request, prompt: depending.wish, history: [] }, language)
    return { ...reply, message: said + reply.message }
  }
  if (parted) return answerBoth(parted, request, scene, language)
  const isOfView = tokens.some(({ text }) => text === 'vue' || text === 'view')
  if (tokens.length > 0 && isSmallTalk(tokens) && !isOfView && !isQuestion(tokens)) {
    const isThanks = tokens.some(({ text }) => THANKS.has(text))
    return { actions: [], message: say(isThanks ? 'thanks' : 'hello', language), model: MODEL }
  }
  if (request.mode === 'ask' || leavesItOpen(prompt) || (isQuestion(tokens) && !isLost(tokens))) {
    const asksWhatWasDone =
      tokens.some(({ text }, i) => text === 'did' && tokens[i + 1]?.text === 'you') &&
      !tokens.some(({ text }) => text === 'many' || text === 'much') // "how many bedrooms did you give me?"
    if ((asksWhatWasDone || AS_TU.test(request.prompt)) && request.lastAnswer)
      return { actions: [], message: request.lastAnswer, model: MODEL }
    const told = advise(tokens, scene, language, readRequest(request.history.at(-1) ?? '', language))
    const message = isQuestion(tokens) ? told : wishInAdviceMode(request, scene, language, told)
    return { actions: [], message, model: MODEL }
  }
  if (TAKES_BACK.test(textOf(tokens)) && findNouns(tokens).length === 0 && !hasDetail(tokens))
    return { actions: [], message: fillIn(ADVICE.undo, language), model: MODEL } // the application knows the steps
  const name = findChosenName(request.prompt, request.lastAnswer ?? '')
  if (name) return { actions: [], message: say('wholeRequest', language, { name }), model: MODEL }
  if (!scene.target && isStillRefused(tokens, request, language))
    return { actions: [], message: request.lastAnswer!, model: MODEL }
  const reply = answerRequest(request, scene, language)
  return { ...reply, actions: turnBack(reply.actions, scene.site.turn) }
}

/** "A pool if there is room, otherwise a hot tub": the second is made only where the first isn’t. */
function answerConditional(
  request: AiRequest,
  { wish, otherwise, unchecked }: Conditional,
  language: Language,
): Reply {
  const build = (prompt: string) => answer({ ...request, prompt }, language)
  const first = build(wish)
  const isDone = first.actions.length > 0
  const second = otherwise && !isDone ? build(otherwise.replace(/ (?:if|si|s['’]) ?.*$/iu, '')) : null
  if (second && second.actions.length > 0) return { ...second, message: `${first.message} ${second.message}` }
  const notes = [
    isDone && otherwise && say('oneIsEnough', language, { what: otherwise.trim() }),
    isDone && unchecked && say('unchecked', language, { what: unchecked.trim() }),
  ]
  return { ...first, message: [first.message, ...notes.filter(Boolean)].join(' ') }
}

/** What somebody wishes for, in plainer words: each step reads what the one before has made of it. */
function withWishMeant(said: string, sent: AiRequest, scene: Scene, language: Language): string {
  const described = withHomeDescribed(said, scene, language)
  if (partQuestions(described)) return described // the wish in it is read by itself
  const front = withFrontMeant(described, scene, language)
  const ways = withWayMeant(front, scene, language)
  const needed = withNeedsServed(ways, { language, scene })
  return withGardenMeant(needed, { ...sent, language, scene })
}

/** "How big is the pool? Two loungers beside it": what is asked, and what is to be done. */
function answerBoth(
  { before, wish: wished, after, isSure }: Parted,
  request: AiRequest,
  scene: Scene,
  language: Language,
): Reply {
  const told = (question: string) => {
    const tokens = readRequest(question, language)
    return saySun(question, tokens, scene, language) ?? advise(tokens, scene, language)
  }
  const [asked, wish] = [readRequest(before, language), readRequest(wished, language)]
  const said = before ? `${told(before)} ` : ''
  const sized = withSizeWanted(wish, asked, scene, language)
  if (sized === '') return { actions: [], message: said + fillIn(ADVICE.enough, language), model: MODEL }
  const isOfIt = isSure || pointsToIt(wish, language)
  const meant = sized ?? (isOfIt ? withItsThing(wish, asked, language) : wished)
  const reply = answer({ ...request, prompt: meant }, language)
  if (!isSure && reply.actions.length === 0)
    return { actions: [], message: told(request.prompt), model: MODEL }
  if (!NEVER_TOLD.test(after))
    return { ...reply, message: said + reply.message, ...(after && { question: after }) }
  return { ...reply, message: `${said}${reply.message} ${told(after)}` }
}

/** Nothing is changed in advice mode; whoever wishes for something there is told where it is done. */
function wishInAdviceMode(request: AiRequest, scene: Scene, language: Language, told: string): string {
  const isTold = !told.includes(fillIn(ADVICE.untold, language))
  if (isTold && /\?\s*$/.test(request.prompt)) return told
  const { actions, message } = answerRequest(request, scene, language)
  if (actions.length > 0) return fillIn(ADVICE.inBuildMode, language)
  return message === say('unknown', language) ? told : message
}

/** "How much fence do I need? Put it up", and "ok, do it" after it. */
function answerAmount(request: AiRequest, { site }: Scene, language: Language): Reply | null {
  const { prompt, history, mode } = request
  const end = prompt.indexOf('?') + 1 || prompt.length
  const now = wishNeeded(prompt.slice(0, end), language)
  const details = saidGoingAhead(now ? prompt.slice(end) : prompt, language)
  const thing = now || (details !== null && wishNeeded(history.at(-1) ?? '', language))
  if (!thing || wishNeeded(thing, language)) return null
  const build = (prompt: string) => answer({ ...request, mode: 'build', history: [], prompt }, language)
  const said = build(thing)
    .actions.flatMap((action) => sayAmount(action, site, language) ?? [])
    .join(' ')
  if (!said || details === null || mode === 'ask')
    return said ? { actions: [], message: said, model: MODEL } : null
  const reply = build(details ? `${thing}, ${details}` : thing)
  return { ...reply, message: now ? `${said} ${reply.message}` : reply.message }
}

/** "Add one then", "mets-en 2 de plus", "a second one by the pool": what they count was named before. */
const ADD_SOME = {
  fr: /(?<!\p{L})((?:r?ajout|(?:re)?met|plant|pos|fai|construi)\p{L}*)[ -](?:m['’])?en (\d+|une?|deux|trois|quatre|cinq|six)(?: (?:deuxième|seconde?|autres?))?(?: (?:de|en) plus)?(?!\p{L})/iu,
  en: /\b(add|put(?: in)?|plant|build|give me|i want|i['’]d like) (?:(?:a second|another)(?: one)?|(\d+|one|two|three|four|five|six)(?: (?:more|others?|extra))?)(?: please| then| too)*(?= *(?:[.,!]|$)| (?:by|near|next|on|at|in|behind)\b)/i,
} as const

/** "One more wouldn't hurt", "il en faudrait une de plus". */
const ONE_MORE = /\b(one more|another one|(?:encore )?une?(?= (?:de|en) plus\b))/i

/** "A bit more", "encore un peu, jusqu’à la piscine": what was done is done again, with what is said besides. */
const MORE_OF_IT =
  /^(?:(?:and|et|ok|still|encore|just|yet|juste) )*(?:(?:a |un )?(?:little |tiny )?(?:bit|peu|little) ?(?:more|further|plus)?|(?:some )?more|further|davantage|(?:even )?(?:bigger|wider|taller) still|even (?:bigger|wider|taller)|encore plus (?:grand|large|haut)e?s?)[ .!]*(?:please|pls|stp|svp)?(?=[ .!]*$| ?[,;.!]| (?:and|et|up to|jusqu)(?!\p{L}))/iu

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
  const done = before.split(/[,;.!?]/).find((part) => STEADY.has(takeVerb(readRequest(part, language)).said))
  if (done && MORE_OF_IT.test(prompt)) return prompt.replace(MORE_OF_IT, () => done.trim())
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

/** "De 2 m vers le nord" after "De combien ?" still moves the bench. */
function completed(
  { prompt, history, lastAnswer = '' }: AiRequest,
  language: Language,
  scene: Scene,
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
