/**
 * The sides of a hedge or fence that runs along the plot: some go, or one gets a height of its own. Where paths cross
 * it, such a line stands in several pieces: they are changed together, and laid anew.
 */
import { isRecord } from '../../../shared/isRecord'
import { crossXy, dotXy, normalizeXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { readPartMetaOf } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { runFenceAction, runHedgeAction } from '../../site/garden/actions/boundary'
import { type GardenSide, readGardenSide, readGardenSides } from '../../site/garden/fields'
import { deleteWithGround } from '../../site/garden/ownGround'
import type { GardenRecord, GardenSite } from '../../site/garden/records'
import { analyzeGardenSite } from '../../site/garden/site'
import { sideDirection } from '../../site/garden/siteQueries'
import { positiveLength } from './fields'
import type { ActionRun } from './run'
import type { AiAction } from './types'

export type LineRecord = Extract<GardenRecord, { type: 'garden-hedge' | 'garden-fence' }>
type Edge = readonly [PlanPoint, PlanPoint]

const STRAIGHT_SIDES = ['front', 'back', 'left', 'right'] as const
const SAME_LINE = 0.3 // metres between two pieces of one line

/**
 * "Remove the fence at the front only", "the hedge 1 m high at the front": the same line along the other sides.
 * `heights` gives several sides their own.
 */
export function changeSides(run: ActionRun, instance: Instance, record: LineRecord, action: AiAction) {
  const { model } = run
  const pieces = piecesOf(run, record)
  const edges = pieces.flatMap((piece) => edgesOf(piece.record))
  deleteWithGround(model, [instance.id, ...pieces.flatMap(({ id }) => (id === instance.id ? [] : [id]))])
  const site = analyzeGardenSite(model)
  const heights = heightsBySide(action)
  const raised = readGardenSide(action.along, null)
  const open = [
    ...readGardenSides(action.except),
    ...heights.map(([side]) => side),
    ...(raised ? [raised] : []),
  ]
  const except = STRAIGHT_SIDES.filter((side) => open.includes(side) || !runsAlong(edges, side, site))
  const name = instance.name?.replace(/ \d+$/, '') || undefined // the pieces are counted anew
  if (except.length < STRAIGHT_SIDES.length) lay(run, site, record, { except, name })
  for (const [along, height] of heights) lay(run, analyzeGardenSite(model), record, { along, height, name })
}

function heightsBySide({ along, height, heights }: AiAction): [GardenSide, number][] {
  const said = isRecord(heights) ? heights : typeof along === 'string' ? { [along]: height } : {}
  return STRAIGHT_SIDES.flatMap((side): [GardenSide, number][] => {
    const own = positiveLength(said[side])
    return own ? [[side, own]] : []
  })
}

function lay(run: ActionRun, site: GardenSite, record: LineRecord, line: object) {
  const { type, height } = record
  if (type === 'garden-fence') runFenceAction(run, site, { type, height, style: record.style, ...line })
  else runHedgeAction(run, site, { type, height, species: record.species, width: record.width, ...line })
}

const edgesOf = (record: LineRecord): Edge[] =>
  (record.type === 'garden-fence' ? (record.plan?.runs ?? []) : [record.points]).flatMap((line) =>
    line.slice(1).map((to, i) => [line[i]!, to] as const),
  )

/** With the line itself. */
function piecesOf({ model }: ActionRun, record: LineRecord) {
  const line = edgesOf(record)
  const isInLine = ([from, to]: Edge) =>
    line.some(([start, end]) => {
      const way = normalizeXy(subXy(end, start))
      return [from, to].every((point) => Math.abs(crossXy(way, subXy(point, start))) < SAME_LINE)
    })
  return [...model.root.instances.values()].flatMap(({ id, definitionId }) => {
    const other = readPartMetaOf(model, definitionId) as GardenRecord | null // by its type
    const isPiece = other?.type === record.type && edgesOf(other as LineRecord).every(isInLine)
    return isPiece ? [{ id, record: other as LineRecord }] : []
  })
}

const runsAlong = (edges: readonly Edge[], side: GardenSide, site: GardenSite) => {
  const out = sideDirection(site, side)!
  return edges.some(([from, to]) => {
    const isAlong = Math.abs(dotXy(normalizeXy(subXy(to, from)), out)) < 0.6
    return isAlong && dotXy(subXy(from, site.center), out) > 0
  })
}
