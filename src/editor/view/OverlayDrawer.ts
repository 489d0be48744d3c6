/**
 * Temporary drawings of the tools: rubber bands, previews, snapping marks. A tool clears them and draws
 * them again at each pointer move; they are never part of the model.
 */
import {
  BufferGeometry,
  type ColorRepresentation,
  DataTexture,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  Points,
  PointsMaterial,
  Quaternion,
  Vector3,
} from 'three'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { Vec3 } from '../../geometry/vec3'
import { disposeChildren } from './disposeObjects'
import { type EditorViewport, RENDER_ORDER } from './EditorViewport'
import { createThickLines } from './lines'

interface LineOptions {
  closed?: boolean
  dashed?: boolean
  opacity?: number
  onTop?: boolean // also through what stands in front
}

const LINE_WIDTH = 1.5 // pixels
const DASH_PX = 9
const DISC_PX = 32
const DISC_RADIUS_PX = 12

const CROSSING_COLOR = '#2f9e44'
const WINDOW_COLOR = '#2d8cff'

export class OverlayDrawer {
  private readonly scene = new Group()
  private readonly top = new Group()
  private readonly disc = discTexture()

  constructor(private readonly viewport: EditorViewport) {
    viewport.scene.add(this.scene)
    viewport.overlay.add(this.top)
  }

  dispose() {
    this.clear()
    this.scene.removeFromParent()
    this.top.removeFromParent()
    this.disc.dispose()
  }

  clear() {
    if (!this.scene.children.length && !this.top.children.length) return
    disposeChildren(this.scene)
    disposeChildren(this.top)
    this.viewport.requestRender()
  }

  line(a: Vec3, b: Vec3, color: ColorRepresentation, options: LineOptions = {}) {
    this.polyline([a, b], color, { ...options, closed: false })
  }

  polyline(
    points: readonly Vec3[],
    color: ColorRepresentation,
    { closed = false, dashed = false, opacity = 1, onTop = false }: LineOptions = {},
  ) {
    const [first] = points
    if (!first || points.length < 2) return
    const corners = closed ? [...points, first] : points
    const dashSize = this.viewport.worldPerPixel(first) * DASH_PX
    const line = createThickLines(
      corners.slice(1).flatMap((to, i) => [corners[i] ?? to, to]),
      'drawing',
      {
        color,
        opacity,
        transparent: true,
        linewidth: LINE_WIDTH,
        depthTest: !onTop,
        dashed,
        dashSize,
        gapSize: dashSize * 0.7,
      },
    )
    this.add(line, RENDER_ORDER.overlayLines, onTop)
  }

  /** A dot of `size` screen pixels, visible through walls. */
  marker(point: Vec3, color: ColorRepresentation, size = 11) {
    const material = new PointsMaterial({
      color,
      size,
      sizeAttenuation: false,
      toneMapped: false,
      map: this.disc,
      transparent: true,
      alphaTest: 0.3,
      depthTest: false,
    })
    this.add(new Points(geometryOf([point]), material), RENDER_ORDER.overlayMarkers, true)
  }

  face(points: readonly Vec3[], color: ColorRepresentation, opacity = 0.22, onTop = false) {
    if (points.length < 3) return
    const geometry = geometryOf(points)
    geometry.setIndex(points.slice(2).flatMap((_, i) => [0, i + 1, i + 2]))
    const material = new MeshBasicMaterial({
      color,
      opacity,
      transparent: true,
      side: DoubleSide,
      toneMapped: false,
      depthWrite: false,
      depthTest: !onTop,
      polygonOffset: true, // in front of a model face in the same plane
      polygonOffsetFactor: -1,
      polygonOffsetUnits: -1,
    })
    this.add(new Mesh(geometry, material), RENDER_ORDER.overlayFaces, onTop)
  }

  prism(base: readonly Vec3[], offset: Vec3, color: ColorRepresentation) {
    const top = base.map(({ x, y, z }) => ({ x: x + offset.x, y: y + offset.y, z: z + offset.z }))
    this.face(base, color, 0.18)
    this.face(top, color, 0.24)
    for (const [i, from] of base.entries()) {
      const next = (i + 1) % base.length
      const [to, topFrom, topTo] = [base[next], top[i], top[next]]
      if (!to || !topFrom || !topTo) continue
      this.face([from, to, topTo, topFrom], color, 0.16)
      this.line(from, topFrom, color, { opacity: 0.9 })
      this.line(topFrom, topTo, color, { opacity: 0.9 })
    }
  }

  /** A graduated circle: a tick each 15 degrees, a long one each 90. */
  protractor(center: Vec3, normal: Vec3, radius: number, color: ColorRepresentation) {
    const turn = new Quaternion().setFromUnitVectors(
      new Vector3(0, 0, 1),
      new Vector3(normal.x, normal.y, normal.z),
    )
    const at = (angle: number, distance: number) =>
      new Vector3(Math.cos(angle) * distance, Math.sin(angle) * distance, 0).applyQuaternion(turn).add(center)
    const options = { onTop: true, opacity: 0.85 }
    const circle = Array.from({ length: 65 }, (_, i) => at((i / 64) * 2 * Math.PI, radius))
    this.polyline(circle, color, options)
    for (let i = 0; i < 24; i++) {
      const angle = (i / 24) * 2 * Math.PI
      this.line(at(angle, radius * (i % 6 ? 0.9 : 0.8)), at(angle, radius), color, options)
    }
  }

  /** The selection rectangle, just in front of the camera. */
  screenRect(x1: number, y1: number, x2: number, y2: number, crossing: boolean) {
    const distance = this.viewport.camera.near * 1.5
    const corners = rectPolygon([x1, y1, x2, y2]).map(([x, y]) =>
      this.viewport.ray(x, y).at(distance, new Vector3()),
    )
    const color = crossing ? CROSSING_COLOR : WINDOW_COLOR
    this.polyline(corners, color, { closed: true, dashed: crossing, onTop: true })
    this.face(corners, color, 0.06, true)
  }

  private add(object: Object3D, renderOrder: number, onTop: boolean) {
    object.renderOrder = renderOrder
    ;(onTop ? this.top : this.scene).add(object)
    this.viewport.requestRender()
  }
}

function geometryOf(points: readonly Vec3[]): BufferGeometry {
  const numbers = points.flatMap(({ x, y, z }) => [x, y, z])
  return new BufferGeometry().setAttribute('position', new Float32BufferAttribute(numbers, 3))
}

/** A white disc, so that the material's colour shows. */
function discTexture(): DataTexture {
  const pixels = new Uint8Array(DISC_PX * DISC_PX * 4)
  for (let i = 0; i < DISC_PX * DISC_PX; i++) {
    const distance = Math.hypot(
      (i % DISC_PX) + 0.5 - DISC_PX / 2,
      Math.floor(i / DISC_PX) + 0.5 - DISC_PX / 2,
    )
    const alpha = Math.min(1, Math.max(0, DISC_RADIUS_PX + 0.5 - distance))
    pixels.set([255, 255, 255, Math.round(alpha * 255)], i * 4)
  }
  const texture = new DataTexture(pixels, DISC_PX, DISC_PX)
  texture.needsUpdate = true
  return texture
}
