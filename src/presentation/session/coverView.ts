import type { EditorViewport } from '../../editor/view/EditorViewport'

const FADE_MS = 700

/**
 * Keeps the editor's last picture in sight while the view has none: preparing the first photograph takes seconds.
 * The result takes it away, softly or at once.
 */
export function coverView(viewport: EditorViewport): (softly: boolean) => void {
  const { canvas, container } = viewport
  const cover = document.createElement('canvas')
  cover.width = canvas.width
  cover.height = canvas.height
  cover.getContext('2d')?.drawImage(canvas, 0, 0)
  cover.style.cssText = `position: absolute; inset: 0; width: 100%; height: 100%; object-fit: cover; pointer-events: none; transition: opacity ${FADE_MS}ms`
  container.append(cover)
  viewport.cover = cover
  return (softly) => {
    viewport.cover = null
    if (!softly) return cover.remove()
    cover.addEventListener('transitionend', () => cover.remove())
    cover.style.opacity = '0'
  }
}
