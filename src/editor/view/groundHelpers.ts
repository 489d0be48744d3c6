/** Grid, shadow catcher and axes of the editor's ground. */
import {
  BufferGeometry,
  CustomBlending,
  Float32BufferAttribute,
  Group,
  LineBasicMaterial,
  LineDashedMaterial,
  LineSegments,
  Mesh,
  OneFactor,
  PlaneGeometry,
  ShadowMaterial,
  ZeroFactor,
} from 'three'
import { drawNearer } from './lines'

const GRID_HALF = 50 // metres
/** Length in metres. Some graphics drivers drop a whole line when one end lies behind the camera. */
const PIECE = 5
const AXIS_POINTS = [0, 2, 5, 10, 20, 50, 100, 1000]
const SHADOW_SIZE = 400
const SHADOW_DROP = 0.002 // keeps the shadow plane below the grid lines

const AXES = [
  { direction: [1, 0, 0], color: '#d2372b' },
  { direction: [0, 1, 0], color: '#2f9e44' },
  { direction: [0, 0, 1], color: '#2d6cdf' },
] as const

export function createGrid(z: number): Group {
  const grid = new Group()
  grid.add(gridLines(1, 0.18), gridLines(5, 0.32), shadowCatcher())
  grid.position.z = z
  return grid
}

function gridLines(step: number, opacity: number): LineSegments {
  const points: number[] = []
  for (let m = -GRID_HALF; m <= GRID_HALF; m += step) {
    for (let from = -GRID_HALF; from < GRID_HALF; from += PIECE) {
      const to = from + PIECE
      points.push(m, from, 0, m, to, 0, from, m, 0, to, m, 0)
    }
  }
  // Custom blending without `transparent` puts the lines in the opaque pass, before the model, so floors cover them.
  const material = new LineBasicMaterial({
    color: '#7f8a9b',
    blending: CustomBlending,
    blendSrcAlpha: ZeroFactor, // the picture itself stays opaque
    blendDstAlpha: OneFactor,
    opacity,
    toneMapped: false,
    depthWrite: false,
  })
  const lines = new LineSegments(lineGeometry(points), material)
  lines.renderOrder = -1
  return lines
}

function shadowCatcher(): Mesh {
  const material = new ShadowMaterial({
    opacity: 0.22,
    depthWrite: false,
    polygonOffset: true, // behind every floor at ground level
    polygonOffsetFactor: 4,
    polygonOffsetUnits: 16,
  })
  const plane = new Mesh(new PlaneGeometry(SHADOW_SIZE, SHADOW_SIZE), material)
  plane.position.z = -SHADOW_DROP
  plane.receiveShadow = true
  plane.userData.isHelper = true
  return plane
}

/** The three axes, solid on the positive side and dashed on the negative one. */
export function createAxes(): Group {
  const axes = new Group()
  for (const { direction, color } of AXES) {
    const along = (sign: 1 | -1) =>
      AXIS_POINTS.slice(1).flatMap((to, i) =>
        [AXIS_POINTS[i] ?? 0, to].flatMap((distance) => direction.map((part) => part * distance * sign)),
      )
    const solid = new LineSegments(
      lineGeometry(along(1)),
      drawNearer(new LineBasicMaterial({ color }), 'axis'),
    )
    const dashed = new LineSegments(
      lineGeometry(along(-1)),
      drawNearer(
        new LineDashedMaterial({ color, dashSize: 0.4, gapSize: 0.3, transparent: true, opacity: 0.6 }),
        'axis',
      ),
    )
    dashed.computeLineDistances()
    axes.add(solid, dashed)
  }
  return axes
}

const lineGeometry = (points: number[]) =>
  new BufferGeometry().setAttribute('position', new Float32BufferAttribute(points, 3))
