/** "The terrace is too small" asks for a larger one, unless what follows says what to do with it. */
import { mark, markAll, productIn } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlaced } from '../../language/places'
import { unknownWords } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import { HOUSES } from '../../words/houses'
import { COLOURS, FACADES, PAINTS, ROOFINGS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { isResizing } from '../../words/verbs'
import { isTooNear, textOf } from '../changes/steps'
import { isOutdoors } from '../outside/outdoors'

const SURFACES = new Lexicon<string>(ROOFINGS, FACADES, COLOURS, PAINTS)
const COMPLAINING =
  /\b(?:trop|assez|too|enough|(?:est|parait|semble|is|looks?|seems|feels) (?:1 |a )?(?:peu|bit))\b/

const isComplaint = (wish: Wish) =>
  isTooNear(wish) || (isResizing(wish.verb) && COMPLAINING.test(textOf(wish)))

/** "The fence is too low, make it 1.9 m": one wish about the fence. */
export function settleComplaints(wishes: readonly Wish[]): Wish[] {
  return wishes.flatMap((wish, i) => {
    const [before, next] = [wishes[i - 1], wishes[i + 1]]
    if (next && isAnswerTo(wish, next)) {
      markAll(wish)
      return []
    }
    if (!before || !isAnswerTo(before, wish)) return [wish]
    mark(wish.doing)
    const isPutElsewhere = isTooNear(before) && isPlaced(wish.place) // "too close to the pool, put it at the back"
    const verb = wish.verb === 'make' ? (isPutElsewhere ? 'move' : before.verb) : wish.verb
    const { place, where } = isPlaced(wish.place) ? wish : before // "too high at the front, cut it down"
    return [{ ...wish, verb, noun: before.noun, word: before.word, article: 'definite', place, where }]
  })
}

/** "A narrower, longer pool, 12 by 3 m": the measures say it all. */
export function withExactSize(wishes: readonly Wish[]): Wish[] {
  const at = wishes.findIndex((wish) => productIn(wish) !== undefined)
  const isVague = ({ verb, tokens }: Wish) => isResizing(verb) && !tokens.some(({ unit, by }) => unit ?? by)
  const from = wishes.findLastIndex((wish, i) => i < at && !isVague(wish)) + 1
  const exact = wishes[at]
  const vague = wishes.slice(from, Math.max(at, 0))
  const first = vague.find(({ noun }) => noun !== null)
  if (!exact || !first || [...vague, exact].some(({ noun }) => noun !== null && noun !== first.noun))
    return [...wishes]
  mark(vague.flatMap(({ doing, tokens }) => [...doing, ...tokens]))
  const { noun, word } = first
  return [
    ...wishes.slice(0, from),
    { ...exact, noun, word, article: 'definite', verb: 'change' },
    ...wishes.slice(at + 1),
  ]
}

/** "That's eating up the whole garden, make it smaller": the garden is only what it is in. */
export const withoutSurroundings = (wishes: readonly Wish[]): Wish[] =>
  wishes.filter((wish, i) => {
    const isTold = wishes[i + 1] !== undefined && isToldOfGarden(wish, wishes[i + 1]!)
    if (isTold) markAll(wish)
    return !isTold
  })

const isToldOfGarden = ({ noun, article, doing, tokens }: Wish, next: Wish) =>
  noun === 'garden' &&
  article === 'definite' &&
  doing.length === 0 &&
  unknownWords(tokens).length > 0 &&
  next.noun === null &&
  next.doing.length > 0 &&
  [...next.doing, ...next.tokens].some(({ text }) => PRONOUNS.has(text))

const DULL =
  /^(?:boring|dull|plain|bland|boxy|square|drab|sad|dated|old-fashioned|co[sz]y|cosier|inviting|welcoming|homely|accueillante?s?|chaleureu(?:x|ses?)|banale?s?|fades?|tristes?|carree?s?|boite|ennuyeu(?:x|se)|demodee?s?)$/
const OF_HOUSE = /^(?:maison|house|home|facade|front|exterieur|outside|place)$/

/** "The front looks boring, do something about it": who says so leaves open what is to change. */
export function isWithoutWish(wishes: readonly Wish[]): boolean {
  const said = wishes.flatMap(({ doing, tokens }) => [...doing, ...tokens])
  return (
    said.some(({ text }) => DULL.test(text)) &&
    said.some(({ text }) => OF_HOUSE.test(text)) &&
    wishes.every(
      ({ noun }) => noun === null || isIn(HOUSES, noun) || noun === 'facade' || noun === 'garden',
    ) &&
    !SURFACES.find(said)
  )
}

/** "Let's redo the garden a bit", "ce soir on s'occupe du jardin": what is to be done there comes next. */
export const announcesGarden = (text: string) =>
  /\b(?:let s|lets|we ll|on|nous) (?:(?:now|just|va|allons) )?(?:redo|do|tackle|work on|sort out|start on|move on to|look at|carry on with|s? ?occup\w+|repren\w*|attaqu\w+|pass\w+|continu\w+|refai\w+) (?:\w+ ){1,3}(?:jardin|garden|yard)(?: (?:now|today|tonight|next|please|maintenant|1|a|little|bit|peu))*\W*$/.test(
    text,
  )

/** "Sick of this wooden fence, take it down": nothing is to be made of wood. */
const isTold = ({ noun, verb, article, count }: Wish) =>
  isOutdoors(noun) && verb === null && article !== 'indefinite' && count === null

/** "The bench is ugly, make it red". */
const isOpinion = (wish: Wish) => isTold(wish) && FINDING.test(textOf(wish))
const FINDING = /\b(?:is|s|looks?|seems?|est|fait|parait|semble)\b/

/** "Too many chairs. Leave 4": those at the table, which does not go with them. */
const isOfTooManyChairs = ({ noun, doing, tokens }: Wish) =>
  noun === 'chair' && [...doing, ...tokens].some(({ text }) => /^(?:trop|many|much)$/.test(text))

const isAnswerTo = (complaint: Wish, { noun, verb, doing, tokens, refused }: Wish) =>
  (isComplaint(complaint) ||
    isOfTooManyChairs(complaint) ||
    ((verb === 'remove'
      ? isTold(complaint)
      : isOpinion(complaint) && (verb === 'make' || verb === 'paint')) &&
      tokens.some(({ text }) => PRONOUNS.has(text))) ||
    (isResizing(complaint.verb) && (verb === 'double' || verb === 'halve'))) && // "bigger, like twice the size"
  complaint.noun !== null &&
  noun === null &&
  doing.length > 0 &&
  !refused
