/** "The olive that's closest to the road", "celui près de l'allée": of several alike, those that such words choose. */
import { mark } from '../../language/details'
import { Lexicon, type Match } from '../../language/lexicon'
import { articleBefore, findNounAt, findNouns, isPlainNumber, isPlural } from '../../language/nouns'
import { type PlacePhrase, takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { inserted, type Token, textOf } from '../../language/tokens'
import { isSentenceEnd } from '../../language/vocabulary'
import type { Rect } from '../../scene/fields'
import { distance, middle, reachTowards } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { frontOf, plotOf, type Site } from '../../scene/site'
import { isIn, type Noun } from '../../words/nouns'
import { ANCHORS } from '../../words/places'
import type { Verb } from '../../words/verbs'
import { GROUNDS, isCalled, OTHERS } from '../find'
import { objectsNamed, rectNear } from '../outside/landmarks'
import { isAt } from '../sides'
import { CHOICE_BY_WORD } from '../talk/whichOfThem'

const CHOOSING = new Lexicon({
  nearest: { fr: 'plus près, plus proche', en: 'nearest, closest' },
  farthest: { fr: 'plus loin, plus éloigné, plus éloignée', en: 'farthest, furthest, most distant' },
  beside: {
    fr: 'près, à côté, contre, au bord, au pied, devant',
    en: 'next to, beside, by, near, against, close to',
  },
})
const ANCHOR_WORDS = new Lexicon(ANCHORS)

/** What may stand between a thing and the words that tell which one it is, and between those and the place. */
const LINKING =
  /^(?:l[ae]s?|l|the|qui|que|that|which|is|are|s|est|sont|etait|was|se|trouve|trouvent|stands?|standing|situee?|tout|juste|right|just)$/
const LEADING = /^(?:de|du|des|d|l[ae]s?|l|the|my|our|notre|ma|mon|to|from|away|of)$/
const PRONOUN = /^(?:celui|celle|ceux|celles|ones?|1)$/

/** Only of what is taken, replaced or painted does "by the pool" say which one: else it says where it goes. */
const CHOOSES: readonly (Verb | null)[] = [null, 'remove', 'cut', 'replace', 'paint']

interface Landmark {
  to: number // after its last word
  gap: (plan: Rect) => number
}

interface Head {
  noun: Match<Noun>
  from: number // where the words begin that give way
  to: number
  isNamed: boolean // before these words, or among them
  count: number
}

/** The words that choose give way, and the thing itself remembers what was chosen. */
export function withChosenOnes(typed: readonly Token[], scene: Scene): Token[] {
  const tokens = [...typed]
  if (scene.target) return tokens
  for (let at = 0; at < tokens.length; at++) {
    const said = CHOOSING.matchAt(tokens, at)
    if (!said || tokens[said.to]?.text === 'possible') continue
    const isBeside = said.id === 'beside'
    const head = headBefore(tokens, at, isBeside) ?? (isBeside ? null : headAfter(tokens, said))
    if (!head) continue
    const alike = thingsCalled(head.noun, scene)
    const landmark = landmarkAt(tokens, Math.max(head.to, said.to), alike, scene.site)
    const gap = landmark?.gap ?? gapToRect(scene.site.home?.rect ?? null)
    if (alike.length <= head.count || !gap || (isBeside && !landmark)) continue
    const byGap = alike.toSorted((a, b) => gap(a.plan!) - gap(b.plan!))
    const chosen = said.id === 'farthest' ? byGap.slice(-head.count) : byGap.slice(0, head.count)
    const to = landmark?.to ?? Math.max(head.to, said.to)
    at = giveWay(tokens, { ...head, to }, chosen)
  }
  for (const noun of findNouns(tokens).toReversed()) chooseByPlace(tokens, noun, scene)
  for (let at = 0; at < tokens.length; at++) chooseSome(tokens, at, scene)
  return tokens
}

/** "The left olive tree", "l’olivier du fond", "the olive tree on the right | behind the house". */
function chooseByPlace(tokens: Token[], noun: Match<Noun>, scene: Scene) {
  const alike = thingsCalled(noun, scene)
  const isOne = !isPlural(tokens.slice(noun.from, noun.to)) && articleBefore(tokens, noun.from) === 'definite'
  if (!isOne || alike.length < 2 || isIn(GROUNDS, noun.id)) return
  const said = sideWordBy(tokens, noun)
  const [phrase, next] = said ? [] : placesAfter(tokens, noun.to)
  const isKept = KEEPING.test(tokens[noun.from - 2]?.text ?? '')
  const there = alike.filter(({ plan }) => phrase && (next || isKept) && isAt(plan, phrase.place, scene.site))
  const word = said ? tokens[said.at]!.text : isKept && there.length === 0 ? phrase?.place.side : undefined
  const chosen = CHOICE_BY_WORD.get(word ?? '')?.(alike, scene, tokens.slice(said?.at, said?.to)) ?? there
  const words = said ?? { from: noun.from, to: noun.to + (phrase?.tokens.length ?? 0) }
  if (chosen.length === 1) giveWay(tokens, { ...words, noun, isNamed: false, count: 1 }, chosen)
}

const thingsCalled = (noun: Match<Noun>, { objects }: Scene) =>
  objects.filter((one) => one.plan && !one.isHouse && isCalled(one, noun.id))

/** Before the noun or behind it; English has it before. */
function sideWordBy(tokens: readonly Token[], { from, to }: Match<Noun>) {
  const before = tokens[from - 1]?.text === 'hand' ? from - 2 : from - 1
  if (ARTICLE.test(tokens[before - 1]?.text ?? '') && CHOICE_BY_WORD.has(tokens[before]?.text ?? ''))
    return { at: before, from: before, to }
  const after = tokens.findIndex(({ text }, at) => at >= to && !OF_SIDE.test(text))
  const isSaid =
    CHOICE_BY_WORD.has(tokens[after]?.text ?? '') && (after > to || IN_FRENCH.test(tokens[after]!.text))
  return isSaid ? { at: after, from, to: after + 1 } : null
}

const ARTICLE = /^(?:the|l[ae]?)$/
const OF_SIDE = /^(?:de|du|d|la|l)$/
const IN_FRENCH = /^(?:gauche|droite?)$/

const LONGEST_PLACES = 12 // words

/** Those that follow right behind each other: the last says where it goes, the others which one it is. */
function placesAfter(tokens: readonly Token[], from: number): PlacePhrase[] {
  const { where } = takePlace(tokens.slice(from, from + LONGEST_PLACES))
  return where.filter((_, i) => {
    const before = where.slice(0, i).reduce((sum, phrase) => sum + phrase.tokens.length, from)
    return where[i]!.tokens[0] === tokens[before]
  })
}

/** "One of the olives", "la moitié des arbres", "all but one olive": whoever says how many leaves it to us which. */
function chooseSome(tokens: Token[], at: number, scene: Scene) {
  const isBut = ALL_BUT.test(textOf(tokens.slice(at, at + 2)))
  const number = isBut ? at + 2 : at
  const said = tokens[number]!
  const isHalf = /^(?:half|moitie)$/.test(said?.text)
  if (!said || !(isHalf || isPlainNumber(said))) return
  const link = OF_THEM.exec(textOf(tokens.slice(number + 1, number + 5)))?.[0]
  const isKept =
    KEEPING.test(tokens[at - 1]?.text ?? '') && tokens.slice(at).some(({ text }) => OTHERS.test(text)) // "keep | one olive, remove the other"
  if (!isBut && !isKept && !(isHalf ? link : /^(?:de|of)/.test(link ?? ''))) return
  const from = number + 1 + (link?.split(' ').length ?? 0)
  const noun = findNounAt(tokens, from)
  const alike = noun ? thingsCalled(noun, scene) : []
  const told = isHalf ? Math.round(alike.length / 2) : said.value!
  const count = isBut ? alike.length - told : told
  if (!noun || count < 1 || alike.length <= count) return
  mark(tokens.slice(at, from))
  const others = tokens.flatMap((token) => token.refs ?? []) // "…, keep the one by the shed"
  const refs = alike
    .map(({ ref }) => ref)
    .toSorted((a, b) => Number(others.includes(b)) - Number(others.includes(a)))
  const last = tokens[noun.to - 1]!
  const chosen = last.refs ?? (isKept ? refs.slice(0, count) : refs.slice(-count)) // "one of the trees, the one by the house"
  const thing = [...tokens.slice(from, noun.to - 1), { ...last, refs: chosen }]
  tokens.splice(at, noun.to - at, inserted('the', said), ...thing)
}

const ALL_BUT = /^all (?:but|except|bar)$/
const OF_THEM = /^(?:des|(?:de |of )(?:the|my|our|these|those|mes|nos|ces|vos)|the|my|our)(?: \d+)?(?= |$)/
const KEEPING = /^(?:garde[rz]?|keep|leave|laisse[rz]?)$/

/** Where the tokens go on after what was chosen. */
function giveWay(tokens: Token[], { noun, from, to, isNamed }: Head, chosen: readonly SceneObject[]): number {
  const refs = chosen.map(({ ref }) => ref)
  const word = tokens.slice(noun.from, noun.to)
  const thing = word.map((token, i) => (i === word.length - 1 ? { ...token, refs } : token))
  mark(tokens.slice(from, to).filter((token) => !word.includes(token)))
  if (isNamed) {
    tokens.splice(from, to - from)
    tokens.splice(noun.from, word.length, ...thing)
    return from - 1
  }
  tokens.splice(from, to - from, ...thing)
  return from + thing.length - 1
}

/** "The olive (that is) closest to": the thing, or the one that stands for it. */
function headBefore(tokens: readonly Token[], at: number, isBeside: boolean): Head | null {
  let from = at
  while (from > 0 && LINKING.test(tokens[from - 1]!.text)) from--
  const pronoun = PRONOUN.test(tokens[from - 1]?.text ?? '') ? from - 1 : -1
  const noun = findNouns(tokens.slice(0, from)).at(-1)
  if (!noun || (pronoun < 0 && noun.to !== from)) return null
  if (pronoun >= 0) {
    const start = startOfPronoun(tokens, pronoun)
    const isNamed = start.to === noun.to // "an olive tree, the one closest to the road"
    return { noun, from: isNamed ? start.to : pronoun, to: at, isNamed, count: 1 }
  }
  const clause = tokens.slice(tokens.slice(0, noun.from).findLastIndex(isSentenceEnd) + 1, noun.from)
  const isTold = from < at && /^(?:qui|that|which|s|is)$/.test(tokens[from]!.text)
  if (isBeside && SIZE.test(tokens[noun.from - 1]?.text ?? '')) return null // "the big tree by the fence"
  if (isBeside && !isTold && !CHOOSES.includes(takeVerb(clause).said)) return null
  const count = countOf(tokens, noun)
  if (count === null || articleBefore(tokens, noun.from) !== 'definite') return null
  return { noun, from, to: at, isNamed: true, count }
}

const SIZE = /^(?:big|large|tall|small|little|grande?|gros|grosse|petite?)$/

/** Of ", the one": before its mark and its article. */
function startOfPronoun(tokens: readonly Token[], at: number) {
  let to = at
  while (to > 0 && /^(?:the|,|but|mais|juste|just|only)$/.test(tokens[to - 1]!.text)) to--
  return { to }
}

/** "The nearest olive tree". */
function headAfter(tokens: readonly Token[], { from, to }: Match): Head | null {
  const noun = findNounAt(tokens, to)
  const count = noun && countOf(tokens, { ...noun, from })
  if (!noun || !count || !/^(?:the|l[ae]s?|l|\d+)$/.test(tokens[from - 1]?.text ?? '')) return null
  return { noun, from, to: noun.to, isNamed: false, count }
}

/** Null where several are meant, and who knows how many. */
function countOf(tokens: readonly Token[], { from, to }: Pick<Match, 'from' | 'to'>): number | null {
  const number = tokens
    .slice(Math.max(0, from - 3), from)
    .find((token) => isPlainNumber(token) && token.value! > 1)
  return number?.value ?? (isPlural(tokens.slice(from, to)) ? null : 1)
}

function landmarkAt(
  tokens: readonly Token[],
  from: number,
  alike: readonly SceneObject[],
  site: Site,
): Landmark | null {
  let at = from
  while (at < tokens.length && LEADING.test(tokens[at]!.text)) at++
  const anchor = at < tokens.length ? ANCHOR_WORDS.matchAt(tokens, at) : null
  const noun = at < tokens.length ? findNounAt(tokens, at) : null
  if (noun && noun.to > (anchor?.to ?? at)) {
    const plans = objectsNamed(noun.id, site).flatMap((one) =>
      one.plan && !alike.includes(one) ? [one.plan] : [],
    )
    return plans.length > 0
      ? { to: noun.to, gap: (plan) => Math.min(...plans.map((other) => distance(pointIn(plan), other))) }
      : null
  }
  if (!anchor) return null
  const gap = gapToAnchor(anchor.id, site)
  return gap && { to: anchor.to, gap }
}

function gapToAnchor(anchor: keyof typeof ANCHORS, site: Site): Landmark['gap'] | null {
  if (anchor === 'street') return (plan) => -reachTowards(frontOf(site), middle(plan))
  if (anchor === 'garden' || anchor === 'room') return null
  if (anchor !== 'boundary') return gapToRect(rectNear(anchor, site))
  const plot = plotOf(site)
  return (
    plot &&
    ((plan) => {
      const [x, y] = middle(plan)
      return Math.min(x - plot[0], y - plot[1], plot[2] - x, plot[3] - y)
    })
  )
}

const gapToRect = (rect: Rect | null) => rect && ((plan: Rect) => distance(pointIn(plan), rect))

/** Crowns reach far: a tree stands where its trunk is. */
const pointIn = (plan: Rect): Rect => [...middle(plan), ...middle(plan)]
