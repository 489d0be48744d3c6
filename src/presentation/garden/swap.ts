import type { Presentation } from '../Presentation'

/** Dresses the model in its presentation looks. */
export function applyModel(_presentation: Presentation) {}

export function restoreModel(_presentation: Presentation) {}
