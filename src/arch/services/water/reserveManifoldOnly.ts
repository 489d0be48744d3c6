import type { MepBuilder } from '../builder/MepBuilder'

/** What the water will need, kept free while only other systems are built. */
export function reserveManifoldOnly(_builder: MepBuilder): void {}
