/** Reads a request clause by clause, and tells which of them were understood. */
import { type Piece, piecesOf } from './grammar/clauses'
import type { Part } from './grammar/parts'
import type { Standing } from './grammar/standing'
import { meant, type Phrase } from './language/phrases'
import { madeBy, withNames } from './made'
import { onlyWishes } from './onlyWishes'
import { type Clause, isDone, isOpen, partsIn, type Reading, readClause, type Verb } from './readClause'
import { type Context, candidatesFor, thingsNamed } from './references'
import { readInItsPlace, readReplacement } from './replacing'
import { PRONOUNS } from './words/sentence'

/** Before anything of the request was read. */
export type Start = Omit<Context, 'made' | 'it'>

export function understand(phrases: readonly Phrase[], start: Start): Clause[] {
  const clauses: Clause[] = []
  for (const piece of piecesOf(phrases, start.language)) {
    const { clause, isLonger } = next(piece, clauses, start)
    if (isLonger) clauses.pop()
    clauses.push(clause)
  }
  return withNames(onlyWishes(withSharedEnds(clauses, start)))
}

/** The clause that left something open, with the answer to our question. */
export function complete({ pieces, verb }: Clause, answer: readonly Phrase[], start: Start): Reading {
  const more = piecesOf(
    answer.filter((phrase) => !meant(phrase, PRONOUNS)),
    start.language,
  ).filter(({ asks }) => asks === null || asks === verb) // "the left one"
  return readClause([...pieces, ...more], verb, contextAfter([], start))
}

/** They say something of another piece, and nothing alone. */
const JOINED: ReadonlySet<Piece['joint']> = new Set(['without', 'by', 'instead'])

/** A piece without a verb goes on with the clause before it, or is one of its own with the same verb. */
function next(piece: Piece, clauses: readonly Clause[], start: Start) {
  const last = clauses.at(-1)
  const read = (pieces: readonly Piece[], verb: Verb, before: readonly Clause[]): Clause => ({
    ...{ pieces, verb },
    reading: readPieces(pieces, verb, contextAfter(before, start)),
  })
  const inItsPlace = last && readInItsPlace(last.reading, piece, contextAfter(clauses, start))
  const verb = piece.asks ?? (piece.joint === 'sentence' ? null : (last?.verb ?? null))
  const own = inItsPlace ? { pieces: [piece], verb, reading: inItsPlace } : read([piece], verb, clauses)
  const longer = last && !piece.verb ? read([...last.pieces, piece], last.verb, clauses.slice(0, -1)) : null
  const goesOn = last && !piece.verb && last.verb === 'move' && isDone(last.reading)
  if (goesOn && !isDone(own.reading) && !isDone(longer!.reading)) {
    const further = read([{ ...piece, phrases: [IT, ...piece.phrases] }], 'move', clauses)
    if (isDone(further.reading)) return { clause: further, isLonger: false }
  }
  const topic = last && topicOf(last, contextAfter(clauses, start))
  if (topic && !isDone(own.reading)) {
    const reading = readPieces([piece], verb, { ...contextAfter(clauses, start), it: topic })
    if (isDone(reading)) return { clause: { pieces: [...last.pieces, piece], verb, reading }, isLonger: true }
  }
  const isBegun = last?.pieces.length === 1 && JOINED.has(last.pieces[0]!.joint) // "instead of the fence, a hedge"
  const isOwn = !isBegun && !JOINED.has(piece.joint) && (piece.joint !== 'with' || last !== undefined)
  const ways = [...(longer ? [longer] : []), ...(isOwn ? [own] : [])]
  if (piece.joint !== 'with' && piece.joint !== 'without' && !last?.reading.allowsRest) ways.reverse()
  const found =
    ways.find(({ reading }) => isDone(reading)) ??
    ways.find(({ reading }) => reading.allowsRest && uses(reading, piece)) ??
    ways.find(({ reading }) => isOpen(reading)) ??
    ways.find(({ reading }) => reading.allowsRest)
  if (found) return { clause: found, isLonger: found === longer }
  if (!isOwn && !longer)
    return { clause: { ...own, reading: { done: [], left: piece.phrases } }, isLonger: false }
  const parts = partsIn(piece, contextAfter(clauses, start))
  const isDetail =
    !parts.some((part) => !part.place && thingsNamed(part).length > 0) &&
    parts.some(({ means, amount, pronoun }) => !pronoun && (amount ?? means.length > 0)) // not "keep it neutral"
  const isOfLast =
    longer !== null &&
    (piece.joint === 'with' || JOINED.has(piece.joint) || (isDetail && piece.joint !== 'sentence'))
  return { clause: isOfLast ? longer : own, isLonger: isOfLast }
}

