import type { Presentation } from '../Presentation'

/** Draws one frame. */
export function renderInner({ editor: { viewport } }: Presentation) {
  viewport.renderer.render(viewport.scene, viewport.camera)
}
