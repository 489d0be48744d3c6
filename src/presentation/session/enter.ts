import type { Presentation } from '../Presentation'
import type { PresentationOptions } from './options'

/** Sets the photographic view up. */
export async function enter(presentation: Presentation, options: PresentationOptions = {}) {
  if (presentation.active) return presentation.applyOptions(options)
  throw new Error('The photographic view has no sky yet')
}
