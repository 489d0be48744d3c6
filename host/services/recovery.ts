/**
 * The recovery copy of the open project: one for the whole installation, with a small record beside it
 * that says what it is. Its four operations run one at a time.
 */
import fs from 'node:fs/promises'
import { MAX_PROJECT_BYTES, type RecoveryMeta } from '../../shared/files'
import { isRecord } from '../../shared/isRecord'
import { inTurn, readJsonFile, userDataPath, writePrivateFile } from './files'
import { tFiles } from './locales/files'
import { allowProjectPath, assertAllowedProject, findProjectPath } from './projects/paths'
import { encodeProject, sizeOf } from './projects/store'

const folder = () => userDataPath('recovery')
const copyFile = () => userDataPath('recovery', 'projet-en-cours.tavelin')
const recordFile = () => userDataPath('recovery', 'projet-en-cours.json')

export function writeRecovery(
  document: unknown,
  meta: { readonly name?: unknown; readonly path?: unknown } = {},
): Promise<RecoveryMeta> {
  return inTurn(folder(), async () => {
    const data = encodeProject(document)
    const record: RecoveryMeta = {
      name: (typeof meta.name === 'string' && meta.name.trim().slice(0, 120)) || tFiles('untitled'),
      // only a file that the page may write already: restoring the copy will allow it again
      path: await assertAllowedProject(meta.path).catch(() => null),
      savedAt: new Date().toISOString(),
      sizeBytes: sizeOf(data),
    }
    await writePrivateFile(copyFile(), data)
    await writePrivateFile(recordFile(), JSON.stringify(record))
    return record
  })
}

export const recoveryInfo = () => inTurn(folder(), readInfo)

export function readRecovery(): Promise<{ info: RecoveryMeta; data: unknown } | null> {
  return inTurn(folder(), async () => {
    const info = await readInfo()
    if (!info) return null
    if ((await fs.stat(copyFile())).size > MAX_PROJECT_BYTES) throw new Error(tFiles('backupTooLarge'))
    const data: unknown = JSON.parse(await fs.readFile(copyFile(), 'utf8'))
    if (info.path) allowProjectPath(info.path)
    return { info, data }
  })
}

/** The whole folder goes, with what an interrupted write may have left in it. */
export const clearRecovery = () =>
  inTurn(folder(), () => fs.rm(folder(), { recursive: true, force: true }).catch(() => {}))

async function readInfo(): Promise<RecoveryMeta | null> {
  const record = await readJsonFile(recordFile())
  const copy = await fs.stat(copyFile()).catch(() => null)
  if (!isRecord(record) || typeof record.savedAt !== 'string' || !copy) return null
  return {
    name: typeof record.name === 'string' && record.name ? record.name : tFiles('untitled'),
    // After an interrupted write the record may speak of another project, whose file must not be replaced.
    path: copy.size === record.sizeBytes ? findProjectPath(record.path) : null,
    savedAt: record.savedAt,
    sizeBytes: typeof record.sizeBytes === 'number' ? record.sizeBytes : 0,
  }
}
