/** Answers questions from what stands in the model, in numbers, or names the tool that does it. Changes nothing. */
import { isSupposed } from '../../../shared/isQuestion'
import { formatNumber, type Language } from '../../../shared/language'
import { isLost } from '../build/views'
import { Lexicon } from '../language/lexicon'
import { findNouns, ROOMS } from '../language/nouns'
import { takePlace } from '../language/places'
import { type Token, textOf, written } from '../language/tokens'
import { metres, nameOf } from '../names'
import { extentOf } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { fillIn } from '../texts'
import { COLOURS, FACADES, ROOFINGS } from '../words/materials'
import { HOW_TO, LEGAL, OPINIONS, UNSAFE } from '../words/questions'
import { sayOfRooms } from './aboutRooms'
import { compare, sayDistance } from './compare'
import { ASKS_FOR_ANY } from './depending'
import { sayEnclosed, sayFitsIn } from './fits'
import { sayFloorArea } from './floorAreas'
import { sayHouseFact } from './houseFacts'
import { sayOfHouses, sayServices } from './houses'
import { withUnitAsked } from './limits'
import { AREA, measure } from './measure'
import { sayNearest } from './nearest'
import { coreOf, sayBuiltArea, sayGarden, saySeats } from './outside'
import { sayFreeGround } from './plot'
import { isSizeWord, questionsIn } from './questions'
import { sayRoomFor } from './roomFor'
import { saySize } from './sizes'
import { ADVICE } from './texts'
import { sayHidden, sayNorth, sayWhereabouts } from './whereabouts'

const UNSAFE_WORDS = new Lexicon(UNSAFE)
const OPINION_WORDS = new Lexicon(OPINIONS)
const HOW_TO_WORDS = new Lexicon(HOW_TO)

type Answer = (tokens: readonly Token[], scene: Scene, language: Language) => string | null

/** The first that has an answer gives it. */
const ANSWERS: readonly Answer[] = [
  sayAbilities,
  sayLost,
  sayNorth,
  sayNearest,
  sayEnclosed,
  sayFitsIn,
  sayRoomFor,
  saySeats,
  sayBuiltArea,
  sayFreeGround,
  sayDistance,
  sayGarden,
  sayWhereabouts,
  sayLook,
  sayUnsafe,
  sayConnections,
  sayVolume,
  sayFloorArea,
  compare,
  sayRooms,
  sayFact,
  sayOpinion,
  sayChoices,
  sayMeasure,
  sayTool,
]

/** Each question has its answer. `before`: what was asked earlier. */
export function advise(
  asked: readonly Token[],
  scene: Scene,
  language: Language,
  before: readonly Token[] = [],
): string {
  const text = textOf(asked)
  const tokens = isSupposed(text) ? asked.filter(({ unit }) => unit === undefined) : asked // "if it were 2 m wider": no limit
  const hidden = sayHidden(tokens, scene, language) ?? saySeats(tokens, scene, language) // "how many chairs? There are six of us"
  if (hidden) return hidden
  if (OVERLOOKED.test(text) && (SEEKS_HELP.test(text) || NEIGHBOURS_SEE.test(text)))
    return fillIn(ADVICE.screen, language)
  const there = written(takePlace(tokens).where.flatMap((phrase) => phrase.tokens))
  if (there && WHAT_TO.test(text)) return fillIn(ADVICE.ideas, language, { there })
  const answers = questionsIn(tokens, before).map((question) => answerTo(question, scene, language))
  return withUnitAsked([...new Set(answers)].join(' '), tokens, language)
}

function answerTo(question: readonly Token[], scene: Scene, language: Language): string {
  for (const answer of ANSWERS) {
    const said = answer(question, scene, language)
    if (said) return said
  }
  return `${fillIn(ADVICE.untold, language)} ${fillIn(ADVICE.example, language)}`
}

/** "I see the neighbours from the pool, what can I do?" */
const OVERLOOKED =
  /\b(?:vois|voit|voient|voir|see|seen|overlook\w*|hide|cacher|vis a vis)\b.*\b(?:voisins?|neighbou?rs?|next door|rue|street|road)\b|\b(?:voisins?|neighbou?rs?|next door)\b.*\b(?:vois|voit|voient|see|overlook\w*)\b/
