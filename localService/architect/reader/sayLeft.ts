/** What an answer says of the words that did nothing: what can't be done here, and what can be said instead. */
import type { Language } from '../../../shared/language'
import { PhraseIndex } from './language/phraseIndex'
import { meant, type Phrase, phrasesIn } from './language/phrases'
import type { Table } from './language/tables'
import { type Clause, isDone, isSent, type Verb } from './readClause'
import { thingsNamed } from './references'
import { quote, say } from './texts'
import { THINGS } from './things'
import { MISSING, WAYS } from './words/missing'
import { HELP, NEEDS } from './words/needs'
import { RELATIONS } from './words/places'
import { ARTICLES, LINKS, NEGATIONS } from './words/sentence'

interface Told {
  prompt: string
  language: Language // of the answer
  hasHouse: boolean
  read: (text: string) => readonly Clause[]
}

export function sayLeft(clauses: readonly Clause[], told: Told): string[] {
  const { prompt, language } = told
  const unread = clauses.filter(({ reading }) => reading.left.length > 0)
  if (unread.length === 0) return []
  const quoted = (words: readonly string[]) => quotedAll(words, language)
  const isNothingSent = !clauses.some(({ reading }) => isSent(reading))
  if (isNothingSent && clauses.every(isTold)) {
    const list = quoted(unread.flatMap(({ reading }) => textsOf(reading.left, prompt)))
    return [say('left', language, { list }), ...sayHelp(told)]
  }
  const lacking = unread.flatMap(({ reading }) => reading.left.filter((part) => meant(part, MISSING)))
  const missing = textsOf(lacking, prompt)
  const [way] = lacking.map((part) => say(WAYS[meant(part, MISSING)!], language))
  const words = unread
    .filter((clause) => isSent(clause.reading) || !clause.reading.left.some((part) => lacking.includes(part)))
    .flatMap(({ reading }) => textsOf(reading.left, prompt))
    .filter((one) => !missing.some((part) => one.includes(part)))
  const undone = unread.filter(({ reading }) => !isSent(reading))
  const wordings = undone.flatMap((clause) => wordingFor(clause, told) ?? [])
  const isHelped = wordings.length > 0 || missing.length > 0 || !isNothingSent
  const namesOne = undone.some(({ pieces }) => pieces.some(({ phrases }) => phrases.some(isNamed)))
  return [
    ...(way ? [say('missing', language, { list: quoted(missing) }), way] : []),
    ...(words.length > 0 ? [say('left', language, { list: quoted(words) })] : []),
    ...(wordings.length > 0 ? [say('example', language, { example: quoted(wordings) })] : []),
    ...(isHelped ? [] : sayHelp(told, { orAny: !namesOne })),
  ]
}

const quotedAll = (words: readonly string[], language: Language) =>
  [...new Set(words)].map((one) => quote(one, language)).join(', ')

const isNamed = (phrase: Phrase) => thingsNamed(phrase).length > 0

/** "The dog keeps running out onto the road" asks for nothing, "a kennel for the dog" does. */
function isTold({ verb, pieces }: Clause): boolean {
  const [piece] = pieces
  const [first] = piece!.phrases.filter(
    (phrase) => meant(phrase, ARTICLES) !== 'indefinite' && !phrase.amount,
  )
  const isUnknown = piece!.phrases.some(({ means }) => means.length === 0)
  return !verb && !pieces.some(({ isWish }) => isWish) && isUnknown && !(first && meant(first, MISSING))
}

type Span = readonly [from: number, to: number] // in the request

/** As they stand in the request: those that follow each other are one. */
function textsOf(parts: readonly Phrase[], prompt: string): string[] {
  const spans: Span[] = []
  for (const { start, end } of parts.toSorted((a, b) => a.start - b.start)) {
    const last = spans.at(-1)
    const isNext = last && /^[\s’'-]*$/.test(prompt.slice(last[1], start))
    if (isNext) spans.splice(-1, 1, [last[0], end])
    else spans.push([start, end])
  }
  return spans.map(([from, to]) => prompt.slice(from, to))
}

/** The beginning that would be understood, or how one asks for such a thing, where a new one was meant. */
function wordingFor({ reading, pieces, verb }: Clause, { prompt, language, read }: Told): string | undefined {
  if (reading.left.some((phrase) => meant(phrase, NEGATIONS))) return undefined
  const phrases = pieces.flatMap((piece) => [...(piece.verb ? [piece.verb] : []), ...piece.phrases])
  const isThere = pieces[0]!.phrases.some((phrase) => meant(phrase, ARTICLES) === 'definite')
  const [start, end] = [phrases, reading.left].map((all) => Math.min(...all.map((phrase) => phrase.start)))
  const last = phrases.findLast((phrase) => phrase.start < end! && !isSmall(phrase))
  const beginning = last && prompt.slice(start, last.end)
  const isMaking = verb === null || MAKING.has(verb) // without a word, "remove two birches" would remove them all
  if (beginning && isMaking && isRead(beginning, read)) return beginning
  const [thing] = phrases.flatMap(thingsNamed)
  const example = thing && isMaking && !isThere && THINGS[thing]!.example[language]
  return example && isRead(example, read) ? example : undefined
}

const isSmall = (phrase: Phrase) =>
  [ARTICLES, LINKS, RELATIONS].some((table: Table) => meant(phrase, table)) || phrase.mark !== undefined

const MAKING: ReadonlySet<Verb> = new Set(['make', 'any', 'paint', 'open'])
const needs: Partial<Record<Language, PhraseIndex>> = {}

/** "The neighbours can look straight into our garden": a hedge would help. */
function sayHelp({ prompt, language, hasHouse, read }: Told, { orAny = true } = {}): string[] {
  needs[language] ??= new PhraseIndex([NEEDS], language)
  const said = phrasesIn(prompt, needs[language]).flatMap((phrase) => meant(phrase, NEEDS) ?? [])
  const all = hasHouse ? [...new Set(said)].slice(0, 2) : (['house'] as const)
  const offered = all.flatMap((need) => HELP[need][language].find((text) => isRead(text, read)) ?? [])
  const any = offered.length > 0 || !orAny ? offered : HELP.any[language].filter((text) => isRead(text, read))
  return [
    ...(any.length > 0 ? [say('example', language, { example: quotedAll(any, language) })] : []),
    ...(offered.length === 0 ? [say('wand', language)] : []),
  ]
}

function isRead(wording: string, read: Told['read']): boolean {
  const clauses = read(wording)
  return clauses.length > 0 && clauses.every(({ reading }) => isDone(reading))
}
