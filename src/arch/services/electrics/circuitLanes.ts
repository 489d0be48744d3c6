import type { MepBuilder } from '../builder/MepBuilder'
import type { Circuit, ElectricDevice, PanelSpot } from '../builder/records'
import { assignLanes } from '../routing/assignLanes'
import { isClearOf } from '../routing/endpoints'
import { ELECTRIC_LANE_COUNT, electricLaneOffset } from '../routing/lanes'
import { pointOffWall } from '../routing/perimeter'
import { ceilingObstacles } from './ceiling'
import { roomsCrossedToDevice } from './roomOrder'

/** Circuits that share a room run on lanes of their own, away from drains and ducts. */
export function circuitLanes(
  builder: MepBuilder,
  panel: PanelSpot,
  devices: readonly ElectricDevice[],
  circuits: readonly Circuit[],
): number[] {
  const crossed = circuits.map((circuit) => {
    const ways = circuit.devices.flatMap((device) => [
      roomsCrossedToDevice(builder, panel.rc, device.rc),
      ...devices
        .filter(({ lights }) => lights?.includes(device))
        .map((control) => roomsCrossedToDevice(builder, device.rc, control.rc)),
    ])
    return new Set(ways.flatMap((way) => [...way]))
  })
  const forbidden = circuits.map((circuit) => lanesIntoObstacles(builder, circuit))
  return assignLanes(crossed, forbidden, ELECTRIC_LANE_COUNT)
}

/** Lanes on which the cable would meet a drain or duct where it turns off to one of its devices. */
function lanesIntoObstacles(builder: MepBuilder, { devices }: Circuit): Set<number> {
  const lanes = new Set<number>()
  for (const { rc, wall } of devices) {
    if (!wall) continue
    const obstacles = ceilingObstacles(builder, rc)
    for (let n = 0; n < ELECTRIC_LANE_COUNT; n++) {
      if (!isClearOf(obstacles, pointOffWall(rc, wall, electricLaneOffset(n)))) lanes.add(n)
    }
  }
  return lanes
}
