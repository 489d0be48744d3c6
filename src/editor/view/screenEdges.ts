/**
 * The edges of the model as they lie on the screen. Projected once for each position of the camera, so
 * that a moving pointer only compares numbers.
 */
import { Matrix4 } from 'three'
import type { WorldEdge } from '../records'
import type { EditorViewport } from './EditorViewport'
import type { SceneRenderer } from './SceneRenderer'

/** x, y and normalised depth of both ends. */
const STRIDE = 6

export class ScreenEdges {
  private edges: readonly WorldEdge[] = []
  private places = new Float64Array(0)
  private readonly projection = new Matrix4()
  private width = 0
  private height = 0

  constructor(
    private readonly viewport: EditorViewport,
    private readonly renderer: SceneRenderer,
  ) {}

  /**
   * Calls `visit` for each edge whose rectangle on the screen, grown by `margin` pixels, holds the point;
   * in the order of the renderer's list.
   */
  near(
    x: number,
    y: number,
    margin: number,
    visit: (edge: WorldEdge, a: ScreenPoint, b: ScreenPoint) => void,
  ) {
    this.refresh()
    const { places, edges } = this
    for (let i = 0, at = 0; i < edges.length; i++, at += STRIDE) {
      const ax = places[at] as number
      const bx = places[at + 3] as number
      if ((ax < x - margin && bx < x - margin) || (ax > x + margin && bx > x + margin)) continue
      const ay = places[at + 1] as number
      const by = places[at + 4] as number
      if ((ay < y - margin && by < y - margin) || (ay > y + margin && by > y + margin)) continue
      const edge = edges[i] as WorldEdge
      visit(
        edge,
        { x: ax, y: ay, z: places[at + 2] as number },
        { x: bx, y: by, z: places[at + 5] as number },
      )
    }
  }

  private refresh() {
    const { camera, width, height } = this.viewport
    const edges = this.renderer.worldEdges()
    camera.updateMatrixWorld()
    const projection = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse)
    const isCurrent =
      edges === this.edges &&
      width === this.width &&
      height === this.height &&
      projection.equals(this.projection)
    if (isCurrent) return
    this.edges = edges
    this.width = width
    this.height = height
    this.projection.copy(projection)
    if (this.places.length < edges.length * STRIDE) this.places = new Float64Array(edges.length * STRIDE)
    for (const [i, { a, b }] of edges.entries()) {
      this.project(a.x, a.y, a.z, i * STRIDE)
      this.project(b.x, b.y, b.z, i * STRIDE + 3)
    }
  }

  private project(x: number, y: number, z: number, at: number) {
    const m = this.projection.elements
    const w = m[3] * x + m[7] * y + m[11] * z + m[15]
    this.places[at] = (((m[0] * x + m[4] * y + m[8] * z + m[12]) / w + 1) / 2) * this.width
    this.places[at + 1] = ((1 - (m[1] * x + m[5] * y + m[9] * z + m[13]) / w) / 2) * this.height
    this.places[at + 2] = (m[2] * x + m[6] * y + m[10] * z + m[14]) / w
  }
}

export interface ScreenPoint {
  x: number
  y: number
  z: number
}
