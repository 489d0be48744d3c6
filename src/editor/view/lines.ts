/**
 * Lines of the 3D view. A line lies exactly in the faces that it bounds, where rounding would let it break up;
 * so lines are drawn a hair nearer to the camera than they are, each kind a hair before the one below it.
 */
import type { Material, Vector3Like } from 'three'
import { LineMaterial, type LineMaterialParameters } from 'three/addons/lines/LineMaterial.js'
import { LineSegments2 } from 'three/addons/lines/LineSegments2.js'
import { LineSegmentsGeometry } from 'three/addons/lines/LineSegmentsGeometry.js'

/** Of lines that run in one place the highest is seen. */
const RANK = { axis: 1, edge: 2, highlight: 3, drawing: 4 }

/** As a share of the distance to the camera. */
const STEP = 2e-4

type LineKind = keyof typeof RANK

/** To be called before the material is first used. */
export function drawNearer<M extends Material>(material: M, kind: LineKind): M {
  const shift = `gl_Position.z += projectionMatrix[3][2] * ${(RANK[kind] * STEP).toFixed(5)};`
  material.onBeforeCompile = (shader) => {
    const last = '#include <logdepthbuf_vertex>' // comes once the place is known
    shader.vertexShader = shader.vertexShader.replace(last, `${shift}\n${last}`)
  }
  material.customProgramCacheKey = () => shift
  material.toneMapped = false // its colour is a sign, not a surface
  return material
}

/** Lines between each two points, as wide as asked: plain ones are a single pixel of the screen, hard to see on a fine one. */
export function createThickLines(
  points: readonly Vector3Like[],
  kind: LineKind,
  parameters: LineMaterialParameters,
): LineSegments2 {
  const geometry = new LineSegmentsGeometry().setPositions(points.flatMap(({ x, y, z }) => [x, y, z]))
  const lines = new LineSegments2(geometry, drawNearer(new LineMaterial(parameters), kind))
  if (parameters.dashed) lines.computeLineDistances()
  return lines
}
