/** "Something easy to look after", "the garden, tropical please": how a garden is to be, said beside it or without naming it. */
import { gardenStyleWords } from '../../../../shared/gardenStyles'
import type { Language } from '../../../../shared/language'
import { isQuestion } from '../../advice/isQuestion'
import { articleBefore, findNouns } from '../../language/nouns'
import { isPlaced, takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf } from '../../language/tokens'
import { hasDetail, readRequest } from '../../language/vocabulary'
import type { AiRequest } from '../../request'
import type { Scene } from '../../scene/scene'
import { isIn, type Noun } from '../../words/nouns'
import { inPlainWords } from '../../words/plainWords'
import { FRONT, LAWN, OPEN_GROUND } from '../../words/planning'

/**
 * The source of both patterns is also built into IN_STYLED, so a change to the style words alters
 * what is found here and what is replaced there.
 */
const STYLE = { fr: gardenStyleWords('fr'), en: gardenStyleWords('en') }
/**
 * The lookahead leaves " style", " look" or " feel" in the text, so that "cottage style" becomes
 * "country style"; "cottage style house" does not match and keeps its word.
 */
const COTTAGE = /\bcottage(?=[- ](?:style|look|feel)\b(?! (?:house|home)))/i
/**
 * Both branches match no characters, so split leaves each comma or joining word at the head of the
 * next clause and join('') gives the same text back. The check for a following letter keeps "
 * format" from being cut at "for".
 */
const CLAUSE = /(?=[,.;!?:])|(?= (?:with|avec|and|et|but|mais|pour|for|keep|garde[rz]?)(?!\p{L}))/iu
const MOST_CLAUSES = 20
/** No house is like that. */
const OF_GARDENS = /tropical|exoti|jungle|zen|japon|japan|entretien|maint|upkeep/i
const OUTSIDE = /\b(?:outside|outdoors|dehors|exterieurs?)\b/

/** "The front looks sad", "quelque chose de joli devant", and nothing is named. */
function isNicerFront(tokens: readonly Token[], { site, target }: Scene): boolean {
  const text = textOf(tokens)
  // With no noun at all every() holds, so a bare remark about the front passes as well.
  const isOpen = !hasDetail(tokens) && findNouns(tokens).every(({ id }) => isIn(OPEN_GROUND, id))
  return site.home !== null && !target && isOpen && FRONT.said.test(text) && FRONT.nicer.test(text)
}

/** "Less grass, more flowers", and no place is named. */
function wantsFlowersForLawn(tokens: readonly Token[], { target }: Scene): boolean {
  const [text, nouns] = [textOf(tokens), findNouns(tokens).map(({ id }) => id)]
  // A word about mowing is enough by itself, while the lawn as a noun also needs a word for less
  // of it.
  const isOfLawn = LAWN.mowing.test(text) || (nouns.includes('lawn') && LAWN.less.test(text))
  const areFlowers = nouns.some(isFlowers) && nouns.every((id) => isFlowers(id) || isIn(OPEN_GROUND, id))
  // A value other than 1, such as the 3 of "3 flowers", a named place or a question leaves the
  // prompt to the steps below.
  const isOpen =
    tokens.every(({ value = 1 }) => value === 1) && !isPlaced(takePlace(tokens).place) && !isQuestion(tokens)
  return !target && isOfLawn && areFlowers && isOpen && !LAWN.more.test(text)
}
const isFlowers = (id: Noun) => id === 'flowers' || id === 'fleuri'

/** "A bench in the Japanese garden", which an earlier request had on one side of the house. */
const IN_STYLED = {
  fr: new RegExp(`(?:dans|ds|au milieu de) (?:le|mon|notre|ce) jardin ${STYLE.fr.source}`, 'iu'),
  en: new RegExp(`in(?:to)? (?:the|my|our|that) ${STYLE.en.source} garden`, 'iu'),
}
/**
 * The last clause in the history that has a style tells the side. After "a Japanese garden behind
 * the house", the request "a bench in the Japanese garden" becomes "a bench behind". Without such
 * a clause, or without a side in it, the prompt stays as typed.
 */
