/** A garden that was laid out before its house: the house comes onto its lawn, and the garden grows around it. */
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import type { HouseProgram } from '../../arch/house/records'
import { subXy } from '../../geometry/plan/planVectors'
import { rectCenter } from '../../geometry/plan/rects'
import { isInsideRing, polygonCentroid } from '../../geometry/polygon'
import type { Model } from '../../model/document/model'
import type { PlanRing } from '../scene/records'
import { findTerrain, ringAreaAbs } from '../terrain/lookup'
import { readGardenRecord } from './elements'
import { type EdgeOfGarden, layEdgeAnew, readEdge } from './fitToPlot'
import { offsetRing } from './planGeometry'
import { analyzeGardenSite } from './site'

interface BareGarden {
  lawn: PlanRing
  edge: EdgeOfGarden
}

/** Smaller lawns are no garden for a house. */
const SMALLEST_LAWN = 200
/** Around the house, before the garden has to grow. */
const LEAST_GARDEN = 3

/** Null where there is a house already, and on a real plot, which can't grow. */
export function findBareGarden(model: Model): BareGarden | null {
  const lawns = [...model.root.instances.values()].flatMap((instance) => {
    const record = instance.hidden ? null : readGardenRecord(model, instance, 'garden-lawn')
    return record ? [record.outer] : []
  })
  const lawn = lawns.find((ring) => ringAreaAbs(ring) > SMALLEST_LAWN)
  if (!lawn || findTerrain(model)) return null
  const site = analyzeGardenSite(model)
  return site.houses.length > 0 ? null : { lawn, edge: readEdge({ ...site, parcel: lawn }) }
}

/** In the middle of the lawn, unless it was planned on it. */
export function ontoLawn(program: HouseProgram, { lawn }: BareGarden): HouseProgram {
  const [x, y] = rectCenter(houseProgramBounds(program))
  const isOnLawn = isInsideRing(program.origin[0] + x, program.origin[1] + y, lawn)
  return isOnLawn ? program : { ...program, origin: subXy(polygonCentroid(lawn), [x, y]) }
}

/** Gives the names of what finds no room in it. Runs in the caller's transaction. */
export function growAroundHouse(model: Model, { lawn, edge }: BareGarden): string[] {
  const hasRoom = analyzeGardenSite(model).houseFootprints.every((ring) =>
    offsetRing(ring, LEAST_GARDEN).every(([x, y]) => isInsideRing(x, y, lawn)),
  )
  return hasRoom ? [] : layEdgeAnew(model, edge)
}
