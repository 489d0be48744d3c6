import type { Presentation } from '../Presentation'

/** Brings the sun of the chosen date and hour to everything that depends on it. */
export function updateSun(_presentation: Presentation) {}
