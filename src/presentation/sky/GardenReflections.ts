import {
  CubeCamera,
  type CubeTexture,
  HalfFloatType,
  LinearMipmapLinearFilter,
  type Scene,
  type Vector3,
  WebGLCubeRenderTarget,
  type WebGLRenderer,
} from 'three'

const REST_MS = 600
const SIDE = 512 // pixels of each of the six pictures; at half of it trees show squares

/**
 * What panes and pools mirror: the garden, photographed from where the house stands. It takes as long as some
 * frames, so it waits until nothing has changed for a moment.
 */
export class GardenReflections {
  private readonly target = new WebGLCubeRenderTarget(SIDE, {
    type: HalfFloatType,
    generateMipmaps: true,
    minFilter: LinearMipmapLinearFilter,
  })
  private readonly camera = new CubeCamera(0.1, 4000, this.target)
  private isMade = false
  private changedAt: number | null = null

  /** To be called when light or garden have changed. */
  expire(now = performance.now()) {
    this.changedAt = now
  }

  isDue({ atOnce = false, now = performance.now() } = {}): boolean {
    if (this.changedAt === null) return false
    return atOnce || !this.isMade || now - this.changedAt >= REST_MS
  }

  /** The scene must show neither the house nor anything that mirrors. */
  photograph(renderer: WebGLRenderer, scene: Scene, position: Vector3): CubeTexture {
    this.changedAt = null
    this.isMade = true
    this.camera.position.copy(position)
    const { autoClear } = renderer
    renderer.autoClear = true
    try {
      this.camera.update(renderer, scene)
    } finally {
      renderer.autoClear = autoClear
    }
    return this.target.texture
  }

  dispose() {
    this.target.dispose()
  }
}
