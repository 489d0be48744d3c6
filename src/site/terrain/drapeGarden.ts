/** Lawns, plants, hedges and fences follow the ground when it changes under them. */
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import { setElevation } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { type PartMeta, readPartMetaOf } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import { boundsHold, boundsMeet, ringBounds } from '../engine/rings'
import { drawFence } from '../garden/build/fence'
import { isUnmoved } from '../garden/build/groundHoles'
import { drawHedge } from '../garden/build/hedge'
import { LAWN_DRAPE_LIFT } from '../garden/planGeometry'
import type { GardenRecord } from '../garden/records'
import { addSoftTriangles } from '../garden/surfaces'
import { drapePolygon } from './drape'
import { findTerrain, groundHeightAt, originOf } from './lookup'

const SAME_HEIGHT = 0.01

/** `changed` in the terrain's frame. Runs in the caller's transaction. */
export function redrapeGarden(model: Model, changed: readonly PlanRect[]): void {
  const terrain = findTerrain(model)
  if (!terrain) return
  const [tx, ty] = originOf(terrain)
  const places = changed.map(([x0, y0, x1, y1]): PlanRect => [x0 + tx, y0 + ty, x1 + tx, y1 + ty])
  for (const instance of [...model.root.instances.values()]) {
    const meta = readPartMetaOf(model, instance.definitionId)
    if (meta?.type === 'garden-lawn') redrapeLawn(model, instance, meta, places)
    if (meta?.type === 'garden-plant') replant(model, instance, places)
    if (meta?.type === 'garden-hedge' || meta?.type === 'garden-fence') {
      redrawBoundary(model, instance, meta as unknown as BoundaryRecord, places)
    }
  }
}

type BoundaryRecord = Extract<GardenRecord, { type: 'garden-hedge' | 'garden-fence' }>

/** One that was moved by hand stays as it is: its record tells of another place. */
function redrawBoundary(
  model: Model,
  { definitionId, transform }: Instance,
  record: BoundaryRecord,
  places: readonly PlanRect[],
): void {
  const bounds = ringBounds(record.points.map(([x, y]) => ({ x, y })))
  if (!isUnmoved(transform) || !places.some((place) => boundsMeet(place, bounds))) return
  const { mesh } = model.def(definitionId)
  const ground = (x: number, y: number) => groundHeightAt(model, x, y) ?? 0
  if (record.type === 'garden-hedge') {
    mesh.clear()
    drawHedge(model, mesh, record, ground)
  } else if (record.plan) {
    mesh.clear()
    drawFence(mesh, record.plan, record, ground)
  }
}

function redrapeLawn(
  model: Model,
  { definitionId }: Instance,
  meta: PartMeta,
  places: readonly PlanRect[],
): void {
  const toRing = (ring: unknown) => (ring as PlanPoint[]).map(([x, y]) => ({ x, y }))
  const outer = toRing(meta.outer)
  const bounds = ringBounds(outer)
  if (!places.some((place) => boundsMeet(place, bounds))) return
  const triangles = drapePolygon(model, outer, ((meta.holes ?? []) as unknown[]).map(toRing), LAWN_DRAPE_LIFT)
  if (!triangles) return
  const { mesh } = model.def(definitionId)
  const [first] = mesh.faces.values()
  const material = first?.material ?? 'pelouse'
  mesh.clear()
  addSoftTriangles(new SolidBuilder(mesh), triangles, material)
}

function replant(model: Model, { id, transform }: Instance, places: readonly PlanRect[]): void {
  const [x, y, z] = [transform[12], transform[13], transform[14]]
  if (!places.some((place) => boundsHold(place, { x, y }))) return
  const ground = groundHeightAt(model, x, y)
  if (ground !== null && Math.abs(ground - z) > SAME_HEIGHT) setElevation(model, id, ground)
}
