/**
 * Which of the buildings that came with the terrain still stand. The terrain's record keeps them all, for whoever has an
 * old house built anew.
 *
 * What was deleted is gone. On the plot itself, so is what was hidden: that is how an old house makes room. A neighbour's
 * stands whether it is shown or not.
 */
import type { BuildingRecord } from '../../../shared/geo'
import { polygonCentroid } from '../../geometry/polygon'
import { POINT_TOLERANCE } from '../../geometry/tolerances'
import type { Vec2 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { readPartMeta } from '../../model/document/partMeta'
import { isShown } from '../../model/document/queries'
import { distance2d, ringsOverlap } from '../engine/rings'
import { plotTest } from './houseOnTerrain'
import { naturalHeightLocal, type Terrain } from './lookup'
import type { TerrainRecord } from './records'

export const standingBuildings = (model: Model, terrain: Terrain): BuildingRecord[] =>
  drawnBuildings(model, terrain)
    .filter(({ building, isSeen }) => isSeen || !liesOnPlot(terrain.meta, building))
    .map(({ building }) => building)

/** Without a plot, all of them are. */
export const liesOnPlot = (record: TerrainRecord, { ring }: Pick<BuildingRecord, 'ring'>) =>
  plotTest(record)?.(...polygonCentroid(ring)) ?? true

/** Whether one of these outlines lies in a building that is shown. */
export const isInExistingBuilding = (
  model: Model,
  terrain: Terrain,
  outlines: readonly (readonly Vec2[])[],
): boolean =>
  drawnBuildings(model, terrain).some(({ building, isSeen }) => {
    const ring = cornersOf(building)
    return isSeen && outlines.some((outline) => ringsOverlap(outline, ring))
  })

const cornersOf = ({ ring }: BuildingRecord): Vec2[] => ring.map(([x, y]) => ({ x, y }))

interface DrawnBuilding {
  building: BuildingRecord
  isSeen: boolean
}

/** Those that were not deleted. Of one that was exploded, the faces lie in what held it; none is drawn beyond the terrain. */
function drawnBuildings(model: Model, { inst, meta }: Terrain): DrawnBuilding[] {
  const whole = new Map<unknown, boolean>()
  const loose: (Vec2 & { isSeen: boolean })[] = []
  const visit = (definitionId: string, isSeen: boolean) => {
    const { mesh, instances } = model.def(definitionId)
    for (const { x, y } of mesh.points()) loose.push({ x, y, isSeen })
    for (const part of instances.values()) {
      const definition = model.def(part.definitionId)
      const record = readPartMeta(definition)
      const isSeenToo = isSeen && isShown(model, part)
      if (!record || record.type === 'existing-buildings') visit(definition.id, isSeenToo)
      else if (record.type === 'existing-building' && definition.mesh.faces.size > 0)
        whole.set(record.id, isSeenToo)
    }
  }
  visit(inst.definitionId, true)
  return (meta.buildings ?? []).flatMap((building) => {
    const corners = cornersOf(building)
    const piece = loose.find((p) => corners.some((corner) => distance2d(corner, p) < POINT_TOLERANCE))
    const isBeyond = corners.every(({ x, y }) => naturalHeightLocal(meta, x, y) === null)
    const isSeen = whole.get(building.id) ?? piece?.isSeen ?? (isBeyond ? false : null)
    return isSeen === null ? [] : [{ building, isSeen }]
  })
}
