/**
 * Changes along the edge of the plot, side by side: what stands on one goes, is lowered or opened, something else
 * comes there, and the other sides stay.
 */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, findNouns } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { nameOf } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { GARDEN } from '../../words/garden'
import { isResizing } from '../../words/verbs'
import type { Draft } from '../draft'
import type { StraightSide } from '../sides'
import type { Line } from './clauses'
import { makeLine, openWay } from './newLines'
import { alterLines, linesAlongPlot, removeLines, SPECIES } from './standingLines'
import { type EdgeReading, readEdges, type Statement, saysStyle } from './statements'
import { sidesBut } from './stretch'

const LINE_WORDS = new Lexicon({ hedge: GARDEN.hedge, fence: GARDEN.fence })

/** The words that are left for others: all of them where nothing of the kind is meant. */
export function changeEdges(draft: Draft, scene: Scene, tokens: readonly Token[]): readonly Token[] {
  const lines = linesAlongPlot(scene)
  if (scene.target || (lines.length > 0 && !scene.site.home)) return tokens
  const selected = scene.selection.at(-1)?.noun
  const isOfLine = selected === 'hedge' || selected === 'fence'
  if (!isOfLine && !LINE_WORDS.find(tokens)) return tokens
  const stands = (line: Line | null, on: readonly StraightSide[] = []) =>
    lines.some(
      ({ noun, sides }) =>
        (line === null || noun === line) &&
        (on.length === 0 || !sides || on.some((side) => sides.includes(side))),
    )
  const reading = readEdges(tokens, isOfLine ? selected : null, stands)
  const statements = withoutReplaced(withoutKept(reading.statements))
  const left = leftFor(reading, tokens)
  const isForNothing =
    statements.some(({ does, verb }) => does === 'remove' && verb === 'replace') &&
    !statements.some(({ does }) => does === 'make') // "replace the left hedge, keep the right"
  if (isForNothing || !isMeant(statements, stands, left.length > 0)) return tokens
  mark([...reading.heard, ...statements.flatMap(({ said }) => said)])
  removeLines(draft, lines, statements, scene)
  alterLines(draft, lines, statements, scene)
  const isFencedAgain = statements.some(({ does, line }) => does === 'make' && line === 'fence') // with the gates that were there
  for (const statement of statements) {
    if (statement.does === 'make') makeLine(draft, statement, scene)
    if (statement.does === 'make' && statement.line === 'hedge' && statement.hasGate)
      openWay(draft, { ...statement, tokens: statement.gate?.tokens ?? [] }, scene)
    else if (
      (statement.does === 'make' && statement.line === 'hedge') ||
      (!isFencedAgain && GATES_STAY.test(tokens[0]!.source))
    )
      keepGates(draft, statement, lines, scene)
    if (statement.does === 'open') openWay(draft, statement, scene)
  }
  return left
}

const GATES_STAY =
  /(?<!\p{L})(?:gates? (?:can |should |must |has to |have to )?(?:stays?|remains?)|(?:keep|leave) (?:the |both |my |our )*gates?|(?:portails?|portillons?)(?: \p{L}+)? restent?|(?:gard|laiss|conserv)\p{L}+ (?:bien |les? |l['’]|mon |mes |nos |notre )*(?:portails?|portillons?))/iu

/** The fence in front had a gate before each door: so has the hedge that comes instead. */
function keepGates(
  draft: Draft,
  { sides }: Statement,
  lines: readonly SceneObject[],
  { site: { home } }: Scene,
) {
  const isInstead = lines.some(({ noun, ref }) => noun === 'fence' && draft.removes(ref))
  if (!isInstead || !sides.includes('front') || !home) return
  for (const to of ['entrance', 'garage'] as const)
    if (home[to] && !draft.actions.some((action) => action.gate === 'alone' && action.to === to))
      draft.ask([{ type: 'fence', gate: 'alone', to }], nameOf(GARDEN.gate, draft.language))
}

/** All that is new, or one line as a whole, is read like anything else in the garden. */
function isMeant(
  statements: readonly Statement[],
  stands: (line: Line | null, on?: readonly StraightSide[]) => boolean,
  isAmongOthers: boolean,
): boolean {
  if (statements.every(({ does }) => does === 'keep')) return false
  if (statements.some(({ isLikeBefore, isMore }) => isLikeBefore ?? isMore)) return true
  const changes = statements.filter(({ does, line }) => does !== 'make' && stands(line))
  const isOfSides = changes.some(({ does, sides }) => does === 'open' || sides.length > 0)
  const isOtherSpecies = changes.some(({ does, tokens }) => does === 'alter' && SPECIES.find(tokens))
  const isReplaced = changes.length > 0 && statements.some(({ does }) => does === 'make')
  const isSecondLine = statements.some((one) => one.does === 'make' && one.isBeside && one.sides.length > 0)
  const isLowered = isAmongOthers && changes.some(({ does }) => does === 'alter') // "pool 10 x 5, hedge 1.5"
  return isLowered || isOfSides || isReplaced || isOtherSpecies || isSecondLine
}

/** "The hedge at 1.2 m, but leave the back as it is". */
function withoutKept(statements: readonly Statement[]): readonly Statement[] {
  const kept = statements.flatMap(({ does, isOnly, sides }) => (does === 'keep' && !isOnly ? sides : []))
  return statements.map((statement) =>
    statement.does === 'alter' && statement.sides.length === 0 && kept.length > 0
      ? { ...statement, sides: sidesBut(kept) }
      : statement,
  )
}

/** Where sides are spoken of one by one, what is new on one comes instead of what stood there. */
function withoutReplaced(statements: readonly Statement[]): Statement[] {
  const isOneByOne = statements.some(({ does, sides }) => does === 'keep' && sides.length > 0)
  return statements.flatMap((statement) => {
    const { does, sides, isOnly, isBeside, isPreferred } = statement
    const gone = { ...statement, does: 'remove' as const, line: null, tokens: [] }
    if (isOfOtherKind(statement))
      return [
        { ...gone, line: statement.line },
        { ...statement, does: 'make' },
      ]
    if (does === 'keep' && isOnly && sides.length > 0)
      return [{ ...gone, line: statement.line, sides: sidesBut(sides) }]
    return does === 'make' && (isOneByOne || isPreferred) && sides.length > 0 && !isBeside
      ? [gone, statement]
      : [statement]
  })
}

/** "The back hedge should be hornbeam": one side of it can't change alone, nor can a fence. */
const isOfOtherKind = ({ does, line, sides, tokens, verb = null }: Statement) =>
  does === 'alter' &&
  !isResizing(verb) && // "the wooden fence is too low"
  (line === 'fence' ? saysStyle(tokens) : sides.length > 0 && SPECIES.find(tokens) !== null)

function leftFor({ taken }: EdgeReading, tokens: readonly Token[]): Token[] {
  const answered = new Set(taken.flatMap((segment) => segment.tokens))
  const left = tokens.filter((token) => !answered.has(token))
  const isOther = ({ from }: { from: number }) =>
    !(SPECIES.matchAt(left, from) && articleBefore(left, from) === 'definite') // "the thuja is ugly" is the hedge
  return findNouns(left).some(isOther) ? left : []
}
