/** Hedges and fences that stand along the plot: on some sides they go, or get another height. */
import type { Language } from '../../../../shared/language'
import { pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { metres, nameOf } from '../../names'
import { extentOf } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { plotOf } from '../../scene/site'
import { GARDEN, HEDGE_SPECIES } from '../../words/garden'
import { isRoundHouse, remove } from '../changes/edits'
import { heightAfter } from '../changes/resize'
import { placeName } from '../describe'
import type { Draft } from '../draft'
import { asObjects } from '../find'
import { USUAL_LINE } from '../outside/things/lines'
import { type StraightSide, sideOf } from '../sides'
import { wishFor } from './newLines'
import type { Statement } from './statements'
import { isAllRound, PLOT_SIDES, sidesBut } from './stretch'

const THICKEST = 1.5 // of a hedge along one side
const FROM_EDGE = 2

/**
 * An object needs a plan to count. Unless it is marked as at the edge or runs round the house, it
 * must be thin and have one edge near the same edge of the plot: 0.8 thick and 1.9 away counts, 2
 * away does not. Without a plot this last test finds nothing.
 */
export function linesAlongPlot({ objects, site }: Scene): SceneObject[] {
  const plot = plotOf(site)
  return objects.filter((object) => {
    const { noun, plan } = object
    if (!plan || (noun !== 'hedge' && noun !== 'fence')) return false
    if (object.isAtEdge) return true
    const isStraight = Math.min(...extentOf(plan)) < THICKEST
    return (
      isRoundHouse(object, site) ||
      (isStraight && plot?.some((edge, i) => Math.abs(edge - plan[i]!) < FROM_EDGE))
    )
  })
}

const onSides = (sides: readonly StraightSide[], language: Language) =>
  sides.map((side) => placeName(side, language)).join(', ')

export function removeLines(
  draft: Draft,
  lines: readonly SceneObject[],
  statements: readonly Statement[],
  { site }: Scene,
) {
  const { language } = draft
  for (const noun of ['hedge', 'fence'] as const) {
    // A statement with line null is about whatever stands there, so it counts for hedges and
    // fences alike.
    const removals = statements.filter(({ does, line }) => does === 'remove' && (line ?? noun) === noun)
    const pieces = lines.filter((line) => line.noun === noun)
    if (removals.length === 0 || pieces.length === 0) continue
    // A piece without recorded sides counts as running on all of them.
    const runsOn = (side: StraightSide) => pieces.some(({ sides }) => sides?.includes(side) ?? true)
    // For single sides only those where a piece runs count: with a hedge on the left and back, a
    // removal of left and front puts just the left in gone.
    const gone = removals.some(isAllRound)
      ? PLOT_SIDES
      : PLOT_SIDES.filter((side) => runsOn(side) && removals.some(({ sides }) => sides.includes(side)))
    if (gone.length === 0) continue
    const round = pieces.find((piece) => isRoundHouse(piece, site))
    const isWhole = sidesBut(gone).length === 0
    // Where one piece runs round the house it alone is changed; otherwise pieces are chosen by the
    // side they lie on.
    const meant = isWhole
      ? pieces
      : round
        ? [round]
        : pieces.filter(({ plan }) => plan && gone.includes(sideOf(plan, site)!))
    if (meant.length === 0) continue
    const { actions, said } = remove(asObjects(meant, language), language)
    // Removing the round piece would take its other sides with it, so it is resized with the bare
    // sides as exceptions.
    if (isWhole || !round) draft.ask(actions, said)
    else
      draft.ask([{ type: 'resize', target: round.ref, except: gone }], `${said} (${onSides(gone, language)})`)
  }
}

export const SPECIES = new Lexicon(HEDGE_SPECIES)

export function alterLines(
  draft: Draft,
  lines: readonly SceneObject[],
  statements: readonly Statement[],
  { site }: Scene,
) {
  for (const noun of ['hedge', 'fence'] as const) {
    const pieces = lines.filter((line) => line.noun === noun)
    const altered = statements.filter(({ does, line }) => does === 'alter' && line === noun)
    if (pieces.length === 0) continue
    for (const statement of altered.filter(isAllRound)) alterWhole(draft, pieces, statement)
    alterSides(
      draft,
      pieces,
      altered.filter((statement) => !isAllRound(statement)),
      site,
    )
  }
}

function alterWhole(draft: Draft, pieces: readonly SceneObject[], statement: Statement) {
  const { language } = draft
  const wish = wishFor(statement)
  const species = statement.line === 'hedge' ? pick(wish, SPECIES) : undefined
  // With a new species and neither verb nor measure, the height stays undefined and the change
  // carries only the species. A statement with a verb goes through heightAfter even without a
  // measure, starting from the present height.
  const isResized = statement.verb !== undefined || wish.tokens.some(({ unit }) => unit === 'm')
  const height = isResized ? heightAfter(wish, heightOf(pieces)) : undefined
  const change = { ...(species && { species }), ...(height && { height }) }
  const details = [species && nameOf(HEDGE_SPECIES[species], language), height && metres(height, language)]
  draft.ask(
    pieces.map(({ ref: target }) => ({ type: 'resize', target, ...change })),
    `${nameOf(GARDEN[statement.line!], language)} (${details.filter(Boolean).join(', ')})`,
  )
}

/** In one step: the line is laid anew. Once a side has its own height, it is a line of its own. */
function alterSides(
  draft: Draft,
  pieces: readonly SceneObject[],
  altered: readonly Statement[],
  site: Scene['site'],
) {
  const round = pieces.find((piece) => isRoundHouse(piece, site))
  // The fallback to the first piece relies on alterLines skipping a kind that has no pieces.
  const lineOn = (side: StraightSide | undefined) =>
    round ?? pieces.find(({ plan }) => plan && sideOf(plan, site) === side) ?? pieces[0]!
  const now = heightOf([lineOn(altered[0]?.sides[0])])
  const heights = altered.map((statement) => ({
    sides: statement.sides,
    height: heightAfter(wishFor(statement), now),
  }))
  const [only, ...others] = heights
  if (!only) return
  const without = altered[0]!.without ?? []
  // Asked for 2 with a present height of 2.1, the difference of 0.1 is under FOOTING: the sides
  // meant have that height already. So the sides left out are changed instead, to USUAL_LINE.
  // Asked for 1.5, the first entry stays.
  if (others.length === 0 && without.length > 0 && Math.abs(only.height - now) < FOOTING)
    heights.splice(0, 1, { sides: [...without], height: USUAL_LINE }) // all of it had become so high
  const { language } = draft
  const said = heights.map(({ sides, height }) => `${onSides(sides, language)} ${metres(height, language)}`)
  const bySide = heights.flatMap(({ sides, height }) => sides.map((side) => [side, height] as const))
  const each = bySide.map(([along, height]) => ({ target: lineOn(along).ref, along, height }))
  // On a round line, left at 1.2 and back at 1.8 go into one action as a map by side; otherwise
  // each side has its own action. In the map a side named twice keeps the later height.
  const changes =
    round && each.length > 1 ? [{ target: round.ref, heights: Object.fromEntries(bySide) }] : each
  draft.ask(
    changes.map((change) => ({ type: 'resize', ...change })),
    `${nameOf(GARDEN[altered[0]!.line!], language)} (${said.join(', ')})`,
  )
}

/** By which the box of a line is higher than it looks. */
const FOOTING = 0.15

/**
 * The first piece speaks for all; without one, or without a size, the usual height is taken.
 */
const heightOf = ([first]: readonly SceneObject[]) => first?.size?.[2] ?? USUAL_LINE
