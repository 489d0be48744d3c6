/** The current view as a picture of any width, drawn anew with as many pixels. */
import type { EditorController } from '../../editor/EditorController'
import { withoutMarks } from '../../editor/thumbnails'
import { tArchExport } from './texts'

/** No browser makes a larger canvas. */
const LARGEST_CANVAS = 16384

/**
 * A PNG data URL, as wide as asked where the graphics card can draw that much, in the proportions of the view.
 * Throws when there is no picture: the card has lost its memory, or the browser its own.
 */
export function captureViewPng(editor: EditorController, width: number): string {
  const { viewport } = editor
  const { renderer, canvas } = viewport
  if (viewport.contextLost) throw new Error(tArchExport('failed'))
  const before = renderer.getPixelRatio()
  return withoutMarks(editor, () => {
    try {
      renderer.setPixelRatio(captureRatio(width, viewport, largestSide(renderer.getContext())))
      viewport.resize()
      viewport.render()
      const picture = canvas.toDataURL('image/png')
      if (!picture.startsWith('data:image/png')) throw new Error(tArchExport('failed'))
      return picture
    } finally {
      renderer.setPixelRatio(before)
      viewport.resize()
    }
  })
}

/** Pixels of the picture for each of the view's own. */
export function captureRatio(width: number, view: { width: number; height: number }, limit: number): number {
  const asked = (Math.max(16, width) + 0.25) / Math.max(1, view.width) // the renderer rounds down
  return Math.min(asked, limit / Math.max(1, view.width, view.height))
}

function largestSide(gl: Pick<WebGL2RenderingContext, 'getParameter'>): number {
  const { MAX_RENDERBUFFER_SIZE, MAX_VIEWPORT_DIMS } = WebGL2RenderingContext
  const buffer: number = gl.getParameter(MAX_RENDERBUFFER_SIZE) || 8192
  const viewport: ArrayLike<number> = gl.getParameter(MAX_VIEWPORT_DIMS) ?? []
  return Math.min(LARGEST_CANVAS, buffer, viewport[0] || LARGEST_CANVAS, viewport[1] || LARGEST_CANVAS)
}
