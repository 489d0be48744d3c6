/** Plans an import, in a worker when it is heavy, so that the window stays alive. */
import { determinant3 } from '../../../geometry/mat4'
import type { ImportDefinition, ImportScene, UpAxis } from '../records'
import { importFrameMatrix } from './frame'
import type { ImportPlanReply } from './importPlanWorker'
import { type ImportPlan, type ImportPlanRequest, planFromSoups } from './planFromSoups'
import type { SizedSoup } from './simplify'

export const MAX_IMPORT_TRIANGLES = 150_000
export const WORKER_MIN_TRIANGLES = 30_000

export interface ImportFrame {
  up: UpAxis
  metersPerUnit: number
}

/** Aborting ends the worker and throws the signal's reason. */
export async function planImport(
  { scene }: { scene: ImportScene },
  frame: ImportFrame,
  { limit = MAX_IMPORT_TRIANGLES, signal }: { limit?: number; signal?: AbortSignal } = {},
): Promise<ImportPlan> {
  const request = planRequest(scene, frame, limit)
  if (typeof Worker === 'undefined' || scene.totalTriangles < WORKER_MIN_TRIANGLES)
    return planFromSoups(request)
  try {
    return await planInWorker(request, signal)
  } catch (failure) {
    signal?.throwIfAborted()
    console.warn('[import] worker indisponible, calcul dans l’interface', failure)
    return planFromSoups(request)
  }
}

/** At once, on the calling thread. */
export function computeImportPlan(
  scene: ImportScene,
  { maxTriangles = MAX_IMPORT_TRIANGLES, ...frame }: ImportFrame & { maxTriangles?: number | undefined },
): ImportPlan {
  return planFromSoups(planRequest(scene, frame, maxTriangles))
}

function planRequest(
  scene: ImportScene,
  { up, metersPerUnit }: ImportFrame,
  limit: number,
): ImportPlanRequest {
  return { defs: soupArrays(scene), elements: importFrameMatrix(up, metersPerUnit), limit }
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

async function planInWorker(request: ImportPlanRequest, signal?: AbortSignal): Promise<ImportPlan> {
  signal?.throwIfAborted()
  const worker = new Worker(new URL('./importPlanWorker.ts', import.meta.url), { type: 'module' })
  try {
    return await new Promise<ImportPlan>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<ImportPlanReply>) =>
        data.ok ? resolve(data.plan) : reject(new Error(data.error))
      worker.onerror = ({ message }) => reject(new Error(message || 'calcul interrompu'))
      signal?.addEventListener('abort', () => reject(signal.reason), { once: true })
      const defs = request.defs.map(ownArrays)
      const buffers = defs.flatMap(({ pos, nrm, mat, lines }) =>
        [pos, nrm, mat, lines].map((list) => list.buffer),
      )
      worker.postMessage({ ...request, defs }, buffers)
    })
  } finally {
    worker.terminate()
  }
}

/**
 * Copies that can be handed over whole. The page's own are views of larger buffers, which a message would write out
 * in full: seconds for a million triangles, and the window stands still meanwhile.
 */
function ownArrays({ pos, nrm, mat, lines, scale }: SizedSoup): SizedSoup {
  return { pos: pos.slice(), nrm: nrm.slice(), mat: mat.slice(), lines: lines.slice(), scale }
}
