import type { MepBuilder } from '../builder/MepBuilder'

/** Devices, circuits, cables and their report. */
export function wireElectrics(_builder: MepBuilder): void {}
