/** Hedges and fences: along points that were asked for, or along the edge of the plot. */
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { tAiGarden } from '../../../i18n/texts/garden'
import { boundaryRuns } from '../boundaryRuns'
import { buildFence } from '../build/fence'
import { buildHedge } from '../build/hedge'
import {
  FENCE_STYLES,
  type GardenSide,
  HEDGE_SPECIES,
  type HedgeSpecies,
  readGardenChoice,
  readGardenName,
  readGardenNumber,
  readGardenPoints,
  readGardenSide,
} from '../fields'
import { gatesIn, joinGates } from '../gates'
import type { GardenActionContext, GardenHandler, GardenSite, GateRequest } from '../records'

interface HedgeWish {
  along: GardenSide | 'boundary'
  height: number
  width: number
  species: HedgeSpecies
  name?: string | undefined
}

export const HEDGE_INSET = 0.9
const FENCE_INSET = 0.25

export const runHedgeAction: GardenHandler = (context, site, action) => {
  const hedge = {
    height: readGardenNumber(action.height, 0.4, 6) ?? 1.6,
    width: readGardenNumber(action.width, 0.3, 3) ?? 0.7,
    species: readGardenChoice(action.species, HEDGE_SPECIES) ?? 'laurier',
    name: readGardenName(action.name),
  }
  const points = readGardenPoints(action.points, 2)
  if (points) addHedge(context, site, points, false, hedge)
  else hedgeAlongBoundary(context, site, { ...hedge, along: readAlong(action.along) })
}

/** One hedge for each stretch that is free. */
export function hedgeAlongBoundary(context: GardenActionContext, site: GardenSite, wish: HedgeWish): void {
  const { runs, closed } = boundaryRuns(site, wish.along, HEDGE_INSET, wish.width)
  if (runs.length === 0) throw new Error(tAiGarden(site.lines.length ? 'hedgeLineTaken' : 'noBoundaryHedge'))
  runs.forEach((run, i) => {
    const name = runs.length > 1 ? `${wish.name ?? 'Haie'} ${i + 1}` : wish.name
    addHedge(context, site, run, closed, { ...wish, name })
  })
}

function addHedge(
  { model, remember }: GardenActionContext,
  site: GardenSite,
  points: PlanPoint[],
  closed: boolean,
  { height, width, species, name }: Omit<HedgeWish, 'along'>,
) {
  const hedge = buildHedge(model, points, { height, width, species, name, closed, zAt: site.zAt })
  remember(hedge.name, hedge.id)
  site.lines.push(closed ? allRound(points) : points)
}

export const runFenceAction: GardenHandler = ({ model, remember, notes }, site, action) => {
  const style = readGardenChoice(action.style, FENCE_STYLES) ?? 'bois'
  const height = readGardenNumber(action.height, 0.3, 4) ?? (style === 'muret' ? 0.9 : 1.6)
  const add = (runs: PlanPoint[][], closed: boolean, gates: readonly GateRequest[]) => {
    const options = { style, height, gates, closed, name: readGardenName(action.name), zAt: site.zAt }
    const fence = buildFence(model, runs, options)
    remember(fence.name, fence.id)
    site.lines.push(...runs)
  }
  const points = readGardenPoints(action.points, 2)
  if (points) {
    add([points], false, [])
    return
  }

  const along = readAlong(action.along)
  const { runs, gaps, closed } = boundaryRuns(site, along, FENCE_INSET)
  if (runs.length === 0) throw new Error(tAiGarden(site.lines.length ? 'fenceLineTaken' : 'noBoundaryFence'))
  const hasGates = action.gate === true || (action.gate !== false && ['boundary', 'front'].includes(along))
  const gates = hasGates ? gatesIn(gaps) : []
  add(closed ? runs.map(allRound) : joinGates(runs, gates, gaps), closed, gates)
  if (hasGates && gates.length === 0) notes.push(tAiGarden('noGate'))
}

function readAlong(value: unknown): GardenSide | 'boundary' {
  const side = readGardenSide(value, 'boundary')
  return side === 'around' ? 'boundary' : side
}

/** A ring as a line that ends where it began. */
function allRound(ring: PlanPoint[]): PlanPoint[] {
  return [...ring, ring[0]!]
}
