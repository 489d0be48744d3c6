/** Where what was asked for on one side of the house found room only on another, the user is told. */
import { type GardenSide, STRAIGHT_SIDES } from '../../../shared/actions/garden'
import { pointsBoundsXy } from '../../geometry/plan/planVectors'
import { tAiExec } from '../../i18n/texts/aiExec'
import { tAiGarden } from '../../i18n/texts/garden'
import type { Model } from '../../model/document/model'
import type { GardenAction } from '../../site/garden/records'
import { analyzeGardenSite } from '../../site/garden/site'
import { houseExtent, resolveGardenAnchors, toSiteFrame } from '../../site/garden/siteQueries'
import { objectBounds } from '../objectBounds'
import type { ActionRun } from './run'

/** Metres that it must lie beyond the wall of another side; nearer the corner it may count as either. */
const CLEARLY = 1

/** What actions say of it, each in its own fields. */
interface Place {
  side?: GardenSide | undefined
  near?: string | undefined
  points?: unknown
  positions?: unknown
  center?: unknown
}

export function sideNote(model: Model, action: GardenAction, built: readonly string[]): string | null {
  const { side: asked, near }: Place = action
  if (!asked || asked === 'around') return null
  const site = analyzeGardenSite(model)
  if (!site.house || (near !== undefined && near !== 'house')) return null
  const [minF, maxF, minL, maxL] = houseExtent(site)
  const others = built.flatMap((id) => {
    const bounds = objectBounds(model, [id])
    if (!bounds) return []
    const { min, max } = bounds
    const [f, l] = toSiteFrame(site, [(min.x + max.x) / 2, (min.y + max.y) / 2])
    const beyond = { front: f - maxF, back: minF - f, left: l - maxL, right: minL - l }
    const other = STRAIGHT_SIDES.toSorted((a, b) => beyond[b] - beyond[a])[0]!
    return beyond[asked] < -CLEARLY && beyond[other] > 0 ? [other] : []
  })
  if (others.length <= built.length / 2) return null
  return tAiGarden('otherSide', { asked: tAiGarden(`side.${asked}`), built: tAiGarden(`side.${others[0]!}`) })
}

/** Metres between the two, beyond which nobody calls them near. */
const NEAR = 4

/** The same for what was to stand near something that is there. */
export function nearNote(run: ActionRun, action: GardenAction, built: readonly string[]): string | null {
  const { near, points, positions, center }: Place = action
  if (near === undefined || near === 'house' || near === 'boundary' || (points ?? positions ?? center))
    return null
  const site = analyzeGardenSite(run.model)
  const own = new Set(built)
  const anchors = resolveGardenAnchors(site, near, (ref) => run.resolve(ref).filter((id) => !own.has(id)))
  if (anchors.length === 0 || anchors === site.house?.footprint) return null
  const [x0, y0, x1, y1] = pointsBoundsXy(anchors.flat())
  const far = built.filter((id) => {
    const bounds = objectBounds(run.model, [id])
    if (!bounds) return false
    const { min, max } = bounds
    return Math.hypot(Math.max(0, min.x - x1, x0 - max.x), Math.max(0, min.y - y1, y0 - max.y)) > NEAR
  })
  return far.length > built.length / 2 ? tAiExec('placedElsewhere') : null
}
