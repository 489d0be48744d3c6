import type { MepBuilder } from '../builder/MepBuilder'

/** Finds every sanitary fixture and the water heater a place. */
export function placeSanitaryFixtures(_builder: MepBuilder): void {}
