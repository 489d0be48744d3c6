import type { MepBuilder } from '../builder/MepBuilder'

/** Everything from the water main to the fixtures, and the drains. */
export function placeWaterSupply(_builder: MepBuilder): void {}
