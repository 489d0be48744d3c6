/** Whether a clause speaks of the finishes of the house, and of nothing else. */
import { Lexicon } from '../../../language/lexicon'
import { articleBefore, findNouns, isPlural } from '../../../language/nouns'
import { takeVerb } from '../../../language/takeVerb'
import { type Token, textOf } from '../../../language/tokens'
import { unknownWords } from '../../../language/vocabulary'
import { UNDECIDED } from '../../../words/finishes'
import { PLANTS } from '../../../words/garden'
import { ROOF_STYLES } from '../../../words/houses'
import { PATH_MATERIALS } from '../../../words/materials'
import { isIn } from '../../../words/nouns'
import { LINKS, STATING, VERBS } from '../../../words/verbs'
import { REST } from '../facadeSides'
import { WHICH } from '../whichRoom'
import type { Clause } from './clauses'
import { hasLook, type Part, type Phrase } from './phrases'
import { isNamed } from './subjects'

/**
 * `said`: as it stands. `told`: a part of the house is only named, to speak of it after ("the front door is a bit sad").
 * `other`: something else is asked for. `unclear`: a colour is named, and not all that it is said of is understood.
 */
type Meaning = 'said' | 'told' | 'other' | 'unclear'

const { make, paint, change, keep, replace } = VERBS
const CHANGING = [null, 'paint', 'make', 'change', 'keep'] as const
const ROOF_SHAPES = new Lexicon(ROOF_STYLES)
const GRAVEL = new Lexicon({ gravel: PATH_MATERIALS.gravier }) // it lies on the ground
const CHANGE_WORDS = new Lexicon({ make, paint, change, keep, replace })
const UNDECIDED_WORDS = new Lexicon(UNDECIDED)
const LINK_WORDS = new Lexicon(LINKS)
const BUILDING = /^(?:plant|seme|sow|grow|dig|creus|build|constru|bati|erect)/
const ADDING = /^(?:add|ajout|rajout|perce|install)/
const SHOWING = /^(?:montre|show$|voir$|see$)/ // "show me pearl grey", but not "the white house from behind"
const WISHING =
  /^(?:veu(?:t|lent)|voudrai(?:t|ent)|aimerai(?:t|ent)|reven?t?|wants?|fancies|insists|loves?|prefers?)$/
/** "It gets really dark by the front door". */
const NIGHTFALL =
  /\b(?:gets?|getting|fait) (?:(?:so|too|very|really|quite|trop|tres|vraiment|si) )?(?:dark|sombre|noir|nuit)\b/
const LESS = /^(?:less|moins|too|trop)$/
const COMPARING = /^(?:trop|too|plus|more|moins|less|assez|enough)$/ // "the roof is too steep" is a wish
const PAINTING = /^(?:re)?(?:paint|pein)/

/** Words after the part that are told as left aside; more tell of something else. */
const MOST_STRANGE = 3

/** "I can't decide between grey and green". */
export const isWeighing = (tokens: readonly Token[]) => UNDECIDED_WORDS.find(tokens) !== null

export function meaningOf(
  { tokens, isOld }: Pick<Clause, 'tokens' | 'isOld'>,
  phrases: readonly Phrase[],
  others: readonly Token[],
): { meaning: Meaning; strange: readonly Token[] } {
  if (isWeighing(tokens) || NIGHTFALL.test(textOf(tokens))) return { meaning: 'told', strange: [] }
  const { said, doing } = takeVerb(tokens)
  const wishing = tokens.findIndex(({ text }) => WISHING.test(text)) // "the twins want a pink bedroom"
  const strange = unknownWords(others).filter(
    (token) =>
      tokens.indexOf(token) > wishing &&
      !doing.includes(token) &&
      !isSteering(token, others) &&
      !tellsWhich(token, phrases),
  )
  const isOfRest = others.some(({ text }) => REST.test(text))
  if (isOfRest) return { meaning: phrases.some(hasLook) ? 'unclear' : 'said', strange: [] } // "the rest stays"
  const isOther =
    !(CHANGING.some((verb) => verb === said) || (isOld && said === 'replace')) ||
    doing.some(({ text }) => BUILDING.test(text)) ||
    tokens.some(({ unit, by }) => unit !== undefined || by !== undefined) ||
    ROOF_SHAPES.find(others) !== null ||
    GRAVEL.find(others) !== null ||
    findNouns(others).some(({ from }) => !doing.includes(others[from]!)) ||
    phrases.some((phrase) => isNewThing(phrase, tokens, doing))
  const isShown = tokens.some(({ text }) => SHOWING.test(text))
  const looks = phrases.flatMap(({ look }) => look)
  if (!isOther && isOld) return { meaning: 'told', strange: [] }
  if (tellsLook(phrases, tokens) || isTooMuch(tokens, looks)) return { meaning: 'told', strange }
  const isColoured = looks.some(({ like }) => !like) // "the fence like the shutters" is for others
  const isApart = doing.some(({ text }) => BUILDING.test(text)) || isOfThing(phrases, tokens, others) // "plant an oak"
  if (isOther || (isShown && phrases.some(isNamed)))
    return { meaning: isColoured && !isApart ? 'unclear' : 'other', strange }
  if (strange.length === 0) return { meaning: 'said', strange }
  if (!phrases.some(hasLook))
    return {
      meaning: said === null && !tokens.some(({ text }) => COMPARING.test(text)) ? 'told' : 'other',
      strange,
    }
  if (isSaidAfter(strange, phrases, tokens)) return { meaning: 'said', strange }
  const isOpinion =
    said === null &&
    !phrases.some(isNamed) &&
    articleBefore(tokens, tokens.indexOf(looks[0]!)) !== 'indefinite'
  return { meaning: isOpinion ? 'told' : 'unclear', strange } // "we have grown fond of slate"
}

