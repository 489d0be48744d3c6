/** "The same colour as the fence", "assorti aux volets", "to match the roof": one word stands for that look. */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNounAt, findNouns } from '../../language/nouns'
import { isMark } from '../../language/segments/joints'
import type { Token } from '../../language/tokens'
import { nameOf } from '../../names'
import { onlyHome } from '../../scene/houses'
import type { Scene, SceneObject } from '../../scene/scene'
import { COATS, FINISHED_PARTS, LIKENED, MEASURE } from '../../words/finishes'
import { NOUNS } from '../../words/nouns'
import { chairsAt, isCalled } from '../find'
import { partOutside } from '../house/finishes/looks'
import type { Part } from '../house/finishes/phrases'
import { isOutdoors } from '../outside/outdoors'

/**
 * Replaces words that liken one look to another by a single token whose `like` holds an id and a
 * name. `withLikeLooks` finds the comparing word, widens the stretch on both sides of it, and asks
 * `lookAt` which thing outside or which part of the house is meant; without an answer the words
 * stay as they were. The id is `like:` plus the ref of a thing, or `like:`, the ref of the house
 * and the part's name, so it depends on what stands in the scene.
 */
const PART_WORDS = new Lexicon<string>(FINISHED_PARTS)
const COAT_WORDS = new Lexicon(COATS)
const SAME = /^(?:same|match\w*|meme|pareil\w*|assorti\w*|identique)$/
const LIKE = /^(?:like|comme)$/ // only after a material: "in stone like the terrace"
const BEFORE = /^(?:to|in|en|de|d|of|with|the|l[ae]s?|l|exactly|be|soi(?:t|ent))$/
const BETWEEN =
  /^(?:shade|colou?r|couleur|teinte|tone?|finish|materi\w*|matiere|kind|sorte|as|qu?e?|aux?|a|to|with|avec|of|de|du|des|d|the|l[ae]s?|l|our|my|notre|nos|mes|m[ao]n?)$/
const THAT_ONE = /^(?:1|one|celui|celle|ceux|celles)$/

/**
 * Returns at the first likeness that can be resolved and calls itself on the tokens after it, so a
 * second one is replaced too. A single word that fits MEASURE leaves the whole request unchanged.
 */
export function withLikeLooks(tokens: Token[], scene: Scene, language: Language): Token[] {
  if (tokens.some(({ text }) => MEASURE.test(text))) return tokens
  const isLikened = ({ text }: Token, i: number) =>
    SAME.test(text) ||
    (LIKE.test(text) && i > 0 && (COAT_WORDS.matchAt(tokens, i - 1) !== null || isOneThere(tokens, i)))
  for (const [said, token] of tokens.entries()) {
    if (!isLikened(token, said)) continue
    let at = said + 1
    // In "the same colour as the fence" `said` is 1, `at` runs over "colour as the" to 5, and
    // `from` goes back to 0: the six words become one token.
    while (at < tokens.length && (BETWEEN.test(tokens[at]!.text) || COAT_WORDS.matchAt(tokens, at))) at++
    // At least one word has to lie between, so "same fence" likens nothing.
    const other = at > said + 1 ? lookAt(tokens, at, scene, language) : null
    let from = said
    while (from > 0 && BEFORE.test(tokens[from - 1]!.text)) from--
    if (!other || (other.isOfHouse && isOfHouse(tokens.slice(0, from)))) continue
    mark(tokens.slice(from, other.to))
    const { source, start } = tokens[from]!
    const { id, name, to } = other
    const like: Token = { text: LIKENED.like.en, source, start, end: tokens[to - 1]!.end, like: { id, name } }
    return [...tokens.slice(0, from), like, ...withLikeLooks(tokens.slice(to), scene, language)]
  }
  return tokens
}

/** "A fence like the one at the front". */
const isOneThere = (tokens: readonly Token[], like: number) =>
  findNouns(tokens.slice(0, like)).at(-1)?.to === like &&
  tokens.slice(like + 1, like + 3).some(({ text }) => THAT_ONE.test(text))

/** "The garage door like the front door" is read with all that is said of the house. */
const isOfHouse = (said: readonly Token[]) =>
  PART_WORDS.find(said) !== null && !findNouns(said).some(({ id }) => isOutdoors(id))

/** That of a thing outside, or of a part of the house. */
function lookAt(tokens: readonly Token[], at: number, scene: Scene, language: Language) {
  const told = (name: string) => `${language === 'fr' ? 'comme' : 'like'} ${name}`
  const { objects, selection } = scene
  const noun = findNounAt(tokens, at)
  // Here the noun is the last one named before, or that of the selection: in "a fence like the one
  // at the front" it is the fence.
  const isThatOne = THAT_ONE.test(tokens[at]?.text ?? '') // "the one at the front"
  const before = findNouns(tokens.slice(0, at)).at(-1)?.id
  const id = isThatOne ? (before ?? selection[0]?.noun) : noun?.id
  const isIt = (one: SceneObject) =>
    !one.isHouse && id && (isCalled(one, id) || (id === 'chair' && chairsAt(one) > 0))
  // A selected thing can't be "the one" it is compared with, or it would be given its own look.
  const thing = objects.find(
    (one) => isIt(one) && !(isThatOne && selection.some(({ ref }) => ref === one.ref)),
  )
  if (id && isOutdoors(id) && thing) {
    // "At the front" belongs to the likeness, so everything up to the next mark is swallowed, or
    // up to the end if there is none.
    const end = tokens.findIndex((token, i) => i > at && isMark(token))
    const to = isThatOne ? (end < 0 ? tokens.length : end) : noun!.to
    return { to, id: `like:${thing.ref}`, name: told(nameOf(NOUNS[id], language)), isOfHouse: false }
  }
  const word = PART_WORDS.matchAt(tokens, at)
  const part = word && partOutside(word.id as Part)?.part
  const home = onlyHome(scene)
  // A part can be copied only where it has a counterpart outside and `onlyHome` yields a house.
  if (!word || !part || !home) return null
  const name = told(nameOf(FINISHED_PARTS[word.id as Part], language))
  return { to: word.to, id: `like:${home.ref}:${part}`, name, isOfHouse: true }
}
