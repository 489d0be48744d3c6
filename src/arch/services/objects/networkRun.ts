/** Service runs in the model: a tube along its points, with the record that quantities are taken from. */

import { translationMat4 } from '../../../geometry/mat4'
import { polylineLength } from '../../../geometry/segment'
import { distanceVec3, subVec3, type Vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import type { Instance } from '../../../model/document/records'
import { createPart } from '../../../model/solids/createPart'
import { packTube } from '../../../model/solids/tube'
import { ARCH_LAYERS, type ArchLayer, type NetworkSystem } from '../../layers'
import { tArchFixtures } from '../texts/fixtures'
import { ensureArchitectureLayers } from './ensureLayers'

export type RunSystem = NetworkSystem | 'ventilation'

interface RunStyle {
  nameKey: Parameters<typeof tArchFixtures>[0]
  layer: ArchLayer
  diameter: number // metres, unless the caller gives one
}

const RUN_STYLES: Readonly<Record<RunSystem, RunStyle>> = {
  electric: { nameKey: 'netElectric', layer: ARCH_LAYERS.electric, diameter: 0.025 },
  cold: { nameKey: 'netCold', layer: ARCH_LAYERS.cold, diameter: 0.03 },
  hot: { nameKey: 'netHot', layer: ARCH_LAYERS.hot, diameter: 0.03 },
  drain: { nameKey: 'netDrain', layer: ARCH_LAYERS.drain, diameter: 0.1 },
  ventilation: { nameKey: 'netVentilation', layer: ARCH_LAYERS.ventilation, diameter: 0.125 },
}

const SAME_POINT = 1e-4
const MIN_DIAMETER = 0.005
const MAX_DIAMETER = 0.5

export interface RunOptions {
  diameter?: number | undefined
  name?: string | undefined
  meta?: Record<string, unknown> | undefined // joins the record, and wins over what is computed
  color?: string | undefined
  tagId?: string | undefined
}

/** Points that are not finite, or lie on the one before, are left out; fewer than two left is an error. */
export function createNetworkRun(
  model: Model,
  parentId: string,
  system: RunSystem,
  points: readonly Vec3[],
  { diameter, name, meta, color, tagId }: RunOptions = {},
): Instance {
  const path: Vec3[] = []
  for (const point of points) {
    const last = path.at(-1)
    const isReal = [point.x, point.y, point.z].every(Number.isFinite)
    if (isReal && !(last && distanceVec3(last, point) <= SAME_POINT)) path.push(point)
  }
  const [start] = path
  if (!start || path.length < 2) throw new Error(tArchFixtures('runTwoPoints'))

  const style = RUN_STYLES[system]
  const wanted = diameter && Number.isFinite(diameter) ? diameter : style.diameter
  const width = Math.min(MAX_DIAMETER, Math.max(MIN_DIAMETER, wanted))
  return model.transact(tArchFixtures('undoRun'), () => {
    ensureArchitectureLayers(model)
    const { def, inst } = createPart(model, parentId, {
      name: name?.trim() || tArchFixtures(style.nameKey),
      meta: {
        type: 'network',
        system,
        length: Math.round(polylineLength(path) * 1000) / 1000,
        diameter: width,
        ...meta,
      },
      material: color ?? style.layer.color,
      tagId: tagId ?? style.layer.id,
      transform: translationMat4(start),
    })
    const ownPath = path.map((point) => subVec3(point, start))
    def.mesh.fill(packTube(ownPath, width, system === 'electric' ? 4 : 8))
    return inst
  })
}

export const addNetworkRun = (
  model: Model,
  parentId: string,
  system: RunSystem,
  points: readonly Vec3[],
  diameter?: number,
  name?: string,
) => createNetworkRun(model, parentId, system, points, { diameter, name })
