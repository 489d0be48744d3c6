import type { Presentation } from '../Presentation'

export type PresentationQuality = 'auto' | 'film'

/** The passes that a frame goes through, with those that are changed later. */
export type RenderChain = object

export function buildComposer(_presentation: Presentation, _quality: PresentationQuality) {}

export function disposeComposer(_presentation: Presentation) {}

export function configureQuality(_presentation: Presentation, _quality: PresentationQuality) {}

export function setDof(_presentation: Presentation, _on: boolean) {}
