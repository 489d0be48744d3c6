import type { MepBuilder } from '../builder/MepBuilder'
import { routeUpperDrains } from '../drainage/upperDrains'
import { placeManifold } from '../sanitary/manifold'
import { reservePortZones } from '../sanitary/ports'
import { placeOutdoorTap } from './outdoorTap'

/** What the water will need, kept free while only other systems are built, in the order of `placeWaterSupply`. */
export function reserveManifoldOnly(builder: MepBuilder): void {
  builder.collector = placeManifold(builder)
  reservePortZones(builder)
  placeOutdoorTap(builder, builder.layout.entrance?.outward ?? [0, 1])
  routeUpperDrains(builder)
}
