/** "As long as the pool", "la même taille que l’abri", "a bit taller than the oak": the measure itself is put in place of such words. */

import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns } from '../../language/nouns'
import { type Token, textOf } from '../../language/tokens'
import { extentOf } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { HOUSES } from '../../words/houses'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { isCalled } from '../find'
import { POOL_SURROUND } from '../outside/planSizes'
import { sizeNow } from './scaleTo'

/**
 * Turns comparisons with a thing in the scene into plain metres, so that "as long as the pool"
 * reads like a length that was told. `withLikeMeasures` first lets `withWidthOfHouse` deal with a
 * terrace along the whole house, then looks for a measuring word before "as", "than" or "que" and
 * a known thing shortly after it. `asTold` takes the size of that thing and `measured` writes it
 * as tokens, which keep the source position of the words they replace. One such comparison is
 * replaced per call.
 */
const NOUN_WORDS = new Lexicon(NOUNS)
/**
 * The order of the keys decides: "large" fits both width and size, and is read as width because
 * that is tried first.
 */
const MEASURED = {
  height: /^(?:haute?s?|hauteur|high|higher|tall|taller|height)$/,
  length: /^(?:long|longue|longueur|longer|length)$/,
  width: /^(?:large|largeur|wide|wider|width)$/,
  size: /^(?:grande?s?|gros|grosse|taille|dimensions?|big|bigger|large|larger|size)$/,
}
const THAN = /^(?:as|que|qu|than|comme)$/
const LIKE = /^(?:as|aussi|meme|same|plus)$/
const MORE = 1.1 // a bit more than the other

/** "The terrace along the whole back of the house", "sur toute la largeur de la maison". */
function withWidthOfHouse(tokens: Token[], { site, objects }: Scene): Token[] {
  const at = tokens.findIndex((_, i) => OF_WHOLE_HOUSE.test(textOf(tokens.slice(i))))
  const isOfTerrace = findNouns(tokens).find(({ id }) => !isIn(HOUSES, id))?.id === 'terrace' // and no path to it
  if (at < 0 || !isOfTerrace || !site.home || !objects.some(({ noun }) => noun === 'terrace')) return tokens
  const { rect, front } = site.home
  // The number of words matched is taken as the number of tokens, which holds as long as `textOf`
  // joins them by single spaces.
  const to = at + OF_WHOLE_HOUSE.exec(textOf(tokens.slice(at)))![0].split(' ').length
  // The extent along the facade: with a front that faces along y it is the one in x. It is rounded
  // to 10 cm, so 12.34 gives 12.3.
  const value = Math.round(10 * extentOf(rect)[front[0] === 0 ? 0 : 1]) / 10
  const { source, start } = tokens[at]!
  const place = { source, start, end: tokens[to - 1]!.end }
  mark(tokens.slice(at, to))
  return [...tokens.slice(0, at), ...measured(place, value, 'wide'), ...tokens.slice(to)]
}
const OF_WHOLE_HOUSE =
  /^(?:(?:sur|along|over|across|for|le long de) )?(?:tout\w*|(?:the |its )?(?:whole|full|entire)) (?:l[ae]? |l )?(?:width|length|back|side|wall|largeur|longueur|arriere|facade|cote)(?: wall)? (?:arriere )?(?:of the|de la) (?:house|maison)\b|^(?:(?:go|run|reach|stretch|extend) )?(?:all the way|right) (?:along|across) the (?:(?:back|rear) of the )?house\b|^(?:as (?:wide|long) as the house|aussi (?:large|longue) que la maison)\b/

export function withLikeMeasures(said: Token[], scene: Scene): Token[] {
  const tokens = withWidthOfHouse(said, scene)
  for (const [than, { text }] of tokens.entries()) {
    if (!THAN.test(text) || than < 1) continue
    const word = tokens[than - 1]!
    const measure = (Object.keys(MEASURED) as (keyof typeof MEASURED)[]).find((one) =>
      MEASURED[one].test(word.text),
    )
    // "Taller than" and "plus haut que" ask for more than the other has; "as tall as" asks for the
    // same.
    const isMore = /er$/.test(word.text) || tokens[than - 2]?.text === 'plus'
    const isSaid = isMore || LIKE.test(tokens[than - 2]?.text ?? '')
    // The noun has to begin within three words after "than", so that a thing named further on
    // isn't taken for the other one.
    const at = tokens.findIndex((_, i) => i > than && i <= than + 3 && NOUN_WORDS.matchAt(tokens, i) !== null)
    const noun = at < 0 ? null : NOUN_WORDS.matchAt(tokens, at)
    const other = noun && scene.objects.find((one) => one.size && isMeant(one, noun.id))
    // Of a house only the height is taken here.
    if (!measure || !isSaid || !other || (other.isHouse && measure !== 'height')) continue
    // "As" or "plus" before the measuring word goes too, but "taller" stands alone: in "a bit
    // taller than the oak" the words "a bit" remain.
    const from = isMore && tokens[than - 2]?.text !== 'plus' ? than - 1 : than - 2
    const place = { source: word.source, start: tokens[from]!.start, end: tokens[noun.to - 1]!.end }
    mark(tokens.slice(from, noun.to))
    return [
      ...tokens.slice(0, from),
      ...asTold(measure, other, isMore ? MORE : 1, place).map((token) => ({ ...token, isLeast: isMore })),
      ...tokens.slice(noun.to),
    ]
  }
  return tokens
}

/** The roof of a house is as high as the house. */
const isMeant = (one: SceneObject, id: Noun) =>
  one.isHouse ? isIn(HOUSES, id) || id === 'roof' : isCalled(one, id)

function asTold(
  measure: keyof typeof MEASURED,
  other: SceneObject,
  times: number,
  place: Pick<Token, 'source' | 'start' | 'end'>,
): Token[] {
  // The surround is taken off both ends of a pool before the factor is applied, so the figures are
  // those of the water.
  const around = other.noun === 'pool' ? 2 * POOL_SURROUND : 0
  const round = (length: number) => Math.round(length * times * 10) / 10
  const [length, width] = [round(sizeNow(other, 'length') - around), round(sizeNow(other, 'width') - around)]
  const height = round(sizeNow(other, 'height'))
  if (measure === 'size') {
    // What is higher than it is long is compared by its height. Otherwise "the same size" as 3 by
    // 2 m becomes one token with the value 3 and `by` 2.
    const isTree = other.noun !== 'pool' && height > length
    if (isTree) return measured(place, height, 'high')
    return [{ ...place, text: `${length}`, value: length, by: width, unit: 'm' }]
  }
  const word = { height: 'high', length: 'long', width: 'wide' }[measure]
  return measured(place, { height, length, width }[measure], word)
}

const measured = (place: Omit<Token, 'text'>, value: number, word: string): Token[] => [
  { ...place, text: `${value}`, value, unit: 'm' },
  { ...place, text: word },
]