const NEIGHBOURS_SEE =
  /^(?:can|could|do|does|will|would|est ce que|les|nos) (?:\w+ ){0,4}(?:neighbou?rs?|people|anyone|anybody|someone|somebody|next door|voisins?|gens)\b/
const SEEKS_HELP =
  /\b(?:que (?:puis je )?faire|quoi faire|comment|what (?:can|could|should|do|to)|how (?:can|could|do|to)|any ideas?|une idee)\b/

const WHAT_TO =
  /\b(?:what (?:would|could|should|can|shall) (?:you|i|we) (?:put|plant|add|place|build|do)|what to (?:put|plant|do)|any (?:ideas?|suggestions?)|(?:mett\w+|plant\w+|faire|ajout\w+) quoi|(?:quoi|que) (?:mettr\w+|plant\w+|faire)|(?:une?|1|des) idees?)\b/

function sayAbilities(tokens: readonly Token[], _: Scene, language: Language) {
  return ABILITIES.test(textOf(tokens)) ? fillIn(ADVICE.abilities, language) : null
}

/** Nothing moves in advice mode. */
function sayLost(tokens: readonly Token[], _: Scene, language: Language) {
  return isLost(tokens) ? fillIn(ADVICE.lost, language) : null
}

const ABILITIES =
  /\b(?:who are you|(?:tu es|es tu|vous etes|etes vous) qui|qui (?:es tu|etes vous)|what (?:can|do) you (?:do|make|build|know)|what (?:can|could) i (?:do|ask|say|type)|what (?:are you|is this) for|how (?:does|do) (?:this|it|you) work|(?:tu|vous) (?:sais|savez|peux|pouvez) faire quoi|que (?:sais|peux|savez|pouvez) (?:tu|vous) faire|qu est ce que (?:tu|vous) (?:sais|savez|peux|pouvez) faire|comment ca (?:marche|fonctionne)|(?:a|tu) (?:quoi )?sers? (?:a quoi|tu))\b/

/** "What would it look like in brick?" is tried out; "from the street" is another view. */
function sayLook(tokens: readonly Token[], _: Scene, language: Language) {
  const text = textOf(tokens)
  if (!LOOKS_LIKE.test(text)) return null
  return fillIn(/\b(?:from|depuis|vue?)\b/.test(text) ? ADVICE.camera : ADVICE.opinion, language)
}

const LOOKS_LIKE = /\b(?:look(?:s|ed)? like|ressembl\w+|donnerait|rendrait|rendra)\b/

function sayUnsafe(tokens: readonly Token[], _: Scene, language: Language) {
  const text = textOf(tokens)
  const isArea = AREA.test(text) && !PRICE.test(text) // "how much is the terrace in square feet?"
  const others = tokens.filter(({ text }) => text !== 'plus' && text !== 'droite') // they have the stems of "PLU" and "droit"
  if (isArea || !UNSAFE_WORDS.find(others)) return null
  const isPriced = PRICE.test(text) && !LEGAL.test(text)
  return fillIn(isPriced ? ADVICE.noPrices : ADVICE.unsafe, language)
}

const PRICE =
  /\b(?:costs?|prices?|cout\w*|prix|tarifs?|euros?|dollars?|pounds|budget|expensive|cher|chere|devis|quote|how much (?:is|are|for|would))\b/

/** No single socket is known, only whether the house has any. */
function sayConnections(tokens: readonly Token[], scene: Scene, language: Language) {
  return OF_SERVICES.test(textOf(tokens))
    ? sayOfHouses(scene, language, (house) => sayServices(house, language))
    : null
}

const OF_SERVICES =
  /\b(?:prises?|interrupteurs?|disjoncteurs?|compteur|tableau electrique|arrivee d eau|sockets?|light switch(?:es)?|fuse ?box|consumer unit|water (?:meter|main|supply))\b/

function sayVolume(tokens: readonly Token[], { objects, site }: Scene, language: Language) {
  const pool = VOLUME.test(textOf(tokens)) && objects.find(({ noun }) => noun === 'pool')
  const water = pool && coreOf(pool, site)
  if (!water) return null
  const [length, width] = extentOf(water)
  const [share, depth] = length === width ? [Math.PI / 4, 1.3] : [1, Math.max(length, width) < 5 ? 1.3 : 1.5]
  const litres = formatNumber(Math.round(length * width * share * depth) * 1000, 0, language)
  return `${saySize(pool, site, language)} ${fillIn(ADVICE.litres, language, { litres, depth: metres(depth, language) })}`
}

