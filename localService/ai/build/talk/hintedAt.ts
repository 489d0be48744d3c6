/**
 * "I don't like the roof, can we have a flat one?", "wood gets slippery, stone would be nicer" after a wooden terrace: a
 * second request often names what it is about in passing, or by what it was made of. It gets its name where the wish is said.
 */
import type { Language } from '../../../../shared/language'
import { asksForNothing } from '../../../../shared/reasons'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, findNouns } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { readWishes } from '../../language/wishes'
import { nameOf } from '../../names'
import { HOUSES } from '../../words/houses'
import { FACADES, PLAIN_COLOURS, ROOFINGS, TERRACE_MATERIALS } from '../../words/materials'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { isTooMuch } from '../house/finishes/meaning'

const CLAUSES = /(?<=[,.;!?…])\s+/

/** "I don't like the roof", "je n'aime pas avoir la piscine sous les fenêtres". */
const DISLIKES =
  /\b(?:don[’']?t|do not|never|hate|not (?:keen|sure|happy|a fan)|sick of|tired of)\b|(?<!\p{L})(?:n[’']\p{L}+ (?:pas|plus)|déteste|pas fan|marre)(?!\p{L})/iu

const STANDS_FOR: Readonly<Record<Language, readonly (readonly [RegExp, string])[]>> = {
  fr: [
    [/(?<!\p{L})une? (?=(?:en|plus|plat|plate) |plate?(?!\p{L}))/iu, 'le {thing} '],
    [/(?<=\p{L})-l(?:es?|a)(?!\p{L})/iu, ' le {thing}'],
    [/(?<!\p{L})(?:l(?:es?|a) |l[’'])(\p{L}+(?:er|re|ir))(?!\p{L})/iu, '$1 le {thing}'],
  ],
  en: [
    [/\b(an?|some) ((?:[\w-]+ ){1,3})ones?\b/i, '$1 $2{thing}'],
    [/\b(?:it|them)\b/i, 'the {thing}'],
  ],
}

export function withThingHintedAt(prompt: string, before: string, language: Language): string {
  const clauses = prompt.split(CLAUSES)
  for (const [i, clause] of clauses.entries()) {
    const reason = clauses[i - 1]
    if (!reason || readWishes(readRequest(clause, language)).some(({ noun }) => noun !== null)) continue
    const thing = THERE.test(clause) ? null : thingIn(reason, language)
    const [one, ...them] = STANDS_FOR[language]
    const phrase = thing && [one!, ...(thing.isInPassing ? them : [])].find(([words]) => words.test(clause))
    if (!phrase) continue
    const named = clause.replace(phrase[0], phrase[1].replace('{thing}', thing.name))
    return (reason.endsWith('?') ? clauses.toSpliced(i - 1, 2, named) : clauses.with(i, named)).join(' ') // "isn't that pool tiny?"
  }
  return ofThatLook(clauses, before, language) ?? prompt
}

/** "Put it there" has its place in the reason. */
const THERE = /\bthere\b|(?<!\p{L})là(?!\p{L})/iu

/** Of what is not named in passing, "it" says so itself: "the shed is dull, paint it". */
function thingIn(reason: string, language: Language): { name: string; isInPassing: boolean } | null {
  if (!DISLIKES.test(reason) && !asksForNothing(reason) && !/\?$/.test(reason)) return null
  const tokens = readRequest(reason, language)
  const [thing] = findNouns(tokens)
  const isNamed = thing && articleBefore(tokens, thing.from) === 'definite'
  const isOfIt = tokens
    .slice(0, thing?.from)
    .some(
      ({ text }, i) =>
        i + 1 !== thing?.from && /^(?:it|they|them|that|il|elle|ils|elles|ca|c|ce)$/.test(text),
    )
  return isNamed && !isOfIt && !isIn(HOUSES, thing.id)
    ? {
        name: reason.slice(tokens[thing.from]!.start, tokens[thing.to - 1]!.end),
        isInPassing: thing.from > 1 && thing.id !== 'roof' && thing.id !== 'facade', // the house is told of these as a whole
      }
    : null
}

const LOOKS = new Lexicon<string>(TERRACE_MATERIALS, ROOFINGS, FACADES, PLAIN_COLOURS)
const REFUSED = /^\W*(?:(?:no|non|not|pas|plus|please) )/i
const ROOFING = /^(?:tiles?|tuiles?|ardoises?|slates?)$/

/** The parts of which the request before told the look, each with these words. */
function partsDescribed(before: string, language: Language): { part: Noun; look: string }[] {
  const tokens = readRequest(before, language)
  const nouns = findNouns(tokens)
  if (!nouns.some(({ id }) => isIn(HOUSES, id))) return [] // one thing was painted, and "it" is said of that
  return LOOKS.findAll(tokens).flatMap(({ id, from, to }) => {
    const isOfRoof = tokens.slice(from, to + 1).some(({ text }) => ROOFING.test(text))
    const near = nouns.find((noun) =>
      language === 'fr' ? noun.to <= from && from - noun.to <= 2 : noun.from >= to - 1 && noun.from - to <= 1,
    )
    const part = near && !isIn(HOUSES, near.id) ? near.id : isOfRoof ? 'roof' : 'facade'
    return [{ part, look: id }]
  })
}

/** Null where no look is given up for another one, or where something is named. */
function ofThatLook(clauses: readonly string[], before: string, language: Language): string | null {
  const described = partsDescribed(before, language)
  const read = clauses.map((clause) => {
    const tokens = readRequest(clause, language)
    const looks = LOOKS.findAll(tokens).filter(({ from }) => !isTooMuch(tokens, tokens.slice(from)))
    const isNamed = findNouns(tokens).some(
      ({ id, from, to }) =>
        !looks.some((look) => look.from < to && from < look.to) && !described.some(({ part }) => part === id),
    )
    return { clause, tokens, looks: isNamed ? [] : looks }
  })
  const said = read.flatMap(({ looks }, i) => looks.map((look) => ({ ...look, i })))
  const old = said.find(({ id }) => described.some(({ look }) => look === id))
  const next = said.find(({ id, i }) => old && id !== old.id && !REFUSED.test(clauses[i]!))
  const part = described.find(({ look }) => look === old?.id)?.part
  if (
    !old ||
    !next ||
    !part ||
    (part === 'facade' && isIn(FACADES, old.id) && isAsked(clauses[next.i]!, language))
  )
    return null
  const { tokens, looks } = read[next.i]!
  const words = wordsFrom(tokens, next.from, looks.at(-1)!.to, language)
  const name = nameOf(NOUNS[part], language)
  const wish = language === 'fr' ? `mets le ${name} en ${words}` : `make the ${name} ${words}`
  return clauses.flatMap((clause, i) => (i === next.i ? [`${wish}.`] : i === old.i ? [] : [clause])).join(' ')
}

/** "Use light stone" is told to the house as a whole. */
const isAsked = (clause: string, language: Language) =>
  readWishes(readRequest(clause, language)).some(({ verb }) => verb !== null)

/** "Decking" would be another terrace. */
const wordsFrom = (tokens: readonly Token[], from: number, to: number, language: Language) => {
  const [first, last] = [tokens[from]!, tokens[to - 1]!]
  const said = first.source.slice(first.start, last.end)
  return findNouns(tokens).some((noun) => noun.from === from && noun.id === 'terrace')
    ? nameOf(TERRACE_MATERIALS.bois, language)
    : said
}