function inGardenOfStyle(prompt: string, history: readonly string[], language: Language): string {
  const laid = history.flatMap((text) => text.split(CLAUSE)).findLast((text) => STYLE[language].test(text))
  const [side] =
    /derri\S+|au fond|devant|(?:at|in) the (?:back|front)|behind|in front/i.exec(laid ?? '') ?? []
  return side ? prompt.replace(IN_STYLED[language], side) : prompt
}

/** Written as the garden that is wished for, or as it was. */
export function withGardenMeant(
  typed: string,
  scene: Scene,
  language: Language,
  { history }: Pick<AiRequest, 'history'>,
): string {
  const prompt = inGardenOfStyle(typed, history, language)
  const asked = readRequest(prompt, language)
  if (isNicerFront(asked, scene)) return FRONT[language]
  if (wantsFlowersForLawn(asked, scene)) return LAWN.flowers[language]
  // This wording serves to find the style and to build the final text; the early returns below
  // give back the prompt instead, so that a request which is not about the garden's style keeps
  // its own words.
  const plain = inPlainWords(prompt, language).replace(COTTAGE, 'country')
  const clauses = plain.split(CLAUSE)
  if (scene.target || !STYLE[language].test(plain) || clauses.length > MOST_CLAUSES) return prompt
  // The empty default matters: clauses[-1] and the last entry of an empty history are undefined,
  // and then read as text without nouns.
  const read = (text = '') => {
    const tokens = readRequest(text, language)
    const nouns = findNouns(tokens).map(({ id, from }) => ({ id, article: articleBefore(tokens, from) }))
    return { tokens, nouns, isGarden: nouns.length === 1 && nouns[0]!.id === 'garden' }
  }
  // "The garden" passes and so does a clause without nouns, but "a garden" needs a word such as
  // "outside" beside it.
  const isOpen = ({ nouns, tokens }: ReturnType<typeof read>) =>
    nouns.every(({ article }) => article === 'definite') || OUTSIDE.test(textOf(tokens))
  // Of several styled clauses the first without "more", "not" or the like is taken, and the very
  // first if all have one.
  const styled = clauses.filter((clause) => STYLE[language].test(clause))
  const at = clauses.indexOf(
    styled.find((clause) => !/\b(?:plus|more|pas|not?) /i.test(clause)) ?? styled[0]!,
  ) // "too classic, rather Japanese"
  const said = read(clauses[at])
  const { said: verb } = takeVerb(said.tokens)
  const isWish = (verb === null || verb === 'make' || verb === 'change') && !isQuestion(said.tokens)
  if (!isWish || !(said.nouns.length === 0 || said.isGarden) || !isOpen(said)) return prompt
  // The nearest earlier clause that names something decides what the style belongs to. In "the
  // garden, tropical please" that is "the garden"; had a house been named there, the style would
  // be left to it.
  const heading = clauses.findLastIndex((clause, i) => i < at && read(clause).nouns.length > 0)
  const headed = read(clauses[heading])
  const isHeaded = headed.isGarden && (isOpen(headed) || OF_GARDENS.test(clauses[at]!))
  // With no noun before it, a style counts for the garden if it is in OF_GARDENS or if the latest
  // request in the history named a garden.
  const isMeant =
    OF_GARDENS.test(clauses[at]!) || read(history.at(-1)).nouns.some(({ id }) => id === 'garden')
  if (!said.isGarden && !isHeaded && !(heading < 0 && isMeant))
    return headed.isGarden ? prompt.replace(COTTAGE, 'country') : prompt
  const [style] = STYLE[language].exec(clauses[at]!)!
  // The pattern may match nothing, so exec gives a result for every clause. The kept mark
  // separates the new words from the clause before.
  const [mark] = /^[,.;!?:]?/.exec(clauses[at]!)!
  const garden = language === 'fr' ? `${mark} un jardin ${style}` : `${mark} a ${style} garden`
  // The heading goes once its garden is written into the styled clause, or two gardens would be
  // asked for. "The garden, tropical please" turns into "" and ", a tropical garden", and the last
  // replace strips the comma at the start.
  const isDropped = (i: number) => i === heading && isHeaded && !said.isGarden
  return clauses
    .map((clause, i) => (i === at ? garden : isDropped(i) ? '' : clause))
    .join('')
    .replace(/^[,.;!?: ]+|,(?=,)/g, '')
}
