/**
 * "The left one", "celui du milieu", "one of them", "les deux à côté": which of those that were spoken of is meant.
 *
 * They are looked for once, before any wish is read: from then on they are selected, and the words that chose them
 * give way to "it". So whoever paints, moves or removes "it" need not know of them.
 */
import type { Language } from '../../../../shared/language'
import { isQuestion } from '../../advice/isQuestion'
import { mark } from '../../language/details'
import { findNouns } from '../../language/nouns'
import { readTokens, type Token } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { readWishes } from '../../language/wishes'
import { nameOf } from '../../names'
import { distance, middle } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { DEFAULT_FRONT } from '../../scene/site'
import { NOUNS, type Noun } from '../../words/nouns'
import { extremeOf, isCalled } from '../find'
import { type StraightSide, sidesOf } from '../sides'

type Choose = (things: readonly SceneObject[], scene: Scene, words: readonly Token[]) => SceneObject[]

/** What tells one from the others. */
const CHOICES: Readonly<Record<string, Choose>> = {
  'left gauche': towards('left'),
  'right droite': towards('right'),
  'front devant avant': towards('front'),
  'back rear fond derriere arriere': towards('back'),
  'middle central centrale milieu centre': inTheMiddle,
  'first premier premiere': (things) => things.slice(0, 1),
  'second deuxieme seconde': (things) => things.slice(1, 2),
  'third troisieme': (things) => things.slice(2, 3),
  'last dernier derniere': (things) => things.slice(-1),
  'small little petit petite smaller smallest shorter shortest': (things) => bySize(things).slice(0, 1),
  'big large tall huge grand grande gros grosse bigger biggest larger largest taller tallest': (things) =>
    bySize(things).slice(-1),
  'nearest closest furthest farthest pres proche loin': (things, scene, words) =>
    [extremeOf(things, words, scene) ?? []].flat(),
}
export const CHOICE_BY_WORD: ReadonlyMap<string, Choose> = new Map(
  Object.entries(CHOICES).flatMap(([words, choose]) => words.split(' ').map((word) => [word, choose])),
)

const ONE = /^(?:1|ones?)$/
const THAT_ONE = /^(?:celui|celle|ceux|celles)$/
const OF_THEM = /^(?:them|those|these|eux|elles)$/
const OTHER = /^(?:autres?|others?)$/
const BESIDE = /^(?:cote|beside|next|either|voisine?s)$/
const ARTICLE = /^(?:the|l[ae]?s?)$/
/** Between "celui" and "gauche", "the one" and "left". */
const LINK = /^(?:de|du|d|a|au|la|le|l|on|in|at|the|that|is|s|qui|est|plus)$/

interface Phrase {
  from: number
  to: number
  choose: Choose
  among?: readonly SceneObject[] // else those that were spoken of
}

/** Null where nobody chooses, or there is nothing to choose from. */
export function chooseAmong(
  said: readonly Token[],
  scene: Scene,
  history: readonly string[],
  language: Language,
): { tokens: readonly Token[]; things: SceneObject[] } | null {
  if (findNouns(said).some(({ id }) => id === 'hedge' || id === 'fence')) return null // "both sides of the hedge"
  const chosen: SceneObject[] = []
  const named = said.flatMap(({ refs = [] }) => scene.objects.filter(({ ref }) => refs.includes(ref))) // "keep the left olive tree"
  let tokens = said
  for (let phrase = phraseIn(tokens, scene, [...named, ...chosen]); phrase && !scene.target; ) {
    const { from, to, choose, among } = phrase
    const isAnchor = ANCHORING.test(tokens[from - 1]?.text ?? '')
    const isOfOther = !isAnchor && findNouns(tokens.slice(0, from)).length > 0
    const alike = among ?? (isOfOther ? [] : thoseSpokenOf(scene, history, language))
    const words = tokens.slice(from, to)
    const things = alike.length > 1 && !alike.every(isLine) ? choose(alike, scene, words) : []
    if (things.length === 0) break
    mark(words)
    chosen.push(...things)
    const meant = isAnchor ? calledByName(things, words, language) : [standingFor(things, words, language)]
    tokens = [...tokens.slice(0, from), ...meant, ...tokens.slice(to)]
    if (isAnchor) return { tokens, things: scene.selection.slice() } // it stays where it is
    phrase = phraseIn(tokens, scene, [...named, ...chosen])
  }
  return chosen.length > 0 ? { tokens, things: chosen } : null
}

/** "The one at the back" is a side of the hedge, whatever pieces it stands in. */
const isLine = ({ noun }: SceneObject) => noun === 'hedge' || noun === 'fence'

/** "A table under one of them" is one under the apple tree. */
const ANCHORING = /^(?:under|underneath|near|by|beside|behind|to|sous|pres|derriere|devant|contre|de)$/

function calledByName([thing]: readonly SceneObject[], words: readonly Token[], language: Language): Token[] {
  const { source, start, end } = words[0]!
  const name = thing?.noun ? nameOf(NOUNS[thing.noun], language) : ''
  const said = `${language === 'fr' ? 'le' : 'the'} ${name}`
  return readTokens(said, language).map(({ text }) => ({ text, source, start, end, isUsed: true }))
}

function standingFor(things: readonly SceneObject[], words: readonly Token[], language: Language): Token {
  const [it, them] = language === 'fr' ? (['le', 'les'] as const) : (['it', 'them'] as const)
  const { source, start } = words[0]!
  const refs = things.map(({ ref }) => ref)
  return { text: things.length > 1 ? them : it, source, start, end: words.at(-1)!.end, refs, isUsed: true }
}

