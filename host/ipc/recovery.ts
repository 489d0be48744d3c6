/** Channels of the recovery copy. */

import { fail, tErrors } from '../services/errors'
import { clearRecovery, readRecovery, recoveryInfo, writeRecovery } from '../services/recovery'
import { slices } from '../shell/wire'
import { handle } from './channel'

export function registerRecoveryChannels() {
  handle('recovery:write', async (_sender, document, meta) => ({
    ok: true,
    data: await writeRecovery(document, meta ?? {}),
  }))
  handle('recovery:info', async () => ({ ok: true, data: await recoveryInfo() }))
  handle('recovery:read', async () => {
    const copy = await readRecovery()
    const data = copy && { info: copy.info, parts: slices(copy.bytes) }
    return { ok: true, data, ifDamaged: fail(tErrors('projectCorrupt')) }
  })
  handle('recovery:clear', async (_sender, savedAt) => {
    await clearRecovery(savedAt)
    return { ok: true, data: null }
  })
}