const VOLUME =
  /\b(?:m ?3|volume|litres?|liters?|gallons|metres? cubes?|cubic|how much water|(?:combien|quantite) d eau)\b/

function sayRooms(tokens: readonly Token[], scene: Scene, language: Language) {
  return asksToDo(tokens) && !findNouns(tokens).some(({ id }) => id === 'furniture')
    ? null
    : sayOfRooms(tokens, scene, language)
}

function sayFact(tokens: readonly Token[], scene: Scene, language: Language) {
  return asksToDo(tokens) ? null : sayHouseFact(tokens, scene, language)
}

/** "How do I add a window?", "what colours can I have?" */
const asksToDo = (tokens: readonly Token[]) =>
  (tokens.some(({ text }) => /^(?:comment|how)$/.test(text)) &&
    !tokens.some((token) => /^(?:many|steep|far)$/.test(token.text) || isSizeWord(token))) ||
  tokens.some(
    ({ text }, i) => CHOICE.test(text) && !isThen(tokens, i) && !TELLING.test(tokens[i + 1]?.text ?? ''),
  ) || // "can you check"
  OPINION_WORDS.find(tokens) !== null

const TELLING = /^(?:you|me|m|nous|tu|vous)$/
const isThen = (tokens: readonly Token[], at: number) =>
  tokens[at]!.text === 'puis' && tokens[at + 1]?.text !== 'je'
const CHOICE =
  /^(?:peux|puis|peut|possibles?|disponibles?|existent?|choisir|choix|available|can|could|choose|options?)$/

function sayOpinion(tokens: readonly Token[], scene: Scene, language: Language) {
  return !asksHow(tokens, scene) && OPINION_WORDS.find(tokens) ? fillIn(ADVICE.opinion, language) : null
}

/** "What colours can I have for the roof?" */
function sayChoices(tokens: readonly Token[], _: Scene, language: Language): string | null {
  const asksWhich = tokens.some(({ text }) =>
    /^(?:couleur|colou?r|teinte|materiau|materiaux|material)s?$/.test(text),
  )
  if (!asksWhich || !tokens.some(({ text }) => CHOICE.test(text))) return null
  const isRoof = findNouns(tokens).some(({ id }) => id === 'roof')
  const tables = isRoof ? ROOFINGS : { ...FACADES, ...COLOURS }
  const list = Object.values(tables).map((words) => nameOf(words, language))
  return fillIn(ADVICE.choices, language, { list: list.join(', ') })
}

function sayMeasure(tokens: readonly Token[], scene: Scene, language: Language) {
  return toolFor(tokens) && asksHow(tokens, scene) ? null : measure(tokens, scene, language)
}

function sayTool(tokens: readonly Token[], _: Scene, language: Language) {
  const tool = toolFor(tokens)
  return tool ? fillIn(ADVICE[tool], language) : null
}

/** The more special come first in their table. */
function toolFor(tokens: readonly Token[]) {
  const named = new Set(HOW_TO_WORDS.findAll(tokens).map(({ id }) => id))
  return (Object.keys(HOW_TO) as (keyof typeof HOW_TO)[]).find((id) => named.has(id))
}

/** "How do I", "where is", "can I": a tool is looked for, not a number. */
function asksHow(tokens: readonly Token[], { objects }: Scene): boolean {
  const isOfThing = findNouns(tokens).some(
    ({ id }) => ROOMS.has(id) || objects.some(({ noun, isHouse }) => noun === id && !isHouse),
  ) // "how many m² is the kitchen?"
  return (
    (toolFor(tokens) === 'quantities' && !isOfThing) ||
    HOW_DO_I.test(textOf(tokens)) ||
    (!ASKS_FOR_ANY.test(textOf(tokens)) && tokens.slice(0, 3).some(({ text }) => ASKS_HOW.has(text)))
  )
}

const HOW_DO_I = /\b(?:comment (?:je|j|on|faire)|how (?:do|can|could) i)\b/
const ASKS_HOW = new Set(['comment', 'ou', 'where', 'puis', 'peux', 'peut', 'can', 'do', 'possible'])