function phraseIn(tokens: readonly Token[], scene: Scene, chosen: readonly SceneObject[]): Phrase | null {
  const isSaid = (words: RegExp, at: number) => words.test(tokens[at]?.text ?? '')
  const withArticle = (at: number) => (isSaid(ARTICLE, at - 1) ? at - 1 : at)
  for (const [i, { text, value }] of tokens.entries()) {
    const ofThem = tokens.slice(i + 1, i + 4).findIndex((token) => OF_THEM.test(token.text))
    if (value && ofThem > 0) {
      const choose: Choose = (things) => (value < things.length ? things.slice(0, value) : [])
      return { from: withArticle(i), to: i + ofThem + 2, choose } // "one of them"
    }
    const beside = tokens.slice(i + 1, i + 4).findIndex((token) => BESIDE.test(token.text))
    if (value === 2 && beside >= 0 && isSaid(ARTICLE, i - 1))
      return { from: i - 1, to: i + beside + 2, choose: neighbours } // "les deux à côté"
    const isAlone = isSaid(ONE, i + 1) || i === tokens.length - 1 // "the other one", "l’autre"
    const isOfTwo = scene.selection.length === 1 && isSaid(ARTICLE, i - 1) && isAlone
    const isRest =
      (chosen.length > 0 || isOfTwo) && OTHER.test(text) && !isSaid(/^(?:cote|sens|side|way|end)$/, i + 1)
    if (isRest) {
      const known = [...chosen, ...(isOfTwo ? scene.selection : [])].map(({ ref }) => ref)
      const choose: Choose = (things) => things.filter(({ ref }) => !known.includes(ref))
      const among = scene.objects.filter(({ noun }) => noun !== null && noun === chosen[0]?.noun)
      return {
        from: withArticle(i),
        to: isSaid(ONE, i + 1) ? i + 2 : i + 1,
        choose,
        ...(among.length > 0 && { among }),
      } // "…, the other one white"
    }
    const choose = CHOICE_BY_WORD.get(text)
    if (!choose) continue
    if (isSaid(ARTICLE, i - 1) && isSaid(ONE, i + 1))
      return { from: i - 1, to: endOfWay(tokens, i + 2), choose } // "the left one"
    const from = tokens.findLastIndex(({ text }, at) => at < i && !LINK.test(text))
    const isThat = isSaid(THAT_ONE, from) || (isSaid(ONE, from) && isSaid(ARTICLE, from - 1))
    if (isThat) return { from: withArticle(from), to: endOfWay(tokens, i + 1), choose }
  }
  return null
}

/** "The one nearest | to the house". */
function endOfWay(tokens: readonly Token[], at: number): number {
  const [next] = /^(?:to|from|de|du)$/.test(tokens[at]?.text ?? '') ? findNouns(tokens.slice(at)) : []
  return next && next.from <= 2 ? at + next.to : at
}

/**
 * Those made or changed last, or of one of them all its like. Where the last request named others, and changed nothing or
 * took one away, those of them that stand.
 */
function thoseSpokenOf(
  { selection, objects }: Scene,
  history: readonly string[],
  language: Language,
): readonly SceneObject[] {
  const named = lastNamed(history, language)
  const called = objects.filter((object) => named && isCalled(object, named))
  if (called.length > 0 && !called.some(({ ref }) => selection.some((one) => one.ref === ref))) return called
  if (selection.length > 1) return selection
  return objects.filter(({ noun }) => noun !== null && noun === selection[0]?.noun)
}

/** Be it in a question: "how many trees do I have?" */
function lastNamed(history: readonly string[], language: Language): Noun | null {
  for (const request of history.toReversed()) {
    const tokens = readRequest(request, language)
    const noun = readWishes(tokens).findLast((wish) => wish.noun !== null)?.noun
    const asked = isQuestion(tokens) ? findNouns(tokens)[0]?.id : undefined
    if (noun ?? asked) return noun ?? asked!
  }
  return null
}

function towards(side: StraightSide): Choose {
  return (things, { site }) => {
    const [x, y] = sidesOf(site.home?.front ?? DEFAULT_FRONT)[side]
    const reach = ({ plan }: SceneObject) => (plan ? middle(plan)[0] * x + middle(plan)[1] * y : -Infinity)
    return things.toSorted((a, b) => reach(b) - reach(a)).slice(0, 1)
  }
}

const gapBetween = (a: SceneObject, b: SceneObject) => (a.plan && b.plan ? distance(a.plan, b.plan) : 0)

function inTheMiddle(things: readonly SceneObject[]): SceneObject[] {
  const gaps = (one: SceneObject) => things.reduce((sum, other) => sum + gapBetween(one, other), 0)
  return things.length > 2 ? things.toSorted((a, b) => gaps(a) - gaps(b)).slice(0, 1) : []
}

/** On both sides of the one that has gone: there the row has its widest gap. */
function neighbours(things: readonly SceneObject[]): SceneObject[] {
  const along = ({ plan }: SceneObject) => (plan ? plan[0] + plan[1] : 0)
  const inRow = things.toSorted((a, b) => along(a) - along(b))
  const pairs = inRow.slice(1).map((thing, i) => [inRow[i]!, thing] as const)
  const [widest] = pairs.toSorted(([a, b], [c, d]) => gapBetween(c, d) - gapBetween(a, b))
  return [...(widest ?? [])]
}

const bySize = (things: readonly SceneObject[]) => {
  const length = ({ size }: SceneObject) => Math.max(...(size ?? [0]))
  return things.toSorted((a, b) => length(a) - length(b))
}
