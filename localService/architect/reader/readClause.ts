/**
 * Reads one clause: a thing, what is to be done to it, and what is said of it. All readings are tried; it is understood
 * when one of them uses every word.
 */
import type { Side } from '../scene/readScene'
import type { Piece } from './grammar/clauses'
import { isSide, type Part, partsOf } from './grammar/parts'
import { type Group, readDetails } from './grammar/readDetails'
import { choose, type Standing } from './grammar/standing'
import type { Ability, Action, Outcome } from './grammar/things'
import { meant, type Phrase } from './language/phrases'
import { type Context, candidatesFor, findAnchor, isPlural, thingsNamed } from './references'
import type { TextKey } from './texts'
import { THINGS } from './things'
import { EVERY } from './words/sentence'
import { ASKED_BY, type Doing, type VERBS } from './words/verbs'

export type Verb = keyof typeof VERBS | null

export interface Reading {
  done: readonly Done[]
  ask?: TextKey // what it leaves open
  missing?: string // a thing that doesn't stand there
  left: readonly Phrase[] // words that reached no action
}

export interface Done {
  action: Action
  thing: string
  it?: Standing // what is changed
}

export const isDone = ({ done, left }: Reading) => done.length > 0 && left.length === 0
export const isOpen = ({ ask, left }: Reading) => ask !== undefined && left.length === 0

/** `verb` may come from the clause before. `shared`: said at the end of the next one, of both. */
export function readClause(
  pieces: readonly Piece[],
  verb: Verb,
  context: Context,
  shared: readonly Part[] = [],
): Reading {
  const groups = pieces.map((piece) => ({
    parts: partsIn(piece, context),
    isRefused: piece.joint === 'without',
  }))
  const parts = groups.flatMap(({ parts }) => parts)
  const own = pieces[0]!.verb
  if (own) groups.unshift({ parts: [own], isRefused: false }) // "raise" also says how
  groups.push({ parts: [...shared], isRefused: false })
  let best: Reading = { done: [], left: parts }
  for (const head of parts) {
    for (const [thing, doing] of readingsOf(head, verb, context)) {
      const ability = THINGS[thing]?.can[doing]
      if (!ability || (ability.isChange && !own && verb && head.determiner === 'indefinite')) continue // "remove the bench and a hedge"
      const reading = readAs(ability, { thing, doing, head }, groups, context)
      const left = reading.left.filter(({ start }) => start !== own?.start)
      const found = { ...reading, left: reading.ask && !verb ? parts : left } // "the bench" asks for nothing
      if (isDone(found)) return found
      if (found.left.length < best.left.length || (isOpen(found) && !isOpen(best))) best = found
    }
  }
  return best
}

export const partsIn = ({ phrases }: Piece, context: Context) =>
  partsOf(phrases, (part) => findAnchor(part, context))

/** Things that a part can name, with what may be meant to be done to them. */
function readingsOf(head: Part, verb: Verb, context: Context): [thing: string, doing: Doing][] {
  const things = head.pronoun ? context.it.flatMap(({ thing }) => thing ?? []) : thingsNamed(head)
  return [...new Set(things)].flatMap((thing) => {
    const isThere =
      (head.determiner === 'definite' || head.pronoun) && candidatesFor(head, thing, context).length > 0
    const isClear = verb !== null && verb !== 'any'
    const doings = isClear ? ASKED_BY[verb] : ASKED_BY.any.filter((doing) => (doing === 'make') !== isThere)
    return doings.map((doing): [string, Doing] => [thing, doing])
  })
}

function readAs(
  ability: Ability,
  { thing, doing, head }: { thing: string; doing: Doing; head: Part },
  groups: readonly Group[],
  context: Context,
): Reading {
  const { said, untaken, unused } = readDetails(ability.details, groups, head)
  if (!ability.isChange) {
    const outcome = ability.act(said)
    return settle([{ outcome }], thing, [...untaken, ...unused()])
  }
  const every = untaken.filter((part) => meant(part, EVERY))
  const aside = untaken.find(({ place }) => place && !place.near && isSide(place.relation))
  const side = aside && (aside.place!.relation as Side) // just checked
  const all = every.length > 0 || isPlural(head, thing, context.language)
  const chosen = choose(candidatesFor(head, thing, context), { all, side }, context.scene)
  const left = untaken.filter((part) => part !== aside && !every.includes(part))
  if (!chosen) return { done: [], ask: doing === 'remove' ? 'whichToRemove' : 'which', left }
  if (chosen.length === 0)
    return { done: [], missing: [head, aside].flatMap((part) => part?.text ?? []).join(' '), left }
  let isSideUsed = !chosen.some(({ sides = [] }) => sides.length > 1)
  const where = {
    scene: context.scene,
    get side() {
      isSideUsed = true
      return side
    },
  }
  const outcomes = chosen.map((it) => ({ it, outcome: ability.act(said, it, where) }))
  return settle(outcomes, thing, [...left, ...unused(), ...(aside && !isSideUsed ? [aside] : [])])
}

function settle(
  outcomes: readonly { outcome: Outcome; it?: Standing }[],
  thing: string,
  left: readonly Phrase[],
): Reading {
  const done: Done[] = []
  for (const { outcome, it } of outcomes) {
    if (!outcome) return { done: [], left }
    if ('ask' in outcome) return { done: [], ask: outcome.ask, left }
    done.push(...outcome.map((action) => ({ action, thing, ...(it && { it }) })))
  }
  return { done, left }
}
