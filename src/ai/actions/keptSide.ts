/** Where what was asked for on one side of the house found room only on another, the user is told. */
import { tAiGarden } from '../../i18n/texts/garden'
import type { Model } from '../../model/document/model'
import { readGardenSide } from '../../site/garden/fields'
import { analyzeGardenSite } from '../../site/garden/site'
import { houseExtent, toSiteFrame } from '../../site/garden/siteQueries'
import { objectBounds } from '../objectBounds'
import type { AiAction } from './types'

/** Metres that it must lie beyond the wall of another side; nearer the corner it may count as either. */
const CLEARLY = 1

export function sideNote(model: Model, { side, near }: AiAction, built: readonly string[]): string | null {
  const asked = readGardenSide(side, null)
  const site = analyzeGardenSite(model)
  if (!asked || asked === 'around' || !site.house || (near !== undefined && near !== 'house')) return null
  const [minF, maxF, minL, maxL] = houseExtent(site)
  const others = built.flatMap((id) => {
    const bounds = objectBounds(model, [id])
    if (!bounds) return []
    const { min, max } = bounds
    const [f, l] = toSiteFrame(site, [(min.x + max.x) / 2, (min.y + max.y) / 2])
    const beyond = { front: f - maxF, back: minF - f, left: l - maxL, right: minL - l }
    const other = SIDES.toSorted((a, b) => beyond[b] - beyond[a])[0]!
    return beyond[asked] < -CLEARLY && beyond[other] > 0 ? [other] : []
  })
  if (others.length <= built.length / 2) return null
  return tAiGarden('otherSide', { asked: tAiGarden(`side.${asked}`), built: tAiGarden(`side.${others[0]!}`) })
}

const SIDES = ['front', 'back', 'left', 'right'] as const
