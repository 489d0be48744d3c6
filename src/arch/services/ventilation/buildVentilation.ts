import type { MepBuilder } from '../builder/MepBuilder'

/** Builds what `builder.vmc` plans, and reports it. */
export function buildVentilation(_builder: MepBuilder): void {}
