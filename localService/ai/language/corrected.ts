/** "Three bedrooms, actually make it five", "volets verts, pardon, gris", "the pool, I mean the terrace": who types as he speaks corrects himself. */
import { UGLY } from '../../../shared/dislikes'
import { COLOURS, PLAIN_COLOURS } from '../words/materials'
import { CORRECTING } from '../words/telling'
import { mark } from './details'
import { Lexicon, type Match } from './lexicon'
import { findNounAt, findNouns } from './nouns'
import { type Token, textOf } from './tokens'

const CORRECTING_WORDS = new Lexicon(CORRECTING)
const COLOUR_WORDS = new Lexicon<string>(COLOURS, PLAIN_COLOURS)

/** What was corrected is no longer said. */
export function withCorrections(tokens: readonly Token[]): readonly Token[] {
  for (const { id, from, to } of CORRECTING_WORDS.findAll(tokens)) {
    const at = tokens[to]?.text === ',' ? to + 1 : to
    const last =
      findBefore(tokens, from, at, id !== 'no') ?? (id === 'meant' ? thingBefore(tokens, from, at) : null)
    if (!last) continue
    mark([...tokens.slice(last.from, last.to), ...tokens.slice(from, at)])
    const said = [...tokens.slice(0, last.from), ...tokens.slice(at, last.next)]
    return withCorrections([...said, ...tokens.slice(last.to, from), ...tokens.slice(last.after)])
  }
  return tokens
}

/** The first thing is what the sentence is about: "a bench behind the house". */
function thingBefore(tokens: readonly Token[], from: number, at: number): Corrected | null {
  const [last] = findNouns(tokens.slice(0, from))
  const [next] = findNouns(tokens.slice(at))
  const isNamed = next && next.from <= 1 // after its article
  return last && isNamed ? { ...last, next: at + next.to, after: at + next.to } : null
}

const DISLIKED = new RegExp(`\\b(?:${UGLY}|hate|t like|too|trop|(?:aime|aimons) (?:pas|plus)|deteste)\\b`)

interface Corrected extends Omit<Match, 'id'> {
  next: number // where that ends which comes instead
  after: number // where the sentence goes on, without the noun that was said again
}

function findBefore(tokens: readonly Token[], from: number, at: number, isRather: boolean): Corrected | null {
  const colour = isRather ? COLOUR_WORDS.matchAt(tokens, at) : null
  if (colour) {
    if (DISLIKED.test(textOf(tokens.slice(0, from)))) return null // "the yellow is ugly, make it cream"
    const last = COLOUR_WORDS.findAll(tokens.slice(0, from)).at(-1)
    const isOfSame = last && findNouns(tokens.slice(last.to, from)).every((noun) => noun.from === 0) // "a red door, sorry, blue"
    return isOfSame ? { ...last, next: colour.to, after: colour.to } : null
  }
  const { value, unit, by } = tokens[at] ?? {}
  if (value === undefined) return null
  const noun = unit ? null : findNounAt(tokens, at + 1)
  const last = tokens.findLastIndex(
    (token, i) =>
      i < from &&
      token.value !== undefined &&
      token.unit === unit &&
      (token.by === undefined) === (by === undefined) &&
      (unit !== undefined ||
        (noun ? findNounAt(tokens, i + 1)?.id === noun.id : findNounAt(tokens, i + 1) !== null)),
  )
  return last < 0 ? null : { from: last, to: last + 1, next: at + 1, after: noun?.to ?? at + 1 }
}
