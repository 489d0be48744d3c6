import { type Object3D, Vector3 } from 'three'
import { exposeForHouse } from '../light/exposeForHouse'
import type { Presentation } from '../Presentation'
import { poseFrame } from '../shots/player'
import type { RenderChain } from './composer'
import { drawPreview, drawScene } from './preview'

/** Pictures wider than this get their corner shade at half size: it would take a gigabyte more. */
export const LARGE_PICTURE = 4200

/** Draws one frame. */
export function renderInner(presentation: Presentation) {
  if (presentation.contextLost()) return
  const { renderer } = presentation.editor.viewport
  const { x, y } = renderer.getDrawingBufferSize(presentation.size)
  fitChain(presentation, x, y)
  prepareFrame(presentation)
  const restore = hideOthers(presentation)
  try {
    draw(presentation)
    if (!mirrorIsDue(presentation)) return
    photographGarden(presentation) // after the first picture, which has made the shadows
    draw(presentation)
  } finally {
    restore()
  }
}

/** Brings the scene to the moment and to where the camera stands. */
export function prepareFrame(presentation: Presentation) {
  const { editor, atmosphere, chain, uniforms } = presentation
  const { renderer, camera } = editor.viewport
  if (presentation.modelDirty) presentation.applyModel()
  const now = presentation.now()
  uniforms.uTime.value = now
  atmosphere?.setTime(now)
  poseFrame(presentation)
  atmosphere?.follow(camera)
  exposeForHouse(presentation)
  growTurf(presentation)
  if (chain?.bokeh.enabled) {
    const { focus, aspect } = chain.bokeh.uniforms as Record<string, { value: number }>
    focus!.value = camera.position.distanceTo(editor.camera.target)
    aspect!.value = camera.aspect
  }
  if (presentation.shadowDirty) {
    renderer.shadowMap.needsUpdate = true
    presentation.shadowDirty = false
    atmosphere?.reflections.expire() // whatever moves shadows shows in panes as well
  }
}

/** Blades of grass take too long to draw for a view that moves. */
function growTurf({ turf, store, takesPicture, editor }: Presentation) {
  if (!turf) return
  if (takesPicture || store.getState().quality === 'film') turf.growAround(editor.viewport.camera.position)
  else turf.mesh.visible = false
}

function draw(presentation: Presentation) {
  const { chain } = presentation
  if (presentation.isPreview) measurePreview(presentation)
  else if (chain) drawPasses(chain)
  else drawScene(presentation.editor.viewport)
}

export function drawPasses({ composer }: RenderChain) {
  // an odd number of passes leaves them the other way round, and only one of them smooths the scene's edges
  composer.readBuffer = composer.renderTarget2
  composer.writeBuffer = composer.renderTarget1
  composer.render()
}

function measurePreview(presentation: Presentation) {
  const { renderer } = presentation.editor.viewport
  const withShadows = renderer.shadowMap.needsUpdate
  const start = performance.now()
  drawPreview(presentation)
  const gl = renderer.getContext()
  gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4)) // waits until all is drawn
  if (!withShadows) presentation.stillView.learn(performance.now() - start, presentation.scale)
}

const EYE_HEIGHT = 1.6

function mirrorIsDue({ atmosphere, info, isPreview, store }: Presentation): boolean {
  return (
    !isPreview && !!info && !!atmosphere?.reflections.isDue({ atOnce: store.getState().quality === 'film' })
  )
}

/** Shows the garden in panes and water. */
export function photographGarden({ atmosphere, uniforms, info, framesMesh, editor }: Presentation) {
  if (!atmosphere || !info) return
  const { renderer, scene, modelRoot } = editor.viewport
  const [x0, y0, , x1, y1] = info.box
  const eye = new Vector3((x0 + x1) / 2, (y0 + y1) / 2, (info.houses[0]?.base ?? info.ground) + EYE_HEIGHT)
  uniforms.uMirror.value = null // a picture can't be read while it is drawn
  uniforms.uMirrored.value = 0
  const house = [modelRoot, framesMesh].filter((part) => part !== null)
  for (const part of house) part.visible = false
  try {
    uniforms.uMirror.value = atmosphere.reflections.photograph(renderer, scene, eye)
    uniforms.uMirrored.value = 1
  } finally {
    for (const part of house) part.visible = true
  }
}

export function fitChain({ chain, store, takesPicture }: Presentation, width: number, height: number) {
  if (!chain) return
  const { composer, gtao } = chain
  if (composer.renderTarget1.width !== width || composer.renderTarget1.height !== height)
    composer.setSize(width, height)
  const isFine = takesPicture || store.getState().quality === 'film'
  gtao.setScale(isFine && width <= LARGE_PICTURE ? 1 : 0.5) // at half size it dots edges in rooms
}

/** The editor's grid, axes and lights stay out of the picture. The answer shows them again. */
export function hideOthers({ editor, root }: Presentation): () => void {
  const { scene, modelRoot } = editor.viewport
  const hidden: Object3D[] = scene.children.filter(
    (child) => child.visible && child !== modelRoot && child !== root,
  )
  for (const child of hidden) child.visible = false
  return () => {
    for (const child of hidden) child.visible = true
  }
}
