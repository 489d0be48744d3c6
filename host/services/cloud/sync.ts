/** Sends a linked project to the cloud 4 s after the last save of a burst. */
import type { ApiResult } from '../../../shared/bridge/results'
import { accountLinks } from './links'
import { syncRecord } from './state'
import { uploadLinked } from './transfer'

const DELAY_MS = 4000

/** `onDone` hears of the upload's outcome, with the path that the project has by then. */
export async function scheduleSync(file: string, onDone: (path: string, result: ApiResult) => Promise<void>) {
  const record = syncRecord(file)
  record.saves += 1
  const account = await accountLinks()
  const link = account?.links[record.path]
  if (!account || !link) return
  const upload = async () => {
    record.timer = undefined
    try {
      const result = await uploadLinked(record, account.userId)
      if (result) await onDone(record.path, result)
    } catch (error) {
      // the file is gone or cannot be read: there is nothing to tell about a save that was answered
      console.error('[cloud] envoi différé abandonné', error)
    }
  }
  clearTimeout(record.timer)
  if (!record.inConflict) record.timer = setTimeout(upload, DELAY_MS)
  if (link.unsent) return
  link.unsent = true // also after a quit within these 4 s, a newer cloud copy must not replace this save
  await account.save()
}