/** "The shed in blue": the colour is its own. */
export function isOfThing(
  phrases: readonly Phrase[],
  tokens: readonly Token[],
  others: readonly Token[],
): boolean {
  const things = findNouns(others).map(({ from }) => articleBefore(tokens, tokens.indexOf(others[from]!)))
  return things.length > 0 && things.every((article) => article !== 'indefinite') && !phrases.some(isNamed)
}

/** "Too yellow", "less yellow": another colour is wanted. */
export const isTooMuch = (tokens: readonly Token[], looks: readonly Token[]) =>
  looks.length > 0 && LESS.test(tokens[tokens.indexOf(looks[0]!) - 1]?.text ?? '')

/** "Everything is grey", "the red door is awful" tell how it is, and wish for no grey. */
function tellsLook(phrases: readonly Phrase[], tokens: readonly Token[]): boolean {
  const looks = phrases.flatMap(({ look }) => look)
  return looks.length > 0 && (tokens.some(isStatement) || isJudged(tokens, looks))
}

/** "The white render looks cheap", "le crépi blanc, ça fait lotissement": why another is wanted. */
export const isJudged = (tokens: readonly Token[], [look]: readonly Token[]) =>
  look !== undefined && tokens.some(({ text }, i) => SEEMING.test(text) && i > tokens.indexOf(look))
const SEEMING = /^(?:fait|font|parait|paraissent|looks?|feels?|seems?)$/

/** "Est-ce qu'on peut avoir…", "is it possible" only ask politely. */
export const isStatement = ({ text }: Token, i: number, tokens: readonly Token[]) =>
  STATING.has(text) && !/^(?:ce|il|it|there)$/.test(tokens[i + 1]?.text ?? '')

/** "The biggest bedroom". */
const tellsWhich = ({ text }: Token, phrases: readonly Phrase[]) =>
  phrases.some(({ rooms }) => rooms.length > 0) && WHICH.some(({ words }) => words.test(text))

const isSteering = (token: Token, others: readonly Token[]) =>
  SHOWING.test(token.text) ||
  LINK_WORDS.matchAt([token], 0) !== null ||
  CHANGE_WORDS.matchAt(others, others.indexOf(token)) !== null

const COUNTED_ALONE: readonly Part[] = ['walls', 'windows', 'doors']

/** "A bedroom with blue walls", "a stone wall", "an olive by the kitchen" are yet to be made. */
function isNewThing(
  { parts, rooms, sides, isHouse, look, tokens, isOneWall }: Phrase,
  all: readonly Token[],
  doing: readonly Token[],
): boolean {
  if (
    (parts.length + rooms.length > 0 && isBesidePart(all, tokens, look)) ||
    (isHouse && /\bpeu de$/.test(textOf(all.slice(0, all.indexOf(tokens[0]!))))) // "un peu de vert autour de la maison"
  )
    return true
  if (parts.includes('shutters')) return false // they come with the colour
  const isPart = parts.length > 0
  const isOne = articleBefore(all, all.indexOf(tokens[0]!)) === 'indefinite' && !isPlural(tokens)
  if (doing.some(({ text }) => ADDING.test(text)) && (isPart || rooms.length > 0)) return true
  if (isOne && !isOneWall && (isPart ? parts.some((part) => COUNTED_ALONE.includes(part)) : isHouse))
    return true
  const isAhead = look.length > 0 && tokens[0] === look[0] // "an olive by the kitchen", not "bedroom 1 lilac"
  const isPlant = isAhead && findNouns(look).some(({ id }) => isIn(PLANTS, id))
  const isCounted = isAhead && all[all.indexOf(tokens[0]!) - 1]?.value !== undefined // "one olive front left"
  return (
    isPlant &&
    !isPart &&
    (isHouse || rooms.length > 0 || (isCounted && sides.length > 0)) &&
    !doing.some(({ text }) => PAINTING.test(text))
  )
}

/** "Red roses by the front door", "lavender by the blue shutters": the part only tells where. */
function isBesidePart(all: readonly Token[], tokens: readonly Token[], look: readonly Token[]): boolean {
  const last = all.indexOf(tokens.at(-1)!)
  return tokens[0] === look[0] && BESIDE.test(textOf(all.slice(all.indexOf(tokens[0]!), last)))
}
const BESIDE =
  /\b(?:(?:either|each|both) sides?|chaque cote|(?:2|deux) cotes|part et d autre|a?round|autour|by|near|beside|along|against|next|under|pres|devant|contre|sous|long)\b/

/** "The cladding to run vertically": but "the roof lights" and "the handle of the door" are other things. */
function isSaidAfter(
  strange: readonly Token[],
  phrases: readonly Phrase[],
  tokens: readonly Token[],
): boolean {
  const named = phrases.filter(({ parts }) => parts.length > 0).flatMap((phrase) => phrase.tokens)
  const last = tokens.indexOf(named.at(-1)!)
  const first = Math.min(...strange.map((token) => tokens.indexOf(token)))
  return named.length > 0 && strange.length <= MOST_STRANGE && first > last + 1
}
