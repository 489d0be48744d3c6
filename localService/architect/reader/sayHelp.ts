/** What leads on from a request that wasn't understood: it has to do with what was said, or tells the plain truth. */
import type { Language } from '../../../shared/language'
import { bare, capitalized } from './language/names'
import { indexOf } from './language/phraseIndex'
import { meant, type Phrase, phrasesIn } from './language/phrases'
import { nameIn } from './language/tables'
import { type Clause, isDone } from './readClause'
import { namesThing, thingsNamed } from './references'
import { quote, say } from './texts'
import { exampleFor, THINGS } from './things'
import { MISSING, WAYS } from './words/missing'
import { HELP, NEEDS, SEEN, TOOLS_FOR } from './words/needs'
import { ROOMS_BY_USE } from './words/rooms'
import { ARTICLES } from './words/sentence'
import type { Doing } from './words/verbs'

export interface Told {
  prompt: string
  language: Language // of the answer
  standing: ReadonlySet<string | null> // the kinds of things
  read: (text: string) => readonly Clause[]
}

export function sayHelp(told: Told, clauses: readonly Clause[]): string[] {
  const helps = helpFor(told, clauses)
  if (helps.length > 0) return helps
  const { language, standing } = told
  const [example = ''] = HELP[standing.has('house') ? 'any' : 'house']![language]
  return [say('plain', language, { example: quote(example, language) })]
}

/** By the need that is told, else by the thing or the room that is named; empty where nothing of that is recognised. */
export function helpFor(told: Told, clauses: readonly Clause[], { isQuestion = false } = {}): string[] {
  const { language, read } = told
  const phrases = clauses.flatMap(({ pieces }) => pieces.flatMap((piece) => piece.phrases))
  const needs = needsIn(told)
  const tool = needs
    .map((need) => (isQuestion && SEEN.has(need) ? 'photographic' : TOOLS_FOR[need]))
    .find((key) => key !== undefined)
  const hasHouse = told.standing.has('house')
  if (tool && (tool !== 'sketch' || hasHouse)) return [say(tool, language)]
  const offered = needs.flatMap((need) => HELP[need]?.[language].find((text) => isRead(text, read)) ?? [])
  if (offered.length > 0)
    return [say('example', language, { example: quotedAll(offered.slice(0, 2), language) })]
  const lacking = isQuestion ? phrases.filter((phrase) => meant(phrase, MISSING)) : []
  if (lacking[0]) {
    const texts = lacking.map(({ text }) => text)
    const list = quotedAll(texts, language)
    return [say('missing', language, { list }), say(WAYS[meant(lacking[0], MISSING)!], language)]
  }
  const named = thingMeant(phrases, language)
  if (isQuestion || !named) return []
  if (!meant(named, ROOMS_BY_USE)) return sayOfThing(named, phrases, told)
  return hasHouse ? [say('sketch', language)] : []
}

const needWords = indexOf(() => [NEEDS])

const needsIn = ({ prompt, language }: Told) => [
  ...new Set(phrasesIn(prompt, needWords(language)).flatMap((phrase) => meant(phrase, NEEDS) ?? [])),
]

/** A "pool fence" is a fence. */
export function thingMeant(phrases: readonly Phrase[], language: Language): Phrase | undefined {
  const isThing = (phrase: Phrase | undefined) => phrase !== undefined && namesThing(phrase)
  let at = phrases.findIndex(isThing)
  while (language === 'en' && isThing(phrases[at + 1]) && phrases[at + 1]!.gap === ' ') at++
  return phrases[at]
}

const CHANGES: Partial<Record<Doing, Readonly<Record<Language, string>>>> = {
  resize: { fr: 'la taille', en: 'the size' },
  paint: { fr: 'la couleur', en: 'the colour' },
  move: { fr: 'la place', en: 'the place' },
  remove: { fr: 'ou l’enlever', en: 'or remove it' },
}

/** How one asks for it, or what can be done to the one that stands there. */
function sayOfThing(named: Phrase, phrases: readonly Phrase[], { language, standing, read }: Told): string[] {
  const things = thingsNamed(named)
  const before = phrases[phrases.indexOf(named) - 1]
  const isNew = before !== undefined && meant(before, ARTICLES) === 'indefinite'
  const there = isNew ? undefined : things.find((one) => standing.has(THINGS[one]!.partOf ?? one))
  const { words, can } = THINGS[there ?? things[0]!]!
  const changes = Object.entries(CHANGES).flatMap(([doing, text]) => (doing in can ? text[language] : []))
  if (there && changes.length > 1) {
    const what = capitalized(bare(nameIn(words, language)))
    return [say('changeable', language, { what, list: changes.join(', ') })]
  }
  const example = exampleFor(there ?? things[0]!)[language]
  return isRead(example, read) ? [say('example', language, { example: quote(example, language) })] : []
}

export const quotedAll = (words: readonly string[], language: Language) =>
  [...new Set(words)].map((one) => quote(one, language)).join(', ')

export function isRead(wording: string, read: Told['read']): boolean {
  const clauses = read(wording)
  return clauses.length > 0 && clauses.every(({ reading }) => isDone(reading))
}
