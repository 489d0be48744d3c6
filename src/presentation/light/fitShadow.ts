import type { Presentation } from '../Presentation'

/** Fits the sun's shadow camera around the scene. */
export function fitShadow(_presentation: Presentation) {}
