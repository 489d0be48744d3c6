/**
 * The last look before something new is made: the request must ask for it. What it only speaks of is not built, and
 * where one stands already, another needs a word of its own: "another", "two", "a".
 */
import type { Language } from '../../../shared/language'
import { markAll } from '../language/details'
import { articleBefore, findNouns, isPlural } from '../language/nouns'
import { isPlaced } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { unknownWords } from '../language/vocabulary'
import { comesInstead, type Wish } from '../language/wishes'
import { capitalized } from '../names'
import type { Scene } from '../scene/scene'
import { isIn } from '../words/nouns'
import { OBJECTS, SERVICES } from '../words/objects'
import type { Draft } from './draft'
import { isCalled, takesOff, whatIsMeant } from './find'
import { isOutdoors } from './outside/outdoors'
import { isWholeOne } from './outside/wholeGarden'

interface Asked {
  wish: Wish
  all: readonly Wish[] // of the request, in order
  scene: Scene
  language: Language
}

interface Evidence {
  needs: (asked: Asked, draft: Draft) => boolean // whether this kind of wish needs it
  isSaid: (asked: Asked) => boolean
  note: 'there' | 'aside' | null // what the answer says without it; nothing where nothing was wished for
}

const EVIDENCE: readonly Evidence[] = [
  {
    needs: ({ wish }) => isOutdoors(wish.noun) || isIn(SERVICES, wish.noun),
    isSaid: (asked) => !isTold(asked),
    note: null,
  },
  { needs: ({ wish }) => isOutdoors(wish.noun), isSaid: (asked) => !isOwned(asked), note: null },
  {
    needs: ({ wish }) => isOutdoors(wish.noun),
    isSaid: ({ wish }) => wish.tokens[0]?.text !== 'no',
    note: 'there',
  }, // "no more trees"
  { needs: ({ wish }) => wish.noun === 'garden', isSaid: isGardenAsked, note: null },
  { needs: ({ wish }) => wish.noun === 'bench', isSaid: (asked) => !isSeatElsewhere(asked), note: null },
  { needs: ({ wish }) => isIn(SERVICES, wish.noun), isSaid: isNotConnected, note: null },
  {
    needs: ({ wish: { noun, joint } }) => isIn(SERVICES, noun) || (joint === 'with' && noun === 'fence'),
    isSaid: (asked) => !isOfMissing(asked),
    note: 'aside',
  },
  { needs: isThere, isSaid: (asked) => !givesWay(asked), note: null },
  { needs: standsAlready, isSaid: isAnotherAsked, note: 'there' },
  { needs: ({ wish }) => wish.noun === 'garage', isSaid: (asked) => !isOwnGarage(asked), note: 'aside' },
]

/** The wishes for something new that are asked for; the others are told as what they are. */
export const keepAsked = (draft: Draft, scene: Scene, made: readonly Wish[], all: readonly Wish[]) =>
  made.filter((wish) => {
    const asked = { wish, all, scene, language: draft.language }
    const missing = EVIDENCE.find(({ needs, isSaid }) => needs(asked, draft) && !isSaid(asked))
    if (missing?.note === 'there')
      draft.note('there', { what: capitalized(whatIsMeant(wish, draft.language)) })
    if (missing?.note === 'aside') for (const token of wish.word) token.isLeft = true
    else if (missing) markAll(wish)
    return !missing
  })

const has = (tokens: readonly Token[], words: RegExp) => tokens.some(({ text }) => words.test(text))

/**
 * "My mother picks flowers", "the cherry tree never gave us a cherry": a sentence about somebody or something as they
 * are, with a verb that nobody knows here.
 */
