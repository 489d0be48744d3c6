/** Grid, shadow catcher and axes of the editor's ground. */
import {
  BufferGeometry,
  Float32BufferAttribute,
  Group,
  LineBasicMaterial,
  LineDashedMaterial,
  LineSegments,
  Mesh,
  PlaneGeometry,
  ShadowMaterial,
} from 'three'

const GRID_HALF = 50 // metres
const AXIS_LENGTH = 1000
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
    points.push(m, -GRID_HALF, 0, m, GRID_HALF, 0, -GRID_HALF, m, 0, GRID_HALF, m, 0)
  }
  const material = new LineBasicMaterial({ color: '#7f8a9b', transparent: true, opacity, depthWrite: false })
  const lines = new LineSegments(lineGeometry(points), material)
  lines.renderOrder = -1
  return lines
}

function shadowCatcher(): Mesh {
  const material = new ShadowMaterial({ opacity: 0.22, depthWrite: false })
  const plane = new Mesh(new PlaneGeometry(SHADOW_SIZE, SHADOW_SIZE), material)
  plane.position.z = -SHADOW_DROP
  plane.receiveShadow = true
  plane.userData.isHelper = true
  return plane
}

/** Solid towards the positive side, dashed towards the negative one. */
export function createAxes(): Group {
  const axes = new Group()
  for (const { direction, color } of AXES) {
    const end = direction.map((part) => part * AXIS_LENGTH)
    const solid = new LineSegments(lineGeometry([0, 0, 0, ...end]), new LineBasicMaterial({ color }))
    const dashed = new LineSegments(
      lineGeometry([0, 0, 0, ...end.map((part) => -part)]),
      new LineDashedMaterial({ color, dashSize: 0.4, gapSize: 0.3, transparent: true, opacity: 0.6 }),
    )
    dashed.computeLineDistances()
    axes.add(solid, dashed)
  }
  return axes
}

const lineGeometry = (points: number[]) =>
  new BufferGeometry().setAttribute('position', new Float32BufferAttribute(points, 3))
