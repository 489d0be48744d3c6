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
  for (const id of built) {
    const bounds = objectBounds(model, [id])
    if (!bounds) continue
    const { min, max } = bounds
    const [f, l] = toSiteFrame(site, [(min.x + max.x) / 2, (min.y + max.y) / 2])
    const beyond = { front: f - maxF, back: minF - f, left: l - maxL, right: minL - l }
    const [other] = (['front', 'back', 'left', 'right'] as const).toSorted((a, b) => beyond[b] - beyond[a])
    if (beyond[asked] < -CLEARLY && beyond[other!] > 0)
      return tAiGarden('otherSide', { asked: tAiGarden(`side.${asked}`), built: tAiGarden(`side.${other!}`) })
  }
  return null
}
