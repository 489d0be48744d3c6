/** Clipped hedges: straight sides, chamfered shoulders and a low ridge, lighter on top. */

import { tAiGarden } from '../../../i18n/texts/garden'
import { type Model, ROOT_ID } from '../../../model/document/model'
import type { Instance } from '../../../model/document/records'
import { tintedVariant } from '../../../model/materials/variants'
import { createPart } from '../../../model/solids/createPart'
import type { HedgeSpecies } from '../fields'
import { type PlanLine, resamplePolyline, roundPointsMm } from '../planGeometry'
import type { GardenRecord } from '../records'
import { sweepProfile } from '../sweep'
import { type GardenPartOptions, LAWN_MATERIAL } from './lawn'

interface HedgeOptions extends GardenPartOptions {
  height: number
  width: number
  species: HedgeSpecies
  closed?: boolean | undefined // the line then doesn't repeat its first point
}

export const HEDGE_COLORS: Record<HedgeSpecies, string> = {
  laurier: '#46693a',
  charmille: '#5a7d3c',
  thuya: '#365a2c',
  buis: '#47693a',
  fleurie: '#557a3a',
}

const TOP_LIGHT = 0.18
const GROUND_STEP = 1.5
const BURIED = 0.15 // on uneven ground

export function buildHedge(model: Model, points: PlanLine, options: HedgeOptions): Instance {
  const { height, width, species, closed = false, name = 'Haie', zAt } = options
  const color = HEDGE_COLORS[species]
  const side = tintedVariant(model, LAWN_MATERIAL, color, `Haie (${species})`) // stored in French
  const topName = tAiGarden('hedgeTop', { species: tAiGarden(`hedge.${species}`) })
  const top = tintedVariant(model, LAWN_MATERIAL, lightenColor(color, TOP_LIGHT), topName)

  const meta: GardenRecord = {
    type: 'garden-hedge',
    points: roundPointsMm(points),
    closed,
    height,
    width,
    species,
  }
  const { def, inst, build } = createPart(model, ROOT_ID, { name, meta })
  const half = width / 2
  const shoulder = Math.min(0.18, 0.4 * half)
  const foot = zAt ? -BURIED : 0
  const line = zAt ? resamplePolyline(points, GROUND_STEP, closed) : points
  sweepProfile(
    build,
    line,
    closed,
    [
      [-half, foot],
      [half, foot],
      [half, height - shoulder],
      [half - 0.6 * shoulder, height - 0.15 * shoulder],
      [0, height],
      [-half + 0.6 * shoulder, height - 0.15 * shoulder],
      [-half, height - shoulder],
    ],
    side,
    zAt ?? undefined,
  )
  for (const { id, normal } of [...def.mesh.faces.values()]) {
    if (normal.z > 0.6) def.mesh.setFace(id, { material: top })
  }
  return inst
}

/** That share of the way to white. */
export function lightenColor(color: string, fraction: number): string {
  const channel = (k: number) => Number.parseInt(color.slice(k, k + 2), 16)
  const lightened = [1, 3, 5].map((k) => {
    const c = channel(k)
    return Math.min(255, Math.round(c + (255 - c) * fraction))
  })
  return `#${lightened.map((c) => c.toString(16).padStart(2, '0')).join('')}`
}
