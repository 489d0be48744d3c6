import type { Object3D } from 'three'
import type { Presentation } from '../Presentation'
import { poseFrame } from '../shots/player'

/** Pictures wider than this get their corner shade at half size: it would take a gigabyte more. */
const LARGE_PICTURE = 4200

/** Draws one frame. */
export function renderInner(presentation: Presentation) {
  const { editor, atmosphere, chain, uniforms } = presentation
  const { renderer, scene, camera } = editor.viewport
  if (presentation.contextLost()) return
  if (presentation.modelDirty) presentation.applyModel()
  fitChain(presentation)

  const now = presentation.now()
  uniforms.uTime.value = now
  atmosphere?.setTime(now)
  poseFrame(presentation)
  atmosphere?.follow(camera)
  if (chain?.bokeh.enabled) {
    const { focus, aspect } = chain.bokeh.uniforms as Record<string, { value: number }>
    focus!.value = camera.position.distanceTo(editor.camera.target)
    aspect!.value = camera.aspect
  }
  if (presentation.shadowDirty) {
    renderer.shadowMap.needsUpdate = true
    presentation.shadowDirty = false
  }

  const restore = hideOthers(presentation)
  try {
    if (chain) {
      // an odd number of passes leaves them the other way round, and only one of them smooths the scene's edges
      chain.composer.readBuffer = chain.composer.renderTarget2
      chain.composer.writeBuffer = chain.composer.renderTarget1
      chain.composer.render()
    } else {
      renderer.setRenderTarget(null)
      renderer.clear()
      renderer.render(scene, camera)
    }
  } finally {
    restore()
  }
}

function fitChain({ chain, editor, size, store }: Presentation) {
  const { x, y } = editor.viewport.renderer.getDrawingBufferSize(size)
  if (!chain || (chain.composer.renderTarget1.width === x && chain.composer.renderTarget1.height === y))
    return
  chain.composer.setSize(x, y)
  const isFilm = store.getState().quality === 'film'
  chain.gtao.setScale(isFilm && x <= LARGE_PICTURE ? 1 : 0.5)
}

/** The editor's grid, axes and lights stay out of the picture. The answer shows them again. */
function hideOthers({ editor, root }: Presentation): () => void {
  const { scene, modelRoot } = editor.viewport
  const hidden: Object3D[] = scene.children.filter(
    (child) => child.visible && child !== modelRoot && child !== root,
  )
  for (const child of hidden) child.visible = false
  return () => {
    for (const child of hidden) child.visible = true
  }
}
