/** What an answer says of the words that did nothing: what can't be done here, and what can be said instead. */
import { holds, isOf, meant, type Phrase } from './language/phrases'
import { type Clause, isSent, phrasesOf, type Verb } from './readClause'
import { thingsNamed } from './references'
import { isRead, quotedAll, sayHelp, type Told, thingMeant } from './sayHelp'
import { say } from './texts'
import { exampleFor } from './things'
import { TOO_TALL } from './words/houses'
import { MISSING, WAYS } from './words/missing'
import { RELATIONS } from './words/places'
import { ROOMS_BY_USE } from './words/rooms'
import { ARTICLES, LINKS, NEGATIONS } from './words/sentence'

export function sayLeft(clauses: readonly Clause[], told: Told): string[] {
  const { prompt, language } = told
  const unread = clauses.filter(({ reading }) => reading.left.length > 0)
  if (unread.length === 0) return []
  const quoted = (words: readonly string[]) => quotedAll(words, language)
  const isNothingSent = !clauses.some(({ reading }) => isSent(reading))
  if (isNothingSent && clauses.every(isTold)) {
    const list = quoted(unread.flatMap(({ reading }) => textsOf(reading.left, prompt)))
    return [say('left', language, { list }), ...sayHelp(told, clauses)]
  }
  const isTooTall = (part: Phrase) => isOf(part, TOO_TALL)
  const lacking = unread.flatMap(({ reading }) => reading.left.filter((part) => isOf(part, MISSING)))
  const missing = textsOf(lacking, prompt)
  const [way] = lacking.map((part) => say(WAYS[meant(part, MISSING)!], language))
  const words = unread
    .filter((clause) => isSent(clause.reading) || !clause.reading.left.some((part) => lacking.includes(part)))
    .flatMap(({ reading }) =>
      textsOf(
        reading.left.filter((part) => !isTooTall(part) && !(reading.isBeyond && lacking.includes(part))),
        prompt,
      ),
    )
    .filter((one) => !missing.some((part) => one.includes(part)))
  const undone = unread.filter(({ reading }) => !isSent(reading))
  const wordings = undone.flatMap((clause) => wordingFor(clause, told) ?? [])
  const isHelped = wordings.length > 0 || missing.length > 0 || !isNothingSent
  return [
    ...(way ? [say('missing', language, { list: quoted(missing) }), way] : []),
    ...(unread.some(({ reading }) => reading.left.some(isTooTall)) ? [say('mostStoreys', language)] : []),
    ...(words.length > 0 ? [say('left', language, { list: quoted(words) })] : []),
    ...(wordings.length > 0 ? [say('example', language, { example: quoted(wordings) })] : []),
    ...(isHelped ? [] : sayHelp(told, undone)),
  ]
}

/** "The dog keeps running out onto the road" asks for nothing, "a kennel for the dog" does. */
function isTold({ verb, pieces }: Clause): boolean {
  const [piece] = pieces
  const [first] = piece!.phrases.filter(
    (phrase) => meant(phrase, ARTICLES) !== 'indefinite' && !phrase.amount,
  )
  const isUnknown = piece!.phrases.some(({ means }) => means.length === 0)
  return !verb && !pieces.some(({ isWish }) => isWish) && isUnknown && !isOf(first, MISSING)
}

/** As they stand in the request: those that follow each other are one. */
function textsOf(parts: readonly Phrase[], prompt: string): string[] {
  const spans: [from: number, to: number][] = []
  for (const { start, end } of parts.toSorted((a, b) => a.start - b.start)) {
    const last = spans.at(-1)
    const isNext = last && /^[\s’'-]*$/.test(prompt.slice(last[1], start))
    if (isNext) spans.splice(-1, 1, [last[0], end])
    else spans.push([start, end])
  }
  return spans.map(([from, to]) => prompt.slice(from, to))
}

/** The beginning that would be understood, or how one asks for such a thing, where a new one was meant. */
function wordingFor(clause: Clause, { prompt, language, read }: Told): string | undefined {
  const { reading, pieces, verb } = clause
  if (holds(reading.left, NEGATIONS)) return undefined
  const phrases = phrasesOf(clause)
  const isThere = pieces[0]!.phrases.some((phrase) => meant(phrase, ARTICLES) === 'definite')
  const [start, end] = [phrases, reading.left].map((all) => Math.min(...all.map((phrase) => phrase.start)))
  const last = phrases.findLast((phrase) => phrase.start < end! && !isSmall(phrase))
  const beginning = last && prompt.slice(start, last.end)
  const isMaking = verb === null || MAKING.has(verb) // without a word, "remove two birches" would remove them all
  if (beginning && isMaking && isRead(beginning, read)) return beginning
  const named = thingMeant(phrases, language)
  const [thing] = named && !meant(named, ROOMS_BY_USE) ? thingsNamed(named) : []
  const example = thing && isMaking && !isThere && exampleFor(thing)[language]
  return example && isRead(example, read) ? example : undefined
}

const isSmall = (phrase: Phrase) => phrase.mark !== undefined || isOf(phrase, ARTICLES, LINKS, RELATIONS)

const MAKING: ReadonlySet<Verb> = new Set(['make', 'any', 'paint', 'open'])
