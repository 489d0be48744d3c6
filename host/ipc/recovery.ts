/** Channels of the recovery copy. */
import { clearRecovery, readRecovery, recoveryInfo, writeRecovery } from '../services/recovery'
import { handle } from './channel'

export function registerRecoveryChannels() {
  handle('recovery:write', async (_sender, document, meta) => ({
    ok: true,
    data: await writeRecovery(document, meta ?? {}),
  }))
  handle('recovery:info', async () => ({ ok: true, data: await recoveryInfo() }))
  handle('recovery:read', async () => ({ ok: true, data: await readRecovery() }))
  handle('recovery:clear', async (_sender, savedAt) => {
    await clearRecovery(savedAt)
    return { ok: true, data: null }
  })
}