function isTold({ wish: { noun, article, doing, tokens, word }, all, language }: Asked): boolean {
  const at = tokens.indexOf(word[0]!)
  const isForGate = all.some((one) => one.noun === 'gate' || one.noun === 'fence')
  if (noun === 'car' && article === 'definite' && isForGate) return true // "a gate where the car goes in"
  if (isIn(SERVICES, noun) && (LOVING.test(doing[0]?.text ?? '') || has([...tokens, ...doing], OWN_SOURCE)))
    return true // "my son loves water"
  if (at < 0 || has([...tokens, ...doing], WISHING)) return false
  const next = all[all.findIndex((one) => one.word === word) + 1]
  if (article === 'definite' && next?.noun === null && OF_IT.test(next.tokens[0]?.text ?? '')) return true // "le parasol, ça s’envole"
  const [before, after] = [tokens.slice(0, at), tokens.slice(at + word.length)]
  const having = before.find(({ text }) => HAVING[language].test(text))
  const isPast = having !== undefined && doing.every(({ start }) => start > having.start)
  if (THERE_IS.test(textOf(tokens)) || IS_ALL.test(textOf(before))) return true // "put a gate in it, there is a path behind"
  if (doing.length > 0 && !isPast) return false
  const isOfSomebody =
    SOMEBODY.test(before[0]?.text ?? '') && (before.length > 1 || PERSON.test(before[0]!.text))
  const isDoing = isPast || unknownWords(before.slice(1)).length > 0 || has(before.slice(1), BEING)
  return (
    (isOfSomebody && isDoing) ||
    BEING.test(after[0]?.text ?? '') ||
    (language === 'en' && /^(?:just|only|always) \w+s$/.test(textOf(after.slice(0, 2)))) || // "a parasol just blows away"
    (language === 'en' && /^s$/.test(after[0]?.text ?? ''))
  )
}
const OF_IT = /^(?:ca|c|cela)$/
const LOVING = /^(?:loves|likes|adore|aime)$/
/** Who makes electricity or collects the rain wants no pipes. */
const OWN_SOURCE =
  /^(?:(?:produi|recuei|recuper|economi|fabriqu|gener|collect|harvest|produc)\w*|sav(?:e|ing)|pluie|rain\w*|chauffer|heat)$/
const THERE_IS = /^(?:chez \w+ \w+ )?(?:theres|there (?:is|s)|il y (?:a|avait)|y a) (?:an?|1|une?|des|the) /
const IS_ALL = /\b(?:s|is|are|est|sont) (?:all|just|only|mostly|nothing but|que d[eu]?s?)$/ // "the front's all fence"
const PERSON = /^(?:i|we|he|she|they|somebody|everybody|nobody|je|j|on|nous|ils?|elles?)$/
const SOMEBODY = new RegExp(`${PERSON.source}|^(?:my|our|his|her|the|mum|dad|ma|mon|notre|l[ae]s?|l)$`)
const HAVING = {
  fr: /^(?:a|ai|avons|ont|avait|avaient|deja)$/,
  en: /^(?:has|had|ve|already)$/,
}
const BEING =
  /^(?:is|are|was|were|am|has|had|did|didn|doesn|never|got|est|sont|etait|etaient|tien(?:t|nent|dra)|resiste\w*)$/

/** Wishes are said in the conditional, or for something. */
const WISHING =
  /^(?:d|could|would|should|can|may|might|will|ll|must|for|si|peu[xt]|pouvons|avoir|memes?|pareil\w*|same|let|please|maybe|perhaps|thinking|miss|getting|dream\w*|idea|what|required|\w+r(?:ais|ait|ions|aient)|manque\w*|missing|lack\w*|forgot\w*|oublie\w*|faut|besoin|envie|reve\w*|idee|veu[xt]\w*|voulons|want\w*|wish\w*|need\w*|too|trop|plus|more)$/

/** "We have an electric car", and not "could we have a bench". */
function isOwned({ wish: { doing, tokens, word }, language }: Asked): boolean {
  const before = tokens.slice(0, Math.max(0, tokens.indexOf(word[0]!)))
  const owner = before.findIndex(({ text }) => OWNERS[language].test(text))
  return (
    doing.length === 0 &&
    owner >= 0 &&
    has(before.slice(owner + 1, owner + 3), OWNING) &&
    !has(before, ASKING)
  )
}
const OWNERS = { fr: /^(?:nous|on|j)$/, en: /^(?:we|i|they)$/ }
const OWNING = /^(?:have|ve|get|got|own|paid|avons|ai|a|possedons)$/
const ASKING = /^(?:can|could|may|might|envie|besoin)$/

