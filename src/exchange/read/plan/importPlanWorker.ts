/** Lives for one plan: it gets one request and gives one answer. */
import { type ImportPlan, type ImportPlanRequest, planFromSoups } from './planFromSoups'

export type ImportPlanReply = { ok: true; plan: ImportPlan } | { ok: false; error: string }

addEventListener('message', ({ data }: MessageEvent<ImportPlanRequest>) => {
  const reply = (message: ImportPlanReply, transfer: Transferable[] = []) =>
    postMessage(message, { transfer })
  try {
    const plan = planFromSoups(data)
    const buffers = plan.meshes.flatMap((mesh) =>
      mesh ? Object.values(mesh).map(({ buffer }) => buffer) : [],
    )
    reply({ ok: true, plan }, buffers)
  } catch (failure) {
    reply({ ok: false, error: failure instanceof Error ? failure.message : String(failure) })
  }
})
