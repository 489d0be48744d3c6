/**
 * Lines of the 3D view. An edge lies exactly in the faces that it bounds, which would cause z-fighting, so
 * lines are drawn slightly nearer to the camera than they are, each kind before the one ranked below it.
 */
import type { Material, Vector3Like } from 'three'
import { LineMaterial, type LineMaterialParameters } from 'three/addons/lines/LineMaterial.js'
import { LineSegments2 } from 'three/addons/lines/LineSegments2.js'
import { LineSegmentsGeometry } from 'three/addons/lines/LineSegmentsGeometry.js'

/** Where lines coincide, the one with the highest rank is seen. */
const RANK = { axis: 1, edge: 2, highlight: 3, drawing: 4 }

/** Depth offset between two ranks, as a share of the distance to the camera. */
const STEP = 2e-4

type LineKind = keyof typeof RANK

/** To be called before the material is first used. */
export function drawNearer<M extends Material>(material: M, kind: LineKind): M {
  const shift = `gl_Position.z += projectionMatrix[3][2] * ${(RANK[kind] * STEP).toFixed(5)};`
  material.onBeforeCompile = (shader) => {
    const last = '#include <logdepthbuf_vertex>' // gl_Position is set by then
    shader.vertexShader = shader.vertexShader.replace(last, `${shift}\n${last}`)
  }
  material.customProgramCacheKey = () => shift
  material.toneMapped = false // the colours of marks must show exactly as given
  return material
}

const LINE_DEFAULTS = {
  opacity: 1,
  transparent: false,
  depthTest: true,
  dashed: false,
} satisfies LineMaterialParameters

/**
 * Materials of lines that are no longer drawn. The library deletes the shader of such a material with the last one
 * that uses it, and linking it anew at each pointer move would make tools and highlights stutter.
 */
const idle: Record<LineKind, LineMaterial[]> = { axis: [], edge: [], highlight: [], drawing: [] }

function takeLineMaterial(kind: LineKind, parameters: LineMaterialParameters): LineMaterial {
  let material = idle[kind].pop()
  if (!material) {
    const created = drawNearer(new LineMaterial(), kind)
    created.dispose = () => idle[kind].push(created)
    material = created
  }
  const look = { ...LINE_DEFAULTS, ...parameters }
  material.setValues(look as Parameters<LineMaterial['setValues']>[0]) // stricter than the type of its parameters
  return material
}

/** To be called when a view closes, which the materials would otherwise keep in memory. */
export function releaseLineMaterials() {
  for (const materials of Object.values(idle)) {
    for (const material of materials.splice(0)) LineMaterial.prototype.dispose.call(material)
  }
}

/** A line between each two points, of any width: plain lines are one pixel wide, hard to see on a dense screen. */
export function createThickLines(
  points: readonly Vector3Like[],
  kind: LineKind,
  parameters: LineMaterialParameters,
): LineSegments2 {
  const geometry = new LineSegmentsGeometry().setPositions(points.flatMap(({ x, y, z }) => [x, y, z]))
  const lines = new LineSegments2(geometry, takeLineMaterial(kind, parameters))
  if (parameters.dashed) lines.computeLineDistances()
  return lines
}
