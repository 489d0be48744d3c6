/**
 * "The shed can go", "les chaises, on s’en passe": where such a thing stands, what is read is "remove …". A mere "no
 * bench" takes nothing away.
 */
import { GIVEN_UP, GOING } from '../../../../shared/phrases/goingWords'
import { mark } from '../../language/details'
import { Lexicon, type Match } from '../../language/lexicon'
import { findNouns } from '../../language/nouns'
import { isMark } from '../../language/segments/joints'
import { inserted, type Token, textOf } from '../../language/tokens'
import type { Scene } from '../../scene/scene'
import type { Noun } from '../../words/nouns'
import { standsOutside } from '../find'
import { clauseBefore } from './replacedBy'

const goingWords = new Lexicon({ going: GOING, out: { fr: 'out', en: 'out' } })
const givenUpWords = new Lexicon({ givenUp: GIVEN_UP })

export function withUnwanted(tokens: readonly Token[], scene: Scene): readonly Token[] {
  if (scene.target) return tokens
  if (SPARING.test(textOf(tokens))) return tokens // "all the trees except the oak can go"
  const there = findNouns(tokens).filter(({ id }) => stands(id, scene))
  if (there.length === 0) return tokens
  return cleared(tokens) ?? dismissed(tokens, there) ?? givenUp(tokens, there) ?? tokens
}

const SPARING = /\b(?:sauf|excepte|hormis|a part|except|apart from|(?:all|every\w*) .*but)\b/

const stands = (noun: Noun, { objects, site }: Scene) =>
  standsOutside(noun, objects) ||
  (noun === 'pool' && site.pools.length > 0) ||
  (noun === 'terrace' && site.terraces.length > 0)

/** "Débarrassez la terrasse de son mobilier": what stands on it, and not the terrace. */
function cleared(tokens: readonly Token[]): Token[] | null {
  const nouns = findNouns(tokens)
  const place = nouns.find(({ from }) => CLEARING.test(textOf(tokens.slice(0, from))))
  const what = place && nouns.find(({ from }) => from > place.to)
  if (!what || !/^(?:de?|du|des|of)$/.test(tokens[place.to]!.text) || what.from > place.to + 3) return null
  const on = inserted(/^d/.test(tokens[place.to]!.text) ? 'sur' : 'on', tokens[place.to]!)
  const start = place.from - (LISTING.test(tokens[place.from - 1]!.text) ? 1 : 0)
  mark([tokens[place.to]!])
  return [
    ...tokens.slice(0, start),
    ...tokens.slice(place.to + 1, what.to),
    ...(place.id === 'garden' ? [] : [on, ...tokens.slice(start, place.to)]),
    ...tokens.slice(what.to),
  ]
}
const CLEARING = /\b(?:debarrass\w*|vide[rz]?|clear|strip|rid|empty)(?: \w+)?$/

/** "We’ve decided against the pool", and not "we don’t need the pool to be that long". */
function givenUp(tokens: readonly Token[], there: readonly Match<Noun>[]): Token[] | null {
  const said = givenUpWords.findAll(tokens).find(({ from: at, to }) => {
    const thing = there.find(({ from }) => from > to && from <= to + 3)
    const isOther =
      CANNOT.test(tokens[at - 1]?.text ?? '') ||
      /^(?:an?|any|1)$/.test(tokens[(thing?.from ?? 0) - 1]?.text ?? '')
    const isOfIt = thing && !isOther && tokens.slice(to, thing.from).every(({ text }) => LISTING.test(text))
    return isOfIt && (isMark(tokens[thing.to]) || AFTER_ALL.test(textOf(tokens.slice(thing.to))))
  })
  if (!said) return null
  const start = clauseBefore(tokens, said.from, 0)
  mark(tokens.slice(start, said.to))
  return [...tokens.slice(0, start), inserted('remove', tokens[start]!), ...tokens.slice(said.to)]
}
/** "We can’t | do without the shed". */
const CANNOT = /^(?:t|not|never|cannot|ne|jamais|pas)$/
const AFTER_ALL = /^(?:$|after all|any ?more|now\b|please|and\b|then\b|finalement|et\b|en fait|svp|stp)/

/** "Haie, clôture, tout ça poubelle": with the things that are listed before. */
function dismissed(tokens: readonly Token[], there: readonly Match<Noun>[]): Token[] | null {
  const going = goingWords
    .findAll(tokens)
    .find(({ from, to }) => from > 0 && isMark(tokens[to]) && tokens[to]?.text !== '?')
  if (!going) return null
  let start = going.from
  while (start > 0 && isListed(tokens, start - 1, there)) start--
  const isWhole =
    start === 0 ||
    isMark(tokens[start]) ||
    CLAUSE_END.test(tokens[start - 1]!.text) ||
    (WANTING.test(tokens[start - 1]!.text) && !DENIED.test(textOf(tokens.slice(0, start)))) // not "a hot tub | out"
  if (!isWhole || !there.some(({ from }) => start <= from && from < going.from)) return null
  mark(tokens.slice(going.from, going.to))
  const rest = tokens.slice(going.to)
  const next = findNouns(rest)[0]
  const isNextWish =
    next !== undefined && rest.slice(0, next.from).every(({ text }) => LISTING.test(text) || isEnd(text))
  return [
    ...tokens.slice(0, start),
    ...(start > 0 ? [inserted(',', tokens[start]!)] : []),
    inserted('remove', tokens[start]!),
    ...tokens
      .slice(start, going.from)
      .filter((token) => !isMark(token) || token.text === ',' || token.text === '&'),
    ...rest.slice(0, 1),
    ...(isNextWish ? [inserted('add', rest[0]!)] : []), // that one is not to go as well
    ...rest.slice(1),
  ]
}

const isListed = (tokens: readonly Token[], at: number, there: readonly Match<Noun>[]) =>
  LISTING.test(tokens[at]!.text) || there.some(({ from, to }) => from <= at && at < to)

const isEnd = (text: string) => /^[.!;\n]$/.test(text)
/** "I want the bench out". */
const WANTING = /^(?:want|like|have|get|see)$/
const DENIED = /\b(?:not|t|never|no|who|nobody)\b/
const CLAUSE_END = /^(?:[.!;\n]|so|donc)$/
const LISTING =
  /^(?:[,:?…&+]|et|and|the|that|those|this|these|my|our|old|all|both|any|an?|1|de|du|des|d|l|l[ae]s?|m[ao]n|mes|notre|nos|ce|cette|ces|cet|vieux|vieille|tout|tous|ca|c|est)$/
