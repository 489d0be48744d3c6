/**
 * Drawing without a graphics card, in steps: the processor gets a shader program ready when something is first drawn
 * with it, and a frame that needs thirty of them would hold up the whole window until the browser ends it.
 */
import type { Light, Material, Mesh } from 'three'
import type { Presentation } from '../Presentation'

const POLL_MS = 4
const SHORT_MS = 250 // a step after which the next one may be larger
const MOST = 2 // objects in a step
const ALONE = 31 // the layer of what is drawn next; nothing else uses layers

/**
 * Draws one object of each material that the camera sees, a few at a time and on a single pixel: what the view shows
 * stays. `draw` is the way in which a frame will draw them.
 */
export async function drawOneByOne(
  presentation: Presentation,
  draw: () => void,
  isActive: () => boolean,
): Promise<void> {
  const { renderer, scene, camera } = presentation.editor.viewport
  const samples = new Map<Material | Material[], Mesh>()
  scene.traverseVisible((object) => {
    if ((object as Light).isLight) object.layers.enable(ALONE)
    const { material } = object as Mesh
    if (material && !samples.has(material)) samples.set(material, object as Mesh)
  })
  const waiting = [...samples.values()]
  for (let size = 1; waiting.length && isActive(); ) {
    const start = performance.now()
    const next = waiting.splice(0, size)
    const { mask } = camera.layers
    for (const { layers } of next) layers.enable(ALONE)
    camera.layers.set(ALONE)
    renderer.setScissor(0, 0, 1, 1)
    renderer.setScissorTest(true)
    renderer.shadowMap.needsUpdate = true // its programs are others
    try {
      draw()
    } finally {
      renderer.setScissorTest(false)
      for (const { layers } of next) layers.disable(ALONE)
      camera.layers.mask = mask
    }
    await whenDrawn(renderer.getContext() as WebGL2RenderingContext)
    size = performance.now() - start < SHORT_MS ? Math.min(MOST, 2 * size) : 1
  }
  presentation.shadowDirty = true
}

/** Once all that was asked for is drawn. The page goes on meanwhile. */
async function whenDrawn(gl: WebGL2RenderingContext): Promise<void> {
  const fence = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0)
  if (!fence) return // the graphics are lost
  while (gl.clientWaitSync(fence, gl.SYNC_FLUSH_COMMANDS_BIT, 0) === gl.TIMEOUT_EXPIRED)
    await new Promise((done) => setTimeout(done, POLL_MS))
  gl.deleteSync(fence)
}