/** "We need somewhere to sit: a table for six" asks for no bench. */
const isSeatElsewhere = ({ wish: { word }, all }: Asked) =>
  has(word, /^(?:sit|asseoir|reading|lecture)$/) &&
  all.some(({ noun, refused, article }) => isIn(SEATS, noun) && !refused && article !== 'definite')
const SEATS = { table: 1, chair: 1, lounger: 1 }

/** "Refais le jardin", "un jardin japonais"; neither "j’aime voir le jardin" nor "we are redoing our garden: a hedge". */
function isGardenAsked({ wish: { article, word, doing, tokens, place }, all }: Asked): boolean {
  if (word[0]?.text === 'jardine') return false // "personne ne jardine ici"
  const isOwn = article === 'definite' || /^(?:le?s?|mes)$/.test(word[0]?.text ?? '')
  const isListed = all.some(
    ({ noun, refused, verb }) => noun !== 'garden' && isOutdoors(noun) && !refused && verb !== 'keep',
  )
  const isStyled = isWholeOne(tokens)
  const isPart = !isStyled && (place.side === 'front' || has(tokens, /^front$/)) // "a simple front garden: a path, a low hedge"
  if ((isOwn || isPart) && isListed) return false
  const isDone = doing.some(({ text }) => !/^(?:love|like|adore|aime)$/.test(text))
  return article !== 'definite' || isDone || isStyled
}

/** "The plot already has water and electricity". */
function isNotConnected({ all }: Asked): boolean {
  return !all.some(({ noun, tokens }) => isIn(SERVICES, noun) && has(tokens, /^(?:deja|already)$/))
}

function isThere({ wish: { noun }, scene }: Asked): boolean {
  return noun !== null && isOutdoors(noun) && scene.objects.some((one) => isCalled(one, noun))
}

/** "Who put a pool here? Get rid of it", "a pool, what were we thinking. Could it be a pond instead?" */
function givesWay({ wish, all }: Asked): boolean {
  const isTold = wish.verb === null || has(wish.tokens, /^(?:who|qui)$/)
  return isTold && all.slice(all.indexOf(wish) + 1).some(isOfItsEnd)
}

const isOfItsEnd = (wish: Wish) =>
  (wish.noun === null &&
    takesOff(wish) &&
    !has(wish.tokens, /^(?:ones?|1|old|celles?|celui|ancien\w*|vie\w+)$/)) ||
  (has(wish.tokens, /^it$/) && wish.tokens.some(comesInstead))

/** "An outdoor shower with hot water", "a hen house with wire netting": not without the thing that they are for. */
const isOfMissing = ({ wish, all }: Asked) =>
  ['equipment', 'animals'].includes(all.slice(0, all.indexOf(wish)).findLast(({ noun }) => noun)?.noun ?? '')

/** "On the side opposite to the garage", "the garage is for the van". */
const isOwnGarage = ({ wish: { tokens, word, article, verb }, scene }: Asked) =>
  /^(?:au|aux)$/.test(tokens[tokens.indexOf(word[0]!) - 1]?.text ?? '') ||
  (article !== 'indefinite' && verb !== 'make' && !!scene.site.home?.garage && !has(tokens, ANOTHER))

function standsAlready({ wish: { noun, joint }, scene }: Asked, draft: Draft): boolean {
  const isThing = isIn(OBJECTS, noun) || noun === 'pool' || noun === 'vegetables' || noun === 'hedge'
  return (
    isThing && joint !== 'by' && scene.objects.some((one) => isCalled(one, noun!) && !draft.removes(one.ref))
  )
}

