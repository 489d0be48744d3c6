/** The plan of an import: its definitions as polygon meshes in the model's frame. */
import { determinant3 } from '../../../geometry/mat4'
import type { ImportDefinition, ImportScene, UpAxis } from '../records'
import { buildFaceMesh, type FaceMesh } from './faceMesh'
import { importFrameMatrix, transformTriangleSoup } from './frame'
import { type SizedSoup, simplifyToBudget } from './simplify'

export const MAX_IMPORT_TRIANGLES = 150_000

export interface ImportFrame {
  up: UpAxis
  metersPerUnit: number
}

export interface ImportPlan {
  meshes: (FaceMesh | null)[] // one for each definition
  triangles: number // each definition once
  simplified: boolean
}

export function computeImportPlan(
  scene: ImportScene,
  { up, metersPerUnit, maxTriangles = MAX_IMPORT_TRIANGLES }: ImportFrame & { maxTriangles?: number },
): ImportPlan {
  const frame = importFrameMatrix(up, metersPerUnit)
  const soups = soupArrays(scene).map(
    (soup): SizedSoup => ({ ...transformTriangleSoup(soup, frame), scale: soup.scale }),
  )
  const sum = soups.reduce((count, { mat }) => count + mat.length, 0)
  const simplified = sum > maxTriangles
  const triangles = simplified ? simplifyToBudget(soups, maxTriangles) : sum
  return { meshes: soups.map((soup) => buildFaceMesh(soup, { thinned: simplified })), triangles, simplified }
}

/** The soups of all definitions, each with the scale of its largest placement. */
export function soupArrays({ defs, root }: Pick<ImportScene, 'defs' | 'root'>): SizedSoup[] {
  const scales = new Map<ImportDefinition, number>()
  const place = (def: ImportDefinition, scale: number) => {
    if (scale <= (scales.get(def) ?? 0)) return
    scales.set(def, scale)
    for (const child of def.children)
      place(child.def, scale * Math.cbrt(Math.abs(determinant3(child.matrix))))
  }
  place(root, 1)
  return defs.map((def) => ({ ...def.soup.arrays(), scale: scales.get(def) ?? 1 }))
}
