/** What to say instead of a clause that was not understood. */
import type { Language } from '../../../shared/language'
import type { Piece } from './grammar/clauses'
import { meant, type Phrase } from './language/phrases'
import { type Clause, isUnderstood } from './readClause'
import { thingsNamed } from './references'
import { THINGS } from './things'
import { MISSING } from './words/missing'
import { ARTICLES, LINKS, NEGATIONS } from './words/sentence'

type Span = readonly [from: number, to: number] // in the request

/** The words that were not understood, as they stand in the request: those that follow each other are one. */
export const leftIn = ({ reading: { left } }: Clause, prompt: string) => textsOf(left, prompt)

/** Those of them that nobody here can draw. */
export const missingIn = ({ reading: { left } }: Clause, prompt: string) =>
  textsOf(
    left.filter((part) => meant(part, MISSING)),
    prompt,
  )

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

/** The clause without them, where that is understood, or else how one asks for such a thing. */
export function nearestWording(
  clause: Clause,
  prompt: string,
  language: Language,
  read: (text: string) => readonly Clause[],
): string | undefined {
  const { left } = clause.reading
  if (left.some((phrase) => meant(phrase, NEGATIONS))) return undefined
  const extents = clause.pieces.map(extentOf)
  const cuts = extents.flatMap(([from, to], i): Span[] => {
    const here = left.filter(({ start }) => from <= start && start < to)
    // "With a gate" goes as a whole
    if (i > 0) return here.length > 0 ? [[extents[i - 1]![1], to]] : []
    return here.map(({ start, end }) => [startWithSmallWords(clause.pieces[0]!, start), end])
  })
  const [start, end] = [extents[0]![0], extents.at(-1)![1]]
  const kept = cuts
    .toSorted((a, b) => b[0] - a[0])
    .reduce((text, [from, to]) => text.slice(0, from) + text.slice(to), prompt.slice(0, end))
  const shorter = kept.slice(start).replace(/\s+/g, ' ').trim()
  const clauses = read(shorter)
  if (clauses.length > 0 && clauses.every(isUnderstood)) return shorter
  const [thing] = clause.pieces.flatMap(({ phrases }) => phrases.flatMap(thingsNamed))
  const isThere = clause.pieces[0]!.phrases.some((phrase) => meant(phrase, ARTICLES) === 'definite')
  const mayBeNew = !isThere && (clause.verb === null || clause.verb === 'make' || clause.verb === 'any')
  return thing && mayBeNew ? THINGS[thing]!.example[language] : undefined
}

/** "Of oak" goes with its "of". */
function startWithSmallWords({ phrases }: Piece, start: number): number {
  const before = phrases.filter((phrase) => phrase.start < start)
  const last = before.findLastIndex((phrase) => !meant(phrase, ARTICLES) && !meant(phrase, LINKS))
  return before[last + 1]?.start ?? start
}

function extentOf({ verb, phrases }: Piece): Span {
  const all: readonly Phrase[] = verb ? [verb, ...phrases] : phrases
  return [Math.min(...all.map(({ start }) => start)), Math.max(...all.map(({ end }) => end))]
}
