import {
  PMREMGenerator,
  type Scene,
  type Texture,
  type Vector3,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from 'three'

const REST_MS = 600
const SIDE = 512 // pixels of each of the six pictures; at half of it trees show squares

/**
 * What panes and pools mirror: the garden, photographed from where the house stands. It takes as long as some
 * frames, so it waits until nothing has changed for a moment.
 */
export class GardenReflections {
  private readonly pmrem: PMREMGenerator
  private target: WebGLRenderTarget | null = null
  private changedAt: number | null = null

  constructor(renderer: WebGLRenderer) {
    this.pmrem = new PMREMGenerator(renderer)
  }

  /** To be called when light or garden have changed. */
  expire(now = performance.now()) {
    this.changedAt = now
  }

  isDue({ atOnce = false, now = performance.now() } = {}): boolean {
    if (this.changedAt === null) return false
    return atOnce || !this.target || now - this.changedAt >= REST_MS
  }

  /** The scene must not show the house. */
  photograph(scene: Scene, position: Vector3): Texture {
    this.changedAt = null
    const old = this.target
    this.target = this.pmrem.fromScene(scene, 0, 0.1, 4000, { size: SIDE, position })
    old?.dispose()
    return this.target.texture
  }

  dispose() {
    this.target?.dispose()
    this.pmrem.dispose()
  }
}
