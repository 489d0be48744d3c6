/** The plan of an import: its definitions as polygon meshes in the model's frame. Runs in page and worker. */
import type { Mat4 } from '../../../geometry/mat4'
import { buildFaceMesh, type FaceMesh } from './faceMesh'
import { transformTriangleSoup } from './frame'
import { type SizedSoup, simplifyToBudget } from './simplify'

export interface ImportPlanRequest {
  defs: SizedSoup[]
  elements: Mat4 // from the file's frame to the model's
  limit: number // triangles
}

export interface ImportPlan {
  meshes: (FaceMesh | null)[] // one for each definition
  triangles: number // each definition once
  simplified: boolean
}

export function planFromSoups({ defs, elements, limit }: ImportPlanRequest): ImportPlan {
  const soups = defs.map(
    (soup): SizedSoup => ({ ...transformTriangleSoup(soup, elements), scale: soup.scale }),
  )
  const sum = soups.reduce((count, { mat }) => count + mat.length, 0)
  const simplified = sum > limit
  const triangles = simplified ? simplifyToBudget(soups, limit) : sum
  return { meshes: soups.map((soup) => buildFaceMesh(soup, { thinned: simplified })), triangles, simplified }
}