/** "Move it 2 m to the left and 1 m to the back" says it once. */
const IT: Phrase = { text: '', gap: '', start: -1, end: -1, means: [{ table: PRONOUNS, id: 'one' }] }

/** "The table, put it under the oak": what is only named is what "it" then means. */
function topicOf({ pieces, verb, reading }: Clause, context: Context): readonly Standing[] | null {
  const [head, ...others] = pieces.flatMap((piece) => partsIn(piece, context))
  const [thing] = head ? thingsNamed(head) : []
  const isOnlyNamed = !verb && others.length === 0 && reading.done.length === 0
  return head && thing && isOnlyNamed ? candidatesFor(head, thing, context) : null
}

const readPieces: typeof readClause = (pieces, verb, context) => {
  // "On the left instead of on the right"
  const said = pieces.filter(
    (piece, i) => i === 0 || piece.joint !== 'instead' || !partsIn(piece, context).every(isPlace),
  )
  return readReplacement(said, context) ?? readClause(said, verb, context)
}

const isPlace = ({ place }: Part) => place !== undefined

const uses = ({ left }: Reading, { phrases }: Piece) =>
  !left.some(({ start }) => phrases.some((phrase) => phrase.start === start))

function contextAfter(clauses: readonly Clause[], start: Start): Context {
  const done = clauses.flatMap(({ reading }) => reading.done)
  const gone = new Set(done.flatMap(({ action }) => (action.type === 'delete' ? action.target : [])))
  const standing = start.standing.filter(({ ref }) => !gone.has(ref))
  const selected = new Set(start.scene.selection.map(({ ref }) => ref))
  const last = clauses.findLast(({ reading }) => reading.done.length > 0)
  return {
    ...start,
    standing,
    made: done.flatMap(madeBy),
    it: last
      ? last.reading.done.flatMap((one) => one.it ?? madeBy(one)).filter(({ ref }) => !gone.has(ref))
      : standing.filter(({ ref }) => selected.has(ref)),
  }
}

/**
 * "Paint the bench and the table blue", "a bench and a table near the pool": what comes last is said of both, where the
 * first takes it and lacks it.
 */
function withSharedEnds(clauses: readonly Clause[], start: Start): Clause[] {
  const shared = [...clauses]
  let end: Part | null = null
  for (let i = clauses.length - 2; i >= 0; i--) {
    const [clause, next] = [clauses[i]!, shared[i + 1]!]
    const [piece, ...more] = next.pieces
    if (next === clauses[i + 1]) end = partsIn(piece!, contextAfter(clauses.slice(0, i + 1), start)).at(-1)!
    const isListed = isDone(next.reading) && more.length === 0 && !piece!.verb && piece!.joint !== 'sentence'
    const near = end?.place?.near
    const isPlaced = clause.pieces.some((one) =>
      partsIn(one, contextAfter([], start)).some(({ place }) => place),
    )
    const isOfBoth = end?.place
      ? !isPlaced &&
        !clause.reading.done.some((one) => near === one.thing || madeBy(one).some(({ ref }) => ref === near)) // "a pool and a bench near it"
      : !isDone(clause.reading)
    if (!end || !isListed || !isOfBoth) continue
    const before = contextAfter(clauses.slice(0, i), start)
    const reading = readClause(clause.pieces, clause.verb, before, [end])
    if (isDone(reading)) shared[i] = { ...clause, reading }
  }
  return shared
}