function isAnotherAsked({ wish, all }: Asked): boolean {
  const { article, tokens, word, count, where, doing } = wish
  if (has(tokens, GONE) || isContent(wish, all)) return false
  const isBare = article === null && doing.length === 0 && !isPlural(word)
  const isOnly = wish.noun === 'pool' || (isBare && /^(?:shed|vegetables)$/.test(wish.noun ?? ''))
  if (isOnly && (count ?? 1) === 1 && where.length === 0) return has([...doing, ...tokens], ANOTHER) // hardly anybody wants two
  const first = tokens[0]?.text ?? ''
  if (article === 'definite' || first === 'du') return has(tokens, ANOTHER)
  if (article === 'indefinite' || count !== null || isPlural(word)) return true
  const isNumbered = tokens.some(({ value }) => value !== undefined)
  return isNumbered || where.length > 0 || doing.length > 0 || has(tokens, ANOTHER) || !isListed(wish, all)
}
const GONE = /^(?:out|gone|further|closer|nearer|moins|less|fewer|enlever|supprimer|retirer|virer|remove)$/
const ANOTHER = /^(?:autres?|another|other|second|seconde|deuxieme|encore|more|extra|also|too|aussi)$/

/** "The bench, shed and veg bed are all over the place": the article counts for all of them. */
function isListed({ word }: Wish, all: readonly Wish[]): boolean {
  const before = all[all.findIndex((wish) => wish.word[0] === word[0]) - 1]
  if (!before || before.noun === null || before.verb !== null) return false
  return before.article === 'definite' || (before.article === null && isListed(before, all))
}

/** "Ten tomato plants in the vegetable bed" grow in the one that is there. */
const isContent = ({ noun }: Wish, all: readonly Wish[]) =>
  all.some(({ tokens }) =>
    findNouns(tokens).some(
      ({ id, from }) =>
        id === noun &&
        articleBefore(tokens, from) === 'definite' &&
        has(tokens.slice(Math.max(0, from - 3), from), /^(?:dans|in|into)$/),
    ),
  )

/** "Roses along the terrace, Susan loves roses". */
const isLikedToo = ({ noun, article, count, doing, place }: Wish, before: readonly Wish[]) =>
  (article ?? count) === null &&
  !isPlaced(place) &&
  doing.length > 0 &&
  doing.every(({ text }) => /^(?:love|like|ador|aim)/.test(text)) &&
  before.some((wish) => noun !== null && wish.noun === noun)

/** "The vegetable patch isn't big enough, add a second one": the first stays as it is. */
const isReasonForAnother = ({ noun, verb, doing }: Wish, next: Wish) =>
  noun !== null &&
  (verb === 'larger' || verb === 'smaller') &&
  doing.length === 0 &&
  next.noun === noun &&
  next.verb === 'make' &&
  next.article === 'indefinite'

/** "Fence it all in first: a low wall with a gate". */
const isBareLine = ({ noun, verb, article, count, place }: Wish) =>
  (noun === 'fence' || noun === 'hedge') &&
  (verb === null || verb === 'make') &&
  (article ?? count) === null &&
  !isPlaced(place)

/** "We get a car, put the car by the garage", "copy the bench and put the second one there": one thing, said twice. */
export const madeOnce = (wishes: readonly Wish[]) =>
  wishes.filter((wish, i) => {
    const another = wishes[i + 1]
    if (another && isReasonForAnother(wish, another)) {
      markAll(wish)
      another.tokens = another.tokens.filter(({ start }) => !wish.tokens.some((one) => one.start === start))
      return false
    }
    if (isLikedToo(wish, wishes.slice(0, i))) {
      markAll(wish)
      return false
    }
    const next = wishes[i + 1]
    if (!next || wish.noun === null || wish.noun !== next.noun) return true
    const isSame =
      isBareLine(wish) ||
      (next.verb === 'make' &&
        (wish.verb === 'copy'
          ? next.article === 'indefinite'
          : wish.verb === 'make' && wish.article === 'indefinite' && next.article === 'definite'))
    if (isSame) markAll(wish)
    return !isSame
  })
