/**
 * What people tell beside a wish asks for nothing: "remove the shed, it's ugly", "add a bench because we have guests".
 * The thing that it names is what "it" then means: "the hedge is too high, cut it to 1 m".
 */
import type { Piece } from './grammar/clauses'
import type { Standing } from './grammar/standing'
import { meant, type Phrase } from './language/phrases'
import { type Context, candidatesFor, thingsNamed } from './references'
import { PAINTS } from './words/materials'
import { ARTICLES, DISLIKING, NEGATIONS, OBLIGING, RESERVATIONS, TELLING } from './words/sentence'

export interface Asked extends Piece {
  about?: readonly Standing[] // what the remark before it named
}

/** Where nothing else is asked for, all of it stays. */
export function withoutRemarks(pieces: readonly Piece[], context: Context): Asked[] {
  const asked: Asked[] = []
  let about: readonly Standing[] = []
  let isRemark = false
  let isReason = false
  for (const piece of pieces) {
    const goesOn: boolean = isRemark && piece.joint === 'and' && !piece.isWish && !(isReason && piece.verb) // "they have a pool and plant a hedge"
    isReason = piece.joint === 'because' || (goesOn && isReason)
    isRemark = goesOn || (!isOrder(piece) && (isReason || tells(piece)))
    if (isRemark) about = topicOf(piece, context) ?? about
    else asked.push(about.length > 0 ? { ...piece, about } : piece)
    if (!isRemark) about = []
  }
  if (asked.some(isOrder)) return asked
  const named = pieces.findIndex(({ joint }) => joint === 'because')
  return named > 0 && !pieces.slice(0, named).some(tells) ? pieces.slice(0, named) : [...pieces]
}

const isOrder = ({ verb, isWish }: Piece) => verb !== null || isWish

/** With a measure, a colour or "should" it says how the thing is to be. */
function tells({ phrases }: Piece): boolean {
  const isDetail = (phrase: Phrase) =>
    phrase.amount?.unit !== undefined || Boolean(meant(phrase, PAINTS) ?? meant(phrase, OBLIGING))
  if (phrases.some((phrase) => meant(phrase, DISLIKING))) return true
  const isDenied = phrases.some((phrase) => meant(phrase, NEGATIONS))
  return (
    phrases.some((phrase) => meant(phrase, TELLING)) &&
    !phrases.some((phrase) => meant(phrase, RESERVATIONS)) &&
    !phrases.some(isDetail) &&
    !(isDenied && phrases.some((phrase) => thingsNamed(phrase).length > 0)) // "we don't like laurels"
  )
}

function topicOf({ phrases }: Piece, context: Context): readonly Standing[] | null {
  const at = phrases.findIndex((phrase) => thingsNamed(phrase).length > 0)
  const isOne = at < 0 || (at > 0 && meant(phrases[at - 1]!, ARTICLES) === 'indefinite')
  const [thing] = isOne ? [] : thingsNamed(phrases[at]!)
  return thing ? candidatesFor(phrases[at]!, thing, context) : null
}
