/**
 * What this run knows about each project's way to the cloud. The record follows its file when that is
 * renamed, so whoever waits (a timer, an upload under way) finds the project again.
 */
import path from 'node:path'
import { entryOf } from '../../../shared/remember'

export interface SyncRecord {
  path: string
  inConflict: boolean // the user has not chosen between the two versions yet
  saves: number // of this run: tells whether one came during an upload
  timer: NodeJS.Timeout | undefined // the deferred upload
  firstId: string | null // cloud id of a first upload until its answer, which makes it the link
}

const records = new Map<string, SyncRecord>()

export function syncRecord(file: string): SyncRecord {
  const key = path.normalize(file)
  return entryOf(records, key, () => ({
    path: key,
    inConflict: false,
    saves: 0,
    timer: undefined,
    firstId: null,
  }))
}

export function moveSyncRecord(from: string, to: string) {
  const record = syncRecord(from)
  forgetSyncRecord(to)
  records.delete(record.path)
  record.path = path.normalize(to)
  records.set(record.path, record)
}

export function forgetSyncRecord(file: string) {
  const record = syncRecord(file)
  clearTimeout(record.timer)
  record.firstId = null
  records.delete(record.path)
}

export const hasCloudConflict = (file: string) => syncRecord(file).inConflict
